#pragma once
#include "events/special_events/special_event_item.h"
#include "persistence/bundles/references/asset_kinds.h"

// A window of the game and what an event puts into it.
struct UIEventWindowInfo {
    static void Describe(ClassInfo<UIEventWindowInfo>& c);
    std::string WindowId;   // of the host
    std::string RootId;     // one of its additional roots, below which they lie; empty: they stand by themselves
    bool AutoOpen = false;  // with the host
    bool AutoClose = false; // with the host
    bool Active = true;
    std::vector<AssetBundleUIEventWindowObject> Windows; // "events/windows/SunflowerTag"
};

// The event's windows inside those of the game, for as long as it runs: what a level's result means for it, say. A host
// that is made later gets them then.
class UIEventPart : public EventPart {
public:
    static void Describe(ClassInfo<UIEventPart>& c);
    const std::vector<UIEventWindowInfo>& Parts() const { return parts; }
    void UpdateEvent() override;
    void EndEvent() override { RemoveWindows(); }
    void ResetEvent() override { RemoveWindows(); }
    virtual void AddUIToWindows(std::string windowId);
    virtual void CreateEventWindows(const UIEventWindowInfo& info);

protected:
    std::vector<UIEventWindowInfo> parts;

private:
    void RemoveWindows();
    bool inited = false;
};

// Its tag beside a level's windows, before the level and after it.
class LevelTagPart : public UIEventPart {
public:
    static void Describe(ClassInfo<LevelTagPart>& c);
    void OnInit() override;

private:
    AssetBundleUIEventWindowObject tag; // a ProgressCountDialog
};
