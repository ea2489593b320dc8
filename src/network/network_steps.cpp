#include "network/network_steps.h"

#include "devtools/story_steps.h"
#include "engine/app/journey.h"
#include "engine/web/web.h"
#include "network/api/game_server_api.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"

static void SetTrouble(const std::string& what) {
    engine::Web::Trouble trouble;
    if (what == "off")
        trouble.off = true;
    else if (std::sscanf(what.c_str(), "slow %lf", &trouble.slow) != 1 &&
             std::sscanf(what.c_str(), "lossy %d", &trouble.lossy) != 1 && what != "on")
        throw std::runtime_error("the server can be off, on, slow or lossy");
    engine::Web::trouble = trouble;
}

static Routine SaveElsewhere(std::string day) {
    const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
    if (!account->IsSynchronized()) throw std::runtime_error("the server doesn't know this player yet");
    SavesData save;
    save.Fix();
    *save.qb = StoryAtDay(std::atoi(day.c_str()));
    save.progress->GetHOEnterData(1)->keysEarnedCount = Save()->Progress()->GetTotalEarnedKeys() + 100;
    const SaveUploadDTO upload{.state = {std::make_shared<std::string>(engine::ToMessagePack(save))},
                               .lang = "en",
                               .previous = account->SaveDate};
    const auto done = std::make_shared<bool>(false);
    const GameServerDataCallback<> answer([done](const GameServerResponse<>& reply) { *done = reply.IsOk(); });
    GameServer::API()->PostMsgPack(GameServerPostRequest(ConstantsNetwork::UPLOAD_SAVES, std::optional(upload), answer),
                                   account.get());
    for (int frame = 0; frame < 600 && !*done; ++frame) co_await NextFrame();
    if (!*done) throw std::runtime_error("the server didn't take the other save");
    Save()->SaveAll(false);
}

void AddNetworkSteps() {
    engine::Journey::AddStep("server", SetTrouble);
    engine::Journey::AddLongStep("conflict", SaveElsewhere);
}
