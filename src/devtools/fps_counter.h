#pragma once
#include "prelude.h"

namespace engine {
class Text;
}

namespace QZ {

// How many frames a second the game draws, and what memory it takes, over everything. Testers switch it on.
class FPSCounter : public Component {
public:
    static void Describe(ClassInfo<FPSCounter>& c);
    static bool IsShown();
    static void Show(bool shown);

    // "30.5 fps [50.83%]": of 60.
    static std::string LabelOf(float rate);
    static engine::Color ColorOf(float rate);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine Measure();
    void ShowMemory();

    Ref<engine::Text> _fpsLabel, _descriptionLabel;
    float _frequency = 0.5f; // seconds between two looks
    float _fps = 0;
    int64_t _accumValue = -1; // the memory that was told last
    int _fpsTarget = 60;      // as it was before
};

} // namespace QZ
