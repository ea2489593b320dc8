/*
 * Defines the concrete rewards that are made from data. Each constructor fixes a type, a view name
 * and an analytics name, and a few overrides hold what is special. Kinds under ProductReward are
 * granted as the product they are shown as, so they mostly need no granting code. The others grant
 * by themselves, act when the window closes, or carry just an id for the code that hands them out.
 * Several without a type of their own are marked as Coins with an amount of 0, so GetRewardType
 * alone doesn't tell what a reward is.
 */
#pragma once
#include "economy/currency/currency_types.h"
#include "economy/rewards/base_reward.h"

class AnimalCollectionElement;
class Building;
class RouletteItem;

// The kinds of reward. One whose building or event isn't there grants nothing.

// Grants the product that it is shown as.
class ProductReward : public BaseReward {
public:
    // An override that still wants the product granted has to call this one, as CoinDynamicReward
    // does after removing its key.
    void ReceiveReward(const RecieveRewardData& recieveData) override;

protected:
    using BaseReward::BaseReward;
};

// ---- Currencies and boosters

class CoinsReward : public ProductReward {
public:
    explicit CoinsReward(int amount) : ProductReward(amount, RewardType::Coins, "coins", "coins") {}
    // The amount is known from the start, so the value before and after granting is the same.
    int GetCoinsValue() const override { return amount; }
    int GetReceivedCoinsValue() const override { return amount; }
};

// As many coins as are saved under a key when it is made, which is forgotten when they are granted.
class CoinDynamicReward : public ProductReward {
public:
    explicit CoinDynamicReward(std::string id);
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    // The product is looked up by this type. Without the override it would be asked for as
    // DynamicCoinReward instead of coins.
    RewardType ShownType() const override { return RewardType::Coins; }
    int GetCoinsValue() const override { return amount; }
    int GetReceivedCoinsValue() const override { return amount; }

private:
    std::string id;
};

// The sum is drawn when it is granted, between limits read from XML; the amount given to the
// constructor has no part in it. Until then the coin value is reported as 0.
class RandomCoinsReward : public BaseReward {
public:
    explicit RandomCoinsReward(int amount) : BaseReward(amount, RewardType::RandomCoins, NoView, "coins") {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    int GetReceivedCoinsValue() const override { return lastCoinsReceived; }
    bool ReadAdditionalParamsFromXml(const engine::XmlElement& element) override;

private:
    // Both limits are included in the draw. Each grant overwrites lastCoinsReceived, so it tells
    // the latest draw and not a total.
    int minCoins = 0, maxCoins = 0, lastCoinsReceived = 0;
};

class KeysReward : public ProductReward {
public:
    explicit KeysReward(int amount) : ProductReward(amount, RewardType::Keys, "keys", "keys") {}
};

// Type, view and analytics each have their own spelling here. They are separate keys, so making
// them alike would change what is looked up or counted.
class FrendiesReward : public ProductReward {
public:
    explicit FrendiesReward(int amount) : ProductReward(amount, RewardType::Frendies, "FrendiesUI", "friendies") {}
};

// Adds straight to a currency, without a product or a view; asking for its view name throws.
class GameResourceReward : public BaseReward {
public:
    GameResourceReward(CrossCurrency currency, RewardType type, int amount);
    void ReceiveReward(const RecieveRewardData& recieveData) override;

private:
    // Decides what is granted. The reward type is passed separately and serves as a label.
    CrossCurrency currency;
};

// The reward type and the booster must belong together: the grant goes by the type, while price
// and names go by the booster. CreateRewardByType derives one from the other to keep them in step.
class BoosterReward : public ProductReward {
public:
    BoosterReward(BoosterType booster, RewardType type, int amount);
    BoosterType GetBoosterType() const { return boosterType; }
    int GetCoinsValue() const override;
    // Special offers find their view by the analytics name, with "booster_" in front, and not by
    // the plain booster name.
    std::string GetUIPrefabNameSpecialOffers() const override { return GetAnalyticsName(); }
    // 3 boosters give "3x", a single one gives no text.
    std::string GetUITextForFriendInvitation() const override { return amount > 1 ? GetUIText() + "x" : ""; }

private:
    BoosterType boosterType;
};

// Several boosters as one reward. Its own amount and type say nothing about the contents, and it
// has no view.
class BoostsPackReward : public BaseReward {
public:
    explicit BoostsPackReward(std::vector<BoosterReward> boosters)
        : BaseReward(0, RewardType::Coins, NoView, ""), boosterRewards(std::move(boosters)) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;

private:
    std::vector<BoosterReward> boosterRewards;
};

// ---- Energy

class LivesRefillReward : public ProductReward {
public:
    explicit LivesRefillReward(int amount)
        : ProductReward(amount, RewardType::LivesRefill, "lives_refill", "lives_refill") {}
};

// Adds one heart whatever the amount, which only shows in texts and analytics.
class OneLiveRefillReward : public BaseReward {
public:
    explicit OneLiveRefillReward(int amount) : BaseReward(amount, RewardType::OneLiveRefill, "oneliverefill", "life") {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
};

// Also beyond the limit.
class EnergyReward : public ProductReward {
public:
    explicit EnergyReward(int amount) : ProductReward(amount, RewardType::Energy, "energy", "energy") {}
};

// Its reward type is plain Energy, but it is shown, and therefore granted, as EnergyPink. Code
// that asks GetRewardType can't tell it from EnergyReward.
class EnergyPinkReward : public ProductReward {
public:
    explicit EnergyPinkReward(int amount) : ProductReward(amount, RewardType::Energy, "energyPink", "energy") {}
    RewardType ShownType() const override { return RewardType::EnergyPink; }
};

class EnergyLimitReward : public ProductReward {
public:
    explicit EnergyLimitReward(int amount)
        : ProductReward(amount, RewardType::EnergyLimit, "energylimit", "energylimit") {}
};

// So many times the limit.
class BarsOfEnergyReward : public BaseReward {
public:
    explicit BarsOfEnergyReward(int amount)
        : BaseReward(amount, RewardType::BarsOfEnergy, "bars_of_energy", "bars_of_energy") {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    int ReceivedCount() const { return receivedCount; }

private:
    // Adds up over repeated grants: with a limit of 5, 2 bars received twice make 20. It stops at
    // the largest int.
    int receivedCount = 0;
};

// Minutes of endless energy.
class UnlimEnergyReward : public ProductReward {
public:
    explicit UnlimEnergyReward(int minutes)
        : ProductReward(minutes, RewardType::UnlimEnergy, "InfiniteLives", "infinite_lives") {}
    // Formats seconds, as the product counts them, while GetAmount still gives minutes.
    std::string GetUIText() const override { return RewardAmountText(GetRewardType(), ShownAmount()); }
    int ShownAmount() const override; // seconds
    // Analytics stay in minutes: 30 gives "infinite_lives_30m". Unlike in the base class, the
    // number is added for 0 as well.
    std::string GetFullAnalyticsName() const override {
        return GetAnalyticsName() + "_" + std::to_string(amount) + "m";
    }

protected:
    using ProductReward::ProductReward;
};

// Takes over the conversion to seconds and the "m" suffix; its own type makes ProductReward grant
// a different product.
class UnlimEnergyPinkReward : public UnlimEnergyReward {
public:
    explicit UnlimEnergyPinkReward(int minutes)
        : UnlimEnergyReward(minutes, RewardType::UnlimEnergyPink, "InfiniteLivesPink", "infinite_lives_pink") {}
};

// Drinks, kept for later.
class CollectedReward : public ProductReward {
public:
    // View and analytics are both named after the type, so a further drink needs a case in
    // CreateRewardByType but no class.
    CollectedReward(int amount, RewardType type) : ProductReward(amount, type, ToString(type), ToString(type)) {}
};

// ---- For events and games of chance

class FortuneWheelReward : public BaseReward {
public:
    explicit FortuneWheelReward(int amount)
        : BaseReward(amount, RewardType::FortuneWheel, "fortune_wheel", "fortune_wheel") {}
    // The amount doesn't matter, as this just marks the wheel as paid.
    void ReceiveReward(const RecieveRewardData& recieveData) override;
};

// Granted as a product of its type; the view and analytics names differ in more than case, so
// neither can be derived from the other.
class DiceTicketsReward : public ProductReward {
public:
    explicit DiceTicketsReward(int amount)
        : ProductReward(amount, RewardType::DiceTickets, "dice_tickets", "DiceTickets") {}
};

class DiceAlpacasTicketReward : public ProductReward {
public:
    explicit DiceAlpacasTicketReward(int amount)
        : ProductReward(amount, RewardType::DiceAlpacasTicket, "", "DiceAlpacasTickets") {}
};

// One die, whatever the amount.
class VorudUruzadeDiceReward : public ProductReward {
public:
    explicit VorudUruzadeDiceReward(int amount)
        : ProductReward(amount, RewardType::VorudUruzadeDice, "", "VorudUruzadeDice") {}
};

// Has no granting code of its own: the amount goes unchanged into the product.
class VorudUruzadeFireflyReward : public ProductReward {
public:
    explicit VorudUruzadeFireflyReward(int amount)
        : ProductReward(amount, RewardType::VorudUruzadeFirefly, "", "VorudUruzadeFirefly") {}
};

// One id names the view, the analytics entry and the roulette that gets the free spin. With an
// amount of 0, the analytics name gets no number.
class RouletteSpinReward : public BaseReward {
public:
    explicit RouletteSpinReward(const std::string& id)
        : BaseReward(0, RewardType::Coins, "RouletteSpin_" + id, "roulette_" + id), RouletteId(id) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    const std::string RouletteId;
};

// Another reward, as an item of a roulette with conditions of its own.
class RouletteItemReward : public BaseReward {
public:
    // The child must not be null. Its name is read while the base is set up, which comes before
    // the members, so the pointer hasn't been moved away yet.
    RouletteItemReward(Ref<RouletteItem> item, Shared<BaseReward> child)
        : BaseReward(0, RewardType::Coins, "rouletteitem", child->GetAnalyticsName()), item(std::move(item)),
          child(std::move(child)) {}
    // The source and the flags reach the child unchanged. Amount, type and text stay those of the
    // wrapper, so they don't describe the child.
    void ReceiveReward(const RecieveRewardData& recieveData) override { child->ReceiveReward(recieveData); }
    bool IsReceivableFromRoulette() const override;
    void DoPostAction() override;
    Ref<engine::Sprite> GetUIRouletteSprite() const;

private:
    Ref<RouletteItem> item;
    Shared<BaseReward> child;
};

// A marker for the win: it inherits the empty ReceiveReward, so receiving it changes nothing by
// itself.
struct JackpotReward : BaseReward {
    JackpotReward() : BaseReward(0, RewardType::Coins, "", "jackpot") {}
};

// Like the jackpot, it is told apart by its class or analytics name, since its type is Coins.
struct ChestKeyReward : BaseReward {
    ChestKeyReward() : BaseReward(0, RewardType::Coins, "", "chest_key") {}
};

// The lot id is kept only inside the analytics name, as "shop_" and the id. Receiving it does
// nothing here, and a roulette can't offer it.
struct ShopReward : BaseReward {
    explicit ShopReward(const std::string& lotId) : BaseReward(0, RewardType::ShopItem, "shopitem", "shop_" + lotId) {}
    bool IsReceivableFromRoulette() const override { return false; }
};

// ---- For the garden

struct BuildingProgressReward : BaseReward {
    // The amount of 1 shows in the full analytics name, which ends in "_1".
    BuildingProgressReward(const std::string& building, const std::string& skin)
        : BaseReward(1, RewardType::BuildingProgress, NoView, "building_progress_" + building + "_" + skin),
          ObjectId(building), SkinId(skin) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    bool IsReceivableFromRoulette() const override;
    const std::string ObjectId, SkinId;
};

// A look, which the building puts on at once.
struct SimpleCustomizationReward : BaseReward {
    SimpleCustomizationReward(const std::string& building, const std::string& skin)
        : BaseReward(1, RewardType::BuildingCustomization, NoView, "customization_" + building + "_" + skin),
          ObjectId(building), SkinId(skin) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    bool IsReceivableFromRoulette() const override;
    // Runs when the window closes and puts the look on again, in case the building wears another
    // by then.
    void DoPostAction() override;
    const std::string ObjectId, SkinId;
};

// A look that is only owned until it is applied.
struct CustomizationReward : BaseReward {
    // Has an amount of 0, so its full analytics name lacks the "_1" that SimpleCustomizationReward
    // adds for the same look.
    CustomizationReward(const std::string& building, const std::string& skin)
        : BaseReward(0, RewardType::Coins, NoView, "customization_" + building + "_" + skin), ObjectId(building),
          SkinId(skin) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    // Doesn't mark the look as owned; ReceiveReward does that and has to be called separately.
    void ApplyReward(Building& building) const;
    const std::string ObjectId, SkinId;
};

// These two let the quests start that waited for them.
struct BuildingReward : BaseReward {
    // The id serves analytics and callers; receiving the reward doesn't read it.
    explicit BuildingReward(const std::string& id)
        : BaseReward(0, RewardType::Coins, NoView, "building_" + id), BuildingId(id) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    const std::string BuildingId;
};

struct QuestEnabledReward : BaseReward {
    explicit QuestEnabledReward(const std::string& id)
        : BaseReward(0, RewardType::Coins, NoView, "quest_" + id), QuestId(id) {}
    void ReceiveReward(const RecieveRewardData& recieveData) override;
    // Fixed for the life of the reward, like the other public ids here, so it can't drift from the
    // analytics name built from it.
    const std::string QuestId;
};

// ---- Things to wear, and animals: whoever hands them out unlocks them.

struct DressReward : BaseReward {
    explicit DressReward(const std::string& id) : BaseReward(1, RewardType::Dress, NoView, "skin_" + id), DressId(id) {}
    bool IsReceivableFromRoulette() const override { return false; }
    // Static, so that the box can be opened without a reward at hand.
    static void OpenMagicBox();
    const std::string DressId;
};

// Adds only the opening of the box on closing; receiving it still does nothing, so the dress has
// to be unlocked elsewhere.
struct SimpleDressReward : DressReward {
    using DressReward::DressReward;
    void DoPostAction() override { OpenMagicBox(); }
};

struct AnimalReward : BaseReward {
    explicit AnimalReward(const std::string& id, std::optional<std::string> view = "")
        : BaseReward(1, RewardType::Animal, std::move(view), "animal_" + id), AnimalId(id) {}
    bool IsReceivableFromRoulette() const override; // while it isn't in the garden
    // ReceiveReward doesn't call this: whoever hands out the animal finds its collection element
    // and passes it here.
    void ApplyReward(const Shared<AnimalCollectionElement>& pet) const;
    const std::string AnimalId;
};

// The same animal without a view, so asking for its view name throws.
struct SimpleAnimalReward : AnimalReward {
    explicit SimpleAnimalReward(const std::string& id) : AnimalReward(id, NoView) {}
};

// Carries the pet and the skin for the code that unlocks them; receiving it changes nothing by
// itself.
struct PetSkinReward : BaseReward {
    PetSkinReward(const std::string& pet, const std::string& skin)
        : BaseReward(1, RewardType::PetSkin, NoView, "pet_skin_" + pet + "_" + skin), petName(pet), skinId(skin) {}
    bool IsReceivableFromRoulette() const override; // while the pet is in the garden
    const std::string petName, skinId;
};
