/*
 * Places a bubble beside a target element and closes it on a touch or once the target's parent is
 * hidden. OnOpen of both kinds hands its parameters to PointAt, which remembers the target and
 * places the bubble at once through Follow. The late frame repeats Follow, so the bubble keeps up
 * with a target that moves. Follow works on whatever Bubble() returns, so its rect must have its
 * final size by then.
 */
#include "ui/popups/tooltips.h"

#include "data/language/language.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void TooltipDialog::Describe(ClassInfo<TooltipDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, tail);
}

void TooltipDialog::PointAt(const Params& param) {
    targetRect = param.empty() ? nullptr : param[0].Object<engine::RectTransform>();
    Follow();
}

void TooltipDialog::Follow() {
    if (!targetRect) return;
    constexpr float Margin = 12, Gap = 14,
                    TailRoom = 34; // to the screen's edge, to the target, to the bubble's corners
    const Ref<engine::RectTransform> bubble = Bubble();
    const engine::RectTransform& own = *engine::RectTransform::Of(&Object());
    const auto corners = targetRect->WorldCorners();
    // The target may lie on a camera's canvas.
    const engine::Canvas *its = engine::Canvas::RootOf(targetRect->Object()), *mine = engine::Canvas::RootOf(Object());
    // World positions of two canvases can't be compared directly, so the point goes through the
    // screen: out of the target's canvas and into this one's.
    const auto local = [&](Vector3 world) {
        return own.ToLocal(its && mine ? mine->ScreenToWorld(its->WorldToScreen(world)) : world);
    };
    const Vector2 low = local(corners[0]), high = local(corners[2]);
    const float middle = (low.x + high.x) / 2;
    const Rect room = own.LocalRect(), area = bubble->LocalRect(); // around its pivot
    // With the target's top at 300, a bubble 100 high and the room's top at 400, the bubble would
    // reach 414, beyond 388, and goes below.
    const bool below = high.y + Gap + area.height > room.Top() - Margin;
    // In a room from -360 to 360, a bubble from -100 to 100 may stand between -248 and 248; a
    // target at 300 gives 248. The outer max lets the left margin win when the bubble is too wide
    // for both.
    const float x = std::max(room.x + Margin - area.x, std::min(middle, room.Right() - Margin - area.Right()));
    bubble->Object().SetLocalPosition(Vector2{x, below ? low.y - Gap - area.Top() : high.y + Gap - area.y});
    if (!tail) return;
    constexpr float Under = 9; // the tail begins a little inside the bubble
    // The tail makes up for the shift of the bubble: with the middle at 300 and x at 248 it sits
    // at 52, still within the corner limit of 66.
    const float tailX = std::max(area.x + TailRoom, std::min(middle - x, area.Right() - TailRoom));
    tail->SetLocalPosition(Vector2{tailX, below ? area.Top() - Under + 6 : area.y + Under});
    tail->SetLocalScale({1, below ? -1.f : 1.f, 1});
}

// ---- A text

void TextTooltipDialog::Describe(ClassInfo<TextTooltipDialog>& c) {
    c.Base<TooltipDialog>();
    FIELDS(c, windowBase, text, bgDefaultSprite, bgSpriteBrownOutline, bgImage);
}

void TextTooltipDialog::Explain(const SceneObject& what, const std::string& textKey, const std::string& sheet) {
    const Ref<engine::RectTransform> place = engine::RectTransform::Of(&what);
    Windows()->GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP)->Open({}, {place, Language::Get(textKey, sheet)});
}

void TextTooltipDialog::OnOpen(const Params& param) {
    constexpr float Widest = 440; // unless the width is given
    text->SetText(param.Or(1, std::string()));
    const float given = param.Or(2, 0.f), liked = text->PreferredSize().x;
    const float width = given > 0 ? given : std::min(liked, Widest);
    // The height is asked for at the chosen width, since a narrower text breaks into more lines.
    text->Object().GetOrAdd<engine::LayoutElement>()->SetPreferred({width, text->PreferredSize(width).y});
    const bool brown = param.Or(4, false) && bgSpriteBrownOutline;
    if (bgImage && bgDefaultSprite) bgImage->SetSprite(brown ? bgSpriteBrownOutline : bgDefaultSprite);
    if (const auto layout = bgImage ? bgImage->Get<engine::LayoutGroup>() : nullptr) layout->Rebuild();
    // Follow measures the bubble, so this has to come after the text, its size and the rebuilt
    // layout.
    PointAt(param);
    BaseDialog::OnOpen(param);
}

void TextTooltipDialog::OnFrame() {
    if (IsOpened() && (engine::Input::Pressed() || IsTargetHidden())) CloseImmediately();
}

// ---- Things to tap

void ButtonTooltipDialog::Describe(ClassInfo<ButtonTooltipDialog>& c) {
    c.Base<TooltipDialog>();
    FIELDS(c, spawnRoot);
}

void ButtonTooltipDialog::OnOpen(const Params& param) {
    PointAt(param);
    BaseDialog::OnOpen(param);
}

void ButtonTooltipDialog::OnFrame() {
    if (!IsOpened()) return;
    const Vector3 touched = Windows()->GetUICanvas().ScreenToWorld(engine::Input::Pointer());
    const bool isTouchedBeside = engine::Input::Pressed() && !spawnRoot->WorldRect().Contains(touched.XY());
    if (IsTargetHidden() || isTouchedBeside) Close();
}

void ButtonTooltipDialog::Close() {
    // Counting down keeps the remaining indices right, whether or not a destroyed child leaves the
    // list at once.
    for (size_t i = spawnRoot->Object().ChildCount(); i-- > 0;) spawnRoot->Object().Child(i).Destroy();
    CloseImmediately();
}
