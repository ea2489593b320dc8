/*
 * Tells the engine by which names the parts of a lesson can be written in data, and finds the
 * asset that holds a lesson's acts. The enum functions pair values with texts, and the class
 * functions list fields, with those of the base class TutorialObject registered first.
 * TutorialActCollection::Of then loads the collection that belongs to a TutorialType.
 */
#include "hidden_object/classic/lessons/tutorial_act.h"

#include "core/settings/resource_manager.h"
#include "engine/scene/layout.h"

void Describe(EnumNames<CompleteActionType>& names) {
    using enum CompleteActionType;
    // The texts tie data to the values, so a changed text would leave data that uses it without a
    // match. The spelling in FinishCrachedRenovation is therefore part of the format. A new action
    // needs its pair here before data can name it.
    names.Add("OpenHOStartWindow", OpenHOStartWindow).Add("TapHoStartButton", TapHoStartButton);
    names.Add("TapTaskMenuButton", TapTaskMenuButton).Add("TapAnyArea", TapAnyArea).Add("TapOnHO", TapOnHO);
    names.Add("TapHintButton", TapHintButton).Add("ZoomIn", ZoomIn).Add("ZoomOut", ZoomOut).Add("TapDoIt", TapDoIt);
    names.Add("TapReady", TapReady).Add("LongTapOnChair", LongTapOnChair).Add("FinishRenovation", FinishRenovation);
    names.Add("WaitPredefinedItem", WaitPredefinedItem).Add("ItemCollected", ItemCollected);
    names.Add("UseKeyBooster", UseKeyBooster).Add("UseRadarBooster", UseRadarBooster).Add("SelectOption", SelectOption);
    names.Add("FinishCrachedRenovation", FinishCrachedRenovation).Add("OpenFinishHOWindow", OpenFinishHOWindow);
    names.Add("TapOnBackToRenovationButton", TapOnBackToRenovationButton).Add("HOEnter", HOEnter);
    names.Add("CompleteHOLevel", CompleteHOLevel).Add("None", None).Add("TapOnButton", TapOnButton);
    names.Add("ActivateCollection", ActivateCollection).Add("ClansButtonPressed", ClansButtonPressed);
    names.Add("ClansTutorPopupContinuePressed", ClansTutorPopupContinuePressed);
    names.Add("UseChronometerBooster", UseChronometerBooster).Add("UseFastStartBooster", UseFastStartBooster);
}

void Describe(EnumNames<TutorialArrow::ObjectType>& names) {
    names.Add("ui", TutorialArrow::ObjectType::ui).Add("sprite", TutorialArrow::ObjectType::sprite);
}
// Each enum has its own list, so texts such as none, left and right can stand in several of them
// without a clash.
void Describe(EnumNames<TutorialPopup::CharacterPosition>& names) {
    using enum TutorialPopup::CharacterPosition;
    names.Add("none", none).Add("left", left).Add("right", right);
}
void Describe(EnumNames<TutorialPopup::BubbleType>& names) {
    names.Add("button", TutorialPopup::BubbleType::button).Add("simple", TutorialPopup::BubbleType::simple);
}
void Describe(EnumNames<TutorialPopup::BubbleAnchor>& names) {
    using enum TutorialPopup::BubbleAnchor;
    names.Add("right", right).Add("center", center).Add("left", left);
}
void Describe(EnumNames<TutorialPopup::Tail>& names) {
    using enum TutorialPopup::Tail;
    names.Add("none", none).Add("top", top).Add("bottom", bottom);
    names.Add("centerBottom", centerBottom).Add("rightBottom", rightBottom);
}
void Describe(EnumNames<TutorialSublingIndex::SublingIndex>& names) {
    names.Add("first", TutorialSublingIndex::SublingIndex::first).Add("last", TutorialSublingIndex::SublingIndex::last);
}
void Describe(EnumNames<TutorialCameraManagement::ActionType>& names) {
    names.Add("lockCamera", TutorialCameraManagement::ActionType::lockCamera);
    names.Add("unlockCamera", TutorialCameraManagement::ActionType::unlockCamera);
}

void TutorialArrow::Describe(ClassInfo<TutorialArrow>& c) {
    c.Base<TutorialObject>();
    FIELDS(c, type, position, rotation, scale, anchor);
}
void TutorialFX::Describe(ClassInfo<TutorialFX>& c) {
    c.Base<TutorialObject>();
    FIELDS(c, position, scale);
}
void TutorialDisabledArea::Describe(ClassInfo<TutorialDisabledArea>& c) {
    c.Base<TutorialObject>();
    FIELDS(c, prefab);
}
void TutorialPopup::Describe(ClassInfo<TutorialPopup>& c) {
    c.Base<TutorialObject>();
    FIELDS(c, characterShow, bubleType, bubbleAnchor, tail, bubblePosition, bubblePixelScale, text, isOtherPosition);
    FIELDS(c, otherPosition, characterUnderUILayer, stopTimers);
}
void TutorialSublingIndex::Describe(ClassInfo<TutorialSublingIndex>& c) {
    c.Base<TutorialObject>();
    FIELDS(c, sublingIndex);
}
void TutorialCameraManagement::Describe(ClassInfo<TutorialCameraManagement>& c) {
    c.Base<TutorialObject>();
    FIELDS(c, actionType);
}
void WaitTapHO::Describe(ClassInfo<WaitTapHO>& c) {
    c.Base<TutorialObject>();
    FIELDS(c, index);
}

// The base is Asset here, not TutorialObject: this is the resource itself that Of loads by its
// path, and tutorial holds the acts.
void TutorialActCollection::Describe(ClassInfo<TutorialActCollection>& c) {
    c.Base<Asset>();
    FIELDS(c, tutorial);
}

Ref<TutorialActCollection> TutorialActCollection::Of(TutorialType type) {
    // The path ends in the printed name of the type, so a value printed as X is looked for at
    // Tutorial/_X. Renaming the value means renaming its asset.
    const std::string path = "Tutorial/_" + engine::PrintValue(engine::TypeOf<TutorialType>(), &type);
    const auto acts = ResourceManager::GetResource<TutorialActCollection>(path);
    // A collection without acts is treated like a missing one: both are logged and give an empty
    // Ref, which callers must check for. A Ref that isn't empty has at least one act.
    if (acts && !acts->tutorial.empty()) return acts;
    Log::Error("The lesson " + path + " has no acts");
    return {};
}
