/*
 * Times the opening of the journal, a jump far ahead in the story, and each frame of the story's
 * scenes. Every benchmark gives its garden 300 frames to settle before it measures. SceneFrames
 * walks through the quests, starts each suitable one and plays its scene to the end by pressing
 * the dialogue's button itself.
 */
#include "core/game/game_controller.h"
#include "story/dialogues/character_dialog.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "story/story_steps.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

namespace {

// The call and its first frame; the first time too, in which the window is made.
void JournalOpens(benchmark::State& state) {
    Garden garden(Garden::Asleep);
    for (int i = 0; i < 300; ++i) garden.Frame();
    Painter::onlyForPictures = true;
    GoToQuest("spring_2_stall");
    for (auto _ : state) {
        // Lets the closing from the last pass run out, so that it does not fall into this opening.
        for (int i = 0; i < 120; ++i) garden.Frame();
        const double ms = Garden::Milliseconds([&] {
            Windows()->HUDManager->OpenJournal();
            garden.Frame();
        });
        state.SetIterationTime(ms / 1000);
        state.counters.try_emplace("first_ms", ms);
        Windows()->GetWindow(UIConstants::DIALOG_JOURNAL)->Close();
    }
    state.counters["limit_ms"] = 5;
}
BENCHMARK(JournalOpens)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

void StoryFastForwarded(benchmark::State& state) {
    Garden garden(Garden::Asleep);
    for (int i = 0; i < 300; ++i) garden.Frame();
    // Only the call is timed, with no frame after it. A second pass would start where the first
    // one ended, hence the single iteration.
    for (auto _ : state) Game()->GoToProgress("music_3_thursday", false);
    state.counters["limit_ms"] = 1000;
}
BENCHMARK(StoryFastForwarded)->Iterations(1)->Unit(benchmark::kMillisecond);

// Every scene that asks nothing of the player. The driver's painting is left out: here it is done on the processor.
void SceneFrames(benchmark::State& state) {
    Garden garden(Garden::Asleep);
    for (int i = 0; i < 300; ++i) garden.Frame();
    Painter::onlyForPictures = true;
    double worst = 0, all = 0, frames = 0, late = 0;
    for (auto _ : state)
        for (const auto& [id, quest] : QuestSystem::Instance()->allQuests) {
            // Left out are quests that start by themselves, that open a new customization, or
            // whose last follower is "NEXTDAY".
            if (quest->autostart || quest->isOpenNewCustomize || quest->questsOnFinish.back() == "NEXTDAY") continue;
            GoToQuest(id);
            // The jump to the quest has its own work; these frames keep it out of the scene's
            // times.
            for (int i = 0; i < 200; ++i) garden.Frame();
            quest->Start(false, true, false, false, Quest::QuestType::JOURNAL_DEFAULT);
            const auto dialogue = Windows()->GetWindow<CharacterDialog>(UIConstants::DIALOG_CHARACTER_DIALOGUE);
            while (ActionManager::IsPlaying()) {
                const double ms = Garden::Milliseconds([&] {
                    // Pressed as soon as the text stands complete, so the scene goes on without a
                    // player. The press is part of the frame's time.
                    if (!dialogue->IsWriting()) dialogue->OnAcceptedButtonClick();
                    garden.Frame();
                });
                if (ms > worst) {
                    worst = ms;
                    // Each new worst frame replaces the label, so the last one written names the
                    // quest with the worst of all.
                    state.SetLabel("worst in " + id);
                }
                all += ms;
                ++frames;
                late += ms > 8;
            }
        }
    // The mean is over the frames of every scene together: 3000 ms in 1500 frames give 2 ms, so
    // long scenes weigh more than short ones.
    state.counters.insert(
        {{"worst_ms", worst}, {"mean_ms", all / frames}, {"frames", frames}, {"late", late}, {"limit_ms", 8}});
}
BENCHMARK(SceneFrames)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
