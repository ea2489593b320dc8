/*
 * Declares the one function that adds the tournament classes.
 */
#pragma once

void AddTournamentClasses();
