/*
 * Names the lessons that can be shown and shows one by its place in that list. In the garden they
 * come from the table here; elsewhere they are the keys in the level lessons' settings. ShowLesson
 * chooses between the two by the same test as AllLessons, so an index holds only while the player
 * stays where the list was made. A garden lesson first has its surroundings prepared and is then
 * opened as a dialog, with parameters from Told if it needs them.
 */
#include "core/game/game_controller.h"
#include "devtools/cheats/asleep.h"
#include "devtools/cheats/cheat_rows.h"
#include "devtools/whole_game.h"
#include "economy/mail/mail_system.h"
#include "engine/assets/asset_store.h"
#include "events/special_events/parts/currency_parts.h"
#include "events/special_events/special_events_controller.h"
#include "match3/session/session_assistant.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "story/quests/quest_system.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/steps/step_tutorials.h"
#include "ui/hud/badges/notifications_panel.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// "All lessons": each comes as often as testers like, also those on what no player meets (tutorials/asleep/).
namespace {

// Rows fill the members in order, and a bare name is enough for a lesson in the asleep folder that
// needs no preparation. A row that names another folder must also give a prepare, even an empty
// one.
struct Lesson {
    const char* name;
    void (*prepare)() = [] {}; // brings what the lesson points at, until the next start
    const char* folder = "base_ui/tutorials/asleep/";
};

// Null when no quest is available, which both users test for.
Quest* NextQuest() { return QuestSystem::Instance()->GetAnyAvailableQuest().get(); }
void OpenDesk() { Game()->ShowHOEnterWindow(); }
// Opens each row whose name starts with the word, while OpenChallenge wants the exact name. If no
// row fits, nothing opens and nothing is reported.
void OpenBelongings() {
    for (const Asleep::Row& row : Asleep::Rows())
        if (std::string_view(row.name).starts_with("Belongings")) row.Open();
}
void OpenChallenge() {
    for (const Asleep::Row& row : Asleep::Rows())
        if (std::string_view(row.name) == "Daily challenge") row.Open();
}
// The change is a template argument, which makes each version a plain function that fits into
// Lesson::prepare. It is applied before the journal opens, so that the journal can show it.
// Without a quest the journal still opens.
template <auto change> void OpenJournalWithQuest() {
    if (Quest* quest = NextQuest()) change(*quest);
    Windows()->HUDManager->ForceOpenJournal();
}

constexpr const char* Usual = "base_ui/tutorials/";
// The order is the index that ShowLesson receives, as AllLessons lists the names in the same
// order.
constexpr Lesson lessons[] = {
    {"infinite_lives_inbox", [] { Windows()->HUDManager->GetUIHeartsNotificationElement()->UpdateElement(1); }},
    {"dc_shop", OpenBelongings},
    {"dc_shop_step3", OpenBelongings},
    {"dc_quest_by_coins", OpenJournalWithQuest<[](Quest& quest) { quest.canBuy = true; }>},
    {"dc_quest_by_frendies", OpenJournalWithQuest<[](Quest& quest) { quest.frendies = 1; }>},
    {"NewCurrency",
     [] {
         // The same currency as that of the event which Told makes for this lesson.
         if (Quest* quest = NextQuest()) quest->typeCurrency = CrossCurrency::Frendies;
     }},
    {"BetHO", OpenDesk},
    {"ChestClosed", OpenDesk},
    {"dc_frendies"},
    {"dc_frendies_part2", [] { OverTheFence().canFrendiesFueCheckWindows = true; }},
    {"dc_appear", OpenChallenge},
    {"dc_enter_match3", OpenChallenge},
    {"dc_win"},
    {"dc_chest", OpenChallenge},
    {"dc_chest_close", OpenChallenge},
    {"dc_dog_win"},
    {"dc_dog_feed"},
    {"NewMail", [] { Game()->MailSystem()->AddMail("MissingFor3Days"); }, Usual},
    {"OpenBank", [] {}, Usual},
    {"infinite_lives", [] {}, Usual},
    {"StoryPhotos", [] { Windows()->HUDManager->ForceOpenJournal(); }, Usual},
    {"JournalFriends", [] { Windows()->HUDManager->ForceOpenJournal(); }, Usual},
    {"Play", [] {}, Usual},
    {"FirstStar", [] {}, Usual},
    {"Stall", [] {}, Usual},
    {"AnotherLook", [] {}, Usual},
    {"NoEnergy", [] {}, Usual},
    {"Energy", OpenDesk, Usual},
    {"Rooms", OpenDesk, Usual},
    {"Streak", OpenDesk, Usual},
};

Ref<FUESettings> LessonsOfLevels() { return engine::AssetStore::Get<FUESettings>("fue_settings", "FUESettings"); }

// What lessons are told that speak of an event, of minutes or of a pet.
Shared<FUEParams> Told(std::string_view lesson) {
    if (lesson == "infinite_lives") {
        const auto anHour = MakeShared<InfiniteLivesFUEParams>();
        anHour->Minutes = 60;
        return anHour;
    }
    if (lesson == "NewCurrency") {
        // Static, so that the event outlives this call however the parameters refer to it. The
        // next call puts a new one in its place.
        static Shared<SpecialEventItem> event;
        event = MakeShared<SpecialEventItem>();
        const auto currency = MakeShared<CurrencyPart>();
        currency->currencyType = CrossCurrency::Frendies;
        event->parts = {currency};
        const auto told = MakeShared<EventFueParams>();
        told->EventItem = event;
        return told;
    }
    return {};
}

} // namespace

std::vector<std::string> AllLessons() {
    std::vector<std::string> names;
    if (IsInGarden()) {
        for (const Lesson& lesson : lessons) names.emplace_back(lesson.name);
    } else if (const Ref<FUESettings> settings = LessonsOfLevels()) {
        for (const Shared<FUEItem>& item : settings->settings) names.push_back(item->key);
    }
    return names;
}

void ShowLesson(int index) {
    LeaveCheats();
    if (!IsInGarden()) {
        // An index outside the list throws here.
        const std::string key = AllLessons().at(size_t(index));
        // The lesson's mark as already shown is removed first, so that it can be given again.
        Save()->SavesData()->RemoveShowedFUE(key);
        return Match3Engine::Session()->StartCustom(key);
    }
    const Lesson& lesson = lessons[index];
    Windows()->AutoCloseAllWindow();
    // Comes after the windows are closed, because many of these open the desk or the journal,
    // which would otherwise be closed again at once.
    lesson.prepare();
    Windows()
        ->GetWindow(UIConstants::DIALOG_GAME_FUE)
        ->Open({}, {std::string(lesson.folder) + lesson.name, Told(lesson.name)});
}
