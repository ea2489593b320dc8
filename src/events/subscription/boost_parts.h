#pragma once
#include "core/settings/game_settings.h"
#include "economy/rewards/reward_packs.h"
#include "engine/scene/layout.h"
#include "engine/ui/text.h"
#include "events/special_events/parts/match3_parts.h"

// What a subscription brings besides its looks. These take part in levels as long as it is paid for.
class SubscriptionBoostPart : public Match3TaskLogicEventPart {
public:
    bool TakesPart() const override { return EventItem->Started(); }
};

// More coins for each won level at the stall. They are paid with the level's own, and fly from the result's window.
class BoostRewardCoinPart : public SubscriptionBoostPart, public ICoinsAnimation {
public:
    static void Describe(ClassInfo<BoostRewardCoinPart>& c);
    int AmountOfPercent(int coins) const; // rounded
    int EventCoins(int coins) const override { return AmountOfPercent(coins); }
    void OnLevelWasFinished(Match3Engine::LevelFinishData& data) override;

    void Init(const Match3Engine::LevelFinishData& data) override { levelFinishData = data; }
    void OnDrawView(const Ref<SceneObject>& item) override;
    void OnCoinsInit(const Ref<SceneObject>& item, const std::vector<EntityForDraw>& componentsForFly) override;
    void OnPiggyBankDraw(int multiplier, int balance, Vector3 start, Vector3 end) override;

private:
    void Fly(int amount, int shownBefore, Vector3 start, Vector3 end, const char* settings) const;
    float boostPercent = 0;
    Ref<engine::Layout> coinForSpaun; // none: nothing flies
    Match3Engine::LevelFinishData levelFinishData;
};

// Once a day more moves for nothing.
class BoostFreeMovesPart : public SubscriptionBoostPart, public IFreeMoves {
public:
    static void Describe(ClassInfo<BoostFreeMovesPart>& c);
    void TryChangeValue() override;
    void OnUseFreeMoves() override;
    void EndEvent() override;
    void Keep(EventRecord& record) override;

private:
    Ref<FailMovesSO> baseFailMovesSO, subscriptionSO; // the deals without it and with it
    int64_t lastUseTime = 0;                          // Unix seconds
};

// Lets whatever shows the subscription know how it stands.
class BoostChestBoostersPart : public EventPart {
public:
    static void Describe(ClassInfo<BoostChestBoostersPart>& c);
    void StartEvent() override { SetPack(); }
    void ContinueEvent() override { SetPack(); }
    void EndEvent() override { SetPack(); }

private:
    static void SetPack();
    std::vector<Shared<BaseRewardPack>> packs, basePacks;
};

class ImproveLifesPart : public EventPart {
public:
    static void Describe(ClassInfo<ImproveLifesPart>& c);
    int maxHeartsBoostValue = 0;
};

// In the window of a won level: how many coins it brought.
class SubscriptionViewCoinsUpdater : public Component {
public:
    static void Describe(ClassInfo<SubscriptionViewCoinsUpdater>& c);
    void Init(int coins);
    Ref<engine::Text> CoinsCount;
};
