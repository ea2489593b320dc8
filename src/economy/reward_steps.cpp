/*
 * Lets a journey set balances and hand out rewards from short texts. A list is parsed into reward
 * data and usually turned into products, which are used first and then presented; one step goes
 * through a RewardsList and one through a pack instead. The steps differ mainly in the window that
 * shows the result. AddRewardSteps registers everything, and the callbacks look up the save and
 * the windows when they run, so they hold no pointers from the time of registration.
 */
#include "economy/reward_steps.h"

#include "core/game/game_controller.h"
#include "economy/gifts.h"
#include "economy/mail/mail_system.h"
#include "economy/products/products_pack.h"
#include "economy/windows/animated_item_reward_dialog.h"
#include "economy/windows/mail_dialogs.h"
#include "economy/windows/small_reward_dialogs.h"
#include "engine/app/journey.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "engine/text/pieces.h"
#include "engine/ui/rect_transform.h"
#include "events/special_events/windows/ui_animated_item.h"
#include "persistence/match3/match3_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// "300 Coins, 2 Keys"
static std::vector<RewardData> RewardsIn(std::string_view list) {
    std::vector<RewardData> rewards;
    while (!list.empty()) {
        std::string_view one = engine::TakeUntil(list, ',');
        // For "300 Coins, 2 Keys" the first pass takes "300 Coins" and leaves " 2 Keys"; without
        // this the next amount would be cut off at the leading space and come out empty, which
        // std::stoi rejects.
        if (list.starts_with(' ')) list.remove_prefix(1);
        // A malformed amount or one beyond int throws here, and an unknown name throws in value()
        // below.
        const int amount = std::stoi(std::string(engine::TakeUntil(one, ' ')));
        rewards.push_back({ParseRewardType(one).value(), amount});
    }
    return rewards;
}

// Just the type and the amount go into a product; the item id isn't carried over.
static std::vector<Products::Product> ProductsIn(std::string_view list) {
    std::vector<Products::Product> products;
    for (const RewardData& each : RewardsIn(list)) products.push_back(Products::Of(each.type, each.amount));
    return products;
}

// The whole list is parsed before the first product is used, so a malformed list grants nothing.
// Using comes before presenting, so the balances already contain what the window shows.
static void Give(std::string_view list, Gifts::Show how) {
    const std::vector<Products::Product> products = ProductsIn(list);
    Products::UseAll(products);
    Gifts::Present(products, std::move(how));
}

// A win at the stall that is promised already counts as paid: the next start does it, if the finale doesn't.
static int PromisedCoins() { return Save()->SavesData()->match3Block->promisedCoins; }

static void AddBalances() {
    using engine::Journey;
    const auto progress = [] { return Save()->Progress(); };
    // With 100 coins in the balance and 50 promised, this reads 150.
    Journey::AddNumber(
        "coins", [=] { return progress()->Coins() + PromisedCoins(); },
        [=](int64_t n) { progress()->SetCoins(int(n)); });
    // The comparison adds 0 or 1: with 3 keys it reads 4 while coins are promised, however many,
    // and 3 otherwise.
    Journey::AddNumber(
        "keys", [=] { return progress()->Keys() + (PromisedCoins() > 0); },
        [=](int64_t n) { progress()->SetKeys(int(n)); });
    Journey::AddNumber(
        "stars", [=] { return progress()->Stars(); }, [=](int64_t n) { progress()->SetStars(int(n)); });
    Journey::AddNumber(
        "energy", [=] { return progress()->hearts; }, [=](int64_t n) { progress()->hearts = int(n); });
    using enum BoosterType;
    for (const auto& [name, type] : {std::pair{"Magnet", Magnet},
                                     {"Radar", Radar},
                                     {"FlashLight", FlashLight},
                                     {"Clock", Clock},
                                     {"Stamp", Stamp},
                                     {"MaxCombo", MaxCombo}}) {
        const auto count = [type = type] { return Save()->SavesData()->GetBoosterCount(type); };
        // AddBooster takes a difference, while a journey names the wanted total: going from 5 to 2
        // adds -3. The type is copied into both lambdas, as they outlive the loop.
        const auto change = [=, type = type](int64_t n) { Save()->SavesData()->AddBooster(type, int(n) - count()); };
        Journey::AddNumber(name, count, change);
    }
}

void AddRewardSteps() {
    using engine::Journey;
    AddBalances();
    Journey::AddStep("reward", [](const std::string& list) { Give(list, {.inTurn = true}); });
    Journey::AddStep("gift", [](const std::string& text) {
        std::string_view list = text;
        // The first word is the window, the rest is the list: "BoxRewardDialog 2 Keys" leaves "2
        // Keys".
        const std::string window(engine::TakeUntil(list, ' '));
        Give(list, {.window = window, .inTurn = true});
    });
    Journey::AddStep("present", [](const std::string& list) {
        Give(list, {.window = UIConstants::DIALOG_GAME_UPDATE_REWARD, .inTurn = true});
    });
    Journey::AddStep("grant", [](const std::string& list) {
        const auto rewards = MakeShared<RewardsList>(RewardsIn(list));
        // Received before the HUD is updated and the bubble opens, so that the counters show the
        // new amounts. The journal has to be in the scene, as it is used without a check.
        rewards->ReceiveAllRewards();
        Windows()->HUDManager->UpdateElements();
        const Ref<engine::RectTransform> journal =
            engine::World::Get().Find("leftBottom/journal")->Get<engine::RectTransform>();
        Windows()->GetWindow(UIConstants::DIALOG_DETAIL_REWARD)->Open({}, {rewards, journal});
    });
    Journey::AddStep("chest", [](const std::string& list) {
        const Ref<SceneObject> place = engine::World::Get().Find("leftBottom/journal");
        const auto* chest = engine::FindAsset<engine::Layout>("rewards/chest/StreakRewardChest_3");
        // The window gets a fresh copy of the chest, placed under the journal; the layout's
        // template itself stays untouched.
        const auto data = MakeShared<AnimatedItemRewardDialogData>(
            place, Clone(*chest->Template(), place.Get())->Add<UIAnimatedItem>());
        Give(list, {.window = UIConstants::DIALOG_ANIMATED_ITEM_REWARD, .data = data});
    });
    Journey::AddStep("prize", [](const std::string& list) {
        // The pack lives until this step returns, and the window is given its address, not a copy.
        Products::ProductsPack pack;
        pack.products = ProductsIn(list);
        pack.Use();
        Windows()->GetWindow(UIConstants::DIALOG_QUEST_REWARD)->Open({}, {&pack});
    });
    Journey::AddStep("received", [](const std::string& energy) {
        Windows()
            ->GetWindow(UIConstants::DIALOG_REWARD_RECEIVED)
            ->Open({}, {UIRewardType::Lifes, 0, std::stoi(energy)});
    });
    Journey::AddStep("letter", [](const std::string& text) {
        std::string_view how = text;
        // "MissingFor3Days inbox" splits into the id and "inbox", which adds the mail without
        // opening it. Any other second word is handed on to the queue with the mail.
        const std::string id(engine::TakeUntil(how, ' '));
        if (how == "inbox")
            Game()->MailSystem()->AddMail(id);
        else
            Game()->MailSystem()->AddMailAndOpenInQueue(Game()->MailSystem()->GetMailById(id), {}, std::string(how));
    });
}
