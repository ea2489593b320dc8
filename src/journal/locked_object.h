#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/lists/container.h"

// Something to collect that the player has, or not yet: a thing of the shop, a plant, an outfit.
struct BaseLockedObject {
    virtual ~BaseLockedObject() = default;
    virtual void ChangeLockedObjectStatus() {}

    std::string id, spriteName;
    std::string elementName; // the building, character or pet that it belongs to
    bool locked = true, available = false;
};

// Shows one in a list; its button is wired to OnIconSkinClick.
class UILockedObject : public UIObject<Shared<BaseLockedObject>> {
public:
    static void Describe(ClassInfo<UILockedObject>& c) {
        c.Base<Component>();
        FIELDS(c, photoImage, textElement, textElementWhenLocked, lockedSprite, activeSprite);
        METHODS(c, OnIconSkinClick);
    }
    virtual void UpdateImage() {}
    virtual void OnIconSkinClick() {}
    void SetState(bool active) { activeSprite->SetActive(active); }
    bool IsChosen() const { return activeSprite->IsActiveSelf(); }
    template <class T> Shared<T> CastOrigin() const { return Origin().As<T>(); }

protected:
    void OnOriginSet() override { UpdateImage(); }

    Ref<engine::Image> photoImage;
    Ref<engine::Text> textElement, textElementWhenLocked;
    Ref<SceneObject> lockedSprite, activeSprite;
};
