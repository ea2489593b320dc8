#include "ui/hud/hud_window.h"

#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"

void HUDWindow::Describe(ClassInfo<HUDWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, topHUDElements, bottomHUDElements, topElementsCanvas, RBCanvas, LBCanvas);
}

bool HUDWindow::IsInLevelScene() {
    const auto& scenes = SceneLoader::Instance();
    return scenes && scenes->CurrentSceneName() == GameConstants::HO_SCENE;
}

void HUDWindow::ShowHUD() {
    if (IsInLevelScene()) return;
    ShowBottomElements(UIAnimationMode::Default, BotHUDConstrains::ALL, HUDSortingLayer::Default);
    ShowTopElements(TopHUDConstraints::ALL, HUDSortingLayer::Default);
}

void HUDWindow::HideHUD(UIAnimationMode animMode) {
    HideBottomElements(animMode, BotHUDConstrains::NONE, HUDSortingLayer::Default);
    HideTopElements(animMode, TopHUDConstraints::NONE, HUDSortingLayer::Default);
}

void HUDWindow::ShowTopElements(TopHUDConstraints constraints, HUDSortingLayer sortingLayer) {
    ShowTopElements(UIAnimationMode::Default, UIAnimationMode::Immediate, constraints, sortingLayer);
}

void HUDWindow::ShowTopElements(UIAnimationMode animMode, UIAnimationMode hideOtherAnimMode,
                                TopHUDConstraints constraints, HUDSortingLayer sortingLayer) {
    for (const TopHUDElement& element : topHUDElements)
        if (element.IsNamedBy(constraints))
            element.Show(animMode);
        else
            element.Hide(element.IsNamedBy(currentConstraints) ? animMode : hideOtherAnimMode);
    currentConstraints = shownTop = constraints;
    SortTop(sortingLayer);
}

void HUDWindow::HideTopElements(UIAnimationMode animMode, TopHUDConstraints constraints, HUDSortingLayer sortingLayer) {
    for (const TopHUDElement& element : topHUDElements)
        if (!element.IsNamedBy(constraints)) element.Hide(animMode);
    shownTop = TopHUDConstraints(uint8_t(shownTop) & uint8_t(constraints));
    SortTop(sortingLayer);
}

void HUDWindow::HideDirectTopElement(UIAnimationMode animMode, TopHUDConstraints constraints,
                                     HUDSortingLayer sortingLayer) {
    for (const TopHUDElement& element : topHUDElements)
        if (element.IsNamedBy(constraints)) element.Hide(animMode);
    shownTop = TopHUDConstraints(uint8_t(shownTop) & ~uint8_t(constraints));
    SortTop(sortingLayer);
}

void HUDWindow::ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                   HUDSortingLayer sortingLayer) {
    for (const BotHUDElement& element : bottomHUDElements)
        if (element.IsNamedBy(constrains)) element.Show(animMode);
    SortBottom(sortingLayer);
}

void HUDWindow::HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                                   HUDSortingLayer sortingLayer) {
    for (const BotHUDElement& element : bottomHUDElements)
        if (!element.IsNamedBy(constrains)) element.Hide(animMode);
    SortBottom(sortingLayer);
}

void HUDWindow::SortTop(HUDSortingLayer layer) {
    currentSortingLayer = layer;
    topElementsCanvas->SetOverrideSorting(layer == HUDSortingLayer::Override);
}

void HUDWindow::SortBottom(HUDSortingLayer layer) {
    RBCanvas->SetOverrideSorting(layer == HUDSortingLayer::Override);
    LBCanvas->SetOverrideSorting(layer == HUDSortingLayer::Override);
}
