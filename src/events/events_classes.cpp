#include "events/events_classes.h"

#include "events/buddy/buddy_event_item.h"
#include "events/events_steps.h"
#include "events/line/line_event.h"
#include "events/reminders/more_games.h"
#include "events/reminders/reminders.h"
#include "events/special_events/hud/skin_switch.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/parts/currency_parts.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/parts/icon_parts.h"
#include "events/special_events/parts/lock_quests_part.h"
#include "events/special_events/parts/match3_parts.h"
#include "events/special_events/parts/presentation_parts.h"
#include "events/special_events/parts/reward_parts.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events/special_event_settings.h"
#include "events/special_events/windows/ui_animated_item.h"
#include "events/streak/streak_event.h"
#include "events/subscription/boost_parts.h"
#include "events/subscription/subscription_event.h"
#include "events/tournaments/event_ui_points.h"
#include "events/tournaments/m3_tournament_settings.h"

static void AddEventParts() {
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
    Classes::Add<WindowEventPart>("WindowEventPart");
}

void AddEventsClasses() {
    AddEventParts();
    AddEventsSteps();
    Classes::Add<CrossPromoEventItem>("CrossPromoEventItem");
    Classes::Add<EventUIPoints>("EventUIPoints");
    Classes::Add<FacebookSignInReminder>("FacebookSignInReminder");
    Classes::Add<FollowUsReminder>("FollowUsReminder");
    Classes::Add<LineEventItem>("LineEventItem");
    Classes::Add<M3TournamentSettings>("M3TournamentSettings");
    Classes::Add<MoreGamesBanner>("MoreGamesBanner");
    Classes::Add<MoreGamesController>("MoreGamesController");
    Classes::Add<MoreGamesEventItem>("MoreGamesEventItem");
    Classes::Add<NotifyMeReminder>("NotifyMeReminder");
    Classes::Add<RateUsReminder>("RateUsReminder");
    Classes::Add<RemindersEventItem>("RemindersEventItem");
    Classes::Add<RewardNestedEventData>("RewardNestedEventData");
    Classes::Add<SkinSwitchMainUpdater>("SkinSwitchMainUpdater");
    Classes::Add<SpecialEventItem>("SpecialEventItem");
    Classes::Add<SpecialEventPointsUISettings>("SpecialEventPointsUISettings");
    Classes::Add<SpecialEventSettings>("SpecialEventSettings");
    Classes::Add<StreakEventItem>("StreakEventItem");
    Classes::Add<SubscriptionEvent>("SubscriptionEvent");
    Classes::Add<SubscriptionSettings>("SubscriptionSettings");
    Classes::Add<SubscriptionViewCoinsUpdater>("SubscriptionViewCoinsUpdater");
    Classes::Add<SubscriptionViewPurchase>("SubscriptionViewPurchase");
    Classes::Add<UIAnimatedItem>("UIAnimatedItem");
    Classes::Add<UIEventProgressCountManager>("UIEventProgressCountManager");
    Classes::Add<UISpecialEventHUDElement>("UISpecialEventHUDElement");
    Classes::Add<UISpecialEventIcon>("UISpecialEventIcon");
    Classes::Add<UISpecialEventIconPlacements>("UISpecialEventIconPlacements");
}
