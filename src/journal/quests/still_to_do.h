#pragma once
#include "prelude.h"

namespace engine {
class Slider;
class Text;
} // namespace engine

// One of the three things that go on when the story is over: the rooms' stars, the stall's levels, the garden's looks.
// Its card shows how far the player has come, and leads there out of whatever window it lies in.
class StillToDo : public Component {
public:
    enum class Pursuit { Rooms, Stall, Looks };
    static void Describe(ClassInfo<StillToDo>& c);
    void OnEnabled() override;
    void Go();

private:
    Pursuit pursuit = Pursuit::Rooms;
    Ref<engine::Slider> bar;
    Ref<engine::Text> tally;
    Ref<SceneObject> untilDone, whenDone; // each may be none
};
void Describe(EnumNames<StillToDo::Pursuit>& names);
