#include "hidden_object/entry/window/next_wish.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "journal/quests/quest_card.h"
#include "story/quests/quest_system.h"

void UINextWish::Describe(ClassInfo<UINextWish>& c) {
    c.Base<Component>();
    FIELDS(c, wishPicture, wishTitle, wishKeys, wishKeysText);
}

void UINextWish::Show() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetAnyAvailableQuest();
    // Beside an event's tag there is only room for keys.
    Object().SetActive(quest && !quest->autostart && (quest->priceKeys > 0 || wishPicture));
    if (!Object().IsActiveSelf()) return;
    const int price = quest->priceKeys, keys = std::min(Game()->GetKeys(), price);
    if (wishPicture) wishPicture->SetSprite(QuestIcon(*quest));
    if (wishTitle) wishTitle->SetText(Language::Get(quest->title, "Quests"));
    wishKeys->SetRange(0, float(std::max(price, 1)));
    wishKeys->SetValue(float(price ? keys : 1));
    wishKeysText->SetText(price ? engine::Format("{0:,}/{1:,}", keys, price) : Language::Get("Button.Free"));
}
