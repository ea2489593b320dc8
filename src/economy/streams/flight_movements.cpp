/*
 * Puts the tweens of one flying icon into a shared row, in the way that its animation type asks
 * for. GetMovement gathers the points, sizes and times in a Movement, gives the icon its starting
 * size and calls one of the kinds through a table. The kinds are built from a few helpers that
 * insert tweens at times counted from the icon's departure. Nothing moves during this; the row
 * plays it later.
 */
#include "economy/streams/flight_movements.h"

#include "economy/flights/flight_space.h"
#include "engine/ui/text.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// One icon's movement while it is put together. Times count from its departure.
struct Movement {
    using Tween = engine::Tween;
    // References to the caller's objects, good while GetMovement runs. The order of the fields
    // matters: those below are initialised from these three, the sizes through ScaleFor.
    const UIFlyingAnimParams& params;
    const Ref<SceneObject>& icon;
    const Tween& row;
    // Read once, before anything is inserted: the row grows with each tween, and asking again
    // would shift the later ones.
    const double departs = row.Duration();
    const Vector3 from = params.startPoint, to = params.endPoint;
    // A startScale other than 1 goes before the size of the starting rectangle.
    const Vector3 startSize =
        params.startScale != Vector3(1, 1, 1) ? params.startScale : ScaleFor(params.startWorldRect);
    const Vector3 endSize = ScaleFor(params.endWorldRect);
    const float seconds = params.maxMoveDuration, phase = params.flyTextMoveDuration;

    // The scale at which the icon is as high as the given rectangle: 50 high under a parent scaled
    // by 2 is 100, so a height of 200 gives 2. With no height to compare, or no RectTransform, it
    // is 1.
    Vector3 ScaleFor(Rect size) const {
        const engine::RectTransform* rect = engine::RectTransform::Of(icon.Get());
        const float own = rect ? rect->Height() * icon->Parent()->WorldScale().y : 0;
        const float scale = size.height > 0 && own > 0 ? size.height / own : 1;
        return {scale, scale, 1};
    }
    Vector3 Beside(float x, float y) const { return from + Vector3(x, y) * FlightSpace::Unit(); }
    void At(float time, const Tween& tween) const { row.Insert(departs + time, tween); }
    void ScaleAt(float time, Vector3 size, float length) const { At(time, Tween::Scale(icon, size, length)); }
    void Through(std::vector<Vector3> points) const {
        // Callers give just the points between; the target is added here as the last.
        points.push_back(to);
        const Tween path = Tween::Path(icon, std::move(points), seconds);
        At(0, params.curve.IsEmpty() ? path.Ease(engine::Ease::InOutSine) : path.Ease(params.curve));
    }
    void ArriveAt(float time, float length) const {
        At(time, Tween::Move(icon, to, length));
        ScaleAt(time, endSize, length);
    }
    void FadeText(float time, float alpha, float length) const {
        if (const Ref<engine::Graphic> text = icon->GetInChildren<engine::Text>(true))
            At(time, Tween::Fade(text, alpha, length));
    }
    // Level with the middle of the way, but two units to the right of the start, wherever the
    // target lies.
    Vector3 ArcMiddle() const { return {Beside(2, 0).x, (from.y + to.y) / 2, from.z}; }

    // ---- The kinds

    void Standart() const {
        const float step = std::sqrt(2.f); // two units, aslant: away from the target, and towards its height
        Through({Beside(from.x > to.x ? step : -step, from.y <= to.y ? step : -step)});
        // Swells for the first quarter and shrinks for the other three, so the final size is
        // reached together with the target.
        ScaleAt(0, startSize * 1.07f, seconds / 4);
        ScaleAt(seconds / 4, endSize, seconds * 3 / 4);
    }
    void CenterX() const {
        Through({{Windows()->GetCanvasRect().WorldRect().Center().x, (from.y + to.y) / 2}});
        ScaleAt(0, endSize, seconds);
    }
    void Spiral() const {
        Through({Beside(0, 2), Beside(2, 0), Beside(0, -2)});
        ScaleAt(0, endSize, seconds);
    }
    void Arc() const {
        Through({ArcMiddle()});
        ScaleAt(0, endSize, seconds);
    }
    void ArcWithScale() const {
        Through({ArcMiddle()});
        ScaleAt(0, startSize * 2, seconds / 2);
        ScaleAt(seconds / 2, endSize, seconds / 2);
    }
    void UpThenTarget() const {
        // Times are fixed here and maxMoveDuration isn't used: one second up, one to the target,
        // then half a second for the text to fade, 2.5 in all.
        At(0, Tween::Move(icon, Beside(0, 2), 1));
        ScaleAt(0, startSize * 2, 0.5f);
        ScaleAt(0.5f, startSize, 0.5f);
        ArriveAt(1, 1);
        FadeText(2, 0, 0.5f);
    }
    // Takes the look of the sign that triples it.
    void UpThenTargetX3() const {
        const Ref<SceneObject> sign = FlightSpace::Anchor("x3Score");
        At(0, Tween::Move(icon, sign ? sign->Position() : Beside(0, 2), 0.5f));
        ScaleAt(0, startSize * 2, 0.25f);
        ScaleAt(0.25f, startSize, 0.25f);
        const Ref<engine::Text> text = icon->GetInChildren<engine::Text>(true),
                                model = sign ? sign->GetInChildren<engine::Text>(true) : nullptr;
        // Runs when the icon has reached the sign, long after this Movement is gone, so it
        // captures the two texts by value and not `this`.
        row.CallAt(departs + 0.5, [text, model] {
            if (!text || !model) return;
            // The icon's text keeps its own font size: it is noted before the style is taken over
            // and put back afterwards.
            const float size = text->FontSize();
            text->SetStyle(model->Style());
            text->SetFontSize(size);
            text->SetColor(model->GetColor());
        });
        ScaleAt(0.5f, startSize * 2, 0.5f);
        ArriveAt(1, 1);
        FadeText(2, 0, 0.5f);
    }
    void PointsAdded() const {
        // Hidden at once, so that the fade below has something to bring in.
        if (const Ref<engine::Text> text = icon->GetInChildren<engine::Text>(true)) text->SetAlpha(0);
        At(0, Tween::Move(icon, Beside(params.moveVector.x, params.moveVector.y), phase));
        ScaleAt(0, startSize * 2, phase / 2);
        FadeText(0, 1, phase);
        // Leaves one phase of rest between the two moves. With a phase of 0.4 the icon moves aside
        // until 0.4, waits until 0.8 and arrives at 1.2, as its text vanishes.
        ArriveAt(2 * phase, phase);
        FadeText(2 * phase, 0, phase);
    }
    void BezierCurve() const {
        if (!params.flyingSettings) return Standart();
        // Thrown by hand, not strung on a thread: each begins, swings and turns a little otherwise.
        const auto scattered = [&](float by) { return std::fmod(float(icon->SiblingIndex() + 1) * by, 1.f) * 2 - 1; };
        // Both lie between -1 and 1 and follow from the icon's place among its siblings, so they
        // are the same each time. The first icon swings by 0.236, the second by -0.528.
        const float swing = scattered(0.618f), turn = scattered(0.414f);
        // A copy, so that the changes below don't pile up in the settings from icon to icon.
        TweenAnimationSet own = params.flyingSettings->animationSet;
        // The factor runs from 0.1 to 1.9 and stays above zero, so a curve gets flatter or steeper
        // but isn't turned over. Sizes vary less, from 0.82 to 1.18.
        for (engine::CurveKey& key : own.move.curve.keys) key.value *= 1 + 0.9f * swing;
        for (engine::Curve* size : {&own.scale.curveX, &own.scale.curveY})
            for (engine::CurveKey& key : size->keys) key.value *= 1 + 0.18f * turn;
        icon->SetLocalAngles({0, 0, 70 * turn});
        At(0, own.Play(icon, Beside(0.5f * turn, 0.35f * swing), to, {}, seconds));
    }
    void TaskPointsAdded() const {
        // Replaces the size set by GetMovement; the icon then shrinks from double size on its way
        // to the target.
        icon->SetLocalScale(startSize * 2);
        ToysAdded();
    }
    void ToysAdded() const {
        constexpr float FadeIn = 0.2f;
        // The group fades the icon with all its children, not just its text.
        const Ref<engine::CanvasGroup> group = icon->GetOrAdd<engine::CanvasGroup>();
        At(0, Tween::Fade(group, 1, FadeIn).From(0.f));
        // With a phase of 0.5 the icon is fully visible at 0.2, stands until 0.7, and reaches the
        // target at 1.2, just as it has faded out.
        ArriveAt(FadeIn + phase, phase);
        At(FadeIn + phase, Tween::Fade(group, 0, phase));
    }
};

// In the order of FlyingElementAnimType.
constexpr void (Movement::*movementKinds[])() const = {
    &Movement::Standart,     &Movement::CenterX,         &Movement::Spiral,       &Movement::Arc,
    &Movement::UpThenTarget, &Movement::UpThenTargetX3,  &Movement::ArcWithScale, &Movement::PointsAdded,
    &Movement::BezierCurve,  &Movement::TaskPointsAdded, &Movement::ToysAdded};

} // namespace

void DefaultFlyingSetting::GetMovement(const UIFlyingAnimParams& params, const Ref<SceneObject>& icon,
                                       const engine::Tween& row) {
    const Movement movement{params, icon, row};
    // An unknown type, even a negative one, which becomes a huge number here, falls back to the
    // first kind, Standart.
    const auto kind = size_t(params.flyingAnimType);
    // Must come before the kind is called, since a kind may set another size of its own.
    icon->SetLocalScale(movement.startSize);
    (movement.*movementKinds[kind < std::size(movementKinds) ? kind : 0])();
}
