#include "analytics/analytics_classes.h"

#include "analytics/ads/ui_ads_element.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"

void AddAnalyticsClasses() {
    Classes::Add<UIAdsElement>("UIAdsElement");
    Classes::Add<AnalyticsController>("AnalyticsController");
    Classes::Add<AnalyticsSettings>("AnalyticsSettings");
}
