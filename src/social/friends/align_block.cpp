/*
 * Rolls a column to a row by moving its anchored position, from the measures InitTab took at rest.
 */
#include "social/friends/align_block.h"

#include "engine/animation/tween.h"
#include "engine/ui/layout_group.h"

void UIScrollRectAlignBlock::Describe(ClassInfo<UIScrollRectAlignBlock>& c) {
    c.Base<Component>();
    FIELDS(c, tabElement, elementToMove);
}

void UIScrollRectAlignBlock::InitTab() {
    if (std::exchange(inited, true)) return;
    const Ref<engine::LayoutGroup> column = elementToMove->Get<engine::LayoutGroup>();
    // With rows of 80, a spacing of 10 and a rest at -20, row 3 is at -20 + 90 * 3 = 250.
    elementHeight = tabElement->Height() + (column ? column->spacing.y : 0);
    contentVerticalPosition = elementToMove->AnchoredPosition().y;
}

void UIScrollRectAlignBlock::AlignToPosition(int index, bool immediate, float duration) {
    // An earlier roll would otherwise go on moving the column.
    engine::Tween::Kill(Ref<Watched>(&elementToMove->Object()));
    const Vector2 target{elementToMove->AnchoredPosition().x, TargetVerticalPosition(index)};
    if (immediate)
        elementToMove->SetAnchoredPosition(target);
    else
        engine::Tween::MoveAnchored(elementToMove, target, duration).Ease(engine::Ease::InOutCubic);
}
