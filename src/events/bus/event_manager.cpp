/*
 * Keeps the list of handlers and leads calls to those that pass a filter. Walk and Sequence go
 * over the live list by index and hold busWalks meanwhile, which stops Add from sweeping out
 * emptied places under them.
 */
#include "events/bus/event_manager.h"

static Holds busWalks; // while somebody walks over the list, places of handlers that have left stay in it

std::vector<EventManager::Entry>& EventManager::Handlers() {
    static auto* const handlers = new std::vector<Entry>(); // outlives whoever leaves it at the end of the process
    return *handlers;
}

void EventManager::Add(Entry entry) {
    std::vector<Entry>& handlers = Handlers();
    if (!busWalks.Any()) std::erase_if(handlers, [](const Entry& other) { return !other.handler; });
    const auto isIt = [&](const Entry& other) { return other.handler == entry.handler; };
    // Null and repeated handlers are dropped silently.
    if (entry.handler && std::none_of(handlers.begin(), handlers.end(), isIt)) handlers.push_back(std::move(entry));
}

void EventManager::RemoveHandler(const Ref<IEventHandler>& handler) {
    std::vector<Entry>& handlers = Handlers();
    const auto found =
        std::find_if(handlers.begin(), handlers.end(), [&](const Entry& entry) { return entry.handler == handler; });
    // A null handler could match an emptied place, so it is turned away before anything is erased.
    if (!handler || found == handlers.end()) return;
    const Entry leaving = *found; // a copy, as its end may change the list
    handlers.erase(found);
}

// The list is already empty when the old entries are released, so a handler that calls the bus as
// it dies finds no trace of them.
void EventManager::RemoveHandlers() { const auto leaving = std::exchange(Handlers(), {}); }

std::vector<Ref<IEventHandler>> EventManager::Find(Filter filter) {
    std::vector<Ref<IEventHandler>> found;
    for (const Entry& entry : Handlers())
        if (entry.handler && filter(*entry.handler)) found.push_back(entry.handler);
    return found;
}

void EventManager::Walk(Filter filter, bool onlyFirst, const std::function<void(IEventHandler&)>& action) {
    const Hold walking = busWalks.Take();
    for (size_t i = 0; i < Handlers().size(); ++i) {
        // A copy, whose keep holds a Shared handler alive even if the action removes it from the
        // bus.
        const Entry entry = Handlers()[i];
        if (!entry.handler || !filter(*entry.handler)) continue;
        engine::Guard(dynamic_cast<Watched*>(entry.handler.Get()), [&] { action(*entry.handler); });
        if (onlyFirst) return;
    }
}

// Filter and routine are taken by value because they must outlive the caller's statement. The hold
// lives as long as the coroutine, so emptied places stay until the last handler is done.
Routine EventManager::Sequence(Filter filter, std::function<Routine(IEventHandler&)> routine) {
    const Hold walking = busWalks.Take();
    for (size_t i = 0; i < Handlers().size(); ++i) {
        const Entry entry = Handlers()[i];
        if (!entry.handler || !filter(*entry.handler)) continue;
        try {
            Routine its = routine(*entry.handler);
            co_await its;
        } catch (...) {
            engine::LogCaught("handler of the bus");
        }
    }
}
