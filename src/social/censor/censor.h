#pragma once
#include "core/singletons/mono_singleton.h"

// Keeps bad words out of names and chats. So far it knows none.
class Censor : public Watched {
public:
    explicit Censor(std::vector<std::string> censoredWords = {}) {}
};
class BadWordController : public MonoSingleton<BadWordController> {
public:
    bool HasBadWord(const std::string& text) const { return false; }
};
