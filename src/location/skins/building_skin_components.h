#pragma once
#include "engine/animation/tween.h"
#include "engine/draw/renderer.h"
#include "location/buildings/building_scenelet.h"

// A view whose skins all stand below it from the start. Each is a component that shows or hides itself in its own way.
class BuildingSkinComponent;
class BuildingSmartScenelet : public BuildingScenelet {
public:
    static void Describe(ClassInfo<BuildingSmartScenelet>& c);
    void UpdateSkin(const std::string& skinName, BuildingTransitionType transition,
                    const std::string& prevSkinName = {}) override;

private:
    std::vector<Ref<BuildingSkinComponent>> buildingSkinComponents; // named like their skins
};
class BuildingSmartCustomizableScenelet : public BuildingSmartScenelet {};

// Switches its object on while its skin is the current one, or with `revert` while it isn't.
class BuildingSkinComponent : public Component {
public:
    static void Describe(ClassInfo<BuildingSkinComponent>& c);
    virtual void SetSkin(bool on) { ForceSetSkin(on); } // before the player's eyes
    virtual void ForceSetSkin(bool on) { Object().SetActive(on != revert); }

private:
    bool revert = false;
};

// The base of those that take their time. A new change ends the one before it.
class BuildingSkinTweenComponent : public BuildingSkinComponent {
public:
    static void Describe(ClassInfo<BuildingSkinTweenComponent>& c);
    void ForceSetSkin(bool on) override;

protected:
    // Tells `step` how far it is, from 0 to 1.
    const engine::Tween& Run(std::function<void(float)> step);
    float duration = 0.5f;
    engine::Tween tween;

private:
    engine::Ease ease = engine::Ease::Linear;
    engine::Curve easeCurve = engine::Curve::Line();
};

// Is there at once, and fades away.
class BuildingSkinFadeComponent : public BuildingSkinTweenComponent {
public:
    void SetSkin(bool on) override;
    void ForceSetSkin(bool on) override;
};

// Its pictures lie in shade until it comes before the player's eyes.
class BuildingLocationComponent : public BuildingSkinTweenComponent {
public:
    static void Describe(ClassInfo<BuildingLocationComponent>& c);
    void SetSkin(bool on) override;
    void ForceSetSkin(bool on) override;

private:
    void SetColor(Color color);
    std::vector<Ref<engine::SpriteRenderer>> renderers;
    Color fromColor{0.4f, 0.4f, 0.4f, 1}, toColor;
    float delayDuration = 1;
};

// Puts a material on something else.
class BuildingSkinMeshMaterialComponent : public BuildingSkinComponent {
public:
    static void Describe(ClassInfo<BuildingSkinMeshMaterialComponent>& c);
    void SetSkin(bool on) override;
    void ForceSetSkin(bool on) override;

private:
    Ref<engine::Material> material;
    Ref<engine::Renderer> targetSkinnedMeshRenderer;
};

// Hands a change on to other components.
class BuildingSkinWithChildsComponent : public BuildingSkinComponent {
public:
    static void Describe(ClassInfo<BuildingSkinWithChildsComponent>& c);
    void SetSkin(bool on) override;

private:
    bool onlyActivate = false;
    std::vector<Ref<BuildingSkinComponent>> buildingSkinChildItems;
};

// ---- Skins whose children come one by one, each at its own time

template <class Value> struct ChildItem {
    static void Describe(ClassInfo<ChildItem>& c) { FIELDS(c, child, duration, delayDuration, start, end); }
    Ref<SceneObject> child;
    float duration = 0.2f, delayDuration = 0;
    Value start, end;
};

template <class Value> class BuildingSkinChildItem : public BuildingSkinTweenComponent {
public:
    static void Describe(ClassInfo<BuildingSkinChildItem>& c) {
        c.template Base<BuildingSkinTweenComponent>();
        FIELDS(c, childItems);
    }
    void SetSkin(bool on) override {
        ShowAt(-1);
        if (!on) return tween.Kill();
        Object().SetActive(true);
        Run([this](float t) { ShowAt(t * duration); }).Then(this, [this] { ForceSetSkin(true); });
    }
    void ForceSetSkin(bool on) override {
        BuildingSkinTweenComponent::ForceSetSkin(on);
        if (on) ShowAt(std::numeric_limits<float>::max());
    }

protected:
    virtual void Apply(SceneObject& child, Value value) const = 0;

private:
    void ShowAt(float time) const {
        for (const ChildItem<Value>& item : childItems) {
            if (!item.child) continue;
            const float part = std::clamp((time - item.delayDuration) / std::max(item.duration, 1e-3f), 0.f, 1.f);
            Apply(*item.child, engine::Lerp(item.start, item.end, part));
            item.child->SetActive(time >= item.delayDuration);
        }
    }
    std::vector<ChildItem<Value>> childItems;
};

class BuildingSkinMoveChildItem : public BuildingSkinChildItem<Vector3> {
    void Apply(SceneObject& child, Vector3 position) const override { child.SetLocalPosition(position); }
};
class BuildingSkinScaleChildItem : public BuildingSkinChildItem<Vector3> {
    void Apply(SceneObject& child, Vector3 scale) const override { child.SetLocalScale(scale); }
};
class BuildingSkinHideChildItem : public BuildingSkinChildItem<Color> {
    void Apply(SceneObject& child, Color color) const override;
};

// ---- Beside the skins

// Shows one of three objects by the state of the building.
class BuildingSkinScenelet : public Component {
public:
    static void Describe(ClassInfo<BuildingSkinScenelet>& c);
    void UpdateByState(BuildingState buildingState);

private:
    Ref<SceneObject> goBuildingState, goWaitingForButtonState, goBuildState;
};

// Shows things elsewhere only while a building has a certain skin, or without `enable` while it has another.
class BuildingNonChildObjectEnabler : public Component {
public:
    static void Describe(ClassInfo<BuildingNonChildObjectEnabler>& c);
    void OnStarted() override;

private:
    void OnSkinChanged(std::string skin);
    std::string targetBuiding, targetSkin;
    bool enable = true;
    std::vector<Ref<SceneObject>> targets; // none: its children
};

// Calls something again and again.
class BuildingUpdater : public Component {
public:
    static void Describe(ClassInfo<BuildingUpdater>& c);
    void OnFrame() override;

private:
    float duration = 1;
    engine::Wire event;
    double lastUpdateTime = 0;
};
