#include "devtools/samples.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_settings.h"
#include "devtools/cheats/asleep.h"
#include "economy/gifts.h"
#include "economy/mail/mail_system.h"
#include "economy/products/nested_packs.h"
#include "economy/views/product_view_kinds.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_strip.h"
#include "economy/views/reward_views.h"
#include "events/fair/tournament_type.h"
#include "events/special_events/special_events_controller.h"
#include "story/conditions/condition_node.h"
#include "story/conditions/sc_condition_base.h"
#include "story/scenarios/action_manager.h"
#include "ui/animation/element_animation.h"
#include "ui/layout/controlled_layout.h"
#include "ui/layout/resizers.h"
#include "ui/presets/window_presets.h"
#include "ui/progress/progress_bars.h"
#include "ui/text/text_formatters.h"
#include "ui/widgets/looks.h"
#include "ui/widgets/switches.h"
#include "ui/windows/dialog_config.h"
#include "ui/windows/dialog_references.h"
#include "ui/windows/special_events_reskiner.h"
#include "ui/windows/ui_main_controller.h"

namespace {

const std::vector<Shared<engine::Asset>>& SamplesOf(const char* kind) {
    return engine::FindAsset<Samples>(std::string("settings/samples/") + kind)->all;
}

// ---- Parts of windows. What waits for a feature to call it is called here.

template <class T, class F> void ForEachPart(const Ref<BaseDialog>& window, F call) {
    for (const Ref<T>& part : window->Object().GetAllInChildren<T>(true)) call(*part);
}

// Where windows come from that aren't simply the layout of their name.
void OpenByReference() {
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
    for (const char* name : {"OfSeven", "Days", "Minutes", "Energy"}) {
        const auto* form = dynamic_cast<ITextFormatter*>(engine::FindAsset<engine::Asset>(std::string("base_ui/samples/") + name));
        window->Object().FindBelow(name)->Get<engine::Text>()->SetText(form->Format({3}));
    }
    for (const Shared<engine::Asset>& style : SamplesOf("TextStyles"))
        style.As<TextStyleBase>()->ApplyStyle(*window->Object().FindBelow("styled")->Get<engine::Text>());
    ForEachPart<UITextFormatter>(window, [](auto& part) { part.SetFormattedText(3, 7); });
    ForEachPart<UIImageGrayscale>(window, [](auto& part) { part.EnableGrayscale(true); });
    ForEachPart<UIViewToBlackWhite>(window, [](auto& part) { part.SwitchToBlackWhite(); });
    ForEachPart<UIImageWithAnchor>(window, [](auto& part) { part.SetSprite(engine::FindAsset<engine::Sprite>("base_ui/star")); });
    ForEachPart<CutOutImage>(window, [](auto& part) { part.SetTargetRect({-20, -20, 40, 40}); });
    ForEachPart<UIProgressBar>(window, [](auto& part) { part.SetData(7, 5, 0, true); });
    ForEachPart<UICanvasGroupAlpha>(window, [](auto& part) { part.SetActive(false), part.SetActive(true); });
    ForEachPart<UIElementBaseAnimation>(window, [](auto& part) { part.HideElement(UIAnimationMode::Immediate), part.ShowElement(UIAnimationMode::Default); });
    ForEachPart<ControlledLayout::UIControlledLayout>(window, [](auto& part) { part.GetChilds(), part.CalculateLayout(); });
    ForEachPart<SceneVariantComponent>(window, [](auto& part) { part.UpdateSceneVariant(); });
    ForEachPart<DialogConfig::DialogConfigElement>(window, [](auto& part) { part.SetupConfigItems(), part.UpdateConfigItems(); });
    ForEachPart<Dialog::Reskins::SpecialEventsReskiner>(window, [](auto& part) { part.UpdateChecker(M3TournamentType::_bonusTime); });
    const auto piece = engine::FindAsset<UIPresets::PresetSO>("base_ui/samples/Preset");
    ForEachPart<UIPresets::PresetComponent>(window, [&](auto& part) { part.LoadPreset(*piece); });
}

// ---- Things that one gets

void ShowSmallGains() {
    const Ref<BaseDialog> window = Windows()->GetWindow("SmallGainsDialog");
    const auto flyOff = [window](PopupCallbackParameters) { ForEachPart<UIBaseProduct>(window, [](auto& view) { view.Fly(); }); };
    window->Open(PopupCallback(flyOff));
    ForEachPart<UIBaseProduct>(window, [](auto& view) { view.SetOrigin(Products::Of(RewardType::Coins, 3)); });
    ForEachPart<UIImageStateProduct>(window, [](auto& view) { view.SetActiveSprite(true); });
    ForEachPart<UiReward>(window, [](auto& view) { view.SetReward(BaseReward::CreateRewardByType(RewardType::Coins, 3)); });
    ForEachPart<UIRouletteReward>(window, [](auto& strip) {
        strip.SetData(engine::FindAsset<Products::ProductsPack>("settings/Gifts/DayGift"));
        strip.PlayRewardAnimation(*RewardAnimController::Instance(), {});
    });
    ForEachPart<UISpecialOfferReward>(window, [](auto& view) { view.SetAmount(3); });
}

void GiveOfEachPack() {
    using namespace Products;
    std::vector<Product> all;
    const auto take = [&](const std::vector<Product>& products) { all.insert(all.end(), products.begin(), products.end()); };
    for (const Shared<engine::Asset>& sample : SamplesOf("Packs")) {
        if (const auto pack = sample.As<BaseProductsPack>()) take(pack->GetBaseProducts());
        if (const auto storage = sample.As<ProductsPackStorage>()) take(storage->packs.at(0)->GetBaseProducts());
        if (const auto priced = sample.As<NestedProductsPackWithPrice>()) take(priced->ChildPacks().at(0)->products);
        if (const auto drawn = sample.As<NestedProductsPackWithWeight>()) take((*drawn->WeightedPacks().GetRandomWeightedItem())->products);
        if (const auto sources = sample.As<SourceContainer>()) take({{1, sources->GetProductSource(RewardType::Coins)}});
        if (const auto sources = sample.As<ProductSourceGetter>()) take({{1, sources->GetProductSource(RewardType::Coins)}});
        std::vector<int> indexes;
        if (const auto some = sample.As<NestedWeightedProductsPack>()) take(some->GetWeightedProducts(indexes));
        if (const auto made = sample.As<ConstructedProductPack>()) take(made->RandomWeightedPack());
    }
    Gifts::Give(all, RewardSource{"Testers"}, {});
}

// As older windows show them, one after another.
void OpenOlderLetters() {
    for (const char* window : {"UIMultiRewardPopup", "UIDayCompletedRewardPopup", "UIChapterCompletedRewardPopup", "UIBoosterRewardPopup"})
        Windows()->GetWindow(window)->OpenInQueue({}, {Game()->MailSystem()->GetMailById("MissingFor3Days")});
}

// ---- The story

void AskEveryCondition() {
    std::string answers;
    const auto tell = [&](auto& node, bool holds) {
        answers += "\n" + std::string(Classes::Of(node)->ShortName()) + (holds ? ": yes" : ": no");
    };
    for (const Shared<engine::Asset>& sample : SamplesOf("Conditions"))
        if (const auto node = sample.As<ConditionNode>()) tell(*node, node->Ask());
    for (const Shared<ScBase>& item : engine::FindAsset<StageNode>("settings/samples/StageConditions")->stages.at(0).actions)
        if (const auto node = item.As<ScConditionBase>()) node->Update(), tell(*node, node->GetState());
    Log::Info("Conditions" + answers);
}

void PlayEveryAction() {
    Game()->SpecialEvents()->RunNow("Exam", 3600); // one of the actions opens it
    ActionManager::Instance()->TryPlayCutscene("EveryAction");
}

} // namespace

void AddSamples() {
    Classes::Add<Samples>("Samples");
    Asleep::Add("Small parts that no window has", ShowSmallParts);
    Asleep::Add("Things in frames that no window has", ShowSmallGains);
    Asleep::Add("A present out of each kind of pack", GiveOfEachPack);
    Asleep::Add("Letters in older windows", OpenOlderLetters);
    Asleep::Add("Every condition: see the log", AskEveryCondition);
    Asleep::Add("Actions that no scene has", PlayEveryAction);
}
