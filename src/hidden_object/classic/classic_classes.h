#pragma once

// Those of the older game.
void AddClassicClasses();
