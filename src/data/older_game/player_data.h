/*
 * Holds the identity of the player, his social accounts and a few flags, and tells listeners of
 * changes through events. The plain setters go through Change, which raises PlayerDataChanged. The
 * methods ending in OnServer raise a further event for the id concerned. Nothing here saves the
 * data; that is left to whoever listens.
 */
#pragma once
#include "data/older_game/local_data.h"

struct SocialData {
    static void Describe(ClassInfo<SocialData>& c) {
        SAVED_AS(c, facebookId, "fb");
        SAVED_AS(c, facebookName, "fbN");
        SAVED_AS(c, socialId, "scid");
    }
    // The facebook id starts as "-1", the same text as EmptyUserId, while the other two start
    // empty.
    std::string facebookId = "-1", facebookName, socialId;
};

// Who plays the older game.
class PlayerData {
public:
    static constexpr const char* EmptyUserId = "-1";
    static void Describe(ClassInfo<PlayerData>& c) {
        SAVED_AS(c, userId, "id");
        SAVED_AS(c, social, "sc");
        FIELDS(c, paymentCount, fbRewardWasGot, rateWasShown);
    }
    std::string userId = EmptyUserId;
    SocialData social;
    int paymentCount = 0;
    bool fbRewardWasGot = false, rateWasShown = false;
    Event<> PlayerDataChanged, FBIdChangedOnServer, SocialIdChangedOnServer, PlayerMakePurchse;
    Event<std::string> UserIdChangedOnServer; // with the old one

    void SetUserId(std::string value) { Change(userId, std::move(value)); }
    void SetSocial(SocialData value) { Change(social, std::move(value)); }
    void SetFacebookId(std::string value) { Change(social.facebookId, std::move(value)); }
    void SetFacebookName(std::string value) { Change(social.facebookName, std::move(value)); }
    void SetSocialId(std::string value) { Change(social.socialId, std::move(value)); }
    void SetPaymentCount(int value) {
        // The count is stored before either event, so listeners of both see the new one.
        // PlayerMakePurchse follows each call, even one with an unchanged count.
        Change(paymentCount, value);
        PlayerMakePurchse.Raise();
    }
    void SetFBRewarded() { Change(fbRewardWasGot, true); }
    void SetRatedUs() { Change(rateWasShown, true); }
    // Only announces the change: userId stays as it is, and the new id has to be set with
    // SetUserId.
    void ChangeUserIdOnServer(const std::string& oldId) { UserIdChangedOnServer.Raise(oldId); }
    void ChangeFBIdOnServer(std::string id) {
        SetFacebookId(std::move(id));
        FBIdChangedOnServer.Raise();
    }
    void ChangeSocialIdOnServer(std::string id) {
        social.socialId = std::move(id);
        SocialIdChangedOnServer.Raise();
    }

private:
    template <class T> void Change(T& value, T changed) {
        // Raised without a comparison, so setting an equal value also counts as a change.
        value = std::move(changed);
        PlayerDataChanged.Raise();
    }
};

struct LocalSocialData {
    // The key reads the other way round than the field: "chosen" is true in the file when
    // progressNotChosen is true.
    static void Describe(ClassInfo<LocalSocialData>& c) { SAVED_AS(c, progressNotChosen, "chosen"); }
    bool progressNotChosen = false;
};
