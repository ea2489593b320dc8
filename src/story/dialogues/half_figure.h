#pragma once
#include "prelude.h"

namespace engine {
class ClipPlayer;
class Image;
} // namespace engine

// One of the story's people from the waist up, who breathes and blinks. Any window may have one:
//     <HalfFigure like="builtin/people/half" look="Orvina joy wave"/>
class HalfFigure : public Component {
public:
    static void Describe(ClassInfo<HalfFigure>& c);

    // Who, in which mood, and perhaps a pose: "Finch worry letter". The pictures are story/finch/finch_head_worry etc.
    void SetLook(std::string_view value);
    const std::string& Look() const { return look; }
    // Moves the lips, for so long.
    void Talk(float seconds);
    // A small jump.
    void Bounce();

    void OnEnabled() override { SetLook(std::string(look)); }
    void OnFrame() override;

private:
    std::string look;
    Ref<engine::Image> back, body, face, say, say2, blink, arms;
    Ref<engine::ClipPlayer> head;
    double talksUntil = 0;
};
