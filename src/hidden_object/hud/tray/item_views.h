#pragma once
#include "data/events/event_listener.h"

namespace engine {
class Animator;
class Image;
class Sprite;
class Text;
} // namespace engine

// One place in the tray. Its animator has the states Empty, Show, Idle, Hint, Found and Hide. Whoever waits for one of
// them is called after its length, played or not: no level waits for art.
class IItemView : public Component {
public:
    static void Describe(ClassInfo<IItemView>& c);
    const std::string& ItemId() const { return itemId; } // empty while it is free

    void MarkFound(); // its thing is on the way
    bool IsFound() const { return found; }
    void ItemFound(Action<> finishCallback); // it has landed; the place is free when this calls back
    void Hint();
    void SetIdle();
    void Clear();
    Ref<SceneObject> AdditionalRoot() const { return _additionalRoot ? _additionalRoot : &Object(); }

protected:
    void Show(std::string id, Action<> finishCallback);

private:
    void Play(std::string_view state, Action<> then = {});

    Ref<engine::Animator> _animator;
    Ref<SceneObject> _additionalRoot;
    std::string itemId;
    bool found = false;
    EventListener waiting;
};

class WordItemView : public IItemView {
public:
    static void Describe(ClassInfo<WordItemView>& c);
    void SetItem(const std::string& id, int hoId, Action<> finishCallback);

private:
    Ref<engine::Text> _itemText;
};

class SilhouetteItemView : public IItemView {
public:
    static void Describe(ClassInfo<SilhouetteItemView>& c);
    void SetItem(const std::string& id, const Ref<engine::Sprite>& sprite);

private:
    Ref<engine::Image> _iconImage;
};
