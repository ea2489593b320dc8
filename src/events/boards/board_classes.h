/*
 * Declares the one function that adds the board classes.
 */
#pragma once

void AddBoardClasses();
