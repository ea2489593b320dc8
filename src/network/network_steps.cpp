/*
 * Gives journeys their steps for network trouble, for a clash of saves and for a second game on
 * the same server. The second game is this same program, started as a child process with its own
 * data folder and a file of steps, while this one waits for it to end. A step that can't do its
 * work throws, and the text says why. `SaveElsewhere` is the one that runs over many frames,
 * because it has to wait for the server's answer.
 */
#include "network/network_steps.h"

#include "engine/app/journey.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/web/web.h"
#include "network/api/game_server_api.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "network/valleys.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/story_steps.h"

#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>

static void SetTrouble(const std::string& what) {
    // Each step starts from no trouble at all, so troubles don't add up: "slow 5" after "off"
    // brings the server back, only slower. "on" sets nothing and so clears all. An unknown word
    // throws before the assignment and leaves the old trouble as it was.
    engine::Web::Trouble trouble;
    if (what == "off")
        trouble.off = true;
    else if (std::sscanf(what.c_str(), "slow %lf", &trouble.slow) != 1 &&
             std::sscanf(what.c_str(), "lossy %d", &trouble.lossy) != 1 && what != "on")
        throw std::runtime_error("the server can be off, on, slow or lossy");
    engine::Web::trouble = trouble;
}

// The day is taken by value, because a coroutine may go on after the caller's string is gone.
static Routine SaveElsewhere(std::string day) {
    const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
    if (!account->IsSynchronized()) throw std::runtime_error("the server doesn't know this player yet");
    SavesData save;
    save.Fix();
    *save.qb = StoryAtDay(std::atoi(day.c_str()));
    // Puts the other save ahead in keys: with 20 earned here, this entry there holds 120.
    save.progress->GetHOEnterData(1)->keysEarnedCount = Save()->Progress()->GetTotalEarnedKeys() + 100;
    // Names the save date this account knows as the one before, as a device would that went on
    // from the same save.
    const SaveUploadDTO upload{.state = {std::make_shared<std::string>(engine::ToMessagePack(save))},
                               .lang = "en",
                               .previous = account->SaveDate};
    // Shared with the callback, since an answer may still come after this routine has given up and
    // thrown.
    const auto done = std::make_shared<bool>(false);
    const GameServerDataCallback<> answer([done](const GameServerResponse<>& reply) { *done = reply.IsOk(); });
    GameServer::API()->PostMsgPack(GameServerPostRequest(ConstantsNetwork::UPLOAD_SAVES, std::optional(upload), answer),
                                   account.get());
    // Lets the game run on while it waits, for at most 600 frames. A refused save looks the same
    // as no answer: both end in the error below.
    for (int frame = 0; frame < 600 && !*done; ++frame) co_await NextFrame();
    if (!*done) throw std::runtime_error("the server didn't take the other save");
    // A change on this side, so that the two gardens differ.
    Save()->Progress()->SetCoins(Save()->Progress()->Coins() + 1);
    Save()->SaveAll(false);
}

// A game of its own, on this one's server; perhaps a link has opened it.
static void PlayIn(const std::filesystem::path& there, const std::string& steps, const std::string& link = {}) {
    namespace fs = std::filesystem;
    std::string journey = steps + "\n";
    // Each "|" becomes a line break, so "find all|tickets 5" makes two steps, and no step can hold
    // that sign itself.
    std::ranges::replace(journey, '|', '\n');
    engine::Files::Write((there / "steps").string(), journey);

    // Linux's link to the running program, so that the child is the same build as this one.
    std::vector<std::string> words = {fs::read_symlink("/proc/self/exe"), "--data",    there,          "--server",
                                      ConstantsNetwork::GetBaseURL(),     "--journey", there / "steps"};
    if (!link.empty()) words.insert(words.end(), {"--link", link});
    // These point into `words`, which must not change from here on; that is why the link is added
    // above.
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    // The list of arguments has to end with a null pointer.
    arguments.push_back(nullptr);
    pid_t child = 0;
    // Stays -1 when the child can't be started, so that this fails like a child that ends badly.
    // Otherwise `waitpid` holds this thread until the other game is over.
    int status = -1;
    if (::posix_spawn(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0)
        ::waitpid(child, &status, 0);
    if (status != 0) throw std::runtime_error("the other game couldn't play that");
}

static void PlayElsewhere(const std::string& steps) {
    namespace fs = std::filesystem;
    const fs::path here = engine::Files::DataFolder(), there = here.string() + "_elsewhere";
    // Emptied each time, so that the other device has just what this one saved last and nothing of
    // an earlier visit.
    fs::remove_all(there);
    fs::create_directories(there);
    // Files whose names start with "valley" stay behind, and so do subfolders: the other game asks
    // this one's server and needs no server data of its own.
    for (const fs::directory_entry& file : fs::directory_iterator(here))
        if (file.is_regular_file() && !file.path().filename().string().starts_with("valley"))
            fs::copy_file(file, there / file.path().filename());
    PlayIn(there, "wait scene GardenScene|" + steps);
}

// He keeps his garden until the journey ends. "neighbour invited | ..." opens the link that lies on the clipboard.
static void PlayAsNeighbour(const std::string& steps) {
    const std::filesystem::path there = engine::Files::DataFolder() + "_neighbour";
    std::filesystem::create_directories(there);
    constexpr std::string_view Invited = "invited |";
    // Cuts off the 9 characters of the opening: "invited | tickets 5" plays " tickets 5" with the
    // clipboard's text as its link.
    if (steps.starts_with(Invited)) return PlayIn(there, steps.substr(Invited.size()), engine::Input::Clipboard());
    PlayIn(there, steps);
}

static void LoseSave(const std::string&) {
    // With a save already loaded, the next saving would write the files again. Files that are
    // missing anyway are no error.
    if (HasSave()) throw std::runtime_error("a save is lost before the game starts");
    for (const char* name : {"/datamp.json", "/datamp.json.last"})
        std::filesystem::remove(engine::Files::DataFolder() + name);
}

void AddNetworkSteps() {
    engine::Journey::AddStep("elsewhere", PlayElsewhere);
    engine::Journey::AddStep("neighbour", PlayAsNeighbour);
    engine::Journey::AddStep("valley", [](const std::string& how) { Valleys::isHomeShared = how == "shared"; });
    engine::Journey::AddStep("save", LoseSave);
    engine::Journey::AddStep("server", SetTrouble);
    // Any state other than "online" is taken as offline.
    engine::Journey::AddQuestion(
        "server", [](const std::string& state) { return GameServer::Instance().IsOnline() == (state == "online"); });
    engine::Journey::AddLongStep("conflict", SaveElsewhere);
}
