#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace pack {

struct Sound {
    int channels = 1;
    std::vector<float> samples; // interleaved, 44,100 a second
};

// Plays a recipe (the language is described in content/README.md); mistakes are reported under its name.
Sound PlayRecipe(std::string_view recipe, const std::string& name);

std::string EncodeOgg(const Sound& sound);
std::string EncodeWav(const Sound& sound);

// Peak, loudness, clipped samples and the largest jump, one line for a person to read.
std::string Measure(const Sound& sound);

} // namespace pack
