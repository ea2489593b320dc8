/*
 * Sends thousands of damaged requests straight to the server's calls, all made from a few sound
 * ones that carry the caller's session. A second player, the victim, has a save with a known text
 * in it. No answer may contain that text, no call may log a failure, and the victim's rows must be
 * the same at the end as before the first request.
 */
#include "valley_test.h"

#include "server/calls/calls.h"
#include "server/methods.h"

#include <random>

// Requests in which bytes were changed, lost, doubled or swapped bring neither a crash nor a look at what is somebody
// else's, nor a change to it. VALLEY_MANGLED says how many; the usual number takes seconds.
TEST_F(ValleyTest, MangledRequestsHarmNobody) {
    const char* const wanted = std::getenv("VALLEY_MANGLED");
    const int count = wanted ? std::atoi(wanted) : 20'000;
    Player victim(*this), caller(*this);
    victim.Save({{"secret", "the victim's own"}, {"Progress", {{"rt", 5}}}});
    // Joins the victim's saves, player row and key hashes into one string, so that a single
    // comparison shows a change in any of them. It has to be taken after the victim's save and
    // before the first damaged request.
    const auto rowsOfOthers = [&] {
        std::string all;
        for (const server::Row& row : Ask("select date, bytes from saves where player = $1", {victim.id}))
            all += std::to_string(row[0].Int()) + row[1].Text();
        for (const server::Row& row :
             Ask("select account, name, face, day, found, language from players where id = $1", {victim.id}))
            for (const server::Column& column : row) all += column.Text() + std::to_string(column.Int()) + "|";
        for (const server::Row& row : Ask("select hash from keys where player = $1", {victim.id})) all += row[0].Text();
        return all;
    };
    const std::string before = rowsOfOthers();

    // Here without HTTP, which would cost most of the time.
    std::atomic<int> failures = 0;
    // Every matching line counts, but only the first four are reported one by one, so that a
    // frequent failure doesn't flood the output. The check at the end sees them all.
    options.log = [&](const std::string& line) {
        if (line.find(" fails: ") != line.npos && ++failures < 5) ADD_FAILURE() << line;
    };
    server::Database database(options.database);
    server::Calls calls(database, options);
    server::AddMethods(calls);

    std::string save;
    Json::to_msgpack(
        {{"state", {{"Progress", {{"aid", 3}, {"rt", 7}}}, {"IB", {{"l", {{{"i", "name"}, {"v", "Ben"}}}}}}}},
         {"lang", "de"},
         {"previous", 0},
         {"payments", Json::array()}},
        save);
    const std::string victims = std::to_string(victim.id);
    // Two of these name the victim's id beside the caller's own token or session, so they try to
    // reach somebody else's data even when nothing gets mangled.
    std::vector<server::Request> requests{
        {"v2/link.login_v2", R"({"token": ")" + caller.token + R"(", "quillon": "x", "uid": ")" + victims + R"("})"},
        {"v2/state.load", "\xc0", {{"content-type", "application/msgpack"}}},
        {"v2/state.save", save, {{"content-type", "application/msgpack"}}},
        {"v2/state.check_v2", "{}"},
        {"v2/offers_v2.list", R"({"userId": ")" + victims + "\"}"},
        {"v2/log", R"({"action": "payment", "data": {"productId": "a", "localizedPrice": "1", "inUsd": "2"}})"},
        {"v2/pnrewards", R"({"platform": "android", "gameversion": 1, "version": 1})"},
        {"v2/notifications.enqueue", R"({"template": "a", "timeout": 5})"},
    };
    for (server::Request& request : requests) request.headers["authorization"] = "Session " + caller.session;

    std::mt19937 random(4711);
    // An empty text has length 0, and a remainder by 0 is undefined, so that case gives 0.
    const auto number = [&](size_t below) { return below ? random() % below : 0; };
    const auto mangle = [&](std::string& text) {
        static const char* const pieces[] = {"\"",
                                             "{",
                                             "[",
                                             "}",
                                             "-1",
                                             "1e300",
                                             "99999999999999999999",
                                             "null",
                                             "\xff",
                                             "\\u0000",
                                             "\xdf\xff\xff\xff\xff",
                                             "'",
                                             "; drop table players; --",
                                             "../"};
        // The place may be the very end of the text, which resize, insert and erase all allow; an
        // empty text works too. Two of the six numbers fall to the default, so a single changed
        // byte is the most frequent damage.
        switch (const size_t at = number(text.size() + 1); number(6)) {
        case 0:
            text.resize(at);
            break;
        case 1:
            text.insert(at, text.substr(number(text.size()), number(20)));
            break;
        case 2:
            text.erase(at, number(8));
            break;
        case 3:
            text.insert(at, pieces[number(std::size(pieces))]);
            break;
        default:
            // At the end there is no byte to change, only the string's terminator, which must not
            // be overwritten.
            if (at < text.size()) text[at] = char(random());
        }
    };
    for (int i = 0; i < count; ++i) {
        // A copy, so that damage doesn't pile up from one request to the next and the sound ones
        // stay sound.
        server::Request request = requests[number(requests.size())];
        // Between none and three changes, so about a quarter of the bodies stay whole and meet
        // only a changed session, address or signature, if anything.
        for (size_t times = number(4); times > 0; --times) mangle(request.body);
        if (number(10) == 0) mangle(request.headers["authorization"]);
        if (number(20) == 0) mangle(request.address);
        // Signed after the mangling, so the signature fits the damaged body and doesn't give the
        // damage away. One in twenty goes without. Signature returns the whole header line, from
        // which the name is cut off.
        if (number(20) != 0)
            request.headers["x-signature"] = Signature(request.body).substr(std::strlen("X-Signature: "));
        const server::Raw raw = calls.Answer(request);
        ASSERT_EQ(raw.bytes.find("the victim's own"), raw.bytes.npos) << request.address << " " << request.body;
    }
    EXPECT_EQ(failures, 0);
    EXPECT_EQ(rowsOfOthers(), before);
}
