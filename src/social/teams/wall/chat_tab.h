#pragma once
#include "social/teams/wall/notes.h"
#include "ui/lists/long_list.h"
#include "ui/tabs/tab_group.h"

#include <map>

class UIUpdater;
namespace engine {
class Button;
class InputField;
} // namespace engine

namespace Teams {

// The notes, each by the template of its kind; those with a text are as high as it needs.
class UIChatMessages : public LongList<UIChatMessageItem, ChatMessageItem> {
public:
    static void Describe(ClassInfo<UIChatMessages>& c) { c.Base<LongList<UIChatMessageItem, ChatMessageItem>>(); }
    void ShowThoseForMe(std::vector<ChatMessageItem> messages);

protected:
    float HeightOf(const ChatMessageItem& message) const override;
    const Ref<UIChatMessageItem>& TemplateFor(const ChatMessageItem& message) const override;

private:
    struct Mould {
        std::string subject;
        Ref<UIChatMessageItem> own, others;
    };
    void FindMoulds();
    std::vector<Mould> moulds;
    // Texts are measured by a hidden note of their kind, once for each width of the wall.
    mutable std::map<const UIChatMessageItem*, Ref<UIChatMessageItem>> gauges;
    mutable std::map<int, float> heights;
    mutable float measuredWidth = 0;
};

// The felt wall: the team's notes, a field to write one, and a button to ask for energy.
class UIChatTab : public Component, public ITab, public IParentHandle {
public:
    static void Describe(ClassInfo<UIChatTab>& c);
    void InitTab() override;
    void OpenTab() override;
    void CloseTab() override;
    void OnChildClick() override;
    void OnLateFrame() override;

    // ---- Its buttons
    void OnSendMessageClick(); // opens the field, then sends what is in it
    virtual void OnSendChatMessageButtonClick();
    virtual void OnChatButtonClick();
    void OnCanselChatMessage();
    void OnAskLivesButtonClick();
    void OnAlreadySendButtonClick(); // while one has to wait

    int RequestLivesCooldown() const { return requestLivesCooldown; } // seconds; below 0 one may ask
    void SetRequestLivesCooldown(int seconds);
    Event<int, int> OnRequestLivesCooldownChanged; // before, now

private:
    void OnChatMessagesReady();
    void OnLeaveTeam();
    void UpdateRequestLivesCooldown();
    void OnChangeRequestLivesCooldown(int previous, int now);
    void SortAnew();
    std::vector<ChatMessageItem> Sorted() const;

    Ref<engine::InputField> userMessageInput;
    Ref<engine::Button> askLivesButton, notReadyAskLivesButton;
    Ref<engine::Text> notReadyAskLivesText;
    Ref<UIUpdater> notReadyUpdater;
    Ref<SceneObject> sendMesageField, nothingYet;
    Ref<UIChatMessages> uiMessages;
    Ref<engine::ScrollRect> uiMessagesScroll;
    int requestLivesCooldown = 0;
    bool isFirstOpenSort = true; // nothing has come since the player joined
    int64_t sortedUntil = 0;     // who waits for an answer hangs below all notes up to this one
    // While nobody looks, it only remembers that there is something new.
    bool isStale = false, scrollsToBottom = false;
    bool isSending = false; // what is in the field
    float shownHeight = 0;
};

} // namespace Teams
