/*
 * Keeps the player's tickets, points, dice and toys in the save rather than in the event objects.
 * Every method goes through SavedRecordOf, which looks the record up by the event's id at each
 * call and creates what is missing, so even a plain read can add an entry to the save.
 */
#include "events/board/board_events.h"

#include "economy/amounts.h"
#include "events/board/dice_event_save_item.h"
#include "events/board/vorud_uruzade_save_data.h"
#include "persistence/storage_controller.h"

// Made when the save has none of this class yet.
template <class T> static T& SavedRecordOf(const std::string& eventId) {
    std::vector<Shared<SpecialEventSaveItem>>& events = Save()->SavesData()->specialEvents->list;
    auto event = std::ranges::find_if(events, [&](const auto& each) { return each->id == eventId; });
    if (event == events.end())
        event = events.insert(event, MakeShared<SpecialEventSaveItem>(SpecialEventSaveItem{eventId}));
    Shared<BaseUniversalSaveItem>& record = (*event)->universalSave;
    // A record of another class under the same id gives way to a fresh T, so one id has to stay
    // with one record class.
    if (!record.As<T>()) record = MakeShared<T>();
    return *record.As<T>();
}

DiceEventSaveItem& TournamentEventItemDice::Record() { return SavedRecordOf<DiceEventSaveItem>(id); }
int TournamentEventItemDice::Tickets() { return Record().currency; }
void TournamentEventItemDice::AddTickets(int count) { Record().currency = SaturatedSum(Tickets(), count); }

// Tickets and AddTickets of the base class reach the alpacas' record through this override.
DiceEventSaveItem& TournamentEventItemDiceAlpacas::Record() { return SavedRecordOf<DiceAlpacasEventSaveItem>(id); }

bool TournamentEventItemDiceAlpacas::IsCollected(int toyId) {
    return Contains(SavedRecordOf<DiceAlpacasEventSaveItem>(id).receivedAlpacas, toyId);
}

void TournamentEventItemDiceAlpacas::CollectItem(int toyId) {
    if (IsCollected(toyId)) return;
    DiceAlpacasEventSaveItem& record = SavedRecordOf<DiceAlpacasEventSaveItem>(id);
    CreateIfMissing(record.receivedAlpacas);
    record.receivedAlpacas->push_back(toyId);
    record.isNewToysPresent = true;
}

int VorudUruzadeEventItem::Points() const { return SavedRecordOf<VorudUruzadeSaveData>(id).points; }

void VorudUruzadeEventItem::AddPoints(int count) {
    SavedRecordOf<VorudUruzadeSaveData>(id).points = SaturatedSum(Points(), count);
}

void VorudUruzadeEventItem::AddDie() {
    int& dice = SavedRecordOf<VorudUruzadeSaveData>(id).diceCount;
    // With a maximum of 3, a count of 2 becomes 3 and then stays there.
    dice = std::min(dice + 1, maxDiceCount);
}
