/*
 * Ties the blocks of a save together: a table that names them, a repair that makes them complete,
 * a refresh that gathers the current state, and short ways into their data. Fix must run first,
 * because Update and the helpers follow block pointers that it creates. Migrations run at its end
 * and leave marks in sb, so that work meant to happen once isn't repeated. Update stamps times and
 * versions and has the running features write their state.
 */
#include "persistence/saves_data.h"

#include "analytics/ads/ads_history.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "data/feedback/user_feedback_block.h"
#include "data/time/date_time_utils.h"
#include "economy/claims/saved_claim.h"
#include "events/challenge/daily_challenge_history.h"
#include "events/special_events_block.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "persistence/analytics/analytics_tutorial_data.h"
#include "persistence/analytics/tracker_data.h"
#include "persistence/bundles/additional_bundle_data.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/match3/match3_block.h"
#include "persistence/player/input_block.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/resources/game_resources_block.h"
#include "persistence/rewards/bet_data.h"
#include "persistence/rewards/daily_bonus_block.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/rewards/roulette_block.h"
#include "persistence/story/collection_block.h"
#include "persistence/story/journal_block.h"
#include "persistence/story/quest_block.h"
#include "persistence/teams/team_data.h"
#include "persistence/tournaments/tournament_block.h"
#include "social/invites/invitation_history.h"
#include "social/teams/teams_controller.h"
#include "story/quests/quest_system.h"

namespace {

// Marks of the migrations below.
constexpr const char* OFFERS_FIX = "OffersFIX 0.9.23";
// The text itself is the mark, so changing it would make the migration run again and replace the
// scene list.
constexpr const char* MULTISCENE_FIX = "MULTISCENE_FIX 0.9.31";

} // namespace

// The first text is the name that SavedValue paths use, and the one in Key is separate: mbb is
// "MBB" in a path, though its key is "COLB".
void SavesData::Describe(ClassInfo<SavesData>& c) {
    c.Field("Version", &SavesData::version).Key("Version").ByItself();
    c.Field("VersionX", &SavesData::versionX).Key("VersionX").ByItself();
    c.Field("BundleVersion", &SavesData::bundleVersion).Key("bv").ByItself();
    c.Field("AbGroup", &SavesData::abGroup).Key("ab").ByItself();
    c.Field("additionalBundleData", &SavesData::additionalBundleData).Key("abd").ByItself();
    c.Field("SceneSaveDatas", &SavesData::sceneSaveDatas).Key("sceneSaveDatas");
    c.Field("Progress", &SavesData::progress).Key("Progress");
    c.Field("SB", &SavesData::sb).Key("SB");
    c.Field("CB", &SavesData::cb).Key("CB").ByItself(); // people and cats walk about
    c.Field("LB", &SavesData::lb).Key("LB");
    c.Field("QB", &SavesData::qb).Key("QB");
    c.Field("JB", &SavesData::jb).Key("JB");
    c.Field("MBB", &SavesData::mbb).Key("COLB");
    c.Field("DCB", &SavesData::dcb).Key("DCB");
    c.Field("IB", &SavesData::ib).Key("IB");
    c.Field("IAPHistoryBlock", &SavesData::iapHistoryBlock).Key("IAPHistoryBlock");
    c.Field("adjustData", &SavesData::adjustData).Key("Tracker").ByItself();
    c.Field("AH", &SavesData::ah).Key("AH");
    c.Field("IH", &SavesData::ih).Key("IH");
    c.Field("GR", &SavesData::gr).Key("GR");
    c.Field("Roulette", &SavesData::roulette).Key("Roulette");
    c.Field("TB", &SavesData::tb).Key("TB").ByItself();
    c.Field("UF", &SavesData::uf).Key("UF");
    c.Field("SpecialEvents", &SavesData::specialEvents).Key("SE");
    c.Field("Match3Block", &SavesData::match3Block).Key("M3");
    c.Field("DailyBonusBlock", &SavesData::dailyBonusBlock).Key("DB");
    c.Field("FortuneWheelData", &SavesData::fortuneWheelData).Key("FortuneWheelData");
    c.Field("teamData", &SavesData::teamData).Key("TeamData").ByItself(); // the valley tells it
    c.Field("BetData", &SavesData::betData).Key("BetData");
    c.Field("LastSessionHOData", &SavesData::lastSessionHOData).Key("LSD").ByItself(); // how the last room went
    c.Field("AnalyticsTutorialData", &SavesData::analyticsTutorialData).Key("ATD").ByItself();
    c.Field("OffersBlock", &SavesData::offersBlock).Key("OF").ByItself();
    c.Field("Claims", &SavesData::claims).Key("Claims");
    c.Field("unread", &SavesData::unread);
}

// Blocks are created first, then come fixes of their own, then the migrations that read across
// blocks. Calls outside an "if" run at each Fix, so they must bear being repeated; those inside
// touch just a block that was missing until now.
void SavesData::Fix() {
    CreateIfMissing(additionalBundleData);
    // Must come before the daily bonus below, which takes its start from progress.
    FixProgress();
    CreateIfMissing(adjustData);
    CreateIfMissing(teamData);
    teamData->Init();
    // Start values are set just for a new block: the -1 for no choice would otherwise wipe out a
    // saved bet.
    if (!betData) {
        CreateIfMissing(betData);
        betData->FillStartValues();
    }
    CreateIfMissing(lastSessionHOData);
    if (!analyticsTutorialData) {
        CreateIfMissing(analyticsTutorialData);
        analyticsTutorialData->Fix();
    }
    CreateIfMissing(fortuneWheelData);
    CreateIfMissing(sb);
    if (!cb) {
        CreateIfMissing(cb);
        cb->Fix();
    }
    CreateIfMissing(lb);
    CreateIfMissing(qb);
    CreateIfMissing(dcb);
    // The list inside is created along with the block; an ib that exists is left as it is.
    if (!ib) {
        CreateIfMissing(ib);
        CreateIfMissing(ib->list);
    }
    CreateIfMissing(iapHistoryBlock);
    CreateIfMissing(ah);
    CreateIfMissing(gr);
    CreateIfMissing(roulette);
    CreateIfMissing(tb);
    CreateIfMissing(uf);
    CreateIfMissing(specialEvents);
    CreateIfMissing(match3Block);
    // A save without this block takes it from the counter in progress. A counter of 5 becomes day
    // 5 with day 4 as the last one rewarded, so the reward of day 5 is still open.
    if (!dailyBonusBlock) {
        const int days = progress->dailyBonusCounter;
        dailyBonusBlock = MakeShared<DailyBonusBlock>(days, days - 1, progress->lastTimeUpdatedDailyBonus);
    }
    CreateIfMissing(offersBlock);
    CreateIfMissing(jb);
    CreateIfMissing(mbb);
    CreateIfMissing(mbb->collectionItemSave);
    CreateIfMissing(ih);

    sb->Fix();
    gr->Fix();
    adjustData->Fix();
    jb->Fix();
    ih->UpdateFBInviterId();
    iapHistoryBlock->Fix();
    tb->Fix();

    // Both need sb for their marks. FixOffers also reads iapHistoryBlock and offersBlock, and
    // FixScenes hands on cb and lb.
    FixOffers();
    FixScenes();
}

// Start values go just to a progress that was missing; one that exists keeps its values and has
// its gaps closed.
void SavesData::FixProgress() {
    if (!progress) {
        CreateIfMissing(progress);
        progress->FillByStartValues();
    }
    progress->Fix();
    CreateIfMissing(progress->hoEnterData);
    // Each entry has selector data of its own, apart from the one that progress holds. The entries
    // themselves must not be null.
    for (const Shared<HOEnterData>& data : *progress->hoEnterData) CreateIfMissing(data->hoSelectorSaveData);
    CreateIfMissing(progress->hoSelectorSaveData);
    // The 50 are given once, with the new block. Outside this check, a player who has used some
    // would be filled up again at each Fix.
    if (!progress->pinkLivesSaveData) {
        CreateIfMissing(progress->pinkLivesSaveData);
        progress->pinkLivesSaveData->count = 50;
    }
    CreateIfMissing(progress->lastPlayedHO);
    CreateIfMissing(progress->lastPlayedHOModes);
    // Attempts start from 1, so 0 is taken as not set.
    if (progress->attempt == 0) progress->attempt = 1;
    CreateIfMissing(progress->coinMode);
    CreateIfMissing(progress->fueViewedSave);
    if (progress->sceneName.empty()) progress->sceneName = GameConstants::GARDEN_SCENE;
}

// The offers once belonged to the purchase history. The parcels' record stands in both, and is one as long as the game
// runs.
void SavesData::FixOffers() {
    // Stands before the mark check because it has to happen at each Fix, not once. A purchase
    // history without an active offer leaves progressionOffer alone.
    if (iapHistoryBlock->activeOffer) offersBlock->progressionOffer = iapHistoryBlock->activeOffer;
    if (sb->IsFixApplied(OFFERS_FIX)) return;
    // An empty old slot doesn't wipe out what offersBlock already holds.
    const auto share = [](auto& offer, const auto& older) {
        if (older) offer = older;
    };
    share(offersBlock->multiOffer, iapHistoryBlock->multiActiveOffer);
    share(offersBlock->serverOffer, iapHistoryBlock->serverActiveOffer);
    share(offersBlock->softBankPromo, iapHistoryBlock->softBank);
    // Set last, so the three offers are taken over before the mark turns this part off.
    sb->AddFix(OFFERS_FIX);
}

void SavesData::FixScenes() {
    // The scene list is built anew when the mark is missing, even if a list is there, and also
    // when a marked save has no list or an empty one.
    const bool migrated = sb->IsFixApplied(MULTISCENE_FIX);
    if (!migrated || !sceneSaveDatas || sceneSaveDatas->empty()) CreateMultiSceneSave();
    sb->AddFix(MULTISCENE_FIX);
}

void SavesData::CreateMultiSceneSave() {
    sceneSaveDatas = MakeShared<std::vector<Shared<SceneSaveData>>>();
    // The garden is the first scene and starts from the save's own cb and lb, which Fix has
    // created by now. Other scenes join when GetSceneSave is asked for them.
    sceneSaveDatas->push_back(MakeShared<SceneSaveData>(std::string(GameConstants::GARDEN_SCENE), cb, lb));
}

// Update calls this and Fix doesn't, so the numbers change when the save is refreshed, not when it
// is repaired.
void SavesData::UpdateVersions() {
    version = GameConstants::CURRENT_SAVE_SERIALIZER_VERSION;
    versionX = GameConstants::CURRENT_SAVE_SERIALIZER_VERSION_X;
}

void SavesData::Update() {
    progress->saveTime = DateTimeUtils::GetCurrentTime();
    // Zero means not set yet, so a time that is already there stays as it was.
    if (progress->createTime == 0) progress->createTime = iapHistoryBlock->FirstLaunchUnixTime();
    if (progress->signInCount == 0) progress->signInCount = 1;
    UpdateVersions();
    progress->UpdateBlock();

    // A feature that fails stays as it was saved last; it doesn't cost the player the rest.
    using Assets::Scripts::Quests::QuestSystem;
    // Update can run before the game controller exists, or while it has no characters or
    // locations; what was saved of them before then stays.
    if (GameController::HasInstance()) {
        const GameController& game = *Game();
        engine::Guard(this, [&] {
            if (game.Characters()) game.Characters()->UpdateCharactersData();
        });
        engine::Guard(this, [&] {
            if (game.Locations()) game.Locations()->Save();
        });
    }
    // Stands outside the check above, as the quest system has an instance of its own.
    engine::Guard(this, [] {
        if (QuestSystem::HasInstance()) QuestSystem::Instance()->Save();
    });
    engine::Guard(this, [this] { jb->UpdateBlock(); });
    engine::Guard(this, [this] { mbb->UpdateBlock(); });
    engine::Guard(this, [this] { specialEvents->UpdateBlock(); });
}

// Adding doesn't look for duplicates, but RemoveMail erases all equal ids, so an id added twice is
// gone after one removal.
void SavesData::AddMail(const std::string& id) { sb->mails->push_back(id); }
bool SavesData::ContainsMail(std::string_view id) const { return Contains(sb->mails, id); }
void SavesData::RemoveMail(const std::string& id) { std::erase(*sb->mails, id); }
const std::vector<std::string>& SavesData::GetMailIds() const { return *sb->mails; }

// These treat doubles in scheduledFUEs as the mail helpers do in mails.
void SavesData::AddShowedFUE(const std::string& fueName) { sb->scheduledFUEs->push_back(fueName); }
bool SavesData::IsFUEShowed(std::string_view fueName) const { return Contains(sb->scheduledFUEs, fueName); }
void SavesData::RemoveShowedFUE(const std::string& fueName) { std::erase(*sb->scheduledFUEs, fueName); }

// Passed on to gr, which Fix must have created. A booster without an entry counts 0 and is locked;
// UnlockBooster adds the entry if need be.
bool SavesData::ContainsBooster(BoosterType type) const { return gr->ContainsBooster(type); }
void SavesData::AddBooster(BoosterType type, int amount) { gr->AddBooster(type, amount); }
int SavesData::GetBoosterCount(BoosterType type) const { return gr->GetBoosterCount(type); }
bool SavesData::UseBooster(BoosterType type) { return gr->UseBooster(type); }
void SavesData::UnlockBooster(BoosterType type) { gr->UnlockBooster(type, true); }
bool SavesData::BoosterLocked(BoosterType type) const { return gr->BoosterLocked(type); }
bool SavesData::IsAnyBoosterExists() const { return gr->IsAnyBoosterExists(); }

std::string SavesData::GetUserInput(std::string_view key) const { return ib->GetUserInput(key); }
void SavesData::SetUserInput(const std::string& key, const std::string& value) { ib->SetUserInput(key, value); }

// Doesn't return null: a name that isn't found gets a new scene, which stays in the list and so
// becomes part of the save. Asking is therefore not a mere look-up.
Shared<SceneSaveData> SavesData::GetSceneSave(std::string_view sceneName) {
    CreateIfMissing(sceneSaveDatas);
    for (const Shared<SceneSaveData>& scene : *sceneSaveDatas)
        if (scene->sceneName == sceneName) return scene;
    const auto characters = MakeShared<CharactersBlock>();
    // Needed here, as SavesData::Fix does the same just for a cb that it creates itself.
    characters->Fix();
    return sceneSaveDatas->emplace_back(
        MakeShared<SceneSaveData>(std::string(sceneName), characters, MakeShared<LocationBlock>()));
}

void SavesData::UpdateTeamData() {
    // Without a teams controller the team is unknown, which isn't the same as having none, so the
    // saved data stays.
    if (!GameController::HasInstance() || !Game()->TeamsController()) return;
    if (const auto& team = Game()->TeamsController()->CurrentTeam()) {
        teamData->teamId = team->id;
        teamData->badge = team->badge;
    } else {
        // The id moves to oldTeamId before it is cleared: leaving team 42 gives oldTeamId 42 and
        // teamId 0. In the other order it would be lost.
        teamData->oldTeamId = teamData->teamId;
        teamData->teamId = teamData->badge = 0;
        teamData->isCreator = false;
    }
    CreateIfMissing(teamData->messagesToHide);
    teamData->UpdateRequestData();
}
