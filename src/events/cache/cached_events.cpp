/*
 * Keeps the last list of events in memory and in an encrypted file. Save replaces both; Load reads
 * the file only while memory holds nothing.
 */
#include "events/cache/cached_events.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/resource_manager.h"
#include "engine/files/files.h"

using EncryptStringSample::StringCipher::DecryptText;
using EncryptStringSample::StringCipher::EncryptText;

static std::string CachedEventsPath() { return engine::Files::DataFolder() + "/cached_events.json"; }
// Save and Load both take the phrase from here, as a file can be read only with the phrase it was
// written with.
static std::string CachesPassPhrase() {
    const auto settings = ResourceManager::GetResource<CipherSettings>("CipherSettings");
    return settings ? settings->cachesPassPhrase : std::string();
}

void CachedEvents::Save(const std::vector<SpecialEventDTO>& list) {
    events = MakeShared<std::vector<SpecialEventDTO>>(list);
    engine::Files::Write(CachedEventsPath(), EncryptText(engine::ToJson(list), CachesPassPhrase()), {.flush = false});
}

const CachedEvents::List& CachedEvents::Load() {
    if (events) return events;
    const std::optional<std::string> file = engine::Files::Read(CachedEventsPath());
    const std::optional<std::string> json = file ? DecryptText(*file, CachesPassPhrase()) : std::nullopt;
    if (!json || json->empty()) return events;
    const auto list = MakeShared<std::vector<SpecialEventDTO>>();
    try {
        engine::FromJson(*json, *list);
        // Kept only after the whole text was parsed, so a broken file never leaves half a list.
        // Memory then stays empty, and the next Load tries the file again.
        events = list;
    } catch (const engine::FormatError& error) {
        Log::Warning("The list of events can't be read: " + std::string(error.what()));
    }
    return events;
}
