#pragma once
#include "social/sharing/social_settings.h"

namespace engine {
struct WebAnswer;
}

enum class SocialShareResult { Ok, Cancelled, Error };

// Somewhere to share to.
struct ISocialSharePlatform {
    virtual ~ISocialSharePlatform() = default;
    virtual void Share(SocialShareType type, const std::string& id) = 0;
    virtual bool IsShareAvailable(SocialShareType type) const = 0;
};

// On the social network. Each kind says how it puts a share there.
class FacebookSocialSharePlatform : public Watched, public ISocialSharePlatform {
public:
    bool IsShareAvailable(SocialShareType type) const override;
    void Share(SocialShareType type, const std::string& id) override;
    virtual void Share(const SocialShareParams& params) = 0;
};
// As a link. The network has no place for those: what it does is to log in.
struct FBSocialShareLinkPlatform : FacebookSocialSharePlatform {
    using FacebookSocialSharePlatform::Share;
    void Share(const SocialShareParams&) override {}
    static void OnShareLink(bool cancelled, const std::string& error, const SocialShareParams& params);
};
// As a picture with a few words, by whoever lets the game publish something.
struct FBSocialSharePhotoPlatform : FacebookSocialSharePlatform {
    using FacebookSocialSharePlatform::Share;
    void Share(const SocialShareParams& params) override;
};
// As a story. Nothing is posted: it only asks whether it may.
struct FBSocialShareOGPlatform : FacebookSocialSharePlatform {
    using FacebookSocialSharePlatform::Share;
    void Share(const SocialShareParams& params) override;
};

// By what the device offers.
class NativeSocialSharePlatformBase : public FacebookSocialSharePlatform {
public:
    using FacebookSocialSharePlatform::Share;
    void Share(SocialShareType type, const std::string& id) override;
    virtual void OnApplicationFocusCallback(bool focus) { isFocus = focus; }

protected:
    bool isFocus = true;
};
// One at a time: a second waits for nobody, and is dropped until the player is back.
class AndroidFacebookSocialSharePlatform : public NativeSocialSharePlatformBase {
public:
    using NativeSocialSharePlatformBase::Share;
    void Share(const SocialShareParams& params) override;

private:
    Routine ShareLink(std::string title, std::string text);
    bool isProcessing = false;
};
struct DummyNativeSocialSharePlatform : NativeSocialSharePlatformBase {
    using NativeSocialSharePlatformBase::Share;
    void Share(const SocialShareParams& params) override; // only into the log
};
