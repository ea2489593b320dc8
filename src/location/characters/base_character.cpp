#include "location/characters/base_character.h"

#include "engine/animation/figure.h"
#include "engine/animation/tween.h"
#include "engine/ui/text.h"
#include "location/characters/gait.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"

using engine::Ease;
using engine::Tween;

void BaseCharacter::Describe(ClassInfo<BaseCharacter>& c) {
    c.Base<Component>();
    FIELDS(c, characterName, ignoreSave, cameraPoint, bubble);
}

Ref<::MovementController> BaseCharacter::MovementController() const { return Get<::MovementController>(); }
Ref<MainCharacterAI> BaseCharacter::CharacterAI() const { return Get<MainCharacterAI>(); }

bool BaseCharacter::IsDeleteAfterMove() const {
    const auto movement = MovementController();
    return movement && movement->IsDeleteAfterMove();
}

bool BaseCharacter::IsIdleEnabled() const {
    const auto ai = CharacterAI();
    return ai && ai->IsEnabledInSave();
}

void BaseCharacter::SetRotation(Vector3 angles) {
    rotation = angles;
    const float aside = std::sin(angles.y * engine::Pi / 180);
    if (const auto gait = Get<Gait>(); gait && std::abs(aside) > 0.1f) gait->Face(aside < 0);
}

void BaseCharacter::Play(std::string_view animation) {
    const auto figure = GetInChildren<engine::Figure>();
    if (!figure) return;
    figure->SetAnimation(animation, false);
    figure->AddAnimation("idle", true);
}

void BaseCharacter::Say(const std::string& text) {
    if (!bubble) return;
    bubble->GetInChildren<engine::Text>(true)->SetText(text);
    Tween::Kill(bubble);
    bubble->SetActive(true);
    const float size = bubble->LocalScale().y;
    Tween::Sequence()
        .Append(Tween::Scale(bubble, size, 0.25f).From(Vector3(1, 1, 1) * (size * 0.6f)).Ease(Ease::OutBack))
        .Wait(3.5f)
        .Call(this, [this] { bubble->SetActive(false); })
        .Target(bubble.Get());
}
