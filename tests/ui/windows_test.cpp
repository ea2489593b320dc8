/*
 * Checks how windows open, close, wait in the queue and replace each other, using dialogs that
 * write what happens to them into one shared string. Frames() moves a clock that is set by hand,
 * runs the world and then returns and empties that string, so an expectation covers what was
 * written since it was last emptied. Callbacks made by Note() write there too, which puts
 * openings, answers and closings into one order that can be compared.
 */
#include "core/timing/invoke_helper.h"
#include "engine/animation/animation.h"
#include "ui/windows/clip_window_animation.h"
#include "ui/windows/dialog_manager.h"
#include "ui/windows/ui_main_controller.h"
#include "ui/windows/window_animation.h"

#include <gtest/gtest.h>

namespace {

std::string story;

// Takes two frames each way.
struct SlowAnimation : UIBaseWindowAnimation {
    static void Describe(ClassInfo<SlowAnimation>& c) { c.Base<Component>(); }
    // Frames still to play; 0 means that nothing is playing. Either direction sets 2, and
    // OnFrame() counts down over 1 to 0.
    int left = 0;
    void OnFrame() override { left = std::max(0, left - 1); }
    void PlayOpenAnimation() override { left = 2; }
    void PlayCloseAnimation() override { left = 2; }
    bool IsAnimationPlaying() override { return left > 0; }
    void HideImmediately() override { left = 0; }
    void ShowImmediately() override { left = 0; }
};

struct Dialog : BaseDialog {
    static void Describe(ClassInfo<Dialog>& c) { c.Base<BaseDialog>(); }
    void OnOpen(const Params& param) override {
        story += nameId + "(" + param.Or<std::string>(0, "") + ") ";
        BaseDialog::OnOpen(param);
    }
    void ReceiveUIEvents(const UIEventsArgs&) override { story += nameId + "! "; }
};
struct Hud : Dialog, IUIDisableAutoClose {
    static void Describe(ClassInfo<Hud>& c) { c.Base<Dialog>(); }
};
// Its condition never holds, so in the queue it lets others go first, but it does open once nobody
// else is waiting.
struct Picky : Dialog, IConditionDialog {
    static void Describe(ClassInfo<Picky>& c) { c.Base<Dialog>(); }
    bool GetCondition() override { return false; }
};

struct WindowsTest : testing::Test {
    WindowsTest() {
        // A frame lasts a tenth of a second, which the clip test counts on. The destructor gives
        // the clock back for whatever runs next.
        Clock::SetByHand(0.1);
        story.clear();
        ui = UIMainController::CreateInstance(true);
        // Stays open and so counts as one active window; what its opening wrote is wiped again
        // just below.
        hud = Add<Hud>("GameUI", false);
        hud->Open();
        story.clear();
    }
    ~WindowsTest() override { Clock::Reset(); }

    template <class T = Dialog> Ref<T> Add(const char* id, bool animated = true) {
        auto object = SceneObject::CreateTemplate(id);
        // With the animation, opening and closing take frames. Without it they are done within the
        // call, so a queue can move on with no frame in between.
        if (animated) object->AddComponent(engine::ClassOf<SlowAnimation>());
        static_cast<T*>(object->AddComponent(engine::ClassOf<T>()))->nameId = id;
        const Ref<T> window = engine::BringIn(std::move(object))->template Get<T>();
        ui->AddWindow(window);
        return window;
    }
    std::string Frames(int count) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
        return std::exchange(story, {});
    }
    // The number is the callback type: 1 when accepted, 0 when merely closed. The name is copied
    // because the callback outlives this call.
    static PopupCallback Note(std::string name) {
        return [name](PopupCallbackParameters p) { story += name + std::to_string(int(p.CallbackType)) + " "; };
    }

    // Declared first, so it is destroyed after the references to what lives in it.
    engine::World world;
    Ref<UIMainController> ui;
    Ref<Dialog> hud;
};

} // namespace

TEST_F(WindowsTest, QueuedWindowsOpenOneAtATime) {
    auto a = Add("a"), b = Add("b");
    EXPECT_TRUE(a->IsClosed());
    a->OpenInQueue(Note("a"), {"1"});
    b->OpenInQueue(Note("b"), {"2"});
    b->OpenInQueue(Note("never"), {"3"}); // waits there already
    EXPECT_EQ(Frames(5), "a(1) ");
    EXPECT_EQ(a->State(), DialogState::Open);
    a->OnDialogCompletelyClose.Add([] { story += "gone "; });
    a->OnAcceptButtonClick();
    EXPECT_EQ(std::exchange(story, {}), "a1 ");
    EXPECT_EQ(a->State(), DialogState::CloseAnimation);
    EXPECT_EQ(Frames(5), "gone b(2) ");
    b->ForceOpenInQueue(Note("again"), {"4"});
    // Changes the callback of the open run as well as the data of the queued turn: closing tells
    // changed, and b comes back with 5 instead of 4.
    b->ForceSetData(Note("changed"), {"5"});
    b->CloseImmediately();
    EXPECT_EQ(Frames(1), "changed0 b(5) ");
}

TEST_F(WindowsTest, EachForcedRequestGetsItsTurn) {
    const auto first = Add("first", false), shared = Add("shared", false);
    first->Open();
    // Unlike OpenInQueue(), which drops a request for a window that waits already, this keeps all
    // three, each with its own callback and data.
    for (const std::string name : {"a", "b", "c"}) shared->ForceOpenInQueue(Note(name), {name});
    first->Close();
    for (int i = 0; i < 3; ++i) shared->Close();
    EXPECT_EQ(Frames(1), "first() shared(a) a0 shared(b) b0 shared(c) c0 ");
}

TEST_F(WindowsTest, AQueuedWindowThatFailsCostsOnlyItself) {
    struct Failing : Dialog {
        void OnOpen(const Params&) override { throw std::runtime_error("can't open"); }
    };
    const auto first = Add("first", false);
    first->Open();
    Add<Failing>("failing", false)->OpenInQueue(Note("failed"));
    Add("next", false)->OpenInQueue();
    engine::ExpectedErrors errors;
    first->Close();
    EXPECT_TRUE(errors.Contains("can't open"));
    // The opener of the failed window is still told, with 0, and the queue moves on to next.
    EXPECT_EQ(Frames(1), "first() failed0 next() ");
}

TEST_F(WindowsTest, ChildrenOfAClosedWindowHaveTheirLayoutsNames) {
    const auto host = Add("host");
    for (const char* name : {"left", "right"}) {
        // No id is set here, unlike in Add(): the children must be found by the names of their
        // templates.
        const auto layout = SceneObject::CreateTemplate(name);
        host->AddChildWindow(*static_cast<Dialog*>(layout->AddComponent(engine::ClassOf<Dialog>())));
    }
    EXPECT_TRUE(host->GetChildWindow<Dialog>("left"));
    EXPECT_TRUE(host->GetChildWindow<Dialog>("right"));
}

TEST_F(WindowsTest, AFeaturesWindowsComeInTurnAndAreGoneWhenClosed) {
    const auto a = Add("a"), b = Add("b"), other = Add("other");
    DialogManager windows;
    windows.OnCreateDialog.Add([](Ref<BaseDialog> dialog) { story += "+" + dialog->nameId + " "; });
    windows.SetStopShowQueue(true);
    // The dialogs are created even while the queue is held. Although a is asked for twice, it is
    // created once and opens once in all that follows.
    for (const char* id : {"a", "b", "a"}) windows.OpenInQueue(id, Note(id), {id});
    EXPECT_EQ(Frames(2), "+a +b ") << "they are held back";
    other->Open();
    windows.SetStopShowQueue(false);
    EXPECT_EQ(Frames(4), "other() ") << "another window is open";
    // Held again before other closes, or its closing would let a open.
    windows.SetStopShowQueue(true);
    other->Close();
    EXPECT_EQ(Frames(4), "");
    windows.SetStopShowQueue(false);
    EXPECT_EQ(Frames(4), "a(a) ");
    EXPECT_EQ(windows.GetLastDialog(), a);
    a->OnAcceptButtonClick();
    EXPECT_EQ(Frames(8), "a1 b(b) ");
    // The manager's dialogs don't outlast their closing: the reference becomes empty and the
    // controller no longer knows the id.
    EXPECT_FALSE(a || ui->HasWindow("a"));
    windows.CloseAllOpenedDialogs([] { story += "all "; });
    EXPECT_EQ(Frames(4), "b0 all ");
    EXPECT_FALSE(b || windows.HasOpenedDialogs());
}

TEST_F(WindowsTest, ConditionWindowsLetOthersPass) {
    auto first = Add("first"), picky = Ref<Dialog>(Add<Picky>("picky")), other = Add("other");
    first->OpenInQueue();
    picky->OpenInQueue();
    other->OpenInQueue();
    first->Close();
    EXPECT_EQ(Frames(4), "first() other() ");
    other->Close();
    EXPECT_EQ(Frames(4), "picky() ");
}

TEST_F(WindowsTest, AWindowReopenedByItsOwnCloseStaysOpen) {
    auto a = Add("a");
    for (const char* when : {"told its opener", "began to close", "was gone"}) {
        SCOPED_TRACE(when);
        const auto again = [&] {
            // Removes the listener that may have called this, or closing the second run would open
            // the window once more.
            a->OnWindowClosed.Clear();
            a->Open(Note("second"), {"again"});
        };
        a->Open([&](PopupCallbackParameters) {
            // Compared as strings, since two char pointers would be compared by address.
            if (when == std::string("told its opener")) again();
        });
        if (when == std::string("began to close")) a->OnWindowClosed.Add(again);
        if (when == std::string("was gone")) a->OnDialogCompletelyClose.Add(again);
        Frames(4);
        a->Close();
        EXPECT_EQ(Frames(8), "a(again) ");
        EXPECT_EQ(a->State(), DialogState::Open);
        EXPECT_EQ(ui->GetActiveWindowsCount(), 2);
        a->Close();
        EXPECT_EQ(Frames(8), "second0 ");
        EXPECT_TRUE(a->IsClosed());
    }
}

TEST_F(WindowsTest, ClosedBelowAHiddenParentFreesTheQueue) {
    auto parent = SceneObject::Create("parent");
    auto a = Add("a"), b = Add("b");
    a->Object().SetParent(parent.Get());
    a->Open();
    b->OpenInQueue();
    // Below an inactive parent the closing animation can't be relied on to run. The close must
    // finish all the same, or b would wait for ever.
    parent->SetActive(false);
    a->Close();
    EXPECT_EQ(Frames(3), "a() b() ");
    EXPECT_TRUE(a->IsClosed());
}

TEST_F(WindowsTest, AWindowThatIsDestroyedFreesTheQueueAndItsId) {
    auto a = Add("a"), b = Add("b");
    a->Open();
    b->OpenInQueue();
    a->DestroyDialog();
    EXPECT_FALSE(ui->HasWindow("a"));
    EXPECT_EQ(Frames(2), "a() b() ");
    a = Add("a");
    EXPECT_EQ(ui->GetWindow("a"), a);
}

TEST_F(WindowsTest, CloseWhileOpeningEndsClosed) {
    auto a = Add("a");
    a->Open();
    Frames(1);
    a->Close();
    a->CloseWindow({PopupCallbackType::Accepted, {}}); // too late
    Frames(5);
    EXPECT_TRUE(a->IsClosed());
    EXPECT_FALSE(a->Object().IsActive());
}

TEST_F(WindowsTest, ClipsPlayWhenItComesAndGoes) {
    using namespace engine;
    StartAnimation(world);
    const auto show =
        AnimationClip::Read(R"(<clip name="ShowPopup"><track field="scale" keys="0: 0; 0.3: 1"/></clip>)", "show");
    auto object = SceneObject::CreateTemplate("a");
    static_cast<ClipPlayer*>(object->AddComponent(ClassOf<ClipPlayer>()))->clips = {show.get()};
    object->AddComponent(ClassOf<Dialog>());
    const Ref<Dialog> a = BringIn(std::move(object))->Get<Dialog>();
    ui->AddWindow(a);
    a->Open();
    Frames(2);
    // Two frames are 0.2 of the clip's 0.3 seconds, so the scale is 0.2 / 0.3 = 0.667. Two more go
    // past its end, and the dialog counts as open.
    EXPECT_NEAR(a->Object().LocalScale().x, 0.667f, 0.001f);
    EXPECT_EQ(a->State(), DialogState::OpenAnimation);
    Frames(2);
    EXPECT_EQ(a->State(), DialogState::Open);
    a->Close(); // it has no clip for that
    Frames(2);
    EXPECT_TRUE(a->IsClosed());
    // Skips the clip, but must leave the scale at the clip's end, 1, and not at its start, 0.
    a->OpenImmediately();
    EXPECT_EQ(a->State(), DialogState::Open);
    EXPECT_EQ(a->Object().LocalScale().x, 1);
}

TEST_F(WindowsTest, EventsReachOpenWindowsOnly) {
    auto a = Add("a"), b = Add("b");
    Add("c");
    a->Open();
    b->Open();
    b->Close();
    story.clear();
    // By now b has begun to close and c was never opened, so neither hears of it.
    ui->NotifySelectFriend();
    EXPECT_EQ(story, "GameUI! a! ");
    ui->AutoCloseAllWindow();
    Frames(5);
    EXPECT_EQ(ui->GetActiveWindowsCount(), 1);
    EXPECT_TRUE(hud->IsOpened());
}

TEST_F(WindowsTest, TheQueueIsParkedDuringALevel) {
    auto a = Add("a"), b = Add("b"), c = Add("c");
    a->Open();
    b->OpenInQueue();
    c->OpenInQueue();
    // Entering the level sets the waiting b and c aside, so closing a opens nothing. After the
    // return the request made in the level comes first, then b; the earlier one for c doesn't open
    // it a second time.
    ui->OnSceneChanged("GardenScene", "HiddenObject");
    a->CloseImmediately();
    EXPECT_EQ(Frames(2), "a() ");
    a->Open();
    c->OpenInQueue(Note("level"), {"from the level"});
    ui->OnSceneChanged("HiddenObject", "GardenScene");
    a->CloseImmediately();
    EXPECT_EQ(Frames(2), "a() c(from the level) ");
    c->CloseImmediately();
    EXPECT_EQ(Frames(2), "level0 b() ");
    b->CloseImmediately();
    EXPECT_EQ(Frames(2), "");
}

TEST_F(WindowsTest, IdsAreReplacedDuringAnEvent) {
    auto a = Add("a"), b = Add("b");
    ui->reskinWindowsDict["a"] = "b";
    ui->reskinWindowsDict["b"] = "";
    // GetWindow() follows the replacements, here from a to b, while GetWindowExplicitly() takes
    // the id as it stands.
    EXPECT_EQ(ui->GetWindow("a"), b);
    EXPECT_EQ(ui->GetWindow("b"), b);
    EXPECT_EQ(ui->GetWindowExplicitly<BaseDialog>("a"), a);
    EXPECT_FALSE(ui->GetWindow<Picky>("b"));
    engine::ExpectedErrors errors;
    EXPECT_FALSE(ui->GetWindow("nothing"));
    EXPECT_EQ(errors.Take(), "Dialog id: nothing, not found\n");
    // A second window with the same id takes the place of the first, which is destroyed.
    auto newer = Add("a");
    EXPECT_FALSE(a);
    EXPECT_EQ(ui->GetWindowExplicitly<BaseDialog>("a"), newer);
}
