/*
 * Lets scripted journeys play tournaments and lets testers open their windows with made-up data.
 * AddTournamentSteps registers it all: a step and a question about points, the long step that
 * takes a booth from invitation to prize, and the entries that open single windows. The journeys
 * drive the real interface by taps and waits, whereas the entries write into the running game,
 * through event settings, the current team and the table cache, and then open a window on top.
 * What they write is not put back afterwards.
 */
#include "events/fair/tournament_steps.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "data/time/date_time_utils.h"
#include "devtools/cheats/asleep.h"
#include "economy/gifts.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_reward_event.h"
#include "events/fair/tournament_server.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_events_controller.h"
#include "network/server/server_records.h"
#include "persistence/player/input_block.h"
#include "persistence/storage_controller.h"
#include "social/teams/teams_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using engine::Journey;

// ---- Playing

// The booth that is open.
static Shared<TournamentEventItem> OpenBooth() {
    // May be asked before there is a game or its events, and then answers none. With several
    // booths open it is the first in the list.
    if (GameController::HasInstance() && Game()->SpecialEvents())
        for (const auto& event : Game()->SpecialEvents()->GetSpecialItems<TournamentEventItem>())
            if (event->IsAvailable()) return event;
    return {};
}

// "400", or in one of several booths "400 TournamentTeamEventChest"
static void WinPoints(const std::string& text) {
    // `id` is what remains after the count: empty for "400", which leaves the choice to OpenBooth.
    // A count that isn't a number makes stoi throw and so fails the step.
    std::string_view id = text;
    const std::string count(engine::TakeUntil(id, ' '));
    const Shared<TournamentEventItem> booth =
        id.empty() ? OpenBooth() : Game()->SpecialEvents()->GetSpecialItemById<TournamentEventItem>(std::string(id));
    if (!booth || !booth->IsAvailable()) throw std::runtime_error("no such booth is open");
    booth->AddScoresFromHO(std::stoi(count));
    TournamentPointsController& points = TournamentEventItem::TournamentPointsController();
    // The points go two ways: AddScoresFromHO tells the booth, this queues them for the server
    // under the name of the booth's kind. The callback holds a plain pointer, so a pending upload
    // doesn't keep the booth alive.
    points.AddPoints(
        {NameOf(booth->MainTournamentPart()->type), std::stoi(count)},
        {booth.get(), [booth = booth.get()](TournamentEventItem::List list) { booth->OnUploadScore(list); }});
    points.UploadPoints();
}

// Takes the steps by value because a coroutine outlives the expression that calls it: the lists
// below are temporaries that are gone before the routine is awaited. ComeTo and PlayBooth take
// their strings by value for the same reason.
static Routine DoAll(std::vector<std::string> steps) {
    for (const std::string& step : steps) co_await Journey::Play(step);
}

static bool IsWindowOpen(const std::string& id) {
    return Windows()->HasWindow(id) && Windows()->GetWindow(id)->State() == DialogState::Open;
}

static std::string IconOf(const std::string& event) {
    const auto icon = Windows()->HUDManager->GetSpecialEventIcon(event);
    if (!icon) throw std::runtime_error(event + " has no icon over the garden");
    return icon->Object().Name();
}

// It invites, maybe after a scene; who isn't invited today goes there himself.
static Routine ComeTo(std::string window, std::string event) {
    // Begun at 10, it may tap the icon after 16 and gives up after 70. The limit is only looked at
    // between actions, so it doesn't cut short a step that is itself waiting.
    const double begun = Clock::Now();
    bool hasTapped = false;
    while (!IsWindowOpen(window)) {
        const Ref<SceneObject> skip = engine::World::Get().Find("CharacterDialog/corner/skip");
        // Six seconds are left for the invitation to come by itself, and an open window holds the
        // tap back, as it may be the one that comes first.
        const bool waits = Clock::Now() > begun + 6 && !Windows()->HasOpenedWindows();
        if (skip && skip->IsActive())
            co_await Journey::Play("tap CharacterDialog/corner/skip");
        else if (IsWindowOpen("DailyBonusDialog") || IsWindowOpen("TournamentLeagueSwitchDialog")) // called first
            co_await Journey::Play("back");
        else if (waits && !std::exchange(hasTapped, true))
            co_await Journey::Play("tap GameUI/" + IconOf(event));
        if (Clock::Now() > begun + 60) throw std::runtime_error(window + " doesn't open");
        // Hands control back to the game; without it no window could ever open and the loop would
        // hold the frame.
        co_await NextFrame();
    }
}

// Expects the booth's id and a stage, such as "TournamentTeamEvent joined". "joined" goes from the
// invitation through a room and back to the table, "slate" only looks at the table, "read out"
// collects the prize of one that is over.
static Routine PlayBooth(std::string text) {
    // A view into `text`, which lives in the coroutine's frame, so `how` stays valid across every
    // co_await below.
    std::string_view how = text;
    const auto id = std::string(engine::TakeUntil(how, ' '));
    const auto event = Game()->SpecialEvents()->GetSpecialItemById<TournamentEventItem>(id);
    if (!event) throw std::runtime_error("there is no booth " + id);
    const std::string slate = event->popupName, booth = event->notJoinedPopupName;
    if (how == "joined") {
        Routine coming = ComeTo(booth, id);
        co_await coming;
        Routine joining = DoAll({"advance 1.5", "picture " + booth, "tap " + booth + "/playButton"});
        co_await joining;
        // Who has no name yet is asked for one after joining. Waiting for that dialog without this
        // test would hang for a player who has signed before.
        if (!Save()->SavesData()->ib->isUserInputName) {
            Routine signing = DoAll({"wait window UserInputDialog", "advance 0.5", "tap UserInputDialog/applyButton"});
            co_await signing;
        }
        co_await Seconds(1);
        // Some have windows of their own around their rooms.
        const std::string enter = Windows()->GetWindow("EnterDialog")->nameId;
        // The names are fetched before the room starts because the whole list of steps, with its
        // taps on the result, is put together in advance.
        const std::string result = Windows()->GetWindow("EndLevelDialog")->nameId;
        Routine playing = DoAll(
            {"wait window " + enter, "advance 1", "picture " + id + "_enter", "tap " + enter + "/playButton",
             "wait level running", "find all", "wait window " + result, "tap " + result + "/skipButtonGO",
             "advance 0.5", "picture " + id + "_won", "tap " + result + "/homeButtonRect", "wait scene GardenScene"});
        co_await playing;
        // The result opens by itself, unless another window has this return to the garden.
        Routine back = ComeTo(slate, id);
        co_await back;
        Routine looking = DoAll(
            {"advance 4", "picture " + slate, "tap " + slate + "/closeButton", "wait window " + slate + " closed"});
        co_await looking;
    } else if (how == "slate") {
        Routine coming = ComeTo(slate, id); // another window may have called first
        co_await coming;
        // Two pictures, about 1.4 and 4.4 seconds after the window is open: one while the rows
        // still move, one when they have come to rest.
        Routine looking = DoAll({"advance 1.4", "picture " + id + "_travels", "advance 3", "picture " + id + "_settled",
                                 "tap " + slate + "/closeButton", "wait window " + slate + " closed"});
        co_await looking;
    } else if (how == "read out") {
        // Decides which parcel to wait for: _royal hands its prize over in a window of its own,
        // the other kinds share one.
        const bool hasLeague = event->MainTournamentPart()->type != M3TournamentType::_royal;
        const std::string parcel = hasLeague ? "TournamentRewardDialog" : "RoyalRushCompletedRewardDialog";
        // Waits for the table without ComeTo, so nothing is skipped, closed or tapped on the way:
        // the result has to open by itself.
        Routine collecting = DoAll({"wait window " + slate, "advance 3", "picture " + id + "_read_out",
                                    "tap " + slate + "/playButton", "wait window " + parcel, "advance 1",
                                    "picture " + id + "_parcel", "tap " + parcel + "/buttonOpenGift", "advance 2",
                                    "picture " + id + "_unwrapped", "tap " + parcel + "/collect"});
        co_await collecting;
    } else {
        throw std::runtime_error("a booth can be joined, slate or read out");
    }
}

// ---- What testers see

// As if it ran since an hour ago.
template <class T = TournamentEventItem> static Shared<T> Running(const char* id, std::string customData = {}) {
    // The id must belong to an event of type T, as the result is used without a test.
    const Shared<T> event = Game()->SpecialEvents()->template GetSpecialItemById<T>(id);
    const int64_t now = DateTimeUtils::GetServerTime();
    // Server time is in seconds, the settings are in milliseconds. With a time of 1,000,000 the
    // start is 996,400,000 and the end 1,259,200,000, three days ahead. The settings replace those
    // the event had.
    event->SetServerSettings({.id = id,
                              .start = (now - 3600) * 1000,
                              .end = (now + 3 * 86400) * 1000,
                              .order = 1,
                              .customData = std::move(customData)});
    return event;
}

static Shared<std::vector<M3TournamentLeaderboard>> MadeUpTables(M3TournamentType type, bool ofTeams) {
    const std::pair<const char*, int> teams[] = {
        {"Kettlefolk", 6}, {"Moonowls", 8}, {"Lanternlane", 1}, {"Breadwinners", 15}, {"Earlybirds", 5},
        {"Pondside", 11},  {"Hatstand", 2}, {"Buttonbox", 13},  {"Lostgloves", 9},    {"Dumplings", 4}};
    const std::pair<const char*, int> members[] = {{"Greta", 5}, {"Mats", 13},  {"Rowan", 3},     {"Amara", 9},
                                                   {"Bo", 4},    {"Idris", 10}, {"Ottoline", 12}, {"Jasper", 7}};
    const auto tables = MakeShared<std::vector<M3TournamentLeaderboard>>(1);
    M3TournamentLeaderboard& table = tables->front();
    table.type = type;
    // The span gives both arrays, ten teams or eight members, one type for the conditional. Braces
    // are evaluated from left to right, so `++rank` has taken effect for all fields after it: the
    // first row has rank 1 throughout.
    for (int rank = 0;
         const auto& [name, face] : ofTeams ? std::span<const std::pair<const char*, int>>(teams) : members)
        table.list.push_back({.rank = ++rank,
                              .id = std::to_string(rank),
                              .aid = ofTeams ? face * 100 + rank : face,
                              .score = (ofTeams ? 3300 : 480) / (rank + 2) * 3,
                              .name = name,
                              .mine = rank == 3,
                              .isTeam = ofTeams});
    return tables;
}

// The team is made to fit the tables: badge 103 is the one of the third row, 1 * 100 + 3, which is
// marked as the player's, and eight is the number of made-up members.
static void ShowLongTable(const char* id) {
    const auto team = Game()->TeamsController()->currentTeam = MakeShared<Teams::MyTeamItem>();
    team->id = 7;
    team->badge = 103;
    team->MembersCount = 8;
    Running<TeamChestTournamentEventItem>("TournamentTeamEventChest", R"({"maxPointsLimit": 2000})");
    const auto event = Running(id);
    const M3TournamentType type = event->MainTournamentPart()->type;
    TournamentGameServer& server = TournamentGameServer::Instance();
    using enum TeamLeaderboardTypes;
    // The tables are put in the cache before the window opens, so that GetLeaderBoards finds them
    // and needn't ask. They last for the 30 seconds of the cooldown, unless a new list marks the
    // kind. They aren't sorted here, so MadeUpTables has to supply falling scores: 3300, 2475,
    // 1980 for the first teams.
    server.UpdateCashedLeadeboards(general, type, MadeUpTables(type, true));
    server.UpdateCashedLeadeboards(players, type, MadeUpTables(type, false));
    server.UpdateCashedLeadeboards(players, M3TournamentType::_teamChest,
                                   MadeUpTables(M3TournamentType::_teamChest, false));
    Windows()->GetWindow(event->popupName)->Open({}, {Ref<SpecialEventItem>(event)});
}

// A result without its table.
static void ShowResult(M3TournamentType type, const char* window, int place) {
    const auto rewards = Game()->SpecialEvents()->GetSpecialItemById<TournamentRewardEventItem>(
        GameConstants::ID_EVENT_TOURNAMENT_REWARD);
    // Static, so that the result outlives this call while its window is open. The next call
    // replaces it.
    static Shared<TournamentRewardPart> part;
    // A clone, because the part found in the event is the template for its kind and would
    // otherwise keep the made-up place and score.
    part = rewards->GetPart<TournamentRewardPart>([type](const TournamentRewardPart& one) { return one.type == type; })
               ->Clone()
               .As<TournamentRewardPart>();
    part->Init(rewards);
    part->InitializeByData(
        {.m3TourId = "made-up_1", .m3TourType = type, .position = place, .score = 1950, .nowLeague = 1},
        M3TournamentStatus::End);
    Gifts::Present({}, {.window = window, .data = MakeShared<TournamentRewardDialogData>(part)});
}

void AddTournamentSteps() {
    Journey::AddStep("points", WinPoints);
    // The same word as the step, but it checks: the open booth must be joined and its score must
    // equal the number exactly, not just reach it.
    Journey::AddQuestion("points", [](const std::string& count) {
        return OpenBooth() && OpenBooth()->IsJoined() && OpenBooth()->Scores() == std::stoi(count);
    });
    Journey::AddLongStep("booth", PlayBooth);

    // These need no event or data, so the window's name is enough; the entries with a function
    // prepare something first.
    Asleep::Add("A word in a room: points", "TopScoreHintTooltip");
    Asleep::Add("A word in a room: seconds", "BonusTimeHintTooltip");
    Asleep::Add("The first tournament", "TournamentFUEDialog");
    Asleep::Add("What a tournament is", "UITournamentInfoPopUp");
    Asleep::Add("The Cardboard Crown calls", [] {
        Windows()
            ->GetWindow("RoyalRushPreviewDialog")
            ->Open({}, {Ref<SpecialEventItem>(Running("RoyalRushTournamentEvent"))});
    });
    // The team is taken away before the event opens its window, in case an entry below has set
    // one.
    Asleep::Add("The long table, without a team", [] {
        Game()->TeamsController()->currentTeam = nullptr;
        Running("TournamentTeamEvent")->ShowNotJoinedPopup({}, false);
    });
    Asleep::Add("The long table", [] { ShowLongTable("TournamentTeamEvent"); });
    Asleep::Add("The long table and its hamper", [] { ShowLongTable("TournamentTeamEventStars"); });
    Asleep::Add("The hamper, open", [] {
        ShowResult(M3TournamentType::_teamChest, UIConstants::DIALOG_TEAM_STARS_CHEST_TOURNAMENT_REWARD, 1);
    });
    Asleep::Add("One's own league alone", [] {
        Windows()->GetWindow("OwnLeagueDialog")->Open({}, {Running("TournamentEventTopScore")->MainTournamentPart()});
    });
    // This and the next entry differ only in the place, 7 against 34, which shows the window with
    // a prize and without.
    Asleep::Add("Where one has finished", [] { ShowResult(M3TournamentType::_topScore, "TournamentResultDialog", 7); });
    Asleep::Add("Where one has finished, without a prize",
                [] { ShowResult(M3TournamentType::_topScore, "TournamentResultDialog", 34); });
}
