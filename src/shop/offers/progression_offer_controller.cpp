/*
 * Leads the player along two ladders of timed parcels, starters and professionals, one parcel at a
 * time with pauses between them. The whole progress lives in the save's IAPOfferHistory: the
 * active and the previous id, the launch time, the end of the pause and the cycle. Update drives
 * it all: it starts a waiting parcel, replaces one that is no longer valid, lets GoOn take a step
 * when time is up, and then sets or removes the icon. A purchase takes its own way through
 * OnProductPurchased, AfterStarter or AfterProfessional, and ProcessNextOffer. A parcel needs both
 * a configuration here and a pack of the same name in the server's offers.
 */
#include "shop/offers/progression_offer_controller.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/logs/debug_log.h"
#include "data/time/date_time_utils.h"
#include "engine/text/format.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offer_icons.h"
#include "shop/offers/offer_manager.h"
#include "shop/offers/offer_windows.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

// The saved launch and pause times are compared with this clock, so whatever writes them must take
// the time from here too.
static int64_t Now() { return DateTimeUtils::GetCurrentTime(); }

// ---- The ladder

void OfferConfiguration::Describe(ClassInfo<OfferConfiguration>& c) {
    FIELDS(c, _name, _localizationKey, _firstActiveTime, _activeTime, _cycles, _coolDown, _cooldownAfterPurchase);
    FIELDS(c, _nexOfferCondition, _increment, _offerIcon, _dialogId);
}

int OfferConfiguration::ActiveTime() const {
    // A parcel enters viewedOffers through MarkViewed when it is left, not when it appears, so its
    // first stay keeps _firstActiveTime to the end.
    const bool viewed = HasSave() && std::ranges::count(Save()->IAPHistory()->activeOffer->viewedOffers, _name);
    return viewed ? _activeTime : _firstActiveTime;
}

bool OfferConfiguration::GetNextOfferCondition() const {
    // No condition, an empty list and null nodes all count as fulfilled; one node that says no is
    // enough to hold the ladder back.
    return !_nexOfferCondition ||
           std::ranges::all_of(_nexOfferCondition->conditions,
                               [](const Ref<ConditionNode>& node) { return !node || node->Ask(); });
}

void StarterPackConfiguration::Describe(ClassInfo<StarterPackConfiguration>& c) {
    c.Base<OfferConfiguration>();
    FIELDS(c, _offerAfterBought);
}

void ProgressionOfferConfiguration::Describe(ClassInfo<ProgressionOfferConfiguration>& c) {
    c.Base<Asset>();
    FIELDS(c, _starterOfferName, _professionalOfferName, _offerAfterFirstAdditionalBuy, _priceWithoutCooldown);
    FIELDS(c, _placements, _condition, anchor, iconPriority, _standartOffers, _professionalOffers);
}

// ---- What there is now

ProgressionOfferController::ProgressionOfferController(Ref<ProgressionOfferConfiguration> configuration)
    : _configuration(std::move(configuration)) {
    // Without a configuration both ladders stay empty, and Initialize, Update and
    // OnProductPurchased return early.
    if (!_configuration) return;
    starters = _configuration->StandartOffers();
    professionals = _configuration->_professionalOffers;
}

ProgressionOfferController::~ProgressionOfferController() {
    // The listener captured this, so it must be gone before the object is. The key is the one that
    // ListenToStory gave to Add.
    if (ActionManager::HasInstance()) ActionManager::Instance()->OnQuestFinish.RemoveAll(this);
}

IAPOfferHistory* ProgressionOfferController::Saved() {
    return HasSave() ? Save()->IAPHistory()->activeOffer.get() : nullptr;
}

Shared<OfferConfiguration> ProgressionOfferController::Find(const std::string& id) const {
    // An empty id finds nothing, so callers may pass the active id unchecked. Starters are
    // searched first and win if a name is on both ladders. The pointer returned is the one in the
    // ladder, which lets GoOn and AfterProfessional look up its position.
    for (const Ladder* ladder : {&starters, &professionals})
        for (const auto& offer : *ladder)
            if (!id.empty() && offer->Name() == id) return offer;
    return {};
}

std::optional<ProgressionOfferController::Parcel> ProgressionOfferController::GetOffer(const std::string& id) const {
    // Only the server's two groups are searched, the starter group first. Neither the time nor a
    // pause matters here, so a result does not mean that the parcel can be shown now.
    if (id.empty() || !_configuration || !Offers()) return {};
    for (const std::string& group : {_configuration->_starterOfferName, _configuration->_professionalOfferName})
        if (const Shared<IOffer> offer = Offers()->GetOfferByName(group, false))
            if (const Shared<IOfferPack> pack = PackNamed(offer->GetPacks(), id)) return Parcel{offer, pack};
    return {};
}

std::optional<float> ProgressionOfferController::GetOfferPriceUsd(const std::string& offerId) const {
    const std::optional<Parcel> parcel = GetOffer(offerId);
    if (!parcel) return {};
    return parcel->pack->GetIapProduct()->PriceUsd();
}

static bool IsOn(const std::vector<Shared<OfferConfiguration>>& ladder, const std::string& id) {
    return !id.empty() && std::ranges::count(ladder, id, [](const auto& offer) { return offer->Name(); });
}
bool ProgressionOfferController::IsStarterOffer(const std::string& id) const { return IsOn(starters, id); }
bool ProgressionOfferController::IsProfessionalOffer(const std::string& id) const { return IsOn(professionals, id); }

bool ProgressionOfferController::IsPromoOffer(const std::string& id) const { return GetOffer(id).has_value(); }

bool ProgressionOfferController::IsOfferValid(const std::string& id) const {
    // The configuration is checked first, so when both are missing the log names only that.
    const char* missing = !Find(id)           ? "not found configuration."
                          : !IsPromoOffer(id) ? "not found offer/pack in server configuration."
                                              : nullptr;
    if (missing) DebugLog(engine::Format("ProgressionOfferController: offer '{0}' is not valid, {1}", id, missing));
    return !missing;
}

std::vector<std::string> ProgressionOfferController::GetOffers() const {
    std::vector<std::string> names;
    for (const Ladder* ladder : {&starters, &professionals})
        for (const auto& offer : *ladder) names.push_back(offer->Name());
    return names;
}

// The end itself no longer belongs to the pause: with an end of 1000 it still holds at 999 and is
// over at 1000.
bool ProgressionOfferController::IsCooldown() const { return Saved() && Now() < Saved()->cooldownEndUnixTime; }

int ProgressionOfferController::GetSecondsLeft() const {
    const auto offer = Saved() ? Find(Saved()->activeOfferId) : nullptr;
    // Launched at 1000 with 600 seconds, a parcel has 150 left at 1450 and 0 at 1700. One that
    // waits with launch time 0 also gives 0, as its end lies far in the past.
    return offer ? int(std::max<int64_t>(Saved()->activeLaunchUnixTime + offer->ActiveTime() - Now(), 0)) : 0;
}
bool ProgressionOfferController::IsOfferActiveByTime() const { return GetSecondsLeft() > 0; }

// Once it has, it stays so.
bool ProgressionOfferController::HasBegun() const {
    IAPOfferHistory* saved = Saved();
    if (!saved || !_configuration) return false;
    // This writes to the save although the method is const. An active parcel is enough, without
    // asking the condition; the stored flag keeps the answer true after Reset has cleared the id.
    if (!saved->activeOfferId.empty() || IsMet(_configuration->_condition)) saved->condition = true;
    return saved->condition;
}

// ---- Time passes

void ProgressionOfferController::ListenToStory() {
    // The flag goes up on the first call, so the listener, which itself calls Initialize, does not
    // add another one each time a quest is finished.
    if (!std::exchange(_inited, true) && ActionManager::HasInstance())
        ActionManager::Instance()->OnQuestFinish.Add(this, [this](auto&&...) { Initialize(); });
}

void ProgressionOfferController::Initialize() {
    ListenToStory(); // parcels may begin with a later day of the story
    if (!HasBegun()) return;
    // Update calls Initialize only while the id is empty, and Initialize calls Update only when it
    // is not, so the two cannot call each other endlessly.
    if (!Saved()->activeOfferId.empty()) return Update();
    if (starters.empty() || !IsPromoOffer(starters.front()->Name())) return;
    Begin(starters.front()->Name());
    AddIcon();
}

void ProgressionOfferController::Begin(const std::string& id) {
    IAPOfferHistory& saved = *Saved();
    // Both ids become equal, so that Update does not report the parcel again after the report
    // below.
    saved.prevOffer = saved.activeOfferId = id;
    saved.activeLaunchUnixTime = Now();
    OffersAnalytics::TrackPromoAvailable(id);
}

void ProgressionOfferController::Update() {
    IAPOfferHistory* saved = Saved();
    if (!saved || !_configuration || !Offers()) return;
    // The cycle is kept from before the step, because a parcel that simply starts over keeps its
    // id and can be recognised only by its changed cycle.
    int cycle = saved->cycle;
    // A launch time of 0 marks a parcel that waits for the end of a pause. It gets its real start
    // here, before GoOn looks at the time; otherwise GoOn would take it for expired and step past
    // it.
    if (!IsCooldown() && saved->activeLaunchUnixTime == 0) saved->activeLaunchUnixTime = Now();
    if (!HasBegun() || IsCooldown()) return RemoveIcon();
    if (saved->activeOfferId.empty()) {
        if (!starters.empty()) Initialize();
        return;
    }
    if (!IsOfferValid(saved->activeOfferId)) {
        if (!Restart()) return;
        cycle = saved->cycle;
        // The first parcel of the ladder may be missing from the server's offers as well, so the
        // check is repeated after the restart.
        if (!IsOfferValid(saved->activeOfferId)) return;
    }
    // Depositors go on along the professional ladder. As GoOn does nothing while the current
    // parcel has time left, a starter is still shown to its end before the change.
    GoOn(Save()->IAPHistory()->IsDepositor() ? professionals : starters);
    const bool isActive = IsOfferActiveByTime();
    // A parcel that begins after a pause is not active at the step, so it is not reported then.
    // Its id still differs from prevOffer when the pause is over, and it is reported at that time.
    if ((saved->activeOfferId != saved->prevOffer || saved->cycle != cycle) && isActive) {
        saved->prevOffer = saved->activeOfferId;
        OffersAnalytics::TrackPromoAvailable(saved->activeOfferId);
    }
    if (isActive)
        AddIcon();
    else
        RemoveIcon();
}

static void MarkViewed(IAPOfferHistory& saved, const std::string& id) {
    // Each name is kept once, however often the parcel comes back.
    if (!id.empty() && !std::ranges::count(saved.viewedOffers, id)) saved.viewedOffers.push_back(id);
}

// One step, when the time of the current one is over.
void ProgressionOfferController::GoOn(const Ladder& ladder) {
    IAPOfferHistory& saved = *Saved();
    const Shared<OfferConfiguration> old = Find(saved.activeOfferId);
    if (!old || ladder.empty() || IsOfferActiveByTime()) return;
    ++saved.cycle;
    DebugLog(
        engine::Format("Active offer '{0}', cycles '{1}' need cycles '{2}'", old->Name(), saved.cycle, old->_cycles));
    int index = int(std::ranges::find(ladder, old) - ladder.begin());
    // A parcel from the other ladder has no place here. From -1, an _increment of 1 leads to the
    // first parcel of this ladder.
    if (index == int(ladder.size())) index = -1;
    // With _cycles 2 and _increment 1, the first expiry gives cycle 1 and the same parcel again;
    // the second gives cycle 2, resets it to 0 and moves one place on. While the condition does
    // not hold, the parcel keeps repeating and the cycle keeps growing.
    if (old->GetNextOfferCondition() && saved.cycle >= old->_cycles) {
        saved.cycle = 0;
        index += old->_increment;
    }
    // The clamp makes the last parcel repeat once the end of the ladder is reached, and keeps an
    // index of -1 from going out of range.
    const auto& next = ladder[size_t(std::clamp(index, 0, int(ladder.size()) - 1))];
    if (saved.activeOfferId != next->Name()) MarkViewed(saved, saved.activeOfferId);
    saved.prevOffer = saved.activeOfferId;
    saved.activeOfferId = next->Name();
    DebugLog("New offer " + next->Name());
    // The pause counts from the planned end of the old parcel, not from this call. If the player
    // was away longer than that, the next one starts at once; otherwise it waits with launch time
    // 0.
    const int64_t end = saved.activeLaunchUnixTime + old->ActiveTime() + old->_coolDown;
    if (end < Now())
        saved.activeLaunchUnixTime = Now();
    else {
        saved.cooldownEndUnixTime = end;
        saved.activeLaunchUnixTime = 0;
    }
    Save()->SaveAll();
}

// The current one is gone from the settings or from the server's list, if any list has come yet.
bool ProgressionOfferController::Restart() {
    // With neither group there is nothing to restart with, and the saved progress stays untouched.
    if (!Offers()->GetOfferByName(_configuration->_starterOfferName, false) &&
        !Offers()->GetOfferByName(_configuration->_professionalOfferName, false))
        return false;
    const std::string& active = Saved()->activeOfferId;
    const auto isFirst = [&](const Ladder& ladder) { return !ladder.empty() && ladder.front()->Name() == active; };
    // When the first parcel itself is not valid, a restart would choose it again on every Update
    // and report it each time.
    if (isFirst(starters) || isFirst(professionals)) {
        DebugLog("ProgressionOfferController: trying to restart, but has been already restarted!.");
        return false;
    }
    const bool depositor = Save()->IAPHistory()->IsDepositor();
    // The ladder that still knows the active id comes first; only an id on neither ladder lets the
    // purchase history decide.
    const Ladder& ladder = IsStarterOffer(active)        ? starters
                           : IsProfessionalOffer(active) ? professionals
                           : depositor                   ? professionals
                                                         : starters;
    if (ladder.empty()) return false;
    Begin(ladder.front()->Name());
    Save()->SaveAll();
    return true;
}

void ProgressionOfferController::SetActiveOffer(const std::string& id) {
    IAPOfferHistory* saved = Saved();
    if (!saved) return;
    // The id is not checked here; Update restarts the ladder if it is not valid. prevOffer is left
    // alone, so Update reports the parcel when it differs from the one before.
    saved->activeOfferId = id;
    saved->condition = true;
    saved->cooldownEndUnixTime = 0;
    saved->activeLaunchUnixTime = Now();
    Update();
}

void ProgressionOfferController::Reset() {
    IAPOfferHistory* saved = Saved();
    if (!saved) return;
    RemoveIcon();
    saved->prevOffer.clear();
    saved->activeOfferId.clear();
    // Any value but 0 keeps Update from taking this for a waiting parcel. The cycle, the viewed
    // parcels and the end of a pause remain, so a running pause still has to pass before the first
    // starter begins again.
    saved->activeLaunchUnixTime = 1;
}

// ---- Something was bought

void ProgressionOfferController::OnProductPurchased(const Shared<IIapProduct>& product) {
    if (!Saved() || !_configuration) return;
    // A step that was due by time is taken first, so that the purchase is judged against the
    // parcel that is current now.
    Update();
    const std::string& active = Saved()->activeOfferId;
    if (!active.empty() && !IsOfferValid(active)) return;
    // Without an active parcel the purchase is treated like one on the starter ladder.
    const bool isStarter = active.empty() || IsStarterOffer(active);
    ProcessNextOffer(isStarter ? AfterStarter(*product, Now()) : AfterProfessional(*product, Now()), Now());
    Update();
}

auto ProgressionOfferController::AfterStarter(const IIapProduct& product, int64_t now) const -> Next {
    const auto active = Find(Saved()->activeOfferId);
    Next next;
    // A bought starter pack leads to the follower named by the active parcel. For other purchases,
    // or when that follower is not found, _offerAfterFirstAdditionalBuy decides.
    if (const auto starter = active.As<StarterPackConfiguration>(); starter && IsStarterOffer(product.Key()))
        next.offer = Find(starter->_offerAfterBought);
    if (!next.offer) next.offer = Find(_configuration->_offerAfterFirstAdditionalBuy);
    // With a limit of 5 and a _cooldownAfterPurchase of 3600, a purchase outside the starters at
    // 9.99 launches the next parcel now, and one at 4.99 or exactly 5 an hour later. Bought
    // starters keep the pause at any price.
    const bool atOnce = !IsStarterOffer(product.Key()) && product.PriceUsd() > _configuration->_priceWithoutCooldown;
    next.launch = now + (active && !atOnce ? active->_cooldownAfterPurchase : 0);
    return next;
}

auto ProgressionOfferController::AfterProfessional(const IIapProduct& product, int64_t now) const -> Next {
    Next next{Find(Saved()->activeOfferId), now};
    // Another purchase keeps the current parcel, but ProcessNextOffer then sets its launch to now
    // and its cycle to 0, so its time starts afresh.
    if (!IsPromoOffer(product.Key())) return next;
    // The offer is not null here, because OnProductPurchased has already checked that the active
    // id is valid.
    next.launch += next.offer->_cooldownAfterPurchase;
    const auto at = std::ranges::find(professionals, next.offer);
    const auto following = at == professionals.end() ? professionals.begin() : at + 1;
    // After the last professional parcel there is no follower, so the same one comes back after
    // its pause.
    if (following != professionals.end()) next.offer = *following;
    return next;
}

void ProgressionOfferController::ProcessNextOffer(const Next& next, int64_t now) {
    // With no follower only the icon goes; the saved progress stays as it was.
    if (!next.offer) return RemoveIcon();
    IAPOfferHistory& saved = *Saved();
    const bool changed = saved.activeOfferId != next.offer->Name(), later = next.launch > now;
    if (changed || later) {
        RemoveIcon();
        // This also happens when the same parcel returns after a pause, so its next stay lasts
        // _activeTime.
        MarkViewed(saved, saved.activeOfferId);
    }
    saved.prevOffer = saved.activeOfferId;
    saved.activeOfferId = next.offer->Name();
    saved.cooldownEndUnixTime = later ? next.launch : 0; // what begins at once ends a pause
    saved.activeLaunchUnixTime = later ? 0 : now;
    saved.cycle = 0;
    // An unchanged parcel is not saved here, and its icon is left to the Update at the end of
    // OnProductPurchased.
    if (!changed) return;
    if (IsOfferActiveByTime()) AddIcon();
    Save()->SaveAll();
}

// ---- On the screen

bool ProgressionOfferController::CanShow(const std::string& trigger) {
    // Expired parcels and pauses are settled first, so the answer does not rest on an old state.
    Update();
    if (!Saved() || !Find(Saved()->activeOfferId) || IsCooldown() || !IsOfferActiveByTime()) return false;
    const std::optional<Parcel> parcel = GetOffer(Saved()->activeOfferId);
    return parcel && std::ranges::count(parcel->offer->GetPlacements(), trigger);
}

void ProgressionOfferController::ShowOffer(const std::string& trigger) {
    // Neither time nor pause is checked here; that is the part of CanShow.
    const auto configuration = Saved() ? Find(Saved()->activeOfferId) : nullptr;
    const std::optional<Parcel> parcel = configuration ? GetOffer(configuration->Name()) : std::nullopt;
    if (!parcel) return;
    const auto data = MakeShared<UiOfferDialog::Data>();
    data->offer = parcel->offer;
    data->offerPack = parcel->pack;
    data->configuration = configuration;
    data->trigger = trigger;
    const auto window = Windows()->GetWindow<UiOfferDialog>(configuration->_dialogId);
    if (!window || window->IsOpened()) return;
    // Nobody has asked for it: the parcel waits for its moment, and is forgotten when it has gone before.
    if (const auto& events = Game()->GardenSceneGameEventsQueue())
        events->invitations.Ask(InvitationKind::Parcel, configuration->Name(), [window, data] {
            // The queue may run this later, when a step or a purchase has already made another
            // parcel active.
            if (Saved()->activeOfferId != data->configuration->Name()) return;
            Save()->IAPHistory()->AddOfferView(data->configuration->Name(), Announced);
            if (window) window->OpenInQueue({}, {data});
        });
}

void ProgressionOfferController::AddIcon() {
    const auto configuration = Find(Saved()->activeOfferId);
    const std::optional<Parcel> parcel = configuration ? GetOffer(configuration->Name()) : std::nullopt;
    if (!parcel) return RemoveIcon();
    const auto* layout = engine::FindAsset<engine::Layout>(configuration->_offerIcon);
    if (!layout || !layout->Template() || !Game()->IconController()) return;
    UiOfferIcon::Data data;
    data.offer = parcel->offer;
    data.offerPack = parcel->pack;
    data.dialogId = configuration->_dialogId;
    data.offerConfiguration = configuration;
    data.iconPriority = _configuration->iconPriority;
    // Seeing the icon is noted under version 0, apart from Announced for the window.
    Save()->IAPHistory()->AddOfferView(configuration->Name(), 0);
    // Update comes here again and again, and an icon that already shows this parcel is not
    // rebuilt. RemoveIcon does not clear shownIcon, so the name alone would not prove that the
    // icon is still there.
    if (shownIcon == configuration->Name() && Game()->IconController()->HasIcon(ICON_ID)) return;
    RemoveIcon();
    shownIcon = configuration->Name();
    ShowOfferIcon(*Game()->IconController(),
                  MakeShared<IconData<UiOfferIcon::Data>>(layout->Template(), data, ICON_ID, _configuration->anchor,
                                                          _configuration->_placements));
}

void ProgressionOfferController::RemoveIcon() {
    if (Game()->IconController() && Game()->IconController()->HasIcon(ICON_ID))
        HideOfferIcon(*Game()->IconController(), ICON_ID);
}

OfferPacks ProgressionOfferFilter::Filter(const IOffer& offer, const OfferPacks& packs) const {
    if (offer.Name().find("Starter") == std::string::npos && offer.Name().find("Professional") == std::string::npos)
        return packs;
    // Offers outside the two groups have already passed unchanged. For these two, a pause or an
    // expired parcel means that no pack is left.
    const auto parcels = GameController::HasInstance() ? Game()->ProgressionOfferController() : nullptr;
    if (!parcels || !parcels->IsOfferActiveByTime()) return {};
    OfferPacks shown;
    for (const Shared<IOfferPack>& pack : packs)
        if (const auto product = pack->GetIapProduct();
            product && product->Key() == Save()->IAPHistory()->activeOffer->activeOfferId)
            shown.push_back(pack);
    return shown;
}
