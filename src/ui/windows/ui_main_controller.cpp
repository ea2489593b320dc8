/*
 * Keeps one window per id, makes it from an asset on request and decides when queued windows may
 * open. A request goes from the id through its event replacement to a source, whose clone is
 * registered in windows. A window that asks to open joins queue, and a removal from active lets
 * the next one in once a single window is left there. Opening, closing and notifying run the
 * windows' own code, which may come back into this class, so the loops over windows work on
 * copies. Entering a hidden-object scene sets the queue aside, and leaving it brings the entries
 * back.
 */
#include "ui/windows/ui_main_controller.h"

#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "engine/assets/pictures.h"
#include "engine/draw/drawing.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "engine/ui/canvas.h"
#include "engine/ui/plain_window.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "location/passers/passers_controller.h"
#include "story/dialogues/character_dialog.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/widgets/fps_counter.h"
#include "ui/windows/dialog_references.h"
#include "ui/windows/escape_button.h"

void UIMainController::Describe(ClassInfo<UIMainController>& c) {
    c.Base<Component>();
    FIELDS(c, preloadedWindows, windowsRoot, sortedWindowsRoot, preloadedWindowsRoot, FPScounter);
}

// Preloaded windows are cloned here under their own root and registered by the id that the clone
// carries, so later requests find them without a search in the assets. An empty reference, or one
// without a source, is skipped.
void UIMainController::Init() {
    Object().KeepAcrossScenes();
    HudRoom::isWanted = [this] { return !queue.empty(); };
    ProcessEscapeButton = MakeShared<EscapeButtonProcessor::DefaultProcessEscapeButton>();
    for (const Ref<ReferenceDialog>& reference : preloadedWindows)
        if (const BaseDialog* source = reference ? reference->GetSource() : nullptr)
            AddWindow(Clone(*source, preloadedWindowsRoot.Get()));
}

void UIMainController::OnStarted() {
    if (const auto& scenes = SceneLoader::Instance())
        scenes->OnSceneChanged.Add(this, &UIMainController::OnSceneChanged);
}

// Who taps a button wants to see what it does at once, not when he has closed the window. These are the taps of this
// frame: where, and what was queued for it.
static std::vector<std::pair<Ref<BaseDialog>, Ref<BaseDialog>>> tapped;

// Counts only when a touch was lifted in this frame and the selected button lies inside an open
// window. Windows that stay open by design, such as the HUD, are passed over, since nobody has to
// close them to see the queued one.
static void NoteTap(const UIMainController& ui, const Ref<BaseDialog>& queued) {
    const Ref<SceneObject> button = engine::Pointers::Selected();
    const auto isLifted = [](const engine::Touch& touch) { return touch.phase == engine::Touch::Phase::Ended; };
    if (!button || std::ranges::none_of(engine::Input::Touches(), isLifted)) return;
    for (const Ref<BaseDialog>& open : ui.GetActiveWindows())
        if (open && !open.As<IUIDisableAutoClose>() && button->IsBelow(&open->Object()))
            tapped.emplace_back(open, queued);
}

// Judged only at the next OnFrame, which gives the tapped window time to close itself. If it has
// closed, or the queued one has left the queue, the tap was not in vain. The exchange empties the
// list, so a tap is reported at most once.
static void ReportVainTaps(const UIMainController& ui) {
    for (const auto& [open, queued] : std::exchange(tapped, {}))
        if (open && open->IsOpened() && queued && ui.IsInQueue(queued))
            Log::Error("a tap in " + open->nameId + " only queues " + queued->nameId + " behind it");
}

void UIMainController::OnFrame() {
    // Windows may go with the scene or the window in which they lie.
    if (std::find(active.begin(), active.end(), nullptr) != active.end()) RemoveWindowFromActive({});
    if (!tapped.empty()) ReportVainTaps(*this);
    // The processor gets the active list after dead entries were dropped above, with the topmost
    // window last.
    if (!BlockEscapeButton.Any() && engine::Input::LeavesWindow() && ProcessEscapeButton)
        ProcessEscapeButton->ProcessButton(active);
}

void UIMainController::InitHUDManager() { HUDManager = MakeShared<::HUDManager>(); }

// ---- Windows by id

std::string UIMainController::Reskinned(const std::string& nameId) const {
    // Follows one step only: with A -> B and B -> C, asking for A gives B. An empty replacement
    // counts as none.
    const auto at = reskinWindowsDict.find(nameId);
    return at == reskinWindowsDict.end() || at->second.empty() ? nameId : at->second;
}

// What base_ui says of it, else the built-in one, which is there before any bundle.
const BaseDialog* UIMainController::FindSource(const std::string& nameId) {
    // The first hit decides. A reference in base_ui ends the search even if its source is null,
    // and so does the first layout with a template, even if that holds no dialog. The order of the
    // folders is therefore their priority.
    if (auto* reference = engine::FindAsset<ReferenceDialog>("base_ui/" + nameId)) return reference->GetSource();
    for (const char* folder : {"base_ui/windows/", "builtin/windows/", "events/windows/", "social/windows/"})
        if (const auto* layout = engine::FindAsset<engine::Layout>(folder + nameId); layout && layout->Template())
            return layout->Template()->Get<BaseDialog>().Get();
    return nullptr;
}

// A window that is already registered is returned without asking fits; the typed callers convert
// the result themselves. A new one must pass fits before it is cloned, so a request for the wrong
// type registers nothing.
Ref<BaseDialog> UIMainController::FindOrMake(const std::string& nameId, bool (*fits)(const BaseDialog*)) {
    if (HasWindow(nameId)) return windows.at(nameId);
    const BaseDialog* source = FindSource(nameId);
    // A window that nobody drew yet works all the same.
    std::unique_ptr<SceneObject> plain;
    // The class of the same name is looked up only if the assets have no source. The plain object
    // owns that source, so it has to live until MakeWindow has cloned it.
    const engine::Class* itsClass = source ? nullptr : Classes::Find(nameId);
    if (itsClass && itsClass->IsA(engine::ClassOf<BaseDialog>()) && itsClass->CanCreate()) {
        plain = engine::MakePlainWindow(*itsClass);
        source = plain->Get<BaseDialog>().Get();
    }
    if (source && fits(source)) return MakeWindow(*source, true, nameId);
    // "is null" means that a source was found but is not of the type asked for.
    Log::Error("Dialog id: " + nameId + (source ? " is null" : ", not found"));
    return {};
}

// Without attachToUIRoot the clone gets no parent here. The id has to be set before AddWindow,
// which registers the window under it; if none is given, the clone keeps the id of its source.
Ref<BaseDialog> UIMainController::MakeWindow(const BaseDialog& source, bool attachToUIRoot, const std::string& nameId) {
    const Ref<BaseDialog> window = Clone(source, attachToUIRoot ? sortedWindowsRoot.Get() : nullptr);
    if (!nameId.empty()) window->nameId = nameId; // several may share one layout
    AddWindow(window);
    return window;
}

// The old holder of the id goes before the new one is entered, because RemoveWindow erases by id
// and would otherwise throw out the newcomer. Adding the same window twice changes nothing and
// raises no event.
void UIMainController::AddWindow(const Ref<BaseDialog>& window) {
    if (HasWindow(window->nameId)) {
        const Ref<BaseDialog> before = windows.at(window->nameId);
        if (before == window) return;
        RemoveWindow(before);
    }
    windows[window->nameId] = window;
    OnWindowAdded.Raise(window->nameId);
}

bool UIMainController::IsOpened(const std::string& nameId) const {
    const std::string shown = Reskinned(nameId);
    return HasWindow(shown) && windows.at(shown)->IsOpened();
}

// An open one closes first, so that whoever opened it hears of that, and the HUD comes back.
void UIMainController::RemoveWindow(const Ref<BaseDialog>& window) {
    // The order matters: listeners of OnWindowRemoved still find the window by its id, and it
    // leaves the queue before it leaves active, as that last step may open the next queued window,
    // which must not be this one. It is destroyed when the lists no longer need it.
    if (window->IsOpened()) window->CloseImmediately();
    OnWindowRemoved.Raise(window->nameId);
    windows.erase(window->nameId);
    RemoveWindowFromQueue(window);
    RemoveWindowFromActive(window);
    window->DestroyDialog();
}

// ---- Windows on the screen

void UIMainController::AddWindowToActive(const Ref<BaseDialog>& window) {
    // A window that opens by any route has used up its ordinary place in the queue, but forced
    // entries keep their turn. Erasing before pushing keeps it in active once and moves it to the
    // top.
    std::erase_if(queue, [&](const DialogData& data) { return data.dialog == window && !data.forced; });
    std::erase(active, window);
    active.push_back(window);
}

// Drops dead entries as well, which is why OnFrame can call it with an empty reference. With {HUD,
// A} active, removing A leaves one window, and the next in the queue opens.
void UIMainController::RemoveWindowFromActive(const Ref<BaseDialog>& window) {
    std::erase_if(active, [&](const Ref<BaseDialog>& w) { return !w || w == window; });
    TryOpenWindowFromOpenQueue();
}

// Windows that stay open by design are not counted: {HUD, A, B} gives B, while {HUD, A} gives
// none.
Ref<BaseDialog> UIMainController::GetLastDialog() const {
    int count = 0;
    Ref<BaseDialog> last;
    for (const Ref<BaseDialog>& window : active)
        if (window && !window.As<IUIDisableAutoClose>()) {
            ++count;
            last = window;
        }
    return count < 2 ? Ref<BaseDialog>() : last;
}

void UIMainController::AutoCloseAllWindow() {
    AutoClose([](const Ref<BaseDialog>&) { return false; });
}

// Goes from the topmost down. Each close is guarded by itself, so one that fails does not keep the
// rest open.
void UIMainController::AutoClose(bool (*spares)(const Ref<BaseDialog>&)) {
    // Closing may open or close others; those that were open now are meant.
    const std::vector<Ref<BaseDialog>> open = active;
    for (auto window = open.rbegin(); window != open.rend(); ++window)
        if (*window && !window->As<IUIDisableAutoClose>() && !spares(*window))
            engine::Guard(window->Get(), [&] { (*window)->Close(); });
}

// ---- The queue

std::vector<UIMainController::DialogData>::iterator UIMainController::FindQueued(const Ref<BaseDialog>& window) {
    return std::find_if(queue.begin(), queue.end(), [&](const DialogData& data) { return data.dialog == window; });
}

// If the window is already queued or active, the new callback and parameters are dropped;
// ForceSetDataInQueue is the way to replace those of a waiting entry. A tap is noted only if the
// window still waits after the attempt to open it.
void UIMainController::OpenInQueue(const Ref<BaseDialog>& window, PopupCallback callback, Params param) {
    if (FindQueued(window) == queue.end() && std::find(active.begin(), active.end(), window) == active.end())
        queue.push_back({window, std::move(callback), std::move(param)});
    TryOpenWindowFromOpenQueue();
    if (IsInQueue(window)) NoteTap(*this, window);
}

// Adds an entry even if the window is already queued or open, so one window may wait several
// times, each time with its own callback and parameters.
void UIMainController::ForceOpenInQueue(const Ref<BaseDialog>& window, PopupCallback callback, Params param) {
    queue.push_back({window, std::move(callback), std::move(param), true});
    TryOpenWindowFromOpenQueue();
}

// Changes the earliest entry of the window and keeps its place. If it isn't queued, the new data
// is dropped.
void UIMainController::ForceSetDataInQueue(const Ref<BaseDialog>& window, PopupCallback callback, Params param) {
    const auto queued = FindQueued(window);
    if (queued == queue.end()) return;
    queued->callback = std::move(callback);
    queued->param = std::move(param);
}

// Exactly one active window is required, the main HUD; with none, before the HUD is there, nothing
// opens either. The loop goes round again only for entries whose window is gone, and at most one
// window is opened in a call.
void UIMainController::TryOpenWindowFromOpenQueue() {
    while (active.size() == 1 && !queue.empty()) {
        // The first entry without a condition, or with a fulfilled one, goes first. With A
        // refusing and B free, B opens and A keeps waiting.
        auto next = std::find_if(queue.begin(), queue.end(), [](const DialogData& data) {
            const Ref<IConditionDialog> condition = data.dialog.As<IConditionDialog>();
            return !condition || condition->GetCondition();
        });
        // If all refuse, the first one opens regardless of its condition, so the queue can't get
        // stuck.
        if (next == queue.end()) next = queue.begin();
        // The entry is taken out before Open runs, because opening may change the queue and would
        // leave the iterator dangling.
        DialogData data = std::move(*next);
        queue.erase(next);
        if (!data.dialog) continue;
        // One that fails makes room for the next, and isn't the fault of the window that has just closed.
        BaseDialog* const dialog = data.dialog.Get();
        if (!engine::Guard(dialog, [&] { dialog->Open(std::move(data.callback), std::move(data.param)); }))
            engine::Guard(this, [&] { data.dialog->CloseImmediately(); });
        return;
    }
}

// Takes out only the earliest entry; further forced ones stay.
void UIMainController::RemoveWindowFromQueue(const Ref<BaseDialog>& window) {
    const auto queued = FindQueued(window);
    if (queued != queue.end()) queue.erase(queued);
}

// Compares with the window's own id, so an id that is replaced during an event has to be given as
// the replacement's.
void UIMainController::RemoveWindowFromQueue(const std::string& nameId) {
    const auto queued = std::find_if(queue.begin(), queue.end(), [&](const DialogData& data) {
        return data.dialog && data.dialog->nameId == nameId;
    });
    if (queued != queue.end()) queue.erase(queued);
}

// The remaining entries keep their order; those whose window is gone are dropped too.
void UIMainController::ClearToOpenQueueExcetpDialogs(const std::vector<std::string>& exceptIds) {
    std::erase_if(queue, [&](const DialogData& data) {
        return !data.dialog || std::find(exceptIds.begin(), exceptIds.end(), data.dialog->nameId) == exceptIds.end();
    });
}

// The large windows that every visit opens, one in a frame: reading one and making it are too much for the same.
static Routine ReadLayoutsAhead() {
    static constexpr const char* Ids[] = {
        "JournalDialog",  "EnterDialog",     "CharacterDialog",     "HiddenObjectHudTimeDialog",
        "TimesOutDialog", "OutOfTimeDialog", "SceneCompleteDialog", "EndLevelDialog"};
    for (const char* id : Ids) {
        co_await NextFrame();
        // The result isn't used: the call is there to have the layout loaded before somebody asks
        // for it.
        engine::FindAsset<engine::Layout>(std::string("base_ui/windows/") + id);
    }
    // Prepares copies bit by bit, one call in a frame, until there is nothing left to prepare.
    do co_await NextFrame();
    while (engine::PrepareCopies());
    engine::Pictures().AddBundle("story"); // only what lies where, for the people who stand in windows
    co_await NextFrame();
    engine::Pictures atHand; // what those windows are furnished with
    for (const char* atlas :
         {"builtin/builtin", "builtin/theme", "builtin/light", "builtin/desk", "builtin/front", "builtin/Prefabs",
          "base_ui/base_ui", "rewards/small", "rewards/chest", "story/orvina", "story/maud"})
        atHand.Add(engine::FindAsset<engine::Atlas>(atlas));
    atHand.KeepStandIns();
    co_await NextFrame();
    Windows()->GetWindow(UIConstants::DIALOG_ENTER); // it often comes where others have just filled the screen
}

// Entries that return go behind those queued during the level, and an ordinary one is skipped if
// its window is queued already: parked {A, B} with queue {B} becomes {B, A}. Nothing is opened
// here; that happens when a window is next queued or leaves active.
void UIMainController::OnSceneChanged(std::string previous, std::string current) {
    if (previous == GameConstants::START_SCENE) StartRoutine(ReadLayoutsAhead());
    if (previous == current) return;
    if (previous == GameConstants::HO_SCENE) {
        for (DialogData& data : std::exchange(parked, {}))
            if (data.dialog && (data.forced || FindQueued(data.dialog) == queue.end()))
                queue.push_back(std::move(data));
    } else if (current == GameConstants::HO_SCENE) {
        parked = std::exchange(queue, {});
    }
}

// ---- Telling the open windows

void UIMainController::NotifyActiveWindows(const UIEventsArgs& args) {
    // Goes by the registered windows, not by active. IsOpened is asked again before each call,
    // since the handler of an earlier window may have closed a later one.
    std::vector<Ref<BaseDialog>> open; // handlers may make and remove windows
    for (const auto& [id, window] : windows)
        if (window && window->IsOpened()) open.push_back(window);
    for (const Ref<BaseDialog>& window : open)
        if (window && window->IsOpened()) engine::Guard(window.Get(), [&] { window->ReceiveUIEvents(args); });
}

// Gives the rank of index among the distinct ones asked for so far, so a rank may grow later.
// Asking for 10, 30, 20 gives 0, 1, 1, and 30 then gives 2. The position is taken before the
// insertion, which invalidates the iterator.
int UIMainController::GetLocalIndex(int index) {
    const auto at = std::lower_bound(indexes.begin(), indexes.end(), index);
    const int position = int(at - indexes.begin());
    if (at == indexes.end() || *at != index) indexes.insert(at, index);
    return position;
}

// ---- Cut scenes

void UIMainController::OpenCutScene(bool isParentQuest) {
    // InitHUDManager must have run before. The room taken from the HUD is held in this
    // controller's name until HideCutScene releases it, so the two calls belong together.
    // Listeners are told last, when the flag is set and the location is already quiet.
    GetWindow<CharacterDialog>(UIConstants::DIALOG_CHARACTER_DIALOGUE)->OpenCutScene(isParentQuest);
    HudRoom::Of(*this) = HUDWindow::Away();
    HUDManager->SwitchBuildingIconsActiveState(false);
    HUDManager->HideDialogueBubble(); // a remark would hang over the scene
    const auto& scenarios = Assets::Scripts::Cutscene::ActionManager::Instance();
    if (const auto& passers = PassersController::Instance()) {
        passers->PauseSystem(true);
        if (scenarios && scenarios->EndsDay()) passers->SendAway(); // the evening belongs to the neighbours
    }
    if (scenarios) scenarios->isCutSceneOpen = true;
    if (const auto& enters = HOEntersViewController::Instance()) enters->HideEnters();
    OnShowCutScene.Raise();
}

// Takes back what OpenCutScene changed in the HUD and the location, but doesn't close the dialogue
// window itself.
void UIMainController::HideCutScene() {
    HudRoom::Of(*this).Release();
    HUDManager->SwitchBuildingIconsActiveState(true);
    if (const auto& passers = PassersController::Instance()) passers->PauseSystem(false);
    if (const auto& scenarios = Assets::Scripts::Cutscene::ActionManager::Instance()) scenarios->isCutSceneOpen = false;
    if (const auto& enters = HOEntersViewController::Instance()) enters->ShowEnters();
    OnHideCutScene.Raise();
}

// ---- The sheet

engine::Canvas& UIMainController::GetUICanvas() const { return *Get<engine::Canvas>(); }
engine::RectTransform& UIMainController::GetCanvasRect() const { return *engine::RectTransform::Of(&Object()); }
Ref<engine::Camera> UIMainController::GetUICamera() const { return GetUICanvas().GetCamera(); }

// ---- For testers

void UIMainController::SetFPSTextActive(bool active) {
    // The counter is optional: without it the switches do nothing and the button counts as
    // inactive.
    if (FPScounter) FPScounter->SetTextActive(active);
}
void UIMainController::SetFPSButtonActive(bool active) {
    if (FPScounter) FPScounter->SetButtonActive(active);
}
bool UIMainController::IsFPSButtonActive() const { return FPScounter && FPScounter->IsButtonInteractable(); }
