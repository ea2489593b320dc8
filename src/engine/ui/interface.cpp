#include "engine/ui/interface.h"

#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "engine/scene/world.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/toggle.h"

namespace engine {

void AddInterfaceClasses() {
    Classes::Add<RectTransform>("RectTransform");
    Classes::Add<Canvas>("Canvas");
    Classes::Add<CanvasGroup>("CanvasGroup");
    Classes::Add<Mask>("Mask");

    Classes::Add<Image>("Image");
    Classes::Add<RawImage>("RawImage");
    Classes::Add<Text>("Text");
    Classes::Add<TextLooks>("TextLooks");
    Classes::Add<TouchCatcher>("TouchCatcher");
    Classes::Add<CutOut>("CutOut");

    Classes::Add<Button>("Button");
    Classes::Add<Toggle>("Toggle");
    Classes::Add<ToggleGroup>("ToggleGroup");
    Classes::Add<Slider>("Slider");
    Classes::Add<Scrollbar>("Scrollbar");
    Classes::Add<ScrollRect>("ScrollRect");
    Classes::Add<Dropdown>("Dropdown");
    Classes::Add<InputField>("InputField");

    Classes::Add<ColumnLayout>("ColumnLayout");
    Classes::Add<RowLayout>("RowLayout");
    Classes::Add<GridLayout>("GridLayout");
    Classes::Add<LayoutElement>("LayoutElement");
    Classes::Add<SizeFitter>("SizeFitter");
}

void StartInterface(World& world) {
    Input::Start(world);
    world.Each(Phase::Input, Action<>(&Canvas::FitAll));
    Pointers::AddFinder(0, [](Vector2 screen) {
        Graphic* graphic = Graphic::At(screen);
        return graphic ? Pointers::Hit{&graphic->Object(), screen} : Pointers::Hit{};
    });
    Pointers::Start(world);
    world.Each(Phase::Layout, Action<>([] {
                   LayoutGroup::RebuildAll();
                   Canvas::ArrangeAll();
                   Mask::UpdateAll();
                   Graphic::UpdateAll();
               }));
}

} // namespace engine
