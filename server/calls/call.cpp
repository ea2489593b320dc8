/*
 * Gives a method's handler its view of one request: members of the JSON body brought into shape,
 * headers, questions to the budgets, secrets and random numbers. The readers go through Body and
 * MemberOf to NumberIn or TextIn, which throw Refused where a value is of the wrong kind. What
 * touches the database uses the Sql of the running transaction, while log lines wait until that is
 * through.
 */
#include "server/calls/calls.h"

#include "server/words.h"

#include <arpa/inet.h>
#include <atomic>
#include <charconv>

namespace server {
namespace {

// Null and an empty text count as 0. A text must be a number to its last letter: "12" gives 12,
// but "12a" and "+12" are refused, as are fractions, booleans and unsigned values above INT64_MAX,
// which an int64_t can't hold.
int64_t NumberIn(const Json& value) {
    int64_t number = 0;
    if (value.is_null()) return 0;
    if (value.is_number_integer() && (!value.is_number_unsigned() || value.get<uint64_t>() <= INT64_MAX))
        return value.get<int64_t>();
    if (value.is_string()) {
        const std::string& text = value.get_ref<const std::string&>();
        const char* const end = text.data() + text.size();
        if (text.empty() || std::from_chars(text.data(), end, number) == std::from_chars_result{end, std::errc()})
            return number;
    }
    throw Refused(Refused::Unfit, "a whole number is missing");
}

std::string TextIn(const Json& value, size_t letters) {
    if (value.is_null()) return {};
    if (value.is_number_integer()) return std::to_string(NumberIn(value));
    if (!value.is_string()) throw Refused(Refused::Unfit, "a text is missing");
    return OneLine(value.get_ref<const std::string&>(), letters);
}

// The null for a missing name is static, so that the reference stays good after the return.
const Json& MemberOf(const Json& object, const char* name) {
    static const Json none;
    const auto found = object.find(name);
    return found == object.end() ? none : *found;
}

} // namespace

Call::Call(Sql& sql, class Calls& calls, const Request& request, const Caller& caller)
    : sql(sql), options(calls.options), calls(calls), request(request), caller(caller) {}

const Json& Call::Body() const {
    if (!body) {
        // With exceptions off, broken JSON parses to a discarded value, which is no object and so
        // is refused below. An empty body counts as {}.
        body = request.body.empty() ? Json::object() : Json::parse(request.body, nullptr, false);
        if (!body->is_object()) throw Refused(Refused::Unfit, "that isn't a JSON object");
    }
    return *body;
}

int64_t Call::Int(const char* name, int64_t least, int64_t most) const {
    const int64_t number = NumberIn(MemberOf(Body(), name));
    if (number < least || number > most) throw Refused(Refused::Unfit, std::string(name) + " is out of range");
    return number;
}

bool Call::Flag(const char* name) const {
    const Json& value = MemberOf(Body(), name);
    return value.is_boolean() ? value.get<bool>() : NumberIn(value) != 0;
}

std::string Call::Text(const char* name, size_t letters) const { return TextIn(MemberOf(Body(), name), letters); }

const Json& Call::List(const char* name, size_t most) const {
    static const Json none = Json::array();
    const Json& list = MemberOf(Body(), name);
    if (list.is_null()) return none;
    if (!list.is_array() || list.size() > most)
        throw Refused(Refused::Unfit, "that isn't a list of at most " + std::to_string(most));
    // A list is paid for by its length, on top of the call itself: 25 entries cost 2.5 calls. A
    // missing one has returned above and costs nothing.
    if (!calls.budgets.MayCall(caller, double(list.size()) / 10)) throw Refused(Refused::TooOften);
    return list;
}

std::vector<int64_t> Call::Ids(const char* name) const {
    std::vector<int64_t> ids;
    for (const Json& value : List(name, MostPlayers)) {
        ids.push_back(NumberIn(value));
        if (ids.back() < 1 || ids.back() > INT32_MAX) throw Refused(Refused::Unfit, "there is no such id");
    }
    return ids;
}

std::vector<std::string> Call::Texts(const char* name, size_t letters) const {
    std::vector<std::string> texts;
    for (const Json& value : List(name)) texts.push_back(TextIn(value, letters));
    return texts;
}

static std::string In(const std::map<std::string, std::string>& values, const std::string& name) {
    const auto found = values.find(name);
    return found == values.end() ? std::string() : found->second;
}

std::string Call::Header(const std::string& lowerCaseName) const { return In(request.headers, lowerCaseName); }
std::string Call::Argument(const std::string& name) const { return In(request.arguments, name); }

bool Call::HasComeBefore() {
    const std::string id = Header("x-request-id");
    // Without a usable id a doubled request can't be recognized, and counts as new.
    if (id.empty() || id.size() > 40) return false;
    sql("delete from heard where player = $1 and time < $2", player, now - 86'400'000);
    static std::atomic<unsigned> count = 0; // of those who never come back, all that is left is forgotten now and then
    if (++count % 100 == 0) sql("delete from heard where time < $1", now - 2 * 86'400'000);
    // If this player's id is there already, no row is added, changed is 0 and the answer is true.
    // The row belongs to the call's transaction: if the change is undone, the id goes with it, and
    // another try does the work.
    return !sql("insert into heard (player, request, time) values ($1, $2, $3) "
                "on conflict (player, request) do nothing",
                player, id, now)
                .changed;
}

std::string Call::Sealed(std::string_view text) const { return Sign(calls.secret, text).substr(0, 16); }

std::string Call::Place() const { return Sealed(NetworkOf(request.from)); }

bool Call::IsNear() const {
    in_addr address{};
    if (inet_pton(AF_INET, request.from.c_str(), &address) != 1) return false;
    const uint32_t a = ntohl(address.s_addr);
    return a >> 24 == 127 || a >> 24 == 10 || a >> 20 == 0xac1 || a >> 16 == 0xc0a8 || a >> 16 == 0xa9fe;
}

bool Call::IsKnown() const { return server::IsKnown(sql, player, account); }

bool Call::MayLeave(size_t bytes) const {
    // Calls::Work subtracts this sum from what the database has grown by, so that bytes asked for
    // here aren't counted twice.
    left += bytes;
    return calls.budgets.MayLeave(caller, bytes);
}

bool Call::HasRoom() const { return calls.budgets.HasRoom(); }

void Call::Log(std::string line) {
    Afterwards([&all = calls, &from = request.from, line = std::move(line)] { all.Log(from, line); });
}

void Call::TellHost(std::string line) {
    if (options.tellsHost) Log(std::move(line));
}

int64_t Call::Random(int64_t least, int64_t most) const {
    // Both ends can come up: from 1 to 6, the remainder by 6 is 0 to 5. The upper end must not lie
    // below the lower one, as the divisor could then be 0.
    return least + int64_t(calls.chance.Next() % uint64_t(most - least + 1));
}

uint64_t Call::Seed() const { return calls.seed; }

std::string Call::NewToken() const {
    const uint64_t bits[] = {calls.chance.Next(), calls.chance.Next()};
    const std::string token = Hex(bits, sizeof bits);
    HearSecret(token);
    return token;
}

std::string Call::SessionOf(int64_t who) const {
    const int64_t visits = sql("select visits from players where id = $1", who).Int();
    // Calls::SignIn compares these visits with the player's row, so a session no longer counts
    // there once the number in the row has changed.
    const std::string session = ToText({who, visits}, calls.secret, now);
    HearSecret(session);
    return session;
}

void Call::TellNews(Json& data) {
    for (const auto& [member, tell] : calls.news) data[member] = tell(*this);
}

} // namespace server
