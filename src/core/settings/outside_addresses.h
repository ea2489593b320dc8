#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// Addresses outside the game that aren't its own servers.
class OutsideAddresses : public engine::Asset {
public:
    static void Describe(ClassInfo<OutsideAddresses>& c) {
        c.Base<Asset>();
        c.Field("storeScheme", &OutsideAddresses::storeScheme);
        c.Field("storePage", &OutsideAddresses::storePage);
        c.Field("socialApp", &OutsideAddresses::socialApp);
        c.Field("socialAppPage", &OutsideAddresses::socialAppPage);
        c.Field("socialSite", &OutsideAddresses::socialSite);
        c.Field("socialPictures", &OutsideAddresses::socialPictures);
        c.Field("privacyPolicy", &OutsideAddresses::privacyPolicy);
        c.Field("termsOfUse", &OutsideAddresses::termsOfUse);
        c.Field("website", &OutsideAddresses::website);
        c.Field("ping", &OutsideAddresses::ping);
    }
    std::string storeScheme;    // of links into the device's store
    std::string storePage;      // of this game
    std::string socialApp;      // the social network's app, by its package name
    std::string socialAppPage;  // our page there, opened in that app
    std::string socialSite;     // answers when the network can be reached
    std::string socialPictures; // where players' pictures come from
    std::string privacyPolicy;  // the page that tells it
    std::string termsOfUse, website;
    std::string ping; // somebody who always answers: "host:port"
};
