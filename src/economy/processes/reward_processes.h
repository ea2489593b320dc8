#pragma once
#include "economy/streams/flying_elements.h"
#include "events/fair/tournament_type.h"

class SpecialEventItem;
class TournamentEventItem;
class UIFlyTextElement;
namespace DailyTasks {
class DailyTaskSubEventItem;
}

// Where a gain can be read before it goes into its event's icon, in units of a flight: the icons hang at the right
// edge.
inline constexpr Vector2 BesideIcon{-1.9f, 0};

// One gain that was booked out of sight and is to be shown now.
struct FlyEffectData {
    virtual ~FlyEffectData() = default;
    int index = 0;                      // its rank, where records are sorted
    int pointsInHO = 0, prevPoints = 0; // the gain, and the counter before it
    float duration = 0;
    bool isProcessed = false;
    bool isShowingFlyItem = true, isShowingFlyText = true;
    // Where its text begins and how far it rises, in units of a flight.
    Vector2 flyTextVectorSide{0, 0.5f}, flyMoveTextVectorSide{0, 1};
    FlyingElementAnimType flyAnimType = FlyingElementAnimType::Standart;
    Ref<UIFlyTextElement> flyTextMould;
    Action<> onFlyingFinished; // of tournaments and toys: when the whole process is done
};

struct FlyEffectTournamentData : FlyEffectData {
    Ref<TournamentEventItem> tournamentEventItem;
    M3TournamentType currentTournamentType = M3TournamentType::Day;
};

struct FlyEffectToyShopData : FlyEffectData {
    Ref<SpecialEventItem> specialEventItem;
    int itemIdForFly = 0;
    float scale = 1, startScaleMultiply = 1;
};

struct FlyEffectDailyTaskData : FlyEffectData {
    Shared<DailyTasks::DailyTaskSubEventItem> dailyTaskItem;
};

// Shows gains of one kind, and completes in any case: what has nowhere to fly is passed over. Made as a Shared; it
// lives until it is done, whoever holds it.
class BaseAnimatedRewardProcess : public Watched, public std::enable_shared_from_this<BaseAnimatedRewardProcess> {
public:
    virtual void Start();
    bool IsStarted() const { return started; }
    bool Completed() const { return completed; }
    Event<> OnComplete;

protected:
    virtual void Process() = 0;
    virtual void Complete();

private:
    bool started = false, completed = false;
};

// One record after another; more may be added while it plays.
template <class T> class AnimatedRewardProcess : public BaseAnimatedRewardProcess {
public:
    void Add(T flyData) { flyEffects.push_back(std::move(flyData)); }
    void Add(const Shared<T>& flyData) { Add(*flyData); }

protected:
    virtual void Fly(const T& record, Action<> next) = 0;
    void Process() override {
        const auto waiting = std::ranges::find(flyEffects, false, &T::isProcessed);
        if (waiting == flyEffects.end()) return Complete();
        waiting->isProcessed = true;
        Fly(T(*waiting), [this, self = shared_from_this()] { Process(); });
    }
    // Of a text's flight: all records share the time.
    float PhaseOf(const T& record) const { return 1.75f / float(flyEffects.size()) * record.duration; }
    void FinishRecords() {
        for (const T& record : std::vector(flyEffects)) record.onFlyingFinished();
    }

    std::vector<T> flyEffects;
};

// Stars out of a building's bubble.
class CustomizationStarsAddPointsProcess : public AnimatedRewardProcess<FlyEffectData> {
public:
    Ref<const SceneObject> flyObj; // none: the usual star
    int countStars = 0;            // of records that don't say how many
    Vector3 startPosition;

private:
    void Fly(const FlyEffectData& record, Action<> next) override;
};

// Points to the icons of their tournaments, those of the single player first.
class TournamentAddPointsProcess : public AnimatedRewardProcess<FlyEffectTournamentData> {
public:
    void Start() override;

private:
    void Fly(const FlyEffectTournamentData& record, Action<> next) override;
    void Complete() override;
};

// Toys into their places in the toy shop's window.
class ToyShopRewardProcess : public AnimatedRewardProcess<FlyEffectToyShopData> {
public:
    // Instead of Start: the toy of the level's progress window flies to `target`.
    void ProcessOnEndLevel(Vector3 fromPos, const SceneObject& target, float speedCoeficient, float startDelay);

private:
    struct EndLevelFlight {
        Vector3 from, to;
        float speedCoeficient, startDelay;
    };
    void Fly(const FlyEffectToyShopData& record, Action<> next) override;
    void Complete() override;
    std::optional<EndLevelFlight> atEndOfLevel;
};

// Toys into the shop's icon on the HUD.
class ToyShopFlyToysProcess : public AnimatedRewardProcess<FlyEffectToyShopData> {
    void Fly(const FlyEffectToyShopData& record, Action<> next) override;
};

class DailyTaskAddPointsProcess : public AnimatedRewardProcess<FlyEffectDailyTaskData> {
    void Fly(const FlyEffectDailyTaskData& record, Action<> next) override;
};
