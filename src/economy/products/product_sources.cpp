/*
 * Carries out the grants of the product sources and reads back what the player has. DoAction
 * passes the count to whatever keeps the amount (currencies, lives, the save, a loaded event or a
 * building), and GetProductBalance asks the same keeper, so most sources hold settings only.
 * RefillEnergySource and SpecialEventSource also remember something from their last DoAction, and
 * their later answers depend on it. PayForPlenty works on a whole list before it is granted and
 * swaps what the player has plenty of for coins.
 */
#include "economy/products/product_sources.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "economy/amounts.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "economy/views/product_view.h"
#include "events/boards/board_events.h"
#include "events/special_events/event_task_logics.h"
#include "hidden_object/tasks/royal_rush_ho_task_logic.h"
#include "location/buildings/customization_reward_handler.h"
#include "location/buildings/looks.h"
#include "location/location_controller.h"
#include "persistence/player/strings_block.h"
#include "persistence/storage_controller.h"

namespace Products {

static LivesController& Lives() { return *LivesController::Instance(); }
static StringsBlock& Drinks() { return *Save()->SavesData()->sb; }

// ---- Currencies and boosters

void CurrencySource::Describe(ClassInfo<CurrencySource>& c) {
    c.Base<ProductSource>();
    FIELDS(c, type);
}
void CurrencySource::DoAction(int count) { Game()->CurrencyGetter()->AddCurrency(type, count); }
int CurrencySource::GetProductBalance() const { return Game()->CurrencyGetter()->GetCurrency(type); }

void KeySource::DoAction(int count) { Game()->CurrencyGetter()->FindForKeys()->AddKeys(count, false, false); }
int KeySource::GetProductBalance() const { return Game()->GetKeys(); }

void BoosterSource::Describe(ClassInfo<BoosterSource>& c) {
    c.Base<ProductSource>();
    FIELDS(c, boosterType);
}
void BoosterSource::DoAction(int count) { Game()->AddBooster(boosterType, count); }
int BoosterSource::GetProductBalance() const { return Game()->GetBoosterCount(boosterType); }

// ---- Energy

void EnergySource::DoAction(int count) { Lives().AddHeartsOverlimit<StandardLives>(count, false); }
int EnergySource::GetProductBalance() const { return Lives().GetLivesAmount<StandardLives>(); }

// Pink energy is kept for the player until Pim comes.
void PinkEnergySourceOverlimited::DoAction(int count) {
    // The pink lives join the collection first, because a kind of energy that isn't there grants
    // nothing.
    Lives().AddLivesToCollection<PinkLives>();
    Lives().AddHeartsOverlimit<PinkLives>(count, false);
}
int PinkEnergySourceOverlimited::GetProductBalance() const { return Lives().GetLivesAmount<PinkLives>(); }

void InfinityEnergySource::DoAction(int count) { Lives().UseInfinityLives<StandardLives>(count); }
// The balance is the time left, not a number of lives.
int InfinityEnergySource::GetProductBalance() const { return Lives().GetInfinityLivesTimeLeft<StandardLives>(); }
bool InfinityEnergySource::IsActive() const { return Lives().IsInfiniteLivesActive<StandardLives>(); }

void InfinityEnergyPinkSource::DoAction(int count) {
    Lives().AddLivesToCollection<PinkLives>();
    Lives().UseInfinityLives<PinkLives>(count);
}
int InfinityEnergyPinkSource::GetProductBalance() const { return Lives().GetInfinityLivesTimeLeft<PinkLives>(); }
bool InfinityEnergyPinkSource::IsActive() const { return Lives().IsInfiniteLivesActive<PinkLives>(); }

void RefillEnergySource::DoAction(int) {
    // Worked out before the refill, since afterwards nothing would be missing. With a limit of 5
    // and 2 lives this gives 3, which GetCount then reports. With 7 lives the difference is -2,
    // and max turns it into 0.
    refilledEnergyCount = std::max(Lives().GetLivesLimit<StandardLives>() - GetProductBalance(), 0);
    Lives().RefillHearts<StandardLives>(true);
}
int RefillEnergySource::GetProductBalance() const { return Lives().GetLivesAmount<StandardLives>(); }

void EnergyLimitSource::DoAction(int count) {
    // For this source GetProductBalance is the limit itself, not the lives held, so the count
    // raises the old limit: 5 and a count of 1 give 6.
    Lives().SetLivesLimit<StandardLives>(SaturatedSum(GetProductBalance(), count));
}
int EnergyLimitSource::GetProductBalance() const { return Lives().GetLivesLimit<StandardLives>(); }

void CollectedSource::Describe(ClassInfo<CollectedSource>& c) {
    c.Base<ProductSource>();
    FIELDS(c, aditionalProductCount, aditionalProductSource);
}
// The drinks are kept under the source's id, which DoAction, the balance and Use must share. None
// of the three touches aditionalProductSource.
void CollectedSource::DoAction(int count) { Drinks().AddKeyValuePair(id, count); }
int CollectedSource::GetProductBalance() const { return Drinks().GetValueByKey(id); }
void CollectedSource::Use() { Drinks().RemoveEnergyPack(id); }

// ---- For events

Shared<TournamentEventItemDice> DiceTicketSource::GetEventItem() const {
    return LoadedEvent<TournamentEventItemDice>();
}
// DoAction and GetProductBalance are inherited and reach their event through this virtual method,
// so this one override points both at the alpaca event.
Shared<TournamentEventItemDice> DiceAlpacaTicketSource::GetEventItem() const {
    return LoadedEvent<TournamentEventItemDiceAlpacas>();
}

void DiceTicketSource::DoAction(int count) { GiveTickets(GetEventItem(), count); }

int DiceTicketSource::GetProductBalance() const {
    const auto event = GetEventItem();
    // An event that isn't loaded or no longer goes on counts as 0 tickets.
    return event && event->GoesOn() ? event->Tickets() : 0;
}

void AlpacaToySource::Describe(ClassInfo<AlpacaToySource>& c) {
    c.Base<ProductSource>();
    FIELDS(c, alpacaId);
}

Shared<TournamentEventItemDiceAlpacas> AlpacaToySource::DiceAlpacasEvent() {
    return LoadedEvent<TournamentEventItemDiceAlpacas>();
}

// The count is ignored: what is collected is the one toy named by alpacaId.
void AlpacaToySource::DoAction(int) {
    if (const auto event = DiceAlpacasEvent()) event->CollectItem(alpacaId);
}

bool AlpacaToySource::Collected() const { return DiceAlpacasEvent() && DiceAlpacasEvent()->IsCollected(alpacaId); }

void VorudUruzadeFireflySource::DoAction(int count) { GiveTickets(LoadedEvent<VorudUruzadeEventItem>(), count); }

int VorudUruzadeFireflySource::GetProductBalance() const {
    const auto event = LoadedEvent<VorudUruzadeEventItem>();
    return event && event->GoesOn() ? event->Points() : 0;
}

// Adds one die per call, whatever the count, and only while the event goes on.
void VorudUruzadeDiceSource::DoAction(int) {
    if (const auto event = LoadedEvent<VorudUruzadeEventItem>(); event && event->GoesOn()) event->AddDie();
}

void SpecialEventSource::Describe(ClassInfo<SpecialEventSource>& c) {
    c.Base<ProductSource>();
    FIELDS(c, eventId);
}

// Gives nothing by itself. It looks the event up and keeps it in eventItem, which the balance of
// RoyalRushEventSource reads.
void SpecialEventSource::DoAction(int) { eventItem = Game()->SpecialEvents()->GetSpecialItemById(eventId); }

int RoyalRushEventSource::GetProductBalance() const {
    // eventItem is empty until DoAction has found the event, and the balance is 0 until then. It
    // is also 0 if the event has no such part.
    const Ref<RoyalRushHOTaskLogic> logic = eventItem ? eventItem->GetPart<RoyalRushHOTaskLogic>() : nullptr;
    return logic ? logic->GetScoresCount() : 0;
}

// ---- For the garden

void CustomizationSource::Describe(ClassInfo<CustomizationSource>& c) {
    c.Base<ProductSource>();
    FIELDS(c, processCutSceneName, forceProcess, buildingNameId, skinNameId);
}

Shared<Building> CustomizationSource::GetBuilding() const {
    return Game()->Locations()->GetBuildingByName(buildingNameId);
}

void CustomizationSource::DoAction(int) { Game()->CustomizationRewardHandler()->ProcessReward(*this, forceProcess); }

void BuildingSource::DoAction(int count) {
    const Shared<Building> building = GetBuilding();
    // Without the building or a skin name nothing happens at all: no save, no analytics and no cut
    // scene. The analytics call below needs the building's saveId.
    if (!building || skinNameId.empty()) return;
    Save()->SaveAll();
    AnalyticsController::Call(&IQuestAnalyticsHandler::RenovationGet,
                              AnalyticsUtils::GetRenovationData(building->saveId));
    // Named with its class to run the base version. A plain DoAction(count) would call this method
    // again without end.
    CustomizationSource::DoAction(count);
}

bool BuildingSkinSource::IsStillToWin() const { return LookNamed(buildingNameId, skinNameId).IsToGet(); }

Ref<engine::Sprite> BuildingSkinSource::Picture() const { return PictureOf(LookNamed(buildingNameId, skinNameId)); }

bool BuildingSkinSource::IsAvailable() const { return GetBuilding() && GetBuilding()->Stands(); }

void BuildingSkinSource::DoAction(int count) {
    // A look that isn't to be won any more skips the win and the save, but it still goes to the
    // reward handler below.
    if (IsStillToWin()) {
        Win(LookNamed(buildingNameId, skinNameId));
        Save()->SaveAll();
    }
    CustomizationSource::DoAction(count);
}

// Gives the coins for the whole product, or 0 if it should be granted as it is. With 10 helpers
// held, 2 more are worth 2 * 25 = 50; with 9 held they are kept. A look is worth 200 whatever its
// count.
static int WorthOfPlenty(const Product& product) {
    const Ref<ProductSource>& source = product.Source();
    if (const auto look = source.As<BuildingSkinSource>()) return look->IsStillToWin() ? 0 : WorthOfALook;
    if (source.As<BoosterSource>())
        return source->GetProductBalance() < PlentyOfHelpers ? 0 : product.Count() * WorthOfAHelper;
    // Only the energy held now matters, not where the grant would lead. With a limit of 5 and 4
    // lives, a grant of 3 stays whole; with 5 lives it becomes 9 coins.
    if (source.As<EnergySource>())
        return source->GetProductBalance() < Lives().GetLivesLimit<StandardLives>() ? 0
                                                                                    : product.Count() * WorthOfEnergy;
    return 0;
}

// Has to run before anything on the list is granted, as it compares with the current balances.
// Each product is judged alone: with 9 helpers held, two products of one helper each both stay.
// Example: 100 coins, 2 helpers with 12 held and a look already owned come out as 350 coins.
std::vector<Product> PayForPlenty(std::vector<Product> products) {
    Product instead = Of(RewardType::Coins, 0);
    std::erase_if(products, [&instead](const Product& product) {
        const int coins = WorthOfPlenty(product);
        instead.count += coins;
        // Coins added as a new product need a pack to belong to, so they take it from a product
        // they replace.
        if (coins > 0) instead.ParentProductsPack = product.ParentProductsPack;
        return coins > 0;
    });
    if (instead.count == 0) return products;
    // Searched only after the erasing, which would have made an earlier iterator invalid. Coins
    // already on the list take up the sum and keep their place and pack, so there is no second
    // coin entry.
    const auto coins = std::ranges::find(products, RewardType::Coins, &Product::Type);
    if (coins == products.end())
        products.push_back(instead);
    else
        coins->count += instead.count;
    return products;
}

// ---- Others

void BusinessSource::Describe(ClassInfo<BusinessSource>& c) {
    c.Base<ProductSource>();
    FIELDS(c, businessName);
}

void SourceWithAdditionalView::Describe(ClassInfo<SourceWithAdditionalView>& c) {
    c.Base<ProductSource>();
    FIELDS(c, productSource, additionalView);
}

// The main view is that of the wrapped source, so productSource must be set. Only the second view
// comes from this class, by its layout name.
Ref<UIBaseProduct> SourceWithAdditionalView::GetUI() const { return productSource->GetUI(); }
Ref<UIBaseProduct> SourceWithAdditionalView::GetAdditionalUI() const {
    return TemplateOf<UIBaseProduct>(additionalView);
}

} // namespace Products
