#pragma once
#include "prelude.h"

// The garden with its HUD and nothing else going on, for looking at windows: what a journey types opens them.
//     scene WindowTour
//     type open LostConnectionDialog       also: queue, close
//     type tooltip journalButton           says something about that element
class WindowTour : public Component {
public:
    static void Describe(ClassInfo<WindowTour>& c);
    void OnStarted() override;
    void OnFrame() override;

private:
    std::vector<std::string> bundles;
};
