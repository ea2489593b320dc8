/*
 * Runs the pointing and speaking side of a tutorial step: a mask that darkens the screen around a
 * hole, a dialog whose text keeps clear of that hole, and the hands or marks laid over the target.
 * A step gives the mask its target first, since the dialog measures its boxes against the hole.
 * Taps on the mask come back through OnTapped, which sorts them into hole and border, continues
 * the step or counts misses. Per frame work eases the hole, the dimming and the text towards their
 * goals, and the dialog closes itself once both have faded.
 */
#include "tutorial/steps/step_window.h"

#include "core/audio/audio_manager.h"
#include "data/language/language.h"
#include "engine/draw/screen.h"
#include "engine/scene/layout.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "story/dialogues/half_figure.h"
#include "tutorial/fue_masks.h"
#include "tutorial/steps/step.h"

static engine::RectTransform& RectOfPart(const Ref<SceneObject>& part) { return *engine::RectTransform::Of(&*part); }

static Rect Widened(Rect area, Vector2 by) {
    return {area.x - by.x, area.y - by.y, area.width + 2 * by.x, area.height + 2 * by.y};
}

// One frame's step on a way from 0 to 1 that takes so many seconds.
static float Approached(float value, float goal, float seconds) {
    // Clamping the goal to one step around the value moves it evenly and can't overshoot. A slidIn
    // of -2 at 0.35 seconds per unit needs 0.7 seconds to reach 0.
    const float step = float(Clock::Delta()) / seconds;
    return std::clamp(goal, value - step, value + step);
}

// Starts and ends slowly: 0.25 gives about 0.16, 0.5 stays 0.5. Parts outside 0 to 1 are held at
// the ends, so callers may pass times before or after their span.
static float Softened(float part) {
    part = std::clamp(part, 0.f, 1.f);
    return part * part * (3 - 2 * part);
}

// ---- The mask

void UIFUEMaskController::Describe(ClassInfo<UIFUEMaskController>& c) {
    c.Base<Graphic>();
    FIELDS(c, outImage, innerImage, darkness, rounding, smallestHole);
}

// Starts from nothing each time it is enabled; UpdateImage then switches both images off at once,
// before the first late frame.
void UIFUEMaskController::OnEnabled() {
    TouchCatcher::OnEnabled();
    outImage->SetMaterial(&material);
    presence = dim = 0;
    UpdateImage();
}

// Holes are kept in screen coordinates, while margins, rounding and the smallest hole are in
// units. This ratio turns one into the other.
float UIFUEMaskController::PixelsPerUnit() const { return Transform().WorldRect().width / Transform().Width(); }

Rect UIFUEMaskController::Hole() const {
    // A target without size means there is nothing to point at, so it gets neither margin nor
    // smallest size.
    if (target.Size() == Vector2()) return target;
    // Half of what the target lacks to the smallest hole, for each side. At one pixel per unit a
    // target 60 wide lacks 12, which beats a margin of 10 and gives 84. One 200 wide yields -58,
    // so the margin wins and gives 220.
    const Vector2 lacking = (Vector2{1, 1} * (smallestHole * PixelsPerUnit()) - target.Size()) / 2;
    const Vector2 margin = maskProperties.margin * PixelsPerUnit();
    const Rect hole = Widened(target, {std::max(margin.x, lacking.x), std::max(margin.y, lacking.y)});
    // Its ring stays on the screen.
    const Rect screen = Widened(Transform().WorldRect(), Vector2{-6, -6} * PixelsPerUnit());
    // Cutting a hole that lies wholly outside would give it a negative size.
    if (!screen.Overlaps(hole)) return hole;
    const float left = std::max(hole.x, screen.x), bottom = std::max(hole.y, screen.y);
    return {left, bottom, std::min(hole.Right(), screen.Right()) - left, std::min(hole.Top(), screen.Top()) - bottom};
}

void UIFUEMaskController::SetProperties(const FUEMaskProperties& properties, Rect newTarget, bool beginsBright) {
    maskProperties = properties;
    target = newTarget;
    // While the mask is still seen, the new target is enough: the shown hole glides there and
    // beginsBright is ignored. A fresh one starts wide, and isBright is set after Insist because
    // that clears it.
    if (IsSeen()) return;
    Insist();
    isBright = beginsBright;
}

void UIFUEMaskController::Insist() {
    isBright = false;
    // Half its size is added on both sides, so the hole begins at twice its final width and
    // height.
    shownHole = Widened(Hole(), Hole().Size() / 2);
}

// True keeps the touch here, false leaves it to what lies beneath. catchesAll comes first and so
// overrules letsThrough as well as a mask that is off.
bool UIFUEMaskController::IsTouchedAt(Vector2 local) const {
    if (catchesAll || !maskProperties.isOn) return catchesAll;
    const Vector2 screen = Object().WorldPlacement().Point(local).XY();
    if (letsThrough && letsThrough(screen)) return false;
    return maskProperties.enableInnerImageInteract || !Hole().Contains(screen);
}

void UIFUEMaskController::OnLateFrame() {
    const bool isOn = maskProperties.isOn;
    presence = Approached(presence, isOn, 0.35f);
    // Kept apart from presence, so that a bright screen can show the ring without the dimming.
    dim = Approached(dim, isOn && !isBright ? maskProperties.opacity : 0, 0.35f);
    if (isOn) {
        // Covers the same share of the way in the same time at different frame rates: about 12
        // percent in a sixtieth of a second. Once the mask is off, the hole stays put and fades
        // where it is.
        const float part = 1 - std::exp(-8 * float(Clock::Delta()));
        const Rect to = Hole(), from = shownHole;
        shownHole = {engine::Lerp(from.x, to.x, part), engine::Lerp(from.y, to.y, part),
                     engine::Lerp(from.width, to.width, part), engine::Lerp(from.height, to.height, part)};
    }
    UpdateImage();
}

void UIFUEMaskController::UpdateImage() {
    const float scale = PixelsPerUnit();
    outImage->SetEnabled(dim > 0);
    outImage->SetAlpha(darkness * dim);
    CutRoundedHole(material, shownHole, rounding * scale);

    constexpr float Glow = 12; // of the ring's picture, outside the hole
    // A hole shrinking towards a target without size loses its ring at half the smallest width, 42
    // units by default.
    innerImage->SetEnabled(IsSeen() && shownHole.width > smallestHole * scale / 2);
    innerImage->SetAlpha(presence);
    innerImage->Transform().SetAnchoredPosition(Transform().ToLocal(shownHole.Center()));
    innerImage->Transform().SetSize(shownHole.Size() / scale + Vector2{2 * Glow, 2 * Glow});
}

// ---- The window

void Match3FUEDialog::Describe(ClassInfo<Match3FUEDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, mask, root, textPanel, leftOrvina, rightOrvina, centerBox, _continueB, _leftText, _rightText,
           _centerText);
}

void Match3FUEDialog::OnCreateDialog() { mask->OnTapped.Add(this, &Match3FUEDialog::OnTapped); }

void Match3FUEDialog::OnOpen(const Params&) {
    Hide();
    slidIn = 0;
    PlaceTextPanel();
}

void Match3FUEDialog::Show() {
    if (!IsOpened()) Open();
    // Comes after Open, as OnOpen goes through Hide, which clears isWanted.
    Object().SetLastSibling();
    isWanted = true;
    calmSince = Clock::Now();
    misses = 0;
}

// Doesn't close the window. OnFrame does that after the text has slid out and the mask has faded.
void Match3FUEDialog::Hide() {
    isWanted = false;
    HideTextBox();
    SetContinueButton(false);
    mask->Hide();
}

void Match3FUEDialog::OnFrame() {
    slidIn = Approached(slidIn, speaks, speaks ? 0.35f : 0.2f);
    // Below 0 the text is unseen and waits after a turn, so its place is worked out anew in each
    // such frame.
    if (slidIn < 0) PlaceTextBox();
    PlaceTextPanel();
    if (!isWanted && slidIn <= 0 && !mask->IsSeen()) CloseImmediately();
}

void Match3FUEDialog::PlaceTextPanel() {
    // Below 0 this stays at 1, fully away. At 0.5 the panel has an alpha of 0.75 and sits 11.25
    // units low.
    const float rest = std::min(1 - slidIn, 1.f), away = rest * rest;
    textPanel->SetAlpha(1 - away);
    RectOfPart(&textPanel->Object()).SetAnchoredPosition({0, -90 * away * rest});
    _continueB->SetActive(continues && TakesTaps());
}

void Match3FUEDialog::ShowTextBox(const std::string& textKey, OrvinaLocation side, std::optional<Vector2> place) {
    wantedSide = side;
    wantedPlace = place;
    PlaceTextBox();

    const std::string text = Language::Get(textKey, "FUE");
    // All three get the text, because a turn of the screen may later switch to another box.
    for (const Ref<engine::Text>& label : {_leftText, _rightText, _centerText}) label->SetText(text);
    textPanel->GetInChildren<HalfFigure>()->Talk(1.4f);
    AudioManager::Instance()->PlayDefaultUISound(AudioClipType::DefaultWindowOpen);
    speaks = true;
    slidIn = 0;
    // PlaceTextBox left the panel at its resting place for measuring; this moves it back to the
    // start of its slide.
    PlaceTextPanel();
}

void Match3FUEDialog::PlaceTextBox() {
    RectOfPart(&textPanel->Object()).SetAnchoredPosition({}); // to be measured where it will stand
    const Rect hole = mask->Hole();
    // Switches the box on to measure its bubble and figure, so the final choice has to be applied
    // again below.
    const auto isClear = [&](OrvinaLocation each) {
        const Ref<SceneObject> box = ChangeOrvinaSide(each);
        return !AreaOnScreen(box->Find("bubble"))->Overlaps(hole) && !AreaOnScreen(box->Find("figure"))->Overlaps(hole);
    };
    OrvinaLocation side = wantedSide;
    const auto other = side == OrvinaLocation::LeftSide ? OrvinaLocation::RightSide : OrvinaLocation::LeftSide;
    if (wantedPlace || side == OrvinaLocation::None)
        side = OrvinaLocation::None;
    else if (!isClear(side))
        side = isClear(other) ? other : OrvinaLocation::None;
    const Ref<SceneObject> box = ChangeOrvinaSide(side);
    RectOfPart(centerBox).SetAnchoredPosition(wantedPlace.value_or(PlaceClearOf(hole)));
    _continueB->SetParent(box->Find("bubble").Get(), engine::Keep::Local);
}

Ref<SceneObject> Match3FUEDialog::ChangeOrvinaSide(OrvinaLocation side) {
    // The side serves as index, so this order must match the numbers of OrvinaLocation.
    const Ref<SceneObject> boxes[] = {centerBox, leftOrvina, rightOrvina};
    for (const Ref<SceneObject>& box : boxes) box->SetActive(box == boxes[int(side)]);
    return boxes[int(side)];
}

// Above the hole or below it, wherever there is more room.
Vector2 Match3FUEDialog::PlaceClearOf(Rect hole) const {
    constexpr float Gap = 24, RoomForHand = 70;
    const engine::RectTransform& sheet = RectOfPart(&textPanel->Object());
    const Vector2 low = sheet.ToLocal({hole.x, hole.y}), high = sheet.ToLocal({hole.Right(), hole.Top()});
    const Vector2 half = RectOfPart(centerBox).Size() / 2, middle = (low + high) / 2;
    const Vector2 limit = sheet.Size() / 2 - half - Vector2{Gap, Gap};
    // With a hole's top at -50, half a box of 60 and no hand, the box centres at 34; anything
    // under root lifts it to 104. The clamp below then keeps it a gap away from the sheet's edges.
    const float away = half.y + Gap + (root->ChildCount() > 0 ? RoomForHand : 0);
    const float y = middle.y < 0 ? high.y + away : low.y - away;
    return {std::clamp(middle.x, -limit.x, limit.x), std::clamp(y, -limit.y, limit.y)};
}

void Match3FUEDialog::SetContinueButton(bool status) { mask->catchesAll = continues = status; }

void Match3FUEDialog::TapToContinue() {
    AudioManager::Instance()->PlayDefaultUISound(AudioClipType::DefaultClick);
    if (const Ref<FUEBaseAction> step = Match3Engine::FUEController::RunningStep()) step->FinishStep();
    SetContinueButton(false);
}

void Match3FUEDialog::OnTapped(bool inHole) {
    // Asked before calmSince is reset below, which would make the answer false.
    const bool counts = TakesTaps();
    // Leaves calmSince alone, so impatient tapping doesn't put off the moment when continuing
    // works.
    if (continues && !counts) return;
    if (inHole)
        onMaskClick.RaiseOnce();
    else
        onBorderMaskClick.RaiseOnce();
    if (continues) return TapToContinue();
    if (inHole) return;
    // Each tap beside the hole restarts the deaf time. After a show at 0, taps at 1.0, 1.3 and 1.6
    // seconds count as one miss.
    calmSince = Clock::Now();
    if (!counts) return;
    mask->Insist();
    const Ref<FUEBaseAction> step = Match3Engine::FUEController::RunningStep();
    if (++misses == MissesThatEndATutorial && step) step->GetActionFinishCondition().SetCondition(true);
}

// ---- Hands and marks

Ref<AdditionalItem> AdditionalItem::CreateItem(const engine::Layout& like, SceneObject& root) {
    return like.Make(&root)->Get<AdditionalItem>();
}

void AdditionalItem::MoveTo(Vector2 screen) {
    // The offset is added after the conversion, so it stays in units.
    RectOfPart(&Object()).SetAnchoredPosition(RectOfPart(Object().Parent()).ToLocal(screen) + offset);
}

void AdditionalHandItem::Point(const Gesture& gesture) {
    MoveTo(gesture.from);
    const Vector2 at = RectOfPart(&Object()).AnchoredPosition(), edge = RectOfPart(Object().Parent()).Size() / 2;
    // Mirrored within 110 units of the right edge and turned over within 140 of the bottom. In a
    // parent of 720 by 1280 that is x above 250 and y below -500.
    Object().SetLocalScale({at.x > edge.x - 110 ? -1.f : 1.f, at.y < 140 - edge.y ? -1.f : 1.f, 1});
}

void AdditionalTwinItem::Describe(ClassInfo<AdditionalTwinItem>& c) {
    c.Base<Component>();
    FIELDS(c, twin);
}

void AdditionalTwinItem::Point(const Gesture& gesture) {
    // Goes half a screen to the right just to learn the position there, offset included, then
    // returns. The twin is set last, so moving this item can't shift it afterwards.
    MoveTo(gesture.from + Vector2{float(engine::Screen::Width()) / 2, 0});
    const Vector3 right = Object().Position();
    MoveTo(gesture.from);
    twin->SetPosition(right);
}

void AdditionalSwapItem::Point(const Gesture& gesture) {
    constexpr double Round = 1.6;
    const float part = float(std::fmod(Clock::Now() - since, Round) / Round);
    // Rests until 0.35 seconds, arrives at about 1.07, and fades out from 1.36. The jump back to
    // the start happens at an alpha of 0.
    MoveTo(engine::Lerp(gesture.from, gesture.to, Softened((part - 0.22f) / 0.45f)));
    const float size = 1.15f - 0.15f * Softened(part / 0.2f); // it comes down, and is lifted at the end
    Object().SetLocalScale({size, size, 1});
    Get<engine::CanvasGroup>()->SetAlpha(Softened(part / 0.12f) * Softened((1 - part) / 0.15f));
}
