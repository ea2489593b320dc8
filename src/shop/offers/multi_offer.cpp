/*
 * Keeps one chosen offer with its packs, remembers it in the save and shows it as an icon and a
 * window. Update drives it all: it recalls the saved choice, or forgets it and chooses anew, then
 * sees to the icon. CanShow calls it before answering, and an icon calls it when its time is up.
 * An empty saved offerId means that nothing is chosen. Icon and window hold the offer and their
 * own list of packs, so they don't depend on what the controller forgets later.
 */
#include "shop/offers/multi_offer.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/rewards/rewards_list.h"
#include "engine/ui/text.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/storage_controller.h"
#include "shop/offers/offer_manager.h"
#include "ui/animation/element_animation.h"
#include "ui/windows/ui_main_controller.h"

void MultiOfferSettings::Describe(ClassInfo<MultiOfferSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, offerName, placements, predefinedTriggers, condition, anchor, iconPriority);
}

IAPMultiOfferHistory& MultiOfferController::Saved() { return *Save()->SavesData()->offersBlock->multiOffer; }

Ref<MultiOfferSettings> MultiOfferController::Settings() const {
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<MultiOfferSettings>("settings", "MultiOfferSettings");
}

// At most one new choice a call.
void MultiOfferController::Update() {
    if (!HasSave() || !Offers()) return;
    const Ref<MultiOfferSettings> settings = Settings();
    // Once the condition fails, the saved choice is dropped too, so a later Update starts with a
    // new one.
    if (!settings || !IsMet(settings->condition)) return Forget();
    // Forget empties offerId, which lets the next line choose again within the same call.
    if (!Saved().offerId.empty() && !Recall()) Forget();
    if (!Saved().offerId.empty() || Choose()) ShowNotification();
}

// Rebuilds offer and packs from the save. It fails if the offer is gone, expired or of another
// version, or if a single pack is no longer found. The list may then hold nulls, which is why
// Update calls Forget after a failure.
bool MultiOfferController::Recall() {
    offer = Offers()->GetOfferById(Saved().offerId);
    packs.clear();
    if (!offer || offer->IsExpired() || offer->Version() != Saved().version || !Saved().packIds) return false;
    for (const std::string& id : *Saved().packIds) packs.push_back(offer->GetOfferPackByName(id));
    return std::ranges::all_of(packs, [](const auto& pack) { return bool(pack); });
}

bool MultiOfferController::Choose() {
    offer = Offers()->GetOfferByName(Settings()->offerName);
    packs = offer ? offer->GetActivePacks() : OfferPacks();
    // The loop below reads each product's history key, so packs without a product must go first.
    std::erase_if(packs, [](const auto& pack) { return !pack->GetIapProduct(); });
    // Leaves the save untouched, yet offer may already be set. That is why CanShow looks at
    // offerId as well.
    if (packs.empty()) return false;
    Saved().offerId = offer->Id();
    Saved().version = offer->Version();
    Saved().packIds = MakeShared<std::vector<std::string>>();
    for (const Shared<IOfferPack>& pack : packs) {
        const std::string key = pack->GetIapProduct()->HistoryKey();
        // Recall passes these keys to GetOfferPackByName, so they have to be history keys.
        Saved().packIds->push_back(key);
        Save()->IAPHistory()->AddOfferView(key, 0);
        OffersAnalytics::TrackPromoAvailable(key);
    }
    return true;
}

void MultiOfferController::Forget() {
    // The icon goes by the saved offerId, so it must be hidden before the next line clears that
    // id.
    if (iconController && iconController->HasIcon(Saved().offerId)) HideOfferIcon(*iconController, Saved().offerId);
    Saved() = {};
    offer = nullptr;
    packs.clear();
}

void MultiOfferController::ShowNotification() {
    const Ref<MultiOfferSettings> settings = Settings();
    const SceneObject* mould = offer->GetAssets() ? offer->GetAssets()->GetNotificationElementPrefab() : nullptr;
    // Update comes here again and again, so an icon that already stands is left as it is.
    if (!mould || !iconController || iconController->HasIcon(offer->Id())) return;
    ShowOfferIcon(*iconController, MakeShared<IconData<MultiOfferIconData>>(
                                       mould, MultiOfferIconData{offer, packs, settings->iconPriority}, offer->Id(),
                                       settings->anchor, settings->placements));
}

bool MultiOfferController::CanShow(const std::string& trigger) {
    // Brings the choice up to date first; otherwise an expired offer could still be announced.
    Update();
    if (!HasSave() || !offer || Saved().offerId.empty()) return false;
    return std::ranges::count(Settings()->predefinedTriggers, trigger) ||
           std::ranges::count(offer->GetPlacements(), trigger);
}

// Common to the controller and the icon. Without an offer, its assets or the window, nothing
// opens.
static void OpenCrates(const Shared<IOffer>& offer, const OfferPacks& packs, const std::string& trigger) {
    const Ref<IOfferAssets> assets = offer ? offer->GetAssets() : nullptr;
    const auto window = assets ? Windows()->GetWindow<MultiOfferDialog>(assets->GetWindowName()) : nullptr;
    if (window)
        window->OpenInQueue({}, {MakeShared<MultiOfferDialog::Data>(MultiOfferDialog::Data{offer, packs, trigger})});
}

void MultiOfferController::ShowOffer(const std::string& trigger) { OpenCrates(offer, packs, trigger); }

// ---- The window

void MultiOfferDialog::Describe(ClassInfo<MultiOfferDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, timer, packsRoot, buddyAnimation);
}

void MultiOfferDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    data = param.SharedObject<Data>(0);
    while (packsRoot->ChildCount()) packsRoot->Child(0).DestroyNow();
    // The same dialog can open again, so the last number is forgotten and the first frame writes
    // the time anew.
    shownSeconds = -1;
    if (!data) return;
    HideHUD();
    const Ref<IOfferAssets> assets = data->offer->GetAssets();
    for (const Shared<IOfferPack>& pack : data->offerPacks) {
        // The skin id picks the row's template; a pack without one is left out of the window.
        const SceneObject* mould = assets ? assets->GetUiElementPrefab(pack->GetSkinId()) : nullptr;
        const auto row = mould ? Clone(*mould, packsRoot.Get())->Get<UiPackElement>() : nullptr;
        if (!row) continue;
        row->SetPack(pack);
        row->CalculateLayout();
    }
    if (buddyAnimation) buddyAnimation->ShowElement(UIAnimationMode::Default);
    // Store-wide state, set at each opening so that it names the trigger of this window and not of
    // an earlier one.
    IapController::Instance()->SourceParams = {"default", "VX_GameUI", {}, data->trigger, false};
}

void MultiOfferDialog::OnFrame() {
    if (!data || !data->offer->IsTimedOffer()) return;
    // Clamping also keeps the time apart from the -1 that stands for "nothing shown yet". A raw -1
    // would look unchanged and the window would stay open; as 0 it closes on the first frame.
    const int left = std::max(data->offer->GetSecondsLeft(), 0);
    if (std::exchange(shownSeconds, left) == left) return;
    if (timer) timer->SetText(DateTimeUtils::GetFormattedString(left));
    // Reached only when the number changes, so Close is called once on the step from 1 to 0 and
    // not at every frame.
    if (left == 0 && IsOpened()) Close();
}

void MultiOfferDialog::Close() {
    BaseDialog::Close();
    if (buddyAnimation) buddyAnimation->HideElement(UIAnimationMode::Default);
}

// ---- Its icon and its rows

void MultiOfferIcon::Describe(ClassInfo<MultiOfferIcon>& c) {
    c.Base<Component>();
    FIELDS(c, saleTextSetter, timeText);
    METHODS(c, OnButtonClick);
}

void MultiOfferIcon::Initialize(const MultiOfferIconData& value) {
    Icon::Initialize(value);
    shownSeconds = -1;
    int best = 0;
    // The label shows the highest percentage: packs with 20, 45 and 30 give 45. It never falls
    // below 0.
    for (const Shared<IOfferPack>& pack : value.packs) best = std::max(best, pack->GetPercent());
    saleTextSetter.SetText({best});
}

void MultiOfferIcon::OnFrame() {
    if (!data.offer || !data.offer->IsTimedOffer()) return;
    const int left = std::max(data.offer->GetSecondsLeft(), 0);
    if (std::exchange(shownSeconds, left) == left) return;
    // shownSeconds is already 0 here, so Update is called once and not at each frame. It may
    // remove this icon, hence the return.
    if (left == 0) return Game()->MultiOfferController()->Update();
    if (timeText) timeText->SetText(DateTimeUtils::GetFormattedString(left));
}

void MultiOfferIcon::OnButtonClick() { OpenCrates(data.offer, data.packs, {}); }

void UIMultiOfferPackItem::Describe(ClassInfo<UIMultiOfferPackItem>& c) {
    c.Base<UiPackElement>();
    FIELDS(c, mainRewardRoot, additionalRewardRoot);
}

void UIMultiOfferPackItem::SpawnRewardElements(const RewardsList& rewardsList) {
    // The first reward goes to the main root and the others to the additional one: three rewards
    // make one and two. A root that isn't set is skipped.
    for (size_t i = 0; i < rewardsList.Rewards.size(); ++i)
        if (const Ref<SceneObject>& root = i == 0 ? mainRewardRoot : additionalRewardRoot)
            UIRewardProduct::Make(root.Get())->SetRewardByData(rewardsList.Rewards[i]);
    // With a single reward the additional part would stand empty, so it is hidden.
    if (additionalRewardRoot) additionalRewardRoot->SetActive(rewardsList.Rewards.size() > 1);
}
