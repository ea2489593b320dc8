#pragma once
#include "prelude.h"

// Which game asks, for lists that depend on its content.
struct ClientVersionsDTO {
    static ClientVersionsDTO Current();
    std::string platform;
    int gameversion = 0; // major, of all bundles
    int version = 0;     // of the bundle "uibundle"; 0 when the list has none
    static void Describe(ClassInfo<ClientVersionsDTO>& c) { FIELDS(c, platform, gameversion, version); }
};
