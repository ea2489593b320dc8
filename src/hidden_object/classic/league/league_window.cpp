/*
 * Draws the league's dialog and its rows, and turns the player's taps into events. Changes of the
 * model's league or of its initialisation only mark the window stale; a repeating update then
 * calls Refresh, which asks PageNow for the page and shows either words or places. Taps go the
 * other way: GoOn and Collect raise events on the bus, and a room's view closes the window and
 * opens a level. The page isn't stored but worked out from the model each time, so a tap acts on
 * the state of that moment even if the screen is a little behind.
 */
#include "hidden_object/classic/league/league_window.h"

#include "data/language/language.h"
#include "data/older_game/data_hanler.h"
#include "data/time/date_time_utils.h"
#include "engine/draw/sprite.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/league/league_events.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "ui/widgets/ui_updater.h"

namespace SpeedEvents {

using Step = SpeedEventTutorialStep;

static SpeedEventModel& League() { return DataHanler::Data().speedEventModel; }
static SpeedEventRepository& Memory() { return DataHanler::Data().speedEventRepository; }
static std::string Words(std::string_view key) { return Language::Get(key, "HiddenObject"); }

// ---- A player, a room

void LeaguePlayerRow::Describe(ClassInfo<LeaguePlayerRow>& c) {
    c.Base<Component>();
    FIELDS(c, place, playerName, items, prize, mine, coin);
}

void LeaguePlayerRow::Show(const SpeedEventPlayer& player, int64_t coins) {
    place->SetText(engine::AmountText(player.Position.Value()));
    playerName->SetText(player.Name.Value());
    items->SetText(engine::AmountText(player.Items.Value()));
    // 0 coins mean a place without a prize: the text is emptied and the coin hidden, which also
    // clears what a reused row showed before.
    prize->SetText(coins ? engine::AmountText(coins) : "");
    coin->SetActive(coins);
    mine->SetActive(player.IsCurrent.Value());
    Object().SetActive(true);
}

void LeagueRoomView::Describe(ClassInfo<LeagueRoomView>& c) {
    c.Base<Component>();
    FIELDS(c, picture, title, items);
    METHODS(c, Play);
}

void LeagueRoomView::Show(int roomId, int best) {
    // Kept for Play, which gets no argument to tell it the room.
    room = roomId;
    title->SetText(Language::Get(engine::Format("Hidden_object.{0}_name.Header", roomId), "HiddenObject"));
    items->SetText(engine::Format(Words("Older.League.Best"), best));
    // For a room without an entry the view keeps the picture it had.
    if (const auto enter = HOEnter().HOEnterContainer()->GetEnterSO(roomId)) picture->SetSprite(enter->Picture());
    // ShowPlaces switches off the views it doesn't need, so a view has to switch itself on again.
    Object().SetActive(true);
}

void LeagueRoomView::Play() {
    // The window is looked up among the parents, so the view has to lie somewhere below it.
    GetInParents<LeagueWindow>()->CloseImmediately();
    HOManagerMB::Open(room, HOModeType::words, HiddenObjectEventMode::Speed);
}

// ---- The window

void LeagueWindow::Describe(ClassInfo<LeagueWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, words, story, nameField, goOnText, places, board, list, row, rooms, roomViews, timer, timeLeft,
           rewardText);
    FIELDS(c, collectButton, collectText);
    METHODS(c, GoOn, Collect);
}

void LeagueWindow::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Answers of the service change several members in a row: one look a frame is enough.
    const auto look = [this](const auto&) { isStale = true; };
    // The window can be opened again, and removing first keeps its handlers from piling up.
    League().League.OnChangedEvent.RemoveAll(this);
    League().League.OnChangedEvent.Add(this, look);
    League().IsEventInitialized.OnChangedEvent.RemoveAll(this);
    League().IsEventInitialized.OnChangedEvent.Add(this, look);
    // However many changes came since the last tick, they cost one Refresh; the time left is
    // written on each tick, stale or not.
    Object().GetOrAdd<UIUpdater>()->StartUpdater(Action<>(this,
                                                          [this] {
                                                              if (std::exchange(isStale, false)) Refresh();
                                                              ShowTimeLeft();
                                                          }),
                                                 0.1f, true);
    // Forgetting the old line makes the Refresh below scroll to the player's row again, even if it
    // hasn't moved since the last opening.
    shownPlace = 0;
    Refresh();
}

// The order of the tests is the order of importance: a waiting reward goes before a running event,
// and only within a running event does the tutorial decide.
LeagueWindow::Page LeagueWindow::PageNow() const {
    const SpeedEventModel& model = League();
    // Without the player's entry there is no place to show a result for, so the quiet page stands
    // in.
    if (model.IsRewardsAvailable.Value()) return model.Player.Value() ? Page::Places : Page::Quiet;
    if (!model.IsEventAvailable.Value()) return Page::Quiet;
    const Step step = model.Tutorial.Value();
    // Takes in Initial too, as it stands before Intro in the enum.
    if (step <= Step::Intro) return Page::Intro;
    // A score above 0 shows that a level was played, and the rules follow; until then the places
    // stay, because their rooms are where a level is started.
    if (step == Step::PlayLevel) return Memory().GetLocalPlayerScore() > 0 ? Page::Rules : Page::Places;
    return step == Step::Rules ? Page::Rules : step == Step::ChooseName ? Page::ChooseName : Page::Places;
}

void LeagueWindow::Refresh() {
    const Page page = PageNow();
    words->SetActive(page != Page::Places);
    places->SetActive(page == Page::Places);
    if (page == Page::Places)
        ShowPlaces();
    else
        ShowWords(page);
}

void LeagueWindow::ShowWords(Page page) {
    // Who reads them has come so far.
    if (page == Page::Intro) League().Tutorial.SetValue(Step::Intro);
    // Moves PlayLevel on to Rules, after which PageNow gives this page without asking for the
    // score.
    if (page == Page::Rules) League().Tutorial.SetValue(Step::Rules);
    const char* const text = page == Page::Intro                             ? "Older.League.Intro"
                             : page == Page::Rules                           ? "Older.League.Rules"
                             : page == Page::ChooseName                      ? "Older.League.YourName"
                             : SpeedEventRepository::IsConnectionAvailable() ? "Older.League.Quiet"
                                                                             : "Older.League.NoConnection";
    story->SetText(Words(text));
    nameField->Object().SetActive(page == Page::ChooseName);
    goOnText->SetText(Words(page == Page::Quiet ? "Older.League.Close" : "Older.League.GoOn"));
}

void LeagueWindow::GoOn() {
    const Page page = PageNow();
    if (page == Page::Quiet) return Close();
    if (page == Page::ChooseName) {
        // An empty name isn't sent; the field gets the focus and the tutorial stays at its step.
        if (nameField->GetText().empty()) return nameField->Focus();
        EventBus::Raise(NickNameChangedEvent(nameField->GetText()));
    }
    EventBus::Raise(SpeedEventTutorialDoneEvent(League().Tutorial.Value()));
    // Called directly, because a change of the tutorial step alone doesn't mark the window stale.
    Refresh();
}

void LeagueWindow::ShowPlaces() {
    const SpeedEventModel& model = League();
    const bool isOver = model.IsRewardsAvailable.Value();
    ShowRows();
    collectButton->SetActive(isOver);
    rewardText->Object().SetActive(isOver);
    rooms->SetActive(!isOver);
    timer->SetActive(!isOver);
    if (isOver) {
        // Not null here: with a reward waiting, PageNow gives Places only if there is a player.
        const int place = model.Player.Value()->Position.Value();
        const int64_t coins = model.CoinsFor(place);
        // A place without a prize gets other words, but its button still leads to Collect, so such
        // an event is closed in the same way.
        rewardText->SetText(engine::Format(Words(coins ? "Older.League.Won" : "Older.League.Over"), place, coins));
        collectText->SetText(Words(coins ? "Older.League.Collect" : "Older.League.GoOn"));
        return;
    }
    // With 5 rooms and 3 views the first three of the map are shown; with 2 rooms the third view
    // is hidden.
    size_t shown = 0;
    for (const auto& [room, best] : Memory().GetRoomProgresses())
        if (shown < roomViews.size()) roomViews[shown++]->Show(room, best);
    for (; shown < roomViews.size(); ++shown) roomViews[shown]->Object().SetActive(false);
}

void LeagueWindow::ShowRows() {
    const Shared<SpeedEventLeague>& league = League().League.Value();
    // No league counts as an empty one, which hides the rows left from before.
    const PlayerList players = league ? league->Players.Collection() : PlayerList();
    while (rows.size() < players.size()) rows.push_back(Clone(*row, &list->Object()));
    int mine = 0;
    // Rows are added but not removed: those beyond the number of players are hidden and wait for a
    // longer list.
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->Object().SetActive(i < players.size());
        if (i >= players.size()) continue;
        rows[i]->Show(*players[i], League().CoinsFor(players[i]->Position.Value()));
        // This is the line in the list, counted from 1, and not the place, which several players
        // may share. 0 means that the player isn't in it.
        if (players[i]->IsCurrent.Value()) mine = int(i) + 1;
    }
    // While the player's line stays the same the board isn't moved, so a refresh doesn't undo his
    // own scrolling.
    if (std::exchange(shownPlace, mine) == mine) return;
    constexpr float InSight = 7; // rows; one's own comes into their middle
    const float hidden = float(players.size()) - InSight;
    board->SetVerticalPosition(hidden > 0 ? 1 - std::clamp((float(mine) - InSight / 2) / hidden, 0.f, 1.f) : 1);
}

void LeagueWindow::ShowTimeLeft() {
    const int64_t left =
        (League().EventExpirationTime.Value().milliseconds - SpeedEventRepository::GetDateTimeNow().milliseconds) /
        1000;
    // Once the event has expired the difference is negative, and the clock stays at 0.
    timeLeft->SetText(DateTimeUtils::GetFormattedString(int(std::max<int64_t>(left, 0))));
}

void LeagueWindow::Collect() {
    // Hidden before the event goes out, so that a second tap finds no button. ShowPlaces brings it
    // back if a later refresh still finds a reward waiting.
    collectButton->SetActive(false);
    EventBus::Raise(SubmitEventRewardStateEvent());
}

} // namespace SpeedEvents
