#pragma once
#include "events/wheel/fortune_wheel_controller.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
class Text;
} // namespace engine

namespace FortuneWheel {

// The helm of Rook's balloon: a sector for each of its spokes.
class WheelComponent : public Component {
public:
    static void Describe(ClassInfo<WheelComponent>& c);
    void Show(const WheelData& wheel);
    void Spin(int sector, Action<> spinEnd); // twenty times round, to that one

private:
    Ref<SceneObject> disc;
    std::vector<Ref<SceneObject>> slots; // from the top against the clock
};

} // namespace FortuneWheel

// One free turn, and then one for money, beside which its odds hang.
class FortuneWheelDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<FortuneWheelDialog>& c);
    void OnSpinButtonClick();
    void OnOpen(const Params& param) override;

private:
    bool IsForSale() const;
    void LoadData();
    void UpdateView();
    void UpdateTimer();
    void ShowOdds();
    void OnSpinEnd(const Products::Product& product);
    void SetTurning(bool turning);

    Ref<FortuneWheel::WheelComponent> freeWheelComponent, paidWheelComponent;
    Ref<engine::Text> dayLabel, timerLabel, buttonLabel, oddsPrizes, oddsTurns;
    Ref<engine::Button> spinButton, closeButton;
    Ref<SceneObject> odds;
    std::unique_ptr<FortuneWheelWindowHelper> helper;
    FortuneWheel::WheelType shownType{};
};

// The wheel in the bank: whether a turn waits, and when the next one does.
class FortuneWheelBankItem : public Component {
public:
    static void Describe(ClassInfo<FortuneWheelBankItem>& c);
    void OnClick();
    void ResetFortuneWheel(); // for testers
    void OnEnabled() override;

private:
    void CheckIconState();

    Ref<engine::Button> button;
    Ref<engine::Text> buttonLabel, timerLabel, nowBetterText;
    Ref<SceneObject> freeWheel, paidWheel, arrowPointer; // the arrow points at a free turn
};
