/*
 * Checks the small parts that decide which scene is meant, which of its variants is active, how
 * distances count in it and when it is loaded. The first tests ask the settings directly. The
 * later ones read components from XML and record, through a replaced makeScene, which scenes are
 * asked for.
 */
#include "core/scenes/boot_scenes.h"
#include "core/scenes/scene_settings.h"
#include "data/components/small_components.h"
#include "data/time/date_time_utils.h"
#include "support/game_test.h"
#include "ui/loading/loading_widgets.h"

// The garden stands second in the list, so the default goes by its name and not by its place.
// Names are compared with their case: "meadow" isn't found and leads back to the garden.
TEST(SceneSettingsTest, TheGardenCountsUntilAnotherLocationIsEntered) {
    SceneSettings settings;
    settings.scenesData.resize(2);
    settings.scenesData[0].sceneName = "Meadow";
    settings.scenesData[1].sceneName = "GardenScene";
    EXPECT_EQ(settings.CurrentSceneData().sceneName, "GardenScene");
    settings.SetCurrentScene("Meadow");
    EXPECT_EQ(settings.CurrentSceneData().sceneName, "Meadow");
    settings.SetCurrentScene("meadow");
    EXPECT_EQ(settings.CurrentSceneData().sceneName, "GardenScene");
}

// Both ends belong to a variant, so one from now to now is active for that second. One that ended
// at now - 1 is over, and one from now + 1 hasn't begun. An unknown name is simply not active.
TEST_F(GameTest, AVariantLastsFromItsFirstToItsLastSecond) {
    const int now = DateTimeUtils::GetCurrentTimeLocal();
    SceneData scene;
    scene.sceneVariants = {{"now", now, now}, {"past", now - 9, now - 1}, {"future", now + 1, now + 9}};
    EXPECT_TRUE(scene.IsSceneVariantActive("now"));
    for (const char* name : {"past", "future", "never"}) EXPECT_FALSE(scene.IsSceneVariantActive(name)) << name;
}

// The factor is the whole length over the length without z. From the origin to (3, 0, 4) that is 5
// over 3; with equal z it is 1. The old system gives 1 even with depth.
TEST(SceneSettingsTest, AWayIntoTheDepthIsLongerThanItLooks) {
    SceneData scene;
    EXPECT_FLOAT_EQ(scene.GetProjectionCoef({1, 1, 0}, {4, 5, 0}), 1);
    EXPECT_FLOAT_EQ(scene.GetProjectionCoef({0, 0, 0}, {3, 0, 4}), 5.f / 3);
    scene.oldSystem = true;
    EXPECT_FLOAT_EQ(scene.GetProjectionCoef({0, 0, 0}, {3, 0, 4}), 1);
}

TEST_F(GameTest, ASceneIsLoadedOnceWhoeverWantsIt) {
    std::string loaded;
    world.makeScene = [&](const std::string& name) {
        loaded += name + " ";
        return SceneObject::CreateTemplate(name);
    };
    const auto loader = Read<AutoSceneLoad>(R"(<AutoSceneLoad loadSceneName="Meadow" loadAdditive="true"/>)");
    Frame(5);
    EXPECT_EQ(loaded, "") << "only on request";
    loader->ForcedLoad();
    Frame(5);
    // The scene is there already, so neither this call nor the next may ask for it again.
    loader->LoadSceneInstantly(false);
    loader->ForcedLoad();
    Frame(5);
    EXPECT_EQ(loaded, "Meadow ");
}

// What isn't kept stays behind.
TEST_F(GameTest, ASceneMayLeadOnToTheGame) {
    std::string loaded;
    world.makeScene = [&](const std::string& name) {
        loaded += name + " ";
        return SceneObject::CreateTemplate(name);
    };
    world.LoadScene("Meadow");
    Frame();
    const auto kept = Read<DontDestroy>("<DontDestroy/>");
    const Ref<SceneObject> left = SceneObject::Create("left");
    // Without IsLoadGame the component loads nothing, so the list stays at "Meadow ".
    Read<LoadMain>("<LoadMain/>");
    Frame(2);
    EXPECT_EQ(loaded, "Meadow ");
    Read<LoadMain>(R"(<LoadMain IsLoadGame="true"/>)");
    Frame(2);
    EXPECT_EQ(loaded, "Meadow GameStart ");
    EXPECT_TRUE(kept);
    // The object without DontDestroy went with the scene it was made in.
    EXPECT_FALSE(left);
}

TEST_F(GameTest, AHintShowsScoresUnlessToldOtherwise) {
    const auto hint = Read<PreloaderHintElement>(
        R"(<PreloaderHintElement position="10,20" positionWithoutScore="1,2" scoreObj="badge"><Object name="badge"/></PreloaderHintElement>)");
    const Ref<SceneObject> badge = world.Find("badge");
    EXPECT_TRUE(badge->IsActiveSelf()) << "the game is only starting";
    EXPECT_EQ(hint->Object().LocalPosition(), Vector3(10, 20, 0));
    hint->SetScoreEnabledManual(false);
    // Switched off and on so that the hint appears afresh with the new setting; it then takes
    // positionWithoutScore and hides the badge.
    hint->Object().SetActive(false);
    hint->Object().SetActive(true);
    EXPECT_FALSE(badge->IsActiveSelf());
    EXPECT_EQ(hint->Object().LocalPosition(), Vector3(1, 2, 0));
}
