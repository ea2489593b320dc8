/*
 * Shows on the screen what radar, magnet and hint do. The radar marks the named things that its
 * beam touches, and ends with its animation. The magnet throws one bolt for each pair of points
 * and waits until all are idle. The hint's light flies to its thing and stays there until it is
 * hidden.
 */
#include "hidden_object/boosters/booster_effects.h"

#include "core/logs/debug_log.h"
#include "core/timing/timer_kinetor.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "engine/ui/rect_transform.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"
#include "ui/animation/path_point_array.h"

// ---- Radar

void HiddenObjectRadar::Describe(ClassInfo<HiddenObjectRadar>& c) {
    c.Base<Component>();
    c.Needs<engine::Animator>();
    FIELDS(c, beam);
}

static Vector2 MiddleOfView() { return CameraManager::Instance()->MainCamera()->Object().Position().XY(); }

void HiddenObjectRadar::StartWork(std::function<bool(const std::string&)> itsNamed, Action<> callback) {
    isNamed = std::move(itsNamed);
    finishCallback = std::move(callback);
    rotateLeft = WAVE;
    Object().SetPosition(MiddleOfView());
    Object().SetActive(true);
    const Ref<engine::Animator> animator = Get<engine::Animator>();
    animator->Restart();
    Run(true);
    // Read after the restart: Wawe measures the first step of the turn from here.
    lastAngle = beam->Object().LocalAngles().z;
}

// At speed 0 the animation keeps its place, so its end isn't reached while the level stands still.
void HiddenObjectRadar::Run(bool run) { Get<engine::Animator>()->speed = run ? 1 : 0; }

void HiddenObjectRadar::EndWork() {
    Object().SetActive(false);
    // Taken out before it is called, so that it comes only once and may start the radar again
    // without its new callback being wiped.
    std::exchange(finishCallback, {})();
}

void HiddenObjectRadar::OnFrame() {
    const Ref<engine::Animator> animator = Get<engine::Animator>();
    // A clip without length counts as over, so that the caller isn't left waiting.
    if (!isNamed || animator->IsAtEnd() || animator->CurrentClipLength() == 0) return EndWork();
    // The view can move while the beam turns, so the hub follows it on each frame.
    Object().SetPosition(MiddleOfView());
    if (!Wawe()) return;
    // What lies at its hub never leaves the beam: it is told of anew.
    beam->SetEnabled(false);
    beam->SetEnabled(true);
}

bool HiddenObjectRadar::Wawe() {
    const float angle = beam->Object().LocalAngles().z;
    // The remainder keeps a step within half a turn, so that passing 360 isn't taken for a long
    // way back: from 350 to 10 it is 20, not 340. Either direction counts. A step of more than 180
    // in one frame would be counted short.
    rotateLeft -= std::abs(std::remainder(angle - std::exchange(lastAngle, angle), WAVE));
    if (rotateLeft >= 0) return false;
    // The surplus isn't carried over: with 10 left, a step of 25 begins the next turn at 360, not
    // at 345.
    rotateLeft = WAVE;
    return true;
}

void HiddenObjectRadar::OnTriggerEnter(Component& other) {
    // Before StartWork there is no isNamed, and calling an empty std::function throws.
    if (!isNamed || other.Object().tag != HiddenObjectMB::TAG) return;
    const Ref<HiddenObjectMB> item = other.GetInParents<HiddenObjectMB>();
    DebugLog("Radar: " + item->Id());
    if (isNamed(item->Id())) item->GetHiddenObject()->RadarHint();
}

void RadarRing::OnLateFrame() {
    const Ref<engine::Camera> camera = CameraManager::Instance()->CameraFor(Object().layer);
    // Taken from the parent, as the ring itself may still lie at the edge since the last frame.
    const Vector3 thing = Object().Parent()->Position();
    if (camera->Sees(thing, 0)) return Object().SetPosition(thing);
    // Between the rows of the HUD.
    const Vector3 low = camera->ViewportToWorld({0, 0.16f}), high = camera->ViewportToWorld({1, 0.86f});
    // Each axis is clamped by itself: a thing far to the right at middle height keeps its y, and
    // only x moves to the edge.
    Object().SetPosition({std::clamp(thing.x, low.x, high.x), std::clamp(thing.y, low.y, high.y), thing.z});
}

// ---- Magnet

void LightningEffect::Describe(ClassInfo<LightningEffect>& c) {
    c.Base<Component>();
    FIELDS(c, timeAnim, powerAnim, bones, tip);
}

void LightningEffect::StartWork() {
    endTime = Clock::Now() + timeAnim;
    Object().SetActive(true);
}

void LightningEffect::OnLateFrame() {
    if (Clock::Now() >= endTime || !startPos || !endPos) {
        // Inactive before the event is raised, because OnBoltEnded tells by this whether a bolt is
        // idle.
        Object().SetActive(false);
        return OnEndWork.Raise();
    }
    const engine::RectTransform& sheet = *engine::RectTransform::Of(&Object());
    const Vector2 start = sheet.ToLocal(LevelScene::OnScreen(*startPos)),
                  end = sheet.ToLocal(LevelScene::OnScreen(*endPos));
    Vector2 joint = start;
    for (size_t i = 0; i < bones.size(); ++i) {
        // With 4 bones the joints lie at 1/4, 2/4, 3/4 and the whole of the way. All but the last
        // stray by up to powerAnim on each axis, anew on each frame; the last stays put, so that
        // the bolt meets its target.
        Vector2 next = Lerp(start, end, float(i + 1) / float(bones.size()));
        if (i + 1 < bones.size()) next += Vector2{Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)} * powerAnim;
        const Vector2 way = next - joint;
        bones[i]->SetAnchoredPosition(joint + way / 2);
        bones[i]->SetWidth(way.Length() * 1.08f); // no gap opens at a bend
        // atan2 gives radians and the angles are in degrees: a way of (1, 1) becomes 45.
        bones[i]->Object().SetLocalAngles({0, 0, std::atan2(way.y, way.x) * 180 / engine::Pi});
        joint = next;
    }
    if (tip) engine::RectTransform::Of(tip.Get())->SetAnchoredPosition(end);
}

void HiddenObjectMagnet::Describe(ClassInfo<HiddenObjectMagnet>& c) {
    c.Base<Component>();
    FIELDS(c, lightningEffect);
}

void HiddenObjectMagnet::StartWork(const std::vector<EffectParam>& effectParams, Action<> callback) {
    finishCallback = std::move(callback);
    // Bolts end only in OnLateFrame, so the callback can't come while some are still to be
    // started.
    for (const EffectParam& param : effectParams) {
        const Ref<LightningEffect> bolt = TakeBolt();
        bolt->startPos = param.StartPoint;
        bolt->endPos = param.EndPoint;
        bolt->StartWork();
    }
    // Without a bolt there is no end to wait for, and the callback would never come.
    if (effectParams.empty()) OnBoltEnded();
}

static bool IsBoltIdle(const Ref<LightningEffect>& bolt) { return !bolt->Object().IsActiveSelf(); }

Ref<LightningEffect> HiddenObjectMagnet::TakeBolt() {
    if (const auto idle = std::ranges::find_if(bolts, IsBoltIdle); idle != bolts.end()) return *idle;
    bolts.push_back(Clone(*lightningEffect, &Object()));
    // Added once, when the bolt is made. Doing it for a reused bolt too would report each of its
    // ends several times.
    bolts.back()->OnEndWork.Add(this, &HiddenObjectMagnet::OnBoltEnded);
    return bolts.back();
}

void HiddenObjectMagnet::OnBoltEnded() {
    // With three bolts, the first two ends find another still active and do nothing; the third
    // calls back.
    if (std::ranges::all_of(bolts, IsBoltIdle)) std::exchange(finishCallback, {})();
}

// ---- Hint

void HintEffect::Describe(ClassInfo<HintEffect>& c) {
    c.Base<Component>();
    FIELDS(c, _animation, _circle);
}

void HintEffect::OnEnabled() {
    const Ref<TimerKinetor>& all = TimerKinetor::CreateInstance(true);
    timers.On(all->OnStopEvent(), [this] { _animation->speed = 0; });
    timers.On(all->OnPlayEvent(), [this] { _animation->speed = 1; });
}

void HintEffect::Send(const std::string& prefab, Vector2 from, const Ref<SceneObject>& item) {
    const Ref<engine::Camera> camera = CameraManager::Instance()->MainCamera();
    PathPointArray path(camera->ScreenToWorld(from).XY(), item->Position().XY());
    path.RecalculateFromBottom();
    std::vector<Vector3> way = path.GetPoints();
    // Needs a path of at least two points. Only the second is raised; where the light sets out and
    // lands stays the same.
    way[1].y = std::max(way[1].y, camera->ViewportToWorld({0, 0.22f}).y); // not behind the tray
    // Made at the thing itself, where HideAt looks for it.
    const Ref<SceneObject> light = LevelScene::Make(prefab, item);
    light->SetPosition(path.GetStartPoint());
    engine::Tween::Path(light, way, 1).Then(light->Get<HintEffect>().Get(), &HintEffect::Show);
}

void HintEffect::HideAt(const Ref<SceneObject>& item) {
    if (!item) return;
    for (const Ref<HintEffect>& light : item->GetAllInChildren<HintEffect>(true)) light->Hide();
}

void HintEffect::Show() {
    // A light that was hidden in flight may still arrive; it mustn't grow again while it shrinks.
    if (hiding) return;
    engine::Tween::Scale(&Object(), 1, 0.5f);
    engine::Tween::Scale(_circle, 1, 0.5f).Then(this, [this] { _animation->Play("Show"); });
}

void HintEffect::Hide() {
    // Only the first call counts, so that the light shrinks and is destroyed once.
    if (std::exchange(hiding, true)) return;
    engine::Tween::Scale(&Object(), 0, 0.5f).Then(this, [this] { Object().Destroy(); });
}
