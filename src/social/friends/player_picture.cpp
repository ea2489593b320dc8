#include "social/friends/player_picture.h"

#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "data/connection/network_utilities.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "social/friends/profile_settings.h"

#include <map>

// Whoever has chosen nothing has the first one, and a later version's shows as the last that there is here.
static Ref<engine::Sprite> FaceOf(int avatarId) {
    const Ref<ProfileSettings> faces = ResourceManager::GetProfileSettings();
    if (const Ref<engine::Sprite> face = faces->GetSpriteByAvatarKey(avatarId)) return face;
    const auto& all = faces->AvatarImages;
    return all.empty() ? nullptr : avatarId > 0 ? all.back().GetSource() : all.front().GetSource();
}

void PlayerPicture::Show(const Ref<engine::Image>& face, int avatarId, const std::string& socialId,
                         std::function<bool()> isWanted) {
    constexpr int Size = 128;
    static std::map<std::string, Shared<engine::Sprite>> loaded;
    const bool isFromOutside = avatarId < 1 && !socialId.empty();
    const Shared<engine::Sprite> known = isFromOutside ? loaded[socialId] : nullptr;
    known ? face->SetSprite(known) : face->SetSprite(FaceOf(avatarId));
    if (!isFromOutside || known) return;
    InvokeHelper::Invoke(NetworkUtilities::LoadFBAvatar(
        Size, socialId, {face.Get(), [face, isWanted, socialId](Shared<engine::Sprite> found) {
                             loaded[socialId] = found;
                             if (found && (!isWanted || isWanted())) face->SetSprite(found);
                         }}));
}

void PlayerPicture::ShowMine(const Ref<engine::Image>& face) {
    const auto& network = SocialController::HasInstance() ? SocialController::Instance()->FriendsPlatform : nullptr;
    Show(face, Save()->Progress()->avatarId, network ? network->UserId() : "");
}
