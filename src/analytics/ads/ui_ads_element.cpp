/*
 * Shows a place's ad as a button over the garden and as a card in the journal. UpdateElement()
 * puts the garden button into one of three states: ready, counting down, or hidden. Tick() runs
 * the countdown and asks the controller to update its ads when it ends. A tap opens the rewarded
 * video dialog, which can call back through its update action to get fresh parameters. The journal
 * card is given its unit by SetOrigin() and starts the ad directly, without that dialog.
 */
#include "analytics/ads/ui_ads_element.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_settings.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/animation/animator.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shop/bank/rewarded_video_dialog.h"
#include "ui/ui_constants.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/ui_main_controller.h"

static constexpr const char *ANIM_NOTIFY = "notify", *ANIM_DEFAULT = "default";

// Null while there is no game, so callers can ask at any time, even as a scene is being left.
static Shared<AdsController> AdsNow() { return GameController::HasInstance() ? Game()->Ads() : nullptr; }

// ---- Over the garden

void UIAdsElement::Describe(ClassInfo<UIAdsElement>& c) {
    c.Base<Component>();
    FIELDS(c, _location, _localizationKey, _textElement, _coinsAmountTextSetter, _updater, _button, _image);
    FIELDS(c, _activeSprite, _disabledSprite, _notificationAnim);
    METHODS(c, OnAdsButtonClick);
}

void UIAdsElement::OnStarted() {
    if (!SceneLoader::HasInstance()) return;
    SceneLoader::Instance()->OnSceneChanged.Add(this, [this](const std::string&, const std::string& current) {
        if (current != GameConstants::GARDEN_SCENE) return;
        // Forgotten on each return to the garden, so that an ad that is ready there is tracked
        // again.
        tracked = false;
        UpdateElement();
    });
}

void UIAdsElement::OnEnabled() {
    // Without a window there is nothing to listen to yet. OnAdsButtonClick() calls this again once
    // it has one.
    if (const auto dialog = Dialog())
        dialog->updateUiRewardVideoDialogAction.Add(this, &UIAdsElement::UpdateUiAdsElement);
}
void UIAdsElement::OnDisabled() {
    if (const auto dialog = Dialog()) dialog->updateUiRewardVideoDialogAction.RemoveAll(this);
}

// Whoever only looks at it doesn't make the window.
Ref<RewardedVideoDialog> UIAdsElement::Dialog() const {
    const bool exists = UIMainController::HasInstance() && Windows()->HasWindow(UIConstants::DIALOG_REWARDED_VIDEO);
    return exists ? Windows()->GetWindow<RewardedVideoDialog>(UIConstants::DIALOG_REWARDED_VIDEO) : nullptr;
}

void UIAdsElement::SetVisible(bool value) {
    // Set before UpdateElement(), which does nothing while the flag is false.
    _isVisible = value;
    if (value)
        UpdateElement();
    else
        Object().SetActive(false);
}

void UIAdsElement::Hide() {
    // _isVisible stays as it is, unlike in SetVisible(false), so a later UpdateElement() can bring
    // the button back.
    _isAvailable = tracked = false;
    Object().SetActive(false);
}

void UIAdsElement::UpdateElement() {
    if (!_isVisible) return;
    // Stops a countdown left from the last state. Only the waiting branch below starts it again.
    if (_updater) _updater->StopUpdater();
    const Shared<AdsController> ads = AdsNow();
    if (!ads) return Hide();
    if (const Ref<IAdUnit> unit = ads->GetAvailableUnit(_location)) {
        _isAvailable = true;
        // Must come before PlayNotifyAnimation(), which does nothing on an inactive object.
        Object().SetActive(true);
        EnableButton();
        PlayNotifyAnimation();
        ShowAmount(*unit);
        // One stretch of availability is tracked once, however often the element is updated.
        // Waiting, hiding or entering the garden begins a new stretch. In HO_SCENE nothing is
        // tracked and the flag stays false, so the garden can still do it.
        if (tracked || SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE) return;
        tracked = true;
        ads->TrackAdAvailable(unit);
        return;
    }
    const Ref<AdsSettings> settings = AdsController::AdsSettings();
    // With the timer turned off in the settings, a place that waits is treated like one without
    // ads and hides.
    const Ref<IAdUnit> waiting = settings && settings->IsTimerEnabled() ? ads->GetWaitingUnit(_location) : nullptr;
    if (!waiting) return Hide();
    _isAvailable = true;
    tracked = false;
    Object().SetActive(true);
    StopNotifyAnimation();
    ShowAmount(*waiting);
    if (_updater) _updater->StartUpdater({this, &UIAdsElement::Tick}, 1);
}

void UIAdsElement::Tick() {
    // The unit is looked up on each tick, because it may have stopped waiting in the meantime.
    // Then the time left counts as 0 and the countdown ends early.
    const Ref<IAdUnit> unit = AdsNow() ? AdsNow()->GetWaitingUnit(_location) : nullptr;
    const int left = unit ? unit->GetTimeLeft() : 0;
    if (left > 0) {
        // Hours appear only from 3600 seconds on: 125 gives 02:05, and 3725 gives 1:02:05.
        const char* form = left < 3600 ? "{1:00}:{2:00}" : "{0:0}:{1:00}:{2:00}";
        return _textElement->SetText(engine::Format(form, left / 3600, left / 60 % 60, left % 60));
    }
    // No check for null is needed, as _updater is what calls Tick().
    _updater->StopUpdater();
    EnableButton();
    PlayNotifyAnimation();
    if (const auto ads = AdsNow()) ads->UpdateAds();
}

void UIAdsElement::ShowAmount(const IAdUnit& unit) {
    if (_coinsAmountTextSetter) _coinsAmountTextSetter->SetText(engine::AmountText(unit.GetRewardAmount()));
}

void UIAdsElement::EnableButton() {
    if (_button) _button->SetInteractable(true);
    // Puts the label back, since the countdown writes into the same text element.
    if (_textElement) _textElement->SetText(Language::Get(_localizationKey, "Common"));
    if (_image && _activeSprite) _image->SetSprite(_activeSprite);
}
void UIAdsElement::DisableButton() {
    if (_button) _button->SetInteractable(false);
    if (_image && _disabledSprite) _image->SetSprite(_disabledSprite);
}

void UIAdsElement::PlayNotifyAnimation() {
    if (_notificationAnim && Object().IsActive()) _notificationAnim->Play(ANIM_NOTIFY);
}
void UIAdsElement::StopNotifyAnimation() {
    if (_notificationAnim) _notificationAnim->Play(ANIM_DEFAULT);
}

bool UIAdsElement::IsAdAvailable() const { return AdsNow() && AdsNow()->IsAdAvailable(_location); }

void UIAdsElement::OnAdsButtonClick() {
    // The button can be tapped during the countdown too. No unit is available then, and the tap
    // does nothing.
    const Ref<IAdUnit> unit = IsAdAvailable() ? AdsNow()->GetAvailableUnit(_location) : nullptr;
    if (!unit) return;
    // Fetched before OnEnabled(), which can subscribe only if the window exists, and this call may
    // be what makes it.
    const Ref<BaseDialog> dialog = Windows()->GetWindow(UIConstants::DIALOG_REWARDED_VIDEO);
    OnEnabled(); // this button may just have been made, and know no ad yet
    dialog->OpenInQueue({}, {RewardedVideoDialog::Data{unit, _location, {"", NameOf(_location)}, true, true}});
}

void UIAdsElement::UpdateUiAdsElement() {
    // The button is brought up to date first, then the window gets the same place's data.
    UpdateElement();
    const Shared<AdsController> ads = AdsNow();
    Ref<IAdUnit> unit = ads->GetAvailableUnit(_location);
    const bool isReady = bool(unit);
    // A waiting unit is passed on with isReady false, so the window can tell it from one that can
    // be played. If nothing waits either, the unit is null.
    if (!unit) unit = ads->GetWaitingUnit(_location);
    Dialog()->SetParams({unit, _location, {"", NameOf(_location)}, isReady, true});
}

// ---- In the journal

void UIJournalAdsElement::Describe(ClassInfo<UIJournalAdsElement>& c) {
    c.Base<Component>();
    FIELDS(c, root, rewardRoot, titleText, descriptionText);
    METHODS(c, OnPlayButtonClick);
}

void UIJournalAdsElement::SetOrigin(Data value) {
    origin = std::move(value);
    UpdateText();
    UpdateReward();
}

void UIJournalAdsElement::UpdateText() {
    const Ref<IAdUnit>& unit = origin.adUnit;
    if (titleText) titleText->SetText(Language::Get(unit->GetProductTitle(), "Common"));
    // The amount fills {0} in the translated description, so a text without that mark shows no
    // number.
    if (descriptionText)
        descriptionText->SetText(
            engine::Format(Language::Get(unit->GetProductDescription(), "Common"), unit->GetRewardAmount()));
}

// Children have to go at once, not at the end of the frame: the loop ends only when ChildCount()
// has dropped to 0. This also lets SetOrigin() be called again without piling up views.
void UIJournalAdsElement::UpdateReward() {
    while (rewardRoot->ChildCount()) rewardRoot->Child(0).DestroyNow();
    const auto reward = origin.adUnit ? origin.adUnit->GetReward() : nullptr;
    // Only the first product of the reward gets a view, even if the pack holds several.
    if (reward && !reward->products.empty()) reward->products.front().MakeView(rewardRoot.Get());
}

void UIJournalAdsElement::OnPlayButtonClick() {
    // Called before ShowAd(), so the owner hears of it before the ad is asked for.
    origin.onStartWatchAd();
    Game()->Ads()->ShowAd(origin.adUnit, origin.sourceParameters);
}
