/*
 * Fetches what the server holds for the player, turns it into request objects and hands those to
 * RequestsManager; it also sends gifts, requests and letters to others. A session begins with a
 * fetch, and later ones follow when the count that is reported differs from what still lies open.
 * The list gifts remembers what the last successful fetch brought, so that the next one can take
 * exactly that out of RequestsManager before putting in the new. The flag requested keeps two
 * fetches from overlapping.
 */
#include "social/requests/messages_manager.h"

#include "core/game/game_controller.h"
#include "data/language/localization_utils.h"
#include "data/language/translation.h"
#include "economy/claims/server_answer.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "network/features/gifts_game_server_interface.h"
#include "network/server/game_server.h"
#include "social/requests/requests_manager.h"

void MessagesManager::BeginSession() {
    gifts.clear();
    LocalizationUtils::OnTranslation().Add(this, &MessagesManager::TranslateNames);
    GetGifts();
}

void MessagesManager::TranslateNames(const Translation& translation) {
    for (const Shared<RequestInfo>& gift : gifts) {
        // The cast needs no check, since gifts only takes in objects made by GetRequestInfo, and
        // those are all ServerRequestInfo. The name is changed in place; one without a translation
        // stays as it is.
        std::string& name = gift.As<ServerRequestInfo>()->name;
        if (std::string said = translation.Of(name); !said.empty()) name = std::move(said);
    }
}

// Before the session there is nobody whose they are; it then begins by asking. What was taken since doesn't count: else
// the next gift would seem to be that one.
void MessagesManager::UpdateMessagesCount(int count) {
    if (!GameController::HasInstance() || !Game()->GameStarted()) return;
    const auto& open = RequestsManager::CreateInstance(true)->Requests;
    const auto lies = [&open](const Shared<RequestInfo>& gift) { return std::ranges::count(open, gift) > 0; };
    // Say two gifts were fetched, one was taken and a new one came: the server reports 2 and the
    // list still has 2, but only 1 of them lies open, so a fetch starts.
    if (count != int(std::ranges::count_if(gifts, lies))) GetGifts();
}

void MessagesManager::GetGifts() {
    // While an answer is awaited, further calls do nothing. OnGotGifts clears the flag whether the
    // fetch went well or not.
    if (std::exchange(requested, true)) return;
    GameServer::Instance().Gifts->All({this, [this](const GameServerResponse<std::vector<GiftsResponseData>>& reply) {
                                           OnGotGifts(reply.IsOk() ? reply.responseData.data.get() : nullptr);
                                       }});
}

// A null reply means the fetch failed: the old gifts then stay in place, and only the event goes
// out.
void MessagesManager::OnGotGifts(const std::vector<GiftsResponseData>* reply) {
    requested = false;
    if (reply) {
        const auto& manager = RequestsManager::CreateInstance(true);
        // The old list is moved aside and not dropped, because the search below needs its objects.
        const std::vector<Shared<RequestInfo>> before = std::exchange(gifts, {});
        if (!before.empty()) manager->RemoveRequests(before);
        for (const GiftsResponseData& gift : *reply) {
            // What lies there still is the same thing: it may be on its way to the player.
            const auto known = std::ranges::find_if(
                before, [&gift](const auto& one) { return one.template As<ServerRequestInfo>()->Is(gift); });
            // GetRequestInfo gives null for an unknown product, and such a gift is left out.
            if (const auto request = known == before.end() ? GetRequestInfo(gift) : *known) gifts.push_back(request);
        }
        manager->AddRequests(gifts);
    }
    // Raised last, so that listeners find the new list already in RequestsManager.
    onGotGifts.Raise(reply != nullptr);
}

Shared<RequestInfo> MessagesManager::GetRequestInfo(const GiftsResponseData& gift) {
    // Three kinds arrive: a message with amount 0 is a plain letter and needs no product, a
    // message with an amount is a letter with something in it, and no message at all is an
    // ordinary gift or request.
    const bool isOnlyWords = !gift.message.empty() && gift.amount == 0;
    const Products::Product* product =
        isOnlyWords ? nullptr : RequestsManager::Instance()->GetRequestProductById(gift.typeId);
    if (!product && !isOnlyWords) {
        Log::Error(engine::Format("Product with ID [{0}] are null", gift.typeId));
        return {};
    }
    Shared<ServerRequestInfo> request;
    if (gift.message.empty()) {
        request = MakeShared<ServerRequestInfo>();
    } else {
        const auto letter = MakeShared<ServerLetterInfo>();
        // Keeps the raw text in message and what Read makes of it in info.
        letter->info = ServerLetterInfo::Read(letter->message = gift.message);
        request = letter;
    }
    // The product's own count may differ from the amount: if it holds 1 and 5 were given, a clone
    // with 5 is used.
    if (product) request->product = product->Count() == gift.amount ? *product : product->Clone(gift.amount);
    request->user = gift.user;
    request->name = gift.name;
    request->fbid = gift.fbid;
    request->aid = gift.aid;
    request->isRequest = gift.isReq;
    request->productId = gift.typeId;
    request->count = gift.amount;
    request->date = gift.date;
    return request;
}

// ---- To others

void MessagesManager::SendRequest(const Recipients& to, int typeId, bool requests, int amount,
                                  Action<Claim::Answer> callback) {
    const GameServerDataCallback<bool> onReply(
        [callback](const GameServerResponse<bool>& reply) { callback(AnswerOf(reply)); });
    // SendRequestData takes the amount before the flag, the other way round than the parameters
    // here.
    GameServer::Instance().Gifts->Send(SendRequestData{to, typeId, amount, requests}, onReply);
}

void MessagesManager::AcceptRequest(const Recipients& from, int typeId, const std::string& message, bool requests,
                                    Action<bool> callback) {
    GameServer::Instance().Gifts->Accept({from, typeId, message, requests}, callback);
}

void MessagesManager::SendLetter(const Recipients& to, const std::string& text, const std::vector<std::string>& args,
                                 bool isLetter, Action<bool> callback) {
    SendMessageData letter;
    letter.to = to;
    // The text travels as JSON together with its arguments; at the receiving end GetRequestInfo
    // passes the message to ServerLetterInfo::Read.
    letter.message = engine::ToJson(ServerLetterInfo::BaseLetterInfo{text, args, isLetter});
    GameServer::Instance().Gifts->Send(letter, callback);
}

int MessagesManager::GetIdByRequestProduct(const Products::Product& product) {
    const Ref<RequestsSettings>& settings = RequestsManager::CreateInstance(true)->Settings();
    if (settings)
        for (const Products::Product& one : settings->DefaultProducts())
            if (&one == &product) return one.source->ProductId();
    return -1;
}
