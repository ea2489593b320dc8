/*
 * Writes a level's table of names and reads it back. CreateLocalizationFile takes the things of
 * the cooked room, gives them keys with the help of the table that is already there, and writes
 * one row for each, sorted by number. It writes only after all rows are made, so a bad key leaves
 * the old table as it was.
 */
#include "devtools/authoring/name_table.h"

#include "devtools/authoring/config_loader_in_editor.h"
#include "devtools/authoring/project.h"
#include "engine/files/files.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "hidden_object/classic/authoring.h"

#include <map>

namespace QZ::Loc {

std::string HOConfigLocalizator::FileName() const { return engine::Format("HOLoc_{0}.csv", levelId); }
std::string HOConfigLocalizator::FilePath() const {
    return Project::Assets() + "/GameConfiguration/HiddenObject/HOLocalization/" + FileName();
}
bool HOConfigLocalizator::IsExistFile() const { return engine::Files::Exists(FilePath()); }

std::optional<int> HOConfigLocalizator::GetLocalizeId(const std::string& key) {
    // The number is what follows the last "_"; a key that ends in a word, such as "i_cup", gives
    // none.
    int number = 0;
    return engine::ParseNumber(engine::AfterLast(key, '_'), number) ? std::optional(number) : std::nullopt;
}

std::string HOConfigLocalizator::NameOf(std::string thing) {
    std::ranges::replace(thing, '_', ' ');
    if (!thing.empty()) thing.replace(0, 1, engine::ToUpper(thing.substr(0, 1)));
    return thing;
}

bool HOConfigLocalizator::CreateLocalizationFile(const std::string& hoLevelName) const {
    const auto cooked = HOEditor::HOConfigLoaderInEditor::LoadSceneConfig(sceneId, levelId);
    if (!cooked) {
        Log::Error(engine::Format("CANNOT FOUND CONFIGS FOR SCENE ID: {0}; LEVEL ID: {1}", sceneId, levelId));
        return false;
    }
    const auto room = MakeShared<HOSceneConfigNoSprite>();
    room->levelId = levelId;
    room->hoObjects = cooked->hoObjects;
    // The game's own keys have to go first; then the old table's lines let things keep the numbers
    // they had.
    RoomAuthoring::ClearLocales(*room);
    RoomAuthoring::SetLocales(*room, IsExistFile() ? LoadLocalizationFile() : std::vector<std::string>());

    // The map sorts the rows by number and shows when a number is taken twice.
    std::map<int, std::string> lines;
    for (const HOItemConfigNoSprite& item : room->GetObjects()) {
        const std::optional<int> number = GetLocalizeId(item.localizeName);
        if (!number || lines.contains(*number)) {
            Log::Error(FileName() + ": two things can't have the key " + item.localizeName +
                       ", nor one without a number");
            return false;
        }
        // A row looks like "HiOb:ho_5:i_12~Tea cup~12~tea_cup".
        lines[*number] =
            engine::Format("{0}~{1}~{2}~{3}", item.localizeName, NameOf(item.hoName), *number, item.hoName);
    }
    std::string table = engine::Format("HiOb:ho_{0}:name~{1}\n", levelId, hoLevelName);
    for (const auto& [number, line] : lines) table += line + "\n";
    if (!engine::Files::Write(FilePath(), table)) return false;
    Log::Info("Saved localizations: " + FileName());
    return true;
}

std::vector<std::string> HOConfigLocalizator::LoadLocalizationFile() const {
    const std::optional<std::string> text = engine::Files::Read(FilePath());
    if (!text) Log::Warning("CANNOT FIND FILE: " + FilePath());
    std::vector<std::string> lines;
    for (std::string_view rest = text ? *text : std::string_view(); !rest.empty();) {
        const size_t end = std::min(rest.find_first_of("\r\n"), rest.size());
        lines.emplace_back(rest.substr(0, end));
        // "\r\n" is one break, not two, or an empty line would follow each row. The limit keeps
        // the step inside the text when the last line has no break.
        rest.remove_prefix(std::min(end + (rest.substr(end).starts_with("\r\n") ? 2 : 1), rest.size()));
    }
    return lines;
}

} // namespace QZ::Loc
