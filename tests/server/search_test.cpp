/*
 * Checks that help is found from what players type. Short words go through server::Search over six
 * small texts, which must return exactly the index of the text that fits. Whole letters go through
 * server::FindBest over the answers in the content folder of the letter's language, which has to
 * choose the expected one. These tests therefore depend on the wording of that content as well as
 * on the matching, and rewording an answer can fail them.
 */
#include "server/help/search.h"
#include "server/languages.h"

#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

namespace {

using server::Findable;

// A file that can't be opened gives an empty string, because its iterator equals the end at once.
// Binary mode keeps the bytes as they are on every platform.
std::string ReadAll(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

} // namespace

TEST(Search, ForgivesWhatPeopleLeaveOutOrAdd) {
    // The position in this list is the index that the rows below expect, so a new text belongs at
    // the end.
    const std::vector<Findable> texts{{"", "clé, énergie, téléphone"},
                                      {"", "anahtar, ışık"},
                                      {"", "ключи, ещё"},
                                      {"", "鍵, スター"},
                                      {"", "열쇠"},
                                      {"", "مفتاح، طاقة"}};
    // Each row bends its word in another way: "cle" lacks the accent, "mon enregie" swaps two
    // letters and adds a word, "すたー" is hiragana for a katakana word. The comparison is with a
    // list of one index, so a further text that matched by mistake fails the row too.
    for (const auto& [typed, index] : std::vector<std::pair<const char*, size_t>>{{"cle", 0},
                                                                                  {"ÉNERGIE ", 0},
                                                                                  {"l’énergie", 0},
                                                                                  {"téléphones", 0},
                                                                                  {"mon enregie", 0},
                                                                                  {"tlephone", 0},
                                                                                  {"ISIK", 1},
                                                                                  {"anahtarlarım", 1},
                                                                                  {"ключами", 2},
                                                                                  {"еще", 2},
                                                                                  {"すたー", 3},
                                                                                  {"열쇠를", 4},
                                                                                  {"مِفتاح", 5},
                                                                                  {"طاقه", 5},
                                                                                  {"المفتاح", 5}})
        EXPECT_EQ(server::Search(texts, typed), std::vector<size_t>{index}) << typed;
    // Forgiving has its limit: a word that is near to none of the texts finds nothing.
    EXPECT_TRUE(server::Search(texts, "zebra").empty());
}

// The makers' answers, and letters as people write them.
TEST(Search, FindsTheAnswerThatALetterAsksFor) {
    // The answer is the id in the first column of that language's answers.txt, so renaming an id
    // there means changing it here.
    const struct {
        const char *language, *answer, *letter;
    } letters[] = {
        {"EN", "energy_more",
         "Hello Mr Finch, I have run out of energy again and I don't know how long I have to wait. Can you help?"},
        {"EN", "device", "I bought a new phone yesterday. How can I get my garden there?"},
        {"EN", "last_thing", "There is one thing left in the kitchen and I cannot find it anywhere!"},
        {"DE", "energy_more",
         "Lieber Herr Finch, ich habe schon wieder keine Energie mehr. Wie lange muss ich warten?"},
        {"DE", "sound", "Seit gestern höre ich keinen Ton mehr im Spiel."},
        {"DE", "old_garden", "Guten Tag, seit dem Update ist mein ganzer Garten verschwunden!!!"},
        {"FR", "device", "J'ai un nouveau téléphone, comment récupérer mon jardin ?"},
        {"FR", "last_thing", "Il reste un objet dans la cuisine et je ne le trouve pas."},
        {"ES", "energy_more", "Hola, me quedé sin energía otra vez. ¿Cuánto tarda en volver?"},
        {"ES", "sound", "Desde ayer el juego no tiene sonido, ¿qué hago?"},
        {"IT", "energy_more", "Buongiorno, ho finito l'energia. Quanto devo aspettare?"},
        {"IT", "chest", "Ho perso una stanza e il baule è sparito."},
        {"PT", "energy_more", "Olá, acabou minha energia de novo. Quanto tempo demora pra voltar?"},
        {"PT", "sound", "O jogo está sem som desde ontem"},
        {"NO", "energy_more", "Hei, jeg har ikke mer energi. Hvor lenge må jeg vente?"},
        {"NO", "sound", "Siden i går er det ingen lyd i spillet."},
        {"RU", "energy_more", "Здравствуйте! У меня опять кончилась энергия. Сколько ждать, пока она восстановится?"},
        {"RU", "keys", "Где взять ещё ключей? Мне не хватает двух."},
        {"TR", "energy_more", "Merhaba Finch Bey, enerjim yine bitti. Ne kadar beklemem gerekiyor?"},
        {"TR", "keys", "Anahtarları nereden bulabilirim?"},
        {"ID", "energy_more", "Halo Pak Finch, energiku habis lagi. Berapa lama harus menunggu?"},
        {"ID", "device", "Saya baru beli hp baru. Bagaimana memindahkan kebunku?"},
        {"JA", "energy_more", "こんにちは。元気がなくなってしまいました。いつもどりますか？"},
        {"JA", "last_thing", "台所で最後のひとつがどうしても見つかりません。"},
        {"KO", "energy_more", "안녕하세요, 에너지가 또 다 떨어졌어요. 얼마나 기다려야 하나요?"},
        {"KO", "keys", "열쇠를 어디에서 얻을 수 있어요?"},
        {"ZH_CN", "energy_more", "你好，我的体力又用完了，要等多久才能恢复？"},
        {"JA", "old_garden", "アップデートしたら庭が全部消えました。助けてください。"},
        {"ZH_CN", "sound", "从昨天开始游戏没有声音了"},
        {"ZH_TW", "energy_more", "你好，我的體力又用完了，要等多久才會恢復？"},
        {"ZH_TW", "keys", "請問鑰匙要去哪裡拿？不夠用了"},
        {"AR", "energy_more", "مرحباً، نفدت طاقتي مرة أخرى. كم يجب أن أنتظر؟"},
        {"AR", "keys", "من أين أحصل على المفاتيح؟"},
    };
    for (const auto& each : letters) {
        // SOURCE_DIR has to be a string literal, since it is joined with the next one at compile
        // time.
        const std::string folder = std::string(SOURCE_DIR "/content/localization/") + each.language;
        std::vector<Findable> texts;
        std::vector<std::string> ids;
        server::ReadList(ReadAll(folder + "/answers.txt"),
                         [&](const std::string& heading, const std::vector<std::string>& columns) {
                             // The heading is tested first, so columns are read in rows of
                             // [answers] alone. Those need at least six columns, as index 5 is
                             // used below.
                             if (heading != "[answers]" || columns[2] == "away") return;
                             // Both lists grow together, which lets the index that FindBest
                             // returns for texts pick the id from ids.
                             ids.push_back(columns[0]);
                             texts.push_back({columns[3], columns[5]});
                         });
        const auto said = server::Json::parse(ReadAll(folder + "/valley.json"));
        const int found = server::FindBest(texts, each.letter, said["finch"]["little"].get<std::string>());
        // A negative result means that nothing fitted. It becomes an empty id, so the row fails
        // with the letter printed instead of reading outside the list.
        EXPECT_EQ(found < 0 ? "" : ids[size_t(found)], each.answer) << each.letter;
    }
}
