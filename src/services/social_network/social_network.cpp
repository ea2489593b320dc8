#include "services/social_network/social_network.h"

#include "engine/crypto/crypto.h"
#include "engine/files/files.h"
#include "engine/formats/records.h"
#include "services/social_network/fence_sheet.h"

namespace SocialNetwork {
namespace {

// What lies beside the save, readable by its owner only.
struct Card {
    static void Describe(ClassInfo<Card>& c) { FIELDS(c, key, name, isIn, leaves); }
    std::string key, name;
    bool isIn = false, leaves = false; // the second one until somebody has heard it
};
struct Hello {
    static void Describe(ClassInfo<Hello>& c) {
        c.Field("token", &Hello::token).As<engine::Secret>();
        FIELDS(c, name, found);
    }
    std::string token, name;
    bool found = true;
};

std::string houseFolder, none;
std::optional<Card> kept;
std::string token;
Person me;

std::string CardFile() { return (houseFolder.empty() ? engine::Files::DataFolder() : houseFolder) + "/fence.json"; }

void Know() {
    token = engine::ToHex(engine::Sha256(kept->key));
    me = {engine::ToHex(engine::Sha256(token)).substr(0, 16), kept->name};
}

Card& MyCard() {
    if (kept) return *kept;
    kept.emplace();
    if (const std::optional<std::string> file = engine::Files::Read(CardFile())) {
        try {
            engine::FromJson(*file, *kept);
        } catch (const engine::FormatError&) {
            kept.emplace(); // whoever can't be read is somebody new
        }
    }
    if (kept->key.empty()) kept->key = engine::SecretText();
    Know();
    return *kept;
}

void Keep() { engine::Files::Write(CardFile(), engine::ToJson(*kept), {.ownerOnly = true}); }

} // namespace

void SetFolder(const std::string& folder) {
    houseFolder = folder;
    kept.reset();
}

bool IsLoggedIn() { return MyCard().isIn; }
const std::string& Token() { return IsLoggedIn() ? token : none; }
const Person& Me() {
    MyCard();
    return me;
}

void LogOut() {
    if (!IsLoggedIn()) return;
    MyCard().isIn = false;
    MyCard().leaves = true;
    Keep();
    SayGoodbye();
}

void SayGoodbye() {
    if (!MyCard().leaves) return;
    const auto onAnswer = [](const engine::WebAnswer& reply) {
        if (reply.Failed()) return;
        MyCard().leaves = false;
        Keep();
    };
    Graph("/bye", "POST", onAnswer, "{}");
}

void LogIn(const Question& question, Action<Answer> done) {
    Question asked = question;
    if (!MyCard().name.empty()) asked.name = MyCard().name;
    FenceSheet::Show(asked, [done](const FenceSheet::Answer& answer) {
        if (!answer.yes) return done(Answer::No);
        MyCard().name = answer.name; // he needn't type it again
        const Hello hello{token, answer.name, answer.found};
        Graph(
            "/hello", "POST",
            [done](const engine::WebAnswer& reply) {
                if (reply.Failed()) return done(Answer::Silence);
                MyCard().isIn = true;
                MyCard().leaves = false;
                Know();
                Keep();
                done(Answer::Yes);
            },
            engine::ToJson(hello));
    });
}

void Graph(const std::string& query, const std::string& method, engine::Web::Done done, const std::string& body) {
    MyCard();
    engine::WebRequest request{.method = method,
                               .url = (address ? address() : "") + query.substr(query.starts_with('/')),
                               .body = body,
                               .timeout = 20,
                               .confidential = true};
    request.SetHeader("X-Fence-Token", token);
    if (const std::string who = visitor ? visitor() : ""; !who.empty()) request.SetHeader("Authorization", who);
    if (!body.empty()) request.SetHeader("Content-Type", "application/json");
    engine::Web::Send(std::move(request), std::move(done));
}

} // namespace SocialNetwork
