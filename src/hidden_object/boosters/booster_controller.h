#pragma once
#include "economy/booster_type.h"
#include "hidden_object/data/level_data.h"

class IBoosterHandler;

// What a booster does in a level. The two in the middle do nothing here.
enum class HOBoosterType { time, destroy, radar, fullSpeedBonusBar, increaseSpeedHintLoading, lantern };
void Describe(EnumNames<HOBoosterType>& names);

namespace BoosterConverter {
// None for one that isn't used inside a level.
std::optional<HOBoosterType> Convert(BoosterType type);
} // namespace BoosterConverter

// Lets the boosters do their work. Paying for them is the caller's business.
class IHiddenObjectBoosterController {
public:
    virtual ~IHiddenObjectBoosterController() = default;
    // False, and nothing happens, when there is nothing for it to do: then it mustn't be spent. Else the callback comes
    // when its effect is over.
    virtual bool UseBooster(HOBoosterType id, Action<> callback) = 0;
    virtual void Dispose() = 0;
};

// Makes the handlers of one level.
class BoosterFactory {
public:
    static constexpr float ClockSeconds = 45, HintSeconds = 4;

    // The clock may be none.
    BoosterFactory(HOModeType mode, Shared<TimeRestrictionController> clock) : mode(mode), clock(std::move(clock)) {}
    virtual ~BoosterFactory() = default;
    virtual Shared<IBoosterHandler> GetHandler(HOBoosterType type,
                                               const Shared<IHiddenObjectController>& controller) const;

private:
    HOModeType mode;
    Shared<TimeRestrictionController> clock;
};

// Its hints stay until their thing is found.
class BoosterFactoryNoTime : public BoosterFactory {
public:
    using BoosterFactory::BoosterFactory;
    Shared<IBoosterHandler> GetHandler(HOBoosterType type,
                                       const Shared<IHiddenObjectController>& controller) const override;
};

class HiddenObjectBoosterController : public IHiddenObjectBoosterController {
public:
    HiddenObjectBoosterController(const BoosterFactory& factory, Shared<IHiddenObjectController> controller);
    bool UseBooster(HOBoosterType id, Action<> callback) override;
    void Dispose() override { handlers.clear(); }

private:
    Shared<IHiddenObjectController> controller;
    OrderedMap<HOBoosterType, Shared<IBoosterHandler>> handlers;
};

// Taken along into a level, it multiplies what that pays.
namespace StampBooster {
inline constexpr int StampMultiplyValue = 3; // as texts say
}
