#pragma once
#include <string>

// Plays a sound of the bundle "audioresources", if there is one of that name. Where many things ask for the same one
// within a moment, it is heard once.
void PlayLocationSound(const std::string& name, float volume = 1);
