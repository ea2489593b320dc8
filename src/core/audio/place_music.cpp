/*
 * Keeps a stack of the places that are enabled and lets its top decide what the music source
 * plays. A PlaceMusic adds or removes itself and then calls Follow on the fader, whose ChangeTune
 * waits and asks Here() for the tune. The two classes share the statics `places`, `latestTune` and
 * `fader`, and places work without a fader too.
 */
#include "core/audio/place_music.h"

#include "core/audio/audio_manager.h"
#include "persistence/bundles/asset_bundles_loader.h"

static constexpr float STAY = 0.4f, CHANGE = 1.8f; // seconds

static std::vector<Ref<PlaceMusic>> places; // where the player is: each place lies within the one before it
static Ref<engine::SoundClip> latestTune;
static Ref<MusicFader> fader;

void PlaceMusic::Describe(ClassInfo<PlaceMusic>& c) {
    c.Base<Component>();
    FIELDS(c, tune);
}

Ref<engine::SoundClip> PlaceMusic::Here() {
    std::erase_if(places, [](const Ref<PlaceMusic>& place) { return !place; });
    if (places.empty()) return {};
    return latestTune = places.back()->tune.GetSource();
}

void PlaceMusic::OnEnabled() {
    places.push_back(this);
    if (fader) fader->Follow();
}

void PlaceMusic::OnDisabled() {
    std::erase(places, Ref<PlaceMusic>(this));
    if (fader) fader->Follow();
}

void MusicFader::OnCreated() { fader = this; }

void MusicFader::Follow() {
    // A running routine is left alone, since it reads `places` only after its wait: changes at 0,
    // 0.1 and 0.3 seconds lead to one decision at 0.4.
    if (!changing.IsRunning()) changing = StartRoutine(ChangeTune());
}

Routine MusicFader::ChangeTune() {
    co_await UnscaledSeconds(STAY);
    const Ref<engine::SoundSource> music = Get<engine::SoundSource>();
    const Ref<engine::SoundClip> before = music->clip;
    // Compared before Here(), which may overwrite latestTune. A clip other than the last place's
    // tune counts as the garden's.
    const bool wasGardens = before != latestTune;
    const Ref<engine::SoundClip> tune = PlaceMusic::Here();
    // Whoever starts it after a silence starts the right one.
    if (!music->IsPlaying() || (tune ? tune == before : wasGardens)) co_return;
    if (tune) {
        music->CrossFade(tune, CHANGE);
        co_return;
    }
    music->FadeOut(CHANGE);
    AudioManager::Instance()->PlayMusic();
}

void MusicFader::PlayJingle(const std::string& name) {
    if (!fader || !AudioManager::Instance()->IsSoundOn()) return;
    const auto jingle = AssetBundlesLoader::Instance()->GetBundleAssetByName<engine::SoundClip>("audioresources", name);
    if (!jingle) return;
    AudioManager::Instance()->PlayUISound(jingle, 1, false);
    // Otherwise the older routine would raise the volume in the middle of the newer jingle.
    fader->silence.Stop();
    fader->silence = fader->StartRoutine(fader->MakeRoom(jingle->Length()));
}

Routine MusicFader::MakeRoom(float seconds) {
    Get<engine::SoundSource>()->FadeTo(0, 0.6f);
    co_await UnscaledSeconds(seconds);
    Get<engine::SoundSource>()->FadeTo(1, 1.5f);
}
