#pragma once
#include "prelude.h"

// The garden with its HUD and nothing else going on, for looking at windows: what a journey types opens them.
//     scene WindowTour
//     type open LostConnectionDialog       also: queue, close
//     type tooltip leftBottom/journal      says something about that element
//     type energy 38                       the player has so much of it
//     type news Quests                     something new waits
//     type language DE
class WindowTour : public Component {
public:
    static void Describe(ClassInfo<WindowTour>& c);
    void OnStarted() override;
    void OnFrame() override;

private:
    std::vector<std::string> bundles;
};
