/*
 * Blends the location between day, evening and night, and shows, hides or tints what belongs to
 * each. The public calls and the clock check in OnFrame all end in Change, which tells the lamps,
 * kills the running tween and starts a new one that calls Show as it goes; Show derives its fades
 * from the red part of the current tint. Lamps join through Add and take over the state in force.
 * Shaded areas work apart from this: a tween of their own drives one number, from 0 for lit to 1
 * for dark.
 */
#include "location/environment/day_controller.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "engine/assets/pictures.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shining_sprite.h"
#include "location/characters/characters_controller.h"
#include "location/location_asset_manager.h"
#include "location/location_controller.h"
#include "location/story_state.h"

using engine::FadeGroup;
using engine::Tween;

void DayController::Describe(ClassInfo<DayController>& c) {
    c.Base<Component>();
    FIELDS(c, eveningColor, nightColor, darkened, overlay, radius, byDay, afterSunset, byNight, untilMorning);
}

bool DayController::Shines(const Ref<engine::Sprite>& picture) {
    return dynamic_cast<const engine::ShiningSprite*>(picture.Get());
}

void DayController::Add(const Ref<LightElement>& lamp) {
    lampsLight.push_back(lamp);
    lamp->SetLit(areLampsLit, 0);
}

// Nobody's first garden lies in the dusk; which one it is, the story tells as soon as the save is read.
static bool IsDuskOutside() {
    // The span runs over midnight, hence the || below: 22 and 4 count as dusk, 5 and 18 don't.
    constexpr int Dusk = 19, Dawn = 5;
    const std::string chapter = StoryState::ChapterId();
    // hourOfPlayer has to be tested before it is called, since an empty std::function throws.
    if (!DayController::hourOfPlayer || StoryState::IsScenarioRunning() || chapter.empty() || chapter == "training")
        return false;
    const int hour = DayController::hourOfPlayer();
    return hour >= Dusk || hour < Dawn;
}

void DayController::OnFrame() {
    // A clock evening still counts as day through isByClock, so the next frame finds both flags
    // equal and doesn't start over. SetEvening runs once at 19 and SetMorning once at 5; a
    // scenario that starts in between brings the morning too. While the story itself keeps it
    // dark, IsDay is false and the clock stays out of it.
    const bool isDusk = IsDay() && IsDuskOutside();
    if (isDusk == isByClock) return;
    if (isDusk)
        SetEvening();
    else
        SetMorning({});
    // Has to follow the calls above, because Change clears isByClock.
    isByClock = isDusk;
    // Day and evening have tunes of their own.
    if (AudioManager::HasInstance()) AudioManager::Instance()->UpdateMusicPlayers();
}

// isNight rises as the fade begins, not when it is through. The night calls leave it as it is;
// SetMorning clears it.
void DayController::SetEvening() {
    isNight = true;
    Change(eveningColor, 1.5f, true);
}

void DayController::SetNight(const std::string&) { Change(nightColor, 1.3f, false); }
void DayController::SetForceNight(const std::string&) { Change(nightColor, 2, false); }
void DayController::SetNightToEvening(const std::string&) { Change(eveningColor, 1.3f, true); }

void DayController::SetMorning(const std::string& nameCharacter) {
    isNight = false;
    Change({}, 1.5f, false, nameCharacter);
}

void DayController::Change(Color to, float seconds, bool lampsBurn, const std::string& circleRound) {
    // Lamps hear of a change only when their state flips, so a second evening doesn't light them
    // again.
    if (std::exchange(areLampsLit, lampsBurn) != lampsBurn)
        for (const Ref<LightElement>& lamp : lampsLight)
            if (lamp) lamp->SetLit(lampsBurn, seconds);

    const auto character =
        circleRound.empty() ? Ref<BaseCharacter>() : Game()->Characters()->GetCharacterByName(circleRound);
    const Ref<engine::Material> veil = overlay->OwnMaterial();
    // The circle's centre lies 0.8 above the character's position. Without a character widest is
    // 0, and the circle stays shut.
    if (character) veil->SetVector("_CharacterPosition", character->GetPosition().x, character->GetPosition().y + 0.8f);
    change.Kill();
    isByClock = false;
    // Starts from light, which Show keeps current, so a change broken off halfway goes on from the
    // tint it had reached.
    change = Tween::Number(0, 1, seconds,
                           [this, from = light, to, veil, widest = character ? radius : 0](float t) {
                               for (const char* name : {"_CircleRadius", "_SmoothRadius"})
                                   veil->SetFloat(name, widest * t);
                               Show(engine::Lerp(from, to, t));
                           })
                 .Ease(engine::Ease::InOutSine)
                 .Target(this);
}

// With a red of 0.6 for the evening and 0.2 for the night, 0.8 gives dusk 0.5 and night 0, while
// 0.4 gives dusk 1 and night 0.5. Plain day is tested apart, so that an evening colour with red 1
// doesn't divide zero by zero.
void DayController::Show(Color now) {
    light = now;
    // 0 by day, 1 from the evening on.
    const float dusk = now == Color() ? 0 : std::clamp((1 - now.r) / (1 - eveningColor.r), 0.f, 1.f);
    darkened->SetTint(now);
    overlay->Object().SetActive(dusk > 0.001f);
    overlay->OwnMaterial()->SetColor("_ScreenColor", Color(0.1f, 0.09f, 0.3f, 1.1f * (1 - now.r) * (1 - now.r)));
    for (const Ref<FadeGroup>& group : byDay) group->SetAlpha(1 - dusk);
    for (const Ref<FadeGroup>& group : afterSunset) {
        // The afterglow goes with the evening.
        const float glow = std::min(now.r / eveningColor.r, 1.f);
        group->Object().SetActive(dusk > 0.001f);
        // Blue goes last: a glow of 0.25 leaves it at 0.5.
        group->SetTint({glow, glow, std::sqrt(glow), dusk});
    }
    for (const Ref<FadeGroup>& group : untilMorning) {
        group->Object().SetActive(dusk > 0.001f);
        group->SetAlpha(dusk);
    }
    const float night = std::clamp((eveningColor.r - now.r) / (eveningColor.r - nightColor.r), 0.f, 1.f);
    for (const Ref<FadeGroup>& group : byNight) {
        group->Object().SetActive(night > 0);
        group->SetAlpha(night);
    }
}

// ---- Lamps

void LightElement::OnCreated() {
    const auto group = Object().GetOrAdd<FadeGroup>();
    group->SetIgnoresParents(true);
    // Has to be 0 before Add, which may light the lamp at once and fade it in from here.
    group->SetAlpha(0);
    if (const auto& location = LocationAssetManager::Instance()) dayController = location->dayController;
    if (dayController)
        dayController->Add(this);
    else
        SetLit(false, 0);
}

void LightElement::OnDestroyed() {
    // An empty Ref makes Remove erase the null entries. Change tests each lamp as well, so a null
    // one still in the list is passed over.
    if (dayController) dayController->Remove({});
}

void LightElement::SetLit(bool lit, float seconds) {
    isLit = lit;
    const Ref<FadeGroup> group = Get<FadeGroup>();
    // A fade-out still under way would switch the object off at its end, even if the lamp had been
    // lit again.
    Tween::Kill(group);
    if (!lit) {
        if (seconds == 0) return Object().SetActive(false);
        Tween::Fade(group, 0, seconds / 2).Then(this, [this] { Object().SetActive(false); });
        return;
    }
    // Lamps come on one after another, as soon as their pictures are there.
    engine::Pictures soon;
    soon.AddShownBy(Object());
    soon.Prepare(
        {this, [this, group, seconds] {
             // The pictures may be ready only after the lamps have gone out again.
             if (!isLit) return;
             Object().SetActive(true);
             // The place sets the delay, so a lamp that stays put keeps its turn: x = 10 gives
             // 3.7, of which 0.7 counts, so it waits 1.05 of 1.5 seconds.
             Tween::Fade(group, 1, 0.4f).Delay(seconds * std::fmod(std::abs(Object().Position().x) * 0.37f, 1.f));
         }});
}

// ---- Shade

void LocationShadows::Describe(ClassInfo<LocationShadows>& c) {
    c.Base<Component>();
    c.Needs<FadeGroup>();
    FIELDS(c, locationIndex, shadowColor, startBgColor, timeOfChange, plantationCondition, buildingName, progressSkin);
    FIELDS(c, groundSprites);
    METHODS(c, Init, ChangeSpritesColor, RestoreToWhite, ChangeSpritesColorInTime, RestoreToWhiteInTime);
}

// Either the story's progress or the finished quest is enough for light; the building's step is
// made only then.
void LocationShadows::Init() {
    if (StoryState::LocationIndex() < locationIndex && !StoryState::IsQuestCompleted(plantationCondition))
        return ChangeSpritesColor();
    RestoreToWhite();
    if (!buildingName.empty() && !progressSkin.empty())
        Game()->Locations()->ProgressBuilding(buildingName, progressSkin);
}

void LocationShadows::Show(float shade) {
    Get<FadeGroup>()->SetTint(engine::Lerp(Color(), shadowColor, shade));
    for (const Ref<engine::SpriteRenderer>& ground : groundSprites) {
        if (!ground) continue;
        ground->SetColor(startBgColor * shade);
        ground->Object().SetActive(shade > 0);
    }
}

// Equal ends set the shade at once, without a tween. The older tween is killed first, or it would
// go on overwriting the new shade.
void LocationShadows::Fade(float from, float to) {
    fade.Kill();
    Show(from);
    if (from != to)
        fade = Tween::Number(from, to, timeOfChange, [this](float shade) { Show(shade); })
                   .Ease(engine::Ease::Linear)
                   .Target(this);
}

void LocationShadows::ChangeSpritesColor() { Fade(1, 1); }
void LocationShadows::RestoreToWhite() { Fade(0, 0); }
void LocationShadows::ChangeSpritesColorInTime() { Fade(0, 1); }
void LocationShadows::RestoreToWhiteInTime() { Fade(1, 0); }
