/*
 * Drives the windows that hand out rewards and compares the balance in memory, the one on disk and
 * the number the player sees while they open, fly and close. Many tests give something through the
 * fixture, tap with ProcessReward or close the window, let time go by with Pass and then read the
 * story, to which the callbacks add a word as they run. The expected numbers count from 1000 coins
 * and 10 keys. Letters and smaller dialogs follow, which open in their own ways.
 */
#include "economy/flights/flight_elements.h"
#include "economy/gifts.h"
#include "economy/mail/mail_system.h"
#include "economy/mail/return_bonus.h"
#include "economy/views/reward_views.h"
#include "economy/windows/fly_object_dialog.h"
#include "economy/windows/mail_dialogs.h"
#include "economy/windows/small_reward_dialogs.h"
#include "economy_test.h"
#include "events/wishes/daily_task_sub_event_item.h"
#include "journal/roulette/roulette_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"

namespace {

struct RewardWindows : Economy {
    // The callbacks append a word and a space, so one comparison proves both their order and that
    // none ran twice.
    std::string story;
    const Ref<RewardDialog> window = Windows()->GetWindow<RewardDialog>("RewardDialog");
    PopupCallback NoteClose() {
        return [this](PopupCallbackParameters) { story += "closed "; };
    }
    // They are given, and the story tells how their window ends.
    void Give(const std::vector<Products::Product>& products, bool inTurn = false) {
        const auto data = MakeShared<RewardDialogData>();
        // Called when the last flying product has arrived. That can be before or after "closed",
        // depending on whether the window waits for the flight.
        data->OnLastProductEndFlyght = [this] { story += "landed "; };
        Gifts::Give(products, "Test",
                    {.data = data, .closed = NoteClose(), .done = [this] { story += "done "; }, .inTurn = inTurn});
    }
    void GiveCoinsAndKeys(bool inTurn = false) {
        Give({Products::Of(RewardType::Coins, 300), Products::Of(RewardType::Keys, 2)}, inTurn);
    }
};

} // namespace

TEST_F(RewardWindows, GrantFirstAndShowAfter) {
    GiveCoinsAndKeys();
    Pass(2);
    // The disk already has 1000 + 300 while the display still says 1000.
    EXPECT_EQ(OnDisk()->progress->Coins(), 1300);
    EXPECT_EQ(Shown("coins"), 1000);
    // An escape and two taps in a row must end in one flight, one close and one payment.
    window->TryCloseWindowByEscapeButton();
    window->ProcessReward();
    window->ProcessReward();
    Pass(3);
    EXPECT_EQ(story, "landed closed done ");
    EXPECT_EQ((std::vector{Shown("coins"), Shown("keys"), progress->Coins()}), (std::vector{1300, 12, 1300}));
}

TEST_F(RewardWindows, GiveWhatTheQueueStillHoldsBack) {
    GiveCoinsAndKeys();
    const auto crafted = Windows()->GetWindow<UICraftedBoostersPopUp>(UIConstants::POPUP_CRAFTED_BOSTERS);
    const int before = Balance(RewardType::BoosterRadar);
    // SetData pays at once, though the reward window keeps this one from opening. When its turn
    // comes it must not pay again, or the balance would be before + 4.
    crafted->SetData({BaseReward::CreateRewardByType(RewardType::BoosterRadar, 2)});
    EXPECT_FALSE(crafted->IsOpened());
    EXPECT_EQ(Balance(RewardType::BoosterRadar), before + 2);
    window->CloseImmediately();
    Pass(1);
    EXPECT_TRUE(crafted->IsOpened());
    EXPECT_EQ(Balance(RewardType::BoosterRadar), before + 2) << "once";
}

TEST_F(RewardWindows, ThePrizeOfAnotherDayShowsItsAmountElsewhere) {
    const auto prize = Read<DailyBonusRewardItem>(R"(<DailyBonusRewardItem text="now"><presets>
        <look preset="Active" go="open" text="now"/><look preset="Locked" go="shut" text="later"/></presets>
        <Object name="open"><Text name="now"/></Object><Object name="shut"><Text name="later"/></Object></DailyBonusRewardItem>)");
    // The amount is set before the look, and still has to end up in the text that the later look
    // names.
    prize->SetReward({RewardType::Coins, 250});
    prize->SetPreset(DailyBonusRewardItem::RewardItemPreset::Locked);
    EXPECT_FALSE(prize->Object().Find("open")->IsActive());
    EXPECT_EQ(prize->Object().Find("shut/later")->Get<engine::Text>()->GetText(), "250");
}

TEST_F(RewardWindows, CloseWhateverThereIsToFly) {
    // With nothing to fly there is no "landed", but the window still closes and reports, so
    // whoever waits for done can go on.
    Give({});
    window->ProcessReward();
    Pass(1);
    EXPECT_EQ(std::exchange(story, {}), "closed done ");

    // The first has lost its way to fly; the second still flies as itself.
    GiveCoinsAndKeys();
    window->GetInChildren<UIFlightElementRewardCoin>(true)->Destroy();
    window->ProcessReward();
    Pass(3);
    EXPECT_EQ(story, "landed closed done ");
    EXPECT_EQ((std::vector{Shown("coins"), Shown("keys")}), (std::vector{1300, 12}));
}

TEST_F(RewardWindows, ClosedInMidFlightTheyCostNothingAndStillReportOnce) {
    GiveCoinsAndKeys();
    window->ProcessReward();
    // One frame gets the flight under way but not to its end, so "landed" comes after "done" here.
    Frame();
    window->CloseImmediately();
    Pass(4);
    EXPECT_EQ(story, "closed done landed ");
    EXPECT_EQ((std::vector{Shown("coins"), Shown("keys")}), (std::vector{1300, 12}));
}

TEST_F(RewardWindows, EachQueuedRewardIsSafeAtOnceAndGetsItsTurn) {
    // One frame later the three gifts are on disk, 1000 + 3 * 300 = 1900, before a single tap.
    for (int i = 0; i < 3; ++i) GiveCoinsAndKeys(true);
    Frame();
    EXPECT_EQ(OnDisk()->progress->Coins(), 1900);
    for (int i = 0; i < 3; ++i) {
        window->ProcessReward();
        Pass(4);
        EXPECT_EQ(std::exchange(story, {}), "landed closed done ");
    }
    EXPECT_EQ((std::vector{Shown("coins"), progress->Coins()}), (std::vector{1900, 1900}));
}

TEST_F(RewardWindows, OwedOnesArePaidWhenTheyHaveBeenSeen) {
    const std::vector<Products::Product> coins = {Products::Of(RewardType::Coins, 300)};
    // Owe leaves the payment to the action, which waits for the tap, so the balance is still 1000
    // after two seconds. The action refers to coins, which has to live until then.
    Gifts::Owe(coins, Action<>([&] { Products::UseAll(coins); }));
    Pass(2);
    EXPECT_EQ((std::vector{Shown("coins"), progress->Coins()}), (std::vector{1000, 1000}));
    window->ProcessReward();
    Pass(3);
    EXPECT_EQ((std::vector{Shown("coins"), OnDisk()->progress->Coins()}), (std::vector{1300, 1300}));
    // An ordinary gift now: 1300 + 300 = 1600. If the owed action ran once more, it would be 1900.
    GiveCoinsAndKeys();
    window->Close();
    Pass(3);
    EXPECT_EQ(progress->Coins(), 1600) << "once";
}

TEST_F(RewardWindows, EndlessEnergyBeginsWhenItIsCollected) {
    Give({Products::Of(RewardType::UnlimEnergy, 1800)});
    // This is longer than the 1800 given, so a countdown that began with the gift would have run
    // out by now.
    Clock::Advance(3600); // the machine sleeps
    Pass(1);
    window->ProcessReward();
    EXPECT_EQ(Balance(RewardType::UnlimEnergy), 1800);
}

TEST_F(RewardWindows, LeaveAHiddenHudHidden) {
    const Ref<HUDWindow> hud = Windows()->HUDManager->HUDItem().As<HUDWindow>();
    // Held to the end of the test, so after the reward window has shown the HUD, closing must
    // bring back NONE.
    const Hold away = HUDWindow::Away();
    GiveCoinsAndKeys();
    EXPECT_NE(hud->CurrentConstraints(), TopHUDConstraints::NONE);
    window->Close();
    EXPECT_EQ(hud->CurrentConstraints(), TopHUDConstraints::NONE);
}

// ---- Letters

TEST_F(RewardWindows, AChaptersLetterPaysOnce) {
    const Shared<Mail> mail = game->MailSystem()->GetMailById("trainingReward");
    // Claimed before its window opens, so the tap must not pay again: 1000 + 50, not 1100.
    game->MailSystem()->ClaimMail(mail, true);
    game->MailSystem()->AddMailAndOpenInQueue(mail, NoteClose(), "training");
    Pass(2);
    Windows()->GetWindow<RewardDialog>("ChapterCompletedRewardDialog")->ProcessReward();
    Pass(4);
    EXPECT_EQ(story, "closed ");
    EXPECT_EQ((std::vector{Shown("coins"), progress->Coins()}), (std::vector{1050, 1050}));
}

TEST_F(RewardWindows, ALetterInTheInboxPaysOnceHoweverItsWindowCloses) {
    MailSystem& post = *game->MailSystem();
    post.AddMail("MissingFor3Days");
    // Adding the same letter twice must leave one to claim. The close callback, a second way of
    // closing and a claim by hand then come to a single payment, from 1000 to 1100.
    post.AddMail("MissingFor3Days");
    const Shared<Mail> mail = post.GetMailById("MissingFor3Days");
    const auto popup = post.AddMailAndOpen(mail, [&](PopupCallbackParameters) { post.ClaimMail(mail, false); });
    popup->TryCloseWindowByEscapeButton();
    popup->OnContinueButtonClick();
    post.ClaimMail(post.GetMailById("MissingFor3Days"), false);
    Pass(2);
    EXPECT_TRUE(OnDisk()->GetMailIds().empty());
    EXPECT_EQ((std::vector{Shown("coins"), OnDisk()->progress->Coins()}), (std::vector{1100, 1100}));
}

TEST_F(RewardWindows, TheReturnBonusIsForMoreThanItsDays) {
    progress->saveTime = int(Clock::CalendarNow()) - 10 * 24 * 3600;
    EXPECT_FALSE(ReturnBonusController().HaveReturnBonus());
    // Ten days are 864000 seconds. Exactly that gives no bonus; one second more does.
    --progress->saveTime;
    EXPECT_TRUE(ReturnBonusController().HaveReturnBonus());
}

// ---- The small ones

TEST_F(RewardWindows, ANoticeOfCoinsTakesTwoTapsAndReportsOnce) {
    const auto notice = Windows()->GetWindow<RewardReceivedDialog>("RewardReceivedDialog");
    notice->Open(NoteClose(), {UIRewardType::Coins, 50, 0});
    EXPECT_EQ(TextOf("RewardReceivedDialog/panel/description"), "50 coins for your pocket.");
    // The first tap leaves the window open, the second closes it and the third must not report
    // again.
    notice->OnContinueButtonClick();
    EXPECT_EQ(story, "");
    notice->OnContinueButtonClick();
    notice->OnContinueButtonClick();
    EXPECT_EQ(story, "closed ");
}

TEST_F(RewardWindows, APrizeFliesOffByItselfAndAFailedSpinShowsNone) {
    Products::ProductsPack pack;
    pack.products = {Products::Of(RewardType::Coins, 120)};
    // The pack is paid for before the window opens, and nobody taps: after 1.3 seconds the display
    // still says 1000, two seconds later 1120.
    pack.Use();
    Windows()->GetWindow("QuestRewardDialog")->Open(NoteClose(), {&pack});
    Pass(1.3);
    EXPECT_EQ(Shown("coins"), 1000);
    Pass(2);
    EXPECT_EQ(Shown("coins"), 1120);
    // Closes inside Open, so "closed" is there without any Pass.
    Windows()->GetWindow("RouletteRewardDialog")->Open(NoteClose(), {MakeShared<Roulette>()});
    EXPECT_EQ(story, "closed closed ");
}

TEST_F(RewardWindows, GainsFromElsewhereAllFlyEvenIfTheyComeLate) {
    const auto host = Windows()->GetWindow<FlyObjectDialog>("FlyObjectDialog");
    const auto addStars = [&](int stars) {
        FlyEffectData record;
        record.pointsInHO = stars;
        record.duration = 0.5f;
        progress->SetStars(progress->Stars() + stars);
        host->RewardOperation<CustomizationStarsAddPointsProcess>()->Add(record);
    };
    addStars(2);
    host->OpenInQueue([&](PopupCallbackParameters) { story += TextOf("starsCount"); });
    Pass(0.3);
    // Comes when the dialog has been open for 0.3 seconds. The running show has to take it in
    // instead of closing without it.
    addStars(3);
    FlyEffectDailyTaskData task;
    task.dailyTaskItem = MakeShared<DailyTasks::DailyTaskSubEventItem>();
    task.dailyTaskItem->MainUIDisplayingProgress = 4;
    host->RewardOperation<DailyTaskAddPointsProcess>()->Add(task);
    Pass(3);
    // The callback writes down the star counter on closing; "10" and not "1010" shows that it ran
    // once.
    EXPECT_EQ(story, "10");
    EXPECT_EQ(task.dailyTaskItem->MainUIDisplayingProgress, 0);
}
