// Actions that change the location: its buildings, what hangs on what, and the time of day.
#include "story/actions/building_actions.h"

#include "core/game/game_controller.h"
#include "engine/physics/collider.h"
#include "engine/scene/world.h"
#include "location/buildings/building.h"
#include "location/characters/base_character.h"
#include "location/characters/movement_controller.h"
#include "location/characters/transfer_forward_speed.h"
#include "location/environment/day_controller.h"
#include "location/location_controller.h"
#include "shop/bank/bank_parameters.h"
#include "story/actions/catalogue.h"
#include "story/dialogues/character_dialog.h"
#include "story/quests/quest_system.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace {

Shared<Building> BuildingNamed(const std::string& name) {
    // Null when there are no locations yet as well as when no building has that name; whoever
    // calls this has to check.
    return Game()->Locations() ? Game()->Locations()->GetBuildingByName(name) : nullptr;
}

// False if the player could choose its look already.
bool OpenForLooks(Building& building) {
    // Leaves at once without touching the skin, so that a look the player has already chosen isn't
    // replaced by the default.
    if (building.CurrentState() == Building::State::Customizeable) return false;
    building.MakeCustomizeable();
    // A building may have no default skin; it is then opened for looks all the same, with its skin
    // unchanged.
    if (const auto first = building.GetDefaultCustomizeSkin())
        building.ChangeCustomizeSkin(first->name, BuildingTransitionType::MakeCustomizable);
    return true;
}

} // namespace

void ScBuildingBase::Describe(ClassInfo<ScBuildingBase>& c) {
    c.Base<ScActionBase>();
    FIELDS(c, buildingName);
}

// Looked up by name on each call, so the actions needn't keep a building between updates, and a
// null result has to be expected every time.
Shared<Building> ScBuildingBase::FindBuilding() const { return BuildingNamed(buildingName); }

// Needs a parentQuest; both callers check for one first. The building is noted on the quest before
// its timer starts.
void ScBuildingBase::StartQuestTimer() const {
    parentQuest->timedBuilding = buildingName;
    parentQuest->StartTimer();
}

// ---- The player's choice

void BuildingCustomizeAction::Describe(ClassInfo<BuildingCustomizeAction>& c) {
    c.Base<ScBuildingBase>();
    FIELDS(c, setSkinCustomizeable, skinName);
}

void BuildingCustomizeAction::Dress(Building& building) const {
    // Start and ForceFinish both dress the building here, so that playing and skipping show the
    // same look. The default skin put on by OpenForLooks is replaced when the action names one of
    // its own; a building that was open already and gets no such skin keeps its look.
    OpenForLooks(building);
    if (setSkinCustomizeable) building.ChangeCustomizeSkin(skinName, BuildingTransitionType::MakeCustomizable);
}

void BuildingCustomizeAction::Start() {
    ScActionBase::Start();
    const Shared<Building> building = FindBuilding();
    // The base's Finish is called on purpose: this class's own would open the cutscene again,
    // though no window has taken its place.
    if (!building) return ScActionBase::Finish();
    // Dressed before the window opens, so that the player starts from the look the story wants.
    Dress(*building);
    Staging::Dialogue()->Close(); // an open speech bubble would catch the player's fingers
    const std::string questId = parentQuest ? parentQuest->id : std::string();
    // Runs when the window reports back, and is what ends the action. The lambda holds the
    // building itself, so that it stays alive while the player chooses.
    const auto chosen = WhileRunning<PopupCallbackParameters>([this, building](PopupCallbackParameters) {
        // Only a quest that takes time and isn't complete gets a timer here; with a duration of 0,
        // or without a quest, the choice just ends the action.
        if (parentQuest && !parentQuest->IsComplete() && parentQuest->duration > 0) {
            StartQuestTimer();
            building->UpdateSceneletCurrentSkin(BuildingTransitionType::Progress);
        }
        Finish();
    });
    // The quest's id is passed both as the quest and as the source of the opening; it is empty for
    // an action outside a quest.
    Windows()->HUDManager->OpenCustomizeBuildingWindowInQuest(building, chosen, false, questId, nullptr,
                                                              {.sourceTypeId = questId, .sourceId = "quest"});
}

void BuildingCustomizeAction::Finish() {
    ScActionBase::Finish();
    // The customizing window took the place of the cutscene, so it is brought back here, with true
    // when the action belongs to a quest.
    Windows()->OpenCutScene(bool(parentQuest));
}

// As if the player had taken what is shown first.
void BuildingCustomizeAction::ForceFinish() {
    ScActionBase::ForceFinish();
    const Shared<Building> building = FindBuilding();
    if (!building) return;
    // Has to be remembered before Dress, which calls OpenForLooks itself and would get false by
    // then.
    const bool isNew = OpenForLooks(*building);
    // The default look is given for free only to a building that was opened just now and within a
    // quest, so one opened earlier isn't given it again.
    if (isNew && parentQuest) building->GetFreeCustomization(building->GetDefaultCustomizeSkin());
    // Comes last, so that a skin named by the action wins over the default.
    Dress(*building);
}

namespace {

// ---- Steps

// One step on; it waits as long as the change is seen.
struct BuildingAction : ScBuildingBase {
    static void Describe(ClassInfo<BuildingAction>& c) {
        c.Base<ScBuildingBase>();
        FIELDS(c, progressSkin);
    }
    void Start() override {
        ScActionBase::Start();
        // A time left from an earlier run would end this one too soon.
        ends.reset();
        // The step is made in any case; with no view to watch there is no reason to wait.
        if (!Progress()) Finish();
    }
    void Update() override {
        constexpr double patience = 5; // with a view that doesn't get ready
        const Shared<Building> building = FindBuilding();
        const Ref<BuildingScenelet> view = building ? building->buildingView : nullptr;
        // Set once, when the view is first seen ready: ready at 1.2 with a transition of 2 gives
        // an end at 3.2. The test for an empty value keeps later updates from pushing it back.
        if (!ends && view && view->IsReady()) ends = Elapsed() + view->TransitionDuration();
        // Patience counts only until the view is ready. One that is ready at 4 with a transition
        // of 3 is waited for until 7, while one that never gets ready is given up after 5. A view
        // that disappears ends the wait at once.
        if (!view || Elapsed() > ends.value_or(patience)) Finish();
    }
    void ForceFinish() override {
        // Start has made the step already if the action is running; doing it again would take the
        // building one step too far.
        if (IsWaiting()) Progress();
        ScActionBase::ForceFinish();
    }
    // Whether there is something to see.
    bool Progress() const {
        const Shared<Building> building = FindBuilding();
        // Doesn't depend on the view: the building moves on even when there is nothing to show.
        if (building) Game()->Locations()->ProgressBuilding(buildingName, progressSkin);
        // An empty name would make the other message useless, so this one names the quest instead.
        if (buildingName.empty())
            Log::Error("BuildingName is empty quest " + (parentQuest ? parentQuest->id : std::string()));
        else if (!building || !building->buildingView)
            Log::Error("Building " + buildingName + (building ? " buildingView is null " : " is null"));
        return building && building->buildingView;
    }
    std::string progressSkin;
    // Empty until the view is ready, measured on the same clock as Elapsed.
    std::optional<double> ends;
};

// Those that take no time, and happen even when they are skipped.
struct InstantBuildingAction : ScBuildingBase {
    void Start() override {
        ScActionBase::Start();
        // Playing and skipping share one path, so subclasses write their effect once, in Change.
        ForceFinish();
    }
    void ForceFinish() override {
        ScActionBase::ForceFinish();
        // Without the building the action is simply over.
        if (const Shared<Building> building = FindBuilding()) Change(*building);
    }
    // Gets a building that was found, so there is no need to check again.
    virtual void Change(Building& building) = 0;
};

// The same step, for as long as its quest takes.
struct BuildingBuildAction : InstantBuildingAction {
    static void Describe(ClassInfo<BuildingBuildAction>& c) {
        // Names ScBuildingBase rather than the direct base, as InstantBuildingAction adds no
        // fields of its own.
        c.Base<ScBuildingBase>();
        FIELDS(c, progressSkin, ignoreQuestTimer);
    }
    void Change(Building& building) override {
        // Without a quest that takes time, or when told to ignore it, the step is made at once, as
        // BuildingAction makes it, but without waiting for the view.
        if (ignoreQuestTimer || !parentQuest || parentQuest->duration == 0)
            return Game()->Locations()->ProgressBuilding(buildingName, progressSkin);
        // With a timed quest ProgressBuilding isn't called: the timer starts, and the building
        // shows the new skin meanwhile. BuildingFinishAction is the step that calls
        // FinishTimedBuild.
        StartQuestTimer();
        building.ChangeProgressSkin(progressSkin, BuildingTransitionType::Progress);
        // Saved after both changes, so that the running timer and the building's look go into the
        // same save.
        QuestSystem::SaveProgress();
    }
    std::string progressSkin;
    bool ignoreQuestTimer = false;
};

struct BuildingFinishAction : InstantBuildingAction {
    void Change(Building& building) override {
        // The building's state changes first, since the view is then brought up to its current
        // skin; the other way round it would be refreshed from the old state. Saving comes last to
        // include the result.
        building.FinishTimedBuild();
        building.UpdateSceneletCurrentSkin(BuildingTransitionType::Progress);
        QuestSystem::SaveProgress();
    }
};

// The first look, without asking and for nothing.
struct BuildingDefaultCustomizeAction : InstantBuildingAction {
    void Change(Building& building) override {
        // Does nothing to a building that was open for looks before, so a choice the player has
        // made there is kept. Unlike a skipped BuildingCustomizeAction it needs no quest.
        if (OpenForLooks(building)) building.GetFreeCustomization(building.GetDefaultCustomizeSkin());
    }
};

struct BuildingChangeCustomizeSkinAction : InstantBuildingAction {
    static void Describe(ClassInfo<BuildingChangeCustomizeSkinAction>& c) {
        c.Base<ScBuildingBase>();
        FIELDS(c, skinName);
    }
    void Change(Building& building) override {
        // Called without asking for the state, unlike OpenForLooks: the named skin is put on even
        // over a look that was there before, and the default is never shown in between.
        building.MakeCustomizeable();
        building.ChangeCustomizeSkin(skinName, BuildingTransitionType::MakeCustomizable);
    }
    std::string skinName;
};

// ---- What hangs on what

enum class ParentState {
    CharacterToCharacter,
    BuildingToCharacter,
    BuildingSkinToCharacter,
    CharacterToBuildingSkin,
    SetBuildingSkinToBuilding
};
// Ties each value to its name in the story's data; a new value needs an entry here and a case in
// SetParentAction.
void Describe(EnumNames<ParentState>& names) {
    using enum ParentState;
    names.Add("CharacterToCharacter", CharacterToCharacter).Add("BuildingToCharacter", BuildingToCharacter);
    names.Add("BuildingSkinToCharacter", BuildingSkinToCharacter)
        .Add("CharacterToBuildingSkin", CharacterToBuildingSkin);
    names.Add("SetBuildingSkinToBuilding", SetBuildingSkinToBuilding);
}

// Fastens one thing to another, or loosens it. Nothing happens when either is missing.
class SetParentAction : public InstantAction {
public:
    static void Describe(ClassInfo<SetParentAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, parentOption, objectName, parentName, optionalName, boneName, transferSpeed, setParent,
               positionAfterParent, rotationAfterParent);
    }

private:
    static Ref<SceneObject> Character(const std::string& name) {
        // A missing person gives null, which Fasten takes as nothing to do.
        const Ref<BaseCharacter> person = Staging::Person(name);
        return person ? &person->Object() : nullptr;
    }
    // The building's view, or one of its skins.
    static Ref<SceneObject> Built(const std::string& name, const std::string* skin = nullptr) {
        const Shared<Building> building = BuildingNamed(name);
        if (!building || !building->buildingView) return {};
        // The skin comes as a pointer so that asking for none differs from asking for one with an
        // empty name: null means the view as a whole.
        return skin ? building->buildingView->GetSkin(*skin) : Ref<SceneObject>(&building->buildingView->Object());
    }

    void Apply() override {
        // A zero vector stands for leaving things as they are, so a child that should sit exactly
        // at its parent's origin can't be asked for this way. With (0, 0.5, 0) it is moved, with
        // (0, 0, 0) it isn't.
        const bool moves = positionAfterParent != Vector3(), turns = rotationAfterParent != Vector3();
        switch (parentOption) {
        case ParentState::CharacterToCharacter:
            // Between characters the position is applied on loosening too; the other cases that
            // fasten to or from a character need setParent for that.
            Fasten(Character(objectName), Character(parentName), moves, turns);
            return TransferSpeed();
        case ParentState::BuildingToCharacter:
            return Fasten(Built(objectName), Character(parentName), setParent && moves, turns);
        case ParentState::BuildingSkinToCharacter:
            return Fasten(Built(objectName, &optionalName), Character(parentName), setParent && moves,
                          setParent && moves);
        case ParentState::CharacterToBuildingSkin:
            return Fasten(Character(objectName), Built(parentName, &optionalName), setParent && moves, turns);
        case ParentState::SetBuildingSkinToBuilding:
            // Here objectName is a skin and parentName the building it belongs to. Position and
            // angles are always set, so zero does mean the building's origin, and setParent isn't
            // looked at.
            return Fasten(Built(parentName, &objectName), Built(parentName), true, true);
        }
    }

    void Fasten(const Ref<SceneObject>& child, const Ref<SceneObject>& parent, bool moves, bool turns) const {
        if (!child || !parent) return;
        // Loosened characters go back below the object tagged CharTag, where the people of the
        // location stand; anything else is left without a parent. A bone is looked for only below
        // a character.
        if (!setParent && parentOption != ParentState::SetBuildingSkinToBuilding)
            child->SetParent(child->Get<BaseCharacter>() ? engine::World::Get().FindTagged("CharTag").Get() : nullptr);
        else if (boneName.empty() || !parent->Get<BaseCharacter>())
            child->SetParent(parent.Get());
        else if (const Ref<SceneObject> bone = parent->FindBelow(boneName))
            child->SetParent(bone.Get());
        // Has to follow the change of parent, as both values are local and would otherwise be
        // measured from the old one.
        if (moves) child->SetLocalPosition(positionAfterParent);
        if (turns) child->SetLocalAngles(rotationAfterParent);
    }

    void TransferSpeed() const {
        // Both people are looked up again, as Fasten reports nothing back. Without a
        // TransferForwardSpeed on the parent there is nothing to set.
        const Ref<SceneObject> child = Character(objectName), parent = Character(parentName);
        const auto transfer = child && parent ? parent->Get<TransferForwardSpeed>() : nullptr;
        // Loosening clears the target whether or not transferSpeed is set, so that no speed is
        // passed to somebody who has left; fastening sets it only on request.
        if (transfer && (!setParent || transferSpeed))
            transfer->SetTransferTarget(setParent ? child->Get<MovementController>() : nullptr);
    }

    ParentState parentOption = ParentState::CharacterToCharacter;
    std::string objectName = Staging::Heroine, parentName;
    std::string optionalName; // a skin
    std::string boneName;     // a part of the parent character
    bool transferSpeed = false, setParent = false;
    Vector3 positionAfterParent, rotationAfterParent;
};

// ---- The rest

struct SwitchInterior : InstantAction {
    static void Describe(ClassInfo<SwitchInterior>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, buildName, isFront);
    }
    // The flag is turned round: the default isFront of false passes true.
    void Apply() override { Windows()->HUDManager->ChangeBuildingIconState(buildName, !isFront); }
    std::string buildName;
    bool isFront = false;
};

enum class DayState { evening, night, morning, forceNight, nightToEvening };
// These names begin with a small letter, and the story's data has to spell them the same way.
void Describe(EnumNames<DayState>& names) {
    using enum DayState;
    names.Add("evening", evening).Add("night", night).Add("morning", morning);
    names.Add("forceNight", forceNight).Add("nightToEvening", nightToEvening);
}

struct SetTimesDayAction : InstantAction {
    static void Describe(ClassInfo<SetTimesDayAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, dayState, nameCharacter);
    }
    void Apply() override {
        const Ref<DayController> sky = Staging::Sky();
        if (!sky || Staging::IsFastForward()) return; // the light isn't saved: a garden that is entered has day
        switch (dayState) {
        case DayState::evening:
            return sky->SetEvening();
        case DayState::night:
            return sky->SetNight(nameCharacter);
        case DayState::morning:
            // Morning is skipped when it is day already, so the change isn't played twice; the
            // other states are set without asking.
            if (!sky->IsDay()) sky->SetMorning(nameCharacter);
            return;
        case DayState::forceNight:
            return sky->SetForceNight(nameCharacter);
        case DayState::nightToEvening:
            return sky->SetNightToEvening(nameCharacter);
        }
    }
    DayState dayState = DayState::evening;
    std::string nameCharacter = Staging::Heroine; // round whom the light stays
};

// Whether the object with that tag can be touched.
struct DisableInteract : InstantAction {
    static void Describe(ClassInfo<DisableInteract>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, objectName, isEnable);
    }
    void Apply() override {
        // All colliders of the object are switched together, so none is left to catch a touch. The
        // object itself stays active and visible.
        if (const Ref<SceneObject> object = engine::World::Get().FindTagged(objectName))
            for (const auto& collider : object->GetAll<engine::Collider>()) collider->SetEnabled(isEnable);
    }
    std::string objectName = Staging::Heroine;
    // In spite of the struct's name the default allows touching; forbidding it takes an explicit
    // false.
    bool isEnable = true;
};

} // namespace

// ScBuildingBase and InstantBuildingAction are left out, being bases for others.
// BuildingCustomizeAction is declared in the header but registered here with the rest.
void AddBuildingActions() {
    Classes::Add<BuildingAction>("BuildingAction");
    Classes::Add<BuildingBuildAction>("BuildingBuildAction");
    Classes::Add<BuildingFinishAction>("BuildingFinishAction");
    Classes::Add<BuildingCustomizeAction>("BuildingCustomizeAction");
    Classes::Add<BuildingDefaultCustomizeAction>("BuildingDefaultCustomizeAction");
    Classes::Add<BuildingChangeCustomizeSkinAction>("BuildingChangeCustomizeSkinAction");
    Classes::Add<SetParentAction>("SetParentAction");
    Classes::Add<SwitchInterior>("SwitchInterior");
    Classes::Add<SetTimesDayAction>("SetTimesDayAction");
    Classes::Add<DisableInteract>("DisableInteract");
}
