/*
 * Two enums that the building code passes around, the stage a building is at and the reason its
 * look changes, each with a table that pairs its values with names as text.
 */
#pragma once
#include "prelude.h"

// The numbers are set by hand and skip 1, so a value is no position in a list.
enum class BuildingState : int { Default = 0, Building = 2, WaitingForButton = 3, Built = 4, Customizeable = 5 };
inline void Describe(EnumNames<BuildingState>& names) {
    using S = BuildingState;
    names.Add("Default", S::Default).Add("Building", S::Building).Add("WaitingForButton", S::WaitingForButton);
    names.Add("Built", S::Built).Add("Customizeable", S::Customizeable);
}

// Why a building gets another skin. With None it is there at once.
enum class BuildingTransitionType { None, Progress, FreeCustomization, MakeCustomizable, PreviewCustomization };
inline void Describe(EnumNames<BuildingTransitionType>& names) {
    using T = BuildingTransitionType;
    names.Add("None", T::None).Add("Progress", T::Progress).Add("FreeCustomization", T::FreeCustomization);
    names.Add("MakeCustomizable", T::MakeCustomizable).Add("PreviewCustomization", T::PreviewCustomization);
}
