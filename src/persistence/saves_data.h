#pragma once
#include "prelude.h"

// Everything that the game remembers of its player.
class SavesData : public Watched {
public:
    std::string AbGroup; // the last A/B assignment that the server told
};
