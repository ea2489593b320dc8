/*
 * Starts the game's own server and points the web layer at it, or points it at the server that the
 * settings name and starts nothing. The constructor gathers the options, creates the valley and
 * only then publishes its address, since there is none before. The destructor goes the other way:
 * it lets the last upload finish, withdraws the address, and the valley itself goes last, as a
 * member. When time is moved by hand, the log is also watched for secrets that the valley reports.
 */
#include "network/home_valley.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/app/app.h"
#include "engine/web/last_requests.h"
#include "engine/web/web.h"
#include "network/api/constants_network.h"
#include "server/valley.h"
#include "services/mail/letters.h"
#include "services/social_network/social_network.h"

#include <mutex>
#include <unordered_set>

// Calls `tell` when the log says what only the player and the valley may know: a token, a code, somebody's address.
// Answers who must hear of those first.
static std::function<void(const std::string&)> WatchLog(int& listener, void (*tell)()) {
    // Shared by the listener and the returned function, so it lives until both are gone. The mutex
    // lets them run on different threads.
    struct Secrets {
        std::mutex mutex;
        std::unordered_set<std::string> all;
    };
    const auto secrets = std::make_shared<Secrets>();
    listener = Log::AddListener([secrets, tell](const engine::LogLine& line) {
        bool found = false;
        {
            const std::lock_guard lock(secrets->mutex);
            // Cuts the line at the separators and looks up each whole word: "token=ab12, ok" gives
            // "token", "ab12", an empty word and "ok". A secret that itself holds a separator
            // would never match.
            for (size_t from = 0; from < line.text.size() && !found;) {
                const size_t to = std::min(line.text.find_first_of(" \"'\n,;(){}[]=:/", from), line.text.size());
                found = secrets->all.contains(std::string(line.text.substr(from, to - from)));
                from = to + 1;
            }
        }
        // Called after the lock is released: `tell` may write to the log and so enter this
        // listener again, which would wait forever for a mutex its own thread holds.
        if (found) tell();
    });
    return [secrets](const std::string& secret) {
        const std::lock_guard lock(secrets->mutex);
        secrets->all.insert(secret);
    };
}

HomeValley::HomeValley(std::string dataFolder, bool hasCalendar) {
    // Has to come before the folder's name is moved into the options below.
    SocialNetwork::SetFolder(dataFolder);
    const auto general = ResourceManager::GetGeneralSettings();
    if (!general->GetBaseURL().empty()) {
        // A journey waits for that server's answers as it does at home.
        engine::Web::SetHome(general->GetBaseURL());
        return;
    }
    const auto cipher = ResourceManager::GetResource<CipherSettings>("CipherSettings");
    server::Options options;
    options.data = std::move(dataFolder);
    options.insideGame = true;
    options.requestKey = cipher->requestKey;
    options.linkSalt = cipher->linkSalt;
    options.build = general->GetBuildNumber();
    if (const auto folders = engine::ContentFolders(); !folders.empty()) options.bundles = folders.back();
    options.clock = [] { return Clock::CalendarNow(); };
    options.log = [](const std::string& line) { Log::Warning(line); };
    options.seed = Clock::IsByHand(); // journeys always meet the same village
    if (Clock::IsByHand()) options.hearsSecret = WatchLog(listener, [] { Log::Error("The log tells a secret"); });
    if (!hasCalendar) server::Valley::KeepOnlyOwnRuns();
    options.mail = [](const std::string& address, const std::string& digits, const auto&...) {
        Letters::Send(address, digits);
    };
    valley = std::make_unique<server::Valley>(std::move(options));
    isRunning = true;
    GeneralSettings::givenServer = valley->Url();
    engine::Web::SetHome(valley->Url());
}

HomeValley::~HomeValley() {
    // Comes before everything else, while the valley can still take the save, and before the
    // return, so that another server gets it too.
    engine::Web::Finish(ConstantsNetwork::UPLOAD_SAVES, 5); // another device may go on from the last save
    if (!valley) return;
    isRunning = false;
    Log::RemoveListener(listener);
    GeneralSettings::givenServer.clear();
    engine::Web::SetHome({});
}

std::string HomeValley::AddRun(const std::string& event, int64_t start, int64_t end, int order) {
    return server::Valley::AddRun(event, start, end, order);
}
