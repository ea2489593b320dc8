/*
 * Checks life in a team: helping on the wall, joining and leaving, names and notes shown as typed,
 * and the filter for bad words. The first fixture puts the player into a team by hand and needs no
 * server. The second runs the teams controller against a local server whose answers depend on a
 * few flags; a test sets them, lets the controller ask and waits until the change shows in the
 * game or in the counters. What got no answer has to be made good with a later look at the wall.
 */
#include "core/game/game_events_queue.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "engine/text/typed.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "events/fair/team_tournaments.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/game_server_account.h"
#include "persistence/teams/team_data.h"
#include "server/people/chatter.h"
#include "social/censor/censor.h"
#include "social/teams/lists/team_rows.h"
#include "social/teams/teams_controller.h"
#include "social/teams/wall/chat_tab.h"
#include "support/local_server.h"
#include "support/started_game.h"
#include "ui/popups/small_dialogs.h"

namespace {

struct NoticeBoard : StartedGame {
    // The team is set straight into the controller, and the local pointer names the same object,
    // so id and size written here are what the controller sees.
    NoticeBoard() : StartedGame("settled") {
        const auto team = game->TeamsController()->currentTeam = MakeShared<Teams::MyTeamItem>();
        team->id = 7;
        team->MembersCount = 8;
    }
    int Coins() const { return game->CurrencyGetter()->GetCurrency(CrossCurrency::Coins); }
    // A note by player 42 that asks for lives. Its text is JSON with the helpers and their number,
    // so five helpers give a count of 5 as well.
    static Teams::ChatMessageItem Request(int id, std::vector<std::string> helpers = {}) {
        const Teams::ChatRequestLivesData data{"Ada", "", int(helpers.size()), helpers};
        return {id, 42, Teams::ChatMessageTypes::REQUEST_LIVES_TYPE, engine::ToJson(data), 1};
    }
};

} // namespace

TEST_F(NoticeBoard, WhoeverHelpsIsPaidOnceForEachNote) {
    Teams::TeamsController& teams = *game->TeamsController();
    // The reward is read from the settings, so another amount there won't break the test. It has
    // to be above 0, or a payment that is missing wouldn't be noticed.
    const int before = Coins(), thanks = teams.helpLivesReward->Products().front().Count();
    ASSERT_GT(thanks, 0);
    EXPECT_TRUE(teams.CanHelp(Request(1)));
    EXPECT_TRUE(teams.HelpWithLives(Request(1)));
    // The note is made anew and names no helper, just as the server would still send it. The
    // refusal must therefore come from what the game itself remembers under id 1; note 2 is paid
    // again.
    EXPECT_FALSE(teams.HelpWithLives(Request(1))) << "the server didn't hear of it";
    EXPECT_EQ(Coins(), before + thanks);
    EXPECT_TRUE(teams.HelpWithLives(Request(2)));
    EXPECT_EQ(Coins(), before + 2 * thanks);
    EXPECT_FALSE(teams.CanHelp(Request(3, {"1", "2", "3", "4", "5"}))) << "all five are there";
}

TEST_F(NoticeBoard, WhoeverHasAskedWaitsByTheValleysClock) {
    for (const int ahead : {-5 * 3600, 5 * 3600}) {
        // The server's time is in milliseconds and the clock's in seconds. The request is made at
        // the valley's present moment, so the full 4 hours, 14,400 seconds, must be left. By the
        // device's clock the wait would be over at five hours behind and last nine at five hours
        // ahead.
        const int64_t asked = (DateTimeUtils::GetCurrentTime() + ahead) * 1000;
        GameServer::Instance().UpdateServerTS(asked);
        Save()->SavesData()->teamData->livesRequestTime = asked;
        EXPECT_NEAR(game->TeamsController()->TimeToRequestLives(), 4 * 3600, 2) << ahead;
    }
}

// It would refuse what the settings allow, and nobody would hear why.
TEST_F(NoticeBoard, TheValleyHasTheRulesOfTheSettings) {
    const Teams::TeamsController& teams = *game->TeamsController();
    EXPECT_EQ(teams.MaxTeamMembers, int(server::MostMembers));
    EXPECT_EQ(teams.teamHelpsToGetLives, server::HelpsWanted);
    // The server keeps these two times in milliseconds and the settings in seconds.
    EXPECT_EQ(teams.deleteLivesRequestTime, server::RequestsStay / 1000);
    EXPECT_EQ(teams.requestLivesCooldown, server::AskAgain / 1000);
}

// A note in the wall is whatever somebody's game has sent.
TEST_F(NoticeBoard, ARequestThatCannotBeReadAsksForNothing) {
    // Some of these are no JSON and some have the wrong kind of value in a field. What CanHelp
    // answers isn't looked at here; what counts is that nothing is thrown.
    for (const char* text : {"", "no JSON", "[]", "{}}", R"({"helps": 7})", R"({"n": {}, "helps": [[]]})"})
        EXPECT_NO_THROW(game->TeamsController()->CanHelp({1, 42, Teams::ChatMessageTypes::REQUEST_LIVES_TYPE, text, 1}))
            << text;
}

TEST_F(NoticeBoard, NamesAndNotesStandThereAsTyped) {
    const std::string texts[] = {"<size=900>big</size>",
                                 "<b>bold",
                                 "{0} {7} {",
                                 "%s %n",
                                 "[b]",
                                 "\u202Ereversed\u202C",
                                 "line\nline\n\n\n",
                                 "\xff\xfe",
                                 "👨‍👩‍👧‍👦 z\u0301\u0301\u0301\u0301\u0301",
                                 std::string(10'000, 'w')};
    Teams::TeamsController& teams = *game->TeamsController();
    const auto scroll = Read<engine::ScrollRect>(
        R"(<ScrollRect size="700,20000"><UIChatMessages name="notes" anchor="top" wide="0" height="0"/></ScrollRect>)");
    const Ref<Teams::UIChatMessages> wall = scroll->GetInChildren<Teams::UIChatMessages>();
    for (const std::string& text : texts) {
        // One string is used as member's name, as note and as name in the request, so the
        // different labels of both rows have to cope with it.
        teams.currentTeam->memberItems = {{.id = 42, .name = text}};
        wall->ShowThoseForMe({{1, 42, Teams::ChatMessageTypes::TEXT_MESSAGE_TYPE, text, 1},
                              {2, 42, Teams::ChatMessageTypes::REQUEST_LIVES_TYPE,
                               engine::ToJson(Teams::ChatRequestLivesData{text, "", 0, {}}), 2}});
        std::vector<std::string> seen;
        for (const Ref<engine::Text>& one : wall->Object().GetAllInChildren<engine::Text>())
            seen.push_back(one->GetText());
        // At least one label must show the string exactly as typed. The message is cut to 40
        // bytes, or the 10,000 letters would fill the log.
        EXPECT_TRUE(std::ranges::count(seen, engine::AsTyped(text))) << text.substr(0, 40);
    }
}

TEST_F(NoticeBoard, WhoeverWouldLikeToComeInHasARow) {
    // The attributes link the fields to the labels by name. The texts are gathered in the order of
    // the children, so 3, the name and 12 also show that no value went into the wrong label.
    const auto row =
        Read<Teams::UIJoinRequestItem>(R"(<UIJoinRequestItem numberText="number" nameText="name" levelText="level">
        <Text name="number"/><Text name="name"/><Text name="level"/></UIJoinRequestItem>)");
    row->Number = 3;
    row->SetOrigin({.id = 9, .level = 12, .name = "<b>Ada"});
    std::string seen;
    for (const auto& text : row->Object().GetAllInChildren<engine::Text>()) seen += text->GetText() + "|";
    EXPECT_EQ(seen, "3|" + engine::AsTyped("<b>Ada") + "|12|");
}

TEST_F(NoticeBoard, KnowsBadWordsFromOrdinaryOnes) {
    // Many of these have a bad word inside a longer one, and some have it standing alone, such as
    // the blue tits. Neither a search for pieces nor one for whole words is enough: "tits" and
    // "rape" also occur among the bad ones below, where the words around them differ.
    for (const char* fine :
         {"Hello, neighbours!", "Kettlefolk", "Scunthorpe", "Essex", "a classic bass", "Grass is green", "cocktail",
          "Assel", "Klassentreffen", "Wachstum", "Hahn im Korb", "Dickicht", "Brotzeit um 9", "Two blue tits!",
          "pussy willow", "A Maine Coon", "The cock crows", "cime di rape", "Hvilket fag?"})
        EXPECT_FALSE(BadWordController::HasBadWord(fine)) << fine;
    // Capitals and digits or signs in place of letters must not hide a word.
    for (const char* bad :
         {"shit", "SHIT", "sh1t happens", "oh $hit!", "scheisse", "Scheiße", "show me your tits", "I rape you"})
        EXPECT_TRUE(BadWordController::HasBadWord(bad)) << bad;
}

// ---- With a valley

namespace {

struct Knocking : StartedGame {
    Knocking() : StartedGame("settled") {
        // The server member is built before this body runs, so its address is known here.
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
        engine::Web::SetReachable(true);
        const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
        account->Id = "7007";
        account->Token = "t";
        account->SetLinked("s");
    }
    // The order of the questions is part of the rules. The team, the wall and the question for new
    // notes are answered even while the valley is asleep, and what comes after the check for sleep
    // gets a 503.
    std::string Answer(const std::string& request) {
        // The blank ends the path in the request line, so a method is matched by its whole name
        // and not by the beginning of a longer one.
        const auto asks = [&](const char* method) {
            return request.find(std::string("v2/") + method + " ") != request.npos;
        };
        const auto data = [](const std::string& json) {
            return LocalServer::Reply(R"({"status":"ok","data":)" + json + "}");
        };
        if (asks("team.my")) {
            // Without data the answer means that the player is in no team.
            if (!team) return LocalServer::Reply(R"({"status":"ok"})");
            return data(R"({"tid":)" + std::to_string(team) +
                        R"(,"name":"Soupers","tt":1,"ce":1,"mc":1,"members":[{"id":7007,"name":"Ada"}]})");
        }
        // Cuts off one look at the wall and clears the flag in the same step, so the next look is
        // answered again and a test can see that the cut has happened.
        if (asks("team.chat.messages") && isCut.exchange(false)) return {};
        if (asks("team.chat.messages")) return data(R"({"messages":[)" + note + R"(],"lastMessageTime":7})");
        // There is news until the game sends back the time 7 that it got with the wall.
        if (asks("team.chat.have-a-new-message"))
            return data(request.find(R"("lastMessageTime":7)") == request.npos ? "true" : "false");
        if (asks("team.chat.del")) ++takenDown;
        // Counted before the answer: help that comes while the valley sleeps goes to lost, the
        // rest to helps.
        if (asks("team.chat.edit")) ++(isAsleep ? lost : helps);
        if (isAsleep) return LocalServer::Reply("", "503 Service Unavailable");
        if (asks("team.inbox")) return data(isRefused ? R"({"teamsRejectedMe":["1001"]})" : "{}");
        if (asks("team.find")) return data(R"([{"tid":1001,"name":"Soupers","tt":1}])");
        if (asks("team.join")) return data("1");
        return LocalServer::Reply(R"({"status":"ok"})");
    }
    Teams::TeamsController& TheTeams() const { return *game->TeamsController(); }
    // Gives an empty text if no hint is open, so a test can wait for a hint and also check that
    // none came.
    static std::string Hint() {
        const Ref<HintDialog> hint = Windows()->GetWindow<HintDialog>("HintDialog");
        return hint->IsOpened() ? hint->GetInChildren<engine::Text>()->GetText() : "";
    }
    std::atomic<int> team = 0;
    std::atomic<bool> isRefused = false, isAsleep = false, isCut = false;
    std::atomic<int> helps = 0, lost = 0, takenDown = 0;
    // A plain string that the handler reads, so it is set before the game first asks for the wall.
    std::string note; // on the wall, as JSON
    // Declared last on purpose of order: it is built after the flags and the note that its handler
    // reads, and it is gone before they are.
    LocalServer web{[this](const std::string& request) { return Answer(request); }};
};

} // namespace

// Each hears it by himself, with the next look at the walls.
TEST_F(Knocking, WhoHasAskedHearsTheAnswer) {
    // First the refusal, then the admission, with one player and one team.
    for (const bool isIn : {false, true}) {
        TheTeams().RequestTeam(1001, {});
        ASSERT_FALSE(TheTeams().IsTeamAvailableForRequest(1001));
        if (isIn)
            team = 1001;
        else
            isRefused = true;
        TheTeams().CheckForNewMessages();
        EXPECT_TRUE(FramesUntil([&] {
            return Hint() == engine::Format(Teams::TeamText(isIn ? "Teams.Answer.Yes" : "Teams.Answer.No"), "Soupers");
        }));
        EXPECT_EQ(TheTeams().IsTeamRejected(1001), !isIn);
        EXPECT_EQ(TheTeams().TeamId(), isIn ? 1001 : 0);
        Windows()->GetWindow("HintDialog")->Close();
        // Both rounds use the same name in the queue, so the first hint has to have left it before
        // the second can be told apart.
        ASSERT_TRUE(
            FramesUntil([&] { return !game->GardenSceneGameEventsQueue()->IsExists("window.HintDialog.Soupers"); }));
        // Forgets the question and the refusal, or the second round would begin with a team that
        // can't be asked.
        Save()->SavesData()->teamData->RemoveRequest(1001);
        isRefused = false;
    }
}

TEST_F(Knocking, WhoeverJoinsATeamThatHasJustClosedIsToldThatHeWaits) {
    // The search gives the team as found, but joining is answered with 1, and that comes out as a
    // wait and not as membership. The question is remembered, so he can't ask again.
    TheTeams().JoinTeam(1001);
    EXPECT_TRUE(FramesUntil([&] { return Hint() == Teams::TeamText("Teams.UnderConsideration"); }));
    EXPECT_FALSE(TheTeams().IsTeamAvailableForRequest(1001));
}

TEST_F(Knocking, WhoComesIntoAnotherTeamLeavesHisPointsBehind) {
    const auto table = game->SpecialEvents()->GetSpecialItemById<TeamsTournamentEventItem>("TournamentTeamEvent");
    for (const int next : {1001, 1002}) {
        TheTeams().RequestTeam(1003, {});
        team = next;
        TheTeams().OnGameStart();
        ASSERT_TRUE(FramesUntil([&] { return TheTeams().TeamId() == next; }));
        EXPECT_TRUE(TheTeams().IsTeamAvailableForRequest(1003)) << "nobody has that question any more";
        EXPECT_EQ(table->MainTeamTournamentPart()->Scores, 0) << next;
        // Points for the next round to clear: after 1001 the 12 must be gone in 1002, and after
        // 1002 they must be gone in the part without a team. In the first round there may have
        // been none to lose.
        table->AddScoresFromHO(12);
    }
    // Also whoever begins in a valley where he is in none yet.
    TheTeams().currentTeam = nullptr;
    team = 0;
    TheTeams().OnGameStart();
    EXPECT_TRUE(FramesUntil([&] { return table->MainTeamTournamentPart()->Scores == 0; }));
}

TEST_F(Knocking, ANoteStaysInTheFieldUntilItHangsThere) {
    team = 1001;
    TheTeams().OnGameStart();
    ASSERT_TRUE(FramesUntil([&] { return TheTeams().TeamId() == 1001; }));
    Windows()->GetWindow(UIConstants::DIALOG_TEAMS_TAB)->Open();
    const Ref<Teams::UIChatTab> wall =
        Windows()->GetWindow(UIConstants::DIALOG_TEAMS_TAB)->GetInChildren<Teams::UIChatTab>(true);
    const Ref<engine::InputField> field = wall->GetInChildren<engine::InputField>(true);
    field->SetText("Soup is ready");
    for (const bool asleep : {true, false}) {
        isAsleep = asleep;
        wall->OnSendChatMessageButtonClick();
        // While the valley sleeps the hint ends the wait, and the text must still be there. Once
        // it answers, the empty field does, for by then the note hangs on the wall.
        EXPECT_TRUE(FramesUntil([&] { return asleep ? !Hint().empty() : field->GetText().empty(); }));
        EXPECT_EQ(field->GetText(), asleep ? "Soup is ready" : "");
    }
}

TEST_F(Knocking, WhoeverDoesAnythingAboutTeamsHearsThatNobodyAnswered) {
    team = 1001;
    // The question for the own team is answered even now, so the player still gets into 1001 while
    // each deed below fails.
    isAsleep = true;
    TheTeams().OnGameStart();
    ASSERT_TRUE(FramesUntil([&] { return TheTeams().TeamId() == 1001; }));
    const std::pair<const char*, std::function<void()>> deeds[] = {
        {"change", [&] { TheTeams().UpdateTeam({.teamName = "Soupers", .description = "Soup at nine"}); }},
        {"leave", [&] { TheTeams().LeaveTeam(); }},
        {"join", [&] { TheTeams().JoinTeam(1002); }},
        {"ask", [&] { TheTeams().RequestTeam(1002, {}); }},
        {"let in", [&] { TheTeams().AddTeamMember(5, "42", true, {}); }},
        {"remove", [&] { TheTeams().KickTeamMember({.id = 42}); }}};
    for (const auto& [name, deed] : deeds) {
        deed();
        EXPECT_TRUE(FramesUntil([&] { return Hint() == Teams::TeamText("Teams.NoInternet"); })) << name;
        // Closed at once, or the hint of one deed could pass for that of the next.
        Windows()->GetWindow("HintDialog")->CloseImmediately();
    }
    EXPECT_EQ(TheTeams().TeamId(), 1001);
    // Leaving still gets no proper answer, but the valley now says he is in no team. So the game
    // has to ask again where he belongs, and then let him go without a hint.
    team = 0; // he had left, and only the answer got lost
    TheTeams().LeaveTeam();
    EXPECT_TRUE(FramesUntil([&] { return TheTeams().TeamId() == 0; }));
    EXPECT_EQ(Hint(), "");
}

// Nobody answered when he helped; he needn't do it again.
TEST_F(Knocking, HelpArrivesWithTheNextLookAtTheWall) {
    team = 1001;
    // The text of the note is JSON inside JSON, hence the quotes with backslashes. The time is the
    // server's present one in milliseconds, so the note isn't too old to stay.
    note = R"({"id":5,"uid":42,"s":"request_lives","m":"{\"n\":\"Bo\",\"th\":0,\"helps\":[]}","t":)" +
           std::to_string(DateTimeUtils::GetServerTime() * 1000) + "}";
    isAsleep = true;
    TheTeams().OnGameStart();
    ASSERT_TRUE(FramesUntil([&] { return TheTeams().ChatMessages().size() == 1; }));
    // Helping succeeds for the player although the valley doesn't take it. The wait for lost makes
    // sure that the failed try is over before the valley wakes; the next look at the wall then has
    // to send the help again.
    EXPECT_TRUE(TheTeams().HelpWithLives(TheTeams().ChatMessages()[0]));
    ASSERT_TRUE(FramesUntil([&] { return lost == 1; }));
    isAsleep = false;
    TheTeams().GetChatMessages();
    EXPECT_TRUE(FramesUntil([&] { return helps == 1; }));
}

// While nobody answered he has taken his energy. The valley would send what still hangs there after him when he leaves.
TEST_F(Knocking, ANoteWhoseEnergyIsTakenGoesWithTheNextLookAtTheWall) {
    team = 1001;
    // This one is the player's own, 7007, with its five helpers complete, so the energy can be
    // collected.
    note = R"({"id":6,"uid":7007,"s":"request_lives","m":"{\"n\":\"Ada\",\"th\":5,\"helps\":[]}","t":)" +
           std::to_string(DateTimeUtils::GetServerTime() * 1000) + "}";
    TheTeams().OnGameStart();
    ASSERT_TRUE(FramesUntil([&] { return TheTeams().ChatMessages().size() == 1; }));
    EXPECT_TRUE(TheTeams().CollectLives(TheTeams().ChatMessages()[0]));
    // The next look at the wall breaks off, and the flag going down shows that it was made.
    isCut = true;
    TheTeams().GetChatMessages();
    ASSERT_TRUE(FramesUntil([&] { return !isCut; }));
    // The condition itself asks for news each time it is tried, so one look that fails or comes
    // too early doesn't end the test.
    EXPECT_TRUE(FramesUntil([&] {
        TheTeams().CheckForNewMessages();
        return takenDown > 0;
    }));
}
