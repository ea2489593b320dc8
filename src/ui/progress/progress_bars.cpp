/*
 * Draws progress as a slider or as the fill of an image, at once or with a delayed tween, and sets
 * marks along the bar. Slider bars work in the units of the values, image bars in a share from 0
 * to 1. Both end the running tween before they set a new state, so two tweens don't pull at one
 * bar. Marks come from ProgressBarParts, which clones a pattern and anchors the copies at their
 * share of the maximum. UIProgressBarWithParts takes the fill of each update and raises an event
 * for the marks it has passed.
 */
#include "ui/progress/progress_bars.h"

#include "engine/text/amount.h"
#include "engine/text/format.h"

using engine::Tween;

static constexpr float UsualDuration = 0.6f, UsualDelay = 1;

// The share of the bar: 30 of 120 gives 0.25, 150 of 120 gives 1. A maximum of zero or less counts
// as full, which also avoids the division.
static float Part(float value, float max) { return max > 0 ? std::clamp(value / max, 0.f, 1.f) : 1; }

// ---- Sliders

static float Shown(float value, float max, bool needGap) {
    // The gap keeps a twentieth of the bar visible even at nothing: with a maximum of 100, a value
    // of 0 is displayed as 5. Raising the upper bound to 0 keeps it from falling below the lower
    // one when the maximum is negative.
    return std::clamp(value, needGap ? max / 20 : 0, std::max(max, 0.f));
}

void UIProgressBar::SetData(float maxValue, float needValue, float oldValue, bool needAnimation, bool needGap) {
    // This and SetDataAnimated call each other, and the needAnimation flag ends it: the animated
    // one comes back with false. The qualified names keep the calls in this class, so that a
    // subclass doesn't write its text from the old value.
    if (needAnimation)
        return UIProgressBar::SetDataAnimated(maxValue, needValue, oldValue, UsualDuration, UsualDelay, {}, needGap);
    if (!slider) return;
    // A tween still under way would go on moving the slider away from the value set here.
    tween.Kill();
    // The range comes before the value, so that the value is set against the new maximum and not
    // the old one.
    slider->SetRange(slider->Min(), maxValue);
    slider->SetValue(Shown(needValue, maxValue, needGap));
}

void UIProgressBar::SetDataAnimated(float maxValue, float needValue, float oldValue, float duration, float delay,
                                    Action<> onComplete, bool needGap) {
    if (!slider) return;
    // Puts the bar at its starting point and ends an earlier tween, both before the new one is
    // made.
    UIProgressBar::SetData(maxValue, oldValue, oldValue, false, needGap);
    const float end = Shown(needValue, maxValue, needGap);
    tween = Tween::Slide(slider, end, duration);
    tween.Delay(delay).Then(std::move(onComplete));
}

void UIProgressBarWithInfo::Describe(ClassInfo<UIProgressBarWithInfo>& c) {
    c.Base<UIProgressBar>();
    FIELDS(c, infoText, infoFormat, useFullState, showFullProgressInfo, fullStateMark);
}

void UIProgressBarWithInfo::OnCreated() {
    UIProgressBar::OnCreated();
    // The listener is needed just for the full state; without useFullState the text and the mark
    // stay as they are.
    if (useFullState && slider) slider->onChange.Add(this, &UIProgressBarWithInfo::OnSliderValueChanged);
}

void UIProgressBarWithInfo::SetData(float maxValue, float needValue, float oldValue, bool needAnimation, bool needGap) {
    UIProgressBar::SetData(maxValue, needValue, oldValue, needAnimation, needGap);
    // The text has the new value at once, even while the slider is still on its way. It isn't
    // clamped: 120 of 100 is written with 120, though the slider stops at 100. Fractions are cut
    // off, so 7.9 becomes 7.
    if (infoText) infoText->SetText(engine::Format(engine::WithAmounts(infoFormat), int(needValue), int(maxValue)));
}

void UIProgressBarWithInfo::OnSliderValueChanged(float value) {
    // An exact comparison will do, since Shown clamps to the maximum itself: a value of 120 with a
    // maximum of 100 ends at exactly 100.
    const bool full = value == slider->Max();
    if (!showFullProgressInfo && infoText) infoText->Object().SetActive(!full);
    if (fullStateMark) fullStateMark->SetActive(full);
}

// ---- Parts

void UIProgressBarPart::Describe(ClassInfo<UIProgressBarPart>& c) {
    c.Base<Component>();
    FIELDS(c, info, image, reference);
}

void UIProgressBarPart::OnCreated() {
    // A part without a path keeps the sprite of its pattern.
    if (image && !reference.bundlePath.empty()) image->SetSprite(reference.GetSource());
}

void UIProgressBarPart::SetValue(float newValue) { SetValue(newValue, engine::NumberText(newValue)); }
void UIProgressBarPart::SetValue(float newValue, const Ref<engine::Sprite>& sprite) {
    SetValue(newValue);
    if (image) image->SetSprite(sprite);
}
void UIProgressBarPart::SetValue(float newValue, const std::string& text) {
    // The number is stored apart from the text, so SetTextValue can later change the words without
    // touching the value that the bar compares with.
    value = newValue;
    SetTextValue(text);
}
void UIProgressBarPart::SetTextValue(const std::string& text) {
    if (info) info->SetText(text);
}

void ProgressBarParts::Describe(ClassInfo<ProgressBarParts>& c) {
    FIELDS(c, isHorizontal, root);
    // The data calls this field "template", which is a keyword in C++ and can't be a member's
    // name.
    c.Field("template", &ProgressBarParts::pattern);
}

// Reuses a part that exists and otherwise appends one at the end, whatever the index. New indices
// therefore have to be asked for in order from 0, or a part ends up under another index than the
// one asked for.
Ref<UIProgressBarPart> ProgressBarParts::GetOrAdd(size_t index) {
    if (index < parts.size()) return parts[index];
    const Ref<UIProgressBarPart> part = Clone(*pattern, &root->Object());
    // The pattern may be switched off so as not to be seen itself, and its copy would then be too.
    part->Object().SetActive(true);
    return parts.emplace_back(part);
}

void ProgressBarParts::Place(const Ref<UIProgressBarPart>& part, float value, float maxValue) const {
    // With 25 of 100 a horizontal bar gets the anchors (0.25, 0) and (0.25, 1), a vertical one (0,
    // 0.25) and (1, 0.25). The part thus keeps its place when the root changes its size. Values
    // beyond the maximum aren't clamped and land outside the root.
    const float at = maxValue > 0 ? value / maxValue : 1;
    engine::RectTransform& rect = *engine::RectTransform::Of(&part->Object());
    rect.SetAnchors(isHorizontal ? Vector2{at, 0} : Vector2{0, at}, isHorizontal ? Vector2{at, 1} : Vector2{1, at});
    rect.SetAnchoredPosition({});
}

void ProgressBarParts::Clear() {
    // The list is emptied before the parts are destroyed, and numbering starts again from 0. A
    // part may already be gone, hence the check.
    for (const Ref<UIProgressBarPart>& part : std::exchange(parts, {}))
        if (part) part->Object().Destroy();
}

void UIProgressBarWithCustomParts::Describe(ClassInfo<UIProgressBarWithCustomParts>& c) {
    c.Base<UIProgressBar>();
    c.Field("minValue", &UIProgressBarWithCustomParts::MinValue);
    c.Field("maxValue", &UIProgressBarWithCustomParts::MaxValue);
    FIELDS(c, parts);
}

void UIProgressBarWithCustomParts::SetCurrentValue(int value) {
    // A value at or below the slider's minimum leaves the bar as it is.
    if (!slider || float(value) <= slider->Min()) return;
    slider->SetValue(float(float(value) >= slider->Max() ? MaxValue : value));
}

Ref<UIProgressBarPart> UIProgressBarWithCustomParts::CreatePart(size_t index, int value) {
    const Ref<UIProgressBarPart> part = parts.GetOrAdd(index);
    part->SetValue(float(value));
    parts.Place(part, float(value), float(MaxValue));
    return part;
}

Ref<UIDailyBonusProgressBarPart> UIProgressBarWithCustomParts::GetPart(size_t index, int value, int day,
                                                                       const std::string& dayStr) {
    const Ref<UIProgressBarPart> part = CreatePart(index, value);
    // CreatePart has just written the number, and the day's text replaces it while the value
    // stays. The cast gives null if the pattern isn't a daily bonus part.
    part->SetTextValue(engine::Format(dayStr, day));
    return part.As<UIDailyBonusProgressBarPart>();
}

// The part is just a holder here: its value and text aren't set, and the copy of the view lies at
// its origin.
Ref<SceneObject> UIProgressBarWithCustomParts::CreatePart(size_t index, int value, const SceneObject& view) {
    const Ref<UIProgressBarPart> part = parts.GetOrAdd(index);
    parts.Place(part, float(value), float(MaxValue));
    const Ref<SceneObject> copy = Clone(view, &part->Object());
    copy->SetActive(true);
    copy->SetLocalPosition({});
    return copy;
}

// ---- Images

void UIProgressBarSimple::Describe(ClassInfo<UIProgressBarSimple>& c) {
    c.Base<Component>();
    FIELDS(c, progressBarView, progressInfo, onStartAnimate, onEndAnimate);
}

void UIProgressBarSimple::ShowText(float maxValue, float needValue) {
    if (progressInfo) progressInfo->SetFormattedText(needValue, maxValue);
}

void UIProgressBarSimple::SetData(float maxValue, float needValue, float oldValue, bool needAnimation) {
    // The text is written first, so it's right even for a bar without an image.
    ShowText(maxValue, needValue);
    if (!progressBarView) return;
    tweener.Kill();
    const float end = Part(needValue, maxValue);
    if (needAnimation) return Animate(Part(oldValue, maxValue), end, UsualDuration, UsualDelay, {});
    progressBarView->SetFillAmount(end);
    // No tween runs in this case, so the subclass is told the final fill directly; otherwise marks
    // already reached wouldn't be noticed.
    OnUpdateHandler(end);
}

void UIProgressBarSimple::SetDataAnimated(float maxValue, float needValue, float oldValue, float duration, float delay,
                                          Action<> onComplete) {
    ShowText(maxValue, needValue);
    if (!progressBarView) return;
    // Unlike SetData with needAnimation, this way tells the listeners of the start and the end.
    onStartAnimate.Call(*this);
    Animate(Part(oldValue, maxValue), Part(needValue, maxValue), duration, delay, {this, [this, onComplete] {
                                                                                       // The caller's action comes before the end
                                                                                       // operation, so the latter finds whatever that
                                                                                       // action has changed.
                                                                                       onComplete();
                                                                                       onEndAnimate.Call(*this);
                                                                                   }});
}

void UIProgressBarSimple::Animate(float from, float to, float duration, float delay, Action<> onComplete) {
    tweener.Kill();
    progressBarView->SetFillAmount(from);
    tweener = Tween::Fill(progressBarView, to, duration);
    // Reports the fill as it is at each update, so marks are told when the bar passes them and not
    // at the end.
    tweener.Delay(delay).OnUpdate(this, [this] { OnUpdateHandler(CurrentValue()); }).Then(std::move(onComplete));
}

void UIProgressBarWithParts::Describe(ClassInfo<UIProgressBarWithParts>& c) {
    c.Base<UIProgressBarSimple>();
    FIELDS(c, minValue, maxValue, parts);
}

// Has to come before CreatePart, which places parts by maxValue. Forgetting the reached parts lets
// them be told again on the next run.
void UIProgressBarWithParts::Init(float min, float max) {
    minValue = min;
    maxValue = max;
    reachedParts.clear();
}

Ref<UIProgressBarPart> UIProgressBarWithParts::CreatePart(size_t index, float value) {
    const Ref<UIProgressBarPart> part = parts.GetOrAdd(index);
    part->SetValue(value);
    parts.Place(part, value, maxValue);
    return part;
}

Ref<UIProgressBarPart> UIProgressBarWithParts::CreatePart(size_t index, float value, const std::string& textValue) {
    const Ref<UIProgressBarPart> part = parts.GetOrAdd(index);
    part->SetTextValue(textValue);
    parts.Place(part, value, maxValue);
    return part;
}

// With a maximum of 200 and marks at 50, 100 and 150, a fill of 0.5 stands for 100 and tells marks
// 0 and 1, the next updates don't repeat them. A jump past several marks tells them in the order
// of their index.
void UIProgressBarWithParts::OnUpdateHandler(float fill) {
    for (size_t i = 0; i < parts.parts.size(); ++i) {
        const bool told = std::find(reachedParts.begin(), reachedParts.end(), i) != reachedParts.end();
        if (told || maxValue * fill < parts.parts[i]->GetValue()) continue;
        // Noted before the event is raised, so a listener that moves the bar again doesn't get the
        // same mark twice.
        reachedParts.push_back(i);
        OnPartReached.Raise(int(i));
    }
    OnStep.Raise(maxValue * fill);
}

void UIDailyBonusProgressBarPart::Describe(ClassInfo<UIDailyBonusProgressBarPart>& c) {
    c.Base<UIProgressBarPart>();
    FIELDS(c, checkMarkGO);
}

void UIDailyBonusProgressBarPart::SetCheckMarkState(bool isEnable) {
    if (!checkMarkGO) return;
    checkMarkGO->SetActive(isEnable);
    // Others may have been added beside the mark since, so it's moved to the end again.
    checkMarkGO->SetLastSibling();
}
