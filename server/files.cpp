#include "server/calls/calls.h"
#include "server/content.h"
#include "server/words.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace server {
namespace {

namespace fs = std::filesystem;

Reply Versions(Call& call) { return Json{{"android", call.options.build}, {"androidLeast", call.options.oldestBuild}}; }

// What is handed out lies in archives/, with its list (tools/versions). Without any, games go by what they came with.
// The valley inside a game names just that, which stands among the packed content as a text.
Reply BundleList(Call& call) {
    if (call.options.insideGame) {
        std::ifstream file(call.options.bundles + "/builtin/StreamingAssetsBundleList.json");
        const Json list = Json::parse(file, nullptr, false);
        if (!list.is_object() || !list.contains("bundleListText")) return Raw{.status = 404};
        return Raw{.bytes = list["bundleListText"], .type = "application/json"};
    }
    const std::string major = call.rest.substr(call.rest.rfind('/') + 1); // android/1
    const std::string path = call.options.bundles + "/archives/gv" + major + "/list.json";
    if (!IsFileName(major) || !fs::is_regular_file(path)) return Raw{.status = 404};
    return Raw{.type = "application/json", .file = path};
}

// android/gv1/v1/KEY.bundle
Reply Bundle(Call& call) {
    std::string path = call.options.bundles + "/archives";
    std::istringstream parts(call.rest.substr(std::min(call.rest.find('/'), call.rest.size())));
    for (std::string part; std::getline(parts, part, '/');) {
        if (!part.empty() && !IsFileName(part)) return Raw{.status = 404};
        path += "/" + part;
    }
    if (!path.ends_with(".bundle") || !fs::is_regular_file(path)) return Raw{.status = 404};
    return Raw{.type = "application/octet-stream", .file = path};
}

constexpr size_t LogsOfEach = 20, LogsOfAll = 2000;
constexpr uintmax_t BytesOfAll = 256 << 20;

// When all logs together grow too large, the oldest go: first those of players whom nobody knows, as many may be one.
void MakeRoomForLogs(Call& call, const fs::path& logs) {
    struct Kept {
        std::string name; // begins with its time
        fs::path path;
        uintmax_t bytes;
    };
    std::vector<Kept> all;
    uintmax_t bytes = 0;
    std::error_code gone; // another process may remove logs, too
    for (const auto& file : fs::recursive_directory_iterator(logs, gone))
        if (file.is_regular_file(gone)) {
            all.push_back({file.path().filename(), file.path(), file.file_size(gone)});
            bytes += all.back().bytes;
        }
    size_t count = all.size();
    if (bytes <= BytesOfAll && count <= LogsOfAll) return;
    std::ranges::sort(all, {}, &Kept::name);
    const auto isKnown = [&](const Kept& one) {
        return IsKnown(call.sql, std::atoll(one.path.parent_path().filename().c_str()));
    };
    for (const bool known : {false, true})
        for (const Kept& one : all) {
            if (bytes <= BytesOfAll && count <= LogsOfAll) return;
            if (isKnown(one) != known) continue;
            fs::remove(one.path, gone);
            fs::remove(one.path.parent_path(), gone); // the day's folder, if it is empty now
            bytes -= one.bytes;
            --count;
        }
}

// A player's log, sent in by his game when he asks for help: ID_NAME. The last 20 of each are kept. Whoever can't sign
// in needs help most: those players have 0 in common, and push out nobody else's.
Reply KeepLog(Call& call) {
    if (!IsFileName(call.rest)) throw Refused(Refused::Unfit, "no file can be called that");
    if (!call.HasRoom() || !call.MayLeave(call.Bytes().size())) return Json::object();
    const fs::path logs = fs::path(call.options.data) / "logs", folder = logs / std::to_string(call.player);
    fs::create_directories(folder);
    std::ofstream(folder / (std::to_string(call.now) + "_" + call.rest), std::ios::binary) << call.Bytes();
    std::vector<fs::path> files(fs::directory_iterator(folder), {});
    std::sort(files.rbegin(), files.rend()); // the latest first
    for (size_t i = LogsOfEach; i < files.size(); ++i) fs::remove(files[i]);
    MakeRoomForLogs(call, logs);
    return Json::object();
}

Reply Log(Call& call) {
    const Json data = call.Body().value("data", Json::object());
    const auto text = [&](const char* name) { return " " + OneLine(data.value(name, std::string()), 50); };
    if (call.Text("action", 20) == "payment")
        call.Log("payment" + text("productId") + text("localizedPrice") + text("currencyCode") + text("inUsd"));
    return Json::object();
}

Reply Nothing(Call&) { return Json::object(); }

} // namespace

bool IsFileName(std::string_view name) {
    return !name.empty() && name.size() <= 100 && name[0] != '.' && std::all_of(name.begin(), name.end(), [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '.' || c == '_' ||
               c == '-';
    });
}

void AddFiles(Calls& calls) {
    calls.Reads("versions", Versions, {.anybody = true});
    calls.Reads("v2/bundles_v3/", BundleList, {.anybody = true});
    calls.Reads("v2-bundles/", Bundle, {.anybody = true});
    calls.Reads("v2/send/log/", KeepLog, {.anybody = true, .largest = 4 << 20, .isSigned = false});
    calls.Reads("log", Log, {.anybody = true, .isSigned = false});

    calls.Reads("pnrewards", [](Call&) { return Json::parse(Content("push.json")); }, {.anybody = true});
    calls.Reads("offers_v2.list", [](Call&) { return Json::parse(Content("offers.json")); });
    calls.Reads("offers.list", [](Call&) { return Json{{"offers", Json::array()}, {"segments", Json::array()}}; },
                {.anybody = true});
    calls.Reads("advertising", Nothing, {.anybody = true});
    calls.Reads("invitations", Nothing);
    calls.Reads("notifications.enqueue", Nothing);
    calls.Reads("ads/api/v1/Advertise.init",
                [](Call&) { return Json{{"code", 0}, {"msg", ""}, {"inuse", true}, {"group", ""}}; });
}

} // namespace server
