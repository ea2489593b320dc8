/*
 * Runs the windows in which looks of buildings, pets and characters are tried on. A window for
 * looks starts with OpenEmpty and adds elements to its row; for a building, ShowBuilding also
 * starts the routine that aims the camera and fades out people in front. Both ways of closing go
 * through Leave, which puts the scene back and ends in the subclass's OnClosing. In the building
 * chooser, selectedSkin, isChosen and isActiveButton together decide what a yes or no does. The
 * outfit windows share a carousel and change the character only on Apply.
 */
#include "location/customization/customization_dialogs.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_settings.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/renderer.h"
#include "engine/input/input.h"
#include "engine/ui/control.h"
#include "journal/belongings/pets_controller.h"
#include "journal/belongings/shop_element.h"
#include "location/buildings/building.h"
#include "location/buildings/drawn_building.h"
#include "location/camera/move_cam_to_building.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/construction/building_skip_time_element.h"
#include "location/construction/payments.h"
#include "location/location_controller.h"
#include "location/story_state.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/counters.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/windows/ui_main_controller.h"

using Transition = BuildingTransitionType;

void LooksDialog::Describe(ClassInfo<LooksDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, listRoot, hint, elementTemplate, shelf, dusk);
}

// Escape counts as a no and takes the same path as the button, so a first look that a no would
// build is built here too.
void LooksDialog::TryCloseWindowByEscapeButton() {
    if (!blockWindowEscape) OnDeclineButtonClick();
}

void LooksDialog::OpenEmpty(PopupCallback onClose) {
    // The pool is made at the first opening, from the template and the row; later openings reuse
    // it and just clear out its elements.
    if (!std::exchange(hasPool, true)) elementsPool = {elementTemplate, listRoot, 0, listRoot};
    elementsPool.DestroyAll();
    list.clear();
    // Cleared so that an opening that shows no building leaves Leave and OnClosing nothing of the
    // previous one to change.
    targetBuilding = nullptr;
    // The wrapper drops the real result, so whoever opened the window gets Accepted even when it
    // was closed by a no.
    Open([onClose](PopupCallbackParameters) { onClose({PopupCallbackType::Accepted, {}}); }, {});
    HideHUD();
    hint->HideHint();
    PutShelf(false);
}

Ref<UICustomizeElement> LooksDialog::AddElement() {
    list.push_back(elementsPool.Get(true));
    // Keeps the row on the screen in the order of the list, wherever the pool had left the object.
    // FillList later moves the selected look to the front, on the screen alone.
    list.back()->Object().SetLastSibling();
    return list.back();
}

void LooksDialog::ShowBuilding(const Ref<Building>& building) {
    targetBuilding = building;
    StartRoutine(AimCamera());
}

// The building fills the larger part of what the looks leave free. Where the camera can't lift it over them, they lie
// at the top.
Routine LooksDialog::AimCamera() {
    // Waits for the view, chooses a zoom and the edge for the shelf, moves the camera, then keeps
    // fading people until the screen's shape changes. After that it starts itself afresh, because
    // size, edge and position all depend on the aspect.
    const Ref<CameraController> camera = Game()->GetMainCamera();
    const Ref<BuildingScenelet> view = targetBuilding->buildingView;
    // The finger that has opened it still holds the view.
    while (view && (!view->IsReady() || !engine::Input::Touches().empty())) co_await NextFrame();
    // The view can also go away during the wait, which ends the loop above, so it is checked again
    // before use.
    if (!camera || !view) co_return;
    const Vector3 middle = view->Middle();
    const auto drawn = view.As<DrawnBuilding>();
    const Vector2 area = drawn ? drawn->Bounds().Size() : Vector2{3, 3};
    // Taking the size as half the visible height, a building fills at most about 1/2.1 of the
    // height and 1/1.2 of the width, unless the camera's limits decide. With an aspect of 0.5, a
    // building 4 wide and 3 high asks for max(3.15, 4.8) = 4.8.
    const auto sizeOn = [&](float aspect) {
        return std::clamp(std::max(area.y * 1.05f, area.x * 0.6f / aspect), camera->minOrthographicSize,
                          camera->maxOrthographicSize);
    };
    const float aspect = camera->MainCamera()->Aspect(), size = sizeOn(aspect);
    // A tablet held upright has them where a phone does: what a lesson says stands beside them, not on the building.
    const float room = aspect < 1 ? sizeOn(std::min(aspect, 9 / 16.f)) : size;
    // The shelf goes to the top when the building's middle is nearer to the lowest point of the
    // camera's outline than `room`. Take a building 6 wide and 3 high at aspect 0.75, its middle 5
    // above that point: its own size is 4.8, but `room` is counted at 9/16 and gives 6.4, so it
    // counts as low. Without an outline the shelf stays at the bottom.
    const auto& outline = ResourceManager::GetSceneSettings()->CurrentSceneData().cameraPolygon;
    const bool isLow = !outline.empty() && middle.y - std::ranges::min(outline, {}, &Vector2::y).y < room;
    PutShelf(isLow);
    // Remembered on the first run only. A run after a turned screen would otherwise store this
    // window's own zoom, and Leave would restore that.
    if (zoomBefore <= 0) zoomBefore = camera->GetCurrentZoomValue();
    // The zoom is a ratio to the default size: a default of 10 and a wanted size of 5 give 2.
    camera->ZoomCameraByQuest(camera->defaultZoomOrthographicSize / size, false, false);
    // The camera aims beside the building to move it away from the shelf. With size 5 it looks 2
    // above the middle when the shelf is at the top, so the building sits in the lower part, and
    // 1.65 below it otherwise.
    camera->MoveCameraByQuestTargetPosition(middle + Vector3(0, size * (isLow ? 0.4f : -0.33f)), 0.7f,
                                            CommandPriority::Default);
    // People go on strolling meanwhile, until a turned screen has other room for the building.
    const float shape = camera->MainCamera()->Aspect();
    while (drawn && camera->MainCamera()->Aspect() == shape) {
        SeeThroughPeopleBefore(drawn->Bounds());
        co_await Seconds(0.15f);
    }
    co_await NextFrame(); // then the camera frames its scene anew
    // A fresh run measures everything again with the new aspect. A view that isn't a DrawnBuilding
    // has no bounds to watch, so its routine ends here without another.
    if (drawn) StartRoutine(AimCamera());
}

// Fades out whoever stands in a strip around the building's lower edge and brings back those who
// have left it. For a building at x 2, y 10 and 4 wide, the strip runs from 1.7 to 6.3 across and
// from 8.5 to 10.4 upwards.
void LooksDialog::SeeThroughPeopleBefore(Rect building) {
    const Rect inTheWay{building.x - 0.3f, building.y - 1.5f, building.width + 0.6f, 1.9f};
    for (const Ref<BaseCharacter>& person : Game()->Characters()->GetAllCharactersSafe()) {
        const Ref<engine::FadeGroup> group = person->Object().GetOrAdd<engine::FadeGroup>();
        const bool isBefore = inTheWay.Contains(person->GetPosition().XY());
        // A fade starts only when somebody enters or leaves the strip. Without this, every pass,
        // 0.15 seconds apart, would start the same fade again.
        if (isBefore == (std::ranges::count(seenThrough, group) > 0)) continue;
        if (isBefore)
            seenThrough.push_back(group);
        else
            std::erase(seenThrough, group);
        engine::Tween::Fade(group, isBefore ? 0 : 1, 0.25f);
    }
}

// Anchors and pivot share one edge, so the shelf extends from it into the screen, whatever its
// height.
void LooksDialog::PutShelf(bool atTop) {
    const Vector2 edge{0.5f, atTop ? 1.f : 0.f};
    shelf->SetAnchors(edge, edge);
    shelf->SetPivot(edge);
    shelf->SetAnchoredPosition({0, atTop ? -64.f : 0.f}); // below the counters
    dusk->SetActive(!atTop);
}

// Leave comes before the base class closes the window, here and in the immediate variant; a new
// way of closing has to call it as well.
void LooksDialog::ActionCloseDialog() {
    Leave();
    BaseDialog::ActionCloseDialog();
}

void LooksDialog::ActionCloseDialogImmediately() {
    Leave();
    BaseDialog::ActionCloseDialogImmediately();
}

// Undoes what trying on has changed. A second call finds no faded people and no stored zoom, since
// both are emptied as they are used.
void LooksDialog::Leave() {
    // First of all, or AimCamera could fade people out again or move the camera after they have
    // been restored.
    StopRoutines();
    for (const Ref<engine::FadeGroup>& person : std::exchange(seenThrough, {}))
        if (person) engine::Tween::Fade(person, 1, 0.3f);
    // Replaces a previewed look with the one the building really has.
    if (targetBuilding) targetBuilding->UpdateSceneletCurrentSkin(Transition::None);
    if (const auto camera = Game()->GetMainCamera(); camera && zoomBefore > 0)
        camera->ZoomCameraByQuest(std::exchange(zoomBefore, 0), false, false);
    OnClosing();
}

// ---- Choosing

void CustomizeBuildingDialog::Describe(ClassInfo<CustomizeBuildingDialog>& c) {
    c.Base<LooksDialog>();
    FIELDS(c, sourceTemplate, infoPanel, cameraMover, acceptButton, declineButton);
}

// The order matters: OpenEmpty clears the old state, and ShowBuilding sets the building that
// FirstLook, by way of the decline button, and FillList read. The free flag and the selected look
// have to be there before them too.
void CustomizeBuildingDialog::OpenForBuildingsChoose(const Ref<Building>& building, PopupCallback onClose, bool isFree,
                                                     const std::string&,
                                                     const Shared<BuildingSkinOption>& selectedSkinOverride,
                                                     const SourceParameters&) {
    OpenEmpty(std::move(onClose));
    SetUpHUD();
    Windows()->OpenCustomizationPopup();
    isActiveButton = true;
    freeCustomization = isFree;
    selectedSkin = selectedSkinOverride ? selectedSkinOverride : building->GetCurrentBuildingSkin();
    // A look that is already owned can be confirmed at once. A free or unpaid one waits for a tap
    // or for AskForALook.
    isChosen = selectedSkin->purchased && !isFree;
    // A look given by the caller isn't on the building yet, so it is previewed; the current one
    // needs no change.
    if (selectedSkinOverride) building->UpdateSceneletSkin(selectedSkin->name, Transition::PreviewCustomization);
    ShowBuilding(building);
    SetActiveDeclineButton(true);
    FillList();
    CheckActiveRenovation();
    StartRoutine(AskForALook());
}

// Called after OpenEmpty, which hides the HUD, and handed to the bank as its closing action, so
// the counters, the coin button and the locks are set again when the player returns. OnClosing
// takes back the button's action and the locks.
void CustomizeBuildingDialog::SetUpHUD() {
    HUDManager& hud = *Windows()->HUDManager;
    HudRoom::Of(*this) = HUDWindow::Away(TopHUDConstraints::COINS | TopHUDConstraints::STARS);
    hud.SetOnCoinsButtonClickAction(
        {this, [this] {
             Payments::OpenBank({"default", "Renovation"}, false, false, {this, &CustomizeBuildingDialog::SetUpHUD});
         }});
    if (const auto energy = hud.GetUIHUDElement<UIEnergyElement>()) energy->LockButtonClick = true; // the bank shows it
    if (const auto stars = hud.GetUIHUDElement<UIStarsElement>()) stars->LockButtonClick = true;
}

// Makes one element per look and needs targetBuilding and selectedSkin. The element for a look
// with a source is a clone of its own template, not from the pool, so it is destroyed here
// separately.
void CustomizeBuildingDialog::FillList() {
    if (sourceElement) sourceElement->Object().Destroy();
    for (const auto& [name, option] : targetBuilding->skinOptions) {
        // At most one look gets the clone; further looks with a source get ordinary elements.
        const bool isSpecial = !option->source.empty() && !sourceElement;
        if (isSpecial) list.push_back(sourceElement = Clone(*sourceTemplate, listRoot.Get()));
        const Ref<UICustomizeElement> element = isSpecial ? list.back() : AddElement();
        const bool isSelected = option == selectedSkin;
        element->Object().SetName(name);
        // A look that can't be bought and isn't owned counts as locked, which hides its element
        // altogether.
        element->SetBuildingSkin(option, freeCustomization, option->notPurchasable && !option->purchased);
        // The checkmark needs a purchased look, because a building can have a current look that
        // was never bought.
        element->SetCurrentView(option == targetBuilding->GetCurrentBuildingSkin() && option->purchased);
        element->SetSelectedView(isSelected);
        element->UpdateSelectedPriceView(isSelected);
        element->button->onClick.Add(this, [this, element] { OnElementClick(element); });
        if (!isSelected) continue;
        // This moves the selected look to the front of the screen, not of the list, so the index
        // in SelectBuildingSkin still follows the order of skinOptions.
        element->Object().SetFirstSibling();
        hint->ShowHint(element, freeCustomization);
    }
    // Four have room at their full size.
    const auto seen = std::ranges::count_if(list, [](const auto& element) { return element->Object().IsActiveSelf(); });
    const float size = 0.9f * std::min(4.f / float(std::max<int64_t>(seen, 1)), 1.f);
    listRoot->SetLocalScale({size, size, 1});
}

// Tries a look on without paying for it. Taps are ignored once a yes or no has been accepted, so
// the choice can't change while coins still fly.
void CustomizeBuildingDialog::OnElementClick(const Ref<UICustomizeElement>& element) {
    if (element->IsLocked() || !isActiveButton || !targetBuilding) return;
    // A look with a source that isn't owned can't be selected: the tap just opens or closes its
    // hint.
    if (element == sourceElement.Get() && !element->SkinOption()->purchased) return sourceElement->ElementClick();
    hint->ShowHint(element, freeCustomization);
    for (const Ref<UICustomizeElement>& each : list) {
        each->SetSelectedView(each == element);
        each->UpdateSelectedPriceView(each == element);
    }
    selectedSkin = element->SkinOption();
    // Also ends the nodding in AskForALook, and has to be set before CheckActiveRenovation, which
    // reads it for the yes button.
    isChosen = true;
    targetBuilding->UpdateSceneletSkin(selectedSkin->name, Transition::PreviewCustomization);
    CheckActiveRenovation();
}

// Decides whether yes can be pressed and whether the panel about another build shows. It runs
// after each choice and again when that build's time is out, which then frees the button.
void CustomizeBuildingDialog::CheckActiveRenovation() {
    const auto& buttons = UIBuildingElementsController::Current();
    // A purchased look needs no building, so a build that is running elsewhere doesn't hold it up.
    const auto running = buttons && !selectedSkin->purchased ? buttons->GetActiveBuildingSkipTimeElement() : nullptr;
    AcceptButtonInteractable(isChosen && !running);
    infoPanel->Object().SetActive(bool(running));
    if (!running) return;
    infoPanel->Init({this, &CustomizeBuildingDialog::CheckActiveRenovation}, running->GetCurrentSprite(),
                    running->EndTime(), UICustomizeElement::TitleOf(running->BuildingName(), running->SkinId()));
    // The mover gets the no as its action, so leaving for the other building closes this window in
    // the regular way.
    cameraMover->Init({this, &CustomizeBuildingDialog::OnDeclineButtonClick}, running->TargetPosition());
}

// A second tap is stopped by the exchange. An owned look is put on, an unowned one goes through
// Buy, and one that can neither be bought nor started just closes the window.
void CustomizeBuildingDialog::OnAcceptButtonClick() {
    if (!std::exchange(isActiveButton, false)) return;
    if (!targetBuilding) return Done();
    if (freeCustomization)
        targetBuilding->GetFreeCustomization(selectedSkin);
    else if (selectedSkin->purchased)
        targetBuilding->TryUpdateCustomization(selectedSkin);
    else if (!selectedSkin->notPurchasable && targetBuilding->CanStartBuild(selectedSkin->name))
        return Buy();
    Done();
}

void CustomizeBuildingDialog::Buy() {
    // Read before unlocking: it gives the missing amount, the start of the counter's run, and the
    // test below whether coins were spent.
    const int before = Payments::Coins();
    if (!targetBuilding->UnlockCustomiazation(selectedSkin)) {
        // The purchase didn't happen, so the window stays open and yes works again after the bank.
        // With a price of 500 and 320 coins, the bank is told that 180 are lacking.
        isActiveButton = true;
        const std::string look = targetBuilding->buildingName + "_" + selectedSkin->name;
        return Payments::OpenBank({"default", "customization", look}, false, false,
                                  {this, &CustomizeBuildingDialog::SetUpHUD}, selectedSkin->price - before);
    }
    // The build begins before the coins fly: the flight is only for show and merely delays
    // closing.
    targetBuilding->BuildSkin(selectedSkin->name);
    const auto element = std::ranges::find_if(list, [&](const auto& one) { return one->SkinOption() == selectedSkin; });
    // Without spent coins or an element to fly to, nothing would call Done later, so the window
    // closes now.
    if (Payments::Coins() == before || element == list.end()) return Done();
    Payments::FlyCoins((*element)->FlyPosition(), before, {this, &CustomizeBuildingDialog::Done});
}

// Closes without the selected look. If FirstLook names one, that one is taken instead, without the
// unlocking that Buy does.
void CustomizeBuildingDialog::OnDeclineButtonClick() {
    if (!std::exchange(isActiveButton, false)) return;
    if (const auto first = FirstLook()) {
        if (freeCustomization)
            targetBuilding->GetFreeCustomization(first);
        else
            targetBuilding->BuildSkin(first->name);
    }
    Done();
}

// In free mode this is the default look, whatever the building wears. Otherwise it is returned
// only if the building wears no purchased look, the build can start and no other look is being
// built; in all other cases null, and a no changes nothing.
Shared<BuildingSkinOption> CustomizeBuildingDialog::FirstLook() const {
    const auto first = targetBuilding ? targetBuilding->GetDefaultCustomizeSkin() : nullptr;
    if (!first || freeCustomization) return first;
    const auto& buttons = UIBuildingElementsController::Current();
    // A house may have won looks and still wear none.
    const bool isDressed = targetBuilding->GetCurrentBuildingSkin()->purchased;
    const bool canBegin =
        targetBuilding->CanStartBuild(first->name) && !(buttons && buttons->HasActiveBuildingCustomization());
    return !isDressed && canBegin ? first : nullptr;
}

void CustomizeBuildingDialog::OnClosing() {
    isActiveButton = false;
    HUDManager& hud = *Windows()->HUDManager;
    hud.SetOnCoinsButtonClickAction({});
    if (const auto energy = hud.GetUIHUDElement<UIEnergyElement>()) energy->LockButtonClick = false;
    if (const auto stars = hud.GetUIHUDElement<UIStarsElement>()) stars->LockButtonClick = false;
    // While a scenario runs, the customization popup is left as it is.
    if (!StoryState::IsScenarioRunning()) Windows()->HideCustomizationPopup();
}

// A tutorial that passes true still can't enable yes before a look is chosen.
void CustomizeBuildingDialog::AcceptButtonInteractable(bool value) { acceptButton->SetInteractable(value && isChosen); }

// What costs nothing may be taken as it stands, but not by a tap that was meant for the scene before. Else a grey yes
// waits for a look: they nod, one after another, until one is tapped.
Routine CustomizeBuildingDialog::AskForALook() {
    co_await Seconds(1.2f);
    while (!isChosen) {
        // Tested once per round, so an open tutorial dialog merely postpones the choice. With four
        // looks a round takes 1.3 + 4 * 0.18 = 2.02 seconds.
        if ((freeCustomization || selectedSkin->price == 0) && !Game()->FUE()->IsFUEDialogOpened()) {
            isChosen = true;
            co_return CheckActiveRenovation();
        }
        co_await Seconds(1.3f);
        // Goes through a copy, because the list can be refilled while the routine waits between
        // two nods.
        for (const Ref<UICustomizeElement>& look : std::vector(list)) {
            if (isChosen || !look) break;
            engine::Tween::PunchRotation(&look->Object(), {0, 0, 5}, 0.5f, 4);
            co_await Seconds(0.18f);
        }
    }
}
// No button is offered when a no would build something. Hiding it doesn't disable Escape, which
// still leads to OnDeclineButtonClick.
void CustomizeBuildingDialog::SetActiveDeclineButton(bool active) {
    declineButton->Object().SetActive(active && !FirstLook());
}
Ref<SceneObject> CustomizeBuildingDialog::AcceptButtonTransform() const { return &acceptButton->Object(); }

void CustomizeBuildingDialog::UpdateContainerBuilding() {
    // Rewrites price, reward and build time from the option each element already has; picture,
    // lock and selection stay.
    for (const Ref<UICustomizeElement>& element : list) element->UpdateSkinOptionData(Shared(element->SkinOption()));
}

// ---- Only looking

void PreviewDialog::OpenForBuildingPurchase(PopupCallback onClose, const Shared<BuildingCollectionElementBase>& item) {
    OpenEmpty(std::move(onClose));
    const Shared<Building> building = item->Building();
    const auto skin = item->GetBuildingSkinOption();
    // Without a skin the window has neither look nor building, and closing it has no glow to
    // switch off.
    if (!skin) return;
    building->UpdateSceneletSkin(skin->name, Transition::PreviewCustomization);
    building->SetGlowingEnabled(true);
    ShowBuilding(building);
    AddElement()->SetPreviewPurchase(UICustomizeElement::PictureOf(*skin), item->GetPrice());
}

// Shows the skin on the pet in the scene, or on a guest made for it. No building is set, so the
// camera keeps its place and zoom.
void PreviewDialog::OpenAnimalPurchase(PopupCallback onClose, const Shared<AnimalSkinCollectionElement>& item, bool,
                                       const std::string&) {
    OpenEmpty(std::move(onClose));
    CharactersController& characters = *Game()->Characters();
    targetCharacter = item->Character();
    // A pet that the player doesn't have comes for this, and isn't saved.
    if (!targetCharacter) {
        targetCharacter =
            characters.CreateCharacterInScene(item->elementName, item->GetTargetPosition(), {}, false, {});
        if (!targetCharacter) return;
        // ignoreSave keeps the guest out of the save, and isGuest tells OnClosing to remove it
        // instead of restoring its skin.
        targetCharacter->ignoreSave = isGuest = true;
    }
    // The pet's own behaviour is switched off while it is looked at; OnClosing switches it on
    // again for a pet that stays.
    if (const auto ai = targetCharacter->CharacterAI()) ai->Enable(false, true);
    if (const auto movement = targetCharacter->MovementController()) movement->SetDirection(0);
    // Has to be read before the preview, or OnClosing would put the previewed skin back as the old
    // one.
    characterSkinBefore = targetCharacter->GetCurrentCharacterSkin();
    targetCharacter->SetCharacterSkinPreview(item->SkinId());
    // An unlocked skin passes no price, which hides the price tag.
    AddElement()->SetPreviewPurchase(item->Sprite(), item->locked ? std::optional(item->GetPrice()) : std::nullopt);
}

// The pet and the guest flag are cleared as they are read, so a second call does nothing to the
// pet and the next opening starts without a guest.
void PreviewDialog::OnClosing() {
    if (targetBuilding) targetBuilding->SetGlowingEnabled(false);
    const Ref<BaseCharacter> pet = std::exchange(targetCharacter, nullptr);
    if (!pet) return;
    if (std::exchange(isGuest, false)) return Game()->Characters()->RemoveCharacterFromScene(pet->characterName);
    pet->SetCharacterSkin(characterSkinBefore);
    if (const auto ai = pet->CharacterAI()) ai->Enable(true, true);
}

// ---- Outfits

void OutfitCarousel::Describe(ClassInfo<OutfitCarousel>& c) {
    FIELDS(c, picture);
    METHODS(c, Next, Previous);
}

void OutfitCarousel::Begin(const std::string& characterName, std::vector<std::string> outfitIds) {
    outfits = std::move(outfitIds);
    character = Game()->Characters()->GetCharacterByName(characterName);
    // An outfit that isn't in the list gives the list's size as its position, which ShowOutfit
    // wraps to the first: 3 of 3 becomes 0.
    const auto worn = std::ranges::find(outfits, character ? character->GetCurrentCharacterSkin() : std::string());
    ShowOutfit(size_t(worn - outfits.begin()));
}

// Wraps around at both ends: of three outfits, Next from 2 gives 3 % 3 = 0, and Previous from 0
// gives 0 + 3 - 1 = 2. An empty list returns before the division by its size. The outfit's id is
// also the name of its picture.
void OutfitCarousel::ShowOutfit(size_t number) {
    if (outfits.empty()) return;
    current = number % outfits.size();
    picture->SetSprite(engine::AssetStore::Get<engine::Sprite>("commonresources", outfits[current]));
}

// Up to here only the picture has changed. Listeners get the sprite that is on show, so they
// needn't look it up.
void OutfitCarousel::PutOn() {
    if (!character || outfits.empty()) return;
    character->SetCharacterSkin(outfits[current]);
    OnApplied.Raise(picture->GetSprite());
}

void SkinCustomizeDialog::Describe(ClassInfo<SkinCustomizeDialog>& c) {
    c.Base<BaseDialog>();
    c.Base<OutfitCarousel>();
    METHODS(c, Apply);
}

void SkinCustomizeDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Missing parameters become an empty name and an empty list; with an empty list neither
    // ShowOutfit nor PutOn does anything.
    Begin(param.Or(0, std::string()), param.Or(1, std::vector<std::string>()));
}

void SkinCustomizeDialog::Apply() {
    PutOn();
    Close();
}

void UISkinCustomizePopUp::Describe(ClassInfo<UISkinCustomizePopUp>& c) {
    c.Base<UIPopupWindow>();
    c.Base<OutfitCarousel>();
    METHODS(c, Apply);
}

// The popup reports acceptance even if there was no character or outfit to change.
void UISkinCustomizePopUp::Apply() {
    PutOn();
    ClosePopupAccepted();
}
