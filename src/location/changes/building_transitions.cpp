/*
 * Plays what a building's skin does on a change: clips, tweens, particles, sounds, copied layouts,
 * or scriptable animations along a row of parts. ShouldPlay matches a change against the names a
 * transition carries, and PlayAnimation starts it, with After for the delayed steps. A row can
 * wait for another skin's row, so its start and duration are worked out from the whole chain. Only
 * the clip and the row set duration; the others report 0.
 */
#include "location/changes/building_transitions.h"

#include "core/audio/audio_manager.h"
#include "engine/animation/clip_player.h"
#include "engine/assets/asset_store.h"
#include "location/buildings/building_scenelet.h"
#include "location/location_sound.h"

void BuildingTransitionAnimation::Describe(ClassInfo<BuildingTransitionAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, targetType, targetState, targetSkinName, targetPrevSkinName);
}

// An empty skin name in the transition matches any skin, while type and state must be equal.
bool BuildingTransitionAnimation::ShouldPlay(BuildingTransitionType type, BuildingState newState,
                                             const std::string& newSkinName, const std::string& prevSkinName) const {
    return type == targetType && newState == targetState && (targetSkinName.empty() || targetSkinName == newSkinName) &&
           (targetPrevSkinName.empty() || targetPrevSkinName == prevSkinName);
}

void BuildingTransitionAnimation::After(float seconds, std::function<void()> call) {
    // Zero or less runs the call before After returns, so an undelayed step takes effect within
    // PlayAnimation itself.
    if (seconds > 0)
        CallLater(seconds, std::move(call));
    else
        call();
}

// ---- A clip

void BuildingPlayableTransition::Describe(ClassInfo<BuildingPlayableTransition>& c) {
    c.Base<BuildingTransitionAnimation>();
    FIELDS(c, clipData, startDelay, disableOnComplete, parentRootObj, events);
    METHODS(c, Event);
}

void BuildingPlayableTransition::PlayAnimation() {
    Object().SetActive(true);
    if (clipData) {
        // Set before the switch-off below reads it: a clip of 1.5 s with a startDelay of 0.5 is
        // off after 2 s.
        duration = clipData->length + startDelay;
        After(startDelay, [this] {
            const auto player = (parentRootObj ? *parentRootObj : Object()).GetOrAdd<engine::ClipPlayer>();
            player->Add("transition", clipData);
            player->Stop();
            player->Play("transition");
        });
    } else {
        Log::Error("BuildingPlayableTransition animation clip has not been found " + Object().Path());
    }
    // Without a clip the delay is 0, so the object goes off again at once.
    if (disableOnComplete) After(clipData ? duration : 0, [this] { Object().SetActive(false); });
}

void BuildingPlayableTransition::Event(std::string name) {
    if (const auto found = std::ranges::find(events, name, &NamedEvent::name); found != events.end())
        found->call.Call(*this);
}

// ---- Tweens, particles, sounds and copies

void BuildingTweenTransition::Describe(ClassInfo<BuildingTweenTransition>& c) {
    c.Base<BuildingTransitionAnimation>();
    FIELDS(c, startId, resetLocalScale, resetColor, resetVisibility, cashT, cashTransform, cashRb, cashRotation);
}

void BuildingTweenTransition::PlayAnimation() {
    if (cashT) Object().SetLocalPosition(cashTransform);
    if (cashRb) Object().SetLocalAngles(cashRotation);
    Object().SetActive(true);
    // Both resets hide the object, by zero scale or zero alpha, and nothing here undoes them: that
    // is left to the restarted tweens.
    if (resetLocalScale) Object().SetLocalScale({});
    if (const auto picture = Get<engine::SpriteRenderer>(); picture && resetColor) picture->SetColor({1, 1, 1, 0});
    Object().SetActive(!resetVisibility);
    engine::Tween::Restart(&Object(), startId);
}

void BuildingParticlesTransition::Describe(ClassInfo<BuildingParticlesTransition>& c) {
    c.Base<BuildingTransitionAnimation>();
    FIELDS(c, targetParticleSystem, delay);
}

void BuildingParticlesTransition::PlayAnimation() {
    Object().SetActive(true);
    After(delay, [this] {
        if (const auto particles = targetParticleSystem ? targetParticleSystem : Get<engine::ParticleSystem>())
            particles->Play();
    });
}

void Describe(EnumNames<AudioWrapMode>& names) {
    names.Add("Once", AudioWrapMode::Once).Add("Loop", AudioWrapMode::Loop);
}

void BuildingAudioTransition::Describe(ClassInfo<BuildingAudioTransition>& c) {
    c.Base<BuildingTransitionAnimation>();
    FIELDS(c, audioClip, volumeScale, delay, wrapMode);
}

void BuildingAudioTransition::PlayAnimation() {
    After(delay, [this] {
        // A single play goes through PlayLocationSound; a loop needs both the clip and an
        // AudioManager, and stays silent if one is lacking.
        if (wrapMode == AudioWrapMode::Once) return PlayLocationSound(audioClip, volumeScale);
        const auto clip = engine::AssetStore::Get<engine::SoundClip>("audioresources", audioClip);
        if (clip && AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound(true, clip, volumeScale, true);
    });
}

void BuildingInstantiateObj::Describe(ClassInfo<BuildingInstantiateObj>& c) {
    c.Base<BuildingTransitionAnimation>();
    FIELDS(c, objs, disableOnComplete, destroyAfterDisable, disableDelay);
}

void BuildingInstantiateObj::PlayAnimation() {
    Object().SetActive(true);
    for (const ObjInfo& info : objs) {
        if (!info.objData) continue;
        const Ref<SceneObject>& copy = created.emplace_back(info.objData->Make(&Object()));
        copy->SetLocalPosition(info.position);
        copy->SetLocalAngles(info.rotation);
        // With destroyAfterDisable the copies get no timer of their own and live until OnDisabled.
        if (!destroyAfterDisable) copy->DestroyLater(info.destroyDelay);
    }
    if (disableOnComplete) After(disableDelay, [this] { Object().SetActive(false); });
}

void BuildingInstantiateObj::OnDisabled() {
    // The list is emptied before the copies go, so a second switch-off finds none to destroy.
    for (const Ref<SceneObject>& copy : std::exchange(created, {}))
        if (copy) copy->Destroy();
}

// ---- A row of parts

void BuildingTemplateTransitionAnimation::Describe(ClassInfo<BuildingTemplateTransitionAnimation>& c) {
    c.Base<BuildingTransitionAnimation>();
    FIELDS(c, startDelay, delay, delayControlCurve, durationControlCurve, scenelets, templateAnimations);
    FIELDS(c, dontPlayWhenInactive, disableOnComplete, waitForOther, particleMould);
}

void BuildingTemplateTransitionAnimation::OnCreated() {
    if (scenelets.empty())
        FillForward();
    else
        CreateCachedScenelets();
}

void BuildingTemplateTransitionAnimation::SetScenelets(std::vector<Ref<SceneObject>> parts) {
    scenelets = std::move(parts);
    CreateCachedScenelets();
}

void BuildingTemplateTransitionAnimation::FillForward() {
    SetScenelets({Object().Children().begin(), Object().Children().end()});
}

void BuildingTemplateTransitionAnimation::FillBackward() {
    SetScenelets({Object().Children().rbegin(), Object().Children().rend()});
}

void BuildingTemplateTransitionAnimation::CreateCachedScenelets() {
    cachedScenelets.clear();
    // The look of each part is taken as it is at this moment and later serves as its rest, so a
    // call in mid-play would keep a half-way look. A null part still gets an entry and an index,
    // and with them a place in the timing.
    for (const Ref<SceneObject>& part : scenelets) {
        cachedScenelets.push_back(CachedScenelet::CreateCachedScenelet(part));
        cachedScenelets.back().index = int(cachedScenelets.size()) - 1;
    }
}

bool BuildingTemplateTransitionAnimation::ShouldPlay(BuildingTransitionType type, BuildingState newState,
                                                     const std::string& newSkinName,
                                                     const std::string& prevSkinName) const {
    return (!dontPlayWhenInactive || Object().IsActive()) &&
           BuildingTransitionAnimation::ShouldPlay(type, newState, newSkinName, prevSkinName);
}

float BuildingTemplateTransitionAnimation::EvaluateDelayValue(size_t index) const {
    const size_t count = cachedScenelets.size();
    // A row has one gap less than parts, so the last gap, count - 2, reads the curve at 1: with 5
    // parts the gaps 0 to 3 read it at 0, 1/3, 2/3 and 1. Below 3 parts the divisor would be zero
    // or wrap round, so the plain delay holds.
    return delayControlCurve.IsEmpty() || count < 3 ? delay
                                                    : delay * delayControlCurve.At(float(index) / float(count - 2));
}

float BuildingTemplateTransitionAnimation::EvaluateDurationMultiplier(size_t index) const {
    const size_t count = cachedScenelets.size();
    // Here the last part itself reads the curve at 1, and a single part would divide by zero.
    return durationControlCurve.IsEmpty() || count < 2 ? 1 : durationControlCurve.At(float(index) / float(count - 1));
}

float BuildingTemplateTransitionAnimation::CalculateDuration() const {
    // An estimate on the long side: the greatest multiplier is put on the longest animation as if
    // both met in the last part. With startDelay 0.1, three parts 0.2 apart and a longest
    // animation of 0.5, that gives 0.1 + 0.4 + 0.5 = 1. An empty row still counts the longest
    // animation once.
    float delays = 0, multiplier = cachedScenelets.empty() ? 1 : 0, longest = 0;
    for (size_t i = 0; i < cachedScenelets.size(); ++i) {
        if (i > 0) delays += EvaluateDelayValue(i - 1);
        multiplier = std::max(multiplier, EvaluateDurationMultiplier(i));
    }
    for (const Ref<ScriptableAnimation>& animation : templateAnimations)
        if (animation) longest = std::max(longest, animation->CalculateDuration());
    return startDelay + delays + multiplier * longest;
}

Ref<BuildingTemplateTransitionAnimation> BuildingTemplateTransitionAnimation::WaitForOther() const {
    const auto view = waitForOther.empty() ? nullptr : GetInParents<BuildingScenelet>();
    const auto skin = view ? view->GetSkin(waitForOther) : nullptr;
    return skin ? skin->Get<BuildingTemplateTransitionAnimation>() : nullptr;
}

float BuildingTemplateTransitionAnimation::GetGlobalDelay() const {
    std::vector<const BuildingTemplateTransitionAnimation*> chain{this};
    float sum = 0;
    for (auto other = WaitForOther(); other && !std::ranges::count(chain, other.Get()); other = other->WaitForOther()) {
        chain.push_back(other.Get());
        // Each link adds its own duration without its own wait: if this row waits for one of 1 s,
        // and that for one of 2 s, the sum is 3 s.
        sum += other->CalculateDuration();
    }
    return sum;
}

void BuildingTemplateTransitionAnimation::PlayAnimation() {
    Object().SetActive(true);
    float start = GetGlobalDelay() + startDelay;
    // The step after the last part asks for a gap that doesn't exist, but that sum is no longer
    // used.
    for (size_t i = 0; i < cachedScenelets.size(); start += EvaluateDelayValue(i++))
        for (const Ref<ScriptableAnimation>& animation : templateAnimations)
            if (animation)
                animation->AddAnimation(cachedScenelets[i], {particleMould}, EvaluateDurationMultiplier(i), start);
    // The wait is part of the duration, so whoever keeps the object alive by Duration() covers the
    // whole chain.
    duration = CalculateDuration() + GetGlobalDelay();
    if (disableOnComplete) After(duration, [this] { Object().SetActive(false); });
}
