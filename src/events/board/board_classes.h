/*
 * Entry point for registering the classes of the boards by name.
 */
#pragma once

void AddBoardClasses();
