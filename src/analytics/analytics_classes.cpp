/*
 * Puts the classes of analytics and ads into the registry under fixed string names.
 * AddAnalyticsClasses is the way in from outside: it runs the ads part first, then adds the
 * controller, the settings and a few single classes, and ends by calling the functions with which
 * outlets and tutorial steps add themselves. Nothing is kept here, so all effects lie in the
 * registry and in what the called functions set up.
 */
#include "analytics/analytics_classes.h"

#include "analytics/ads/ads_settings.h"
#include "analytics/ads/ads_steps.h"
#include "analytics/ads/banner_placement.h"
#include "analytics/ads/board/notice_board_window.h"
#include "analytics/ads/board/notice_card.h"
#include "analytics/ads/networks/iron_source_ads.h"
#include "analytics/ads/networks/multi_broadcaster.h"
#include "analytics/ads/networks/tavrix_ads.h"
#include "analytics/ads/networks/test_ads.h"
#include "analytics/ads/scriptable_ad_unit.h"
#include "analytics/ads/ui_ads_element.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/outlets/adjust_settings.h"
#include "analytics/outlets/outlets.h"
#include "analytics/privacy/analytics_consent.h"
#include "analytics/product_movement.h"
#include "analytics/tutorials/tutorial_steps_sequence.h"
#include "devtools/cheats/asleep.h"

// The string is the key by which a layout or a settings file finds the class. If a C++ class is
// renamed, the string has to stay as it is, or data that carries the old name no longer finds it.
static void AddAdsClasses() {
    Classes::Add<AdsSettings>("AdsSettings");
    Classes::Add<ScriptableAdUnit>("ScriptableAdUnit");
    Classes::Add<ScriptableAdUnitSettings>("ScriptableAdUnitSettings");
    Classes::Add<AdsMultiBroadcaster>("AdsMultiBroadcaster");
    Classes::Add<IronSourceAdsProvider>("IronSourceAdsProvider");
    Classes::Add<IronSourceAdsBroadcaster>("IronSourceAdsBroadcaster");
    Classes::Add<IronSourceInterstitialAdsBroadcaster>("IronSourceInterstitialAdsBroadcaster");
    Classes::Add<IronSourceBannerAdsBroadcaster>("IronSourceBannerAdsBroadcaster");
    Classes::Add<TavrixAdsProvider>("TavrixAdsProvider");
    Classes::Add<TavrixAdsBroadcaster>("TavrixAdsBroadcaster");
    Classes::Add<TestAdsProvider>("TestAdsProvider");
    Classes::Add<TestAdsBroadcaster>("TestAdsBroadcaster");
    Classes::Add<TestAdsBehaviour>("TestAdsBehaviour");
    // The function is handed over, not called: it runs when the entry is chosen.
    Asleep::Add("Cards whose end one chooses", TestAdsProvider::UseEverywhere);

    Classes::Add<NoticeCards>("NoticeCards");
    Classes::Add<NoticeCardView>("NoticeCardView");
    Classes::Add<NextCardDrawing>("NextCardDrawing");
    Classes::Add<NoticeBoardWindow>("NoticeBoardWindow");
    Classes::Add<CameraBannerSafeArea>("CameraBannerSafeArea");
    Classes::Add<SceneletBannerActivator>("SceneletBannerActivator");
    Classes::Add<UIAdsElement>("UIAdsElement");
    Classes::Add<UIJournalAdsElement>("UIJournalAdsElement");
    // Stands below the registrations of the window and its cards, so their names are already known
    // when it runs.
    NoticeBoardWindow::HangUp();
    AddAdsSteps();
}

void AddAnalyticsClasses() {
    AddAdsClasses();
    Classes::Add<AnalyticsController>("AnalyticsController");
    Classes::Add<AnalyticsSettings>("AnalyticsSettings");
    Classes::Add<AdjustAnalyticsSettings>("AdjustAnalyticsSettings");
    Classes::Add<ProductMovementAnalyticsImpl>("ProductMovementAnalyticsImpl");
    Classes::Add<IDFARequestDialog>("IDFARequestDialog");
    // These functions register outlets whose classes this function doesn't name itself.
    AddBackOfficeOutlet();
    AddAppEventsOutlet();
    AddAttributionOutlet();
    AddUnaskedOutlets();
    AddTutorialStepsClasses();
}
