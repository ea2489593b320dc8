#include "server/languages.h"
#include "server/search.h"

#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

namespace {

using server::Findable;

std::string ReadAll(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

} // namespace

TEST(Search, ForgivesWhatPeopleLeaveOutOrAdd) {
    const std::vector<Findable> texts{{"", "clé, énergie, téléphone"}, {"", "anahtar, ışık"}, {"", "ключи, ещё"}, {"", "鍵, スター"}, {"", "열쇠"}, {"", "مفتاح، طاقة"}};
    for (const auto& [typed, index] : std::vector<std::pair<const char*, size_t>>{
             {"cle", 0}, {"ÉNERGIE ", 0}, {"l’énergie", 0}, {"téléphones", 0}, {"ISIK", 1}, {"anahtarlarım", 1}, {"ключами", 2},
             {"еще", 2}, {"すたー", 3}, {"열쇠를", 4}, {"مِفتاح", 5}, {"طاقه", 5}})
        EXPECT_EQ(server::Search(texts, typed), std::vector<size_t>{index}) << typed;
    EXPECT_TRUE(server::Search(texts, "zebra").empty());
}

// The makers' answers, and letters as people write them.
TEST(Search, FindsTheAnswerThatALetterAsksFor) {
    const struct {
        const char *language, *answer, *letter;
    } letters[] = {
        {"EN", "energy_more", "Hello Mr Finch, I have run out of energy again and I don't know how long I have to wait. Can you help?"},
        {"EN", "device", "I bought a new phone yesterday. How can I get my garden there?"},
        {"EN", "last_thing", "There is one thing left in the kitchen and I cannot find it anywhere!"},
        {"DE", "energy_more", "Lieber Herr Finch, ich habe schon wieder keine Energie mehr. Wie lange muss ich warten?"},
        {"DE", "sound", "Seit gestern höre ich keinen Ton mehr im Spiel."},
    };
    for (const auto& each : letters) {
        const std::string folder = std::string(SOURCE_DIR "/content/localization/") + each.language;
        std::vector<Findable> texts;
        std::vector<std::string> ids;
        server::ReadList(ReadAll(folder + "/answers.txt"), [&](const std::string& heading, const std::vector<std::string>& columns) {
            if (heading != "[answers]" || columns[2] == "away") return;
            ids.push_back(columns[0]);
            texts.push_back({columns[3], columns[5]});
        });
        const auto said = server::Json::parse(ReadAll(folder + "/valley.json"));
        const int found = server::FindBest(texts, each.letter, said["finch"]["little"].get<std::string>());
        EXPECT_EQ(found < 0 ? "" : ids[size_t(found)], each.answer) << each.letter;
    }
}
