/*
 * Stores the player's main record under short keys and does the bookkeeping that needs more than a
 * plain assignment. Balances live in a map that is created on demand, and changes to them are
 * announced through OnCurrencyChange, apart from a first value set by SetAndAddCurrency and the
 * start values. Whether that map exists at all matters: Fix hands out start balances only while it
 * is missing, so Fix has to come before any call that reads or sets a balance. Reward tokens form
 * a queue without repeats, read from the front and removed separately. UpdateBlock refreshes the
 * identity fields and makes sure that there is a sync token.
 */
#include "persistence/progress/progress_data.h"

#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/currency_settings.h"
#include "economy/lives/lives_settings.h"
#include "engine/text/unicode.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/progress/save_name.h"
#include "sdk/account/quillon_id.h"

// Key is the name a value has in the save, so changing one cuts off what existing saves hold under
// it, and a new field needs a key that is not taken. Keys do not always follow the field's name:
// TotalCollectedItemsCount is under "rt".
void ProgressData::Describe(ClassInfo<ProgressData>& c) {
    // OnRead copies saveTime into lastUpdateTime, which has no entry below, so after loading the
    // check for a new session or day counts from the time of the save.
    c.AfterRead(&ProgressData::OnRead);
    c.Field("SceneName", &ProgressData::sceneName).Key("SceneName");
    c.Field("Hearts", &ProgressData::hearts).Key("Hearts").ByItself(); // they grow
    c.Field("LivesLimit", &ProgressData::livesLimit).Key("lvlim");
    c.Field("Match3Level", &ProgressData::match3Level).Key("Match3Level");
    c.Field("CoinMode", &ProgressData::coinMode).Key("coinMode");
    c.Field("HiddenObjectId", &ProgressData::hiddenObjectId).Key("HiddenObjectId").ByItself(); // from the quests
    // This one, the LastPlayedHO pair, the attempts, the streaks and HOSelectorSaveData are
    // inherited members, listed here so that they are stored in the same record.
    c.Field("HOEnterData", &ProgressData::hoEnterData).Key("HOEnterData");
    c.Field("LastPlayedHO", &ProgressData::lastPlayedHO).Key("lpHO").ByItself();
    c.Field("LastPlayedHOModes", &ProgressData::lastPlayedHOModes).Key("pHOm").ByItself();
    c.Field("Attempt", &ProgressData::attempt).Key("attempt");
    c.Field("AttemptCalculated", &ProgressData::attemptCalculated).Key("attemptc");
    c.Field("Streak", &ProgressData::streak).Key("streak").ByItself(); // a lost room ends it
    c.Field("TrueStreak", &ProgressData::trueStreak).Key("ts").ByItself();
    c.Field("SelectedHO", &ProgressData::selectedHO).Key("selectedHO").ByItself();
    c.Field("HOSelectorSaveData", &ProgressData::hoSelectorSaveData).Key("hossd");
    c.Field("InfM3Level", &ProgressData::infM3Level).Key("im3l");
    c.Field("NextHeartRecoveryTime", &ProgressData::nextHeartRecoveryTime).Key("nhrt").ByItself();
    c.Field("PinkLivesSaveData", &ProgressData::pinkLivesSaveData).Key("pl").ByItself(); // as hearts
    c.Field("CurrentPlayableChallenge", &ProgressData::currentPlayableChallenge).Key("cpCh");
    c.Field("SaveTime", &ProgressData::saveTime).Key("st").ByItself();
    c.Field("WinningStreak", &ProgressData::winningStreak).Key("ws");
    c.Field("LosingStreak", &ProgressData::losingStreak).Key("ls");
    c.Field("InviteFriendsAttemtsCount", &ProgressData::inviteFriendsAttemtsCount).Key("ifac");
    c.Field("LastLevelWithInviteFriends", &ProgressData::lastLevelWithInviteFriends).Key("llwif");
    c.Field("LastLevelWithFacebookReminder", &ProgressData::lastLevelWithFacebookReminder).Key("llwfr");
    c.Field("LastLevelWithRateUs", &ProgressData::lastLevelWithRateUs).Key("llwru");
    c.Field("RateUsAttempts", &ProgressData::rateUsAttempts).Key("rua");
    c.Field("FollowUsAttempts", &ProgressData::followUsAttempts).Key("fua");
    c.Field("LastLevelWithFollowUs", &ProgressData::lastLevelWithFollowUs).Key("llwfu");
    c.Field("FacebookReminderAttemtsCount", &ProgressData::facebookReminderAttemtsCount).Key("frac");
    c.Field("CurrentAndroidVersion", &ProgressData::currentAndroidVersion).Key("cav").ByItself();
    c.Field("CurrentIOSVersion", &ProgressData::currentIOSVersion).Key("civ").ByItself();
    c.Field("FUE", &ProgressData::fue).Key("ff").ByItself();                     // lessons begin by themselves
    c.Field("ProgressFlags", &ProgressData::progressFlags).Key("pf").ByItself(); // that energy grows, and the like
    c.Field("CreateTime", &ProgressData::createTime).Key("ct");
    c.Field("SignInCount", &ProgressData::signInCount).Key("sic").ByItself();
    c.Field("AdsViews", &ProgressData::adsViews).Key("av");
    c.Field("M3LevelReached", &ProgressData::m3LevelReached).Key("m3r");
    c.Field("Retention", &ProgressData::retention).Key("ret").ByItself();
    c.Field("CoinsSpendCurrentDay", &ProgressData::coinsSpendCurrentDay).Key("cscd").ByItself();
    c.Field("AdsViewsCurrentDay", &ProgressData::adsViewsCurrentDay).Key("avcd").ByItself();
    // Goes through a getter and setter because the member is a double: 12.9 seconds of play are
    // written as 12 and come back as 12.0, so each save and load drops the fraction.
    c.Property("PlayDurationInt", &ProgressData::PlayDurationInt, &ProgressData::SetPlayDurationInt)
        .Key("pd")
        .ByItself();
    c.Field("InfLeftDuration", &ProgressData::infLeftDuration).Key("ild").ByItself();
    c.Field("InfEndTime", &ProgressData::infEndTime).Key("ied").ByItself();
    c.Field("CurrentFriendsRewardCount", &ProgressData::currentFriendsRewardCount).Key("cfrc");
    c.Field("UINotificationsFlags", &ProgressData::uiNotificationsFlags).Key("uinf").ByItself(); // which news was seen
    c.Field("Sync", &ProgressData::sync).Key("sync").ByItself();
    c.Field("DailyBonusCounter", &ProgressData::dailyBonusCounter).Key("dbC");
    c.Field("FinishedLeaderBoardKey", &ProgressData::finishedLeaderBoardKey).Key("llb");
    c.Field("FinishedLeaderBoardGid", &ProgressData::finishedLeaderBoardGid).Key("llbg");
    c.Field("LastTimeUpdatedDailyBonus", &ProgressData::lastTimeUpdatedDailyBonus).Key("dbCT");
    c.Field("UserLanguage", &ProgressData::userLanguage).Key("lang").ByItself();
    c.Field("AvatarId", &ProgressData::avatarId).Key("aid");
    c.Field("DeviceId", &ProgressData::deviceId).Key("did").ByItself();
    c.Field("QuillonId", &ProgressData::quillonId).Key("kav").ByItself();
    c.Field("Mk", &ProgressData::mk).Key("Mk");
    c.Field("PushNotificationRewardTokens", &ProgressData::pushNotificationRewardTokens).Key("pnrt");
    c.Field("TotalCollectedItemsCount", &ProgressData::totalCollectedItemsCount).Key("rt");
    c.Field("EnergyShopFUEShowed", &ProgressData::energyShopFUEShowed).Key("efsh");
    c.Field("DiceFUEShowed", &ProgressData::diceFUEShowed).Key("dicefs");
    c.Field("DiceAlpacasFUEShowed", &ProgressData::diceAlpacasFUEShowed).Key("dafs");
    c.Field("DiceCoinRollFUEShowed", &ProgressData::diceCoinRollFUEShowed).Key("dcrfs");
    c.Field("DiceCoinRollFUEShowedAlpaca", &ProgressData::diceCoinRollFUEShowedAlpaca).Key("dcrfsa");
    c.Field("DiceCoinRollFUEShowedVorudUruzade", &ProgressData::diceCoinRollFUEShowedVorudUruzade).Key("dcrfsck");
    c.Field("VorudUruzadeFUEShowed", &ProgressData::vorudUruzadeFUEShowed).Key("ckfs");
    c.Field("RenovationFUEShowed", &ProgressData::renovationFUEShowed).Key("rfsh");
    c.Field("DailyTaskFUEShowed", &ProgressData::dailyTaskFUEShowed).Key("dtfsh");
    c.Field("DailyTaskFirstIconClickFUEShowed", &ProgressData::dailyTaskFirstIconClickFUEShowed).Key("dtfic");
    c.Field("DailyTaskFirstCompleteFUEShowed", &ProgressData::dailyTaskFirstCompleteFUEShowed).Key("dtfcsh");
    c.Field("ChestInfoDialogShowed", &ProgressData::chestInfoDialogShowed).Key("chidsh");
    c.Field("BuildingRenovationFUEShowed", &ProgressData::buildingRenovationFUEShowed).Key("brfs");
    c.Field("JournalUnlockStarQuestFUEShowed", &ProgressData::journalUnlockStarQuestFUEShowed).Key("jusq");
    c.Field("UserHadPreviousVersion", &ProgressData::userHadPreviousVersion).Key("uhpv").ByItself();
    c.Field("StarsFirstEarnFUEShowed", &ProgressData::starsFirstEarnFUEShowed).Key("sfes");
    c.Field("StarsInfoFUEOldUserShowed", &ProgressData::starsInfoFUEOldUserShowed).Key("siou");
    c.Field("EnterDialogFUEArrowHOShowed", &ProgressData::enterDialogFUEArrowHOShowed).Key("edou");
    c.Field("FueViewedSave", &ProgressData::fueViewedSave).Key("fs").ByItself(); // as FUE
    c.Field("Currency", &ProgressData::currency).Key("Currency");
    c.Field("InvitationDay", &ProgressData::invitationDay).Key("ivd").ByItself();
    c.Field("InvitationsToday", &ProgressData::invitationsToday).Key("ivt").ByItself();
    c.Field("LastInvitation", &ProgressData::lastInvitation).Key("ivl").ByItself();
}

// createTime copies saveTime, which works because saveTime is declared first and members are
// initialised in the order of declaration. Swapping them in the header would make createTime read
// an unset value.
ProgressData::ProgressData() : saveTime(DateTimeUtils::GetCurrentTime()), createTime(saveTime) {}

// Not const, because looking up a missing type adds it with 0. From then on HasCurrency is true
// for it, so even a read changes how SetAndAddCurrency behaves next.
int ProgressData::GetCurrency(SoftCurrencyType type) {
    CreateIfMissing(currency);
    return (*currency)[type];
}

// Tells a currency that was never touched from one with a balance of 0, and creates neither map
// nor entry while asking.
bool ProgressData::HasCurrency(SoftCurrencyType type) const { return currency && currency->contains(type); }

void ProgressData::SetCurrency(int value, SoftCurrencyType type) {
    CreateIfMissing(currency);
    (*currency)[type] = value;
    // Raised after the value is stored, so a listener that calls GetCurrency sees the new balance.
    // It is raised even if the value did not change.
    OnCurrencyChange.Raise(type, value);
}

// A negative value spends: with 50 in the balance, adding -20 stores 30, and listeners get 30, not
// the difference.
void ProgressData::AddCurrency(int value, SoftCurrencyType type) { SetCurrency(GetCurrency(type) + value, type); }

void ProgressData::SetAndAddCurrency(int value, SoftCurrencyType type) {
    // Has to be asked before the write below, which adds the entry. For a currency with no entry,
    // setting 3 is silent and setting 4 afterwards raises the event with 4.
    if (HasCurrency(type)) return SetCurrency(value, type);
    CreateIfMissing(currency);
    (*currency)[type] = value;
}

// A span of 24 hours from creation, not a calendar day: a save made at 23:00 counts until 23:00 on
// the next day, when this turns false.
bool ProgressData::IsRegistrationDayNow() const { return DateTimeUtils::GetCurrentTime() < createTime + 86400; }

void ProgressData::AddRewardToken(const std::string& token) {
    // GetNextRewardToken returns an empty string for "none", so an empty token must not get into
    // the list.
    if (token.empty()) return;
    CreateIfMissing(pushNotificationRewardTokens);
    std::vector<std::string>& tokens = *pushNotificationRewardTokens;
    // Appending keeps the order of arrival, and the search keeps a token that arrives twice from
    // being listed twice.
    if (std::find(tokens.begin(), tokens.end(), token) == tokens.end()) tokens.push_back(token);
}

void ProgressData::RemoveRewardToken(const std::string& token) {
    if (!pushNotificationRewardTokens) return;
    std::vector<std::string>& tokens = *pushNotificationRewardTokens;
    const auto found = std::find(tokens.begin(), tokens.end(), token);
    // Erasing one match is enough because AddRewardToken lets in no repeats. An unknown token
    // changes nothing.
    if (found != tokens.end()) tokens.erase(found);
}

// Only looks at the oldest token. It stays at the front until RemoveRewardToken is called with it,
// so a caller that skips this gets the same one again.
std::string ProgressData::GetNextRewardToken() const {
    const auto& tokens = pushNotificationRewardTokens;
    return tokens && !tokens->empty() ? tokens->front() : std::string();
}

// Summed anew from the hidden-object entries at each call, and 0 without a list. It is separate
// from the Keys balance, so spending keys does not lower it. The list must hold no null entries.
int ProgressData::GetTotalEarnedKeys() const {
    int keys = 0;
    if (hoEnterData)
        for (const Shared<::HOEnterData>& data : *hoEnterData) keys += data->keysEarnedCount;
    return keys;
}

void ProgressData::Fix() {
    // A map that exists is kept as it is, even with balances of 0, so a player who has spent
    // everything is not given the start values again.
    if (currency) return;
    CreateIfMissing(currency);
    // Written straight into the map, so no listener hears of start values. Without settings the
    // map stays empty and balances read as 0.
    if (const auto settings = ResourceManager::GetCurrencySettings())
        for (const auto& item : settings->availableCurrency) currency->insert({item.type, item.startValue});
}

void ProgressData::FillByStartValues() {
    // Hearts and their limit get the same number, so a new game starts with full lives. If the
    // settings or the standard lives are missing, both keep what they had.
    if (const auto settings = ResourceManager::GetLivesSettings())
        if (const auto* lives = settings->GetLivesData(LivesData::LivesType::StandardLives))
            hearts = livesLimit = lives->DeafaultStartLimit();
    // These count from 1: the first session is already included, and the next AddSignInCount makes
    // it 2.
    match3Level = signInCount = hiddenObjectId = 1;
}

void ProgressData::UpdateBlock() {
    userLanguage = engine::ToLower(NameOf(Language::CurrentLanguage()));
    deviceId = AppUtils::GetDeviceId();
    // With no account at hand, the id from an earlier write is kept rather than cleared.
    if (const auto& account = QuillonId::CurrentAccount()) quillonId = std::to_string(account->Id());
    mk = LevelLoadController::PromoType;
    // Only fills in a missing token. An existing one passes through repeated writes unchanged and
    // is replaced only by calling UpdateSyncValue directly.
    if (sync.empty()) UpdateSyncValue();
}

// The new token is derived from the current one instead of being made from nothing, which is what
// lets two saves be checked for a common history. Clearing sync beforehand would break that link.
void ProgressData::UpdateSyncValue() {
    SaveName name(sync);
    name.AddDeed();
    sync = name.Text();
}
