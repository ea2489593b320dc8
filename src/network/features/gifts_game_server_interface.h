/*
 * Gives the shapes of what goes to and comes from the server about gifts, and the calls that carry
 * them. Each body names its fields in `Describe`, so a renamed member also changes what is written
 * or read. The lists and the plain `Send` hand the caller the server's whole response, while
 * sending a message and accepting go through `Do`, which reduces the response to a yes or no.
 */
#pragma once
#include "network/api/base_game_server_interface.h"

#include <tuple>

// What players send one another: gifts, requests, letters.

struct SendRequestData {
    std::vector<std::string> to; // players' ids
    int typeId = 0, amount = 0;
    bool requests = false; // it is asked for, not given
    static void Describe(ClassInfo<SendRequestData>& c) { FIELDS(c, to, typeId, amount, requests); }
};
struct SendMessageData : SendRequestData {
    std::string message;
    // The inherited fields have to be described too, or the message would travel without its
    // receivers and amount.
    static void Describe(ClassInfo<SendMessageData>& c) {
        c.Base<SendRequestData>();
        FIELDS(c, message);
    }
};
struct AcceptRequestData {
    std::vector<std::string> from;
    int typeId = 0;
    std::string message;
    bool requests = false;
    static void Describe(ClassInfo<AcceptRequestData>& c) { FIELDS(c, from, typeId, message, requests); }
};
struct ListRequestData {
    bool requests = false;
    static void Describe(ClassInfo<ListRequestData>& c) { FIELDS(c, requests); }
};
struct GiftsResponseData {
    int user = 0; // who sent it
    std::string name, fbid;
    int aid = 0;
    std::string message;
    int typeId = 0, amount = 0;
    bool isReq = false;
    int64_t date = 0;
    // Two gifts that differ only in amount, name, `fbid` or `aid` count as the same here. The
    // tuple holds references, so it must not outlive the gift it was taken from.
    auto Identity() const { return std::tie(user, typeId, isReq, date, message); } // tells it from all others
    static void Describe(ClassInfo<GiftsResponseData>& c) {
        FIELDS(c, user, name, fbid, aid, message, typeId, amount, isReq, date);
    }
};

class GiftsGameServerInterface : public BaseGameServerInterface {
public:
    using List_ = std::vector<GiftsResponseData>;
    void All(GameServerDataCallback<List_> callback) { Ask(ConstantsNetwork::GIFTS_ALL, std::move(callback)); }
    void List(const ListRequestData& data, GameServerDataCallback<List_> callback) {
        Ask(ConstantsNetwork::GIFTS_INCOMING, data, std::move(callback));
    }
    // Refused where each of them has got his for today.
    void Send(const SendRequestData& data, GameServerDataCallback<bool> callback) {
        Ask(ConstantsNetwork::GIFTS_SEND, data, std::move(callback));
    }
    // These tell whether it was done.
    void Send(const SendMessageData& data, Action<bool> callback) { Do(ConstantsNetwork::GIFTS_SEND, data, callback); }
    void Accept(const AcceptRequestData& data, Action<bool> callback) {
        Do(ConstantsNetwork::GIFTS_ACCEPT, data, callback);
    }

private:
    // The caller hears whether the request succeeded; the bool inside the response isn't looked
    // at.
    template <class TReq> static void Do(const char* path, const TReq& data, const Action<bool>& callback) {
        // Stays empty when the caller gave no callback, so that no wrapper is made that would call
        // an unset one.
        GameServerDataCallback<bool> answer;
        if (callback.IsSet())
            answer = [callback](const GameServerResponse<bool>& response) { callback(response.IsOk()); };
        Ask(path, data, answer);
    }
};
