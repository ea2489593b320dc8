#pragma once
#include "core/singletons/mono_singleton.h"
#include "match3/session/solution.h"

#include <map>

class HUDController;

namespace Match3Engine {

class Berry;
class Chip;
class CollectLevelLogic;

// Knows whether a level is being played and what its board is busy with. Whoever is at work takes a hold on one of the
// counters, and everybody asks the CanI questions instead of each other. It also looks for matches after every frame,
// shows hints, and shuffles a board without moves.
class SessionAssistant : public MonoSingleton<SessionAssistant> {
public:
    // ---- What is going on
    Holds animate;    // something moves that the board waits for; also a pause
    Holds matching;   // chips are swapped, collapsed or put in each other's place
    Holds gravity;    // chips and rockets on their way
    Holds processing; // the level mustn't be judged yet, though the board may go on
    Holds waiting;    // nothing may fall or come in

    bool CanIAnimate() const { return !gravity.Any() && !matching.Any(); }
    bool CanIMatch() const { return !animate.Any() && !gravity.Any(); }
    bool CanISearchSolutions() const { return !animate.Any() && !shuffling; }
    // Falls that are under way go on whatever else happens.
    bool CanIGravity() const { return (!animate.Any() && !matching.Any()) || gravity.Any(); }
    bool CanISolveGravity() const { return !waiting.Any() && !animate.Any() && !matching.Any(); }
    // The board is still, and not just between two steps: nothing is about to fall, to come in or to be matched. What a
    // piece does after a move waits for the first, a level's end for the second.
    bool CanIWait() const { return !animate.Any() && !matching.Any() && !gravity.Any() && !stirred; }
    bool CanIFinish() const { return CanIWait() && !processing.Any(); }

    bool isPlaying = false, shuffling = false;
    bool stirred = false; // a chip has come, gone or landed since gravity last looked
    bool showHint = true;
    bool canMatchBombs = true; // four and more make a power-up
    // Goes up with every touch, swap, match and blast. What takes one hit at a time remembers it.
    int EventCount = 0;
    int changes = 0; // goes up whenever a slot gets another chip

    // ---- The level. Its logic can be read until the end of the frame in which the session ended.
    static inline Ref<CollectLevelLogic> logic;
    int MovesCount() const; // that are left
    void SetMovesCount(int value);
    // The number of the player's move. It goes up before the move does anything, so that all that comes of it knows
    // where it belongs; how many are left may change at any time.
    int Move() const { return move; }
    // A tap or a swap: one move, if `doIt` answers that it did something.
    bool Act(const std::function<bool()>& doIt, bool isFree = false);
    // A stamp for a chip that has arrived; the level hears of it.
    int GetMovementID();
    // A list that the pieces of one class share for the level.
    std::vector<Ref<Slot>>& GetSelectedSlots(std::type_index type) { return SelectedSlots[type]; }
    // None where a board is played without one.
    Ref<HUDController> HUDGetter() const;

    // ---- Its course
    // With the search for matches, the hints, the shuffle, and the level's tutorial.
    void StartSession();
    // Nothing while it is paused already.
    void PauseSession();
    void ContinueSession();
    bool IsPaused() const { return bool(paused); }
    void FinishLevel();
    void EndSession();
    void DeInitialize();
    void SoftReset();
    void FullReset();
    void CanMatchingBombs(bool status) { canMatchBombs = status; }

    // ---- Tutorials, also those of hidden-object levels
    void StartFue() { StartTutorial(nullptr); }
    void StartCustom(const std::string& key) { StartTutorial(&key); }
    void AddCompositeFUE(const std::string& fueId);

    // ---- Matches
    void MatchSolution(Solution solution);
    // In semitones: it climbs with every match that follows from one move.
    float CascadePitch() const;

    // ---- Hints and the shuffle
    void ShowHint();
    // Any touch of the board: it also counts as an event.
    void StopHintsAnim();
    // Whether nothing can be swapped or set off.
    bool CanMakeShuffle() const;
    bool mayShuffle = true;

private:
    void StartTutorial(const std::string* key);
    void TryPlayCompositeFUE();
    Routine FindingSolutionsRoutine();
    void CheckMatch(const Solution& solution, std::vector<Ref<Chip>> chips);

    Routine ShowingHintRoutine();
    void Hint(const Ref<Chip>& chip);
    Routine ShuffleRoutine();
    Routine TryShuffle(bool showText);
    Routine ShowShuffled();
    static bool AllowedShuffleChipPredicate(const Berry& berry);
    static bool IsTilesEnoughForShuffle(const std::vector<Ref<Berry>>& tiles);
    void StopPlaying();

    Hold paused;
    int lastMovementId = 0;
    int move = 0;
    int cascade = 0, lastCascadeMovement = 0; // matches that come to light together are one step of a cascade
    std::map<std::type_index, std::vector<Ref<Slot>>> SelectedSlots;
    std::vector<Ref<Chip>> hintedChips;
    std::vector<std::string> compositeFuesQueue;
};

inline const Ref<SessionAssistant>& Session() { return SessionAssistant::Instance(); }
inline const Ref<CollectLevelLogic>& Logic() { return SessionAssistant::logic; }

} // namespace Match3Engine
