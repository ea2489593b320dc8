/*
 * Turns one waiting gift or request into a claim that can be asked again after a silence. The
 * constructor copies what identifies the parcel, Ask decides whether it is too old or must first
 * be looked for on the server, and Take sends what was asked for, if anything, and then accepts. A
 * failed reply becomes Silence.
 */
#include "social/requests/parcel_claim.h"

#include "data/time/date_time_utils.h"
#include "economy/claims/server_answer.h"
#include "network/features/gifts_game_server_interface.h"
#include "network/server/game_server.h"
#include "social/requests/request_info.h"
#include "social/requests/requests_manager.h"

void ParcelClaim::Describe(ClassInfo<ParcelClaim>& c) {
    c.Base<Claim>();
    FIELDS(c, user, typeId, amount, message, isRequest, date);
}

ParcelClaim::ParcelClaim(const ServerRequestInfo& request)
    : user(request.user), typeId(request.productId), amount(request.count), message(request.Message()),
      isRequest(request.isRequest), date(request.date) {
    // Of several like parcels the claim takes the earliest date: with two dated 300 and 500, a
    // claim made for either carries 300.
    for (const Shared<RequestInfo>& other : RequestsManager::Instance()->Requests) {
        const auto* like = dynamic_cast<const ServerRequestInfo*>(other.get());
        if (like && like->user == user && like->productId == typeId && like->isRequest == isRequest &&
            like->Message() == message)
            date = std::min(date, like->date);
    }
    // The date is left out on purpose, so like parcels share one id and the second finds the first
    // one's claim. A gift of type 12 from user 7 without a message gives "7 gives 12".
    id = std::to_string(user) + (isRequest ? " asks " : " gives ") + std::to_string(typeId) + message;
    if (!isRequest && request.product.source) products = {request.product};
}

bool ParcelClaim::IsThis(const GiftsResponseData& parcel) const {
    return parcel.Identity() == std::tie(user, typeId, isRequest, date, message);
}

void ParcelClaim::Ask(Action<Answer> answer) {
    constexpr int64_t LongestWait = 30 * 86400; // Finch keeps nothing longer
    if (DateTimeUtils::GetServerTime() > openedAt + LongestWait) return answer(Answer::No);
    // Only a repeated question searches first: the earlier accept may have worked although its
    // answer was lost. If the parcel is gone, that counts as Yes; accepting blindly could take the
    // next one of its kind.
    if (!askedBefore) return Take(answer);
    GameServer::Instance().Gifts->All(
        {this, [this, answer](const GameServerResponse<std::vector<GiftsResponseData>>& reply) {
             if (!reply.IsOk() || !reply.responseData.data) return answer(Answer::Silence);
             const bool liesThere =
                 std::ranges::any_of(*reply.responseData.data, [this](const auto& parcel) { return IsThis(parcel); });
             if (liesThere)
                 Take(answer);
             else
                 answer(Answer::Yes);
         }});
}

void ParcelClaim::Take(Action<Answer> answer) {
    const auto& server = GameServer::Instance().Gifts;
    const std::vector<std::string> sender{std::to_string(user)};
    // The question lies there until what it asks for has left. Sent once more on the same date, it goes once.
    if (isRequest && amount > 0 && !isSent)
        return server->Send(SendRequestData{.to = sender, .typeId = typeId, .amount = amount},
                            {this, [this, answer](const GameServerResponse<bool>& reply) {
                                 // A No also ends this step; only silence stops before accepting.
                                 // The second call of Take skips this branch because isSent is
                                 // set.
                                 isSent = AnswerOf(reply) != Answer::Silence;
                                 if (isSent)
                                     Take(answer);
                                 else
                                     answer(Answer::Silence);
                             }});
    server->Accept({.from = sender, .typeId = typeId, .message = message, .requests = isRequest},
                   Action<bool>([answer](bool done) { answer(done ? Answer::Yes : Answer::Silence); }));
}
