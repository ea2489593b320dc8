#include "persistence/progress/save_name.h"

#include <random>
#include <sstream>
#include <utility>

SaveName::SaveName(const std::string& sync) { std::istringstream(sync) >> play >> count >> before; }

std::string SaveName::Text() const { return play + " " + std::to_string(count) + (before.empty() ? "" : " " + before); }

void SaveName::BeginPlay() {
    std::random_device chance; // not the game's, which journeys repeat on two devices
    before = std::exchange(play, std::to_string(int32_t(chance())));
}

// A new stretch begins only once the server has heard of this one: until then it may hold either of the two.
void SaveName::GoOnFrom(const SaveName& former) {
    if (former.play == play)
        BeginPlay();
    else
        before = former.play;
}

bool SaveName::HasGoneOnFrom(const SaveName& other) const {
    if (other.play.empty()) return false;
    // With fewer saves of the same stretch this device has lost its last ones.
    return other.play == play ? other.count <= count : other.play == before;
}
