#pragma once
#include "analytics/ads/ads_helper.h"
#include "economy/currency/currency_types.h"
#include "economy/rewards/reward_type.h"
#include "events/special_events/special_event_item.h"

// What a throw is paid with: the event's own tickets, coins, or a card from the notice-board that is read.
namespace Currency {

// One way to pay, as the list of events says it.
struct CurrencyData {
    static constexpr int HighestCost = 1'000'000;
    static void Describe(ClassInfo<CurrencyData>& c) { FIELDS(c, rewardType, cost, isDefault); }
    friend bool operator==(const CurrencyData&, const CurrencyData&) = default;
    ::RewardType rewardType = ::RewardType::Coins;
    int cost = 0;
    bool isDefault = false; // what the player is shown when he can't pay at all
};

// An event whose throws are paid with what it lets the player gather.
struct ITicketHolder {
    virtual ~ITicketHolder() = default;
    virtual int Points() const = 0; // its tickets
    virtual bool TrySpend(int count) = 0;
    virtual int ThrowsAtOnce() const { return 1; } // that are staked; only tickets pay for more than one
};

// Events name theirs in their SpendCurrencyPart.
class ICurrencyLogic : public Watched {
public:
    static void Describe(ClassInfo<ICurrencyLogic>& c) {}
    virtual void Init(const Ref<SpecialEventItem>& item) {}
    virtual int Amount() const = 0;
    virtual ::RewardType RewardType() const = 0;
    virtual int Throws() const { return 1; } // that one payment is for
    virtual bool IsAvailable(int cost) { return Amount() >= cost; }
    virtual void TrySpend(int cost, Action<bool> callback) = 0; // answers at once or later, in any case
};

class CrossCurrency : public ICurrencyLogic {
public:
    static void Describe(ClassInfo<CrossCurrency>& c);
    int Amount() const override;
    ::RewardType RewardType() const override { return rewardType; }
    void TrySpend(int cost, Action<bool> callback) override;

private:
    ::RewardType rewardType = ::RewardType::Coins;
    ::CrossCurrency currencyType = ::CrossCurrency::Coins;
};

class TicketsCurrency : public ICurrencyLogic {
public:
    void Init(const Ref<SpecialEventItem>& item) override { holder = item.As<ITicketHolder>(); }
    int Amount() const override { return holder ? holder->Points() : 0; }
    int Throws() const override { return holder ? holder->ThrowsAtOnce() : 1; }
    void TrySpend(int cost, Action<bool> callback) override { callback(holder && holder->TrySpend(cost)); }

private:
    Ref<ITicketHolder> holder;
};
struct DiceTicketsCurrency : TicketsCurrency {
    ::RewardType RewardType() const override { return ::RewardType::DiceTickets; }
};
struct DiceAlpacasTicketsCurrency : TicketsCurrency {
    ::RewardType RewardType() const override { return ::RewardType::DiceAlpacasTicket; }
};
struct VorudUruzadeCurrency : TicketsCurrency {
    ::RewardType RewardType() const override { return ::RewardType::VorudUruzadeFirefly; }
};

class RewardedVideoCurrency : public ICurrencyLogic {
public:
    static void Describe(ClassInfo<RewardedVideoCurrency>& c);
    int Amount() const override { return 0; }
    ::RewardType RewardType() const override { return ::RewardType::RewardedVideo; }
    bool IsAvailable(int cost) override;
    void TrySpend(int cost, Action<bool> callback) override;
    AdLocation adLocation = AdLocation::None;

private:
    AdsHelper& Ad();
    Shared<AdsHelper> ad;
};

// Knows what would pay now: the first on the list that the player can afford.
class ISpendCurrencyPresenter : public Watched {
public:
    using Current = std::optional<CurrencyData>; // its cost is that of all throws that are staked
    virtual void Initialize(const std::vector<CurrencyData>& currencyDatas) = 0;
    virtual Current GetCurrent() = 0; // none: nothing was initialized
    virtual bool IsAvailable() = 0;   // the player can pay
    // Not while another payment goes on. `callback` hears whether it was paid, and with what.
    virtual void TrySpend(Action<bool, RewardType> callback) = 0;
    int PaidThrows = 1; // by the last payment
};

class SpendCurrencyPresenter : public ISpendCurrencyPresenter {
public:
    explicit SpendCurrencyPresenter(std::vector<Shared<ICurrencyLogic>> logics) : currencyLogics(std::move(logics)) {}
    void Initialize(const std::vector<CurrencyData>& currencyDatas) override;
    Current GetCurrent() override;
    bool IsAvailable() override;
    void TrySpend(Action<bool, RewardType> callback) override;

private:
    struct Payable {
        CurrencyData data;
        Shared<ICurrencyLogic> logic;
        int Cost() const;
        bool CanPay() const { return logic->IsAvailable(Cost()); }
    };
    const Payable* FindCurrent() const;
    const std::vector<Shared<ICurrencyLogic>> currencyLogics;
    std::vector<Payable> list; // in the order of preference
    bool waitForSpend = false;
};

} // namespace Currency
