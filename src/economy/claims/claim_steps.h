/*
 * Declares the one call through which AddEconomyClasses brings in the claim steps.
 */
#pragma once

void AddClaimSteps();
