/*
 * Shows the ad of one place with its reward, or a countdown while there is none.
 * RewardedVideoDialog passes its data to UIAdsContainer through SetParams, and the container
 * redraws itself in UpdateUiAdsContainer. When the countdown ends, the container raises its event
 * and the dialog raises its own in turn. Neither redraws by itself then, so a new look needs
 * another call from outside.
 */
#include "shop/bank/rewarded_video_dialog.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/ui_constants.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/ui_main_controller.h"

// ---- What it earns

void UIAdsContainer::Describe(ClassInfo<UIAdsContainer>& c) {
    c.Base<Component>();
    FIELDS(c, watchAdsKey, watchAdsNotReadyKey, getNowNotReadyKey, watchAdsText, _timerText, descriptionText);
    FIELDS(c, playButton, rewardSpawnRoot, adsViewParts, textUpdater);
    METHODS(c, OnPlayButtonClick);
}

void UIAdsContainer::OpenAdsTab(Ref<IAdUnit> unit, AdLocation location, SourceParameters source, bool isReady) {
    _unit = std::move(unit);
    _location = location;
    _sourceParams = std::move(source);
    _isReady = isReady;
    UpdateUiAdsContainer();
}

void UIAdsContainer::UpdateUiAdsContainer() {
    // Stopped first; UpdateTextElement starts it again only if there is a unit to wait for.
    textUpdater->StopUpdater();
    UpdateAdsViewParts(_isReady && _unit && _unit->IsAvailable());
    UpdateTextElement();
    waitUpdateSec = 1;
}

void UIAdsContainer::UpdateAdsViewParts(bool ready) {
    for (const Ref<engine::Image>& part : adsViewParts) part->SetAlpha(ready ? 1 : 0.55f);
    // Taking the reward away is left to UpdateTextElement.
    if (ready) ShowReward(true);
}

// With false it only empties the root and doesn't touch the unit, which may be null then.
void UIAdsContainer::ShowReward(bool shown) {
    while (rewardSpawnRoot->ChildCount()) rewardSpawnRoot->Child(0).DestroyNow();
    const auto pack = shown ? _unit->GetReward() : nullptr;
    if (!pack || pack->products.empty()) return;
    if (const Ref<UIBaseProduct> view = pack->products.front().MakeView(rewardSpawnRoot.Get()))
        view->SetActiveAmountText(false); // the sentence below tells it
}

// Three cases: without a unit only the "not ready" title is left; an available one brings the
// button and the sentence with the amount; any other brings the timer.
void UIAdsContainer::UpdateTextElement() {
    const auto words = [](const std::string& key) { return Language::Get(key, "Common"); };
    const bool available = _unit && _unit->IsAvailable();
    _timerText->Object().SetActive(_unit && !available);
    playButton->SetActive(available);
    descriptionText->Object().SetActive(bool(_unit));
    watchAdsText->SetText(words(available ? watchAdsKey : watchAdsNotReadyKey));
    if (!available) ShowReward(false);
    if (!_unit) return;
    if (available) {
        descriptionText->SetText(engine::Format(words(_unit->GetProductDescription()), _unit->GetRewardAmount()));
    } else {
        descriptionText->SetText(words(getNowNotReadyKey));
        textUpdater->StartUpdater({this, &UIAdsContainer::SetTimerText}, 1, true);
    }
}

void UIAdsContainer::SetTimerText() {
    if (!_unit) return;
    const int left = _unit->GetTimeLeft();
    _timerText->SetText(DateTimeUtils::GetFormattedString(std::max(left, 0)));
    // Raises once per refresh: with 1, 0 and -1 seconds left, the second call brings waitUpdateSec
    // from 1 to 0 and raises, and the third finds 0 and stays silent.
    if (left <= 0 && waitUpdateSec > 0 && --waitUpdateSec == 0) updateUiAdsContainerAction.Raise();
}

void UIAdsContainer::OnPlayButtonClick() {
    if (Windows()->HasWindow(UIConstants::DIALOG_JOURNAL)) Windows()->GetWindow(UIConstants::DIALOG_JOURNAL)->Close();
    Game()->Ads()->ShowAd(_unit, _sourceParams);
}

// ---- The window

void RewardedVideoDialog::Describe(ClassInfo<RewardedVideoDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, adsContainer);
    METHODS(c, OnYesButtonClick);
}

void RewardedVideoDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    if (const Data* given = param.Get<Data>(0)) data = *given;
    if (data.hideHUD) HideHUD();
    SetParams(data);
    // Close takes this off again; otherwise each opening would add one more, and the opener would
    // hear of the same end several times.
    adsContainer->updateUiAdsContainerAction.Add(this, [this] { updateUiRewardVideoDialogAction.Raise(); });
}

void RewardedVideoDialog::SetParams(const Data& value) {
    data = value;
    adsContainer->OpenAdsTab(data.adUnit, data.adLocation, data.sourceParameters, data.isAdReady);
}

void RewardedVideoDialog::OnYesButtonClick() {
    if (!IsOpened()) return;
    // Worked out before Close, but the ad is shown only after it.
    const bool plays = data.isAdReady && data.adUnit && data.adUnit->IsAvailable();
    Close();
    if (plays) Game()->Ads()->ShowAd(data.adUnit, data.sourceParameters);
}

void RewardedVideoDialog::Close() {
    adsContainer->updateUiAdsContainerAction.RemoveAll(this);
    BaseDialog::Close();
}
