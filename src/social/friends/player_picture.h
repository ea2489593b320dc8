#pragma once
#include "engine/ui/image.h"
#include "prelude.h"

// How players see each other: one of the game's faces, or the picture from the social network of whoever chose that.
namespace PlayerPicture {

constexpr int FromTheNetwork = -1; // in place of a face's key

// At once a face; the picture from outside later, unless `isWanted` says no by then. It is fetched once.
void Show(const Ref<engine::Image>& face, int avatarId, const std::string& socialId,
          std::function<bool()> isWanted = {});
void ShowMine(const Ref<engine::Image>& face);

} // namespace PlayerPicture
