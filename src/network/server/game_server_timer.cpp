/*
 * Keeps the difference between server and device clock from the last accepted answer and reckons
 * the present time from it.
 */
#include "network/server/game_server_timer.h"

#include "data/time/date_time_utils.h"
#include "network/api/constants_network.h"

#include <algorithm>
#include <cstdlib>

void GameServerTimer::UpdateServerTS(int64_t ts) {
    constexpr int64_t YEAR_2100 = 4'102'444'800'000;
    if (ts < 1000 || ts >= YEAR_2100) return; // that is no time
    _serverTS = ts / 1000;
    _diff = _serverTS - DateTimeUtils::GetCurrentTime();
}

GameServerTimerResult GameServerTimer::GetCurrentServerTS() const {
    using ConstantsNetwork::MAX_SERVER_TIME_SPAN;
    if (_serverTS == 0) return {GameServerTimerStatus::NotConnected, DateTimeUtils::GetCurrentTime()};
    const int64_t current = DateTimeUtils::GetCurrentTime() + _diff;
    // With a span of 40, server 1000 and device 900: device 930 gives 1030, Reliable; device 990
    // gives 1090, cut to 1040, NotReliable.
    if (std::abs(current - _serverTS) <= MAX_SERVER_TIME_SPAN) return {GameServerTimerStatus::Reliable, current};
    return {GameServerTimerStatus::NotReliable,
            std::clamp(current, _serverTS - MAX_SERVER_TIME_SPAN, _serverTS + MAX_SERVER_TIME_SPAN)};
}
