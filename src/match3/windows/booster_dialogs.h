#pragma once
#include "economy/booster_type.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
class Image;
class Text;
} // namespace engine

// A booster to take along: chosen, or how many there are, or a plus, or a lock.
class UIBoosterElement : public Component {
public:
    static void Describe(ClassInfo<UIBoosterElement>& c);
    void UpdateElement();

    BoosterType boosterType = BoosterType::None;

private:
    Ref<engine::Text> countTextElement;
    Ref<SceneObject> goLocked, goPlus, goCounter, goMark;
    Ref<engine::Button> boosterButton;
    std::vector<Ref<engine::Image>> images;
    Color grayColor;
};

// A row of them. It keeps nothing: what is chosen, the session knows.
class UIBuyBoostersPanel : public Component {
public:
    static void Describe(ClassInfo<UIBuyBoostersPanel>& c);
    void OnBoosterButtonClick(BoosterType type, bool buy);
    void OpenBuyBoosterWindow(BoosterType type);
    void UpdateBoosters();
    Ref<UIBoosterElement> GetBoosterElementByType(BoosterType type) const;

private:
    void Choose(BoosterType type) { OnBoosterButtonClick(type, false); }
    void ProcessBuyPopupCallback(BoosterType booster, const PopupCallbackParameters& result);

    std::vector<Ref<UIBoosterElement>> boosterElements;
};

// How many of one booster? Opened with its type and price; accepted, it hands back the amount, and whoever opened it
// charges.
class BuyBoosterDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<BuyBoosterDialog>& c);
    void OnOpen(const Params& param) override;
    void AddBooster() { SetAmount(currentAmount + 1); }
    void SubstractBooster() { SetAmount(currentAmount - 1); }
    void ButtonBuyAction() { CloseWindow({PopupCallbackType::Accepted, currentAmount}); }
    void ButtonCloseAction() { OnDeclineButtonClick(); }
    int TotalPrice() const { return currentAmount * coinsPerBooster; }

private:
    void SetAmount(int amount);

    Ref<engine::Image> boosterIcon;
    Ref<engine::Text> CoinsCount, counterTextElement;
    int coinsPerBooster = 0, currentAmount = 1;
};

// A booster is there from now on. Opened with its type.
class BoosterUnlockedDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<BoosterUnlockedDialog>& c);
    void OnOpen(const Params& param) override;
    void TryCloseWindowByEscapeButton() override { OnAcceptButtonClick(); }

private:
    Ref<engine::Image> boosterIcon;
    Ref<engine::Text> boosterName;
};

// From which level on a booster is there. Opened with its type.
class BoosterInfoDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<BoosterInfoDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Image> boosterIcon;
    Ref<engine::Text> infoText;
    std::string textKey;
};
