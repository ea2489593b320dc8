#pragma once
#include "prelude.h"

// Remembers which idle scenarios each character was given while the game runs, so that one who is made anew gets them
// back.
class AIActions : public Watched {
public:
    void AddActionsToPool(const std::string& characterName, const std::string& scenario);
    void ReplayActions(const std::string& characterName);

    OrderedMap<std::string, std::vector<std::string>> actionsPool;
};
