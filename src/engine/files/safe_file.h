#pragma once
#include "engine/files/files.h"

#include <memory>

namespace engine {

// A file that must not be lost or change unseen: the player's save, the preferences. Beside it lie the last content
// that was good (".last") and the digests of both (".digests"), by which damage is known. Only its user can read them.
class SafeFile {
public:
    explicit SafeFile(std::string path) : path(std::move(path)) {}

    enum class Found {
        Good,
        Nothing,    // there is no such file
        Damaged,    // neither it nor the last good one makes sense; both are set aside
        Unreachable // it is there, and the device doesn't hand it out now
    };
    // Hands the content to `accept`, which answers whether it makes sense. When the file's doesn't, it is set aside and
    // the last good one is taken.
    Found Load(const std::function<bool(const std::string&)>& accept);
    // Why it is unreachable, as the system says it.
    const std::string& Problem() const { return problem; }

    struct WriteOptions {
        bool keepLast = true; // what it replaces becomes the last good content
        bool flush = true;    // wait until a power cut can't cost it
    };
    // False when the device refuses, and always while what is there is unreachable.
    bool Write(std::string_view bytes, WriteOptions options);
    bool Write(std::string_view bytes) { return Write(bytes, {}); }
    // The same without waiting: a worker thread takes it to the disk. Until it is safe there, the last content that was
    // stays beside it.
    bool WriteSoon(std::string_view bytes);
    // Waits until a power cut can't cost what was written soon, or found.
    void Flush();
    // How many contents were written soon, and which of them is the last that is safe.
    int Written() const { return progress->written; }
    int Safe() const { return progress->safe; }

private:
    struct Progress {
        int written = 0, safe = -1;
    };
    std::string path, problem;
    std::optional<std::string> digest, lastDigest; // of what lies there; read when they are first needed
    std::shared_ptr<Progress> progress = std::make_shared<Progress>();
};

} // namespace engine
