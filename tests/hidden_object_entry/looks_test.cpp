// How the windows round a level dress for events and hard levels, and what events lay beside them.
#include "core/game_constants.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "events/special_events/special_events_controller.h"
#include "events/special_events/windows/progress_count_dialogs.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/looks/reskin_elements.h"
#include "hidden_object_entry/regular_player.h"
#include "ui/hud/hud_manager.h"
#include "ui/text/text_styles.h"
#include "ui/windows/skin_switch.h"

namespace {

// The two flags can be changed while the event is registered, so a test can end it, or leave it
// owing something, without waiting for time to pass.
struct RunningEvent : SpecialEventItem {
    RunningEvent() { alwaysRuns = true; }
    bool runs = true, owes = false;
    bool StillCounts() const override { return runs; }
    bool OwesPlayer() const override { return owes; }
};

struct Looks : RegularPlayer {
    Shared<RunningEvent> Run(std::string_view id) {
        const auto event = MakeShared<RunningEvent>();
        event->id = id;
        event->SetStarted(true);
        // An event already registered under the same id is removed first, so that a search by id
        // can only meet this one.
        std::erase_if(game->SpecialEvents()->events, [&](const auto& shipped) { return shipped->id == id; });
        game->SpecialEvents()->events.push_back(event);
        return event;
    }
    // What is seen of a window's parts, and whether a text of it has the usual outline. (Tests have no pictures.)
    std::string Look(const std::string& window, std::initializer_list<std::string_view> parts, const std::string& text,
                     int usualOutline) {
        // Shown parts are listed in the order asked for, each followed by a space, and hidden ones
        // are left out, as in "crown rush streamerL other".
        std::string look;
        for (const std::string_view part : parts)
            if (IsShown(window + "/" + std::string(part))) look += std::string(part) + " ";
        const Color outline = world.Find(window + "/" + text)->Get<engine::Text>()->Style().outlineColor;
        return look + (outline == Color::Hex(usualOutline) ? "usual" : "other");
    }
};

} // namespace

TEST_F(Looks, ThePlayButtonShowsWhatRuns) {
    const auto look = [this] {
        // The skin does not follow the events by itself here, so it is refreshed before each look.
        Windows()->HUDManager->UpdateSkin();
        return Look("GameUI", {"royalRushAdditionalView", "toyShopAdditionalView"}, "playText", 0x2f7a2b);
    };
    EXPECT_EQ(look(), "usual");
    const auto toys = Run(GameConstants::ID_EVENT_TOY_SHOP);
    EXPECT_EQ(look(), "toyShopAdditionalView usual");
    const auto rush = Run(GameConstants::ID_EVENT_ROYAL_RUSH);
    // With both events running, the toy shop keeps its view while the royal rush already changes
    // the outline of the text.
    EXPECT_EQ(look(), "toyShopAdditionalView other") << "the rabbit sits alone on the other's button";
    toys->SetStarted(true);
    toys->runs = false;
    toys->owes = true;
    EXPECT_EQ(look(), "royalRushAdditionalView other") << "it only hands out its thanks";
    // An event that only owes something is still available, so the button must go by whether it
    // still counts.
    EXPECT_TRUE(toys->IsAvailable());
    rush->runs = false;
    EXPECT_EQ(look(), "usual");
}

TEST_F(Looks, TheEntryWindowChangesAndChangesBack) {
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_ENTER);
    const auto look = [&] {
        // The window is closed and opened again before each look, so that it dresses for the state
        // of that moment.
        window->CloseImmediately();
        window->Open();
        return Look("EnterDialog", {"gloves", "weightL", "hard", "crown", "rush", "streamerL"}, "headerText", 0x8d2f2a);
    };
    EXPECT_EQ(look(), "usual");
    game->HODifficultyController()->looksHard = true;
    EXPECT_EQ(look(), "gloves weightL hard other");
    const auto rush = Run(GameConstants::ID_EVENT_ROYAL_RUSH);
    // The level still looks hard, but the event takes over the whole dress: gloves, weight and
    // hard sign are gone.
    EXPECT_EQ(look(), "crown rush streamerL other");
    rush->runs = game->HODifficultyController()->looksHard = false;
    EXPECT_EQ(look(), "usual");
}

TEST_F(Looks, ABackdropIsThatOfTheCrownOrOfAHardLevel) {
    // Both skins write to the same image, so their order decides. The royal rush has priority 1
    // and wins over the hard level, which is still on when "star" is expected.
    const auto spot = Read<SkinSwitchUpdater>(
        R"(<Image with="SkinSwitchUpdater BgDialogSwitchSkin BgDialogRoyalRushSwitchSkin" name="back"
        BgDialogSwitchSkin.bgSkinImage="back" BgDialogSwitchSkin.defaultBgSprite="base_ui/coin" BgDialogSwitchSkin.hardModeBgSprite="base_ui/key"
        BgDialogRoyalRushSwitchSkin.priority="1" BgDialogRoyalRushSwitchSkin.bgSkinImage="back" BgDialogRoyalRushSwitchSkin.rrBgSkinSprite="base_ui/star"/>)");
    const auto look = [&] {
        spot->UpdateSkinParts();
        return spot->Get<engine::Image>()->GetSprite()->Name();
    };
    EXPECT_EQ(look(), "coin");
    game->HODifficultyController()->looksHard = true;
    EXPECT_EQ(look(), "key");
    const auto rush = Run(GameConstants::ID_EVENT_ROYAL_RUSH);
    EXPECT_EQ(look(), "star");
    rush->runs = game->HODifficultyController()->looksHard = false;
    EXPECT_EQ(look(), "coin");
}

namespace {

// Writes down where it is put.
struct Card : BaseDialog, IProgressCountDialog {
    int Priority() const override { return priority; }
    bool CanShowPreview() const override { return true; }
    // Cards of the "Progress" type are laid only if this is true, while those of "Preview" ask the
    // method above.
    bool CanShowProgress() const override { return brought; }
    void SetTargetPos(Vector3 position) override { place = position.x; }
    void SetScale(float value) override { scale = value; }
    int priority = 0;
    // No point lies at -1 and no card is laid at scale 0, so these values in a result show a card
    // that was left alone.
    float place = -1, scale = 0;
    bool brought = false;
};

struct Cards : GameTest {
    // The places of so many cards, made in the opposite order, and how large they are.
    std::string Lay(int count, const char* type, const std::function<void(Card&)>& change = {}) {
        // The four points lie at x = 1 to 4, so the place of a card tells which point it was
        // given.
        const auto manager = Read<UIEventProgressCountManager>(
            "<UIEventProgressCountManager type='" + std::string(type) +
            "' rootPointsForTwo='a;b' rootPointsForThree='a;b;c' rootPointsForFour='a;b;c;d'>"
            "<Object name='a' position='1,0'/><Object name='b' position='2,0'/><Object name='c' position='3,0'/>"
            "<Object name='d' position='4,0'/></UIEventProgressCountManager>");
        std::vector<Ref<BaseDialog>> cards;
        for (int i = 0; i < count; ++i) {
            const Ref<Card> card = SceneObject::Create("card")->Add<Card>();
            // The first card made gets the highest number and is laid last, which is why three
            // cards read "3 2 1".
            card->priority = count - i;
            // Runs after the priority is set, so that a change can pick out a card by it.
            if (change) change(*card);
            cards.push_back(card);
        }
        manager->OnOpen(cards);
        std::string places;
        for (const Ref<BaseDialog>& card : cards) places += engine::Format("{0} ", card.As<Card>()->place);
        // Only the scale of the last card made is written, the one with priority 1.
        return places + engine::Format("x{0}", cards.back().As<Card>()->scale);
    }
};

} // namespace

TEST_F(Cards, LieOnThePointsForSoMany) {
    EXPECT_EQ(Lay(1, "Preview"), "1 x1");
    EXPECT_EQ(Lay(3, "Preview"), "3 2 1 x1");
    // Five cards share four points: the one with priority 5 gets none, and the others shrink to
    // 0.75.
    EXPECT_EQ(Lay(5, "Preview"), "-1 4 3 2 1 x0.75") << "the last one finds no place";
    EXPECT_EQ(Lay(2, "Progress"), "-1 -1 x0") << "no level brought them anything";
    // The card with priority 2 takes the first point, since a card that is not shown uses up no
    // place. The x0 belongs to that other card.
    EXPECT_EQ(Lay(2, "Progress", [](Card& card) { card.brought = card.priority == 2; }), "1 -1 x0");
}

// A text that was dressed twice is as before when it is undressed.
TEST_F(Cards, ATextGetsItsFormerStyleBack) {
    const auto style = [](Color color) {
        auto its = MakeShared<TextStyleColor>();
        its->color = color;
        return its;
    };
    const auto plain = style({1, 0, 0, 1}), first = style({0, 1, 0, 1}), second = style({0, 0, 1, 1});
    const auto element =
        Read<UIReskinElement>("<UIReskinElement isTextStyle='true' textStyleComponents='text'><Text name='text' "
                              "active='false' with='LocalizedTextStyleComponent'/></UIReskinElement>");
    // The text is inactive, so the search has to include inactive children.
    const auto text = element->GetInChildren<LocalizedTextStyleComponent>(true);
    // Set before the element becomes active, as this is the style that has to come back.
    text->textStyle = plain;
    element->UpdateActiveState(true);
    element->UpdateViewContent(nullptr, "", "", first);
    // Dressing a second time without undressing is the risky step: if the former style were stored
    // anew here, the first one would come back instead of the plain one.
    element->UpdateViewContent(nullptr, "", "", second);
    EXPECT_EQ(text->textStyle, second);
    element->UpdateActiveState(false);
    EXPECT_EQ(text->textStyle, plain);
    // The style on the component is not enough; the colour of the text itself has to return as
    // well.
    EXPECT_EQ(text->Get<engine::Text>()->GetColor(), plain->color);
}
