/*
 * Builds a fresh save for each row of a table, packs it, applies the row's one change, packs it
 * again and asks HasPlayedBetween whether the two byte strings differ by something the player did.
 * The rows come in contrasting pairs, so that a counter which means play stands near one that
 * changes without it. The rows share no save, but they lean on the setup in the loop: the events
 * "Roofs", "Toys" and "Soon", the room records and the garden's last scene must be there before a
 * change runs.
 */
#include "persistence/progress/deeds.h"

#include "engine/formats/records.h"
#include "events/clinic/item_shop_data.h"
#include "events/ho_event_save_data.h"
#include "events/pim/buddy_event_save_item.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/player/input_block.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/ho_enter_data.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "support/save_test.h"

TEST_F(SaveTest, TellsPlayFromLookingIn) {
    // Adds a started event that the first snapshot doesn't have. The row that uses it also sets
    // its progress to 1, and an event which is wholly new still doesn't count as play.
    const auto run = [](SavesData& save, int64_t end) {
        const auto event = save.specialEvents->CreateById("Pond");
        event->endTime = end;
        event->started = true;
        return event;
    };
    // Returns a reference into the save, so that the rows change the record that is packed
    // afterwards. It needs the part "rooms", which the loop attaches to "Roofs".
    const auto roomsOf = [](SavesData& save) -> HOEventSaveData& {
        return *save.specialEvents->GetById("Roofs")->GetEventPartSave("rooms").As<HOEventSaveData>();
    };
    // The list must not be empty here; the loop calls save.Fix() before anything asks for its last
    // scene.
    const auto garden = [](SavesData& save) -> SceneSaveData& { return *save.sceneSaveDatas->back(); };
    // Each row has the name shown on failure, the expected answer and the change. Rows that use
    // the helpers above capture them by reference, which is fine as they run within this test.
    // Among the rows for keys in sb, "said/Finch.3" is no play but "saidless" is, so beginning
    // with "said" is not enough to be passed over.
    const struct {
        const char* name;
        bool isPlay;
        Action<SavesData&> change;
    } cases[] = {
        {"a coin", true, [](SavesData& save) { save.progress->SetCoins(save.progress->Coins() + 1); }},
        {"a helper", true, [](SavesData& save) { save.AddBooster(BoosterType::Magnet, 1); }},
        {"a name", true, [](SavesData& save) { save.SetUserInput("name", "Greta"); }},
        {"a lesson", false, [](SavesData& save) { save.AddShowedFUE("Fountain"); }},
        {"a lesson with an id", false, [](SavesData& save) { save.progress->fueViewedSave->emplace_back(); }},
        {"a room", true, [](SavesData& save) { ++save.progress->hoEnterData->back()->successfulEnterenceCount; }},
        {"a room that is begun", true, [](SavesData& save) { ++save.progress->hoEnterData->back()->totalAttempt; }},
        {"a lost room", false,
         [](SavesData& save) {
             // None of these counts, even all together: the failed attempt, the flag of a started
             // session and the streaks of both modes. The row above shows that totalAttempt alone
             // does.
             ++save.progress->hoEnterData->back()->failAttempt;
             save.lastSessionHOData->isHOStarted = true;
             save.progress->streak = save.progress->trueStreak = 7;
             save.progress->coinMode->streak = save.progress->coinMode->trueStreak = 7;
         }},
        {"an event's lost room", false,
         [&](SavesData& save) {
             // The same for a room inside an event. Here a streak is also kept in the event's own
             // record, which the loop has made a BuddyEventSaveItem; with another kind there the
             // cast would not give this record.
             ++roomsOf(save).hoEnterData->back()->failAttempt;
             roomsOf(save).streak = roomsOf(save).trueStreak = 7;
             save.specialEvents->GetById("Roofs")->universalSave.As<BuddyEventSaveItem>()->streak = 7;
         }},
        {"an event's room", true,
         [&](SavesData& save) { ++roomsOf(save).hoEnterData->back()->successfulEnterenceCount; }},
        {"which room comes next", false,
         [](SavesData& save) {
             // What has been picked for later is stored beside the attempts in the same room
             // record, so a change somewhere in that record is not yet a sign of play.
             save.progress->hoEnterData->back()->playedModesIds->push_back(3);
             save.progress->hoEnterData->back()->hoSelectorSaveData->hoId = save.progress->selectedHO = 7;
             // The list may be missing in a repaired save, and push_back needs one.
             CreateIfMissing(save.progress->coinMode->lastPlayedHO);
             save.progress->coinMode->lastPlayedHO->push_back(7);
         }},
        {"rooms that pay keys again, as long as the Crown runs", false,
         [](SavesData& save) {
             save.progress->coinMode->reseted = true;
             save.progress->coinMode->totalEarnedKeysCount = save.progress->coinMode->globalAttempt = 7;
         }},
        {"the team's wall", false, [](SavesData& save) { save.sb->SetKeyValuePair("TeamWallSeen", 7); }},
        {"how long a session was", false, [](SavesData& save) { save.lastSessionHOData->lastSessionTime = 7; }},
        {"a step in an event", true, [](SavesData& save) { save.specialEvents->GetById("Roofs")->progress = 7; }},
        {"which toy the clinic has drawn", false,
         [](SavesData& save) {
             // The item's progress changes here too, yet the answer is no, because
             // sucsessfulAttempts stays as it was. The next toy row raises both and expects yes.
             const auto toys = save.specialEvents->GetById("Toys")->universalSave.As<ItemShopData>();
             toys->currentItemId = toys->currentItemProgress = 7;
         }},
        {"a toy's part", true,
         [](SavesData& save) {
             const auto toys = save.specialEvents->GetById("Toys")->universalSave.As<ItemShopData>();
             ++toys->sucsessfulAttempts;
             ++toys->currentItemProgress;
         }},
        {"an event's icon", false,
         [](SavesData& save) { save.specialEvents->GetById("Roofs")->SetBool("IconKnown", true); }},
        {"an event that begins", false,
         [](SavesData& save) {
             // "Soon" was not started in the first snapshot. Its start may bring a first progress
             // with it, so going to 1 is no play here, while new progress in "Roofs", which was
             // already running, is.
             save.specialEvents->GetById("Soon")->started = true;
             save.specialEvents->GetById("Soon")->progress = 1;
         }},
        {"another event", false, [&](SavesData& save) { run(save, 900)->progress = 1; }},
        {"an event that is over", false, [](SavesData& save) { save.specialEvents->RemoveById("Roofs"); }},
        {"time", false,
         [](SavesData& save) {
             // Clocks go on without the player: a later save time, a longer duration and another
             // payment cycle must not look like a deed.
             save.progress->saveTime += 86400;
             save.progress->playDuration += 60;
             ++save.iapHistoryBlock->maxPayment->cycle;
         }},
        {"an update", false,
         [](SavesData& save) {
             ++save.progress->currentAndroidVersion;
             ++save.progress->currentIOSVersion;
             save.progress->userHadPreviousVersion = true;
         }},
        {"energy", false,
         [](SavesData& save) {
             // Both kinds of lives are raised, and neither counts.
             ++save.progress->hearts;
             ++save.progress->pinkLivesSaveData->count;
         }},
        {"a neighbour's walk", false, [&](SavesData& save) { garden(save).cb->charactersData->back().x = 7; }},
        {"a neighbour's remark", false, [](SavesData& save) { save.sb->SetKeyValuePair("said/Finch.3", 7); }},
        {"a counter", true, [](SavesData& save) { save.sb->AddKeyValuePair("saidless", 1); }},
        {"a look", true, [&](SavesData& save) { CreateIfMissing(garden(save).lb->wonLooks); }},
    };
    // A new save for each row keeps one change from showing up in the next comparison.
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        SavesData save;
        // Creates the blocks that the lines below and the changes use without a check, so it has
        // to come first.
        save.Fix();
        save.specialEvents->CreateById("Soon")->endTime = 700;
        save.specialEvents->CreateById("Roofs")->endTime = 800;
        save.specialEvents->GetById("Roofs")->started = true;
        // Gives the rows about rooms a last record to change.
        save.progress->hoEnterData->push_back(MakeShared<HOEnterData>());
        save.specialEvents->GetById("Roofs")->universalSave = MakeShared<BuddyEventSaveItem>();
        save.specialEvents->CreateById("Toys")->endTime = 850;
        save.specialEvents->GetById("Toys")->started = true;
        save.specialEvents->GetById("Toys")->universalSave = MakeShared<ItemShopData>();
        const auto rooms = MakeShared<HOEventSaveData>();
        rooms->partId = "rooms";
        // Called for its effect, the result is not used: the rows about an event's rooms need a
        // record at the end of this list.
        rooms->GetHOEnterData(7);
        save.specialEvents->GetById("Roofs")->AddEventPartSave(rooms);
        garden(save).cb->Fix();
        garden(save).cb->charactersData->emplace_back();
        // Taken after the whole setup and right before the change. Any earlier, the new events and
        // rooms would be part of the difference as well.
        const std::string before = engine::ToMessagePack(save);
        one.change(save);
        EXPECT_EQ(HasPlayedBetween(before, engine::ToMessagePack(save)), one.isPlay);
    }
}
