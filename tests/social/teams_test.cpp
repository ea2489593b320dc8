#include "economy/currency/cross_currency_manager.h"
#include "engine/formats/records.h"
#include "engine/text/typed.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "persistence/teams/team_data.h"
#include "social/censor/censor.h"
#include "social/teams/lists/team_rows.h"
#include "social/teams/teams_controller.h"
#include "social/teams/wall/chat_tab.h"
#include "support/started_game.h"

namespace {

struct NoticeBoard : StartedGame {
    NoticeBoard() : StartedGame("settled") {
        const auto team = game->TeamsController()->currentTeam = MakeShared<Teams::MyTeamItem>();
        team->id = 7, team->MembersCount = 8;
    }
    int Coins() const { return game->CurrencyGetter()->GetCurrency(CrossCurrency::Coins); }
    static Teams::ChatMessageItem Request(int id, std::vector<std::string> helpers = {}) {
        const Teams::ChatRequestLivesData data{"Ada", "", int(helpers.size()), helpers};
        return {id, 42, Teams::ChatMessageTypes::REQUEST_LIVES_TYPE, engine::ToJson(data), 1};
    }
};

} // namespace

TEST_F(NoticeBoard, WhoeverHelpsIsPaidOnceForEachNote) {
    Teams::TeamsController& teams = *game->TeamsController();
    const int before = Coins(), thanks = teams.helpLivesReward->Products().front().Count();
    ASSERT_GT(thanks, 0);
    EXPECT_TRUE(teams.CanHelp(Request(1)));
    EXPECT_TRUE(teams.HelpWithLives(Request(1)));
    EXPECT_FALSE(teams.HelpWithLives(Request(1))) << "the server didn't hear of it";
    EXPECT_EQ(Coins(), before + thanks);
    EXPECT_TRUE(teams.HelpWithLives(Request(2)));
    EXPECT_EQ(Coins(), before + 2 * thanks);
    EXPECT_FALSE(teams.CanHelp(Request(3, {"1", "2", "3", "4", "5"}))) << "all five are there";
}

// A note in the wall is whatever somebody's game has sent.
TEST_F(NoticeBoard, ARequestThatCannotBeReadAsksForNothing) {
    for (const char* text : {"", "no JSON", "[]", "{}}", R"({"helps": 7})", R"({"n": {}, "helps": [[]]})"})
        EXPECT_NO_THROW(game->TeamsController()->CanHelp({1, 42, Teams::ChatMessageTypes::REQUEST_LIVES_TYPE, text, 1})) << text;
}

TEST_F(NoticeBoard, NamesAndNotesStandThereAsTyped) {
    const std::string texts[] = {"<size=900>big</size>", "<b>bold", "{0} {7} {", "%s %n", "[b]", "\u202Ereversed\u202C", "line\nline\n\n\n",
                                 "\xff\xfe", "👨‍👩‍👧‍👦 z\u0301\u0301\u0301\u0301\u0301", std::string(10'000, 'w')};
    Teams::TeamsController& teams = *game->TeamsController();
    const auto scroll = Read<engine::ScrollRect>(R"(<ScrollRect size="700,20000"><UIChatMessages name="notes" anchor="top" wide="0" height="0"/></ScrollRect>)");
    const Ref<Teams::UIChatMessages> wall = scroll->GetInChildren<Teams::UIChatMessages>();
    for (const std::string& text : texts) {
        teams.currentTeam->memberItems = {{.id = 42, .name = text}};
        wall->ShowThoseForMe({{1, 42, Teams::ChatMessageTypes::TEXT_MESSAGE_TYPE, text, 1},
                              {2, 42, Teams::ChatMessageTypes::REQUEST_LIVES_TYPE, engine::ToJson(Teams::ChatRequestLivesData{text, "", 0, {}}), 2}});
        std::vector<std::string> seen;
        for (const Ref<engine::Text>& one : wall->Object().GetAllInChildren<engine::Text>()) seen.push_back(one->GetText());
        EXPECT_TRUE(std::ranges::count(seen, engine::AsTyped(text))) << text.substr(0, 40);
    }
}

TEST_F(NoticeBoard, WhoeverWouldLikeToComeInHasARow) {
    const auto row = Read<Teams::UIJoinRequestItem>(R"(<UIJoinRequestItem numberText="number" nameText="name" levelText="level">
        <Text name="number"/><Text name="name"/><Text name="level"/></UIJoinRequestItem>)");
    row->Number = 3;
    row->SetOrigin({.id = 9, .level = 12, .name = "<b>Ada"});
    std::string seen;
    for (const auto& text : row->Object().GetAllInChildren<engine::Text>()) seen += text->GetText() + "|";
    EXPECT_EQ(seen, "3|" + engine::AsTyped("<b>Ada") + "|12|");
}

TEST_F(NoticeBoard, KnowsBadWordsFromOrdinaryOnes) {
    for (const char* fine : {"Hello, neighbours!", "Kettlefolk", "Scunthorpe", "Essex", "a classic bass", "Grass is green", "cocktail",
                             "Assel", "Klassentreffen", "Wachstum", "Hahn im Korb", "Dickicht", "Brotzeit um 9"})
        EXPECT_FALSE(BadWordController::HasBadWord(fine)) << fine;
    for (const char* bad : {"shit", "SHIT", "sh1t happens", "oh $hit!", "scheisse", "Scheiße"})
        EXPECT_TRUE(BadWordController::HasBadWord(bad)) << bad;
}
