/*
 * Shows the player's stocks on the HUD and elsewhere: energy, keys and stars, event currencies and
 * coins, and also a button between two locations. The energy element does the most: UpdateView
 * reads the lives and chooses between a count with a recovery countdown and an endless mode. Both
 * modes share a text field, the slider and the updater, so each refresh stops or replaces what the
 * other mode had running.
 */
#include "ui/hud/counters.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "events/special_events/hud/special_event_hud_elements.h"
#include "events/special_events/parts/currency_parts.h"
#include "events/special_events/parts/reward_parts.h"
#include "events/special_events/special_events_controller.h"
#include "location/story_state.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using engine::Format;

void UIHUDElement::Describe(ClassInfo<UIHUDElement>& c) {
    c.Base<Component>();
    FIELDS(c, button, fueRect);
    METHODS(c, ButtonClick);
}

void UIHUDElement::SetButtonState(bool enabled) {
    if (button) button->SetEnabled(enabled);
}

// ---- Energy

void UIEnergyElement::Describe(ClassInfo<UIEnergyElement>& c) {
    c.Base<UIHUDElement>();
    FIELDS(c, heartsCountTextElement, heartsTimerTextElement, energySlider, timerUpdater, recoveryTimer,
           recoveryTextKey, heartPlusImg, defaultHeart, alternativeHeart, energyView, energyDefaultSprite,
           energyUnlimSprite);
}

template <class T> static Ref<BaseLives> LivesOf() {
    // Empty while there is no save or no controller, so callers have to test the result.
    if (!HasSave()) return {};
    return LivesController::HasInstance() ? Ref<BaseLives>(LivesController::Instance()->GetLivesFromCollection<T>())
                                          : Ref<BaseLives>();
}

Ref<BaseLives> UIEnergyElement::Lives() const { return LivesOf<StandardLives>(); }
// Needs the controller to exist. UpdateView starts the updater that calls this only after Lives()
// has returned something.
int UIEnergyElement::RecoveryTimeLeft() const {
    return LivesController::Instance()->GetHeartRecoveryTimeLeft<StandardLives>();
}
int UIEnergyElement::InfinityTimeLeft() const {
    return LivesController::Instance()->GetInfinityLivesTimeLeft<StandardLives>();
}

void UIEnergyElement::OnStarted() {
    UpdateLimitValue();
    UpdateView();
}

void UIEnergyElement::UpdateLimitValue() {
    if (const auto lives = Lives()) cachedMaxLimit = lives->MaxLivesLimit();
}

void UIEnergyElement::UpdateView() {
    const Ref<BaseLives> lives = Lives();
    if (!lives) return;
    const bool endless = lives->IsInfiniteLivesActive();
    energyView->SetSprite(endless && energyUnlimSprite ? energyUnlimSprite : energyDefaultSprite);
    if (endless) return ShowEndless();

    // The limit has to be fresh before ShowCount divides by it, and the filling has to stop, or it
    // would go on pushing the slider up from the new value.
    UpdateLimitValue();
    filling.Stop();
    ShowCount(lives->LivesAmount());
    const bool full = lives->IsLivesLimitReached();
    // At the limit there is nothing to wait for, so the timer and its text go and the updater
    // rests.
    recoveryTimer->SetActive(!full);
    heartsTimerTextElement->Object().SetActive(!full);
    if (full)
        timerUpdater->StopUpdater();
    else
        timerUpdater->StartUpdater({this, &UIEnergyElement::UpdateRecoveryTime}, 1);
}

void UIEnergyElement::ShowPlus(bool offersMore) {
    const Ref<BaseLives> lives = Lives();
    // The plus needs all of it: a caller that offers more, an enabled button, and lives that are
    // known and not endless.
    heartPlusImg->SetActive(offersMore && IsButtonEnabled() && lives && !lives->IsInfiniteLivesActive());
}

// Shows a number given by the caller, whatever the lives hold at the moment. The countdown stands
// still until the other UpdateView starts it again.
void UIEnergyElement::UpdateView(int newValue) {
    timerUpdater->StopUpdater();
    // Compared with the limit as it was before the refresh below: with 5 cached, 6 hides the
    // recovery timer and 5 leaves it as it is.
    if (cachedMaxLimit < newValue) recoveryTimer->SetActive(false);
    UpdateLimitValue();
    // While lives are endless the count field shows the time left, so the number is kept out of
    // it.
    if (const auto lives = Lives(); !lives || !lives->IsInfiniteLivesActive()) ShowCount(newValue);
}

void UIEnergyElement::ShowEndless() {
    // UpdateView may come again while the slider still fills; a second routine would double its
    // speed.
    if (!filling.IsRunning()) filling = StartRoutine(FillSlider(2));
    timerUpdater->StartUpdater({this, &UIEnergyElement::UpdateEndlessTime}, 1, true);
    recoveryTimer->SetActive(false);
}

// With 3 of 5 the text is "3/5" and the slider stands at 0.6. A negative count or a limit of 0
// leaves the slider alone, which also avoids a division by 0.
void UIEnergyElement::ShowCount(int lives) {
    heartsCountTextElement->SetText(Format("{0}/{1}", lives, cachedMaxLimit));
    // Even the last bit of an empty bar stays visible.
    if (lives >= 0 && cachedMaxLimit > 0)
        energySlider->SetValue(lives == 0 ? 0.01f : float(lives) / float(cachedMaxLimit));
}

Routine UIEnergyElement::FillSlider(float seconds) {
    constexpr float Step = 0.05f;
    while (energySlider->Value() < 1) {
        // For 2 seconds this adds 0.025 every 0.05 seconds, so an empty bar fills in about 40
        // steps and a half full one in half the time.
        energySlider->SetValue(energySlider->Value() + Step / seconds);
        co_await Seconds(Step);
    }
}

void UIEnergyElement::UpdateRecoveryTime() {
    // A time that has already run out shows as 00:00; 125 seconds become "02:05".
    const int left = std::max(0, RecoveryTimeLeft());
    const std::string time = Format("{0:00}:{1:00}", left / 60 % 60, left % 60);
    heartsTimerTextElement->SetText(recoveryTextKey.empty() ? time
                                                            : Format(Language::Get(recoveryTextKey, SHEET_NAME), time));
}

void UIEnergyElement::UpdateEndlessTime() {
    const int left = InfinityTimeLeft(), hours = left / 3600; // of more than a day too
    // 754 seconds give "12:34", and 93784 give "26:03:04".
    heartsCountTextElement->SetText(hours < 1 ? Format("{0:00}:{1:00}", left / 60, left % 60)
                                              : Format("{0}:{1:00}:{2:00}", hours, left / 60 % 60, left % 60));
}

Ref<BaseLives> UIPinkEnergyElement::Lives() const { return LivesOf<PinkLives>(); }
int UIPinkEnergyElement::RecoveryTimeLeft() const {
    return LivesController::Instance()->GetHeartRecoveryTimeLeft<PinkLives>();
}
int UIPinkEnergyElement::InfinityTimeLeft() const {
    return LivesController::Instance()->GetInfinityLivesTimeLeft<PinkLives>();
}

void UIPinkEnergyElement::UpdateView() {
    // The base refresh runs first; only an element that has an alternative heart swaps the
    // pictures.
    UIEnergyElement::UpdateView();
    if (!alternativeHeart) return;
    alternativeHeart->SetActive(true);
    defaultHeart->SetActive(false);
}

// ---- Keys and stars

void UIKeysElement::Describe(ClassInfo<UIKeysElement>& c) {
    c.Base<UIHUDElement>();
    FIELDS(c, plus);
}

void UIKeysElement::UpdateView() {
    if (plus) plus->SetActive(button && button->IsEnabled());
}

void UIKeysElement::ButtonClick() {
    // Over a window it would lead into a room that begins below that.
    if (LockButtonClick || Windows()->HasOpenedWindows()) return;
    Windows()->GetWindow(NotEnoughWindow())->Open();
}

const char* UIKeysElement::NotEnoughWindow() const {
    return QuestSystem::Instance()->IsAllKeysEarnedFromHO() ? UIConstants::DIALOG_END_OF_CONTENT
                                                            : UIConstants::DIALOG_NOT_ENOUGH_KEYS;
}
const char* UIStarsElement::NotEnoughWindow() const {
    return StoryState::IsTold() ? "StarsAfterwardsDialog" : UIConstants::DIALOG_NOT_ENOUGH_STARS;
}

// ---- Events

std::vector<Ref<UISpecialEventHUDElement>> UIAdditionalHUDElement::GetEventHUDElementsInChildren() const {
    return Object().GetAllInChildren<UISpecialEventHUDElement>();
}

Ref<UISpecialEventHUDElement> UIAdditionalHUDElement::GetEventHUDElementInChildren(std::string_view elementId) const {
    // The first match wins; an unknown id gives an empty Ref.
    for (const auto& element : GetEventHUDElementsInChildren())
        if (element->elementId == elementId) return element;
    return {};
}

void CrossCurrencyUpdater::Describe(ClassInfo<CrossCurrencyUpdater>& c) {
    c.Base<Component>();
    c.Field("currency", &CrossCurrencyUpdater::Currency);
    c.Field("value", &CrossCurrencyUpdater::Value);
    c.Field("thisObject", &CrossCurrencyUpdater::ThisObject);
    METHODS(c, ShowEvent);
}

void CrossCurrencyUpdater::InitCC() {
    ICrossCurrencyManager& currencies = *Game()->CurrencyGetter();
    const bool inUse = currencies.IsAvaliable(Currency);
    // A currency that isn't in use hides the object and leaves its old text untouched.
    ThisObject->SetActive(inUse);
    if (inUse) Value->SetText(engine::AmountText(currencies.GetCurrency(Currency)));
}

void CrossCurrencyUpdater::ShowEvent() {
    const auto& events = Game()->SpecialEvents();
    if (!events) return;
    // The first part with this currency settles it: the search ends there even if no popup opens
    // because its event is unavailable or its rewards are used up. An event without a reward part
    // counts as not used up.
    for (const Ref<CurrencyPart>& part : events->GetParts<CurrencyPart>())
        if (part->currencyType == Currency) {
            const auto rewards = part->EventItem->GetPart<RewardPart>();
            if (part->EventItem->IsAvailable() && !(rewards && rewards->IsUsedUp())) part->EventItem->TryShowPopup();
            return;
        }
}

// ---- Two locations

namespace Palmcrest::UI::HUD::Elements {

void UISceneSwitchButton::Describe(ClassInfo<UISceneSwitchButton>& c) {
    c.Base<Component>();
    METHODS(c, OnSceneSwitchButtonClick);
}

bool UISceneSwitchButton::CanSwitchSceneButtonBeShown() {
    const auto settings = ResourceManager::GetGameSettings();
    const auto& quests = Assets::Scripts::Quests::QuestSystem::Instance();
    // Shown once the quest that the settings name as the limit of the garden is completed; without
    // settings or quests it stays hidden.
    return settings && quests && quests->IsQuestCompleted(settings->maxQuestOnGardenScene);
}

void UISceneSwitchButton::OnSceneSwitchButtonClick() {
    const Ref<SceneLoader> scenes = SceneLoader::Instance();
    // Leads from the garden to the hotel and back; in any other scene a click does nothing.
    if (scenes->CurrentSceneName() == GameConstants::GARDEN_SCENE)
        scenes->LoadSceneWithHideLoadingScreen(std::string(GameConstants::MYSTERY_HOTEL_SCENE));
    else if (scenes->CurrentSceneName() == GameConstants::MYSTERY_HOTEL_SCENE)
        scenes->LoadGardenScene(std::string(GameConstants::GARDEN_SCENE));
}

} // namespace Palmcrest::UI::HUD::Elements

// ---- Numbers elsewhere

void BarsOfEnergyToEnergyAmount::Describe(ClassInfo<BarsOfEnergyToEnergyAmount>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, format);
}

std::string BarsOfEnergyToEnergyAmount::Format(const std::vector<int>& args) const {
    // 2 bars with a limit of 5 give 10; without lives the number is 0. Empty args make at() throw.
    const auto lives = LivesOf<StandardLives>();
    return engine::Format(format, args.at(0) * (lives ? lives->MaxLivesLimit() : 0));
}

void UICoinsBalanceDisplay::Describe(ClassInfo<UICoinsBalanceDisplay>& c) {
    c.Base<Component>();
    FIELDS(c, coinsCountTextObj, coinsViewObj, coinsFullTextObj, coinsText);
}

void UICoinsBalanceDisplay::Show(bool count, bool full) {
    for (const Ref<SceneObject>& part : {coinsCountTextObj, coinsViewObj})
        if (part) part->SetActive(count);
    if (coinsFullTextObj) coinsFullTextObj->SetActive(full);
}

void UICoinsBalanceDisplay::SetCoinsBalance(int value) {
    // Brings the number back in case the full text was shown before.
    Show(true, false);
    coinsText->SetText(engine::AmountText(value));
}

void UICoinsBalanceDisplay::SetCoinsBalance(int value, int maxValue) {
    Show(true, false);
    coinsText->SetText(Format("{0}/{1}", engine::AmountText(value), engine::AmountText(maxValue)));
}

void UITrackElement::Describe(ClassInfo<UITrackElement>& c) {
    c.Base<Component>();
    FIELDS(c, trackBG, track);
}

void UITrackElement::SetTrack(const Ref<engine::Sprite>& trackPicture, const Ref<engine::Sprite>& background) {
    const auto show = [](const Ref<engine::Image>& image, const Ref<engine::Sprite>& picture) {
        // The sprite goes in before the native size is read, so that the size is that of the new
        // picture: 200 by 100 gives 100 by 50.
        image->SetSprite(picture);
        image->Transform().SetSizeDelta(image->NativeSize() / 2);
    };
    show(track, trackPicture);
    if (!trackBG) return;
    show(trackBG, background);
    // Placed relative to the track, 7 units lower, so the background follows wherever the track
    // sits.
    trackBG->Transform().SetAnchoredPosition(track->Transform().AnchoredPosition() - Vector2{0, 7});
}

void UITrackElement::FlipTrack(float x, float y, float z) {
    // A scale of -1 on one axis mirrors the track there; the background takes the same scale so
    // that the two still match.
    track->Object().SetLocalScale({x, y, z});
    if (trackBG) trackBG->Object().SetLocalScale({x, y, z});
}
