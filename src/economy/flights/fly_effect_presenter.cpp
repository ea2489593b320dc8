/*
 * Runs flights from departure to end: an icon travels a path, lands, and then lets an attached
 * counter run before the presenter tells that it is over. Play starts the tween, whose Finally
 * callback calls Land; Land either sets the counter going, whose OnEnd calls End, or calls End
 * itself. The callbacks hold a shared pointer to their presenter, so it must be owned by a Shared
 * before Play.
 */
#include "economy/flights/fly_effect_presenter.h"

#include "economy/flights/flight_space.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/particles.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/widgets/counter_effect.h"

void IFlyEffectPresenter::End() {
    // Released before the telling, so listeners find the hold already gone.
    counterHeldBack.Release();
    OnEndAction.Raise();
}

// ---- The icon

void FlyEffectView::Describe(ClassInfo<FlyEffectView>& c) {
    c.Base<Component>();
    FIELDS(c, animation, countText, mainView, art, fromScale, toScale, flySound, landSound, landEffect);
}

void FlyEffectView::Play(std::string_view animName) {
    if (animation) animation->Play(animName);
}

void FlyEffectView::Depart(float seconds) {
    FlightSpace::Sound(flySound);
    if (!art) return;
    const Vector3 from(fromScale, fromScale, 1);
    FlightSpace::Hurriable(engine::Tween::Scale(art, toScale, seconds).From(from).Ease(engine::Ease::InQuad));
}

void FlyEffectView::Land() {
    FlightSpace::Sound(landSound);
    engine::ParticleEmitter::StopAll(Object());
    if (!landEffect.empty()) FlightSpace::ShowEffect(landEffect, Object().Position());
    if (!art) return;
    // The scaling on the way may still be running and would fight the shrinking over the same
    // value.
    engine::Tween::Kill(art);
    engine::Tween::Scale(art, 0, 0.12f).Ease(engine::Ease::InQuad);
}

// ---- One flight

std::string FlyEffectItemPresenter::Label() const {
    return (flight.value < 0 ? "" : "+") + engine::AmountText(flight.value);
}

std::vector<Vector3> FlyEffectItemPresenter::Path() const {
    return FlightSpace::Arc(flight.startPosition, flight.toPosition);
}

void FlyEffectItemPresenter::SetView(const Ref<FlyEffectView>& value) {
    view = value;
    if (!view) return;
    if (view->countText) view->countText->SetText(Label());
    if (WaitsHidden()) view->Object().SetActive(false);
}

void FlyEffectItemPresenter::Play() {
    using engine::Tween;
    // Counted up before the kill: should the old tween's Finally run, it finds another number and
    // doesn't land the flight a second time.
    const int mine = ++plays;
    tween.Kill();
    OnPlayAction.Raise();
    // Without an icon it lands within this very call, and a waiting counter is ended instead of
    // started.
    if (!view) return Land(true);
    const Ref<SceneObject> icon = &view->Object();
    Tween::Kill(icon);
    // Path() leaves out the start, so the icon has to stand there before the tween begins.
    icon->SetPosition(flight.startPosition);
    icon->SetActive(true);
    if (Clip()) view->Play(Clip());
    view->Depart(flight.time);

    tween = FlightSpace::Hurriable(Tween::Sequence()).Target(icon.Get());
    tween.Append(Tween::Path(icon, Path(), flight.time).Ease(engine::Ease::InOutSine));
    JoinMore(tween, icon);
    tween.Finally([this, self = shared_from_this(), mine] {
        if (mine == plays) Land(FlightSpace::WasHurried(tween));
    });
}

void FlyEffectItemPresenter::Land(bool hurried) {
    isComplete = true;
    if (view) view->Land();
    if (view && flight.destroyable) view->Object().DestroyLater(flight.destroyDelay);
    FlightSpace::Bump(bumps);
    OnFlyEnd.Raise();
    // The local copy keeps hold of the counter, since TakeCounter empties the member. A counter
    // that EndCounter took earlier brings the end through its OnEnd, so End is called directly
    // only when there is none.
    if (const Shared<CounterEffect> waiting = waitingCounter) {
        TakeCounter();
        if (hurried)
            waiting->EndCounting();
        else
            waiting->StartCounting();
    } else if (!counter) {
        End();
    }
}

// From here on the counter keeps the presenter, no longer the presenter the counter.
Ref<CounterEffect> FlyEffectItemPresenter::TakeCounter() {
    if (waitingCounter) {
        waitingCounter->OnEnd.Add([this, self = shared_from_this()] { End(); });
        counter = std::exchange(waitingCounter, {});
    }
    return counter;
}

void FlyEffectItemPresenter::EndCounter() {
    const Shared<CounterEffect> keep = waitingCounter;
    // TakeCounter comes first, so that End is already listening when the counter finishes; the
    // icon may still be in the air.
    if (TakeCounter() && !counter->IsComplete()) counter->EndCounting();
}

void FlyEffectItemPresenter::Kill() {
    ++plays;
    tween.Kill();
    if (view) view->Object().Destroy();
    // A running counter still calls End, which lets go of the hold; without one nothing else
    // would.
    if (!counter) counterHeldBack.Release();
}

// ---- Its kinds

void MovePresenter::JoinMore(const engine::Tween& row, const Ref<SceneObject>& icon) const {
    if (finalScale != Vector3(1, 1, 1)) row.Join(engine::Tween::Scale(icon, finalScale, flight.time));
    if (rotateVector != Vector3()) row.Join(engine::Tween::Rotate(icon, rotateVector, flight.time, engine::Turn::Full));
}

std::vector<Vector3> MovePresenter::Loop(std::initializer_list<Vector2> offsets) const {
    std::vector<Vector3> points;
    // With a unit of 100 and a start at (500, 300), the offset (0, 2.5) gives (500, 550).
    for (const Vector2 offset : offsets) points.push_back(flight.startPosition + offset * FlightSpace::Unit());
    points.push_back(flight.toPosition);
    return points;
}

std::vector<Vector3> CuteAlpacasMovePresenter::Path() const {
    return Loop({{0, 2.5f}, {1.875f, 1.25f}, {2.5f, 0}, {1.875f, -1.25f}, {0, -2.5f}, {-1.875f, -1.25f}});
}

CollectToyItemPresenter::CollectToyItemPresenter(const ToyShopFlyData& data)
    : MovePresenter({data.startPosition, data.toPosition, data.value, data.time * (data.loopPath ? 1.5f : 1),
                     data.destroyable, data.destroyDelay},
                    Vector3(1, 1, 1) * data.targetScale, data.rotateVector),
      loopPath(data.loopPath) {}

std::vector<Vector3> CollectToyItemPresenter::Path() const {
    if (!loopPath) return MovePresenter::Path();
    return Loop({{2.5f, 0}, {1.25f, 1.875f}, {0, 2.5f}, {-1.25f, 1.875f}, {-2.5f, 0}});
}

// ---- Several

void SequencePresenter::Play() {
    const auto end = [this, self = shared_from_this()] {
        isComplete = true;
        End();
    };
    if (sequence.empty()) {
        OnFlyEnd.Raise();
        return end();
    }

    starts = FlightSpace::Hurriable(engine::Tween::Sequence());
    // With a delay of 0.1, four members set off at 0, 0.1, 0.2 and 0.3.
    for (size_t i = 0; i + 1 < sequence.size(); ++i)
        starts.CallAt(delay * double(i), [member = sequence[i]] { member->Play(); });
    starts.CallAt(delay * double(sequence.size() - 1), [this, end] {
        // The last one keeps the sequence from here on.
        const Shared<IFlyEffectPresenter> last = sequence.back();
        // Left in the list, it would hold the sequence through `end` while the sequence held it,
        // and neither would be freed.
        sequence.pop_back();
        lastFlying = last;
        last->OnFlyEnd.Add([this] { OnFlyEnd.Raise(); });
        last->OnEndAction.Add(end);
        last->Play();
    });
}

void SequencePresenter::Kill() {
    // Stopped first, so that no member sets off any more; the last is reached through the weak
    // pointer once it has left the list.
    starts.Kill();
    for (const Shared<IFlyEffectPresenter>& member : sequence) member->Kill();
    if (const auto last = lastFlying.lock()) last->Kill();
    counterHeldBack.Release();
}
