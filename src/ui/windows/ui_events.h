#pragma once
#include "prelude.h"

// What the open windows are told when something that they may show has changed.
enum class UIEventType {
    AdsUpdated = 1,
    ChallengeUpdated = 2,
    MessagesCounterUpdated = 3,
    ProductPurchased = 4,
    OffersExpired = 5,
    GameEventStarted = 6,
    GameEventCompleted = 7,
    SelectFriend = 8,
    PlantIconUpdated = 9,
    MailAdded = 10,
    MailRemoved = 11,
    MagicBoxUpdated = 12,
    UINotificationsUpdated = 13,
    SocialPostShared = 14,
    FrendiesUpdated = 15,
    CoinsUpdated = 16,
    HeartsUpdated = 17,
    KeysUpdated = 18,
    ProgressLoaded = 19,
    RouletteUpdated = 20,
    PNRewardUpdated = 21,
    TournamentUpdated = 23,
    SilverKeysUpdated = 24,
    PetIconUpdated = 25,
    TournamentIconUpdated = 26,
    TournamentExpired = 27,
    UpdateFrendiesIcon = 28,
    ConnectionStatusChanged = 29,
    AvailableRoulettesUpdated = 30,
    BoostersUpdated = 31,
    SpecialEventsUpdated = 32,
    MessagesReceived = 33,
    QuestCompleted = 34,
    LevelEnd = 35,
    Currency = 36,
    SocialServicesUpdated = 37,
    SubscriptionPurchase = 38,
    JournalOpened = 39,
    JournalClosed = 40,
    UpdateDialogConfig = 41,
    StarsUpdated = 42,
};

// Raisers may send the same record again and again; receivers neither keep nor change it.
struct UIEventsArgs {
    explicit UIEventsArgs(UIEventType type) : eventType(type) {}
    virtual ~UIEventsArgs() = default;
    UIEventType eventType;
};

// Of a counter that changed.
struct UIEventsValueChangedArgs : UIEventsArgs {
    UIEventsValueChangedArgs(UIEventType type, int value) : UIEventsArgs(type), NewValue(value) {}
    int NewValue;
};

struct UIEventsMailsArgs : UIEventsArgs {
    UIEventsMailsArgs(UIEventType type, std::string mail) : UIEventsArgs(type), MailId(std::move(mail)) {}
    std::string MailId;
};
