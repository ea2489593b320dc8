/*
 * Plays the Java library with cards of the notice-board: TavrixLibrary picks the operation by its
 * name, and the answers go back through Tavrix::Receive as the same texts that the handlers there
 * take apart. A placement has to be cached before it can be shown, and the set of cached
 * placements is what links the two operations.
 */
#include "services/ads/tavrix_library.h"

#include "engine/base/background.h"
#include "services/ads/notice_board.h"
#include "services/ads/tavrix.h"

#include <set>

namespace TavrixSDK {

static std::set<std::string> cachedVideos; // by their placements

static void CacheCard(const std::string& placement) {
    // There is no work to do in the background; the answer is in the second function. It holds its
    // own copy of the placement, since the caller's string may be gone by then.
    engine::Background::Run([] {},
                            [placement] {
                                if (!NoticeBoard::hasCard())
                                    return Tavrix::Receive("videoDidFailToLoadEvent", placement + "\n1");
                                cachedVideos.insert(placement);
                                Tavrix::Receive("videoDidCacheEvent", placement);
                            });
}

static void ShowCard(const std::string& placement) {
    // A placement that wasn't cached brings no message at all. Asking hasCard also matters because
    // showCard is an empty function until the game sets it, and calling that would throw.
    if (!cachedVideos.contains(placement) || !NoticeBoard::hasCard()) return;
    const auto tell = [placement](const char* message) { Tavrix::Receive(message, placement); };
    tell("videoWindowWillDisplayEvent");
    tell("videoWindowDidDisplayEvent");
    NoticeBoard::showCard({[tell] { tell("videoReceiveRewardEvent"); },
                           [tell](bool) {
                               tell("videoDidDismissEvent");
                               tell("videoWindowWillCloseEvent");
                               tell("videoWindowDidCloseEvent");
                           }});
}

Any TavrixLibrary(const std::string&, const std::string& method, const Params& arguments) {
    const std::string text = arguments.empty() ? "" : arguments[0].Or(std::string());
    if (method == "isReadyVideo") return cachedVideos.contains(text) && NoticeBoard::hasCard();
    if (method == "cacheVideo") CacheCard(text);
    if (method == "showVideo") ShowCard(text);
    // Answers with an empty list before the call returns. Operations not named here, such as
    // "initialize", do nothing and give back an empty value.
    if (method == "requestMotivatedRewards") Tavrix::Receive("receiveMotivatedRewardsEvent", "");
    return {};
}

} // namespace TavrixSDK
