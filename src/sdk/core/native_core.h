#pragma once
#include "services/native_core/native_interactor.h"

namespace QuillonSDK {

// The one native core of this process, and what it knows of the device and the app.
struct NativeCore {
    static INativeInteractor& Native();
    static void SetNative(Shared<INativeInteractor> interactor); // before the start; none: the usual one

#define ASK(Result, Operation, java)                                                                                   \
    static Result Operation() { return Native().Operation(); }
    NATIVE_QUESTIONS(ASK)
#undef ASK
    static std::string GetOsVersion(); // "/" in place of blanks
    static std::string GetAdvertiseId() { return GetAdvertisingId(); }
    static std::string GetOpenGLVersion() { return GetOpenGlVersion(); }
    static std::string GetScreenDpi() { return GetScrennDpi(); }
    static std::string GetLocal() { return GetLocale(); }

    static bool IsAppInstalled(const std::string& packageName) { return Native().IsAppInstalled(packageName); }
    static void OpenInstalledApp(const std::string& packageName, const std::string& scheme = {}) {
        Native().OpenInstalledApp(packageName, scheme);
    }
    static void SetGameUserId(const std::string& gameUserId) { Native().SetGameUserId(gameUserId); }
    static void SetAbInfo(int ab, int abGroup) { Native().SetAbInfo(ab, abGroup); }
};

} // namespace QuillonSDK
