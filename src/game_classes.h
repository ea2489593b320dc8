#pragma once

// Makes every class of the game known by its name. Called once, before anything is loaded.
//
// Any content may name them and call their operations, also what a stranger's valley hands out. So they change nothing
// outside the game; what does, such as the authors' tools, is added by the workshop alone (AddWorkshop).
void AddGameClasses();
