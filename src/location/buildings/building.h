#pragma once
#include "location/buildings/building_scenelet.h"

namespace engine {
class XmlElement;
}

// One skin of a building.
struct BuildingSkinOption {
    std::string buildingId;
    int index = 0; // unique in the building; the save knows the skin by it
    std::string name;
    int price = 0;       // coins
    int starsReward = 0; // above 0, completion waits for the reward button
    bool purchased = false;
    bool buildStarted = false;
    int endTime = 0; // of the build
};

// One building of the location that the player restores and dresses anew.
class Building : public Watched {
public:
    enum class State : int { Default = 0, Building = 2, WaitingForButton = 3, Built = 4, Customizeable = 5 };

    std::string buildingName;
    int saveId = 0;
    Shared<BuildingSkinOption> defaultSkin;
    OrderedMap<std::string, Shared<BuildingSkinOption>> skinProgress; // steps of the restoration
    OrderedMap<std::string, Shared<BuildingSkinOption>> skinOptions;  // what the player chooses from then on
    OrderedMap<int, Shared<BuildingSkinOption>> skinsMapper;          // all of them by index
    bool buildInProgress = false;
    Ref<BuildingScenelet> buildingView; // none while its location isn't there

    // Its skins, out of the buildings' list.
    void ReadXml(const engine::XmlElement& element);

    State CurrentState() const { return currentState; }
    const std::string& CurrentSkin() const { return currentSkin; } // empty when there is none yet
    const std::string& PrevSkin() const { return prevSkin; }
    // The one to show in this state.
    Shared<BuildingSkinOption> GetCurrentBuildingSkin() const;
    bool IsBuilt() const { return currentState == State::Built || currentState == State::Customizeable; }

    bool IsCustomizable() const { return currentState == State::Customizeable; }
    void TryUpdateCustomization(const Shared<BuildingSkinOption>& option) {
        ChangeCustomizeSkin(option->name, BuildingTransitionType::FreeCustomization);
    }

    int LocationIndex() const { return saveId / 100; }

    // For a quest that takes time. So far nothing shows it.
    void StartTimedBuild(const Shared<struct Quest>& parent) {}
    void BuildTimerTimeout(bool timerSkipped) {}

    void Build() { currentState = State::Built; }
    void MakeCustomizeable() { currentState = State::Customizeable; }
    // Each only for a skin of its own kind; the view shows it.
    void ChangeProgressSkin(const std::string& name, BuildingTransitionType transition);
    void ChangeCustomizeSkin(const std::string& name, BuildingTransitionType transition);
    Shared<BuildingSkinOption> GetDefaultCustomizeSkin() const;
    void UpdateSceneletCurrentSkin(BuildingTransitionType transition);

    void SetInitialState(State state) { currentState = state; }
    void SetInitialSkin(int saveIndex);
    void SetInitialSkin(const std::string& skinName);
    void MakeSkinOptionPurchaised(const Shared<BuildingSkinOption>& option) {
        if (option) option->purchased = true;
    }
    // Customization skins that are being built, in the order of their start.
    void AddExecutableBuild(const std::string& skinName);
    const std::vector<std::string>& ExecutableBuilds() const { return executableBuilds; }

private:
    State currentState = State::Default;
    std::string currentSkin, prevSkin;
    std::vector<std::string> executableBuilds;
};
