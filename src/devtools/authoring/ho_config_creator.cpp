/*
 * Creates what a new room needs in the project, starting from a number and a name.
 * CreateAllConfigs checks its input, chooses between painter's layouts, a finished drawing and a
 * plain copy of a model room, and lets CopiedRoom gather the new texts in memory. They are written
 * at the end, and only if each source was found. The other commands stand alone: they make folders
 * and a localization file for people outside, and the rules and finds of a classic level.
 */
#include "devtools/authoring/ho_config_creator.h"

#include "devtools/authoring/drawn_room.h"
#include "devtools/authoring/level_rules.h"
#include "devtools/authoring/name_table.h"
#include "devtools/authoring/painters_room.h"
#include "devtools/authoring/project.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"

#include <filesystem>

namespace QZ::HOEditor {
namespace {

using Words = std::vector<std::pair<std::string, std::string>>; // old, new

// The pairs are applied one after another to the whole text, so a later pair also sees what an
// earlier one has put in, and their order matters. The search goes on behind the new word, so
// "attic" to "attic2" doesn't find itself again. The old word must not be empty.
std::string Replaced(std::string text, const Words& words) {
    for (const auto& [from, to] : words)
        for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
    return text;
}

// Each run of lines that hold `mark` is followed by its copy in the new room's words. A list's last entry has no comma.
std::string WithCopies(const std::string& text, const std::string& mark, const Words& words) {
    // `run` gathers marked lines that follow each other. The first line without the mark, or the
    // end of the text, sends their copy after them.
    std::string result, run;
    const auto copyRun = [&] {
        if (run.empty()) return;
        // The run was the end of its list. Its last line gets a comma before the line break, and
        // the copy, now the last entry, stays without one.
        if (!run.ends_with(",\n")) result.insert(result.size() - 1, ",");
        result += Replaced(run, words);
        run.clear();
    };
    for (std::string_view rest = text; !rest.empty();) {
        const std::string line = std::string(engine::TakeUntil(rest, '\n')) + "\n";
        const bool isMarked = line.find(mark) != line.npos;
        if (!isMarked) copyRun();
        result += line;
        if (isMarked) run += line;
    }
    copyRun();
    // The loop ends each line with a break, so the one that the text didn't have is taken away
    // again.
    if (!text.ends_with('\n')) result.pop_back();
    return result;
}

// From the line that begins with `start` to the next empty one.
std::string WithParagraph(const std::string& text, const std::string& start, const Words& words) {
    // A start in the very first line has no break before it: the search then gives npos, and npos
    // + 1 is 0, the right place. A paragraph without an empty line after it reaches to the end of
    // the text.
    const size_t from = text.find("\n" + start) + 1, end = std::min(text.find("\n\n", from), text.size());
    return text.substr(0, end) + "\n\n" + Replaced(text.substr(from, end - from), words) + text.substr(end);
}

// Two markers would lie on one place of the garden: the new one goes a step aside.
std::string WithMarkerAside(std::string text, const std::string& key) {
    const std::string start = "\"" + key + "\": \"";
    float x = 0;
    // The number runs from the opening quote to the comma: "12,40" becomes "13,40". A text without
    // this key, or with something else than a number there, stays as it is.
    if (const size_t at = text.find(start); at != text.npos) {
        const size_t from = at + start.size(), length = text.find(',', from) - from;
        if (engine::ParseNumber(text.substr(from, length), x))
            text.replace(from, length, engine::NumberText(x + 1, "0.#"));
    }
    return text;
}

// A room that begins as a copy of another. All of it is read before anything is written.
struct CopiedRoom {
    std::string number, bundle, key;     // "9", "ho_9_cellar", "cellar"
    std::string before, like, keyBefore; // of the room that is copied
    // Target path and finished text, in the order of writing. Furnish relies on its two lists
    // being the first entries.
    std::vector<std::pair<std::string, std::string>> files;
    // Once false it stays so. Reading goes on nevertheless, so that one attempt names all the
    // sources it misses.
    bool isComplete = true;

    // Reads one source, edits it and keeps the result for later. With the same path twice a shared
    // file is changed in place. Such a file may be changed only once for a room: a second call
    // would read the stored text again, and its result would overwrite the first.
    template <class F> void Change(const std::string& from, const std::string& to, const F& edit) {
        const std::optional<std::string> text = Project::Read(from);
        isComplete = isComplete && text;
        if (text)
            files.emplace_back(to, edit(*text));
        else
            Log::Error("there is no " + from);
    }
    void Change(const std::string& from, const std::string& to, const Words& words) {
        Change(from, to, [&](const std::string& text) { return Replaced(text, words); });
    }

    void CopyDrawings();
    void Furnish(const std::string& drawn);
    void AddNames(const std::string& english, const std::string& german, const PaintersRoom& painted);
    void AddSettings(int questId, const std::string& paintedDebris);
};

void CopiedRoom::CopyDrawings() {
    for (const auto& drawing : std::filesystem::directory_iterator(Project::Content() + "/" + like + "/room")) {
        const std::string name = "/room/" + drawing.path().filename().string();
        // The empty braces choose the overload with words, as a template can't deduce a type from
        // them. Without words the file is copied unchanged.
        Change(like + name, bundle + name, {});
    }
}

// What is drawn already lies where its model's things do.
void CopiedRoom::Furnish(const std::string& drawn) {
    // The names of the drawn things are their file names without ".svg"; room.svg is no thing and
    // is left out.
    std::vector<std::string> drawings;
    for (const auto& file : std::filesystem::directory_iterator(Project::Content() + "/" + drawn + "/room"))
        if (file.path().extension() == ".svg" && file.path().stem() != "room") drawings.push_back(file.path().stem());
    // A directory is listed in no fixed order. Sorting makes the same drawings give the same list
    // on each machine.
    std::ranges::sort(drawings);
    const std::string spots = "/room/spots.txt", things = "/room/things.txt";
    // These two must come before any other file, as they are found again by index below. That
    // holds because Furnish runs before AddNames and only when a painter has added no files.
    Change(like + spots, bundle + spots, {});
    Change(like + things, bundle + things, {});
    // If one of the lists is missing, the indexes below would point at the wrong file or at none.
    if (!isComplete) return;
    const DrawnRoom room = DrawnRoom::Like(files[0].second, files[1].second, drawings);
    files[0].second = room.spots;
    files[1].second = room.things;
}

// In each language: the room's name, and what its things are called.
void CopiedRoom::AddNames(const std::string& english, const std::string& german, const PaintersRoom& painted) {
    for (const auto& language : std::filesystem::directory_iterator(Project::Content() + "/localization")) {
        const std::string sheet = "localization/" + language.path().filename().string() + "/HiddenObject.json";
        if (!language.is_directory()) continue;
        // The underscore ends the number, so the texts of room 1 don't match those of room 10.
        const std::string item = "Hidden_object." + before + "_", header = item + "name.Header\": \"";
        // The model's name differs from language to language, so it is read from each sheet. It
        // stays empty when the sheet has none.
        std::string oldName;
        if (const auto text = Project::Read(sheet))
            if (const size_t at = text->find(header); at != text->npos)
                oldName = text->substr(at + header.size(), text->find('"', at + header.size()) - at - header.size());
        // The German name goes only to the folder DE. Without one, German gets the English name as
        // the other languages do.
        const std::string& name = german.empty() || language.path().filename() != "DE" ? english : german;
        // The header must be replaced first. The second pair changes the number in front of it
        // too, after which the old header with its name would no longer be found.
        const Words names{{header + oldName, "Hidden_object." + number + "_name.Header\": \"" + name},
                          {item, "Hidden_object." + number + "_"}};
        Change(sheet, sheet, [&](const std::string& text) {
            // A plain copy takes over the model's names for its things. A painted room has things
            // of its own, so only the line with the room's name is copied and the rest is made
            // from the layouts.
            if (painted.files.empty()) return WithCopies(text, item, names);
            std::string named = WithCopies(text, header, names), things;
            for (const PaintersRoom::Thing& thing : painted.things)
                things += engine::Format("        \"Hidden_object.{0}_item_{1}\": {2},\n", number, thing.id,
                                         engine::ToJson(thing.name));
            // The new lines go right behind the one with "values", before the entries already
            // there. That is why each of them can end with a comma.
            const size_t first = named.find("\n", named.find("\"values\"")) + 1;
            return named.insert(first, things);
        });
    }
}

// Where it is loaded, its marker, how hard it is, when it opens, and what the older game has of it.
void CopiedRoom::AddSettings(int questId, const std::string& paintedDebris) {
    // Makes an edit for Change. It holds its own copies of the mark and the words and so doesn't
    // depend on how long the arguments live.
    const auto with = [](const std::string& mark, const Words& words) {
        return [=](const std::string& text) { return WithCopies(text, mark, words); };
    };
    const std::string loads = "builtin/BundlesLoadSettings.json", enter = "settings/HOEnter/",
                      container = enter + "HOEnterContainerSO.json", steps = "ho_configs/difficulty.steps",
                      unlock = "ho_configs/ho_unlock.json", older = "oldergame/Rules.json";
    // The whole bundle name goes before the bare key: with the key first, "ho_8_attic" would turn
    // into "ho_8_cellar" and the bundle would no longer be found. The third pair changes the
    // number in fields whose name ends with d, such as "levelId": 8.
    const Words names{{like, bundle}, {keyBefore, key}, {"d\": " + before, "d\": " + number}};
    Change(loads, loads, with(like, names));
    // The marker is moved after the copying, because it is looked up by the new room's key.
    Change(container, container,
           [&](const std::string& text) { return WithMarkerAside(WithCopies(text, keyBefore, names), key); });
    for (const char* file : {"Rooms/{0}.json", "Conditions/{0}_is_open.json"})
        // The first room is always open, and has no such files.
        if (Project::Read(enter + engine::Format(file, keyBefore)))
            Change(enter + engine::Format(file, keyBefore), enter + engine::Format(file, key), names);
    Change(steps, steps, [&](const std::string& text) {
        const std::string room = "room " + number + " ";
        // The blank after the number keeps "room 1 " from matching room 10.
        std::string changed = WithParagraph(text, "room " + before + " ", {{"room " + before + " ", room}});
        // The model's word for its debris doesn't fit what a painter has drawn.
        if (const size_t word = changed.find("\n" + room) + 1 + room.size(); !paintedDebris.empty())
            changed.replace(word, changed.find_first_of(" \n", word) - word, paintedDebris);
        return changed;
    });
    Change(unlock, unlock, [&](const std::string& text) {
        const std::string row = "{\"HOId\": ", quest = "\"OpenHoAfterQuestId\": ";
        std::string changed = WithCopies(text, row + before + ",", {{row + before, row + number}});
        // The search starts at the new row, so the model's quest stays. All up to the closing
        // brace is replaced, so the quest has to be the last field of its row. With questId 0 the
        // copied number remains.
        if (const size_t at = changed.find(quest, changed.find(row + number + ",")); questId > 0 && at != changed.npos)
            changed.replace(at + quest.size(), changed.find('}', at) - at - quest.size(), std::to_string(questId));
        return changed;
    });
    // Without the leading "ho_" the bundles are "8_attic" and "9_cellar", and so they are
    // exchanged here. The comma in the mark keeps level 1 from matching level 10.
    Change(older, older,
           with("\"level\": " + before + ",",
                {{"\"level\": " + before, "\"level\": " + number}, {like.substr(3), bundle.substr(3)}}));
    const std::string finds = "builtin/GameConfiguration/HOCollections/{0}_HOCollection.json";
    if (!Project::Read(engine::Format(finds, number))) // CreateCollectionConfig may have written it before
        Change(engine::Format(finds, before), engine::Format(finds, number), {});
}

} // namespace

void HOConfigCreator::Describe(ClassInfo<HOConfigCreator>& c) {
    c.Base<Component>();
    FIELDS(c, levelId, hoName, germanName, questId, modelId, sceneId, hasInteractiveObjects, garbageTaskLocale);
    FIELDS(c, starCount, scores, energyCost, sceneItems, taskItems, winCoinsBonus, walkthroughBonus, firstTaskItems);
    FIELDS(c, chanceString, itemsString, ratioString, hasCharger, charger);
    METHODS(c, CreateAllConfigs, CreateFolders, CreateLocalizationFile, CreateLevelConfig, CreateCollectionConfig);
}

// Both are also parts of paths.
bool HOConfigCreator::CheckVariables() const {
    // The checks don't stop at the first error, so that one attempt names them all. The name is
    // compared in lower case, which lets capitals through; dots, slashes and letters with accents
    // are refused.
    if (sceneId < 1 || levelId < 1) Log::Error("SceneId or LevelId is empty!");
    if (hoName.empty()) Log::Error("HO Level Name is Empty!");
    const std::string key = engine::ToLower(hoName);
    const bool isFit = key.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-_ ") == key.npos;
    if (!isFit) Log::Error("a room's name has letters, digits, blanks, - and _");
    return sceneId > 0 && levelId > 0 && !hoName.empty() && isFit;
}

void HOConfigCreator::CreateAllConfigs() {
    if (garbageTaskLocale.empty()) return Log::Error("Locale for Garbage is Empty!");
    if (!CheckVariables()) return;
    // "Old cellar" gives the key "oldcellar" for the project and the folder "Oldcellar" for the
    // painter's files.
    std::string key = engine::ToLower(hoName), folder = hoName;
    std::erase(key, ' ');
    std::erase(folder, ' ');
    const std::string number = std::to_string(levelId), before = std::to_string(modelId ? modelId : levelId - 1);
    const std::string drawn = Project::BundleNamed("ho_" + number + "_"),
                      like = Project::BundleNamed("ho_" + before + "_");
    // An existing drawing decides the key, whatever name was typed. Otherwise the room would land
    // in another bundle than its pictures.
    if (!drawn.empty()) key = drawn.substr(drawn.rfind('_') + 1);
    // Rooms are numbered without gaps: room 9 can be made only when there is a room 8 and not yet
    // a room 9. This holds even if modelId names another room to copy.
    if (Project::RoomNumbered(levelId - 1).empty() || !Project::RoomNumbered(levelId).empty())
        return Log::Error("the next room is the one after the last");
    if (like.empty()) return Log::Error("there is no room " + before);

    const bool isPainted = PaintersRoom::HasLayouts(levelId);
    const PaintersRoom painted = isPainted ? PaintersRoom::Read(levelId, folder) : PaintersRoom();
    // Layouts that yield no files end the attempt here, before anything is gathered.
    if (isPainted && painted.files.empty()) return;
    // The values follow the order of the fields: number, bundle, key, then the same of the model.
    // The model's key is what stands behind the last underscore of its bundle.
    CopiedRoom room{number, "ho_" + number + "_" + key, key, before, like, like.substr(like.rfind('_') + 1)};
    for (const PaintersRoom::File& file : painted.files)
        room.files.emplace_back(room.bundle + "/room/" + file.name, file.text);
    // Without layouts, a room that has no drawing yet gets the model's pictures and lists, while a
    // drawn one keeps its pictures and gets lists made to suit them.
    if (!isPainted) {
        if (drawn.empty())
            room.CopyDrawings();
        else
            room.Furnish(drawn);
    }
    room.AddNames(hoName, germanName, painted);
    // Only a painted room passes its kind of debris on; for the others the model's word stays.
    room.AddSettings(questId, isPainted ? garbageTaskLocale : "");

    // Up to here everything was only read. One missing source is enough to leave the project
    // untouched.
    if (!room.isComplete) return;
    for (const auto& [name, text] : room.files) Project::Write(name, text);
    Log::Info("content/" + room.bundle +
              (isPainted       ? " is what the painter's layouts say: tune it"
               : drawn.empty() ? " is a copy of " + like + ": draw and furnish it"
                               : " has all but places for its things"));
    // Raised after the writing, so that listeners already find the new files.
    created.Raise(room.bundle);
}

// ---- For those who work outside

void HOConfigCreator::CreateFolders() {
    if (!CheckVariables()) return;
    if (Project::Assets().empty()) return Log::Error("there is no place for them: start with --assets DIR");
    Log::Info("<b>Create Folders</b>");
    std::string name = hoName;
    std::erase(name, ' ');
    const auto create = [](const std::string& folder) {
        std::error_code refused;
        // A folder that is already there gives false without an error and is passed over silently,
        // so the command can be run again.
        if (std::filesystem::create_directories(Project::Assets() + folder, refused))
            Log::Info("Created directory: " + Project::Assets() + folder);
        else if (refused)
            Log::Error(folder + ": " + refused.message());
    };
    for (const char* art : {"/Art/HO/", "/Art/HO_Garbage/"})
        for (const char* layout : {"1", "2", "3"})
            create(engine::Format("{0}{1:000}_{2}/{2}_{3}", art, levelId, name, layout));
    if (hasInteractiveObjects) create(engine::Format("/Art/HO/{0:000}_{1}/Interactives", levelId, name));
    create(engine::Format("/Art/HO_Silhouette/{0:000}_{1}", levelId, name)); // empty: other tools look for this folder
    Log::Info("Silhouettes are cut from the things' own pictures: HO_Silhouette may stay empty.");
    for (const char* layouts : {"/HO_LUA/Word", "/HO_LUA/Garbage"})
        create(engine::Format("{0}/Scene_{1}", layouts, levelId));
}

void HOConfigCreator::CreateLocalizationFile() {
    if (Project::Assets().empty()) return Log::Error("there is no place for it: start with --assets DIR");
    if (CheckVariables()) Loc::HOConfigLocalizator(sceneId, levelId).CreateLocalizationFile(hoName);
}

void HOConfigCreator::CreateLevelConfig() {
    if (!CheckVariables()) return;
    using Rules = HOLevelConfigCreator;
    const std::string bundle = Project::BundleNamed(engine::Format("ho_{0}_", levelId));
    // A room of the project lends its bundle name without "ho_", as in "9_cellar". If there is
    // none, the number and the typed name are joined.
    const std::string name = bundle.empty() ? engine::Format("{0}_{1}", levelId, hoName) : bundle.substr(3);
    const Shared<HOLevelConfigSO> level = Rules::CreateAsset(sceneId, levelId, name);
    // This must come before the lists: it makes the empty steps that they fill. A list with fewer
    // numbers than starCount is refused by itself, and the other values are still set and saved.
    Rules::SetStarsCount(*level, starCount);
    Rules::ChangeScores(*level, scores);
    Rules::ChangeEnergy(*level, energyCost);
    Rules::ChangeTaskItems(*level, taskItems);
    Rules::ChangeSceneItems(*level, sceneItems);
    Rules::ChangeWinCoinsBonus(*level, winCoinsBonus);
    Rules::ChangeWalkthroughBonus(*level, walkthroughBonus);
    Rules::SetFirstTaskItems(*level, firstTaskItems);
    Rules::SaveChanges(*level);
}

void HOConfigCreator::CreateCollectionConfig() {
    if (!CheckVariables()) return;
    using Rules = HOCollectionConfigCreator;
    const auto finds = MakeShared<HOCollectionConfigSO>();
    if (!chanceString.empty()) Rules::SetChanceToGetItems(*finds, chanceString);
    if (!ratioString.empty() && !itemsString.empty()) Rules::SetRatio(*finds, ratioString, itemsString);
    // The charger must follow SetRatio, which clears the list of drops before it fills it.
    if (hasCharger) Rules::AddCharger(*finds, charger);
    Rules::SaveChanges(*finds, levelId);
}

} // namespace QZ::HOEditor
