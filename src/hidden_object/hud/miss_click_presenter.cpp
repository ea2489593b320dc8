/*
 * Puts a mark where a tap found nothing, with a price beside it when the miss cost seconds. The
 * listener takes a miss from the controller to the virtual OnMissClicked, which picks the marker
 * and hands it to Show. The variant without time uses the plain marker alone and may open the
 * cooldown window after it.
 */
#include "hidden_object/hud/miss_click_presenter.h"

#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/rules/miss_click.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

MissClickPresenter::MissClickPresenter(IMissClickController& controller, const Ref<SceneObject>& parent,
                                       Shared<TimeRestrictionController> clock)
    : missClickItem(LevelScene::Make("MissClickItem", parent)),
      timeMissClickItem(LevelScene::Make("TimeMissClickItem", parent)), clock(std::move(clock)) {
    listener.On(controller.OnMissClicked, [this](const MissClickedData& miss) { OnMissClicked(miss); });
}

void MissClickPresenter::OnMissClicked(const MissClickedData& miss) {
    // Penalty is tested first, so a miss that costs nothing never touches the clock; one with a
    // price needs it to be there.
    if (miss.Penalty <= 0 || clock->IsInfinity) return Show(missClickItem, miss.Position);
    const Ref<engine::Text> price = timeMissClickItem->GetInChildren<engine::Text>(true);
    price->SetText(engine::Format("-{0}s", miss.Penalty));
    const engine::RectTransform& sheet = *engine::RectTransform::Of(timeMissClickItem->Parent());
    const Rect screen = sheet.LocalRect(); // beside its edge the price moves inwards
    const float x = sheet.ToLocal(miss.Position).x;
    // Only the price shifts, the marker stays at the tap. On a sheet from -400 to 400 a tap at x =
    // 380 gives 350 - 380 = -30, and one at 100 gives 0. std::clamp wants its bounds in order, so
    // the sheet must be at least 100 wide.
    price->Transform().SetAnchoredPosition({std::clamp(x, screen.x + 50, screen.Right() - 50) - x, 0});
    Show(timeMissClickItem, miss.Position);
}

void MissClickPresenter::Show(const Ref<SceneObject>& marker, Vector3 screen) {
    marker->SetActive(false); // off and on, so that its animation starts again
    marker->SetPosition(screen);
    marker->SetActive(true);
}

void MissClickNoTimePresenter::OnMissClicked(const MissClickedData& miss) {
    Show(missClickItem, miss.Position);
    if (miss.IsShowCoolDown) Windows()->GetWindow(UIConstants::DIALOG_COOLDOWN_HO)->Open();
}
