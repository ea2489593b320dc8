#pragma once
#include "engine/ui/canvas.h"
#include "ui/hud/i_hud_item.h"

// What all HUDs have in common: elements that are shown and hidden by their groups.
class HUDWindow : public BaseDialog, public IHUDItem {
public:
    static void Describe(ClassInfo<HUDWindow>& c);
    bool IsHUDWindowOpened() const override { return IsOpened(); }
    void TryCloseWindowByEscapeButton() override {}

    using IHUDItem::ShowTopElements;
    void ShowHUD() override; // not in a hidden-object level
    void HideHUD(UIAnimationMode animMode) override;
    void ShowTopElements(TopHUDConstraints constraints, HUDSortingLayer sortingLayer) override;
    void ShowTopElements(UIAnimationMode animMode, UIAnimationMode hideOtherAnimMode, TopHUDConstraints constraints,
                         HUDSortingLayer sortingLayer) override;
    void ShowBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                            HUDSortingLayer sortingLayer) override;
    void HideBottomElements(UIAnimationMode animMode, BotHUDConstrains constrains,
                            HUDSortingLayer sortingLayer) override;
    void HideTopElements(UIAnimationMode animMode, TopHUDConstraints constraints,
                         HUDSortingLayer sortingLayer) override;
    void HideDirectTopElement(UIAnimationMode animMode, TopHUDConstraints constraints,
                              HUDSortingLayer sortingLayer) override;

    // As ShowTopElements was asked last, so that a window above can put it back.
    TopHUDConstraints CurrentConstraints() const { return currentConstraints; }
    TopHUDConstraints ShownTopElements() const { return shownTop; } // without those that were hidden since
    HUDSortingLayer CurrentSortingLayer() const { return currentSortingLayer; }

protected:
    static bool IsInLevelScene();

    std::vector<TopHUDElement> topHUDElements;
    std::vector<BotHUDElement> bottomHUDElements;

private:
    void SortTop(HUDSortingLayer layer);
    void SortBottom(HUDSortingLayer layer);
    Ref<engine::Canvas> topElementsCanvas, RBCanvas, LBCanvas;
    TopHUDConstraints currentConstraints = TopHUDConstraints::NONE, shownTop = TopHUDConstraints::NONE;
    HUDSortingLayer currentSortingLayer = HUDSortingLayer::Default;
};
