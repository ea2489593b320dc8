/*
 * Runs the windows that show a letter. OnOpen finds the letter in the parameters, SetMail fills
 * the window, SpawnProducts makes the views of the gift, and both ways of closing end in
 * OnLeaving. The kinds of window replace or extend single steps of that path. They share `mail`,
 * which is set between SetMail and OnLeaving, so a step that needs it later must keep its own
 * copy.
 */
#include "economy/mail/mail_popups.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/mail/mail_letter.h"
#include "economy/mail/mail_system.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_views.h"
#include "economy/windows/mail_dialogs.h"
#include "ui/windows/ui_events.h"

void UIBaseMailPopup::Describe(ClassInfo<UIBaseMailPopup>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, letter, layoutContainer, buttonTextElement, buttonTextNoReward);
    METHODS(c, OnContinueButtonClick);
}

// The first parameter is either the data of a queued dialog or the letter itself. If neither gives
// a letter, SetMail isn't called, so code after this must allow for an empty `mail`.
void UIBaseMailPopup::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const auto* queued = param.Object<MailRewardDialogData>(0);
    if (const Shared<Mail> value = queued ? queued->mail : param.SharedObject<Mail>(0)) SetMail(value);
}

void UIBaseMailPopup::SetMail(const Shared<Mail>& value) {
    mail = value;
    letter->Show(*mail);
    const std::string& key = mail->ButtonTextKey;
    // Without a gift the fixed text is used and the letter's key is ignored. With a gift but no
    // key the button is left blank.
    buttonTextElement->SetText(!mail->HasReward() ? buttonTextNoReward
                               : key.empty()      ? ""
                                                  : Language::Get(key, "Common"));
    SpawnProducts();
    counters.Raise(mail->Gift(), mail->IsReceived());
}

// The container is emptied first, so a window that is used again doesn't show old gifts. The
// children have to go at once: the loop ends when the count reaches zero, which a delayed removal
// would prevent.
void UIBaseMailPopup::SpawnProducts() {
    views.clear();
    while (layoutContainer->ChildCount()) layoutContainer->Child(0).DestroyNow();
    for (const Products::Product& product : mail->Gift())
        if (const Ref<UIBaseProduct> view = product.MakeView(layoutContainer.Get())) views.push_back(view);
}

// The list is emptied before the views fly, so a second call sends nothing. The chapter window
// relies on this: it sends them on opening, and its button may call this again.
void UIBaseMailPopup::SendElements() {
    for (const Ref<UIBaseProduct>& view : std::exchange(views, {}))
        if (view) view->Fly();
}

void UIBaseMailPopup::OnContinueButtonClick() {
    if (!IsOpened()) return;
    // Raised before Close, while the window still holds its letter and views.
    OnClose.RaiseOnce({PopupCallbackType::Accepted, {}});
    SendElements();
    Close();
}

void UIBaseMailPopup::ActionCloseDialog() {
    BaseDialog::ActionCloseDialog();
    OnLeaving();
}

void UIBaseMailPopup::ActionCloseDialogImmediately() {
    BaseDialog::ActionCloseDialogImmediately();
    OnLeaving();
}

void UIBaseMailPopup::OnLeaving() {
    mail = {};
    counters.Lower();
    RewardAnimController::KillRewardAnimation();
}

// ---- Its kinds

void UIMissingForNDaysPopup::OnLeaving() {
    // The base method empties `mail`, hence the copy. The post actions run last, after the
    // counters are lowered and the reward animation is stopped.
    const Shared<Mail> shown = mail;
    UIBaseMailPopup::OnLeaving();
    if (shown) shown->GetRewardList().InvokeAllPostActions();
}

void UIMultiRewardPopup::SpawnProducts() {
    // Must come first, as it clears the container and would otherwise destroy the views added
    // below.
    UIBaseMailPopup::SpawnProducts();
    const auto* plus = engine::FindAsset<engine::Layout>("rewards/views/DayCompletePlus");
    for (const Shared<MailRewardBase>& gift : mail->Rewards) {
        // A plus goes before each gift but the first, so three gifts give gift, plus, gift, plus,
        // gift.
        if (plus && gift != mail->Rewards.front()) plus->Make(layoutContainer.Get());
        if (const Ref<UIRewardProduct> view = UIRewardProduct::Make(layoutContainer.Get())) view->SetReward(*gift);
    }
}

void UIDayCompletedRewardPopup::OnOpen(const Params& param) {
    UIMultiRewardPopup::OnOpen(param);
    // After the base method, which raises the counters whose buttons are hidden here.
    counters.HideButtons();
}

void UIChapterCompletedRewardPopup::Describe(ClassInfo<UIChapterCompletedRewardPopup>& c) {
    c.Base<UIBaseMailPopup>();
    FIELDS(c, shareButton, okButton);
    METHODS(c, OnShareButtonClick);
}

void UIChapterCompletedRewardPopup::SetData(const std::string& id) {
    chapterId = id;
    ChapterSharing::UpdateButtons(chapterId, shareButton, okButton);
}

void UIChapterCompletedRewardPopup::OnOpen(const Params& param) {
    UIBaseMailPopup::OnOpen(param);
    const auto* queued = param.Object<ChapterCompleteRewardDialogData>(0);
    // When it wasn't opened from the queue, the id given earlier through SetData stays.
    SetData(queued ? queued->chapterId : chapterId);
    counters.HideButtons();
    // Claimed while opening, so the gift doesn't depend on how the window closes. SetMail has
    // already raised the counters with the letter still unreceived. A later claim from the queue's
    // callback finds it received and does nothing.
    if (mail) Game()->MailSystem()->ClaimMail(mail, true);
    SendElements();
}

void UIChapterCompletedRewardPopup::OnShareButtonClick() { ChapterSharing::Share(chapterId); }

void UIChapterCompletedRewardPopup::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::SocialPostShared) Close();
}

void UIBoosterRewardPopup::Describe(ClassInfo<UIBoosterRewardPopup>& c) {
    c.Base<UIBaseMailPopup>();
    FIELDS(c, boosterPlacements);
}

Ref<SceneObject> UIBoosterRewardPopup::GetBoosterPlacement(BoosterType type) const {
    return boosterPlacements.contains(type) ? boosterPlacements.at(type) : nullptr;
}
