/*
 * Shows one spoken line at a time in a bubble that follows its speaker. Show stores the speaker,
 * sizes the bubble to its text and tries several pivots until no other character's face is
 * covered. From then on each late frame comes through UpdatePosition, which places the bubble and
 * lets PointAt turn the tail to the speaker. The speaker has to be set before SetTarget, since
 * UpdatePosition does nothing without one.
 */
#include "location/icons/dialogue_bubble.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/animation/tween.h"
#include "engine/ui/text.h"
#include "location/camera/camera_controller.h"
#include "location/characters/base_character.h"
#include "location/characters/characters_controller.h"
#include "story/scenarios/action_manager.h"
#include "ui/windows/ui_main_controller.h"

void UIDialogueBubble::Describe(ClassInfo<UIDialogueBubble>& c) {
    c.Base<UIAttachedElement>();
    FIELDS(c, dialogueTextElement, tail, grows, preferredWidth);
}

void UIDialogueBubble::Show(const Ref<BaseCharacter>& character, const std::string& text, int priority,
                            bool isLeftSide) {
    if (priority < currentPriority) return;
    currentPriority = priority;
    speaker = character;
    // The number tells a waiting HideOnceRead whether its line is still the one shown.
    ++lines;
    Object().SetActive(true);

    dialogueTextElement->SetText(text);
    // A text stretched within its parent has a negative size delta, so its negation is the margin
    // around it: (-40, -30) gives (44, 32).
    const Vector2 margins = -dialogueTextElement->Transform().SizeDelta() + Vector2{4, 2};
    const Vector2 size = dialogueTextElement->PreferredSize(preferredWidth) + margins;
    elementRectTransform->SetSize({std::max(size.x, 130.f), std::max(size.y, 80.f)});
    const float side = isLeftSide ? 0.7f : 0.3f;
    // SetTarget moves the bubble at once, so each pivot is judged in its real place. The first is
    // repeated at the end, so that it stands when all of them cover a face.
    for (const float pivot : {side, 1 - side, 0.88f, 0.12f, side}) {
        elementRectTransform->SetPivot({pivot, 0});
        SetTarget(&character->Object(), character->DialogueOffset());
        if (!CoveredFace(elementRectTransform->WorldRect(), speaker.Get())) break;
    }

    engine::Tween::Kill(grows);
    engine::Tween::Scale(grows, 1, 0.25f).From(Vector3(0.4f, 0.4f, 1)).Ease(engine::Ease::OutBack);
}

void UIDialogueBubble::Hide() {
    // Without this reset, lines of a lower priority would stay shut out after the bubble has gone.
    currentPriority = 0;
    speaker = nullptr;
    Object().SetActive(false);
}

void UIDialogueBubble::HideOnceRead() {
    constexpr float ShortestStay = 4.5f;
    const float needed = Language::SecondsToRead(dialogueTextElement->GetText());
    CallLater(std::max(needed, ShortestStay), [this, line = lines] {
        if (line == lines) Hide();
    });
}

void UIDialogueBubble::OnFrame() {
    const bool isPlayerBusy = Windows()->HasOpenedWindows() && !ActionManager::IsPlaying();
    if (!speaker || !speaker->Object().IsActive() || isPlayerBusy) Hide();
}

void UIDialogueBubble::UpdatePosition(Vector3 world) {
    if (!speaker) return;
    const Vector3 head = OnCanvas(world);
    const bool isSeen = cachedCameraController->MainCamera()->Sees(speaker->GetPosition() + Vector3(0, 0.6f), 0.4f);
    const bool isShown = isSeen || speaker->dialogueType == CharacterDialogueType::AlwaysOnScreen;
    // Only this part is switched off. The speaker and the priority are kept, so the line comes
    // back when the speaker is in sight again.
    grows->SetActive(isShown);
    // Where there is no room above the head, it stands beside the face, towards the middle of the screen.
    const Rect bubble = elementRectTransform->LocalRect();
    const float scale = Object().WorldScale().x;
    const Rect border = borderRectTransform ? borderRectTransform->WorldRect() : Rect();
    Vector3 place = head;
    // At scale 1, a head at 500 and a bubble 200 high reach 700; with the border's top at 650 that
    // is past 670, so the bubble goes beside. The sum below then leaves its nearer edge 60 from
    // the head.
    if (borderRectTransform && head.y + bubble.Top() * scale > border.Top() + 20 * scale) {
        constexpr float face = 60;
        place.x += (head.x < border.Center().x ? face - bubble.x : -face - bubble.Right()) * scale;
    }
    // The border counts only while the bubble is shown; a hidden one may follow its speaker off
    // the screen. Place may correct the position, so the tail is worked out from where the bubble
    // really stands, in its own unscaled units.
    Place(place, isShown);
    const Vector3 aside = (head - Object().Position()) / scale;
    PointAt({aside.x, aside.y});
}

// The tail slides along the edge that looks at the speaker: the lower one, unless there was no room over the head.
void UIDialogueBubble::PointAt(Vector2 face) {
    constexpr float overlap = 11, corner = 44;
    Rect box = elementRectTransform->LocalRect();
    box.y += elementRectTransform->AnchoredPosition().y;
    const bool isBelow = face.y < box.y + 36, isBeside = !isBelow && (face.x < box.x || face.x > box.Right());
    const bool isLeft = face.x < box.x;
    if (isBeside) {
        tail->SetAnchoredPosition({isLeft ? box.x + overlap : box.Right() - overlap,
                                   std::clamp(face.y, box.y + corner, std::max(box.Top() - corner, box.y + corner))});
    } else {
        tail->SetAnchoredPosition({std::clamp(face.x, box.x + corner, box.Right() - corner),
                                   isBelow ? box.y + overlap : box.Top() - overlap});
    }
    // Unturned, the tail points down; the other angles turn it up, left or right.
    tail->Object().SetLocalAngles({0, 0, isBelow ? 0.f : !isBeside ? 180.f : isLeft ? -90.f : 90.f});
}
