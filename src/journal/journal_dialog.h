#pragma once
#include "engine/animation/tween.h"
#include "engine/base/hold.h"
#include "ui/windows/base_dialog.h"

class DayProgress;
class UIFrendiesContainer;
class UIHistoricalPhotosContainer;
class UIJournalAdsElement;
class UIJournalFriendsContainer;
class UIJournalLockQuestElement;
class UIQuestElement;
class UIQuestsContainer;
class UIShopContainer;
class UIStoryPhotosContainer;
namespace engine {
class ScrollRect;
class Text;
class Toggle;
} // namespace engine

// The player's journal: today's quests on their cards, and behind its bookmarks the photos and the neighbours. While
// something in it moves by itself, it takes no touches.
class JournalDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<JournalDialog>& c);

    // Once the location's content is on the device.
    void OpenDialog();
    void Close() override;
    void CloseWithoutShowHUD(); // a scene follows
    void TryCloseWindowByEscapeButton() override;

    void OpenQuestsTab(bool open);
    void OpenShopTab(bool open);
    bool IsMyShopTabOpened() const;
    const Ref<UIShopContainer>& ShopContainer() const { return shopContainer; }
    Ref<UIQuestsContainer> questsContainer;
    Ref<UIQuestElement> GetLastStarCostQuest() const; // or none

    // No touch reaches it while anybody holds this.
    [[nodiscard]] Hold BlockInput() { return blockers.Take(); }
    bool IsInputBlocked() const { return blockers.Any(); }

    // ---- The row of cards: 0 is its start, 1 its end
    void SetScrollValue(float value, float duration, Action<> onComplete = {});
    bool LockStartScrollByFUE = false; // it doesn't scroll by itself

    // ---- For tutorials
    void UpdateFUEElements();
    void HideFUEElements();
    void TryShowUnlockStarQuestFUE();

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;

private:
    void UpdateQuests(bool isNewDay);
    void UpdateLockedQuestElement();
    void UpdateAds();
    void OnBlocked(bool blocked);

    void OnTabChanged();
    void OnStartHOButtonClick();
    void OnButtonMatch3Click();
    void OnNewDayButtonClick();

    Ref<engine::Toggle> journalQuestsTab, photosTab, journalFriendsTab, shopTab;
    Ref<SceneObject> questsPage, photosPage, friendsPage, shopPage;
    Ref<SceneObject> goJournalFriendsLocked, match3Button;
    Ref<UIStoryPhotosContainer> storyPhotosContainer;
    Ref<UIHistoricalPhotosContainer> historicalPhotosContainer;
    Ref<UIJournalFriendsContainer> journalFriendsContainer;
    Ref<UIFrendiesContainer> frendiesContainer;
    Ref<UIShopContainer> shopContainer;
    Ref<engine::Text> title, about;
    Ref<engine::ScrollRect> scrollRect;
    Ref<DayProgress> dayProgress;
    Ref<UIJournalLockQuestElement> lockQuestElement;
    Ref<UIJournalAdsElement> adsElement;
    Ref<SceneObject> newDayButtonGO, startHOButton, inputBlocker;

    Holds blockers;
    engine::Tween scrolling;
    std::string lastDay; // that it showed
    int prevOpenQuests = 0;
    bool showExternalFUE = false;
};
