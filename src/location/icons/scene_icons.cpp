/*
 * Makes, replaces and removes the icons that hang over characters, plantations and buildings. The
 * containers share one scheme: a string key finds the icon, and its type number picks the template
 * to clone. Once cloned, an icon gets its click action and its target, and then follows that
 * target by itself. Building containers also keep a second map for interior icons, with its own
 * rules for showing them, and a single arrow for presses. Clicks run back through the stored
 * action, or through ChangeState for interiors.
 */
#include "location/icons/scene_icons.h"

#include "core/conditions/condition.h"
#include "engine/ui/control.h"
#include "location/buildings/building.h"
#include "location/buildings/building_interact.h"
#include "location/characters/base_character.h"
#include "story/quests/quest.h"

void UISceneIcon::Describe(ClassInfo<UISceneIcon>& c) {
    c.Base<UIAttachedElement>();
    METHODS(c, OnIconClick);
}

void UIIconsContainer::Describe(ClassInfo<UIIconsContainer>& c) {
    c.Base<Component>();
    FIELDS(c, prefabs);
}

Ref<UISceneIcon> UIIconsContainer::GetIconById(const std::string& key) const {
    const auto found = icons.find(key);
    return found == icons.end() ? nullptr : found->second;
}

void UIIconsContainer::RemoveIcon(const std::string& key) {
    if (const auto icon = GetIconById(key)) icon->Object().Destroy();
    // Erasing a key that isn't there does nothing, so AddIcon can call this without asking first.
    icons.erase(key);
}

Ref<UISceneIcon> UIIconsContainer::AddIcon(const std::string& key, int type, UIAttachedElement::Target target,
                                           Action<> onClick) {
    // For an icon of the same type the new target and action are dropped; to change them, remove
    // the icon first. Another type replaces the old icon.
    if (const auto icon = GetIconById(key); icon && icon->iconType == type) return icon;
    RemoveIcon(key);
    // A negative type turns into a huge index and fails the same test. By now the old icon has
    // gone, so a missing template leaves the key empty.
    if (size_t(type) >= prefabs.size() || !prefabs[size_t(type)]) return {};
    const Ref<UISceneIcon> icon = icons[key] = Clone(*prefabs[size_t(type)], &Object());
    icon->iconType = type;
    icon->onClick = std::move(onClick);
    icon->Object().SetActive(true);
    icon->SetTarget(std::move(target));
    return icon;
}

void UICharacterIconsContainer::AddRewardIcon(const Ref<BaseCharacter>& character) {
    // The state serves as the template's index and also as what the click reports to the
    // character.
    AddIcon(character->characterName, int(EatState::GetReward), {&character->Object(), character->DialogueOffset()},
            {character.Get(), [character] { character->OnBuildingClick(EatState::GetReward); }});
}

// ---- Over buildings

void UIBuildingIconBuildingState::Describe(ClassInfo<UIBuildingIconBuildingState>& c) {
    c.Base<UISceneIcon>();
    FIELDS(c, progressBar, minValue);
}

void UIBuildingIconBuildingState::OnFrame() {
    const Shared<Quest> quest = building ? building->Parent() : nullptr;
    if (!quest || !progressBar || quest->durationTotal <= 0) return;
    // With 30 of 120 left the bar stands at 0.75. At the start it would be 0, so minValue keeps a
    // little of it visible.
    progressBar->SetFillAmount(std::max(1 - float(quest->GetRemainingTime()) / float(quest->durationTotal), minValue));
}

void UIBuildingArrowIcon::Describe(ClassInfo<UIBuildingArrowIcon>& c) {
    c.Base<UIAttachedElement>();
    FIELDS(c, images, stageDuaration);
}

void UIBuildingArrowIcon::AttachToBuildingInteract(const Ref<BuildingInteract>& interact) {
    // A repeated call for the same building lets the filling run on; another building starts it
    // anew.
    if (std::exchange(buildingInteract, interact) == interact) return;
    Object().SetActive(true);
    startTime = Clock::Now();
    SetTarget(interact->ArrowPosition());
    // The pictures would otherwise keep their last state until the next frame.
    OnFrame();
}

void UIBuildingArrowIcon::DetachIcon() {
    // Forgetting the building lets a new press on the same one start again.
    buildingInteract = nullptr;
    Object().SetActive(false);
}

void UIBuildingArrowIcon::OnFrame() {
    // The extra step is the one with nothing lit, and it also keeps the divisor above zero. Three
    // pictures at 0.25 show two after 0.6 seconds, three after 0.75 and none again at 1.
    const size_t lit = size_t((Clock::Now() - startTime) / stageDuaration) % (images.size() + 1);
    for (size_t i = 0; i < images.size(); ++i) images[i]->SetActive(i < lit);
}

void BuildingInteriorIcon::Describe(ClassInfo<BuildingInteriorIcon>& c) {
    c.Base<UIAttachedElement>();
    FIELDS(c, openSprite, closeSprite, icon, button);
    METHODS(c, OnIconClick);
}

void BuildingInteriorIcon::AttachToBuilding(const Ref<BuildingContainer>& container) {
    parentBuilding = container;
    SetTarget(container->iconAttachPoint ? container->iconAttachPoint : &container->Object(), {});
    // Applying the state again gives the icon its sprite and brings the building's view into line
    // with it.
    ChangeState(isOpen);
}

void BuildingInteriorIcon::ChangeState(bool open) {
    isOpen = open;
    icon->SetSprite(open ? openSprite : closeSprite);
    if (parentBuilding) parentBuilding->SwitchInteriorView(open);
}

void BuildingInteriorIcon::UpdateStatus(bool showTutorial) {
    // While canShow is off the icon stays as it is, shown or not; this doesn't hide it.
    if (!canShow) return;
    const bool isThere = parentBuilding && IsMet(parentBuilding->conditionsData);
    SetActive(isThere);
    // Once set, the mark stays, even when the icon goes later.
    wasTutorialShown |= isThere && showTutorial;
}

void BuildingInteriorIcon::SetActive(bool on) {
    // Only the picture and the button change; the object stays active.
    icon->SetAlpha(on);
    button->SetInteractable(on);
}

void UIBuildingIconsContainer::Describe(ClassInfo<UIBuildingIconsContainer>& c) {
    c.Base<UIIconsContainer>();
    FIELDS(c, buildingArrowIcon, interiorIconPrefab, interiorIconsDelay);
}

void UIBuildingIconsContainer::AddBuildingIcon(const Ref<Building>& building, BuildingIconType type) {
    const auto icon = AddIcon(building->buildingName, int(type), building->buildingView->TimedBuildButtonPosition(),
                              {building.Get(), &Building::OnBuildingClick});
    // Icons of another kind give none here. An icon that was kept by AddIcon also gets the
    // building.
    if (const auto bar = icon.As<UIBuildingIconBuildingState>()) bar->building = building;
}

void UIBuildingIconsContainer::RemoveBuildingIcon(const Ref<Building>& building) { RemoveIcon(building->buildingName); }

// One arrow serves all buildings, so a new press takes it over and hiding it needs no building.
void UIBuildingIconsContainer::ShowPressArrow(const Ref<BuildingInteract>& building) {
    if (buildingArrowIcon) buildingArrowIcon->AttachToBuildingInteract(building);
}

void UIBuildingIconsContainer::HidePressArrow(const Ref<BuildingInteract>&) {
    if (buildingArrowIcon) buildingArrowIcon->DetachIcon();
}

void UIBuildingIconsContainer::AddInteriorIcon(const Ref<BuildingContainer>& building) {
    // The reference is to the map's own slot, so the clone replaces the old icon there.
    Ref<BuildingInteriorIcon>& icon = interiorIcons[building->Name()];
    if (icon) icon->Object().Destroy();
    icon = Clone(*interiorIconPrefab, &Object());
    icon->Object().SetActive(true);
    icon->AttachToBuilding(building);
    // This comes last because it asks the conditions of the building attached just before.
    icon->UpdateStatus(false);
}

Ref<BuildingInteriorIcon> UIBuildingIconsContainer::GetInteriorIcon(const std::string& buildingId) const {
    const auto found = interiorIcons.find(buildingId);
    return found == interiorIcons.end() ? nullptr : found->second;
}

// The next update may bring them back, unless ShowHideInteriorIcons(false) has been called.
void UIBuildingIconsContainer::DisableInteriorIcons() {
    for (const auto& [name, icon] : interiorIcons) icon->SetActive(false);
}

void UIBuildingIconsContainer::ShowHideInteriorIcons(bool show) {
    // Nothing changes on the screen until the next UpdateStatus.
    for (const auto& [name, icon] : interiorIcons) icon->canShow = show;
}

void UIBuildingIconsContainer::UpdateInteriorIcons(bool showFUE) {
    for (const auto& [name, icon] : interiorIcons) icon->UpdateStatus(showFUE);
}

void UIBuildingIconsContainer::UpdateInteriorIconsWithDelay(bool showFUE) {
    // The conditions are tested when the delay is over, not at the call.
    CallLater(interiorIconsDelay, [this, showFUE] { UpdateInteriorIcons(showFUE); });
}
