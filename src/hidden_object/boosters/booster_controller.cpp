/*
 * Turns a booster that the player owns into its effect in a level. Convert maps the one to the
 * other, a factory makes the handlers, and the controller keeps them and passes each use on by its
 * id. The factory is needed only while the controller is constructed.
 */
#include "hidden_object/boosters/booster_controller.h"

#include "hidden_object/boosters/booster_handlers.h"
#include "hidden_object/rules/hidden_object_controller.h"

void Describe(EnumNames<HOBoosterType>& names) {
    // The names must stand in the order of the enum, as the values are just counted up: "radar",
    // the third, becomes 2.
    int value = 0;
    for (const char* name : {"time", "destroy", "radar", "fullSpeedBonusBar", "increaseSpeedHintLoading", "lantern"})
        names.Add(name, HOBoosterType(value++));
}

std::optional<HOBoosterType> BoosterConverter::Convert(BoosterType type) {
    switch (type) {
    case BoosterType::Magnet:
        return HOBoosterType::destroy;
    case BoosterType::Radar:
        return HOBoosterType::radar;
    case BoosterType::FlashLight:
    case BoosterType::FreeFlashLight:
        return HOBoosterType::lantern;
    case BoosterType::Clock:
        return HOBoosterType::time;
    default:
        return {};
    }
}

Shared<IBoosterHandler> BoosterFactory::GetHandler(HOBoosterType type,
                                                   const Shared<IHiddenObjectController>& controller) const {
    // In these two modes the handler for destroy gets 1 instead of 3.
    const bool oneAtATime = mode == HOModeType::singleItem || mode == HOModeType::threeItems;
    switch (type) {
    case HOBoosterType::time:
        return MakeShared<TimeBoosterHandler>(clock, ClockSeconds);
    case HOBoosterType::radar:
        return MakeShared<RadarBoosterHandler>(controller);
    case HOBoosterType::destroy:
        return MakeShared<DestroyBoosterHandler>(controller, oneAtATime ? 1 : 3); // as texts say
    default:
        // The lantern ends up here. The two types without an effect would as well, but the
        // controller doesn't ask for them.
        return MakeShared<HintBoosterHandler>(controller, "HintBoosterEffect", HintSeconds);
    }
}

Shared<IBoosterHandler> BoosterFactoryNoTime::GetHandler(HOBoosterType type,
                                                         const Shared<IHiddenObjectController>& controller) const {
    if (type != HOBoosterType::lantern) return BoosterFactory::GetHandler(type, controller);
    return MakeShared<FreeHintBoosterHandler>(controller, "HintBoosterEffectNoTime");
}

HiddenObjectBoosterController::HiddenObjectBoosterController(const BoosterFactory& factory,
                                                             Shared<IHiddenObjectController> itemController)
    : controller(std::move(itemController)) {
    // The other two types get no handler, so UseBooster answers false for them. After Dispose it
    // does so for all.
    for (const auto type : {HOBoosterType::destroy, HOBoosterType::radar, HOBoosterType::time, HOBoosterType::lantern})
        handlers[type] = factory.GetHandler(type, controller);
}

bool HiddenObjectBoosterController::UseBooster(HOBoosterType id, Action<> callback) {
    if (controller->Progress()->GetAvailableItems().empty() || !handlers.contains(id)) return false;
    // A share of its own keeps the handler alive through Handle, even if that leads to Dispose,
    // which clears the map.
    const Shared<IBoosterHandler> handler = handlers.at(id);
    return handler->Handle(std::move(callback));
}
