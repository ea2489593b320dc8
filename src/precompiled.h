#pragma once
// What three of four of the game's units read: to change one of these compiles most of the game anew in any case.
#include "engine/precompiled.h"

#include <map>

#include "core/game/game_controller.h"
#include "core/singletons/mono_singleton.h"
#include "engine/animation/clip.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "prelude.h"
#include "ui/windows/ui_main_controller.h"
