/*
 * Checks how objects and windows get their sprites, layouts and instances out of asset bundles
 * that may come late. The fixture ships a bundle and has the storage read the shipped list, which
 * comes before any load by name. Tests that need the content then run frames until the bundle is
 * in, and some compare what a reference yields before and after. Components are made from small
 * layout texts, so the reading of their attributes is exercised too.
 */
#include "support/bundles_test.h"

#include "engine/base/log.h"
#include "engine/draw/renderer.h"
#include "engine/ui/image.h"
#include "location/location_asset_manager.h"
#include "persistence/bundles/location/location_sprite_mapper.h"
#include "persistence/bundles/location/location_sprite_renderer_reference.h"
#include "persistence/bundles/references/asset_reference.h"
#include "persistence/bundles/references/instantiate_asset_bundle_component.h"
#include "ui/popups/small_dialogs.h"
#include "ui/windows/dialog_references.h"

// A bundle "art" with the sprites "coin" and "tree"; it isn't loaded yet.
struct AssetReferenceTest : BundlesTest {
    // The page is 16 by 8 pixels: the coin takes the left half, x 0 to 8, and the tree the right
    // one, x 8 to 16. The list goes out after the files, and the storage has to read it before the
    // loader is asked for the bundle.
    AssetReferenceTest() {
        Ship("art/things.atlas", R"({"pages":["things.0.tex"],"sizes":[[16,8]],"sprites":{
            "coin":{"page":0,"rect":[0,0,8,8],"size":[8,8],"offset":[0,0],"scale":1},
            "tree":{"page":0,"rect":[8,0,8,8],"size":[8,8],"offset":[0,0],"scale":1}}})");
        Ship("art/art_map.json", R"({"class":"LocationSpriteMapper","atlases":["art/things"]})");
        Ship("art/worker.xml", R"(<layout><Object name="worker"/></layout>)");
        ShipList({{"art", 1, ""}}, List(R"("art":1)"));
        storage->ReadBundleListFromStreamingAssetsList();
    }
    void LoadArt() {
        loader->LoadAssetBundle("art", false, {}, BundleLoadType::Resources);
        // Loading spans frames, so they have to run here. A failed ASSERT leaves just this helper;
        // the test that called it goes on.
        ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("art"); }));
    }
    static std::string NameOf(const Ref<engine::Sprite>& sprite) { return sprite ? sprite->Name() : "none"; }
};

TEST_F(AssetReferenceTest, FindsItsAssetOnceTheBundleIsLoaded) {
    AssetBundleSprite reference;
    reference.bundleName = "art";
    // A path with folders and an extension still leads to the sprite named coin.
    reference.bundlePath = "Assets/Art/coin.png";
    EXPECT_FALSE(reference.GetSource());
    LoadArt();
    EXPECT_EQ(NameOf(reference.GetSource()), "coin");
    // An asset set directly goes before the path, which still says coin.
    reference.asset = loader->GetBundleAssetByName<engine::Sprite>("art", "tree");
    EXPECT_EQ(NameOf(reference.GetSource()), "tree");
}

TEST_F(AssetReferenceTest, FillsEverythingBelowAWindow) {
    LoadArt();
    // One image has a good reference, one names a sprite that the bundle lacks, and behind them
    // comes an inactive one. A failure in the middle mustn't stop the walk, and inactive objects
    // are filled too.
    const auto layout = engine::Layout::Read(R"(
        <layout><Object name="window">
            <Image name="a" UISpriteAssetReference.asset="art/coin"/>
            <Image name="broken" UISpriteAssetReference.asset="art/nothing"/>
            <Image name="b" active="false" with="UISpriteAtlasAssetReference"/>
        </Object></layout>)",
                                             "window");
    const Ref<SceneObject> window = layout->Make();
    AssetBundleSpriteAtlas& atlas = window->Find("b")->Get<UISpriteAtlasAssetReference>()->bundleSpriteAtlas;
    atlas.bundleName = "art";
    atlas.bundlePath = "things";
    atlas.spriteAsset.name = "tree";
    // Has to exist before LoadAssets, as it gathers what is logged from here on.
    engine::ExpectedErrors errors;
    AssetReferenceUtils::LoadAssets(*window);
    EXPECT_TRUE(errors.Contains("sprite is null: window/broken"));
    EXPECT_EQ(NameOf(window->Find("a")->Get<engine::Image>()->GetSprite()), "coin");
    EXPECT_EQ(NameOf(window->Find("b")->Get<engine::Image>()->GetSprite()), "tree");
}

TEST_F(AssetReferenceTest, GroupsOfATestGetTheirOwnWindow) {
    const auto plain = engine::Layout::Read("<layout><HintDialog name='plain'/></layout>", "plain");
    const auto bold = engine::Layout::Read("<layout><HintDialog name='bold'/></layout>", "bold");
    DirectABReferenceWindow window;
    window.scenarioID = "shop";
    // The window takes raw pointers, so both layouts have to outlive it; they are declared first
    // and therefore destroyed last. Their order counts, as a group picks its asset by index.
    window.assets = {plain.get(), bold.get()};
    EXPECT_EQ(window.GetSource()->Object().Name(), "plain") << "there is no test";
    Ship("settings_ab/ABTestController.json",
         R"({"class":"ABTestController","scenarios":[{"ID":"shop","varians":[-1,99]}]})");
    ShipList({{"settings_ab", 1, ""}}, List(R"("settings_ab":1)"));
    storage->ReadBundleListFromStreamingAssetsList();
    loader->LoadAssetBundle("settings_ab", false, {}, BundleLoadType::Resources);
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("settings_ab"); }));
    EXPECT_EQ(window.GetSource()->Object().Name(), "bold");
    // The group still has index 1, which a list of one asset doesn't hold, so the window falls
    // back to the first asset and logs an error.
    window.assets.pop_back();
    engine::ExpectedErrors errors;
    EXPECT_EQ(window.GetSource()->Object().Name(), "plain");
    EXPECT_TRUE(errors.Contains("Wrong AB Index at shop scenario"));
}

TEST_F(AssetReferenceTest, ATriggerMakesOneInstance) {
    LoadArt();
    const auto layout = engine::Layout::Read(
        R"(<layout><InstantiateAssetBundleComponent name="place" scenelet="art/worker" instancePosition="1,2,0"/></layout>)",
        "x");
    const Ref<SceneObject> place = layout->Make();
    const auto trigger = place->Get<InstantiateAssetBundleComponent>();
    trigger->InstantiateAsChildTrigger();
    // The second call finds the trigger used and makes nothing. Resetting it allows another
    // instance but leaves the first one in place, hence two children at the end.
    trigger->InstantiateAsChildTrigger();
    ASSERT_EQ(place->ChildCount(), 1u);
    EXPECT_EQ(place->Child(0).Position(), (Vector3{1, 2, 0}));
    trigger->ResetTrigger();
    trigger->InstantiateAsChildTrigger();
    EXPECT_EQ(place->ChildCount(), 2u);
}

TEST_F(AssetReferenceTest, TheLocationGivesAndTakesItsSprites) {
    LoadArt();
    const Ref<LocationAssetManager> manager = LocationAssetManager::CreateInstance(false);
    const auto layout = engine::Layout::Read(R"(
        <layout><SpriteRenderer name="tree" drawing="Tiled" size="3,2"
            LocationSpriteRendererReference.bundleName="art" LocationSpriteRendererReference.spriteName="tree"/>
        </layout>)",
                                             "scene");
    // Made while the location has no sprites yet: the renderer starts empty and is filled later
    // without being made anew.
    const Ref<SceneObject> early = layout->Make();
    const auto renderer = early->Get<engine::SpriteRenderer>();
    EXPECT_EQ(NameOf(renderer->Sprite()), "none");
    manager->LoadLocationsSprites();
    manager->IsLocationReady = true;
    EXPECT_EQ(NameOf(renderer->Sprite()), "tree");
    // Taking a sprite of 8 by 8 pixels mustn't replace the size that the layout gave for the tiled
    // drawing.
    EXPECT_EQ(renderer->Size(), (Vector2{3, 2}));
    EXPECT_EQ(NameOf(layout->Make()->Get<engine::SpriteRenderer>()->Sprite()), "tree");

    // A renderer gives its sprite back while its object is inactive and takes it again afterwards;
    // unloading empties even an active one.
    early->SetActive(false);
    EXPECT_EQ(NameOf(renderer->Sprite()), "none");
    early->SetActive(true);
    EXPECT_EQ(NameOf(renderer->Sprite()), "tree");
    manager->UnloadLocationSprites();
    EXPECT_EQ(NameOf(renderer->Sprite()), "none");
}
