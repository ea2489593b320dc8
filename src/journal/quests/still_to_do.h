#pragma once
#include "prelude.h"

namespace engine {
class Image;
class Slider;
class Text;
} // namespace engine

// One of the three things that go on when the story is over: the rooms' stars, the stall's levels, the garden's looks.
// Its card shows how far the player has come, and leads there out of whatever window it lies in. At its end waits a
// look that nobody can buy.
class StillToDo : public Component {
public:
    enum class Pursuit { Rooms, Stall, Looks };
    static void Describe(ClassInfo<StillToDo>& c);
    // After the story, one of the three is at its end, and its prize not yet taken.
    static bool HasPrize();
    void OnEnabled() override;
    void Go();
    void TakePrize();

private:
    bool IsPrizeEarned() const; // and still to be taken
    Pursuit pursuit = Pursuit::Rooms;
    Ref<engine::Slider> bar;
    Ref<engine::Text> tally;
    Ref<SceneObject> untilDone, whenDone; // each may be none
    std::string prizeHouse, prizeSkin;
    Ref<engine::Image> prizePicture;
    Ref<SceneObject> takePrize; // once it is earned
};
void Describe(EnumNames<StillToDo::Pursuit>& names);
