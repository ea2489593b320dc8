#pragma once
#include "sdk/requests/promise.h"

namespace QuillonSDK {

template <class T> struct IOverlayState {
    virtual ~IOverlayState() = default;
    virtual void OnEnterState(T& overlay) = 0;
    virtual void OnExitState() = 0;
    virtual const Shared<Promise<>>& GetExitPromise() const = 0; // of this visit: when the next state may come
};

// What most states have in common. Each may be entered again after it was left.
template <class T>
class BaseOverlayState : public Watched,
                         public IOverlayState<T>,
                         public std::enable_shared_from_this<BaseOverlayState<T>> {
public:
    void OnEnterState(T& overlay) override {
        overlayController = &overlay;
        exitPromise = MakeShared<Promise<>>();
        visit = std::make_unique<Watched>();
    }
    void OnExitState() override { // resolves the exit promise, so call it last
        EndVisit();
        exitPromise->Resolve();
    }
    const Shared<Promise<>>& GetExitPromise() const override { return exitPromise; }

protected:
    // Owns what the state listens to and waits for: from the moment it is left, none of that reaches it any more.
    const Watched* Visit() const { return visit.get(); }
    void EndVisit() { visit.reset(); }

    T* overlayController = nullptr;
    Shared<Promise<>> exitPromise;

private:
    std::unique_ptr<Watched> visit;
};

// Which state an overlay is in, one at a time: the next is entered when the one before has left. A transition that is
// asked for meanwhile only changes where it leads.
template <class T> class OverlayNavigation : public Watched {
public:
    using State = Shared<IOverlayState<T>>;
    explicit OverlayNavigation(T& overlay) : overlay(overlay) {}
    bool IsRunning() const { return bool(state); }

    void Start(State initialState) {
        left.clear();
        state = std::move(initialState);
        ++transitions;
        Enter();
    }
    void Transition(State nextState) {
        if (!state) return;
        left.push_back(std::exchange(state, std::move(nextState)));
        if (!std::exchange(isEntered, false)) return;
        const State leaving = left.back();
        leaving->OnExitState();
        leaving->GetExitPromise()->Done({this, [this, mine = ++transitions] {
                                             if (mine == transitions) Enter();
                                         }});
    }
    void Stop() {
        ++transitions;
        const State leaving = std::exchange(state, nullptr);
        if (std::exchange(isEntered, false)) leaving->OnExitState();
        left.push_back(leaving);
    }

private:
    void Enter() {
        isEntered = true;
        const State entered = state;
        entered->OnEnterState(overlay);
    }

    T& overlay; // which owns this
    State state;
    std::vector<State> left; // one that leads on still has things to do
    bool isEntered = false;
    int transitions = 0;
};

} // namespace QuillonSDK
