/*
 * Lets journeys and cheats drive the notice-board and the banner by hand. The word after `card`
 * goes to PutCard, which sets the static switches of NoticeBoardWindow, shows a card or ends the
 * open one; `all` runs a routine over the cards instead. OfferEverywhere adds units to the loaded
 * ads settings and has the controller take them in. The questions leave the ads as they are, so a
 * journey may ask them again and again.
 */
#include "analytics/ads/ads_steps.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_settings.h"
#include "analytics/ads/board/notice_board_window.h"
#include "analytics/ads/board/notice_card.h"
#include "analytics/ads/networks/iron_source_ads.h"
#include "analytics/ads/networks/multi_broadcaster.h"
#include "analytics/ads/scriptable_ad_unit.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "devtools/cheats/asleep.h"
#include "engine/app/journey.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/screen.h"
#include "engine/text/number.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/safe_area.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

// Ads where no shipped setting has any: a banner under each level, a card after it, and at whatever else may ask.
static void OfferEverywhere() {
    const Ref<AdsSettings> settings = AdsController::AdsSettings();
    const Ref<IAdsBroadcaster> cards = engine::AssetStore::Get<AdsMultiBroadcaster>("settings", "ads/Cards");
    // Static, because the units made below go on referring to both after this function has
    // returned.
    static IronSourceBannerAdsBroadcaster banner;
    static IronSourceInterstitialAdsBroadcaster between;
    using enum AdLocation;
    const std::vector<Ref<IAdUnit>> shipped = settings->GetUnits();
    // The bank's energy ad lends its reward to the TaskManager unit in the loop.
    const auto energy = std::ranges::find(shipped, BankEnergy, &IAdUnit::Location);
    for (const auto& [location, broadcaster] :
         std::initializer_list<std::pair<AdLocation, Ref<IAdsBroadcaster>>>{{Banner, &banner},
                                                                            {HOInterstitial, &between},
                                                                            {GameUI, cards},
                                                                            {BankClosed, cards},
                                                                            {LobbyCoins, cards},
                                                                            {TaskManager, cards}}) {
        const auto unit = MakeShared<ScriptableAdUnit>();
        unit->location = location;
        unit->defaultSettings->broadcaster = broadcaster;
        unit->defaultSettings->showRewardDialog = false;
        if (location == TaskManager) { // the journal says what its ad pays
            unit->defaultSettings->productsPack = (*energy)->GetReward();
            unit->defaultSettings->showRewardDialog = true;
        }
        settings->units.push_back(unit);
    }
    // Comes after the last unit is added, so that the controller gets the longer list before it
    // loads its active units and updates.
    AdsController::UseSettings(settings);
    AdsController::LoadActiveAdUnits();
    Game()->Ads()->UpdateAds();
}

// Whether nothing that one taps lies under the banner. What fills the screen is there for taps beside the buttons.
static bool IsBannerClear() {
    // The banner's upper edge in pixels: its share of the height plus the inset below it. On a
    // screen 2000 high with covered 0.05 and an inset of 40 pixels that is (0.05 + 0.02) * 2000 =
    // 140.
    const float top = (engine::SafeArea::covered + engine::Screen::SafeArea().y / float(engine::Screen::Height())) *
                      float(engine::Screen::Height());
    for (const Ref<engine::Control>& control : engine::World::Get().FindAll<engine::Control>()) {
        const engine::Canvas* canvas = engine::Canvas::RootOf(control->Object());
        const engine::RectTransform* rect = engine::RectTransform::Of(&control->Object());
        if (!canvas || !rect || !control->Works()) continue;
        const auto corners = rect->WorldCorners();
        const float low = canvas->WorldToScreen(corners[0]).y, high = canvas->WorldToScreen(corners[2]).y;
        // Passes over what starts at the banner's edge or higher, with one pixel of tolerance,
        // what lies wholly below the screen, and what is taller than half of it. With top 140, a
        // button from 100 to 200 is covered, one from 139 upwards is not.
        if (low >= top - 1 || high <= 0 || high - low > float(engine::Screen::Height()) / 2) continue;
        Log::Info("The banner covers " + control->LogName());
        return false;
    }
    return true;
}

static void PutCard(const std::string& how) {
    // A number shows nothing yet, it only fixes the choice for the next card; 0 leaves the choice
    // to the board again.
    if (int id = 0; engine::ParseNumber(how, id)) {
        NoticeBoardWindow::nextId = id;
    } else if (how == "everywhere") {
        OfferEverywhere();
    } else if (how == "shown") {
        // Goes through the board's hook as a network would, but with both callbacks empty, so no
        // ad unit hears of this reading.
        NoticeBoard::showCard({{}, {}});
    } else if (how == "none" || how == "some") {
        // HasCard looks at this flag when it is asked, so the ads are updated right after the
        // change.
        NoticeBoardWindow::isEmpty = how == "none";
        Game()->Ads()->UpdateAds();
    } else {
        // Any other word ends the open card, so there must be one. For `read`, FinishReading has
        // to come before End, because End destroys the window: onRead is told first, then onOver
        // with false. Only `failed` gives onOver true.
        NoticeBoardWindow& card = *NoticeBoardWindow::Current();
        if (how == "read") card.FinishReading();
        card.End(how == "failed");
    }
}

// Each card on every screen, whatever hangs today.
static Routine ShowAllCards() {
    // Stops at the first id that isn't found, so ids must run from 1 without gaps: with 1, 2 and
    // 4, card 4 gets no picture.
    for (int id = 1; NoticeCards::Find(id); ++id) {
        // A fixed id is looked up among all cards, so even one whose chapter hasn't come is shown,
        // provided that something hangs at all.
        NoticeBoardWindow::nextId = id;
        PutCard("shown");
        Routine settle = engine::Journey::Play("advance 0.3");
        co_await settle;
        Routine pictures =
            engine::Journey::Play("shapes card_" + NameOf(Language::CurrentLanguage()) + std::to_string(id));
        co_await pictures;
        PutCard("closed");
        co_await NextFrame();
    }
}

static Routine DoWithCard(std::string how) {
    // Every word but `all` is done within this one step; `all` holds the journey until the last
    // picture is taken.
    if (how != "all") {
        PutCard(how);
        co_return;
    }
    Routine all = ShowAllCards();
    co_await all;
}

void AddAdsSteps() {
    using engine::Journey;
    Journey::AddLongStep("card", DoWithCard);
    Journey::AddQuestion("card", [](const std::string& how) {
        const auto& card = NoticeBoardWindow::Current();
        // Only `read` asks for more than an open card; with another word it is enough that one is
        // there.
        return card && (how != "read" || card->IsRead());
    });
    Journey::AddQuestion("banner", [](const std::string& how) {
        const bool isShown = Game()->Ads()->IsBannerActive;
        // `clear` fails when there is no banner, so a missing one can't pass for one that covers
        // nothing. A word other than `clear` and `shown` asks whether it is gone.
        return how == "clear" ? isShown && IsBannerClear() : isShown == (how == "shown");
    });
    Journey::AddNumber("cards", [] { return Save()->Progress()->adsViews; });
    Asleep::Add("A card of the notice-board", [] { PutCard("shown"); });
    Asleep::Add("Cards at every place, and a banner", OfferEverywhere);
}
