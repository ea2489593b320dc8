/*
 * Keeps a row of banners for other games, one for each event id, and opens a game's link on a
 * click. UpdateIcons goes through the parts, makes or refreshes their banners, and then puts the
 * row in order.
 */
#include "events/reminders/more_games.h"

#include "core/game/game_controller.h"
#include "data/device/app_utils.h"
#include "events/special_events/special_events_controller.h"

void CrossPromoEventItem::Describe(ClassInfo<CrossPromoEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, BundleID, AndroidLink, IOSLink, GameName);
}

// No other app can be started from here.
bool CrossPromoEventItem::Launch() {
    // Anything but a web address is passed over. The answer is false even when a tab was opened.
    if (AndroidLink.starts_with("https://") || AndroidLink.starts_with("http://"))
        AppUtils::OpenLinkInNewTab(AndroidLink);
    return false;
}

void MoreGamesPart::Describe(ClassInfo<MoreGamesPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, banner);
}

void MoreGamesController::Describe(ClassInfo<MoreGamesController>& c) {
    c.Base<Component>();
    FIELDS(c, layout);
    METHODS(c, UpdateIcons);
}

void MoreGamesController::UpdateIcons() {
    if (!GameController::HasInstance() || !Game()->SpecialEvents()) return;
    for (const Ref<MoreGamesPart>& part : Game()->SpecialEvents()->GetParts<MoreGamesPart>()) UpdateIcon(part);
    SortByPriority();
}

void MoreGamesController::UpdateIcon(const Ref<MoreGamesPart>& part) {
    Ref<MoreGamesBanner> banner = GetBanner(part->EventItem->id);
    if (!banner) {
        // Only a new banner is refused here. One that exists already goes on to Init even if its
        // part is hidden now, so that it learns of the change.
        if (!part->IsVisible()) return;
        const Ref<MoreGamesBanner> source = part->GetIconPrefab();
        if (!source) return Log::Error("MoreGamesPart of " + part->EventItem->id + " has no banner");
        banner = banners[part->EventItem->id] = Clone(*source, layout.Get());
    }
    banner->Init(this, part);
}

void MoreGamesController::SortByPriority() {
    std::vector<Ref<MoreGamesBanner>> sorted;
    for (const auto& [id, banner] : banners) sorted.push_back(banner);
    // Highest priority first; banners of equal priority keep the order they have in the map.
    std::ranges::stable_sort(sorted, std::greater(), [](const auto& banner) { return banner->GetPriority(); });
    // Each one moves to the end in turn, so priorities 5, 3, 1 end up in just that order.
    for (const Ref<MoreGamesBanner>& banner : sorted) banner->Object().SetLastSibling();
}

Ref<MoreGamesBanner> MoreGamesController::GetBanner(const std::string& id) const {
    // Looked up with find, as the index operator would leave an empty entry that SortByPriority
    // would then call.
    const auto banner = banners.find(id);
    return banner == banners.end() ? nullptr : banner->second;
}

void MoreGamesController::OnBannerClick(const MoreGamesBanner& banner) const {
    // Needs a banner whose event is a CrossPromoEventItem.
    banner.MoreGamesPart->EventItem.As<CrossPromoEventItem>()->Launch();
}
