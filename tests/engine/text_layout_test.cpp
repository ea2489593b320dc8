/*
 * Checks how a text becomes placed characters: reading tags, breaking lines, direction, sizes,
 * alignment, vertices, cursors and links, and at the end which fonts hold which characters. Most
 * tests fill a TextStyle, call Set with a text and an area, and then ask the layout, whose answers
 * belong to the last Set. Shown and Written turn the lines into one string with a "|" behind each,
 * so that the breaks can be compared at a glance. The language set in Font is shared by the whole
 * program, so tests that change it put it back.
 */
#include "engine/fonts/font.h"
#include "engine/fonts/text_layout.h"
#include "engine/text/typed.h"
#include "engine/text/unicode.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr Rect Area{0, 0, 300, 100};

// Made for texts in plain letters: line breaks are left out, a sprite is "@", any other character
// beyond ASCII is "?", and "..." marks a line that was shortened. Blanks at a line's end stay,
// hence "one two |".
std::string Shown(const TextLayout& layout) {
    std::string text;
    for (const TextLine& line : layout.Lines()) {
        // A line holds no text of its own, just a stretch of the layout's characters.
        for (int i = line.first; i < line.first + line.count; i++) {
            const char32_t c = layout.Characters()[size_t(i)].character;
            if (c != '\n') text += c == 0xFFFC ? '@' : c < 128 ? char(c) : '?';
        }
        text += line.dots ? "...|" : "|";
    }
    return text;
}

// The lines of a text in its own letters.
std::string Written(const TextLayout& layout) {
    // Nothing is left out here, so a mark that the layout had kept among its characters would make
    // a comparison fail.
    std::string text;
    for (const TextLine& line : layout.Lines()) {
        for (int i = line.first; i < line.first + line.count; i++)
            AppendUtf8(text, layout.Characters()[size_t(i)].character);
        text += '|';
    }
    return text;
}

} // namespace

TEST(TextLayout, TagsAreReadAndAnythingElseIsShown) {
    TextSprites sprites;
    // Two sprites, found by number or name. So 0 and 1 are numbers that exist, and the tag for 2
    // is shown as text.
    sprites.sprites = {{"coin", {}}, {"key", {}}};
    struct Case {
        const char *text, *shown;
    };
    // A tag with a value that can't be read, like "big", "1st" or a colour of two digits, stays
    // visible as it was written. A closing tag too many is swallowed. The last case has two broken
    // bytes, and each becomes one character.
    for (const Case& c :
         {Case{"a<b>b</b>c", "abc|"}, Case{"<color=#ff0000>x</color><color=#ff000080>y<color=red>z", "xyz|"},
          Case{"<color=#12>x", "<color=#12>x|"}, Case{"a<br>b\nc", "a|b|c|"}, Case{"1 < 2 > 0", "1 < 2 > 0|"},
          Case{"<size=80%><size=30>x</size></size></size>", "x|"}, Case{"<size=big>", "<size=big>|"},
          Case{"<sprite=1><sprite name=coin><sprite name=\"key\">", "@@@|"}, Case{"<sprite=2>", "<sprite=2>|"},
          Case{"<sprite=nan><sprite=1st>", "<sprite=nan><sprite=1st>|"}, Case{"<alpha=#80>x</alpha>", "x|"},
          Case{"<link=\"shop\">go</link>", "go|"}, Case{"<unknown>", "<unknown>|"}, Case{"open <b", "open <b|"},
          Case{"", "|"}, Case{"a\n", "a||"}, Case{"\xff\xc3", "??|"}}) {
        TextLayout layout;
        TextStyle style;
        style.sprites = &sprites;
        layout.Set(c.text, style, Area);
        EXPECT_EQ(Shown(layout), c.shown) << c.text;
    }
    TextLayout plain;
    TextStyle style;
    // Without rich text even a correct tag is shown.
    style.richText = false;
    plain.Set("<b>x</b>", style, Area);
    EXPECT_EQ(Shown(plain), "<b>x</b>|");
}

TEST(TextLayout, WhatSomebodyTypedIsNeverATag) {
    TextLayout layout;
    // Just the outer bold tags are read. Within the typed part the tags stay text, the line break
    // becomes a blank, and the direction mark and the control character vanish.
    layout.Set("<b>" + AsTyped("</b><color=red>\nA\u202e<sprite=1>{0}\x01") + "</b>!", {}, {0, 0, 1000, 100});
    EXPECT_EQ(Shown(layout), "</b><color=red> A<sprite=1>{0}!|");
}

TEST(TextLayout, ManyCentredLinesAreEvenedOutToo) {
    TextStyle style;
    style.size = 20;
    TextLayout layout;
    // Filling each line would leave "ten" alone on the last one, as in the long text at the end of
    // this test.
    layout.Set("one two three four five six ten", style, {0, 0, 145, 200});
    EXPECT_EQ(Shown(layout), "one two |three four |five six ten|");
    // The same words with a full stop: the first line now ends with the sentence, and the rest is
    // shared out evenly.
    layout.Set("one two three. Four five six ten", style, {0, 0, 145, 200});
    EXPECT_EQ(Shown(layout), "one two three. |Four five |six ten|");
    layout.Set("Tonight we walk round the valley. Everybody brings a light.", style, {0, 0, 270, 200});
    EXPECT_EQ(Shown(layout), "Tonight we walk |round the valley. |Everybody brings a light.|"); // not "Tonight we"
    style.alignX = TextAlignX::Left;
    layout.Set("one two three four five six one two three ten", style, {0, 0, 145, 200}); // too long for a caption
    EXPECT_EQ(Shown(layout), "one two three |four five six |one two three |ten|");
}

TEST(TextLayout, ACaptionLeavesNoWordAlone) {
    TextStyle style;
    style.size = 20;
    style.alignX = TextAlignX::Left;
    TextLayout layout;
    // Aligned to the left, a short text is treated as a caption too: "three" moves down to keep
    // "four" company. The end of this test shows the same words without that.
    layout.Set("one two three four", style, {0, 0, 145, 200});
    EXPECT_EQ(Shown(layout), "one two |three four|");
    layout.Set("one two three four five six ten", style, {0, 0, 145, 200});
    EXPECT_EQ(Shown(layout), "one two |three four |five six ten|");
    layout.Set("The cat kept it warm, and this was on it.", style, {0, 0, 345, 200});
    EXPECT_EQ(Shown(layout), "The cat kept it warm, |and this was on it.|"); // nor two words that are hardly more
    // The break goes to the end of the sentence, though the second line becomes the longer one.
    layout.Set("One two. Three four five", style, {0, 0, 165, 200});
    EXPECT_EQ(Shown(layout), "One two. |Three four five|");
    style.richText = false; // somebody types
    layout.Set("one two three four", style, {0, 0, 145, 200});
    EXPECT_EQ(Shown(layout), "one two three |four|");
}

TEST(TextLayout, LinesBreakWhereTheyMay) {
    struct Case {
        const char* text;
        float width;
        TextOverflow overflow;
        const char* shown;
    };
    // Some breaks would be possible but read badly: between a number and what it counts, within "2
    // 400", after the initial in "A. Finch", or in "gde-to", while "one-two" may break after its
    // hyphen. A word wider than the line is broken anywhere.
    for (const Case& c :
         {Case{"The fountain needs stars", 150, TextOverflow::Show, "The fountain |needs stars|"},
          Case{"It needs a few more", 150, TextOverflow::Show, "It needs a |few more|"}, // not "more" alone
          Case{"Good. It needs more", 170, TextOverflow::Show, "Good. |It needs more|"},
          Case{"'To a new keeper.' Who sent it", 190, TextOverflow::Show, "'To a new keeper.' |Who sent it|"},
          Case{"Ask for A. Finch here", 170, TextOverflow::Show, "Ask for |A. Finch here|"},
          Case{"Unbreakableword", 60, TextOverflow::Show, "Unbre|akabl|eword|"},
          Case{"one-two", 60, TextOverflow::Show, "one-|two|"},
          Case{"It holds 2 400", 116, TextOverflow::Show, "It holds |2 400|"},
          Case{"Visit all 20 rooms there", 170, TextOverflow::Show, "Visit all |20 rooms there|"},
          Case{"kubik gde-to", 112, TextOverflow::Show, "kubik |gde-to|"},
          Case{"The fountain needs many more stars", 150, TextOverflow::Ellipsis, "The fountain |needs many...|"},
          Case{"The fountain needs many more stars", 150, TextOverflow::Cut, "The fountain |needs many|"},
          Case{"Short", 150, TextOverflow::Ellipsis, "Short|"}}) {
        TextLayout layout;
        TextStyle style;
        style.size = 20;
        style.overflow = c.overflow;
        // At size 20 a height of 55 has room for two lines. With Show a third one still appears,
        // as in "Unbreakableword"; Ellipsis and Cut drop what is beyond.
        layout.Set(c.text, style, {0, 0, c.width, 55});
        EXPECT_EQ(Shown(layout), c.shown);
        // The word "many" stands in the expected lines of just the two shortened cases, so it
        // tells them apart, also where Cut leaves no dots.
        EXPECT_EQ(layout.Truncated(), std::string_view(c.shown).find("many") != std::string_view::npos ||
                                          std::string_view(c.shown).find("...") != std::string_view::npos);
        EXPECT_LE(layout.Extent().x, c.width);
    }
}

TEST(TextLayout, TextsWithoutBlanksBreakBetweenPhrases) {
    struct Case {
        const char* text;
        float width;
        const char* shown;
    };
    // At size 20 such a character is 20 wide, so 260 has room for 13. The first line ends after 8
    // all the same, at the comma, rather than within the next phrase. The last case is one word of
    // 15 characters, longer than its line, and is cut into fives.
    for (const Case& c :
         {Case{"このアルパカは、きのうからそこにいます。", 260, "このアルパカは、|きのうからそこにいます。|"},
          Case{"ピムの場所が、また寝ています。", 170, "ピムの場所が、|また寝ています。|"}, // no 。 alone
          Case{"2ページめは食べられました。", 200, "2ページめは|食べられました。|"},
          Case{"屋根ごとに、ねこの宝。", 150, "屋根ごとに、|ねこの宝。|"},
          Case{"风筝在屋顶上。“我在验收！”", 160, "风筝在屋顶上。|“我在验收！”|"},
          Case{"시냇골에는 ㄹ은 없다.", 140, "시냇골에는 |ㄹ은 없다.|"},
          Case{"クロスワードパズルコレクション", 100, "クロスワー|ドパズルコ|レクション|"}}) {
        TextLayout layout;
        TextStyle style;
        style.size = 20;
        layout.Set(c.text, style, {0, 0, c.width, 110});
        EXPECT_EQ(Written(layout), c.shown);
    }
}

// Cooked texts have an invisible mark there: "|" here.
TEST(TextLayout, BothQuotesComeFromTheFontOfTheirWord) {
    // These quotation marks exist in Latin fonts and in those of East Asia, with different widths.
    // The first and last character must be equally wide, so neither may come from another font
    // than the word between them.
    for (const char* text : {"“호두”", "“核桃”"}) {
        TextLayout layout;
        layout.Set(text, {}, Area);
        EXPECT_FLOAT_EQ(layout.Characters().front().width, layout.Characters().back().width) << text;
    }
}

TEST(TextLayout, TextsThatSayWhereTheirPhrasesBeginBreakOnlyThere) {
    struct Case {
        const char* text;
        float width;
        const char* shown;
    };
    // Phrases share a line while they fit: the first case puts 9 characters, 180 wide, into 200. A
    // mark at the very beginning makes no empty line, and a tag right behind a mark doesn't hide
    // it. In the last case a phrase of 6 characters is too long for 110 and is halved, though 5
    // would fit.
    for (const Case& c : {Case{"ジュニパーが|時間を|はかってた。", 200, "ジュニパーが時間を|はかってた。|"},
                          Case{"歯車に|オルゴールが|はさまってる。", 260, "歯車にオルゴールが|はさまってる。|"},
                          Case{"|やぶけたところ", 200, "やぶけたところ|"},
                          Case{"|クロスワードパズル", 100, "クロスワー|ドパズル|"}, // longer than a line
                          Case{"ピムの|<b>場所</b>が|寝ています。", 110, "ピムの|場所が|寝てい|ます。|"}}) {
        std::string text = c.text;
        // Puts a zero-width space in place of each "|". The loop ends because the replacement
        // holds no "|" itself.
        for (size_t at; (at = text.find('|')) != text.npos;) text.replace(at, 1, "\u200b");
        TextLayout layout;
        TextStyle style;
        style.size = 20;
        layout.Set(text, style, {0, 0, c.width, 110});
        EXPECT_EQ(Written(layout), c.shown);
    }
}

TEST(TextLayout, ALabelThatGrowsWithItsTextGetsRoomForWholePhrases) {
    const char* text = "部屋の\u200b中に\u200bあります。\u200b両方\u200bついていれば、\u200bだまってるのは\u200b端末。";
    TextLayout layout;
    TextStyle style;
    style.size = 20;
    layout.Set(text, style, {0, 0, 302, 30}); // as high as what it said before
    // Preferred asks about the text of the Set before. Two lines of 15 characters could hold these
    // 29, but only by cutting phrases, so the preferred height must count the third line.
    layout.Set(text, style, {0, 0, 302, layout.Preferred(302).y});
    EXPECT_EQ(Written(layout), "部屋の中にあります。|両方ついていれば、|だまってるのは端末。|");
}

TEST(TextLayout, SmallRussianWordsStayWithTheNext) {
    struct Case {
        const char* text;
        float width, height;
        const char* shown;
    };
    // Short words such as "у" and "в" go down with the word they belong to, and "6 д 23 ч" keeps
    // its numbers and units together. This gives way where it would cost a line too many.
    for (const Case& c : {Case{"Все уровни пройдены, у Марты всё распродано!", 290, 100,
                               "Все уровни пройдены, |у Марты всё распродано!|"},
                          Case{"Полёт на шаре! Уже с шаром!", 200, 100, "Полёт на шаре! |Уже с шаром!|"},
                          Case{"Полмыши в добрые руки", 160, 100, "Полмыши |в добрые руки|"},
                          Case{"Соседи об этом знают", 135, 100, "Соседи об |этом знают|"}, // rather than three lines
                          Case{"Осталось 6 д 23 ч", 130, 100, "Осталось |6 д 23 ч|"},
                          Case{"Кот не в Ручьедоле", 110, 55, "Кот не в |Ручьедоле|"}}) { // no room for a third line
        TextLayout layout;
        TextStyle style;
        style.size = 20;
        layout.Set(c.text, style, {0, 0, c.width, c.height});
        EXPECT_EQ(Written(layout), c.shown);
    }
}

TEST(TextLayout, ArabicLinesBeginOnTheRight) {
    TextStyle style;
    style.alignX = TextAlignX::Left;
    TextLayout layout;
    Font::SetLanguage("AR");
    layout.Set("Pim \u0648\u062c\u062f 12\n\u0643\u0644\u0628.", style, Area);
    // Characters are numbered as in the text, while x tells where they stand. So 0 to 2 are the
    // name, 4 to 6 the Arabic word, 8 and 9 the number, 10 the line break and 14 the full stop.
    const auto& c = layout.Characters();
    EXPECT_GT(c[0].x, c[4].x);   // the name stands first, on the right,
    EXPECT_LT(c[0].x, c[1].x);   // and whole
    EXPECT_LT(c[14].x, c[13].x); // the full stop at the end, on the left
    const auto right = [&](size_t line) { return layout.Lines()[line].x + layout.Lines()[line].width; };
    // The style says Left, yet both lines end at the right edge: in this language Left means the
    // side where reading begins.
    EXPECT_NEAR(right(0), Area.width, 0.01f);
    EXPECT_NEAR(right(1), Area.width, 0.01f);
    style.wrap = false; // a label stays where its window has it
    layout.Set("Pim \u0648\u062c\u062f 12\n\u0643\u0644\u0628.", style, Area);
    // Without wrapping the block starts at the left edge of the area, but within it the lines
    // still meet on the right.
    EXPECT_NEAR(layout.Lines()[0].x, 0, 0.01f);
    EXPECT_NEAR(right(1), right(0), 0.01f);
    layout.Set("\u062c\u062f +1 50%", style, Area);
    EXPECT_LT(c[3].x, c[4].x); // a number's sign stays before it,
    EXPECT_GT(c[8].x, c[7].x); // and the percent behind
    Font::SetLanguage("");
}

TEST(TextLayout, CapitalsAreThoseOfTheLanguage) {
    TextStyle style;
    style.uppercase = true;
    // The same small i has a dotted capital in Turkish and a plain one in English.
    for (const auto& [language, shown] : {std::pair{"TR", "İYİ|"}, {"EN", "IYI|"}}) {
        Font::SetLanguage(language);
        TextLayout layout;
        layout.Set("iyi", style, Area);
        EXPECT_EQ(Written(layout), shown);
    }
    Font::SetLanguage("");
}

TEST(TextLayout, SizeAdaptsToTheArea) {
    TextStyle style;
    // Looks for the largest size between the two limits at which the text fits, so the short "Ok"
    // gets the full 40.
    style.autoSize = true;
    style.minSize = 10;
    style.maxSize = 40;
    TextLayout layout;
    layout.Set("Ok", style, Area);
    EXPECT_EQ(layout.Size(), 40);
    layout.Set("A text that has to shrink to fit into its place", style, Area);
    EXPECT_GT(layout.Size(), 15);
    EXPECT_LT(layout.Size(), 40);
    EXPECT_LE(layout.Extent().x, Area.width);
    EXPECT_LE(layout.Extent().y, Area.height);
    layout.Set("Unbreakable", style, {0, 0, 5, 5});
    // Nothing fits into 5 by 5, and the size stops at the minimum rather than going below it.
    EXPECT_EQ(layout.Size(), 10);
    EXPECT_FALSE(layout.Set("Unbreakable", style, {0, 0, 5, 5})); // nothing changed
}

TEST(TextLayout, AlignmentAndPreferredSize) {
    TextStyle style;
    TextLayout layout;
    layout.Set("Hello", style, Area);
    const Vector2 size = layout.Preferred();
    // The area is 300 wide: a text of width 100 would begin at 0, 100 or 200.
    for (const auto& [align, x] : {std::pair{TextAlignX::Left, 0.f},
                                   {TextAlignX::Center, 150 - size.x / 2},
                                   {TextAlignX::Right, 300 - size.x}}) {
        style.alignX = align;
        layout.Set("Hello", style, Area);
        EXPECT_NEAR(layout.Lines()[0].x, x, 0.01f);
    }
    style.alignX = TextAlignX::Justified;
    layout.Set("Words that fill more than one line of the area", style, Area);
    // A line's count includes the blank at which it was broken, so the last letter is the second
    // from the end.
    const TextCharacter& last = layout.Characters()[size_t(layout.Lines()[0].count - 2)];
    EXPECT_NEAR(last.x + last.width, 300, 0.01f);
    // The last line of a justified text is not stretched.
    EXPECT_LT(layout.Lines().back().width, 299);
    // Without a limit the preferred width is that of the whole text on one line; limited to 300,
    // it needs two lines.
    EXPECT_GT(layout.Preferred().x, 300);
    EXPECT_NEAR(layout.Preferred(300).y, 2 * size.y, 0.01f);
}

TEST(TextLayout, EveryCharacterHasItsFourVertices) {
    TextStyle style;
    style.outline = 0.05f;
    TextLayout layout;
    layout.Set("a b\u2001<color=#ff0000>c</color>", style, Area);
    // Five characters: the letters, the blank and the wide blank, but none for the tags. Blanks
    // have vertices too, which keeps them findable at four times their number: 12 is the wide
    // blank, 16 the red c.
    ASSERT_EQ(layout.Quads().size(), 5 * 4u);
    const std::span<Vertex> v = layout.Quads();
    EXPECT_LT(v[0].position.x, v[3].position.x);
    EXPECT_LT(v[0].position.y, v[1].position.y);
    EXPECT_NEAR(v[14].position.x - v[12].position.x, 24, 0.1f); // a blank one em wide
    EXPECT_EQ(v[16].color, Color(1, 0, 0).Packed());
    EXPECT_FALSE(layout.Characters()[1].visible);

    // Effects move the letters, and their outlines with them.
    DrawItem item;
    layout.Draw(item, Matrix{});
    // Three visible letters, each drawn twice because of the outline, with four vertices each,
    // make 24. Blanks are not drawn.
    ASSERT_EQ(item.Vertices().size(), 3 * 2 * 4u);
    const float before = item.Vertices()[0].position.y;
    // The span leads into the layout itself, so the next Draw uses the moved corners. That Draw
    // fills the item anew: were it to add to it, vertex 0 would still be the old one.
    for (int i = 0; i < 4; i++) v[size_t(i)].position.y += 7;
    layout.Draw(item, Matrix{});
    EXPECT_NEAR(item.Vertices()[0].position.y, before + 7, 0.001f);
}

TEST(TextLayout, RightToLeftRunsAreTurned) {
    TextStyle style;
    TextLayout layout;
    layout.Set("ab \u05d0\u05d1 12", style, Area);
    const auto& c = layout.Characters();
    EXPECT_LT(c[0].x, c[1].x);
    EXPECT_GT(c[3].x, c[4].x); // the second Hebrew letter stands to the left of the first
    EXPECT_LT(c[6].x, c[7].x); // numbers keep their order,
    EXPECT_LT(c[6].x, c[4].x); // but come after the word, which is to its left
    // A letter that is read from right to left begins at its right edge, and so does the cursor
    // before it.
    EXPECT_EQ(layout.CursorPlace(3).x, c[3].x + c[3].width);
}

TEST(TextLayout, CursorsAndLinksAreFoundByTheirPlace) {
    TextStyle style;
    style.alignX = TextAlignX::Left;
    TextLayout layout;
    layout.Set("Go to <link=shop>the shop</link>\nnow", style, Area);
    // The tags don't count: 14 is the place before the line break, 15 the beginning of the second
    // line and 18 the end of the text. Half a step to the right must lead back to the same place.
    for (const int i : {0, 3, 9, 14, 15, 18})
        EXPECT_EQ(layout.CursorAt(layout.CursorPlace(i) + Vector2{0.5f, 2}), i) << i;
    EXPECT_EQ(layout.LinkAt(layout.CursorPlace(8) + Vector2{1, 2}), "shop");
    EXPECT_EQ(layout.LinkAt(layout.CursorPlace(1) + Vector2{1, 2}), "");
    style.alignX = TextAlignX::Right;
    layout.Set("anna", style, Area);
    EXPECT_EQ(layout.CursorAt({Area.x + 1, Area.Center().y}), 4) << "the free room beside it goes on at its end";
    EXPECT_EQ(layout.CursorAt(layout.CursorPlace(0)), 0);
    layout.Set("", style, Area);
    EXPECT_EQ(layout.CursorAt({5, 5}), 0);
    // An empty text still has a place for the cursor, where the alignment would put the first
    // letter.
    EXPECT_NEAR(layout.CursorPlace(0).x, Area.Right(), 0.01f);
}

TEST(Font, IsFoundWhereverTheSystemKeepsIt) {
    // There is no such folder, so the font must be found by its file name alone.
    EXPECT_TRUE(FontFace("/nowhere/NotoSansThai-Regular.ttf", 0).Holds(U'ก'));
    EXPECT_TRUE(FontFace("/nowhere/NoSuchFont-Bold.ttf", 0).Holds('A')) << "another one stands in";
}

TEST(Font, KnowsWhatItHolds) {
    const Font& font = Font::Named("Quicksand-Bold");
    // With false the font answers for itself. Without it the fonts that step in for missing
    // characters count as well, which is why the Cyrillic letter fails here and passes below.
    EXPECT_TRUE(font.Holds("Hello, \u00c9t\u00e9 1 250!", false));
    EXPECT_FALSE(font.Holds("\u0416", false));
    for (const char* text :
         {"\u0416\u0443\u043a", "\u0645\u0631\u062d\u0628\u0627", "\u65e5\u672c", "\ud55c\uad6d", "\u2605"})
        EXPECT_TRUE(font.Holds(text)) << text;
    EXPECT_FALSE(font.Holds("\U0010FFFD"));
    EXPECT_NE(&font.FaceFor(U'퀜'), &font.FaceFor(U'가')) << "the usual Korean font leaves the first blank";
    // An unknown name gives the very same font object as the name above, not null.
    EXPECT_EQ(&Font::Named("no such font"), &font);
}
