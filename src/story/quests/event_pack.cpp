/*
 * Decides whether an event's quests are open to the player and turns the XML descriptions of
 * conditions into functions that can be asked later. ReadUnlockCondition looks up the type in a
 * table, and the reader found there takes its attributes at once and returns a function that looks
 * at the game's state on each call. Nothing is cached, so a pack can open, or close again, as the
 * game changes. What can't be read becomes a condition that never holds.
 */
#include "story/quests/event_pack.h"

#include "core/game/game_controller.h"
#include "events/challenge/daily_challenge_history.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "location/buildings/building.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "match3/managers/type_manager.h"
#include "persistence/progress/ho_enter_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "story/quests/quests_xml_reader.h"

bool EventPack::IsEventPackUnlocked() const {
    // All must hold, and the first that fails ends the search. A pack without conditions is
    // unlocked.
    return std::all_of(unlockConditions.begin(), unlockConditions.end(), [](const auto& holds) { return holds(); });
}

std::vector<Shared<QuestGroup>> EventPack::GetAvailableQuestGroups() const {
    // A locked pack shows no groups, whatever the status of its quests.
    return IsEventPackUnlocked() ? QuestList::GetAvailableQuestGroups() : std::vector<Shared<QuestGroup>>();
}

void EventPack::RunZeroQuests() {
    for (const Shared<Quest>& quest : quests)
        if (quest->status == QuestState::Available && quest->autostart)
            quest->Start(false, true, false, false, Quest::QuestType::AUTO_QUEST_STORY);
}

// ---- Conditions

namespace {

using Element = const engine::XmlElement&;

// Each named quest is in that state, or isn't, as the list of flags says.
UnlockCondition QuestsAre(Element e, const char* flagsAttribute, QuestState state) {
    if (!e.Has("questname")) e.Fail("questname is missing");
    const auto names = QuestsXMLReader::List(e.Get("questname"));
    auto flags = QuestsXMLReader::List(e.Get(flagsAttribute));
    // Without flags, every named quest has to be in the state.
    if (e.Get(flagsAttribute).empty()) flags.assign(names.size(), "true");
    // Fail has to leave the function, because flags[i] below would otherwise run past the end.
    // Flags beyond the last name are ignored.
    if (flags.size() < names.size()) e.Fail(std::string(flagsAttribute) + " is shorter than questname");
    std::vector<std::pair<std::string, bool>> wanted;
    for (size_t i = 0; i < names.size(); ++i) wanted.emplace_back(names[i], QuestsXMLReader::Flag(e, flags[i]));
    // Captured by value, since the condition is used after this function has returned.
    return [wanted, state] {
        return std::all_of(wanted.begin(), wanted.end(), [state](const auto& one) {
            const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(one.first);
            // A name that no quest has fails the condition, even where the flag says false.
            return quest && (quest->status == state) == one.second;
        });
    };
}

UnlockCondition LocationUnlocked(Element e) {
    return [index = e.Int("locationindex")] {
        const Shared<Chapter> chapter = QuestSystem::Instance()->GetCurrentChapter();
        // Later locations count as well: index 2 holds in locations 2, 3 and so on. Without a
        // current chapter it doesn't hold.
        return chapter && chapter->locationIndex >= index;
    };
}

UnlockCondition PetExists(Element e) {
    return [name = std::string(e.Get("petId")), skin = std::string(e.Get("petSkinId"))] {
        // May be asked before there is a game or its characters; then the pet counts as absent.
        if (!GameController::HasInstance() || !Game()->Characters()) return false;
        const Ref<BaseCharacter> pet = Game()->Characters()->GetCharacterByName(name);
        // Without petSkinId any skin will do.
        return pet && (skin.empty() || pet->GetCurrentCharacterSkin() == skin);
    };
}

UnlockCondition KeysEarnedInRoom(Element e) {
    return [id = e.Int("id"), count = e.Int("count")] {
        const auto room = Game()->HOEnterController()->GetStandardHOEnterData(id);
        return room && room->keysEarnedCount >= count;
    };
}

UnlockCondition BuildingShows(Element e) {
    return [name = std::string(e.Get("buildingId")), skin = std::string(e.Get("skinId"))] {
        const Shared<Building> building = Game()->Locations()->GetBuildingByName(name);
        // The skin must be exactly this one; the building in another skin doesn't count.
        return building && building->CurrentSkin() == skin;
    };
}

UnlockCondition ChallengeCompleted(Element e) {
    return [id = std::string(e.Get("challengeid"))] {
        if (!HasSave() || !Save()->DCHistory()) return false;
        const auto& items = Save()->DCHistory()->items;
        // Asks contains first, so a challenge that isn't in the history is simply not completed
        // and at() is never called for it.
        return items.contains(id) && items.at(id)->currentState == DailyChallengeState::Completed;
    };
}

UnlockCondition Match3LevelReached(Element e) {
    return [level = e.Int("minmatch3level")] {
        const auto levels = Game()->GetCurrentMatch3TypeByType(Match3Type::Default);
        return levels && levels->GetMatch3Level() >= level;
    };
}

// Stands for "questunlocked" and for whatever ReadUnlockCondition can't read.
UnlockCondition Never(Element) {
    return [] { return false; };
}

// Types are compared exactly, including upper and lower case. The lambdas capture nothing, which
// lets them be plain function pointers like the others. A new kind needs a reader above and a row
// here.
constexpr std::pair<std::string_view, UnlockCondition (*)(Element)> unlockConditionKinds[] = {
    {"locationunlocked", LocationUnlocked},
    {"questcompleted", [](Element e) { return QuestsAre(e, "completed", QuestState::Complete); }},
    {"questavailable", [](Element e) { return QuestsAre(e, "available", QuestState::Available); }},
    {"petexist", PetExists},
    {"minHOSuccessfulCount", KeysEarnedInRoom},
    {"buildingprogress", BuildingShows},
    {"challengecompleted", ChallengeCompleted},
    {"questunlocked", Never},
    {"match3level", Match3LevelReached},
};

} // namespace

// Errors are logged and don't reach the caller, who gets a usable function in any case. As all
// conditions of a pack must hold, one with a misspelt type keeps its pack locked and doesn't open
// it by mistake.
UnlockCondition ReadUnlockCondition(const engine::XmlElement& element) {
    try {
        for (const auto& [type, read] : unlockConditionKinds)
            if (type == element.Get("type")) return read(element);
        Log::Error("Unknown condition type: " + std::string(element.Get("type")));
    } catch (const engine::FormatError& error) {
        Log::Error(error.what());
    }
    return Never(element);
}
