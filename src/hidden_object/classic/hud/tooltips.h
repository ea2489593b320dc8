#pragma once
#include "engine/input/pointer_events.h"
#include "hidden_object/classic/held_timer.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// What is pressed to see a thing of the task.
class Tooltip : public Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    void OnPointerDown(engine::PointerEvent&) override { OnPointerDownAction.Raise(id); }
    void OnPointerUp(engine::PointerEvent&) override { OnPointerUpAction.Raise(); }
    std::string id;
    Event<std::string> OnPointerDownAction;
    Event<> OnPointerUpAction;
};

// Hold a word, and its thing appears in black; after a while in its colours.
class HOTooltipItems : public Component {
public:
    static void Describe(ClassInfo<HOTooltipItems>& c);
    void Init(float timeToShowColoured, std::function<Ref<SceneObject>(const std::string& id)> getSceneletById);
    void Hide() { Object().SetActive(false); }
    void UpdateItems(const std::vector<std::string>& ids); // in the order of the targets

private:
    void OpenPanel(std::string id);
    void ClosePanel();
    void MakeImageColoured();
    void ChangeColouredProgressText(float timer);

    std::vector<Ref<Tooltip>> _tooltipItems;
    Ref<SceneObject> _tooltipPanel;
    Ref<engine::Image> _tooltipImage;
    Ref<engine::Text> _progressColouredText;
    ClassicTimer timer;
    float timeToShowColoured = 0;
    std::function<Ref<SceneObject>(const std::string& id)> getSceneletById;
};
