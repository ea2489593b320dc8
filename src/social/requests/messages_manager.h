#pragma once
#include "core/singletons/mono_singleton.h"
#include "economy/claims/claim.h"
#include "social/requests/request_info.h"

struct GiftsResponseData;
class Translation;

// Fetches what other players have sent, and sends what this one gives, asks for and writes.
class MessagesManager : public SimpleMonoSingleton<MessagesManager> {
public:
    void BeginSession();                 // with another player, perhaps
    void UpdateMessagesCount(int count); // so many wait at the server
    void GetGifts();
    Event<bool> onGotGifts; // after each answer: whether there was one

    using Recipients = std::vector<std::string>; // players' ids
    // "No" when each of them has had his for today.
    void SendRequest(const Recipients& to, int typeId, bool requests, int amount, Action<Claim::Answer> callback);
    void AcceptRequest(const Recipients& from, int typeId, const std::string& message, bool requests,
                       Action<bool> callback = {});
    void SendLetter(const Recipients& to, const std::string& text, const std::vector<std::string>& args, bool isLetter,
                    Action<bool> callback = {});
    static int GetIdByRequestProduct(const Products::Product& product); // -1 if it can't be sent

private:
    void OnGotGifts(const std::vector<GiftsResponseData>* reply);
    void TranslateNames(const Translation& translation);                      // of neighbours: the server told them
    static Shared<RequestInfo> GetRequestInfo(const GiftsResponseData& gift); // or none

    std::vector<Shared<RequestInfo>> gifts; // of the last answer
    bool requested = false;
};
