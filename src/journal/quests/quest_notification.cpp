/*
 * Slides a quest's banner in from its hidden place, lets it rest and slides it back, all as one
 * tween sequence. On the right side it also sends the HUD's own notices away for that time.
 */
#include "journal/quests/quest_notification.h"

#include "data/language/language.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "journal/quests/quest_card.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void UIQuestNotification::Describe(ClassInfo<UIQuestNotification>& c) {
    c.Base<Component>();
    c.Needs<engine::RectTransform>();
    FIELDS(c, questIconImage, textElement, rightActivePosition, rightHiddenPosition, leftActivePosition,
           leftHiddenPosition, animDuration);
}

void UIQuestNotification::ShowNotification(const Quest& quest, float duration, bool right) {
    using engine::Tween;
    // The old sequence must go first, or it would go on moving the banner and hide it in the
    // middle of the new showing.
    tweener.Kill();
    Object().SetActive(true);
    questIconImage->SetSprite(QuestIcon(quest));
    textElement->SetText(Language::Get(quest.id + ".Title", "Quests"));
    const Ref<engine::RectTransform> rect = engine::RectTransform::Of(&Object());
    const Vector2 corner{right ? 1.f : 0.f, 1}, hidden = right ? rightHiddenPosition : leftHiddenPosition;
    // Anchors come before the position, which is measured from them.
    rect->SetAnchors(corner, corner);
    rect->SetAnchoredPosition(hidden);
    // With the default animDuration of 0.3 and a duration of 2, the banner is gone after 2.6.
    tweener = Tween::Sequence()
                  .Target(this)
                  .Append(Tween::MoveAnchored(rect, right ? rightActivePosition : leftActivePosition, animDuration))
                  .Wait(duration)
                  .Append(Tween::MoveAnchored(rect, hidden, animDuration))
                  .Then(this, [this] { Object().SetActive(false); });
    if (!right) return;
    // The notice lies where the HUD's own ones are.
    Windows()->HUDManager->PlayNotificationElementsAnimation(false);
    tweener.Finally(this, [] { Windows()->HUDManager->PlayNotificationElementsAnimation(true); });
}
