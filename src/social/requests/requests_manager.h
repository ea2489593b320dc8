#pragma once
#include "core/singletons/mono_singleton.h"
#include "social/requests/request_info.h"

// All that lies for the player at Finch's counter.
class RequestsManager : public MonoSingleton<RequestsManager> {
public:
    using RequestList = std::vector<Shared<RequestInfo>>;
    RequestList Requests;
    Event<int> OnAddRequest; // with their new number

    const Ref<RequestsSettings>& Settings();
    const Products::Product* GetRequestProductById(int id); // or null
    void AddRequests(const RequestList& list);
    void RemoveRequest(const RequestInfo* request);
    void RemoveRequests(const RequestList& list);
    void RequestsCountNotify() { OnAddRequest.Raise(int(Requests.size())); }
    // A letter that has been looked at lies there until it is put away, and calls nobody any more.
    int CountUnread() const;
    void ReadLetters();

    // One product of a pack, which waits there until the player takes it.
    struct SRequest {
        int index = 0;
        std::string pack, prod;
    };
    void AddPackRequest(const Products::Product& product);
    std::vector<SRequest> RequestsToSave;
    void FillRequests(std::vector<SRequest> list); // once

private:
    bool isFilled = false;
    Ref<RequestsSettings> settings;
};
