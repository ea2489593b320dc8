#pragma once
#include "engine/ui/control.h"
#include "engine/ui/text.h"
#include "network/valleys.h"
#include "prelude.h"

// What a player is asked before the game begins. His answer decides in which folder it plays, and all else follows from
// that: so the question has a process of its own, which ends with the answer.
class QuestionWindow : public Component {
public:
    static void Describe(ClassInfo<QuestionWindow>& c);
    // -1 if he only closes it; nothing if it can't be shown.
    static std::optional<int> Ask(const Valleys::Question& question);

    // That process: `program --question TEXT BUTTON...`
    static constexpr std::string_view Option = "--question";
    static int Run(std::vector<std::string> textAndButtons);

    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<SceneObject> panel; // as high as five answers need
    Ref<engine::Text> text;
    Ref<engine::Button> first, other; // the second once for each of the others
};
