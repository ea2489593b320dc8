#pragma once
#include "core/game/game_unit.h"
#include "core/singletons/mono_singleton.h"

class HOEnterView;
struct EnterViewStateData;
struct RewardDialogData;

// The markers of all rooms in the location. When a room has opened and the garden is at rest, the camera goes to its
// marker and the lock comes off; scenarios may also do that themselves.
class HOEntersViewController : public MonoSingleton<HOEntersViewController>, public IGameUnit {
public:
    static void Describe(ClassInfo<HOEntersViewController>& c);

    void UpdateData();   // all look as their rooms are, at once
    void UpdateEnters(); // notices the rooms that have opened

    // The camera goes to a marker, which opens; the second ends with a gift.
    Routine ShowUnlockCutscene(Ref<HOEnterView> marker);
    Routine ShowUnlockCoinsCutscene(Ref<HOEnterView> marker, Shared<RewardDialogData> gift);

    // An id that no marker has is an error line.
    Ref<HOEnterView> GetEnterView(int id) const;
    void UnlockEnter(int id, bool useAnimation);
    void LockEnter(int id);
    void ShowEnter(int id);
    void HideEnter(int id);
    void ShowEnters() { SetAllActive(true); }
    void HideEnters() { SetAllActive(false); }
    Event<const EnterViewStateData&> OnEnterStateChanged;

    void OnFrame() override;
    void OnDestroyed() override;
    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override;

private:
    void SpawnEnters();
    void SetAllActive(bool active);
    void OnMarkerChanged(EnterViewStateData data);
    static bool IsGardenAtRest();

    Ref<HOEnterView> prefab;
    Ref<SceneObject> hoEntersRoot;
    float cameraMoveTime = 0.5f, delayToUnlockEnter = 0.5f;
    std::vector<Ref<HOEnterView>> spawnedEnters;
    RoutineHandle cutscene;
};
