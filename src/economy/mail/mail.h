#pragma once
#include "economy/products/products_pack.h"
#include "economy/rewards/rewards_list.h"
#include "persistence/bundles/references/asset_kinds.h"

// A gift of a letter in its older form, read from XML.
class MailRewardBase {
public:
    virtual ~MailRewardBase() = default;
    virtual std::string GetUIPrefabName() const = 0;
    virtual std::string GetUIText() const = 0;
    virtual Shared<BaseReward> ConvertToStandartReward() const = 0;
    // From the elements below this one. False, with error lines, when a value doesn't fit.
    bool ReadXml(const engine::XmlElement& element);

protected:
    struct Parameter {
        const engine::Type* type = nullptr;
        void* value = nullptr;
    };
    virtual Parameter ParameterNamed(std::string_view name) = 0;
};

class CoinsMailReward : public MailRewardBase {
public:
    std::string GetUIPrefabName() const override { return "coins"; }
    std::string GetUIText() const override { return std::to_string(Coins); }
    Shared<BaseReward> ConvertToStandartReward() const override;
    int Coins = 0;

private:
    Parameter ParameterNamed(std::string_view name) override;
};

class BoosterMailReward : public MailRewardBase {
public:
    std::string GetUIPrefabName() const override;
    std::string GetUIText() const override { return Amount < 2 ? "" : std::to_string(Amount); }
    Shared<BaseReward> ConvertToStandartReward() const override; // throws for a booster that can't be given
    int Amount = 0;
    BoosterType Type = BoosterType::None;

private:
    Parameter ParameterNamed(std::string_view name) override;
};

// A letter as it was written.
struct MailData {
    static void Describe(ClassInfo<MailData>& c);
    std::string Id, WindowId;
    AssetBundleSprite Icon, UISprite;         // on the HUD, and in its window
    std::string TitleTextKey, MailTextKey;    // in the sheet "Mails"; the lines are MailTextKey.0, .1, ...
    std::string ButtonTextKey;                // in the sheet "Common"
    Ref<Products::ProductsPack> ProductsPack; // its gift, or none
};

class MailsContainer : public engine::Asset {
public:
    static void Describe(ClassInfo<MailsContainer>& c);
    std::vector<MailData> mails;
};

// One delivery of a letter. It pays its gift once, however many ask it to.
class Mail : public Watched, public MailData {
public:
    explicit Mail(MailData data) : MailData(std::move(data)) {}
    std::vector<Products::Product> Gift() const;
    bool HasReward() const { return !Gift().empty(); }
    void ReceiveAllRewards();
    bool IsReceived() const { return received; }

    std::vector<Shared<MailRewardBase>> Rewards;
    RewardsList& GetRewardList(); // those as rewards

private:
    std::optional<RewardsList> rewardList;
    mutable std::optional<std::vector<Products::Product>> gift; // as it was when somebody first asked
    bool received = false;
};
