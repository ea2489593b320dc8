#pragma once

void AddEconomyClasses();
// Those of its larger folders, which that calls.
void AddProductClasses();
void AddRewardViewClasses();
void AddFlightClasses();
void AddRewardWindowClasses();
