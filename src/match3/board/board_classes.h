/*
 * Declares the single function that other code calls to add the board classes.
 */
#pragma once

namespace Match3Engine {
void AddBoardClasses();
}
