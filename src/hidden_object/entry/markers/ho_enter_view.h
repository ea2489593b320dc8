#pragma once
#include "location/icons/attached_element.h"

class HOEnterSO;
namespace engine {
class ClipPlayer;
class Image;
class Sprite;
} // namespace engine

struct EnterViewStateData {
    enum class State { Unlock, Lock };
    int id = 0, sceneId = 0, roomId = 0;
    State state = State::Lock;
};

// The marker of one room, floating over its place in the location. An open one hops now and then and leads to the entry
// window; a locked one only rattles. It changes its look when it is told to, not when its room opens.
class HOEnterView : public UIAttachedElement {
public:
    static void Describe(ClassInfo<HOEnterView>& c);
    void Init(const Ref<HOEnterSO>& room);
    const Ref<HOEnterSO>& EnterSO() const { return enterSO; }
    int Id() const;

    void UpdateView(); // as its room is, at once
    bool IsLocked() const { return locked; }
    bool NeedUnlockView() const; // it is locked, and its room isn't
    void Lock();
    void Unlock(bool useAnimation);           // one that is open already doesn't play it
    Event<EnterViewStateData> OnStateChanged; // when the new look is complete
    bool InProcess = false;                   // its opening was reported, and is yet to be shown

    void OnButtonClick();
    void OnEnabled() override;

protected:
    void UpdateScale() override;

private:
    void ShowLook();
    void Tell();
    Routine Pulse();

    Ref<SceneObject> hoEnter, lockCondition, unlockCondition;
    Ref<engine::ClipPlayer> animator;
    Ref<engine::Image> enterIcon;
    Ref<engine::Sprite> normalMode, hardMode, superHardMode;
    Vector2 minMax{1, 1}; // its scale at the nearest and the widest view
    bool inverce = false; // the other way round

    Ref<HOEnterSO> enterSO;
    bool locked = true;
};
