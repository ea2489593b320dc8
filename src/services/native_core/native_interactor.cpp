#include "services/native_core/native_interactor.h"

#include "engine/device/device.h"

void EditorNativeInteractor::InitSDK(int16_t appId, bool isAutoSessionManagementEnable,
                                     const std::string& pluginVersion, const std::string& clientVersion,
                                     const std::string& gpu) {
    this->appId = appId;
    this->pluginVersion = pluginVersion;
    this->clientVersion = clientVersion;
    onInitFinished("OK");
}

std::string EditorNativeInteractor::GetDeviceId() { return engine::Device::UniqueId(); }

void AndroidNativeInteractor::InitSDK(int16_t appId, bool isAutoSessionManagementEnable,
                                      const std::string& pluginVersion, const std::string& clientVersion,
                                      const std::string& gpu) {
    Java("initSDK", {appId, isAutoSessionManagementEnable, Text(pluginVersion), Text(clientVersion), Text(gpu)});
}

INativeInteractor::Page AndroidNativeInteractor::Events(const char* method) {
    const Any answer = Java(method);
    const auto* events = answer.Get<std::vector<std::string>>();
    return events ? Page(*events) : Page();
}
