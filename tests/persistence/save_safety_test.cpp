#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "persistence/teams/team_data.h"
#include "support/damage.h"
#include "support/late_player.h"
#include "support/save_test.h"

#include <csignal>
#include <fstream>
#include <random>
#include <sys/wait.h>

using SaveSafety = SaveTest;

// A process that saves all the time is killed at any moment. The next start finds the last save that was reported as
// written, or the one after it, and finds it whole.
TEST_F(SaveSafety, AKilledProcessLeavesAWholeSave) {
    const auto save = MakeShared<SavesData>();
    save->Fix();
    const auto saveNumber = [&](int number) -> const Shared<SavesData>& {
        save->progress->hearts = number;
        save->teamData->badge = number;
        return save;
    };
    LocalStorage().SaveUserProgress(saveNumber(1));
    std::mt19937 random(std::random_device{}());
    int last = 1;
    for (int round = 0; round < 300; ++round) {
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        const pid_t child = fork();
        if (child == 0) {
            LocalStorage storage;
            for (int number = last + 1;; ++number) {
                storage.SaveUserProgress(saveNumber(number));
                if (number % 2) storage.Flush(); // with and without a last good one beside it
                if (write(reports[1], &number, sizeof number) != sizeof number) _exit(1);
            }
        }
        close(reports[1]);
        usleep(random() % 20'000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int number; read(reports[0], &number, sizeof number) == sizeof number;) last = number;
        close(reports[0]);

        const Shared<SavesData> found = LocalStorage().GetLocalSaves();
        ASSERT_TRUE(found) << "round " << round;
        ASSERT_GE(found->progress->hearts, last);
        ASSERT_LE(found->progress->hearts, last + 1);
        last = found->progress->hearts;
        ASSERT_EQ(engine::ToMessagePack(*found), engine::ToMessagePack(*saveNumber(last)));
    }
    RecordProperty("saves", last);
}

// Damaged files: never a crash, never a game begun anew while a good save is there. What gets past the reader can be
// repaired, played with and written.
TEST_F(SaveSafety, DamagedFilesNeverCostTheGoodSave) {
    const Shared<SavesData> save = LatePlayer();
    const std::string good = engine::ToMessagePack(*save);
    const std::string file = folder + "/datamp.json";
    const int rounds = getenv("SAVE_FUZZ") ? atoi(getenv("SAVE_FUZZ")) : 100;
    const unsigned seed = std::random_device{}();
    SCOPED_TRACE(seed);
    std::mt19937 random(seed);
    for (int round = 0; round < rounds; ++round) {
        std::string bytes = good;
        for (unsigned hits = 1 + random() % 4; hits > 0; --hits) {
            const size_t at = random() % bytes.size(), length = 1 + random() % 20;
            switch (random() % 5) {
            case 0:
                bytes[at] = char(random());
                break;
            case 1:
                bytes[at] = char(bytes[at] ^ 1 << random() % 8);
                break;
            case 2:
                bytes.erase(at, length);
                break;
            case 3:
                bytes.insert(at, bytes.substr(random() % bytes.size(), length));
                break;
            default:
                bytes[at] = "\xc0\xdf\xdd\xdb\xcf\xd3\xca\x80\x90\xa0"[random() % 10]; // null, huge sizes, empty ones
            }
        }
        engine::ExpectedErrors errors;
        engine::Files::Delete(file + ".digests"); // older versions have none, so that the reader has to bear it all
        for (const auto& [path, content] : {std::pair(file + ".last", good), std::pair(file, bytes)})
            engine::Files::Write(path, EncryptStringSample::StringCipher::Encrypt(content, cipher.savePassPhrase),
                                 {.flush = false});
        LocalStorage storage;
        const Shared<SavesData> found = storage.GetLocalSaves();
        ASSERT_TRUE(found);
        found->Fix();
        found->Update();
        storage.SaveUserProgress(found);
        ASSERT_TRUE(LocalStorage().GetLocalSaves());
        for (const std::string& name : engine::Files::List(folder))
            if (name.find("unreadable") != std::string::npos) engine::Files::Delete(folder + "/" + name);
    }
}

// One thing on the disk changes: a bit, a cut, two values that swap places. The last good state is played on, never a
// wrong balance.
TEST_F(SaveSafety, DamageNeverChangesABalance) {
    const auto save = MakeShared<SavesData>();
    save->Fix();
    {
        LocalStorage storage;
        for (const int state : {1, 2}) {
            save->progress->SetCoins(1000 * state);
            storage.SaveUserProgress(save);
            storage.Flush();
            engine::Preferences::SetInt("coins", 1000 * state);
            engine::Preferences::Save();
        }
    }
    std::map<std::string, std::string> files;
    for (const std::string& name : engine::Files::List(folder)) files[name] = *engine::Files::Read(folder + "/" + name);
    ASSERT_EQ(files.size(), 6u) << "save and preferences, each with copy and digests";

    Damage damage;
    SCOPED_TRACE(damage.seed);
    for (int round = 0; round < Damage::Rounds(); ++round) {
        for (const std::string& name : engine::Files::List(folder)) engine::Files::Delete(folder + "/" + name);
        const auto damaged = std::next(files.begin(), long(damage.random() % files.size()));
        bool changed = false;
        for (const auto& [name, content] : files) {
            const std::string bytes = name == damaged->first ? damage.To(content) : content;
            changed |= bytes != content;
            std::ofstream(folder + "/" + name) << bytes;
        }
        SCOPED_TRACE(damaged->first);
        engine::ExpectedErrors errors;
        const Shared<SavesData> found = LocalStorage().GetLocalSaves();
        ASSERT_TRUE(found);
        const auto good = [&](const char* name) { return damaged->first == name && changed ? 1000 : 2000; };
        ASSERT_EQ(found->progress->Coins(), good("datamp.json"));
        engine::Preferences::Reload();
        ASSERT_EQ(engine::Preferences::GetInt("coins"), good("preferences.json"));
    }
}
