/*
 * Takes a picture through a camera, stores it in the data folder and passes such a file to the
 * share sheet with a text. GetScreenShot and Share meet only in the relative path, so the picture
 * must have been written before it is shared. Both run as routines over several frames, and
 * isProcessing lets one share run at a time.
 */
#include "social/sharing/sharing_manager.h"

#include "core/settings/outside_addresses.h"
#include "engine/draw/camera.h"
#include "engine/draw/png.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "services/sharing/share_sheet.h"

std::string SharingManager::GetFullPath(const std::string& path) { return engine::Files::DataFolder() + "/" + path; }

void SharingManager::Share(const std::string& title, const std::string&, const std::string& body,
                           const std::string& path, Action<> onFocusBack) {
    StartRoutine(ShareLater(title, body, path, std::move(onFocusBack)));
}

Routine SharingManager::ShareLater(std::string title, std::string body, std::string path, Action<> onFocusBack) {
    co_await EndOfFrame();
    if (std::exchange(isProcessing, true)) {
        // A share that is turned away still calls back, so its caller isn't left waiting. The flag
        // stays set for the share under way.
        onFocusBack();
        co_return;
    }
    const std::string file = GetFullPath(path);
    // Without the file nothing is shared, but the routine runs on to clear the flag and call back.
    if (engine::Files::Exists(file))
        ShareSheet::Share(title, body + "\n" + OutsideAddresses::PageOf(&OutsideAddresses::storePage) + "\n" + file);
    else
        Log::Info("there is no picture to share: " + path);
    while (!isFocus) co_await NextFrame();
    isProcessing = false;
    onFocusBack();
}

Routine SharingManager::GetScreenShot(std::string path, Ref<engine::Camera> camera, bool enableCamera,
                                      Action<Shared<engine::Texture>> callback) {
    co_await EndOfFrame();
    const std::string file = GetFullPath(path);
    // Removes the earlier picture, so that it can't pass for the new one if writing fails.
    engine::Files::Delete(file);
    // Held by the routine itself, so the canvas lives on through the waits while the camera draws
    // into it.
    const Shared<engine::Texture> canvas(engine::Texture::Canvas(engine::Screen::Width(), engine::Screen::Height()));
    camera->target = Ref<engine::Texture>(canvas.get());
    co_await NextFrame();
    co_await EndOfFrame();
    engine::SavePng(canvas->GetSurface()->Read(), file);
    // The camera may have gone during the waits. Then the file is written, but the callback isn't
    // called.
    if (!camera) co_return;
    camera->target = {};
    camera->Object().SetActive(enableCamera);
    // Reads the file back, so the caller gets what was really stored, or null if it can't be read.
    callback(GetTexture(path));
}

Shared<engine::Texture> SharingManager::GetTexture(const std::string& path) {
    const std::optional<std::string> file = engine::Files::Read(GetFullPath(path));
    return file ? Shared<engine::Texture>(engine::Texture::Read(*file)) : nullptr;
}
