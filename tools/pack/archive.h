#pragma once
#include <string>
#include <vector>

namespace pack {

struct ArchiveEntry {
    std::string name, bytes;
};

// A zip file whose entries are stored as they are: pictures and sounds are packed already.
std::string BuildZip(const std::vector<ArchiveEntry>& entries);

} // namespace pack
