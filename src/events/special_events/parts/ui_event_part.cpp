/*
 * Hangs an event's own windows onto windows of the game, following the list in parts. UpdateEvent
 * subscribes to OnWindowAdded and goes through the hosts that exist; a host added afterwards
 * arrives through AddUIToWindows, and both ways end in CreateEventWindows. RemoveWindows takes
 * back the subscription and the attachments when the event ends or is reset. LevelTagPart fills
 * the list in OnInit, so that has to run before UpdateEvent.
 */
#include "events/special_events/parts/ui_event_part.h"

#include "ui/windows/special_event_dialogs.h"
#include "ui/windows/ui_main_controller.h"

void UIEventWindowInfo::Describe(ClassInfo<UIEventWindowInfo>& c) {
    c.Field("windowId", &UIEventWindowInfo::WindowId);
    c.Field("rootId", &UIEventWindowInfo::RootId);
    c.Field("autoOpen", &UIEventWindowInfo::AutoOpen);
    c.Field("autoClose", &UIEventWindowInfo::AutoClose);
    c.Field("active", &UIEventWindowInfo::Active);
    c.Field("windows", &UIEventWindowInfo::Windows);
}

void UIEventPart::Describe(ClassInfo<UIEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, parts);
}

void UIEventPart::UpdateEvent() {
    if (std::exchange(inited, true) || !EventItem->IsAvailable()) return;
    Windows()->OnWindowAdded.Add(this, &UIEventPart::AddUIToWindows);
    for (const UIEventWindowInfo& info : parts) CreateEventWindows(info);
}

void UIEventPart::AddUIToWindows(std::string windowId) {
    for (const UIEventWindowInfo& info : parts)
        if (info.WindowId == windowId) CreateEventWindows(info);
}

// Creating and removing must arrive at the same id, or RemoveWindows would look up another window
// than CreateEventWindows used.
static const std::string& IdOf(const BaseDialog& source) {
    return source.nameId.empty() ? source.Object().Name() : source.nameId;
}
static constexpr auto OpenIt = static_cast<void (BaseDialog::*)()>(&BaseDialog::Open);
static constexpr auto CloseIt = static_cast<void (BaseDialog::*)()>(&BaseDialog::Close);
static constexpr auto CloseItAtOnce = static_cast<void (BaseDialog::*)()>(&BaseDialog::CloseImmediately);

void UIEventPart::CreateEventWindows(const UIEventWindowInfo& info) {
    if (!Windows()->HasWindow(info.WindowId)) return;
    // The named window itself, even where another one replaces it for players.
    const auto host = Windows()->GetWindowExplicitly<BaseDialog>(info.WindowId);
    for (AssetBundleUIEventWindowObject reference : info.Windows) {
        const Ref<BaseDialog> source = reference.GetSource();
        if (!source) {
            Log::Error(EventItem->id + " has no window " + reference.bundlePath);
            continue;
        }
        Ref<BaseDialog> child;
        // A window that is registered already is shared: if two entries name the same one, the
        // first may build it below its root, and the second just adds it to its own host. Without
        // a RootId nothing is built here, and the window has to come from GetWindow.
        if (info.RootId.empty() || Windows()->HasWindow(IdOf(*source))) {
            child = Windows()->GetWindow(IdOf(*source));
            if (!child) continue;
            if (!host->HasChildWindow(child)) host->AddChildWindow(child);
        } else {
            child = host->AddChildWindow(*source, info.RootId, Sibling::SetAsLastSibling, info.Active);
            Windows()->AddWindow(child);
        }
        if (const auto window = child.As<SpecialEventDialog>()) window->Init(EventItem);
        if (info.AutoOpen) host->OnWindowOpen.Add(child.Get(), OpenIt);
        if (info.AutoClose) {
            host->OnWindowClosed.Add(child.Get(), CloseIt);
            host->OnWindowClosedImmediatly.Add(child.Get(), CloseItAtOnce);
        }
    }
}

void UIEventPart::RemoveWindows() {
    // EndEvent and ResetEvent both lead here. Clearing the flag makes a second call do nothing and
    // lets a later UpdateEvent set the windows up again.
    if (!std::exchange(inited, false)) return;
    Windows()->OnWindowAdded.Remove(this, &UIEventPart::AddUIToWindows);
    for (const UIEventWindowInfo& info : parts)
        for (AssetBundleUIEventWindowObject reference : info.Windows) {
            const Ref<BaseDialog> source = reference.GetSource();
            if (!source || !Windows()->HasWindow(IdOf(*source))) continue;
            const Ref<BaseDialog> child = Windows()->GetWindow(IdOf(*source));
            if (Windows()->HasWindow(info.WindowId))
                Windows()->GetWindowExplicitly<BaseDialog>(info.WindowId)->RemoveChildWindow(child);
            else
                Windows()->RemoveWindow(child);
        }
}

void LevelTagPart::Describe(ClassInfo<LevelTagPart>& c) {
    c.Base<UIEventPart>();
    FIELDS(c, tag);
}

void LevelTagPart::OnInit() {
    // Init runs again after a reset; without clearing, the four entries would become eight. They
    // have no RootId, so all four hosts look up the tag by the same id.
    parts.clear();
    for (const char* window : {"EnterDialog", "EndLevelDialog", "EnterDialogRoyalRush", "EndLevelDialogRoyalRush"})
        parts.push_back({.WindowId = window, .AutoOpen = true, .AutoClose = true, .Windows = {tag}});
}
