#include "engine/base/ref.h"

#include "engine/base/log.h"

namespace engine {

void ThrowNone(const char* where) { throw NoneError(where); }

// Notes are small and many, so they come from a list of their own that is never given back.
Life::Note* Life::freeNotes = nullptr;

Life::Note* Life::Make() {
    if (!freeNotes) {
        constexpr int Many = 1024;
        Note* block = new Note[Many];
        for (int i = 0; i < Many; ++i) block[i].nextFree = i + 1 < Many ? &block[i + 1] : nullptr;
        freeNotes = block;
    }
    Note* note = freeNotes;
    freeNotes = note->nextFree;
    *note = {0, true, true, nullptr};
    return note;
}

void Life::Free(Note* note) {
    note->nextFree = freeNotes;
    freeNotes = note;
}

Life::Note* Watched::MakeNote() const {
    Life::Note* note = Life::Make();
    note->present = !gone;
    return note;
}

void LogCaught(std::string_view where) {
    std::string text(where);
    if (!text.empty()) text += ": ";
    try {
        throw;
    } catch (const std::exception& e) {
        text += e.what();
    } catch (...) {
        text += "unknown failure";
    }
    Log::Error(text);
}

} // namespace engine
