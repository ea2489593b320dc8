#pragma once
#include "prelude.h"

// What neighbours say between the scenes: somebody in sight when the player has come home and all is quiet, and again
// now and then; and whoever is tapped. The save knows when each remark was made. Once the story is told, there is a new
// one on three days of four at most, so that they last for a year. Unasked, nobody repeats himself within a week.
class Remarks : public Component {
public:
    static void Describe(ClassInfo<Remarks>& c) { c.Base<Component>(); }
    void OnFrame() override;

    // What one of these people says now, or nothing; something new is for him who has most of it. One who was tapped
    // always has something to say.
    static std::string Next(const std::vector<std::string>& people, bool isTapped);
    static void Remember(const std::string& remark);

private:
    double quietSince = 0, nextTry = 0;
};
