/*
 * Moves a player along a line of levels and grants the presents on the way. IncreaseProgress
 * raises the level and uses the present lying exactly there, while the stage methods work out
 * which present comes next. PrewiousLevel trails CurrentLevel so that windows can show what was
 * gained. When the time is over, the end cutscene part either says goodbye or completes quietly,
 * and EndEvent clears the levels only after deciding whether a goodbye is due.
 */
#include "events/sunflower/line_event.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/rewards.h"
#include "economy/products/product_sources.h"
#include "events/fair/tournament_type.h"
#include "events/special_events/event_record.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

void LineEventItem::Describe(ClassInfo<LineEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, popupStartName, popupInfoName, reward);
}

// ---- The line

void LineEventItem::IncreaseProgress() {
    // Raised first, so that the present looked up is the one at the level just reached.
    ++CurrentLevel;
    const Ref<Products::ProductsPackWithLevel> present = GetCurrentLevelRewardPack();
    if (!present) return;
    present->Use();
    AnalyticsUtils::TrackRewards(present->Products(), {id, [this](DTOReward& record) {
                                                           // Counts the presents reached, from 1. With presents
                                                           // at 3, 6 and 10, level 3 has index 1 as its next
                                                           // and gives 1. At level 10 the index stays at 2, the
                                                           // last, so IsMaxLevel adds the missing one and gives
                                                           // 3.
                                                           record.stageNumber = GetCurrentStageIndex() + IsMaxLevel();
                                                       }});
}

Ref<Products::ProductsPackWithLevel> LineEventItem::GetRewardsWithLevel(int level) const {
    // Only an exact level matches: with presents at 3 and 6, level 4 has none.
    for (const auto& present : reward)
        if (present->level == level) return present;
    return {};
}

std::vector<int> LineEventItem::GetAllStageValues() const {
    std::vector<int> levels;
    for (const auto& present : reward) levels.push_back(present->level);
    return levels;
}

int LineEventItem::GetCurrentStageIndex() const {
    const auto next =
        std::ranges::find_if(reward, [this](const auto& present) { return present->level > CurrentLevel; });
    // Past the last present the search finds nothing, and the index stays on the last one. The
    // line needs at least one present, as an empty list has no last element to fall back on.
    return int(std::min(next, reward.end() - 1) - reward.begin());
}

std::pair<int, int> LineEventItem::GetCurrentStage() const {
    const auto stage = size_t(GetCurrentStageIndex());
    // With presents at 3, 6 and 10, level 0 gives {0, 3}, level 4 gives {3, 6} and level 10 gives
    // {6, 10}.
    return {stage == 0 ? 0 : reward[stage - 1]->level, reward[stage]->level};
}

// ---- Its life

void LineEventItem::Keep(EventRecord& record) {
    SpecialEventItem::Keep(record);
    record.Progress(CurrentLevel);
    // Older lines were longer: whoever hasn't seen the end yet wasn't there.
    const auto ending = GetPart<LineEventEndCutscenePart>();
    record.Goal(CurrentLevel, MaxLevel(), ending && !ending->IsCutSceneViewed ? INT_MAX : MaxLevel());
}

void LineEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    // Presents already passed keep their products; only those still ahead are replaced.
    for (const Shared<Products::ProductsPackWithLevel>& present : reward)
        if (present->level > CurrentLevel) present->products = Products::PayForPlenty(present->products);
    // Levels made in earlier sessions don't count as a fresh gain in the progress windows.
    PrewiousLevel = CurrentLevel;
    CanShowProgressDialog = !IsMaxLevel();
    // Who has come to the end from room to room, without a look at its window, isn't shown any more how it begins.
    const Ref<InitialCutscenePart> opening = GetPart<InitialCutscenePart>();
    if (opening && CurrentLevel > 0 && IsMaxLevel()) opening->OnComplete();
}

// Who got to the end has seen its last scene by now, and to who never began there is nothing to say.
void LineEventItem::EndEvent() {
    const auto ending = GetPart<LineEventEndCutscenePart>();
    // Must be worked out before the levels are cleared: with CurrentLevel at 0 it would always be
    // false.
    const bool saysGoodbye = ending && !ending->questIdBeforeEnd.empty() && CurrentLevel > 0 && !IsMaxLevel();
    CurrentLevel = PrewiousLevel = 0;
    SpecialEventItem::EndEvent();
    if (!saysGoodbye) SaidGoodbye();
}

void LineEventItem::ResetEvent() {
    CurrentLevel = PrewiousLevel = 0;
    SpecialEventItem::ResetEvent();
}

// ---- Its windows

void LineEventItem::TryShowPopup() {
    const Ref<InitialCutscenePart> opening = GetPart<InitialCutscenePart>();
    // Without a start window or an opening scene, or once that scene was viewed, the usual popup
    // is shown.
    if (popupStartName.empty() || !opening || opening->IsViewed) return SpecialEventItem::TryShowPopup();
    Windows()
        ->GetWindow(popupStartName)
        ->OpenInQueue({opening.Get(), [opening = opening.Get()](PopupCallbackParameters) { opening->OnComplete(); }},
                      {Ref<SpecialEventItem>(this), true});
}

void LineEventItem::ShowNotJoinedPopup(PopupCallback onClose, bool openedFromDialogIcon) {
    Windows()->GetWindow(popupName)->Open(std::move(onClose),
                                          {Ref<SpecialEventItem>(this), true, openedFromDialogIcon});
}

void LineEventItem::ShowInfoPopup() { Windows()->GetWindow(popupInfoName)->Open({}, {Ref<SpecialEventItem>(this)}); }

// ---- Its parts

void LineEventEndCutscenePart::Describe(ClassInfo<LineEventEndCutscenePart>& c) {
    c.Base<EndCutscenePart>();
    FIELDS(c, questIdBeforeEnd);
}

void LineEventEndCutscenePart::GameEventInvoke() {
    const Ref<LineEventItem> line = EventItem.As<LineEventItem>();
    // A line at its end doesn't count as leaving, whatever its phase, so its cutscene below can
    // still play.
    const bool leaves = line->Phase() == EventPhase::Leaves && !line->IsMaxLevel();
    // The goodbye waits until the event is no longer started. With no goodbye text, or while the
    // event is still started, the part completes without a scene.
    if (leaves && !line->Started() && !questIdBeforeEnd.empty())
        SayGoodbye();
    else if (leaves)
        OnComplete();
    if (!IsCutSceneViewed && line->IsMaxLevel()) PlayCutScene();
}

void LineEventEndCutscenePart::SayGoodbye() {
    // This may be reached again while the dialog is open, and a second call then does nothing. The
    // flag falls only when the dialog reports back, just before the part completes and the game is
    // saved.
    if (std::exchange(isSayingGoodbye, true)) return;
    OpenCutSceneDialog(questIdBeforeEnd, {this, [this] {
                                              isSayingGoodbye = false;
                                              OnComplete();
                                              Save()->SaveAll(false);
                                          }});
}

void RadiduLineEventAnalyticsPart::StartEvent() {
    auto record = AnalyticsUtils::GetEventAvailableData(EventItem->Order(), M3TournamentType::Day);
    record.name = EventItem->id;
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::EventAvailable, record);
}
