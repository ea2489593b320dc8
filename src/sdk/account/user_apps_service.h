#pragma once
#include "sdk/account/account.h"

namespace QuillonSDK {

// The maker's other games, which an account lists.
struct IUserAppsService {
    virtual ~IUserAppsService() = default;
    virtual bool IsAppInstalled(const UserApplicationData& app) const = 0;
    virtual void OpenApp(const UserApplicationData& app) const = 0; // or the store's page of it
};

struct AndroidUserAppsService : IUserAppsService {
    bool IsAppInstalled(const UserApplicationData& app) const override;
    void OpenApp(const UserApplicationData& app) const override;
};

struct IosUserAppsService : IUserAppsService {
    bool IsAppInstalled(const UserApplicationData& app) const override { return true; } // it can't be asked there
    void OpenApp(const UserApplicationData& app) const override;
};

struct EditorUserAppsService : IUserAppsService {
    bool IsAppInstalled(const UserApplicationData& app) const override { return false; }
    void OpenApp(const UserApplicationData& app) const override;
};

} // namespace QuillonSDK
