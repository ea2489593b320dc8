#pragma once
#include "prelude.h"

class AdsController;

// What follows the banner: it binds to the ads controller of the session as soon as there is one.
class BannerFollower : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { UnSubscribe(); }
    void Subscribe();
    void UnSubscribe();
    virtual void OnBannerActiveChanged(bool value) = 0;

private:
    Ref<AdsController> adsController;
};

// Moves a camera's picture up by the banner's height, and all windows off the banner.
class CameraBannerSafeArea : public BannerFollower {
public:
    static void Describe(ClassInfo<CameraBannerSafeArea>& c);
    // All of them, after a session has begun anew.
    static void UpdateSubscribtions();

    enum class DebugDevice { None, iPhoneX };
    friend void Describe(EnumNames<DebugDevice>& names);
    DebugDevice debugDevice = DebugDevice::None; // whose safe area it takes instead of the screen's

    void OnBannerActiveChanged(bool value) override {
        if (value)
            CalculateSafeArea();
        else
            SetDefaultCameraRect();
    }
    void CalculateSafeArea();
    void SetDefaultCameraRect();

    // ---- The banner in density-independent units, 160 to an inch, and both in parts of the screen's height
    static float GetPixelHeight(); // pixels to a unit
    static float GetBannerHeight();
    static float GetBannerHeightOffset();
    float GetSafeAreaOffset() const;
    Rect GetSafeArea() const; // pixels

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static inline std::vector<Ref<CameraBannerSafeArea>> list;
    Rect defaultCameraRect;
};

// Shows one object as long as there is a banner.
class SceneletBannerActivator : public BannerFollower {
public:
    static void Describe(ClassInfo<SceneletBannerActivator>& c);
    void OnBannerActiveChanged(bool value) override;
    Ref<SceneObject> obj;
};
