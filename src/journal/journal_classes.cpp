/*
 * Registers the journal's cards, lists, dialogs and roulette types with Classes, each under a
 * string that repeats the type's own name, and adds two entries to Asleep. One call of
 * AddJournalClasses() does all of it and keeps no state; AddBelongings() is called on the way for
 * the belongings.
 */
#include "journal/journal_classes.h"

#include "devtools/cheats/asleep.h"
#include "journal/album/album.h"
#include "journal/belongings/belongings.h"
#include "journal/journal_dialog.h"
#include "journal/locked_object.h"
#include "journal/quests/day_progress.h"
#include "journal/quests/quest_card.h"
#include "journal/quests/quest_list.h"
#include "journal/quests/quest_notification.h"
#include "journal/quests/still_to_do.h"
#include "journal/roulette/roulette_controller.h"
#include "journal/windows/day_title_dialog.h"
#include "journal/windows/notices.h"

void AddJournalClasses() {
    Classes::Add<JournalDialog>("JournalDialog");
    Classes::Add<UIQuestsContainer>("UIQuestsContainer");
    Classes::Add<UIQuestElement>("UIQuestElement");
    Classes::Add<UIDoneQuest>("UIDoneQuest");
    Classes::Add<UIQuestElementLockedLastView>("UIQuestElementLockedLastView");
    Classes::Add<UIQuestRewardElement>("UIQuestRewardElement");
    Classes::Add<UIJournalLockQuestElement>("UIJournalLockQuestElement");
    Classes::Add<DayProgress>("DayProgress");
    Classes::Add<JournalProgressBarPart>("JournalProgressBarPart");
    Classes::Add<JournalBoosterController>("JournalBoosterController");
    Classes::Add<UIQuestNotification>("UIQuestNotification");
    Classes::Add<StillToDo>("StillToDo");

    Classes::Add<UIJournalFriend>("UIJournalFriend");
    Classes::Add<UIJournalFriendsContainer>("UIJournalFriendsContainer");
    Classes::Add<UIStoryPhoto>("UIStoryPhoto");
    Classes::Add<UIStoryPhotosContainer>("UIStoryPhotosContainer");
    Classes::Add<UIHistoricalPhoto>("UIHistoricalPhoto");
    Classes::Add<UIHistoricalPhotosContainer>("UIHistoricalPhotosContainer");
    Classes::Add<UIPhotoFragment>("UIPhotoFragment");
    Classes::Add<UIPhotoFragmentsContainer>("UIPhotoFragmentsContainer");
    Classes::Add<UIFrendies>("UIFrendies");
    Classes::Add<UIFrendiesContainer>("UIFrendiesContainer");
    Classes::Add<UIFrendiesSet>("UIFrendiesSet");
    Classes::Add<UILockedObject>("UILockedObject");

    AddBelongings();

    Classes::Add<NotEnoughKeysDialog>("NotEnoughKeysDialog");
    Classes::Add<ConfirmUnlockQuestByKeysDialog>("ConfirmUnlockQuestByKeysDialog");
    Classes::Add<DayTitleDialog>("DayTitleDialog");
    Classes::Add<UnlockConditionHintDialog>("UnlockConditionHintDialog");
    Classes::Add<EndofContentDialog>("EndofContentDialog");
    Classes::Add<TheEndDialog>("TheEndDialog");
    Classes::Add<ComingSoonDialog>("ComingSoonDialog");
    Classes::Add<ResetFirstLocationProgressDialog>("ResetFirstLocationProgressDialog");

    Classes::Add<RouletteItem>("RouletteItem");
    Classes::Add<RouletteItemsCollection>("RouletteItemsCollection");
    Classes::Add<RouletteSectorsSet>("RouletteSectorsSet");
    Classes::Add<RouletteSettingsAsset>("RouletteSettingsAsset");
    // The second string is the name that ComingSoonDialog is registered under above, so the two
    // have to change together.
    Asleep::Add("Bubble at a closed door", "ComingSoonDialog");
    // Takes code where the entry above takes a dialog's name, as there can be several roulettes
    // and each window is asked for by its id.
    Asleep::Add("Roulette", [] {
        // Fetched when the entry is run, not when it is added, so the roulettes are those known at
        // that moment.
        const RouletteController& roulettes = RouletteController::Made();
        for (const auto& [id, roulette] : roulettes.GetRoulettes()) {
            // The spin is given before the window is asked for, so that it is there when the
            // window comes up. With three roulettes, three spins are given and three windows asked
            // for; with none, nothing happens.
            RouletteController::AddFreeSpin(id, RewardSourceType::Default);
            roulettes.ShowRouletteWindow(id);
        }
    });
}
