#pragma once
#include <string>

// A machine player for the whole game, who only touches the screen. It follows tutorials, reads the story, searches at
// a person's speed with some misses, plays at the stall, pays quests, chooses looks, and waits for energy by moving the
// clock. For each day it prints what that took.
//     frames 15                    before the game starts: so many a second, since hours have to pass
//     play until spring_1_well     that quest is complete. Also: play until end
//     play until evening           one day of the story, with a look round at each return; six rooms after its end
//     play until evening tries 2   two rooms or levels at the stall after its end, and new icons are opened
//     play until end seed 7        other rooms, boards and whims
//     play until end wild          with touches anywhere and back keys strewn in
//     play until end spending      it has each look made that it can pay
//     play until end shopping      all coins go to the stalls, and what they bring is used
//     play until end pictures      leaves one of each window that opens, each line and each tutorial's step
void AddWholeGameSteps();

// Also for those who watch that player.
bool HasGameStarted();
int QuestsDone();
// Neither in a level nor on the way to one.
bool IsInGarden();
// The HUD, energy and music of the place where the player is: "GameUI, energy, audioresources/garden_music".
std::string Surroundings();
