/*
 * Drives small pieces of the interface, from hints and event windows to fades, screen locks,
 * timers and text styles. The tests build a component from markup or take a window from the main
 * controller, act on it, let time pass with Frame() and then look at its state. Their fixture
 * opens a 1280 by 720 screen before it creates the controller and puts a canvas on the
 * controller's object.
 */
#include "core/settings/game_settings.h"
#include "data/time/date_time_utils.h"
#include "engine/animation/animation.h"
#include "engine/draw/screen.h"
#include "engine/ui/canvas.h"
#include "support/game_test.h"
#include "ui/layout/resizers.h"
#include "ui/loading/fade_manager.h"
#include "ui/popups/small_dialogs.h"
#include "ui/text/text_styles.h"
#include "ui/widgets/buttons.h"
#include "ui/widgets/switches.h"
#include "ui/widgets/ui_timer.h"
#include "ui/windows/dialog_config.h"
#include "ui/windows/dialog_references.h"
#include "ui/windows/lock_window.h"
#include "ui/windows/special_event_dialogs.h"
#include "ui/windows/ui_base_window.h"
#include "ui/windows/ui_main_controller.h"

namespace {

struct SmallWindowsTest : GameTest {
    SmallWindowsTest() {
        engine::Screen::Open(engine::Screen::Kind::None, 1280, 720);
        ui = UIMainController::CreateInstance(true);
        ui->Object().Add<engine::Canvas>();
    }
    Ref<UIMainController> ui;
};

// Is an event part and an action handler at once, so it can lie among an event's parts and count
// how often a window hands the play action on.
struct PlayPart : EventPart, IPopupActionHanlder {
    int played = 0;
    void OnPopupAction() override { ++played; }
};

} // namespace

TEST_F(SmallWindowsTest, HintsAndWaitsEndByThemselves) {
    const auto hint = ui->GetWindow<HintDialog>("HintDialog");
    hint->OpenPopup({}, "one", 1);
    EXPECT_EQ(ui->GetActiveWindowsCount(), 0) << "what a tap opens needn't wait for it";
    Frame(8);
    // The first hint is 8 frames old here and would end before it reached 16. If its countdown
    // still ran, it would close the second hint too early; that one must outlast 8 frames of its
    // own and be gone by 16.
    hint->OpenPopup({}, "two", 1);
    Frame(8);
    EXPECT_TRUE(hint->IsOpened()) << "a new hint has its own time";
    Frame(8);
    EXPECT_FALSE(hint->IsOpened());

    const auto wait = ui->GetWindow<WaitForConnectionDialog>("WaitForConnectionDialog");
    wait->Open({}, {2});
    wait->TryCloseWindowByEscapeButton();
    Frame(15);
    EXPECT_TRUE(wait->IsOpened());
    Frame(40);
    EXPECT_FALSE(wait->IsOpened());
}

TEST_F(SmallWindowsTest, AnInformationButtonExplainsItsThing) {
    engine::Files::Write(folder + "/base_ui/information/pond.json",
                         R"({"class": "UIInformationData", "titleID": "Reward.Coins", "textID": "Reward.Keys"})");
    engine::AssetStore::SetFolders({folder, SOURCE_DIR "/content", engine::ContentFolders().back()});
    engine::AssetStore::Open("base_ui");
    const auto button = Read<UIInformationButton>(R"(<UIInformationButton/>)");
    button->Click();
    EXPECT_FALSE(ui->HasWindow("InformationDialog")) << "it has nothing to tell";
    Read<UIInformationButton>(R"(<UIInformationButton contentID="pond"/>)")->Click();
    const auto window = ui->GetWindow("InformationDialog");
    EXPECT_TRUE(window->IsOpened());
    std::set<std::string> texts;
    for (const auto& text : window->Object().GetAllInChildren<engine::Text>()) texts.insert(text->GetText());
    EXPECT_TRUE(texts.contains("Coins") && texts.contains("Keys"));
}

TEST_F(SmallWindowsTest, EventWindowsHandPlayToTheirEvent) {
    const auto event = MakeShared<SpecialEventItem>();
    const auto part = MakeShared<PlayPart>();
    // The plain part in front doesn't handle popup actions, so the window has to look past it to
    // reach the one that counts.
    event->parts = {MakeShared<EventPart>(), part};
    const auto window = ui->GetWindow<SpecialEventDialog>("SpecialEventDialog");
    window->Init(event);
    window->Open(); // it knows the event already
    window->OnPlayButtonClick();
    EXPECT_EQ(part->played, 1);
    EXPECT_FALSE(window->IsOpened());
    const auto older = ui->GetWindow<BaseDialogEventDialog>("BaseDialogEventDialog");
    older->Open({}, {Ref<SpecialEventItem>(event)});
    older->OnPlayButtonClick();
    EXPECT_EQ(part->played, 2);
}

TEST_F(SmallWindowsTest, OlderWindowsSwitchAmongTheirChildren) {
    const auto parent =
        Read<UIBaseWindow>(R"(<UIBaseWindow containerForChilds="all" currentState="Open"><Object name="all">
        <UIBaseWindow name="a" nameId="a" currentState="Open"/><UIPopupWindow name="b" nameId="b"/>
    </Object></UIBaseWindow>)");
    std::string story;
    // The two switches run in this order. Switching to the popup returns it without opening it, as
    // the next check on b shows.
    const auto a = parent->SwitchAndGetChildWindow("a"), b = parent->SwitchAndGetWindow("b");
    a->OnWindowClosed.Add([&] { story += "a closed "; });
    EXPECT_TRUE(b->IsWindowCompletelyClosed());
    EXPECT_EQ(a->SwitchAndGetWindow("b"), b) << "its parent decides";
    // An unknown id gives an empty result. The listener joined after the first two switches, so
    // its two entries come from the later ones, through a and to c.
    EXPECT_FALSE(parent->SwitchAndGetChildWindow("c"));
    EXPECT_EQ(std::exchange(story, {}), "a closed a closed ");
    const auto popup = b.As<UIPopupWindow>();
    popup->OpenPopup([&](PopupCallbackParameters p) { story += std::to_string(int(p.CallbackType)); });
    popup->ClosePopupAccepted();
    popup->ClosePopupDenied();
    EXPECT_EQ(story, "1") << "told once";
}

TEST_F(SmallWindowsTest, TheSeasonDressesWindowsAndReplacesThem) {
    const auto usual = engine::Layout::Read("<layout><HintDialog name='usual'/></layout>", "usual");
    const auto snowy = engine::Layout::Read("<layout><HintDialog name='snowy'/></layout>", "snowy");
    UIThematicWindowVariants window;
    window.asset = usual.get();
    window.variants["winter"] = snowy.get();
    const auto style = Read<UIThematicWindowStyle>(R"(<UIThematicWindowStyle>
        <skinObjects><look name="default" objects="leaves"/><look name="winter" objects="snow;lights"/></skinObjects>
        <Object name="leaves"/><Object name="snow"/><Object name="lights"/></UIThematicWindowStyle>)");
    const auto seen = [&] {
        std::string names;
        for (const SceneObject* part : style->Object().Children())
            if (part->IsActive()) names += part->Name() + " ";
        return names + window.GetSource()->Object().Name();
    };
    EXPECT_EQ(seen(), "leaves usual");
    const auto today = DateTimeUtils::UnixTimeToDateTime(DateTimeUtils::GetCurrentTimeLocal());
    const auto settings = ResourceManager::GetGameSettings();
    // Winter begins on today's local date and lasts 2 * 86400 = 172800 seconds, two days, so the
    // test holds on whatever day it runs, even if midnight passes meanwhile.
    settings->TematicGameSkins = {{"winter", today.Day(), today.Month(), 2 * 86400}};
    // The skins changed after the style had dressed, so it is switched off and on to choose again;
    // the window's source is simply asked anew by seen().
    style->Object().SetActive(false);
    style->Object().SetActive(true);
    EXPECT_EQ(seen(), "snow lights snowy");
}

TEST_F(SmallWindowsTest, AFadeCoversTheScreenAndGoes) {
    engine::StartAnimation(world);
    const auto fade =
        Read<FadeManager>(R"(<FadeManager fadeImage="veil"><Image name="veil" active="false"/></FadeManager>)");
    const auto veil = fade->Object().Child(0).Get<engine::Image>();
    fade->Fade(true, 0.5f, {1, 0, 0});
    EXPECT_EQ(veil->GetColor().a, 0);
    Frame(7);
    EXPECT_EQ(veil->GetColor(), Color(1, 0, 0));
    fade->Fade(false, 0.5f);
    // After 2 frames the fade is still under way and the image must stay; after 7 it has to be
    // inactive, not merely transparent.
    Frame(2);
    EXPECT_TRUE(veil->Object().IsActive());
    Frame(5);
    EXPECT_FALSE(veil->Object().IsActive()) << "it would keep fingers off";
}

TEST_F(SmallWindowsTest, TheScreenIsFreeWhenAllHaveLetGo) {
    const auto locks = Read<LockWindow>(R"(<LockWindow><Object name="lock"/></LockWindow>)");
    for (const char* key : {"a", "b", "c", "d", "e", "f"}) locks->SwitchLockScreen(true, key);
    const size_t count = locks->Object().ChildCount();
    // Locking twice with one key counts once: a single release of a is enough below. After five
    // releases f still holds the screen.
    locks->SwitchLockScreen(true, "a");
    for (const char* key : {"a", "b", "c", "d", "e"}) locks->SwitchLockScreen(false, key);
    EXPECT_TRUE(locks->GetLockScreenState());
    locks->SwitchLockScreen(false, "f");
    EXPECT_FALSE(locks->GetLockScreenState());
    // The same number as with six keys held, so the repeated a added no child and letting go
    // removed none.
    EXPECT_EQ(locks->Object().ChildCount(), count);
}

TEST_F(SmallWindowsTest, PanelsFollowTheShapeOfTheScreen) {
    const auto scaler = Read<UIDialogScaler>(
        R"(<UIDialogScaler scale4x3="1" scale3x2="2" scale16x10="3" scale16x9="4" scale18x9="5" scale20x9="6"/>)");
    // Width and height go with the scale expected: 2048 / 1536 = 1.33 takes the first, 1500 / 1000
    // = 1.5 the second. The step from the fourth to the fifth lies between 1768 / 1000 = 1.768 and
    // 1920 / 1080 = 1.778.
    const std::tuple<int, int, float> cases[] = {{2048, 1536, 1}, {1500, 1000, 2}, {1920, 1200, 3},
                                                 {1768, 1000, 4}, {1920, 1080, 5}, {2340, 1080, 6}};
    for (const auto& [width, height, scale] : cases) {
        engine::Screen::Resize(width, height);
        Frame();
        EXPECT_EQ(scaler->Object().LocalScale().x, scale) << width;
    }
}

TEST_F(SmallWindowsTest, TimersHideAtTheirEnd) {
    const auto timer = Read<UiTimer>(R"(<UiTimer startDelay="0.3"/>)");
    int left = 3;
    // The result tells the timer how much is left, and zero isn't the end yet: 3 goes to 2, 1 and
    // 0 within 10 frames, then one more call gives -1 and the timer hides its object.
    timer->StartTimer([&] { return --left; });
    Frame(10);
    EXPECT_EQ(left, 0);
    Frame(8);
    EXPECT_EQ(left, -1);
    EXPECT_FALSE(timer->Object().IsActive());
}

TEST_F(SmallWindowsTest, StylesChangeOnlyWhatTheyAreAbout) {
    const auto text = Read<engine::Text>(R"(<Text fontSize="20"/>)");
    // Italic is set beforehand as something that none of the styles below is about, so it must
    // survive them.
    engine::TextStyle style = text->Style();
    style.italic = true;
    text->SetStyle(style);
    TextStyleBold bold;
    bold.isBold = true;
    TextStyleFontSize large, small;
    large.fontSize = 40;
    small.fontSize = 10;
    TextStyleLocalized all;
    // An empty entry in the list is passed over: bold comes from the first style and size 40 from
    // the last.
    all.defaultTextStyles = {&bold, nullptr, &large};
    all.languageTextStyles = {{LanguageCode::DE, {&small}}, {LanguageCode::FR, {}}};
    all.ApplyStyle(*text);
    EXPECT_TRUE(text->Style().bold && text->Style().italic);
    EXPECT_EQ(text->Style().size, 40);
    Language::SwitchLanguage(LanguageCode::DE);
    all.ApplyStyle(*text);
    EXPECT_EQ(text->Style().size, 10);

    engine::ExpectedErrors errors;
    const auto component = text->Object().Add<TextStyleComponent>();
    // This call stays silent, while ApplyStyle() reports its missing style, so exactly one line
    // must have been collected.
    component->ApplyNotActiveStyle(); // it has none
    component->ApplyStyle();
    EXPECT_EQ(errors.Take(), "STYLE IS NULL ! " + text->Object().Name() + "\n");
}
