#pragma once
#include "data/language/localize.h"
#include "location/icons/attached_element.h"

class BaseCharacter;
namespace engine {
class Text;
}

// What somebody in the location says: one bubble over the speaker's head, as large as its text, whose tail points at
// the speaker. It is never cut off or behind a button, and can only be seen with its speaker. A line gives way only to
// one of the same or a higher priority.
class UIDialogueBubble : public UIMapAttachedElement, public ILocalize {
public:
    static void Describe(ClassInfo<UIDialogueBubble>& c);

    void Show(const Ref<BaseCharacter>& character, const std::string& text, int priority, bool isLeftSide);
    void Hide();
    // The line that it shows now goes when everybody has read it, unless another has come by then.
    void HideOnceRead();
    void OnLanguageSwitch() override { Hide(); }
    void OnFrame() override;

private:
    void UpdatePosition(Vector3 world) override;
    void PointAt(Vector2 face);

    Ref<engine::Text> dialogueTextElement;
    Ref<engine::RectTransform> tail;
    Ref<SceneObject> grows;     // out of the tail's tip
    float preferredWidth = 300; // of long lines

    Ref<BaseCharacter> speaker;
    int currentPriority = 0, lines = 0;
};
