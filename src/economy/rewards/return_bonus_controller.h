#pragma once

// Welcomes back players who were away for days. So far it has nothing for them.
class ReturnBonusController {
public:
    void Schedule() {}
};
