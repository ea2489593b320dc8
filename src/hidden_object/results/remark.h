#pragma once
#include "prelude.h"

struct HiddenObjectFinishData;
namespace engine {
class Text;
}

// What Orvina has to say of a level that was won easily, won by a hair or lost: a line of the sheet "Phrases" that she
// hasn't said lately. After an ordinary win she keeps quiet.
class OrvinaRemark : public Component {
public:
    struct Line {
        static void Describe(ClassInfo<Line>& c) { FIELDS(c, key, fromDay, givesUp); }
        std::string key;      // begins with its occasion
        int fromDay = 1;      // it names somebody whom the player meets then
        bool givesUp = false; // not while the level can still be won
    };
    static void Describe(ClassInfo<OrvinaRemark>& c);
    void OnWon(const HiddenObjectFinishData& level);
    void OnLost(bool isForGood) { Say("Lost", isForGood); }
    void Hush() { bubble->SetActive(false); }

private:
    void Say(std::string_view occasion, bool isOver = true);

    std::vector<Line> lines;
    Ref<SceneObject> bubble;
    Ref<engine::Text> words;
};
