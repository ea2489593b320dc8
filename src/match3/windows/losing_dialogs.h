#pragma once
#include "core/settings/game_settings.h"
#include "match3/levels/collecting_progress_data.h"
#include "match3/windows/complexity.h"

class UIBuyBoostersPanel;
class UICollectTaskInfo;

// A power-up that comes with more moves.
class UIBoosterInFail : public Component {
public:
    static void Describe(ClassInfo<UIBoosterInFail>& c);
    Ref<engine::Text> Label;
    Ref<engine::Image> Image;
};

// A window over a level that isn't won yet: it shows what is missing, and the player plays on or gives up.
class LevelAtStakeDialog : public ComplexityDialog {
public:
    static void Describe(ClassInfo<LevelAtStakeDialog>& c);
    virtual void ButtonPlayAction() = 0;
    virtual void ButtonCloseAction(); // gives up
    void TryCloseWindowByEscapeButton() override { ButtonCloseAction(); }

protected:
    void ShowGoals(int Match3Engine::CollectingProgressData::*counted);
    static void Sigh();
    // False, with the way to more of them, when the player has too few coins.
    bool Pay(int price);
    // Ends the level as lost; its life is taken.
    void Lose(std::string_view reason);
    virtual void Exit() = 0;

    Ref<SceneObject> TaskItemsContainer;
    Ref<UICollectTaskInfo> TaskItemTemplate;
};

// More moves for coins, or for nothing while an event gives them away.
class OutOfMovesDialog : public LevelAtStakeDialog {
public:
    static void Describe(ClassInfo<OutOfMovesDialog>& c);
    // With the goals and how often the moves ran out; or, from a tutorial, with `true`.
    void OnOpen(const Params& param) override;
    void SetData(int failNumber);
    // In a tutorial the deal is a gift, and can't be refused.
    void SetFUEMode(bool value);
    static bool IsAlmostDone(); // only a little is missing in the level

    void ButtonPlayAction() override;
    void FreeButtonAction();
    void ButtonCloseAction() override;

    Ref<SceneObject> PurchaseButton;

private:
    void Exit() override;
    void ListPowerups();
    bool ApplyDeal();

    Ref<engine::Text> headline, CoinsCount, MovesInBonusCount, freeMovesInBonusCount;
    Ref<SceneObject> BoostersContainer, Plus, FreeButton, freeMoves, defaultMoves, priceCoin, giftBox;
    Ref<UIBoosterInFail> BoosterPrefab;
    Ref<engine::Sprite> BombIcon, DynamiteIcon, WarheadsIcon, LightningIcon, HammerIcon;
    std::string FueTextKey;
    GameSettings::DealForFail actualDeal;
    bool fueMode = false;
};

// A lizard has reached the top; coins bring it back.
class LizardRunAwayDialog : public LevelAtStakeDialog {
public:
    static void Describe(ClassInfo<LizardRunAwayDialog>& c);
    void OnOpen(const Params& param) override;
    void ButtonPlayAction() override;

private:
    void Exit() override;
    Ref<engine::Text> CoinsCount;
};

// Does the player really want to leave?
class QuitMatch3Dialog : public LevelAtStakeDialog {
public:
    static void Describe(ClassInfo<QuitMatch3Dialog>& c);
    void OnOpen(const Params& param) override;
    void ButtonPlayAction() override;

private:
    void Exit() override;
    Ref<engine::Text> LabelDescription;
    Ref<SceneObject> goBrokenHeart, goInfiniteLives, fruit;
    Ref<SceneObject> ContentText; // only on the main ladder, where a layout has it
};

// After a lost level: once more, or back to the garden.
class TryLevelAgainDialog : public ComplexityDialog {
public:
    static void Describe(ClassInfo<TryLevelAgainDialog>& c);
    // With anything, when it only comes back from buying energy.
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void ButtonRetryAction();
    void ButtonCloseAction();
    void TryCloseWindowByEscapeButton() override { ButtonCloseAction(); }
    bool hasCostEnergy = true; // the lost one; else there was none left to take

private:
    static void Leave();

    Ref<engine::Text> levelNum, descriptionText;
    Ref<SceneObject> heartImg, infinityHeartImg, fruit;
    Ref<UIBuyBoostersPanel> buyBoostersPanel; // where a layout has one
};
