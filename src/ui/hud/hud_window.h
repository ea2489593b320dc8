#pragma once
#include "engine/ui/canvas.h"
#include "ui/hud/i_hud_item.h"

class UIEnergyElement;

// What all HUDs have in common: elements that are shown and hidden by their groups, and make room for whoever needs it;
// and counters that lead to where there is more.
class HUDWindow : public BaseDialog, public IHUDItem {
public:
    static void Describe(ClassInfo<HUDWindow>& c);

    // The present one makes room until the hold is given back. What is named stays, and counters among it stand above
    // the windows. The latest hold that is left decides which. Without any, everything comes back, but in a
    // hidden-object level nothing.
    [[nodiscard]] static Hold Away(TopHUDConstraints counters = TopHUDConstraints::NONE,
                                   BotHUDConstrains buttons = BotHUDConstrains::NONE,
                                   UIAnimationMode animMode = UIAnimationMode::Default);
    // While one is held, the counters only show what lands on them: a tap would lead away from the window below them.
    static inline Holds takesNoTaps;
    // In a room or at the stall. What is at stake stands in a window there, so nothing may lead away from it.
    static bool IsPlayingLevel();
    bool IsHUDWindowOpened() const override { return IsOpened(); }
    void TryCloseWindowByEscapeButton() override {}
    void OnFrame() override;
    void OpenEnergyShop() override;
    void OpenBoostersShop() override;

    using IHUDItem::ShowTopElements;
    void ShowHUD() override; // as far as nobody holds it away, and not in a hidden-object level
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
    HUDSortingLayer CurrentSortingLayer() const { return currentSortingLayer; }

protected:
    static bool IsInLevelScene();
    bool IsHeldAway() const { return !claims.empty(); }

    // Where a tap on the counter leads now, if anywhere. A plus stands on it for as long as it does.
    virtual Action<> WayToEnergy();
    virtual Action<> WayToCoins();
    virtual const char* EnergyShop() const;  // its window
    virtual const char* CoinsSource() const; // what statistics call this HUD

    Ref<UIEnergyElement> energyElement;
    Ref<SceneObject> coinsPlus;
    std::vector<TopHUDElement> topHUDElements;
    std::vector<BotHUDElement> bottomHUDElements;

private:
    struct Claim {
        TopHUDConstraints counters;
        bool hidesButtons;
        Holds held;
    };
    Hold MakeRoom(TopHUDConstraints counters, BotHUDConstrains buttons, UIAnimationMode animMode);
    void OnGivenBack(const Claim* claim);
    bool AreButtonsHidden() const;
    void ShowWhatStays();
    std::vector<std::unique_ptr<Claim>> claims; // the latest last

    void SortTop(HUDSortingLayer layer);
    void SortBottom(HUDSortingLayer layer);
    Ref<engine::Canvas> topElementsCanvas, RBCanvas, LBCanvas;
    TopHUDConstraints currentConstraints = TopHUDConstraints::NONE;
    HUDSortingLayer currentSortingLayer = HUDSortingLayer::Default;
};

// The room that somebody has of the HUD. It lies on his object, so it comes back when that vanishes.
//     HudRoom::Of(*this) = HUDWindow::Away(TopHUDConstraints::COINS);
class HudRoom : public Component {
public:
    static void Describe(ClassInfo<HudRoom>& c) { c.Base<Component>(); }
    static Hold& Of(Component& owner) { return owner.Object().GetOrAdd<HudRoom>()->hold; }
    static Hold TakeFrom(Component& owner) {
        const Ref<HudRoom> room = owner.Get<HudRoom>();
        return room ? std::move(room->hold) : Hold();
    }
    // Whether another window waits for this one to close; it may want the room, too.
    static inline std::function<bool()> isWanted;

private:
    Hold hold;
};
