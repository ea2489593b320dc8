/*
 * Keeps the roulettes from the settings by their ids, and spends and rewards the player's spins.
 * The spins themselves lie in the save, which the static methods reach directly, so they need no
 * controller. Spin is the heart of it: it checks for a spin, draws a sector by weight, then
 * spends, grants and saves. Whatever changes the number of spins ends by telling the HUD.
 */
#include "journal/roulette/roulette_controller.h"

#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "core/settings/resource_manager.h"
#include "economy/hud_counters.h"
#include "engine/classes/class_info.h"
#include "match3/managers/type_manager.h"
#include "persistence/rewards/roulette_block.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static RouletteBlock& SavedSpins() { return *Save()->SavesData()->roulette; }

RouletteController& RouletteController::Made() {
    // The constructor runs Init, which tells the HUD before the game holds the new controller.
    // Whoever listens there must not call Made in turn, or it would start making another.
    if (!Game()->Roulette()) Game()->Roulette = MakeShared<RouletteController>();
    return *Game()->Roulette();
}

// Can be called again to read the settings anew. Of two roulettes with one id the first stays. The
// map holds copies, so a roulette handed out earlier outlives the clearing.
void RouletteController::Init() {
    roulettes.clear();
    if (const auto settings = ResourceManager::GetRouletteSettings()) {
        for (const Roulette& roulette : settings->list) {
            if (roulettes.contains(roulette.id) || roulette.sectorsSets.empty())
                Log::Error("The roulette " + roulette.id + " stands twice, or has no sectors");
            else
                roulettes[roulette.id] = MakeShared<Roulette>(roulette);
        }
    }
    HudCounters::Tell(UIEventType::RouletteUpdated);
    NotifyIconUpdated();
}

Shared<Roulette> RouletteController::GetRouletteById(const std::string& id) const {
    const auto found = roulettes.find(id);
    return found == roulettes.end() ? nullptr : found->second;
}

bool RouletteController::IsRouletteEnabled() const {
    const auto settings = ResourceManager::GetRouletteSettings();
    return settings &&
           Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level() >= settings->minMatch3Level;
}

// An id that isn't known opens nothing.
void RouletteController::ShowRouletteWindow(const std::string& rouletteId) const {
    if (const Shared<Roulette> roulette = GetRouletteById(rouletteId))
        Windows()->GetWindow(UIConstants::DIALOG_ROULETTE_REWARD)->OpenInQueue({}, {roulette});
}

// ---- Spins

void RouletteController::NotifyIconUpdated() {
    HudCounters::Show(UIEventType::AvailableRoulettesUpdated, GetAvailableSpins());
}

void RouletteController::AddFreeSpin(const std::string& rouletteId, RewardSourceType source) {
    SavedSpins().AddFreeSpin(rouletteId, source);
    NotifyIconUpdated();
}

int RouletteController::GetAvailableSpins() { return SavedSpins().GetFreeSpinsCount(); }

// Gifts come one at a time: none while a spin is still unused. With giftSpins at 3, one is to be
// had after 0, 1 or 2 used spins, and none after the third.
bool RouletteController::IsGiftAvailable(const Roulette& roulette) {
    return !SavedSpins().IsFreeSpin(roulette.id) && SavedSpins().SpinsUsed(roulette.id) < roulette.giftSpins;
}

bool RouletteController::GetGiftSpin(const Roulette& roulette) {
    if (!IsGiftAvailable(roulette)) return false;
    AddFreeSpin(roulette.id, RewardSourceType::Default);
    return true;
}

static std::string rouletteCheat;

void RouletteController::SetCheatCode(std::string code) { rouletteCheat = std::move(code); }

// The code must not be empty, as its first letter is read at once; DrawSector sees to that.
static bool PassesCheat(const RouletteSectorData& sector) {
    const char kind = rouletteCheat.front();
    int number = -1;
    engine::ParseValue(engine::TypeOf<int>(), &number, std::string_view(rouletteCheat).substr(1));
    if (kind == 's') return sector.index == number;
    if (kind == 'i') {
        const auto items = ResourceManager::GetRouletteItemsCollections();
        const Ref<RouletteItem> wanted = items && number >= 0 ? items->GetItemByIndex(size_t(number)) : nullptr;
        return wanted && std::ranges::count(sector.items, wanted) > 0;
    }
    return std::ranges::any_of(sector.rewardsData, [kind](const RewardData& reward) {
        const std::string name = ToString(reward.type);
        // Compares only the beginning of the type's name, so one letter covers all types that
        // begin alike. Any letter not named before counts as endless energy.
        return name.starts_with(kind == 'c' ? "Coins" : kind == 'b' ? "Booster" : kind == 'k' ? "Keys" : "UnlimEnergy");
    });
}

// Among those that can be won; the cheat counts only where it leaves any.
static const RouletteSectorData* DrawSector(const Roulette& roulette) {
    if (roulette.sectorsSets.empty()) return nullptr;
    // Each spin used moves on to the next set, and the last one serves for all later turns: with
    // three sets, the sixth spin still draws from the third.
    const size_t turn = size_t(std::max(SavedSpins().SpinsUsed(roulette.id), 0));
    const auto& sectors = roulette.sectorsSets[std::min(turn, roulette.sectorsSets.size() - 1)]->sectors;
    // The first pass heeds the cheat, if there is one. The second takes every sector, for when the
    // cheat leaves no weight at all.
    for (const bool withCheat : {!rouletteCheat.empty(), false}) {
        int sum = 0;
        std::vector<int> ends;
        for (const RouletteSectorData& sector : sectors)
            ends.push_back(sum += !withCheat || PassesCheat(sector) ? sector.GetActualWeight() : 0);
        // Weights of 5, 0 and 3 give the ends 5, 5 and 8. A draw of 4 finds the first sector and a
        // draw of 5 the third, so one without weight is never hit. The draw has to stay below the
        // sum, or the index would run past the sectors.
        if (sum > 0) return &sectors[size_t(std::ranges::upper_bound(ends, RandFuncs::RndRange(sum)) - ends.begin())];
    }
    return nullptr;
}

const RouletteSectorData* RouletteController::Spin(const Roulette& roulette) {
    if (!SavedSpins().IsFreeSpin(roulette.id)) return nullptr;
    // Drawn before anything is spent, so that a wheel with nothing to win costs no spin.
    const RouletteSectorData* won = DrawSector(roulette);
    if (!won) return nullptr;
    {
        // Holds the spending and the rewards together. The block ends before SaveAll, so the hold
        // is released by then.
        const Hold together = Save()->SaveTogether();
        RewardSourceType source;
        SavedSpins().UseSpin(roulette.id, source);
        won->Rewards().ReceiveAllRewards(roulette.id, RewardSourceType::Default);
    }
    Save()->SaveAll(false);
    NotifyIconUpdated();
    return won;
}
