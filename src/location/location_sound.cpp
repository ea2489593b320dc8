/*
 * Plays a named interface sound and drops quick repeats, using statics shared by all callers.
 */
#include "location/location_sound.h"

#include "core/audio/audio_manager.h"
#include "engine/assets/asset_store.h"

void PlayLocationSound(const std::string& name, float volume) {
    static std::string last;
    static double lastTime = 0;
    if (name.empty() || !AudioManager::HasInstance()) return;
    // Dropped repeats do not renew lastTime: of requests at 0, 0.05 and 0.09 seconds, the third
    // plays.
    if (name == last && std::abs(Clock::UnscaledNow() - lastTime) < 0.08) return;
    last = name;
    lastTime = Clock::UnscaledNow();
    if (const auto clip = engine::AssetStore::Get<engine::SoundClip>("audioresources", name))
        AudioManager::Instance()->PlayUISound(clip, volume, true);
}
