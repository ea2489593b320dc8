/*
 * Builds the texts of the inbox messages and fills the rows that show them. A row class is picked
 * from the kind of message by a template key; when the row gets its message, OnOriginSet pulls the
 * texts out of it through the virtual getters, and the derived rows then add a picture or a number
 * of their own. A press on the row's button travels back to the message.
 */
#include "social/requests/inbox_messages.h"

#include "core/game/game_controller.h"
#include "data/language/localization_utils.h"
#include "engine/text/typed.h"
#include "social/friends/player_picture.h"
#include "social/invites/invite_controller.h"

static std::string TakeIt() { return Language::Get("LivesInbox.Accept", "Facebook"); }

std::string LivesInboxMessage::GetNameText() const {
    // GetFriendName wants a flag as its second argument; what the flag holds afterwards plays no
    // part in the name.
    bool isFBFriend = false;
    return Game()->Invite()->GetFriendName(sender, isFBFriend);
}
std::string LivesInboxMessage::GetOperationText() const {
    return Language::Get("LivesInbox.ItemAcceptLabel", "Facebook");
}
std::string LivesInboxMessage::GetButtonText() const { return TakeIt(); }
void LivesInboxMessage::OnItemClick() { Log::Error("the action of a friend's message is not implemented"); }

std::string RouletteInboxMessage::GetOperationText() const {
    return LocalizationUtils::GetPluralizedFormat("InboxMessage.Chest", "Tournaments", count);
}
std::string RouletteInboxMessage::GetButtonText() const { return TakeIt(); }
std::string InfLivesInboxMessage::GetOperationText() const {
    return LocalizationUtils::GetPluralizedFormat("InboxMessage.InfLives", "Tournaments", count);
}
std::string InfLivesInboxMessage::GetButtonText() const { return TakeIt(); }

void UIInboxMessage::Describe(ClassInfo<UIInboxMessage>& c) {
    c.Base<Component>();
    FIELDS(c, nameText, operationText, buttonText);
    METHODS(c, OnButtonClick);
}

void UIInboxMessage::OnOriginSet() {
    // A row may do without nameText, but operationText and buttonText must be set in its layout.
    if (nameText) nameText->SetText(engine::AsTyped(Origin()->GetNameText()));
    operationText->SetText(Origin()->GetOperationText());
    buttonText->SetText(Origin()->GetButtonText());
}

void UIInboxMessage::OnButtonClick() {
    // The row's own hold on the message may end while the handler runs, for instance when it
    // clears the list; this copy keeps the message alive until the call is over.
    const Shared<InboxMessage> message = Origin();
    if (message->ItemClick.IsSet())
        message->ItemClick(*message);
    else
        message->OnItemClick();
}

void UILivesInboxMessage::Describe(ClassInfo<UILivesInboxMessage>& c) {
    c.Base<UIInboxMessage>();
    FIELDS(c, avatarIcon);
}

void UILivesInboxMessage::OnOriginSet() {
    UIInboxMessage::OnOriginSet();
    const auto& sender = Origin().As<LivesInboxMessage>()->sender;
    // The last argument answers whether the row still shows the message it had at this call, since
    // a pooled row can be given another one in between. The aid is text, and atoi makes 0 of one
    // that doesn't start with a number.
    PlayerPicture::Show(avatarIcon, std::atoi(sender.aid.c_str()), sender.fbid,
                        [this, mine = Origin()] { return Origin() == mine; });
}

void UIRouletteInboxMessage::Describe(ClassInfo<UIRouletteInboxMessage>& c) {
    c.Base<UIInboxMessage>();
    FIELDS(c, images);
}

void UIRouletteInboxMessage::OnOriginSet() {
    UIInboxMessage::OnOriginSet();
    // Every image is switched, on or off, because a reused row still has the one of its former
    // message lit. If no image bears the rouletteId as its name, all end up dark.
    for (const Ref<SceneObject>& image : images)
        image->SetActive(image->Name() == Origin().As<RouletteInboxMessage>()->rouletteId);
}

void UIInfLivesInboxMessage::Describe(ClassInfo<UIInfLivesInboxMessage>& c) {
    c.Base<UIInboxMessage>();
    FIELDS(c, numberText);
}

void UIInfLivesInboxMessage::OnOriginSet() {
    UIInboxMessage::OnOriginSet();
    numberText->SetText(Origin().As<InfLivesInboxMessage>()->GetNumberText());
}

std::string UIInboxContainer::GetTemplateKeyByOrigin(const Shared<InboxMessage>& message) const {
    // As gives null for another type, so the kinds are tried in turn, and whatever is neither of
    // these two falls through to InboxItem.
    if (message.As<RouletteInboxMessage>()) return "RouletteInboxItem";
    return message.As<InfLivesInboxMessage>() ? "InfLivesInboxItem" : "InboxItem";
}

void UIInboxContainer::UpdateContainer(const std::vector<Shared<InboxMessage>>& messages) {
    // The new list replaces the old one instead of adding to it. The last call is the inherited
    // one without arguments.
    Clear();
    AddAll(messages);
    UpdateContainer();
}

void InboxDialog::Describe(ClassInfo<InboxDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, messages);
}
