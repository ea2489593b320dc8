#pragma once
#include "prelude.h"

enum class Match3Type { Default, Infinity, FUE, Event };

inline void Describe(EnumNames<Match3Type>& names) {
    names.Add("Default", Match3Type::Default)
        .Add("Infinity", Match3Type::Infinity)
        .Add("FUE", Match3Type::FUE)
        .Add("Event", Match3Type::Event);
}

// A row of levels: its kind, and which one of that kind.
struct Match3LevelType {
    static void Describe(ClassInfo<Match3LevelType>& c) { FIELDS(c, match3Type, key); }
    // As a filter: without a key it lets all rows of its kind pass.
    bool CheckFilter(const Match3LevelType& other) const {
        return match3Type == other.match3Type && (key.empty() || key == other.key);
    }

    Match3Type match3Type = Match3Type::Default;
    std::string key;
};
