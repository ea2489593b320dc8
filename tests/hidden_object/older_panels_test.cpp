// What the older game's HUD reckons with: clock, bar of bonuses, misses.
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/animation/animation.h"
#include "engine/draw/camera.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/hud/click_react.h"
#include "hidden_object/classic/hud/main_screen.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/text_handler.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/classic/second_camera/ar_level.h"
#include "support/game_test.h"

namespace {

struct OlderPanels : GameTest {
    // Boosters are counted in static data, so it is forgotten at both ends of a test.
    OlderPanels() {
        DataHanler::Forget();
        ClassicTime::Begin();
        engine::StartAnimation(world);
    }
    ~OlderPanels() override { DataHanler::Forget(); }
    // Ten frames a second.
    void Wait(float seconds) { Frame(int(std::lround(seconds * 10))); }

    static constexpr const char* ClockLayout =
        R"(<TimerPanel with="Animator" _label="time" _infinityImage="endless" _addTimeLabel="added" _timerAnimator="TimerPanel">
            <Text name="time"/><Image name="endless"/><Text name="added"/></TimerPanel>)";
    static constexpr const char* BarLayout =
        R"(<SpeedBonusBar with="Animator" _speedBonusBarImage="fill" _animator="SpeedBonusBar" _boosterAnimator="SpeedBonusBar">
            <Image name="fill" kind="filled"/></SpeedBonusBar>)";
    static std::string TextOf(const TimerPanel& clock) {
        return clock.Object().Find("time")->Get<engine::Text>()->GetText();
    }
};

TEST_F(OlderPanels, TheClockTellsWhatIsLeftAndTakesMore) {
    const auto clock = Read<TimerPanel>(ClockLayout);
    int ends = 0;
    std::string shown;
    clock->Init(TimerType::countdown, 12, Action<>([&] {
                    ++ends;
                    shown = TextOf(*clock);
                }));
    EXPECT_EQ(TextOf(*clock), "00:12");
    // The 15 does not become the time left: after 5 seconds 7 of the 12 remain.
    clock->StartTimer(true, 15);
    Wait(5);
    EXPECT_EQ(clock->GetRemainTime(), 7);
    {
        // Time stands still as long as this object lives, here to the end of the block.
        const Hold window = ClassicTime::Stop();
        Wait(20);
        EXPECT_EQ(clock->GetRemainTime(), 7); // behind a window it stands still
    }
    clock->AddTime(45);
    // 7 and 45 make 52. The 0.2 seconds since then don't show yet, so the label rounds up.
    Wait(0.2f);
    EXPECT_EQ(TextOf(*clock), "00:52");
    clock->AddTime(-60); // more than there is
    Wait(0.3f);
    EXPECT_EQ(ends, 1);
    // The sum of 12 and the 45 added; the 60 taken away is not counted.
    EXPECT_EQ(clock->AllTime(), 57);
    clock->AddTime(3); // bought back
    // The 3 seconds set an ended clock going again, and its end is told a second time.
    Wait(2);
    EXPECT_EQ(ends, 1);
    Wait(2);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(shown, "00:00");
}

TEST_F(OlderPanels, EachFindRaisesTheBarAndTimeDrainsIt) {
    const auto bar = Read<SpeedBonusBar>(BarLayout);
    // Read from the back for a bar that drains: bonus 4 lasts 2 seconds, 3 lasts 3 and 2 lasts 4.
    // Hence bonus 3 after 2.5 seconds, 2 after 5.5 and an empty bar after 9.5. Four values make
    // three steps to fill, each a third.
    bar->Init({5, 4, 3, 2});
    Wait(0.3f);
    EXPECT_EQ(bar->GetCurrentBonus(), 1);
    bar->AddBonus(true);
    EXPECT_FLOAT_EQ(bar->FillAmount(), 1 / 3.f);
    EXPECT_EQ(bar->GetCurrentBonus(), 2);
    for (int i = 0; i < 3; ++i) bar->AddBonus(true);
    EXPECT_EQ(bar->GetCurrentBonus(), 4); // no more than there is
    Wait(2.5f);
    EXPECT_EQ(bar->GetCurrentBonus(), 3);
    Wait(3);
    EXPECT_EQ(bar->GetCurrentBonus(), 2);
    Wait(4);
    EXPECT_EQ(bar->FillAmount(), 0);
    for (int i = 0; i < 4; ++i) bar->AddBonus(false);
    // Takes the bar down at once; 0.4 seconds of draining would not even use up the 2 of the top
    // step.
    bar->Penalty();
    Wait(0.4f);
    EXPECT_EQ(bar->GetCurrentBonus(), 1);
}

// The usual camera draws over what the second one sees.
TEST_F(OlderPanels, TheSecondCamerasHudComesUpAsAWhole) {
    // The layout below builds on one from this store, which also supplies the parts it only refers
    // to, such as bar and clock.
    engine::AssetStore::Open("oldergame");
    const Ref<SceneObject> hud = engine::Layout::Read(R"(<layout><ClassicHud like="oldergame/Hud">
        <HiddenObjectComponentsAR name="second" _mainCamera="eye" _arCameraObject="far" _arLightObject="light" _tooltip="word" speedBonusBar="bar"
            clickReact="misses" timerPanel="clock" menuButton="menu" itemsCounterPanel="finds" taskPanel="words">
            <Camera name="eye"/><Object name="far" active="false"/><Object name="light" active="false"/><Object name="word" active="false"/>
        </HiddenObjectComponentsAR></ClassicHud></layout>)",
                                                      "test")
                                     ->Make();
    const auto parts = hud->GetInChildren<HiddenObjectComponentsAR>(true);
    parts->Init(HOModeType::words);
    const auto eye = parts->GetInChildren<engine::Camera>(true);
    // Clearing would wipe what the other camera has drawn.
    EXPECT_TRUE(eye->clear == engine::CameraClear::Nothing && eye->depth == 5);
    parts->ShowComponents();
    // far, light and word are inactive in the layout, so they can only be active here if the
    // component switched them on.
    for (const char* part : {"far", "light", "word", "bar", "misses", "clock", "menu", "finds", "words"})
        EXPECT_TRUE(hud->FindBelow(part)->IsActiveSelf()) << part;
}

TEST_F(OlderPanels, AFullBarIsPaidForOnce) {
    const auto bar = Read<SpeedBonusBar>(BarLayout);
    bar->level = MakeShared<ClassicLevel>(1, 1);
    // Has to be set before Init, which spends the one booster a new player has and starts at 3,
    // the highest bonus that three values allow.
    bar->level->gameData.initialInfo.SpeedBonusBooster = true;
    EXPECT_EQ(GameValues::GetHOBooster(HOBoosterType::fullSpeedBonusBar), 1);
    bar->Init({1, 4, 4});
    EXPECT_EQ(bar->GetCurrentBonus(), 3);
    EXPECT_EQ(GameValues::GetHOBooster(HOBoosterType::fullSpeedBonusBar), 0);
}

struct MissCase {
    const char* tiers;
    std::vector<float> pauses; // before each miss; below 0: a find comes first
    float cost;
};

TEST_F(OlderPanels, WildTapsCostTime) {
    // In the first case the misses after 0.3 and 0.2 seconds come quickly enough and cost 5 each;
    // the last one comes too late. In the second, twelve misses a second apart, with a find before
    // the ninth, cost 12 in all, so not every miss is charged.
    const MissCase cases[] = {
        {R"(<fastClickPenaltyData><tier clickNumber="2" timeBetweenClick="0.5" penaltyTime="5"/></fastClickPenaltyData>)",
         {2, 0.3f, 0.2f, 1},
         10},
        {R"(<invalidClickPenaltyData><tier clickNumber="1" timeBetweenClick="10" penaltyTime="3"/>
            <tier clickNumber="3" timeBetweenClick="10" penaltyTime="6"/></invalidClickPenaltyData>)",
         {1, 1, 1, 1, 1, 1, 1, 1, -1, 1, 1, 1},
         12},
    };
    for (const MissCase& c : cases) {
        const auto clock = Read<TimerPanel>(ClockLayout);
        // Long enough to outlast all pauses and penalties of a case.
        clock->Init(TimerType::countdown, 300, {});
        clock->StartTimer(false, 0);
        const auto misses = Read<ClickReact>(
            std::string(
                R"(<ClickReact with="RectTransform" _invalidPlacePrefab="builtin/Prefabs/MissClickItem" _timePenaltyPrefab="builtin/Prefabs/TimeMissClickItem">)") +
            c.tiers + "</ClickReact>");
        misses->InvalidPlaceReact({}); // nothing before it begins
        misses->Init(1, clock, {});
        for (const float pause : c.pauses) {
            if (pause < 0) misses->CollectItemReact();
            Wait(std::abs(pause));
            misses->InvalidPlaceReact({});
        }
        EXPECT_EQ(misses->AllPenaltyTime(), c.cost) << c.tiers;
    }
}

TEST_F(OlderPanels, LargeCountsAreShort) {
    const std::pair<int, const char*> counts[] = {
        {99999, "99,999"}, {100000, "100 K"}, {999999, "999 K"}, {1250000, "1 M"}};
    // Thousands and millions are cut, not rounded: 999999 stays at 999 K and 1250000 at 1 M.
    for (const auto& [count, text] : counts) EXPECT_EQ(MainScreenHOView::FormatString(count), text);
}

TEST_F(OlderPanels, ATextIsWrittenLetterByLetter) {
    const auto label = Read<engine::Text>("<Text/>");
    TextHandler writer;
    writer.ShowText(label, "Für [Orvina]");
    Frame();
    // ü takes two bytes in UTF-8, so the writer has to go by letters, or the tag would split one.
    EXPECT_TRUE(label->GetText().starts_with("Fü<alpha=#CC>r ")) << label->GetText();
    Frame(20);
    EXPECT_FALSE(writer.IsPrinting());
    // The brackets are markup and turn into a colour; the fading tag is gone at the end.
    EXPECT_EQ(label->GetText(), "Für <color=#1b7b38bb>Orvina</color>");
}

} // namespace
