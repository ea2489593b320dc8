/*
 * Builds a zip archive in memory. An entry's record and bytes go straight into the result, while a
 * matching directory record is gathered in a second string; that directory follows the last entry,
 * and the closing record says where it starts.
 */
#include "archive.h"

#include <cstdint>
#include <zlib.h>

namespace pack {
namespace {

// Lowest byte first, as the format wants it: {0x5021, 2} adds 0x21, then 0x50.
void Put(std::string& out, std::initializer_list<std::pair<uint32_t, int>> numbers) {
    for (const auto& [value, bytes] : numbers)
        for (int i = 0; i < bytes; ++i) out += char(value >> 8 * i);
}

} // namespace

std::string BuildZip(const std::vector<ArchiveEntry>& entries) {
    constexpr uint32_t Date = 0x5021; // 1 January 2020, so that equal content gives equal files
    constexpr uint32_t Utf8 = 1 << 11;
    std::string zip, directory;
    // The closing record takes 22 bytes; 76 is the fixed part of an entry's two records, 30 + 46.
    size_t room = 22;
    for (const ArchiveEntry& entry : entries) room += 76 + 2 * entry.name.size() + entry.bytes.size();
    zip.reserve(room);
    for (const ArchiveEntry& entry : entries) {
        // The start is taken before anything of this entry is added, as the directory must point
        // at its record.
        const uint32_t start = uint32_t(zip.size()), size = uint32_t(entry.bytes.size());
        const uint32_t crc = uint32_t(crc32(0, reinterpret_cast<const Bytef*>(entry.bytes.data()), size));
        std::string header; // what both of its records say
        Put(header, {{10, 2}, {Utf8, 2}, {0, 2}, {0, 2}, {Date, 2}, {crc, 4}, {size, 4}, {size, 4}});
        Put(header, {{uint32_t(entry.name.size()), 2}, {0, 2}});
        Put(zip, {{0x04034b50, 4}});
        zip += header + entry.name;
        zip += entry.bytes;
        Put(directory, {{0x02014b50, 4}, {10, 2}});
        directory += header;
        Put(directory, {{0, 2}, {0, 2}, {0, 2}, {0, 4}, {start, 4}});
        directory += entry.name;
    }
    const uint32_t start = uint32_t(zip.size()), size = uint32_t(directory.size()), count = uint32_t(entries.size());
    zip += directory;
    Put(zip, {{0x06054b50, 4}, {0, 2}, {0, 2}, {count, 2}, {count, 2}, {size, 4}, {start, 4}, {0, 2}});
    return zip;
}

} // namespace pack
