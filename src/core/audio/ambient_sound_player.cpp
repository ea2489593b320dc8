/*
 * Keeps a background recording running in the outdoor scenes. A scene change switches it on or
 * off; while it is on, each frame asks whether the next recording is due. The two players trade
 * roles at each start: the new recording begins on the waiting one while the mixer moves over to
 * it. _nextSwapTime governs all this, and 0 there means at once.
 */
#include "core/audio/ambient_sound_player.h"

#include "core/audio/audio_manager.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "engine/draw/camera.h"
#include "location/environment/day_controller.h"

using engine::SoundClip;

constexpr float STOP_FADE = 0.4f; // seconds
constexpr float RETRY_TIME = 1;   // seconds, while none of the recordings is there

void AmbientSoundPlayer::Describe(ClassInfo<AmbientSoundPlayer>& c) { FIELDS(c, source, snaphot); }

void AmbientSoundPlayerController::Describe(ClassInfo<AmbientSoundPlayerController>& c) {
    c.Base<Component>();
    FIELDS(c, player1, player2, _ambientSoundNames, _ambientNightSoundNames, transitionDuration);
}

void AmbientSoundPlayerController::OnCreated() { InitPlayers(); }

void AmbientSoundPlayerController::OnStarted() {
    if (const auto& scenes = SceneLoader::Instance())
        scenes->OnSceneChanged.Add(this, &AmbientSoundPlayerController::OnSceneChanged);
}

void AmbientSoundPlayerController::OnSceneChanged(std::string previousScene, std::string newScene) {
    _activeSceneName = newScene;
    if (GetNewAmbientType() == AmbientType::None) return StopAmbient();
    const auto camera = engine::Camera::Main();
    // Looked up anew at each change to an outdoor scene; without a camera or its controller it
    // counts as day.
    dayController = camera ? camera->Get<DayController>() : Ref<DayController>();
    AudioManager::Instance()->UpdateMusicPlayers(); // the evening has music of its own
    PlayAmbient();
}

AmbientType AmbientSoundPlayerController::GetNewAmbientType() const {
    const bool isOutside =
        _activeSceneName == GameConstants::GARDEN_SCENE || _activeSceneName == GameConstants::BUDDY_SCENE;
    return isOutside ? AmbientType::AmbientSound : AmbientType::None;
}

void AmbientSoundPlayerController::InitPlayers() {
    _primaryPlayer = &player1;
    _waitingPlayer = &player2;
}

void AmbientSoundPlayerController::SwapPlayers() { std::swap(_primaryPlayer, _waitingPlayer); }

void AmbientSoundPlayerController::PlayAmbient() {
    if (!AudioManager::Instance()->IsSoundOn()) return;
    // A recording that isn't over goes on, since _nextSwapTime still lies ahead, unless night has
    // come or gone.
    TrySwitchAmbient();
    SetEnabled(true);
}

void AmbientSoundPlayerController::StopAmbient() {
    player1.source->FadeOut(STOP_FADE);
    player2.source->FadeOut(STOP_FADE);
    // Lets the next PlayAmbient start a recording straight away, without waiting for the end of
    // the one stopped here.
    _nextSwapTime = 0;
    SetEnabled(false);
}

void AmbientSoundPlayerController::Mute(bool value) {
    player1.source->volume = player2.source->volume = value ? 0.01f : 1;
}

bool AmbientSoundPlayerController::IsNight() const { return dayController && dayController->isNight; }

bool AmbientSoundPlayerController::ShouldSwitchClip() {
    // forseSwitch holds what the last check saw. At nightfall it is false and IsNight true, so it
    // flips and the time becomes 0; the next check finds them equal and leaves the time alone.
    // Asking thus changes state.
    if (IsNight() != forseSwitch) {
        forseSwitch = !forseSwitch;
        _nextSwapTime = 0;
    }
    return GetNewAmbientType() == AmbientType::AmbientSound && Clock::Now() >= _nextSwapTime;
}

bool AmbientSoundPlayerController::TrySwitchAmbient() {
    if (!ShouldSwitchClip()) return false;
    std::vector<Ref<SoundClip>> clips;
    for (const std::string& name : IsNight() ? _ambientNightSoundNames : _ambientSoundNames)
        if (const auto clip = AssetBundlesLoader::Instance()->GetBundleAssetByName<SoundClip>("audioresources", name))
            clips.push_back(clip);
    if (clips.empty()) {
        // Otherwise the bundle would be searched again every frame.
        _nextSwapTime = Clock::Now() + RETRY_TIME;
        return false;
    }
    // Has to come before the swap, while _primaryPlayer is still the one heard last. A single
    // recording stays in and is repeated.
    if (clips.size() > 1) std::erase(clips, _primaryPlayer->source->clip); // not the same one again
    SwapPlayers();
    const Ref<SoundClip> clip = clips[size_t(Random::Range(0, int(clips.size())))];
    // At game time 100, a clip of 30 seconds makes the next one due at 130.
    _nextSwapTime = Clock::Now() + clip->Length();
    _primaryPlayer->source->Play(clip);
    engine::Mixer::MoveTo(_primaryPlayer->snaphot, transitionDuration);
    return true;
}
