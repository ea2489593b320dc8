#pragma once
#include "engine/ui/image.h"
#include "events/special_events/windows/ui_animated_item.h"

// The shelf on which collected things stand, whichever event collects them: the things, their rows, and the present at
// the end of each row.

namespace ItemShop {

struct UIItemShopResource {
    static void Describe(ClassInfo<UIItemShopResource>& c) { FIELDS(c, itemId, mainItemSprite, silhouetteItemSprite); }
    int itemId = 0;
    Ref<engine::Sprite> mainItemSprite, silhouetteItemSprite; // found, and not yet
};

class UIItemShopResources : public engine::Asset {
public:
    static void Describe(ClassInfo<UIItemShopResources>& c) {
        c.Base<Asset>();
        FIELDS(c, uIItemShopResources, secretViewSprite);
    }
    const UIItemShopResource* GetItemShopResource(int id) const; // or null
    Ref<engine::Sprite> GetMainItemSprite(int id) const;
    Ref<engine::Sprite> GetSilhouetteItemSprite(int id) const;

    std::vector<UIItemShopResource> uIItemShopResources;
    Ref<engine::Sprite> secretViewSprite;
};

} // namespace ItemShop

// One thing, or the place that waits for it.
class UIToyShopItem : public Component {
public:
    static void Describe(ClassInfo<UIToyShopItem>& c);
    void Init(const Ref<ItemShop::UIItemShopResources>& all) { resources = all; }
    int ItemId() const { return itemId; }
    const Ref<engine::Image>& MainView() const { return mainView; }
    float ActionAnimationLength() const;

    virtual void SetCollectedView();
    virtual void SetNotCollectedView();
    void SetSecretView() { mainView->SetSprite(resources->secretViewSprite); }
    virtual void PlayToyActionAnimation();
    // Light in its shape comes and goes on it.
    virtual void PlayToyGlareEffect(const Ref<engine::Material>& material);
    virtual void DisableToyGlareEffect();

protected:
    int itemId = 0;
    Ref<engine::Image> mainView;
    std::string toyAnimStartName = "toyAnim1";
    Ref<ItemShop::UIItemShopResources> resources;

private:
    Ref<engine::Image> glare; // while it plays
};

// The present that a full row brings.
class UIItemShopAnimatedGift : public UIAnimatedGift {
public:
    static void Describe(ClassInfo<UIItemShopAnimatedGift>& c);
    Event<std::vector<int>> OnReceiveButtonClick;
    Event<std::vector<int>, Ref<engine::RectTransform>> OnGiftInfoButtonClick;
    const std::vector<int>& RelatedItems() const { return relatedItems; }
    int Index() const { return index; }
    bool IsGiftReceived() const { return isGiftReceived; }

    void SetDefaultView() { Show(false, false); }
    void SetReceivedView() { Show(false, true); }
    void SetReadyToReceiveView();
    void ReceiveRewardClick() { OnReceiveButtonClick.Raise(relatedItems); }
    void RewardInfoClick() { OnGiftInfoButtonClick.Raise(relatedItems, Get<engine::RectTransform>()); }

private:
    void Show(bool isReady, bool isReceived);
    std::string actionAnimationName;
    Ref<SceneObject> collectButton, checkmark, infoButton;
    std::vector<int> relatedItems; // the row, in the order of its ItemShopRewardData
    int index = 0;
    bool isGiftReceived = false;
};

// A row: once it is full, its things rejoice, and then they shine.
class UIToyShopLine : public Component {
public:
    static void Describe(ClassInfo<UIToyShopLine>& c);
    void StartReceiveAnimation();
    void OnDisabled() override;

private:
    Routine ReceiveAnimation();
    void DisableGlare();
    Ref<engine::Material> glareMaterial;
    float glareEffectLength = 2;
    float aniamtionTimeShift = 0.75f; // they shine after this part of their joy
    RoutineHandle lineRoutine;
};
