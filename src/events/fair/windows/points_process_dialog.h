#pragma once
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "events/special_events/event_ui_points.h"
#include "ui/text/animated_number.h"
#include "ui/windows/base_dialog.h"

namespace Tournaments {

// What a won level brought for one kind of points: the number counts up. The relatives let the things fly into it.
class UITournamentPointsProcess : public Component {
public:
    static void Describe(ClassInfo<UITournamentPointsProcess>& c);
    EventUIPointsType PointsType() const { return pointsType; }
    void InitElement(const EarnPointsData& earned);
    virtual void ProcessPointsAnimation();
    bool IsCompleted() const { return left == 0; }

protected:
    void CountUp(float seconds);
    void SetTextPointsCount(int pointsCount) { progressText->SetText(engine::AmountText(pointsCount)); }
    void ProcessCompleted() { --left; }

    Ref<engine::Image> mainView;
    Ref<engine::Text> progressText;
    float textAnimDuration = 0.9f;
    EarnPointsData data;
    int left = 1; // animations that haven't ended

private:
    EventUIPointsType pointsType = EventUIPointsType::NONE;
    Shared<DefaultAnimatedNumericText> number;
};
class UITournamentPointsProcessTopScore : public UITournamentPointsProcess {};

// Out of the list of what was looked for.
class UITournamentPointsProcessTopFinder : public UITournamentPointsProcess {
public:
    void ProcessPointsAnimation() override;
};

// Out of the level's rewards; each that arrives counts.
class UITournamentPointsProcessTopPorter : public UITournamentPointsProcess {
public:
    void ProcessPointsAnimation() override;
};

// Shows after a won level what it brought for each running tournament, one after the other, and closes by itself.
// Opened with a list of EarnPointsData.
class TournamentPointsProcessDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TournamentPointsProcessDialog>& c);
    void OnOpen(const Params& param) override;
    void TryCloseWindowByEscapeButton() override {}
    void TrackWindowOpen() override {}

private:
    Routine ProcessPointsDataRoutine(std::vector<EarnPointsData> pointsData);
    std::vector<Ref<UITournamentPointsProcess>> tournamentPointsProcessTemplates;
    Ref<SceneObject> processRoot;
    float closeDelay = 0.35f, processNextDelay = 0.1f;
};

} // namespace Tournaments
