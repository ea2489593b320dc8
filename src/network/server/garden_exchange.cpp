/*
 * Brings another account's garden onto the device in a chain of server answers: Fetch logs in the
 * current account, SendHome sends its save, LogIn and OnLogin open the other account, and that
 * one's save is loaded. A failed answer on the way ends in Answer(false), and the garden on the
 * device isn't exchanged before the last answer is in. Enter() then restarts the game, if another
 * garden was fetched.
 */
#include "network/server/garden_exchange.h"

#include "core/startup/begin_anew.h"
#include "network/api/game_server_api.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "network/server/left_gardens.h"
#include "persistence/saves_data.h"

void GardenExchange::Fetch(std::string quillonToken, std::string address, Action<bool> callback) {
    token = std::move(quillonToken);
    email = std::move(address);
    answer = std::move(callback);
    GameServer::Instance().TryLogin({this, &GardenExchange::SendHome}); // at once, where he is logged in already
}

void GardenExchange::SendHome() {
    const Shared<GameServerAccount>& home = GameServer::Instance().CurrentAccount();
    if (home->LinkingState != AccountLinkingState::Linked) return Answer(false);
    if (home->PendingSaveUpload) { // an upload is on its way already, perhaps of an older save
        const Action<> again(this, &GardenExchange::SendHome);
        // Comes back here until the answer in UploadPendingSave has emptied the slot; the login is
        // checked anew each time.
        return GameServer::API()->CallLater(0.1, [again] { again(); });
    }
    // If it wasn't compared yet with what lies there, this does so.
    SendLastSave(home, {this, [this](bool isThere) {
                            if (isThere)
                                LogIn();
                            else
                                Answer(false);
                        }});
}

void GardenExchange::LogIn() {
    const auto request = LoginRequestDTO::Of(*GameServer::Instance().CurrentAccount(), token);
    const GameServerDataCallback<LoginResponseDTO> onLogin(this, &GardenExchange::OnLogin);
    GameServer::API()->Post(GameServerPostRequest(ConstantsNetwork::LINK_LOGIN_V2, std::optional(request), onLogin),
                            nullptr);
}

void GardenExchange::OnLogin(const GameServerResponse<LoginResponseDTO>& reply) {
    const Shared<LoginResponseDTO>& data = reply.responseData.data;
    if (!reply.IsOk() || !data || data->token.empty() || data->session.empty()) return Answer(false);
    GameServer& server = GameServer::Instance();
    if (data->id == server.CurrentAccount()->Id) return Answer(true); // a guest who registers keeps his garden
    const auto other = MakeShared<GameServerAccount>(*data);
    const auto onLoaded = [this, other](const SaveLoadResult& result) {
        if (result.error) return Answer(false);
        SaveLoadRespDTO garden = result.response;
        if (!garden.state) garden.state = MakeShared<SavesData>(); // nobody has played in that garden yet
        // Must come before LeftGardens::Enter, which reads the state's `progress` without a check.
        garden.state->Fix();
        other->SaveDate = garden.date > 0 ? garden.date : garden.ts;
        ConflictCase fetched;
        fetched.serverSave.response = std::move(garden);
        // The order matters: Leave() stores the local save under the old owner's name, and Enter()
        // then writes over that local save.
        LeftGardens::Leave();
        GameServer::Instance().ChangeAccount(other);
        LeftGardens::Enter(email, fetched);
        hasFetched = true;
        Answer(true);
    };
    server.LoadSave(other, {this, onLoaded});
}

bool GardenExchange::Enter() {
    // Reading the flag clears it, so one fetch allows one restart; a login that leads back to the
    // same account doesn't set it.
    if (!std::exchange(hasFetched, false)) return false;
    BeginAnew::Now();
    return true;
}
