#include "engine/sound/sound.h"

#include "engine/sound/sound_source.h"

namespace engine {

void AddSoundClasses() {
    Classes::Add<SoundClip>("SoundClip");
    Classes::Add<SoundSource>("SoundSource");
}

} // namespace engine
