#pragma once
#include "hidden_object/data/configuration_data.h"
#include "hidden_object/data/ho_configuration.h"
#include "hidden_object/hud/tray/item_views.h"

// What the tray shows in one kind of level. A panel shows whatever it is given; both callbacks always come.
class IItemsPanelView : public Component {
public:
    static void Describe(ClassInfo<IItemsPanelView>& c) { c.Base<Component>(); }
    // Answers where that thing will fly.
    virtual Ref<SceneObject> SetItem(const std::string& itemId, int hoId, Action<> finishCallback) = 0;
    virtual void MarkFound(const std::string& itemId) {} // at the tap
    virtual void ItemFound(const std::string& itemId, Action<> finishCallback) = 0;
    virtual void Hint(const std::string& itemId) {}
    virtual void SetIdle(const std::string& itemId) {}
    virtual void Reset() = 0;
    // For effects that aim at it; none when it isn't shown.
    virtual Ref<SceneObject> GetItemPosition(const std::string& itemId) const = 0;
};

// A place for each thing; the next one takes the first that is free, or else that of one on its way there.
class SlotsPanelView : public IItemsPanelView {
public:
    static void Describe(ClassInfo<SlotsPanelView>& c);
    Ref<SceneObject> SetItem(const std::string& itemId, int hoId, Action<> finishCallback) override;
    void MarkFound(const std::string& itemId) override;
    void ItemFound(const std::string& itemId, Action<> finishCallback) override;
    void Reset() override;
    Ref<SceneObject> GetItemPosition(const std::string& itemId) const override;

protected:
    virtual void Fill(const Ref<IItemView>& slot, const std::string& itemId, int hoId, Action<> finishCallback) = 0;
    Ref<IItemView> SlotOf(const std::string& itemId) const;
    std::vector<Ref<IItemView>> _items;
};

class WordsPanelView : public SlotsPanelView {
public:
    void Initialize(HOModeType mode); // in reverse mode the words stand mirrored
    void Hint(const std::string& itemId) override;
    void SetIdle(const std::string& itemId) override;

protected:
    void Fill(const Ref<IItemView>& slot, const std::string& itemId, int hoId, Action<> finishCallback) override;
};

class SilhouettePanelView : public SlotsPanelView {
public:
    void Initialize(const SilhouetteSettings& newSettings) { settings = newSettings; }

protected:
    void Fill(const Ref<IItemView>& slot, const std::string& itemId, int hoId, Action<> finishCallback) override;

private:
    SilhouetteSettings settings;
};

// Only counts; everything flies to the same point.
class CountingPanelView : public IItemsPanelView {
public:
    static void Describe(ClassInfo<CountingPanelView>& c);
    Ref<SceneObject> SetItem(const std::string& itemId, int hoId, Action<> finishCallback) override;
    void ItemFound(const std::string& itemId, Action<> finishCallback) override;
    void Reset() override { totalCount = foundCount = 0; }
    Ref<SceneObject> GetItemPosition(const std::string&) const override { return _flyContainer; }

protected:
    virtual void ShowCount(int found, int total) = 0;
    Ref<engine::Text> _mainText;

private:
    Ref<SceneObject> _flyContainer;
    int totalCount = 0, foundCount = 0;
};

class GarbagePanelView : public CountingPanelView {
public:
    static void Describe(ClassInfo<GarbagePanelView>& c);
    void Initialize(GarbageType type);

protected:
    void ShowCount(int found, int total) override;

private:
    Ref<engine::Text> _websCountText;
    Ref<engine::Image> _iconImage;
    std::vector<Ref<engine::Sprite>> _icons; // by GarbageType
};

class DifferencePanelView : public CountingPanelView {
protected:
    void ShowCount(int found, int total) override;
};
