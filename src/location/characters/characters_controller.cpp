/*
 * Keeps a location's characters in one map by name, builds them from layouts and hands what should
 * last to the save. The methods here bring people in through CreateCharacterInScene, which moves a
 * character who is already there or makes a new one, then sets place, skin and AI and notes who is
 * the main character. Initialize has to come before LoadStartCharactersIdles, which stores the
 * heroine in the save and places a visitor beside the main character. Being hidden is a flag as
 * well as an act, so that those who arrive meanwhile are hidden too.
 */
#include "location/characters/characters_controller.h"

#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "location/characters/animation_objects.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/passers/passers_controller.h"
#include "location/story_state.h"
#include "story/quests/quests_database.h"
#include "story/scenarios/action_manager.h"

// From the location's own bundles, else from that of its scene.
static Ref<engine::Layout> TemplateOf(const std::string& name) {
    if (const auto found = ResourceManager::GetLocationAssetByName<engine::Layout>(name)) return found;
    return engine::AssetStore::Get<engine::Layout>("gardenscene", "characters/" + name);
}

void CharactersController::Initialize(const Shared<CharactersBlock>& saved) {
    save = saved;
    if (!save || !save->charactersData) return;
    // The loop runs over a copy, so it stays valid if the saved list changes while people are
    // being created.
    const std::vector<CharacterSaveItem> items = *save->charactersData;
    for (const CharacterSaveItem& item : items) {
        // Somebody who already stands here isn't moved back to the saved place, and a name saved
        // twice yields one character.
        if (HasCharacterWithName(item.name)) continue;
        const auto character =
            CreateCharacterInScene(item.prefabName.empty() ? item.name : item.prefabName, item.GetPosition(),
                                   item.GetRotation(), item.idleEnabled, item.currentSkin);
        // CreateCharacterInScene has set mainCharacter by now, so this comparison works for the
        // heroine in the same pass. The main character doesn't get a saved pose back.
        if (character && character != mainCharacter && character->AnimController() && !item.animBoolParameter.empty())
            character->AnimController()->PlayBoolAnimation(item.animBoolParameter, true);
    }
    // Entries whose scene object is gone still hold a name with an empty reference. They are
    // dropped here, and erase returns the next entry so that the loop can go on.
    for (auto entry = characters.begin(); entry != characters.end();)
        entry = entry->second ? std::next(entry) : characters.erase(entry);
}

void CharactersController::LoadStartCharactersIdles() {
    // The empty position is replaced by fixedCharPos when she is newly made. She is added to the
    // save at once, which needs Initialize to have set it.
    if (!GetCharacterByName(Heroine))
        if (const auto heroine = CreateCharacterInScene(Heroine, {}, {}, true, {})) AddCharactersInCache(*heroine);
    // The flag is set only when somebody is there, because the test for an empty map comes first.
    // A call that finds nobody leaves the start idles to a later one.
    if (characters.empty() || std::exchange(startIdlesLoaded, true)) return;
    // The visitor comes before the list below is taken, and so gets start idles as well.
    if (StoryState::IsTold()) WelcomeVisitor();
    for (const Ref<BaseCharacter>& character : GetAllCharactersSafe())
        if (const auto ai = character->CharacterAI()) ai->LoadStartGameActions(false);
}

// After the story hardly any scene brings people in. So each day another neighbour drops by.
void CharactersController::WelcomeVisitor() {
    static const std::vector<std::string> neighbours{"Finch", "Maud", "Teodor", "Juniper", "Ysolde", "Rook", "Vesper"};
    // Counts whole days. Day 20000 gives 20000 + 2857 = 22857, and the remainder by 7 is 2,
    // Teodor. A week later it is 20007 + 2858 = 22865, remainder 3, Juniper.
    const int64_t today = DateTimeUtils::GetCurrentTimeLocal() / 86400;
    // The turn moves on each week, so that nobody always comes on the same weekday.
    const std::string& visitor = neighbours[size_t(today + today / 7) % neighbours.size()];
    // Nothing adds the visitor to the save here, so this visit by itself doesn't bring the same
    // neighbour back with Initialize.
    if (!HasCharacterWithName(visitor))
        CreateCharacterInScene(visitor, mainCharacter->GetPosition() + Vector3(1.2f, 0), {}, true, {});
}

void CharactersController::Dispose() {
    DestroyAllCharacters();
    save = nullptr;
}

void CharactersController::DestroyAllCharacters() {
    // Stopping a stage may make characters come or go, so the loop uses a copy. The AI finishes
    // while its object still exists.
    for (const Ref<BaseCharacter>& character : GetAllCharactersSafe()) {
        if (const auto ai = character->CharacterAI()) ai->Finish();
        character->Object().Destroy();
    }
    characters.clear();
}

std::vector<Ref<BaseCharacter>> CharactersController::GetAllCharactersSafe() const {
    std::vector<Ref<BaseCharacter>> all;
    for (const auto& [name, character] : characters)
        if (character) all.push_back(character);
    return all;
}

Ref<BaseCharacter> CharactersController::GetCharacterByName(const std::string& name) const {
    const auto found = characters.find(name);
    return found == characters.end() ? Ref<BaseCharacter>() : found->second;
}

Ref<BaseCharacter> CharactersController::CreateCharacterInScene(const std::string& name, Vector3 position,
                                                                Vector3 rotation, bool idleEnabled,
                                                                const std::string& skinName) {
    Ref<BaseCharacter> character = GetCharacterByName(name);
    if (!character) {
        // A name that merely contains the heroine's counts too, so a variant of her without a
        // template of its own is built from hers.
        const bool isHeroine = name.find(Heroine) != std::string::npos;
        std::string templateName = name;
        Ref<engine::Layout> layout = TemplateOf(name);
        // The assignment inside the call matters: from here on templateName is the heroine's,
        // which decides the object's name and the default place below.
        if (!layout && isHeroine) layout = TemplateOf(templateName = Heroine);
        if (!layout) return {};
        const Ref<SceneObject> root = engine::World::Get().FindTagged("CharTag");
        if (!root) {
            Log::Error("Cant find characters root");
            return {};
        }
        const Ref<SceneObject> object = layout->Make(root.Get());
        object->SetName(templateName);
        // A zero position stands for no position given. This applies only when she is being made;
        // one who is already there would really be sent to zero.
        if (templateName == Heroine && position == Vector3()) position = fixedCharPos;
        character = object->Get<BaseCharacter>();
        if (!character) return {};
        AddCharacter(character);
    }
    if (const auto movement = character->MovementController()) {
        // The old way is given up first, so that it doesn't carry the character off from the new
        // place. One without a MovementController gets the exact position.
        movement->ResetMovement();
        position = movement->FreePlaceNear(position);
    }
    character->SetPosition(position);
    character->SetRotation(rotation);
    character->SetCharacterSkin(skinName);
    if (const auto ai = character->CharacterAI()) {
        // Passing false for idleEnabled also ends a stage that is still running, as Enable then
        // calls Finish.
        ai->Enable(idleEnabled, false);
        if (ai->MainCharacter) mainCharacter = character;
    }
    return character;
}

void CharactersController::AddCharacter(Ref<BaseCharacter> character) {
    // The key is the component's own characterName, not the name that was asked for or that of the
    // template. Lookups have to use it.
    characters[character->characterName] = character;
    if (isCharactersDisabled) DisableCharacter(*character);
}

void CharactersController::RemoveCharacterFromScene(const std::string& name) {
    // This reference keeps the character at hand after the map has let go of it. The save and the
    // passers are told while its object still exists, so destroying comes last.
    const Ref<BaseCharacter> character = GetCharacterByName(name);
    if (!character) return;
    characters.erase(character->characterName);
    if (save) save->RemoveCharacterFromCache(*character);
    if (PassersController::HasInstance()) PassersController::Instance()->OnRemoveOutsideCharacter(character);
    character->Object().Destroy();
}

void CharactersController::StopAllCharactersMovement() {
    for (const Ref<BaseCharacter>& character : GetAllCharactersSafe())
        if (const auto movement = character->MovementController()) movement->ResetMovement();
}

// ---- Out of sight

void CharactersController::DisableCharacters() {
    isCharactersDisabled = true;
    for (const Ref<BaseCharacter>& character : GetAllCharactersSafe()) DisableCharacter(*character);
}

void CharactersController::DisableCharacter(BaseCharacter& character) {
    // Outside characters keep their AI and animator running, but are disabled below like the
    // others.
    if (const auto ai = character.CharacterAI(); ai && !ai->isOutsideCharacter) {
        if (const auto animation = character.AnimController()) animation->AnimatorActivate(false);
        ai->Pause(true);
        if (const auto movement = character.MovementController()) movement->ResetMovement();
    }
    character.Disable();
}

void CharactersController::EnableCharacters() {
    // The flag falls at once even if the return has to wait for the end of a scenario, so whoever
    // is added in between isn't hidden.
    isCharactersDisabled = false;
    if (StoryState::IsScenarioRunning())
        ActionManager::Instance()->OnQuestFinish.Add(this, &CharactersController::ShowHiddenCharacters);
    else
        ShowHiddenCharacters();
}

void CharactersController::ShowHiddenCharacters() {
    // Unsubscribing comes before the test, so a call that shows nobody still leaves no handler
    // behind.
    if (ActionManager::HasInstance()) ActionManager::Instance()->OnQuestFinish.RemoveAll(this);
    // DisableCharacters may have been called again while this waited for the scenario to end. Then
    // everybody stays hidden until the next EnableCharacters.
    if (isCharactersDisabled) return;
    for (const Ref<BaseCharacter>& character : GetAllCharactersSafe()) {
        if (const auto animation = character->AnimController()) animation->AnimatorActivate(true);
        if (const auto ai = character->CharacterAI()) ai->Pause(false);
        if (const auto held = character->Get<AnimationObjectsActivator>()) held->DeactivateAll();
        character->Enable();
    }
}

// ---- The save

void CharactersController::AddCharactersInCache(const ICachedCharacter& character) {
    if (save) return save->AddCharactersData(character);
    Log::Error("CharactersController.AddCharactersInCache: save is null, name: " + character.GetCharacterName());
}

bool CharactersController::IsCharacterInCacheByName(const std::string& name) const {
    if (save) return save->IsCharacterInCacheByName(name);
    Log::Error("CharactersController.IsCharacterInCacheByName: name: " + name);
    return false;
}

void CharactersController::CheatsProgress() {
    DestroyAllCharacters();
    const auto database = engine::AssetStore::Get<QuestsDatabase>("settings", "QuestsDatabase");
    if (!database) return;
    // The pointers lead into the database's own lists, which the database reference above keeps at
    // hand until the method ends.
    OrderedMap<std::string, const QuestsDatabase::QuestCharacter*> latest;
    for (const QuestsDatabase::QuestInfo& quest : database->quests) {
        if (!StoryState::IsQuestCompleted(quest.id)) continue;
        // Later quests in the database overwrite earlier ones. If the second puts Finch at the
        // gate and the fifth marks him inactive, the fifth counts and he isn't created.
        for (const QuestsDatabase::QuestCharacter& entry : quest.characters) {
            if (entry.name.empty())
                Log::Error("Character with empty name in quest '" + quest.id + "'");
            else
                latest[entry.name] = &entry;
        }
    }
    for (const auto& [name, entry] : latest) {
        if (!entry->isActive) continue;
        const auto character = CreateCharacterInScene(name, entry->position, {0, 180, 0}, true, {});
        if (!character) return;
        // The rotation of 180 given above faces the player; those who can move then take the
        // direction from the quest.
        if (const auto movement = character->MovementController()) movement->SetDirectionImmediately(entry->direction);
        AddCharactersInCache(*character);
    }
}
