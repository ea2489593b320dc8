/*
 * Turns a claim into an invitation in the garden's queue and, once that is shown, into the window
 * with the thanks. The claim is answered before the window opens.
 */
#include "events/clinic/late_thanks.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "economy/products/product_sources.h"
#include "events/clinic/toy_shop.h"
#include "events/special_events/special_events_controller.h"
#include "ui/ui_constants.h"

namespace ItemShop {

void LateThanks::Ask(Action<Answer> answer) {
    const Action<> show(this, [this, answer] {
        products = Products::PayForPlenty(products); // only now, as the garden knows what the player has plenty of
        const auto shop = Game()->SpecialEvents()->GetSpecialItemById<ItemShopEventItem>(id);
        // Copies, taken before the answer: after it the window needs nothing of this claim any
        // more.
        const std::vector<Products::Product> given = products;
        const std::vector<int> guests = toys;
        answer(Answer::Yes);
        Windows()
            ->GetWindow<ToyShopRewardDialog>(UIConstants::DIALOG_REWARD_TOY_SHOP_EVENT)
            ->Thank(given, guests, shop, {});
    });
    Game()->GardenSceneGameEventsQueue()->invitations.Ask(InvitationKind::Owed, id + ".thanks", show);
}

} // namespace ItemShop
