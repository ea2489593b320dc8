#include "match3/levels/level_load_controller.h"

#include "match3/board/chip_set.h"
#include "match3/board/field_assistant.h"
#include "match3/levels/level_logic.h"
#include "match3/session/session_assistant.h"

void LevelLoadController::Describe(ClassInfo<LevelLoadController>& c) {
    c.Base<Component>();
    FIELDS(c, match3Scenelet);
}

void LevelLoadController::LoadCurrLevel() {
    using namespace Match3Engine;
    ChipSet::Fill(*currFieldData);
    Board()->CreateField(currFieldData);
    SessionAssistant::logic = Object().Add<CollectLevelLogic>();
    Logic()->Initialize(LoadedLevelNum(), *currFieldData);
    Session()->StartSession();
}
