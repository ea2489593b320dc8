/*
 * Takes a window through its states: Closed, OpenAnimation, Open, CloseAnimation and back to
 * Closed. Open and Close tell the listeners, start an animation and leave the rest to a deferred
 * wait that ends in Shown or Vanished; the immediate variants go straight to the final state.
 * Handlers may open or close the window from within these calls, so two counters guard them:
 * openings tells a close that the window was opened again, animations tells a wait that a newer
 * one replaced it. SetState alone changes the state and, on Closed, takes the window off the
 * active ones.
 */
#include "ui/windows/base_dialog.h"

#include "analytics/analytics_controller.h"
#include "core/logs/debug_log.h"
#include "core/timing/invoke_helper.h"
#include "engine/ui/canvas.h"
#include "persistence/bundles/references/asset_reference.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/clip_window_animation.h"
#include "ui/windows/ui_main_controller.h"
#include "ui/windows/window_animation.h"

BaseDialog::~BaseDialog() = default;

void BaseDialog::Describe(ClassInfo<BaseDialog>& c) {
    c.Base<Component>();
    c.Needs<engine::RectTransform>();
    c.Window();
    FIELDS(c, nameId, isNeedToHideHUD, blockWindowEscape, preventQueue, openAnimationName, closeAnimationName,
           idleAnimationName);
    c.Field("additionalRoots", &BaseDialog::AdditionalRoots);
    c.Method("Close", static_cast<void (BaseDialog::*)()>(&BaseDialog::Close));
    c.Method("CloseImmediately", static_cast<void (BaseDialog::*)()>(&BaseDialog::CloseImmediately));
    METHODS(c, OnAcceptButtonClick, OnDeclineButtonClick, OnAcceptButtonClickImmediately,
            OnDeclineButtonClickImmediately);
}

// How windows come and go whose parts lie on a panel, unless their layout says otherwise.
static void AddUsualClips(SceneObject& window) {
    if (window.Get<engine::ClipPlayer>() || !engine::findAsset) return;
    window.GetOrAdd<engine::CanvasGroup>();
    const Ref<engine::ClipPlayer> player = window.Add<engine::ClipPlayer>();
    for (const std::string name : {"ShowPopup", "HidePopup"})
        player->Add(name, engine::FindAsset<engine::AnimationClip>("builtin/windows/" + name));
}

// The clip names get their defaults before they are handed on, and the animation is settled before
// OnCreateDialog, so an override finds it ready. Clips on a ClipPlayer replace another animation
// component found first. With neither, the window opens and closes without a transition.
void BaseDialog::OnCreated() {
    if (nameId.empty()) nameId = Object().Name();
    if (openAnimationName.empty()) openAnimationName = "ShowPopup";
    if (closeAnimationName.empty()) closeAnimationName = "HidePopup";
    uiTweenWindowAnimation = Get<UIBaseWindowAnimation>();
    if (!uiTweenWindowAnimation && Object().Find("panel")) AddUsualClips(Object());
    if (Get<engine::ClipPlayer>()) {
        const Ref<UIClipWindowAnimation> clips = Object().GetOrAdd<UIClipWindowAnimation>();
        clips->open = openAnimationName;
        clips->close = closeAnimationName;
        clips->idle = idleAnimationName;
        uiTweenWindowAnimation = clips;
    }
    Object().SetActive(false);
    OnCreateDialog();
}

// ---- Opening

void BaseDialog::Open(PopupCallback onClose, Params openParam) {
    // Counted before any handler can run, so a ReportClose or SetState further up the call stack
    // sees that the window was opened again.
    ++openings;
    Appear();
    ActionOpenDialog();
    // Callbacks left from an earlier opening are dropped here without being called.
    OnClose.Clear();
    OnClose.Add(std::move(onClose));
    isOpened = true;
    AssetReferenceUtils::LoadAssets(Object());
    // Appear has to come earlier, because PlayOpen skips the animation on an inactive object.
    PlayOpen();
    if (!preventQueue) Windows()->AddWindowToActive(this);
    OnOpen(openParam);
    TrackWindowOpen();
}

void BaseDialog::OpenImmediately(PopupCallback onClose, Params openParam) {
    ++openings;
    ActionOpenDialog();
    Appear();
    Object().SetLocalScale({1, 1, 1});
    OnClose.Add(std::move(onClose));
    isOpened = true;
    AssetReferenceUtils::LoadAssets(Object());
    // Outdates the wait of an earlier animation, which would otherwise set Open or Closed later by
    // itself.
    ++animations;
    if (uiTweenWindowAnimation) uiTweenWindowAnimation->ShowImmediately();
    SetState(DialogState::Open);
    if (!preventQueue) Windows()->AddWindowToActive(this);
    // Data stored by ForceSetData wins over the argument. It goes in as a copy because the base
    // OnOpen clears param while its argument is still in use.
    OnOpen(param.empty() ? openParam : Params(param));
}

void BaseDialog::OpenAsLast(PopupCallback onClose, Params openParam) {
    Open(std::move(onClose), std::move(openParam));
    // Windows that open later in this frame put themselves last too, so the move is repeated when
    // the frame ends.
    InvokeHelper::Invoke(Action<>(this, [this] { Object().SetLastSibling(); }), EndOfFrame());
}

void BaseDialog::OpenInQueue(PopupCallback onClose, Params openParam) {
    Windows()->OpenInQueue(this, std::move(onClose), std::move(openParam));
}

void BaseDialog::ForceOpenInQueue(PopupCallback onClose, Params openParam) {
    Windows()->ForceOpenInQueue(this, std::move(onClose), std::move(openParam));
}

void BaseDialog::ForceSetData(PopupCallback onClose, Params newParam) {
    OnClose.Clear();
    OnClose.Add(onClose);
    param = newParam;
    Windows()->ForceSetDataInQueue(this, std::move(onClose), std::move(newParam));
}

void BaseDialog::Appear() {
    Object().SetActive(true);
    Object().SetLastSibling();
    // Empty references must go first, since the two calls below dereference each child.
    std::erase_if(childDialogues, [](const Ref<BaseDialog>& child) { return !child; });
    if (childDialogues.empty()) return;
    SetChildDialogsSibling(childDialogues);
    SetParentToChildDialogs(childDialogues);
}

void BaseDialog::PlayOpen() {
    // An open or opening window keeps its state. A closing one turns round, and the new count
    // cancels the wait that would have hidden it.
    if (state != DialogState::Closed && state != DialogState::CloseAnimation) return;
    ++animations;
    // Below a hidden parent nobody sees an animation, and nothing would end it.
    if (!uiTweenWindowAnimation || !Object().IsActive()) return SetState(DialogState::Open);
    SetState(DialogState::OpenAnimation);
    uiTweenWindowAnimation->PlayOpenAnimation();
    WhenAnimationEnds(&BaseDialog::Shown);
}

// Polls until the animation stops, then calls the given step. For instance, an opening waits with
// count 1; a close raises it to 2, so the first wait ends and does nothing, while the close's own
// wait carries 2 and reaches Vanished.
void BaseDialog::WhenAnimationEnds(void (BaseDialog::*then)()) {
    // Holds a Ref of its own to check, since the window may be destroyed while the wait still
    // polls.
    const auto isOver = [self = Ref<BaseDialog>(this), mine = animations] {
        return !self || self->animations != mine || !self->uiTweenWindowAnimation ||
               !self->uiTweenWindowAnimation->IsAnimationPlaying();
    };
    const auto next = [this, then, mine = animations] {
        if (mine == animations) (this->*then)();
    };
    InvokeHelper::Invoke(Action<>(this, next), Until(isOver));
}

// ---- Closing

void BaseDialog::Close() {
    if (ReportClose(&BaseDialog::ActionCloseDialog, {})) PlayClose();
}

void BaseDialog::CloseWindow(PopupCallbackParameters result) {
    if (state == DialogState::CloseAnimation) return;
    if (ReportClose(&BaseDialog::ActionCloseDialog, std::move(result))) PlayClose();
}

void BaseDialog::CloseImmediately(PopupCallbackType type) {
    // False means that a handler opened the window again, and hiding it now would undo that.
    if (!ReportClose(&BaseDialog::ActionCloseDialogImmediately, {type, {}})) return;
    ++animations;
    if (uiTweenWindowAnimation) uiTweenWindowAnimation->HideImmediately();
    Vanished();
}

bool BaseDialog::ReportClose(void (BaseDialog::*action)(), PopupCallbackParameters result) {
    const int before = openings;
    isOpened = false;
    // Taken out before any handler runs: a nested close can't call it a second time, and a
    // callback set by opening the window again is kept for the next close.
    Event<PopupCallbackParameters> opener = std::exchange(OnClose, {});
    (this->*action)();
    opener.Raise(std::move(result));
    if (openings != before) return false;
    // Windows that follow one another hand the HUD on: it doesn't come back for a moment.
    if (OnDialogCompletelyClose.IsEmpty() && !HudRoom::isWanted()) BaseDialog::ShowHUD();
    return true;
}

void BaseDialog::PlayClose() {
    if (state == DialogState::CloseAnimation) return; // a second tap doesn't start it anew
    ++animations;
    if (!uiTweenWindowAnimation || !Object().IsActive()) return Vanished();
    SetState(DialogState::CloseAnimation);
    uiTweenWindowAnimation->PlayCloseAnimation();
    WhenAnimationEnds(&BaseDialog::Vanished);
}

// Hidden before the state changes, because a handler of Closed may open the window again; in the
// other order it would be switched off right after.
void BaseDialog::Vanished() {
    Object().SetActive(false);
    SetState(DialogState::Closed);
}

void BaseDialog::TryCloseWindowByEscapeButton() {
    if (!blockWindowEscape) Close();
}

// ---- States

void BaseDialog::SetState(DialogState newState) {
    if (state == newState) return;
    // Stored before the handlers run: PlayOpen starts only from Closed or CloseAnimation, so a
    // handler that opens the window again needs the new state here.
    state = newState;
    const int before = openings;
    OnDialogStateChanged(newState);
    OnStateChanged.Raise(newState);
    Windows()->DialogStateChanged(nameId, newState);
    // A handler may have opened the window again: then it stays.
    if (newState != DialogState::Closed || openings != before) return;
    const Hold handedOn = HudRoom::TakeFrom(*this); // the window that opens now goes on without the HUD
    RemoveWindow();
    // It may have been the next in the queue, too, and is open again.
    if (openings == before) RemovedFromActiveAction();
}

// An override has to call this version, or both one-time events stay silent.
void BaseDialog::OnDialogStateChanged(DialogState newState) {
    if (newState == DialogState::Open) OnDialogCompletelyOpen.RaiseOnce();
    if (newState == DialogState::Closed) OnDialogCompletelyClose.RaiseOnce();
}

void BaseDialog::RemoveWindow() {
    if (!preventQueue) Windows()->RemoveWindowFromActive(this);
}

Routine BaseDialog::DestroyUI(float time) {
    co_await NextFrame();
    co_await Seconds(time);
    Object().Destroy();
}

Routine BaseDialog::SetDefaultScaleAfterOpen(Ref<SceneObject> target) {
    co_await While([this] { return state == DialogState::OpenAnimation; });
    if (target) target->SetLocalScale({1, 1, 0});
}

// ---- Hooks

void BaseDialog::OnOpen(const Params&) { param.clear(); }

void BaseDialog::ActionOpenDialog() {
    OnWindowOpen.Raise();
    if (isNeedToHideHUD) HideHUD();
}

void BaseDialog::ActionCloseDialog() {
    DebugLog("ActionCloseDialog " + nameId);
    OnWindowClosed.Raise();
}

void BaseDialog::ActionCloseDialogImmediately() {
    DebugLog("ActionCloseDialog " + nameId);
    OnWindowClosedImmediatly.Raise();
}

// Until this window closes or vanishes.
void BaseDialog::HideHUD() { HudRoom::Of(*this) = HUDWindow::Away(); }

void BaseDialog::ShowHUD() { HudRoom::TakeFrom(*this).Release(); }

// The getters are virtual, so a window can change its record by overriding them and leave this
// method alone.
void BaseDialog::TrackSimpleWindowOpen() {
    DTOWindowOpen record = AnalyticsUtils::GetWindowOpen();
    record.name = GetAnalyticsWindowName();
    record.previousLocation = GetPreviuosLocation();
    record.pcEventId = GetPCEventId();
    AnalyticsController::Call<IGeneralAnalyticsHandler>(
        [&](IGeneralAnalyticsHandler& handler) { handler.WindowOpen(record); });
}

int BaseDialog::Priority() const { return UIConstants::DEFAULT_PRIORITY; }

// Gives 1 when this window has the higher priority: 5 against 3 is 1, 3 against 5 is -1. Equal
// priorities and a null other both give 0.
int BaseDialog::CompareTo(const BaseDialog* other) const {
    return !other || other->Priority() == Priority() ? 0 : Priority() > other->Priority() ? 1 : -1;
}

// ---- Child windows

void BaseDialog::SetChildDialogsSibling(const std::vector<Ref<BaseDialog>>& children) {
    for (const Ref<BaseDialog>& child : children) child->Object().SetLastSibling();
}

void BaseDialog::SetParentToChildDialogs(const std::vector<Ref<BaseDialog>>& children) {
    for (const Ref<BaseDialog>& child : children) child->ParentDialog = this;
}

void BaseDialog::RemoveChildWindow(const Ref<BaseDialog>& child) {
    if (!child) return;
    std::erase(childDialogues, child);
    Windows()->RemoveWindow(child);
}

bool BaseDialog::HasChildWindow(const Ref<BaseDialog>& child) const {
    return std::find(childDialogues.begin(), childDialogues.end(), child) != childDialogues.end();
}

// A window already registered under the id is returned as it is: its parent and place stay, and it
// isn't added to childDialogues. Otherwise a copy of the template is made below root.
Ref<BaseDialog> BaseDialog::AddChild(const BaseDialog& window, SceneObject* root, Sibling sibling, bool activate) {
    const std::string& id = window.nameId.empty() ? window.Object().Name() : window.nameId;
    if (Windows()->HasWindow(id)) return Windows()->GetWindow(id);
    const Ref<BaseDialog> child = Clone(window, root);
    child->nameId = id; // below a closed window it isn't created yet, and wouldn't know its name
    if (sibling == Sibling::SetAsFirstSibling) child->Object().SetFirstSibling();
    child->Object().SetActive(activate);
    child->ParentDialog = this;
    childDialogues.push_back(child);
    return child;
}

SceneObject* BaseDialog::AdditionalRoot(std::string_view id) const {
    for (const Ref<SceneObject>& root : AdditionalRoots)
        if (root && root->Name() == id) return root.Get();
    return nullptr;
}

// The header declares this instantiation extern, so it has to be provided here.
template const engine::Class& engine::ClassOf<BaseDialog>();
