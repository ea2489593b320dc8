#pragma once
#include "engine/scene/component.h"

#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

// Plays the game as a player would, one step a line; `#` starts a comment:
//     scene Gallery             only as the first step: begins with another scene than the game
//     wait object NAME          up to 30 s of game time; also: wait gone NAME
//     tap Window/button         finds an object by the tail of its path, taps its middle once that lies on the screen
//     drag 640,360 200,360 0.4  with one finger, in so many seconds; points as read off a picture of 1280x720
//     pinch 640,360 200 400 0.4 with two fingers round that point, from so far apart to so far
//     type Rowan
//     back                      the back key
//     advance 2.5               seconds of game time
//     size 1024x768             another screen
//     expect text Window/title Hello
//     expect error TEXT         an error with these words is meant, here or since the journey began
//     picture garden            garden.png, as a player would see it
//     restart 3600              the player quits, and starts the game again an hour later
//     books                     prints the player's numbers in one line
//     tickets 5                 sets one of them; "tickets +1" adds to it; "expect tickets 6" asks for it
// Any other error in the log ends the journey. A feature adds its own steps, questions and numbers in its list of
// classes. All are named in one way: the feature's word, then which or how many, then how it stands. As a step it makes
// that so; after `wait` or `expect` it asks whether it is: "level running", "event ToyShop over". Only what a hand does
// is a verb.
class Journey {
public:
    Journey();
    ~Journey();

    // False (with an error line) when there is no such file. A journey that started the game anew goes on behind
    // `line`.
    bool Read(const std::string& file, int line = 0);

    // What its first step asks for, or empty.
    std::string FirstScene() const;
    // Moves on as far as this frame allows. False once it is over; then Failure tells whether it held.
    bool Step();
    const std::string& Failure() const { return failure; }
    void OnError(std::string_view text); // each one of the log comes here
    // Whether an error was logged that no line of it expects.
    bool SawError() const { return sawError; }
    // The line from which it wants to go on in a new start of the game, and how many seconds later; 0 when it is over.
    int RestartLine() const { return restartLine; }
    double RestartDelay() const { return restartDelay; }
    std::string picturesFolder; // empty: pictures are skipped

    // "wait window X" and "expect window X" ask `answer` with "X" until it is true.
    static void AddQuestion(std::string word, std::function<bool(const std::string& rest)> answer);
    // "open X" does `step` with "X".
    static void AddStep(std::string word, std::function<void(const std::string& rest)> step);
    // The same for a step that takes frames: the journey goes on when its routine has ended, and fails if that throws.
    static void AddLongStep(std::string word, std::function<Routine(const std::string& rest)> step);
    // A number of the player that no sudden end may lose or pay twice: `books` prints it, "expect tickets 3" asks for
    // it, and each kill run (tests/journeys/kill) compares it. With `change`, "tickets 5" sets it.
    static void AddNumber(std::string word, std::function<int64_t()> read, std::function<void(int64_t)> change = {});
    static inline std::function<bool()> hasPlayer;      // whose numbers can be read; none: always
    static inline std::function<void()> onNumberChange; // the game saves and shows what a step has set
    // For such a routine: does one step as if it stood in the journey, and throws if that fails.
    static Routine Play(std::string step);
    // What a failed journey tells of the game at that moment.
    static inline std::function<std::string()> describeGame;

private:
    enum class Outcome { Done, NotYet, Failed };
    struct Line {
        int number;
        std::string text;
        bool errorCame = false; // for "expect error"
    };
    Outcome Do(const std::string& text);
    // Fingers go from one place to another, as points of the screen.
    struct Way {
        Vector2 from, to;
    };
    Outcome Move(const std::vector<Way>& fingers, float seconds);

    std::string file, failure;
    std::string seen; // instead of the text that the current line expects
    std::vector<Line> lines;
    size_t at = 0;
    int listener;
    std::mutex errors; // they may come from any thread
    std::atomic<bool> sawError = false;
    double since = -1; // game time at which the current line began to wait
    int phase = 0;     // how far a tap or drag has come
    RoutineHandle longStep;
    int restartLine = 0;
    double restartDelay = 0;
};

} // namespace engine
