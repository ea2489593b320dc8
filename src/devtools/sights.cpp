/*
 * Samples twice a second what can be seen and counts how often each sight newly appears. Watch
 * compares each snapshot from Look with the one before it and adds the differences to the map
 * `seen`, which Tell prints, followed by one line on the state of the save. AddSightsSteps puts
 * both behind a single journey step. The watching has to run before the telling, or there are no
 * sights to print.
 */
#include "devtools/sights.h"

#include "core/game/game_controller.h"
#include "devtools/whole_game.h"
#include "economy/lives/lives_controller.h"
#include "engine/app/journey.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/formats/records.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "location/buildings/looks.h"
#include "location/location_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "tutorial/steps/step_data.h"
#include "ui/windows/ui_main_controller.h"

#include <chrono>
#include <cstdio>
#include <map>
#include <sys/resource.h>

namespace {

std::map<std::string, int> seen;

// A run of digits becomes a single "#", so "Win 12 rooms" and "Win 3 rooms" both turn into "Win #
// rooms" and share one count. Line breaks become spaces because each sight is printed as one line.
std::string WithoutNumbers(const std::string& text) {
    std::string line;
    for (const char c : text) {
        const bool isDigit = c >= '0' && c <= '9';
        if (!isDigit || !line.ends_with('#')) line += isDigit ? '#' : c == '\n' ? ' ' : c;
    }
    return line;
}

bool IsOnScreen(const engine::Graphic& graphic) {
    // A graphic with an alpha of 0.1 or less counts as unseen. For the others it is enough that
    // some part overlaps the screen.
    const std::optional<Rect> area = graphic.GetColor().a > 0.1f ? AreaOnScreen(&graphic.Object()) : std::nullopt;
    return area && area->Overlaps({0, 0, float(engine::Screen::Width()), float(engine::Screen::Height())});
}

// What each object shows.
std::map<const void*, std::string> Look() {
    // The keys are addresses that only tell objects apart between two snapshots. They are never
    // followed, so an object may be gone by the next round.
    std::map<const void*, std::string> sights;
    const engine::World& world = engine::World::Get();
    for (const Ref<engine::Text>& text : world.FindAll<engine::Text>())
        if (text->GetText().size() > 2 && IsOnScreen(*text))
            sights[text.Get()] = "text " + WithoutNumbers(text->GetText());
    for (const Ref<engine::Image>& image : world.FindAll<engine::Image>())
        if (image->GetSprite() && IsOnScreen(*image)) sights[image.Get()] = "picture " + image->GetSprite()->Name();
    // These are asked only for a sprite, not for a place on the screen.
    for (const Ref<engine::SpriteRenderer>& thing : world.FindAll<engine::SpriteRenderer>())
        if (thing->Sprite()) sights[thing.Get()] = "picture " + thing->Sprite()->Name();
    // Windows and rooms are read from the game's controllers, so before the game has started the
    // snapshot ends here.
    if (!HasGameStarted()) return sights;
    for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows())
        sights[window.Get()] = "window " + window->nameId;
    // A room has no single object to stand for it, so the address of `seen` is its key. A change
    // of room, mode or position changes the text and counts as a new sight.
    if (HOEnter().IsLevelRunning())
        sights[&seen] = "room " + HOEnter().CurrentEnterSO()->assetBundleName + " " +
                        std::string(*engine::detail::NamesOf<HOModeType>().NameOf(int(HOEnter().CurrentMode))) + " " +
                        std::to_string(HOEnter().LastPositionConfigIndex());
    return sights;
}

// Runs without end. The first round compares with an empty map and so counts everything in view
// once. Later an object counts again when its sight changes, or when it was absent from the
// snapshot before.
Routine Watch() {
    for (std::map<const void*, std::string> before;; co_await UnscaledSeconds(0.5f)) {
        std::map<const void*, std::string> now = Look();
        for (const auto& [object, sight] : now)
            if (const auto old = before.find(object); old == before.end() || old->second != sight) ++seen[sight];
        before = std::move(now);
    }
}

void Tell() {
    for (const auto& [sight, count] : seen) std::printf("sight %d %s\n", count, sight.c_str());
    // A bought skin counts as a prize if it can't be purchased or names a source, otherwise as a
    // look.
    int looks = 0, prizes = 0, helpers = 0;
    for (const auto& [name, building] : Game()->Locations()->GetBuildings())
        for (const auto& [look, skin] : building->skinOptions)
            (skin->notPurchasable || !skin->source.empty() ? prizes : looks) += skin->purchased;
    using enum BoosterType;
    for (const BoosterType type : {FlashLight, Radar, Magnet, Clock, Stamp, MaxCombo})
        helpers += Save()->SavesData()->GetBoosterCount(type);
    // Only SaveAll lies between the two readings, so the printing and the packing below don't add
    // to its time.
    const auto began = std::chrono::steady_clock::now();
    Save()->SaveAll();
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - began;
    // ru_maxrss is the peak of the process up to now, not what it uses at present.
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    std::printf("garden save %zu ms %.1f KB %ld coins %d energy %d helpers %d looks %d prizes %d\n",
                engine::ToMessagePack(*Save()->SavesData()).size(), took.count(), usage.ru_maxrss,
                Save()->Progress()->Coins(), LivesController::Instance()->GetLivesAmount(), helpers, looks, prizes);
    std::fflush(stdout);
}

} // namespace

void AddSightsSteps() {
    // Any word but "told" starts a watcher. One start is enough for a run, as a second watcher
    // would add to the same counts.
    engine::Journey::AddStep("sights", [](const std::string& what) {
        if (what == "told")
            Tell();
        else
            engine::World::Get().routines.Start(nullptr, Watch());
    });
}
