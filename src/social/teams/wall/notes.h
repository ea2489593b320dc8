#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "persistence/bundles/references/asset_bundle_object.h"
#include "social/teams/team_model.h"
#include "ui/lists/container.h"

// How the notes on a team's felt wall look, each kind by a template of its own.
namespace Teams {

// Hears that something below it was touched.
struct IParentHandle {
    virtual ~IParentHandle() = default;
    virtual void OnChildClick() = 0;
};

class UIChatMessageItem : public UIObject<ChatMessageItem> {
public:
    static void Describe(ClassInfo<UIChatMessageItem>& c);
    // Asked of the template: whether the player gets to see this note.
    virtual bool IsShown(const ChatMessageItem& message) const;
    virtual void UpdateMessage() {} // its text may have changed
    void ShowRemoveState(bool isShown) const;

    virtual void OnClickMessage(); // shows how it can be taken down, or hides that again
    virtual void OnClickRemoveMessage();

protected:
    void OnOriginSet() override;
    static std::string TimeOf(const ChatMessageItem& message);

    Ref<SceneObject> removeState;
    bool creatorOnly = false; // for who leads the team

private:
    int shownId = 0;
};

// Something that a member wrote.
class UIChatTextMessageItem : public UIChatMessageItem {
public:
    static void Describe(ClassInfo<UIChatTextMessageItem>& c);
    bool IsShown(const ChatMessageItem& message) const override;
    void OnClickRemoveMessage() override;

protected:
    void OnOriginSet() override;

private:
    void RemoveMessageCallBack(const ChatMessageItem& message) const;
    Ref<engine::Text> playerNameText, timeText, messageText;
    Ref<engine::Image> avatarIcon;
    bool self = false; // the player's own
};

// Who came, went or was sent away.
class UIChatJsonTextMessageItem : public UIChatMessageItem {
public:
    static void Describe(ClassInfo<UIChatJsonTextMessageItem>& c);
    bool IsShown(const ChatMessageItem& message) const override;

protected:
    void OnOriginSet() override;

private:
    Ref<engine::Text> playerNameText, messageText, timeText;
    std::string LanguageKeyTemplatePlayerName; // of a text with the name in it; empty: the name alone
};

// Somebody was told no.
class UIChatJoinRejectMessageItem : public UIChatMessageItem {
public:
    static void Describe(ClassInfo<UIChatJoinRejectMessageItem>& c);

protected:
    void OnOriginSet() override;

private:
    Ref<engine::Text> messageText, timeText;
    std::string LanguageKeyTemplatePlayerName;
};

// Somebody would like to come in; who leads the team answers.
class UIChatJoinRequestItem : public UIChatMessageItem {
public:
    static constexpr int JOIN_ACCEPTED = 1, JOIN_DENIED = 0;
    static void Describe(ClassInfo<UIChatJoinRequestItem>& c);
    bool IsShown(const ChatMessageItem& message) const override;
    void UpdateMessage() override;
    virtual void OnJoinButtonClick();
    virtual void OnDenyButtonClick();

protected:
    void OnOriginSet() override { UpdateMessage(); }

private:
    void Answer(bool isYes, Action<> whenHeard);
    void Report(int acception) const;
    Ref<engine::Text> userNameText, messageText;
    Ref<engine::Image> avatarIcon;
    std::string wantsJoinTextKey;
};

// Which template shows which kind of note.
struct UIChatMessageData {
    static void Describe(ClassInfo<UIChatMessageData>& c) { FIELDS(c, subject, ownPrefab, otherPrefab); }
    std::string subject;
    AssetBundleComponent<UIChatMessageItem> ownPrefab, otherPrefab; // the player's, and everybody else's
};
class UIChatMessageContainer : public engine::Asset {
public:
    static void Describe(ClassInfo<UIChatMessageContainer>& c) {
        c.Base<Asset>();
        FIELDS(c, items);
    }
    std::vector<UIChatMessageData> items;
};

} // namespace Teams
