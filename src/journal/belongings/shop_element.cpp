/*
 * Turns the shop's records into elements of the right kind and ties them to what stands in the
 * garden. Whether an element can be bought or shown is worked out anew on each question from its
 * lock and conditions, and its building or character is looked up by elementName each time, so
 * either may be absent. A click goes from that status to the camera, and then to a window for
 * changing or buying the thing, or straight to putting on an outfit.
 */
#include "journal/belongings/shop_element.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "journal/journal_dialog.h"
#include "location/buildings/looks.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/location_controller.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using Collections::Status;

// The record must not be null. Outfits and pets' looks share one class. The switch has no default,
// so a number outside the enum, such as 3, falls through to the error line and the caller gets
// null.
Shared<ShopElement> ShopElement::Make(const Shared<UIShopElementData>& data) {
    switch (data->shopElementType) {
    case ShopElementType::Pet:
        return MakeShared<AnimalCollectionElement>(data);
    case ShopElementType::CharacterSkin:
    case ShopElementType::PetSkin:
        return MakeShared<AnimalSkinCollectionElement>(data);
    case ShopElementType::Building:
        return MakeShared<BuildingCollectionElement>(data);
    case ShopElementType::BuildingSkin:
        return MakeShared<BuildingSkinCollectionElement>(data);
    }
    Log::Error(data->id + " is of no kind that the shop has");
    return {};
}

ShopElement::ShopElement(const Shared<UIShopElementData>& itsData) : data(itsData) {
    id = data->id;
    elementName = data->elementName;
    spriteName = data->skinId;
    // Only a record with no events, no conditions and no prices starts unlocked; a single price is
    // enough to lock it. Nothing here reads the save, so ownership has to be set afterwards.
    locked = !(data->unlockingEvents.empty() && data->canBuyConditions.empty() && data->canShowConditions.empty() &&
               data->prices.empty());
}

// ---- What may be done with it

bool ShopElement::IsObject() const {
    return data->shopElementType == ShopElementType::Pet || data->shopElementType == ShopElementType::Building;
}

// Each is asked, so that all know how it stands now.
static bool AllHold(const std::vector<Shared<ConditionNode>>& conditions) {
    for (const Shared<ConditionNode>& one : conditions) one->Update();
    // This needs a pass of its own: all_of stops at the first condition that fails, and those
    // behind it would miss their Update. An empty list holds.
    return std::ranges::all_of(conditions, [](const auto& one) { return one->GetState(); });
}

bool ShopElement::CanBuy() const { return AllHold(data->canBuyConditions); }
bool ShopElement::CanShowConditionsSatisfied() const { return AllHold(data->canShowConditions); }

// The lock is asked first, so conditions don't matter for what is owned. A locked item without
// buying conditions is ConditionMet at once, even if it has no price.
Status ShopElement::Status() const {
    return !locked ? Status::Unlocked : CanBuy() ? Status::ConditionMet : Status::LockedByCondition;
}

// What is owned must be switched on in the garden; what is locked must have its conditions met and
// a price. An owned outfit therefore gives false, as its IsObjectEnabled is false.
bool ShopElement::IsPreviewAvaliable() const {
    const auto status = Status();
    return status == Status::Unlocked ? IsObjectEnabled() : status == Status::ConditionMet && IsPurchaseable();
}

// Sets skinApplied for pets' looks and leaves it alone for all other kinds. The flag is a snapshot
// from this call, and a pet that is absent or inactive counts as not wearing the look.
void ShopElement::Init() {
    if (data->shopElementType != ShopElementType::PetSkin) return;
    const Ref<BaseCharacter> pet = Game()->Characters()->GetCharacterByName(elementName);
    skinApplied = pet && pet->GetCurrentCharacterSkin() == id && pet->Object().IsActive();
}

// ---- In the garden

void ShopElement::CloseContainerWindow() const {
    // Outfits lie in both.
    for (const char* window : {UIConstants::WINDOW_WARDROBE, UIConstants::DIALOG_JOURNAL})
        if (Windows()->HasWindow(window) && Windows()->IsOpened(window)) Windows()->GetWindow(window)->Close();
}

// The windows close at once, but the call waits until the camera has arrived. Without a camera it
// isn't run.
void ShopElement::OnFastPurchase(Action<> call) {
    CloseContainerWindow();
    FocusOnTarget(std::move(call));
}

void ShopElement::FocusOnTarget(Action<> whenThere) const {
    const Ref<CameraController> camera = Game()->GetMainCamera();
    if (!camera) return;
    // Only x and y of the target are passed on, so its depth doesn't steer the camera.
    camera->MoveCameraByTargetPosition(Vector3(GetTargetPosition().XY()), camera->defaultLerpValue,
                                       CommandPriority::Default);
    // The camera may vanish during the wait; that counts as arrived, or the wait would never end.
    const auto isThere = [camera] { return !camera || !camera->IsMovingToTarget(); };
    InvokeHelper::Invoke(std::move(whenThere), Until(isThere));
}

// ---- Buildings and their looks

Shared<Building> BuildingCollectionElementBase::Building() const {
    return Game()->Locations()->GetBuildingByName(elementName);
}

// Null both when the building is absent and when it has no look of this id.
Shared<BuildingSkinOption> BuildingCollectionElementBase::GetBuildingSkinOption() const {
    const auto building = Building();
    return building ? building->GetBuildingSkinOptionById(SkinId()) : nullptr;
}

bool BuildingCollectionElementBase::IsObjectEnabled() const {
    const auto building = Building();
    return building && !building->IsDefaultState();
}

// A look that was found also proves that the building was there, so Building() needs no test of
// its own.
bool BuildingCollectionElementBase::IsInGarden() const {
    const auto look = GetBuildingSkinOption();
    return look && !Look{Building(), look}.IsToGet();
}

// Goes from the most exact place to the roughest: the icon's attach point, then the object of this
// look, then the middle of the building. Without a view it is the default vector.
Vector3 BuildingCollectionElementBase::GetTargetPosition() const {
    const auto building = Building();
    const Ref<BuildingScenelet> view = building ? building->buildingView : Ref<BuildingScenelet>();
    if (!view) return {};
    if (view->iconAttachPoint) return view->iconAttachPoint->Position();
    const Ref<SceneObject> skin = view->GetSkin(SkinId());
    return skin ? skin->Position() : view->Middle();
}

bool BuildingCollectionElementBase::OnIconSkinClick() {
    // The actions below run after the camera's move, so they hold a shared pointer that keeps the
    // element alive until then. The cast brings back the type that shared_from_this loses.
    const auto self = Shared<ShopElement>(shared_from_this()).As<BuildingCollectionElementBase>();
    if (!locked) {
        OnFastPurchase([self] {
            // Looked up again on arrival, as the building may have gone in the meantime.
            if (const auto building = self->Building())
                Windows()->HUDManager->OpenCustomizeBuildingWindow(building.get(), {}, false, {},
                                                                   self->GetBuildingSkinOption(), {});
        });
    } else if (Status() == Status::ConditionMet && IsPurchaseable()) {
        OnFastPurchase([self] { Windows()->HUDManager->OpenCustomizeBuildingWindowForPurchase({}, self); });
    }
    // True even when nothing was opened, so the page sorts itself again after each click on a
    // building or its look.
    return true;
}

void BuildingCollectionElement::EnableObject() {
    const auto building = Building();
    if (!building) return;
    // The building is made customizeable before it receives its default look for free.
    building->MakeCustomizeable();
    building->GetFreeCustomization(building->GetDefaultCustomizeSkin());
}

void BuildingCollectionElement::DisableObject() {
    if (const auto building = Building()) building->SetDefault(BuildingTransitionType::None);
}

// ---- Those who walk about, and what they wear

Ref<BaseCharacter> AnimalSkinCollectionElement::Character() const {
    return Game()->Characters()->GetCharacterByName(elementName);
}

bool AnimalSkinCollectionElement::IsInGarden() const {
    const Ref<BaseCharacter> character = Character();
    return character && character->GetCurrentCharacterSkin() == SkinId();
}

Vector3 AnimalSkinCollectionElement::GetTargetPosition() const {
    const Ref<BaseCharacter> character = Character();
    return character ? character->GetPosition() : Vector3();
}

// Does nothing for a locked item that can't be bought yet or has no price, and for an owned pet
// that is switched off. The result is false on every path, so the page keeps its order.
bool AnimalSkinCollectionElement::OnIconSkinClick() {
    // An outfit that one owns has no place of its own in the garden that could be switched off.
    if (!IsPreviewAvaliable() && (locked || IsObject())) return false;
    if (locked) {
        const auto self = Shared<ShopElement>(shared_from_this()).As<AnimalSkinCollectionElement>();
        OnFastPurchase([self] { Windows()->HUDManager->OpenCustomizePetWindowForPurchase({}, false, {}, self); });
        return false;
    }
    // The save is written only when a look was really set; a missing character or a refused look
    // skips both steps.
    if (const Ref<BaseCharacter> character = Character(); character && character->CheckCharacterSkin(SkinId())) {
        character->SetCharacterSkin(SkinId());
        Save()->SaveAll(false);
    }
    FocusOnTarget();
    CloseContainerWindow();
    return false;
}

void AnimalSkinCollectionElement::OnCutSceneComplete() {
    if (const Ref<BaseCharacter> character = Character())
        if (const auto ai = character->CharacterAI()) ai->Enable(true, true);
}

AnimalCollectionElement::AnimalCollectionElement(const Shared<UIShopElementData>& data)
    : AnimalSkinCollectionElement(data) {
    // A record of the plain kind fails the cast and leaves startPosition at its default.
    if (const auto animal = data.As<AnimalShopElementData>()) startPosition = animal->startPosition;
}

void AnimalCollectionElement::EnableObject() {
    if (const Ref<BaseCharacter> pet = Character()) pet->Enable();
}

void AnimalCollectionElement::DisableObject() {
    if (const Ref<BaseCharacter> pet = Character()) pet->Disable();
}

// For the pet itself, being in the characters' cache is enough; which look it wears, as the base
// class asks, plays no part.
bool AnimalCollectionElement::IsInGarden() const { return Game()->Characters()->IsCharacterInCacheByName(elementName); }

bool AnimalCollectionElement::IsObjectEnabled() const {
    const Ref<BaseCharacter> pet = Character();
    return pet && pet->Object().IsActiveSelf();
}
