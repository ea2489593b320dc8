#pragma once
#include "prelude.h"

// Windows that dress for an event or a hard level. Each spot that changes has its ways to look side by side, as parts
// of one object; the first that is available by priority dresses it, and those before it undress.
//     <Image name="ribbon" with="SkinSwitchUpdater RibbonDialogSwitchSkin RibbonDialogRoyalRushSwitchPart" .../>
class SkinSwitchPart : public Component {
public:
    static void Describe(ClassInfo<SkinSwitchPart>& c);
    int Priority() const { return priority; }
    virtual bool IsAvailable() const { return true; }
    virtual void UpdateSkin() {}
    virtual void ResetSkin() {}

private:
    int priority = 0;
};

// On each such spot.
class SkinSwitchUpdater : public Component {
public:
    static void Describe(ClassInfo<SkinSwitchUpdater>& c);
    void OnCreated() override;
    void UpdateSkinParts() const;

protected:
    std::vector<Ref<SkinSwitchPart>> prioritySkinParts; // the highest first
};

// On the window.
class SkinSwitchMainUpdater : public Component {
public:
    static void Describe(ClassInfo<SkinSwitchMainUpdater>& c);
    void UpdateAll() const;

private:
    std::vector<Ref<SkinSwitchUpdater>> skinSwitches; // none: all below it
};
