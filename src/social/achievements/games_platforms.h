#pragma once
#include "social/achievements/achievements_settings.h"

// A games service, such as devices have: who plays, what he has achieved, and his best scores.
struct ISocialServicePlatform {
    virtual ~ISocialServicePlatform() = default;
    virtual bool IsAuthenticated() const = 0;
    virtual void Authenticate(bool isManually) = 0;
    virtual std::string GetLocalUserId() const = 0;
    virtual void ReportScore(int64_t score, const std::string& board, Action<bool> callback) = 0;
    virtual bool IsAchievementsSupported() const = 0;
    virtual void ReportProgress(const IAchievement& achievement, Action<bool> callback) = 0;
    virtual bool IsGooglePlayButtonVisible() const = 0; // the player may sign out
    virtual void Disconnect() = 0;
};

// Knows the player and his scores, and no more.
struct OrbisNativeSocialServicesPlatform : ISocialServicePlatform {
    bool IsAuthenticated() const override;
    void Authenticate(bool isManually) override {}
    std::string GetLocalUserId() const override;
    void ReportScore(int64_t score, const std::string& board, Action<bool> callback) override;
    bool IsAchievementsSupported() const override { return false; }
    void ReportProgress(const IAchievement&, Action<bool>) override { throw std::logic_error("not supported"); }
    bool IsGooglePlayButtonVisible() const override { return false; }
    void Disconnect() override { throw std::logic_error("not implemented"); }
};

struct AndroidGooglePlaySocialServicesPlatform : OrbisNativeSocialServicesPlatform {
    void Authenticate(bool isManually) override;
    bool IsAchievementsSupported() const override { return true; }
    void ReportProgress(const IAchievement& achievement, Action<bool> callback) override;
    bool IsGooglePlayButtonVisible() const override { return true; }
    void Disconnect() override;
};

// Where the player signs in and out by the device's own settings.
struct IOSGameCenterSocialServicesPlatform : OrbisNativeSocialServicesPlatform {
    void Authenticate(bool isManually) override;
    bool IsAchievementsSupported() const override { return true; }
    void ReportProgress(const IAchievement& achievement, Action<bool> callback) override;
};

// Only says who it would be.
struct MockSocialServicesPlatform : ISocialServicePlatform {
    bool IsAuthenticated() const override { return isAuthenticated; }
    void Authenticate(bool isManually) override { Set(true); }
    std::string GetLocalUserId() const override;
    void ReportScore(int64_t, const std::string&, Action<bool>) override {}
    bool IsAchievementsSupported() const override { return false; }
    void ReportProgress(const IAchievement&, Action<bool>) override {}
    bool IsGooglePlayButtonVisible() const override { return true; }
    void Disconnect() override { Set(false); }

private:
    void Set(bool value);
    bool isAuthenticated = false;
};

// Tells the open windows that the player has come or gone.
void TellWindowsOfSocialServices();

// Signing in and out. Whoever did it once is signed in again at each start.
namespace GplayServices {
bool Connected();
void InitAndConnect(bool isManually, Action<> callBack = {});
void OnPlayerConnected();
void OnPlayerDisconnected();
void Disconnect();
} // namespace GplayServices
