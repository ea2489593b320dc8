/*
 * Makes the classes of the events known by name and fills the testers' panel with entries that
 * start events, move them on and open their windows. AddEventsClasses is the way in; it hands some
 * families to their own functions and adds the rest itself. The panel's entries do their work when
 * tapped; many use RunningEvent to have a started event and then open a window that gets it. What
 * they change stays with the event, so one entry can alter what another shows, as with the wins of
 * "Streak".
 */
#include "events/events_classes.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "devtools/cheats/asleep.h"
#include "engine/scene/set_attribute.h"
#include "events/boards/board_classes.h"
#include "events/clinic/late_thanks.h"
#include "events/clinic/toy_shop.h"
#include "events/daily_classes.h"
#include "events/events_steps.h"
#include "events/fair/tournament_classes.h"
#include "events/fair/tournament_icons.h"
#include "events/pim/buddy_classes.h"
#include "events/reminders/more_games.h"
#include "events/reminders/rate_us_dialog.h"
#include "events/reminders/reminders.h"
#include "events/special_events/event_ui_points.h"
#include "events/special_events/hud/special_event_hud_elements.h"
#include "events/special_events/hud/special_event_icon_placements.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/parts/currency_parts.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/parts/icon_parts.h"
#include "events/special_events/parts/lock_quests_part.h"
#include "events/special_events/parts/match3_parts.h"
#include "events/special_events/parts/presentation_parts.h"
#include "events/special_events/parts/reward_parts.h"
#include "events/special_events/parts/ui_event_part.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events/special_event_settings.h"
#include "events/special_events/special_events_controller.h"
#include "events/special_events/windows/special_event_windows.h"
#include "events/special_events/windows/ui_animated_item.h"
#include "events/subscription/boost_parts.h"
#include "events/subscription/subscription_event.h"
#include "events/sunflower/line_event.h"
#include "events/sunflower/line_event_dialogs.h"
#include "events/sunflower/line_progress_dialog.h"
#include "events/sunflower/line_progress_view.h"
#include "events/sunflower/washing_line.h"
#include "events/tower/streak_event.h"
#include "events/tower/streak_windows.h"
#include "events/wishes/daily_task_icon.h"
#include "ui/windows/ui_main_controller.h"

static void AddEventParts() {
    // The text is the name under which a class is found, and the type is what it stands for.
    // Renaming the C++ class alone leaves the known name as it was; changing the text means that
    // whatever still uses the old name no longer finds it.
    Classes::Add<BoostChestBoostersPart>("BoostChestBoostersPart");
    Classes::Add<BoostFreeMovesPart>("BoostFreeMovesPart");
    Classes::Add<BoostRewardCoinPart>("BoostRewardCoinPart");
    Classes::Add<CurrencyPart>("CurrencyPart");
    Classes::Add<CutScenePart>("CutScenePart");
    Classes::Add<EndCutscenePart>("EndCutscenePart");
    Classes::Add<FinishCutscenePart>("FinishCutscenePart");
    Classes::Add<FueCurrencyPart>("FueCurrencyPart");
    Classes::Add<HOEventSavePart>("HOEventSavePart");
    Classes::Add<HUDAdditionalPart>("HUDAdditionalPart");
    Classes::Add<IconPart>("IconPart");
    Classes::Add<ImproveLifesPart>("ImproveLifesPart");
    Classes::Add<InitialCutscenePart>("InitialCutscenePart");
    Classes::Add<LevelEventPart>("LevelEventPart");
    Classes::Add<LevelTagPart>("LevelTagPart");
    Classes::Add<LevelGraphicsPart>("LevelGraphicsPart");
    Classes::Add<LineEventEndCutscenePart>("LineEventEndCutscenePart");
    Classes::Add<LineEventHOTaskLogic>("LineEventHOTaskLogic");
    Classes::Add<LockQuestsPart>("LockQuestsPart");
    Classes::Add<MoreGamesPart>("MoreGamesPart");
    Classes::Add<OfferControllerPart>("OfferControllerPart");
    Classes::Add<RadiduLineEventAnalyticsPart>("RadiduLineEventAnalyticsPart");
    Classes::Add<RemindersIconPart>("RemindersIconPart");
    Classes::Add<ReskinEventPart>("ReskinEventPart");
    Classes::Add<RewardEventPart>("RewardEventPart");
    Classes::Add<RewardIconPart>("RewardIconPart");
    Classes::Add<RewardPart>("RewardPart");
    Classes::Add<StartCutScenePart>("StartCutScenePart");
    Classes::Add<StartWindowEventPart>("StartWindowEventPart");
    Classes::Add<StreakEventPart>("StreakEventPart");
    Classes::Add<SubscriptionPart>("SubscriptionPart");
    Classes::Add<UIEventPart>("UIEventPart");
    Classes::Add<WindowEventPart>("WindowEventPart");
}

static void AddToyShopClasses() {
    // Names from the ItemShop namespace carry it in the text; the windows and views further down
    // are global and carry none.
    Classes::Add<ItemShop::ItemShopEventItem>("ItemShop.ItemShopEventItem");
    Classes::Add<ItemShop::ItemShopRewardPart>("ItemShop.ItemShopRewardPart");
    Classes::Add<ItemShop::LateThanks>("ItemShop.LateThanks");
    Classes::Add<ItemShop::ToyShopEventAnalyticsPart>("ItemShop.ToyShopEventAnalyticsPart");
    Classes::Add<ItemShop::ItemShopRewards>("ItemShop.ItemShopRewards");
    Classes::Add<ItemShop::UIToyShopResources>("ItemShop.UIToyShopResources");
    Classes::Add<ItemShop::ItemShopHOTaskLogic>("ItemShop.ItemShopHOTaskLogic");
    Classes::Add<StartEventDialogToyShop>("StartEventDialogToyShop");
    Classes::Add<ToyShopInfoEventDialog>("ToyShopInfoEventDialog");
    // This class comes from events/clinic/toy_shop.h. The header of the same name in
    // events/collection also defines ToyShopMainEventDialog and ToyShopProgressDialog, so the two
    // can't be included together.
    Classes::Add<ToyShopMainEventDialog>("ToyShopMainEventDialog");
    // Adds nothing to ToyShopProgressDialog, but has a name of its own and so needs its own entry.
    Classes::Add<ToyShopProgressCountDialog>("ToyShopProgressCountDialog");
    Classes::Add<ToyShopProgressDialog>("ToyShopProgressDialog");
    Classes::Add<ToyShopRewardDialog>("ToyShopRewardDialog");
    Classes::Add<UIItemShopAnimatedGift>("UIItemShopAnimatedGift");
    Classes::Add<UIItemShopIcon>("UIItemShopIcon");
    Classes::Add<UIToyReveal>("UIToyReveal");
    Classes::Add<UIToyShopBed>("UIToyShopBed");
    Classes::Add<UIToyShopItem>("UIToyShopItem");
    Classes::Add<UIToyShopLine>("UIToyShopLine");
    Classes::Add<UIToyShopProgressBarPart>("UIToyShopProgressBarPart");
}

// In seconds: 24 * 3600.
static constexpr int Day = 86400;

static Shared<SpecialEventItem> RunningEvent(const char* id) {
    const auto events = Game()->SpecialEvents();
    const Shared<SpecialEventItem> event = events->GetSpecialItemById(id);
    // An event that has started is left as it is, with its time and its progress; another one is
    // run for a day from now. The id must be one that the controller knows, as the event is used
    // at once.
    if (!event->Started()) events->RunNow(id, Day);
    return event;
}
static void OpenAbout(const char* eventId, const char* window) {
    const Ref<SpecialEventItem> event = RunningEvent(eventId); // first, as its beginning may remove its windows
    // The window gets the event as its parameter, so one window can be shown for different events.
    Windows()->GetWindow(window)->Open({}, {event});
}
static Ref<SpecialEventItem> TowerOfTwoTiers() {
    const Ref<SpecialEventItem> tower = RunningEvent("Streak");
    // A reference into the part, so the line below writes to the event itself.
    int& wins = tower->GetPart<StreakEventPart>()->ProgressLevels;
    // Raises and doesn't lower: 1 win becomes 4, while 6 stay 6. Calling it again therefore
    // changes nothing more.
    wins = std::max(wins, 4);
    return tower;
}

// No calendar has these.
static void AddAsleepEvents() {
    Asleep::Add("A month's subscription", [] {
        // The first subscription serves as the example, so there has to be one.
        const Shared<SubscriptionEvent> month = Game()->SpecialEvents()->subscriptions->items.front();
        // The end is set before the start, so StartEvent finds a date that lies ahead. With 30
        // days it is 30 * 86400 = 2592000 seconds after the server's time.
        month->SetFinishDate(DateTimeUtils::GetServerTime() + month->subscriptionDayLength * Day);
        month->StartEvent();
    });
    Asleep::Add("The subscription ends", [] { Game()->SpecialEvents()->subscriptions->items.front()->EndEvent(); });
    Asleep::Add("Other games", [] {
        Game()->SpecialEvents()->RunNow("OtherGames", Day);
        const Ref<BaseDialog> window = Windows()->GetWindow("OtherGamesDialog");
        window->Open();
        // The controller sits inside the window, so it is reached through the window, and its
        // icons are brought up to date once that is open.
        window->GetInChildren<MoreGamesController>()->UpdateIcons();
    });
    Asleep::Add("Wins in a row at the stall: one more", [] {
        const Shared<SpecialEventItem> streak = Game()->SpecialEvents()->GetSpecialItemById("Streak");
        // The tap that starts the event adds no win; later taps raise the count by one while it
        // runs. The number is written straight into the part, without a level being played.
        if (streak->Started())
            ++streak->GetPart<StreakEventPart>()->ProgressLevels;
        else
            Game()->SpecialEvents()->RunNow("Streak", Day);
        streak->TryShowPopup();
    });
    Asleep::Add("... and what stands over the next level", [] {
        // The event is taken as it is and not started here, so the window shows the state that
        // other entries have left.
        const Ref<SpecialEventItem> streak = Game()->SpecialEvents()->GetSpecialItemById("Streak");
        Windows()->GetWindow("StreakPartForTaskDialog")->Open({}, {streak});
    });
    Asleep::Add("... how Maud invites to them", [] { OpenAbout("Streak", "StreakStartDialog"); });
    // This entry and the next two lift the wins to at least 4. The value stays with the event, so
    // the entry that adds a win goes on from there: 4 becomes 5.
    Asleep::Add("... how high the tower is",
                [] { Windows()->GetWindow("UIStreakPointPopup")->Open({}, {TowerOfTwoTiers()}); });
    Asleep::Add("... and how glad Maud is",
                [] { Windows()->GetWindow("UIStreakCongratulationsPopup")->Open({}, {TowerOfTwoTiers()}); });
    Asleep::Add("... also beside a level",
                [] { Windows()->GetWindow("UIStreakMatch3Popup")->Open({}, {TowerOfTwoTiers()}); });
    Asleep::Add("An event of all the other parts", [] {
        const Shared<SpecialEventItem> event = RunningEvent("EveryPart");
        // Done before the window opens, so that it finds this part already completed.
        event->GetPart<FueCurrencyPart>()->CompleteFue();
        OpenAbout("EveryPart", "UILabradorEventPopUp");
        for (const auto& older :
             Windows()->GetWindow("UILabradorEventPopUp")->Object().GetAllInChildren<UISpecialEventWindow>(true)) {
            // The windows inside are given the "Streak" tower and not "EveryPart". TowerOfTwoTiers
            // is called anew for each of them, which changes nothing after the first call.
            older->OpenWindow(TowerOfTwoTiers(), {});
            older->ShowWindowImmediately();
        }
    });
    Asleep::Add("... and the window that others open for it", [] {
        // The same params go to the question and to the opening, so the part judges just what it
        // is then asked to show.
        const UISpecialEventParams params{.invokerKey = "samples"};
        const Ref<WindowEventPart> part = RunningEvent("EveryPart")->GetPart<WindowEventPart>();
        if (part->CanOpenWindowWithParams(params)) part->OpenWindow(params); // not without a tower to show
    });
    Asleep::Add("Reminders that nobody gets", [] {
        const Ref<RemindersIconPart> part = RunningEvent("MoreReminders")->GetPart<RemindersIconPart>();
        part->CheckReminders();
        part->OnIconClick();
    });
    Asleep::Add("A tournament's points beside its icon", [] { RunningEvent("PointsBeside"); });
    Asleep::Add("Savings in three steps", [] { OpenAbout("ThreeCats", "ThreeCatsDialog"); });
    Asleep::Add("... how they invite", [] { OpenAbout("ThreeCats", "ThreeCatsStartDialog"); });
    Asleep::Add("A room's result tells of each event by itself, on and off", [] {
        // Static, so it outlives the tap: it tells the next one whether the points are there and
        // have to go.
        static Ref<SceneObject> points;
        SceneObject& result = Windows()->GetWindow("EndLevelDialog")->Object();
        // Asked before anything is made or destroyed, so it still describes the state before the
        // tap. If there are points, this tap turns them off and the usual animation comes back; if
        // not, the sample's is set.
        engine::SetAttribute(result, "animationSettingsOpen",
                             points ? "settings/HOEnter/Results/reveal" : "events/samples/Result");
        if (points) return points->Destroy();
        points =
            engine::FindAsset<engine::Layout>("events/samples/earned_points")->Make(result.FindBelow("table").Get());
    });
    Asleep::Add("The tallest sunflower: one level further", [] {
        const Ref<SpecialEventItem> line = RunningEvent("RevuzuZavidaviv");
        // Progress goes first, so the window opens on the new state. The event keeps running
        // between taps, and a further tap adds to it.
        line.As<LineEventItem>()->IncreaseProgress();
        Windows()->GetWindow("RevuzuZavidavivMainDialog")->Open({}, {line});
    });
    Asleep::Add("The washing-line express: one stop further", [] {
        const Ref<LineEventItem> line = RunningEvent("WashingLine").As<LineEventItem>();
        line->IncreaseProgress();
        // Here the event is asked to show its own popup, while the two entries below name a
        // window.
        line->TryShowPopup();
    });
    Asleep::Add("... how it invites", [] { OpenAbout("WashingLine", "LabradorStartDialog"); });
    Asleep::Add("... beside a level on Valentine's day", [] { OpenAbout("WashingLine", "LabradorPartValentinesDay"); });
    Asleep::Add("Maud's exam: levels of an event", [] { RunningEvent("Exam")->TryShowPopup(); });
    // The class of this dialog is registered with the daily ones, in events/daily_classes.cpp.
    Asleep::Add("... on St Patrick's day", [] { OpenAbout("Exam", "StPatrickChallengeDialog"); });
    Asleep::Add("The toy clinic's bar", [] {
        const auto bar = Windows()->GetWindow<ToyShopProgressDialog>("ToyShopProgressDialog");
        bar->Open({}, {Ref<SpecialEventItem>(RunningEvent("ToyShop"))});
        // Its target is the place where it already stands, so it has no way to go to a level's
        // window.
        bar->SetTargetPos(bar->Object().Position());
    });
    Asleep::Add("A box for won levels", [] {
        const auto events = Game()->SpecialEvents();
        events->RunNow("LevelsBox", Day);
        events->GetSpecialItemById("LevelsBox")->TryShowPopup();
    });
    Asleep::Add("May we send you word?", "AskForPushesDialog");
    // The length is in seconds: 3600 locks for an hour. The entry below runs the same event for 0
    // seconds, so its time is over at once.
    Asleep::Add("Later quests locked for an hour", [] { Game()->SpecialEvents()->RunNow("QuestLock", 3600); });
    Asleep::Add("... and open again", [] { Game()->SpecialEvents()->RunNow("QuestLock", 0); });
}

// The panel's entries are added before many of the classes they use. That works because a lambda
// does its work when it is tapped, not when it is added here.
void AddEventsClasses() {
    AddEventParts();
    AddAsleepEvents();
    AddEventsSteps();
    AddToyShopClasses();
    AddTournamentClasses();
    AddDailyClasses();
    AddBoardClasses();
    AddBuddyClasses();
    Classes::Add<CrossPromoEventItem>("CrossPromoEventItem");
    Classes::Add<EventUIPoints>("EventUIPoints");
    Classes::Add<FacebookSignInReminder>("FacebookSignInReminder");
    Classes::Add<FollowUsReminder>("FollowUsReminder");
    Classes::Add<LabradorPartValentinesDay>("LabradorPartValentinesDay");
    Classes::Add<LabradorStartDialog>("LabradorStartDialog");
    Classes::Add<LineEventDialog>("LineEventDialog");
    Classes::Add<LineEventItem>("LineEventItem");
    Classes::Add<LineEventStartDialog>("LineEventStartDialog");
    Classes::Add<MoreGamesBanner>("MoreGamesBanner");
    Classes::Add<MoreGamesController>("MoreGamesController");
    Classes::Add<MoreGamesEventItem>("MoreGamesEventItem");
    Classes::Add<NotifyMeReminder>("NotifyMeReminder");
    Classes::Add<RateUsDialog>("RateUsDialog");
    Classes::Add<RateUsReminder>("RateUsReminder");
    Classes::Add<RemindersEventItem>("RemindersEventItem");
    Classes::Add<RewardForNLevelsDialog>("RewardForNLevelsDialog");
    Classes::Add<RewardForNLevelsExtendedDialog>("RewardForNLevelsExtendedDialog");
    Classes::Add<RewardNestedEventData>("RewardNestedEventData");
    // The spelling is shared with the event's id in the panel's entry. Such names are compared as
    // text, so the compiler notices no slip in them.
    Classes::Add<RevuzuZavidavivProgressView>("RevuzuZavidavivProgressView");
    Classes::Add<RevuzuZavidavivUIPart>("RevuzuZavidavivUIPart");
    Classes::Add<RevuzuZavidavivProgressCountDialog>("RevuzuZavidavivProgressCountDialog");
    Classes::Add<SpecialEventItem>("SpecialEventItem");
    Classes::Add<SpecialEventPointsUISettings>("SpecialEventPointsUISettings");
    Classes::Add<SpecialEventSettings>("SpecialEventSettings");
    Classes::Add<StreakEventItem>("StreakEventItem");
    Classes::Add<SubscriptionEvent>("SubscriptionEvent");
    Classes::Add<SubscriptionSettings>("SubscriptionSettings");
    Classes::Add<SubscriptionViewCoinsUpdater>("SubscriptionViewCoinsUpdater");
    Classes::Add<SubscriptionViewPurchase>("SubscriptionViewPurchase");
    Classes::Add<UIAnimatedGift>("UIAnimatedGift");
    Classes::Add<UIAnimatedItem>("UIAnimatedItem");
    // The icon alone is added here; the board and its wishes are added by AddDailyClasses.
    Classes::Add<UIDailyTaskEventIcon>("UIDailyTaskEventIcon");
    Classes::Add<UIEventProgressCountManager>("UIEventProgressCountManager");
    Classes::Add<UIEventTimerHUDElement>("UIEventTimerHUDElement");
    Classes::Add<UIEventWindow>("UIEventWindow");
    Classes::Add<UILabradorEventBackground>("UILabradorEventBackground");
    Classes::Add<UILabradorEventPopUp>("UILabradorEventPopUp");
    Classes::Add<UILabradorValentinesDayEventIcon>("UILabradorValentinesDayEventIcon");
    Classes::Add<UILevelsEventPopup>("UILevelsEventPopup");
    Classes::Add<UILineEventReward>("UILineEventReward");
    Classes::Add<UILineEventSpineCharater>("UILineEventSpineCharater");
    Classes::Add<UILineEventWindow>("UILineEventWindow");
    Classes::Add<UILineProgress>("UILineProgress");
    Classes::Add<UILineReward>("UILineReward");
    Classes::Add<UIPiggyBankAnimatedItem>("UIPiggyBankAnimatedItem");
    Classes::Add<UIRemindersIcon>("UIRemindersIcon");
    Classes::Add<UIRewardForNLevelsWindow>("UIRewardForNLevelsWindow");
    Classes::Add<UIRewardForNLevelsWindowExtended>("UIRewardForNLevelsWindowExtended");
    Classes::Add<UISpecialEventHUDElement>("UISpecialEventHUDElement");
    Classes::Add<UISpecialEventIcon>("UISpecialEventIcon");
    Classes::Add<UISpecialEventIconPlacements>("UISpecialEventIconPlacements");
    Classes::Add<UISpecialEventPopup>("UISpecialEventPopup");
    Classes::Add<UISpecialEventWindow>("UISpecialEventWindow");
    // The windows of "Streak" begin here. The panel's entries ask for five of them by these same
    // names, so keep the two in step when one is renamed.
    Classes::Add<StreakMainDialog>("StreakMainDialog");
    Classes::Add<StreakPartForTaskDialog>("StreakPartForTaskDialog");
    Classes::Add<StreakStartDialog>("StreakStartDialog");
    Classes::Add<UIStreakCongratulationsPopup>("UIStreakCongratulationsPopup");
    Classes::Add<UIStreakMainPopUp>("UIStreakMainPopUp");
    Classes::Add<UIStreakMatch3Popup>("UIStreakMatch3Popup");
    Classes::Add<UIStreakPointPopup>("UIStreakPointPopup");
    Classes::Add<UIStreakPopup>("UIStreakPopup");
    Classes::Add<UIStreakProgressWindow>("UIStreakProgressWindow");
    Classes::Add<UITournamentEventIcon>("UITournamentEventIcon");
    Classes::Add<UITournamentHUDElement>("UITournamentHUDElement");
    Classes::Add<UITournamentTeamStarsEventIcon>("UITournamentTeamStarsEventIcon");
}
