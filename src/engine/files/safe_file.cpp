#include "engine/files/safe_file.h"

#include "engine/base/background.h"
#include "engine/base/log.h"
#include "engine/crypto/crypto.h"

#include <cstdio>
#include <filesystem>

namespace engine {

static std::string LastGoodOf(const std::string& path) { return path + ".last"; }
static std::string DigestsOf(const std::string& path) { return path + ".digests"; }
static std::string DigestOf(std::string_view bytes) { return ToHex(Sha256(bytes)); }

// None for files of older versions, and when the digests themselves are damaged: they end in their own.
static std::optional<std::string> ReadDigests(const std::string& path) {
    std::optional<std::string> digests = Files::Read(DigestsOf(path));
    if (!digests) return {};
    const size_t end = digests->rfind('\n') + 1;
    const std::string own = digests->substr(end);
    digests->resize(end);
    if (own == DigestOf(*digests)) return digests;
    Log::Warning("The digests of " + path + " are damaged");
    return {};
}

// A write ends with the digests, but for the rename. So what is newer was put there later: a backup, or what a program
// brings that keeps the folders of two devices in step. Damage doesn't change a file's date.
static bool WasPutThere(const std::string& file, const std::string& path) {
    std::error_code none;
    const auto digests = std::filesystem::last_write_time(DigestsOf(path), none);
    return !none && std::filesystem::last_write_time(file, none) > digests && !none;
}

SafeFile::Found SafeFile::Load(const std::function<bool(const std::string&)>& accept) {
    const std::optional<std::string> digests = ReadDigests(path);
    std::vector<std::string> damaged;
    Found found = Found::Nothing;
    for (const std::string& candidate : {path, LastGoodOf(path)}) {
        const std::optional<std::string> bytes = Files::Read(candidate, problem);
        if (!problem.empty()) return Found::Unreachable;
        if (!bytes) continue;
        const std::string its = DigestOf(*bytes);
        const bool fits = !digests || digests->find(its) != digests->npos || WasPutThere(candidate, path);
        if (!fits) Log::Warning(candidate + " has changed since it was written");
        if (fits && accept(*bytes)) {
            digest = candidate == path ? its : "";
            found = Found::Good;
            break;
        }
        damaged.push_back(candidate);
        found = Found::Damaged;
    }
    // If neither fits, the digests may be what is older or newer than the rest: then the files speak for themselves.
    if (found == Found::Damaged && digests && Files::Delete(DigestsOf(path))) return Load(accept);
    lastDigest.reset();
    for (const std::string& each : damaged) Files::SetAside(each);
    if (found == Found::Damaged) Files::Delete(DigestsOf(path)); // or a backup that somebody puts back would be refused
    return found;
}

bool SafeFile::Write(std::string_view bytes, WriteOptions options) {
    if (!problem.empty()) return false;
    const auto digestOn = [](const std::string& file) { return DigestOf(Files::Read(file).value_or("")); };
    if (!digest) digest = digestOn(path);
    if (!lastDigest) lastDigest = digestOn(LastGoodOf(path));
    const std::string coming = DigestOf(bytes);
    // Each of the next moments may be the last: the digests name what lies there now as well as what will.
    const auto makeWay = [&] {
        const std::string digests = coming + "\n" + *digest + "\n" + *lastDigest + "\n";
        if (!Files::Write(DigestsOf(path), digests + DigestOf(digests), {.ownerOnly = true, .flush = options.flush}))
            return false;
        // (A second link to it would leave no moment without the file, but phones don't allow any.)
        if (options.keepLast && std::rename(path.c_str(), LastGoodOf(path).c_str()) == 0) lastDigest = digest;
        return true;
    };
    if (!Files::Write(path, bytes, {.ownerOnly = true, .flush = options.flush, .makeWay = makeWay})) return false;
    digest = coming;
    return true;
}

// Files of older versions have no digests.
static bool FlushFiles(const std::string& path) {
    return (Files::Flush(DigestsOf(path)) || !Files::Exists(DigestsOf(path))) && Files::Flush(path);
}

bool SafeFile::WriteSoon(std::string_view bytes) {
    if (!Write(bytes, {.keepLast = progress->safe == progress->written, .flush = false})) return false;
    const auto isFlushed = std::make_shared<bool>(false);
    Background::Run([path = path, isFlushed] { *isFlushed = FlushFiles(path); },
                    Action<>([isFlushed, progress = progress, which = ++progress->written] {
                        // One that was replaced before it was safe has been lost with its file.
                        if (*isFlushed && which == progress->written) progress->safe = which;
                    }));
    return true;
}

void SafeFile::Flush() {
    if (progress->safe != progress->written && FlushFiles(path)) progress->safe = progress->written;
}

} // namespace engine
