#pragma once
#include "story/scenarios/sc_action_base.h"

class Building;

// An action on one building. Without that building it completes and changes nothing.
class ScBuildingBase : public ScActionBase {
public:
    static void Describe(ClassInfo<ScBuildingBase>& c);
    std::string buildingName;
    Shared<Building> FindBuilding() const;

protected:
    void StartQuestTimer() const;
};

// Lets the player choose the building's look, and waits for that.
class BuildingCustomizeAction : public ScBuildingBase {
public:
    static void Describe(ClassInfo<BuildingCustomizeAction>& c);
    void Start() override;
    void Finish() override;
    void ForceFinish() override;
    int GetStepsCount() const override { return 2; }

private:
    void Dress(Building& building) const;

    bool setSkinCustomizeable = false; // it shows `skinName` at first
    std::string skinName = "Var_1";
};
