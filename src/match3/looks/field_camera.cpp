/*
 * Fits the board into its part of the screen, shakes and slides it, and scales a background to
 * cover the view. The camera carries the resting place and the shake, while slides move the
 * board's own folder. One slide runs at a time; both flags are false during it, and its callbacks
 * wait in onSlid until it ends. The view is set before a hidden position is taken, because that
 * depends on it.
 */
#include "match3/looks/field_camera.h"

#include "core/game/game_controller.h"
#include "engine/draw/screen.h"
#include "engine/ui/canvas.h"
#include "match3/board/field_assistant.h"
#include "match3/looks/pool_manager.h"

namespace Match3Engine {

void FieldCamera::Describe(ClassInfo<FieldCamera>& c) {
    c.Base<Component>();
    FIELDS(c, cam, FitWidthScale, FitHeightScale, FrameWidth, MinFOV, MaxFOV, ShineDelay);
}

void FieldCamera::Init() {
    if (!cam) cam = Get<engine::Camera>();
}

// Measures one unit on the screen: 150 pixels give 1.5.
float FieldCamera::GetFieldScale() { return (WorldToScreenPoint({1, 0}) - WorldToScreenPoint({})).Length() / 100; }

// ---- Its view

Rect FieldCamera::Place() const {
    if (const engine::Canvas* canvas = boardPlace ? engine::Canvas::RootOf(boardPlace->Object()) : nullptr) {
        const Rect all = canvas->Transform().WorldRect(), place = boardPlace->WorldRect();
        // An empty rectangle falls through to the safe area, as SetSize divides by the width and
        // height.
        if (place.width > 0 && place.height > 0)
            return {(place.x - all.x) / all.width, (place.y - all.y) / all.height, place.width / all.width,
                    place.height / all.height};
    }
    const Rect safe = engine::Screen::SafeArea();
    const Vector2 perPixel{1.f / float(engine::Screen::Width()), 1.f / float(engine::Screen::Height())};
    const Vector2 size = safe.Size() * perPixel * Vector2{FitWidthScale, FitHeightScale};
    const Vector2 corner = safe.Center() * perPixel - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

void FieldCamera::SetSize() {
    const Rect place = Place();
    const auto halfOf = [this](int cells) { return float(cells) * Constants::SLOT_DISTANCE / 2 + FrameWidth; };
    // The size is half the height seen, so the width is also divided by the aspect. Half sizes of
    // 3 by 4 in a place of 0.75 by 0.8 at aspect 0.5 need 8 and 5, and the larger wins.
    const float fit = std::max(halfOf(Board()->FieldWidth()) / (place.width * cam->Aspect()),
                               halfOf(Board()->FieldHeight()) / place.height);
    const float size = std::clamp(fit, MinFOV, MaxFOV);
    // A place that is measured through this very camera trembles in its last digits.
    if (std::abs(cam->size - size) > 1e-3f) cam->size = size;
    // The camera moves against the place: a centre at height 0.6 lowers it by a tenth of the view,
    // which lifts the board on the screen.
    const Vector2 aside = (Vector2{0.5f, 0.5f} - place.Center()) * cam->ViewSize();
    if ((aside - restingPlace).Length() > 1e-3f) restingPlace = aside;
    // Wrapped while still a double, so that the sines keep their precision however long the game
    // runs.
    const float turn = float(std::fmod(Clock::Now(), 60));
    const Vector2 shaken = Vector2{std::sin(turn * 71), std::cos(turn * 53)} * shake;
    cam->Object().SetLocalPosition({restingPlace + shaken, cam->Object().LocalPosition().z});
}

void FieldCamera::OnLateFrame() {
    if (!Board()->slotFolder || PoolManager::unseen) return;
    // The decay doesn't depend on the frame rate: after 0.1 seconds about 41% is left. With the
    // clock standing still the shake is dropped, or the view would stay off centre.
    shake = shake < 0.004f || Clock::Delta() == 0 ? 0 : shake * std::exp(-9 * Clock::Delta());
    SetSize();
    // Placed anew each frame, since a changed view could otherwise uncover the hidden board.
    if (IsFieldHided) Board()->slotFolder->SetLocalPosition(HiddenPosition());
    // Holds the timer back, so the first gleam comes a full ShineDelay after the board has
    // arrived.
    if (!IsFieldShown) lastShineTime = Clock::Now();
    if (Clock::Now() - lastShineTime > ShineDelay) Shine();
}

// A gleam that runs across the cells from the upper left.
void FieldCamera::Shine() {
    lastShineTime = Clock::Now();
    for (const Ref<Slot>& slot : Board()->allSlots)
        slot->Gleam(float(slot->x + Board()->FieldHeight() - slot->y) * 0.045f);
}

// ---- Sliding

Vector3 FieldCamera::HiddenPosition() const {
    // Just above the view: resting at 0 with size 8 and half a board of 4, it is 0 + 8 + 4 + 1 =
    // 13, and never below 10.
    return {0, std::max(10.f,
                        restingPlace.y + cam->size + float(Board()->FieldHeight()) * Constants::SLOT_DISTANCE / 2 + 1)};
}

void FieldCamera::ShowField(const Action<>& onComplete) {
    if (IsFieldShown)
        onComplete();
    else
        Slide(true, onComplete);
}
void FieldCamera::HideField(const Action<>& onComplete) {
    if (IsFieldHided)
        onComplete();
    else
        Slide(false, onComplete);
}

void FieldCamera::HideFieldNow() {
    slide.Stop();
    onSlid.Clear();
    IsFieldShown = false;
    IsFieldHided = true;
    if (!Board()->slotFolder) return;
    SetSize();
    Board()->slotFolder->SetLocalPosition(HiddenPosition());
}

Routine FieldCamera::ShowFieldRoutine(Action<> onComplete) {
    ShowField(onComplete);
    // Watches the flags and not its own slide, so if the other direction takes over, this waits
    // for that one to end.
    co_await While([this] { return IsFieldMoving(); });
}

Routine FieldCamera::HideFieldRoutine(Action<> onComplete) {
    HideField(onComplete);
    co_await While([this] { return IsFieldMoving(); });
}

void FieldCamera::Slide(bool show, const Action<>& onComplete) {
    // A second request in the same direction joins the running slide; one in the other direction
    // replaces it and drops the waiting callbacks.
    if (!slide.IsRunning() || show != showing) {
        slide.Stop();
        onSlid.Clear();
        showing = show;
        slide = StartRoutine(SlideRoutine(show));
    }
    onSlid.Add(onComplete);
}

Routine FieldCamera::SlideRoutine(bool show) {
    IsFieldShown = IsFieldHided = false;
    const Ref<SceneObject> board = Board()->slotFolder;
    // Starts from where the board is, so a slide that is turned round midway doesn't jump.
    const Vector3 start = board ? board->LocalPosition() : Vector3();
    // The board also leaves while the game stands still.
    const float seconds = show ? 0.55f : 0.5f;
    for (float time = 0; time < seconds;) {
        co_await NextFrame();
        time = std::min(seconds, time + (show ? Clock::Delta() : Clock::UnscaledDelta()));
        const float way = engine::Eased(show ? engine::Ease::OutCubic : engine::Ease::InBack, time / seconds);
        if (board) board->SetLocalPosition(Lerp(start, show ? Vector3() : HiddenPosition(), way));
    }
    (show ? IsFieldShown : IsFieldHided) = true;
    if (show && GameController::HasInstance()) Game()->ClearSelectedBoosters();
    // Raised after the flag is set, so callbacks find the board at rest.
    onSlid.RaiseOnce();
}

void BackgroundScaler::Describe(ClassInfo<BackgroundScaler>& c) {
    c.Base<Component>();
    c.Order(1); // after the camera
    FIELDS(c, targetCamera);
}

void BackgroundScaler::OnLateFrame() {
    const Ref<engine::SpriteRenderer> picture = Get<engine::SpriteRenderer>();
    if (!picture || !picture->Sprite() || !targetCamera) return;
    const Vector2 view = targetCamera->ViewSize(), own = picture->Sprite()->Bounds().Size();
    // The larger ratio covers both sides: a 4 by 5 picture in a 6 by 10 view is scaled by 2, not
    // 1.5.
    const float scale = std::max(view.x / own.x, view.y / own.y);
    Object().SetLocalScale({scale, scale, 1});
}

} // namespace Match3Engine
