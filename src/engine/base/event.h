#pragma once
#include "engine/base/ref.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <vector>

namespace engine {

// Something to call later. Made from an object and one of its operations, it equals every other callback made from the
// same two, and does nothing once the object is gone. Made from a lambda with an owner, it ends with the owner; from a
// lambda alone, it lives as long as it is held. Lambdas equal only their own copies.
template <class Signature> class Callback;

template <class R, class... Args> class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class T, class C>
    requires std::convertible_to<T*, C*> Callback(T* object, R (C::*operation)(Args...))
        : owner(LifeOf(*object)), bound(true) {
        static_assert(sizeof operation <= sizeof key.operation);
        C* target = object;
        key.object = target;
        std::memcpy(key.operation.data(), &operation, sizeof operation);
        call = [target, operation](Args... args) -> R { return (target->*operation)(std::forward<Args>(args)...); };
    }
    template <class T, class F>
    requires(std::invocable<F, Args...> && !std::is_member_function_pointer_v<F>) Callback(T* object, F f)
        : owner(LifeOf(*object)), bound(true), call(std::move(f)) {
        key = NewKey();
    }
    template <class F>
    requires(std::invocable<F, Args...> && !std::same_as<std::remove_cvref_t<F>, Callback>) Callback(F f)
        : call(std::move(f)) {
        key = NewKey();
    }

    // Whether there is something to call: set, and its owner still there.
    explicit operator bool() const { return call && (!bound || owner.Present()); }
    bool IsSet() const { return bool(call); }

    // Calls it; does nothing (and answers R's default) when there is nothing to call.
    R operator()(Args... args) const {
        if (!*this) return R();
        const auto keep = call; // it may be replaced while it runs
        return keep(std::forward<Args>(args)...);
    }
    // The same for a caller that holds still meanwhile.
    R Call(Args... args) const { return call(std::forward<Args>(args)...); }

    bool OwnedBy(const Watched* object) const { return bound && object && object->LifeNote() == owner; }
    friend bool operator==(const Callback& a, const Callback& b) {
        // The owner tells an object from one that had its place in memory before.
        return a.key.object == b.key.object && a.key.operation == b.key.operation && a.owner == b.owner &&
               a.IsSet() == b.IsSet();
    }

private:
    struct Key {
        const void* object = nullptr;
        std::array<uintptr_t, 2> operation{};
    };
    static Key NewKey() {
        static uintptr_t last = 0;
        return {nullptr, {++last, 0}};
    }

    Key key;
    Life owner;
    bool bound = false;
    std::function<R(Args...)> call;
};

template <class... Args> using Action = Callback<void(Args...)>;

// The subscribers of an event, called in the order in which they came. Calling walks a snapshot, so handlers may leave,
// join or call again; one that fails is logged and the next still runs; one whose owner is gone is skipped and dropped.
// Adding the same callback twice and removing an absent one do nothing.
template <class R, class... Args> class Subscribers {
public:
    using Handler = Callback<R(Args...)>;

    void Add(Handler handler) {
        if (!handler.IsSet() || Contains(handler)) return;
        std::erase_if(Edit(), [](const Handler& h) { return !h; }); // else one that is seldom raised only grows
        handlers->push_back(std::move(handler));
    }
    template <class T, class F> void Add(T* object, F operation) { Add(Handler(object, operation)); }
    void Remove(const Handler& handler) {
        if (Contains(handler)) std::erase(Edit(), handler);
    }
    template <class T, class F> void Remove(T* object, F operation) { Remove(Handler(object, operation)); }
    // Everything that this object subscribed.
    void RemoveAll(const Watched* owner) {
        if (handlers) std::erase_if(Edit(), [owner](const Handler& h) { return h.OwnedBy(owner); });
    }
    void Clear() { handlers.reset(); }
    bool Contains(const Handler& handler) const {
        return handlers && std::find(handlers->begin(), handlers->end(), handler) != handlers->end();
    }
    bool IsEmpty() const {
        return !handlers || std::none_of(handlers->begin(), handlers->end(), [](const Handler& h) { return bool(h); });
    }

protected:
    template <class F> void Walk(F&& visit) {
        if (!handlers) return;
        const auto isGone = [](const Handler& h) { return !h; };
        if (std::any_of(handlers->begin(), handlers->end(), isGone)) std::erase_if(Edit(), isGone);
        // A handler may end whoever holds this event, so from here on only the snapshot is touched.
        const auto snapshot = handlers;
        for (const Handler& handler : *snapshot) {
            if (!handler) continue;
            try {
                visit(handler);
            } catch (...) {
                LogCaught("event handler");
            }
        }
    }

private:
    std::vector<Handler>& Edit() {
        if (!handlers)
            handlers = std::make_shared<std::vector<Handler>>();
        else if (handlers.use_count() > 1)
            handlers = std::make_shared<std::vector<Handler>>(*handlers);
        return *handlers;
    }
    std::shared_ptr<std::vector<Handler>> handlers;
};

// Event<int> scored; scored.Add(this, &Hud::OnScored); scored.Raise(5);
template <class... Args> class Event : public Subscribers<void, Args...> {
public:
    void Raise(Args... args) {
        this->Walk([&](const Action<Args...>& handler) { handler.Call(args...); });
    }
    // Takes all subscribers away first and calls them then, so that they may subscribe again.
    void RaiseOnce(Args... args) {
        Event taken = std::move(*this);
        this->Clear();
        taken.Raise(args...);
    }
};

// A question asked of many: the last answer counts, and `none` when nobody answers.
template <class R, class... Args> class Question : public Subscribers<R, Args...> {
public:
    R Ask(R none, Args... args) {
        this->Walk([&](const Callback<R(Args...)>& handler) { none = handler.Call(args...); });
        return none;
    }
};

} // namespace engine
