#include "devtools/audit.h"

#include "core/game/game_controller.h"
#include "devtools/whole_game.h"
#include "economy/lives/lives_controller.h"
#include "economy/mail/mail_system.h"
#include "economy/products/grants.h"
#include "engine/app/journey.h"
#include "engine/assets/asset_store.h"
#include "engine/files/files.h"
#include "engine/text/format.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/level_steps.h"
#include "location/location_controller.h"
#include "match3/stall_steps.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/quests/chapter.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "ui/windows/ui_main_controller.h"

#include <atomic>
#include <csignal>
#include <map>
#include <sstream>

namespace Audit {
namespace {

std::atomic<int> warnings;         // they may come from any thread
std::map<RewardType, int> granted; // since the start: what others had agreed to before, such as a fair's prize

void Demand(const std::string& what, int found, int due) {
    if (found != due) throw std::runtime_error(engine::Format("{0}: {1} instead of {2}", what, found, due));
}

// ---- Keys and stars

void CheckBalances() {
    int keys = Save()->Progress()->GetTotalEarnedKeys() + Save()->Progress()->match3Level - 1, stars = 0;
    for (const Shared<HOEnterData>& room : *Save()->Progress()->hoEnterData) {
        if (room->successfulEnterenceCount > room->totalAttempt)
            Demand("wins in a room", room->successfulEnterenceCount, room->totalAttempt);
        stars += room->starsEarned;
    }
    for (const auto& [name, building] : Game()->Locations()->GetBuildings())
        for (const auto& [look, skin] : building->skinOptions) stars += skin->purchased ? skin->starsReward : 0;
    for (const auto& [id, quest] : QuestSystem::Instance()->allQuests) {
        const bool isPaid = quest->IsComplete() || quest->status == QuestState::Building;
        if (isPaid) keys -= quest->priceKeys;
        if (isPaid || (quest->isLastQuestDay && Save()->QuestBlock()->isLastQuestDayOpen &&
                       quest->parentDay.lock() == QuestSystem::Instance()->GetCurrentDay()))
            stars -= quest->priceStars;
    }
    Demand("keys", Game()->GetKeys(), keys);
    Demand("stars", Game()->GetStars(), stars);
}

// ---- What the player has seen is noted beside the save, for the next start.

struct Standing {
    int quests = 0, searches = 0, stallLevel = 0, coins = 0, energy = 0;
    bool operator==(const Standing&) const = default;

    static Standing Now() {
        ProgressData& progress = *Save()->Progress();
        return {QuestsDone(), HOEnter().GlobalSuccessfulEnterenceCount(), progress.match3Level, progress.Coins(),
                LivesController::Instance()->GetLivesAmount()};
    }
};

std::string NotePath() { return engine::Files::DataFolder() + "/audit"; }

void NoteStanding() {
    static Standing noted;
    if (ActionManager::IsPlaying()) return; // a scene counts when it is over
    if (const Standing now = Standing::Now(); std::exchange(noted, now) != now)
        engine::Files::Write(NotePath(), engine::Format("{0} {1} {2} {3} {4}", now.quests, now.searches, now.stallLevel,
                                                        now.coins, now.energy));
}

void CheckAgainstNote() {
    Standing seen;
    std::istringstream note(engine::Files::Read(NotePath()).value_or(""));
    if (!(note >> seen.quests >> seen.searches >> seen.stallLevel >> seen.coins >> seen.energy)) return;
    const Standing now = Standing::Now();
    const auto atLeast = [](const char* what, int found, int due) { Demand(what, std::min(found, due), due); };
    atLeast("quests done", now.quests, seen.quests);
    atLeast("searches won", now.searches, seen.searches);
    atLeast("the stall's level", now.stallLevel, seen.stallLevel);
    // Time fills the bar, and no more. A win at the stall that was cut short in its finale is paid at the start.
    seen.coins += granted[RewardType::Coins];
    seen.energy += granted[RewardType::Energy];
    if (now.stallLevel > seen.stallLevel)
        atLeast("coins", now.coins, seen.coins);
    else
        Demand("coins", now.coins, seen.coins);
    Demand("energy", now.energy,
           std::clamp(now.energy, seen.energy, std::max(seen.energy, LivesController::Instance()->GetLivesLimit())));
}

Routine Watch() {
    co_await Until(HasGameStarted);
    CheckAgainstNote();
    for (;;) {
        co_await NextFrame();
        Demand("warnings in the log", warnings, 0);
        NoteStanding();
        if (!ActionManager::IsPlaying() && IsInGarden() && !Windows()->HasOpenedWindows()) CheckBalances();
    }
}

// ---- Gifts are counted in the save itself, so that a count is kept or lost together with its grant.

std::string TallyOf(const Products::BaseProductsPack& pack) { return "granted " + pack.AssetPath(); }

void Count(const Products::Product* product) {
    granted[product->Type()] += product->count;
    // All that a gift holds comes in one frame, partly as coins. Only endless energy comes once more, for as long as the
    // player was looking at it.
    static std::pair<std::string, int64_t> latest;
    if (!product->ParentProductsPack || product->Type() == RewardType::UnlimEnergy) return;
    const std::pair now{TallyOf(*product->ParentProductsPack), Clock::Frame()};
    if (std::exchange(latest, now) != now) Save()->SavesData()->sb->AddKeyValuePair(now.first, 1);
}

void CheckGifts() {
    std::map<std::string, int> due;
    const auto promise = [&](const Ref<Products::ProductsPack>& pack) {
        if (pack) ++due[TallyOf(*pack)];
    };
    for (const auto& [id, chapter] : QuestSystem::Instance()->chapters) {
        for (const Shared<Day>& day : chapter->days) {
            const std::string letter = day == chapter->days.back() ? id : id + "Day" + std::to_string(day->id);
            promise(Game()->MailSystem()->GetMailById(letter + "Reward")->ProductsPack);
            for (const ProgressReward& present : day->progressRewards)
                promise(engine::AssetStore::Get<Products::ProductsPack>("settings", present.rewardId));
        }
    }
    for (const auto& [tally, count] : due) Demand(tally, Save()->SavesData()->sb->GetValueByKey(tally), count);
}

void Begin() {
    Log::AddListener([](const engine::LogLine& line) {
        // The game was killed before it heard that this prize was taken.
        const bool hasTakenBefore = line.text.ends_with("GAME ERROR 102 ");
        warnings += line.level == engine::LogLevel::Warning && !hasTakenBefore;
    });
    Products::onGranted.Add(Count);
    engine::World::Get().routines.Start(nullptr, Watch());
}

// ---- Sudden ends

// Strikes as the second save from now is about to be written: it also gets between two saves of one frame.
struct BetweenSaves : BaseGameUnit {
    void OnGameEvent(const GameEventArgs& args) override {
        if (args.eventType != GameEventType::SaveProgress) return;
        if (++saves == 2) std::raise(SIGKILL);
        NoteStanding();
    }
    int saves = 0;
};

Routine Doom(uint64_t seed) {
    Random::Stream fate{seed};
    // Mostly seconds, now and then minutes: long scenes too must get to their end. Nothing is saved while the player
    // only looks at a room or a board, so that time counts for little.
    for (float left = 2 * std::pow(100.f, fate.Value()); left > 0;) {
        co_await NextFrame();
        const bool ponders = HasGameStarted() && (LevelSteps::IsAnyWanted() || Match3Engine::BoardIsInPlay());
        left -= Clock::Delta() * (ponders ? 0.05f : 1);
    }
    if (HasGameStarted()) NoteStanding();
    if (fate.Range(0, 2) == 0 || !HasGameStarted()) std::raise(SIGKILL);
    static BetweenSaves lurker;
    Game()->AddGameMonoUnit(&lurker);
}

} // namespace
} // namespace Audit

void AddAuditSteps() {
    using engine::Journey;
    Journey::AddStep("audit", [](const std::string& what) {
        if (what == "gifts")
            Audit::CheckGifts();
        else
            Audit::Begin();
    });
    Journey::AddStep("doom", [](const std::string& seed) {
        engine::World::Get().routines.Start(nullptr, Audit::Doom(std::stoull(seed)));
    });
}
