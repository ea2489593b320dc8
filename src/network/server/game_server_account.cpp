/*
 * Holds what the login sends and receives, and the account that results from it. The account
 * answers two questions for each request: whether it has the credentials for a kind of
 * authorization, and what text to send for it. It also notes which save the server has, in itself
 * and in the local storage, so that later checks can tell whether another device has saved since.
 */
#include "network/server/game_server_account.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "engine/text/unicode.h"
#include "network/server/user_account_data.h"
#include "network/server/which_garden.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"

// The tokens and the device's id are marked as Secret, the remaining fields are not. A new field
// that holds credentials needs the same mark, here and in the reply.
void LoginRequestDTO::Describe(ClassInfo<LoginRequestDTO>& c) {
    using engine::Secret;
    c.Field("token", &LoginRequestDTO::token).Key("token").As<Secret>();
    c.Field("quillon", &LoginRequestDTO::quillon).As<Secret>();
    c.Field("device", &LoginRequestDTO::device).Key("device").As<Secret>();
    FIELDS(c, uid, platform, build_version);
}

LoginRequestDTO LoginRequestDTO::Of(const GameServerAccount& account, std::string quillonToken) {
    return {.token = account.Token,
            .quillon = std::move(quillonToken),
            .device = AppUtils::GetDeviceId(),
            .uid = account.Id,
            .platform = ConstantsNetwork::GetPlatformType(),
            .build_version = ResourceManager::GetGeneralSettings()->GetBuildNumber()};
}

void LoginResponseDTO::Describe(ClassInfo<LoginResponseDTO>& c) {
    FIELDS(c, id);
    c.Field("token", &LoginResponseDTO::token).As<engine::Secret>();
    FIELDS(c, reason);
    c.Field("session", &LoginResponseDTO::session).As<engine::Secret>();
    FIELDS(c, ab, abStr, m3Tournaments, isNewUser, isOpen, hasMail);
}

GameServerAccount::GameServerAccount(const LoginResponseDTO& reply)
    : Id(reply.id), Token(reply.token), AB(reply.ab), abStr(reply.abStr), IsNew(reply.isNewUser) {
    // A reply with a session makes an account that is linked from the start; without one it stays
    // NotLinked.
    if (!reply.session.empty()) SetLinked(reply.session);
}

void GameServerAccount::SetLinked(std::string session) {
    LinkingState = AccountLinkingState::Linked;
    Session = std::move(session);
}

// Date and name belong together: the check compares the date with the server's and the name with
// that of the current save. If only one were updated, a save that has arrived would look like a
// foreign or an unsent one.
void GameServerAccount::OnSaveArrived(const SaveUploadDTO& save, int64_t date) {
    SaveDate = date;
    LocalStorage::SetLastSaveDate(date);
    SharedSave::SetName(save.name, save.day);
}

// Tells only whether the credentials are there, not whether the server still accepts them. Unlink
// leaves the session in place, so an account that isn't linked can still pass for Session.
bool GameServerAccount::IsAuthorized(GameServerAuthType authType) const {
    switch (authType) {
    case GameServerAuthType::Session:
        return !Session.empty();
    case GameServerAuthType::Bearer:
        return !Token.empty();
    case GameServerAuthType::Facebook:
        return !UserAccountData().FBToken.empty();
    case GameServerAuthType::Device:
        break;
    }
    return false;
}

// Gives the scheme, a space and the credentials. Session and Bearer don't check for an empty value
// and would return the scheme alone, so ask IsAuthorized first. The Facebook token isn't kept in
// the account but read anew each time.
std::string GameServerAccount::GetAuthorizationString(GameServerAuthType authType) const {
    switch (authType) {
    case GameServerAuthType::Session:
        return ConstantsNetwork::SESSION_AUTH + (" " + Session);
    case GameServerAuthType::Bearer:
        return ConstantsNetwork::BEARER_AUTH + (" " + Token);
    case GameServerAuthType::Facebook:
        if (const std::string token = UserAccountData().FBToken; !token.empty())
            return ConstantsNetwork::FACEBOOK_AUTH + (" " + token);
        break;
    case GameServerAuthType::Device:
        break;
    }
    return {};
}

// The save needs its progress and its quest block here, as both are read without a check. Name and
// day are taken along for OnSaveArrived.
SaveUploadDTO SaveUploadDTO::Of(const Shared<SavesData>& data, int64_t previous) {
    return {.state = {GlobalStorageController::Storage().BytesOf(data)},
            .lang = engine::ToLower(NameOf(Language::CurrentLanguage())),
            .previous = previous,
            .payments = {},
            .name = data->progress->sync,
            .day = data->qb->currentGlobalDay};
}
