#pragma once
#include "core/singletons/mono_singleton.h"
#include "match3/input/handlers.h"
#include "match3/kinds/features.h"

namespace Match3Engine {

// Makes presses, taps and swaps of a finger's places in the world. All fingers count as one.
class DeviceToGameInputAdapter {
public:
    static constexpr float MOVE_STEP = 0.4f; // from the middle of the pressed slot; further is a swap

    void PointerDown(Vector3 worldPosition, IHandlerVisitor& visitor);
    void PointerMove(Vector3 worldPosition, IHandlerVisitor& visitor);
    void PointerUp(Vector3 worldPosition, IHandlerVisitor& visitor);
    void Forget() { LetGo(); }

private:
    void Hold(Vector3 worldPosition);
    Ref<Slot> LetGo();

    Ref<Slot> pressed;       // until it is let go or swapped
    Ref<ImpulsFeature> held; // its chip, which follows the finger a little
};

// The player's fingers on the board. It hands what they do to the slot under them, together with the way of playing
// that is on. While it is locked it doesn't look at them, and nothing is made up for later.
class ControlAssistant : public MonoSingleton<ControlAssistant> {
public:
    // With normal play.
    void InitInput();
    void DeInitInput() { listening = false; }

    // The level's one switch: the last call counts. It is locked to begin with.
    void LockInput() { lockInput = true; }
    void UnlockInput() { lockInput = false; }
    // Besides that, for pieces while they move by themselves.
    Holds busy;
    bool IsInputLocked() const { return lockInput || busy.Any(); }

    void SetVisitor(IHandlerVisitor& visitor);
    IHandlerVisitor& CurrentVisitor() const;
    template <class T> T* GetCurrentVisitor() const { return dynamic_cast<T*>(&CurrentVisitor()); }
    bool IsCurrentHandlerDefault() const;

    void OnFrame() override;

private:
    DeviceToGameInputAdapter adapter;
    IHandlerVisitor* handleVisitor = nullptr; // they live as long as the process
    bool listening = false, lockInput = true;
};

inline const Ref<ControlAssistant>& Control() { return ControlAssistant::Instance(); }

} // namespace Match3Engine
