/*
 * Fills the list of faces a player can choose from and keeps track of the chosen one.
 * UpdateContainer collects the faces in avatarOrigins by their key, makes sure that one is
 * selected, and then binds a row to each. A click goes from the row through its AvatarOrigin back
 * to SelectAvatar, which moves the mark and updates the stamp. The save changes only in
 * ApplyChanges.
 */
#include "social/friends/avatar_container.h"

#include "core/settings/resource_manager.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "social/friends/player_picture.h"
#include "social/friends/profile_settings.h"

static constexpr int FirstNeighbour = 101; // the neighbours' own faces are nobody else's

void AvatarOrigin::OnSelect() { Container->SelectAvatar(Key, true); }

void UIAvatar::Describe(ClassInfo<UIAvatar>& c) {
    c.Base<Component>();
    FIELDS(c, frameGO, fbIcon, avatarImage);
    METHODS(c, OnSelect);
}

void UIAvatar::OnOriginSet() {
    const AvatarOrigin& one = *Origin();
    Object().SetName(one.KeyStr());
    OnAppy();
    fbIcon->SetActive(one.IsFBAvatar());
    avatarImage->SetSprite(one.Sprite);
    // The row may have got another face by the time the picture is there; the callable tells
    // whether it still shows this one.
    if (one.IsFBAvatar() && !one.FbId.empty())
        PlayerPicture::Show(avatarImage, one.Key, one.FbId,
                            [this, key = one.Key] { return Origin() && Origin()->Key == key; });
}

void AvatarContainer::Describe(ClassInfo<AvatarContainer>& c) {
    c.Base<UIContainer<UIAvatar, Shared<AvatarOrigin>>>();
    FIELDS(c, stamp);
}

void AvatarContainer::Offer(int key, const Ref<engine::Sprite>& sprite, AvatarOrigin::AvatarType type) {
    // An entry that exists is refilled rather than replaced, so selectedAvatar still points to it
    // after an update.
    Shared<AvatarOrigin>& origin = avatarOrigins[key];
    if (!origin) origin = MakeShared<AvatarOrigin>();
    origin->Key = key;
    origin->Sprite = sprite;
    origin->avatarType = type;
    origin->Container = this;
}

// The first face is that of whoever hasn't chosen. Who is on the social network may take his picture from there.
void AvatarContainer::UpdateContainer() {
    using PlayerPicture::FromTheNetwork;
    const auto& faces = ResourceManager::GetProfileSettings()->AvatarImages;
    for (const AvatarImage& face : faces)
        if (face.key < FirstNeighbour) Offer(face.key, face.GetSource(), AvatarOrigin::AvatarType::Normal);
    if (const std::string id = OverTheFence().UserId(); !id.empty()) {
        Offer(FromTheNetwork, faces.front().GetSource(), AvatarOrigin::AvatarType::Facebook);
        avatarOrigins[FromTheNetwork]->FbId = id;
    } else if (avatarOrigins.contains(FromTheNetwork)) {
        // The selection is dropped along with the network's face, so that another one is chosen
        // below.
        if (selectedAvatar == avatarOrigins.at(FromTheNetwork)) selectedAvatar = nullptr;
        Remove(avatarOrigins.at(FromTheNetwork));
        avatarOrigins.erase(FromTheNetwork);
    }
    const int saved = Save()->Progress()->avatarId;
    // A saved key that isn't offered falls back to the first face. That one must therefore exist
    // and have a key below FirstNeighbour.
    if (!selectedAvatar) SelectAvatar(avatarOrigins.contains(saved) ? saved : faces.front().key, false);
    for (const auto& [key, origin] : avatarOrigins) Add(origin)->SetOrigin(origin);
    // Repeated with refresh now that the rows exist, so that their frames and the stamp are
    // brought up to date.
    SelectAvatar(selectedAvatar->Key, true);
    UIContainer::UpdateContainer();
}

void AvatarContainer::SelectAvatar(int key, bool refresh) {
    const Shared<AvatarOrigin> origin = avatarOrigins.at(key);
    // Cleared before the new one is set, so that choosing the same face again leaves it marked.
    if (selectedAvatar) selectedAvatar->Applied = false;
    selectedAvatar = origin;
    selectedAvatar->Applied = true;
    if (!refresh) return;
    Foreach([](const Ref<UIAvatar>& row) { row->OnAppy(); });
    PlayerPicture::Show(stamp, origin->Key, origin->FbId, [this, origin] { return selectedAvatar == origin; });
}

void AvatarContainer::ApplyChanges() {
    if (selectedAvatar) Save()->Progress()->avatarId = selectedAvatar->Key;
}
