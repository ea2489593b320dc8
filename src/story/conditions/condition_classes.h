/*
 * Declares the call that registers the condition kinds by name.
 */
#pragma once

void AddConditionClasses();
