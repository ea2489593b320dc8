#include "social/friends/avatar_container.h"

#include "core/settings/resource_manager.h"
#include "engine/ui/control.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/profile_settings.h"

void AvatarContainer::Describe(ClassInfo<AvatarContainer>& c) {
    c.Base<Component>();
    FIELDS(c, avatar, stamp);
}

// The first picture is that of whoever hasn't chosen.
void AvatarContainer::UpdateContainer() {
    const Ref<ProfileSettings> faces = ResourceManager::GetProfileSettings();
    for (size_t i = Object().ChildCount(); i < faces->AvatarImages.size(); ++i) {
        const AvatarImage& face = faces->AvatarImages[i];
        const Ref<engine::Image> row = Clone(*avatar, &Object());
        row->Object().SetName(std::to_string(face.key));
        row->Object().SetActive(true);
        row->SetSprite(face.GetSource());
        row->Get<engine::Button>()->onClick.Add(this, [this, key = face.key] { SelectAvatar(key); });
    }
    SelectAvatar(Save()->Progress()->avatarId);
}

void AvatarContainer::SelectAvatar(int key) {
    selectedAvatar = key;
    for (SceneObject* row : Object().Children())
        if (const Ref<SceneObject> frame = row->Find("frame")) frame->SetActive(row->Name() == std::to_string(key));
    const Ref<ProfileSettings> faces = ResourceManager::GetProfileSettings();
    const Ref<engine::Sprite> picture = faces->GetSpriteByAvatarKey(key);
    stamp->SetSprite(picture ? picture : faces->GetSpriteByAvatarKey(0));
}

void AvatarContainer::ApplyChanges() { Save()->Progress()->avatarId = selectedAvatar; }
