/*
 * Hands four named functions to Asleep::Add, each of which puts one piece of the journal's
 * interface on the screen with made-up or current data. The banner is built straight on the
 * canvas, while the others go through a window or a chest's node. The list of outfits is shared by
 * the window of pieces and the outfit dialog.
 */
#include "core/game/game_controller.h"
#include "devtools/cheats/asleep.h"
#include "economy/rewards/base_reward.h"
#include "economy/rewards/reward_type.h"
#include "engine/assets/asset_store.h"
#include "engine/ui/canvas.h"
#include "journal/belongings/belongings.h"
#include "journal/belongings/magic_box_controller.h"
#include "journal/belongings/pet_views.h"
#include "journal/quests/quest_notification.h"
#include "location/customization/customization_dialogs.h"
#include "story/conditions/chest_unlocker_node.h"
#include "story/quests/quest_system.h"
#include "ui/windows/ui_main_controller.h"

// Pieces of the journal and of the box of belongings that no window of today has.
namespace journal_samples {

const std::vector<std::string> Outfits{"Orvina0", "OrvinaBaker"};

void ShowQuestBanner() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetAnyAvailableQuest();
    const auto banner = engine::AssetStore::Get<engine::Layout>("base_ui", "journal/quest_notification");
    // Both are looked up before anything is made, so without a quest or a layout no object is left
    // on the canvas.
    if (!quest || !banner) return;
    const Ref<SceneObject> shown = banner->Make(&Windows()->GetUICanvas().Object());
    shown->Get<UIQuestNotification>()->ShowNotification(*quest, 2, true);
    shown->DestroyLater(5);
}

// A pet's present, the marks on a way of steps, and outfits to step through inside another window.
void ShowPieces() {
    const Ref<BaseDialog> window = Windows()->GetWindow("BelongingsPiecesDialog");
    window->Open();
    const auto present = window->GetInChildren<UIPetRewardPopup>(true);
    present->OpenPopup();
    // The first pet in the shop's order gets the present of 20 coins. Outfits and looks fail the
    // cast, since a pet's class derives from theirs and not the other way round. Without a pet the
    // popup stays open with no data set.
    for (const Shared<ShopElement>& item : MagicBoxController::Open()->GetAllShopElements())
        if (const auto pet = item.As<AnimalCollectionElement>()) {
            present->SetData(pet, BaseReward::CreateRewardByType(RewardType::Coins, 20));
            break;
        }
    using Element = UIWardrobeProgressElement;
    int step = 0;
    for (const Ref<Element>& mark : window->Object().GetAllInChildren<Element>()) {
        // The type is taken before the count goes up, the text after it: the first mark has type 0
        // and text 1, the fourth type 0 again and text 4.
        mark->SetElementType(Element::PrElementType(step % 3));
        mark->SetTextValue(std::to_string(++step));
        // The count has already moved on, so 1 means the first mark here.
        if (step == 1) mark->ChangeStatusToPassed();
        if (const auto way = mark.As<UIPetProgressElement>())
            way->SetPetSprite(engine::AssetStore::Get<engine::Sprite>("gardenscene", "hedgehog"));
    }
    const auto outfits = window->GetInChildren<UISkinCustomizePopUp>(true);
    outfits->OpenPopup();
    outfits->Begin("Orvina", Outfits);
}

} // namespace journal_samples

void AddJournalSamples() {
    Asleep::Add("A banner for a quest", journal_samples::ShowQuestBanner);
    Asleep::Add("Pieces of the box of belongings", journal_samples::ShowPieces);
    Asleep::Add("Outfits, one after another", [] {
        // The name goes first and the list second, as in Begin above.
        Windows()->GetWindow("SkinCustomizeDialog")->Open({}, {std::string("Orvina"), journal_samples::Outfits});
    });
    Asleep::Add("What lies in an event's chest", [] {
        ChestUnlockerNode().ShowHint(engine::AssetStore::Get<engine::Sprite>("commonresources", "Orvina0"));
    });
}
