#pragma once
#include "economy/booster_type.h"
#include "hidden_object/data/ho_configuration.h"
#include "hidden_object/results/level_dialog.h"

class IFlyEffectPresenter;
class UIEnergyPrice;
class UINextWish;
class UIPreLevelBoosterSelector;
struct HOInitializationData;
namespace engine {
class Image;
class Sprite;
class Text;
} // namespace engine

// Stands between the wish to play and the level: the room, its mode, its price, the streak's chest and the boosters to
// take along. It charges nothing itself. Whoever opens it hears Accepted when the level starts or a shop takes its
// place; closed inside a level's scene, it leads home.
class EnterDialog : public LevelDialog {
public:
    struct Mode {
        static void Describe(ClassInfo<Mode>& c);
        HOModeType mode{};
        Ref<engine::Sprite> modeSprite;
    };
    struct GarbageMode {
        static void Describe(ClassInfo<GarbageMode>& c);
        GarbageType mode{};
        Ref<engine::Sprite> modeSprite;
    };
    static void Describe(ClassInfo<EnterDialog>& c);

    // ---- Buttons; of play and close only the first counts
    void OnAcceptButtonClick() override;
    void OnDeclineButtonClick() override;
    virtual void ShowInfoButton();   // all chests
    virtual void ShowRewardButton(); // what this one holds
    void ShowStarsButton();          // what the room's stars are for
    void ShowModeButton();           // how one searches this time

    // ---- For tutorials
    Ref<SceneObject> playButton, previewRoot, fueOldUserHOSelectArea;
    Ref<UIPreLevelBoosterSelector> preLevelBoosterSelector;
    void HideFUE() { fuePlayButtonArrow->SetActive(false); }
    void Unlock() { isLocked = false; }
    // Says, once, that no more keys are needed.
    virtual void TryShowStartCoinModePopup();

    void OnOpen(const Params& param) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void TryCloseWindowByEscapeButton() override { OnDeclineButtonClick(); }

protected:
    virtual Shared<HOInitializationData> GetHOInitializationData(const Params& param);
    virtual void TryShowBoostersFUE();
    virtual void ShowLevel();
    virtual void OpenUpdateDialog(bool startDownloadOnOpen); // for the room's content
    bool IsRoomLoaded() const;
    virtual bool IsNewRoom() const;
    virtual void ShowChest();
    virtual bool TryShowEnergyFUE();
    // What the level costs flies to its button, from the counter.
    virtual Shared<IFlyEffectPresenter> GetDecreaceEnergyEffect(int lives, int endLives);
    virtual Shared<IFlyEffectPresenter> GetUnlimEnergyEffect();
    Vector3 EnergyTarget() const;

    Ref<UINextWish> wishBesideHelpers; // as long as nothing else lies there
    Shared<HOInitializationData> selection;
    Ref<engine::Image> previewImage;
    Ref<engine::Text> headerText;
    Ref<SceneObject> mode;

private:
    bool ShowChestIsLocked(); // false once it isn't
    void ShowEnergyCounter();
    Ref<engine::Sprite> ModeSprite() const;

    void StartLevel();
    void OpenShop(const Ref<BaseDialog>& shop, Params param); // and come back
    void OnSelectBooster(BoosterType type, bool isOwned);

    Ref<engine::Text> chestLockBubbleText;
    Ref<engine::Image> magnifierImage;
    std::vector<Mode> modes;
    std::vector<GarbageMode> garbageModes;
    Ref<UIEnergyPrice> energyPrice;
    Ref<UINextWish> nextWish; // as long as there is nothing to take along
    Ref<SceneObject> newHOBubbleObj, fuePlayButtonArrow, takeAlong;
    Ref<SceneObject> chestSpawnRoot, rewardSpawnRoot, chestRewardBubble, chestLockBubble, chestLock;
    bool isLocked = false;
    bool keepsBoosters = false; // over a visit to a shop
};
