#pragma once
#include "prelude.h"

#include <typeinfo>

// The base of every interface that the bus carries. Derive from it virtually; the class itself is Watched.
struct IEventHandler {
    virtual ~IEventHandler() = default;
};

// The bus that leads to those who handle something that others only know by its interface: the logics of the running
// level, and of events that listen to the whole game. It knows no order but that in which they came.
//     EventManager::Call<IGetStarHandler>([&](auto& handler) { handler.GotStars(count); });
// Unlike an Event it walks its live list: who joins during a call is reached by it, and who leaves moves the later ones
// forward. A handler that fails is logged and the call goes on, so that no faulty event costs the player a reward.
class EventManager {
public:
    // A Shared handler is kept alive while it is on the bus; one that is only referred to leaves it when it is gone.
    // Nobody is added twice.
    static void AddHandler(Ref<IEventHandler> handler) { Add({std::move(handler), nullptr}); }
    template <class T> static void AddHandler(const Shared<T>& handler) { Add({handler.get(), handler}); }
    static void RemoveHandler(const Ref<IEventHandler>& handler);
    template <class T> static void AddHandlers(const std::vector<T>& added) {
        for (const T& handler : added) AddHandler(handler);
    }
    template <class T> static void RemoveHandlers(const std::vector<T>& removed) {
        for (const T& handler : removed) RemoveHandler(handler);
    }
    // `searchExplicit`: only those whose class is T itself.
    template <class T> static void RemoveHandlers(bool searchExplicit = false) {
        for (const Ref<IEventHandler>& handler : Find(Test<T>(searchExplicit))) RemoveHandler(handler);
    }
    static void RemoveHandlers();

    // The first one, or none.
    template <class T> static Ref<T> GetHandler(bool searchExplicit = false) {
        const auto found = Find(Test<T>(searchExplicit));
        return found.empty() ? nullptr : found.front().template As<T>();
    }
    template <class T> static std::vector<Ref<T>> GetHandlersCollection(bool searchExplicit = false) {
        std::vector<Ref<T>> all;
        for (const Ref<IEventHandler>& handler : Find(Test<T>(searchExplicit))) all.push_back(handler.As<T>());
        return all;
    }
    template <class T> static bool ContainsEventHandler() { return !Find(Is<T>).empty(); }

    template <class T, class F> static void Call(F&& action) {
        Walk(Is<T>, false, [&action](IEventHandler& handler) { action(dynamic_cast<T&>(handler)); });
    }
    template <class T, class F> static void CallFirst(F&& action) {
        Walk(Is<T>, true, [&action](IEventHandler& handler) { action(dynamic_cast<T&>(handler)); });
    }
    // Runs a routine for each of them, one after the other.
    template <class T> static Routine HandleSequence(std::function<Routine(T&)> routine) {
        return Sequence(Is<T>, [routine](IEventHandler& handler) { return routine(dynamic_cast<T&>(handler)); });
    }

private:
    struct Entry {
        Ref<IEventHandler> handler;
        std::shared_ptr<void> keep;
    };
    using Filter = bool (*)(IEventHandler&);
    template <class T> static bool Is(IEventHandler& handler) { return dynamic_cast<T*>(&handler); }
    template <class T> static bool IsExactly(IEventHandler& handler) { return typeid(handler) == typeid(T); }
    template <class T> static Filter Test(bool searchExplicit) { return searchExplicit ? IsExactly<T> : Is<T>; }

    static void Add(Entry entry);
    static std::vector<Ref<IEventHandler>> Find(Filter filter);
    static void Walk(Filter filter, bool onlyFirst, const std::function<void(IEventHandler&)>& action);
    static Routine Sequence(Filter filter, std::function<Routine(IEventHandler&)> routine);
    static std::vector<Entry>& Handlers();
};
