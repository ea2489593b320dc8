/*
 * Shows the frame rate and the memory in a built-in layout that outlives scene changes. While it
 * is enabled, one routine counts frames for _frequency seconds at a time, writes the rate in its
 * colour and then looks at the memory. Disabling it stops the routine and puts back the target
 * frame rate found on enabling.
 */
#include "devtools/fps_counter.h"

#include "engine/assets/asset_store.h"
#include "engine/device/device.h"
#include "engine/draw/surface.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"

#include <malloc.h>
#include <unistd.h>

namespace QZ {

void FPSCounter::Describe(ClassInfo<FPSCounter>& c) {
    c.Base<Component>();
    FIELDS(c, _fpsLabel, _descriptionLabel, _frequency);
}

static Ref<FPSCounter> ShownCounter() { return engine::World::Get().FindFirst<FPSCounter>(); }
bool FPSCounter::IsShown() { return bool(ShownCounter()); }

void FPSCounter::Show(bool shown) {
    // The counter may sit below the top of its layout, so the whole tree goes.
    if (const Ref<FPSCounter> counter = ShownCounter(); counter && !shown) counter->Object().Root().Destroy();
    if (shown && !IsShown()) engine::AssetStore::GetBuiltIn<engine::Layout>("parts/frames")->Make()->KeepAcrossScenes();
}

// Cuts off instead of rounding: 59.999 gives 59.99. The 0.001 keeps a value like 0.29, whose
// hundredfold comes out just under 29, from becoming 0.28.
static double TwoDecimals(double value) { return std::floor(value * 100 + 0.001) / 100; }

std::string FPSCounter::LabelOf(float rate) {
    const double rounded = TwoDecimals(rate);
    return engine::Format("{0} fps [{1:0.00}%]", rounded, rounded / 60 * 100);
}

engine::Color FPSCounter::ColorOf(float rate) {
    return Color::Hex(rate < 10 ? 0xff0000 : rate < 30 ? 0xffeb04 : rate < 45 ? 0x00ff00 : 0xffffff);
}

void FPSCounter::OnEnabled() {
    _fpsTarget = engine::Device::TargetFrameRate();
    StartRoutine(Measure());
}

void FPSCounter::OnDisabled() {
    StopRoutines();
    engine::Device::SetTargetFrameRate(_fpsTarget);
}

Routine FPSCounter::Measure() {
    while (true) {
        const double begun = Clock::UnscaledNow();
        int frames = 0;
        for (; Clock::UnscaledNow() - begun < _frequency; co_await NextFrame()) ++frames;
        // Divides by the time that really passed, which is a little over _frequency: 16 frames in
        // 0.53 seconds are about 30.
        _fps = float(frames / (Clock::UnscaledNow() - begun));
        _fpsLabel->SetColor(ColorOf(_fps));
        _fpsLabel->SetText(LabelOf(_fps));
        ShowMemory();
    }
}

// What the process has, and what of it is used; what the device has, and what the game takes of its card.
void FPSCounter::ShowMemory() {
    constexpr double MB = 1 << 20, GB = 1 << 30;
    const struct mallinfo2 heap = mallinfo2();
    const double system = double(sysconf(_SC_PHYS_PAGES)) * double(sysconf(_SC_PAGESIZE));
    const double card = double(engine::Surface::UsedBytes());
    const int64_t sum = int64_t(double(heap.arena + heap.hblkhd) / MB) + int64_t(system / MB) + int64_t(card / MB);
    // Compares whole megabytes and remembers the new sum in one go; the -1 at the start makes the
    // first call write the text.
    if (std::exchange(_accumValue, sum) == sum) return;
    _descriptionLabel->SetText(engine::Format(
        "<color=#00EAFFFF>Reserved memory: {0} mb\nAllocated memory: {1} mb\nUnused memory: {2} mb\n"
        "System Memory Size: {3} gb\nGraphics Memory Size: {4} gb</color>",
        TwoDecimals(double(heap.arena + heap.hblkhd) / MB), TwoDecimals(double(heap.uordblks + heap.hblkhd) / MB),
        TwoDecimals(double(heap.fordblks) / MB), TwoDecimals(system / GB), TwoDecimals(card / GB)));
}

} // namespace QZ
