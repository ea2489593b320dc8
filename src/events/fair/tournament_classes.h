/*
 * Declares AddTournamentClasses, which takes nothing and gives nothing back to its caller.
 */
#pragma once

void AddTournamentClasses();
