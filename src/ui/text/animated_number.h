/*
 * Declares a number that a label shows as it is, divided, multiplied or counting, and the default
 * class for it. Init ties it to a label and a format; the start value is then the base from which
 * the other methods derive what they show. The animated ones work out their target and hand it to
 * the SetTextAnimated with three arguments, and AnimateCountCompleted lets a caller wait for the
 * end.
 */
#pragma once
#include "engine/ui/text.h"
#include "prelude.h"

// A number in a label that can run to another one. Counting leaves StartValue as it is; dividing by 0 gives 0.
class IAnimatedNumericText {
public:
    virtual ~IAnimatedNumericText() = default;
    virtual int StartValue() const = 0;
    virtual void SetStartValue(int value) = 0;
    virtual bool AnimateCountCompleted() const = 0;
    // The number stands for the {0} of `formatText`, or alone if that is empty.
    virtual void Init(const Ref<engine::Text>& targetText, std::string formatText) = 0;
    virtual void SetDividedStartValue(int startValue, int scalar) = 0;
    virtual void SetDefaultText() = 0;
    virtual void SetDividedText(int scalar) = 0;
    virtual void SetMultipliedText(int scalar) = 0;
    virtual void SetTextAnimated(int toValue, float duration) = 0;
    virtual void SetTextAnimated(int fromValue, int toValue, float duration) = 0;
    virtual void SetText(int value) = 0; // only its digits
    virtual void SetDividedTextAnimated(int scalar, float duration) = 0;
    virtual void SetMultipliedTextAnimated(int scalar, float duration) = 0;
};

// A view with such a number; result windows wait for them or skip them.
class IAnimatedNumericTextItem {
public:
    virtual ~IAnimatedNumericTextItem() = default;
    virtual const Shared<IAnimatedNumericText>& AnimatedNumericText() const = 0;
    virtual void InitAnimatedNumericText() = 0;
};

class DefaultAnimatedNumericText : public Watched, public IAnimatedNumericText {
public:
    // Rounds toward 0: 7 by 2 gives 3, and -7 by 2 gives -3. The 64-bit step keeps the division of
    // the lowest int by -1 from overflowing.
    static int Divided(int value, int scalar) { return scalar ? int(int64_t(value) / scalar) : 0; }

    int StartValue() const override { return startValue; }
    void SetStartValue(int value) override { startValue = value; }
    bool AnimateCountCompleted() const override { return completed; }
    void Init(const Ref<engine::Text>& target, std::string format) override;
    // Stores the quotient, and later calls work from that: 100 by 4 stores 25, and
    // SetMultipliedText(2) then shows 50.
    void SetDividedStartValue(int value, int scalar) override { startValue = Divided(value, scalar); }
    void SetDefaultText() override { Show(startValue); }
    void SetDividedText(int scalar) override { Show(GetDividedValue(scalar)); }
    void SetMultipliedText(int scalar) override { Show(GetMultipliedValue(scalar)); }
    void SetTextAnimated(int toValue, float duration) override { SetTextAnimated(startValue, toValue, duration); }
    void SetTextAnimated(int fromValue, int toValue, float duration) override;
    void SetText(int value) override { targetText->SetText(std::to_string(value)); }
    // Counts from the start value to its quotient: with 100 and a scalar of 4, from 100 down to
    // 25.
    void SetDividedTextAnimated(int scalar, float duration) override {
        SetTextAnimated(GetDividedValue(scalar), duration);
    }
    void SetMultipliedTextAnimated(int scalar, float duration) override {
        SetTextAnimated(GetMultipliedValue(scalar), duration);
    }

    bool HasFormatText() const { return !formatText.empty(); }
    int GetDividedValue(int scalar) const { return Divided(startValue, scalar); }
    // Multiplied in 64 bits but returned as an int, so the product has to fit one.
    int GetMultipliedValue(int scalar) const { return int(int64_t(startValue) * scalar); }

    Event<> OnAnimationCompleted;

private:
    void Show(int value);
    void OnCountEnded();

    Ref<engine::Text> targetText;
    std::string formatText;
    int startValue = 0;
    // False until Init, and while a count runs.
    bool completed = false;
};
