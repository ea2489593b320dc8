#pragma once
#include "prelude.h"

// Calls one callback or the subscribers of an event, in the order in which they came. Nothing happens when there are
// none.
template <class... A> void SafeInvoke(const Action<A...>& action, std::type_identity_t<A>... args) {
    action(std::move(args)...);
}
template <class... A> void SafeInvoke(Event<A...>& event, std::type_identity_t<A>... args) {
    event.Raise(std::move(args)...);
}

// The same, but an empty one leaves a line in the log.
template <class... A>
void SafeInvokeLogged(std::string_view debugText, const Action<A...>& action, std::type_identity_t<A>... args) {
    if (!action) Log::Info("Action " + std::string(debugText) + " is null!");
    action(std::move(args)...);
}
