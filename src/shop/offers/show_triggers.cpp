/*
 * Turns trigger assets into live triggers and tells which of them hold now. GetTrigger of an asset
 * makes the object; Triggers initializes it, asks it and at the end disposes of it. State triggers
 * work out their answer at each question, while most event triggers set a flag in a listener and
 * clear it when asked. CanShow is therefore no plain query: one call too many can swallow an
 * event.
 */
#include "shop/offers/show_triggers.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "shop/offers/progression_offer_controller.h"
#include "ui/windows/ui_main_controller.h"

void Describe(EnumNames<MutiTriggerType>& names) {
    names.Add("All", MutiTriggerType::All).Add("Any", MutiTriggerType::Any);
}

// ---- All of them

void ShowTriggerSO::Describe(ClassInfo<ShowTriggerSO>& c) {
    c.Base<Asset>();
    FIELDS(c, _name);
}
void ShowTriggerContainerSO::Describe(ClassInfo<ShowTriggerContainerSO>& c) {
    c.Base<Asset>();
    FIELDS(c, _showTriggers);
}

Triggers::Triggers(const ShowTriggerContainerSO* container) {
    if (!container) return;
    for (const Shared<ShowTriggerSO>& source : container->_showTriggers) {
        // Of several assets with the same name the first wins; the others never become triggers
        // and so never listen to anything.
        if (!source || triggers.contains(source->Name())) continue;
        const Shared<IShowTrigger> trigger = source->GetTrigger();
        triggers[source->Name()] = trigger;
        trigger->Initialize();
    }
}

// The listeners were added with the trigger's address as their owner, and Dispose takes them off
// by that same address.
Triggers::~Triggers() {
    for (const auto& [name, trigger] : triggers)
        if (trigger) trigger->Dispose();
}

// Const only for the map: each trigger is asked exactly once, and an event it reports is gone
// afterwards. The names come in the map's order, which is also the order in which the caller tries
// them.
std::vector<std::string> Triggers::GetActiveTriggers() const {
    std::vector<std::string> active;
    for (const auto& [name, trigger] : triggers)
        if (trigger->CanShow()) active.push_back(name);
    return active;
}

namespace {

template <class F> struct StateTrigger : IShowTrigger {
    explicit StateTrigger(F holds) : holds(std::move(holds)) {}
    bool CanShow() override { return holds(); }
    F holds;
};
// Wraps a condition that is evaluated anew at each question. The lambdas below copy the asset's
// fields, so they don't need the asset later.
template <class F> Shared<IShowTrigger> Whenever(F holds) { return MakeShared<StateTrigger<F>>(std::move(holds)); }

// Something that happened, until somebody asks.
struct EventTrigger : IShowTrigger {
    // Several events before one question count as one, since the flag only knows yes or no.
    bool CanShow() override { return std::exchange(pending, false); }
    bool pending = false;
};

// ---- Something has happened

struct GameStartTrigger : EventTrigger {
    // Pending from the start, so the first question gets a yes and later ones don't.
    void Initialize() override { pending = true; }
};

struct SceneChangedTrigger : EventTrigger {
    SceneChangedTrigger(std::string scene, int nChange) : scene(std::move(scene)), nChange(nChange) {}
    void Initialize() override {
        SceneLoader::Instance()->OnSceneChanged.Add(this, [this](std::string, const std::string& now) {
            if (now != scene) {
                // Another scene has opened, so an entry nobody asked about is void.
                pending = false;
                return;
            }
            // The entries before this one are counted. With nChange 3 the flag is set at 0, 3 and
            // 6 of them, so on the first, fourth and seventh entry; on those between it is
            // cleared. Zero has its own case because a remainder by 0 is undefined, and abs makes
            // -3 work like 3.
            pending = nChange == 0 ? entries == 0 : entries % std::abs(nChange) == 0;
            ++entries;
        });
    }
    void Dispose() override {
        if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnSceneChanged.RemoveAll(this);
    }
    std::string scene;
    int nChange, entries = 0;
};

struct DialogStateTrigger : EventTrigger {
    explicit DialogStateTrigger(Ref<const DialogStateTriggerSO> source) : source(std::move(source)) {}
    void Initialize() override {
        Windows()->OnDialogStateChanged.Add(this, [this](const std::string& id, DialogState state) {
            // The limit counts the answers given, not the dialogs seen. Once fired reaches
            // _activateCount, further dialogs leave the flag alone for the rest of the session.
            if (source && fired < source->_activateCount && state == source->_dialogState &&
                std::ranges::count(source->_dialogs, id))
                pending = true;
        });
    }
    void Dispose() override {
        if (UIMainController::HasInstance()) Windows()->OnDialogStateChanged.RemoveAll(this);
    }
    // The count rises only if an event was pending. It is raised before it is read, so it is at
    // least 1 here and doesn't turn the yes into a no.
    bool CanShow() override { return EventTrigger::CanShow() && ++fired; }
    Ref<const DialogStateTriggerSO> source;
    int fired = 0;
};

struct HOCompleteTrigger : EventTrigger {
    explicit HOCompleteTrigger(bool state) : state(state) {}
    void Initialize() override {
        // The latest result decides: one of the other kind clears a flag that is still waiting.
        HOEnter().OnHOComplete.Add(this, [this](bool won) { pending = won == state; });
    }
    void Dispose() override {
        // HOEnter is reached only if the game and its controller still exist, as either may be
        // gone at shutdown.
        if (GameController::HasInstance() && Game()->HOEnterController()) HOEnter().OnHOComplete.RemoveAll(this);
    }
    bool state;
};

struct RenovationTrigger : EventTrigger {
    void Initialize() override {
        Game()->OnQuestCompleted.Add(this, [this] { pending = true; });
    }
    void Dispose() override {
        if (GameController::HasInstance()) Game()->OnQuestCompleted.RemoveAll(this);
    }
};

// The parcels' controller of this session is made after the triggers, so it is asked for each time.
std::string ParcelNow() {
    const auto parcels = Game()->ProgressionOfferController();
    // Empty stands for no save, no controller and a cooldown alike, so callers need to check only
    // for an empty id.
    return HasSave() && parcels && !parcels->IsCooldown() ? Save()->IAPHistory()->activeOffer->activeOfferId
                                                          : std::string();
}

// A parcel whose window found no moment on one day tries again after the next start.
struct ActiveOfferChangedTrigger : IShowTrigger {
    void Initialize() override {
        // The saved parcel counts as known, so it doesn't fire merely because a session begins. If
        // it was never marked as announced, seen is cleared and the first question outside a
        // cooldown reports it.
        seen = HasSave() ? Save()->IAPHistory()->activeOffer->activeOfferId : std::string();
        if (!seen.empty() && !Save()->IAPHistory()->IsOfferViewed(seen, ProgressionOfferController::Announced))
            seen.clear();
    }
    bool CanShow() override {
        const std::string now = ParcelNow();
        // The empty check comes first so that a cooldown leaves seen as it is. With seen "a", the
        // answers for "", "a", "b", "b" are no, no, yes, no.
        return !now.empty() && std::exchange(seen, now) != now;
    }
    std::string seen;
};

struct MultiTrigger : IShowTrigger {
    explicit MultiTrigger(MutiTriggerType type) : type(type) {}
    MultiTrigger& Add(Shared<IShowTrigger> trigger) {
        children.push_back(std::move(trigger));
        return *this;
    }
    void Initialize() override {
        for (const auto& child : children) child->Initialize();
    }
    void Dispose() override {
        for (const auto& child : children) child->Dispose();
    }
    bool CanShow() override {
        const auto holds = [](const auto& child) { return child->CanShow(); };
        // The order of the children matters. If All has an event before a state, a state that
        // fails still costs the event; with the state in front the event waits. Without children
        // All holds and Any doesn't.
        return type == MutiTriggerType::All ? std::ranges::all_of(children, holds)
                                            : std::ranges::any_of(children, holds);
    }
    MutiTriggerType type;
    std::vector<Shared<IShowTrigger>> children;
};

} // namespace

// Each call makes a new object with its own flag, so one asset can serve on its own and inside a
// multi trigger without the two taking each other's events.
Shared<IShowTrigger> GameStartTriggerSO::GetTrigger() const { return MakeShared<GameStartTrigger>(); }
Shared<IShowTrigger> RenovationTriggerSO::GetTrigger() const { return MakeShared<RenovationTrigger>(); }
Shared<IShowTrigger> ActiveOfferChangedTriggerSO::GetTrigger() const { return MakeShared<ActiveOfferChangedTrigger>(); }

void SceneChangedTriggerSO::Describe(ClassInfo<SceneChangedTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, _scene, _nChange);
}
Shared<IShowTrigger> SceneChangedTriggerSO::GetTrigger() const {
    return MakeShared<SceneChangedTrigger>(_scene, _nChange);
}

void DialogStateTriggerSO::Describe(ClassInfo<DialogStateTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, _dialogs, _dialogState, _activateCount);
}
Shared<IShowTrigger> DialogStateTriggerSO::GetTrigger() const {
    // This trigger keeps the asset itself, because its listener reads the dialogs, the state and
    // the limit at each event.
    return MakeShared<DialogStateTrigger>(Ref<const DialogStateTriggerSO>(this));
}

void HOCompleteTriggerSO::Describe(ClassInfo<HOCompleteTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, _state);
}
Shared<IShowTrigger> HOCompleteTriggerSO::GetTrigger() const { return MakeShared<HOCompleteTrigger>(_state); }

// ---- Something is so

static const LivesController& Lives() { return *LivesController::Instance(); }

void MinLivesTriggerSO::Describe(ClassInfo<MinLivesTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, _minLives);
}
Shared<IShowTrigger> MinLivesTriggerSO::GetTrigger() const {
    return Whenever([min = _minLives] {
        // Strictly fewer: with _minLives 1 it holds at 0 lives but not at 1. While lives are
        // infinite it doesn't hold, whatever the amount.
        return Lives().GetLivesFromCollection<StandardLives>() && !Lives().IsInfiniteLivesActive<StandardLives>() &&
               Lives().GetLivesAmount<StandardLives>() < min;
    });
}

void PinkLivesTriggerSO::Describe(ClassInfo<PinkLivesTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, amount, compareType);
}
Shared<IShowTrigger> PinkLivesTriggerSO::GetTrigger() const {
    return Whenever([bound = amount, how = compareType] {
        return Lives().GetLivesFromCollection<PinkLives>() && !Lives().IsInfiniteLivesActive<PinkLives>() &&
               Compare(Lives().GetLivesAmount<PinkLives>(), how, bound);
    });
}

void UnlimEnergyPinkTriggerSO::Describe(ClassInfo<UnlimEnergyPinkTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, isActive);
}
Shared<IShowTrigger> UnlimEnergyPinkTriggerSO::GetTrigger() const {
    return Whenever([wanted = isActive] {
        // Without pink lives the answer is no for either value of wanted, so a missing collection
        // doesn't pass for "not unlimited".
        return Lives().GetLivesFromCollection<PinkLives>() && Lives().IsInfiniteLivesActive<PinkLives>() == wanted;
    });
}

void CurrencyBalanceTriggerSO::Describe(ClassInfo<CurrencyBalanceTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, _currency, _count, _compareType);
}
Shared<IShowTrigger> CurrencyBalanceTriggerSO::GetTrigger() const {
    return Whenever([currency = _currency, bound = _count, how = _compareType] {
        // The balance is the left side of the comparison and the configured count the right one.
        return Compare(Game()->CurrencyGetter()->GetCurrency(currency), how, bound);
    });
}

void BoosterBalanceTriggerSO::Describe(ClassInfo<BoosterBalanceTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, _boosterType, _count, _compareType);
}
Shared<IShowTrigger> BoosterBalanceTriggerSO::GetTrigger() const {
    return Whenever([type = _boosterType, bound = _count, how = _compareType] {
        return Compare(Game()->GetBoosterCount(type), how, bound);
    });
}

Shared<IShowTrigger> NonDepositorTriggerSO::GetTrigger() const {
    return Whenever([] { return !Save()->IAPHistory()->IsDepositor(); });
}

void ProgressionOfferTypeTriggerSO::Describe(ClassInfo<ProgressionOfferTypeTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, isStarter);
}
Shared<IShowTrigger> ProgressionOfferTypeTriggerSO::GetTrigger() const {
    return Whenever([wanted = isStarter] {
        const std::string now = ParcelNow();
        // Without a parcel both kinds answer no. A non-empty id also means that ParcelNow found
        // the controller, so it has to be tested before the controller is used.
        return !now.empty() && Game()->ProgressionOfferController()->IsStarterOffer(now) == wanted;
    });
}

void MultiTriggerSO::Describe(ClassInfo<MultiTriggerSO>& c) {
    c.Base<ShowTriggerSO>();
    FIELDS(c, type, _showTriggers);
}
Shared<IShowTrigger> MultiTriggerSO::GetTrigger() const {
    const auto all = MakeShared<MultiTrigger>(type);
    // Empty entries are left out here because MultiTrigger calls its children without a check. The
    // children are initialized later, together with their parent, and their names play no part.
    for (const Shared<ShowTriggerSO>& each : _showTriggers)
        if (each) all->Add(each->GetTrigger());
    return all;
}
