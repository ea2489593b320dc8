/*
 * Answers active triggers with an offer and lets the controllers listed for a trigger take turns.
 * Start gathers the names of the active triggers, ProcessTriggers looks up the configuration of
 * each, and TryShowOffer asks its controllers, until one offer has shown. Who showed last is kept
 * in the save by trigger, so the turn goes on in a later session. A listed name for which no
 * controller has been added is passed over.
 */
#include "shop/offers/show_offer_controller.h"

#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "data/experiments/ab_helper.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/storage_controller.h"

void ShowOfferConfiguration::Describe(ClassInfo<ShowOfferConfiguration>& c) {
    c.Base<Asset>();
    FIELDS(c, _name, _controllers);
}

void ShowOfferSettings::Describe(ClassInfo<ShowOfferSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, _triggers, _configurations);
}

const ShowOfferConfiguration* ShowOfferSettings::GetConfiguration(std::string_view trigger) const {
    for (const Shared<ShowOfferConfiguration>& each : _configurations)
        if (each && each->_name == trigger) return each.get();
    return nullptr;
}

// The triggers are built from the settings, so settings must stay declared before triggers in the
// class: members are initialised in that order.
ShowOfferController::ShowOfferController()
    : settings(AbHelper::GetAbConfigByName<ShowOfferSettings>("settings", "ShowOfferSettings")),
      triggers(settings ? settings->_triggers.get() : nullptr) {
    Game()->OnQuestCompleted.Add(this, &ShowOfferController::Update);
}

ShowOfferController::~ShowOfferController() {
    if (GameController::HasInstance()) Game()->OnQuestCompleted.RemoveAll(this);
}

void ShowOfferController::AddController(Ref<IOfferController> controller) {
    if (!std::ranges::count(controllers, controller)) controllers.push_back(std::move(controller));
}

Ref<IOfferController> ShowOfferController::GetController(std::string_view id) const {
    for (const Ref<IOfferController>& controller : controllers)
        if (controller && controller->Name() == id) return controller;
    return {};
}

void ShowOfferController::Update() {
    std::erase_if(controllers, [](const auto& controller) { return !controller; });
    // Backwards by index, so a controller that removes itself during its Update shifts only those
    // already done.
    for (size_t i = controllers.size(); i-- > 0;) controllers[i]->Update();
    SetReady(false);
    Schedule();
    SetReady(true);
}

void ShowOfferController::Start() {
    // Asking uses up the events behind the triggers, so the list is fetched once and serves both
    // the log and the processing.
    const std::vector<std::string> active = triggers.GetActiveTriggers();
    std::string names;
    for (const std::string& name : active) names += name + ", ";
    DebugLog("ShowOfferController: active triggers: '" + names + "'");
    ProcessTriggers(active);
}

bool ShowOfferController::ProcessTriggers(const std::vector<std::string>& names) {
    return std::ranges::any_of(names, [this](const std::string& name) {
        const auto* configuration = settings && !name.empty() ? settings->GetConfiguration(name) : nullptr;
        return configuration && !configuration->_controllers.empty() && TryShowOffer(name, configuration->_controllers);
    });
}

// Begins behind the one that showed last, which comes last.
bool ShowOfferController::TryShowOffer(const std::string& trigger, const std::vector<std::string>& ids) {
    auto& saved = Save()->SavesData()->offersBlock->showOffer->triggerControllerPair;
    CreateIfMissing(saved);
    auto& last = *saved;
    const auto shown = last.find(trigger);
    const size_t before =
        shown == last.end() ? ids.size() : size_t(std::ranges::find(ids, shown->second) - ids.begin());
    // With ids A, B, C and B shown last, before is 1 and the order is C, A, B. If C was last,
    // first is 3, which the modulo below turns into 0. A name that is missing or no longer listed
    // starts at 0 as well.
    const size_t first = before == ids.size() ? 0 : before + 1;
    for (size_t i = 0; i < ids.size(); ++i) {
        const Ref<IOfferController> controller = GetController(ids[(first + i) % ids.size()]);
        if (!controller || !controller->CanShow(trigger)) continue;
        controller->ShowOffer(trigger);
        // Noted only after a show, so a refusal doesn't move the turn.
        last[trigger] = controller->Name();
        return true;
    }
    return false;
}
