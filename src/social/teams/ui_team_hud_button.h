#pragma once
#include "prelude.h"

// Leads from the HUD to the player's team. So far there are no teams, so it hides.
class UITeamHUDButton : public Component {
public:
    void Init() { Object().SetActive(false); }
};
