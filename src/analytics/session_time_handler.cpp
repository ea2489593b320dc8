/*
 * Stores the seconds between one pause and the next in the save, and reports the stored number
 * when the app continues.
 */
#include "analytics/session_time_handler.h"

#include "analytics/analytics_controller.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/storage_controller.h"

void SessionTimeHandler::OnAppPause() {
    const int running = int(Clock::UnscaledNow());
    if (HasSave()) Save()->SavesData()->lastSessionHOData->lastSessionTime = running - lastSessionTime;
    // Moves on even without a save: pauses at 100 and 250 give 100, then 150.
    lastSessionTime = running;
}

void SessionTimeHandler::OnAppContinue() {
    if (!HasSave()) return;
    AnalyticsController::Call<AppsFlyerController>(
        [time = Save()->SavesData()->lastSessionHOData->lastSessionTime](auto& outlet) { outlet.SessionTime(time); });
}
