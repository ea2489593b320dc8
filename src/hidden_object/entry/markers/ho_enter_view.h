#pragma once
#include "hidden_object/entry/markers/marker_looks.h"
#include "location/icons/attached_element.h"

// The marker of one room, floating over its place in the location. An open one hops now and then and leads to the entry
// window; a locked one only rattles. It changes its look when it is told to, not when its room opens.
class HOEnterView : public UIAttachedElement {
public:
    static void Describe(ClassInfo<HOEnterView>& c);
    void Init(const Ref<HOEnterSO>& room);
    const Ref<HOEnterSO>& EnterSO() const { return enterSO; }
    int Id() const;

    void UpdateView(); // as its room is, at once
    bool IsLocked() const { return !state || state->GetState() == EnterViewStateData::State::Lock; }
    bool NeedUnlockView() const; // it is locked, and its room isn't
    void SetState(Shared<IStateView> look, bool useAnimation);
    void AwaitUnlock(); // nobody sees a lock on a door that stands open
    void Lock() { SetState(MakeShared<LockState>(), false); }
    void Unlock(bool useAnimation);           // one that is open already doesn't play it
    Event<EnterViewStateData> OnStateChanged; // when the new look is complete
    bool InProcess = false;                   // its opening was reported, and is yet to be shown

    void OnButtonClick();
    void OnEnabled() override;

protected:
    void UpdatePosition(Vector3 world) override;
    void UpdateScale() override;
    Vector3 DeathZone(Vector3 at) const override;

private:
    void Tell();
    Routine Pulse();

    HOEnterViewData data;
    Ref<engine::RectTransform> lowerEdge; // a second zone that it keeps out of
    float lift = 0;                       // over whoever stands behind it
    Vector2 minMax{1, 1};                 // its scale at the nearest and the widest view
    bool inverce = false;                 // the other way round

    Ref<HOEnterSO> enterSO;
    Shared<IStateView> state;
};
