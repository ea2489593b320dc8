#pragma once
#include "story/quests/chapter.h"

class MoveCamToBuilding;
class UIQuestElement;
namespace engine {
class Image;
class Text;
} // namespace engine

// What was done today, stamped.
class UIDoneQuest : public Component {
public:
    static void Describe(ClassInfo<UIDoneQuest>& c);
    void Show(const Quest& quest);

private:
    Ref<engine::Image> questImage;
    Ref<engine::Text> questTitle;
};

// The journal's row of cards: one for each group of today's quests that isn't done, those that can be done first, then
// those of side stories, and behind them what was done today. Where the story can't go on here, one card says why.
// Cards stay between two openings, so that those that are done can be seen to leave.
class UIQuestsContainer : public Component {
public:
    static void Describe(ClassInfo<UIQuestsContainer>& c);

    void SetAvailableQuests(bool needAnimation);
    void RemoveAllQuests();
    bool QuestsLocked() const { return questsLocked; }
    int GetAvailableQuestCount() const { return int(availableQuests.size()); } // of the story

    // ---- Cards, in their order; none when there is none
    std::vector<Ref<UIQuestElement>> GetAllAvailableQuests() const;
    Ref<UIQuestElement> GetFirstQuestElement() const;
    Ref<UIQuestElement> GetQuestElement(const std::string& questId) const;

    // ---- Quests that bring a choice of looks wait while another look is being built
    bool IsAvailableQuestOpenNewCustomization() const;
    void LockActiveQuest(bool isActive);

    void OnFrame() override { FitDone(); }

private:
    void ShowNotice();
    void ShowDone(const Day& day);
    void FitDone();
    void OnSwitchSceneClick();

    Ref<UIQuestElement> elementTemplate;
    Ref<UIDoneQuest> doneTemplate;
    std::vector<Ref<UIDoneQuest>> done;
    Ref<SceneObject> elementsRoot;
    Ref<SceneObject> noQuests, questsOnOtherScene;
    Ref<engine::Text> noQuestsText;

    OrderedMap<std::string, Ref<UIQuestElement>> cards; // by their groups
    std::vector<Shared<QuestGroup>> availableQuests;
    std::string otherScene; // in which the next quest waits
    bool questsLocked = false;
};

// Says which look is being built and how long that takes; a tap shows it.
class UIJournalLockQuestElement : public Component {
public:
    static void Describe(ClassInfo<UIJournalLockQuestElement>& c);
    void Init(Action<> onTimeOut, bool isAvailableQuestOpenNewCustomization);
    bool IsShown() const { return Object().IsActiveSelf(); }
    void OnFrame() override;

private:
    void OnButtonClick();

    Ref<engine::Text> timer;
    Ref<engine::Image> customizationImage;
    Ref<MoveCamToBuilding> moveCamToBuilding;
    Action<> callback;
    int64_t endTime = 0;
};
