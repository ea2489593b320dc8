#include "location/characters/characters_controller.h"

#include "core/settings/resource_manager.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/characters/passers_controller.h"

namespace {

// From the location's own bundles, else from that of its scene.
Ref<engine::Layout> TemplateOf(const std::string& name) {
    if (const auto found = ResourceManager::GetLocationAssetByName<engine::Layout>(name)) return found;
    return engine::AssetStore::Get<engine::Layout>("gardenscene", "characters/" + name);
}

} // namespace

void CharactersController::Initialize(const Shared<CharactersBlock>& saved) {
    save = saved;
    if (!save || !save->charactersData) return;
    const std::vector<CharacterSaveItem> items = *save->charactersData;
    for (const CharacterSaveItem& item : items)
        if (!HasCharacterWithName(item.name))
            CreateCharacterInScene(item.prefabName.empty() ? item.name : item.prefabName, item.GetPosition(),
                                   item.GetRotation(), item.idleEnabled, item.currentSkin);
    for (auto entry = characters.begin(); entry != characters.end();)
        entry = entry->second ? std::next(entry) : characters.erase(entry);
}

void CharactersController::LoadStartCharactersIdles() {
    if (!GetCharacterByName(Heroine))
        if (const auto heroine = CreateCharacterInScene(Heroine, {}, {}, true, {})) AddCharactersInCache(*heroine);
    for (const auto& [name, character] : characters)
        if (const auto ai = character ? character->CharacterAI() : nullptr) ai->LoadStartGameActions(false);
}

void CharactersController::Dispose() {
    for (const auto& [name, character] : characters)
        if (character) character->Object().Destroy();
    characters.clear();
    save = nullptr;
}

Ref<BaseCharacter> CharactersController::GetCharacterByName(const std::string& name) const {
    const auto found = characters.find(name);
    return found == characters.end() ? Ref<BaseCharacter>() : found->second;
}

Ref<BaseCharacter> CharactersController::CreateCharacterInScene(const std::string& name, Vector3 position,
                                                                Vector3 rotation, bool idleEnabled,
                                                                const std::string& skinName) {
    Ref<BaseCharacter> character = GetCharacterByName(name);
    if (character) {
        if (const auto movement = character->MovementController()) movement->ResetMovement();
    } else {
        const bool isHeroine = name.find(Heroine) != std::string::npos;
        std::string templateName = name;
        Ref<engine::Layout> layout = TemplateOf(name);
        if (!layout && isHeroine) layout = TemplateOf(templateName = Heroine);
        if (!layout) return {};
        const Ref<SceneObject> root = engine::World::Get().FindTagged("CharTag");
        if (!root) {
            Log::Error("Cant find characters root");
            return {};
        }
        const Ref<SceneObject> object = layout->Make(root.Get());
        object->SetName(templateName);
        if (templateName == Heroine && position == Vector3()) position = fixedCharPos;
        character = object->Get<BaseCharacter>();
        if (!character) return {};
        if (character->characterName.empty()) character->characterName = templateName;
        AddCharacter(character);
    }
    character->Object().SetPosition(position);
    character->SetRotation(rotation);
    character->SetCharacterSkin(skinName);
    if (const auto ai = character->CharacterAI()) {
        ai->Enable(idleEnabled, false);
        if (ai->MainCharacter) mainCharacter = character;
    }
    return character;
}

void CharactersController::RemoveCharacterFromScene(const std::string& name) {
    const Ref<BaseCharacter> character = GetCharacterByName(name);
    if (!character) return;
    characters.erase(name);
    if (save) save->RemoveCharacterFromCache(*character);
    if (PassersController::HasInstance()) PassersController::Instance()->OnRemoveOutsideCharacter(character);
    character->Object().Destroy();
}

void CharactersController::StopAllCharactersMovement() {
    for (const auto& [name, character] : characters)
        if (const auto movement = character ? character->MovementController() : nullptr) movement->ResetMovement();
}

void CharactersController::ShowAll(bool show) {
    for (const auto& [name, character] : characters)
        if (character) character->Object().SetActive(show);
}

void CharactersController::DisableCharacters() {
    StopAllCharactersMovement();
    ShowAll(false);
}

void CharactersController::EnableCharacters() { ShowAll(true); }

void CharactersController::AddCharactersInCache(const ICachedCharacter& character) {
    if (save) return save->AddCharactersData(character);
    Log::Error("CharactersController.AddCharactersInCache: save is null, name: " + character.GetCharacterName());
}

bool CharactersController::IsCharacterInCacheByName(const std::string& name) const {
    if (save) return save->IsCharacterInCacheByName(name);
    Log::Error("CharactersController.IsCharacterInCacheByName: name: " + name);
    return false;
}
