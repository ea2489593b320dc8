#pragma once
#include "engine/ui/image.h"
#include "ui/lists/container.h"

class AvatarContainer;

// One of the pictures to choose from.
struct AvatarOrigin {
    enum class AvatarType { Normal, Facebook };
    int Key = 0;
    Ref<engine::Sprite> Sprite;
    std::string FbId; // whose picture from the social network; empty while the player isn't there
    AvatarType avatarType = AvatarType::Normal;
    Ref<AvatarContainer> Container;
    bool Applied = false; // the chosen one

    std::string KeyStr() const { return std::to_string(Key); }
    bool IsFBAvatar() const { return avatarType == AvatarType::Facebook; }
    bool IsApplied() const { return Applied; }
    void OnSelect();
};

class UIAvatar : public UIObject<Shared<AvatarOrigin>> {
public:
    static void Describe(ClassInfo<UIAvatar>& c);
    void OnSelect() { Origin()->OnSelect(); }
    void OnAppy() { frameGO->SetActive(Origin()->IsApplied()); }

private:
    void OnOriginSet() override;
    Ref<SceneObject> frameGO, fbIcon;
    Ref<engine::Image> avatarImage;
};

// The pictures to choose from; the stamp beside them shows the chosen one at once.
class AvatarContainer : public UIContainer<UIAvatar, Shared<AvatarOrigin>> {
public:
    static void Describe(ClassInfo<AvatarContainer>& c);
    void UpdateContainer() override; // with the player's own one chosen
    void SelectAvatar(int key, bool refresh);
    void ApplyChanges(); // writes it into the save
    void Reset() { selectedAvatar = nullptr; }
    std::string GetKey(const Shared<AvatarOrigin>& origin) const override { return origin->KeyStr(); }

private:
    void Offer(int key, const Ref<engine::Sprite>& sprite, AvatarOrigin::AvatarType type);
    Ref<engine::Image> stamp;
    OrderedMap<int, Shared<AvatarOrigin>> avatarOrigins;
    Shared<AvatarOrigin> selectedAvatar;
};
