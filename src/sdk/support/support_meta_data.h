#pragma once
#include "sdk/requests/server_request.h"

namespace QuillonSDK {

// The device as it goes along with a letter. Only the desk reads it, so no log ever does.
struct SupportMetaData {
    SupportMetaData();
    static void Describe(ClassInfo<SupportMetaData>& c);

    std::string applicationId, applicationVersion, applicationName;
    int applicationVersionCode = 0;
    std::string deviceModel, deviceManufacturer, openGlVersion;
    int batteryLevel = 0, batteryStatus = 0;
    int spaceTotal = 0, spaceFree = 0; // megabytes
    int screenWidth = 0, screenHeight = 0;
    float screenDensity = 0;
    std::string cpuModel, cpuMake;
    int deviceRam = 0;
    std::string osVersion;
    int osPlatform = 0, network = 0;
    std::string carrier, country, language, sdkVersion, userId;
    TextOrNull googleId, deviceId;
    std::string installId, macAddress;
};

} // namespace QuillonSDK
