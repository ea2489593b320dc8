#pragma once
#include "engine/animation/tween.h"
#include "ui/windows/special_event_dialogs.h"

// An event's small window beside those of a level: before it what the level can bring the event, after it what it
// brought. The event's UIEventPart opens it with them.
struct IProgressCountDialog {
    virtual ~IProgressCountDialog() = default;
    virtual int Priority() const = 0; // the lowest comes first
    virtual bool CanShowPreview() const = 0;
    virtual bool CanShowProgress() const = 0;
    virtual void SetTargetPos(Vector3 targetPos) = 0; // in the world
    virtual void SetScale(float scaleValue) = 0;
};

class ProgressCountDialog;

// Lays them out: on the points of a level's window for two, three or four of them, and goes along with those.
class UIEventProgressCountManager : public Component {
public:
    enum class ShowType { Preview, Progress };
    static void Describe(ClassInfo<UIEventProgressCountManager>& c);
    ShowType Type() const { return type; }
    void OnOpen(const std::vector<Ref<BaseDialog>>& dialogs);
    size_t Count() const { return countDialogs.size(); }
    void OnLateFrame() override { Place(); }

    // Each shows what the level brought it, one shortly after the other; then each in its turn a present, if it got
    // one.
    void ShowGains(Action<> onComplete) { StartRoutine(Gains(std::move(onComplete))); }
    void ShowPresents(Action<> onComplete) { StartRoutine(Presents(std::move(onComplete))); }
    void Hurry();

private:
    void Place();
    std::vector<Ref<ProgressCountDialog>> Tags() const;
    Routine Gains(Action<> onComplete);
    Routine Presents(Action<> onComplete);

    std::vector<Ref<SceneObject>> rootPointsForTwo, rootPointsForThree, rootPointsForFour;
    float scaleValue = 0.75f, defaultScaleValue = 1;
    ShowType type = ShowType::Preview;
    Ref<SceneObject> caption; // seen while there are any; may be none
    std::vector<Ref<IProgressCountDialog>> countDialogs;
    std::vector<Ref<SceneObject>> points; // where the dialogs stand
    std::vector<Vector3> places;          // where the points were seen last
};
void Describe(EnumNames<UIEventProgressCountManager::ShowType>& names);

// The usual one, a luggage tag with the event's picture and a count. It lies on the desk before a level and hangs from
// the upper edge after it. A kind says how far its event is; its layout is like="events/parts/progress_tag".
class ProgressCountDialog : public SpecialEventDialog, public IProgressCountDialog {
public:
    using ShowType = UIEventProgressCountManager::ShowType;
    static void Describe(ClassInfo<ProgressCountDialog>& c);
    ProgressCountDialog() { preventQueue = true; }

    // The plus jumps, and the count goes up.
    virtual void StartAnimateView(Action<> onComplete);
    virtual void ProcessReward(Action<> onComplete) { onComplete(); } // what the event gave for it
    void ShowToGain();                                                // by the level that is chosen now
    void Hurry();                                                     // from now on nothing of it takes time
    void OnIconButtonClick() override;                                // to the event's own window and back

    using SpecialEventDialog::Open;
    void Open() override; // if it has something to show there
    void Close() override;
    void UpdateElements() override;
    void TrackSimpleWindowOpen() override {}

    int Priority() const override { return priority; }
    bool CanShowPreview() const override { return IsOpened(); }
    bool CanShowProgress() const override { return IsOpened(); }
    void SetTargetPos(Vector3 position) override;
    void SetScale(float scaleValue) override { rootTr->SetLocalScale({scaleValue, scaleValue, scaleValue}); }

protected:
    virtual bool HasToShow(ShowType type) const { return m_SpecialEvent->IsAvailable(); }
    virtual std::string Count(bool beforeLevel) const { return {}; } // as it was before the last level, or is now
    virtual int Gained() const { return 0; }                         // by the last level
    virtual int ToGain() const { return 0; }                         // by the next one; 0 where nobody knows
    virtual std::string EventWindow() const { return m_SpecialEvent->GetDialogName(); } // its id, or empty
    virtual Params WindowParams() const { return {m_SpecialEvent}; }
    ShowType Type() const;
    Ref<engine::Text> count;
    engine::Tween show; // what it plays after a level
    bool isHurried = false;

private:
    void MoveTo(float newWay, float seconds, engine::Ease ease);
    void Place();

    Ref<SceneObject> rootTr, defaultObjTr; // what moves, and where it rests, out of sight
    Ref<SceneObject> string, plus;
    Ref<engine::Text> plusText;
    float showMoveTime = 0.4f, closeTime = 0.2f;
    int priority = 0;

    Vector3 targetPos;
    float way = 1; // left to go: 1 at rest
    bool isPlaced = false;
    engine::Tween moving;
};
