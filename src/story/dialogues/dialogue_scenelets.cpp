/*
 * Moves, scales, tints and swaps the figures that stand behind a dialogue. DoAction turns an
 * action into tweens: the sliding class changes position and scale, the shading class does the
 * same and then tints the pictures below it, and the paired class passes the action on to two
 * others. The last move and its target are remembered, so that IsActionPlaying can answer and
 * OnFrame can hold the figure in place afterwards.
 */
#include "story/dialogues/dialogue_scenelets.h"

#include "engine/animation/figure.h"
#include "engine/ui/image.h"

void Describe(EnumNames<DialogueObjectActionType>& names) {
    using enum DialogueObjectActionType;
    names.Add("Show", Show).Add("Hide", Hide).Add("MakeActive", MakeActive).Add("MakePassive", MakePassive);
}

void Describe(EnumNames<DialogueSceneletSpriteType>& names) {
    names.Add("Default", DialogueSceneletSpriteType::Default).Add("BackSprite", DialogueSceneletSpriteType::BackSprite);
}

// ---- Sliding

void TweenDialogueScenelet::Describe(ClassInfo<TweenDialogueScenelet>& c) {
    c.Base<BaseDialogueScenelet>();
    // DoAction and OnFrame use the rect without asking whether there is one.
    c.Needs<engine::RectTransform>();
    FIELDS(c, imageMouldRoot, hiddenPosition, defaultPosition, activeDialoguePosition, passiveDialoguePosition,
           showHideDuration, activePassiveDuration, passiveScale);
}

void TweenDialogueScenelet::DoAction(DialogueObjectActionType actionType, const std::string&) {
    using engine::Ease, engine::Tween;
    const Ref<engine::RectTransform> rect = engine::RectTransform::Of(&Object());
    // Ends what still runs on this object. Otherwise an old move and the new one would both write
    // the position.
    Tween::Complete(&Object());
    const auto slide = [&](const Vector2& to, float seconds, Ease ease) {
        // Keeps the address and not the value, so OnFrame follows a later change of the field.
        // Whatever is passed as the target must therefore be a member, never a temporary.
        place = &to;
        lastTween = Tween::MoveAnchored(rect, to, seconds).Ease(ease);
    };
    const auto step = [&](const Vector2& to, float scale) {
        // Scale and move take equally long, so lastTween, which knows only the move, also tells
        // when the scaling is over.
        Tween::Scale(&Object(), Vector3(scale, scale, 1), activePassiveDuration);
        slide(to, activePassiveDuration, Ease::OutCubic);
    };
    switch (actionType) {
    case DialogueObjectActionType::Show:
        // A figure that left while passive is still at passiveScale, 0.92 by default.
        Object().SetLocalScale({1, 1, 1});
        rect->SetAnchoredPosition(hiddenPosition);
        return slide(defaultPosition, showHideDuration, Ease::OutCubic);
    case DialogueObjectActionType::Hide:
        return slide(hiddenPosition, showHideDuration, Ease::InCubic);
    case DialogueObjectActionType::MakeActive:
        return step(activeDialoguePosition, 1);
    case DialogueObjectActionType::MakePassive:
        return step(passiveDialoguePosition, passiveScale);
    }
}

void TweenDialogueScenelet::OnFrame() {
    // Until the first action there is no place, and the position from the layout stays.
    if (place && !lastTween.IsPlaying()) engine::RectTransform::Of(&Object())->SetAnchoredPosition(*place);
}

void TweenDialogueScenelet::ChangeCharacterImage(DialogueSceneletSpriteType, const Ref<engine::Layout>& mould) {
    if (mould == itsMould) return; // or the speaker's breathing would begin again
    // Remembered even when it is none: after a layout, then none, the same layout differs from
    // what is kept and is built again.
    itsMould = mould;
    if (characterImage) characterImage->Destroy();
    if (mould) characterImage = mould->Make(imageMouldRoot.Get());
}

// ---- Shade

void SpriteDialogueScenelet::Describe(ClassInfo<SpriteDialogueScenelet>& c) {
    c.Base<TweenDialogueScenelet>();
    FIELDS(c, fadeColor, duration);
}

void SpriteDialogueScenelet::DoAction(DialogueObjectActionType actionType, const std::string& actionValue) {
    TweenDialogueScenelet::DoAction(actionType, actionValue);
    // Who leaves keeps the light they had; the next Show brings back the full one.
    if (actionType == DialogueObjectActionType::Hide) return;
    const Color light = actionType == DialogueObjectActionType::MakePassive ? fadeColor : Color();
    // Searched anew at each action, because ChangeCharacterImage may have put other pictures
    // there.
    for (const auto& image : Object().GetAllInChildren<engine::Image>(true))
        engine::Tween::Tint(Ref<engine::Graphic>(image), light, duration);
    for (const auto& figure : Object().GetAllInChildren<engine::Figure>(true))
        engine::Tween::Tint(figure, light, duration);
}

// ---- Two as one

void MultiSpriteDialogueScenelet::Describe(ClassInfo<MultiSpriteDialogueScenelet>& c) {
    c.Base<BaseDialogueScenelet>();
    FIELDS(c, defaultDialougeScenelet, backDialogueScenelet);
}

void MultiSpriteDialogueScenelet::DoAction(DialogueObjectActionType actionType, const std::string& actionValue) {
    // Both halves get each action and neither is checked, so both must be set.
    defaultDialougeScenelet->DoAction(actionType, actionValue);
    backDialogueScenelet->DoAction(actionType, actionValue);
    if (actionType == DialogueObjectActionType::Show || actionType == DialogueObjectActionType::MakeActive)
        Object().SetLastSibling();
}
