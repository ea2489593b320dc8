#pragma once

// Those of a running level: its assets, room, boosters and HUD.
void AddLevelClasses();
