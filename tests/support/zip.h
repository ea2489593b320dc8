#pragma once
#include <cstdint>
#include <string>

// An archive with one small file in it, as it is.
inline std::string ZipOf(const std::string& name, const std::string& text) {
    const auto number = [](size_t value, int bytes) {
        std::string out;
        for (int i = 0; i < bytes; ++i) out += char(value >> 8 * i);
        return out;
    };
    // What stands before the file and in the directory behind it: version, flags, method, time, checksum, sizes, name.
    const std::string facts = number(20, 2) + std::string(12, 0) + number(text.size(), 4) + number(text.size(), 4) +
                              number(name.size(), 2) + number(0, 2);
    const std::string file = "PK\3\4" + facts + name + text;
    const std::string directory = "PK\1\2" + number(20, 2) + facts + std::string(14, 0) + name;
    return file + directory + "PK\5\6" + number(0, 4) + number(1, 2) + number(1, 2) + number(directory.size(), 4) +
           number(file.size(), 4) + number(0, 2);
}
