#pragma once
#include "location/buildings/building_scenelet.h"

struct Quest;
class TimerListener;
class UIBuildingBaseElement;
namespace engine {
class XmlElement;
}

// One skin of a building.
struct BuildingSkinOption {
    std::string buildingId;
    int index = 0; // unique in the building; the save knows the skin by it
    std::string name;
    std::string gameworldSprite, extras, word, change; // what it shows: see DrawnBuilding

    // ---- Of a look that the player may choose
    std::string uiSprite, source; // `source`: where it comes from instead of being bought
    int price = 0;                // coins
    bool notPurchasable = false;
    int buildTime = 0;   // seconds
    int skipPrice = 0;   // coins for each whole minute that is left
    int starsReward = 0; // above 0, completion waits for the reward button
    bool purchased = false;
    bool buildStarted = false;
    int64_t endTime = 0; // of the build, by the server's clock
};

// One thing of the location that the story restores step by step and the player may dress anew. A look is paid, built,
// perhaps for a while and across restarts, and pays its stars when they are collected. Each of these steps is saved as
// a whole.
class Building : public Watched {
public:
    using State = BuildingState;
    ~Building() override { Detach(); }

    std::string buildingName;
    int saveId = 0;
    Shared<BuildingSkinOption> defaultSkin;
    OrderedMap<std::string, Shared<BuildingSkinOption>> skinProgress; // steps of the restoration
    OrderedMap<std::string, Shared<BuildingSkinOption>> skinOptions;  // what the player chooses from then on
    OrderedMap<int, Shared<BuildingSkinOption>> skinsMapper;          // all of them by index

    // Its skins, out of the buildings' list. One that stands twice or doesn't fit the save is an error line.
    void ReadXml(const engine::XmlElement& element);
    Shared<BuildingSkinOption> FindSkin(const std::string& name) const; // of any kind

    // ---- Its view
    Ref<BuildingScenelet> buildingView; // none while its location isn't there
    void SetScenelet(const Ref<BuildingScenelet>& view);
    void Detach(); // from view, timer and buttons: another object takes its place
    int LocationIndex() const { return buildingView->LocationIndex(); }
    void UpdateSceneletCurrentSkin(BuildingTransitionType transition);
    void UpdateSceneletSkin(const std::string& name, BuildingTransitionType transition); // shows it, nothing more
    void SetGlowingEnabled(bool on);

    // ---- Where it stands
    State CurrentState() const { return currentState; }
    const std::string& CurrentSkin() const { return currentSkin; } // empty when there is none yet
    const std::string& PrevSkin() const { return prevSkin; }
    // The one to show in this state.
    Shared<BuildingSkinOption> GetCurrentBuildingSkin() const;
    bool IsDefaultState() const { return currentState == State::Default; }
    // The story took a step there: a ruin with one room is built, too.
    bool IsBuilt() const { return currentState == State::Built || IsCustomizable(); }
    // Nothing is left to restore: it is open for looks, or shown as its first look shows it.
    bool Stands() const;
    bool InBuilding() const { return currentState == State::Building || currentState == State::WaitingForButton; }
    bool IsCustomizable() const { return currentState == State::Customizeable; }
    // Without showing it.
    void SetInitialState(State state) { currentState = state; }
    void SetInitialSkin(int saveIndex);
    void SetInitialSkin(const std::string& skinName) { prevSkin = std::exchange(currentSkin, skinName); }

    // ---- The story's steps. Each takes only a skin of its own kind.
    void Build() { currentState = State::Built; }
    void MakeCustomizeable() { currentState = State::Customizeable; }
    void StepProgress(const std::string& name);
    void ChangeProgressSkin(const std::string& name, BuildingTransitionType transition);
    void ChangeCustomizeSkin(const std::string& name, BuildingTransitionType transition);
    void SetDefault(BuildingTransitionType transition);

    // ---- A quest that takes time to build
    void StartTimedBuild(const Shared<Quest>& quest);
    void BuildTimerTimeout(bool timerSkipped);
    void OnBuildingClick(); // completes it, if it is ready
    void FinishTimedBuild();
    Shared<Quest> Parent() const { return parent.lock(); }

    // ---- Looks. Paying and putting on work only once it is customizable.
    Shared<BuildingSkinOption> GetDefaultCustomizeSkin() const;
    Shared<BuildingSkinOption> GetBuildingSkinOptionById(const std::string& id) const; // or none
    int GetCurrentOrInProcessBuildingSkinIndex() const;
    void OpenCustomizationWindow();
    // Takes the price. It is saved together with the build that has to follow.
    bool UnlockCustomiazation(const Shared<BuildingSkinOption>& option);
    bool TryUpdateCustomization(const Shared<BuildingSkinOption>& option); // puts on one that was bought
    bool TryUpdateCustomization(const std::string& skinId);
    void GetFreeCustomization(const Shared<BuildingSkinOption>& option);
    void GetFreeCustomization(const std::string& skinId) { GetFreeCustomization(GetBuildingSkinOptionById(skinId)); }
    void MakeSkinOptionPurchaised(const Shared<BuildingSkinOption>& option);
    void MakeSkinOptionPurchaised(const std::string& name) {
        MakeSkinOptionPurchaised(GetBuildingSkinOptionById(name));
    }
    void MakeSkinProgressPurchaised(const std::string& name);
    // The story never opens lamps and benches for looks: that does a look which was won, as soon as they stand.
    void OpenForWonLook();

    // ---- Building a look, one at a time (building_construction.cpp). Other names than those of looks do nothing.
    bool buildInProgress = false;
    bool CanStartBuild(const std::string& skinName) const;
    bool IsTimedBuildingSkin(const std::string& skinName) const;
    bool IsRewardableBuildingSkin(const std::string& skinName) const;
    int64_t GetBuildSkinEndTime(const std::string& skinName) const;
    int GetBuildSkinLeftTime(const std::string& skinName) const;
    void BuildSkin(const std::string& skinName); // in its time, or at once
    void StartTimedBuild(const std::string& skinName);
    void StartBuild(const std::string& skinName);
    void ProcessBuildTimeEnd(std::string skinName, int skipPrice);
    void BuildComplete(const std::string& skinName);
    void BuildCompleteForce(const std::string& skinName);
    bool IsWaitForGetReward() const;
    void ProcessBuildInProgressClick();
    void AddExecutableBuild(const std::string& skinName);
    const std::vector<std::string>& ExecutableBuilds() const { return executableBuilds; }
    void UpdateExecutableBuildings(); // goes on with them
    Event<> OnBuildingLinked;
    Event<std::string, int> OnBuildTimeEnded; // the skin, and what skipping cost

private:
    void SetupBuildTimer(int seconds, const std::string& skinName);
    void ResetBuildTimer();
    void ActivateSkipTimeButton(const BuildingSkinOption& skin);
    void ActivateRewardButton(const BuildingSkinOption& skin);
    void BuildingSkipTimeButtonClick(std::string skinName, int skipPrice);
    void BuildingRewardButtonClick(std::string skinName);
    template <class T> void RemoveUIElement();

    State currentState = State::Default;
    std::string currentSkin, prevSkin;
    std::weak_ptr<Quest> parent;
    std::vector<std::string> executableBuilds;
    Shared<TimerListener> buildTimer;
};
