#pragma once
#include <string>
#include <utility>
#include <vector>

namespace engine {

template <class T> class ClassInfo;

// What a newer version has written into a record and this one can't read. A class that keeps it has a field of this
// type:
//     c.Field("unread", &SavesData::unread);
// It fills when the record is read from MessagePack, and goes back to where it stood whenever that is written.
struct Unread {
    // The record as it is written now, with those parts in it.
    std::string AddTo(std::string_view record) const { return AddTo(record, bytes); }

    std::string bytes;                            // the record as it was read; empty when all of it was understood
    std::vector<std::pair<size_t, size_t>> parts; // of it, in order: where each begins, and its length

private:
    std::string AddTo(std::string_view now, std::string_view before) const;
};
void Describe(ClassInfo<Unread>&);

} // namespace engine
