#pragma once
#include "core/singletons/mono_singleton.h"

// Friends who ask for lives. So far nobody does.
class RequestsManager : public MonoSingleton<RequestsManager> {
public:
    static void Describe(ClassInfo<RequestsManager>& c) { c.Base<Component>(); }
    std::vector<std::string> Requests;
    Event<int> OnAddRequest; // with their new number
};
