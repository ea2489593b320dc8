/*
 * Shows the thing behind a word while that word is held, first as a black shape and, when a
 * countdown has run out, in its colours. A press hands the target's id to OpenPanel, which finds
 * the scene object through the function given to Init and starts the timer. The timer feeds the
 * percent text and at its end calls MakeImageColoured; a release hides the panel and cancels the
 * countdown. Init switches the object on, and UpdateItems does nothing while it is off.
 */
#include "hidden_object/classic/hud/tooltips.h"

#include "engine/draw/renderer.h"
#include "engine/input/input.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

void HOTooltipItems::Describe(ClassInfo<HOTooltipItems>& c) {
    c.Base<Component>();
    FIELDS(c, _tooltipItems, _tooltipPanel, _tooltipImage, _progressColouredText);
}

void HOTooltipItems::Init(float itsTimeToShowColoured,
                          std::function<Ref<SceneObject>(const std::string&)> itsGetScenelet) {
    Object().SetActive(true);
    timeToShowColoured = itsTimeToShowColoured;
    getSceneletById = std::move(itsGetScenelet);
    _tooltipPanel->SetActive(false);
    for (const auto& target : _tooltipItems) {
        target->OnPointerDownAction.Add(this, &HOTooltipItems::OpenPanel);
        target->OnPointerUpAction.Add(this, &HOTooltipItems::ClosePanel);
    }
}

void HOTooltipItems::UpdateItems(const std::vector<std::string>& ids) {
    if (!Object().IsActive()) return;
    // A mismatch is only logged and the shorter length counts: with 5 ids for 6 targets the sixth
    // keeps its old id.
    if (ids.size() != _tooltipItems.size()) Log::Error("Length idArray isn't match Tooltip itemsArray");
    for (size_t i = 0; i < std::min(ids.size(), _tooltipItems.size()); ++i) _tooltipItems[i]->id = ids[i];
}

void HOTooltipItems::OpenPanel(std::string id) {
    const Rect area = engine::RectTransform::Of(_tooltipPanel.Get())->WorldRect();
    _tooltipPanel->SetPosition(engine::Input::Pointer() + Vector2{0, area.height / 4});
    const Ref<SceneObject> item = getSceneletById(id);
    const Ref<SceneObject> icon = item ? item->Find("ItemIcon") : Ref<SceneObject>();
    // Without the object or its ItemIcon the panel stays hidden and no countdown starts.
    if (!icon) return;
    _tooltipImage->SetSprite(icon->Get<engine::SpriteRenderer>()->Sprite());
    _tooltipImage->SetPreserveAspect(true);
    _tooltipImage->SetColor({0, 0, 0});
    _tooltipPanel->SetActive(true);
    _progressColouredText->Object().SetActive(true);
    timer.CountDown(timeToShowColoured, {this, &HOTooltipItems::MakeImageColoured},
                    {this, &HOTooltipItems::ChangeColouredProgressText});
    timer.Run(true);
}

void HOTooltipItems::ChangeColouredProgressText(float left) {
    // The text moves in steps of five: with 3 seconds in all and 1.9 left, 36.7 is cut to 36 and
    // shown as 35.
    const int percent = int((timeToShowColoured - left) / timeToShowColoured * 100);
    _progressColouredText->SetText(engine::PercentText(percent / 5 * 5));
}

void HOTooltipItems::MakeImageColoured() {
    _tooltipImage->SetColor({});
    _progressColouredText->Object().SetActive(false);
}

void HOTooltipItems::ClosePanel() {
    _tooltipPanel->SetActive(false);
    // A countdown left running would colour the picture after the release.
    timer.Cancel();
}
