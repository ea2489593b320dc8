#pragma once
#include <cstdlib>
#include <random>
#include <string>
#include <utility>

// What may become of a file on a disk: a bit changes, the end is missing, two values swap places.
class Damage {
public:
    std::string To(std::string bytes) {
        const size_t at = random() % bytes.size(), other = random() % bytes.size();
        switch (count++ % 3) {
        case 0:
            bytes[at] = char(bytes[at] ^ 1 << random() % 8);
            return bytes;
        case 1:
            bytes.resize(at);
            return bytes;
        default:
            std::swap(bytes[at], bytes[other]);
            return bytes;
        }
    }
    // How often a test tries it: 200 times, or as SAVE_FUZZ says.
    static int Rounds() {
        const char* const wanted = std::getenv("SAVE_FUZZ");
        return wanted ? std::atoi(wanted) : 200;
    }

    const unsigned seed = std::random_device{}(); // for SCOPED_TRACE
    std::mt19937 random{seed};

private:
    int count = 0;
};
