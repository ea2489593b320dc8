#pragma once
#include "prelude.h"

struct HiddenObjectFinishData;
namespace engine {
class Text;
}

// What Orvina has to say of a level that was won easily, won by a hair or lost: a line of the sheet "Phrases", never
// the same twice running. After an ordinary win she keeps quiet.
class OrvinaRemark : public Component {
public:
    struct Line {
        static void Describe(ClassInfo<Line>& c) { FIELDS(c, key, fromDay); }
        std::string key; // begins with its occasion
        int fromDay = 1; // it names somebody whom the player meets then
    };
    static void Describe(ClassInfo<OrvinaRemark>& c);
    void OnWon(const HiddenObjectFinishData& level);
    void OnLost() { Say("Lost"); }

private:
    void Say(std::string_view occasion);

    std::vector<Line> lines;
    Ref<SceneObject> bubble;
    Ref<engine::Text> words;
    std::string last;
};
