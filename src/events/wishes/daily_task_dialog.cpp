/*
 * Runs the board of daily tasks and the notes on it, one for each complexity. Opening the board
 * fills the notes at once from the event's active tasks; later the event reports tasks that end or
 * arrive, and Replace lets the old sheet fall before the new one is pinned. A note shares three
 * things between its methods: the task it shows, the one to come next, and the routine that
 * changes them, during which clicks on play and skip are ignored. The buttons ask the parent event
 * item to swap a task.
 */
#include "events/wishes/daily_task_dialog.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/flights/flight_space.h"
#include "economy/gifts.h"
#include "economy/products/products_pack.h"
#include "economy/windows/animated_item_reward_dialog.h"
#include "engine/animation/tweens.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "events/special_events/windows/ui_animated_item.h"
#include "events/wishes/daily_task_event_item.h"
#include "events/wishes/daily_task_resources.h"
#include "events/wishes/level_logics.h"
#include "hidden_object/data/ho_configuration.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/entry/unlock_ho_logic.h"
#include "shop/offers/ads_offer_controller.h"
#include "social/settings/service_dialogs.h"
#include "ui/hud/hud_manager.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace DailyTasks {

// ---- A note

void UIDailySubTaskItem::Describe(ClassInfo<UIDailySubTaskItem>& c) {
    c.Base<Component>();
    FIELDS(c, hasTaksBlock_R, waitTaksBlock_R, face, taskDescriptionText, taskTimerText, waitTimerText, thanksText);
    FIELDS(c, progressBar, playButton, playLook, takeLook, taskSkipButton, taskSkipButtonInnactive, waitSkipButton);
    FIELDS(c, waitSkipButtonInnactive, gift, rewardBoxIdleAnimationName);
    METHODS(c, PlayButtonClick, SkipButtonClick, ShowRewardTooltip);
}

// Answers how long the tween takes, so that the caller can wait for it. Without tweens that is 0
// and the sheet changes at once.
static float PlaySheet(const SceneObject& sheet, const char* id) {
    const Ref<engine::Tweens> tweens = sheet.Get<engine::Tweens>();
    if (!tweens) return 0;
    tweens->Restart(id);
    return tweens->Duration(id);
}

void UIDailySubTaskItem::SetTask(const Shared<DailyTaskSubEventItem>& value) {
    // A change still under way would otherwise wake up later and pin its own task over this one.
    changing.Stop();
    task = value;
    next = nullptr;
    Object().SetActive(bool(task));
    if (!task) return;
    UpdateElements();
    // Restarted and then completed in the same breath, the tween leaves the sheet at its end
    // position, even if it had fallen before.
    PlaySheet(*Sheet(), "pinned");
    if (const Ref<engine::Tweens> tweens = Sheet()->Get<engine::Tweens>()) tweens->Complete("pinned");
}

void UIDailySubTaskItem::Replace(const Shared<DailyTaskSubEventItem>& value) {
    if (!IsActive()) return SetTask(value);
    // Only the latest request counts. If the end of a task is followed by a new one while the
    // sheet falls, the routine that is already running pins the new one.
    next = value;
    if (!changing.IsRunning()) changing = StartRoutine(ChangeSheet());
}

Routine UIDailySubTaskItem::ChangeSheet() {
    // Goes by what is on view and not by the task, whose reward may have been taken since the
    // sheet was put up.
    const Ref<SceneObject> sheet = waitTaksBlock_R->IsActiveSelf() ? waitTaksBlock_R : hasTaksBlock_R;
    FlightSpace::Sound("paper_falls");
    co_await Seconds(PlaySheet(*sheet, "falls"));
    // Read only after the fall, to catch a task that came in meanwhile. Nothing is awaited from
    // here on, so no request can slip in unseen before the routine ends.
    const Shared<DailyTaskSubEventItem> pinned = next;
    if (!pinned) {
        // The note's own object stays active, so that a later Replace still plays the change and
        // does not fall back to SetTask.
        hasTaksBlock_R->SetActive(false);
        waitTaksBlock_R->SetActive(false);
        co_return;
    }
    task = pinned;
    UpdateElements();
    FlightSpace::Sound("paper_pinned");
    PlaySheet(*Sheet(), "pinned");
}

void UIDailySubTaskItem::UpdateElements() {
    const bool isToBeTaken = task->IsToBeTaken();
    // A rewarded task keeps its place on the board as a waiting sheet until its time is over; a
    // task that is running or ready uses the other sheet.
    hasTaksBlock_R->SetActive(!task->rewarded);
    waitTaksBlock_R->SetActive(task->rewarded);
    face->SetSprite(engine::AssetStore::Get<engine::Sprite>("events", "face_" + task->neighbour));
    taskDescriptionText->SetText(task->Localization());
    thanksText->SetText(Language::Get("Thanks." + task->neighbour, "Daily"));
    progressBar->SetData(float(task->maxProgress), float(task->ClampedProgress()), 0, false);
    playLook->SetActive(!isToBeTaken);
    takeLook->SetActive(isToBeTaken);
    gift->Object().SetActive(true);
    if (isToBeTaken) gift->PlayAnimation(rewardBoxIdleAnimationName);

    const Ref<DailyTaskDialog> board = GetInParents<DailyTaskDialog>();
    // A note outside a board counts as no lesson. During one, all four skip buttons are hidden.
    const bool isLesson = board && !board->CanSkip();
    const bool canSkip = task->ParentEventItem->CanSkipTask(task->complexity);
    // Of each pair at most one is on. The inactive one is more than a look: SkipButtonClick hangs
    // its explanation on it.
    taskSkipButton->SetActive(canSkip && !isToBeTaken && !isLesson);
    taskSkipButtonInnactive->SetActive(!canSkip && !isToBeTaken && !isLesson);
    waitSkipButton->SetActive(canSkip && !isLesson);
    waitSkipButtonInnactive->SetActive(!canSkip && !isLesson);
    UpdateUiTimers();
}

void UIDailySubTaskItem::UpdateUiTimers() {
    if (!task) return;
    // A task may be past its end for a moment, and is then shown with 0 left.
    const std::string left = DateTimeUtils::GetFormattedString(std::max(task->GetSecondsLeft(), 0));
    if (task->rewarded)
        waitTimerText->SetText(left);
    else
        taskTimerText->SetText(task->IsToBeTaken() ? Language::Get("Wishes.Ready", "Daily")
                                                   : engine::Format(Language::Get("Wishes.TimeLeft", "Daily"), left));
}

// ---- Its buttons

// A wish for a kind of search leads to a room that has it next, or else can have it.
static std::optional<int> RoomWith(HOModeType mode) {
    // First choice is a room that already has this mode saved for its present attempt. A mode
    // saved for another attempt does not count.
    const auto rooms = HOEnter().UnlockHoLogic->GetUnlockedHOList(false);
    for (const Shared<HOEnterData>& room : rooms)
        if (const auto& next = room->hoSelectorSaveData;
            next && next->savedAttempt == room->attempt && next->hoMode == int(mode))
            return room->id;
    // Otherwise the first room whose rules give the mode a chance above zero gets it written in as
    // its next one. As the present attempt is stored with it, the first loop finds the same room
    // on the next call.
    for (const Shared<HOEnterData>& room : rooms) {
        const auto* step = DefaultProvider::StandardRules().GetConfiguration(room->id, room->starsEarned);
        if (!step || std::ranges::none_of(step->modeProbabilities,
                                          [mode](const auto& one) { return one.ModeType == mode && one.Chance > 0; }))
            continue;
        CreateIfMissing(room->hoSelectorSaveData);
        room->hoSelectorSaveData->hoMode = int(mode);
        room->hoSelectorSaveData->savedAttempt = room->attempt;
        return room->id;
    }
    // The entry window is then opened without a particular room.
    return {};
}

void UIDailySubTaskItem::PlayButtonClick() {
    if (!task || changing.IsRunning()) return;
    if (task->IsToBeTaken()) return OpenPresent();
    if (task->rewarded || task->IsExpired()) return;
    GetInParents<DailyTaskDialog>()->Close();
    if (task->taskType == DailyTaskType::COMPLETE_QUESTS) return Windows()->HUDManager->OpenJournal();
    // A card for energy is read in the garden; the other cards turn up in rooms.
    const Shared<AdsOfferController> cards = Game()->AdsOfferController();
    if (task->taskType == DailyTaskType::WATCH_ADS_COUNT && cards && cards->IsAvailable(AdLocation::BankEnergy))
        return cards->ShowOffer(AdLocation::BankEnergy, false, true, {});
    // Tasks that have no such part, or whose part names no mode, do not ask for a room either.
    const Ref<DailyTaskCompleteModeHOTaskLogic> kind = task->GetPart<DailyTaskCompleteModeHOTaskLogic>();
    Game()->HOSelectorController()->ShowHOEnterWindow(kind && kind->Mode() ? RoomWith(*kind->Mode()) : std::nullopt);
}

void UIDailySubTaskItem::SkipButtonClick() {
    if (!task || changing.IsRunning() || task->IsExpired()) return;
    if (!task->ParentEventItem->CanSkipTask(task->complexity))
        return TextTooltipDialog::Explain(task->rewarded ? *waitSkipButtonInnactive : *taskSkipButtonInnactive,
                                          "Wishes.Swap.Later", "Daily");
    // With nothing to lose, the swap needs no question. A task at 3 of 5 goes on to the dialog,
    // which names both numbers.
    if (task->rewarded || task->ClampedProgress() == 0) return task->ParentEventItem->SkipTask(*task);
    const auto text = [](const char* key) { return Language::Get(std::string("Wishes.Swap") + key, "Daily"); };
    // The answer can come after the note has moved on to another task or the time has run out, so
    // the task that was asked about is remembered and compared.
    const PopupCallback swap(this, [this, begun = task](const PopupCallbackParameters& answer) {
        if (answer.CallbackType == PopupCallbackType::Accepted && task == begun && !task->IsExpired())
            task->ParentEventItem->SkipTask(*task);
    });
    Windows()
        ->GetWindow<ServiceDialog>("ServiceDialog")
        ->OpenServiceDialog(swap, text(""), text(".Yes"), text(".No"),
                            engine::Format(text(".Text"), task->ClampedProgress(), task->maxProgress));
}

void UIDailySubTaskItem::ShowRewardTooltip() {
    Windows()
        ->GetWindow(UIConstants::DIALOG_DETAIL_REWARD)
        ->Open({}, {task->Thanks(), gift->Get<engine::RectTransform>()});
}

void UIDailySubTaskItem::OpenPresent() {
    const Ref<BaseDialog> window =
        Gifts::Present(task->TakeReward(), {.window = UIConstants::DIALOG_DAILY_TASK_REWARD,
                                            .data = MakeShared<AnimatedItemRewardDialogData>(*gift)});
    // The task is held by the closure, since the note may show another by the time the window
    // closes. Replacing a task by itself makes UpdateElements choose the sheet again, now by its
    // reward state. That is left out if TimeEnded has brought in another task or this one is no
    // longer started.
    window->OnDialogCompletelyClose.Add(this, [this, taken = task] {
        taken->ParentEventItem->NotifyUI();
        taken->TimeEnded(); // a wish whose time is over makes room now
        if (task == taken && taken->Started()) Replace(taken);
    });
}

// ---- The board

void DailyTaskDialog::Describe(ClassInfo<DailyTaskDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, subTaskRoot);
    METHODS(c, InfoButtonClick);
}

void DailyTaskDialog::OnCreated() {
    SpecialEventDialog::OnCreated();
    withoutSkipping.onChanged.Add(this, [this](bool) {
        // Notes without a task are passed over, because UpdateElements reads the task unchecked.
        for (const Ref<UIDailySubTaskItem>& note : subTasks)
            if (note->Task()) note->UpdateElements();
    });
}

void DailyTaskDialog::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    eventItem = m_SpecialEvent.As<DailyTaskEventItem>();
    if (!eventItem) return;
    eventItem->OnSubTaskEnd.Add(this, &DailyTaskDialog::OnSubTaskEnd);
    eventItem->OnSubTaskAdd.Add(this, &DailyTaskDialog::OnSubTaskAdd);
    // Notes are kept from one opening to the next, so those whose complexity has no task now must
    // be emptied and hidden first.
    for (const Ref<UIDailySubTaskItem>& note : subTasks) note->SetTask({});
    for (const Shared<DailyTaskSubEventItem>& task : eventItem->RuntimeActiveTasks) {
        const Ref<UIDailySubTaskItem> note = NoteFor(*task);
        note->SetTask(task);
        // Puts the notes in the order of the active tasks, whatever order they were made in.
        note->Object().SetLastSibling();
    }
    eventItem->OnBoardSeen();
    Object().GetOrAdd<UIUpdater>()->StartUpdater({this,
                                                  [this] {
                                                      for (const auto& note : subTasks) note->UpdateUiTimers();
                                                  }},
                                                 1);
}

Ref<UIDailySubTaskItem> DailyTaskDialog::NoteFor(const DailyTaskSubEventItem& task) {
    // Complexity is the key of a note, so the event should have no more than one active task of
    // each; a second one would take over the note of the first. A missing note is made once and
    // then reused.
    for (const Ref<UIDailySubTaskItem>& note : subTasks)
        if (note->complexity == task.complexity) return note;
    const Ref<engine::Layout> sheet = eventItem->uiDailyTaskResources->GetDefaultSubTaskUI(task.complexity);
    const Ref<UIDailySubTaskItem> note = sheet->Make(subTaskRoot.Get())->Get<UIDailySubTaskItem>();
    note->complexity = task.complexity;
    return subTasks.emplace_back(note);
}

void DailyTaskDialog::OnSubTaskEnd(Shared<DailyTaskSubEventItem> task) {
    // While the board is closed nothing has to be done, as OnOpen reads the active tasks anew.
    if (IsOpened()) NoteFor(*task)->Replace({});
}

void DailyTaskDialog::OnSubTaskAdd(Shared<DailyTaskSubEventItem> task) {
    if (!IsOpened()) return;
    NoteFor(*task)->Replace(task);
    // The new task arrived before the player's eyes, so it is reported as seen just as on opening.
    eventItem->OnBoardSeen();
}

void DailyTaskDialog::InfoButtonClick() { Windows()->GetWindow(UIConstants::DIALOG_DAILY_TASK_INFO)->Open(); }

} // namespace DailyTasks
