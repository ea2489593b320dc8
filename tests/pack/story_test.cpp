#include "engine/files/files.h"

#include <filesystem>
#include <gtest/gtest.h>

// The smallest story that cooks, with one line of its scene replaced.
TEST(StoryScripts, AWrongNameStopsTheCookingWithFileAndLine) {
    namespace fs = std::filesystem;
    const fs::path root = fs::temp_directory_path() / ("story_test_" + std::to_string(getpid()));
    const auto write = [&](const std::string& path, const std::string& text) {
        engine::Files::Write(root / "content" / path, text);
    };
    for (const char* picture :
         {"commonresources/StoryPhotos/one", "story/quests_c/quest_q", "story/orvina/orvina_head_joy"})
        write(std::string(picture) + ".svg",
              R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><rect width="8" height="8"/></svg>)");
    write("story/icons.txt", "");
    write("gardenscene/characters/Orvina.xml", "<layout/>");
    write("builtin/garden/Ways.json",
          R"({"maps": [{"zone": "Quests", "points": [{"nodeName": "well", "position": "1,2"}]}]})");
    write("settings/QuestsDatabase.json", R"({"quests": []})");
    write("builtin/Languages/EN_Journal.json", R"({"values": {"day_one": "One"}})");
    write("builtin/Languages/EN_Quests.json", R"({"values": {"q.Title": "Dig", "q.Text": "Dig deep"}})");
    write("builtin/Languages/EN_Dialogues.json", R"({"values": {"q.1": "Hello, well."}})");

    const auto cook = [&](const std::string& line) {
        write("settings/story/a.story",
              "people Orvina\nchapter c\nday one\nquest q number=1\n    scene well Orvina=0\n" + line + "\n");
        const std::string in = " " + root.string() + "/";
        const std::string command = (fs::read_symlink("/proc/self/exe").parent_path() / "tools/pack").string() + in +
                                    "content" + in + "out" + in + "cache" + in + "none.json >" + in + "said 2>&1";
        return std::system(command.c_str()) == 0 ? std::string() : engine::Files::Read(root / "said").value_or("?");
    };
    EXPECT_EQ(cook("    Orvina (joy): Hello"), "");
    const std::pair<const char*, const char*> mistakes[] = {
        {"    Orvinna (joy): Hello", "Orvinna"},
        {"    Orvina (glee): Hello", "glee"},
        {"    Orvina (joy): Goodbye", "Goodbye"},
        {"    Orvina goes wall", "wall"},
        {"    change shed", "shed"},
        {"    change", "QuestsDatabase"},
        {"    show rake well", "rake"},
        {"    put shed well", "shed"},
        {"quest r number=2", "opens="},
        {"quest r number=2 opens=s", "'s'"},
    };
    for (const auto& [line, name] : mistakes) {
        const std::string said = cook(line);
        EXPECT_NE(said.find("a.story:6"), said.npos) << line << "\n" << said;
        EXPECT_NE(said.find(name), said.npos) << line << "\n" << said;
    }
    fs::remove_all(root);
}
