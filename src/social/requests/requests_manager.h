#pragma once
#include "core/singletons/mono_singleton.h"

// Friends who ask for lives. So far nobody does.
class RequestsManager : public MonoSingleton<RequestsManager> {
public:
    std::vector<std::string> Requests;
    Event<int> OnAddRequest; // with their new number
};
