#include "network/server/game_server_account.h"

#include "network/server/user_account_data.h"

void LoginRequestDTO::Describe(ClassInfo<LoginRequestDTO>& c) {
    c.Field("token", &LoginRequestDTO::token).Key("token");
    FIELDS(c, quillon);
    c.Field("device", &LoginRequestDTO::device).Key("device");
    FIELDS(c, uid, platform, build_version);
}

GameServerAccount::GameServerAccount(const LoginResponseDTO& reply)
    : Id(reply.id), Token(reply.token), AB(reply.ab), abStr(reply.abStr), IsNew(reply.isNewUser) {
    if (!reply.session.empty()) SetLinked(reply.session);
}

void GameServerAccount::SetLinked(std::string session) {
    LinkingState = AccountLinkingState::Linked;
    Session = std::move(session);
}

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
