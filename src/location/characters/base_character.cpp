/*
 * Keeps a character's skin, size and direction, and finds the components beside it that walk,
 * animate and decide for it. Those may be missing, so the questions passed on to them have a
 * fallback answer. Size goes through OnGround where there is one, direction reaches the picture
 * through Gait, and a change of skin makes Gait take its figure anew. Cars add a check in each
 * frame that holds them to the speed of the car ahead.
 */
#include "location/characters/base_character.h"

#include "core/game/game_controller.h"
#include "engine/draw/renderer.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/gait.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/ground.h"

void Describe(EnumNames<CharacterDialogueType>& names) {
    names.Add("Default", CharacterDialogueType::Default).Add("AlwaysOnScreen", CharacterDialogueType::AlwaysOnScreen);
}

void BaseCharacter::Describe(ClassInfo<BaseCharacter>& c) {
    c.Base<Component>();
    FIELDS(c, characterName, ignoreSave, dialogueType, dialogueOffset, skins, cameraPoint);
}

void BaseCharacter::OnCreated() {
    // The first active skin counts as the one worn; with none active, the id stays empty.
    for (const Ref<SceneObject>& skin : skins)
        if (currentSkinId.empty() && skin->IsActiveSelf()) currentSkinId = skin->Name();
    originalScale = GetScale() == Vector3() ? Object().LocalScale() : GetScale(); // OnGround may be created later
    Object().tag = "Character";
    // Must be settled before the AI copies the name below.
    if (characterName.empty()) characterName = Object().Name();
    const auto ai = CharacterAI();
    const auto movement = MovementController();
    if (ai) ai->characterName = characterName;
    if (ai && movement && ai->FastGoFromCamera) movement->ChangeSpeed(true);
}

Ref<::MovementController> BaseCharacter::MovementController() const { return Get<::MovementController>(); }
Ref<CharacterAnimatorController> BaseCharacter::AnimController() const { return Get<CharacterAnimatorController>(); }
Ref<MainCharacterAI> BaseCharacter::CharacterAI() const { return Get<MainCharacterAI>(); }

bool BaseCharacter::IsDeleteAfterMove() const {
    const auto movement = MovementController();
    return movement && movement->IsDeleteAfterMove();
}

bool BaseCharacter::IsIdleEnabled() const {
    const auto ai = CharacterAI();
    return ai && ai->IsEnabledInSave();
}

std::string BaseCharacter::GetAnimBoolParam() const {
    const auto animation = AnimController();
    return animation ? animation->GetCurrentBoolParameter() : std::string();
}

// The angles are only stored; the picture merely turns left or right. By the sine, 90 degrees
// gives 1 and Face(false), 270 gives -1 and Face(true). Within about 6 degrees of 0 or 180 Face is
// not called, so the figure keeps the side it had.
void BaseCharacter::SetRotation(Vector3 angles) {
    rotation = angles;
    const float aside = std::sin(angles.y * engine::Pi / 180);
    if (const auto gait = Get<Gait>(); gait && std::abs(aside) > 0.1f) gait->Face(aside < 0);
}

Vector3 BaseCharacter::GetScale() const {
    const auto ground = Get<OnGround>();
    return ground ? ground->Scale() : Object().LocalScale();
}

void BaseCharacter::SetScale(Vector3 scale) {
    const auto ground = Get<OnGround>();
    if (ground)
        ground->SetScale(scale);
    else
        Object().SetLocalScale(scale);
}

// ---- Skins

std::vector<std::string> BaseCharacter::SkinOptions() const {
    std::vector<std::string> names;
    for (const Ref<SceneObject>& skin : skins) names.push_back(skin->Name());
    return names;
}

void BaseCharacter::SetCharacterSkin(const std::string& id) {
    if (SetCharacterSkinPreview(id)) currentSkinId = id;
}

bool BaseCharacter::SetCharacterSkinPreview(const std::string& id) {
    const auto skin = std::ranges::find_if(skins, [&](const auto& each) { return each->Name() == id; });
    // Leaves before anything is hidden, so an unknown id does not strip the character of the skin
    // it wears.
    if (id.empty() || skin == skins.end()) return false;
    DisableAllSkins();
    (*skin)->SetActive(true);
    if (const auto gait = Get<Gait>()) gait->TakeFigure();
    return true;
}

bool BaseCharacter::CheckCharacterSkin(const std::string& skinId) const {
    // An empty text is a part of every name and would match any skin, so it is refused first.
    return !skinId.empty() &&
           std::ranges::any_of(skins, [&](const auto& skin) { return skin->Name().find(skinId) != skinId.npos; });
}

void BaseCharacter::DisableAllSkins() {
    for (const Ref<SceneObject>& skin : skins) skin->SetActive(false);
}

Ref<engine::Renderer> BaseCharacter::GetActiveSkinMesh() const {
    // The last skin stands in when none is active; without skins, the search covers everything
    // below the character.
    for (const Ref<SceneObject>& skin : skins)
        if (skin->IsActiveSelf() || skin == skins.back()) return skin->GetInChildren<engine::Renderer>(true);
    return GetInChildren<engine::Renderer>(true);
}

std::string BaseCharacter::GetActiveSkinName() const {
    const auto picture = GetActiveSkinMesh();
    return picture ? picture->Object().Name() : std::string();
}

// ---- Cars

void CarObject::Describe(ClassInfo<CarObject>& c) {
    c.Base<BaseCharacter>();
    FIELDS(c, maxDistance);
}

Ref<CarObject> CarObject::CarAhead() const {
    for (const auto& [name, character] : Game()->Characters()->GetAllCharacters())
        if (const auto car = character.As<CarObject>(); car && MovementController()->IsAhead(*car, maxDistance))
            return car;
    return {};
}

// With a speed of its own of 5, it drives 3 behind a car doing 3 and stays at 5 behind one doing
// 8. Its own movement is taken once, when a car comes ahead, and put back when none is there; the
// exchange empties tempMovement, so that the next meeting takes it afresh.
void CarObject::OnFrame() {
    const auto movement = MovementController();
    if (const Ref<CarObject> ahead = CarAhead()) {
        if (!tempMovement) tempMovement = movement->GetCharacterMovement();
        if (tempMovement)
            movement->SetCurrentSpeed(
                std::min(tempMovement->GetCurrentSpeed(), ahead->MovementController()->GetCurrentSpeed()));
    } else if (tempMovement) {
        movement->SetCharacterMovement(std::exchange(tempMovement, nullptr));
    }
}
