/*
 * Loads the kinds of pieces from layouts, finds them by name or id and makes pieces from their
 * templates. MechanicsSettings reads the layouts of its folder one at a time, and MechanicsManager
 * puts the settings in order, those of events first. ContentAssistant gathers the sets for one
 * type of level into a map by name, from which GetItem builds pieces on the board. So
 * UpdateContent has to run before GetItem, which throws for a name that isn't in the map. Icons of
 * goals go past the map and ask the manager.
 */
#include "match3/kinds/mechanics.h"

#include "engine/assets/asset_store.h"
#include "match3/board/field_assistant.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/pool_manager.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

// ---- One kind

void MechanicSet::Describe(ClassInfo<MechanicSet>& c) {
    c.Base<Component>();
    FIELDS(c, mechId, crushEffectTemplate, collectTemplate, effects, taskSprites, secSprite);
}

Ref<SceneObject> MechanicSet::ItemTemplate() const { return Object().ChildCount() ? &Object().Child(0) : nullptr; }

// Any mechId from 0 on wins over the template's id. Without a Piece in the template the result
// stays negative.
int MechanicSet::MechId() const {
    const Ref<Piece> piece = ItemTemplate() ? ItemTemplate()->Get<Piece>() : nullptr;
    return mechId < 0 && piece ? piece->id : mechId;
}

// Needs a template, which AddContent makes sure of for the sets it takes in. The piece gets its
// link to this set before BringIn, so it is already there when the piece joins its parent.
Ref<SceneObject> MechanicSet::Make(SceneObject* parent) {
    std::unique_ptr<SceneObject> item = engine::CopyTemplate(*ItemTemplate());
    item->SetName(Name());
    if (const Ref<Piece> piece = item->Get<Piece>()) piece->mechanic = this;
    return engine::BringIn(std::move(item), parent);
}

Ref<engine::Layout> MechanicSet::Prototype(std::string_view effectId) const {
    const auto found = std::ranges::find(effects, effectId, &PoolPrototype::name);
    return found == effects.end() ? nullptr : found->prototype;
}

void MechanicSet::PlayCrushEffect(Vector3 spawnPos) const {
    if (crushEffectTemplate) EffectPool{crushEffectTemplate->AssetPath()}.Play(spawnPos);
}

void MechanicSet::PlayEffect(std::string_view effectId, Vector3 spawnPos) const {
    if (const Ref<engine::Layout> effect = Prototype(effectId)) EffectPool{effect->AssetPath()}.Play(spawnPos);
}

Ref<EffectBase> MechanicSet::GetEffect(std::string_view effectId, SceneObject* parent, Vector3 spawnPos) const {
    const Ref<engine::Layout> effect = Prototype(effectId);
    return effect ? EffectPool{effect->AssetPath()}.Spawn(parent, spawnPos) : nullptr;
}

// ---- All kinds

void MechanicsSettings::Describe(ClassInfo<MechanicsSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, folder);
}

// The first call lists the files, and each call then takes one off the end. An unset list means
// not listed yet, an empty one that all is read. True only says that a file was taken, even if its
// layout gave nothing, so that callers go on to the next.
bool MechanicsSettings::ReadMore() {
    const std::string bundle = AssetPath().substr(0, AssetPath().find('/'));
    if (!toRead) {
        toRead = engine::AssetStore::Files(bundle);
        // The slash keeps out folders whose names merely start alike, such as "kinds2" beside
        // "kinds".
        std::erase_if(*toRead, [this](const std::string& file) { return !file.starts_with(folder + "/"); });
        // Sorted downwards because pop_back takes from the end: B, A is read as A, then B.
        std::ranges::sort(*toRead, std::greater());
    }
    if (toRead->empty()) return false;
    const auto layout = engine::AssetStore::Get<engine::Layout>(bundle, toRead->back());
    toRead->pop_back();
    if (layout)
        for (const SceneObject* object : layout->Content().Children())
            if (const Ref<MechanicSet> set = object->Get<MechanicSet>()) mechanics.push_back(set);
    return true;
}

const std::vector<Ref<MechanicSet>>& MechanicsSettings::Mechanics() {
    while (ReadMore()) {
    }
    return mechanics;
}

// Tests what is loaded first, then reads one layout at a time. The index lives outside the loop,
// so no set is tested twice, and unlike an iterator it survives the growth of the vector. A search
// without a hit reads all that is left.
Ref<MechanicSet> MechanicsSettings::Find(const std::function<bool(const MechanicSet&)>& isWanted) {
    size_t next = 0;
    do {
        for (; next < mechanics.size(); ++next)
            if (isWanted(*mechanics[next])) return mechanics[next];
    } while (ReadMore());
    return {};
}

Ref<MechanicSet> MechanicsSettings::GetMechanicSetByName(std::string_view mechanicName) {
    return Find([&](const MechanicSet& set) { return set.Name() == mechanicName; });
}

Ref<MechanicSet> MechanicsSettings::GetMechanicSetById(int id) {
    return Find([&](const MechanicSet& set) { return set.MechId() == id; });
}

// The game's own settings go last, so in an event level a set of the event hides one with the same
// name or id. Settings that couldn't be had are dropped, so callers needn't check for null.
std::vector<Ref<MechanicsSettings>> MechanicsManager::SettingsFor(Match3Type match3Type) const {
    std::vector<Ref<MechanicsSettings>> all;
    if (match3Type == Match3Type::Event) all = eventMechanicsSettings;
    engine::AssetStore::Open("match3");
    all.push_back(engine::AssetStore::Get<MechanicsSettings>("match3", "MechanicsSettings"));
    std::erase(all, nullptr);
    return all;
}

Ref<MechanicSet> MechanicsManager::GetMechanicSetByName(Match3Type match3Type, std::string_view mechanicName) const {
    for (const Ref<MechanicsSettings>& settings : SettingsFor(match3Type))
        if (Ref<MechanicSet> set = settings->GetMechanicSetByName(mechanicName)) return set;
    return {};
}

Ref<MechanicSet> MechanicsManager::GetMechanicSetById(Match3Type match3Type, int id) const {
    for (const Ref<MechanicsSettings>& settings : SettingsFor(match3Type))
        if (Ref<MechanicSet> set = settings->GetMechanicSetById(id)) return set;
    return {};
}

void MechanicsManager::AddEventMechanicsSO(const Ref<MechanicsSettings>& eventMechSO) {
    if (eventMechSO && !std::ranges::count(eventMechanicsSettings, eventMechSO))
        eventMechanicsSettings.push_back(eventMechSO);
}

void MechanicsManager::RemoveEventMechanicsSO(const Ref<MechanicsSettings>& eventMechSO) {
    std::erase(eventMechanicsSettings, eventMechSO);
}

// ---- Those of a level

void ContentAssistant::UpdateContent(Match3Type match3Type) {
    // Event settings added or removed since the last gathering count only after ClearContent or a
    // change of type.
    if (match3Type == prevMatch3Type && !content.empty()) return;
    prevMatch3Type = match3Type;
    ClearContent();
    for (const Ref<MechanicsSettings>& settings : MechanicsManager::Instance()->SettingsFor(match3Type))
        AddContent(settings->Mechanics());
}

void ContentAssistant::AddContent(const std::vector<Ref<MechanicSet>>& list) {
    for (const Ref<MechanicSet>& set : list) {
        // emplace leaves an existing entry alone, so the first set of a name wins, and only the
        // winner's sounds are registered.
        if (!set->ItemTemplate() || !content.emplace(set->Name(), set).second) continue;
        const Ref<TileAudioFXData> sounds = set->ItemTemplate()->Get<TileAudioFXData>();
        if (sounds && AudioAssistant::HasInstance()) AudioAssistant::Instance()->AddTileAudioFXSound(*sounds);
    }
}

void ContentAssistant::ClearContent() { content.clear(); }

Ref<MechanicSet> ContentAssistant::GetMechanicSet(std::string_view key) const {
    const auto found = content.find(key);
    return found == content.end() ? nullptr : found->second;
}

Ref<SceneObject> ContentAssistant::GetItem(std::string_view key) const {
    const Ref<MechanicSet> set = GetMechanicSet(key);
    if (!set) throw std::runtime_error("there is no kind of piece called " + std::string(key));
    return set->Make(Board()->slotFolder.Get());
}

void ContentAssistant::PlayItemCrushEffect(std::string_view key, Vector3 spawnPos) const {
    if (const Ref<MechanicSet> set = GetMechanicSet(key)) set->PlayCrushEffect(spawnPos);
}

// A boat has a colour that the level's board has, too.
static std::string GoalPicture(int id) {
    int color = -1;
    // Notes the colour while it tests, so the search leaves behind the colour of the cell that it
    // accepted.
    const auto takeColor = [&color](const Match3Level::CellData& cell) { return (color = cell.boatColorId) >= 0; };
    const Shared<FieldData> level = LevelLoadController::Instance()->currFieldData;
    if (id != ChipType::Boat || !level || !level->HasCell(takeColor)) return "Goal_" + std::to_string(id);
    return "Boat" + std::to_string(color > Constants::BERRY_MAX_ID ? ChipType::Photo : color);
}

// Uses the type of the last UpdateContent, or the default before the first one.
TaskSprite ContentAssistant::GetTaskIconById(int id) {
    const Ref<MechanicSet> set = MechanicsManager::Instance()->GetMechanicSetById(prevMatch3Type, id);
    if (!set || set->taskSprites.empty())
        return {id, engine::AssetStore::Get<engine::Sprite>("match3", GoalPicture(id))};
    // The size is tested first, so a goal with a single picture doesn't use up the permission to
    // change. The number drawn then serves all goals until canChangeTaskIcon is set again; 7 with
    // three pictures gives index 1.
    if (set->taskSprites.size() > 1 && std::exchange(canChangeTaskIcon, false)) artIndex = Random::Bits();
    return {id, set->taskSprites[artIndex % set->taskSprites.size()], set->secSprite};
}

void MechanicsAssistant::Describe(ClassInfo<MechanicsAssistant>& c) {
    c.Base<Component>();
    FIELDS(c, turtleBlockedChips, butterflyBlockedChips, snailAllowedChips, snailBlockedAbilities, icebergAllowedChips,
           rainbowBlockedChips);
}

// Compares the whole class name, so a list has to name the piece's own class. IsElementBlocked
// uses the same test on a list with the opposite meaning.
bool MechanicsAssistant::IsElementPassable(const Piece& piece, const std::vector<std::string>& allowedTypes) {
    return std::ranges::count(allowedTypes, piece.GetClass().ShortName()) > 0;
}

} // namespace Match3Engine
