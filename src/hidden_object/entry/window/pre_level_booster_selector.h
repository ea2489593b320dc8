#pragma once
#include "economy/booster_type.h"

class PreLevelBoosterSettings;
class UIPreLevelBoosterSelector;
namespace engine {
class Text;
}

// One booster that may be taken along. It only shows; a tap goes to its picker.
class UIPreLevelBoosterElement : public Component {
public:
    static void Describe(ClassInfo<UIPreLevelBoosterElement>& c);
    BoosterType boosterType = BoosterType::None;

    void SelectBooster(); // one that the player lacks is asked for, but doesn't look selected
    void DeselectBooster();
    void OnLockedClick();
    void ResetElement() { ShowSelected(false); }
    void SetLockState(bool locked);
    void SetCountText(int count);
    // For a tutorial that gives one away.
    void SetActiveCounterView(bool value);
    void SetActiveFreeLabel(bool value);

private:
    UIPreLevelBoosterSelector& Picker() const;
    void ShowSelected(bool selected);

    std::string descriptionKey; // of the sheet "Common"
    Ref<engine::Text> boosterCountText;
    Ref<SceneObject> activeView, lockedView, selectedView, counterView, freeLabel, plusScenelet;
    Ref<SceneObject> selectButton, deselectButton;
    int count = 0;
    bool showsCounter = true;
};

// The row of them below it. It keeps nothing: whoever hosts it is asked and told.
class UIPreLevelBoosterSelector : public Component {
public:
    static void Describe(ClassInfo<UIPreLevelBoosterSelector>& c);
    Event<BoosterType> OnSelectBooster, OnDeselectBooster;
    Question<int, BoosterType> OnBoosterCountAsk;
    Question<bool, BoosterType> OnBoosterLockedAsk, OnHasBoosterAsk;
    Ref<PreLevelBoosterSettings> boosterSettings; // none: the usual ones

    void UpdateElementsView(bool resetSelected);
    void Say(const std::string& key); // above the row, from the sheet "Common"; empty: its usual question
    bool IsAnyUnlocked();
    Ref<UIPreLevelBoosterElement> GetBoosterElement(BoosterType type) const; // or none
    void AddBooster();                                                       // a stamp, for testers

private:
    std::vector<Ref<UIPreLevelBoosterElement>> Elements() const;
    Ref<engine::Text> caption; // may be none
};
