/*
 * Moves the player along rows of levels: opens the start window, loads a level, books a win or a
 * loss and goes back to the garden. Match3Manager holds that flow and asks its subclasses for what
 * differs, such as the level number, how to advance it and the row's name. A win runs through
 * CompleteMatch3Level, where a subclass adds its part around the shared booking, which itself
 * calls AddMatch3Level. Progress, streaks and flags lie in the save data, while an event's current
 * level and key are static fields of LevelLoadController.
 */
#include "match3/managers/managers.h"

#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "economy/products/product_movement.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "location/camera/camera_controller.h"
#include "location/story_state.h"
#include "match3/hud/hud_controller.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/task_logic.h"
#include "match3/windows/level_dialog.h"
#include "persistence/match3/match3_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/achievements/social_services.h"
#include "ui/windows/ui_main_controller.h"

using Match3Engine::LevelFinishData;

static constexpr int CoinsForAKey = 10; // once no quest is left that it could open

static Match3Block& SavedLevels() { return *Save()->SavesData()->match3Block; }

// The garden is built anew after a level, and would begin with a look at the heroine.
static Action<> RestoreView() {
    const Ref<CameraController> before = Game()->GetMainCamera();
    if (!before) return {};
    // Place and size are read now and kept by value, while the camera itself is asked for again
    // when the action runs, since by then the garden has a new one.
    return Action<>([place = before->GetPosition(), size = before->MainCamera()->size] {
        const Ref<CameraController> camera = Game()->GetMainCamera();
        camera->MainCamera()->size = size; // before the place, as a closer view may go nearer to the edge
        camera->ZoomCamera(camera->GetCurrentZoomValue(), true, false);
        camera->InitCameraConstraints();
        camera->MoveCameraByTargetPositionImmediately(place, CommandPriority::Default);
    });
}

// ---- All rows

std::string Match3Manager::GetCurrentLevelID(int levelNum) const { return engine::Format("st{0:D3}", levelNum); }

Shared<AdditionalMatch3Data> Match3Manager::GetMatch3Data(Match3Type, const std::string&) {
    throw std::logic_error("only events keep a place of their own");
}

ProductMovementSource Match3Manager::GetLevelProductMovementSource() const {
    return {ProductAction::Received, std::to_string(GetMatch3Level()), RowName()};
}

void Match3Manager::ShowStartWindow() {
    LevelLoadController::Instance()->SetLevelSequence(OwnType());
    LevelLoadController::Instance()->Prepare();
    const WindowType type = OwnType() == Match3Type::Default ? WindowType::Default : WindowType::Event;
    Windows()->GetWindow("Match3LevelDialog")->OpenInQueue({}, {type});
}

void Match3Manager::LoadCurrentLevel() { LevelLoadController::Instance()->LoadLevel(GetMatch3Level()); }

void Match3Manager::Match3LevelStarted(bool started) {
    // The flag is kept twice, in the progress and in the match-3 block. IsMatch3LevelWasStarted
    // reads the one in the progress.
    Save()->Progress()->SetProgressFlags(ProgressFlags::Match3LevelStarted, started);
    SavedLevels().SetMatch3LevelStarted(started);
}

bool Match3Manager::IsMatch3LevelWasStarted() const {
    return Save()->Progress()->CheckProgressFlags(ProgressFlags::Match3LevelStarted);
}

// Pays `data.coins` as they stand, so a subclass that raises them has to do so before it calls
// this. AddMatch3Level is virtual and moves the row on here; in the ladder and in events
// GetMatch3Level gives the next level from then on.
void Match3Manager::CompleteMatch3Level(LevelFinishData& data) {
    DebugLog("Complete Match3 Level");
    Game()->CurrencyGetter()->FindForCoins()->AddCoins(data.coins, true, true, true);
    AddMatch3Level();
    ++Save()->Progress()->winningStreak;
    Save()->Progress()->losingStreak = 0;
    SocialServices::OnLevelCompleted();
}

void Match3Manager::LoseMatch3Level(std::string_view) {
    ProgressData& progress = *Save()->Progress();
    progress.SetProgressFlags(ProgressFlags::Match3LevelStarted, false);
    // When no life is taken, both streaks stay as they are; the started flag is already cleared by
    // then.
    if (!LivesController::Instance()->TrySubstractLives(1, true)) return;
    progress.winningStreak = 0;
    ++progress.losingStreak;
}

void Match3Manager::QuitMatch3Level() {
    // The cleared flag is saved before the scene changes, so a level that was left properly isn't
    // found as started later.
    Match3LevelStarted(false);
    Save()->SaveAll(true);
    if (const auto hud = HUDController::Current()) {
        hud->HideHUD();
        hud->HideOnlyInventory();
    }
    LevelLoadController::SetMatch3Type(OwnType());
    // RestoreView is called here, as an argument, and so reads the camera before the garden is
    // loaded; the action it returns is for afterwards.
    SceneLoader::Instance()->LoadGardenScene({}, {}, RestoreView());
}

void Match3Manager::InitView(const Ref<SceneObject>& infinityIcon, engine::Text& levelNum, int data) const {
    if (infinityIcon) infinityIcon->SetActive(false);
    levelNum.SetText(engine::Format(Language::Get("PopupTitle.Level", "Match3"), data));
}

void Match3Manager::InitKey(SceneObject& key) const {
    // The same question decides in CompleteMatch3Level between a key and coins, so the key is
    // shown just while the ladder pays one.
    if (StoryState::IsTold()) return;
    key.SetActive(true);
    key.GetInChildren<engine::Text>(true)->SetText("+1");
}

void Match3Manager::InitCurrency(float duration, const SpaunSettings& spaunSettings) {
    if (StoryState::IsTold()) return;
    Hud()->FlyToCounter(spaunSettings, Hud()->KeysDestPoint, duration, &HUDController::UpdateKeysCount);
}

void Match3Manager::SetBackground(const Ref<engine::Sprite>& sprite, SceneObject& back) {
    back.SetActive(true);
    back.GetInChildren<engine::Image>()->SetSprite(sprite);
}

// ---- The main ladder

int Match3ManagerImpl::GetMatch3Level() const { return Save()->Progress()->match3Level; }
void Match3ManagerImpl::AddMatch3Level() { ++Save()->Progress()->match3Level; }

void Match3ManagerImpl::ShowStartWindow() {
    // The limit itself can still be played: with a limit of 100, level 100 opens as usual and 101
    // goes on to the endless row.
    if (GetMatch3Level() <= ResourceManager::GetGameSettings()->playableLevelsLimit)
        return Match3Manager::ShowStartWindow();
    LevelLoadController::SetMatch3Type(Match3Type::Infinity);
    // The type was only asked for above; this checks whether a manager for it really became the
    // current one. If not, the type goes back to Default before the dialog opens, or later calls
    // would look for an endless row.
    if (Game()->Match3ManagerGetter()->GetMatch3Type() == Match3Type::Infinity)
        return Game()->CurrentMatch3Getter()->ShowStartWindow();
    // There is no row of endless levels.
    LevelLoadController::SetMatch3Type(Match3Type::Default);
    Windows()->GetWindow("GameInfoDialog")->OpenInQueue({}, {"Levels_restriction_popup", false});
}

void Match3ManagerImpl::CompleteMatch3Level(LevelFinishData& data) {
    // The extra has to be in `data` before the shared booking pays it: a win of 50 coins becomes
    // 60 once the story is told. The caller's `data` changes too, so the window that is opened
    // with it shows the same sum.
    if (StoryState::IsTold())
        data.coins += CoinsForAKey;
    else
        data.addKeys = 1;
    Game()->CurrencyGetter()->FindForKeys()->AddKeys(data.addKeys, true, true);
    SavedLevels().defaultLevelLosingStreak = 0;
    Match3Manager::CompleteMatch3Level(data);
    SocialServices::OnMainLevelCompleted();
    const GameSettings& settings = *ResourceManager::GetGameSettings();
    // The shared booking has moved the ladder on, so this asks about the level to come: after a
    // win in level 9 it is asked for 10. IsNewBoosterUnlocked fills `booster`, which is why it
    // stands first in the condition.
    if (BoosterType booster;
        settings.IsNewBoosterUnlocked(GetMatch3Level(), booster) && settings.boosterRewardAmount > 0)
        Game()->AddBooster(booster, settings.boosterRewardAmount);
}

void Match3ManagerImpl::LoseMatch3Level(std::string_view reason) {
    const Match3Settings& settings = *ResourceManager::GetMatch3Settings();
    // A loss under infinite lives counts only with enableACSInf. This is asked before the shared
    // part takes a life.
    if (settings.enableACS && (settings.enableACSInf || !LivesController::Instance()->IsInfiniteLives()))
        ++SavedLevels().defaultLevelLosingStreak;
    Match3Manager::LoseMatch3Level(reason);
}

void Match3ManagerImpl::FinishInitLevel() {
    BoosterType booster;
    // The level number is already the next one, the same that CompleteMatch3Level asked about, so
    // the dialog names the booster that was just handed out. Without a new booster the way leads
    // straight to the garden.
    if (!ResourceManager::GetGameSettings()->IsNewBoosterUnlocked(GetMatch3Level(), booster)) return QuitMatch3Level();
    SocialServices::OnBoosterUnlocked(booster);
    // Captures nothing and looks up the current manager when it is called, so it doesn't depend on
    // this object.
    const auto loadGarden = [](PopupCallbackParameters) { Game()->CurrentMatch3Getter()->QuitMatch3Level(); };
    Windows()->GetWindow("BoosterUnlockedDialog")->Open(loadGarden, {booster});
}

// ---- Tutorials

int FueMatch3ManagerImpl::GetMatch3Level() const { return LevelLoadController::Instance()->LoadedLevelNum(); }

void FueMatch3ManagerImpl::CompleteMatch3Level(LevelFinishData& data) {
    // The shared part below still pays the coins and counts the streaks, but AddMatch3Level is
    // empty for this row, so no level number moves on.
    LevelLoadController::Instance()->OnFUELevelCompeted(true);
    Match3Manager::CompleteMatch3Level(data);
}

void FueMatch3ManagerImpl::InitView(const Ref<SceneObject>& infinityIcon, engine::Text& levelNum, int) const {
    if (infinityIcon) infinityIcon->SetActive(false);
    levelNum.SetText(Language::Get("ChapterCompletedPopup.Title", "Common"));
}

// ---- Events

void AdditionalMatch3Manager::Describe(ClassInfo<AdditionalMatch3Manager>& c) {
    c.Base<Match3Manager>();
    FIELDS(c, Type);
}

int AdditionalMatch3Manager::GetMatch3Level() const { return LevelLoadController::CurrentLevel; }

std::string AdditionalMatch3Manager::GetCurrentLevelID(int) const {
    // The argument is ignored in favour of the event's own number, padded to three digits: level 7
    // gives "tgd007".
    return engine::Format("tgd{0:D3}", GetMatch3Level());
}

std::string AdditionalMatch3Manager::RowName() const {
    // The event's key is part of the name, so product movements of two events can be told apart.
    return engine::PrintValue(engine::TypeOf<Match3Type>(), &Type) + "_" + LevelLoadController::PromoType;
}

void AdditionalMatch3Manager::AddMatch3Level() {
    if (const auto* reward = Game()->GetLevelReward())
        Game()->CurrencyGetter()->AddCurrency(reward->type, reward->count);
    // The number is raised first and then saved, so the save holds the level to play next: after a
    // win in level 4 it holds 5.
    SavedLevels().SaveMatch3Data(Match3Type::Event, LevelLoadController::PromoType,
                                 ++LevelLoadController::CurrentLevel);
}

Shared<AdditionalMatch3Data> AdditionalMatch3Manager::GetMatch3Data(Match3Type type, const std::string& promoType) {
    return SavedLevels().GetMatch3Data(type, promoType);
}

void AdditionalMatch3Manager::InitKey(SceneObject& key) const {
    // Two conditions meet here: the level must have a reward, and the shared InitKey still shows
    // nothing once the story is told.
    if (Game()->GetLevelReward()) Match3Manager::InitKey(key);
}

void AdditionalMatch3Manager::InitCurrency(float duration, const SpaunSettings& spaunSettings) {
    // Doesn't go through the shared version, so the event's currency flies to its counter even
    // after the story is told.
    if (Game()->GetLevelReward())
        Hud()->FlyToCounter(spaunSettings, Hud()->CurrencyDestPoint, duration, &HUDController::UpdateCurrency);
}
