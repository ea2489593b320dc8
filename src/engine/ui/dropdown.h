#pragma once
#include "engine/base/hold.h"
#include "engine/ui/control.h"

namespace engine {

// Shows one of several texts; a tap opens the list of all.
class Dropdown : public Control, public IPointerClick {
public:
    static void Describe(ClassInfo<Dropdown>& c);

    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> texts);
    int Value() const { return value; }
    // Tells the listeners if that changes it.
    void SetValue(int index);
    void SetValueQuietly(int index);
    ControlEvent<int> onChange;

    void Open();
    void Close();
    bool IsOpen() const { return bool(list); }

    void OnPointerClick(PointerEvent& e) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnLateFrame() override;

protected:
    void MakeParts() override;

private:
    void ShowValue();

    std::vector<std::string> options;
    int value = 0;
    float longest = 300; // how high the list may grow, in units
    Ref<Text> label;
    Ref<SceneObject> list;
    Hold backKey;
};

} // namespace engine
