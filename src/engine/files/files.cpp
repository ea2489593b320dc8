/*
 * Replaces, reads and names files through plain POSIX calls. Write puts the new bytes into a
 * sibling called path + ".new", takes them to the disk, asks makeWay, renames the sibling over the
 * target and then flushes the folder; each step relies on the one before. Flush does the same two
 * flushes later, for a Write that was told not to wait. Reasons for failures travel in errno, so
 * it has to be read before another system call can change it. The data folder is one global string
 * without a lock.
 */
#include "engine/files/files.h"

#include "engine/base/log.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string dataFolder = ".";

// Owns the descriptor and closes it at the end of the scope, after a return value has been worked
// out, so errno is read before close can touch it. A negative number is a failed open and leaves
// nothing to close.
struct Descriptor {
    int fd;
    ~Descriptor() {
        if (fd >= 0) ::close(fd);
    }
};

bool WriteAll(int fd, std::string_view bytes) {
    while (!bytes.empty()) {
        // The system may take less than it was offered: if 4096 of 10000 bytes go, the view
        // shrinks to the other 5904 and the loop goes on.
        const ssize_t n = ::write(fd, bytes.data(), bytes.size());
        if (n < 0 && errno == EINTR) continue;
        // Zero counts as a failure too, or the loop could turn for ever without getting further.
        if (n <= 0) return false;
        bytes.remove_prefix(size_t(n));
    }
    return true;
}

// A rename is only safe from a power cut once its folder has reached the disk too.
void FlushFolder(const fs::path& folder) {
    // An empty folder means that the path had no slash, so the file lies in the current directory.
    const Descriptor d{::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    if (d.fd >= 0) ::fsync(d.fd);
}

bool Fail(const std::string& path) {
    Log::Warning("Couldn't write " + path + ": " + std::strerror(errno));
    return false;
}

} // namespace

bool Files::Write(const std::string& path, std::string_view bytes, WriteOptions options) {
    const fs::path folder = fs::path(path).parent_path();
    std::error_code error;
    // The error isn't looked at here: without the folder the open below fails, and Fail tells why.
    if (!folder.empty()) fs::create_directories(folder, error);

    // A leftover of an interrupted write goes first: it may belong to somebody else or be open to everybody.
    const std::string beside = path + ".new";
    ::unlink(beside.c_str());
    {
        // O_EXCL insists on a new file. The mode counts only when a file is created, so an
        // existing one would keep its old rights even with ownerOnly.
        const int flags = O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC;
        const Descriptor file{::open(beside.c_str(), flags, options.ownerOnly ? 0600 : 0644)};
        if (file.fd < 0) return Fail(path);
        // The content has to be on the disk before the rename, or a power cut could leave the
        // final name with an empty or partial file.
        if (!WriteAll(file.fd, bytes) || (options.flush && ::fsync(file.fd) != 0)) {
            // Comes before the unlink, which may change errno.
            Fail(path);
            ::unlink(beside.c_str());
            return false;
        }
    }
    const bool mayReplace = !options.makeWay || options.makeWay();
    if (!mayReplace || ::rename(beside.c_str(), path.c_str()) != 0) {
        // When makeWay refuses, errno has nothing to do with it, so no warning is written.
        if (mayReplace) Fail(path);
        ::unlink(beside.c_str());
        return false;
    }
    if (options.flush) FlushFolder(folder);
    return true;
}

bool Files::Flush(const std::string& path) {
    const Descriptor file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.fd < 0 || ::fsync(file.fd) != 0) return false;
    FlushFolder(fs::path(path).parent_path());
    return true;
}

std::optional<std::string> Files::Read(const std::string& path) {
    std::string ignored;
    return Read(path, ignored);
}

std::optional<std::string> Files::Read(const std::string& path, std::string& problem) {
    problem.clear();
    const auto fail = [&problem] {
        // A missing file leaves `problem` empty; that is how callers tell it from one that is
        // there but can't be read.
        if (errno != ENOENT) problem = std::strerror(errno);
        return std::nullopt;
    };
    const Descriptor file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    struct stat info;
    if (file.fd < 0 || ::fstat(file.fd, &info) != 0) return fail();
    // A folder can be opened for reading like a file, so its kind has to be checked.
    if (!S_ISREG(info.st_mode)) {
        errno = EISDIR;
        return fail();
    }
    std::string bytes(size_t(info.st_size), '\0');
    size_t read = 0;
    while (read < bytes.size()) {
        const ssize_t n = ::read(file.fd, bytes.data() + read, bytes.size() - read);
        if (n < 0 && errno == EINTR) continue;
        if (n < 0) return fail();
        // The file has become shorter since fstat; the resize below cuts off the zeros that
        // weren't filled.
        if (n == 0) break;
        read += size_t(n);
    }
    bytes.resize(read);
    return bytes;
}

std::string Files::SetAside(const std::string& path) {
    std::string aside = path + ".unreadable";
    // Tries ".unreadable", then ".unreadable2" up to ".unreadable9", so at most nine of them
    // gather beside a file.
    for (int i = 2; Exists(aside) && i < 10; ++i) aside = path + ".unreadable" + std::to_string(i);
    if (::rename(path.c_str(), aside.c_str()) != 0) return {};
    Log::Warning("Set aside " + path + ", which can't be read, as " + fs::path(aside).filename().string());
    return aside;
}

bool Files::Exists(const std::string& path) { return ::access(path.c_str(), F_OK) == 0; }

// A disk that has failed refuses only what is really written.
bool Files::MayWriteIn(const std::string& folder) {
    const std::string trial = folder + "/trial";
    const Descriptor file{::open(trial.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600)};
    if (file.fd < 0) return errno == ENOSPC || errno == EDQUOT; // it may, but there is no room
    ::unlink(trial.c_str());
    return true;
}

bool Files::Delete(const std::string& path) { return ::unlink(path.c_str()) == 0; }

std::vector<std::string> Files::List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    // A folder that can't be opened gives an empty list, and an error on the way ends the list
    // early.
    for (fs::directory_iterator i(folder, error), end; !error && i != end; i.increment(error))
        if (i->is_regular_file(error)) names.push_back(i->path().filename().string());
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::IsSafeName(std::string_view name) {
    if (name.empty() || name.size() > 255) return false;
    for (const unsigned char c : name)
        if (c < 32 || c == 127 || c == '\\' || c == ':') return false;
    // Each part between slashes has to be a plain name; this also refuses "/x", "x/" and "x//y".
    for (size_t from = 0; from <= name.size();) {
        // For "a/b", `to` is 1 and then 3. In "x/" the second part starts at 2, the size, so it is
        // empty and refused; this is why the loop runs while from <= size. The test for a leading
        // dot covers "." and ".." as well as hidden names.
        const size_t to = std::min(name.find('/', from), name.size());
        if (to == from || name[from] == '.') return false;
        from = to + 1;
    }
    return true;
}

const std::string& Files::DataFolder() { return dataFolder; }

void Files::SetDataFolder(std::string folder) {
    while (folder.size() > 1 && folder.back() == '/') folder.pop_back();
    dataFolder = std::move(folder);
}

std::string Files::UsualDataFolder(std::string_view application) {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    if (!home || *home != '/') { // a service or a bare shell has none, but the system's list of users knows it
        const passwd* user = ::getpwuid(::getuid());
        home = user ? user->pw_dir : ".";
    }
    // A relative XDG_DATA_HOME is passed over, as if it weren't set.
    const std::string base = data && *data == '/' ? data : std::string(home) + "/.local/share";
    return base + "/" + std::string(application);
}

bool Files::Claim(const std::string& folder, double seconds) {
    std::error_code error;
    fs::create_directories(folder, error);
    const int fd = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); // stays open, and with it the lock
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    // The lock is tried before the clock is looked at, so a free folder is claimed even with 0
    // seconds. LOCK_NB makes flock return at once, which lets the loop keep to its deadline.
    while (::flock(fd, LOCK_EX | LOCK_NB) != 0) {
        if (errno != EWOULDBLOCK) break; // not every device has locks
        if (std::chrono::steady_clock::now() > end) {
            ::close(fd);
            return false;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return true;
}

} // namespace engine
