#pragma once
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text.h"
#include "ui/windows/base_dialog.h"

// A bubble that stays above an element, however that moves; below it where the screen ends.
class TooltipDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TooltipDialog>& c);
    void OnLateFrame() override { Follow(); }

protected:
    void PointAt(const Params& param); // the first parameter
    void Follow();
    virtual Ref<engine::RectTransform> Bubble() const = 0;
    // With a window that closed by itself. The target alone may be hidden, as a locked card's title is.
    bool IsTargetHidden() const { return targetRect && !targetRect->Object().Parent()->IsActive(); }

private:
    Ref<engine::RectTransform> targetRect;
    Ref<SceneObject> tail; // of the bubble, points at the target
};

// Opened with the target, the text, and optionally the text's width, a value that nobody reads, and whether the bubble
// has a brown outline. Any touch closes it.
class TextTooltipDialog : public TooltipDialog {
public:
    static void Describe(ClassInfo<TextTooltipDialog>& c);
    static void Explain(const SceneObject& what, const std::string& textKey, const std::string& sheet);
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void Close() override { CloseImmediately(); }

protected:
    Ref<engine::RectTransform> Bubble() const override { return windowBase; }

private:
    Ref<engine::RectTransform> windowBase;
    Ref<engine::Text> text;
    Ref<engine::Sprite> bgDefaultSprite, bgSpriteBrownOutline;
    Ref<engine::Image> bgImage;
};

// Opened with the target, after its content was put into SpawnRoot. A touch outside the content closes it.
class ButtonTooltipDialog : public TooltipDialog {
public:
    static void Describe(ClassInfo<ButtonTooltipDialog>& c);
    const Ref<engine::RectTransform>& SpawnRoot() const { return spawnRoot; }
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void Close() override;

protected:
    Ref<engine::RectTransform> Bubble() const override { return spawnRoot; }

private:
    Ref<engine::RectTransform> spawnRoot;
};
