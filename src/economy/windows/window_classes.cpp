/*
 * Registers the reward windows under text names, so that Classes::Find can get from a name to a
 * class. It has to run before the first such lookup.
 */
#include "economy/economy_classes.h"
#include "economy/windows/animated_item_reward_dialog.h"
#include "economy/windows/detail_reward_dialog.h"
#include "economy/windows/fly_object_dialog.h"
#include "economy/windows/gift_box.h"
#include "economy/windows/gift_reward_dialog.h"
#include "economy/windows/mail_dialogs.h"
#include "economy/windows/reward_dialog.h"
#include "economy/windows/small_reward_dialogs.h"

// The text, not the C++ type, is the key: whoever looks a window up by name depends on its exact
// spelling. After renaming a class, keep the old text or change it wherever it is used.
void AddRewardWindowClasses() {
    Classes::Add<AnimatedItemRewardDialog>("AnimatedItemRewardDialog");
    Classes::Add<BoxRewardDialog>("BoxRewardDialog");
    Classes::Add<ChapterCompletedRewardDialog>("ChapterCompletedRewardDialog");
    Classes::Add<DetailRewardDialog>("DetailRewardDialog");
    Classes::Add<FlyObjectDialog>("FlyObjectDialog");
    Classes::Add<GiftBox>("GiftBox");
    Classes::Add<MailDialog>("MailDialog");
    Classes::Add<PNRewardDialog>("PNRewardDialog");
    Classes::Add<QuestRewardDialog>("QuestRewardDialog");
    Classes::Add<RewardDialog>("RewardDialog");
    Classes::Add<RewardReceivedDialog>("RewardReceivedDialog");
    Classes::Add<RouletteRewardDialog>("RouletteRewardDialog");
    Classes::Add<UICraftedBoostersPopUp>("UICraftedBoostersPopUp");
    Classes::Add<UpdateGameRewardDialog>("UpdateGameRewardDialog");
}
