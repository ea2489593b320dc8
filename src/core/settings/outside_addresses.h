#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// Addresses outside the game that aren't its own servers.
class OutsideAddresses : public engine::Asset {
public:
    static void Describe(ClassInfo<OutsideAddresses>& c) {
        c.Base<Asset>();
        FIELDS(c, storeScheme, storePage, storeSite, socialApp, socialAppPage, socialSite, socialPictures, videoPage,
               photoPage, newsPage, privacyPolicy, termsOfUse, website);
    }
    // The whole address of one of our pages; empty if there is none. Those without "://" are the game server's.
    static std::string PageOf(std::string OutsideAddresses::*page);
    std::string storeScheme;                    // of links into the device's store
    std::string storePage;                      // of this game
    std::string storeSite;                      // where the pages of the maker's other games lie
    std::string socialApp;                      // the social network's app, by its package name
    std::string socialAppPage;                  // our page there, opened in that app
    std::string socialSite;                     // answers when the network can be reached
    std::string socialPictures;                 // where players' pictures come from
    std::string videoPage, photoPage, newsPage; // of the game
    std::string privacyPolicy;                  // the page that tells it
    std::string termsOfUse, website;
};
