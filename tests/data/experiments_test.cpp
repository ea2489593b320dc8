/*
 * Checks how the server's experiment text becomes a group and how a change of group reaches
 * analytics. ABGroup reads the text, and AbController compares it with the saved group and tells
 * the handlers what finished and started. Outlet is such a handler and writes down each call.
 */
#include "analytics/analytics_controller.h"
#include "data/experiments/ab_controller.h"
#include "network/server/game_server_account.h"
#include "persistence/storage_controller.h"
#include "support/game_test.h"

namespace {

struct Outlet : Component, IABTestAnalyticsHandler {
    static void Describe(ClassInfo<Outlet>& c) { c.Base<Component>(); }
    void ABStart(const ABChangeDTO& data) override { told += "start " + data.abTestId + data.abGroup + " "; }
    void ABFinish(const ABChangeDTO& data) override { told += "finish " + data.abTestId + data.abGroup + " "; }
    std::string told;
};

} // namespace

TEST(ABGroupTest, ReadsWhatTheServerWrites) {
    // The first test in the text wins, so B of 12 is taken before A of 13. No test, a null or an
    // unknown group gives "0_0".
    const struct {
        const char *text, *group;
    } cases[] = {{"", "0_0"},
                 {"{}", "0_0"},
                 {R"({"12":"B"})", "12_B"},
                 {R"({"12":"B","13":"A"})", "12_B"},
                 {R"({"12":null})", "0_0"},
                 {R"({"12":"ZZ"})", "0_0"}};
    for (const auto& c : cases) EXPECT_EQ(ABGroup(c.text).AB, c.group) << c.text;
    engine::ExpectedErrors errors;
    // "12" is valid JSON but no object, so it is reported and leaves the group empty.
    EXPECT_TRUE(ABGroup("12").IsEmpty());
    EXPECT_TRUE(errors.Contains("Cannot parse abStr: 12"));
}

TEST_F(GameTest, AChangedAssignmentIsReportedOnce) {
    StorageController::CreateInstance(false)->SetSavesData(MakeShared<SavesData>());
    const Ref<Outlet> outlet = SceneObject::Create("outlet")->Add<Outlet>();
    AnalyticsController::CreateInstance(false)->AddHandler(outlet);
    AbController controller;
    const struct {
        const char *text, *group, *told;
    } steps[] = {
        {"", "0_0", ""},
        {R"({"12":"B"})", "12_B", "start 12B "},
        {R"({"12":"B"})", "12_B", ""},
        {"", "12_B", ""}, // what was saved stays in force
        {R"({"15":"A"})", "15_A", "finish 12B start 15A "},
        {R"({"15":"ZZ"})", "0_0", "finish 15A "},
    };
    // The steps build on each other through one controller and one save, so their order matters.
    for (const auto& step : steps) {
        GameServer::Instance().CurrentAccount()->abStr = step.text;
        EXPECT_EQ(controller.GetAbGroup(), step.group);
        // Taking the text out leaves the outlet empty for the next step.
        EXPECT_EQ(std::exchange(outlet->told, {}), step.told) << step.text;
    }
    EXPECT_EQ(AbController().GetAbGroup(), "0_0"); // from the save
}
