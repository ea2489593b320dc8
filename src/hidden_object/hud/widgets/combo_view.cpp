/*
 * Shows the combo's level and the time left for it, both taken from the controller's events.
 * Initialize subscribes and then draws the present state, so it has to come before any event
 * counts. Each change of level goes through Show, which sets the text and calls the wire for that
 * kind of change, while SetRing fills and turns the ring.
 */
#include "hidden_object/hud/widgets/combo_view.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/rules/combo.h"

void ComboView::Describe(ClassInfo<ComboView>& c) {
    c.Base<Component>();
    FIELDS(c, timeProgressBar, comboText, spinTransform, onComboActive, onComboInavtive, onComboChange);
}

void ComboView::Initialize(Shared<IComboController> itsController) {
    controller = std::move(itsController);
    // A second Initialize would otherwise leave the earlier subscriptions in place.
    listener.Stop();
    listener.On(controller->OnComboChange, [this](const ComboData& data) { OnComboChange(data); });
    listener.On(controller->OnTimeComboChange, [this](float left) {
        // With 3 of 12 left the part is 0.25, and the spinner stands at -90 degrees. The checks
        // keep the ring empty without a combo and avoid a division by zero.
        SetRing(controller->Combo() != 0 && controller->MaxTime() > 0 ? left / controller->MaxTime() : 0);
    });
    Show(controller->Combo(), onComboInavtive);
    SetRing(controller->Combo() != 0 ? 1 : 0);
}

void ComboView::OnComboChange(const ComboData& data) {
    // A real change outdates the preview, whose delayed step would call a wire a second time.
    preview.Kill();
    Show(data.Combo, data.Combo == 0 ? onComboInavtive : data.Combo == 1 ? onComboActive : onComboChange);
}

void ComboView::Show(int level, const engine::Wire& change) {
    // Without a combo the text still reads 1, so levels 0 and 1 differ only by their wire.
    comboText->SetText(std::to_string(std::max(level, 1)));
    change.Call(*this);
}

void ComboView::UpdateTime() { SetRing(1); }

void ComboView::CompleteMaxComboPreview() {
    Show(10, onComboActive);
    // It is what the chain can come to, not where it begins.
    preview = engine::Tween::Sequence().Wait(1.2f).Then(this, [this] {
        if (controller) Show(controller->Combo(), controller->Combo() == 0 ? onComboInavtive : onComboActive);
    });
}

void ComboView::SetRing(float part) {
    timeProgressBar->SetFillAmount(part);
    if (spinTransform) spinTransform->SetLocalAngles({0, 0, -360 * part});
}
