#pragma once
#include "prelude.h"

// Pays for buildings that the player dressed. So far it pays nothing.
class CustomizationRewardHandler : public Watched {};
