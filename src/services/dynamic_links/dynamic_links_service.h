#pragma once
#include "prelude.h"

// Links that open the game, such as an invitation. On this machine none come.
class DynamicLinksService {
public:
    Event<std::string> received; // with the link's address; empty when it has none
};
