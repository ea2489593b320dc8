#include "engine/animation/animation.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/engine_kinds.h"
#include "engine/draw/drawing.h"
#include "engine/draw/renderer.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace engine;

namespace {

void ExpectPictures(const SceneObject& object) {
    const auto picture = object.Get<SpriteRenderer>();
    EXPECT_TRUE(!picture || picture->Sprite()) << object.Path() << " shows nothing";
    for (size_t i = 0; i < object.ChildCount(); ++i) ExpectPictures(object.Child(i));
}

} // namespace

// Missing art is silent in the game, so a misspelt name would only show as a hole.
TEST(Content, TheGardenFindsAllItsPictures) {
    const auto bundles = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "bundles";
    AddDrawClasses();
    AddAnimationClasses();
    for (const AssetKind& kind : EngineKinds()) AssetStore::AddKind(kind);
    AssetStore::SetFolders({SOURCE_DIR "/content", bundles.string()});
    {
        World world;
        for (const char* bundle : {"builtin", "gardenscene"}) ASSERT_TRUE(AssetStore::Open(bundle)) << bundle;
        const auto garden = AssetStore::Get<Layout>("gardenscene", "garden");
        ASSERT_TRUE(garden);
        EXPECT_GT(garden->Content().ChildCount(), 5u);
        ExpectPictures(garden->Content());
    }
    AssetStore::Clear();
}
