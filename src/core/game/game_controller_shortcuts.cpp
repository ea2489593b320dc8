/*
 * Gives features one place to ask for boosters, progress, currency, level choice and animated
 * objects. Most calls pass straight on to the controller or the save that owns the data, so their
 * answers follow the current session. Kept here are only the currency manager, the navigation
 * points and the list of animation objects. The endless match-3 mode keeps its state in the
 * progress, as a level number and a flag for its completion, which together decide whether a level
 * is repeated or drawn anew.
 */
#include "analytics/analytics_controller.h"
#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/feedback/user_feedback_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/mail/mail_system.h"
#include "economy/resources/game_resources_controller.h"
#include "engine/scene/layout.h"
#include "events/fair/m3_tournament_settings.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "location/characters/animation_objects.h"
#include "match3/levels/level_load_controller.h"
#include "network/push/pn_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

// Short ways to what many features need.

// ---- Boosters

void GameController::AddBooster(BoosterType type, int amount) {
    GameResources()->AddBooster(type, amount);
    // Watchers get the count read back after the change, not the amount added: when 2 become 5,
    // they are told 5.
    OnBoosterCountChange.Raise(type, GetBoosterCount(type));
}

bool GameController::TryBuyBoosters(BoosterType type, int amount) {
    return GameResources()->TryBuyBoosters(type, amount);
}
int GameController::GetBoosterCount(BoosterType type) const { return GameResources()->GetBoosterCount(type); }
bool GameController::IsAnyBoosterExists() const { return GameResources()->IsAnyBoosterExists(); }
void GameController::UnlockBooster(BoosterType type) { GameResources()->UnlockBooster(type); }
bool GameController::BoosterLocked(BoosterType type) const { return GameResources()->BoosterLocked(type); }
bool GameController::IsBoosterLocked(BoosterType type) const { return GameResources()->IsBoosterLocked(type); }
void GameController::ClearSelectedBoosters() { GameResources()->ClearSelectedBoosters(); }
void GameController::SelectBooster(BoosterType type) { GameResources()->SelectBooster(type); }
void GameController::DeselectBooster(BoosterType type) { GameResources()->DeselectBooster(type); }
bool GameController::IsBoosterSelected(BoosterType type) const { return GameResources()->IsBoosterSelected(type); }

bool GameController::UseBooster(BoosterType type) {
    // The booster is taken first, so a refused use leaves no trace in analytics.
    if (!GameResources()->UseBooster(type)) return false;
    AnalyticsUtils::UseBooster(type);
    DTOBoostersSpend record = AnalyticsUtils::GetDTOBoostersSpend();
    record.name = engine::PrintValue(engine::TypeOf<BoosterType>(), &type);
    // The entry controller can describe the level only for hidden-object play, so elsewhere the
    // record goes out without these details.
    if (SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE) {
        HOEnterController()->DescribeLevel(record);
        // Only the clock carries the shared sequence number; other boosters send 0 from this
        // scene.
        record.sequenceNumber = type == BoosterType::Clock ? AnalyticsUtils::SequenceNumber : 0;
        OnBoosterCountChange.Raise(type, GetBoosterCount(type));
    }
    // Sent last, when the record is filled in completely.
    AnalyticsController::Call<IIngameSpendingsAnalyticsHandler>([&](auto& handler) { handler.BoostersSpend(record); });
    return true;
}

// ---- Progress

const Ref<ICrossCurrencyManager>& GameController::CurrencyGetter() const {
    // Loaded at the first use, which is why the member is mutable in a const method. While it is
    // empty, each call tries to load it again.
    if (!crossCurrencyManager)
        crossCurrencyManager =
            ResourceManager::GetResource<CrossCurrencyManagerImpl>("currencies/CrossCurrencyManager");
    return crossCurrencyManager;
}

bool GameController::IsProgressLoaded() const { return HasSave(); }
Shared<ProgressData> GameController::GetProgress() const {
    return HasSave() ? Save()->Progress() : Shared<ProgressData>();
}
// This getter and the three after it dereference the progress without a test, so they need a
// loaded save. Ask IsProgressLoaded first where that isn't certain.
int GameController::GetKeys() const { return GetProgress()->Keys(); }
int GameController::GetStars() const { return GetProgress()->Stars(); }
int GameController::GetWinningStreakValue() const { return GetProgress()->winningStreak; }
int GameController::GetLosingStreakValue() const { return GetProgress()->losingStreak; }

// Only the first reward of the level counts. The pointer leads into the current level's balance,
// so use it at once and don't keep it over a change of level.
const Match3Level::LevelReward* GameController::GetLevelReward() const {
    const auto& balance = LevelLoadController::Instance()->currLevelBalance;
    return balance && !balance->levelRewards.empty() ? &balance->levelRewards.front() : nullptr;
}

CrossCurrency GameController::GetTypeForCurrentLevel() const {
    if (const auto* reward = GetLevelReward()) return reward->type;
    Log::Error("CrossCurrency is emty now");
    return CrossCurrency::Unknown;
}

// Without a reward the answer is 0 and the currency manager isn't asked, though the missing type
// is still logged.
int GameController::GetCurrency() const {
    const CrossCurrency type = GetTypeForCurrentLevel();
    return type == CrossCurrency::Unknown ? 0 : CurrencyGetter()->GetCurrency(type);
}

void GameController::AddFbRewardCoins(int amount) {
    ProgressData& progress = *GetProgress();
    if (progress.CheckProgressFlags(ProgressFlags::FbRewardReceived)) return;
    // Set before the coins are added, so that a call arriving during the payment finds the flag
    // and pays nothing more.
    progress.SetProgressFlags(ProgressFlags::FbRewardReceived, true);
    CurrencyGetter()->FindForCoins()->AddCoins(amount, false, false, true);
}

int GameController::GetRandomM3Level() {
    const auto settings =
        AssetBundlesLoader::Instance()->GetBundleAssetByName<M3TournamentSettings>("settings", "M3TournamentsLevels");
    return settings ? GetRandomM3Level(*settings) : 1;
}

// Repeats the stored level until it is completed, then draws a different one. With levels 4, 7 and
// 9 and 7 stored, an uncompleted 7 is returned again; once it is completed, the flag is cleared
// and the draw is between 4 and 9. An empty list gives level 1.
int GameController::GetRandomM3Level(const M3TournamentSettings& settings) {
    std::vector<int> levels = settings.GetAllLevels();
    if (levels.empty()) return 1;
    ProgressData& progress = *GetProgress();
    if (const int last = progress.infM3Level; last > 0) {
        // A stored level can drop out of the settings or lack its field data. It can't be played
        // then, and the draw below replaces it.
        if (std::find(levels.begin(), levels.end(), last) == levels.end() ||
            !LevelLoadController::Instance()->GetFieldData(last)) {
            Log::Error("Match3 Level Field Data Is absent " + std::to_string(last));
        } else if (!progress.CheckProgressFlags(ProgressFlags::InfM3LevelCompleted)) {
            return last;
        } else {
            progress.SetProgressFlags(ProgressFlags::InfM3LevelCompleted, false);
            std::erase(levels, last);
            if (levels.empty()) return last; // there is no other level
        }
    }
    // Storing the draw makes later calls return the same level until it is completed. The change
    // is made in the progress only; this method doesn't write the save.
    return progress.infM3Level = levels[size_t(RandFuncs::RndRange(int(levels.size())))];
}

void GameController::ShowHOEnterWindow() { HOSelectorController()->ShowHOEnterWindow(); }
void GameController::OnPNReceived() {
    // The slot is empty before the first session, and a notification that comes then is passed
    // over here.
    if (PN()) PN()->ReadRewardTokens();
}

void GameController::AddReturnBonus(int rewardDay) {
    // The id is built from the day: 3 gives "MissingFor3Days", so the mail's id must follow this
    // pattern exactly.
    const Shared<Mail> mail = MailSystem()->GetMailById("MissingFor" + std::to_string(rewardDay) + "Days");
    if (!mail) return Log::Error("Mail == null");
    if (mail->WindowId.empty()) return;
    MailSystem()->ClaimMail(mail, true);
    MailSystem()->AddMailAndOpen(mail, {});
}

void GameController::CheckForLevelCompletedReminders() {
    if (UserFeedback()) engine::Guard(this, [this] { UserFeedback()->TryDisplayLevelFeedbackWindow(); });
}

void GameController::LoadNavigationPointsToScene() {
    // Further calls do nothing while the object made here is still held.
    if (!navigationPoints) navigationPoints = ResourceManager::GetNavigationPoints()->Make();
}

// ---- Things that scenarios animate

void GameController::AddAnimationObject(Ref<AnimationObject> object) {
    // Compares the objects, not their names: several objects may share a name. One that is added
    // again moves to the end of the list instead of standing there twice.
    if (std::find(animationObjects.begin(), animationObjects.end(), object) != animationObjects.end()) {
        Log::Error("This object already present in dictionary _animationObjects. ObjectName: " + object->ObjectName);
        RemoveAnimationObject(object);
    }
    animationObjects.push_back(object);
}

// Pass a reference that lies outside animationObjects. Erasing moves the elements, so a reference
// to one of them could change its meaning halfway through.
void GameController::RemoveAnimationObject(const Ref<AnimationObject>& object) {
    // Entries that have become empty are swept out along with the object.
    std::erase_if(animationObjects, [&](const auto& other) { return !other || other == object; });
}

std::vector<Ref<AnimationObject>> GameController::GetAnimationObjectByName(std::string_view name) const {
    std::vector<Ref<AnimationObject>> found;
    // An empty name finds nothing, even if some object has no name.
    if (name.empty()) return found;
    // Results come in the order of adding. Empty entries can remain until the next removal, hence
    // the test before the name is read.
    for (const Ref<AnimationObject>& object : animationObjects)
        if (object && object->ObjectName == name) found.push_back(object);
    return found;
}
