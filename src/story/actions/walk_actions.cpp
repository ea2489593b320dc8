// Actions that bring people into the location, walk them about and take them away. A point's name, where one is given
// and known, counts instead of a position. Directions: see MovementController.
#include "core/game/game_controller.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "hidden_object/entry/ho_initialization_data.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/ground.h"
#include "story/actions/catalogue.h"
#include "story/quests/quest.h"

namespace {

// Null when nobody of that name is found as well as when the person has no controller, so one test
// by the caller covers both.
Ref<MovementController> WalkerOf(const std::string& name) {
    const Ref<BaseCharacter> person = Staging::Person(name);
    return person ? person->MovementController() : nullptr;
}

// ---- Coming

// Somebody, and where.
struct CharacterData {
    static void Describe(ClassInfo<CharacterData>& c) {
        FIELDS(c, characterName, characterMouldName, characterSkin, pointId, characterPosition, direction, aiEnabled);
    }
    std::string characterName, characterMouldName, characterSkin;
    std::string pointId;
    Vector3 characterPosition;
    int direction = -1;
    bool aiEnabled = false;

    // Const and without any state of its own, so it works just as well on a copy or a temporary,
    // as the actions below use it.
    void Place() const {
        CharactersController& people = *Game()->Characters();
        // An empty characterMouldName falls back on characterName, so a record that gives just a
        // name is enough.
        const Ref<BaseCharacter> person = people.CreateCharacterInScene(
            characterMouldName.empty() ? characterName : characterMouldName, Staging::Point(pointId, characterPosition),
            {0, 180, 0}, aiEnabled, characterSkin);
        if (!person) return;
        if (const auto walker = person->MovementController()) {
            // Calls off a removal at the end of a walk, which a walk with leaves set asks for, so
            // that somebody just placed isn't taken away again.
            walker->DoNotDeleteAfter();
            walker->SetDirectionImmediately(direction);
        }
        // Set both ways: with aiEnabled false the AI is paused, with true it is let run.
        if (const auto ai = person->CharacterAI()) ai->Pause(!aiEnabled);
        people.AddCharactersInCache(*person);
    }
};

// The record is a base and not a member, so its fields stand beside the action's own, and Describe
// has to name both bases.
struct AddCharacterAction : InstantAction, CharacterData {
    static void Describe(ClassInfo<AddCharacterAction>& c) {
        c.Base<ScActionBase>();
        c.Base<CharacterData>();
    }
    void Apply() override { Place(); }
};

struct AddCharactersAction : InstantAction {
    static void Describe(ClassInfo<AddCharactersAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterDatasList);
    }
    // Two passes over the same list. Say B is to come to P1, where A stands, and A is to go to P2:
    // the first pass moves A to P2, and then B is placed on an empty P1, whichever of them is
    // listed first.
    void Apply() override {
        // Those who are there already step aside first, so that nobody finds a place taken by one who is about to go.
        for (const CharacterData& one : characterDatasList)
            if (const auto person = Staging::Person(one.characterName)) {
                if (const auto walker = person->MovementController()) {
                    // The removal is called off before Stop, so it no longer counts by the time
                    // the walk ends.
                    walker->DoNotDeleteAfter();
                    walker->Stop();
                }
                person->SetPosition(Staging::Point(one.pointId, one.characterPosition));
            }
        // This goes over the whole list, so those who were moved above also get their direction
        // and AI from the record.
        for (const CharacterData& one : characterDatasList) one.Place();
    }
    std::vector<CharacterData> characterDatasList;
};

// At the way into the room that is chosen.
struct AddCharacterHOAction : AddCharacterAction {
    // With no room chosen, or a room that names no waypoint, nothing happens and nothing is
    // logged; a waypoint that is named but unknown is an error.
    void Apply() override {
        const auto chosen = Game()->HOSelectorController()->Select();
        if (!chosen || !chosen->enterSO || chosen->enterSO->characterWaypointName.empty()) return;
        // Copies just the record part of the action. The pointId that was read from the data stays
        // as it is, and each run takes the waypoint of the room chosen at that time.
        CharacterData there = *this;
        there.pointId = chosen->enterSO->characterWaypointName;
        // Tested first because Place falls back on characterPosition when the point is unknown,
        // and the character would turn up away from the room.
        if (Staging::Point(there.pointId))
            there.Place();
        else
            Log::Error("Can't find the waypoint " + there.pointId);
    }
};

// ---- Walking

// Waits until the character is there. A scene that is skipped puts it there; its own idle that is cut short leaves it
// where it is.
class GoToAction : public ScActionBase {
public:
    static void Describe(ClassInfo<GoToAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, pointId, target, transitionalPoints, speed, moveBackwards, directionToLookAfter,
               postIdleName, postAnimationName, postDirectionToLook);
    }
    // The run is split into SetOut, Walk and Halt, all virtual, so that a variant can replace just
    // the step it changes. GoToAndDeleteAction, which isn't waited for, replaces Start itself.
    void Start() override {
        ScActionBase::Start();
        SetOut();
    }
    // No walker counts as arrived, so a scene doesn't hang on a character that isn't there.
    void Update() override {
        if (!walker || !walker->IsMoving()) Finish();
    }
    // Halt comes first, so the idle or animation of AfterTheWalk begins on a character whose walk
    // has been ended.
    void Finish() override {
        Halt();
        ScActionBase::Finish();
        AfterTheWalk();
    }
    // In a scene an action that hasn't begun sets out first, since Halt can only finish a walk
    // that has a walker and a goal. With the character at 0 and the goal at 10, SetOut orders the
    // walk and FinishMovement puts it at 10. Without a quest neither step is taken.
    void ForceFinish() override {
        if (parentQuest && IsWaiting()) SetOut();
        if (parentQuest) Halt();
        ScActionBase::ForceFinish();
    }
    // Only kept here until the next SetOut; a walk that is under way goes on to its old goal. A
    // second call before then replaces the first.
    bool Redirect(const std::string& point, int direction) override {
        otherGoal = {point, direction};
        return true;
    }

    std::string characterName = Staging::Heroine;
    std::string pointId;
    Vector3 target;
    std::vector<std::string> transitionalPoints; // to be passed
    float speed = 2;
    bool moveBackwards = false;
    int directionToLookAfter = 0;

protected:
    virtual void SetOut() {
        walker = WalkerOf(characterName);
        if (!walker) return;
        // Written on every run, also when false, so that a value set for an earlier walk doesn't
        // carry over into this one.
        walker->BackwardMovingOn = moveBackwards;
        // The exchange empties otherGoal, so the run after this one goes to pointId again. A
        // redirected walk doesn't pass through Walk: it uses no transitionalPoints, and its own
        // direction replaces directionToLookAfter. If its point is unknown, target still serves.
        if (const auto goal = std::exchange(otherGoal, {}))
            return walker->MoveToTarget(Staging::Point(goal->first, target), speed, goal->second);
        Walk(*walker, Staging::Point(pointId, target), false);
    }
    // In a scene a goal 2 away is reached by StepTo, one 2.6 or more away by the path. StepTo
    // can't be told about leaves, so one who leaves takes the path however near the goal is;
    // otherwise the removal on arrival would never be asked for.
    virtual void Walk(MovementController& legs, Vector3 to, bool leaves) const {
        // Within a scene nobody takes the path for a few steps.
        if (parentQuest && !leaves && transitionalPoints.empty() &&
            Ground::Distance(legs.Object().Position(), to) < 2.6f)
            return legs.StepTo(to, speed, directionToLookAfter);
        // Points are passed in the order of the list, and an id that isn't known is left out
        // without stopping the walk.
        PathFindingTask task{.endPosition = to};
        for (const std::string& id : transitionalPoints)
            if (const auto point = Staging::Point(id)) task.transitionalPositions.push_back(*point);
        legs.MoveToTarget(std::move(task), speed, directionToLookAfter, leaves);
    }
    // The walker is cleared before it is ended, so a second Halt does nothing.
    virtual void Halt() {
        if (const Ref<MovementController> legs = std::exchange(walker, nullptr)) {
            if (parentQuest)
                legs->FinishMovement();
            else
                legs->Stop();
        }
    }
    // Null before SetOut, after Halt, and when there is nobody to walk. GoToAndDeleteAction leaves
    // it null and works with a local reference.
    Ref<MovementController> walker;

private:
    // A postIdleName wins over postAnimationName, and postDirectionToLook counts only with the
    // animation. The person is looked up again, as they may have gone since the walk began.
    void AfterTheWalk() const {
        if (!postIdleName.empty()) return Staging::PlaySpecialIdle(characterName, postIdleName);
        const Ref<BaseCharacter> person = Staging::Person(characterName);
        if (postAnimationName.empty() || !person) return;
        person->MovementController()->SetDirection(postDirectionToLook);
        person->AnimController()->PlayTriggerAnimation(postAnimationName, false);
    }

    std::string postIdleName, postAnimationName;
    int postDirectionToLook = 0;
    std::optional<std::pair<std::string, int>> otherGoal; // for the next run only
};

// One who isn't there comes first.
struct AddCharacterWithGoToAction : GoToAction {
    static void Describe(ClassInfo<AddCharacterWithGoToAction>& c) {
        c.Base<GoToAction>();
        FIELDS(c, characterMouldName, characterSkin, createPointId, characterPosition, aiEnabled);
    }
    // One who is there already stays as they are, and the mould, skin, createPointId and aiEnabled
    // are ignored. The base then looks up the walker, which is why placing comes first.
    // ForceFinish comes through here too, so skipping a scene also brings the character in.
    void SetOut() override {
        // Filled by position, so this has to follow the order of the fields in CharacterData.
        // directionToLookAfter serves twice, on appearing and on arrival.
        if (!Staging::Person(characterName))
            CharacterData{characterName,     characterMouldName,   characterSkin, createPointId,
                          characterPosition, directionToLookAfter, aiEnabled}
                .Place();
        GoToAction::SetOut();
    }
    std::string characterMouldName, characterSkin, createPointId;
    Vector3 characterPosition;
    bool aiEnabled = false;
};

struct GoToFastAction : GoToAction {
    void Walk(MovementController& legs, Vector3 to, bool leaves) const override {
        legs.ChangeSpeed(true);
        GoToAction::Walk(legs, to, leaves);
    }
    void Halt() override {
        // Has to come before the base Halt, which empties walker; after it there would be nobody
        // to slow down again.
        if (walker) walker->ChangeSpeed(false);
        GoToAction::Halt();
    }
};

// To one of the points at which there is room, drawn anew each time. If they are all taken, nobody moves.
struct GoToRandomAction : GoToAction {
    static void Describe(ClassInfo<GoToRandomAction>& c) {
        c.Base<GoToAction>();
        FIELDS(c, points);
    }
    // The goal that SetOut worked out is ignored, and unknown names are skipped. The point drawn
    // goes through the base Walk, so the rules for short steps and transitionalPoints still hold.
    // With nothing free no order is given, and Update ends the action once the walker isn't
    // moving.
    void Walk(MovementController& legs, Vector3 to, bool leaves) const override {
        std::vector<Vector3> free;
        for (const std::string& name : points)
            if (const auto point = Staging::Point(name); point && legs.HasElbowRoomAt(*point)) free.push_back(*point);
        if (!free.empty()) GoToAction::Walk(legs, free[size_t(Random::Range(0, int(free.size())))], leaves);
    }
    std::vector<std::string> points;
};

// Isn't waited for: the character is gone when it arrives.
struct GoToAndDeleteAction : GoToAction {
    // The action is closed before the walk is ordered, so the scene goes on at once. It calls the
    // base Finish by name, because GoToAction's would halt the walker and play what comes after a
    // walk.
    void Start() override {
        ScActionBase::Start();
        ScActionBase::Finish();
        const Ref<BaseCharacter> person = Staging::Person(characterName);
        if (!person)
            return Log::Error(characterName + " isn't there to leave, in " +
                              (parentQuest ? parentQuest->id : "an idle"));
        const Ref<MovementController> legs = person->MovementController();
        if (!legs) {
            Log::Error(characterName + " can't walk");
            // One who can't walk away is removed on the spot instead.
            return ForceFinish();
        }
        // Nothing else comes to its mind on the way, when the scene is over.
        if (parentQuest && person->CharacterAI()) person->CharacterAI()->Enable(false, false);
        legs->BackwardMovingOn = moveBackwards;
        // The true is what has the character removed on arrival.
        Walk(*legs, Staging::Point(pointId, target), true);
    }
    // Passes over GoToAction's version, which would finish the walk at its goal. The character is
    // removed outright, wherever it has got to, and also if it never set out.
    void ForceFinish() override {
        ScActionBase::ForceFinish();
        Game()->Characters()->RemoveCharacterFromScene(characterName);
    }
};

template <class Base> struct SlowingDown : Base {
    // GoToAction is named even when Base is GoToAndDeleteAction, which adds no fields to describe.
    static void Describe(ClassInfo<SlowingDown>& c) {
        c.template Base<GoToAction>();
        c.Field("slowDownSpeed", &SlowingDown::slowDownSpeed);
    }
    // Replaces the base Walk altogether, so there is no StepTo for short distances and
    // transitionalPoints aren't used. The members need this-> because Base is a template
    // parameter, and its names aren't looked up otherwise.
    void Walk(MovementController& legs, Vector3 to, bool leaves) const override {
        legs.MoveToTarget(to, this->speed, slowDownSpeed, this->directionToLookAfter, leaves);
    }
    float slowDownSpeed = 0; // at the end
};

// Several at once, each after its own delay.
class GoToCharactersAction : public ScActionBase {
public:
    struct GoToCharacterData {
        static void Describe(ClassInfo<GoToCharacterData>& c) {
            FIELDS(c, characterName, pointId, target, speed, moveBackwards, directionToLookAfter, delay);
        }
        std::string characterName, pointId;
        Vector3 target;
        float speed = 2, delay = 0;
        bool moveBackwards = false;
        int directionToLookAfter = 0;
    };
    static void Describe(ClassInfo<GoToCharactersAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterDatas);
    }
    void Start() override {
        ScActionBase::Start();
        // Must be sized before SetOut, which indexes it. It also clears the marks of an earlier
        // run.
        started.assign(characterDatas.size(), false);
        SetOut(0);
    }
    // Ends when everybody who has a walker has set out and stands still. With delays of 0 and 3 it
    // goes on at 2 even if the first has arrived, as the second hasn't started. Those who aren't
    // there don't hold it up.
    void Update() override {
        SetOut(Elapsed());
        for (size_t i = 0; i < characterDatas.size(); ++i)
            if (const auto walker = WalkerOf(characterDatas[i].characterName);
                walker && (!started[i] || walker->IsMoving()))
                return;
        Finish();
    }
    void Finish() override {
        // No finite delay is greater than INFINITY, so all who are still waiting for theirs set
        // out now, and FinishMovement below has a goal to put them at. Outside a scene they just
        // stay.
        if (parentQuest) SetOut(INFINITY);
        for (const GoToCharacterData& one : characterDatas)
            if (const auto walker = WalkerOf(one.characterName)) {
                if (parentQuest)
                    walker->FinishMovement();
                else
                    walker->Stop();
            }
        ScActionBase::Finish();
    }
    void ForceFinish() override {
        // An action that hasn't begun hasn't sized the marks, and Finish goes on to index them
        // through SetOut. In a running one they are kept, so that nobody is sent off twice.
        if (IsWaiting()) started.assign(characterDatas.size(), false);
        if (parentQuest)
            Finish();
        else
            ScActionBase::ForceFinish();
    }

private:
    // Called again and again with a growing time; started keeps it to one order for each record.
    // One without a walker isn't marked, so they can still set out if they turn up while the
    // action runs.
    void SetOut(double now) {
        for (size_t i = 0; i < characterDatas.size(); ++i) {
            const GoToCharacterData& one = characterDatas[i];
            const auto walker = WalkerOf(one.characterName);
            if (!walker || started[i] || one.delay > now) continue;
            started[i] = true;
            walker->BackwardMovingOn = one.moveBackwards;
            walker->MoveToTarget(Staging::Point(one.pointId, one.target), one.speed, one.directionToLookAfter, false);
        }
    }

    std::vector<GoToCharacterData> characterDatas;
    // Goes by the same index as characterDatas.
    std::vector<bool> started;
};

// ---- At once

// In the save too: for repairs.
struct FixCharactersPositionsAction : InstantAction {
    static void Describe(ClassInfo<FixCharactersPositionsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, waypointId);
    }
    // Here an unknown waypoint changes nothing, as there is no position to fall back on. The saved
    // position and the person in the location are set separately, so either may be missing.
    void Apply() override {
        const auto point = Staging::Point(waypointId);
        if (!point || !Game()->Characters()) return;
        if (const auto& saved = Game()->Characters()->save; saved && saved->charactersData)
            for (CharacterSaveItem& item : *saved->charactersData)
                if (item.name == characterName) item.SetPosition(*point);
        if (const auto person = Staging::Person(characterName)) person->SetPosition(*point);
    }
    std::string characterName, waypointId;
};

struct StopAllCharactersMovementAction : PassingAction {
    void Apply() override { Game()->Characters()->StopAllCharactersMovement(); }
};

struct SetDirectionAction : InstantAction {
    static void Describe(ClassInfo<SetDirectionAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, direction);
    }
    void Apply() override {
        // Nobody to turn is no error; the action just passes.
        if (const auto walker = WalkerOf(characterName)) walker->SetDirection(direction);
    }
    std::string characterName;
    int direction = 0;
};

struct RemoveCharacterAction : InstantAction {
    static void Describe(ClassInfo<RemoveCharacterAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName);
    }
    void Apply() override { Game()->Characters()->RemoveCharacterFromScene(characterName); }
    std::string characterName;
};

struct RemoveCharactersAction : InstantAction {
    static void Describe(ClassInfo<RemoveCharactersAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterNames);
    }
    void Apply() override {
        for (const std::string& name : characterNames) Game()->Characters()->RemoveCharacterFromScene(name);
    }
    std::vector<std::string> characterNames;
};

} // namespace

// The classes sit in an unnamed namespace and can't be named from other files, so a new action has
// to be added here. The two made from SlowingDown get names of their own.
void AddWalkActions() {
    Classes::Add<AddCharacterAction>("AddCharacterAction");
    Classes::Add<AddCharactersAction>("AddCharactersAction");
    Classes::Add<AddCharacterHOAction>("AddCharacterHOAction");
    Classes::Add<AddCharacterWithGoToAction>("AddCharacterWithGoToAction");
    Classes::Add<GoToAction>("GoToAction");
    Classes::Add<SlowingDown<GoToAction>>("GoToSlowDownAction");
    Classes::Add<GoToRandomAction>("GoToRandomAction");
    Classes::Add<GoToFastAction>("GoToFastAction");
    Classes::Add<GoToAndDeleteAction>("GoToAndDeleteAction");
    Classes::Add<SlowingDown<GoToAndDeleteAction>>("GoToSlowDownAndDeleteAction");
    Classes::Add<GoToCharactersAction>("GoToCharactersAction");
    Classes::Add<FixCharactersPositionsAction>("FixCharactersPositionsAction");
    Classes::Add<StopAllCharactersMovementAction>("StopAllCharactersMovementAction");
    Classes::Add<SetDirectionAction>("SetDirectionAction");
    Classes::Add<RemoveCharacterAction>("RemoveCharacterAction");
    Classes::Add<RemoveCharactersAction>("RemoveCharactersAction");
}
