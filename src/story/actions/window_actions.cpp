// Actions that reach out of the location: windows, tutorials, the ways into rooms, and changes of scene.
#include "analytics/analytics_settings.h"
#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/entry/markers/ho_enter_view.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/actions/catalogue.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_controller.h"
#include "tutorial/game_fue_dialog.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// ---- Windows

struct OpenWindowAction : ScActionBase {
    static void Describe(ClassInfo<OpenWindowAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, windowName, param);
    }
    // The window gets a callback that ends this action, so the action lasts as long as the window
    // takes to call back.
    void Start() override {
        ScActionBase::Start();
        const Ref<BaseDialog> window = Windows()->GetWindow(windowName);
        Params given;
        given.assign(param.begin(), param.end());
        if (window) window->Open(ThenFinish<PopupCallbackParameters>(), given);
        // A window that wasn't found would never call back, so the action has to end here.
        if (!window || doNotWaitForFinish) Finish();
    }
    std::string windowName;
    std::vector<std::string> param;
};

struct OpenJournalAction : ScActionBase {
    static void Describe(ClassInfo<OpenJournalAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, openJournal);
    }
    // The journal is opened whatever openJournal says; the flag only decides whether the action
    // ends now or waits. The window is fetched to see that it exists and for Update to watch,
    // while the opening itself goes through the HUD.
    void Start() override {
        ScActionBase::Start();
        journalWindow = Windows()->GetWindow(UIConstants::DIALOG_JOURNAL);
        if (journalWindow) Windows()->HUDManager->ForceOpenJournal();
        if (!openJournal) Finish();
    }
    // Asks on each update instead of using a callback. Without a window there is nothing to wait
    // for, so that ends it too.
    void Update() override {
        if (!journalWindow || !journalWindow->IsOpened()) Finish();
    }
    bool openJournal = false; // it waits until that is closed
    Ref<BaseDialog> journalWindow;
};

struct ShowEventPopupAction : InstantAction {
    static void Describe(ClassInfo<ShowEventPopupAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, specialEventName);
    }
    // An empty name passes quietly, while a name that finds no event, or one that isn't available,
    // is logged and opens nothing.
    void Apply() override {
        if (specialEventName.empty()) return;
        const auto event = Game()->SpecialEvents()->GetSpecialItemById(specialEventName);
        if (!event || !event->IsAvailable())
            return Log::Error("special event with name " + specialEventName + " is absent or not available");
        // The action passes itself along as the window's only parameter, as a shared pointer to
        // its base type.
        Windows()->GetWindow(event->GetDialogName())->OpenInQueue({}, {Shared<ScActionBase>(shared_from_this())});
    }
    std::string specialEventName;
};

// ---- Tutorials

struct ShowFUEAction : ScActionBase {
    static void Describe(ClassInfo<ShowFUEAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, fueId);
    }
    void Start() override {
        ScActionBase::Start();
        const Ref<GeneralSettings> settings = ResourceManager::GetGeneralSettings();
        // Both must hold, so disableGardenSceneFUE has no effect in a production build.
        if (!settings->IsProductionBuild() && settings->disableGardenSceneFUE) return Finish();
        // A lesson that comes now would be dropped, and this action never end.
        if (Game()->FUE()->IsFUEDialogBusy()) return Finish();
        const Shared<FUEConfig> config = Game()->FUE()->CreateFUEConfig(fueId);
        // Attached before ShowFue, so that a lesson completed within that call isn't missed.
        config->OnFUECompleted.Add(ThenFinish<Ref<FUEConfig>>());
        // One that isn't waited for is over before its lesson is shown.
        if (doNotWaitForFinish) Finish();
        Game()->FUE()->ShowFue(config);
    }
    FUEId fueId = FUEId::NONE;
};

struct HideFUEAction : InstantAction {
    static void Describe(ClassInfo<HideFUEAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, stageName);
    }
    // HasWindow is asked first, so no window is fetched merely to be told to hide a lesson.
    void Apply() override {
        if (!Windows()->HasWindow(UIConstants::DIALOG_GAME_FUE)) return;
        if (const auto window = Windows()->GetWindow<GameFUEDialog>(UIConstants::DIALOG_GAME_FUE))
            window->UnloadFUE(stageName);
    }
    std::string stageName;
};

struct TrackTutorialAnalyticsAction : PassingAction {
    static void Describe(ClassInfo<TrackTutorialAnalyticsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, analyticsTutorialData);
    }
    void Apply() override { AnalyticsTutorialController::SendAnalyticsData(analyticsTutorialData); }
    DTOAnalyticsTutorial analyticsTutorialData;
};

// ---- Rooms

// Shows or hides the mark of a room, and after a delay opens or shuts it.
struct HOEnterAction : ScActionBase {
    // The mark and the room are set independently: Show with Lock shows the mark of a room that
    // stays shut.
    enum class ViewState { Show, Hide };
    enum class HOState { Unlock, Lock };
    // As a friend defined inside the class, this is found by argument-dependent lookup through the
    // enum in its parameter, and doesn't clash with the static Describe below.
    friend void Describe(EnumNames<ViewState>& names) {
        names.Add("Show", ViewState::Show).Add("Hide", ViewState::Hide);
    }
    friend void Describe(EnumNames<HOState>& names) { names.Add("Unlock", HOState::Unlock).Add("Lock", HOState::Lock); }
    static void Describe(ClassInfo<HOEnterAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, id, viewState, hoState, useAnimation, delay);
    }
    void Start() override {
        ScActionBase::Start();
        const Ref<HOEntersViewController> marks = HOEntersViewController::Instance();
        if (!marks) return Finish();
        // Attached before ShowOrHide, so that a change reported during that call counts too. Any
        // change reported for this id ends the action, whichever state it brings; other rooms are
        // ignored.
        marks->OnEnterStateChanged.Add(WhileRunning<const EnterViewStateData&>([this](const EnterViewStateData& data) {
            if (data.id == id) Finish();
        }));
        ShowOrHide(*marks);
        // The function holds copies and not the action itself, so the room is still switched if
        // the action has ended by then, as it has when doNotWaitForFinish is set.
        InvokeHelper::Invoke({marks.Get(), [marks, id = id, state = hoState,
                                            animated = useAnimation] { Switch(*marks, id, state, animated); }},
                             delay);
        if (doNotWaitForFinish) Finish();
    }
    // Ends the wait if no change is reported: with a delay of 1.5 the action is over once 5.5 has
    // passed.
    void Update() override {
        constexpr double patience = 4; // with a mark that isn't there, or has nothing to change
        if (Elapsed() > delay + patience) Finish();
    }
    // Only an action that hasn't begun does its work here, at once and without animation. A
    // running one has already shown or hidden the mark, and its switch is left with InvokeHelper.
    void ForceFinish() override {
        if (const auto marks = HOEntersViewController::Instance(); marks && IsWaiting()) {
            ShowOrHide(*marks);
            Switch(*marks, id, hoState, false);
        }
        ScActionBase::ForceFinish();
    }
    void ShowOrHide(HOEntersViewController& marks) const {
        if (viewState == ViewState::Show)
            marks.ShowEnter(id);
        else
            marks.HideEnter(id);
    }
    // Only unlocking can be animated; for Lock the flag is ignored. It is static so that the
    // delayed function can call it without the action.
    static void Switch(HOEntersViewController& marks, int room, HOState state, bool animated) {
        if (state == HOState::Unlock)
            marks.UnlockEnter(room, animated);
        else
            marks.LockEnter(room);
    }

    int id = 0;
    ViewState viewState = ViewState::Show;
    HOState hoState = HOState::Unlock;
    bool useAnimation = false;
    // Puts off only the opening or shutting; the mark changes at the start.
    float delay = 0;
};

// A new player's first level. It begins when the scenario is over and saved.
struct StartHOAction : PassingAction {
    void Apply() override {
        // HasSave comes first, since the progress is read from the save.
        if (!HasSave() || Save()->Progress()->attempt > 1) return;
        // Taken now and not in enter, so that the HUD stays away between the end of the scenario
        // and the start of the level. The delayed function shares it and keeps it until then.
        const auto away = MakeShared<Hold>(HUDWindow::Away());
        const auto enter = [away] {
            const auto first = Game()->HOSelectorController()->Select(MakeShared<DefaultProvider>(1));
            if (first) Game()->HOEnterController()->StartHO(first);
            // Reached also when no room was found, so the HUD isn't kept away for good.
            away->Release(); // a level has no HUD of the garden's
        };
        // This action is itself part of what ActionManager is playing, so the level can't begin
        // from here directly; the function waits until nothing plays.
        InvokeHelper::Invoke({Game().Get(), enter}, Until([] { return !ActionManager::IsPlaying(); }));
    }
};

// ---- Scenes

struct WaitForSceneLoadedAction : ScActionBase {
    static void Describe(ClassInfo<WaitForSceneLoadedAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, sceneName);
    }
    // It is a change of scene that ends the wait; the scene that is current at the start isn't
    // looked at. Of the two names reported only the second is compared, and changes to other
    // scenes are passed over.
    void Start() override {
        ScActionBase::Start();
        SceneLoader::Instance()->OnSceneChanged.Add(
            WhileRunning<std::string, std::string>([this](std::string, std::string current) {
                if (current == sceneName) Finish();
            }));
    }
    std::string sceneName;
};

} // namespace

// Each string is the name a class is registered under, so renaming a class here must not change
// its string while data still uses it.
void AddWindowActions() {
    Classes::Add<OpenWindowAction>("OpenWindowAction");
    Classes::Add<OpenJournalAction>("OpenJournalAction");
    Classes::Add<ShowEventPopupAction>("ShowEventPopupAction");
    Classes::Add<ShowFUEAction>("ShowFUEAction");
    Classes::Add<HideFUEAction>("HideFUEAction");
    Classes::Add<TrackTutorialAnalyticsAction>("TrackTutorialAnalyticsAction");
    Classes::Add<HOEnterAction>("HOEnterAction");
    Classes::Add<StartHOAction>("StartHOAction");
    Classes::Add<WaitForSceneLoadedAction>("WaitForSceneLoadedAction");
}
