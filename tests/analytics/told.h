#pragma once
#include "engine/formats/json.h"
#include "engine/formats/records.h"
#include "sdk/core/core_sdk.h"
#include "services/native_core/native_interactor.h"
#include "support/started_game.h"

// What reaches the maker's native core: names and values of the events, in order.
struct Told : EditorNativeInteractor {
    struct Event {
        std::string name;
        std::string data; // {"i":{"GameDay":3},"d":{},"s":{"QuestId":"none"}}
        bool Says(const std::string& part) const { return data.find(part) != data.npos; }
    };
    static Shared<Told> Listen() {
        const auto told = MakeShared<Told>();
        told->SetCurrentToken("t");
        CoreSDK::SetNative(told);
        return told;
    }
    void SaveEvent(const std::string& name, const std::string& data, bool) override { events.push_back({name, data}); }
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const Event& event : events) names.push_back(event.name);
        return names;
    }
    std::vector<Event> events;
};

// A player in the garden, and what the maker hears of him from now on.
struct ToldGame : StartedGame {
    ToldGame() : StartedGame("regular") {
        Frame(2);
        told->events.clear();
    }
    // The names of what was told since the last time, with a blank behind each.
    std::string News() {
        std::string names;
        for (const Told::Event& event : std::exchange(told->events, {})) names += event.name + " ";
        return names;
    }
    const Shared<Told> told = Told::Listen();
};
