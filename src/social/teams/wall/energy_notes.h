#pragma once
#include "social/teams/wall/notes.h"

namespace engine {
class Button;
}

namespace Teams {

// Somebody asks the team for energy: one drop for each who has helped.
class UIChatLivesMessageItem : public UIChatMessageItem {
public:
    static void Describe(ClassInfo<UIChatLivesMessageItem>& c);
    void UpdateMessage() override;
    int TeamHelps() const { return userData.th; }

protected:
    void OnOriginSet() override { UpdateMessage(); }
    static void ShowFirst(bool first, const Ref<engine::Button>& one, const Ref<engine::Button>& other);
    Vector3 From() const { return rewardStartPoint->Object().Position(); }
    Vector3 To() const { return rewardEndPoint->Object().Position(); }

    ChatRequestLivesData userData;
    Ref<engine::Text> userNameText;

private:
    Ref<engine::Image> avatarIcon;
    std::vector<Ref<engine::Image>> progressBlocks;
    Ref<engine::Sprite> emptyProgressSprite, filledProgressSprite;
    Ref<engine::RectTransform> rewardStartPoint, rewardEndPoint; // of what a tap brings
    std::string nameKey;                                         // of a text with the name in it
};

// As the others see it, until they have helped.
class UIChatLivesHelpMessageItem : public UIChatLivesMessageItem {
public:
    static void Describe(ClassInfo<UIChatLivesHelpMessageItem>& c);
    bool IsShown(const ChatMessageItem& message) const override;
    void UpdateMessage() override;
    void OnHelpButtonClick();
    void OnHelpNotReadyButtonClick();

private:
    Ref<engine::Button> helpReadyButton, helpNotReadyButton;
};

// The player's own: once it is full he collects.
class UIChatLivesGetMessageItem : public UIChatLivesMessageItem {
public:
    static void Describe(ClassInfo<UIChatLivesGetMessageItem>& c);
    void UpdateMessage() override;
    void OnGetLifeButton();
    void OnNotReadyButtonClick();

private:
    Ref<engine::Button> getLivesReadyButton, getLivesNotReadyButton;
};

} // namespace Teams
