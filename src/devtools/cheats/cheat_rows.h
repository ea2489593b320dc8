#pragma once
#include <functional>
#include <span>
#include <string>
#include <variant>
#include <vector>

// One control of the testers' panel: a button, or a field, a list or a switch with what it does.
struct CheatRow {
    struct Choice {
        std::vector<std::string> (*options)();
        void (*choose)(int index);
    };
    struct Switch {
        bool (*isOn)();
        void (*set)(bool on);
    };
    enum Manners { Plain, KeepsText }; // whether a field is emptied once it was applied

    const char* caption;
    const char* name; // of its object, for journeys: "tap CoinsInput/field"
    std::variant<void (*)(), void (*)(int), void (*)(const std::string&), Choice, Switch> does;
    Manners manners = Plain;
    std::string (*shown)() = nullptr; // what a field has at first
};

// A button for one of many things that the game itself lists. It closes the panel first.
struct CheatJump {
    std::string caption; // its button's name, too
    std::function<void()> go;
};

struct CheatPage {
    const char* name;
    std::span<const CheatRow> rows;
    std::vector<CheatJump> (*jumps)() = nullptr; // below them
};

std::span<const CheatRow> OlderGameRows(); // older_game_rows.cpp
std::vector<std::string> AllLessons();     // lesson_rows.cpp: those of the garden, or in a level, of levels
void ShowLesson(int index);
void LeaveCheats();

// In the order of the panel.
std::span<const CheatPage> CheatPages();
// As if a tester used one of them: "olderRoom", "CoinsInput 777", "olderWindow the time is up". Throws when there is
// none.
void UseCheat(const std::string& nameAndValue);
