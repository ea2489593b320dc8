#pragma once

// Decides what the running level asks of the player.
struct IMainHOTaskLogic {
    virtual ~IMainHOTaskLogic() = default;
    virtual void ProcessEscapeButton() = 0; // the back key, while only the level's HUD is open
};
