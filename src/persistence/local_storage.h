#pragma once
#include <string>

// What is kept on this device beside the save.
class LocalStorage {
public:
    // The id that stands for a device without one of its own; each environment has its own. Empty when there is none.
    static std::string GetFakeDeviceId();
    static void SaveFakeDeviceId(const std::string& fakeDeviceId);
};
