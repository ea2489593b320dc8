/*
 * Keeps the native core of the process and leads its start message to CoreInteractor.
 */
#include "sdk/core/native_core.h"

#include "sdk/core/core_interactor.h"

namespace QuillonSDK {

static Shared<INativeInteractor> nativeInteractor;

INativeInteractor& NativeCore::Native() {
    if (!nativeInteractor) {
        nativeInteractor = MakeShared<EditorNativeInteractor>();
        // Called for the hook on onInitFinished, without which InitDone would wait forever.
        SetNative(nativeInteractor);
    }
    return *nativeInteractor;
}

void NativeCore::SetNative(Shared<INativeInteractor> interactor) {
    // After an empty one, the next Native() makes an EditorNativeInteractor.
    nativeInteractor = std::move(interactor);
    if (nativeInteractor)
        nativeInteractor->onInitFinished =
            Action<std::string>([](const std::string& data) { CoreInteractor::GetInstance()->onInitFinished(data); });
}

std::string NativeCore::GetOsVersion() {
    std::string version = Native().GetOsVersion();
    // "OS 13 beta" becomes "OS/13/beta".
    std::ranges::replace(version, ' ', '/');
    return version;
}

} // namespace QuillonSDK
