/*
 * Assembles a playable level and takes it down again. Build opens the HUD, has the initializer
 * make the room, lets the kind of level add its parts in OnHiddenObjectReady and finally connects
 * the logic. The parts meet in readyData, whose concrete type each kind supplies and which the
 * logic and the HUD previews read. The Add methods depend on one another's results, so their order
 * matters. If building throws, Initialize disposes of whatever exists and answers false.
 */
#include "hidden_object/context/scene_context.h"

#include "data/experiments/ab_helper.h"
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/context/initializer.h"
#include "hidden_object/context/preprocessors.h"
#include "hidden_object/context/time_subscriber.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/hud/booster_previews.h"
#include "hidden_object/hud/hud_dialog.h"
#include "hidden_object/hud/hud_presenter.h"
#include "hidden_object/hud/miss_click_presenter.h"
#include "hidden_object/hud/widgets/combo_view.h"
#include "hidden_object/hud/widgets/score_view.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/rules/combo.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/level_rewards.h"
#include "hidden_object/rules/miss_click.h"
#include "hidden_object/rules/progress_rewards.h"
#include "hidden_object/rules/score.h"
#include "hidden_object/tasks/task_logic.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// The plain one, or its relative for rounds of three.
template <class Plain, class ForThreeItems, class... Args>
static Shared<Plain> MakeForMode(HOModeType mode, Args&&... args) {
    // The variant is returned as a Shared of the plain type, so callers needn't know which one
    // they hold. Both must accept the same arguments.
    if (mode == HOModeType::threeItems) return MakeShared<ForThreeItems>(std::forward<Args>(args)...);
    return MakeShared<Plain>(std::forward<Args>(args)...);
}

// The ready data comes in empty but already of the type that fits the kind of level. AddClock and
// AddScore cast it to the interfaces they fill, so a kind that calls them must pass data that
// implements these.
IHiddenObjectSceneContext::IHiddenObjectSceneContext(const char* hudId,
                                                     std::unique_ptr<HiddenObjectInitializer> initializer,
                                                     Shared<IHiddenObjectSceneContextLogic> logic, ReadyData empty)
    : readyData(std::move(empty)), hudId(hudId), initializer(std::move(initializer)), logic(std::move(logic)) {}

IHiddenObjectSceneContext::~IHiddenObjectSceneContext() = default;

// ---- Start and end

void IHiddenObjectSceneContext::Prepare(const Shared<InitializationData>& data, Action<> ready) {
    initializer->Prepare(*data, std::move(ready));
}

bool IHiddenObjectSceneContext::Initialize(Shared<InitializationData> data, Action<ReadyData> callback) {
    try {
        Build(data);
    } catch (const std::exception& error) {
        Log::Error("The level in " + data->HiddenObjectBundle + " can't be built: " + error.what());
        // Has to happen before Dispose, which empties hud. It is null if the failure came before
        // the window was found.
        if (hud) hud->CloseImmediately();
        Dispose();
        return false;
    }
    // Called only for a level that was built whole. As the previews are initialized afterwards,
    // those added inside the callback are included.
    callback(readyData);
    readyData->LevelPreprocessorService->Initialize(readyData);
    return true;
}

void IHiddenObjectSceneContext::Build(const Shared<InitializationData>& data) {
    // The HUD comes first because OnHiddenObjectReady fills its views and presenters.
    hud = Windows()->GetWindow<HiddenObjectHudDialog>(hudId);
    hud->Open();
    const HiddenObjectReadyData room = initializer->Initialize(*data);
    readyData->InitializationData = data;
    readyData->GameHud = hud;
    readyData->Controller = room.Controller;
    readyData->MissClickController = room.MissClickController;
    readyData->CurrentPositionConfigIndex = room.CurrentPositionConfigIndex;
    readyData->Configurations = room.Configurations;
    // Must exist before OnHiddenObjectReady, where AddPreviews puts its entries into it.
    readyData->LevelPreprocessorService = MakeShared<LevelPreprocessorService>();
    OnHiddenObjectReady();
    // Comes after the parts are added: the logic picks up the clock from readyData here, and if
    // called earlier it would find none and never hear of the time-out.
    logic->OnContextReady(readyData);
}

void IHiddenObjectSceneContext::Dispose() {
    // Works through its arguments from left to right and skips null ones, so a level that failed
    // halfway can be disposed of too.
    const auto dispose = [](const auto&... parts) { ((parts ? parts->Dispose() : void()), ...); };
    // The logic goes first, so that its listeners are gone before the clock and the controller
    // they listen to.
    dispose(logic, missClickPresenter, comboController, scoreController, progressRewardsController,
            restrictionController);
    // The member is already empty while the HUD is being disposed of, so a repeated call passes it
    // over.
    dispose(std::exchange(hud, {}), readyData->LevelPreprocessorService);
    // The room's controller goes last, since boosters, score and presenters were built upon it.
    dispose(readyData->HiddenObjectBoosterController, readyData->MissClickController, readyData->Controller);
}

Shared<HiddenObjectFinishData> IHiddenObjectSceneContext::GetFinishData() const {
    // Without a controller no room was built, and there is nothing to tell. Otherwise the result
    // is Fail, since a win is reported by the logic with its own record.
    if (!readyData->Controller) return {};
    const auto finish = MakeFinishData(HiddenObjectResult::Fail, *readyData->Controller);
    // Either score or times, not both: the standard level has a clock too but tells only its score
    // here.
    if (scoreController)
        finish->ScoresEarned = scoreController->TotalScore();
    else if (restrictionController)
        AddTimesTo(*finish, *restrictionController);
    return finish;
}

Shared<HiddenObjectCompleteData> IHiddenObjectSceneContext::GetCompleteData() const {
    if (!readyData->HiddenObjectRewardController) return {};
    return MakeShared<HiddenObjectCompleteData>(HiddenObjectCompleteData{
        readyData->HiddenObjectRewardController->GetAllProductsPack(), HOEnter().MultiplierValue, HOEnter().Streak()});
}

// ---- What a level may have

void IHiddenObjectSceneContext::AddClock(int bonusTime) {
    const InitializationData& data = *readyData->InitializationData;
    int seconds = data.Helper->GetTime(Mode());
    // Checked before any bonus is added, so a bonus can't cover up a mode that lacks a time.
    if (seconds <= 0) throw LevelBuildError("its mode has no time");
    // A round of three is over sooner than a narrow screen has been pushed through the room.
    constexpr int SecondsToPush = 4;
    // Each screen beyond the first adds 4 seconds: a round of 60 seconds in a room 3 screens wide
    // gets 60 + 4 * 2 = 68. On a single screen nothing is added.
    if (Mode() == HOModeType::threeItems) seconds += SecondsToPush * (CameraManager::Instance()->ScreensAcross() - 1);
    // The record's bonus is passed on even if the bonusTime argument is 0 and the clock itself
    // gets none of it.
    readyData->BonusTime = data.BonusTime;
    restrictionController = MakeForMode<TimeRestrictionController, ThreeItemsTimeRestrictionController>(Mode());
    // The subscriber is in place before Initialize gives the clock its time.
    restrictionController->SetSubscriber(MakeForMode<TimeRestrictionSubscriber, TimeRestrictionSubscriberThreeItems>(
        Mode(), readyData->Controller, readyData->MissClickController, data.HOTaskLogic->HOPopupGetter()));
    restrictionController->Initialize(TimeRestrictionData(float(seconds + bonusTime)));
    readyData.As<IHiddenObjectSceneContextRestrictionReadyData>()->RestrictionController = restrictionController;
}

void IHiddenObjectSceneContext::AddBoosters(const BoosterFactory& factory) {
    readyData->HiddenObjectBoosterController =
        MakeShared<HiddenObjectBoosterController>(factory, readyData->Controller);
}

// Needs AddClock and AddBoosters to have run: the presence of restrictionController decides
// between the timed and untimed presenters, and the boosters are handed to them.
void IHiddenObjectSceneContext::AddHud() {
    const InitializationData& data = *readyData->InitializationData;
    const auto& boosters = readyData->HiddenObjectBoosterController;
    hud->SetMode(Mode(), data.Helper->GetGarbageType());
    hud->SetSilhouetteSettings(readyData->Configurations->SilhouetteSettings);
    if (restrictionController) {
        missClickPresenter = MakeShared<MissClickPresenter>(*readyData->MissClickController,
                                                            LevelScene::WindowsCanvas(), restrictionController);
        hud->SetPresenter(MakeShared<GameHudPresenterWithTime>(readyData->Controller, boosters, data.CurrentFlyPosition,
                                                               data.SceneId, restrictionController));
    } else {
        missClickPresenter =
            MakeShared<MissClickNoTimePresenter>(*readyData->MissClickController, LevelScene::WindowsCanvas());
        hud->SetPresenter(
            MakeShared<GameHudPresenterNoTime>(readyData->Controller, boosters, data.CurrentFlyPosition, data.SceneId));
    }
}

// Builds a chain in which each part takes the one before: combo, score, progress rewards, then the
// rewards of the whole level. The HUD's views are optional; where one is missing, its part works
// on unseen.
void IHiddenObjectSceneContext::AddScore() {
    const Shared<IGameDataHelper>& helper = readyData->InitializationData->Helper;
    // The booster chosen before the level only swaps the table; the combo controller is the same
    // either way.
    const bool tenfold = HOEnter().PreLevelBoosterController->IsBoosterSelected(BoosterType::MaxCombo);
    const std::string tableName = tenfold ? "ComboConfigurationX10" : "ComboConfiguration";
    const auto table = AbHelper::GetAbConfigByName<ComboConfiguration>("ho_configs", tableName);
    if (!table) throw LevelBuildError("there is no ho_configs/" + tableName);
    comboController = MakeForMode<ComboController, ComboControllerTheeItems>(Mode(), *readyData->Controller, table);
    if (const auto view = hud->ComboView()) view->Initialize(comboController);

    const auto score = MakeForMode<ScoreController, ScoreControllerThreeItems>(
        Mode(), readyData->Controller, *comboController, helper->Configuration());
    scoreController = score;
    score->InitializeTimeBonus(Mode());
    if (const auto view = hud->ScoreView()) view->Initialize(scoreController);

    const HiddenObjectRewardsCreator creator(
        helper->Configuration(),
        AbHelper::GetAbConfigByName<Products::ProductSourceGetter>("settings", "HORewardsGetter"));
    progressRewardsController = MakeShared<ProgressRewardsController>(*scoreController, creator.GetDependentRewards());
    if (const auto view = hud->ProgressRewardsView()) view->Initialize(*progressRewardsController);

    const auto rewards =
        MakeShared<HiddenObjectRewardControllerNoTime>(progressRewardsController, creator, helper, scoreController);
    // Must come before StarRewardLogic is copied into the ready data below, from where the logic's
    // Win takes it to work out the stars.
    rewards->InitStarRewardLogic(HOEnter().CurrentHOEnterData());
    readyData->HiddenObjectRewardController = rewards;
    const auto scored = readyData.As<IHiddenObjectSceneContextScoreController>();
    scored->ScoreController = scoreController;
    scored->StarRewardLogic = rewards->StarRewardLogic;
}

void IHiddenObjectSceneContext::AddPreviews() {
    const Ref<PreLevelBoosterPreview> previews = hud->PreLevelBoosterPreview();
    // Previews play in the order of this list, because the service takes them from the front. A
    // booster without an animation is left out, and so are all of them if the HUD has no preview
    // part.
    for (const BoosterType booster : HOEnter().PreLevelBoosterController->SelectedBoosters)
        if (previews && previews->ContainsAnimation(booster))
            readyData->LevelPreprocessorService->Add(MakeShared<BoosterPreviewPreprocessor>(booster));
}

// ---- The three kinds

HiddenObjectSceneContexTime::HiddenObjectSceneContexTime()
    : IHiddenObjectSceneContext(UIConstants::DIALOG_HIDDEN_OBJECT_HUD_TIME, std::make_unique<HiddenObjectInitializer>(),
                                MakeShared<HiddenObjectSceneContextLogicTime>(),
                                MakeShared<HiddenObjectSceneContextTimeReadyData>()) {}

// The clock comes first, as boosters and HUD take it; the score follows the HUD, whose views it
// fills.
void HiddenObjectSceneContexTime::OnHiddenObjectReady() {
    AddClock(readyData->InitializationData->BonusTime);
    AddBoosters(BoosterFactoryNoTime(Mode(), restrictionController));
    AddHud();
    AddScore();
    AddPreviews();
}

HiddenObjectSceneContext::HiddenObjectSceneContext()
    : IHiddenObjectSceneContext(UIConstants::DIALOG_HIDDEN_OBJECT_HUD, std::make_unique<HiddenObjectInitializer>(),
                                MakeShared<HiddenObjectSceneContextLogic>(),
                                MakeShared<HiddenObjectSceneContextReadyData>()) {}

void HiddenObjectSceneContext::OnHiddenObjectReady() {
    // Zero keeps the record's bonus out of this clock, unlike in the standard level.
    AddClock(0);
    AddBoosters(BoosterFactory(Mode(), restrictionController));
    AddHud();
    // No score is built, so the plain reward controller stands in for GetCompleteData, and
    // GetFinishData tells the times instead of a score.
    readyData->HiddenObjectRewardController = MakeShared<HiddenObjectRewardController>();
}

HiddenObjectSceneContextNoTime::HiddenObjectSceneContextNoTime()
    : IHiddenObjectSceneContext(
          UIConstants::DIALOG_HIDDEN_OBJECT_HUD_NO_TIME, std::make_unique<HiddenObjectInitializerNoTime>(),
          MakeShared<HiddenObjectSceneContextLogicNoTime>(), MakeShared<HiddenObjectSceneContextNoTimeReadyData>()) {}

// Without AddClock, restrictionController stays null: the boosters get no clock and AddHud takes
// its untimed branch. No previews are queued here either.
void HiddenObjectSceneContextNoTime::OnHiddenObjectReady() {
    AddBoosters(BoosterFactoryNoTime(Mode(), nullptr));
    AddHud();
    AddScore();
}
