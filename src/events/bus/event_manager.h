#pragma once
#include "prelude.h"

struct Quest;
struct IQuestCompleteHandler {
    virtual ~IQuestCompleteHandler() = default;
    virtual void JournalQuestCompleted(const Shared<Quest>& quest) = 0;
};

// Leads to those who handle something that others only know by its interface. So far nobody registers.
namespace EventManager {
template <class T> Ref<T> GetHandler(int index) { return {}; }
// Tells all of them.
template <class T> void Call(const std::function<void(T&)>& action) {}
} // namespace EventManager
