/*
 * Types names character by character through the check of the input dialog and compares what is
 * left in the field.
 */
#include "data/language/language.h"
#include "engine/text/unicode.h"
#include "social/settings/service_dialogs.h"
#include "support/game_test.h"

namespace {

struct PlayersNames : GameTest {
    // What stands in the field once all of it has been typed.
    static std::string Typed(std::string_view name) {
        std::string field;
        // TakeCharacter shortens the name, which ends the loop. A zero means the character is
        // dropped; the position counts accepted characters, not bytes.
        for (int at = 0; !name.empty();)
            if (const char32_t taken = UserInputDialog::OnValidateInput(field, at, engine::TakeCharacter(name))) {
                engine::AppendUtf8(field, taken);
                ++at;
            }
        return field;
    }
};

} // namespace

TEST_F(PlayersNames, AreWrittenAsPeopleWriteThem) {
    Language::SwitchLanguage("EN");
    for (const char* name :
         {"Jean-Luc", "O'Neill", "O’Neill", "Ayşe İnci", "Иван", "홍길동", "مُحمد", "山田・太郎", "Ann_2"})
        EXPECT_EQ(Typed(name), name);
    // The spaces in front, the brackets, the second space and the frog are dropped.
    EXPECT_EQ(Typed("  <b>Ann  B🐸"), "bAnn B");
}
