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
    Object().SetActive(quest && quest->priceKeys > 0);
    if (!Object().IsActiveSelf()) return;
    const int keys = std::min(Game()->GetKeys(), quest->priceKeys);
    if (wishPicture) wishPicture->SetSprite(QuestIcon(*quest));
    if (wishTitle) wishTitle->SetText(Language::Get(quest->title, "Quests"));
    wishKeys->SetRange(0, float(quest->priceKeys));
    wishKeys->SetValue(float(keys));
    wishKeysText->SetText(engine::Format("{0:,}/{1:,}", keys, quest->priceKeys));
}
