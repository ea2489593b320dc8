#pragma once
#include "core/singletons/mono_singleton.h"

// Calls things later and hosts routines that belong to no component. It creates itself at the first use and lives
// across scenes. Delays are in game seconds. Every timed call has an id of 1 or more; keep -1 where none is pending.
class InvokeHelper : public MonoSingleton<InvokeHelper> {
public:
    // What falls due in one frame runs newest first. A repeating call runs at most once a frame and doesn't catch up.
    static int Invoke(Action<> action, float time, bool repeat = false);
    // With arguments; such calls have no id of their own.
    template <class A>
    static void Invoke(Action<A> action, std::type_identity_t<A> arg, float time, bool repeat = false) {
        AddWithoutId([action, arg] { action(arg); }, time, repeat);
    }
    template <class A, class B>
    static void Invoke(Action<A, B> action, std::type_identity_t<A> a, std::type_identity_t<B> b, float time,
                       bool repeat = false) {
        AddWithoutId([action, a, b] { action(a, b); }, time, repeat);
    }
    // An unknown id is ignored.
    static void RemoveInvoke(int id);
    // The call runs once more and ends.
    static void StopRepeatedInvoke(int id);
    static Action<> GetAction(int id);

    // After a wait: Invoke(action, EndOfFrame()), Invoke(action, Until(...)).
    template <class W>
    requires requires(W wait, engine::Routine::Handle h) { wait.await_suspend(h); }
    static void Invoke(Action<> action, W wait) { Invoke(CallAfter(std::move(action), std::move(wait))); }
    // After a routine, which is started here.
    static void Invoke(Action<> action, Routine routine);
    static RoutineHandle Invoke(Routine routine);

    Event<> OnLateUpdate; // once a frame, after the per-frame hooks of all components
    Event<> OnGUIEvent;

    void Init() override { calls.reserve(64); }
    void OnFrame() override;
    void OnLateFrame() override { OnLateUpdate.Raise(); }
    void OnGui() override { OnGUIEvent.Raise(); }

private:
    struct InvokeData {
        Action<> action;
        double time; // the delay, and the period of a repeating call
        double endTime;
        bool isRepeat;
        int id;
        uint64_t serial;
    };
    static void AddWithoutId(Action<> action, float time, bool repeat);
    void Add(Action<> action, float time, bool repeat, int id);
    InvokeData* Find(int id);
    void Erase(size_t index);
    template <class W> static Routine CallAfter(Action<> action, W wait) {
        co_await wait;
        action();
    }

    std::vector<InvokeData> calls; // in the order in which they were scheduled
    size_t visited = 0;            // the entry that the frame's pass is at; follows removals
    uint64_t lastSerial = 0;
    int counter = 1;
};
