/*
 * Runs the journal window: pages for quests, photos, friends and the shop behind their bookmarks,
 * and buttons that lead into the new day, to the HO window or to a match-3 level. OpenDialog()
 * sees to the location's bundles before the window opens. OnOpen() then clears what the last visit
 * left, finds out whether a new day has begun, and fills the quest list before the lock and the
 * ad, which both ask that list for its state. Turning to a bookmark ends in OnTabChanged(), which
 * fills the page. Blocking, tutorials and bookmarks meet in UpdateFUEElements(), which decides
 * anew whether the first card shows its hint.
 */
#include "journal/journal_dialog.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ui_ads_element.h"
#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "core/settings/feature_settings.h"
#include "core/settings/resource_manager.h"
#include "data/experiments/ab_helper.h"
#include "data/language/language.h"
#include "engine/input/hasty_taps.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "hidden_object/data/ho_configuration.h"
#include "journal/album/album.h"
#include "journal/belongings/shop_page.h"
#include "journal/quests/day_progress.h"
#include "journal/quests/quest_card.h"
#include "journal/quests/quest_list.h"
#include "location/location_controller.h"
#include "match3/levels/level_load_controller.h"
#include "match3/levels/stall_entrance.h"
#include "match3/managers/type_manager.h"
#include "network/server/game_server.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/badges/ui_notification.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void JournalDialog::Describe(ClassInfo<JournalDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, questsContainer, journalQuestsTab, photosTab, journalFriendsTab, shopTab, questsPage, photosPage,
           friendsPage, shopPage, goJournalFriendsLocked, storyPhotosContainer, historicalPhotosContainer,
           journalFriendsContainer, frendiesContainer, shopContainer, title, about, scrollRect, dayProgress,
           lockQuestElement, adsElement, newDayButtonGO, startHOButton, match3Button, inputBlocker);
    METHODS(c, OnTabChanged, OnStartHOButtonClick, OnButtonMatch3Click, OnNewDayButtonClick);
}

// The chapter is part of the name, so that the same day number in another chapter is another day:
// chapter "2" and day 3 give "2 3". It needs a quest system, which the caller has to make sure of.
static std::string TodaysName() {
    return QuestSystem::Instance()->currentChapterId + " " +
           std::to_string(QuestSystem::Instance()->GetCurrentDayNumber());
}

void JournalDialog::OnCreateDialog() {
    blockers.onChanged.Add(this, &JournalDialog::OnBlocked);
    shopContainer->Init();
    // Noted at once, so that the first opening in a day already under way doesn't pass for a new
    // day.
    if (QuestSystem::HasInstance()) lastDay = TodaysName();
}

// ---- Opening and closing

void JournalDialog::OpenDialog() {
    // Shared, because the callback is made before the hold that it has to end.
    const auto away = MakeShared<Hold>();
    const auto loaded = [away](PopupCallbackParameters result) {
        // Moved into a local, the hold lasts to the end of this callback. So it covers the opening
        // of the journal, and it also ends when the loading wasn't accepted.
        const Hold untilItIsOpen = std::move(*away);
        if (result.CallbackType != PopupCallbackType::Accepted) return;
        Game()->Locations()->LoadLocation();
        Windows()->HUDManager->OpenJournal();
    };
    const auto& tasks = Game()->AssetBundlesTaskController();
    if (tasks && tasks->TryLoadBundles<LoadLocationAssetsTask>({.onClose = loaded})) {
        *away = HUDWindow::Away();
        return;
    }
    // No loading was begun, so there is nothing to wait for.
    Open();
}

void JournalDialog::OnOpen(const Params& param) {
    using enum TopHUDConstraints;
    BaseDialog::OnOpen(param);
    // The book has its own ways out and into a level.
    HudRoom::Of(*this) = HUDWindow::Away(ENERGY | COINS | KEYS | STARS);
    blockers.Reset();
    // Both are set by tutorials and would otherwise last into this visit: the first holds back
    // slides of the list, the second hides the hint on the first card.
    LockStartScrollByFUE = showExternalFUE = false;
    const Ref<JournalSettings> settings = ResourceManager::GetJournalSettings();
    journalFriendsTab->SetInteractable(settings->IsFriendsTabEnabled());
    goJournalFriendsLocked->SetActive(!settings->IsFriendsTabEnabled());
    shopTab->Object().SetActive(settings->IsShopTabEnabled());
    match3Button->SetActive(StallEntrance::IsOpen());

    // exchange() gives back the day of the last opening and stores today's, so a day is new at one
    // opening only. If "2 3" was stored and today is "2 4", this is true; opened once more, it is
    // false.
    const bool isNewDay = std::exchange(lastDay, TodaysName()) != TodaysName();
    newDayButtonGO->SetActive(isNewDay);
    startHOButton->SetActive(!isNewDay);
    UpdateQuests(isNewDay);
    UpdateLockedQuestElement();
    UpdateAds();
    OpenQuestsTab(true);
    // The next card is in sight, wherever a finger left the list. A new day shows what it will bring.
    scrollRect->SetNormalizedPosition({0, 1});
    // Starts from the left end set just above and takes 1.4 seconds to the right one.
    // OnNewDayButtonClick() brings the list back.
    if (isNewDay) SetScrollValue(1, 1.4f);
    dayProgress->Show({this, &JournalDialog::TryShowUnlockStarQuestFUE});
    // Brings the input blocker in line with the blockers as they are now, without waiting for a
    // change to be reported.
    OnBlocked(blockers.Any());
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::JournalOpened));
}

void JournalDialog::Close() {
    // A slide still under way must not go on moving the list once the journal is closed.
    scrolling.Kill();
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::JournalClosed));
    BaseDialog::Close();
}

void JournalDialog::CloseWithoutShowHUD() { Close(); } // the scene that follows brings the HUD back

void JournalDialog::TryCloseWindowByEscapeButton() {
    // While input is blocked, Escape must not get past the block and close the journal.
    if (!IsInputBlocked()) BaseDialog::TryCloseWindowByEscapeButton();
}

void JournalDialog::OnBlocked(bool blocked) {
    inputBlocker->SetActive(blocked);
    UpdateFUEElements();
}

// ---- Quests

void JournalDialog::UpdateQuests(bool isNewDay) {
    const QuestSystem& story = *QuestSystem::Instance();
    const Shared<Day> day = story.GetCurrentDay();
    // Counts what is still to be done in event packs and in the day. With 3 event quests unlocked
    // and 1 of them completed, and 5 of the day's 8 done, that is 2 + 3 = 5. Without a day only
    // the event quests count.
    const int open = story.GetUnlockedEventPackQuestsCount() - story.GetUnlockedEventPackCompletedQuestsCount() +
                     (day ? day->GetTotalQuestsCount() - day->GetCompletedQuestsCount() : 0);
    const int before = std::exchange(prevOpenQuests, open);
    // Without the config or a current day, the groups are left as they are.
    if (const auto rooms =
            AbHelper::GetAbConfigByName<GameConfiguration::HOConditionDataScriptableObject>("ho_configs", "ho_unlock");
        rooms && day)
        for (const Shared<QuestGroup>& group : day->questGroups)
            group->SetQuestOpeningHO([&](int saveId) { return rooms->IsQuestOpenNewHo(saveId); });
    // The cards of the day before go first, so that none of them stays among the new ones.
    if (isNewDay) questsContainer->RemoveAllQuests();
    // Tells the list whether the number of open quests has changed since the last update. A former
    // count of 0 doesn't pass for a change: from 0 to 5 gives false, from 5 to 4 true.
    questsContainer->SetAvailableQuests(before != 0 && before != open);
    const Ref<UIQuestElement> first = questsContainer->GetFirstQuestElement();
    about->SetText(first ? Language::Get(first->GetQuest()->id + ".Text", "Quests") : std::string());
}

void JournalDialog::UpdateLockedQuestElement() {
    // Passes this method itself as the callback, so that the element can have all of it worked out
    // again. Init() comes first because the lines below ask IsShown().
    lockQuestElement->Init({this, &JournalDialog::UpdateLockedQuestElement},
                           questsContainer->IsAvailableQuestOpenNewCustomization());
    questsContainer->LockActiveQuest(!lockQuestElement->IsShown());
    about->Object().SetActive(!lockQuestElement->IsShown());
}

// Beside the card of what comes next; without that there is no offer.
void JournalDialog::UpdateAds() {
    AdsController& ads = *Game()->Ads();
    const Ref<IAdUnit> unit = ads.GetAvailableUnit(AdLocation::TaskManager);
    const bool isOffered = unit && GameServer::Instance().ReachableAndOnline() && !questsContainer->QuestsLocked();
    adsElement->Object().SetActive(isOffered);
    if (!isOffered) return;
    // Moved to the front first, so that the ad ends up behind the card wherever it stood before.
    // With the card at 3 and the ad at 5, the card slides to 4, the ad goes to 4 and the card
    // falls back to 3. Set to 3 directly, the ad would land in front of the card.
    adsElement->Object().SetFirstSibling();
    adsElement->Object().SetSiblingIndex(questsContainer->GetFirstQuestElement()->Object().SiblingIndex());
    ads.TrackAdAvailable(unit);
    adsElement->SetOrigin({unit, {"", NameOf(AdLocation::TaskManager)}, {this, &JournalDialog::Close}});
}

Ref<UIQuestElement> JournalDialog::GetLastStarCostQuest() const {
    Ref<UIQuestElement> last;
    // Goes on after a hit, so the last card that costs stars wins; null when none does.
    for (const Ref<UIQuestElement>& card : questsContainer->GetAllAvailableQuests())
        if (card->GetQuest()->priceStars > 0) last = card;
    return last;
}

void JournalDialog::SetScrollValue(float value, float duration, Action<> onComplete) {
    // While a tutorial holds the list, a mere slide is dropped. One with something to do at its
    // end still runs, or that step would never come.
    if (LockStartScrollByFUE && !onComplete) return;
    // Only one slide at a time, or two would pull the list to different places.
    scrolling.Kill();
    scrolling = engine::Tween::Scroll(scrollRect, {value, 1}, duration).Ease(engine::Ease::InOutSine).Then(onComplete);
}

// ---- Bookmarks

void JournalDialog::OpenQuestsTab(bool open) {
    journalQuestsTab->SetOn(open);
    // Called here directly, so the page is filled anew even if the bookmark was already on.
    OnTabChanged();
}

void JournalDialog::OpenShopTab(bool open) {
    shopTab->SetOn(open);
    OnTabChanged();
}

bool JournalDialog::IsMyShopTabOpened() const { return shopTab->IsOn(); }

// A page is filled when it is turned to, and its news count as seen.
void JournalDialog::OnTabChanged() {
    using namespace UIConstants;
    const auto turnTo = [this](const std::string& titleKey, std::initializer_list<const char*> news) {
        title->SetText(Language::Get(titleKey, "Journal"));
        for (const char* key : news) Game()->UINotifications()->SetViewedNotifier(key, true);
    };
    // Each page follows its own bookmark, while only the first bookmark found on below has its
    // page filled and its title set.
    questsPage->SetActive(journalQuestsTab->IsOn());
    photosPage->SetActive(photosTab->IsOn());
    friendsPage->SetActive(journalFriendsTab->IsOn());
    shopPage->SetActive(shopTab->IsOn());
    if (photosTab->IsOn()) {
        storyPhotosContainer->UpdateContainer();
        historicalPhotosContainer->UpdateContainer();
        turnTo("Journal.Photos", {UI_NOTIFICATION_KEY_STORY_PHOTOS, UI_NOTIFICATION_KEY_HISTORICAL_PHOTOS});
    } else if (journalFriendsTab->IsOn()) {
        journalFriendsContainer->UpdateContainer();
        // The neighbours' list needs the social controller; without it the friends of the story
        // are still shown.
        if (SocialController::HasInstance()) frendiesContainer->UpdateContainer(OverTheFence().GetFriends());
        turnTo("Journal.Friends", {UI_NOTIFICATION_KEY_FRIENDS});
    } else if (shopTab->IsOn()) {
        shopContainer->UpdateContainer();
        turnTo("Journal.Shop", {UI_NOTIFICATION_KEY_SHOP});
    } else if (journalQuestsTab->IsOn()) {
        const Shared<Day> day = QuestSystem::Instance()->GetCurrentDay();
        // With no day or no quest left, the title is the general one. Otherwise a day titled "x"
        // uses the key "day_x", and one without a title falls back on its chapter, "chp_" and the
        // chapter's id.
        const bool isStoryOver = QuestSystem::Instance()->GetNotCompeledQuestCount() == 0;
        turnTo(!day || isStoryOver  ? "Journal.Quests"
               : day->title.empty() ? "chp_" + QuestSystem::Instance()->currentChapterId
                                    : "day_" + day->title,
               {UI_NOTIFICATION_KEY_QUESTS});
    }
    // Comes after the news were marked as seen, so that the badges are drawn from the new state.
    for (const Ref<UINotification>& badge : Object().GetAllInChildren<UINotification>()) badge->UpdateScenelet();
    UpdateFUEElements();
}

// ---- Buttons

void JournalDialog::OnStartHOButtonClick() {
    // The journal isn't left while a scene is playing. Otherwise it closes before the next window
    // is asked for.
    if (ActionManager::IsPlaying()) return;
    Close();
    Game()->ShowHOEnterWindow();
}

void JournalDialog::OnButtonMatch3Click() {
    if (ActionManager::IsPlaying()) return;
    Close();
    LevelLoadController::OpenStall();
}

void JournalDialog::OnNewDayButtonClick() {
    newDayButtonGO->SetActive(false);
    startHOButton->SetActive(true);
    engine::HastyTaps::MeansSomethingElse(*startHOButton); // a second tap would leave the day for a room
    // Its first scene begins at once, where the keys are there; one sees what they go to. Else one goes to look for
    // them.
    const Ref<UIQuestElement> first = questsContainer->GetFirstQuestElement();
    // A first card that costs 3 keys with only 2 at hand leads to the HO window instead of the
    // quest.
    if (first && first->GetQuest()->priceKeys > Game()->GetKeys()) return OnStartHOButtonClick();
    const bool begins = first && first->GetQuest()->status == QuestState::Available;
    // Costs nothing, so there is nothing to watch and the quest begins without the slide.
    if (begins && first->GetQuest()->priceKeys == 0) return first->OnButtonCompleteClick();
    // Slides back to the first card, and only at the end of the slide presses its button, if the
    // quest is available. If it isn't, the list just slides back.
    SetScrollValue(0, 0.7f, begins ? Action<>(this, [first] { first->OnButtonCompleteClick(); }) : Action<>());
}

// ---- Tutorials

void JournalDialog::UpdateFUEElements() {
    const Ref<UIQuestElement> first = questsContainer->GetFirstQuestElement();
    if (!first) return;
    const auto wanted = engine::AssetStore::Get<Condition>("settings", "QuestCompleteFUECondition");
    // Every one of these has to hold, and a missing condition asset means no hint. As the card is
    // told either way, a hint that no longer fits is taken off again.
    first->ShowFUEElement(IsOpened() && wanted && wanted->GetCondition() && !IsInputBlocked() && !showExternalFUE &&
                          !lockQuestElement->IsShown());
}

void JournalDialog::HideFUEElements() {
    // Stays set until the next OnOpen(), so later updates in this visit don't bring the hint back.
    showExternalFUE = true;
    UpdateFUEElements();
}

// The first time that nothing else is left and the stars suffice.
void JournalDialog::TryShowUnlockStarQuestFUE() {
    FUEController& tutorials = *Game()->FUE();
    const Ref<UIQuestElement> card = GetLastStarCostQuest();
    // Called by way of dayProgress->Show() and may come to nothing: the tutorial must still be
    // due, no other may be showing, and there must be a card that the stars suffice for.
    if (!tutorials.CanShowFUE(FUEId::JOURNAL_UNLOCK_STAR_QUEST) || tutorials.IsFUEDialogBusy()) return;
    if (!card || !card->CanBeOpenedWithStars()) return;
    // Set only once the lesson is sure to come, and before it is shown, so that no mere slide
    // moves the card away under it.
    LockStartScrollByFUE = true;
    const Shared<FUEConfig> lesson = tutorials.CreateFUEConfig(FUEId::JOURNAL_UNLOCK_STAR_QUEST);
    // Counted when the lesson has been seen, not when it is put up.
    lesson->OnFUESeen.Add(
        Action<Ref<FUEConfig>>([](const Ref<FUEConfig>&) { ++Save()->Progress()->journalUnlockStarQuestFUEShowed; }));
    tutorials.ShowFue(lesson);
}
