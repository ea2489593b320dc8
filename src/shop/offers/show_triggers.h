#pragma once
#include "economy/booster_type.h"
#include "economy/currency/currency_types.h"
#include "engine/assets/asset.h"
#include "story/conditions/condition_node.h"
#include "ui/windows/base_dialog.h"

// Says when an offer may show itself: while something is so, or once after something has happened; then asking uses it
// up. It forgets everything at the end of the session.
struct IShowTrigger : Watched {
    virtual void Initialize() {}
    virtual bool CanShow() = 0;
    virtual void Dispose() {} // it listens to nothing any more
};

class ShowTriggerSO : public engine::Asset {
public:
    static void Describe(ClassInfo<ShowTriggerSO>& c);
    const std::string& Name() const { return _name; }
    virtual Shared<IShowTrigger> GetTrigger() const = 0;
    std::string _name;
};

class ShowTriggerContainerSO : public engine::Asset {
public:
    static void Describe(ClassInfo<ShowTriggerContainerSO>& c);
    std::vector<Shared<ShowTriggerSO>> _showTriggers;
};

// All triggers of a container, by name.
class Triggers {
public:
    Triggers() = default;
    explicit Triggers(const ShowTriggerContainerSO* container); // null: none
    Triggers(Triggers&&) = default;
    Triggers& operator=(Triggers&&) = default;
    ~Triggers();
    std::vector<std::string> GetActiveTriggers() const;

private:
    OrderedMap<std::string, Shared<IShowTrigger>> triggers;
};

enum class MutiTriggerType { All, Any };
void Describe(EnumNames<MutiTriggerType>& names);

// ---- Something has happened

class GameStartTriggerSO : public ShowTriggerSO {
public:
    Shared<IShowTrigger> GetTrigger() const override;
};
// Each n-th time that a scene opens, from the first on.
class SceneChangedTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<SceneChangedTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    std::string _scene;
    int _nChange = 1; // 0: only the first time
};
class DialogStateTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<DialogStateTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    std::vector<std::string> _dialogs;
    DialogState _dialogState = DialogState::Closed;
    int _activateCount = 1;
};
class HOCompleteTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<HOCompleteTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    bool _state = true; // won
};
// A quest is done.
class RenovationTriggerSO : public ShowTriggerSO {
public:
    Shared<IShowTrigger> GetTrigger() const override;
};
// Another parcel stands there than before.
class ActiveOfferChangedTriggerSO : public ShowTriggerSO {
public:
    Shared<IShowTrigger> GetTrigger() const override;
};

// ---- Something is so

class MinLivesTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<MinLivesTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    int _minLives = 0;
};
class PinkLivesTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<PinkLivesTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    int amount = 0;
    CompareType compareType{};
};
class UnlimEnergyPinkTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<UnlimEnergyPinkTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    bool isActive = false;
};
class CurrencyBalanceTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<CurrencyBalanceTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    CrossCurrency _currency = CrossCurrency::Coins;
    int _count = 0;
    CompareType _compareType{};
};
class BoosterBalanceTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<BoosterBalanceTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    BoosterType _boosterType = BoosterType::None;
    int _count = 0;
    CompareType _compareType{};
};
class NonDepositorTriggerSO : public ShowTriggerSO {
public:
    Shared<IShowTrigger> GetTrigger() const override;
};
class ProgressionOfferTypeTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<ProgressionOfferTypeTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    bool isStarter = true;
};

// Asked in order; those behind the one that decides keep what has happened.
class MultiTriggerSO : public ShowTriggerSO {
public:
    static void Describe(ClassInfo<MultiTriggerSO>& c);
    Shared<IShowTrigger> GetTrigger() const override;
    MutiTriggerType type{};
    std::vector<Shared<ShowTriggerSO>> _showTriggers;
};
