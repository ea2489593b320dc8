#include "match3/match3_classes.h"

#include "match3/board/board_classes.h"
#include "match3/levels/level_load_controller.h"
#include "match3/levels/type_manager.h"
#include "match3/pieces/piece_classes.h"
#include "match3/sound/audio_assistant.h"
#include "match3/sound/tile_audio_fx_data.h"

void AddMatch3Classes() {
    Match3Engine::AddBoardClasses();
    Match3Engine::AddPieceClasses();
    Classes::Add<LevelLoadController>("LevelLoadController");
    Classes::Add<TypeManager>("TypeManager");
    Classes::Add<AudioAssistant>("AudioAssistant");
    Classes::Add<TileAudioFXData>("TileAudioFXData");
}
