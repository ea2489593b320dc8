/*
 * Shows or hides a hint's score badge and moves the hint to match, and turns an object about its z
 * axis frame by frame.
 */
#include "ui/loading/loading_widgets.h"

#include "core/game/game_controller.h"
#include "events/fair/tournament_event_item.h"
#include "events/special_events/special_events_controller.h"

void PreloaderHintElement::Describe(ClassInfo<PreloaderHintElement>& c) {
    c.Base<Component>();
    c.Field("scoreObj", &PreloaderHintElement::ScoreObj);
    c.Field("positionWithoutScore", &PreloaderHintElement::position);
    METHODS(c, SetScoreEnabledManual);
}

void PreloaderHintElement::Init() {
    // Taken once, before the first move; taken later, the place without the badge could pass for
    // the default one.
    if (!defPosition) defPosition = Object().LocalPosition();
}

void PreloaderHintElement::OnCreated() { Init(); }

void PreloaderHintElement::OnEnabled() {
    if (scoreSetEnabledManually) return;
    const auto& game = Game();
    SetScoreEnabled(!game || !game->SpecialEvents() || // the game is only starting
                    game->SpecialEvents()->IsSomeoneAvialable<TournamentEventItem>());
}

void PreloaderHintElement::SetScoreEnabled(bool isEnabled) {
    if (!ScoreObj) return;
    ScoreObj->SetActive(isEnabled);
    Object().SetLocalPosition(isEnabled ? *defPosition : position);
}

void PreloaderHintElement::SetScoreEnabledManual(bool isEnabled) {
    scoreSetEnabledManually = true;
    // This may be called before OnCreated, and SetScoreEnabled reads defPosition without a check.
    Init();
    SetScoreEnabled(isEnabled);
}

void LoadingRotation::Describe(ClassInfo<LoadingRotation>& c) {
    c.Base<Component>();
    FIELDS(c, speedOfRotation);
}

void LoadingRotation::OnFrame() {
    const Vector3 turned = Object().LocalAngles();
    // The remainder keeps the angle from growing without end: 350 degrees plus 20 becomes 10.
    Object().SetLocalAngles({turned.x, turned.y, std::fmod(turned.z + Clock::Delta() * speedOfRotation, 360.f)});
}
