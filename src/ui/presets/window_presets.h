#pragma once
#include "engine/scene/layout.h"
#include "prelude.h"

class UIBaseWindow;
namespace engine {
class Button;
class Text;
} // namespace engine

// Older windows are put together from pieces: a frame with a close button and a title, a line of text, a footer. A
// preset names the piece; a component in the window makes it and wires what is in it, by the names of its parts.
// Layouts of today say like="builtin/parts/panel" instead.
namespace UIPresets {

class PresetSO : public engine::Asset {
public:
    static void Describe(ClassInfo<PresetSO>& c) { c.Base<Asset>(); }
    virtual Ref<engine::Layout> Content() const { return {}; }
};
class PrefabBasedPresetSO : public PresetSO {
public:
    static void Describe(ClassInfo<PrefabBasedPresetSO>& c) {
        c.Base<PresetSO>();
        FIELDS(c, contentPrefab);
    }
    Ref<engine::Layout> Content() const override { return contentPrefab; }
    Ref<engine::Layout> contentPrefab;
};

// ---- What is done with a part. The operation gets it.

struct PartBinder {
    static void Describe(ClassInfo<PartBinder>& c) { FIELDS(c, action, hide); }
    engine::Wire action;
    bool hide = false;
};
struct TMPBinder {
    static void Describe(ClassInfo<TMPBinder>& c) { FIELDS(c, action, sheetTitle, textKey); }
    engine::Wire action;
    std::string sheetTitle, textKey; // no key: it keeps its words
};

// ---- The components

class PresetComponent : public Component {
public:
    static void Describe(ClassInfo<PresetComponent>& c);
    virtual void LoadPreset(const PresetSO& preset) = 0;
    std::string presetGUID; // by which authors' tools know the preset

protected:
    void UpdateWindowAnimation() const;
};

// Takes the window's own tweens away, so that it moves as the preset does.
class AnimationPresetComponent : public PresetComponent {
public:
    void LoadPreset(const PresetSO& preset) override;
};

// Has one piece at a time.
class WindowPresetComponent : public PresetComponent {
public:
    static void Describe(ClassInfo<WindowPresetComponent>& c);
    void LoadPreset(const PresetSO& preset) override;

protected:
    virtual void UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) {}

    // Parts that the piece lacks are passed over.
    void BindButton(const Ref<SceneObject>& part, const PartBinder& binder, const Ref<UIBaseWindow>& closes = {}) const;
    void BindText(const Ref<SceneObject>& part, const TMPBinder& binder) const;
    void BindObject(const Ref<SceneObject>& part, const PartBinder& binder) const;

private:
    Ref<SceneObject> loadedChild;
    int siblingIndex = 0;
};

class WindowDefaultPresetComponent : public WindowPresetComponent {
public:
    static void Describe(ClassInfo<WindowDefaultPresetComponent>& c);
    void UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) override;

protected:
    PartBinder closeAction;
    TMPBinder titleText;
};
// The frame round a whole window.
class WindowRootPresetComponent : public WindowDefaultPresetComponent {};
class WindowPreLevelPresetComponent : public WindowRootPresetComponent {
public:
    void UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) override;
};
class WindowTournamentPresetComponent : public WindowDefaultPresetComponent {
public:
    static void Describe(ClassInfo<WindowTournamentPresetComponent>& c);
    void UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) override;

private:
    PartBinder buttonAction, goBottom;
    TMPBinder buttonText;
};
class WindowTextPresetComponent : public WindowPresetComponent {
public:
    static void Describe(ClassInfo<WindowTextPresetComponent>& c);
    void UpdateContent(const Ref<UIBaseWindow>&, SceneObject& content) override {
        BindText(content.Find("text"), text);
    }

private:
    TMPBinder text;
};
class WindowAdElementPresetComponent : public WindowPresetComponent {
public:
    enum class TextAlign { Left, Right };
    static void Describe(ClassInfo<WindowAdElementPresetComponent>& c);
    void UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) override;

private:
    PartBinder action;
    TMPBinder text;
    TextAlign textAlign = TextAlign::Left;
};
void Describe(EnumNames<WindowAdElementPresetComponent::TextAlign>& names);

// Somebody who stands in the window, and what he does there.
class WindowOrvinaPresetComponent : public WindowPresetComponent {
public:
    static void Describe(ClassInfo<WindowOrvinaPresetComponent>& c);
    void UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) override;

private:
    std::string animName;
    bool animLoop = true;
};

// Hands a reward's view to the window.
class RewardPresetComponent : public WindowPresetComponent {
public:
    static void Describe(ClassInfo<RewardPresetComponent>& c);
    void UpdateContent(const Ref<UIBaseWindow>& window, SceneObject& content) override;

private:
    engine::Wire action;
};

void AddWindowPresets();

} // namespace UIPresets
