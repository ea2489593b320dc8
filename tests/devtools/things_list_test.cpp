/*
 * Moves single things in a list written by hand and checks that the rest of the text stays the
 * same, down to double spaces, comments and line ends. Things are found by name or, in the debris,
 * by their number within a layout.
 */
#include "devtools/authoring/things_list.h"

#include <gtest/gtest.h>

TEST(ThingsList, ChangesNothingButTheNumbersOfOneThing) {
    const std::string text =
        "# teapot 1 0,0\nlight left\n[things]\n"
        "teapot  1  640,412  62 stands table flip   # her best one, 1 1,1\r\n"
        "teapot  2 1100,680  62 stands floor\n[debris]\nscrap 1 300,660 44 lies floor\n"
        "scrap 2 5,6 44 lies floor\nscrap 1 301,661 44 lies floor\n[clutter]\njam-jar 520,292 40 stands shelf";
    const struct {
        const char* id;
        int layout;
        engine::Vector2 place;
        const char *before, *after;
    } cases[] = {{"teapot", 1, {7.4f, 1008.6f}, "640,412", "7,1009"},
                 {"teapot", 2, {1, 2}, "1100,680", "1,2"},
                 {"debris_2", 1, {1, 2}, "301,661", "1,2"},
                 {"debris_1", 2, {-1, 2}, "5,6", "-1,2"}};
    for (const auto& [id, layout, place, before, after] : cases) {
        ThingsList list(text);
        EXPECT_TRUE(list.SetPlace(id, layout, place)) << id;
        std::string expected = text;
        expected.replace(expected.find(before), std::string_view(before).size(), after);
        EXPECT_EQ(list.Text(), expected);
    }
    ThingsList list(text);
    // The jar's line has no layout number, layout 1 has just two scraps, and there is no cup.
    EXPECT_FALSE(list.SetPlace("jam-jar", 1, {}) || list.SetPlace("debris_3", 1, {}) || list.SetPlace("cup", 1, {}));
    EXPECT_EQ(list.Text(), text);
    EXPECT_EQ(list.Place("debris_2", 1), (engine::Vector2{301, 661}));
}
