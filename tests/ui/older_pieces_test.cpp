// What older windows are made of, and components that few layouts have.
#include "analytics/outlets/apps_flyer_analytics.h"
#include "data/atlases/atlas_manager.h"
#include "data/components/animation_extras.h"
#include "data/components/video_subtitles.h"
#include "engine/animation/animation.h"
#include "engine/animation/clip_player.h"
#include "engine/draw/late_atlases.h"
#include "engine/draw/screen.h"
#include "engine/ui/control.h"
#include "support/game_test.h"
#include "ui/binding/binder.h"
#include "ui/presets/window_presets.h"
#include "ui/windows/ui_base_window.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// These pieces do without a started game. They get running animations, a screen of 1280 by 720
// that shows nothing, and a main controller with a canvas.
struct OlderPiecesTest : GameTest {
    OlderPiecesTest() {
        engine::StartAnimation(world);
        engine::Screen::Open(engine::Screen::Kind::None, 1280, 720);
        UIMainController::CreateInstance(true)->Object().Add<engine::Canvas>();
    }
};

// Two fields that differ only in permission: the test allows coins for binding and leaves secret
// out. Writing a field announces nothing; binders hear of it through RaisePropertyChanged().
struct Purse : Bindings::APropertyBindableBehaviour {
    static void Describe(ClassInfo<Purse>& c) {
        c.Base<Component>();
        FIELDS(c, coins, secret);
        METHODS(c, Pay);
    }
    void Pay(int count) { coins -= count; }
    int coins = 5, secret = 1;
};

struct CoinsText : Bindings::ABinder {
    static void Describe(ClassInfo<CoinsText>& c) { c.Base<ABinder>(); }
    void Bind(bool init) override {
        // The accessors are fetched on the first pass only; later passes just read through them.
        if (init) {
            coins = Getter<int>(false);
            set = Setter<int>(false);
        }
        // Getter() yields an empty function for a member that may not be read, and calling that
        // would throw, so shown then keeps its old value.
        if (coins) shown = coins();
    }
    std::function<int()> coins;
    std::function<void(int)> set;
    // Means never read: neither field of the purse starts at -1.
    int shown = -1;
};

} // namespace

TEST_F(OlderPiecesTest, ABinderFollowsAMemberThatMayBeRead) {
    // Registered before the layout is read, since its tags go by these names.
    Classes::Add<Purse>("Purse");
    Classes::Add<CoinsText>("CoinsText");
    Bindings::AllowBinding<Purse>({"coins"});
    const auto purse = Read<Purse>(R"(<Purse name="purse">
        <CoinsText name="text" target="purse" memberName="coins"/><CoinsText name="other" target="purse" memberName="secret"/></Purse>)");
    const auto text = purse->Object().Find("text")->Get<CoinsText>(),
               other = purse->Object().Find("other")->Get<CoinsText>();
    EXPECT_EQ(text->shown, -1) << "the purse isn't ready";
    // Until this call the binders leave their target alone, even one that is already in the
    // layout.
    purse->MakeBindReady();
    text->SafeBind(true);
    other->SafeBind(true);
    EXPECT_EQ(text->shown, 5);
    EXPECT_EQ(other->shown, -1) << "nobody may read that";
    // Writes 8 into the purse, but the label still shows 5. A notice about another member,
    // "lives", doesn't refresh it either; only one about "coins" does.
    text->set(8);
    purse->RaisePropertyChanged("lives");
    EXPECT_EQ(text->shown, 5);
    purse->RaisePropertyChanged("coins");
    EXPECT_EQ(text->shown, 8);
    purse->Destroy();
    // Gives the destruction a frame to finish, so that Rebind() meets a target that is really
    // gone.
    Frame();
    text->Rebind(); // quietly
}

TEST_F(OlderPiecesTest, APresetBringsItsPieceOnceAndWiresIt) {
    const auto piece = engine::Layout::Read(R"(<layout><Object name="frame">
        <Button name="close_button"/><Text name="title_text"/></Object></layout>)",
                                            "piece");
    UIPresets::PrefabBasedPresetSO preset;
    // A plain pointer, so piece has to outlive the preset and both loads.
    preset.contentPrefab = piece.get();
    const auto window = Read<UIBaseWindow>(R"(<UIBaseWindow currentState="Open">
        <WindowRootPresetComponent name="root" with="RectTransform"><titleText textKey="Button.Collect"/></WindowRootPresetComponent></UIBaseWindow>)");
    const auto root = window->Object().Find("root")->Get<UIPresets::PresetComponent>();
    root->LoadPreset(preset);
    // Loading the same preset again must not add a second frame, hence the single child below.
    root->LoadPreset(preset);
    ASSERT_EQ(root->Object().ChildCount(), 1u);
    // The key stands on the root component, not in the piece: loading carries it over to the
    // piece's title_text, which shows the translated text.
    EXPECT_EQ(root->Object().Find("frame/title_text")->Get<engine::Text>()->GetText(), "Collect");
    int closed = 0;
    window->OnWindowClosed.Add(Action<>([&] { ++closed; }));
    // The piece knows nothing of the window it was put into, so this click proves that loading
    // connected its close button.
    root->Object().Find("frame/close_button")->Get<engine::Button>()->Click();
    EXPECT_EQ(closed, 1);
}

TEST_F(OlderPiecesTest, ALateAtlasAnswersWhoeverStillAsks) {
    using namespace SpriteAtlasesManagment;
    const auto image = Read<engine::Image>("<Image/>"), gone = Read<engine::Image>("<Image/>");
    LateBindingView{AtlasName::Default, image, "oak"}.Bind(); // names none
    // A view that names no atlas has nothing to wait for and must not even create the manager.
    EXPECT_FALSE(AtlasManager::HasInstance());
    LateBindingView{AtlasName::YardBroken, image, "oak"}.Bind();
    LateBindingView{AtlasName::YardBroken, gone, "oak"}.Bind();
    // Destroyed while its request is still waiting, so the atlas has to pass over it when it
    // arrives.
    gone->Object().DestroyNow();
    // The loader returns no picture for the page. The sprite is found by its name in the
    // description, which is enough here.
    const auto atlas = engine::Atlas::Read(
        R"({"pages": ["page"], "sizes": [[4, 4]], "sprites": {"oak": {"page": 0, "rect": [0, 0, 4, 4], "size": [4, 4]}}})",
        "YardBroken", [](const std::string&) { return std::nullopt; });
    AtlasManager::Instance()->RegisterAtlas(AtlasName::YardBroken, atlas.get());
    Frame(2);
    ASSERT_TRUE(image->GetSprite());
    EXPECT_EQ(image->GetSprite()->Name(), "oak");
}

TEST_F(OlderPiecesTest, TheLogTellsOfAtlasesAndOfWhatTheDeviceSays) {
    std::string heard;
    const int listener =
        engine::Log::AddListener([&](const engine::LogLine& line) { heard += std::string(line.text) + "\n"; });
    engine::ExpectedErrors errors;
    const auto bundles = Read<AtlasBundleManager>("<AtlasBundleManager/>");
    int answers = 0;
    // Asks for an atlas by its tag as the engine would, and counts the answers. None may come,
    // neither for the two tags nor after the manager has gone.
    const auto ask = [&](const char* tag) {
        engine::OnAtlasWanted.Raise(tag, Action<Ref<engine::Atlas>>([&](const Ref<engine::Atlas>&) { ++answers; }));
    };
    ask("_SpeedEvent_Atlas");
    ask("Oak");
    bundles->Object().DestroyNow();
    // Nobody is listening any more, so this leaves neither a log line nor an error: both texts
    // below are compared in full and don't mention it.
    ask("Elm");
    Read<engine::Button>(
        R"xml(<Button with="AndroidNotificationAnalyticReceiver" onClick="MessageFromAndroid(opened)"/>)xml")
        ->Click();
    // The listener writes into a local string, so it has to be gone before the test returns.
    engine::Log::RemoveListener(listener);
    EXPECT_EQ(heard, "LoadSpriteAtlas ! speed_event\nMessage received opened\n");
    EXPECT_EQ(errors.Take(), "AtlasBundleManager tag Oaknot found!\n");
    EXPECT_EQ(answers, 0);
}

TEST_F(OlderPiecesTest, SubtitlesFollowTheirFilm) {
    const auto film = engine::AnimationClip::Read(R"(<clip length="9"/>)", "film");
    film->name = "film";
    SubtitlesSO lines;
    lines.subtitlesData = {{0.33, "one", 1}, {2, "two", 3}};
    const auto subtitles = Read<VideoSubtitles>(
        R"(<VideoSubtitles showSubtitles="true" subtitleLabel="label"><Text name="label"/></VideoSubtitles>)");
    // Plain pointers again: lines and film are owned by this test and stay alive while the player
    // uses them.
    subtitles->subtitles = &lines;
    const auto text = subtitles->Object().Find("label")->Get<engine::Text>();
    subtitles->Get<engine::ClipPlayer>()->Add("film", film.get());
    subtitles->Get<engine::ClipPlayer>()->Play("film");
    Frame(5);
    // Subtitles go by the stretch of time that has passed and not by an exact match, or a line at
    // 0.33 would be skipped between two frames.
    EXPECT_EQ(text->GetText(), "one") << "though no frame fell on its moment";
    Frame(12);
    // After 17 frames in all the first line is over. It may be cleared already or still be fading
    // out, and both are accepted; at 25 frames the second one is up.
    EXPECT_TRUE(text->GetText().empty() || text->GetColor().a < 1);
    Frame(8);
    EXPECT_EQ(text->GetText(), "two");
}

TEST_F(OlderPiecesTest, APopupShowsAndHidesItself) {
    const auto popup = Read<UIPopupWindow>(R"(<UIPopupWindow active="false"/>)");
    int told = 0;
    // No frame passes in this test: opening and closing take effect within the call, and the
    // callback runs once, on closing.
    popup->OpenPopup([&](PopupCallbackParameters) { ++told; });
    EXPECT_TRUE(popup->Object().IsActive());
    EXPECT_TRUE(popup->IsWindowCompletelyOpen());
    popup->ClosePopupAccepted();
    EXPECT_FALSE(popup->Object().IsActive());
    EXPECT_EQ(told, 1);
}
