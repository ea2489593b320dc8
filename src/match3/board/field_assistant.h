#pragma once
#include "core/singletons/mono_singleton.h"
#include "match3/board/field.h"
#include "match3/board/slot.h"

namespace Match3Engine {

class Bomb;
class BombRocket;
struct CollectingProgressData;
struct Kind;

using Slots = std::vector<Ref<Slot>>;
using SlotCondition = std::function<bool(Slot&)>;

// The board: it builds it from a level, makes its pieces, and knows what stands where. Everything of a level lies below
// `slotFolder` and ends with it.
class FieldAssistant : public MonoSingleton<FieldAssistant> {
public:
    static void Describe(ClassInfo<FieldAssistant>& c);

    Field field;
    Shared<FieldData> fieldData;
    Ref<SceneObject> slotFolder;
    Slots allSlots;                  // column by column from the left, each from the bottom
    std::vector<Ref<Chip>> allChips; // the oldest first; some may be in no slot

    // ---- Its life
    // From a level that was checked, after the chip set was filled. The board then waits out of sight for the camera's
    // ShowField, and is busy until its chips have flown to their slots.
    void CreateField(Shared<FieldData> fd);
    void RemoveField();
    void RemoveFieldImmediately();
    int FieldWidth() const { return field.width; }
    int FieldHeight() const { return field.height; }
    // `false` stops all falls where they are.
    void LockChipsGravity(bool status);

    // Runs until the board goes, at the latest.
    RoutineHandle Run(Routine routine) { return host ? host->StartRoutine(std::move(routine)) : RoutineHandle(); }
    void RunLater(float seconds, std::function<void()> operation) { host->CallLater(seconds, std::move(operation)); }
    // Makes something a part of the board itself; it stays where it is seen.
    void Adopt(SceneObject& object) const;
    // Something has arrived somewhere. Emptied with the board.
    Event<> OnMovement;

    // ---- New pieces, by the name of their content. Each is known to GetItems until it goes.
    // Without a slot it is seen in the middle of the board.
    Ref<Chip> GetNewChip(std::string_view itemName, const Ref<Slot>& parent = nullptr);
    Ref<Ability> GetNewAbility(std::string_view itemName, AbilityRoot& root);
    Ref<Substrate> GetNewSubstrate(std::string_view itemName, Slot& parent);
    template <class T> Ref<T> GetNewChip(std::string_view itemName, const Ref<Slot>& parent = nullptr) {
        return GetNewChip(itemName, parent).template As<T>();
    }
    template <class T> Ref<T> GetNewAbility(std::string_view itemName, AbilityRoot& root) {
        return GetNewAbility(itemName, root).template As<T>();
    }
    // Whatever the chip set draws; none for an id that is no chip.
    Ref<Chip> GetNewRandomChip(Slot& slot);
    // New ice on top of the chip.
    Ref<Ability> SetIce(Chip& chip, int power = 1);
    void AddNewWall(Slot& slot, Side side);

    // In the place of the chip that is there. The random ones answer none when no slot meets the condition.
    Ref<Bomb> AddPowerup(int x, int y, int radius, bool withEffect);
    void AddPowerupWithDelay(int x, int y, int radius, float delay);
    Ref<Bomb> ReplaceRandomChipToPowerup(int radius, const SlotCondition& condition, bool withEffect);
    Ref<BombRocket> ReplaceRandomChipToBombRocket(const SlotCondition& condition, int power);
    Ref<Chip> ReplaceRandomChipToRainbow(const SlotCondition& condition);
    Ref<Chip> ReplaceChip(Slot& slot, std::string_view itemName);

    // ---- Pieces by their class, or one derived from it
    template <class T> std::vector<Ref<T>> GetChips() const { return Those<T>(allChips); }
    // Chips, abilities and substrates alike, the oldest first; plain fruit isn't among them.
    template <class T> std::vector<Ref<T>> GetItems() const { return Those<T>(allOther); }
    template <class T> int GetCachedItemsCount() const { return int(GetItems<T>().size()); }
    // These two in the order of the slots.
    template <class T> std::vector<Ref<T>> GetSlotAbilities() const {
        return OfSlots<T>([](const Slot& slot) { return slot.GetAbility<T>(); });
    }
    template <class T> std::vector<Ref<T>> GetSubstrates() const {
        return OfSlots<T>([](const Slot& slot) { return slot.GetSubstrate<T>(); });
    }
    // For what no longer counts although it is still seen.
    void RemoveCachedItem(const Piece& item);

    // ---- Slots; none outside the board and in holes
    Ref<Slot> GetSlot(int x, int y) const { return slots.Get(x, y); }
    Ref<Slot> GetNearSlot(int x, int y, Side side) const;
    Ref<Slot> GetSlotAt(Vector3 worldPosition) const;
    Slots GetSlotsForMap(int x, int y, std::span<const Point> map) const;
    // From the last to the first.
    static Slots GetSlotlist(const Slots& source, const SlotCondition& condition);
    Ref<Slot> GetRandomSlot(const SlotCondition& condition) const;
    Slots GetRandomSlots(const SlotCondition& condition, int needCount) const;
    Ref<Slot> GetRandomSlotToReplaceChip(bool simple, bool withoutTransporters) const;
    // Of the eight around it.
    static Ref<Slot> GetSlotAround(const Slot& slot, const SlotCondition& condition);
    static void ApplySlotsAround(const Slot& slot, const std::function<void(Slot&)>& action);
    // Of the four beside it.
    static bool IsAnyNearSlot(const Slot& slot, const SlotCondition& condition);

    // ---- What may be done where. `berry`: only with plain fruit.
    static bool IsSlotLocked(const Slot& slot, bool withoutTransporters = false);
    static bool CanReplaceChip(const Slot& slot, bool berry, bool withoutTransporters);
    static bool CanSetChip(const Slot& slot, bool berry, bool withoutTransporters);
    static bool IsChipFree(const Slot& slot, bool berry = false, bool withoutTransporters = false);
    static bool IsRainbowCanSwap(const Slot& slot);
    bool CanMakeSwap(int fromX, int fromY, int toX, int toY, bool powerup) const;

    // ---- The goals of a level, the most important first
    static std::vector<CollectingProgressData> GetTargetsList(const FieldData& fd);
    static std::vector<int> GetTargetsIds(const FieldData& fd);

private:
    template <class T, class P> static std::vector<Ref<T>> Those(const std::vector<Ref<P>>& pieces) {
        std::vector<Ref<T>> found;
        for (const Ref<P>& piece : pieces)
            if (T* one = dynamic_cast<T*>(piece.Get())) found.push_back(one);
        return found;
    }
    template <class T, class F> std::vector<Ref<T>> OfSlots(F&& get) const {
        std::vector<Ref<T>> found;
        for (const Ref<Slot>& slot : allSlots)
            if (Ref<T> one = get(*slot)) found.push_back(std::move(one));
        return found;
    }
    const CellData& CellOf(const Slot& slot) const;
    void CacheItem(const Ref<Piece>& item);
    void ClearAllCacheditems();

    // The steps of building.
    void GenerateSlots();
    void ProcessOldCompability();
    void GenerateSubstrates(Slot& slot);
    void GenerateChips();
    void GenerateAbilities(Slot& slot);
    void ProcessTileConnections();
    Ref<Chip> CreateChip(Slot& slot, const CellData& cell);
    Ref<Chip> CreateChip(Slot& slot, int id);
    void InitMultiChip(Slot& mainSl);
    Routine PlayStartFieldAnimation();

    Ref<SceneObject> boardRoot; // what the slots are put below
    float slotOffset = Constants::SLOT_DISTANCE;
    float startAnimSpeed = 9;
    engine::Curve startAnimMoveCurve;

    Grid<Slot*> slots;
    std::vector<Ref<Piece>> allOther;
    Ref<Component> host;
};

inline const Ref<FieldAssistant>& Board() { return FieldAssistant::Instance(); }

} // namespace Match3Engine
