#pragma once
#include "events/special_events/special_event_item.h"

class IIapProduct;
class PiggyBankBuyIapEventPart;

// One stage of the savings.
struct Balance {
    static void Describe(ClassInfo<Balance>& c);
    int m_Min = 0, m_Max = 0, m_StartValue = 0;
    std::string m_IapProductKey;
};

// What the savings are for players of some kind: one row for each part that sells them.
class Segment : public engine::Asset {
public:
    static void Describe(ClassInfo<Segment>& c);
    bool IsActive() const;
    int id = 0;
    std::vector<Shared<ConditionNode>> conditions;
    std::vector<Balance> balance;
    int m_Multipler = 1;
};

// Puts aside once more what the player's rooms pay, up to a sum. The player gets it by buying its product.
class PiggyBankCoreEventItem : public SpecialEventItem {
public:
    static void Describe(ClassInfo<PiggyBankCoreEventItem>& c);
    virtual int MoneyBoxId() const { return 1; }
    virtual int Balance() const { return balance; }
    virtual void SetBalance(int value);
    virtual bool IsFull() const { return balance >= MaxBalance; }
    virtual bool IsFullByStage() const { return false; }
    virtual bool IsFullByStagePrewValue() const { return PrewBalance >= MaxBalance; }
    virtual Ref<PiggyBankBuyIapEventPart> CurrentIapPart() const;
    virtual bool AvailableAfterPurchase() const { return false; }
    virtual void ResetData();
    virtual void ItemBought(int coins) { purchased = true; } // for which so many were paid out
    virtual std::string GetDescription() const { return {}; }
    virtual void RemoveWindows() {}

    bool IsReadyToBuy() const;
    std::vector<Ref<PiggyBankBuyIapEventPart>> BuyIapParts() const;
    void SetCoinMultiplier(int index);
    void SaveReward() const; // before buying: the coins as they are now
    void ShowInfoPopup();
    void ShowJoinedPopup(Action<> onCompletelyClose);
    // Within a purchase, whenever it arrives: the coins that it was for are taken out. What she has put aside since
    // stays in her, and so does all of it when another run has begun.
    static void OnProductBought(const std::string& productKey, int coins, int64_t askedAt);

    int Stage = 0, PrewBalance = 0, MaxBalance = 0, Multiplier = 1;
    Ref<Segment> CurrentSegment;
    std::string startDialogName, infoDialogName, progressCountDialogName;
    std::vector<Ref<Segment>> segments;
    std::vector<int> multipliers{1}; // of what a room pays, by the streak
    bool multiplePurchase = false;

    void TryShowPopup() override;
    void StartEvent() override;
    void UpdatedPrepared() override;
    void EndEvent() override;
    void ResetEvent() override;
    void Keep(EventRecord& record) override;

protected:
    bool StillCounts() const override { return AvailableAfterPurchase(); }
    void FindMaxBalance();
    int balance = 0;
    bool purchased = false;
};

class PiggyBankEventItem : public PiggyBankCoreEventItem {
public:
    bool AvailableAfterPurchase() const override { return multiplePurchase || !purchased; }
    void ItemBought(int coins) override;
    std::string GetDescription() const override;
    void RemoveWindows() override;
};

// Stages that are bought one after the other, from one sum that goes on growing.
class PiggyBankMultiEventItem : public PiggyBankEventItem {
public:
    static void Describe(ClassInfo<PiggyBankMultiEventItem>& c);
    int MoneyBoxId() const override { return 2; }
    void SetBalance(int value) override { balance = std::min(value, std::max(balance, MaxStageBalance())); }
    bool IsFull() const override;
    bool IsFullByStage() const override { return balance >= MaxStageBalance(); }
    bool IsFullByStagePrewValue() const override { return PrewBalance >= MaxStageBalance(); }
    Ref<PiggyBankBuyIapEventPart> CurrentIapPart() const override;
    bool AvailableAfterPurchase() const override { return multiplePurchase || !IsFull(); }
    void ItemBought(int coins) override;
    void UpdatedPrepared() override;
    int MaxStageBalance() const;
    int StagesCount() const { return stagesCount; }
    void Restart() { balance = Stage = 0; }
    int stagesCount = 0;
};
