#pragma once
#include "core/conditions/condition.h"
#include "economy/products/product.h"
#include "engine/draw/sprite.h"
#include "events/special_events/special_event_item.h"

// Invites guests to give their garden an address, and has the present for those who do. It always runs: the garden
// calls the player over once, and from then on there is its icon, a stamp. Who taps that and still gives no address has
// put it away: the settings offer the same.
class QuillonIdEventItem : public SpecialEventItem {
public:
    QuillonIdEventItem() { alwaysRuns = true; }
    static void Describe(ClassInfo<QuillonIdEventItem>& c);

    const std::vector<Products::Product>& Products() const { return products; }
    const Ref<engine::Sprite>& SpriteIcon() const { return spriteIcon; }
    const Ref<engine::Sprite>& SpriteIconReward() const { return spriteIconReward; }
    bool IsRewardRecived() const { return isRewardRecived; }
    void SetIsRewardRecived(bool value) { isRewardRecived = value; }
    bool NeedShowPopup() const;
    // Once, to whoever has registered: granted, written down and saved in one go, then shown.
    void TryGiveReward();

    void Init() override;
    void Prepare() override;
    void Keep(EventRecord& record) override;
    bool IsIconVisible() const override;
    void OnIconClick() override;
    void UpdatedPrepared() override;
    void TryShowPopup() override;

private:
    static void OpenInvitation(PopupCallback onClose = {});
    void PutStampAway();

    Ref<engine::Sprite> spriteIcon, spriteIconReward;
    Ref<Condition> showPopUpCondition; // none: always
    int numberImpressionsPerSession = 1;
    int numberImpressionsPerDay = 1; // so many days after the game was last saved
    std::vector<Products::Product> products;
    bool isRewardRecived = false, isPutAway = false;
    int shownPerSession = 0, lastShowData = -1;
};
