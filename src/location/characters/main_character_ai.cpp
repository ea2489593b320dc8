/*
 * Chooses what a character does when nobody directs it. Sets of stages are read from assets into
 * idles, and those in use now lie in availableActions, from which IdleSelector draws one. OnFrame
 * starts and updates that stage, drops it at its end and then draws again. Start, after-match and
 * special sets give way to the default one, and with no stage at all the character plays its
 * little acts. Loading a set goes through Finish, which turns aiIsRunning off, so it has to be
 * turned on again afterwards.
 */
#include "location/characters/main_character_ai.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "engine/assets/asset_store.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/movement_controller.h"
#include "location/story_state.h"
#include "story/ai/ai_actions.h"

// Draws by weight within the highest priority found. A stage of weight 3 enters its name three
// times, so beside one of weight 1 it wins three draws in four.
Shared<ActionStage> IdleSelector::SelectIdle(const OrderedMap<std::string, Shared<ActionStage>>& idles) {
    std::vector<std::string> keys;
    ActionPriority floor = ActionPriority::Normal;
    for (const auto& [name, stage] : idles) {
        stage->UpdateConditions();
        if (stage->weight < 1 || stage->priority < floor) continue;
        // A more important stage throws out what was gathered so far, and raises the floor for
        // those that follow.
        if (stage->priority > floor) keys.clear();
        floor = stage->priority;
        keys.insert(keys.end(), size_t(stage->weight), name);
    }
    if (keys.empty()) return {};
    // The last idle isn't repeated as long as there is another. With A three times, B once and A
    // played last, B is certain; with A alone, A comes again.
    if (size_t(std::ranges::count(keys, lastIdleKey)) < keys.size()) std::erase(keys, lastIdleKey);
    lastIdleKey = keys[size_t(Random::Range(0, int(keys.size())))];
    const Shared<ActionStage>& stage = idles.find(lastIdleKey)->second;
    stage->Reset();
    return stage->Duplicate();
}

void MainCharacterAI::Describe(ClassInfo<MainCharacterAI>& c) {
    c.Base<Component>();
    FIELDS(c, MainCharacter, FastGoFromCamera, includeChapter, startGameIdles, afterMatch3Idles, acts, rest);
}

// ---- On and off

void MainCharacterAI::Enable(bool status, bool enableInSave) {
    // Comes first because Finish clears aiIsRunning, which the next line sets to the wanted state.
    if (!status) Finish();
    isEnabled = aiIsRunning = status;
    // Lets somebody who is switched off now still be saved as enabled.
    isEnabledInSave = status || enableInSave;
    isPaused = !status;
}

void MainCharacterAI::Pause(bool pause) {
    if (isOutsideCharacter) return;
    isPaused = pause;
    // The local reference holds the stage while ClearActions lets go of currentStage. The set is
    // emptied as well, so after the pause a new one is loaded.
    if (const Shared<ActionStage> stage = currentStage; pause && stage) {
        stage->ForceFinish();
        ClearActions();
    }
    if (pause) StandUp();
    aiIsRunning = !pause;
}

void MainCharacterAI::Finish() {
    // currentStage is emptied before Stop is called, so whatever Stop sets off finds no stage
    // here.
    const Shared<ActionStage> stage = std::exchange(currentStage, nullptr);
    isSpecial = aiIsRunning = false;
    if (stage && stage->isRunning) stage->Stop();
}

void MainCharacterAI::BreakStage() {
    // Unlike Finish, this leaves currentStage and aiIsRunning as they are, and OnFrame decides
    // what follows.
    if (const Shared<ActionStage> stage = currentStage; aiIsRunning && stage && stage->isRunning) stage->Stop();
}

void MainCharacterAI::Interrupt(float seconds) {
    // Finish turns the AI off. Without putting the old value back, OnFrame would never draw
    // another stage once the time is up.
    const bool wasRunning = aiIsRunning;
    Finish();
    aiIsRunning = wasRunning;
    interruptedUntil = Clock::Now() + seconds;
}

// The idle in which it sat down may have been cut short, or belong to another session.
void MainCharacterAI::StandUp() {
    const auto animation = Get<CharacterAnimatorController>();
    for (const char* pose : {"sit", "squat"})
        if (animation && animation->GetCurrentBoolParameter() == pose) animation->PlayBoolAnimation(pose, false);
}

// ---- Sets

void MainCharacterAI::ClearActions() {
    // Only the choice is emptied. What was read from assets stays in idles, so the same path
    // needn't be read again.
    availableActions.clear();
    Finish();
}

std::string MainCharacterAI::IdlesPath(const std::string& name) const {
    const std::string scene = SceneLoader::HasInstance() ? SceneLoader::Instance()->CurrentSceneName()
                                                         : std::string(GameConstants::GARDEN_SCENE);
    if (scene == GameConstants::BUDDY_SCENE) return {}; // there they make do with their little acts
    // For a character Finch and the name FinchDefaultIdle, the path ends in
    // FinchIdles/FinchDefaultIdle.asset. The empty path above makes AddActionStage return false.
    return "Assets/SettingsBundles/CharacterActions/" + scene + "/" + characterName + "Idles/" + name + ".asset";
}

bool MainCharacterAI::AddActionStage(const std::string& path, bool cache, bool checkConditions,
                                     ActionPriorityWeight weight) {
    if (path.empty()) return false;
    // The weight passed in has an effect only on the first reading of a path; later calls reuse
    // the stages. A path without an asset isn't remembered and is looked up again next time.
    if (!idles.contains(path)) {
        const auto scenario = engine::AssetStore::Get<StageNode>("settings", path);
        if (!scenario) return false;
        std::vector<Shared<ActionStage>>& stages = idles[path];
        for (const auto& node : scenario->stages) {
            const auto stage = MakeShared<ActionStage>();
            stage->baseWeight = node.weight;
            stage->owner = ActionStage::StageType::Character;
            if (stage->ReadActions(node, nullptr, node.stageName, weight)) stages.push_back(stage);
        }
    }
    for (const Shared<ActionStage>& stage : idles[path]) {
        if (checkConditions) stage->UpdateConditions();
        // The first stage of a name stays, so sets loaded later add to the choice but don't
        // replace anything in it.
        if (!availableActions.contains(stage->name)) availableActions[stage->name] = stage;
    }
    if (cache && Game()->Actions) Game()->Actions->AddActionsToPool(characterName, path);
    return true;
}

bool MainCharacterAI::LoadDefaultActions() {
    ClearActions();
    const std::string name = characterName + "DefaultIdle" + (includeChapter ? "_" + StoryState::ChapterId() : "");
    const bool loaded =
        AddActionStage(isOutsideCharacter ? passerIdles : IdlesPath(name), false, false, ActionPriorityWeight::Default);
    if (Game()->Actions) Game()->Actions->ReplayActions(characterName);
    // The default set stays in use after a stage ends, whereas the other loaders set this flag to
    // have theirs replaced.
    clearAfterRun = false;
    aiIsRunning = true;
    return loaded;
}

void MainCharacterAI::LoadStartGameActions(bool forceCheckCondition) {
    ClearActions();
    // A new set gets a fresh count of failed loads, without which BackToDefaultActions would
    // refuse to act.
    tryLoadCount = 0;
    if (!startGameIdles.empty() &&
        AddActionStage(IdlesPath(startGameIdles), false, forceCheckCondition, ActionPriorityWeight::Default))
        clearAfterRun = aiIsRunning = true;
    else
        LoadDefaultActions();
}

void MainCharacterAI::LoadAfterMatch3Actions() {
    if (afterMatch3Idles.empty() || !isEnabled) return;
    ClearActions();
    tryLoadCount = 0;
    AddActionStage(afterMatch3Idles, false, false, ActionPriorityWeight::Default);
    clearAfterRun = aiIsRunning = true;
}

bool MainCharacterAI::LoadSpecialActions(const std::string& actionName) {
    // Leaves aiIsRunning off; RunRandomSpecialAction turns it on after drawing.
    ClearActions();
    tryLoadCount = 0;
    clearAfterRun = true;
    return AddActionStage(actionName.empty() ? characterName + "SpecialActions" : actionName, false, true,
                          ActionPriorityWeight::SpecialIdle);
}

bool MainCharacterAI::RunRandomSpecialAction(const std::string& actionName, bool force) {
    if (!aiIsRunning || (isSpecial && !force)) return false;
    const bool loaded = LoadSpecialActions(actionName);
    AddRandomActionToQueue();
    // Set after loading, because loading clears isSpecial through Finish. The draw may have fallen
    // back to the default set, so it is the returned value that tells whether the wanted one was
    // found.
    if ((isSpecial = bool(currentStage))) currentStage->xmlName = actionName;
    aiIsRunning = true;
    return loaded;
}

void MainCharacterAI::AddRandomActionToQueue() {
    // An empty choice first tries the default set. After three failures it isn't loaded again
    // here, and the empty choice yields no stage, which leads to Fidget.
    if (!availableActions.empty() || tryLoadCount > 2 || LoadDefaultActions())
        currentStage = idleSelector.SelectIdle(availableActions);
    else
        ++tryLoadCount;
    if (currentStage) StandUp();
}

void MainCharacterAI::BackToDefaultActions() {
    // Does nothing for the default set itself, or once a load has failed.
    if (clearAfterRun && tryLoadCount == 0 && !LoadDefaultActions()) ++tryLoadCount;
}

// ---- The frame

void MainCharacterAI::CheckConditions() {
    bool anyHolds = false;
    // The operator doesn't stop at the first true value, so each stage has its conditions brought
    // up to date.
    for (const auto& [name, stage] : availableActions) anyHolds |= stage->UpdateConditions();
    if (!anyHolds && !currentStage && !isPaused) BackToDefaultActions();
}

void MainCharacterAI::OnFrame() {
    if (!isEnabled) return;
    // Conditions are checked about once a second, and also while the AI is paused, as this stands
    // before that test.
    if ((conditionTimer += Clock::Delta()) > 1) {
        conditionTimer = 0;
        CheckConditions();
    }
    if (!aiIsRunning || isPaused) return;
    // The heroine first arrives where she was sent.
    const auto movement = Get<MovementController>();
    const bool isOnHerWay = MainCharacter && movement && movement->IsMoving();
    // A stage already begun goes on during her walk or an interruption; only the drawing of a new
    // one waits.
    if (!currentStage && (isOnHerWay || Clock::Now() < interruptedUntil)) return;
    if (!currentStage) AddRandomActionToQueue();
    const Shared<ActionStage> stage = currentStage; // held, as its actions may ask for another stage
    if (!stage) return Fidget();
    if (stage->isRunning) return stage->Update();
    // A fresh stage starts in the frame in which it was drawn. One that is finished or can't start
    // is dropped below, and the next frame draws again.
    if (!stage->isFinished && stage->Start()) return;
    currentStage = nullptr;
    isSpecial = false;
    BackToDefaultActions();
}

void MainCharacterAI::Fidget() {
    const auto movement = Get<MovementController>();
    const auto animation = Get<CharacterAnimatorController>();
    if (acts.empty() || !animation || !animation->GetCurrentBoolParameter().empty()) return;
    // The rest is counted down only while the character stands without a pose, since the earlier
    // tests return or cut this one short. Walking thus puts off the next act.
    if ((movement && movement->IsMoving()) || (restLeft -= Clock::Delta()) > 0) return;
    restLeft = Random::Range(rest.x, rest.y);
    animation->PlayTriggerAnimation(acts[nextAct++ % acts.size()]);
}
