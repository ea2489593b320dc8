#pragma once
#include "location/customization/customize_element.h"
#include "shop/bank/bank_parameters.h"
#include "ui/windows/base_dialog.h"
#include "ui/windows/ui_base_window.h"

class AnimalSkinCollectionElement;
class BaseCharacter;
class Building;
class BuildingCollectionElementBase;
class MoveCamToBuilding;
namespace engine {
class FadeGroup;
class RectTransform;
} // namespace engine

// What the windows have in common in which looks are tried on: nothing covers the location, the looks lie in a row
// along one edge, and the camera shows what they are for. However it is closed, whoever opened it hears Accepted, once.
class LooksDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<LooksDialog>& c);
    void TryCloseWindowByEscapeButton() override;

protected:
    void OpenEmpty(PopupCallback onClose);
    Ref<UICustomizeElement> AddElement();
    void ShowBuilding(const Ref<Building>& building);
    void ActionCloseDialog() override;
    void ActionCloseDialogImmediately() override;
    virtual void OnClosing() {}

    Ref<SceneObject> listRoot;
    Ref<UICustomizeBuildingHint> hint;
    std::vector<Ref<UICustomizeElement>> list;
    Ref<Building> targetBuilding;

private:
    Routine AimCamera();
    void SeeThroughPeopleBefore(Rect building);
    void PutShelf(bool atTop);
    void Leave();

    Ref<UICustomizeElement> elementTemplate;
    Ref<engine::RectTransform> shelf; // with the row and the hint
    Ref<SceneObject> dusk;            // behind it
    UIPool<UICustomizeElement> elementsPool;
    std::vector<Ref<engine::FadeGroup>> seenThrough;
    bool hasPool = false;
    float zoomBefore = 0;
};

// Where the player chooses how a building looks. Each look is tried on the building itself; only yes pays for it and
// begins to build it. Only one look at a time is built in the whole location. A first choice that is declined takes the
// first look.
class CustomizeBuildingDialog : public LooksDialog {
public:
    static void Describe(ClassInfo<CustomizeBuildingDialog>& c);
    void OpenForBuildingsChoose(const Ref<Building>& building, PopupCallback onClose, bool isFree,
                                const std::string& questId, const Shared<BuildingSkinOption>& selectedSkinOverride,
                                const SourceParameters& source);
    void OnAcceptButtonClick() override;
    void OnDeclineButtonClick() override;

    // ---- For tutorials
    void AcceptButtonInteractable(bool value); // never while no look is chosen
    void SetActiveDeclineButton(bool active);
    void SelectBuildingSkin(int index) { OnElementClick(list.at(size_t(index))); }
    void UpdateContainerBuilding();
    Ref<SceneObject> AcceptButtonTransform() const;

private:
    void SetUpHUD();
    void FillList();
    void OnElementClick(const Ref<UICustomizeElement>& element);
    void CheckActiveRenovation();
    Routine AskForALook();
    Shared<BuildingSkinOption> FirstLook() const; // what a no builds, if anything: then none is offered
    void Buy();
    void OnClosing() override;
    void Done() { CloseWindow({PopupCallbackType::Accepted, {}}); }

    Ref<UICustomizeElementWithSource> sourceTemplate, sourceElement;
    Ref<CustomizationInfoPanelView> infoPanel;
    Ref<MoveCamToBuilding> cameraMover;
    Ref<engine::Button> acceptButton, declineButton;

    Shared<BuildingSkinOption> selectedSkin;
    bool freeCustomization = false;
    bool isActiveButton = false; // the first yes or no counts
    bool isChosen = false;       // else a yes could build what nobody wanted
};

// Shows something of a collection that the player doesn't own yet, on its building or its pet, and puts everything back
// when it closes.
class PreviewDialog : public LooksDialog {
public:
    void OpenForBuildingPurchase(PopupCallback onClose, const Shared<BuildingCollectionElementBase>& item);
    void OpenAnimalPurchase(PopupCallback onClose, const Shared<AnimalSkinCollectionElement>& item,
                            bool freeCustomization, const std::string& questId);
    void OnAcceptButtonClick() override {}
    void OnDeclineButtonClick() override { CloseWindow({PopupCallbackType::Accepted, {}}); }

private:
    void OnClosing() override;

    Ref<BaseCharacter> targetCharacter;
    bool isGuest = false; // it came for this, and goes with it
    std::string characterSkinBefore;
};

// Steps through the outfits of a character, by their pictures, and puts one on.
class OutfitCarousel {
public:
    static void Describe(ClassInfo<OutfitCarousel>& c);
    void Begin(const std::string& characterName, std::vector<std::string> outfitIds);
    void Next() { ShowOutfit(current + 1); }
    void Previous() { ShowOutfit(current + outfits.size() - 1); }
    Event<Ref<engine::Sprite>> OnApplied; // for the view of its item

protected:
    void PutOn();
    Ref<engine::Image> picture;

private:
    void ShowOutfit(size_t number);

    Ref<BaseCharacter> character;
    std::vector<std::string> outfits;
    size_t current = 0;
};

// It is opened with the character's name and the outfits' ids.
class SkinCustomizeDialog : public BaseDialog, public OutfitCarousel {
public:
    static void Describe(ClassInfo<SkinCustomizeDialog>& c);
    void OnOpen(const Params& param) override;
    void Apply();
};

// The same inside another window.
class UISkinCustomizePopUp : public UIPopupWindow, public OutfitCarousel {
public:
    static void Describe(ClassInfo<UISkinCustomizePopUp>& c);
    void Apply();
};
