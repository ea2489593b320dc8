/*
 * Picks the slots that a salvo of rockets will hit. For a goal, GetTargetItems settles which id to
 * look for, gathers the slots that serve it in candidates, and lets ProcessPriority draw from them
 * one at a time. AddTargetSlot enters a drawn slot once for each hit it needs and reserves it.
 * candidates starts afresh with each goal, while targetList grows through all the steps and
 * becomes the result, so one object serves one salvo.
 */
#include "match3/powerups/rocket_targets.h"

#include "match3/board/field_assistant.h"
#include "match3/kinds/berry.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {
namespace {

class RocketTargeting {
public:
    explicit RocketTargeting(int count) : rocketCount(size_t(count)) {}

    // The first goal, then the second or the first again, then any fruit.
    Slots Choose() {
        const std::vector<int> goals = Logic()->GetNeedCollectList(false);
        if (goals.empty()) return {};
        GetTargetItems(goals[0]);
        // The comparison is the index: 1 when there are two goals or more, otherwise 0, which
        // searches the only goal a second time.
        if (HasRoom()) GetTargetItems(goals[goals.size() > 1]);
        // The number of tries is fixed beforehand, so a board without suitable berries can't keep
        // the loop going. The list may then hold fewer entries than there are rockets.
        for (size_t rest = rocketCount - targetList.size(); rest > 0; --rest) AddTargetSlot(GetRandomSlot());
        return targetList;
    }

private:
    bool HasRoom() const { return targetList.size() < rocketCount; }

    template <class F> static std::vector<Ref<Chip>> ChipsThat(F&& test) {
        std::vector<Ref<Chip>> chips = Board()->allChips;
        std::erase_if(chips, [&](const Ref<Chip>& chip) { return !chip || !chip->parentSlot || !test(*chip); });
        return chips;
    }
    static std::vector<Ref<Chip>> ChipsOf(std::string_view kind) {
        return ChipsThat([kind](const Chip& chip) { return chip.Is(kind); });
    }
    template <class F> static Slots Those(Slots slots, F&& test) {
        std::erase_if(slots, [&](const Ref<Slot>& slot) { return !test(*slot); });
        return slots;
    }
    static Ref<Slot> GetRandomSlot() {
        return Board()->GetRandomSlot([](Slot& slot) {
            return slot.GetChip<Berry>() && !slot.GetFirstSlotAbility() && BombRocket::IsAvailable(&slot);
        });
    }

    void GetTargetItems(int taskId) {
        // Two ids are in play from here on: idCheck is what is searched for, taskId stays the goal
        // itself. ProcessPriority needs both to tell which fruit boxes hold the wanted fruit.
        const int idCheck = ManualSetTaskId(taskId);
        candidates.clear();
        for (const Ref<Slot>& slot : Board()->allSlots)
            if (BombRocket::IsAvailable(slot) && Serves(*slot, idCheck)) AddAvailableTarget(idCheck, slot);
        for (size_t rest = std::min(candidates.size(), rocketCount); rest > 0 && HasRoom(); --rest)
            if (const Ref<Slot> slot = ProcessPriority(idCheck, taskId); slot && !AddTargetSlot(slot))
                AddTargetSlot(GetRandomSlot());
    }

    // What to look for: the goal itself, what brings it, or what feeds it.
    int ManualSetTaskId(int taskId) const {
        if (IsColor(taskId) || taskId == ChipType::Nut) {
            const std::string kind =
                taskId == ChipType::Nut ? Constants::NUT : Constants::BERRY + std::to_string(taskId);
            // With colour 3 wanted, no such berry on the board and a fruit box present, the search
            // goes for boxes instead. Without boxes the colour stays, though nothing may match it.
            return ChipsOf(kind).empty() && !ChipsOf(Constants::FRUITBOX).empty() ? ChipType::FruitBox : taskId;
        }
        if (taskId == ChipType::ColorBottle || taskId == ChipType::Boat) {
            const auto hungry = ChipsOf(taskId == ChipType::Boat ? Constants::BOAT : Constants::COLOR_BOTTLE);
            // The colour that one of them, drawn at random, asks for becomes the id to look for;
            // with none on the board it is 0.
            return hungry.empty() ? 0 : Chance::Pick(hungry)->WantedColor();
        }
        if (taskId == ChipType::Shovel) {
            const auto shovels = ChipsOf(Constants::SHOVEL);
            // A lone shovel that an earlier step has already targeted counts as gone, so the
            // rockets left over go for shovel boxes.
            const bool taken =
                shovels.empty() || (shovels.size() == 1 && std::ranges::count(targetList, shovels[0]->parentSlot));
            return taken ? ChipType::ShovelBox : taskId;
        }
        if (taskId == ChipType::DunmarsChestItem && ChipsOf(Constants::DUNMARs_CHEST_ITEM).empty())
            return ChipType::DunmarsChest;
        return taskId;
    }

    static bool Serves(const Slot& slot, int id) {
        // Grass is judged by the substrate alone, whatever chip or ability is on top of it.
        if (id == ChipType::Grass) return bool(slot.GetSubstrate(Constants::GRASS));
        if (slot.GetFirstSlotAbility() && slot.GetFirstSlotAbility()->id == id) return true;
        const Ref<Chip>& chip = slot.GetChip();
        return chip &&
               (chip->id == id || chip->collectId == id || (id == ChipType::BerriesWS && IsStar(chip->collectId)));
    }

    // What can't be hit is helped along.
    void AddAvailableTarget(int id, const Ref<Slot>& slot) {
        const Ref<Chip> chip = slot->GetChip();
        if (id == ChipType::Animal) {
            // The slots are offered in the order of the road, and ProcessPriority relies on that
            // by taking the front one for an animal.
            for (const Ref<Slot>& ahead : chip->RoadAhead()) {
                if (candidates.size() >= rocketCount) break;
                if (ahead->GetChip() || ahead->GetFirstAbility())
                    Offer(ahead->GetChip() ? ahead->GetChip()->GetSlotForBRocket() : ahead);
            }
        } else if (id == ChipType::Jam || id == ChipType::AlarmClock || id == ChipType::DunmarsChestItem) {
            Offer(chip->GetSlotForBRocket());
        } else {
            Offer(slot);
        }
    }

    void Offer(const Ref<Slot>& slot) {
        // Several chips may point to the same slot. It is listed once, so it doesn't become
        // likelier in a random draw.
        if (BombRocket::IsAvailable(slot) && !std::ranges::count(candidates, slot)) candidates.push_back(slot);
    }

    Ref<Slot> ProcessPriority(int id, int collectId) {
        Slots pool;
        if (id == ChipType::Ground) {
            // Ground with two layers goes first, then ground with one, and only then whatever else
            // is left.
            pool = Those(candidates, [](Slot& slot) { return slot.GetChip()->Layers() == 2; });
            if (pool.empty()) pool = Those(candidates, [](Slot& slot) { return slot.GetChip()->Layers() == 1; });
            if (pool.empty()) pool = candidates;
        } else if (id == ChipType::FruitBox) {
            pool = Those(candidates, [=](Slot& slot) { return slot.GetChip()->collectId == collectId; });
        } else if (id == ChipType::Animal) {
            return candidates.empty() ? nullptr : candidates.front();
        } else {
            pool = id == ChipType::Grass ? GrassPool() : UsualPool();
        }
        return pool.empty() ? nullptr : Chance::Pick(pool);
    }

    static bool IsCovered(Slot& slot) { return bool(slot.GetFirstSlotAbility()); }

    Slots GrassPool() const {
        Slots pool = Those(candidates, IsCovered);
        if (!pool.empty()) return pool;
        pool = Those(candidates, [](Slot& slot) { return slot.GetSubstrate(Constants::GRASS)->Layers() == 2; });
        if (pool.empty()) pool = candidates;
        // Grass under a bottle is reached by filling the bottle.
        const Slots bottles = Those(pool, [](Slot& slot) { return slot.Holds(Constants::COLOR_BOTTLE); });
        // All the bottles together are traded for one slot that helps to fill one of them: a pool
        // of five with two bottles becomes three plain slots and that one.
        if (bottles.empty()) return pool;
        std::erase_if(pool, [&](const Ref<Slot>& slot) { return std::ranges::count(bottles, slot); });
        pool.push_back(Chance::Pick(bottles)->GetChip()->GetSlotForBRocket());
        return pool;
    }

    Slots UsualPool() {
        // Boxes are dropped only when there is plenty to choose from. This narrows candidates
        // itself, so they stay out for the remaining draws for this goal too.
        if (candidates.size() > 2)
            candidates = Those(candidates, [](Slot& slot) { return !slot.Holds(Constants::FRUITBOX); });
        Slots pool = Those(candidates, IsCovered);
        if (pool.empty()) pool = Those(candidates, [](Slot& slot) { return !slot.LockReplace(); });
        // A pool of one or none gets the first candidate outside it, if there is one. With A, B
        // and C as candidates and only A covered, the draw is between A and B.
        if (pool.size() > 1) return pool;
        const auto other =
            std::ranges::find_if(candidates, [&](auto& slot) { return !std::ranges::count(pool, slot); });
        if (other != candidates.end()) pool.push_back(*other);
        return pool;
    }

    bool AddTargetSlot(const Ref<Slot>& slot) {
        if (!BombRocket::IsAvailable(slot) || !HasRoom()) return false;
        Ref<IPower> layered;
        if (const Ref<Chip>& chip = slot->GetChip())
            layered = chip->GetFirstAbility<IPower>() ? chip->GetFirstAbility<IPower>() : chip.As<IPower>();
        // An ability on the chip is counted before the chip itself. A power of 3 takes three
        // rockets, or two if only two are left, and the floor of 1 gives a power of zero one
        // rocket.
        for (int hits = layered ? std::max(layered->Power(), 1) : 1; hits > 0 && HasRoom(); --hits)
            targetList.push_back(slot);
        // Taken out so that the next draw for this goal can't pick it again.
        std::erase(candidates, slot);
        BombRocket::Reserve(slot);
        return true;
    }

    size_t rocketCount;
    Slots candidates, targetList;
};

} // namespace

std::vector<Ref<Slot>> ChooseRocketTargets(int rocketCount) { return RocketTargeting(rocketCount).Choose(); }

} // namespace Match3Engine
