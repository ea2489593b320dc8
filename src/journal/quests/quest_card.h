#pragma once
#include "engine/base/hold.h"
#include "story/quests/chapter.h"

class JournalDialog;
class UIQuestElementLockedLastView;
namespace engine {
class Image;
class Material;
class Slider;
class Sprite;
class Text;
} // namespace engine

// The picture of a quest, on its card and elsewhere.
Ref<engine::Sprite> QuestIcon(const Quest& quest);

// What a quest will bring: the first thing of its pack.
class UIQuestRewardElement : public Component {
public:
    static void Describe(ClassInfo<UIQuestRewardElement>& c);
    void SetData(const Ref<Products::ProductsPack>& rewardPack);

private:
    Ref<engine::Image> icon;
    Ref<engine::Text> amountTextElement;
};

// A card of the journal, with the next quest of its group and the buttons that pay for it. A price is only taken when
// it has flown to the card, and the quest starts in the same breath.
class UIQuestElement : public Component {
public:
    enum class State { Lock, Active, LockBuilding };
    static void Describe(ClassInfo<UIQuestElement>& c);

    void SetQuestGroup(const Shared<QuestGroup>& group);
    const Shared<Quest>& GetQuest() const { return quest; }
    const Shared<QuestGroup>& GetQuestGroup() const { return questGroup; }
    State ViewState() const;
    void SetWaitsForBuilding(bool waits);
    bool CanBeOpenedWithStars() const;
    void ShowFUEElement(bool value) { fueElement->SetActive(value && ViewState() == State::Active); }

    void PlaySpawnAnimation(float delay);
    void DestroyItem(); // gets its check mark, and leaves

    // ---- Its buttons
    void OnButtonCompleteClick(); // keys, or first the stars
    void OnButtonMoneyCompleteClick();
    void OnButtonFrendiesCompleteClick();
    void OnButtonFinishClick();
    void OnLockedQuestButtonClick();

    void OnFrame() override;
    void OnDisabled() override;

private:
    void UpdateElement();
    void UpdatePack();
    bool IsBehindStars() const;
    void TryUnlockQuestWithKeys();
    void TryUnlockQuestWithStars();
    void StartQuest(bool skippedByMoney, bool isUnlockedByFriendies);
    Ref<JournalDialog> Journal() const;

    Ref<engine::Image> bg, questImage, backdrop;
    Ref<engine::Sprite> cardSprite, nextCardSprite;
    Color openColor, lockedColor; // behind the picture
    Ref<engine::Material> bwMaterial;
    Ref<engine::Text> questTitle, packTitle;
    Ref<SceneObject> goCompleteButton, keyIconObject, buttonLockedQuestGo, lockImageGo;
    Ref<SceneObject> goFinishZeroQuest, buttonMoneyComplete, buttonFrendiesComplete, goFinishButton, goTimer;
    Ref<engine::Text> questButtonTextElement, buttonLockedText, questButtonMoneyTextElement,
        questButFriendisTextElement, timerText;
    Ref<engine::Slider> stagesSlider;
    Ref<engine::Text> stagesTextElement;
    Ref<SceneObject> openNewHoGo, customizationTypeImage, completeCheckmark, fueElement;
    Ref<UIQuestRewardElement> questRewardElement;
    Ref<UIQuestElementLockedLastView> lockedElementView;

    Shared<QuestGroup> questGroup;
    Shared<Quest> quest;
    bool waitsForBuilding = false, isLeaving = false;
    Hold busy; // the journal waits for it
};

// The cloth over the day's last card, which stars take away. It swings when the row is moved.
class UIQuestElementLockedLastView : public Component {
public:
    static void Describe(ClassInfo<UIQuestElementLockedLastView>& c);
    void Show(int stars, const Quest& quest, bool canOpen);
    void PlayHideAnim();
    void OnFrame() override;

    Ref<SceneObject> starIconObject;

private:
    Ref<engine::Text> starsCountText, buttonStarsCountText, keysCountText;
    Ref<SceneObject> buttonOpenQuestGo, infoOpenQuestGo, cloth;
    std::optional<float> lastX;
    float swing = 0, swingSpeed = 0; // degrees
};
