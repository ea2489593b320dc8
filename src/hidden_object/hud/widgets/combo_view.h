#pragma once
#include "data/events/event_listener.h"
#include "engine/animation/tween.h"
#include "engine/scene/layout.h"

namespace engine {
class Image;
class Text;
} // namespace engine
class IComboController;
struct ComboData;

// The combo's level in a ring that drains until the chain breaks.
class ComboView : public Component {
public:
    static void Describe(ClassInfo<ComboView>& c);
    void Initialize(Shared<IComboController> itsController);
    void Dispose() { listener.Stop(); }

    void UpdateTime(); // a full ring, for a tutorial
    // Before and after the booster's flight.
    void ShowMaxComboPreview() { Show(1, onComboInavtive); }
    void CompleteMaxComboPreview();

private:
    void Show(int level, const engine::Wire& change);
    void OnComboChange(const ComboData& data);
    void SetRing(float part);

    Ref<engine::Image> timeProgressBar;
    Ref<engine::Text> comboText;
    Ref<SceneObject> spinTransform;
    engine::Wire onComboActive, onComboInavtive, onComboChange;
    Shared<IComboController> controller;
    EventListener listener;
    engine::Tween preview;
};
