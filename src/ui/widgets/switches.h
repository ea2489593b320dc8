#pragma once
#include "engine/input/pointer_events.h"
#include "engine/scene/layout.h"
#include "engine/ui/canvas.h"
#include "persistence/bundles/references/asset_kinds.h"

// Small components that show, hide or notice something; layouts wire them.

class UISwitcher : public Component {
public:
    static void Describe(ClassInfo<UISwitcher>& c);
    void ToggleUI() { SetUI(!isActive); }
    void SetUI(bool active);

private:
    std::vector<Ref<SceneObject>> controlledScenelets;
    bool isActive = true;
};

class UICanvasGroupAlpha : public Component {
public:
    static void Describe(ClassInfo<UICanvasGroupAlpha>& c);
    void Show(bool visible) { Get<engine::CanvasGroup>()->SetAlpha(visible ? 1 : 0); }
    void Hide(bool hidden) { Show(!hidden); }
    void SetInteractable(bool value) { Get<engine::CanvasGroup>()->SetInteractable(value); }
    void SetActive(bool value) {
        Show(value);
        SetInteractable(value);
    }
};

// Only there while a condition holds, asked each time that the element would appear.
class SceneletActivator : public Component {
public:
    static void Describe(ClassInfo<SceneletActivator>& c);
    void OnEnabled() override;

private:
    AssetBundleCondition conditionReference;
};

// Dresses what it lies on for the season: of all these things only those of today's skin are seen, or those of
// "default".
class UIThematicWindowStyle : public Component {
public:
    struct ThematicSkinObject {
        static void Describe(ClassInfo<ThematicSkinObject>& c);
        std::string name;
        std::vector<Ref<SceneObject>> objects;
    };
    static void Describe(ClassInfo<UIThematicWindowStyle>& c);
    void OnEnabled() override { ApplyStyle(); }
    void ApplyStyle();

private:
    std::vector<ThematicSkinObject> skinObjects;
};

// Notices a swipe to the left or downwards, once in a drag.
class UIDragHandler : public Component, public engine::IBeginDrag, public engine::IDrag {
public:
    static void Describe(ClassInfo<UIDragHandler>& c);
    void OnBeginDrag(engine::PointerEvent& e) override { told = false; }
    void OnDrag(engine::PointerEvent& e) override;

private:
    Vector2 dragChecker{100, 100}; // pixels
    engine::Wire onDragged;
    bool told = false;
};

// For looking at the location alone: three fingers, or the key U, hide the whole interface and bring it back. Only in
// debug mode, and not while somebody types.
class UIDisabler : public Component {
public:
    void OnFrame() override;

private:
    size_t prevTouchCount = 0;
    bool uiDisabled = false;
};
