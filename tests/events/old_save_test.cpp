// A save from before events knew where they stand. The sunflower is in her second run, with the goodbye of the first
// one still marked; Pim's prize waits since January; and the game was closed while the toy clinic said goodbye.
#include "core/game/game_events_queue.h"
#include "data/time/date_time_utils.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "events/sunflower/line_event.h"
#include "story/scenarios/action_manager.h"
#include "support/started_game.h"

#include <filesystem>
#include <set>

namespace {

struct OldSave : GameStart {
    OldSave() {
        Clock::SetCalendar(1'770'019'400); // a Monday
        std::filesystem::copy_file(SOURCE_DIR "/tests/players/outings.save", folder + "/datamp.json");
        Start();
        if (!ComesInto("GardenScene")) throw std::runtime_error("the game doesn't start");
    }
    template <class T = SpecialEventItem> static T& Event(std::string_view id) {
        return *Game()->SpecialEvents()->template GetSpecialItemById<T>(id);
    }
    // The player sees whatever comes, skips or closes it. Answers their names.
    std::set<std::string> CloseAllThatComes() {
        std::set<std::string> seen;
        for (int i = 0; i < 600; ++i, Frame())
            for (const Ref<BaseDialog>& window : std::vector(Windows()->GetActiveWindows()))
                if (window && window->nameId != "GameUI" && window->IsOpened()) {
                    seen.insert(window->nameId);
                    if (ActionManager::IsPlaying()) ActionManager::Instance()->SkipDialogActions();
                    window->Close();
                }
        return seen;
    }
};

} // namespace

TEST_F(OldSave, IsReadRightly) {
    const LineEventItem& sunflower = Event<LineEventItem>("RevuzuZavidaviv");
    const BuddyEventItem& pim = Event<BuddyEventItem>("BuddyEvent");
    EXPECT_TRUE(sunflower.Started());
    EXPECT_EQ(sunflower.CurrentLevel, 5);
    EXPECT_EQ(pim.Phase(), EventPhase::Settles);
    EXPECT_EQ(Event("ToyShop").Phase(), EventPhase::Leaves);
    const int coins = Save()->Progress()->Coins();
    CloseAllThatComes();
    EXPECT_GE(Save()->Progress()->Coins(), coins + 100);
    EXPECT_TRUE(pim.RewardCollected);
    Game()->GardenSceneGameEventsQueue()->invitations.OnReturn(); // each return belongs to one matter
    Game()->SpecialEvents()->Start();
    EXPECT_TRUE(CloseAllThatComes().contains("CutSceneDialog")) << "the clinic's goodbye";
    EXPECT_EQ(Event("ToyShop").Phase(), EventPhase::Away);

    Clock::Advance(5 * 86400);
    Game()->Reset();
    EXPECT_FALSE(Event("RevuzuZavidaviv").Started()) << "the first run's goodbye isn't hers";
    EXPECT_EQ(Event<LineEventItem>("RevuzuZavidaviv").CurrentLevel, 0);
}
