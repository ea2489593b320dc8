/*
 * Puts a player's face on an image in two steps: a sprite from the game's own set at once, then,
 * for whoever chose the network's picture, that one in its place when it arrives.
 */
#include "social/friends/player_picture.h"

#include "core/settings/resource_manager.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "social/friends/profile_settings.h"

// Whoever has chosen nothing has the first one, and a later version's shows as the last that there is here.
static Ref<engine::Sprite> FaceOf(int avatarId) {
    const Ref<ProfileSettings> faces = ResourceManager::GetProfileSettings();
    if (const Ref<engine::Sprite> face = faces->GetSpriteByAvatarKey(avatarId)) return face;
    const auto& all = faces->AvatarImages;
    // For a key without a face, 0 and -1 give the first and 12, say, the last; with no faces at
    // all it is null.
    return all.empty() ? nullptr : avatarId > 0 ? all.back().GetSource() : all.front().GetSource();
}

void PlayerPicture::Show(const Ref<engine::Image>& face, int avatarId, const std::string& socialId,
                         std::function<bool()> isWanted) {
    face->SetSprite(FaceOf(avatarId));
    if (avatarId != FromTheNetwork || socialId.empty()) return;
    OverTheFence().GetUserImage(socialId, "",
                                {face.Get(), [face, isWanted](const std::string&, const Shared<engine::Sprite>& found) {
                                     // An empty `isWanted` counts as yes, and when no picture was
                                     // found the face set above stays.
                                     if (found && (!isWanted || isWanted())) face->SetSprite(found);
                                 }});
}

void PlayerPicture::ShowMine(const Ref<engine::Image>& face) {
    Show(face, Save()->Progress()->avatarId, OverTheFence().UserId());
}
