#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

class FilesTest : public testing::Test {
protected:
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    static unsigned Rights(const std::string& path) {
        struct stat info {};
        ::stat(path.c_str(), &info);
        return info.st_mode & 0777;
    }

    const std::string folder = testing::TempDir() + "files-" + std::to_string(::getpid());
    const std::string path = folder + "/deep/save.bin";
};

} // namespace

TEST_F(FilesTest, ReplacesWholeFiles) {
    EXPECT_EQ(Files::Read(path), std::nullopt);
    EXPECT_TRUE(Files::Write(path, std::string_view("a\0b", 3), {.ownerOnly = true}));
    EXPECT_EQ(Files::Read(path), std::string("a\0b", 3));
    EXPECT_EQ(Rights(path), 0600u);
    EXPECT_TRUE(Files::Write(path, ""));
    EXPECT_EQ(Files::Read(path), "");
    EXPECT_EQ(Files::List(folder + "/deep"), std::vector<std::string>{"save.bin"});
    EXPECT_FALSE(Files::Write(path + "/below", "x")); // a file can't be a folder
    EXPECT_EQ(Files::Read(folder), std::nullopt);
}

// The leftover of a write that was cut short must not lend its rights to the next.
TEST_F(FilesTest, OwnerOnlyHoldsAfterAnInterruptedWrite) {
    Files::Write(path + ".new", "half");
    Files::Write(path, "secret", {.ownerOnly = true});
    EXPECT_EQ(Rights(path), 0600u);
}

TEST_F(FilesTest, KilledWritersNeverLeaveAPart) {
    const std::string a(300'000, 'a'), b(200'000, 'b');
    Files::Write(path, a);
    for (int round = 0; round < 15; ++round) {
        const pid_t child = ::fork();
        if (child == 0)
            while (true) {
                Files::Write(path, b, {.keepLast = true});
                Files::Write(path, a, {.keepLast = true});
            }
        ::usleep(useconds_t(500 + round * 700));
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        ASSERT_TRUE(Files::Load(path, [&](const std::string& now) { return now == a || now == b; }));
        if (const auto last = Files::Read(path + ".last")) {
            ASSERT_TRUE(*last == a || *last == b) << last->size();
        }
    }
}

TEST_F(FilesTest, FallsBackToTheLastGoodCopy) {
    Files::Write(path, "good 1", {.keepLast = true});
    Files::Write(path, "good 2", {.keepLast = true});
    Files::Write(path, "damaged", {.keepLast = true});
    std::string taken;
    const auto accept = [&taken](const std::string& bytes) {
        taken = bytes;
        return bytes.starts_with("good");
    };
    EXPECT_TRUE(Files::Load(path, accept));
    EXPECT_EQ(taken, "good 2");
    EXPECT_EQ(Files::Read(path + ".unreadable"), "damaged");
    EXPECT_FALSE(Files::Exists(path));
    // The next save doesn't push the good copy out.
    Files::Write(path, "good 3", {.keepLast = true});
    EXPECT_EQ(Files::Read(path + ".last"), "good 2");

    EXPECT_FALSE(Files::Load(path, [](const std::string&) { return false; }));
    EXPECT_FALSE(Files::Load(path, accept));
    EXPECT_EQ(Files::Read(path + ".unreadable2"), "good 3");
}

TEST_F(FilesTest, AFolderBelongsToOneRunOfTheProgram) {
    EXPECT_TRUE(Files::Claim(folder, 0));
    EXPECT_FALSE(Files::Claim(folder, 0.05));
    // One that is just ending is waited for.
    const std::string other = folder + "/other";
    const pid_t child = ::fork();
    if (child == 0) {
        Files::Claim(other, 0);
        Files::Write(path, "claimed");
        ::usleep(200'000);
        ::_exit(0);
    }
    while (!Files::Exists(path)) ::usleep(1000);
    EXPECT_FALSE(Files::Claim(other, 0));
    EXPECT_TRUE(Files::Claim(other, 10));
    ::waitpid(child, nullptr, 0);
}

TEST(Files, RefusesNamesThatLeaveTheirFolder) {
    for (const char* good : {"a", "a.b", "Images/a-1_ü.png", "a..b"}) EXPECT_TRUE(Files::IsSafeName(good)) << good;
    for (const char* bad :
         {"", "/etc/passwd", "..", "a/../b", "a/..", "./a", "a//b", "a/", ".hidden", "a\\b", "c:x", "a\nb"})
        EXPECT_FALSE(Files::IsSafeName(bad)) << bad;
    EXPECT_FALSE(Files::IsSafeName(std::string_view("a\0b", 3)));
}

TEST_F(FilesTest, PreferencesOutliveTheGame) {
    const std::string before = Files::DataFolder();
    Files::SetDataFolder(folder + "/");
    EXPECT_EQ(Preferences::GetInt("n", 7), 7);
    Preferences::SetInt("n", -1);
    Preferences::SetText("t", "a \"quoted\"\nline");
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    EXPECT_TRUE(Preferences::Save());
    Preferences::SetInt("n", 5);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("n"), -1);
    EXPECT_EQ(Preferences::GetText("t"), "a \"quoted\"\nline");
    EXPECT_EQ(Preferences::GetText("n", "not a text"), "not a text");
    EXPECT_FALSE(Preferences::Has("gone"));
    const std::string file = folder + "/preferences.json";
    EXPECT_EQ(Rights(file), 0600u);

    Files::Write(file, "{\"n\":");
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("n"));
    EXPECT_EQ(Files::Read(file + ".unreadable"), "{\"n\":");
    Files::SetDataFolder(before);
}
