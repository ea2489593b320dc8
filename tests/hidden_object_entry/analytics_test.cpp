/*
 * Checks that an event sent through the static provider reaches the handlers added to the shared
 * hub, and none once the hub is disabled.
 */
#include "hidden_object_entry/regular_player.h"

namespace {

struct Outlet : Watched, IHOAnalyticsHandler {
    void HOOpen(const DTOOpenHO&) override { ++heard; }
    int heard = 0;
};

using Analytics = RegularPlayer;

TEST_F(Analytics, ReachesTheOutletsThatAreStillThereUnlessItIsOff) {
    Outlet first, last;
    AnalyticsController& hub = *AnalyticsController::Instance();
    hub.AddHandler(&first);
    {
        // It is destroyed between the two others, so the hub must pass over it and still reach the
        // last.
        Outlet passing;
        hub.AddHandler(&passing);
    }
    hub.AddHandler(&last);
    DefaultProvider::TrackHOOpen("gates");
    hub.DisableStatus = true;
    DefaultProvider::TrackHOOpen("gates");
    EXPECT_EQ(first.heard, 1);
    EXPECT_EQ(last.heard, 1);
}

} // namespace
