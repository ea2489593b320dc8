#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/draw/sprite.h"
#include "engine/scene/layout.h"
#include "match3/levels/match3_type.h"

#include <map>

namespace Match3Engine {

class EffectBase;
class Piece;

struct PoolPrototype {
    static void Describe(ClassInfo<PoolPrototype>& c) { FIELDS(c, name, prototype); }
    std::string name;
    Ref<engine::Layout> prototype;
};

// The picture of a goal.
struct TaskSprite {
    int chipId = -1;
    Ref<engine::Sprite> sprite, secSprite;
};

// All the content of one kind of piece, under its name. What stands inside it is the template:
//     <MechanicSet name="Ice" crushEffectTemplate="match3/crush/Ice">
//         <Ice like="match3/parts/cover" lockSwap="true" crush="tile_ice">
//             <SpriteRenderer name="look" sprite="match3/Ice_1"/>
//         </Ice>
//         <effects><effect name="Tap" prototype="match3/effects/Frost"/></effects>
//     </MechanicSet>
class MechanicSet : public Component {
public:
    static void Describe(ClassInfo<MechanicSet>& c);

    const std::string& Name() const { return Object().Name(); }
    // The id of its template, unless it names another.
    int MechId() const;
    Ref<SceneObject> ItemTemplate() const;
    // A new one below `parent`.
    Ref<SceneObject> Make(SceneObject* parent);

    void PlayCrushEffect(Vector3 spawnPos) const;
    void PlayEffect(std::string_view effectId, Vector3 spawnPos) const;
    // For who wants to keep hold of it. None if it has no such effect.
    Ref<EffectBase> GetEffect(std::string_view effectId, SceneObject* parent, Vector3 spawnPos) const;

    int mechId = -1;
    Ref<engine::Layout> crushEffectTemplate;
    Ref<engine::Layout> collectTemplate; // flies to the goal in the piece's place
    std::vector<PoolPrototype> effects;
    // Pictures for its goal, of which each level takes one; without any it is "Goal_" and the id.
    std::vector<Ref<engine::Sprite>> taskSprites;
    Ref<engine::Sprite> secSprite;

private:
    Ref<engine::Layout> Prototype(std::string_view effectId) const;
};

// The mechanic sets of all layouts in a folder of its bundle.
class MechanicsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<MechanicsSettings>& c);

    const std::vector<Ref<MechanicSet>>& Mechanics();
    Ref<MechanicSet> GetMechanicSetByName(std::string_view mechanicName);
    Ref<MechanicSet> GetMechanicSetById(int id);
    bool ReadMore(); // one layout, if any is left: all are too much for one frame

private:
    // Reads no further than to the one that is wanted.
    Ref<MechanicSet> Find(const std::function<bool(const MechanicSet&)>& isWanted);

    std::string folder = "kinds";
    std::optional<std::vector<std::string>> toRead; // the last one first
    std::vector<Ref<MechanicSet>> mechanics;
};

// The game's own mechanics, and those of running events, which come first in their levels.
class MechanicsManager : public MonoSingleton<MechanicsManager> {
public:
    Ref<MechanicSet> GetMechanicSetByName(Match3Type match3Type, std::string_view mechanicName) const;
    Ref<MechanicSet> GetMechanicSetById(Match3Type match3Type, int id) const;
    void AddEventMechanicsSO(const Ref<MechanicsSettings>& eventMechSO);
    void RemoveEventMechanicsSO(const Ref<MechanicsSettings>& eventMechSO);
    // In the order in which they count.
    std::vector<Ref<MechanicsSettings>> SettingsFor(Match3Type match3Type) const;

private:
    std::vector<Ref<MechanicsSettings>> eventMechanicsSettings;
};

// The content of the level that is played, by name.
class ContentAssistant : public MonoSingleton<ContentAssistant> {
public:
    void UpdateContent(Match3Type match3Type);
    void ClearContent();

    Ref<MechanicSet> GetMechanicSet(std::string_view key) const;
    // A new one, as a part of the board. Throws for a name that isn't loaded.
    Ref<SceneObject> GetItem(std::string_view key) const;
    template <class T> Ref<T> GetItem(std::string_view key) const { return GetItem(key)->Get<T>(); }
    void PlayItemCrushEffect(std::string_view key, Vector3 spawnPos) const;
    // Also before a level is built.
    TaskSprite GetTaskIconById(int id);

    bool canChangeTaskIcon = true; // a goal with several pictures may take another one

private:
    void AddContent(const std::vector<Ref<MechanicSet>>& list);

    std::map<std::string, Ref<MechanicSet>, std::less<>> content;
    Match3Type prevMatch3Type = Match3Type::Default;
    uint32_t artIndex = 0;
};
inline const Ref<ContentAssistant>& Content() { return ContentAssistant::Instance(); }

// What creatures may step on, and what stops them: ids, or the names of classes.
class MechanicsAssistant : public MonoSingleton<MechanicsAssistant> {
public:
    static void Describe(ClassInfo<MechanicsAssistant>& c);

    static bool IsElementPassable(const Piece& piece, const std::vector<std::string>& allowedTypes);
    static bool IsElementBlocked(const Piece& piece, const std::vector<std::string>& blockedTypes) {
        return IsElementPassable(piece, blockedTypes);
    }
    static bool IsElementBlocked(int checkId, const std::vector<int>& blockedTypes) {
        return std::ranges::count(blockedTypes, checkId) > 0;
    }

    std::vector<int> turtleBlockedChips;
    std::vector<std::string> butterflyBlockedChips, snailAllowedChips, snailBlockedAbilities, icebergAllowedChips,
        rainbowBlockedChips;
};

} // namespace Match3Engine
