#pragma once

// The outlets as components of the first scene: "QuillonBackOfficeController", "FacebookController" and
// "AppsFlyerController". Each joins the AnalyticsController by itself, if this build has it.
void AddBackOfficeOutlet();
void AddAppEventsOutlet();
void AddAttributionOutlet();
// Those that nothing in the game asks: "AppsFlyerAnalytics" and "AndroidNotificationAnalyticReceiver".
void AddUnaskedOutlets();
