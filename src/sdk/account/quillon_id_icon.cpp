/*
 * Refreshes the icon from its event: one picture before the present is given and another after,
 * and the reward's amount in between.
 */
#include "sdk/account/quillon_id_icon.h"

#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "events/special_events/parts/icon_parts.h"
#include "sdk/account/quillon_id_event_item.h"

void UIQuillonIdSpecialEventIcon::Describe(ClassInfo<UIQuillonIdSpecialEventIcon>& c) {
    c.Base<UISpecialEventIcon>();
    FIELDS(c, iconImage, coinsObj, rewardCountText);
}

void UIQuillonIdSpecialEventIcon::UpdateElement() {
    UISpecialEventIcon::UpdateElement();
    const Ref<QuillonIdEventItem> event = iconPart ? iconPart->EventItem.As<QuillonIdEventItem>() : nullptr;
    if (!event) return;
    const bool isPaid = event->IsRewardRecived();
    if (const Ref<engine::Sprite>& picture = isPaid ? event->SpriteIcon() : event->SpriteIconReward())
        iconImage->SetSprite(picture);
    coinsObj->SetActive(!isPaid && !event->Products().empty());
    // Only the first product is shown; the coins are active only if there is one, so front() has
    // something to return.
    if (coinsObj->IsActiveSelf()) rewardCountText->SetText("+" + engine::AmountText(event->Products().front().Count()));
}
