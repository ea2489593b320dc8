#pragma once
#include "core/singletons/mono_singleton.h"

namespace engine {
class Camera;
class Texture;
} // namespace engine

// Shares a picture of the game with a few words.
class SharingManager : public SimpleMonoSingleton<SharingManager> {
public:
    static std::string GetFullPath(const std::string& path); // in the data folder
    // With what lies at that path. Calls back once the player is here again.
    void Share(const std::string& title, const std::string& subject, const std::string& body, const std::string& path,
               Action<> onFocusBack);
    // Draws what the camera sees into the file, and hands it out.
    Routine GetScreenShot(std::string path, Ref<engine::Camera> camera, bool enableCamera,
                          Action<Shared<engine::Texture>> callback);
    static Shared<engine::Texture> GetTexture(const std::string& path);
    void OnFocus(bool focus) override { isFocus = focus; }

private:
    Routine ShareLater(std::string title, std::string body, std::string path, Action<> onFocusBack);
    bool isProcessing = false, isFocus = true;
};
