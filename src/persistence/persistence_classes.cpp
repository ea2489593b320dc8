#include "persistence/persistence_classes.h"

#include "engine/app/journey.h"
#include "network/server/game_server.h"
#include "persistence/bundles/bundle_classes.h"
#include "persistence/saved_value.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/story_steps.h"

static void MeetSaveOfDay(const std::string& day) {
    const auto conflict = MakeShared<ConflictCase>();
    conflict->localState = Save()->SavesData();
    conflict->account = GameServer::Instance().CurrentAccount();
    conflict->serverSave.response.state = MakeShared<SavesData>();
    conflict->serverSave.response.state->Fix();
    *conflict->serverSave.response.state->qb = StoryAtDay(std::atoi(day.c_str()));
    conflict->behaviour = MakeShared<OnStartResolverBehaviour>();
    GameServer::Instance().conflictResolver.ShowResolvePopup(conflict);
}

// Steps of a journey:
//     expect saved Progress.Currency.Coins 500     on the disk
//     conflict 12                                  the server has a save of that day
static void AddSaveSteps() {
    using engine::Journey;
    Journey::hasPlayer = HasSave;
    Journey::AddStep("conflict", MeetSaveOfDay);
    Journey::AddQuestion("saved", [](const std::string& rest) {
        const size_t space = rest.find(' ');
        return space != std::string::npos && SavedValue(rest.substr(0, space)) == rest.substr(space + 1);
    });
}

void AddPersistenceClasses() {
    AddBundleClasses();
    Classes::Add<StorageController>("StorageController");
    AddSaveSteps();
}
