/*
 * Takes the list of challenges as JSON, picks the one to play and leads the player through its
 * levels. A won level is counted and paid in OnLevelFinished, but shown only at the next
 * OnLocationLoaded, which presents the prize and then the path. While the path is on show the
 * current challenge is held fast, even if it is finished. The player's place, the lesson steps and
 * the last challenge chosen are kept in the save.
 */
#include "events/challenge/daily_challenge_system.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/gifts.h"
#include "engine/formats/records.h"
#include "engine/text/unicode.h"
#include "location/characters/base_character.h"
#include "location/characters/characters_controller.h"
#include "match3/levels/level_load_controller.h"
#include "match3/windows/level_dialog.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_conditions.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_events.h"
#include "ui/windows/ui_main_controller.h"

using Assets::Scripts::Cutscene::ActionManager;

namespace {

// As a server lists it.
struct SentChallenge {
    static void Describe(ClassInfo<SentChallenge>& c) { FIELDS(c, id, type, start, end, minm3, maxm3); }
    std::string id, type, start, end;
    int minm3 = 0, maxm3 = 0;
};
struct SentChallenges {
    static void Describe(ClassInfo<SentChallenges>& c) { FIELDS(c, data); }
    std::vector<SentChallenge> data;
};

// Case doesn't matter, and any other word gives Unknown, which makes MakeChallenge drop the entry.
DailyChallengeType ChallengeTypeNamed(std::string_view name) {
    if (engine::EqualsIgnoreCase(name, "normal")) return DailyChallengeType::Normal;
    if (engine::EqualsIgnoreCase(name, "holiday")) return DailyChallengeType::Holiday;
    return DailyChallengeType::Unknown;
}

// Its id is the name of an asset, and of nothing else.
Ref<DailyChallengeSO> ChallengeAsset(const std::string& id) {
    // The id comes from the sent list, so one with a slash, a backslash or two dots in a row is
    // refused before it is used as an asset name.
    if (id.empty() || id.find_first_of("/\\") != id.npos || id.find("..") != id.npos) return {};
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<DailyChallengeSO>("settings", id, false);
}

// Gives null for an entry without an asset or with an unknown type, so that one bad entry doesn't
// cost the others. A challenge in the list therefore has its asset, and the rest of the code uses
// DCSO unchecked.
Shared<DailyChallenge> MakeChallenge(const SentChallenge& sent) {
    const auto challenge = MakeShared<DailyChallenge>();
    challenge->Id = sent.id;
    challenge->DCSO = ChallengeAsset(sent.id);
    if (!challenge->DCSO) return {};
    challenge->Type = ChallengeTypeNamed(sent.type);
    if (challenge->Type == DailyChallengeType::Unknown) {
        Log::Error("Unknown challenge type");
        return nullptr;
    }
    challenge->MinMatch3Level = sent.minm3;
    challenge->MaxMatch3Level = sent.maxm3;
    challenge->StartTime = DateTimeUtils::ParceDateString(sent.start);
    challenge->EndTime = DateTimeUtils::ParceDateString(sent.end);
    return challenge;
}

} // namespace

// ---- The list

void DailyChallengeSystem::OnGotDailyChallenges(bool success, const std::string& resp) {
    if (!success) return;
    try {
        AddChallengesByJson(resp);
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
}

void DailyChallengeSystem::AddChallengesByJson(const std::string& jsonString) {
    SentChallenges sent;
    // Parsed in full before anything is changed, since this may throw.
    engine::FromJson(jsonString, sent);
    if (GetFUEStep() == FUEsStep::None) ChangeFUEStep(FUEsStep::OnceTheIcon);
    for (const SentChallenge& each : sent.data)
        if (const Shared<DailyChallenge> challenge = MakeChallenge(each)) challenges[challenge->Id] = challenge;
    // Needed after the list has changed: it sets the Expired flags first and chooses by them
    // afterwards.
    UpdateChallangesInfo();
}

void DailyChallengeSystem::UpdateChallangesInfo() {
    for (const auto& [id, challenge] : challenges) challenge->RecalculateExpired();
    Choose();
}

void DailyChallengeSystem::UpdateTimedChallenges() {
    // One that has expired is left as it is until UpdateChallangesInfo goes over the whole list.
    for (const auto& [id, challenge] : challenges)
        if (!challenge->Expired) challenge->RecalculateExpired();
}

// A holiday's goes first, then the one that was played before.
Shared<DailyChallenge> DailyChallengeSystem::GetAvailableChallenge() const {
    // A reference into the save, so the assignment below is remembered. A holiday returns before
    // it, and so the normal challenge played earlier is still known when the holiday is over.
    std::string& last = Save()->Progress()->currentPlayableChallenge;
    Shared<DailyChallenge> found;
    for (const auto& [id, challenge] : challenges) {
        if (!challenge->IsAvailable()) continue;
        if (challenge->Type == DailyChallengeType::Holiday) return challenge;
        // The first available one is taken and gives way only to the last played. With a, b and c
        // available and b played last, a is found, b replaces it and c is passed over.
        if (!found || id == last) found = challenge;
    }
    if (found) last = found->Id;
    return found;
}

// ---- Playing

void DailyChallengeSystem::StartNextLevel() {
    // Keeps the index below inside the list: with 3 levels and 3 passed there is no next one.
    if (!current || current->PassedLevels() >= current->Match3LevelListLength()) return;
    DailyChallengeHistoryItem& progress = current->Progress();
    progress.currentState = DailyChallengeState::Progress;
    progress.endTime = int(current->EndTime);
    const int level = current->DCSO->levels[size_t(current->PassedLevels())];
    LevelLoadController::Instance()->LoadFUELevel(level, {this, [this](bool isWon) {
                                                              if (isWon) OnLevelFinished();
                                                          }});
    Windows()->GetWindow("Match3LevelDialog")->OpenInQueue({}, {WindowType::Sequnce});
}

// What it pays is saved together with the level.
void DailyChallengeSystem::OnLevelFinished() {
    if (!current) return;
    DailyChallengeHistoryItem& progress = current->Progress();
    // The count after the win is also the number of the level just won, counted from 1 as in the
    // rewards: with 2 passed before, this is 3 and level 3 may pay.
    progress.m3Index = current->PassedLevels() + 1;
    if (current->Type == DailyChallengeType::Holiday && progress.m3Index == current->Match3LevelListLength())
        progress.currentState = DailyChallengeState::Completed;
    // Kept for OnLocationLoaded, which shows it; the reward itself is received right here.
    won = current->GetRewardByLevelNumber(progress.m3Index);
    if (won)
        BaseReward::CreateRewardByType(won->type, won->amount, won->reqName, won->additionalName)->ReceiveReward({});
    canShowProgressPopUp = true;
}

void DailyChallengeSystem::OnLocationLoaded() {
    // The flag is cleared as it is read, so one win is shown once.
    const bool hasWon = current && std::exchange(canShowProgressPopUp, false);
    // Has to come before Choose: a holiday finished by this win is no longer available, and Choose
    // would replace it before its path was shown.
    showsPath |= hasWon;
    Choose();
    TryPlayStartChallengeAction();
    if (!hasWon) return;
    if (const ChallengeRewardData* reward = std::exchange(won, nullptr)) {
        // Holds the reward's own pointer, because won is null by the time the present has been
        // opened.
        const auto done = [reward] {
            reward->GetRequirement()->DoPostAction();
            if (!reward->questToPlay.empty()) ActionManager::Instance()->TryPlayCutscene(reward->questToPlay);
        };
        const auto prize = BaseReward::CreateRewardByRewardData({reward->type, reward->amount, reward->itemId});
        Gifts::Present({Products::Of(prize->ShownType(), prize->ShownAmount())}, {.done = done, .inTurn = true});
    }
    // Lets go of the finished path, so that Choose can move on to another challenge.
    const PopupCallback next(this, [this](PopupCallbackParameters) {
        showsPath = false;
        Choose();
    });
    Windows()->GetWindow("UIChallengesProgressPopup")->OpenInQueue(next, {true});
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::ChallengeUpdated));
}

void DailyChallengeSystem::TryPlayStartChallengeAction() {
    // Playing the scene doesn't mark it as seen; OnQuestCompleted does. A scene that was broken
    // off is therefore tried again at the next load.
    if (!current || current->Progress().lookedChallengeStartScene || current->DCSO->startActionName.empty()) return;
    ActionManager::Instance()->TryPlayCutscene(current->DCSO->startActionName); // everybody hears of the scene's end
}

void DailyChallengeSystem::OnQuestCompleted(const Shared<Quest>& quest) {
    // Goes over the whole list and not just the current one, so challenges that share a first
    // scene are marked together.
    for (const auto& [id, challenge] : challenges)
        if (quest && challenge->DCSO->startActionName == quest->id)
            challenge->Progress().lookedChallengeStartScene = true;
}

// ---- Its lessons

DailyChallengeSystem::FUEsStep DailyChallengeSystem::GetFUEStep() { return FUEsStep(Save()->DCHistory()->fueStep); }
void DailyChallengeSystem::ChangeFUEStep(FUEsStep step) { Save()->DCHistory()->fueStep = int(step); }

// Moves the lessons on only from the step each one expects, so a call at another time changes
// nothing. The win lesson also needs parameters of type DCFUEParams; any others leave about null.
void DailyChallengeSystem::ShowFUE(const std::string& fueName, const Shared<FUEParams>& parameters) {
    if (ActionManager::IsPlaying()) return;
    constexpr int DCDress = 32, DcPet = 64;
    int& seen = Save()->DCHistory()->fuePlantStep;
    const auto* about = dynamic_cast<const DCFUEParams*>(parameters.get());
    if (fueName == FUEConstants::FUE_APPEAR && GetFUEStep() == FUEsStep::ClosedChestPopUp)
        ChangeFUEStep(FUEsStep::OnceDogDC);
    if (fueName == FUEConstants::FUE_DOG_FEED && GetFUEStep() == FUEsStep::FedHisDog) ChangeFUEStep(FUEsStep::Done);
    if (fueName != FUEConstants::FUE_WIN || !about || GetFUEStep() != FUEsStep::WonDc) return;
    const Ref<BaseCharacter> heroine = Game()->Characters()->GetCharacterByName("Orvina");
    if (!about->SkinName.empty() && !(seen & DCDress) && heroine && heroine->CheckCharacterSkin(about->SkinName)) {
        ChangeFUEStep(FUEsStep::ChestFue);
        // Each lesson has its own bit, so one doesn't wipe out another: 64 already there and 32
        // added make 96.
        seen |= DCDress;
    } else if (about->PetName == "Dog") {
        seen |= DcPet;
    }
}
