/*
 * Plays a script of steps against the running game, each over as many frames as it needs. Read
 * fills the list of lines, or leaves it empty when the steps are to come from the standard input.
 * Step, called once a frame, hands the current line to Do and acts on its answer: done, not yet or
 * failed. Do runs anew for the same line in each frame, so what a step has to remember lies in
 * `since`, `phase`, `seen` and `longStep`. Words that Do doesn't know itself are looked up in
 * tables that all journeys share.
 */
#include "engine/app/journey.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/draw/painter.h"
#include "engine/draw/png.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/input/hasty_taps.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/text/amount.h"
#include "engine/text/pieces.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"

#include <cstdio>
#include <iostream>
#include <map>

namespace engine {
namespace {

// The limit for a line that isn't done yet. "advance" and a running long step are exempt from it,
// and "expect" gives up by itself after a second.
constexpr double Patience = 30; // game seconds
// This journey is told while it is played: each step comes as a line of the standard input and is answered with "held"
// or "failed", and the game stands still until the next one. So several games can be open at once.
constexpr std::string_view Told = "-";

// Adding a word again replaces what it did before. Do looks at numbers before questions, and at
// its own words before all of these.
std::map<std::string, std::function<bool(const std::string&)>, std::less<>> questions;
std::map<std::string, std::function<void(const std::string&)>, std::less<>> steps;
std::map<std::string, std::function<Routine(const std::string&)>, std::less<>> longSteps;
// `change` may be empty: then the number can be read and expected, but its word sets nothing.
struct Number {
    std::function<int64_t()> read;
    std::function<void(int64_t)> change;
};
std::map<std::string, Number, std::less<>> numbers;
// Step sets it in each frame, so that the one-step journeys which Play makes save their pictures
// in the same folder.
std::string outerPictures; // where the journey that is under way puts its pictures

// Cuts the first word off `text` and the spaces around what is left. Spaces inside the rest stay,
// so names and texts may contain them.
std::string TakeWord(std::string_view& text) {
    std::string word(TakeUntil(text, ' '));
    text = Trim(text);
    return word;
}

// What lies on a canvas is measured by that canvas, all else by the main camera. With neither
// there is no answer, and a tap goes on waiting.
std::optional<Vector2> ScreenMiddle(const SceneObject& object) {
    if (const Canvas* canvas = Canvas::RootOf(object)) {
        const RectTransform* rect = RectTransform::Of(&object);
        return canvas->WorldToScreen(rect ? Vector3(rect->WorldRect().Center()) : object.Position());
    }
    if (const Ref<Camera> camera = Camera::Main()) return camera->WorldToScreen(object.Position()).XY();
    return {};
}

// The map sorts the words, so the numbers come in the same order in every run and two lines can be
// compared as text: "books  level 3  tickets 5".
void TellBooks() {
    std::string line = "books";
    if (Journey::hasPlayer && !Journey::hasPlayer())
        line += "  nobody";
    else
        for (const auto& [word, number] : numbers) line += "  " + word + " " + std::to_string(number.read());
    std::puts(line.c_str());
    std::fflush(stdout); // whoever reads this may kill the game at once
}

// A sign makes the amount relative: from 5, "+1" writes 6 and "-2" writes 3, while "7" writes 7.
// So a negative number can't be set directly. Text that is no number throws before anything has
// changed.
void Change(const Number& number, const std::string& text) {
    const int64_t amount = std::stoll(text);
    number.change(text[0] == '+' || text[0] == '-' ? number.read() + amount : amount);
    if (Journey::onNumberChange) Journey::onNumberChange();
}

// What an object says: its own text, or the first below it.
std::string TextOf(const SceneObject& object) {
    const Ref<Text> text = object.GetInChildren<Text>();
    return text ? text->GetText() : std::string();
}

} // namespace

Journey::Journey()
    : listener(Log::AddListener([this](const LogLine& line) {
          if (line.level == LogLevel::Error) OnError(line.text);
      })) {}

// The listener holds `this` and would be called on a dead object if it stayed.
Journey::~Journey() { Log::RemoveListener(listener); }

void Journey::OnError(std::string_view text) {
    constexpr std::string_view step = "expect error ";
    const std::lock_guard lock(errors);
    // One error satisfies just the first line that still lacks one, so two errors with the same
    // words need two lines. All lines are looked through, so an error may come long before its
    // line is reached.
    for (Line& line : lines)
        if (!line.errorCame && line.text.starts_with(step) && text.find(line.text.substr(step.size())) != text.npos) {
            line.errorCame = true;
            return;
        }
    sawError = true;
}

bool Journey::Read(const std::string& path, int fromLine) {
    file = path;
    // There is nothing to read ahead: Step fetches each line when the one before is over.
    if (path == Told) return true;
    const std::optional<std::string> content = Files::Read(path);
    if (!content) {
        Log::Error("there is no journey " + path);
        return false;
    }
    int number = 0;
    for (std::string_view rest = *content; !rest.empty();) {
        std::string_view line = TakeUntil(rest, '\n');
        // Behind a space, `#` begins a comment; "tap List/#3" keeps its name. Without a comment
        // `find` gives npos, and the whole line stays.
        line = Trim(line.substr(0, line.find(" #")));
        ++number;
        if (!line.empty() && !line.starts_with('#') && number > fromLine) lines.push_back({number, std::string(line)});
    }
    return true;
}

// Empty for a journey from the standard input, which has no lines yet.
std::string Journey::FirstScene() const {
    return lines.empty() || !lines[0].text.starts_with("scene ") ? std::string() : lines[0].text.substr(6);
}

void Journey::AddQuestion(std::string word, std::function<bool(const std::string&)> answer) {
    questions[std::move(word)] = std::move(answer);
}

void Journey::AddStep(std::string word, std::function<void(const std::string&)> step) {
    steps[std::move(word)] = std::move(step);
}

void Journey::AddLongStep(std::string word, std::function<Routine(const std::string&)> step) {
    longSteps[std::move(word)] = std::move(step);
}

void Journey::AddNumber(std::string word, std::function<int64_t()> read, std::function<void(int64_t)> change) {
    numbers[std::move(word)] = {std::move(read), std::move(change)};
}

// `step` is taken by value since the routine goes on after its caller's string may be gone.
Routine Journey::Play(std::string step) {
    Journey one;
    one.lines = {{0, step}};
    one.picturesFolder = outerPictures;
    while (one.Step()) co_await NextFrame();
    if (!one.failure.empty()) throw std::runtime_error(step + " didn't hold");
}

// Does as many lines as are done at once in one frame. True means that the current line needs
// another frame.
bool Journey::Step() {
    outerPictures = picturesFolder;
    const bool isTold = file == Told;
    for (std::string told; at < lines.size() || (isTold && std::getline(std::cin, told));) {
        // Each line that is told replaces the list, so it always has the number 1.
        if (at == lines.size()) {
            lines = {{1, told}};
            at = 0;
        }
        // The clock starts at the first try of a line, and -1 marks one that hasn't been tried.
        if (since < 0) since = Clock::Now();
        // Stands when Do throws, as for a number that can't be read, so that such a line fails.
        Outcome outcome = Outcome::Failed;
        if (sawError)
            seen = ": there is an error in the log";
        else
            Guard(nullptr, [&] { outcome = Do(lines[at].text); });
        if (outcome == Outcome::NotYet) {
            // These take the time that they need: "advance 45" would otherwise fail after 30
            // seconds.
            if (Clock::Now() - since < Patience || lines[at].text.starts_with("advance") || longStep.IsRunning())
                return true;
            outcome = Outcome::Failed;
        }
        if (outcome == Outcome::Failed) {
            failure = file + ":" + std::to_string(lines[at].number) + ": " + lines[at].text;
            std::fprintf(stderr, "%s didn't hold%s\n", failure.c_str(), seen.c_str());
            if (describeGame) std::fprintf(stderr, "%s\n", describeGame().c_str());
            if (!isTold) return false;
            // A journey that is told goes on after a failure, so neither this one nor its error
            // may count against the next line.
            failure.clear();
            sawError = false;
        }
        if (isTold) {
            std::puts((outcome == Outcome::Done ? "held" : "failed" + seen).c_str());
            // In a pipe the answer could stay in the buffer, and both sides would wait for each
            // other.
            std::fflush(stdout);
        }
        // The next line starts afresh; a `phase` left over would make a tap skip its touch.
        since = -1;
        phase = 0;
        seen.clear();
        ++at;
        // A restart ends the journey here without a failure, even with lines left. RestartLine
        // tells it from a real end.
        if (restartLine) return false;
    }
    return false;
}

Journey::Outcome Journey::Do(const std::string& text) {
    std::string_view rest = text;
    const std::string word = TakeWord(rest);
    const std::string argument(rest);
    const World& world = World::Get();
    const auto when = [](bool holds) { return holds ? Outcome::Done : Outcome::NotYet; };

    if (word == "wait" || word == "expect") {
        const std::string what = TakeWord(rest);
        // The whole rest, taken before "text" splits it once more into the object and what it
        // should say.
        const std::string name(rest);
        // What is expected must hold soon: what was just tapped needs a moment.
        const auto answer = [&](bool holds) {
            // "wait" leaves the limit to Step, while "expect" fails once a second has passed since
            // its first try.
            if (holds || word == "wait") return when(holds);
            return Clock::Now() - since < 1 ? Outcome::NotYet : Outcome::Failed;
        };
        if (what == "object") return answer(bool(world.Find(name)));
        if (what == "gone") return answer(!world.Find(name));
        if (what == "error") {
            const std::lock_guard lock(errors);
            return answer(lines[at].errorCame);
        }
        if (what == "text") {
            const Ref<SceneObject> object = world.Find(TakeWord(rest));
            const std::string text = object ? TextOf(*object) : std::string();
            // Kept at each try, so that a failure tells what was there last.
            seen = object ? ": it says \"" + text + '"' : ": it isn't there";
            return answer(object && WithPlainAmounts(text) == rest);
        }
        if (const auto number = numbers.find(what); number != numbers.end()) {
            const int64_t now = number->second.read();
            seen = ": it is " + std::to_string(now);
            return answer(now == std::stoll(name));
        }
        const auto question = questions.find(what);
        return question == questions.end() ? Outcome::Failed : answer(question->second(name));
    }
    // The app has opened that scene before the first step.
    if (word == "scene") return at == 0 ? Outcome::Done : Outcome::Failed;
    if (word == "tap") {
        const Ref<SceneObject> object = world.Find(argument);
        // Only the first phase needs the object, and tries again each frame until it can be
        // tapped. The tap may make it vanish; the frames after it are just counted.
        if (phase == 0) {
            const std::optional<Vector2> middle = object ? ScreenMiddle(*object) : std::nullopt;
            const Rect screen{0, 0, float(Screen::Width()), float(Screen::Height())}; // no finger reaches beyond it
            if (!middle || !screen.Contains(*middle) || HastyTaps::IsMeantForAnother(*object, *middle))
                return Outcome::NotYet;
            Input::FeedTouch(1, Touch::Phase::Began, *middle);
            Input::FeedTouch(1, Touch::Phase::Ended, *middle);
        }
        return when(++phase > 4); // the frames of a press, its release, and what they lead to
    }
    // Points as read off a picture of 1280x720.
    const auto onScreen = [](Vector2 p) {
        // Pictures count y from the top, the screen from the bottom. On a screen of 2560x1440 the
        // point 200,100 becomes 200,620 and then 400,1240.
        return Vector2{p.x, 720 - p.y} * Vector2{float(Screen::Width()) / 1280, float(Screen::Height()) / 720};
    };
    if (word == "drag") {
        Vector2 from, to;
        float seconds = 0;
        // The seconds may be left out; they stay 0, and the finger is at its goal in the next
        // frame.
        if (std::sscanf(argument.c_str(), "%f,%f %f,%f %f", &from.x, &from.y, &to.x, &to.y, &seconds) < 4)
            return Outcome::Failed;
        return Move({{onScreen(from), onScreen(to)}}, seconds);
    }
    if (word == "pinch") {
        Vector2 at;
        float from, to, seconds = 0;
        if (std::sscanf(argument.c_str(), "%f,%f %f %f %f", &at.x, &at.y, &from, &to, &seconds) < 4)
            return Outcome::Failed;
        // The fingers lie side by side, each half the distance from the middle: "640,360 200 400"
        // moves them from x 540 and 740 to 440 and 840.
        const Vector2 half{0.5f, 0};
        return Move({{onScreen(at - half * from), onScreen(at - half * to)},
                     {onScreen(at + half * from), onScreen(at + half * to)}},
                    seconds);
    }
    if (word == "type") {
        Input::FeedText(argument);
        return Outcome::Done;
    }
    if (word == "back") {
        // Press and release come in different frames, so that the game sees the key held for one.
        if (phase == 0) Input::FeedKey(Key::Back, true);
        if (phase == 1) Input::FeedKey(Key::Back, false);
        return when(++phase > 3);
    }
    if (word == "advance") return when(Clock::Now() - since >= std::strtod(argument.c_str(), nullptr));
    if (word == "size") {
        int width, height;
        if (std::sscanf(argument.c_str(), "%dx%d", &width, &height) != 2) return Outcome::Failed;
        if (phase == 0) Screen::Resize(width, height);
        return when(++phase > 3);
    }
    if (word == "restart") {
        // Read takes the same number to go on behind this line.
        restartLine = lines[at].number;
        restartDelay = argument.empty() ? 60 : std::strtod(argument.c_str(), nullptr);
        return Outcome::Done;
    }
    if (word == "picture") {
        if (picturesFolder.empty()) return Outcome::Done;
        const Pixels picture = Painter::Picture();
        if (picture.rgba.empty()) return Outcome::Done; // this machine can't draw
        return SavePng(picture, picturesFolder + "/" + argument + ".png") ? Outcome::Done : Outcome::Failed;
    }
    if (word == "books") {
        TellBooks();
        return Outcome::Done;
    }
    // A number that can't be set goes on to the steps below, and fails unless one has its name.
    if (const auto number = numbers.find(word); number != numbers.end() && number->second.change) {
        Change(number->second, argument);
        return Outcome::Done;
    }
    if (const auto step = longSteps.find(word); step != longSteps.end()) {
        // The routine starts once; later frames only ask whether it still runs.
        if (phase++ == 0) longStep = World::Get().routines.Start(nullptr, step->second(argument));
        // After an error the line isn't called done, even if the routine has ended. Step sees the
        // error in the next frame and fails the line; as the last one it would otherwise end the
        // journey as held.
        return sawError ? Outcome::NotYet : when(!longStep.IsRunning());
    }
    const auto step = steps.find(word);
    if (step == steps.end()) return Outcome::Failed;
    step->second(argument);
    return Outcome::Done;
}

// Phase 0 puts the fingers down, phase 1 moves them until the time is up and lifts them, and the
// later phases give the game a few frames to react.
Journey::Outcome Journey::Move(const std::vector<Way>& fingers, float seconds) {
    if (phase > 1) return ++phase > 4 ? Outcome::Done : Outcome::NotYet;
    // Counted from the frame of the touch: with 0.4 seconds from x 640 to 200, after 0.1 the part
    // is 0.25 and the finger at 530. Without a time it is 1, which also avoids a division by 0.
    const float part = seconds > 0 ? std::min(1.f, float(Clock::Now() - since) / seconds) : 1;
    for (size_t i = 0; i < fingers.size(); ++i) {
        const auto feed = [&](Touch::Phase touch, Vector2 at) { Input::FeedTouch(int(i) + 1, touch, at); };
        if (phase == 0) {
            feed(Touch::Phase::Began, fingers[i].from);
            continue;
        }
        // The goal is reached by a movement before the finger is lifted, so the whole way counts
        // as dragged.
        feed(Touch::Phase::Moved, Lerp(fingers[i].from, fingers[i].to, part));
        if (part >= 1) feed(Touch::Phase::Ended, fingers[i].to);
    }
    if (phase == 0 || part >= 1) ++phase;
    return Outcome::NotYet;
}

} // namespace engine
