#pragma once
#include "hidden_object/context/level_logic.h"

class BoosterFactory;
class HiddenObjectHudDialog;
class HiddenObjectInitializer;
class IComboController;
class IProgressRewardsController;
class MissClickPresenter;

// Owns one start of a level: has the room built, adds the clock, boosters, score and HUD that its kind of level has,
// and lets go of them all at the end. It comes with the logic of its kind. The room takes no taps until somebody
// enables its controller.
//     context->Prepare(data, ready);   // if there is time, behind the loading screen
//     if (!context->Initialize(data, onReady)) ...
//     context->Dispose();
class IHiddenObjectSceneContext {
public:
    using ReadyData = Shared<IHiddenObjectSceneContextReadyData>;

    virtual ~IHiddenObjectSceneContext();
    void SetLogic(Shared<IHiddenObjectSceneContextLogic> newLogic) { logic = std::move(newLogic); }
    // Reads the room's pictures beside the game, so that no frame waits for them.
    void Prepare(const Shared<InitializationData>& data, Action<> ready);
    // In the scene "HiddenObject"; calls back before it returns. False, with an error line and everything undone but
    // the scene, when the level can't be built from its content.
    bool Initialize(Shared<InitializationData> data, Action<ReadyData> callback);
    void Dispose();

    // How things stand, for a level that is left, lost or interrupted. None before it is built.
    Shared<HiddenObjectFinishData> GetFinishData() const;
    Shared<HiddenObjectCompleteData> GetCompleteData() const;

protected:
    IHiddenObjectSceneContext(const char* hudId, std::unique_ptr<HiddenObjectInitializer> initializer,
                              Shared<IHiddenObjectSceneContextLogic> logic, ReadyData empty);
    // Adds what this kind has to the room, by the steps below. Their order decides who hears of a find first.
    virtual void OnHiddenObjectReady() = 0;
    void AddClock(int bonusTime);
    void AddBoosters(const BoosterFactory& factory);
    void AddHud();   // and the marks of misses
    void AddScore(); // with combo and rewards
    void AddPreviews();

    HOModeType Mode() const { return readyData->InitializationData->ModeType; }
    ReadyData readyData;
    Shared<TimeRestrictionController> restrictionController;

private:
    void Build(const Shared<InitializationData>& data);

    const char* hudId;
    Ref<HiddenObjectHudDialog> hud;
    std::unique_ptr<HiddenObjectInitializer> initializer;
    Shared<IHiddenObjectSceneContextLogic> logic;
    Shared<MissClickPresenter> missClickPresenter;
    Shared<IComboController> comboController;
    Shared<IScoreController> scoreController;
    Shared<IProgressRewardsController> progressRewardsController;
};

// The standard level: clock, score and stars.
class HiddenObjectSceneContexTime : public IHiddenObjectSceneContext {
public:
    HiddenObjectSceneContexTime();

protected:
    void OnHiddenObjectReady() override;
};

// Of the buddy event: only a clock.
class HiddenObjectSceneContext : public IHiddenObjectSceneContext {
public:
    HiddenObjectSceneContext();

protected:
    void OnHiddenObjectReady() override;
};

// Score and stars without a clock.
class HiddenObjectSceneContextNoTime : public IHiddenObjectSceneContext {
public:
    HiddenObjectSceneContextNoTime();

protected:
    void OnHiddenObjectReady() override;
};
