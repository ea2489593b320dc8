/*
 * Collects the picture names from the layouts of the content folder and asks the asset store for
 * each as a Sprite. The folders have to be set and the bundles opened before the first Get.
 */
#include "engine/assets/asset_store.h"
#include "engine/draw/sprite.h"
#include "engine/files/files.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>

using namespace engine;

// Missing art is silent in the game, so a misspelt name would only show as a hole or a white box.
TEST(Content, LayoutsFindAllTheirPictures) {
    const auto bundles = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "bundles";
    const std::filesystem::path content = SOURCE_DIR "/content";
    AssetStore::SetFolders({content, bundles});
    for (const auto& bundle : std::filesystem::directory_iterator(content))
        if (bundle.is_directory()) AssetStore::Open(bundle.path().filename().string());
    // A value with a brace in it doesn't match. The second pattern splits lists: "ui/a;ui/b" gives
    // bundle ui with a, then ui with b.
    const std::regex names(R"re([sS]prites?="([^"{]+)")re"), one(R"(([^/;]+)/([^;]+))");
    int found = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(content)) {
        if (file.path().extension() != ".xml") continue;
        const std::string text = Files::Read(file.path()).value_or("");
        for (std::sregex_iterator list(text.begin(), text.end(), names), end; list != end; ++list) {
            const std::string sprites = (*list)[1];
            for (std::sregex_iterator name(sprites.begin(), sprites.end(), one); name != end; ++name, ++found)
                EXPECT_TRUE(AssetStore::Get<Sprite>((*name)[1].str(), (*name)[2].str()))
                    << file.path() << " shows " << (*name)[0];
        }
    }
    // Patterns that match nothing would otherwise let the test pass unnoticed.
    EXPECT_GT(found, 300);
    AssetStore::Clear();
}
