/*
 * Reports reachability through a callback: at once from the device's own state, or later from a
 * ping that runs as a routine between two time limits.
 */
#include "data/connection/internet_reachability_check.h"

#include "core/timing/invoke_helper.h"
#include "engine/web/web.h"
#include "network/server/game_server.h"

bool InternetReachabilityCheck::HasBaseReachability() { return GameServer::IsInternetReachable(); }

// The returned value is the base reachability alone. When a ping was asked for, true means that
// the callback may still hear false.
bool InternetReachabilityCheck::CheckReachability(bool withActualCoonection) const {
    const bool available = HasBaseReachability();
    if (available && withActualCoonection)
        InvokeHelper::Invoke(CheckActualConnection(*this));
    else
        resultCallback(available);
    return available;
}

// Takes a copy, since nobody keeps the check.
Routine InternetReachabilityCheck::CheckActualConnection(InternetReachabilityCheck check) {
    co_await EndOfFrame();
    const std::string address = check.pingAddress.empty() ? ConstantsNetwork::GetBaseURL() : check.pingAddress;
    engine::WebCall ping = engine::Web::Ping(address, check.waitTimeMaxLimit);
    const auto answered = [&] { return ping.Done() && !ping.Answer().Failed(); };
    // With limits of 1 and 5, a good answer after 0.2 seconds is told just after 1, and one after
    // 3 seconds right away. A failed ping counts as no answer, so it waits until 5.
    const double earliest = Clock::Now() + check.waitTimeMinLimit, latest = Clock::Now() + check.waitTimeMaxLimit;
    while (Clock::Now() < latest && (Clock::Now() <= earliest || !answered())) co_await NextFrame();
    check.resultCallback(answered());
    ping.Cancel();
}
