// What of the events is seen over the garden, and their windows inside those of the game.
#include "engine/ui/control.h"
#include "events/events_game.h"
#include "events/fair/tournament_event_item.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/parts/icon_parts.h"
#include "shop/offers/offer_controllers.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/special_event_dialogs.h"

namespace {

// An event with an icon in this area.
std::string WithIcon(const std::string& id, const std::string& anchor = "Right") {
    // popupName is the same for any id, so icons described this way share one window. Bottom is
    // the anchor with which a test gets an icon refused.
    return R"({"id": ")" + id + R"(", "popupName": "FairDialog", "parts": [{"class": "IconPart", "anchor": ")" +
           anchor + R"(", "notification": "events/parts/icon", "availableHUDIds": ["GameUI"]}]})";
}

struct Fair : SpecialEventItem {
    // Counts in place of what the base would do, so a test can see that an end is told once per
    // run and not once per frame.
    void NotificationTimerEnd() override { ++ends; }
    int ends = 0; // that its icon has told
};
struct FairDialog : SpecialEventDialog {};
struct Host : BaseDialog {};

struct EventIcons : EventsGame {
    // Descriptions and GetWindow name their types by text, so the names have to be known before a
    // test describes or opens anything.
    EventIcons() {
        Classes::Add<Fair>("Fair");
        Classes::Add<FairDialog>("FairDialog");
        Classes::Add<Host>("Host");
    }
    static Ref<UISpecialEventIcon> Icon(const std::string& id = "Fair") {
        return Windows()->HUDManager->GetSpecialEventIcon(id);
    }
    static bool IsShown(const std::string& id = "Fair") { return Icon(id) && Icon(id)->Object().IsActive(); }
    // Needs an icon that has this part. An inactive part gives "hidden", which can't be mistaken
    // for an empty text.
    static std::string TextOf(const char* part) {
        const Ref<SceneObject> found = Icon()->Object().FindBelow(part);
        return found->IsActive() ? found->GetInChildren<engine::Text>()->GetText() : "hidden";
    }
    void SomeSeconds() { Frame(30); }
};

// With a priority, as offers have.
struct Parcel : IIconData {
    Parcel(std::string id, int priority) : id(std::move(id)), priority(priority) {}
    struct View : Component, IIcon {
        int priority = 0;
        int Priority() const override { return priority; }
        SceneObject& Entity() const override { return Object(); }
    };
    const std::string& Id() const override { return id; }
    const std::vector<std::string>& Placements() const override { return huds; }
    UISpecialEventIconAnchor Anchor() const override { return UISpecialEventIconAnchor::Right; }
    // The object bears the parcel's id as its name, which is what the test of the order prints for
    // it. The priority is handed to the View, which answers for the icon from then on.
    Ref<SceneObject> Instantiate(SceneObject* parent) override {
        const Ref<SceneObject> object = SceneObject::Create(id, parent);
        object->Add<View>()->priority = priority;
        return object;
    }
    std::string PrefabName() const override { return "parcel"; }
    std::string id;
    int priority;
    std::vector<std::string> huds{"GameUI"};
};

} // namespace

TEST_F(EventIcons, StandWhileTheirEventRunsAndOpenItsWindow) {
    Describe(WithIcon("Fair"));
    Describe(WithIcon("Clinic"));
    Announce({"Fair"});
    Restart();
    EXPECT_TRUE(IsShown());
    EXPECT_FALSE(Icon("Clinic"));
    EXPECT_EQ(TextOf("isNew"), "New!");

    const Ref<UISpecialEventIcon> icon = Icon();
    icon->Get<engine::Button>()->Click();
    EXPECT_TRUE(Windows()->GetWindow("FairDialog")->IsOpened());
    EXPECT_EQ(TextOf("isNew"), "hidden") << "it was opened";
    Windows()->GetWindow("FairDialog")->CloseImmediately();

    Events().EndEventDirectly("Fair", true);
    // A run of zero length is over as it starts, so the icon has to go without the clock being
    // moved.
    Events().RunNow("Fair", 0);
    Windows()->HUDManager->UpdateIcons();
    SomeSeconds();
    EXPECT_FALSE(IsShown());
    Events().RunNow("Fair", OneDay);
    FramesUntil([] { return IsShown(); });
    EXPECT_EQ(Icon(), icon) << "another run has the same place";
    EXPECT_EQ(TextOf("isNew"), "New!");
}

TEST_F(EventIcons, CountDownAndGoWhenTheTimeIsOver) {
    Describe(R"({"class": "Fair", "id": "Fair", "parts": [{"class": "IconPart", "notification": "events/icons/toys",
        "availableHUDIds": ["GameUI"]}]})");
    // 3725 seconds remain, and 3665 after a minute, which is 1:01:05. The 5 seconds are room for
    // the frames that pass before the text is read; the check takes its first four characters and
    // leaves the seconds out.
    Announce({"Fair"}, -OneDay, 3600 + 120 + 5);
    Restart();
    Clock::Advance(60);
    SomeSeconds();
    EXPECT_EQ(TextOf("timer").substr(0, 4), "1:01");
    for (const int run : {1, 2}) {
        // Two hours outlast both what is left of the first run and the 3600 seconds of the second.
        // ends has to equal run: one more for each end, however many frames follow.
        Clock::Advance(2 * 3600);
        SomeSeconds();
        EXPECT_FALSE(IsShown());
        EXPECT_EQ(Event().As<Fair>()->ends, run);
        Events().RunNow("Fair", 3600);
        SomeSeconds();
        EXPECT_TRUE(IsShown());
        EXPECT_EQ(TextOf("finished"), "hidden");
    }
}

TEST_F(EventIcons, ABoothStaysAfterItsTimeForWhoeverJoined) {
    for (const std::string id : {"Passed", "Joined"})
        Describe(R"({"class": "TournamentEventItem", "id": ")" + id +
                 R"(", "parts": [{"class": "TopFinderTournamentPart", "type": "_day3"},
            {"class": "IconPart", "notification": "events/icons/booth", "availableHUDIds": ["GameUI"]}]})");
    Announce({"Passed", "Joined"}, -OneDay, 600);
    Restart();
    // The one difference between the two booths. Even an empty answer to an upload counts as
    // having joined.
    Event("Joined").As<TournamentEventItem>()->OnUploadScore({});
    EXPECT_TRUE(IsShown("Passed") && IsShown("Joined"));
    Clock::Advance(700);
    SomeSeconds();
    EXPECT_FALSE(IsShown("Passed"));
    EXPECT_TRUE(IsShown("Joined")) << "its slate waits";
}

TEST_F(EventIcons, StandByPriorityAndElseAsTheyCame) {
    Describe(WithIcon("Fair"));
    Describe(WithIcon("Clinic"));
    Describe(WithIcon("Nowhere", "Bottom"));
    Announce({"Fair", "Clinic", "Nowhere"});
    // Made before Restart, so that errors from building the icons are gathered too.
    engine::ExpectedErrors errors;
    Restart();
    // Walks the children beside Fair's icon in their order in the scene and skips those not
    // present. The events' icons are told by identity, the others by object name.
    const auto order = [] {
        std::string names;
        Windows()->HUDManager->UpdateIcons();
        for (SceneObject* each : Icon()->Object().Parent()->Children())
            if (each->IsPresent())
                names += (each == &Icon("Fair")->Object()     ? "Fair"
                          : each == &Icon("Clinic")->Object() ? "Clinic"
                                                              : each->Name()) +
                         " ";
        return names;
    };
    EXPECT_EQ(order(), "Fair Clinic ");
    EXPECT_EQ(order(), "Fair Clinic ");
    game->IconController()->AddIcon(MakeShared<Parcel>("small", 0));
    game->IconController()->AddIcon(MakeShared<Parcel>("large", 2));
    // Priority 2 goes to the front, while 0 doesn't get ahead of the icons that came earlier.
    EXPECT_EQ(order(), "large Fair Clinic small ");
    game->IconController()->RemoveIcon("large");
    EXPECT_EQ(order(), "Fair Clinic small ");
    const std::string told = errors.Take();
    // Two messages would put the last "Wrong placement" behind the first, and the two positions
    // would differ. The icons have been updated four times by then.
    EXPECT_EQ(told.find("Wrong placement for Nowhere on GameUI HUD"), told.rfind("Wrong placement")) << "told once";
}

TEST_F(EventIcons, AnEventsWindowsLieInThoseOfTheGameWhileItRuns) {
    Describe(R"({"id": "Fair", "parts": [{"class": "UIEventPart", "parts": [
        {"windowId": "Host", "autoOpen": true, "autoClose": true, "windows": ["events/windows/RevuzuZavidavivStartDialog"]}]}]})");
    Announce({"Fair"});
    Restart();
    const std::string tag = "RevuzuZavidavivStartDialog";
    EXPECT_FALSE(Windows()->HasWindow(tag)) << "its host isn't there yet";
    // Asking for the host makes it, and the event's window is put inside it in the same step,
    // before anything is opened.
    const Ref<BaseDialog> host = Windows()->GetWindow("Host");
    ASSERT_TRUE(Windows()->HasWindow(tag));
    EXPECT_TRUE(host->HasChildWindow(Windows()->GetWindow(tag)));
    host->Open();
    EXPECT_TRUE(Windows()->GetWindow(tag)->IsOpened());
    host->CloseImmediately();
    EXPECT_FALSE(Windows()->GetWindow(tag)->IsOpened());

    // Opened again, so that the event ends while its window is open: whoever listens to OnClose
    // has to hear of it, though the host itself stays.
    host->Open();
    bool wasTold = false;
    Windows()->GetWindow(tag)->OnClose.Add([&](PopupCallbackParameters) { wasTold = true; });
    Events().EndEventDirectly("Fair", true);
    EXPECT_TRUE(wasTold);
    EXPECT_TRUE(host->IsOpened());
    EXPECT_FALSE(Windows()->HasWindow(tag));
}
