#pragma once

// Makes every class of the game known by its name. Called once, before anything is loaded.
void AddGameClasses();
