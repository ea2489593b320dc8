#pragma once
#include "prelude.h"
#include "ui/lists/pool.h"

struct BuildingSkinOption;
class UITimerElement;
struct ChestUnlockerNode;
namespace engine {
class Button;
class Image;
class Sprite;
class Text;
} // namespace engine

// One look to choose: its picture, the stars that it brings and the time that it takes; what it costs while it is
// selected, and a check mark if the building has it now.
class UICustomizeElement : public Component, public IPoolableObject {
public:
    static void Describe(ClassInfo<UICustomizeElement>& c);
    void Reset() override;

    // A locked one isn't seen.
    virtual void SetBuildingSkin(const Shared<BuildingSkinOption>& option, bool isFree, bool isLocked);
    void UpdateSkinOptionData(const Shared<BuildingSkinOption>& option);                   // its numbers
    void SetPreviewPurchase(const Ref<engine::Sprite>& picture, std::optional<int> price); // of something in a shop
    virtual void UpdateSelectedPriceView(bool isEnabled);
    void SetSelectedView(bool selected);
    void SetCurrentView(bool current);
    bool IsLocked() const { return locked; }
    void OnEventConditionButtonClicked(const ChestUnlockerNode& chestCondition) const; // tells what it lies in
    const Shared<BuildingSkinOption>& SkinOption() const { return buildingSkinOption; }
    Vector3 FlyPosition() const;
    Ref<engine::Button> button;

    static Ref<engine::Sprite> PictureOf(const BuildingSkinOption& option);
    static std::string TitleOf(const std::string& building, const std::string& skin);

protected:
    Ref<SceneObject> hintPriceElement; // may be none

private:
    Ref<engine::Image> mainSprite;
    Ref<SceneObject> BGSelected, currentCheckmarkElement, purchaisePriceElement, freePriceElement, rewardElement,
        buildTimeElement;
    Ref<engine::Text> priceTextElement, rewardTextElement, buildTimeTextElement;

    Shared<BuildingSkinOption> buildingSkinOption;
    bool locked = false, freeCustomization = false;
};

// One that comes from an event or a collection: until the player has it, a tap tells where to get it.
class UICustomizeElementWithSource : public UICustomizeElement {
public:
    static void Describe(ClassInfo<UICustomizeElementWithSource>& c);
    void SetBuildingSkin(const Shared<BuildingSkinOption>& option, bool isFree, bool isLocked) override;
    void UpdateSelectedPriceView(bool isEnabled) override;
    void ElementClick();

private:
    Ref<SceneObject> hintElement, lockObject;
};

// Stands over the selected look and names it.
class UICustomizeBuildingHint : public Component {
public:
    static void Describe(ClassInfo<UICustomizeBuildingHint>& c);
    void ShowHint(const Ref<UICustomizeElement>& element, bool freeCustomization);
    void HideHint() { Object().SetActive(false); }
    void OnLateFrame() override;

private:
    Ref<engine::Text> titleTextElement, priceTextElement;
    Ref<SceneObject> goAlreadyPurchased, goPrice; // may be none, where the looks show these themselves
    Ref<UICustomizeElement> over;
};

// Tells which build has to end before another can begin, and when.
class CustomizationInfoPanelView : public Component {
public:
    static void Describe(ClassInfo<CustomizationInfoPanelView>& c);
    void Init(Action<> timeIsOut, const Ref<engine::Sprite>& icon, int64_t itsEnd, const std::string& name);

private:
    Ref<UITimerElement> timer;
    Ref<engine::Text> customizationName;
    Ref<engine::Image> customizationImage;
};
