/*
 * Changes values over time: each tween keeps its time, loops, easing and hooks in a shared state,
 * and handles only point to that state. AdvanceAll takes one step per frame through the list of
 * states; Advance turns seconds into a moment of all loops together, StepTo calls Begin once and
 * then Show, and Show writes plain numbers, a place on a path, or the parts of a sequence. Parts
 * of a sequence leave the list and are moved by their row alone. Hooks may rewind, end or make
 * tweens while a step runs, so steps compare the revision after each hook and stop when it has
 * changed. Configure a tween before its first step, since Begin reads the start values and fixes
 * the end.
 */
#include "engine/animation/tween.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/scene_object.h"

#include <limits>

namespace engine {

namespace {

// Infinity lets the comparisons with the total stay as they are: no elapsed time ever reaches it,
// so an endless tween never finishes by itself.
constexpr double NoEnd = std::numeric_limits<double>::infinity();
// Ten steps of 0.1 add up to 0.9999999999999999; without this slack a tween of one second would
// need another frame to end.
constexpr double Moment = 1e-6; // sums of frame times miss round numbers by less

// Calls a hook that may be replaced, or end its tween, while it runs.
template <class... Args> void Run(Action<Args...>& hook, Args... args) {
    // The hook is moved into a local so that assigning a new one from inside doesn't destroy the
    // one that is running. It goes back only if the place is still empty, so a replacement stays.
    // While it runs the place is empty, so a hook that leads to itself again isn't called twice.
    if (!hook) return;
    Action<Args...> running = std::move(hook);
    hook = nullptr;
    Guard(nullptr, [&] { running.Call(args...); });
    if (!hook.IsSet()) hook = std::move(running);
}

} // namespace

// ---- What all kinds share: time, loops, easing, hooks

struct Tween::State {
    virtual ~State() = default;
    // Notes where it starts.
    virtual void Begin() {}
    // Shows how things look at this moment of all loops together.
    virtual void Show(double at, bool calls) = 0;
    // A hook may hold a handle to its own tween, which would keep the state alive for ever;
    // emptying the hooks breaks such a circle.
    virtual void Release() { onStart = onUpdate = then = finally = nullptr; }

    // Counts all loops but not the delay, and takes no account of speed, which Advance applies to
    // the seconds instead.
    double Total() const { return loops < 0 ? NoEnd : duration * loops; }
    int64_t RunAt(double at) const {
        // Without a duration there is nothing to divide by, so the tween stands at the end of its
        // last run at once.
        if (duration <= 0) return std::max(loops, 1) - 1;
        const auto run = int64_t(at / duration);
        // The very end still belongs to the last run: with a duration of 2 and 3 loops, moment 6
        // gives run 3, held at 2, and PartAt then answers 1 rather than 0.
        return loops > 0 ? std::min<int64_t>(run, loops - 1) : run;
    }
    // How much of this run's time has passed, back and forth considered.
    double PartAt(double at, int64_t run) const {
        // Back and forth mirrors the odd runs: with a duration of 2, moment 3.5 lies in run 1 at
        // 0.75, which becomes 0.25.
        const double part = duration > 0 ? std::min(at / duration - double(run), 1.0) : 1;
        return loop == Loop::BackAndForth && run % 2 ? 1 - part : part;
    }
    float Ease(double part) const {
        // A custom ease without a curve goes evenly.
        if (ease != engine::Ease::Custom) return Eased(ease, float(part));
        return curve.IsEmpty() ? float(part) : curve.At(float(part));
    }

    bool TargetIsThere() const { return (!hasSubject || subject.Present()) && (!hasTarget || target.Present()); }
    // Moves to a moment of all loops. Without calls it shows the values silently: OnStart and
    // OnUpdate don't run and started stays as it is, so OnStart still comes with the first step
    // that calls.
    void StepTo(double to, bool calls) {
        if (!TargetIsThere()) return;
        const int was = revision;
        if (!started && calls) {
            started = true;
            // This comes before Begin, so the start values are read after whatever the hook has
            // changed. If the hook rewinds or ends the tween, the step must go no further.
            Run(onStart);
            if (revision != was) return;
        }
        if (!begun) {
            begun = true;
            Begin();
        }
        // Set before Show, so that hooks called from inside it find the new time.
        elapsed = to;
        Show(to, calls);
        if (calls && revision == was) Run(onUpdate);
    }
    // Takes the seconds of one frame. The speed also shortens or stretches the delay, as both are
    // measured in the seconds multiplied here.
    void Advance(double seconds) {
        if (!TargetIsThere()) return Die();
        seconds *= speed;
        // Going backwards ignores the delay and just stops at the start; Then and Finally don't
        // run there.
        if (backwards) {
            StepTo(std::max(elapsed - seconds, 0.0), true);
            if (elapsed <= Moment) playing = false;
            return;
        }
        if (waited < delay - Moment) {
            waited += seconds;
            if (waited < delay - Moment) return;
            // What the frame has left after the delay counts for the tween: with a delay of 0.5,
            // 0.45 waited and a step of 0.1, it starts with 0.05.
            seconds = std::max(waited - delay, 0.0);
        }
        const int was = revision;
        const double total = Total(), to = elapsed + seconds;
        const bool ends = to >= total - Moment;
        // The last step goes to the total exactly, so that the end values are met and not passed.
        StepTo(ends ? total : to, true);
        if (ends && revision == was) Finish();
    }
    // It has come to its end.
    void Finish() {
        playing = false;
        // Finish may come while the delay still runs; a kept tween that is played on without a
        // rewind shouldn't wait for the rest.
        waited = delay;
        const int was = revision;
        Run(then);
        if (revision != was) return; // a hook has started the tween again
        Pay();
        if (!keep && revision == was) Die();
    }
    // Both the end and the death of a tween lead here, and the flag lets Finally run for whichever
    // comes first. Rewind clears it.
    void Pay() {
        if (!std::exchange(paid, true)) Run(finally);
    }
    virtual void Die() {
        // The flag changes before Finally runs, so a hook that kills the tween again finds nothing
        // left to do. The new revision stops steps that are still under way.
        if (!std::exchange(alive, false)) return;
        playing = false;
        elapsed = 0;
        ++revision;
        Pay();
    }
    void Play() {
        if (!alive) return;
        // AdvanceAll gives no time to a tween in the frame noted here. One that is playing already
        // keeps its note, so playing it again costs it no frame.
        if (!playing) since = Clock::Frame();
        playing = true;
    }
    void Rewind() {
        if (!alive) return;
        // Changes first, so that a step whose hook called this notices it and doesn't write over
        // the start.
        ++revision;
        // A tween that hasn't begun has changed nothing and needs no putting back. begun stays set
        // afterwards, so a second run uses the start and end of the first and relative values
        // aren't added twice.
        if (begun) StepTo(0, false);
        elapsed = waited = 0;
        playing = backwards = started = paid = false;
    }

    std::string id;
    Life subject, target; // what it changes, and whom it is looked up by
    const SceneObject* object = nullptr;
    // elapsed runs over all loops and leaves out the delay, which waited counts separately.
    double duration = 0, delay = 0, waited = 0, elapsed = 0;
    Curve curve;
    Action<> onStart, onUpdate, then, finally;
    int64_t since = 0; // the frame in which it began to play: time counts from the next one on
    int revision = 0;  // changes when it is rewound or ends, so that a step notices that a hook did so
    int loops = 1;
    float speed = 1;
    engine::Ease ease = engine::Ease::Default;
    Loop loop = Loop::Again;
    bool hasSubject = false, hasTarget = false, alive = true, playing = true, backwards = false, unscaled = false;
    // begun means that the start values are fixed and survives a rewind; started means that
    // OnStart has run and doesn't.
    bool keep = false, begun = false, started = false, paid = false, relative = false;
    bool inner = false; // a part of a sequence
};

// ---- From one value to another

struct Tween::Values : State {
    // Fixes both ends. Relative and added ends are moved by the start first, then the nearer way
    // is sought from the result: from 350 to 10 the remainder of -340 is 20, so the end becomes
    // 370.
    void Begin() override {
        if (!startGiven) get(from);
        for (int i = 0; i < count; ++i) {
            if (relative || turn == Turn::Added) end[i] += from[i];
            if (turn == Turn::Shortest) end[i] = from[i] + std::remainder(end[i] - from[i], 360.f);
        }
    }
    void Show(double at, bool) override {
        const int64_t run = RunAt(at);
        float way = Ease(PartAt(at, run));
        if (swings) way = Swing(way);
        // Each finished run adds a whole way: from 0 to 10, halfway through run 2, the way is 2.5
        // and the value 25.
        if (loop == Loop::Onwards) way += float(run);
        float now[4];
        // At a way of 1 the end is taken as it is, since the sum could miss it by a rounding
        // error.
        for (int i = 0; i < count; ++i) now[i] = way == 1 ? end[i] : from[i] + (end[i] - from[i]) * way;
        Put(now);
    }
    // A sine that fades evenly to nothing. With 2 swings, t = 0.25 gives 0.75 and t = 0.75 gives
    // -0.25, which elasticity scales. The end is exactly 0, so the object comes back to where it
    // started.
    float Swing(float t) const {
        const float out = (1 - t) * std::sin(Pi * float(swings) * t);
        return t >= 1 ? 0 : out < 0 ? out * elasticity : out;
    }
    // Works on the numbers in place, so callers must pass a copy that they can spare.
    void Put(float* now) {
        if (wholeSteps)
            for (int i = 0; i < count; ++i) now[i] = std::round(now[i]);
        // Axes that are left out are read anew each time and written back unchanged, so others can
        // move them meanwhile. Bit i stands for number i: XY is 3 and keeps numbers 2 and 3.
        if (axes != Axis::All) {
            float there[4];
            get(there);
            for (int i = 0; i < count; ++i)
                if (!(int(axes) >> i & 1)) now[i] = there[i];
        }
        set(now);
    }
    void Release() override {
        State::Release();
        get = nullptr;
        set = nullptr;
    }

    // Empty for Tween::Number, which has nothing to read; its start must then be given.
    std::function<void(float*)> get;
    std::function<void(const float*)> set;
    float from[4] = {}, end[4] = {};
    // No swings means a plain way from start to end.
    int count = 0, swings = 0;
    float elasticity = 1;
    Axis axes = Axis::All;
    Turn turn = Turn::Full;
    bool startGiven = false, wholeSteps = false;
};

// ---- Along a path

struct Tween::Way : Values {
    static constexpr int Steps = 10; // for measuring a stretch between two points

    // Puts the start before the given points and measures the path in short straight pieces. Three
    // given points make four, with three stretches and 31 lengths, the first being 0. It must run
    // only once, as it changes the points themselves.
    void Begin() override {
        if (!startGiven) get(from);
        const Vector3 start{from[0], from[1], from[2]};
        if (relative)
            for (Vector3& p : points) p += start;
        points.insert(points.begin(), start);
        lengths.assign(1, 0);
        Vector3 last = start;
        for (size_t i = 0; i + 1 < points.size(); ++i)
            for (int step = 1; step <= Steps; ++step) {
                const Vector3 next = Between(i, float(step) / Steps);
                lengths.push_back(lengths.back() + (next - last).Length());
                last = next;
            }
    }
    // The curve is a Catmull-Rom spline: it meets a at t = 0 and b at t = 1, and the neighbours
    // bend it between them. At either end of the path the missing neighbour is b or a mirrored at
    // the last point.
    Vector3 Between(size_t i, float t) const {
        const Vector3 a = points[i], b = points[i + 1];
        if (kind == PathKind::Straight) return Lerp(a, b, t);
        const Vector3 before = i ? points[i - 1] : a * 2 - b;
        const Vector3 after = i + 2 < points.size() ? points[i + 2] : b * 2 - a;
        return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
                (a * 3 - before - b * 3 + after) * (t * t * t)) *
               0.5f;
    }
    void Show(double at, bool calls) override {
        const int64_t run = RunAt(at);
        // An ease that overshoots is held at the ends, as there is no path beyond them. The eased
        // part is a share of the length, not of the points, which keeps the speed even where
        // points lie unevenly.
        const float part = std::clamp(Ease(PartAt(at, run)), 0.f, 1.f), way = part * lengths.back();
        const auto after = std::upper_bound(lengths.begin(), lengths.end(), way);
        Vector3 now = points.back();
        // The length found is the first one greater than the way, so the piece before it has a
        // real length and the division is sound. A path without any length finds none and stays at
        // its last point.
        if (part < 1 && after != lengths.end()) {
            const size_t step = size_t(after - lengths.begin()) - 1;
            const float t = (way - lengths[step]) / (lengths[step + 1] - lengths[step]);
            // Ten steps make a stretch: step 23 with t = 0.5 is 0.35 along stretch 2.
            now = Between(step / Steps, (float(step % Steps) + t) / Steps);
        }
        float numbers[4] = {now.x, now.y, now.z};
        Put(numbers);
        if (run != lastRun) {
            // A step that crosses into the next run first reports the points that the old run had
            // still to reach, before the count starts over.
            if (calls && run > lastRun) Pass(lengths.back());
            nextPoint = 0;
            lastRun = run;
        }
        if (calls)
            Pass(way);
        else
            while (nextPoint && LengthAt(nextPoint - 1) >= way) --nextPoint;
    }
    // Every tenth length belongs to a point: point 2 is at lengths[20].
    float LengthAt(size_t point) const { return lengths[point * Steps]; }
    void Pass(float way) {
        const int was = revision;
        // The count goes up before the hook runs, so a hook that rewinds the tween has its reset
        // count left alone.
        while (nextPoint < points.size() && LengthAt(nextPoint) <= way && revision == was)
            Run(onWaypoint, int(nextPoint++));
    }
    void Release() override {
        Values::Release();
        onWaypoint = nullptr;
    }

    std::vector<Vector3> points;
    std::vector<float> lengths; // from the start to each step
    PathKind kind = PathKind::Curved;
    Action<int> onWaypoint;
    size_t nextPoint = 0;
    int64_t lastRun = 0;
};

// ---- Others in a row

struct Tween::Row : State {
    struct Part {
        double start, end;
        std::shared_ptr<State> tween; // or a call
        Action<> call;
        // reached: the row has been at or past the part's start. done: at or past its end, so
        // later steps onwards skip it.
        bool done = false, reached = false;
    };
    // The ease bends the time of the whole row, so an even one lets the parts go at their own
    // pace.
    Row() { ease = engine::Ease::Linear; }

    // Plays every run boundary between the last step and this one, so that parts near the end of a
    // run aren't skipped by a long frame, and then travels to the place within the current run.
    void Show(double to, bool calls) override {
        const int was = revision;
        const int64_t run = RunAt(to);
        // Very short rows needn't be played thousands of times in a frame.
        if (std::abs(run - lastRun) > 100) lastRun = run - (run > lastRun ? 1 : -1);
        while (run != lastRun && revision == was) {
            const bool onwards = run > lastRun, mirrored = loop == Loop::BackAndForth && lastRun % 2;
            // Leaves the old run at the side where it ends: the far end going onwards, the start
            // for a mirrored run, and the other way round going back. Inner calls only happen
            // onwards.
            Travel(onwards != mirrored ? duration : 0, calls && onwards);
            // Unless it goes back and forth, the next run begins at the other side, and the parts
            // are put back there silently.
            if (loop != Loop::BackAndForth && revision == was) Travel(onwards ? 0 : duration, false);
            lastRun += onwards ? 1 : -1;
        }
        if (revision == was) Travel(Ease(PartAt(to, run)) * duration, calls);
    }
    // Moves the row's own time, already eased and within one run, and takes along the parts that
    // lie on the way.
    void Travel(double to, bool calls) {
        const int was = revision;
        const double from = std::exchange(at, to);
        if (to >= from) {
            // Standing silently at the start must not touch the parts that start at 0, or they
            // would begin before the row plays.
            if (to == 0 && !calls) return;
            // The parts are sorted by start, so the first that lies ahead ends the search.
            for (size_t i = 0; i < parts.size() && parts[i].start <= to + Moment && revision == was; ++i) {
                Part& part = parts[i];
                if (part.done || (part.tween && !part.tween->alive)) continue;
                part.reached = true;
                // Noted before any hook runs. A call that is passed silently counts as done too
                // and isn't made up for later.
                part.done = to >= part.end - Moment;
                if (!part.tween) {
                    if (calls) Run(part.call);
                    continue;
                }
                // A copy keeps the tween in existence while its hooks run.
                const std::shared_ptr<State> tween = part.tween;
                const bool ends = part.done;
                // A tween that fails costs the others nothing.
                if (!Guard(nullptr, [&] { tween->StepTo(ends ? tween->Total() : to - part.start, calls); }))
                    tween->Die();
                else if (ends && calls && revision == was && tween->TargetIsThere()) {
                    // Parts don't go through Finish, which would kill them although a later run
                    // may need them. Then comes with each run, but Finally only once, as going
                    // back doesn't clear paid.
                    Run(tween->then);
                    tween->Pay();
                }
            }
        } else {
            // Backwards in reverse order, so that where parts change the same thing the earliest
            // has the last word and the first start value returns.
            for (size_t i = parts.size(); i-- > 0 && revision == was;) {
                Part& part = parts[i];
                // Parts wholly before the new place keep their state. A call exactly there has
                // start and end equal to it and is undone, so it comes again on the way onwards.
                if (!part.reached || (part.end <= to && part.start < to)) continue;
                part.done = false;
                if (part.tween) part.tween->StepTo(std::max(to - part.start, 0.0), false);
                if (part.start >= to) {
                    part.reached = false;
                    // Lets OnStart run again when the part is next entered.
                    if (part.tween) part.tween->started = false;
                }
            }
        }
    }
    // The row's revision changes first, which stops a Travel under way; then the parts die, and
    // those that haven't run their Finally do so.
    void Die() override {
        State::Die();
        for (size_t i = 0; i < parts.size(); ++i)
            if (parts[i].tween) parts[i].tween->Die();
    }
    void Release() override {
        State::Release();
        for (Part& part : parts) {
            part.call = nullptr;
            if (part.tween) part.tween->Release();
        }
    }

    std::vector<Part> parts; // by their start
    // at is the place within the run that Travel last went to; lastStart is where Join puts its
    // tween.
    double at = 0, lastStart = 0;
    int64_t lastRun = 0;
};

// ---- Making them

std::vector<std::shared_ptr<Tween::State>> Tween::all;

Tween Tween::Add(std::shared_ptr<State> s, const Watched* subject, float seconds) {
    s->duration = std::max(seconds, 0.f);
    s->since = Clock::Frame();
    const Tween tween(std::move(s));
    if (subject) {
        // Kept apart from the target, so that Target can change whom the tween is looked up by
        // while it still ends with the thing that it changes.
        tween.state->subject = subject->LifeNote();
        tween.state->hasSubject = true;
        tween.Target(subject);
    }
    all.push_back(tween.state);
    return tween;
}

// The numbers behind to are copied at once, so the pointer need only be good during the call.
// There is room for four.
Tween Tween::Make(const Watched* target, int count, std::function<void(float*)> get,
                  std::function<void(const float*)> set, const float* to, float seconds) {
    auto values = std::make_shared<Values>();
    values->count = count;
    values->get = std::move(get);
    values->set = std::move(set);
    std::copy_n(to, count, values->end);
    return Add(std::move(values), target, seconds);
}

Tween Tween::Move(const Ref<SceneObject>& object, Vector3 to, float seconds) {
    return Property(object, &SceneObject::Position, &SceneObject::SetPosition, to, seconds);
}
Tween Tween::MoveLocal(const Ref<SceneObject>& object, Vector3 to, float seconds) {
    return Property(object, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition, to, seconds);
}
Tween Tween::Scale(const Ref<SceneObject>& object, Vector3 to, float seconds) {
    return Property(object, &SceneObject::LocalScale, &SceneObject::SetLocalScale, to, seconds);
}
Tween Tween::Rotate(const Ref<SceneObject>& object, Vector3 to, float seconds, Turn turn) {
    const Tween tween = Property(object, &SceneObject::Angles, &SceneObject::SetAngles, to, seconds);
    // Nothing has been read yet, as Begin waits for the first step, so the turn can still be set
    // here.
    tween.AsValues()->turn = turn;
    return tween;
}
Tween Tween::RotateLocal(const Ref<SceneObject>& object, Vector3 to, float seconds, Turn turn) {
    const Tween tween = Property(object, &SceneObject::LocalAngles, &SceneObject::SetLocalAngles, to, seconds);
    tween.AsValues()->turn = turn;
    return tween;
}

Tween Tween::Path(const Ref<SceneObject>& object, std::vector<Vector3> points, float seconds, PathKind kind,
                  bool local) {
    // The functions below hold a bare pointer; StepTo asks whether the object is still there
    // before Begin or Show can use it.
    SceneObject* target = &*object;
    auto way = std::make_shared<Way>();
    way->count = 3;
    way->points = std::move(points);
    way->kind = kind;
    way->get = [target, local](float* into) {
        const Vector3 at = local ? target->LocalPosition() : target->Position();
        std::memcpy(into, &at, sizeof at);
    };
    way->set = [target, local](const float* from) {
        const Vector3 at(from[0], from[1], from[2]);
        if (local)
            target->SetLocalPosition(at);
        else
            target->SetPosition(at);
    };
    return Add(std::move(way), target, seconds);
}

Tween Tween::Punch(Tween tween, float seconds, int swings, float elasticity) {
    Values* values = tween.AsValues();
    values->relative = true;
    // 10 swings a second over 0.5 seconds give 5 - 1 = 4 half waves; short punches still get one.
    values->swings = std::max(int(float(swings) * seconds) - 1, 1);
    values->elasticity = elasticity;
    return tween;
}

Tween Tween::Number(float from, float to, float seconds, std::function<void(float)> step) {
    const Tween tween = Make(
        nullptr, 1, nullptr, [step = std::move(step)](const float* value) { step(*value); }, &to, seconds);
    Values* values = tween.AsValues();
    values->from[0] = from;
    // There is no getter, so Begin must not try to read a start.
    values->startGiven = true;
    return tween;
}

// ---- How it goes

Tween::Values* Tween::AsValues() const { return dynamic_cast<Values*>(state.get()); }
Tween::Row* Tween::AsRow() const {
    Row* row = dynamic_cast<Row*>(state.get());
    if (!row && state) Log::Error("only a sequence can hold other tweens");
    return row;
}

const Tween& Tween::Delay(float seconds) const {
    if (state) state->delay = std::max(seconds, 0.f);
    return *this;
}
const Tween& Tween::Ease(engine::Ease ease) const {
    if (state) state->ease = ease;
    return *this;
}
const Tween& Tween::Ease(Curve curve) const {
    if (!state) return *this;
    state->ease = engine::Ease::Custom;
    state->curve = std::move(curve);
    return *this;
}
const Tween& Tween::Ease(engine::Ease ease, const Curve& custom) const {
    return ease == engine::Ease::Custom ? Ease(custom) : Ease(ease);
}
const Tween& Tween::Loops(int count, Loop kind) const {
    if (!state) return *this;
    // A count of 0 becomes one run, and every negative count becomes -1.
    state->loops = count < 0 ? -1 : std::max(count, 1);
    state->loop = kind;
    return *this;
}
const Tween& Tween::Relative() const {
    if (state) state->relative = true;
    return *this;
}
// Writes the start at once, so it shows even during the delay. A start with another count of
// numbers than the tween has is ignored.
const Tween& Tween::From(const float* start, int count) const {
    Values* values = AsValues();
    if (!values || values->count != count) return *this;
    StartAt(start);
    float now[4];
    std::copy_n(start, count, now);
    values->Put(now);
    return *this;
}
void Tween::StartAt(const float* start) const {
    Values* values = AsValues();
    std::copy_n(start, values->count, values->from);
    values->startGiven = true;
}
const Tween& Tween::Only(Axis axes) const {
    // Put reads the numbers that it leaves alone, so this needs a getter and does nothing for
    // Tween::Number.
    if (Values* values = AsValues(); values && values->get) values->axes = axes;
    return *this;
}
const Tween& Tween::WholeSteps() const {
    if (Values* values = AsValues()) values->wholeSteps = true;
    return *this;
}
const Tween& Tween::Speed(float factor) const {
    // At 0 it stands still, delay included, but counts as playing.
    if (state) state->speed = std::max(factor, 0.f);
    return *this;
}
const Tween& Tween::Unscaled() const {
    if (state) state->unscaled = true;
    return *this;
}
const Tween& Tween::Paused() const {
    if (state) state->playing = false;
    return *this;
}
const Tween& Tween::Keep() const {
    if (state) state->keep = true;
    return *this;
}
const Tween& Tween::Id(std::string id) const {
    if (state) state->id = std::move(id);
    return *this;
}
// Changes the lookup, and the tween now also ends when this target goes. For a component its
// object is noted too, so that a search by object and id finds it.
const Tween& Tween::Target(const Watched* target) const {
    if (!state || !target) return *this;
    state->target = target->LifeNote();
    state->hasTarget = true;
    const auto* component = dynamic_cast<const Component*>(target);
    state->object = component ? &component->Object() : dynamic_cast<const SceneObject*>(target);
    return *this;
}

const Tween& Tween::OnStart(Action<> call) const {
    if (state) state->onStart = std::move(call);
    return *this;
}
const Tween& Tween::OnUpdate(Action<> call) const {
    if (state) state->onUpdate = std::move(call);
    return *this;
}
const Tween& Tween::OnWaypoint(Action<int> call) const {
    if (Way* way = dynamic_cast<Way*>(state.get())) way->onWaypoint = std::move(call);
    return *this;
}
const Tween& Tween::Then(Action<> call) const {
    if (state) state->then = std::move(call);
    return *this;
}
const Tween& Tween::Finally(Action<> call) const {
    if (state) state->finally = std::move(call);
    return *this;
}

// ---- Sequences

Tween Tween::Sequence() { return Add(std::make_shared<Row>(), nullptr, 0); }

// Puts a tween or a call into the row and lets the row grow to hold it. The place is worked out
// here, so a delay or loops set on the tween later don't move it.
const Tween& Tween::Put(double at, const std::shared_ptr<State>& tween, Action<> call) const {
    Row* row = AsRow();
    if (row && row->begun) {
        Log::Error("a sequence that has begun can't grow");
        return *this;
    }
    if (!row || (tween && (tween->inner || !tween->alive || tween.get() == row))) return *this;
    at = std::max(at, 0.0);
    Row::Part part{at, at, tween, std::move(call)};
    if (tween) {
        if (tween->loops < 0) {
            Log::Warning("a tween that loops for ever runs once in a sequence");
            // An endless part would make the row endless too, and nothing after it would get its
            // turn.
            tween->loops = 1;
        }
        // From here on AdvanceAll passes it over and drops it from the list; the row holds it. Its
        // own speed and clock no longer count, as only Advance and AdvanceAll look at them.
        tween->inner = true;
        // Put at 2 with a delay of 0.5 and a duration of 1, it runs from 2.5 to 3.5. Join still
        // uses 2, so a joined tween doesn't inherit the delay.
        part.start += tween->delay;
        part.end = part.start + tween->Total();
        row->lastStart = at;
    }
    row->duration = std::max(row->duration, part.end);
    // Travel needs the parts sorted by start. Equal starts go behind those already there, so they
    // run in the order in which they were added.
    const auto later = std::upper_bound(row->parts.begin(), row->parts.end(), part.start,
                                        [](double start, const Row::Part& p) { return start < p.start; });
    row->parts.insert(later, std::move(part));
    return *this;
}
const Tween& Tween::Append(const Tween& tween) const {
    return state && tween.state ? Put(state->duration, tween.state, nullptr) : *this;
}
const Tween& Tween::Join(const Tween& tween) const {
    Row* row = AsRow();
    return row && tween.state ? Put(row->lastStart, tween.state, nullptr) : *this;
}
const Tween& Tween::Insert(double at, const Tween& tween) const {
    return tween.state ? Put(at, tween.state, nullptr) : *this;
}
const Tween& Tween::Wait(float seconds) const {
    // After a row of 1 second, waiting 0.5 sets both to 1.5, so that Append and Join alike start
    // after the pause.
    if (Row* row = AsRow()) row->lastStart = row->duration += std::max(seconds, 0.f);
    return *this;
}
const Tween& Tween::WaitFirst(float seconds) const {
    Row* row = AsRow();
    if (!row) return *this;
    const double wait = std::max(seconds, 0.f);
    // All move by the same amount, so the order by start holds.
    for (Row::Part& part : row->parts) {
        part.start += wait;
        part.end += wait;
    }
    row->duration += wait;
    row->lastStart += wait;
    return *this;
}
const Tween& Tween::Call(Action<> call) const { return state ? Put(state->duration, nullptr, std::move(call)) : *this; }
const Tween& Tween::CallAt(double at, Action<> call) const { return Put(at, nullptr, std::move(call)); }

// ---- Control

void Tween::Play() const {
    if (!state) return;
    state->backwards = false;
    // A kept tween that stands at its end doesn't move; it needs Rewind or Restart first.
    if (state->elapsed < state->Total()) state->Play();
}
void Tween::PlayBackwards() const {
    if (!state || !state->alive) return;
    state->backwards = true;
    state->Play();
}
void Tween::Stop() const {
    if (state) state->playing = false;
}
void Tween::Rewind() const {
    if (state) state->Rewind();
}
void Tween::Restart(bool withDelay) const {
    if (!state || !state->alive) return;
    state->Rewind();
    if (!withDelay) state->waited = state->delay;
    state->Play();
}
// Jumps to the end, skipping what is left of the delay. Without inner calls OnStart and OnUpdate
// are left out as well, but Then and Finally still run.
void Tween::Finish(bool withInnerCalls) const {
    if (!state || !state->alive || IsEndless()) return;
    const double total = state->Total();
    if (!state->playing && state->begun && state->elapsed >= total) return; // it has reached its end already
    if (!state->TargetIsThere()) return state->Die();
    // A hook may drop the last handle, even the one this was called on, so the state is held here
    // until the end.
    const std::shared_ptr<State> held = state;
    const int was = held->revision;
    held->backwards = false;
    held->StepTo(total, withInnerCalls);
    if (held->revision == was) held->Finish();
}
void Tween::Kill() const {
    if (const std::shared_ptr<State> held = state) held->Die();
}
void Tween::GoTo(double seconds) const {
    if (!state || !state->alive) return;
    // A jump counts as being past the delay.
    state->waited = state->delay;
    state->StepTo(std::clamp(seconds, 0.0, state->Total()), false);
}
// The present value becomes the new start, and time begins again at 0. The hooks and loops stay.
void Tween::Retarget(const float* to, int count, float seconds) const {
    Values* values = AsValues();
    if (!values || !values->alive || values->count != count || !values->TargetIsThere()) return;
    if (values->get) {
        values->get(values->from);
    } else if (values->begun) {
        // Without a getter the present value is worked out from the time: from 0 to 10, evenly, at
        // half the time gives a new start of 5.
        const float way = values->Ease(values->PartAt(values->elapsed, values->RunAt(values->elapsed)));
        for (int i = 0; i < count; ++i) values->from[i] += (values->end[i] - values->from[i]) * way;
    }
    std::copy_n(to, count, values->end);
    if (seconds >= 0) values->duration = seconds;
    // Keeps Begin from reading the start or adding to the end once more.
    values->begun = true;
    values->elapsed = 0;
    // Play only notes the frame for a tween that stands still, so it is stopped first and its time
    // counts from the next frame.
    values->playing = false;
    values->Play();
}

bool Tween::IsAlive() const { return state && state->alive; }
bool Tween::IsPlaying() const { return state && state->playing; }
// A kept tween is alive after its end, so it also counts as ended when it stands still at its full
// time.
bool Tween::HasEnded() const { return !IsAlive() || (!state->playing && state->begun && state->elapsed >= Duration()); }
bool Tween::IsEndless() const { return state && state->loops < 0; }
double Tween::Duration() const { return state ? state->Total() : 0; }
double Tween::Elapsed() const { return state ? state->elapsed : 0; }
float Tween::Progress() const {
    if (!state || state->duration <= 0) return 0;
    if (IsEndless()) return float(std::fmod(state->elapsed, state->duration) / state->duration);
    return float(state->elapsed / state->Total());
}

// ---- All of a target

template <class F> int Tween::Each(const Ref<Watched>& target, F&& act) {
    if (!target) return 0;
    int count = 0;
    const Life life = target->LifeNote();
    // Goes by index up to the old size, because hooks may add tweens, which can move the list's
    // storage. Those added meanwhile are neither counted nor touched. The handle passed on holds
    // its own share of the state.
    for (size_t i = 0, end = all.size(); i < end; ++i) {
        const std::shared_ptr<State>& s = all[i];
        if (!s->alive || s->inner || !s->hasTarget || !(s->target == life)) continue;
        ++count;
        act(Tween(s));
    }
    return count;
}
template <class F> int Tween::Each(const Ref<SceneObject>& object, std::string_view id, F&& act) {
    if (!object) return 0;
    int count = 0;
    for (size_t i = 0, end = all.size(); i < end; ++i) {
        const std::shared_ptr<State>& s = all[i];
        // Matches on the noted object, so tweens of its components are found as well.
        if (!s->alive || s->inner || s->object != object.Get() || s->id != id || !s->TargetIsThere()) continue;
        ++count;
        act(Tween(s));
    }
    return count;
}

int Tween::Kill(const Ref<Watched>& target) {
    return Each(target, [](const Tween& t) { t.Kill(); });
}
int Tween::Complete(const Ref<Watched>& target) {
    return Each(target, [](const Tween& t) { t.Complete(); });
}
int Tween::Kill(const Ref<SceneObject>& object, std::string_view id) {
    return Each(object, id, [](const Tween& t) { t.Kill(); });
}
int Tween::Complete(const Ref<SceneObject>& object, std::string_view id) {
    return Each(object, id, [](const Tween& t) { t.Complete(); });
}
int Tween::Restart(const Ref<SceneObject>& object, std::string_view id) {
    return Each(object, id, [](const Tween& t) { t.Restart(); });
}
bool Tween::IsPlaying(const Ref<Watched>& target) {
    bool playing = false;
    Each(target, [&](const Tween& t) { playing |= t.IsPlaying(); });
    return playing;
}
bool Tween::IsPlaying(const Ref<SceneObject>& object, std::string_view id) {
    bool playing = false;
    Each(object, id, [&](const Tween& t) { playing |= t.IsPlaying(); });
    return playing;
}
int Tween::CountPlaying() {
    return int(std::count_if(all.begin(), all.end(), [](const auto& s) { return s->playing && !s->inner; }));
}

void Tween::AdvanceAll() {
    const int64_t frame = Clock::Frame();
    const double scaled = Clock::Delta(), unscaled = Clock::UnscaledDelta();
    bool someEnded = false;
    // Those made meanwhile begin in the next frame.
    for (size_t i = 0, end = all.size(); i < end; ++i) {
        // Refers to the state and not to its place in the list, which may move when a hook makes
        // another tween.
        State& s = *all[i];
        if (s.playing && !s.inner) {
            try {
                // In its first frame a tween still takes a step of no time, so one without delay
                // reads and shows its start at once.
                s.Advance(s.since == frame ? 0 : s.unscaled ? unscaled : scaled);
            } catch (...) {
                LogCaught("a tween of " + (s.object ? s.object->Path() : std::string("nobody")));
                s.Die();
            }
        } else if (s.alive && !s.inner && (!s.TargetIsThere() || (!s.hasTarget && all[i].use_count() == 1))) {
            s.Die(); // nobody holds it who could start it
        }
        someEnded |= !s.alive || s.inner;
    }
    if (!someEnded) return;
    // What their hooks hold may itself make or end tweens when it goes.
    const auto ended =
        std::stable_partition(all.begin(), all.end(), [](const auto& s) { return s->alive && !s->inner; });
    // They leave the list before any hook is destroyed, so what that sets off finds the list
    // whole.
    std::vector<std::shared_ptr<State>> gone(std::make_move_iterator(ended), std::make_move_iterator(all.end()));
    all.erase(ended, all.end());
    for (const auto& s : gone)
        if (!s->inner) s->Release();
}

// The list is emptied before the first release, so the loop walks a list that nothing else can
// change. Handles keep their states, but nothing advances those any more.
void Tween::Clear() {
    for (const auto& s : std::exchange(all, {})) s->Release(); // hooks may hold objects that hold other tweens
}

// The values are bits, so XY is 1 + 2 and All is 1 + 2 + 4 + 8; other combinations have no name
// here.
void Describe(EnumNames<Axis>& e) {
    e.Add("X", Axis::X)
        .Add("Y", Axis::Y)
        .Add("Z", Axis::Z)
        .Add("XY", Axis::XY)
        .Add("Alpha", Axis::Alpha)
        .Add("All", Axis::All);
}
void Describe(EnumNames<Turn>& e) {
    e.Add("Shortest", Turn::Shortest).Add("Full", Turn::Full).Add("Added", Turn::Added);
}
void Describe(EnumNames<Loop>& e) {
    e.Add("Again", Loop::Again).Add("BackAndForth", Loop::BackAndForth).Add("Onwards", Loop::Onwards);
}
void Describe(EnumNames<PathKind>& e) { e.Add("Curved", PathKind::Curved).Add("Straight", PathKind::Straight); }

} // namespace engine
