/*
 * Runs the examples of the layouts page as a program. Example cuts the layout and the journey out
 * of the text; the layout becomes the scene Lamp through makeScene, and the journey goes to a file
 * that the App is started with. Both must be found first, and Run must return 0.
 */
#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/base/clock.h"
#include "engine/files/files.h"
#include "engine/scene/layout.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace engine;

namespace {

// As docs/layouts.md has it.
class PageLamp : public Component {
public:
    static void Describe(ClassInfo<PageLamp>& c) {
        c.Base<Component>();
        FIELDS(c, bulb);
        METHODS(c, Switch);
    }
    void Switch() { bulb->SetActive(!bulb->IsActiveSelf()); }
    Ref<SceneObject> bulb;
};

// The example that begins with these words.
std::string Example(const std::string& page, const std::string& begins) {
    // The match starts at the line break before the fence, so the text begins after the next one.
    // The closing + 1 keeps the break of the last line.
    const size_t start = page.find("\n```" + begins);
    if (start == page.npos) return {};
    const size_t text = page.find('\n', start + 1) + 1;
    return page.substr(text, page.find("\n```", text) + 1 - text);
}

} // namespace

TEST(Newcomer, ThePageHoldsWhatItPromises) {
    const std::string page = Files::Read(SOURCE_DIR "/docs/layouts.md").value_or("");
    const std::string layout = Example(page, "xml\n<layout>"), journey = Example(page, "\nscene Lamp");
    ASSERT_FALSE(layout.empty() || journey.empty());
    const std::string folder = Files::DataFolder() + "/newcomer";
    ASSERT_TRUE(Files::Write(folder + "/lamp.journey", journey));

    AddEngineClasses();
    // Other tests of this program have a lamp too.
    Classes::Add<PageLamp>("Docs.Lamp");
    std::string xml = layout;
    // The new name doesn't contain <Lamp, so each replacement leaves one match fewer and the loop
    // ends.
    for (size_t at; (at = xml.find("<Lamp")) != xml.npos;) xml.replace(at, 5, "<Docs.Lamp");
    for (size_t at; (at = xml.find("</Lamp")) != xml.npos;) xml.replace(at, 6, "</Docs.Lamp");
    {
        AppOptions options;
        options.data = folder;
        options.journey = folder + "/lamp.journey";
        App app(options);
        app.world.makeScene = [&xml](const std::string& name) {
            return name == "Lamp" ? ReadLayout(xml, "docs/layouts.md") : nullptr;
        };
        EXPECT_EQ(app.Run(""), 0);
    }
    AssetStore::Clear();
    Clock::Reset();
}
