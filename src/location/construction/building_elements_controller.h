#pragma once
#include "location/icons/attached_element.h"

class UIBuildingRewardElement;
class UIBuildingSkipTimeElement;

struct BuildingElementData {
    int buildingId = 0; // its save id
    std::string skinId;
    Vector3 targetPosition;
};
struct BuildingSkipTimeElementData : BuildingElementData {
    int skipPrice = 0; // for each whole minute
    int64_t endTime = 0;
    int rewardCount = 0;
    std::string skinPreviewSpriteName, buildingName;
};
struct BuildingRewardElementData : BuildingElementData {
    int rewardCount = 0;
};

// A button over a building whose look is being built.
class UIBuildingBaseElement : public UIAttachedElement {
public:
    static void Describe(ClassInfo<UIBuildingBaseElement>& c);

    int BuildingId() const { return data.buildingId; }
    const std::string& SkinId() const { return data.skinId; }
    Vector3 TargetPosition() const { return data.targetPosition; }
    bool Active() const { return Object().IsActiveSelf(); }
    bool LockHide = false; // then Hide leaves it
    Event<std::string> OnSuccessButtonClick;

    virtual void ButtonClick() { OnSuccessButtonClick.Raise(data.skinId); }
    virtual void Show();
    virtual void Hide();
    virtual void DestroyElement() { Object().Destroy(); }

    // ---- For tutorials
    void OverrideCanvas(bool aboveWindows);
    void OverrideTargetPostion(Vector3 position) { SetTarget(position); }
    void OverrideOffsetPostion(Vector3 position) { offset->SetPosition(position); }

protected:
    void Init(const BuildingElementData& value);

private:
    Ref<SceneObject> offset; // all that is seen of it
    BuildingElementData data;
};

// Holds those buttons, at most one of each kind for a building. They make way for scenes, the choice of looks and
// levels.
class UIBuildingElementsController : public Component {
public:
    static void Describe(ClassInfo<UIBuildingElementsController>& c);
    static const Ref<UIBuildingElementsController>& Current() { return current; } // none before there is a HUD

    Ref<UIBuildingSkipTimeElement> CreateSkipButtonElement(const BuildingSkipTimeElementData& data);
    Ref<UIBuildingRewardElement> CreateRewardButtonElement(const BuildingRewardElementData& data);
    // Of exactly that class.
    template <class T> Ref<T> GetUIElement(int buildingId) const {
        for (const Ref<UIBuildingBaseElement>& element : uiElements)
            if (typeid(*element.Get()) == typeid(T) && element->BuildingId() == buildingId) return element.As<T>();
        return {};
    }
    template <class T> void RemoveElement(int buildingId) { Remove(GetUIElement<T>(buildingId)); }
    template <class T> void ShowAllElementsOfType() {
        for (const Ref<UIBuildingBaseElement>& element : uiElements)
            if (typeid(*element.Get()) == typeid(T)) element->Show();
    }
    void Clear();
    bool HasActiveBuildingCustomization() const { return !uiElements.empty(); }
    // Of those whose time runs, the dearest to skip.
    Ref<UIBuildingSkipTimeElement> GetActiveBuildingSkipTimeElement() const;

    bool CanShowAnyElement = true;
    void ShowIfAllowed(UIBuildingBaseElement& element) const;
    void HideAllElements();
    void RefreshAllElements();
    void SetupShowElements();
    void SetupHideElements();
    void AddElementToForceShow(const Ref<UIBuildingBaseElement>& element) { uiElementsToForceShow.push_back(element); }
    void ShowForceElementsToShow();

    void OnCreated() override { current = this; }
    void OnStarted() override;

private:
    template <class T, class Data> Ref<T> Create(const T& pattern, const Data& data);
    void Remove(const Ref<UIBuildingBaseElement>& element);
    void OnSceneChanged(std::string previous, std::string now);

    static inline Ref<UIBuildingElementsController> current;
    Ref<UIBuildingSkipTimeElement> skipTimeButtonTemplate;
    Ref<UIBuildingRewardElement> rewardButtonTemplate;
    std::vector<Ref<UIBuildingBaseElement>> uiElements, uiElementsToForceShow;
    bool isChoosing = false; // looks are
};
