#pragma once
#include "persistence/bundles/references/asset_kinds.h"

// A place with a tune of its own, such as a booth or Pim's valley: part of its window or scene. While it is there, the
// garden's music makes room.
class PlaceMusic : public Component {
public:
    static void Describe(ClassInfo<PlaceMusic>& c);
    // Of the place where the player is; none in the garden itself.
    static Ref<engine::SoundClip> Here();

    void OnEnabled() override;
    void OnDisabled() override;

    AssetBundleAudioClip tune;
};

// Beside the source of the garden's music.
class MusicFader : public Component {
public:
    // Into the tune of a place, and back to where the garden's was, unless dusk has fallen. Places often follow one
    // another, so it waits until the player has stayed for a moment.
    void Follow();
    // The music is silent for as long. Whoever asks last decides when it comes back.
    static void PlayJingle(const std::string& name);

    void OnCreated() override;

private:
    Routine ChangeTune();
    Routine MakeRoom(float seconds);

    RoutineHandle changing, silence;
};
