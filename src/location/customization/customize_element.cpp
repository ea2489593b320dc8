/*
 * Draws one look in the row, the hint with its name and price, and the panel about a build that is
 * already running. The dialog gives an element its option through SetBuildingSkin and then sets
 * the checkmark, selection and price tag separately; for a mere preview it passes just a picture
 * and a price. The element for looks with a source adds a lock and a hint of its own. The name
 * hint follows the element it was last shown for, frame by frame.
 */
#include "location/customization/customize_element.h"

#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "location/buildings/building.h"
#include "location/construction/timer_element.h"
#include "story/conditions/chest_unlocker_node.h"

// "5 min"
static std::string RoundTime(int seconds) {
    // Rounds up to whole minutes, and whole hours are shown as hours: 61 seconds give 2 minutes,
    // 3541 give 60 and so 1 hour, while 90 minutes stay 90 minutes.
    const int minutes = (seconds + 59) / 60;
    const bool isHours = minutes % 60 == 0;
    return engine::Format(Language::Get(isHours ? "TimerFormat.HoursOnly" : "TimerFormat.MinutesOnly", "Common"),
                          isHours ? minutes / 60 : minutes);
}

void UICustomizeElement::Describe(ClassInfo<UICustomizeElement>& c) {
    c.Base<Component>();
    FIELDS(c, button, mainSprite, BGSelected, currentCheckmarkElement, hintPriceElement, purchaisePriceElement);
    FIELDS(c, freePriceElement, rewardElement, buildTimeElement, priceTextElement, rewardTextElement);
    FIELDS(c, buildTimeTextElement);
}

Ref<engine::Sprite> UICustomizeElement::PictureOf(const BuildingSkinOption& option) {
    return engine::AssetStore::Get<engine::Sprite>("gardenscene", option.uiSprite);
}

std::string UICustomizeElement::TitleOf(const std::string& building, const std::string& skin) {
    return Language::Get(building + "." + skin, "Buildings");
}

// Makes an element fit for another look. Without clearing the clicks, a reused one would still
// select its former look, and a running tween would go on scaling it.
void UICustomizeElement::Reset() {
    engine::Tween::Kill(&Object());
    buildingSkinOption = nullptr;
    mainSprite->SetSprite(nullptr);
    BGSelected->SetActive(false);
    button->onClick.Clear();
}

void UICustomizeElement::SetBuildingSkin(const Shared<BuildingSkinOption>& option, bool isFree, bool isLocked) {
    // Set before UpdateSkinOptionData, which reads it to decide whether reward and build time are
    // shown.
    freeCustomization = isFree;
    locked = isLocked;
    mainSprite->SetSprite(PictureOf(*option));
    Object().SetActive(!locked);
    UpdateSkinOptionData(option);
}

// Reward and time appear only for a look that still has to be paid for and built, and only above
// zero. The texts are filled in even where their parts are hidden.
void UICustomizeElement::UpdateSkinOptionData(const Shared<BuildingSkinOption>& option) {
    buildingSkinOption = option;
    const bool isToBeBuilt = !option->purchased && !freeCustomization;
    rewardElement->SetActive(isToBeBuilt && option->starsReward > 0);
    buildTimeElement->SetActive(isToBeBuilt && option->buildTime > 0);
    priceTextElement->SetText(engine::AmountText(option->price));
    rewardTextElement->SetText("+" + engine::AmountText(option->starsReward));
    buildTimeTextElement->SetText(RoundTime(option->buildTime));
}

// No option is set here, so a later UpdateSelectedPriceView returns without touching these parts.
// A missing price hides the tag; a price of 0 would still show it.
void UICustomizeElement::SetPreviewPurchase(const Ref<engine::Sprite>& picture, std::optional<int> price) {
    mainSprite->SetSprite(picture);
    for (const auto& part : {BGSelected, currentCheckmarkElement, freePriceElement, rewardElement, buildTimeElement})
        part->SetActive(false);
    purchaisePriceElement->SetActive(price.has_value());
    priceTextElement->SetText(engine::AmountText(price.value_or(0)));
}

void UICustomizeElement::UpdateSelectedPriceView(bool isEnabled) {
    if (!buildingSkinOption) return;
    // At most one of the two tags shows, and neither on an owned or unselected look. A price of 0
    // gets the free tag outside free mode, too.
    const bool isOpen = isEnabled && !buildingSkinOption->purchased;
    const bool isFree = freeCustomization || buildingSkinOption->price == 0;
    freePriceElement->SetActive(isOpen && isFree);
    purchaisePriceElement->SetActive(isOpen && !isFree);
    if (hintPriceElement) hintPriceElement->SetActive(isOpen);
}

void UICustomizeElement::SetSelectedView(bool selected) {
    BGSelected->SetActive(selected);
    // The scale adds to that of the whole row: in a row at 0.9, the selected look ends at 0.9 *
    // 1.08 = 0.972.
    engine::Tween::Scale(&Object(), selected ? 1.08f : 1, 0.18f).Ease(engine::Ease::OutBack);
}

void UICustomizeElement::OnEventConditionButtonClicked(const ChestUnlockerNode& chestCondition) const {
    chestCondition.ShowHint(mainSprite->GetSprite());
}

void UICustomizeElement::SetCurrentView(bool current) { currentCheckmarkElement->SetActive(current); }
// The dialog lets paid coins fly to the price tag.
Vector3 UICustomizeElement::FlyPosition() const { return purchaisePriceElement->Position(); }

// ---- From elsewhere

void UICustomizeElementWithSource::Describe(ClassInfo<UICustomizeElementWithSource>& c) {
    c.Base<UICustomizeElement>();
    FIELDS(c, hintElement, lockObject);
}

void UICustomizeElementWithSource::SetBuildingSkin(const Shared<BuildingSkinOption>& option, bool isFree,
                                                   bool isLocked) {
    UICustomizeElement::SetBuildingSkin(option, isFree, isLocked);
    // The lock depends on ownership alone, not on isLocked, which hides the whole element in the
    // base class.
    lockObject->SetActive(!option->purchased);
}

void UICustomizeElementWithSource::UpdateSelectedPriceView(bool isEnabled) {
    UICustomizeElement::UpdateSelectedPriceView(isEnabled);
    hintElement->SetActive(isEnabled);
}

// Called instead of a selection while the look isn't owned. The price hint, where there is one,
// follows the state just set, so both open and close together.
void UICustomizeElementWithSource::ElementClick() {
    hintElement->SetActive(!hintElement->IsActiveSelf());
    if (hintPriceElement) hintPriceElement->SetActive(hintElement->IsActiveSelf());
}

// ---- Its name

void UICustomizeBuildingHint::Describe(ClassInfo<UICustomizeBuildingHint>& c) {
    c.Base<Component>();
    FIELDS(c, titleTextElement, priceTextElement, goAlreadyPurchased, goPrice);
}

void UICustomizeBuildingHint::ShowHint(const Ref<UICustomizeElement>& element, bool freeCustomization) {
    // Free looks get no hint: it stays as OpenEmpty left it, and `over` keeps its value.
    if (freeCustomization) return;
    over = element;
    const BuildingSkinOption& option = *element->SkinOption();
    Object().SetActive(true);
    titleTextElement->SetText(UICustomizeElement::TitleOf(option.buildingId, option.name));
    if (goAlreadyPurchased) goAlreadyPurchased->SetActive(option.purchased);
    // A look that is neither owned nor for sale shows neither the owned mark nor a price.
    if (goPrice) goPrice->SetActive(!option.purchased && !option.notPurchasable);
    if (priceTextElement)
        priceTextElement->SetText(engine::Format(Language::Get("Custmoization.PriceFmt", "Common"), option.price));
}

void UICustomizeBuildingHint::OnLateFrame() {
    if (!over) return;
    // It stays on an upright screen, too, where the outer looks lie at the edges.
    const Rect screen = engine::RectTransform::Of(&engine::Canvas::RootOf(Object())->Object())->WorldRect();
    const float half = engine::RectTransform::Of(&Object())->WorldRect().width / 2;
    Vector3 place = Object().Position();
    // Keeps the whole hint on the screen: on one from 0 to 10, a hint 4 wide over a look at 9.5
    // stops at 8. The hint mustn't be wider than the screen, since std::clamp needs its lower
    // bound not to exceed the upper.
    const float way = std::clamp(over->Object().Position().x, screen.x + half, screen.Right() - half) - place.x;
    // Covers part of the way per frame, 0.3 of it at 60 frames a second. The cap of 1 makes a
    // frame longer than 1/18 second land on the goal instead of beyond it.
    place.x += way * std::min(Clock::Delta() * 18, 1.f);
    // Distances up to 0.1 are left alone, so the hint comes to rest near its goal.
    if (std::abs(way) > 0.1f) Object().SetPosition(place);
}

// ---- Another build

void CustomizationInfoPanelView::Describe(ClassInfo<CustomizationInfoPanelView>& c) {
    c.Base<Component>();
    FIELDS(c, timer, customizationName, customizationImage);
}

void CustomizationInfoPanelView::Init(Action<> timeIsOut, const Ref<engine::Sprite>& icon, int64_t itsEnd,
                                      const std::string& name) {
    // The panel is set up again whenever a choice meets a running build; without clearing, the
    // actions would pile up and all run when the time is out.
    timer->OnTimeIsOut.Clear();
    timer->OnTimeIsOut.Add(std::move(timeIsOut));
    timer->RunTimer(itsEnd);
    customizationImage->SetSprite(icon);
    customizationName->SetText(name);
}
