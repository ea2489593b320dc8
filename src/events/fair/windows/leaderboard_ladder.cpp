/*
 * Draws a ranking as a scrolling list in which a small set of rows is reused, while the player's
 * own row lies apart and travels from its old place to the new one. Show sorts the table, takes
 * the player's row out and either starts a travel or reports at once that all is settled. During a
 * travel MoveTo changes myPosition, from which the gap between the others, the scrolling and the
 * shown score follow. Each late frame then places the rows anew. Hurry ends a travel through
 * Settle, with its events, whereas Clear and OnDisabled stop it without OnSettled.
 */
#include "events/fair/windows/leaderboard_ladder.h"

#include "core/audio/audio_manager.h"
#include "economy/flights/flight_space.h"
#include "engine/animation/particles.h"
#include "engine/scene/layout.h"

using engine::Tween;

void LeaderboardLadder::Describe(ClassInfo<LeaderboardLadder>& c) {
    c.Base<Component>();
    FIELDS(c, scroll, content, mould, mine, shadow, spacing, gap, secondsBefore);
}

void LeaderboardLadder::OnCreated() {
    rowHeight = mould->Get<engine::RectTransform>()->Height();
    mould->Object().SetActive(false);
    mine->Object().SetActive(false);
    if (!shadow) return;
    shadow->SetActive(false);
    shadow->SetFirstSibling(); // below all of the row
}

// ---- What it shows

void LeaderboardLadder::Show(const TournamentPart::Leaderboard& table, const Ref<TournamentPart>& itsPart,
                             int oldPlace) {
    // Read before Hurry, because settling an old travel would put the full score on the row and
    // the number last seen would be lost. Another table starts from 0.
    seenScore = leaderboard && leaderboard->id == table->id ? mine->ShownScore() : 0;
    Hurry();
    leaderboard = table;
    part = itsPart;
    others.clear();
    std::ranges::stable_sort(leaderboard->list, {}, &M3TournamentLeaderboardDTO::rank);
    const M3TournamentLeaderboardDTO* const me = leaderboard->Mine();
    // The others are pointers into the list, so the sorting has to come first, and the list must
    // not be changed while it is shown.
    for (const M3TournamentLeaderboardDTO& row : leaderboard->list)
        if (&row != me) others.push_back(&row);
    myPlace = me ? int(me - leaderboard->list.data()) + 1 : 0;
    // No row matches -1, so each takes its data again even if it keeps its index.
    for (Row& row : rows) row.index = -1;
    mine->Object().SetActive(me);
    if (me) mine->SetUIItemData(*me, part);

    const int last = int(leaderboard->list.size());
    // Places count from 1, positions from 0. An old place of 50 in a table of 30 becomes position
    // 29; without an own row both ends are equal and nothing travels.
    const float to = float(std::max(myPlace, 1) - 1), from = me ? float(std::clamp(oldPlace, 1, last) - 1) : to;
    // Has to be set before the height and the scrolling are worked out, as TopOf and MyTop depend
    // on it.
    myPosition = from;
    shownPlace = int(from) + 1;
    const float height = TopOf(int(others.size())) - spacing;
    content->SetHeight(me ? std::max(height, MyTop() + gap) : height);
    ScrollTo(ScrollFor(from));
    if (from != to) {
        mine->SetMyPlace(shownPlace);
        mine->ShowScore(ScoreAt(from));
        Travel(from, to);
    } else {
        OnSettled.Raise();
    }
    PlaceRows();
    PlaceMine();
}

void LeaderboardLadder::Clear() {
    travel.Kill();
    leaderboard = nullptr;
    others.clear();
    myPlace = 0;
    mine->Object().SetActive(false);
    for (const Row& row : rows) row.item->Object().SetActive(false);
}

std::vector<const M3TournamentLeaderboardDTO*> LeaderboardLadder::First(int count) const {
    std::vector<const M3TournamentLeaderboardDTO*> first(
        others.begin(), others.begin() + std::min(ptrdiff_t(count), std::ssize(others)));
    // The own row goes in where it stands at this moment of the travel. For three places with it
    // second, A, B, C becomes A, own, B, C, and the next step drops C.
    if (myPlace && shownPlace <= count) first.insert(first.begin() + shownPlace - 1, leaderboard->Mine());
    if (std::ssize(first) > count) first.pop_back();
    return first;
}

// ---- Where all stands

float LeaderboardLadder::TopOf(int index) const {
    // Rows below the player's are pushed down to leave the gap. For index 3 the push is 0 while he
    // is at position 4, half at 3.5 and full at 3, eased at both ends so that the row does not
    // jerk.
    const float room = myPlace ? std::clamp(float(index) + 1 - myPosition, 0.f, 1.f) : 0;
    return float(index) * (rowHeight + spacing) + room * room * (3 - 2 * room) * (gap + spacing);
}
float LeaderboardLadder::MyTop() const { return myPosition * (rowHeight + spacing); }
float LeaderboardLadder::Reach() const { return std::max(content->Height() - Window(), 0.f); }
float LeaderboardLadder::ScrollFor(float place) const {
    // With a window of 900, a gap of 100 and rows 100 apart, four rows stay above, so position 10
    // scrolls to 600 if the content reaches that far.
    const float row = rowHeight + spacing,
                above = std::round((Window() - gap) / 2 / row); // whole rows, so that none is cut at the top
    return std::clamp((place - above) * row, 0.f, Reach());
}

void LeaderboardLadder::PlaceRows() {
    const float from = Scrolled(), to = from + Window();
    // As many rows as can be seen, each for every so many-th of the others.
    const auto wanted = std::min(size_t((Window() + gap) / (rowHeight + spacing)) + 2, others.size());
    while (rows.size() < wanted) {
        const Ref<SceneObject> copy = Clone(mould->Object(), &content->Object());
        rows.push_back({copy->Get<UILeaderboardItem>(), copy->Get<engine::RectTransform>()});
    }
    // The gap is taken off because rows below it stand lower than their index alone would put
    // them.
    const int first = std::max(int((from - gap - spacing) / (rowHeight + spacing)), 0);
    for (int i = first; i < first + int(rows.size()); ++i) {
        // With 8 rows, index 9 uses row 1. Scrolling on by one therefore refills a single row and
        // leaves the others as they are.
        Row& row = rows[size_t(i) % rows.size()];
        // Indices past the end are put at the lower edge, which counts as unseen and hides their
        // rows.
        const float top = i < int(others.size()) ? TopOf(i) : to;
        const bool isSeen = top < to && top + rowHeight > from;
        row.item->Object().SetActive(isSeen);
        if (!isSeen) continue;
        if (std::exchange(row.index, i) != i) {
            row.item->SetUIItemData(*others[size_t(i)], part);
            // Forgetting the place makes the check below write it again after the new data.
            row.place = 0;
        }
        // Whoever has been passed stands one place lower.
        const int place = i + 1 + (myPlace && i + 1 >= shownPlace);
        // With the player shown third, index 1 is place 2 and index 2 is place 4.
        if (std::exchange(row.place, place) != place) row.item->SetMyPlace(place);
        row.rect->SetAnchoredPosition({0, -top});
    }
}

void LeaderboardLadder::PlaceMine() {
    if (!myPlace) return;
    const engine::RectTransform& window = scroll->Transform();
    const auto corners = window.WorldCorners();
    const float unit = (corners[1].y - corners[0].y) / window.Height();
    // Held within the window, the own row sticks to the upper or lower edge when its place is
    // scrolled out of sight.
    const float middle = std::clamp(MyTop() - Scrolled() + gap / 2, gap / 2, Window() - gap / 2);
    const Vector3 place{(corners[1].x + corners[2].x) / 2, corners[1].y - middle * unit, corners[1].z};
    if (mine->Object().Position() != place) mine->Object().SetPosition(place);
}

void LeaderboardLadder::OnLateFrame() {
    if (!leaderboard) return;
    PlaceRows();
    PlaceMine();
}

// ---- The way from the old place to the new one

// Its points pass each neighbour's as it passes the neighbour.
int LeaderboardLadder::ScoreAt(float place) const {
    const int mineNow = mine->CurrentScores;
    if (place <= float(myPlace - 1) || others.empty()) return mineNow; // a player who sinks keeps his points
    // A position takes the score of whoever stands just below it, never more than the player's
    // own, and 0 at the very bottom. With 400 at position 3 and 300 at position 4, position 3.5
    // shows 350.
    const auto scoreOf = [&](int index) {
        if (index < myPlace) return mineNow;
        return index < int(others.size()) ? std::min(others[size_t(index)]->score, mineNow) : 0;
    };
    const int above = int(place);
    const float between = std::lerp(float(scoreOf(above)), float(scoreOf(above + 1)), place - float(above));
    // The number does not start below what was already seen: if that was 380, the 350 becomes 380.
    return std::max(int(between), std::min(seenScore, mineNow));
}

void LeaderboardLadder::Travel(float from, float to) {
    // One neighbour takes the least time, 0.8 seconds, ten take 1.85, and twenty are held at 2.4.
    const float neighbours = std::abs(to - from), seconds = std::clamp(0.55f + 0.13f * neighbours, 0.8f, 2.4f);
    const bool climbs = to < from;
    const Ref<SceneObject> row = &mine->Object();
    travelsFrom = from;
    travelsTo = to;
    travel = FlightSpace::Hurriable(Tween::Sequence());
    travel.Wait(secondsBefore);
    travel.Call(this, [this] {
        if (shadow) shadow->SetActive(true);
        AudioManager::Instance()->PlayUISound("dice_press_available", 1);
    });
    travel.Append(Tween::Scale(row, climbs ? 1.07f : 0.97f, 0.22f).Ease(engine::Ease::OutBack));
    travel.Append(
        Tween::Number(from, to, seconds, [this](float place) { MoveTo(place); }).Ease(engine::Ease::InOutCubic));
    travel.Append(Tween::Scale(row, 1, 0.26f).Ease(engine::Ease::InBack));
    travel.Call(this, &LeaderboardLadder::Settle);
    travel.Target(this);
}

void LeaderboardLadder::MoveTo(float place) {
    myPosition = place;
    // The eye goes ahead of it, so that one sees whom it meets.
    const float way = (place - travelsFrom) / (travelsTo - travelsFrom), ahead = travelsTo < travelsFrom ? -80 : 80;
    ScrollTo(std::clamp(ScrollFor(place) + ahead * 4 * way * (1 - way), 0.f, Reach()));
    mine->ShowScore(ScoreAt(place));
    // The place changes halfway between two rows: position 4.4 is place 5, and 4.6 is place 6.
    const int stands = int(std::lround(place)) + 1;
    if (stands != shownPlace) Pass(stands);
}

void LeaderboardLadder::Pass(int place) {
    mine->SetMyPlace(shownPlace = place);
    OnPassed.Raise();
    // On a quick travel the ticks would run together, so the sound waits at least 0.06 seconds;
    // the place and the event above are not held back.
    if (Clock::Now() - lastTick < 0.06) return;
    lastTick = Clock::Now();
    AudioManager::Instance()->PlayUISound("peg", 1);
}

void LeaderboardLadder::Land() {
    myPosition = float(myPlace - 1);
    mine->Object().SetLocalScale({1, 1, 1});
    if (shadow) shadow->SetActive(false);
}

void LeaderboardLadder::OnDisabled() {
    if (!travel.IsAlive()) return;
    travel.Kill();
    Land();
}

void LeaderboardLadder::Settle() {
    const bool climbed = travelsTo < travelsFrom && mine->Object().IsActive();
    Land();
    // Hurried along, the row may not have reached its last place yet, so listeners hear of that
    // step here.
    if (std::exchange(shownPlace, myPlace) != myPlace) OnPassed.Raise();
    mine->SetMyPlace(myPlace);
    // Replaces the number worked out on the way by the real score.
    mine->ShowScore(mine->CurrentScores);
    if (climbed) {
        engine::ShowEffect("sparkle", &mine->Object(), mine->Object().Position());
        AudioManager::Instance()->PlayUISound("get_star", 1);
    }
    OnSettled.Raise();
}

void LeaderboardLadder::Hurry() {
    if (!travel.IsAlive()) return;
    // Killed first, so that the sequence cannot call Settle a second time. The scrolling is then
    // set by hand, since the remaining MoveTo steps are skipped.
    travel.Kill();
    Settle();
    ScrollTo(ScrollFor(myPosition));
}
