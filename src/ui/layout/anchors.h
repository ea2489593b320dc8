#pragma once
#include "prelude.h"

// A named place on the screen that things fly to.
struct IAnchor {
    virtual ~IAnchor() = default;
    virtual const std::string& Id() const = 0;
    virtual SceneObject& Transform() const = 0;
};

// Knows the anchors of the interface by their ids. The first one of an id stays until it leaves or is destroyed.
class AnchorsController {
public:
    Ref<IAnchor> GetAnchor(const std::string& id) const {
        const auto at = anchors.find(id);
        return at == anchors.end() ? Ref<IAnchor>() : at->second;
    }
    // In the world; (0, 0, 0) when there is none.
    Vector3 GetPosition(const std::string& id) const {
        const Ref<IAnchor> anchor = GetAnchor(id);
        return anchor ? anchor->Transform().Position() : Vector3();
    }
    void AddAnchor(const Ref<IAnchor>& anchor) {
        if (!anchor || GetAnchor(anchor->Id())) return;
        anchors[anchor->Id()] = anchor;
        OnAnchorAdded.Raise(anchor);
    }
    void RemoveAnchor(const Ref<IAnchor>& anchor) {
        if (!anchor || !anchors.erase(anchor->Id())) return;
        OnAnchorRemoved.Raise(anchor);
    }
    Event<Ref<IAnchor>> OnAnchorAdded, OnAnchorRemoved;

private:
    std::unordered_map<std::string, Ref<IAnchor>> anchors;
};

namespace BoundsExtensions {
// How large something in the scene looks, in units of the interface.
Vector2 WorldToCanvasSize(Rect bounds);
} // namespace BoundsExtensions

class UIAnchor : public Component, public IAnchor {
public:
    static void Describe(ClassInfo<UIAnchor>& c);
    const std::string& Id() const override { return id; }
    SceneObject& Transform() const override { return transform ? *transform : Object(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string id;
    Ref<SceneObject> transform;
    bool removeAnchorFromPoolWhenDisable = false; // else things can fly to it while it is hidden
};
