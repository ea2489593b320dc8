#pragma once
#include "engine/animation/tween.h"
#include "engine/ui/scroll_rect.h"
#include "events/fair/windows/leaderboard_rows.h"

// A table of any length, of which only the rows in sight exist. The player's own row lies above it: it stays at the
// edge when one scrolls past it, and when its place has changed, it lifts off, climbs or sinks past each neighbour
// between, and settles into the gap that opens for it.
//
// Places in the list are counted from its top in units. The own row stands at a fraction of a place while it travels,
// and each neighbour makes room as it passes.
class LeaderboardLadder : public Component {
public:
    static void Describe(ClassInfo<LeaderboardLadder>& c);

    // Shows it from the place that was seen last (1 is first; past the end is the last one), and moves on from there.
    void Show(const TournamentPart::Leaderboard& leaderboard, const Ref<TournamentPart>& part, int oldPlace);
    void Clear();
    void Hurry(); // to its end, at once
    bool IsTravelling() const { return travel.IsAlive(); }
    int MyPlace() const { return myPlace; } // 0: in none
    const Ref<UILeaderboardItem>& MyItem() const { return mine; }
    Event<> OnSettled; // all stands where it belongs
    Event<> OnPassed;  // the player has passed somebody on the way there
    // Who stands on the first places just now.
    std::vector<const M3TournamentLeaderboardDTO*> First(int count) const;

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisabled() override; // nobody sees it arrive

private:
    struct Row {
        Ref<UILeaderboardItem> item;
        Ref<engine::RectTransform> rect;
        int index = -1; // of whom it shows
        int place = 0;  // as it says
    };
    float TopOf(int index) const; // of another one's row
    float MyTop() const;          // of the gap
    float Window() const { return scroll->Transform().Height(); }
    float Reach() const; // how far it can be scrolled
    float Scrolled() const { return content->AnchoredPosition().y; }
    float ScrollFor(float place) const; // that shows it in the middle
    void ScrollTo(float offset) { content->SetAnchoredPosition({content->AnchoredPosition().x, offset}); }
    void Travel(float from, float to);
    void MoveTo(float place);
    void Pass(int place);
    void Settle();
    void Land();                    // the own row lies in its gap again
    int ScoreAt(float place) const; // between the neighbours', until it has arrived
    void PlaceRows();
    void PlaceMine();

    Ref<engine::ScrollRect> scroll;
    Ref<engine::RectTransform> content;
    Ref<UILeaderboardItem> mould, mine; // a row to copy; the player's own, outside of the list's mask
    Ref<SceneObject> shadow;            // below the own row while it is in the air
    float spacing = 2, gap = 86;
    float secondsBefore = 0.7f; // it rests at its old place

    TournamentPart::Leaderboard leaderboard;
    Ref<TournamentPart> part;
    std::vector<const M3TournamentLeaderboardDTO*> others;
    std::vector<Row> rows;
    float rowHeight = 74, myPosition = 0; // so many of the others stand above it
    int myPlace = 0, shownPlace = 0;
    int seenScore = 0; // below which it doesn't fall on the way
    engine::Tween travel;
    float travelsFrom = 0, travelsTo = 0;
    double lastTick = 0;
};
