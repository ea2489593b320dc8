#pragma once
#include <cstdint>
#include <string_view>

namespace server {

// A value of a save (MessagePack) where it lies. Looking for one skips from value to value and builds nothing; what
// isn't there, or is of another kind, reads as none, 0 and empty. The bytes may be anybody's.
class Packed {
public:
    Packed() = default;
    explicit Packed(std::string_view bytes) : bytes(bytes) {} // it may be followed by more

    bool IsMap() const;
    Packed operator[](std::string_view key) const; // of a map with texts for keys
    Packed At(size_t index) const;                 // of a list or a map, whose keys count too
    size_t Size() const;                           // of a list
    Packed Next() const;                           // what follows: goes through a list without beginning anew each time
    int64_t Int() const;
    std::string_view Text() const;
    // All of the value, or nothing if it isn't whole.
    std::string_view Whole() const;

private:
    std::string_view bytes;
};

} // namespace server
