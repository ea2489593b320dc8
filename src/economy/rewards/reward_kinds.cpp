/*
 * Carries out the grants of the reward kinds. Those built on ProductReward share one path, which
 * makes a product from the shown type and amount, uses it and refreshes its view; the others call
 * the save or a controller directly. ReceiveReward changes what the player owns, and DoPostAction
 * does what should wait until the window has closed. Looks and building progress find their
 * building by name at each call, so they hold no building between calls.
 */
#include "economy/rewards/reward_kinds.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/amounts.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/hud_counters.h"
#include "economy/lives/lives_controller.h"
#include "economy/views/product_view.h"
#include "engine/formats/xml.h"
#include "journal/belongings/belongings.h"
#include "journal/belongings/pets_controller.h"
#include "journal/roulette/roulette_controller.h"
#include "location/buildings/looks.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "persistence/player/strings_block.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/storage_controller.h"

namespace {

// A value printed as FlashLight gives "flashlight"; boosters use that as the name of their view
// and "booster_flashlight" for analytics.
template <class E> std::string LowerCaseName(E value) {
    std::string name = engine::PrintValue(engine::TypeOf<E>(), &value);
    for (char& c : name) c = char(std::tolower(c));
    return name;
}

// An unknown name gives an empty pointer, which callers must test. Looking up with find leaves the
// map as it was.
Shared<BuildingSkinOption> SkinAmong(const OrderedMap<std::string, Shared<BuildingSkinOption>>& skins,
                                     const std::string& name) {
    const auto found = skins.find(name);
    return found == skins.end() ? Shared<BuildingSkinOption>() : found->second;
}

// The event waits in the queue, so the quests don't start within this call.
void RunWaitingQuests() { Game()->GardenSceneGameEventsQueue()->Enqueue(MakeShared<RunZeroQuestsGameEvent>()); }

} // namespace

void ProductReward::ReceiveReward(const RecieveRewardData& recieveData) {
    // Goes by what is shown, not by the reward's own type and amount, so a kind changes what it
    // grants by overriding these two.
    const Products::Product same = Products::Of(ShownType(), ShownAmount());
    same.Use();
    if (recieveData.dontRefreshUI) return;
    // A product may have no view at the moment; it has been granted by then all the same.
    if (const Ref<UIBaseProduct> view = same.Source()->GetUI()) view->ApplyOnUI();
}

// ---- Currencies and boosters

CoinDynamicReward::CoinDynamicReward(std::string key)
    : ProductReward(0, RewardType::DynamicCoinReward, "coins", "coins"), id(std::move(key)) {
    // Without a save the amount stays 0.
    if (HasSave()) amount = Save()->SavesData()->sb->GetValueByKey(id);
}

void CoinDynamicReward::ReceiveReward(const RecieveRewardData& recieveData) {
    Save()->SavesData()->sb->RemoveItemByKey(id); // first, so that no save has both the coins and the claim to them
    // The amount was read in the constructor, so it is still there after the key is gone.
    ProductReward::ReceiveReward(recieveData);
}

void RandomCoinsReward::ReceiveReward(const RecieveRewardData&) {
    // The upper bound is raised by one so that maxCoins itself can be drawn: limits of 10 and 20
    // ask for Range(10, 21). The sum saturates, so the largest int doesn't wrap round.
    lastCoinsReceived = Random::Range(minCoins, SaturatedSum(maxCoins, 1));
    Game()->CurrencyGetter()->FindForCoins()->AddCoins(lastCoinsReceived, false, false, true);
}

// Has to run before the reward is granted, since both limits start at 0.
bool RandomCoinsReward::ReadAdditionalParamsFromXml(const engine::XmlElement& element) {
    minCoins = element.Int("mincoins");
    maxCoins = element.Int("maxcoins");
    return true;
}

GameResourceReward::GameResourceReward(CrossCurrency currency, RewardType type, int amount)
    : BaseReward(amount, type, NoView, "game_resource_" + LowerCaseName(currency)), currency(currency) {}

void GameResourceReward::ReceiveReward(const RecieveRewardData&) {
    Game()->CurrencyGetter()->AddCurrency(currency, amount);
}

BoosterReward::BoosterReward(BoosterType booster, RewardType type, int amount)
    : ProductReward(amount, type, LowerCaseName(booster), "booster_" + LowerCaseName(booster)), boosterType(booster) {}

int BoosterReward::GetCoinsValue() const {
    // 3 boosters at a price of 200 are worth 600; a product too large for int stops at the limit.
    return SaturatedProduct(amount, ResourceManager::GetGameSettings()->GetBoosterPrice(boosterType));
}

void BoostsPackReward::ReceiveReward(const RecieveRewardData&) {
    for (BoosterReward& booster : boosterRewards) booster.ReceiveReward({});
}

// ---- Energy

void OneLiveRefillReward::ReceiveReward(const RecieveRewardData&) {
    LivesController::Instance()->AddHearts<StandardLives>(1, true);
}

void BarsOfEnergyReward::ReceiveReward(const RecieveRewardData& recieveData) {
    LivesController& lives = *LivesController::Instance();
    // A negative amount or limit counts as 0. With a limit of 5, 2 bars give 10.
    const int energy = SaturatedProduct(std::max(amount, 0), std::max(lives.GetLivesLimit<StandardLives>(), 0));
    lives.AddHeartsOverlimit<StandardLives>(energy, !recieveData.dontRefreshUI);
    receivedCount = SaturatedSum(receivedCount, energy);
}

// 30 minutes become 1800 seconds, which is also what ProductReward grants.
int UnlimEnergyReward::ShownAmount() const { return SaturatedProduct(amount, 60); }

// ---- For events and games of chance

void FortuneWheelReward::ReceiveReward(const RecieveRewardData&) {
    // A flag, not a count: a second reward before the wheel is used adds nothing.
    Save()->SavesData()->fortuneWheelData->SetFortuneWheelWasPaid(true);
}

void RouletteSpinReward::ReceiveReward(const RecieveRewardData& recieveData) {
    RouletteController::AddFreeSpin(RouletteId, recieveData.type);
}

bool RouletteItemReward::IsReceivableFromRoulette() const {
    // The item's own conditions are checked first, and the child is asked if they hold.
    return item->CheckConditions() && child->IsReceivableFromRoulette();
}

void RouletteItemReward::DoPostAction() {
    child->DoPostAction();
    item->DoPostAction();
}

Ref<engine::Sprite> RouletteItemReward::GetUIRouletteSprite() const { return item->rouletteSprite; }

// ---- For the garden

void BuildingProgressReward::ReceiveReward(const RecieveRewardData&) {
    // The same test that the roulette uses keeps an unknown building name from reaching
    // ProgressBuilding.
    if (IsReceivableFromRoulette()) Game()->Locations()->ProgressBuilding(ObjectId, SkinId);
}

bool BuildingProgressReward::IsReceivableFromRoulette() const {
    return bool(Game()->Locations()->GetBuildingByName(ObjectId));
}

void SimpleCustomizationReward::ReceiveReward(const RecieveRewardData&) {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(ObjectId);
    if (!building || SkinId.empty()) return;
    Shared<BuildingSkinOption> skin = SkinAmong(building->skinOptions, SkinId);
    // Finished options win over skins in progress when both have the name.
    if (!skin) skin = SkinAmong(building->skinProgress, SkinId);
    if (!skin) return;
    // Ownership comes first, then the building tries to put the look on.
    building->MakeSkinOptionPurchaised(skin);
    building->TryUpdateCustomization(skin);
}

bool SimpleCustomizationReward::IsReceivableFromRoulette() const {
    const Look look = LookNamed(ObjectId, SkinId);
    // The house is touched only after IsToGet has accepted the look.
    return look.IsToGet() && look.house->IsCustomizable();
}

// Puts the look on again without another purchase. This goes through skinOptions alone, so a look
// found just in skinProgress isn't applied here.
void SimpleCustomizationReward::DoPostAction() {
    if (const Shared<Building> building = Game()->Locations()->GetBuildingByName(ObjectId))
        CustomizationReward(ObjectId, SkinId).ApplyReward(*building);
}

void CustomizationReward::ReceiveReward(const RecieveRewardData&) {
    if (const Shared<Building> building = Game()->Locations()->GetBuildingByName(ObjectId))
        if (const auto skin = SkinAmong(building->skinOptions, SkinId)) building->MakeSkinOptionPurchaised(skin);
}

// The caller passes the building; it isn't compared with ObjectId.
void CustomizationReward::ApplyReward(Building& building) const {
    if (const auto skin = SkinAmong(building.skinOptions, SkinId)) building.TryUpdateCustomization(skin);
}

void BuildingReward::ReceiveReward(const RecieveRewardData&) {
    HudCounters::Tell(UIEventType::MagicBoxUpdated);
    RunWaitingQuests();
}

// The queued event names no quest; the id goes to the log.
void QuestEnabledReward::ReceiveReward(const RecieveRewardData&) {
    Log::Error("Enqueue run zero quest from quest enabled reward " + QuestId);
    RunWaitingQuests();
}

// ---- Things to wear, and animals

void DressReward::OpenMagicBox() {
    HudCounters::Tell(UIEventType::MagicBoxUpdated);
    Belongings::OpenBox();
}

void AnimalReward::ApplyReward(const Shared<AnimalCollectionElement>& pet) const {
    // Unlocking comes first because it creates the character that the skin is then set on. Without
    // a character the skin is skipped, but the box still opens and the quests still run.
    Game()->MyPets()->UnlockPetAndCreateCharacter(pet, true);
    if (const Ref<BaseCharacter> character = pet->Character()) character->SetCharacterSkin(pet->SkinId());
    Belongings::OpenBox();
    RunWaitingQuests();
}
// Animals and pet skins look among the same characters with opposite answers: once an animal has
// arrived, it drops out of the roulette and its skins can come up.
bool AnimalReward::IsReceivableFromRoulette() const { return !Game()->Characters()->GetCharacterByName(AnimalId); }
bool PetSkinReward::IsReceivableFromRoulette() const { return bool(Game()->Characters()->GetCharacterByName(petName)); }
