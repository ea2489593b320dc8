#include "core/startup/begin_anew.h"

#include "core/composition/dependency_injector.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "data/older_game/data_hanler.h"
#include "engine/app/renewal.h"
#include "engine/files/files.h"
#include "journal/belongings/magic_box_controller.h"
#include "network/server/game_server.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "services/dynamic_links/dynamic_links_service.h"

// What belongs to a garden and lives in no scene.
static void ForgetTheRest() {
    GameServer::Forget();
    GlobalStorageController::Storage().ReadAnew();
    MagicBoxController::Forget();
    DependencyInjector::ClearCache();
    BeginAnew::prepare();
}

static Action<> awaiting;
void BeginAnew::IsThere() { std::exchange(awaiting, {})(); }

void BeginAnew::Now(Action<> whenThere) {
    // Whoever never opened the older game's league has no file of it.
    if (DataHanler::IsOpen() || engine::Files::Exists(engine::Files::DataFolder() + "/SpeedEventEventMemory.json")) {
        DataHanler::Data().speedEventRepository.Reset();
        // The older game asks for a name again.
        DataHanler::Data().gameSettings.SetPlayerName(GameSettingsData::DefaultName);
    }
    InSameGarden(std::move(whenThere));
}

void BeginAnew::InSameGarden(Action<> whenThere) {
    awaiting = std::move(whenThere);
    if (Save()->Progress()->GetTotalEarnedKeys() > 0) DynamicLinksService::LaunchLink().clear();
    Game()->SetGameStarted(false);
    QuillonSDK::QuillonId::Close(); // the next garden may have to open its windows
    DataHanler::InvokeSaveData();
    DataHanler::Forget();
    engine::Renewal::Ask(std::string(GameConstants::START_SCENE), &ForgetTheRest);
}
