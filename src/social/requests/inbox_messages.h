/*
 * Declares the messages of an inbox, the rows that show them, and the pooled container and dialog
 * that hold those rows. A message knows its texts and what a press does; a row only reads them, so
 * a new kind of message needs a class of its own and, if it looks different, a row and a template
 * key. The rows reach the details of their kind by casting the message they were given, which
 * works only if key and row class match.
 */
#pragma once
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "network/features/invite_game_server_interface.h"
#include "ui/lists/container.h"
#include "ui/windows/base_dialog.h"

// A second inbox, for news of the game's own. Only testers get any.

class InboxMessage : public Watched {
public:
    virtual std::string GetNameText() const = 0;
    virtual std::string GetOperationText() const = 0;
    virtual std::string GetButtonText() const = 0;
    virtual void OnItemClick() = 0;
    // Unlike the functions above it has a default, so a kind without a picture address can leave
    // it alone.
    virtual std::string GetPictureURL() const { return {}; }
    Action<InboxMessage&> ItemClick; // in place of OnItemClick
};

class LivesInboxMessage : public InboxMessage {
public:
    explicit LivesInboxMessage(ConnectFriendResponse::FriendInfo sender) : sender(std::move(sender)) {}
    std::string GetNameText() const override;
    std::string GetOperationText() const override;
    std::string GetButtonText() const override;
    void OnItemClick() override;
    // Fixed for the life of the message, so a row can work with a reference to it while it fills
    // itself.
    const ConnectFriendResponse::FriendInfo sender;
};

class RouletteInboxMessage : public InboxMessage {
public:
    RouletteInboxMessage(std::string rouletteId, int count) : rouletteId(std::move(rouletteId)), count(count) {}
    // The count stands where other kinds put a name.
    std::string GetNameText() const override { return engine::AmountText(count); }
    std::string GetOperationText() const override;
    std::string GetButtonText() const override;
    void OnItemClick() override {}
    // Must equal the name of one of the scene objects in UIRouletteInboxMessage::images, or the
    // row shows no picture.
    const std::string rouletteId;

private:
    int count;
};

class InfLivesInboxMessage : public InboxMessage {
public:
    explicit InfLivesInboxMessage(int count) : count(count) {}
    int GetCount() const { return count; }
    std::string GetNumberText() const { return "+" + engine::AmountText(count); }
    // Empty because this kind shows its count through GetNumberText, in a text field that only its
    // own row has.
    std::string GetNameText() const override { return {}; }
    std::string GetOperationText() const override;
    std::string GetButtonText() const override;
    void OnItemClick() override {}

private:
    int count;
};

// ---- Rows

class UIInboxMessage : public UIObject<Shared<InboxMessage>> {
public:
    static void Describe(ClassInfo<UIInboxMessage>& c);
    void OnButtonClick();

protected:
    // Derived rows call this first for the common texts and then fill in what is theirs.
    void OnOriginSet() override;
    Ref<engine::Text> nameText, operationText, buttonText;
};
class UILivesInboxMessage : public UIInboxMessage {
public:
    static void Describe(ClassInfo<UILivesInboxMessage>& c);

private:
    void OnOriginSet() override;
    Ref<engine::Image> avatarIcon;
};
class UIRouletteInboxMessage : public UIInboxMessage {
public:
    static void Describe(ClassInfo<UIRouletteInboxMessage>& c);

private:
    void OnOriginSet() override;
    std::vector<Ref<SceneObject>> images; // the one that is called like the roulette shows
};
class UIInfLivesInboxMessage : public UIInboxMessage {
public:
    static void Describe(ClassInfo<UIInfLivesInboxMessage>& c);

private:
    void OnOriginSet() override;
    Ref<engine::Text> numberText;
};

class UIInboxContainer : public UIContainerWithPools<UIInboxMessage, Shared<InboxMessage>> {
public:
    static void Describe(ClassInfo<UIInboxContainer>& c) {
        c.Base<UIContainerWithPools<UIInboxMessage, Shared<InboxMessage>>>();
    }
    using UIContainerWithPools::UpdateContainer;
    // Declaring this overload would hide the inherited UpdateContainer without arguments, which
    // its body calls; the using line above keeps that one in reach.
    void UpdateContainer(const std::vector<Shared<InboxMessage>>& messages);
    void ClearContainer() { Clear(); }
    Ref<UIInboxMessage> GetUIElement(const Shared<InboxMessage>& message) const { return GetByOrigin(message); }
    // The key is the address of the message in decimal, so an object at 0x1000 gets "4096". Two
    // messages with the same content therefore have different keys, and a key means something only
    // as long as its message lives.
    std::string GetKey(const Shared<InboxMessage>& message) const override {
        return std::to_string(reinterpret_cast<uintptr_t>(message.get()));
    }

protected:
    std::string GetTemplateKeyByOrigin(const Shared<InboxMessage>& message) const override;
};

class InboxDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<InboxDialog>& c);
    const Ref<UIInboxContainer>& Messages() const { return messages; }

private:
    Ref<UIInboxContainer> messages;
};
