#pragma once
#include "core/conditions/condition.h"
#include "shop/bank/soft_bank_items.h"
#include "shop/offers/i_offer.h"
#include "shop/offers/i_offer_controller.h"
#include "ui/windows/base_dialog.h"

class BaseReward;
class CrateView;
struct IUiRewardPrefabGetter;
namespace engine {
class Text;
}

class SessionOfferSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<SessionOfferSettings>& c);
    std::string offerId;                 // the controller's name
    std::string offerName;               // a piece of the server's names for it
    std::vector<std::string> placements; // shops with a row of it
    Ref<Condition> activateOfferCondition, condition;
};

struct SessionOfferData : ISoftBankData {
    bool IsSpecialOffer() const override { return true; }
    const SceneObject* GetUIAsset() const override;
    Shared<IOffer> offer;
    Shared<IOfferPack> offerPack;
    std::string offerId, triggerId;
};

// A pack that appears once a condition holds, and then stays until it is bought or the game ends. Nothing of it is
// saved.
class SessionOfferController : public Watched, public IOfferController, public ISoftBankOffer {
public:
    explicit SessionOfferController(Ref<SessionOfferSettings> settings) : settings(std::move(settings)) {}
    std::string Name() const override { return settings ? settings->offerId : std::string(); }
    const std::vector<std::string>& Placements() const override;
    bool CanShow(const std::string& trigger) override;
    void ShowOffer(const std::string& trigger) override;
    Shared<ISoftBankData> GetOfferData() const override;
    void OnProductPurchased(const Shared<IIapProduct>& product) override;
    void Update() override;

private:
    bool TryActivate();
    void Activate();
    void Deactivate();
    bool FindPack();
    bool IsValid() const { return offer && offerPack && !offer->IsExpired(); }
    bool HasVersionChanged() const;
    void TrackAvailable() const;

    Ref<SessionOfferSettings> settings; // none: it is off
    bool activated = false, isActive = false;
    Shared<IOffer> offer;
    Shared<IOfferPack> offerPack;
};

class SessionOfferDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SessionOfferDialog>& c);
    void OnOpen(const Params& param) override;
    void OnButtonClick();

protected:
    Shared<SessionOfferData> data;

private:
    void SpawnRewards(const std::vector<Shared<BaseReward>>& rewards);
    std::string descriptionKey;
    Ref<engine::Text> titleText, descriptionText, buyButtonText;
    Ref<CrateView> crate;         // shows what is in it; else
    Ref<SceneObject> rewardsRoot; // gets a view of each
    Ref<IUiRewardPrefabGetter> rewardsGetter;
};

class NoEnergyTriggerPromoDialog : public SessionOfferDialog {
    std::string GetAnalyticsWindowName() const override;
};
