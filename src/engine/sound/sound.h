#pragma once

// The front door of everything that is heard: components play, the Mixer says how loud, the SoundCard lets it be heard.
namespace engine {

void AddSoundClasses();

} // namespace engine
