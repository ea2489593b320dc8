/*
 * Shows or exercises parts, products and story pieces on sample data, each group as an entry that
 * a tester picks from the Asleep list. Most entries open a sample window, find its parts by type
 * and call on them what a feature would call; others gather products, ask conditions or run a
 * cutscene. What they work on comes from assets under fixed names, so a renamed asset or child has
 * to be renamed here too. Findings go to the log, or are left for the tester to see on the screen.
 */
#include "devtools/samples.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_settings.h"
#include "data/components/animation_extras.h"
#include "data/config/small_configs.h"
#include "devtools/cheats/asleep.h"
#include "economy/flights/flight_elements.h"
#include "economy/gifts.h"
#include "economy/mail/mail_system.h"
#include "economy/products/nested_packs.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/tweens/tween_animation_set.h"
#include "economy/views/pack_cells.h"
#include "economy/views/product_view_kinds.h"
#include "economy/views/reward_strip.h"
#include "economy/views/reward_views.h"
#include "events/fair/tournament_type.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/looks/reskin_elements.h"
#include "journal/album/album.h"
#include "journal/quests/day_progress.h"
#include "journal/roulette/roulette_settings.h"
#include "location/customization/ui_price.h"
#include "match3/levels/mechanics_compability.h"
#include "match3/windows/small_windows.h"
#include "persistence/bundles/load_infos/bundles_load_settings.h"
#include "shop/offers/built_in_offers.h"
#include "shop/offers/offer_manager.h"
#include "story/conditions/chest_unlocker_node.h"
#include "story/conditions/condition_node.h"
#include "story/conditions/sc_condition_base.h"
#include "story/dialogues/character_dialog.h"
#include "story/scenarios/action_manager.h"
#include "ui/animation/element_animation.h"
#include "ui/hud/badges/notifications_panel.h"
#include "ui/hud/badges/ui_notification.h"
#include "ui/hud/counters.h"
#include "ui/layout/controlled_layout.h"
#include "ui/layout/resizers.h"
#include "ui/popups/simple_info_popup.h"
#include "ui/presets/window_presets.h"
#include "ui/progress/progress_bars.h"
#include "ui/text/score_text_view.h"
#include "ui/text/text_formatters.h"
#include "ui/widgets/looks.h"
#include "ui/widgets/switches.h"
#include "ui/windows/dialog_config.h"
#include "ui/windows/dialog_references.h"
#include "ui/windows/special_events_reskiner.h"
#include "ui/windows/ui_main_controller.h"
#include "ui/windows/window_animation.h"

namespace {

// SamplesOf("Packs") reads settings/samples/Packs. The answer refers to the list inside the asset
// and isn't a copy, so callers only walk through it.
const std::vector<Shared<engine::Asset>>& SamplesOf(const char* kind) {
    return engine::FindAsset<Samples>(std::string("settings/samples/") + kind)->all;
}

// ---- Parts of windows. What waits for a feature to call it is called here.

template <class T, class F> void ForEachPart(const Ref<BaseDialog>& window, F call) {
    for (const Ref<T>& part : window->Object().GetAllInChildren<T>(true)) call(*part);
}

// Where windows come from that aren't simply the layout of their name.
void OpenByReference() {
    // A reference that leads nowhere is logged and the loop goes on, so one run tells of all that
    // are broken.
    for (const char* name : {"Direct", "Bundle", "Subscription"}) {
        const auto reference = engine::FindAsset<ReferenceDialog>(std::string("base_ui/samples/") + name);
        if (!reference->GetSource()) Log::Error(std::string("There is no window behind the reference ") + name);
    }
    for (const char* name : {"Picture", "PictureForSubscribers"})
        if (!engine::FindAsset<SceneletReference>(std::string("base_ui/samples/") + name)->GetSource())
            Log::Error(std::string("There is no picture behind the reference ") + name);
}

void ShowSmallParts() {
    const Ref<BaseDialog> window = Windows()->GetWindow("SmallPartsDialog");
    window->Open();
    OpenByReference();
    // Each name is used twice, for the formatter's asset and for the child that shows its result:
    // the asset "Days" formats 3 and the child "Days" displays it. A new name needs both.
    for (const char* name : {"OfSeven", "Days", "Minutes", "Energy"}) {
        // A formatter is reached through its interface, which the asset's own type doesn't offer,
        // hence the cast at run time. It gives null for an asset of another kind, so these names
        // must belong to formatters.
        const auto* form =
            dynamic_cast<ITextFormatter*>(engine::FindAsset<engine::Asset>(std::string("base_ui/samples/") + name));
        window->Object().FindBelow(name)->Get<engine::Text>()->SetText(form->Format({3}));
    }
    // All styles go onto the same text in turn. Each is tried, but what stays on the screen is the
    // last one, with whatever it leaves of those before.
    for (const Shared<engine::Asset>& style : SamplesOf("TextStyles"))
        style.As<TextStyleBase>()->ApplyStyle(*window->Object().FindBelow("styled")->Get<engine::Text>());
    ForEachPart<UITextFormatter>(window, [](auto& part) { part.SetFormattedText(3, 7); });
    ForEachPart<UIImageGrayscale>(window, [](auto& part) { part.EnableGrayscale(true); });
    ForEachPart<UIViewToBlackWhite>(window, [](auto& part) { part.SwitchToBlackWhite(); });
    ForEachPart<UIImageWithAnchor>(
        window, [](auto& part) { part.SetSprite(engine::FindAsset<engine::Sprite>("base_ui/star")); });
    ForEachPart<CutOutImage>(window, [](auto& part) { part.SetTargetRect({-20, -20, 40, 40}); });
    ForEachPart<UIProgressBar>(window, [](auto& part) { part.SetData(7, 5, 0, true); });
    ForEachPart<UICanvasGroupAlpha>(window, [](auto& part) {
        // Off and then on, so that the second call is a real change even for a part that was
        // active from the start.
        part.SetActive(false);
        part.SetActive(true);
    });
    ForEachPart<UIElementBaseAnimation>(window, [](auto& part) {
        // Hidden at once first, so that the showing that follows has a hidden state to start from.
        part.HideElement(UIAnimationMode::Immediate);
        part.ShowElement(UIAnimationMode::Default);
    });
    ForEachPart<ControlledLayout::UIControlledLayout>(window, [](auto& part) {
        part.GetChilds();
        part.CalculateLayout();
    });
    ForEachPart<SceneVariantComponent>(window, [](auto& part) { part.UpdateSceneVariant(); });
    ForEachPart<DialogConfig::DialogConfigElement>(window, [](auto& part) {
        part.SetupConfigItems();
        part.UpdateConfigItems();
    });
    ForEachPart<Dialog::Reskins::SpecialEventsReskiner>(
        window, [](auto& part) { part.UpdateChecker(M3TournamentType::_bonusTime); });
    // Looked up once and laid over every component, so all of them show the same preset.
    const auto piece = engine::FindAsset<UIPresets::PresetSO>("base_ui/samples/Preset");
    ForEachPart<UIPresets::PresetComponent>(window, [&](auto& part) { part.LoadPreset(*piece); });
}

void ShowOlderParts() {
    const Ref<BaseDialog> window = Windows()->GetWindow("OlderPartsDialog");
    window->Open();
    ForEachPart<CrossCurrencyUpdater>(window, [](auto& part) { part.InitCC(); });
    ForEachPart<UINotification>(window, [](auto& part) { part.UpdateScenelet(); });
    ForEachPart<SepiaEffectController>(window, [](auto& part) { part.SetApplied(true); });
    ForEachPart<UIFrendiesSet>(window, [](auto& part) { part.Unlock(true); });
    const auto gift = engine::FindAsset<Products::ProductsPack>("settings/Gifts/DayGift");
    ForEachPart<JournalBoosterController>(window, [&](auto& part) { part.SetBooster(*gift); });
    // The first style in the list is the one used below, so the order of that asset matters, and
    // it must not be empty.
    const auto bold = SamplesOf("TextStyles").front().As<TextStyleBase>();
    const std::vector<Ref<engine::Sprite>> stars{engine::FindAsset<engine::Sprite>("base_ui/star")};
    // The style is handed over as a plain pointer; the local variable keeps hold of it during the
    // call.
    ForEachPart<UIDifficultyModeElement>(window, [&](auto& part) { part.UpdateViewContent(stars, "", bold.get()); });
    ForEachPart<UIEndLevelRoyalRushScoreTextView>(window, [](auto& part) {
        part.InitAnimatedNumericText();
        part.UpdateCrownTextElement(6, 2);
    });
    ForEachPart<UITweenElementAnimation>(window, [](auto& part) { part.PlayAnimation("show"); });
    ForEachPart<UIFUEWindowAnimation>(window, [](auto& part) {
        // As with the elements of the small parts, the window is put into its hidden state before
        // it plays its opening.
        part.HideImmediately();
        part.PlayOpenAnimation();
    });
    ForEachPart<UIMatch3StartWindow>(window, [](auto& part) { part.AddTaskElement(); });
    ForEachPart<UIMatch3OrvinaWindow>(window, [](auto& part) { part.ShowOrvina(true, false); });
}

// An offer made in code, so that the reminder can be shown without a real offer running. It always
// claims an hour left: the number is fixed and never counts down.
struct OfferForAnHour : OfferScriptableImpl {
    OfferForAnHour() {
        name = "reminder";
        offerAssets = engine::FindAsset<OfferAssetsImpl>("settings/samples/Reminder");
    }
    bool IsTimedOffer() const override { return true; }
    int GetSecondsLeft() const override { return 3600; }
};

// On the HUD: a reminder of an offer, and a button that invites.
void ShowOlderButtons() {
    const Ref<SceneObject> invite = Windows()->GetWindow("GameUI")->Object().FindBelow("invite");
    const auto reminders = Windows()->GetWindow("GameUI")->GetInChildren<UISaleNotificationContainer>(true);
    // The button's own active flag remembers which turn this is. The first press on a hidden
    // button shows it and the reminder, the next hides both, so the two stay in step as long as
    // only this entry changes them.
    invite->SetActive(!invite->IsActiveSelf());
    if (!invite->IsActiveSelf()) return reminders->HideNotification();
    reminders->ShowNotification(MakeShared<OfferForAnHour>());
}

// ---- Things that one gets

void ShowSmallGains() {
    const Ref<BaseDialog> window = Windows()->GetWindow("SmallGainsDialog");
    // Runs when the window calls back, long after this function has returned, so it holds the
    // window by value. The parts are looked up only then, which takes in views that were added in
    // the meantime.
    const auto flyOff = [window](PopupCallbackParameters) {
        ForEachPart<UIBaseProduct>(window, [](auto& view) { view.Fly(); });
    };
    window->Open(PopupCallback(flyOff));
    // Three coins stand for any product: the views get something to draw now, and something to
    // carry when the callback lets them fly.
    ForEachPart<UIBaseProduct>(window, [](auto& view) { view.SetOrigin(Products::Of(RewardType::Coins, 3)); });
    ForEachPart<UIImageStateProduct>(window, [](auto& view) { view.SetActiveSprite(true); });
    ForEachPart<UiReward>(window,
                          [](auto& view) { view.SetReward(BaseReward::CreateRewardByType(RewardType::Coins, 3)); });
    ForEachPart<UIRouletteReward>(window, [](auto& strip) {
        // The strip is filled before its animation is played, as the animation is about the
        // rewards in it.
        strip.SetData(engine::FindAsset<Products::ProductsPack>("settings/Gifts/DayGift"));
        strip.PlayRewardAnimation(*RewardAnimController::Instance(), {});
    });
    ForEachPart<UISpecialOfferReward>(window, [](auto& view) { view.SetAmount(3); });
}

// In views that open, turn up and fly as an animator says.
void ShowLiveGains() {
    const Ref<BaseDialog> window = Windows()->GetWindow("LiveGainsDialog");
    // The same arrangement as for the small gains: the window is captured by value and its views
    // are found at the time of the call.
    const auto flyOff = [window](PopupCallbackParameters) {
        ForEachPart<UIBaseProduct>(window, [](auto& view) { view.Fly(); });
    };
    window->Open(PopupCallback(flyOff));
    const Products::Product coins = Products::Of(RewardType::Coins, 3);
    ForEachPart<UIBaseProduct>(window, [&](auto& view) { view.SetOrigin(coins); });
    ForEachPart<UIAlpacaToyProduct>(window,
                                    [](auto& view) { view.SetOrigin(Products::Of(RewardType::DiceAlpacaToy, 1)); });
    const auto art = engine::FindAsset<engine::Layout>("base_ui/samples/coins");
    ForEachPart<UITooltipProduct>(window, [&](auto& view) { view.SetOrigin(coins, *art->Template()); });
    // The view is made under the card's own root, so each card gets one of its own and none is
    // shared.
    ForEachPart<UIAnimatedCard>(window, [&](auto& card) { card.Init(coins.MakeView(card.uiProductRoot.Get())); });
    ForEachPart<DailyBonusRewardItem>(window, [](auto& view) {
        view.SetReward({RewardType::Coins, 250});
        view.SetPreset(DailyBonusRewardItem::RewardItemPreset::Locked);
    });
    ForEachPart<UITournamentReward>(window, [](auto& prize) {
        prize.reward->SetData(engine::FindAsset<Products::ProductsPack>("settings/Gifts/DayGift"));
        prize.Idle();
        prize.SetReward({}, {}, "Hop");
    });
    ForEachPart<UIFlightElementAnimator>(window, [](auto& flight) { flight.Show(); });
    ForEachPart<UiPackElement>(window, [](auto& pack) {
        // Needs an offer named "common" with at least one active pack, as the first is taken
        // without asking. The layout is calculated after it, with the pack's content in place.
        pack.SetPack(Offers()->GetOfferByName("common")->GetActivePacks().front());
        pack.CalculateLayout();
    });
}

// Draws products from every sample pack into one list and gives them in a single go at the end, so
// the tester gets one present and not one for each pack.
void GiveOfEachPack() {
    using namespace Products;
    std::vector<Product> all;
    const auto take = [&](const std::vector<Product>& products) {
        all.insert(all.end(), products.begin(), products.end());
    };
    for (const Shared<engine::Asset>& sample : SamplesOf("Packs")) {
        // The tests are separate and not a chain of else: a sample that is of several of these
        // kinds is drawn from once for each. One that is of none adds nothing, so a new kind of
        // pack needs a line here.
        if (const auto pack = sample.As<BaseProductsPack>()) take(pack->GetBaseProducts());
        // Storages and priced packs give only their first child; at() throws if there is none.
        if (const auto storage = sample.As<ProductsPackStorage>()) take(storage->packs.at(0)->GetBaseProducts());
        if (const auto priced = sample.As<NestedProductsPackWithPrice>()) take(priced->ChildPacks().at(0)->products);
        // The draw is random, so the present may differ from one run to the next.
        if (const auto drawn = sample.As<NestedProductsPackWithWeight>())
            take((*drawn->WeightedPacks().GetRandomWeightedItem())->products);
        if (const auto sources = sample.As<SourceContainer>())
            take({{1, sources->GetProductSource(RewardType::Coins)}});
        if (const auto sources = sample.As<ProductSourceGetter>())
            take({{1, sources->GetProductSource(RewardType::Coins)}});
        // The call demands a list for the indexes it draws; it is new for each sample and isn't
        // read afterwards.
        std::vector<int> indexes;
        if (const auto some = sample.As<NestedWeightedProductsPack>()) take(some->GetWeightedProducts(indexes));
        if (const auto made = sample.As<ConstructedProductPack>()) take(made->RandomWeightedPack());
    }
    Gifts::Give(all, RewardSource{"Testers"}, {});
}

// As older windows show them, one after another.
void OpenOlderLetters() {
    // Queued and not opened directly, as four windows at once would lie over each other. All of
    // them get the same letter, so that they differ in nothing but their look.
    for (const char* window :
         {"UIMultiRewardPopup", "UIDayCompletedRewardPopup", "UIChapterCompletedRewardPopup", "UIBoosterRewardPopup"})
        Windows()->GetWindow(window)->OpenInQueue({}, {Game()->MailSystem()->GetMailById("MissingFor3Days")});
}

// ---- The story

void AskEveryCondition() {
    std::string answers;
    // Serves both families of conditions, which are asked in different ways, and adds one line for
    // each, such as "SomeNode: no". Either answer is fine: this shows that a condition can be
    // asked, not what it should say.
    const auto tell = [&](auto& node, bool holds) {
        answers += "\n" + std::string(Classes::Of(node)->ShortName()) + (holds ? ": yes" : ": no");
    };
    for (const Shared<engine::Asset>& sample : SamplesOf("Conditions"))
        if (const auto node = sample.As<ConditionNode>()) tell(*node, node->Ask());
    // Only the first stage is read, and its items that aren't conditions are passed over.
    for (const Shared<ScBase>& item :
         engine::FindAsset<StageNode>("settings/samples/StageConditions")->stages.at(0).actions)
        if (const auto node = item.As<ScConditionBase>()) {
            // Nothing else here updates the condition, so it is done once before its state is
            // read.
            node->Update();
            tell(*node, node->GetState());
        }
    Log::Info("Conditions" + answers);
}

// As a plain window, which leaves the HUD alone, and with two people who move as one.
void TalkInAPlainWindow() {
    const auto window = Windows()->GetWindow<CharacterDialog>("CharacterDialogueDialog");
    window->OpenCutScene(false);
    window->ShowDialoguePanel();
    // Both pictures go to the one place "Both", Finch as its default sprite and Orvina as its back
    // sprite. That is why the single animation call below moves the two together.
    window->ChangeDialogueSprite("Both", DialogueSceneletSpriteType::Default, "Finch joy");
    window->ChangeDialogueSprite("Both", DialogueSceneletSpriteType::BackSprite, "Orvina smile");
    window->PlayDialogueAnimation("Both", DialogueObjectActionType::Show, "");
    window->PlayDialogueAnimationForceActive("Both");
    window->ShowDialogText("Finch", "training_1_lamp.2", DialogueNamePosition::Left);
    // The button is pressed later, so the function holds the window by value. It is also the way
    // out of this talk: nothing else here hides the scene.
    window->ShowAcceptButton([window] { window->HideCutScene(); });
}

void TellWhichChest() {
    // A node on its own, outside any story graph, that lives only for this call. Its type is set
    // before the sprite is asked for.
    ChestUnlockerNode chest;
    chest.chestType = ChestType::Gold;
    chest.ShowHint(chest.GetSprite());
}

// Settings that no feature of today reads: each is asked for what its sample holds.
void ReadSmallSettings() {
    // Logs the class that failed and goes on, so one run checks the whole list. Silence in the log
    // means that each check that was made has held.
    const auto expect = [](const engine::Asset& sample, bool isThere) {
        if (!isThere) Log::Error(std::string(Classes::Of(sample)->ShortName()) + " doesn't give what its sample holds");
    };
    for (const Shared<engine::Asset>& sample : SamplesOf("Settings")) {
        if (const auto faces = sample.As<AdditionalEmotion>()) expect(*sample, bool(faces->GetSprite("star")));
        if (const auto skies = sample.As<DialogueBackgroundConfig>()) expect(*sample, !skies->spriteArray.empty());
        if (const auto moves = sample.As<TweenHelper>()) expect(*sample, moves->GetTweenSet("hop").duration > 0);
        if (const auto other = sample.As<AssetReferenceSO>()) expect(*sample, bool(other->Get<engine::Sprite>()));
        // The sample must tell the two numbers apart: "match3" is to be loaded for 2 but not for
        // 0. Asking for both catches a list that always gives the same answer.
        if (const auto bundles = sample.As<BundlesNameList>())
            expect(*sample, bundles->NeedLoad(2, "match3") && !bundles->NeedLoad(0, "match3"));
        // Likewise both ways: exactly one reward for 1, and none for 2.
        if (const auto rewards = sample.As<HO::Rewards::CompleteRewardConfiguration>())
            expect(*sample, rewards->GetReward(1).size() == 1 && rewards->GetReward(2).empty());
        if (const auto prizes = sample.As<RouletteItemsCollection>()) {
            const Ref<RouletteItem> duck = prizes->GetItemById("Duck");
            // The missing item is tested first, so that a lost "Duck" is logged and not called
            // upon. "Goose" must not be found, which shows that the search goes by the name.
            expect(*sample,
                   duck && duck->CheckConditions() && duck->CreateChildReward() && !prizes->GetItemById("Goose"));
        }
        if (const auto kinds = sample.As<M3MechanicsCompability>()) expect(*sample, !kinds->list.empty());
    }
}

void PlayEveryAction() {
    // Started before the cutscene, since the action that opens the event needs it to be running by
    // then.
    Game()->SpecialEvents()->RunNow("Exam", 3600); // one of the actions opens this event
    ActionManager::Instance()->TryPlayCutscene("EveryAction");
}

} // namespace

void AddSamples() {
    // Makes the type known by its name, so that the sample lists can be loaded as assets when an
    // entry is picked.
    Classes::Add<Samples>("Samples");
    Asleep::Add("Small parts that no window has", ShowSmallParts);
    Asleep::Add("Older parts of HUD, journal and levels", ShowOlderParts);
    Asleep::Add("Older buttons of the HUD, on and off", ShowOlderButtons);
    // The one entry given by a name and not by a function; it needs no preparation here.
    Asleep::Add("How much of a garden has come in", "BundlesLoadingScreen");
    Asleep::Add("Things in frames that no window has", ShowSmallGains);
    Asleep::Add("Things that open and fly by themselves", ShowLiveGains);
    Asleep::Add("A present out of each kind of pack", GiveOfEachPack);
    Asleep::Add("Letters in older windows", OpenOlderLetters);
    Asleep::Add("Every condition: see the log", AskEveryCondition);
    Asleep::Add("Settings that nothing reads", ReadSmallSettings);
    Asleep::Add("In which chest something lies", TellWhichChest);
    Asleep::Add("Two who speak in a plain window", TalkInAPlainWindow);
    Asleep::Add("Actions that no scene has", PlayEveryAction);
}
