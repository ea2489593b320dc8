#pragma once
#include "economy/claims/claim.h"
#include "network/api/game_server_requests.h"

// What the game server's reply means for a claim. Whoever has no session is only told to sign in.
template <class T> Claim::Answer AnswerOf(const GameServerResponse<T>& reply) {
    if (reply.IsOk()) return Claim::Answer::Yes;
    const bool isRefused = reply.status == GameServerResponseStatus::GameError &&
                           reply.responseData.code != GameServerResponseStatuses::INVALID_TOKEN_ERROR_CODE;
    return isRefused ? Claim::Answer::No : Claim::Answer::Silence;
}
