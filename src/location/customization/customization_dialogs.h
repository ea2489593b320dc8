#pragma once
#include "shop/bank/bank_parameters.h"
#include "ui/windows/base_dialog.h"

class Building;
struct AnimalSkinCollectionElement;
struct BuildingCollectionElementBase;
struct BuildingSkinOption;

// Where the player chooses and buys how buildings and pets look. So far there is nothing to choose: they close at once.

class CustomizeBuildingDialog : public BaseDialog {
public:
    void OpenForBuildingsChoose(const Ref<Building>& building, PopupCallback onClose, bool freeCustomization,
                                const std::string& questId, const Shared<BuildingSkinOption>& selectedSkin,
                                const SourceParameters& source) {
        onClose({});
    }
};

class PreviewDialog : public BaseDialog {
public:
    void OpenForBuildingPurchase(PopupCallback onClose, const Shared<BuildingCollectionElementBase>& item) {
        onClose({});
    }
    void OpenAnimalPurchase(PopupCallback onClose, const Shared<AnimalSkinCollectionElement>& selectedSkin,
                            bool freeCustomization, const std::string& questId) {
        onClose({});
    }
};
