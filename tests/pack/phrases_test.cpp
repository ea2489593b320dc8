/*
 * Writes sheets of texts without their marks, cooks them and expects the marks back where the rows
 * have "|". The English and Korean rows have none and must come back unchanged.
 */
#include "data/language/language_assets.h"
#include "engine/fonts/line_ends.h"
#include "engine/formats/records.h"
#include "engine/text/unicode.h"
#include "pack_test.h"

#include <map>

// Each row is a text with "|" where the game may end a line.
TEST_F(PackTest, JapaneseAndChineseTextsSayWhereTheirPhrasesBegin) {
    icons = SOURCE_DIR "/build/content/node_modules/@iconify-json/fluent-emoji/icons.json";
    const std::map<std::string, std::vector<std::string>> rows{
        {"EN", {"One, two"}},
        {"KO", {"열쇠가 없다"}},
        {"JA",
         {"ジュニパーが|時間を|はかってた。", "歯車に|オルゴールが|はさまってる。", "影も、|のぼるしかない。", "|やあ",
          "<b>{0}</b>が|入りました", "おはよう|ございます、|奥さま。", "部屋へもどる、|それは|ぴかぴか"}},
        {"ZH_CN", {"我|藏了|一把。|克兰|小姐|不|坐草地。", "|告诉奥薇娜"}},
        {"ZH_TW", {"小溪|也在|下面。|在|一扇門|後面。"}}};
    // In UTF-8 the mark may take several bytes, so it is replaced by its whole length below.
    const std::string mark = engine::ToUtf8(std::u16string(1, char16_t(engine::PhraseStart)));
    for (const auto& [language, texts] : rows) {
        std::string sheet;
        for (size_t i = 0; i < texts.size(); ++i) {
            std::string text = texts[i];
            std::erase(text, '|');
            sheet += (i ? ", \"" : "\"") + std::to_string(i) + "\": \"" + text + "\"";
        }
        Write("localization/" + language + "/Phrases.json", "{\"values\": {" + sheet + "}}");
    }
    // These lists keep words whole: もど holds もどる together, and 奥薇娜 stays one name. The line with #
    // is a remark.
    Write("localization/JA/whole_words.txt", "# torn otherwise\nもど\n");
    Write("localization/ZH_CN/whole_words.txt", "奥薇娜\n");
    ASSERT_TRUE(Cook()) << said;
    for (const auto& [language, texts] : rows) {
        LanguageAsset cooked;
        std::string file = Read(out / "builtin/Languages" / (language + "_Phrases.json"));
        // Erasing from index 1 as many characters as the comma's index drops the first field with
        // its comma: {"a":1,"b":2} becomes {"b":2}.
        engine::FromJson(file.erase(1, file.find(',')), cooked, engine::RecordStyle::Content);
        for (size_t i = 0; i < texts.size(); ++i) {
            std::string text = cooked.values[std::to_string(i)];
            for (size_t at; (at = text.find(mark)) != text.npos;) text.replace(at, mark.size(), "|");
            EXPECT_EQ(text, texts[i]);
        }
    }
}
