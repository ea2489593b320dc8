// The steps that only point something out on the board, and the tutorial of a new piece.
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "match3/pieces/covers/layers.h"
#include "match3/pieces/underlays/portal.h"
#include "tutorial/steps/stall/stall_step.h"
#include "tutorial/steps/step_classes.h"
#include "tutorial/steps/step_window.h"

namespace Match3Engine {

namespace {

class FUESearchPortalsStepData : public FUESearchStepData {
public:
    static void Describe(ClassInfo<FUESearchPortalsStepData>& c) {
        // The base named here is the one above FUESearchStepData, whose found is worked out by Aim
        // and isn't a setting to be read.
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, isInput);
    }
    bool Matches(const Slot& slot) const override {
        const auto portal = slot.GetSubstrate<Portal>();
        return portal && portal->IsInput() == isInput;
    }
    bool isInput = false;
};

class FUESearchShellStepData : public FUESearchStepData {
public:
    static void Describe(ClassInfo<FUESearchShellStepData>& c) {
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, power);
    }
    bool Matches(const Slot& slot) const override {
        const auto ice = slot.GetChip() ? slot.GetChip()->GetAbility<Ice>() : nullptr;
        // The power has to be equal: with power 1, ice of power 2 is passed over.
        return ice && ice->Power() == power;
    }
    int power = 1;
};

class FUESearchStonesStepData : public FUESearchStepData {
public:
    bool Matches(const Slot& slot) const override { return StallTargets::Has(slot, Constants::STONE); }
};

// With exactly these walls.
class FUESearchWallsStepData : public FUESearchStepData {
public:
    static void Describe(ClassInfo<FUESearchWallsStepData>& c) {
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, rightWall, leftWall, topWall, bottomWall);
    }
    bool Matches(const Slot& slot) const override {
        // The four sides have to agree, those left false too. With rightWall alone set, a slot
        // walled on the right and on top doesn't match; with nothing set, it is the slots without
        // walls that do.
        return slot.GetWall(Side::Right) == rightWall && slot.GetWall(Side::Left) == leftWall &&
               slot.GetWall(Side::Top) == topWall && slot.GetWall(Side::Bottom) == bottomWall;
    }
    bool rightWall = false, leftWall = false, topWall = false, bottomWall = false;
};

// Where fruit falls sideways, or else upwards.
class FUESearchGravityStepData : public FUESearchStepData {
public:
    static void Describe(ClassInfo<FUESearchGravityStepData>& c) {
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, isUpwards);
    }
    bool Matches(const Slot& slot) const override {
        // Slots that fall downwards are ruled out first. Without that, isUpwards = false would
        // match them along with those that fall left or right.
        return slot.gravitySide != Side::Bottom && (slot.gravitySide == Side::Top) == isUpwards;
    }
    bool isUpwards = false;
};

class FUESearchSlotItemStepData : public FUESearchStepData {
public:
    static void Describe(ClassInfo<FUESearchSlotItemStepData>& c) {
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, slotPosition);
    }
    // Compares the slots themselves, so at most one is found, and none where the cell has no slot.
    bool Matches(const Slot& slot) const override { return StallTargets::FindSlot(slotPosition) == slot.GetSlot(); }
    Vector2 slotPosition;
};

// By the name of their content. Only the first patch of them is lit: the hole round all would often be the board.
class FUESearchByKindStepData : public FUESearchStepData {
public:
    static void Describe(ClassInfo<FUESearchByKindStepData>& c) {
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, kind);
    }
    bool Matches(const Slot& slot) const override { return StallTargets::Has(slot, kind); }
    bool Aim() override {
        // An empty result has to leave here, since the highest row is read from the largest
        // element.
        if (!FUESearchStepData::Aim()) return false;
        const int top = std::ranges::max(found, {}, [](const Ref<Slot>& slot) { return slot->y; })->y;
        // Keeps the highest row and the two under it. With pieces in rows 8, 7, 5 and 2, top is 8
        // and those in rows 8 and 7 stay.
        std::erase_if(found, [top](const Ref<Slot>& slot) { return slot->y < top - 2; });
        return true;
    }
    std::string kind;
};

// A copy of its first pointer stands on each that it has found.
template <class Data> class FUEShowItemsAction : public FUEStep<FUEAction, Data> {
protected:
    void ShowAdditionalItems() override {
        const Data& search = this->data;
        // One copy for each slot found, in the order of found. Without a layout in the data the
        // loop doesn't start, and the step has no pointers.
        for (size_t i = 0; i < search.found.size() && !search.additionalItems.empty(); ++i)
            this->additionalItems.push_back(
                AdditionalItem::CreateItem(*search.additionalItems[0], *this->Popup().root));
    }
    void PlaceAdditionalItems() override {
        // Worked out anew at each call from where the slots are on the screen. The i-th pointer
        // goes to the i-th slot, so found mustn't get shorter once the pointers have been made.
        const std::vector<Vector2> positions = this->data.GetPositions();
        for (size_t i = 0; i < this->additionalItems.size(); ++i)
            this->additionalItems[i]->Point(Gesture::Tap(positions[i]));
    }
};

class FUEShowItemsWithoutAdditionalItemsAction : public FUEStep<FUEAction, FUESimpleStepData> {};

// The tutorial of a kind of piece, in one line. It comes when the first of them stands on a board, and has the player
// make a move that gets at one; where there is no such move, or no `reach`, it points them out.
class FUEPieceItem : public FUEItem {
public:
    static void Describe(ClassInfo<FUEPieceItem>& c) {
        c.Base<FUEItem>();
        FIELDS(c, popupTextKey, reach);
        // The steps copy popupTextKey, key and reach, so they can't be built before the fields
        // have been read.
        c.AfterRead(&FUEPieceItem::MakeSteps);
    }
    bool ComesByItself() const override { return true; }

private:
    void MakeSteps() {
        std::vector<Shared<FUEBaseAction>>& steps = mechanic.emplace_back(MakeShared<FUEMechanic>())->actions;
        const auto fill = [this](FUEWithAdditionalItemsStepData& data, const char* pointer) {
            data.popupTextKey = popupTextKey;
            data.additionalItems = {engine::AssetStore::Get<engine::Layout>("fue_settings", pointer)};
        };
        if (reach) {
            const auto move = MakeShared<FUEMatchSlotsAction>();
            fill(move->data, "parts/swipe");
            // The key of the tutorial doubles as the name of the piece, so it has to be one that
            // StallTargets::Has can match.
            move->data.kind = key;
            move->data.reach = *reach;
            // A match of any form will do as long as it gets at the piece. The default, Three,
            // would turn down longer ones and squares.
            move->data.shape = FUESlotStepData::Shape::Any;
            steps.push_back(move);
        }
        const auto look = MakeShared<FUEShowItemsAction<FUESearchByKindStepData>>();
        fill(look->data, "parts/mark");
        look->data.kind = key;
        // Sets both flags: a tap ends the step, and it stands in for the move instead of coming
        // after it.
        look->condition.tapToContinue = look->insteadOfPrevious = true;
        steps.push_back(look);
    }

    std::string popupTextKey;
    std::optional<FUESlotStepData::Reach> reach;
};

} // namespace

} // namespace Match3Engine

// Ties each class to the name it is registered under. Most of these steps are one template with
// different searches, so a new search needs its own line here.
void AddHighlightTutorialSteps() {
    using namespace Match3Engine;
    Classes::Add<FUEShowItemsAction<FUESearchByChipStepData>>("FUEShowItemsChipsAction");
    Classes::Add<FUEShowItemsAction<FUESearchPortalsStepData>>("FUEShowItemsPortalsAction");
    Classes::Add<FUEShowItemsAction<FUESearchShellStepData>>("FUEShowItemsShellAction");
    Classes::Add<FUEShowItemsAction<FUESearchStonesStepData>>("FUEShowItemsStoneAction");
    Classes::Add<FUEShowItemsAction<FUESearchWallsStepData>>("FUEShowItemsWallsAction");
    Classes::Add<FUEShowItemsAction<FUESearchGravityStepData>>("FUEShowGravityAction");
    Classes::Add<FUEShowItemsAction<FUESearchByKindStepData>>("FUEShowItemsKindAction");
    Classes::Add<FUEShowItemsAction<FUESearchSlotItemStepData>>("FUEShowItemAtPositionAction");
    Classes::Add<FUEShowItemsWithoutAdditionalItemsAction>("FUEShowItemsWithoutAdditionalItemsAction");
    Classes::Add<FUEPieceItem>("FUEPieceItem");
}
