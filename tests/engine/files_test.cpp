/*
 * Checks whole-file writing, the recovery of damaged saves, folder and name rules, and
 * preferences, all on real files. A SafeFile keeps companions beside its path: ".last" for the
 * content before, ".digests" to recognise damage, and ".unreadable" for what was set aside. Its
 * Load hands the bytes to an accept function that says whether they make sense. Several tests fork
 * children that write, give up rights or hold a claim while the parent watches the result.
 */
#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/files/safe_file.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <pwd.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

class FilesTest : public testing::Test {
protected:
    // Also cleared beforehand, since a run that crashed may have left a folder with the same
    // process id.
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    static unsigned Rights(const std::string& path) {
        // Zeroed, so that a missing file gives rights of 0 instead of chance bits.
        struct stat info {};
        ::stat(path.c_str(), &info);
        return info.st_mode & 0777;
    }

    // Must be declared before the path that is built from it. The process id is read in the
    // parent, so forked children work in the same folder.
    const std::string folder = testing::TempDir() + "files-" + std::to_string(::getpid());
    const std::string path = folder + "/deep/save.bin";
};

} // namespace

TEST_F(FilesTest, ReplacesWholeFiles) {
    EXPECT_EQ(Files::Read(path), std::nullopt);
    // The length is given because a plain literal would end at the zero byte.
    EXPECT_TRUE(Files::Write(path, std::string_view("a\0b", 3), {.ownerOnly = true}));
    EXPECT_EQ(Files::Read(path), std::string("a\0b", 3));
    EXPECT_EQ(Rights(path), 0600u);
    EXPECT_TRUE(Files::Write(path, ""));
    // An empty file reads as an empty text, which differs from the nullopt of a missing one.
    EXPECT_EQ(Files::Read(path), "");
    // Nothing temporary is left beside the file after two writes.
    EXPECT_EQ(Files::List(folder + "/deep"), std::vector<std::string>{"save.bin"});
    EXPECT_FALSE(Files::Write(path + "/below", "x")); // a file can't be a folder
    EXPECT_EQ(Files::Read(folder), std::nullopt);
}

// The leftover of a write that was cut short must not lend its rights to the next.
TEST_F(FilesTest, OwnerOnlyHoldsAfterAnInterruptedWrite) {
    // Written without ownerOnly, so the leftover has the usual rights. A writer that simply reused
    // it would hand them on to the secret.
    Files::Write(path + ".new", "half");
    Files::Write(path, "secret", {.ownerOnly = true});
    EXPECT_EQ(Rights(path), 0600u);
}

TEST_F(FilesTest, KilledWritersNeverLeaveAPart) {
    // Different letters and lengths, so a mixture or a cut of the two equals neither.
    const std::string a(300'000, 'a'), b(200'000, 'b');
    const auto accept = [&](const std::string& now) { return now == a || now == b; };
    // Gives Load something to find even if a child is killed before its first write.
    SafeFile(path).Write(a);
    for (int round = 0; round < 15; ++round) {
        // The child writes until it is killed, after about 0.5 ms in round 0 and 10.3 ms in round
        // 14, so the kill lands at different steps of a write.
        const pid_t child = ::fork();
        if (child == 0)
            for (SafeFile file(path);;) {
                file.Write(b, {.flush = round % 2 == 0});
                // Rounds 0 to 3 already go through the four pairs of flushing b or not and keeping
                // the copy when writing a or not.
                file.Write(a, {.keepLast = round % 3 == 0, .flush = false});
            }
        ::usleep(useconds_t(500 + round * 700));
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        ASSERT_EQ(SafeFile(path).Load(accept), SafeFile::Found::Good);
        ASSERT_FALSE(Files::Exists(path + ".unreadable")) << "round " << round;
        // The copy may be missing at the moment of the kill, but if it is there it has to be
        // whole.
        if (const auto last = Files::Read(path + ".last")) {
            ASSERT_TRUE(accept(*last)) << last->size();
        }
    }
}

// Each case does something to a file whose last content was "good 2", and "good 1" before that.
TEST_F(FilesTest, ADamagedFileGivesWayToTheLastGoodOne) {
    // Goes around SafeFile, so the digests and the copy don't learn of the change. The stream
    // closes at the end of the statement.
    const auto put = [](const std::string& file, const char* text) { std::ofstream(file) << text; };
    // The order of dates decides how a wrong digest is read: a file older than its digests was
    // damaged, a newer one was changed on purpose.
    const auto date = [&](const std::string& file, int seconds) { // after the digests
        const auto digests = std::filesystem::last_write_time(path + ".digests");
        std::filesystem::last_write_time(file, digests + std::chrono::seconds(seconds));
    };
    const struct {
        const char* what;
        std::function<void()> happens;
        SafeFile::Found found;
        const char* taken;
    } cases[] = {
        {"nothing", [] {}, SafeFile::Found::Good, "good 2"},
        {"a changed bit",
         [&] {
             put(path, "good 3");
             // "good 3" would be accepted, but its digest is wrong and its date is before the
             // digests, so the copy "good 1" wins.
             date(path, -1);
         },
         SafeFile::Found::Good, "good 1"},
        {"a backup put back",
         [&] {
             put(path, "good 0");
             date(path, 1);
         },
         SafeFile::Found::Good, "good 0"},
        {"a cut", [&] { put(path, ""); }, SafeFile::Found::Good, "good 1"},
        {"a loss", [&] { Files::Delete(path); }, SafeFile::Found::Good, "good 1"},
        {"damage to the copy", [&] { put(path + ".last", "good 0"); }, SafeFile::Found::Good, "good 2"},
        {"damage to the digests", [&] { put(path + ".digests", "12\n34"); }, SafeFile::Found::Good, "good 2"},
        {"an older version", [&] { Files::Delete(path + ".digests"); }, SafeFile::Found::Good, "good 2"},
        {"damage to both",
         [&] {
             put(path, "bad");
             put(path + ".last", "bad");
         },
         SafeFile::Found::Damaged, "bad"},
        {"digests of another day",
         [&] {
             SafeFile other(path + "2");
             other.Write("a");
             other.Write("b");
             // These digests fit neither the file nor its copy, so they prove nothing about
             // either, and the newest acceptable content is taken.
             std::filesystem::rename(path + "2.digests", path + ".digests");
             date(path, -1);
             date(path + ".last", -1);
         },
         SafeFile::Found::Good, "good 2"},
        {"a disk that doesn't answer",
         [&] {
             Files::Delete(path);
             // Opening it fails for another reason than absence, so Load must not take the player
             // for a new one.
             std::filesystem::create_symlink(path, path); // it leads to itself: too many levels
         },
         SafeFile::Found::Unreachable, ""},
        {"a new player", [&] { std::filesystem::remove_all(folder); }, SafeFile::Found::Nothing, ""},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        std::filesystem::remove_all(folder);
        SafeFile before(path);
        before.Write("good 1");
        // The second write turns "good 1" into the copy that the cases fall back on.
        before.Write("good 2");
        one.happens();
        SafeFile file(path);
        std::string taken;
        // Remembers the bytes offered last, so an empty text means that Load had nothing to show.
        const auto accept = [&taken](const std::string& bytes) {
            taken = bytes;
            return bytes.starts_with("good");
        };
        EXPECT_EQ(file.Load(accept), one.found);
        EXPECT_EQ(taken, one.taken);

        if (one.found == SafeFile::Found::Damaged) {
            put(path, "good backup");
            EXPECT_EQ(SafeFile(path).Load(accept), SafeFile::Found::Good) << "what the player puts back";
            // Otherwise the next write would keep "good backup" as its copy, and the last check
            // would find it where it expects nothing.
            Files::Delete(path);
        }

        // Nothing is written over what can't be read, and a good copy isn't pushed out by a damaged file.
        const bool reachable = one.found != SafeFile::Found::Unreachable;
        EXPECT_EQ(file.Write("good 4"), reachable);
        EXPECT_EQ(file.Problem().empty(), reachable);
        if (!reachable) continue;
        EXPECT_EQ(SafeFile(path).Load(accept), SafeFile::Found::Good);
        EXPECT_EQ(taken, "good 4");
        // With the newest file gone, Load must find the copy, if there was a good one before "good
        // 4" was written.
        Files::Delete(path);
        const bool hadOne = one.found == SafeFile::Found::Good;
        EXPECT_EQ(SafeFile(path).Load(accept), hadOne ? SafeFile::Found::Good : SafeFile::Found::Nothing);
    }
}

TEST_F(FilesTest, WhatMakesNoSenseIsSetAside) {
    SafeFile file(path);
    file.Write("good");
    file.Write("nonsense");
    // Both writes were complete, so the digests are right, and it is the accept function alone
    // that turns down the newer content.
    EXPECT_EQ(SafeFile(path).Load([](const std::string& bytes) { return bytes == "good"; }), SafeFile::Found::Good);
    EXPECT_EQ(Files::Read(path + ".unreadable"), "nonsense");
    EXPECT_FALSE(Files::Exists(path));
}

TEST_F(FilesTest, KnowsFoldersThatMayOnlyBeRead) {
    Files::Write(folder + "/mine", "");
    EXPECT_TRUE(Files::MayWriteIn(folder));
    // The rights are given up in a child, as the test process couldn't get them back. Exit code 1
    // means the folder could be written to, 2 and 3 that the preparation failed.
    const pid_t child = ::fork();
    if (child == 0) {
        if (::chmod(folder.c_str(), 0555) != 0) ::_exit(2);
        // Permission bits don't stop root, so a run as root first becomes another user.
        if (::getuid() == 0 && ::setresuid(65534, 65534, 65534) != 0) ::_exit(3);
        ::_exit(Files::MayWriteIn(folder) || Files::Write(folder + "/theirs", "x"));
    }
    int status = 0;
    ::waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
    ::chmod(folder.c_str(), 0755);
}

TEST(Files, TheUsualFolderNeedsNoHome) {
    // Copied, because the pointer from getenv may not outlast unsetenv. Without both variables the
    // folder comes from the user database.
    const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    ::unsetenv("HOME");
    ::unsetenv("XDG_DATA_HOME");
    EXPECT_EQ(Files::UsualDataFolder("Game"), std::string(::getpwuid(::getuid())->pw_dir) + "/.local/share/Game");
    if (!home.empty()) ::setenv("HOME", home.c_str(), 1);
}

TEST_F(FilesTest, AFolderBelongsToOneRunOfTheProgram) {
    EXPECT_TRUE(Files::Claim(folder, 0));
    EXPECT_FALSE(Files::Claim(folder, 0.05));
    // One that is just ending is waited for.
    const std::string other = folder + "/other";
    // The child claims the folder first and then writes a file as its signal. The parent waits for
    // that file, finds the folder taken, and gets it once the child has ended some 200 ms later.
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
    // Two dots are refused as a whole part of the path, but not inside a name such as "a..b".
    for (const char* good : {"a", "a.b", "Images/a-1_ü.png", "a..b"}) EXPECT_TRUE(Files::IsSafeName(good)) << good;
    for (const char* bad :
         {"", "/etc/passwd", "..", "a/../b", "a/..", "./a", "a//b", "a/", ".hidden", "a\\b", "c:x", "a\nb"})
        EXPECT_FALSE(Files::IsSafeName(bad)) << bad;
    EXPECT_FALSE(Files::IsSafeName(std::string_view("a\0b", 3)));
}

TEST_F(FilesTest, PreferencesOutliveTheGame) {
    // The data folder is shared by the whole program, so it is put back at the end.
    const std::string before = Files::DataFolder();
    Files::SetDataFolder(folder + "/");
    EXPECT_EQ(Preferences::GetInt("n", 7), 7);
    Preferences::SetInt("n", -1);
    Preferences::SetText("t", "a \"quoted\"\nline");
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    EXPECT_TRUE(Preferences::Save());
    // Never saved, so Reload brings back the -1.
    Preferences::SetInt("n", 5);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("n"), -1);
    EXPECT_EQ(Preferences::GetText("t"), "a \"quoted\"\nline");
    // A value of another type counts as absent and gives the fallback.
    EXPECT_EQ(Preferences::GetText("n", "not a text"), "not a text");
    EXPECT_FALSE(Preferences::Has("gone"));
    const std::string file = folder + "/preferences.json";
    EXPECT_EQ(Rights(file), 0600u);

    // Broken off after the colon: Reload starts empty and moves the text aside instead of losing
    // it.
    Files::Write(file, "{\"n\":");
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("n"));
    EXPECT_EQ(Files::Read(file + ".unreadable"), "{\"n\":");
    Files::SetDataFolder(before);
}
