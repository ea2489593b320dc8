/*
 * Defines the event objects that the analytics service hands from a sender to its subscribers. A
 * sender fills in the fields of one class; the class itself decides who hears it, and a handler
 * reads the fields. The base holds the values common to all events, and TypedEvent, between it and
 * each event, supplies Clear. The events of the first part also list their fields in Describe, so
 * that a handler can pick them by name.
 */
#pragma once
#include "prelude.h"

// Events as a class each, whose values are whole numbers; -1 is one that isn't set. Names, modes and places are codes
// that the publisher chooses.
namespace Quillon::Services::AnalyticsService::Events {

// The virtual functions make this a polymorphic type, so typeid of a reference to the base gives
// the class of the actual event. Subscriptions are kept under such a key.
struct BaseAnalyticsEvent {
    virtual ~BaseAnalyticsEvent() = default;
    virtual void Clear() = 0;
    // 0 is a value like any other here: a Payer of 0 has been set, one of -1 hasn't.
    int Version = -1, Revision = -1, Payer = -1, Cheater = -1;
    static void Describe(ClassInfo<BaseAnalyticsEvent>& c) { FIELDS(c, Version, Revision, Payer, Cheater); }
};
// Self must be the very class that derives from this, as in GetQuestEvent :
// TypedEvent<GetQuestEvent>. With another one, Clear would cast the object to a type it doesn't
// have.
template <class Self> struct TypedEvent : BaseAnalyticsEvent {
    // Assigning a new object resets the base's fields too: a GetQuestEvent with QuestId 12 and
    // Payer 1 gets -1 in both. An int added to an event without an initial value would come back
    // as 0, which counts as set.
    void Clear() override { static_cast<Self&>(*this) = Self(); }
};

// A part of other events and not an event itself: it has no common base, so it can't be sent
// alone.
struct UserInventoryModel {
    int CoinsCount = -1, EnergyCount = -1, DestroyBoosterCount = -1, RadarBoosterCount = -1, TimeBoosterCount = -1;
    int LanternBoosterCount = -1, UnlimitedEnergyPack = -1, EnergyPack1Count = -1, EnergyPack2Count = -1;
    int EnergyPack3Count = -1;
    static void Describe(ClassInfo<UserInventoryModel>& c) {
        FIELDS(c, CoinsCount, EnergyCount, DestroyBoosterCount, RadarBoosterCount, TimeBoosterCount);
        FIELDS(c, LanternBoosterCount, UnlimitedEnergyPack, EnergyPack1Count, EnergyPack2Count, EnergyPack3Count);
    }
    // An event that holds an inventory doesn't need this for its own Clear, as the new object
    // assigned there brings a new inventory with it.
    void Clear() { *this = {}; }
};

// ---- Those that the back office hears

struct BuyFurnitureEvent : TypedEvent<BuyFurnitureEvent> {
    int FurnitureId = -1, Location = -1, SpendCoinCount = -1;
    static void Describe(ClassInfo<BuyFurnitureEvent>& c) {
        // Takes in the fields of the base, since handlers name Payer, Cheater and Revision beside
        // the event's own.
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, FurnitureId, Location, SpendCoinCount);
    }
};
struct CollectReardEvent : TypedEvent<CollectReardEvent> {
    int Source = -1, GameDay = -1, QuestId = -1, RewardType = -1, Amount = -1;
    UserInventoryModel UserInventory;
    static void Describe(ClassInfo<CollectReardEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        // The inventory is one field here, with its own fields inside it, which is why a handler
        // puts it in a separate step.
        FIELDS(c, Source, GameDay, QuestId, RewardType, Amount, UserInventory);
    }
};
struct CompleteQuestEvent : TypedEvent<CompleteQuestEvent> {
    int QuestId = -1, GameDay = -1, RenovationId = -1, Location = -1;
    static void Describe(ClassInfo<CompleteQuestEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, QuestId, GameDay, RenovationId, Location);
    }
};
// The event that the back office's adapter subscribes to. Its handler sends QuestId, GameDay and
// the base's Revision; Payer and Cheater stay behind.
struct GetQuestEvent : TypedEvent<GetQuestEvent> {
    int QuestId = -1, GameDay = -1;
    static void Describe(ClassInfo<GetQuestEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, QuestId, GameDay);
    }
};
struct InAppPurchaseEvent : TypedEvent<InAppPurchaseEvent> {
    // Type, price and currency are described, but the purchase handler doesn't name them, so
    // setting them changes nothing in what it sends.
    int PurchaseId = -1, PurchaseAmount = -1, PurchaseType = -1, PurchasePrice = -1, PurchaseCurrency = -1;
    int GameDay = -1, SpendCoinsCount = -1, SpeedEventId = -1;
    static void Describe(ClassInfo<InAppPurchaseEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, PurchaseId, PurchaseAmount, PurchaseType, PurchasePrice, PurchaseCurrency, GameDay);
        FIELDS(c, SpendCoinsCount, SpeedEventId);
    }
};
struct LevelUpEvent : TypedEvent<LevelUpEvent> {
    int LevelUps = -1, GameDay = -1;
    UserInventoryModel UserInventory;
    static void Describe(ClassInfo<LevelUpEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, LevelUps, GameDay, UserInventory);
    }
};
struct OpenClubTournamentWindowEvent : TypedEvent<OpenClubTournamentWindowEvent> {
    // Renaming a field also means changing the handler's text, where it is a word in a string that
    // the compiler can't check: MembersCount, for one, is sent from there as Members.
    int Name = -1, LeagueId = -1, GroupId = -1, AliasId = -1, LeaderboardPlace = -1, GameDay = -1, EventTime = -1;
    int EventId = -1, ItemsCount = -1, PlayerItemsCount = -1, TeamId = -1, MembersCount = -1;
    static void Describe(ClassInfo<OpenClubTournamentWindowEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, Name, LeagueId, GroupId, AliasId, LeaderboardPlace, GameDay, EventTime, EventId, ItemsCount);
        FIELDS(c, PlayerItemsCount, TeamId, MembersCount);
    }
};
struct OpenNewHiddenObjectEvent : TypedEvent<OpenNewHiddenObjectEvent> {
    int HiddenObjectName = -1, GameDay = -1;
    static void Describe(ClassInfo<OpenNewHiddenObjectEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, HiddenObjectName, GameDay);
    }
};
struct OpenTopScoreWindowEvent : TypedEvent<OpenTopScoreWindowEvent> {
    int GameDay = -1, Name = -1, GroupId = -1, LeagueId = -1, LeaderboardPlace = -1, EventTime = -1, EventId = -1;
    int ItemsCount = -1;
    static void Describe(ClassInfo<OpenTopScoreWindowEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, GameDay, Name, GroupId, LeagueId, LeaderboardPlace, EventTime, EventId, ItemsCount);
    }
};
struct OpenWindowEvent : TypedEvent<OpenWindowEvent> {
    int Name = -1, GameDay = -1, PromoVersion = -1;
    static void Describe(ClassInfo<OpenWindowEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, Name, GameDay, PromoVersion);
    }
};
struct SpendBoosterEvent : TypedEvent<SpendBoosterEvent> {
    int Name = -1, Amount = -1, HiddenObjectName = -1, Keys = -1, Attempt = -1, TimeSequenceNumber = -1, GameDay = -1;
    static void Describe(ClassInfo<SpendBoosterEvent>& c) {
        c.Base<BaseAnalyticsEvent>();
        FIELDS(c, Name, Amount, HiddenObjectName, Keys, Attempt, TimeSequenceNumber, GameDay);
    }
};

// ---- Those that nobody hears

struct InitializeUserEvent : TypedEvent<InitializeUserEvent> {
    // A text that isn't set is empty, where the numbers use -1. From here on the events have no
    // Describe, so their own fields aren't listed by name; a handler that picks them that way
    // needs one first.
    std::string UserId;
};
struct BuyBoosterEvent : TypedEvent<BuyBoosterEvent> {
    int Name = -1, Amount = -1, SpendCoinsCount = -1, GameDay = -1, Location = -1;
};
struct BuyEnergyEvent : TypedEvent<BuyEnergyEvent> {
    int GameDay = -1, SpendCoinsCount = -1, PackName = -1;
};
// Has the same fields as BuyEnergyEvent, but being a class of its own it doesn't reach that one's
// subscribers.
struct SpendEnergyEvent : TypedEvent<SpendEnergyEvent> {
    int GameDay = -1, SpendCoinsCount = -1, PackName = -1;
};
struct HiddenObjectStartEvent : TypedEvent<HiddenObjectStartEvent> {
    int Name = -1, GameDay = -1, Mode = -1, Keys = -1, Placement = -1, VipDinner = -1, Attempt = -1;
    int ClubTournament = -1, TopScore = -1, GoldBalance = -1, StarsBalance = -1;
};
struct HiddenObjectCompleteEvent : TypedEvent<HiddenObjectCompleteEvent> {
    int Name = -1, Result = -1, GameDay = -1, Mode = -1, TimeLeft = -1, Attempt = -1, Keys = -1, NewKeys = -1;
    int Coloseness = -1, IsExtraTimeUsed = -1, UseLanternCount = -1, UseDestroyCount = -1, UseRadarCount = -1;
    int UseTimeCount = -1, CollectGoldCount = -1, SpendGoldCount = -1, Scores = -1, SpendEnergyCount = -1;
    int Placement = -1, MissTap = -1, VipDinner = -1, TopScoreItems = -1, ClubTournamentItems = -1;
};
struct HiddenObjectFailEvent : TypedEvent<HiddenObjectFailEvent> {
    int Name = -1, GameDay = -1, Mode = -1, Closeness = -1, ExtraTime = -1, Attempt = -1, Stars = -1;
    int SpendGoldCount = -1, VipDinner = -1;
};
// Holds what HiddenObjectFailEvent does, and TimeLeft. The two share no base for this, so a field
// meant for both has to be added twice.
struct HiddenObjectQuitEvent : TypedEvent<HiddenObjectQuitEvent> {
    int Name = -1, GameDay = -1, Mode = -1, TimeLeft = -1, Closeness = -1, ExtraTime = -1, Attempt = -1, Stars = -1;
    int SpendGoldCount = -1, VipDinner = -1;
};
struct OpenOutOfTimeWindow : TypedEvent<OpenOutOfTimeWindow> {
    int HiddenObjectName = -1, SequenceNumber = -1, Closeness = -1, Attempt = -1, Mode = -1;
};

} // namespace Quillon::Services::AnalyticsService::Events
