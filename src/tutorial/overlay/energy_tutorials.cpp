/*
 * Gives the player a first glass of energy and explains endless energy. In the gift lesson stage 0
 * points at the counter, stage 1 gives the glass and points at its row in the shop, and the
 * closing call presses that row's button. UIFUEEnergyShopEnterDialog runs the same course and
 * changes just the hooks for the HUD, the arrows and the way the shop opens. The two lessons on
 * endless energy give nothing; they point at the counter or at the mail.
 */
#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "data/language/localization_utils.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/lives/lives_controller.h"
#include "economy/products/product_sources.h"
#include "persistence/storage_controller.h"
#include "shop/bank/soft_bank_dialog.h"
#include "shop/bank/soft_bank_rows.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/badges/notifications_panel.h"
#include "ui/hud/counters.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// The first time that energy is short, Juniper gives a glass away: at her stall, or straight from the jar while that is
// still shut. A player who leaves before he has drunk it finds it there later.
class UIFUEEnergyShop : public UIRichFUEObject {
public:
    static void Describe(ClassInfo<UIFUEEnergyShop>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, elementId);
    }
    void SendTutorialAnalytics(const DTOAnalyticsTutorial& record) {
        AnalyticsTutorialController::SendAnalyticsData(record);
    }
    void SendRewardCollect() {
        auto record = AnalyticsUtils::Common<DTOReward>();
        record.source = "Tutorial";
        // A fixed amount, not read from the offer: if the glass is to hold more, this has to
        // change with it.
        record.energy1 = 1;
        AnalyticsController::Call(&IGeneralAnalyticsHandler::RewardCollect, record);
    }

protected:
    // Stage 0 merely shows the counter. A player who leaves there has had no glass yet, so the
    // lesson doesn't count as seen.
    int TellingStage() const override { return 1; }
    virtual bool ShowsArrowsAgain() const { return true; }
    virtual void OpenEnergyStore() { Windows()->HUDManager->OpenEnergyShop(); }

    void OnSwitchStage(int index) override {
        if (index == 0) {
            Windows()->HUDManager->HideFUETutorialArrows();
            SendBOAnalytics(918);
            const auto counter = Windows()->HUDManager->GetUIHUDElement<UIEnergyElement>();
            // Without a counter there is nothing to point at, and the stage is passed over as if
            // it had been tapped.
            if (counter)
                Follow(&counter->FUERect().Object());
            else
                OnPopupClick();
        } else if (index < StageCount()) {
            OnSwitchStage1();
        } else {
            // There is a row only while the shop is open; after Drink() with the shop shut,
            // nothing is pressed here.
            if (const Ref<UISoftBankItem> row = OfferItem()) row->ButtonClick();
            if (ShowsArrowsAgain()) Windows()->HUDManager->ShowFUETutorialArrows();
            SendBOAnalytics(950);
        }
    }

private:
    void OnSwitchStage1() {
        const Shared<SoftBankItem> glass = Glass();
        if (!glass) return fueWindow->Close();
        // It has to come before the count and the gift, and lasts until the method returns, so
        // that both go into one save.
        const Hold together = Save()->SaveTogether(); // it is given once, whenever the game ends
        // Called directly and not by way of Tell(), so toldIn isn't set to this stage and
        // GiveWay() doesn't put the lesson off once the glass is given.
        CountAsSeen();
        SendRewardCollect();
        if (!Shop::IsOpen()) return Drink(*glass);
        Products::UseAll(glass->Products());
        // The shop opens after the glass was handed over, and the hole waits until the row is
        // there.
        OpenEnergyStore();
        SendBOAnalytics(930);
        Follow([this] {
            const Ref<UISoftBankItem> row = OfferItem();
            return row ? FueTargets::AreaOf(&row->Object()) : FueTargets::Area();
        });
        SendBOAnalytics(940);
    }

    void Drink(const SoftBankItem& glass) {
        // For the stall the glass is a CollectedSource, which wraps what drinking it brings. Here
        // the wrapping is skipped and the inner product is used at once.
        const auto drink = glass.First() ? glass.First()->Source().As<Products::CollectedSource>() : nullptr;
        if (!drink) return;
        // Read before Use(), because the effect needs the amounts on both sides of it: with 2
        // lives and a product worth 1, it is given 2 and 3.
        const int before = LivesController::Instance()->GetLivesAmount<StandardLives>();
        Products::Product(drink->aditionalProductCount, drink->aditionalProductSource).Use();
        MainScreenEffects::Instance()->IncreaseEnergy(fueWindow->Object().Position(), before,
                                                      LivesController::Instance()->GetLivesAmount<StandardLives>());
        if (const auto counter = Windows()->HUDManager->GetUIHUDElement<UIEnergyElement>())
            Follow(&counter->FUERect().Object());
    }

    // The first offer with this id, or nothing if the list or the offer isn't there.
    Shared<SoftBankItem> Glass() const {
        const auto items = SoftBankItemsContainer::Named("EnergyOffers");
        if (items)
            for (const auto& item : items->softBankItems)
                if (item->id == elementId) return item;
        return {};
    }
    Ref<UISoftBankItem> OfferItem() const {
        // HasWindow() is asked before the window is fetched, and IsOpened() after it: a shop that
        // exists but is closed counts as no shop.
        const auto shop = Windows()->HasWindow(UIConstants::DIALOG_SOFT_BANK)
                              ? Windows()->GetWindow<SoftBankDialog>(UIConstants::DIALOG_SOFT_BANK)
                              : nullptr;
        return shop && shop->IsOpened() ? shop->GetUIOfferObjectById(elementId) : nullptr;
    }

    // Names both the offer that is given and its row in the shop; a layout may set another.
    std::string elementId = "glass";
};

// The same, when the player wants into a room.
class UIFUEEnergyShopEnterDialog : public UIFUEEnergyShop {
    // After a search the counter would go with the window that showed it.
    void OnSwitchStage(int index) override {
        // Done before the base class handles stage 0, since that looks for the counter.
        if (index == 0) HudRoom::Of(*fueWindow) = HUDWindow::Away(TopHUDConstraints::ENERGY, BotHUDConstrains::ALL);
        UIFUEEnergyShop::OnSwitchStage(index);
    }
    // The base class still hides the arrows in stage 0; here the closing call doesn't bring them
    // back.
    bool ShowsArrowsAgain() const override { return false; }
    void OpenEnergyStore() override {
        Windows()->GetWindow(UIConstants::DIALOG_SOFT_BANK)->Open({}, {SoftBankState::Energy});
    }
};

// ---- Endless energy

class UIFUEInfiniteLives : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        if (index != 0) return;
        if (const auto counter = Windows()->HUDManager->GetUIHUDElement<UIEnergyElement>())
            Follow(&counter->FUERect().Object());
        // SwitchStage() has already shown the plain text of the key, so this replaces it with the
        // plural form that fits the minutes, one for 1 and another for 30. Without parameters the
        // plain text stays.
        if (const auto told = fueWindow->Parameters().As<InfiniteLivesFUEParams>())
            fueWindow->SetText(
                LocalizationUtils::GetPluralizedFormat(GetcurrentStage().localizationTextKey, "FUE", told->Minutes));
    }
};

class UIFUEInfiniteLivesInbox : public UIRichFUEObject {
public:
    static void Describe(ClassInfo<UIFUEInfiniteLivesInbox>& c) {
        c.Base<UIRichFUEObject>();
        METHODS(c, OnMailClick);
    }
    // In a layout with a single stage this ends the lesson, as 1 is then past the last one.
    void OnMailClick() { SwitchStage(1); }

private:
    void OnSwitchStage(int index) override {
        const auto requests = Windows()->HUDManager->GetUIHeartsNotificationElement();
        if (index == 0 && requests) Follow(&requests->Object());
    }
};

} // namespace

void AddEnergyTutorials() {
    Classes::Add<UIFUEEnergyShop>("UIFUEEnergyShop");
    Classes::Add<UIFUEEnergyShopEnterDialog>("UIFUEEnergyShopEnterDialog");
    Classes::Add<UIFUEInfiniteLives>("UIFUEInfiniteLives");
    Classes::Add<UIFUEInfiniteLivesInbox>("UIFUEInfiniteLivesInbox");
}
