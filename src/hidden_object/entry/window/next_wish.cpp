/*
 * Shows the next available quest with its price in keys, and explains it in a tooltip on request.
 * Show and Explain each ask the quest system anew and keep nothing between them. The picture and
 * title are optional, and both methods adapt to that.
 */
#include "hidden_object/entry/window/next_wish.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "journal/quests/quest_card.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void UINextWish::Describe(ClassInfo<UINextWish>& c) {
    c.Base<Component>();
    FIELDS(c, wishPicture, wishTitle, wishKeys, wishKeysText);
    METHODS(c, Explain);
}

void UINextWish::Show() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetAnyAvailableQuest();
    // Beside an event's tag there is only room for keys.
    Object().SetActive(quest && !quest->autostart && (quest->priceKeys > 0 || wishPicture));
    if (!Object().IsActiveSelf()) return;
    // Keys beyond the price aren't counted: 12 keys for a price of 5 read as 5/5.
    const int price = quest->priceKeys, keys = std::min(Game()->GetKeys(), price);
    if (wishPicture) wishPicture->SetSprite(QuestIcon(*quest));
    if (wishTitle) wishTitle->SetText(Language::Get(quest->title, "Quests"));
    // A free quest gets the range 0 to 1 and the value 1, so its bar is full and not an empty
    // range.
    wishKeys->SetRange(0, float(std::max(price, 1)));
    wishKeys->SetValue(float(price ? keys : 1));
    wishKeysText->SetText(price ? engine::Format("{0:,}/{1:,}", keys, price) : Language::Get("Button.Free"));
}

// What stands there already isn't said again.
void UINextWish::Explain() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetAnyAvailableQuest();
    if (!quest) return;
    const std::string text =
        wishTitle ? Language::Get(quest->id + ".Text", "Quests")
                  : Language::Get("Enter.NextWish", "HiddenObject") + "\n" + Language::Get(quest->title, "Quests");
    Windows()->GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP)->Open({}, {engine::RectTransform::Of(&Object()), text});
}
