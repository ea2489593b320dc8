/*
 * Runs the window before a level and the short panel that shows its goals. The level window lists
 * the goals, prepares the level and dresses itself by complexity; Play waits a frame, closes it
 * and starts the match. The goal panel is closed by a timer or sooner by a tap, and tells the HUD
 * when it goes. Both lists of goals are built by ListTasks.
 */
#include "match3/windows/level_dialog.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/progress_panel.h"
#include "match3/levels/collecting_progress_data.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/type_manager.h"
#include "match3/windows/booster_dialogs.h"
#include "ui/loading/blackout_screen.h"

static void ListTasks(const OrderedMap<int, int>& tasks, const UICollectTaskInfo& like, SceneObject& container) {
    std::vector<Match3Engine::CollectingProgressData> goals;
    // Play hasn't begun, so there is only an id and a need to fill in.
    for (const auto& [id, count] : tasks) goals.push_back({.id = id, .need = count});
    UICollectTaskInfo::List(like, container, goals, &Match3Engine::CollectingProgressData::collected);
}

void Match3LevelDialog::Describe(ClassInfo<Match3LevelDialog>& c) {
    c.Base<ComplexityDialog>();
    FIELDS(c, buyBoostersPanel, titleTextElement, levelTasksContainer, levelTaskTemplate, orvina, orvinasPlace);
    METHODS(c, StartLevel);
}

void Match3LevelDialog::OnOpen(const Params&) {
    UIBlackoutScreen::PassOver();
    LevelLoadController& levels = *LevelLoadController::Instance();
    const int level = Game()->CurrentMatch3Getter()->GetMatch3Level();
    // The level's other settings are read with them.
    ListTasks(levels.GetLevelTasks(level), *levelTaskTemplate, *levelTasksContainer);
    levels.Prepare();

    // Goes by the current level's balance, so it has to come after the tasks are read and the
    // level is prepared.
    const Complexity complexity = Reskin();
    orvina->SetActive(complexity != Complexity::Normal);
    orvinasPlace->SetActive(complexity == Complexity::Normal);
    Game()->CurrentMatch3Getter()->InitView(nullptr, *titleTextElement, level);
    if (complexity == Complexity::Middle || complexity == Complexity::Hard) {
        // Middle gives the key TasksForLevelWindow.ComplexityTitle1Fmt, Hard the one with 2. The
        // text replaces the title that InitView has just set, so this must stay after it.
        const std::string key = engine::Format("TasksForLevelWindow.ComplexityTitle{0}Fmt", int(complexity));
        titleTextElement->SetText(engine::Format(Language::Get(key, "Common"), level));
    }
    if (buyBoostersPanel) buyBoostersPanel->UpdateBoosters();
}

void Match3LevelDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::BoostersUpdated && buyBoostersPanel) buyBoostersPanel->UpdateBoosters();
}

void Match3LevelDialog::StartLevel() {
    if (!IsOpened()) return;
    UIBlackoutScreen::PassOver();
    StartRoutine(LayOutBoard());
}

// A copy of the screen and a new board are too much for one frame.
Routine Match3LevelDialog::LayOutBoard() {
    co_await NextFrame();
    // The window may have been closed during that frame, for one by the routine of a second tap;
    // the board must not be started again then.
    if (!IsOpened()) co_return;
    Close();
    LevelLoadController::Instance()->StartMatch3Game();
}

void Match3LevelDialog::OnBoosterButtonClick(BoosterType type, bool buy) {
    buyBoostersPanel->OnBoosterButtonClick(type, buy);
}

// Null if the layout has no booster row, as well as when the row lacks this type.
Ref<UIBoosterElement> Match3LevelDialog::GetBoosterElement(BoosterType type) const {
    return buyBoostersPanel ? buyBoostersPanel->GetBoosterElementByType(type) : nullptr;
}

// ---- What Maud needs

void TaskPanelDialog::Describe(ClassInfo<TaskPanelDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, LevelTasks, TaskInfoTemplate);
}

void TaskPanelDialog::OnOpen(const Params& param) {
    ListTasks(param.Or<OrderedMap<int, int>>(0, {}), *TaskInfoTemplate, *LevelTasks);
    AudioManager::Instance()->PlayDefaultUISound(AudioClipType::GirlHey);
    StartRoutine(CloseSoon());
}

Routine TaskPanelDialog::CloseSoon() {
    co_await Seconds(2);
    Close();
}

void TaskPanelDialog::Close() {
    // A tap and the timer may both come here; the later one finds the panel closed, so the HUD
    // isn't told twice.
    if (!IsOpened()) return;
    // Ends the timer after a tap, or it could close the panel too soon when it is opened again.
    StopRoutines();
    BaseDialog::Close();
    if (const auto hud = HUDController::Current()) hud->OnTaskPanelClosed();
}
