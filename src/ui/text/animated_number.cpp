/*
 * Runs a number in a label: a CounterEffect calls Show as it counts and OnCountEnded at the end.
 */
#include "ui/text/animated_number.h"

#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "ui/widgets/counter_effect.h"

void DefaultAnimatedNumericText::Init(const Ref<engine::Text>& target, std::string format) {
    targetText = target;
    formatText = std::move(format);
    // Nothing counts yet, so a wait on AnimateCountCompleted ends at once.
    completed = true;
}

void DefaultAnimatedNumericText::Show(int value) {
    if (targetText)
        targetText->SetText(engine::Format(HasFormatText() ? formatText : "{0}", engine::AmountText(value)));
}

void DefaultAnimatedNumericText::SetTextAnimated(int fromValue, int toValue, float duration) {
    completed = false;
    const auto count = MakeShared<CounterEffect>(fromValue, toValue, duration, 0.f);
    count->OnUpdate.Add(this, &DefaultAnimatedNumericText::Show);
    count->OnEnd.Add(this, &DefaultAnimatedNumericText::OnCountEnded);
    count->StartCounting();
}

void DefaultAnimatedNumericText::OnCountEnded() {
    // Set before the event, so that a listener already finds the count completed.
    completed = true;
    OnAnimationCompleted.Raise();
}
