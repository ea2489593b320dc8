/*
 * Makes up levels at random and plays them with random touches, to find boards that don't come to
 * rest or that log errors. LevelOf has a LevelMaker write a level as board text and settings; Play
 * deals it and lets a RandomPlayer touch it, and Command plays a run of numbers and prints the
 * failures. A game's number seeds the level, the game's own chance and the touches, so that a
 * failed game can be played again by its number. Play needs a world, which Command sets up first.
 */
#include "devtools/match3/random_games.h"

#include "devtools/match3/bare_board.h"
#include "devtools/match3/board_text.h"
#include "engine/text/format.h"
#include "match3/board/field_assistant.h"
#include "match3/input/booster_visitors.h"
#include "match3/input/control_assistant.h"
#include "match3/input/default_handler_visitor.h"
#include "match3/levels/level_logic.h"
#include "match3/session/session_assistant.h"

#include <cstdio>
#include <ctime>

namespace Match3Engine::RandomGames {
namespace {

// The touches are limited as well, because a touch needn't use up a move.
constexpr int MovesOfAGame = 25, MostTouches = 45;

// What a level may be about. In its texts {0} is 1 to 3, {1} a colour's letter, {2} 1 to 4, {3} a colour's id.
struct Theme {
    enum Shape { Cells, Large, Portals, Belt, Road, Bottom };
    const char* word;
    // A goal is asked for only if this isn't negative and no earlier theme has set one.
    int goal = -1;
    const char* settings = "";
    Shape shape = Cells;
};
// clang-format off
constexpr Theme themes[] = {
    {"|"}, {"{2}"}, {"5"}, {"^"}, {"*"}, {"?+borderR"}, {"?+borderU"}, {"_"},
    {"?+Ice{2}"}, {"?+LockAbility{0}"}, {"?+Soil{0}"}, {"?+Block{2}"}, {"_+Block{2}"}, {"_+Stone{0}"},
    {"?+LockAbility1+Soil1+Ice1+Grass1"}, {"1+Ice1"}, {"*+LockAbility1"},
    {"?+Grass{0}", ChipType::Grass},
    {"?+Yogurt", ChipType::Yogurt},
    {"Water"}, {"Water+whole"},
    {"Statue{0}", ChipType::Statue},
    {"Lifebuoy{0}:{1}", ChipType::Lifebuoy, "<LifebuoySettings spawnCount='1,3' maxOnFieldCount='4'/>"},
    {"Ground{2}", ChipType::Ground},
    {"Moss"}, {"Cap1"},
    {"ColorBlock{0}:{1}", ChipType::ColorBlock},
    {"Candle", ChipType::Candle},
    {"Toaster", ChipType::ToasterItem},
    {"Bottle{2}", ChipType::Ladybug},
    {"FruitBox:{1}"},
    {"GardenBox{0}", ChipType::Shovel},
    {"Popcorn", ChipType::Popcorn},
    {"ColorBottle{2}+cBId={3},1", ChipType::ColorBottle},
    {"Boat{2}:{1}+boatMoveSide={2}", ChipType::Boat},
    {"Nut", ChipType::Nut, "<Nuts fruit='6' chance='30' max_on_field='4'/>"},
    {"Umbrella2:{1}", -1, "<UmbrellaGoal sum='60' chance='30' max_on_field='4'/>"},
    {"Cellphone{2}:{1}", -1, "<CellphoneGoal sum='60' chance='30' max_on_field='4'/>"},
    {"BerryWS{3}", -1, "<StarGoal1 fruit='47' sum='90' chance='20' max_on_field='5'/>"},
    {"Turtle+colors=-1", -1, "<TurtleGoal sum='20'/>"},
    {"Turtle:{1}+moveRight"},
    {"Lizard{3}", -1, "<LizardSettings goal='60' max_on_field='3'/>"},
    {"?+Snail+afterMovingDelay=1+sleepMoves={0}+maxIceLevel={2}", -1, "<SnailGoal sum='20'/>"},
    {"?+Butterfly", ChipType::Butterfly, "<ButterflySettings spawnCount='1,3' maxOnFieldCount='5' spawnStepDelay='{0}' moveStepDelay='{2}'/>"},
    {"Juice", -1, "<Jam goal='60' chance='20' max_on_field='3'/>", Theme::Bottom},
    {"AlarmClock{0}", ChipType::AlarmClock, "", Theme::Bottom},
    {"DunmarsChest", ChipType::DunmarsChestItem, "", Theme::Large},
    {"PopcornBox+popcornSpawnCount={0}", ChipType::Popcorn, "", Theme::Large},
    {"CoffeeTray", ChipType::CoffeeTray, "", Theme::Large},
    {"Iceberg+icebergSpawnCount={0}", -1, "", Theme::Large},
    {"", -1, "", Theme::Portals},
    {"", -1, "", Theme::Belt},
    {"", ChipType::Animal, "", Theme::Road},
};
// clang-format on

class LevelMaker {
public:
    // A single stream feeds the whole level, so adding or moving one draw gives every number a
    // different level.
    explicit LevelMaker(int number) : chance{uint64_t(number) * 7919} {
        // Range leaves out its upper end, so each side is 6 to 9 cells long. AnyLine, Add and
        // SetGravity count on "." coming back for a cell outside the grid.
        cells = Grid<std::string>(chance.Range(6, 10), chance.Range(6, 10), ".");
        cells.Fill("?");
    }

    // The order matters: Put only fills cells that are still "?", so holes and earlier themes keep
    // their place. PileUp ignores that and adds to whatever is there. Gravity comes last because
    // it needs the final holes, and because its additions would make cells no longer free.
    Level Make() {
        for (int holes = chance.Range(0, 7); holes > 0; --holes) Put(AnyCell(), ".");
        std::vector<const Theme*> chosen;
        // Nine levels in ten draw 1 to 5 themes, the tenth draws 12. A theme drawn again is
        // dropped, so there may be fewer.
        for (int count = chance.Range(0, 10) ? chance.Range(1, 6) : 12; count > 0; --count)
            if (const Theme* theme = &themes[chance.Range(0, int(std::size(themes)))];
                !std::ranges::count(chosen, theme))
                chosen.push_back(theme);
        for (const Theme* theme : chosen) Add(*theme);
        if (!chance.Range(0, 3)) PileUp();
        for (const char* powerup : {"|", "1", "2", "^", "*"})
            if (!chance.Range(0, 3)) Put(AnyCell(), powerup);
        AddGoal(chance.Range(0, 5), 999); // never met, so that the game goes on
        SetGravity();
        // The top row is written first, as BoardText reads it.
        for (int y = cells.Height(); y-- > 0; level.board += '\n')
            for (int x = 0; x < cells.Width(); ++x) level.board += cells.Get(x, y) + ' ';
        return level;
    }

private:
    Point AnyCell() { return {chance.Range(0, cells.Width()), chance.Range(0, cells.Height())}; }
    bool IsFree(Point p) const { return cells.Get(p.X, p.Y) == "?"; }
    // A cell that is taken refuses the word without a sign, so a theme may end up with fewer
    // pieces than it drew, or none.
    void Put(Point p, const std::string& word) {
        if (IsFree(p)) cells.Set(p.X, p.Y, word);
    }
    // Holes stay holes; SetGravity depends on that while it walks over the grid.
    void Append(Point p, const std::string& more) {
        if (cells.Get(p.X, p.Y) != ".") cells.Set(p.X, p.Y, cells.Get(p.X, p.Y) + "+" + more);
    }
    // Each call draws anew, so the settings and the pieces of one theme may differ in colour and
    // number. "Umbrella2:{1}" with colour 2 becomes "Umbrella2:b".
    std::string Filled(const char* text) {
        const int color = chance.Range(0, 5), small = chance.Range(1, 4), large = chance.Range(1, 5);
        return engine::Format(text, small, std::string(1, "cablg"[color]), large, color);
    }
    void AddGoal(int id, int count) {
        // Goals are numbered from 1, and those after the second are dropped.
        if (++goals <= 2) level.settings += engine::Format("<Goal{0} fruit='{1}' sum='{2}'/>", goals, id, count);
    }
    // Free cells in a straight line.
    std::vector<Point> AnyLine() {
        std::vector<Point> line;
        const Point step = Utils::SideOffset(Utils::straightSides[chance.Range(0, 4)]);
        // Ends at the first cell that is taken or outside, and is empty if the starting cell isn't
        // free.
        for (Point p = AnyCell(); IsFree(p); p = p + step) line.push_back(p);
        return line;
    }

    void Add(const Theme& theme) {
        level.settings += Filled(theme.settings);
        // Three times in four the goal is 99, otherwise it is 2, so that some games do meet a
        // goal.
        if (theme.goal >= 0 && goals == 0) AddGoal(theme.goal, chance.Range(0, 4) ? 99 : 2);
        switch (theme.shape) {
        case Theme::Bottom:
            // The collectors take what is still free of the bottom row before the pieces are
            // scattered, so none of these pieces lands in it.
            for (int x = 0; x < cells.Width(); ++x) Put({x, 0}, "?+Collector");
            [[fallthrough]];
        case Theme::Cells:
            for (int count = chance.Range(1, 6); count > 0; --count) Put(AnyCell(), Filled(theme.word));
            return;
        case Theme::Large:
            for (int tries = 2; tries > 0; --tries) {
                // The first part is the lower left cell, which gets the word; the other three get
                // "#".
                const Point p = AnyCell(), parts[] = {p, p + Point{1, 0}, p + Point{0, 1}, p + Point{1, 1}};
                // The square is taken as a whole or not at all, since a part without the rest
                // would be no large chip.
                if (!std::ranges::all_of(parts, [this](Point part) { return IsFree(part); })) continue;
                for (const Point part : parts) Put(part, part == p ? Filled(theme.word) : "#");
            }
            return;
        case Theme::Portals:
            return AddPortals();
        case Theme::Belt:
            // A belt needs at least two cells; streamLen numbers them along the line from 0.
            if (const std::vector<Point> line = AnyLine(); line.size() > 1)
                for (size_t i = 0; i < line.size(); ++i)
                    Put(line[i], "?+Transporter+streamNum=1+streamLen=" + std::to_string(i));
            return;
        case Theme::Road:
            // Three cells are the least: the animal, one step and the target at the far end.
            if (const std::vector<Point> line = AnyLine(); line.size() > 2)
                for (size_t i = 0; i < line.size(); ++i) {
                    const std::string chip = i == 0 ? "Animal" : i + 1 == line.size() ? "Animal+animalTarget" : "?";
                    Put(line[i], chip + "+AnimalRoad+animalId=1+animalRoadId=" + std::to_string(i));
                }
            return;
        }
    }

    // What no designer would do: covers, a belt and a pair of portals wherever they fall, whatever is there already.
    void PileUp() {
        constexpr const char* extras[] = {"Ice{2}",    "LockAbility{0}", "Soil{0}",   "rock=1",  "Yogurt", "Snail",
                                          "Butterfly", "Grass{0}",       "Collector", "borderR", "borderU"};
        for (int count = chance.Range(3, 16); count > 0; --count) {
            const char* const extra = extras[chance.Range(0, int(std::size(extras)))];
            Append(AnyCell(), Filled(extra));
        }
        // Counts down, so the places of this belt differ, while its cells are scattered. Its
        // streamNum is 2, as Add uses 1 for its own belt.
        for (int place = chance.Range(0, 12); place > 0; --place)
            Append(AnyCell(), "Transporter+streamNum=2+streamLen=" + std::to_string(place));
        // The number 3 keeps this pair apart from the pairs 1 and 2 of AddPortals.
        for (const char* portal : {"rabbitHole=-3", "rabbitHole=3"}) Append(AnyCell(), portal);
    }

    // From the foot of one column to the head of another.
    void AddPortals() {
        for (int pair = 1; pair <= 2; ++pair) {
            // The entrance is in the columns 0 to 2 and the exit from 3 on, so the two never share
            // a column.
            const Point in{chance.Range(0, 3), 0}, out{chance.Range(3, cells.Width()), cells.Height() - 1};
            // Checked for both before either is put down, so that no portal is left without its
            // partner.
            if (!IsFree(in) || !IsFree(out)) continue;
            Put(in, "?+rabbitHole=-" + std::to_string(pair));
            Put(out, "?+rabbitHole=" + std::to_string(pair));
            hasPortals = true;
        }
    }

    // Chips come in at the edge that they fall from, and under most holes.
    void SetGravity() {
        // Boards with the portals of AddPortals always fall downwards, as those lead from the foot
        // to the head. Of the others, one in four draws its side, which may be the bottom again.
        const Side side = hasPortals || chance.Range(0, 4) ? Side::Bottom : Utils::straightSides[chance.Range(0, 4)];
        for (int x = 0; x < cells.Width(); ++x)
            for (int y = 0; y < cells.Height(); ++y) {
                // The neighbour that chips would come from: with gravity to the bottom, the cell
                // one higher.
                const Point above = Point{x, y} - Utils::SideOffset(side);
                const bool isEdge = cells.IsOutOfBounds(above.X, above.Y);
                if (side != Side::Bottom) Append({x, y}, "gravitySide=" + std::to_string(int(side)));
                // Cells at the edge always qualify, those under a hole two times in three. A cell
                // with a portal is left out.
                if (cells.Get(above.X, above.Y) == "." && (isEdge || chance.Range(0, 3)) &&
                    cells.Get(x, y).find("rabbitHole") == std::string::npos)
                    Append({x, y}, "birth");
            }
    }

    Random::Stream chance;
    Grid<std::string> cells;
    Level level;
    int goals = 0;
    bool hasPortals = false;
};

class RandomPlayer {
public:
    // The factor differs from LevelMaker's, so that the touches don't repeat the draws that made
    // the level.
    explicit RandomPlayer(int number) : chance{uint64_t(number) * 104729} {}

    // Answers what went wrong.
    std::string Play() {
        for (int touches = 0; touches < MostTouches && Session()->MovesCount() > 0; ++touches) {
            // One touch in four, but not the first, comes after 1 to 49 frames without waiting for
            // rest, so it can land while pieces still move.
            if (touches > 0 && !chance.Range(0, 4))
                RunFrames(chance.Range(1, 50));
            else if (const std::string unrest = BareBoard::SettleForMove(); !unrest.empty())
                return unrest;
            // Asked again after the wait, which may have locked the input or ended the game. A
            // touch left out still counts towards MostTouches.
            if (!Control()->IsInputLocked() && Session()->isPlaying && Session()->MovesCount() > 0) Touch();
        }
        return BareBoard::SettleForMove();
    }

private:
    static void RunFrames(int count) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            engine::World::Get().Frame();
        }
    }
    // The list mustn't be empty, as there would be no index to draw; Touch checks moves and
    // power-ups beforehand.
    template <class T> const T& Any(const std::vector<T>& list) {
        return list[size_t(chance.Range(0, int(list.size())))];
    }
    Side AnySide() { return Utils::straightSides[chance.Range(0, 4)]; }

    void Touch() {
        // The touch before may have set a booster's visitor, which would otherwise handle this one
        // too.
        Control()->SetVisitor(DefaultHandlerVisitor::GetInstance());
        const std::vector<Move> moves = FindMoves();
        const Slots powerups = FieldAssistant::GetSlotlist(Board()->allSlots, [](Slot& slot) {
            return slot.GetChip() && slot.GetChip()->powerup != Chip::PowerupType::None;
        });
        Slot& anywhere = *Any(Board()->allSlots);
        // Of 100 values 5 go to the hammer, 3 to the swap booster and 4 to a plain tap. The next
        // 23 use a power-up if there is one, the last 8 swap anywhere, and the rest make a proper
        // move. Without moves, a power-up or a blind swap takes their place.
        const int whim = chance.Range(0, 100);
        if (whim < 5) {
            Control()->SetVisitor(HammerHandlerVisitor::GetInstance());
            BareBoard::Tap(anywhere);
        } else if (whim < 8) {
            Control()->SetVisitor(SwapBoosterHandlerVisitor::GetInstance());
            BareBoard::Swap(anywhere, AnySide());
        } else if (whim < 12) {
            BareBoard::Tap(anywhere);
        } else if (!powerups.empty() && (whim < 35 || moves.empty())) {
            Slot& slot = *Any(powerups);
            // Two times in three the power-up is swapped, otherwise it is tapped twice.
            if (chance.Range(0, 3)) return BareBoard::Swap(slot, AnySide());
            BareBoard::Tap(slot);
            BareBoard::Tap(slot);
        } else if (moves.empty() || whim >= 92) {
            BareBoard::Swap(anywhere, AnySide());
        } else {
            const Move& move = Any(moves);
            BareBoard::Swap(*Board()->GetSlot(move.fromX, move.fromY), move.toX > move.fromX ? Side::Right : Side::Top);
        }
    }

    Random::Stream chance;
};

} // namespace

Level LevelOf(int number) { return LevelMaker(number).Make(); }

Result Play(int number) {
    const Level level = LevelOf(number);
    // Has to exist before the deal, so that errors logged while the board is built count as well.
    engine::ExpectedErrors errors;
    Result result;
    // Seeded before the deal, so that the pieces it draws are repeatable too.
    Random::Seed(uint64_t(number));
    engine::Guard(nullptr, [&] {
        BareBoard::Deal(BoardText::Level(level.board, level.settings), MovesOfAGame);
        Session()->mayShuffle = true;
        // If this throws, the board and the moves of the result stay as they were, and the failure
        // is told by the errors taken below.
        result.failure = RandomPlayer(number).Play();
        result.board = BoardText::Now();
        result.moves = MovesOfAGame - Session()->MovesCount();
    });
    // Cut to 600 characters, since one fault may log the same error frame after frame.
    result.failure += errors.Take().substr(0, 600);
    // The report holds the level as it was dealt and the board it became, so it can be read
    // without playing the game again.
    if (!result.failure.empty())
        result.failure = "game " + std::to_string(number) + ": " + result.failure + "\n" + level.board +
                         level.settings + "\nbecame\n" + result.board;
    return result;
}

int Command(int count, int first) {
    const BareBoard::Unseen world;
    int failed = 0, moves = 0;
    for (int number = first; number < first + count; ++number) {
        const Result result = Play(number);
        moves += result.moves;
        if (result.failure.empty()) continue;
        ++failed;
        std::printf("%s\n", result.failure.c_str());
        // Written out at once, so that the report isn't lost if a later game ends the process.
        std::fflush(stdout);
    }
    // clock counts processor time, not the time on the wall.
    std::printf("%d games with %d moves in %.1f s: %d failed\n", count, moves, double(std::clock()) / CLOCKS_PER_SEC,
                failed);
    return failed > 0;
}

} // namespace Match3Engine::RandomGames
