#include "devtools/authoring/ho_config_creator.h"

#include "devtools/authoring/project.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"

#include <filesystem>

namespace QZ::HOEditor {
namespace {

using Words = std::vector<std::pair<std::string, std::string>>; // old, new

std::string Replaced(std::string text, const Words& words) {
    for (const auto& [from, to] : words)
        for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
    return text;
}

// Each run of lines that hold `mark` is followed by its copy in the new room's words. A list's last entry has no comma.
std::string WithCopies(const std::string& text, const std::string& mark, const Words& words) {
    std::string result, run;
    const auto copyRun = [&] {
        if (run.empty()) return;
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
    if (!text.ends_with('\n')) result.pop_back();
    return result;
}

// From the line that begins with `start` to the next empty one.
std::string WithParagraph(const std::string& text, const std::string& start, const Words& words) {
    const size_t from = text.find("\n" + start) + 1, end = std::min(text.find("\n\n", from), text.size());
    return text.substr(0, end) + "\n\n" + Replaced(text.substr(from, end - from), words) + text.substr(end);
}

} // namespace

void HOConfigCreator::Describe(ClassInfo<HOConfigCreator>& c) {
    c.Base<Component>();
    FIELDS(c, levelId, hoName);
    METHODS(c, CreateAllConfigs);
}

void HOConfigCreator::CreateAllConfigs() {
    std::string key = engine::ToLower(hoName);
    std::erase(key, ' ');
    const std::string number = std::to_string(levelId), before = std::to_string(levelId - 1);
    const std::string like = Project::BundleNamed("ho_" + before + "_"), bundle = "ho_" + number + "_" + key;
    if (levelId < 1) return Log::Error("SceneId or LevelId is empty!");
    if (hoName.empty()) return Log::Error("HO Level Name is Empty!");
    if (key.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-_") != key.npos)
        return Log::Error("a room's name has letters, digits, blanks, - and _");
    if (like.empty() || !Project::BundleNamed("ho_" + number + "_").empty())
        return Log::Error("the next room is the one after the last");
    const std::string oldKey = like.substr(like.rfind('_') + 1);

    // All of it is read before anything is written.
    std::vector<std::pair<std::string, std::string>> files;
    bool isComplete = true;
    const auto change = [&](const std::string& from, const std::string& to, const auto& edit) {
        const std::optional<std::string> text = Project::Read(from);
        isComplete = isComplete && text;
        if (text)
            files.emplace_back(to, edit(*text));
        else
            Log::Error("there is no " + from);
    };
    const auto with = [](const std::string& mark, const Words& words) {
        return [=](const std::string& text) { return WithCopies(text, mark, words); };
    };
    const auto as = [](const Words& words) { return [=](const std::string& text) { return Replaced(text, words); }; };

    for (const auto& drawing : std::filesystem::directory_iterator(Project::Content() + "/" + like + "/room")) {
        const std::string name = "/room/" + drawing.path().filename().string();
        change(like + name, bundle + name, as({}));
    }
    for (const char* language : {"EN", "DE"}) {
        const std::string sheet = engine::Format("builtin/Languages/{0}_HiddenObject.json", language);
        const std::string item = "Hidden_object." + before + "_", header = item + "name.Header\": \"";
        std::string oldName;
        if (const auto text = Project::Read(sheet))
            if (const size_t at = text->find(header); at != text->npos)
                oldName = text->substr(at + header.size(), text->find('"', at + header.size()) - at - header.size());
        change(sheet, sheet,
               with(item, {{header + oldName, "Hidden_object." + number + "_name.Header\": \"" + hoName},
                           {item, "Hidden_object." + number + "_"}}));
    }
    const std::string loads = "builtin/BundlesLoadSettings.json", enter = "settings/HOEnter/",
                      container = enter + "HOEnterContainerSO.json", steps = "ho_configs/difficulty.steps",
                      unlock = "ho_configs/ho_unlock.json";
    const Words names{{like, bundle}, {oldKey, key}, {"d\": " + before, "d\": " + number}};
    change(loads, loads, with(like, names));
    change(container, container, with(oldKey, names));
    for (const char* file : {"Rooms/{0}.json", "Conditions/{0}_is_open.json"})
        change(enter + engine::Format(file, oldKey), enter + engine::Format(file, key), as(names));
    change(steps, steps, [&](const std::string& text) {
        return WithParagraph(text, "room " + before + " ", {{"room " + before + " ", "room " + number + " "}});
    });
    change(unlock, unlock, with("{\"HOId\": " + before + ",", {{"\"HOId\": " + before, "\"HOId\": " + number}}));

    if (!isComplete) return;
    for (const auto& [name, text] : files) Project::Write(name, text);
    Log::Info("content/" + bundle + " is a copy of " + like + ": draw and furnish it");
}

} // namespace QZ::HOEditor
