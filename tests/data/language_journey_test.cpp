/*
 * Runs a whole app with a tiny settings scene and lets a recorded journey tap its language
 * buttons. The scene is built from a layout text that names classes and methods, so these have to
 * be registered before the app runs. It uses no fixture and therefore clears the shared stores
 * itself.
 */
#include "data/language/localization_utils.h"
#include "engine/scene/layout.h"
#include "support/game_test.h"

namespace {

// Stands in for the settings window: its buttons are named after languages.
struct Languages : Component {
    static void Describe(ClassInfo<Languages>& c) {
        c.Base<Component>();
        // Lets the layout find Choose by name; the text in the brackets of onClick becomes its
        // argument.
        METHODS(c, Choose);
    }
    void Choose(std::string code) { LocalizationUtils::SwitchLanguage(code, {}); }
};

} // namespace

TEST(LanguageJourney, ATapChangesEveryText) {
    engine::AddEngineClasses();
    AddGameClasses();
    Classes::Add<Languages>("Languages");
    // The process id keeps test runs at the same time out of each other's folder.
    const std::string folder =
        std::filesystem::temp_directory_path() / ("language_journey_" + std::to_string(getpid()));
    Language::Reset();
    {
        // The app lives in its own block, so it is gone before its assets and folder are cleared.
        engine::AppOptions options;
        options.data = folder;
        options.journey = SOURCE_DIR "/tests/data/language.journey";
        engine::App app(options);
        engine::Preferences::Reload();
        app.world.makeScene = [](const std::string& name) {
            return engine::ReadLayout(R"xml(
                <layout>
                    <Canvas name="settings" with="Languages">
                        <Text name="title" with="TMPLocalize" TMPLocalize.textKey="PlayerNamePronoun" at="0,200"/>
                        <Button name="deutsch" text="Deutsch" onClick="Choose(DE)"/>
                        <Button name="english" text="English" onClick="Choose(EN)" at="0,-200"/>
                    </Canvas>
                </layout>)xml",
                                      name);
        };
        EXPECT_EQ(app.Run("Settings"), 0);
    }
    engine::AssetStore::Clear();
    Clock::Reset();
    std::filesystem::remove_all(folder);
}
