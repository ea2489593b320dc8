/*
 * Lets testers change the speed, finish or switch levels, take boosters and place power-ups during
 * a game. A level switch writes the number to the progress of the row being played, ends the
 * session and then loads and shows the level. The power-up cheats share PutForTester, which
 * prefers the selected slot, otherwise takes a random one that fits, and gives null when there is
 * none.
 */
#include "match3/hud/cheats_logic.h"

#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/format.h"
#include "engine/ui/input_field.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "events/fair/m3_tournament_settings.h"
#include "events/special_events/parts/match3_parts.h"
#include "events/special_events/parts/reward_parts.h"
#include "events/special_events/special_events_controller.h"
#include "match3/board/field_assistant.h"
#include "match3/input/booster_visitors.h"
#include "match3/input/control_assistant.h"
#include "match3/input/default_handler_visitor.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/field_camera.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/session/session_assistant.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/match3/match3_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

void CheatsLogic::Describe(ClassInfo<CheatsLogic>& c) {
    c.Base<Component>();
    FIELDS(c, devPanel, speedSlider, speedText, inpLevel, m3Creator);
    METHODS(c, OnGameSpeedChanged, ForceFinishlevel, ChangeLevel, ChangeLevelType, PutBomb, PutRocket, TakeBroom,
            TakeFreeSwap, CheatGenerateRainbow, OpenM3Creator, CloseM3Creator);
}

void CheatsLogic::OnStarted() {
    if (!ResourceManager::GetGeneralSettings()->IsCheatMode()) return Object().Destroy();
    devPanel->SetActive(false);
    // The clock's scale outlives this panel, so the slider takes it over instead of starting from
    // a value of its own.
    speedSlider->SetValue(float(Clock::Scale()));
}

void CheatsLogic::OnGameSpeedChanged(float value) {
    Clock::SetScale(value);
    speedText->SetText(engine::Format("{0:0.0}", value));
}

void CheatsLogic::ForceFinishlevel() { Match3Engine::Logic()->Finish(true); }

void CheatsLogic::TakeBroom() {
    Match3Engine::Control()->SetVisitor(Match3Engine::HammerHandlerVisitor::GetInstance());
}
void CheatsLogic::TakeFreeSwap() {
    Match3Engine::Control()->SetVisitor(Match3Engine::SwapBoosterHandlerVisitor::GetInstance());
}

void CheatsLogic::ChangeLevelType(Match3Type type) { LevelLoadController::SetMatch3Type(type); }

void CheatsLogic::ChangeLevel() {
    int level = 0;
    // Text that isn't a number, or a session that can't finish yet, ends the attempt before
    // anything is saved.
    if (!engine::ParseValue(engine::TypeOf<int>(), &level, inpLevel->GetText()) ||
        !Match3Engine::Session()->CanIFinish())
        return;
    const Match3Type type = LevelLoadController::GetMatch3Type();
    // The clamped number is also the one loaded below: with a limit of 100, 0 becomes 1 and 500
    // becomes 100. The setters of the other rows check the number themselves and may refuse it.
    if (type == Match3Type::Default)
        SetDefLevel(level = std::clamp(level, 1, ResourceManager::GetGameSettings()->playableLevelsLimit));
    // Both setters write only once their checks have passed, so a refusal leaves the save and the
    // running session as they were.
    if ((type == Match3Type::Infinity && !SetInfLevel(level)) || (type == Match3Type::Event && !SetEventLevel(level)))
        return;
    Match3Engine::Session()->EndSession();
    LevelLoadController::Instance()->LoadLevel(level);
    LevelLoadController::Instance()->ShowLevel();
}

bool CheatsLogic::SetDefLevel(int lev) {
    Save()->Progress()->match3Level = lev;
    return true;
}

bool CheatsLogic::SetInfLevel(int lev) {
    const auto settings =
        AssetBundlesLoader::Instance()->GetBundleAssetByName<M3TournamentSettings>("settings", "M3TournamentsLevels");
    // Only numbers listed in the tournament settings are taken; missing settings refuse them all.
    if (!settings || std::ranges::count(settings->GetAllLevels(), lev) == 0) return false;
    Save()->Progress()->infM3Level = lev;
    return true;
}

bool CheatsLogic::SetEventLevel(int lev) {
    for (const Shared<SpecialEventItem>& event : Game()->SpecialEvents()->events) {
        const auto rewards = event->GetPart<RewardPart>();
        const auto levels = event->GetPart<LevelEventPart>();
        if (!rewards || !levels) continue;
        // The first event with both parts decides, even if a later one has enough levels.
        if (lev > rewards->GetLastEventLevel()) return false;
        // Stored as one less than the level to be played: 5 stores 4.
        rewards->lastLevelGift = lev - 1;
        Save()->SavesData()->match3Block->SaveMatch3Data(levels->match3Data.type, levels->match3Data.promoType, lev);
        LevelLoadController::CurrentLevel = lev;
        LevelLoadController::PromoType = levels->match3Data.promoType;
        return true;
    }
    return false;
}

namespace Match3Engine {

// Places a chip for a test. `fits` is the LevelLogic condition a slot has to meet, and `anywhere`
// leaves the selection out. A selected slot that fails the condition is passed over for a random
// one.
static Ref<Chip> PutForTester(const std::string& kind, bool (LevelLogic::*fits)(const Slot&) const, bool anywhere) {
    const SlotCondition condition = [fits](Slot& slot) { return (Logic().Get()->*fits)(slot); };
    const auto handler = Control()->GetCurrentVisitor<DefaultHandlerVisitor>();
    Ref<Slot> slot = handler && !anywhere ? handler->GetSelectedSlot() : nullptr;
    // The handler is deactivated before the chip in its selected slot is replaced.
    if (slot && condition(*slot))
        handler->OnDeactivate();
    else
        slot = Board()->GetRandomSlot(condition);
    return slot ? Board()->ReplaceChip(*slot, kind) : nullptr;
}

} // namespace Match3Engine

Ref<Match3Engine::Chip> CheatsLogic::CheatGenerateBomb(int bombPower, bool forceRandom) {
    using namespace Match3Engine;
    return PutForTester(Constants::BOMB + std::to_string(bombPower), &LevelLogic::RandomSlotForBombCondition,
                        forceRandom);
}

Ref<Match3Engine::Chip> CheatsLogic::CheatGenerateBombRocket(int power, bool forceRandom) {
    using namespace Match3Engine;
    const auto rocket =
        PutForTester(Constants::BOMB_ROCKET, &LevelLogic::RandomSlotForBombCondition, forceRandom).As<BombRocket>();
    // Null when no slot was found, hence the test before the power is set.
    if (rocket) rocket->Initialize(power);
    return rocket;
}

Ref<Match3Engine::Chip> CheatsLogic::CheatGenerateRainbow() {
    using namespace Match3Engine;
    return PutForTester(Constants::RAINBOW, &LevelLogic::RandomSlotForRainbowCondition, false);
}

// The creator and the board's slots take turns: showing one hides the other. Without a creator the
// slots stay as they are.
void CheatsLogic::ShowCreator(bool shown) {
    if (!m3Creator) return;
    m3Creator->SetActive(shown);
    Match3Engine::Board()->slotFolder->SetActive(!shown);
}
