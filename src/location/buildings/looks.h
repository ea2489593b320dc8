#pragma once
#include "location/buildings/building.h"

// One of the looks that the garden's buildings may have.
struct Look {
    Shared<Building> house;
    Shared<BuildingSkinOption> skin;

    // Can be given to the player, who neither has it nor is having it built.
    bool IsToGet() const { return house && skin && !skin->purchased && !skin->buildStarted; }
};

Look LookNamed(const std::string& house, const std::string& skin); // with none where there is no such thing
Ref<engine::Sprite> PictureOf(const Look& look);                   // or none

// What can be had right now, of buildings that are open for looks: for its price, or as a prize that is worth
// something.
enum class Way { Buy, Win };
std::vector<Look> LooksToGet(Way way);
Look CheapestLook(); // of those to buy, or with none

// A look as a prize: the player's from now on, and put on as soon as the building stands. The view follows when whoever
// gives the prize shows it. Nothing is saved.
void Win(const Look& look);
// In the window where looks can be had: this one, or whichever the player likes.
void TryOn(const Look& look);
void ChooseLookOf(const Shared<Building>& house);
// The camera glides over to what was won, and there it changes.
void ShowInGarden(const Shared<Building>& house);
