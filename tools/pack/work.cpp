/*
 * Moves whole files between disk and memory, fingerprints bytes with SHA-256 and cuts content text
 * into lines, words and numbers. Text goes from ReadFile through Lines and Words into ReadLines,
 * which gives a place to each line it keeps, so that a later Number or Complain can name it.
 * Mistakes don't stop the run: they set one shared flag that nothing here clears, so AnyComplaint
 * means something only after the work is done.
 */
#include "work.h"

#include <cerrno>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <mutex>
#include <openssl/evp.h>
#include <sstream>
#include <unistd.h>

namespace pack {
namespace {
// Atomic, since work on several threads may complain at once.
std::atomic<bool> complained = false;

std::string FirstHalf(const unsigned char (&digest)[32]) {
    std::string text;
    for (int i = 0; i < 16; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}
} // namespace

std::string ReadFile(const fs::path& path) {
    std::error_code missing;
    // A missing file reads as empty, with no complaint; on failure the size is a huge number, so
    // it mustn't reach the string.
    const size_t size = fs::file_size(path, missing);
    std::string bytes(missing ? 0 : size, 0);
    std::ifstream file(path, std::ios::binary);
    file.read(bytes.data(), std::streamsize(bytes.size()));
    bytes.resize(size_t(file.gcount()));
    return bytes;
}

void WriteFile(const fs::path& path, std::string_view bytes) {
    if (path.has_parent_path()) fs::create_directories(path.parent_path());
    static std::atomic<int> number = 0;
    fs::path beside = path;
    // Process id and counter keep two processes, or two threads writing the same path, from
    // sharing a temporary file.
    beside += ".new" + std::to_string(getpid()) + "_" + std::to_string(number++);
    std::ofstream file(beside, std::ios::binary);
    file.write(bytes.data(), std::streamsize(bytes.size()));
    // Closing flushes, so a full disk shows up in the check below, before the old file is
    // replaced.
    file.close();
    if (!file) {
        const std::string reason = std::strerror(errno);
        fs::remove(beside);
        return Complain(path.string(), "can't be written: " + reason);
    }
    fs::rename(beside, path);
}

std::string Hash(std::initializer_list<std::string_view> parts) {
    EVP_MD_CTX* context = EVP_MD_CTX_new();
    EVP_DigestInit_ex(context, EVP_sha256(), nullptr);
    for (const std::string_view part : parts) {
        // The size goes in before the bytes, so "ab", "c" and "a", "bc" hash differently. Hash of
        // one part therefore never equals HashOfFile by design.
        const uint64_t size = part.size();
        EVP_DigestUpdate(context, &size, sizeof size);
        EVP_DigestUpdate(context, part.data(), part.size());
    }
    unsigned char digest[32];
    EVP_DigestFinal_ex(context, digest, nullptr);
    EVP_MD_CTX_free(context);
    return FirstHalf(digest);
}

std::string HashOfFile(std::string_view bytes) {
    unsigned char digest[32];
    EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_sha256(), nullptr);
    return FirstHalf(digest);
}

std::vector<std::string> Words(std::string_view line) {
    std::istringstream stream{std::string(line)};
    std::vector<std::string> words;
    for (std::string word; stream >> word && word[0] != '#';) words.push_back(word);
    return words;
}

// The views point into text, which must outlive them. "a\n\nb\n" gives "a", "", "b": blank lines
// stay, a final newline adds none.
std::vector<std::string_view> Lines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size());
        lines.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return lines;
}

std::vector<WordedLine> ReadLines(const fs::path& file) {
    const std::string text = ReadFile(file);
    std::vector<WordedLine> lines;
    int number = 0;
    for (const std::string_view line : Lines(text)) {
        // Counted before blank lines are dropped, so places match the file.
        ++number;
        if (std::vector<std::string> words = Words(line); !words.empty())
            lines.push_back({file.string() + ":" + std::to_string(number), std::move(words), line[0] == ' '});
    }
    return lines;
}

std::vector<std::string> Split(const std::string& text, char at) {
    std::vector<std::string> parts;
    size_t from = 0;
    for (size_t to; (to = text.find(at, from)) != std::string::npos; from = to + 1)
        parts.push_back(text.substr(from, to - from));
    // The rest is added even when empty: "a,," at ',' gives three parts, and empty text gives one.
    parts.push_back(text.substr(from));
    return parts;
}

double Number(const std::string& text, const std::string& where) {
    char* end = nullptr;
    const double value = std::strtod(text.c_str(), &end);
    // Refuses empty text, trailing characters as in "12x", infinity and NaN.
    if (end != text.c_str() && *end == 0 && std::isfinite(value)) return value;
    Complain(where, "'" + text + "' isn't a number");
    return 0;
}

void Complain(const std::string& where, const std::string& what) {
    complained = true;
    std::fprintf(stderr, "%s: %s\n", where.c_str(), what.c_str());
}

bool AnyComplaint() { return complained; }

} // namespace pack
