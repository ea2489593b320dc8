/*
 * Fills a panel of reminders with letters, requests for lives and offers, and opens the matching
 * window on a tap. The panel keeps one clone per mail id; ShowFirst activates the one in front and
 * writes the number of all letters on it, so it runs again after each addition or removal.
 * Requests arrive as a count through OnAddRequest. Offers go through a container whose elements
 * are cloned from a prefab that the offer's assets name.
 */
#include "ui/hud/badges/notifications_panel.h"

#include "core/game/game_controller.h"
#include "economy/mail/mail_system.h"
#include "economy/windows/mail_dialogs.h"
#include "persistence/bundles/references/asset_reference.h"
#include "social/requests/requests_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- Letters

void UIMailNotificationElement::Describe(ClassInfo<UIMailNotificationElement>& c) {
    c.Base<Component>();
    FIELDS(c, mainImage, mailCountT);
    METHODS(c, OnClick);
}

void UIMailNotificationElement::SetMail(const Shared<Mail>& value) {
    mail = value;
    // Without a usable icon the image keeps the sprite it had.
    if (mail->Icon.bundlePath.empty() || !mail->Icon.GetSource()) return;
    mainImage->SetSprite(mail->Icon.GetSource());
}

void UIMailNotificationElement::SetMailCount(int count) {
    mailCountT->Object().SetActive(count > 0);
    mailCountT->SetText(std::to_string(count));
}

void UIMailNotificationElement::OnClick() {
    if (!mail) return Log::Error("Mail == null");
    if (mail->WindowId.empty()) return;
    // The callback holds the letter itself, not this element, which OnMailRemoved may destroy
    // before the window calls back.
    const auto claim = [letter = mail](PopupCallbackParameters) { Game()->MailSystem()->ClaimMail(letter, false); };
    const auto gift = MakeShared<MailRewardDialogData>(mail);
    gift->useProduct = true;
    Windows()->GetWindow(mail->WindowId)->Open(claim, {gift});
}

// ---- Requests

void UIHeartsNotificationElement::Describe(ClassInfo<UIHeartsNotificationElement>& c) {
    c.Base<Component>();
    FIELDS(c, heartsMessagesTextElement);
    METHODS(c, OnClick);
}

// The count only decides whether the element shows; the text gives the unread ones, say 2 of 5
// requests. With a count of 0 the manager isn't asked at all, so hiding works without one.
void UIHeartsNotificationElement::UpdateElement(int count) {
    Object().SetActive(count > 0);
    const int unread = count > 0 ? RequestsManager::Instance()->CountUnread() : 0;
    heartsMessagesTextElement->Object().Parent()->SetActive(unread > 0);
    heartsMessagesTextElement->SetText(std::to_string(unread));
}

void UIHeartsNotificationElement::OnClick() { Windows()->GetWindow(UIConstants::DIALOG_LIVES_INBOX)->OpenInQueue(); }

// ---- Offers

void UISaleNotificationElement::Describe(ClassInfo<UISaleNotificationElement>& c) {
    c.Base<Component>();
    METHODS(c, OnClick);
}

void UISaleNotificationElement::OnClick() {
    if (const auto assets = Origin()->GetAssets()) Windows()->GetWindow(assets->GetWindowName())->Open({}, {Origin()});
}

void UISaleNotificationWithTimeElement::Describe(ClassInfo<UISaleNotificationWithTimeElement>& c) {
    c.Base<UISaleNotificationElement>();
    FIELDS(c, timer);
}

void UISaleNotificationWithTimeElement::OnOriginSet() {
    const Shared<IOffer> offer = Origin();
    // The callback shares ownership of the offer, so the offer stays alive for as long as the
    // timer keeps the callback.
    if (offer && offer->IsTimedOffer())
        timer->StartTimer([offer] { return offer ? offer->GetSecondsLeft() : -1; });
    else
        timer->StopTimer();
}

Ref<UISaleNotificationElement> UISaleNotificationContainer::GetInstance(const Shared<IOffer>& offer) {
    const Ref<SceneObject> element = Clone(*offer->GetAssets()->GetNotificationElementPrefab(), elementsRoot.Get());
    AssetReferenceUtils::LoadAssets(*element);
    return element->Get<UISaleNotificationElement>();
}

void UISaleNotificationContainer::ShowNotification(const Shared<IOffer>& offer) {
    // GetKey is the same for each offer, so GetByOrigin can find the element of a different one.
    // That element is cleared before the new offer is added.
    if (const auto shown = GetByOrigin(offer); shown && !(shown->Origin() == offer)) Clear();
    Add(offer)->Object().SetActive(true);
}

void UISaleNotificationContainer::HideNotification() {
    Foreach([](const Ref<UISaleNotificationElement>& element) { element->Object().SetActive(false); });
}

// ---- All of them

void UINotificationsPanel::Describe(ClassInfo<UINotificationsPanel>& c) {
    c.Base<Component>();
    FIELDS(c, mailsRoot, heartsNotificationElement, saleNotificationContainer, notificationTemplate, tweenAnim);
}

void UINotificationsPanel::OnStarted() {
    UpdateMailNotifications();
    const auto& requests = RequestsManager::Instance();
    // A missing manager counts as no requests, which hides the element.
    UpdateHeartsNotifications(requests ? int(requests->Requests.size()) : 0);
    if (requests) requests->OnAddRequest.Add(this, &UINotificationsPanel::UpdateHeartsNotifications);
}

void UINotificationsPanel::UpdateHeartsNotifications(int count) { heartsNotificationElement->UpdateElement(count); }

void UINotificationsPanel::UpdateMailNotifications() {
    const auto& game = Game();
    if (!game || !game->MailSystem()) return;
    for (const std::string& id : game->MailSystem()->GetMailIds()) {
        // Ids that already have an element are skipped, so this can run again for each new letter
        // without making doubles.
        if (list.contains(id)) continue;
        const Shared<Mail> mail = game->MailSystem()->GetMailById(id);
        if (!mail) continue;
        const Ref<UIMailNotificationElement> element = Clone(*notificationTemplate, mailsRoot.Get());
        element->SetMail(mail);
        // New elements start hidden; ShowFirst below activates the one in front.
        element->Object().SetActive(false);
        list[id] = element;
    }
    ShowFirst();
}

void UINotificationsPanel::OnMailRemoved(const UIEventsMailsArgs& args) {
    const auto at = list.find(args.MailId);
    if (at == list.end()) return;
    at->second->Object().Destroy();
    list.erase(args.MailId);
    // If the removed letter was the one in front, the next takes its place; otherwise the count is
    // brought up to date. After the last one there is nothing left to show.
    ShowFirst();
}

void UINotificationsPanel::ShowFirst() {
    const Ref<UIMailNotificationElement> first = GetFirstMailNotification();
    if (!first) return;
    first->Object().SetActive(true);
    first->SetMailCount(int(list.size()));
}

Ref<UIMailNotificationElement> UINotificationsPanel::GetFirstMailNotification() const {
    return list.empty() ? Ref<UIMailNotificationElement>() : list.begin()->second;
}

void UINotificationsPanel::PlayElementAnimation(bool show) {
    if (tweenAnim) tweenAnim->PlayAnimation(show ? "show" : "hide");
}
