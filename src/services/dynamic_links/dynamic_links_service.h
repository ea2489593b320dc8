#pragma once
#include "prelude.h"

// Links that open the game, such as an invitation: on this machine what `--link` says.
class DynamicLinksService {
public:
    Event<std::string> received; // with the link's address; empty when it has none
    // What this run was opened by, or empty.
    static std::string& LaunchLink() {
        static std::string link;
        return link;
    }
};
