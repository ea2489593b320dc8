/*
 * Puts a new look on sale every few days. AskForNext compares today with the day kept in the save
 * and, when it is due, leaves an invitation in the garden's queue; once that is taken up, Come
 * opens the look for sale, saves, and plays its scene. PutOnSale clears the same flag again for
 * looks that the save remembers.
 */
#include "location/buildings/new_looks.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "data/time/date_time_utils.h"
#include "engine/assets/asset_store.h"
#include "location/buildings/looks.h"
#include "location/story_state.h"
#include "persistence/player/strings_block.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// In the save: a 1 under the name of each that has come, and the day of the next one, counted from 1970.
static constexpr const char* DayOfNextLook = "NewLook";
// This text is both the name of the cut scene and the key in the save, so changing it would make
// looks that have come count as new.
static std::string SceneOf(const std::string& house, const std::string& skin) { return "look_" + house + "_" + skin; }
static StringsBlock& RememberedLooks() { return *Save()->SavesData()->sb; }

void NewLooks::Entry::Describe(ClassInfo<Entry>& c) { FIELDS(c, house, skin, isForWinter); }

void NewLooks::Describe(ClassInfo<NewLooks>& c) {
    c.Base<Asset>();
    FIELDS(c, firstDays, daysBetween, looks);
}

Ref<NewLooks> NewLooks::All() { return engine::AssetStore::Get<NewLooks>("settings", "NewLooks"); }

bool NewLooks::IsOne(const BuildingSkinOption& skin) {
    const auto isIt = [&](const Entry& one) { return one.house == skin.buildingId && one.skin == skin.name; };
    return All() && std::ranges::any_of(All()->looks, isIt);
}

void NewLooks::PutOnSale() {
    for (const Entry& one : All() ? All()->looks : std::vector<Entry>())
        if (const Look look = LookNamed(one.house, one.skin);
            look.skin && RememberedLooks().GetValueByKey(SceneOf(one.house, one.skin)))
            look.skin->notPurchasable = false;
}

const NewLooks::Entry* NewLooks::Next() const {
    const int month = DateTimeUtils::UnixTimeToDateTime(DateTimeUtils::GetServerTime()).Month();
    const bool isWinter = month == 12 || month <= 2;
    const Entry* next = nullptr;
    for (const Entry& one : looks) {
        const Look look = LookNamed(one.house, one.skin);
        if (!look.IsToGet() || !look.skin->notPurchasable || !look.house->IsCustomizable()) continue;
        if (look.house->buildInProgress) continue; // nothing else can be built there
        // In winter the first winter look goes before the others: with a plain A and then the
        // winter looks B and C, January gives B and July gives A. Outside winter, winter looks
        // alone give none.
        if (one.isForWinter ? isWinter && !(next && next->isForWinter) : !next) next = &one;
    }
    return next;
}

void NewLooks::AskForNext() {
    if (!All() || !StoryState::IsTold()) return;
    // Whole days, at 86400 seconds each. With today 100 and 7 days between looks, a saved day of
    // 120 is set back to 107, while 105 stays. A 0 means that no day was ever set.
    const int today = int(DateTimeUtils::GetServerTime() / 86400), due = RememberedLooks().GetValueByKey(DayOfNextLook);
    // A clock that was ahead makes nobody wait longer.
    if (due == 0 || due > today + All()->daysBetween)
        return RememberedLooks().SetKeyValuePair(DayOfNextLook, today + (due ? All()->daysBetween : All()->firstDays));
    if (today < due || !All()->Next()) return;
    Game()->GardenSceneGameEventsQueue()->invitations.Ask(InvitationKind::NewThing, DayOfNextLook, [today] {
        RememberedLooks().SetKeyValuePair(DayOfNextLook, today + All()->daysBetween);
        // Chosen again, because the garden may have changed between asking and now. The next day
        // is set even if nothing is left to come.
        if (const Entry* next = All()->Next()) All()->Come(*next);
    });
}

// After the neighbour's words it stands there to be looked at.
void NewLooks::Come(const Entry& one) const {
    const Look look = LookNamed(one.house, one.skin);
    const std::string scene = SceneOf(one.house, one.skin);
    // Remembered and saved before the scene is queued, so the look stays on sale even if the
    // player leaves before seeing it.
    RememberedLooks().SetKeyValuePair(scene, 1);
    look.skin->notPurchasable = false;
    Save()->SaveAll(false);
    Windows()
        ->GetWindow(UIConstants::DIALOG_CUTSCENE_DIALOG)
        ->OpenInQueue([look](PopupCallbackParameters) { TryOn(look); }, {scene});
}

void NewLooks::Hurry() {
    // Day 1 is long past and so due at once; 0 would count as not set and start the first wait
    // over.
    RememberedLooks().SetKeyValuePair(DayOfNextLook, 1);
    AskForNext();
}
