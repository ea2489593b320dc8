/*
 * Holds what VorudUruzadeEventItem and VorudUruzadeEventPart carry from one session to the next.
 * The item's Keep fills the tickets, throws, flags and settings, and the part's Keep fills the
 * board, dice and position, all in the same object.
 */
#pragma once
#include "events/special_events_block.h"

// The candy board.
struct VorudUruzadeSaveData : BaseUniversalSaveItem {
    struct VorudUruzadeRecalculateData {
        // Order() of the event the tickets belong to.
        int order = 0;
        int pointsCount = 0; // tickets held in that run

        static void Describe(ClassInfo<VorudUruzadeRecalculateData>& c) {
            c.Field("order", &VorudUruzadeRecalculateData::order).Key("or");
            c.Field("pointsCount", &VorudUruzadeRecalculateData::pointsCount).Key("p");
        }
    };

    int snakeCount = 0, stairCount = 0;
    // May be null, which the part reads as no cells taken.
    SavedList<int> earnedCells;
    int diceCount = 0;
    int position = 0, board = 0;
    int points = 0;
    int bonusLimitTime = 0;
    bool startPopupShowed = false, needShowEndPopup = false;
    int rollCount = 0, rollCountToRecalculate = 0;
    // Filled anew at each save with a single entry for the present run.
    std::vector<VorudUruzadeRecalculateData> recalculateData;

    static void Describe(ClassInfo<VorudUruzadeSaveData>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(11);
        // Several keys differ from the names of their fields, as pos does from position. Renaming
        // a field is harmless if its key stays; another key wouldn't find the old value.
        c.Field("snakeCount", &VorudUruzadeSaveData::snakeCount).Key("snc");
        c.Field("stairCount", &VorudUruzadeSaveData::stairCount).Key("stc");
        c.Field("earnedCells", &VorudUruzadeSaveData::earnedCells).Key("earnedCells");
        c.Field("diceCount", &VorudUruzadeSaveData::diceCount).Key("diceCount");
        c.Field("position", &VorudUruzadeSaveData::position).Key("pos");
        c.Field("board", &VorudUruzadeSaveData::board).Key("board");
        c.Field("points", &VorudUruzadeSaveData::points).Key("p");
        c.Field("bonusLimitTime", &VorudUruzadeSaveData::bonusLimitTime).Key("blt");
        c.Field("startPopupShowed", &VorudUruzadeSaveData::startPopupShowed).Key("sp");
        c.Field("needShowEndPopup", &VorudUruzadeSaveData::needShowEndPopup).Key("ep");
        c.Field("rollCount", &VorudUruzadeSaveData::rollCount).Key("rollc");
        c.Field("rollCountToRecalculate", &VorudUruzadeSaveData::rollCountToRecalculate).Key("rctr");
        c.Field("recalculateData", &VorudUruzadeSaveData::recalculateData).Key("rd");
    }
};
