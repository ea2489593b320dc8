#pragma once
#include "analytics/analytics_settings.h"
#include "data/events/event_listener.h"
#include "tutorial/steps/step_data.h"
#include "tutorial/steps/step_tutorials.h"

class AdditionalItem;
class UIFUEMaskController;

// Where the heroine would like to stand; with None there is only the text.
enum class OrvinaLocation { None, LeftSide, RightSide };
enum class TextPopUpStatus { None, Active };
void Describe(EnumNames<OrvinaLocation>& names);
void Describe(EnumNames<TextPopUpStatus>& names);

// One step of a tutorial: it lights its target, says a sentence, lets a hand show what to do, and waits for its
// condition. Without a target it is skipped, and three taps beside it end it as well. A kind tells what it waits for
// (Approach) and what it changes (Begin), and hands the undoing of each change to Finally.
class FUEBaseAction : public Node {
public:
    static void Describe(ClassInfo<FUEBaseAction>& c);
    virtual FUEBaseStepData& GetActionData() = 0;
    virtual FUECondition& GetActionFinishCondition() = 0;

    // The level or window that it belongs to is there. It ends with that.
    virtual bool IsAtHome() const = 0;
    // It would show something, were it played now.
    virtual bool IsDue() { return IsAtHome() && Aim(); }

    // ---- Its course, in this order
    virtual void SetSceneBeforAction() {}
    Routine PlayAction();
    virtual bool Follow();       // in every frame; false once its target is gone
    virtual void OnFinished() {} // by its condition
    virtual void SendAnalytics(const DTOAnalyticsTutorial& record) {}
    void SetSceneDefault(); // however it has ended
    // For the last step.
    virtual void OnTutorialSeen(const std::string& key) {}
    virtual void OnTutorialEnd() {}

    // ---- While it is shown
    bool IsShown() const { return isShown; }
    void FinishStep() { GetActionFinishCondition().ForceFinish(); }
    // What ends it, as its hand shows it; none when it only takes time.
    virtual std::optional<Gesture> Wish() { return Gesture::Tap(GetActionData().GetPosition()); }
    virtual bool MayTouch(const Match3Engine::Slot& slot) const { return true; }
    virtual std::optional<Match3Engine::Point> RainbowCell() const { return {}; }

    DTOAnalyticsTutorial analytics;
    OrvinaLocation orvinaLocateSide = OrvinaLocation::LeftSide;
    TextPopUpStatus textPopUpStatus = TextPopUpStatus::Active;
    bool insteadOfPrevious = false; // it is only played when the step before it was skipped

protected:
    virtual Routine Approach() { return {}; }
    virtual bool Aim() { return GetActionData().Aim(); }
    virtual void Begin() {}
    virtual void Show();
    virtual void ShowAdditionalItems();
    virtual void PlaceAdditionalItems();

    void Finally(std::function<void()> undo) { undoings.push_back(std::move(undo)); }
    static Match3FUEDialog& Popup();

    EventListener listener; // stopped with the step
    std::vector<Ref<AdditionalItem>> additionalItems;
    bool beginsBright = false; // the screen is dimmed only for somebody who taps beside the target

private:
    std::vector<std::function<void()>> undoings;
    bool isShown = false;
};

// A kind of step, with the kinds of its data and its condition.
template <class Family, class Data, class Ending = FUEWaitUntilButtonClickedCondition> class FUEStep : public Family {
public:
    static void Describe(ClassInfo<FUEStep>& c) {
        c.template Base<Family>();
        FIELDS(c, data, condition);
    }
    FUEBaseStepData& GetActionData() override { return data; }
    FUECondition& GetActionFinishCondition() override { return condition; }

    Data data;
    Ending condition;
};
