/*
 * Takes a request from its address to the bytes that go back. Answer finds the method, Run checks
 * signature, session and budget and hands Work to the database, and Work builds a Call and runs
 * the handler; Frame then wraps the reply as the address's family wants. A Visit carries what
 * these steps learn about the caller from one to the next. A Refused thrown on the way ends up in
 * Answer, which turns it into a code or a status. Methods must be added before other threads send
 * requests, as Find reads their map without a lock.
 */
#include "server/calls/calls.h"

#include "server/database/future.h"
#include "server/people/accounts.h"
#include "server/words.h"

#include <algorithm>
#include <chrono>

namespace server {

// Who must sign in below an address, and what answers look like there. To the game's own client a status of 400 and
// above is a lost connection, so it gets a 200 with the reason.
struct Family {
    const char* address;
    enum class Who { Player, Account, Anybody } who;
    // Game puts a status around the data, in JSON or MessagePack. The other two send the data
    // bare, and differ in whether a refusal shows in the HTTP status.
    enum class Frame { Game, Plain, Always200 } frame;
};

namespace {

// The first prefix that fits wins. The empty one fits every address, so it must stay last; thanks
// to it FamilyOf always finds an entry to return.
constexpr Family families[] = {
    {"v2/", Family::Who::Player, Family::Frame::Game},
    {"config/", Family::Who::Account, Family::Frame::Plain},
    {"promo/", Family::Who::Account, Family::Frame::Plain},
    {"events/", Family::Who::Account, Family::Frame::Plain},
    {"help/", Family::Who::Account, Family::Frame::Plain},
    {"ads/", Family::Who::Anybody, Family::Frame::Always200},
    {"fence/", Family::Who::Player, Family::Frame::Plain},
    {"", Family::Who::Anybody, Family::Frame::Plain}, // accounts bring their token in the body
};
const Family& FamilyOf(std::string_view address) {
    return *std::find_if(std::begin(families), std::end(families),
                         [&](const Family& family) { return address.starts_with(family.address); });
}

// Right is also none, for no body, for {} and for MessagePack's nil.
bool IsSignatureRight(const Request& request, const std::string& key) {
    const auto signature = request.headers.find("x-signature");
    return signature == request.headers.end() ? request.body.empty() || request.body == "{}" || request.body == "\xc0"
                                              : IsSame(signature->second, SignatureOf(request.body, key));
}

} // namespace

Calls::Calls(Database& d, const Options& o) : database(d), options(o), budgets(d, o) {
    uint64_t fresh[4];
    // Drawn outside the transaction, so that a second run of it offers the same values.
    for (uint64_t& bits : fresh) bits = chance.Next();
    database.Change([&](Sql& sql) {
        // All processes of a valley go by what the first one has written.
        const auto keep = [&](const char* name, const std::string& value) {
            // If two processes start together, one insert does nothing, and reading the row back
            // gives both the same value.
            sql("insert into settings (name, value) values ($1, $2) on conflict (name) do nothing", name, value);
            return sql("select value from settings where name = $1", name).Text();
        };
        secret = keep("secret", Hex(fresh, sizeof fresh));
        ForgetFuture(sql, int64_t(options.clock() * 1000));
        // Without a seed in the options, a number from 0 to 65,535 is offered. Once one is stored,
        // it wins over a later change of the option.
        seed = std::strtoull(keep("seed", std::to_string(options.seed ? options.seed : fresh[0] & 0xffff)).c_str(),
                             nullptr, 10);
        if (!options.seed) return;
        // The next start, perhaps at the same second, must not get the same numbers again.
        const int64_t starts = std::strtoll(keep("starts", "0").c_str(), nullptr, 10) + 1;
        // The first start reads 0, stores 1 and seeds with the option plus 1,000,003; the second
        // adds 2,000,006.
        sql("update settings set value = $1 where name = 'starts'", std::to_string(starts));
        chance.Seed(options.seed + uint64_t(starts) * 1'000'003);
    });
}

void Calls::Add(const std::string& name, Handler handler, How how, bool changes) {
    // "ping" becomes "v2/ping", while "account/v1/init" stays as it is. If an address is added
    // twice, the later method replaces the earlier one.
    const std::string address = name.find('/') == name.npos ? "v2/" + name : name;
    methods[address] = {address, std::move(handler), how, changes, &FamilyOf(address)};
}

const Calls::Method* Calls::Find(const std::string& address, std::string& rest) const {
    // Several slashes count as one.
    std::string name;
    for (const char c : address)
        if (c != '/' || (!name.empty() && name.back() != '/')) name += c;
    // Tries the whole name, then ever shorter beginnings that end in a slash, so the longest match
    // wins. For "a/b/c" these are "a/b/c", "a/b/" and "a/"; if "a/" is the method, the rest is
    // "b/c". A slash at the end of the address is kept, so "a/b/" doesn't find a method named
    // "a/b".
    for (size_t end = name.size(); end != 0 && end != name.npos;) {
        if (const auto found = methods.find(name.substr(0, end)); found != methods.end()) {
            rest = name.substr(end);
            return &found->second;
        }
        // The search starts two before the end to step over the slash that closes the current
        // beginning, or it would find that one again forever.
        const size_t slash = end < 2 ? name.npos : name.rfind('/', end - 2);
        end = slash == name.npos ? 0 : slash + 1;
    }
    return nullptr;
}

std::optional<Calls::Kind> Calls::KindOf(const std::string& address) const {
    std::string rest;
    const Method* const method = Find(address, rest);
    return method ? std::optional(Kind{method->how.largest, method->changes}) : std::nullopt;
}

// The database isn't asked, so a session with an outdated number of visits still names its player
// here. It is SignIn that refuses it.
std::string Calls::SenderOf(const Request& request) const {
    const auto header = request.headers.find("authorization");
    constexpr std::string_view scheme = "Session ";
    if (header == request.headers.end() || !header->second.starts_with(scheme)) return request.from;
    const int64_t player =
        LoginIn(std::string_view(header->second).substr(scheme.size()), secret, int64_t(options.clock() * 1000)).player;
    return player ? std::to_string(player) : request.from;
}

// One request on its way through.
struct Calls::Visit {
    const Method& method;
    const Request& request;
    const std::string& rest;
    const int64_t now;
    Caller caller;
    double worth = 1;
    Login login;
    bool isCounted = false; // its caller has paid for it, and doesn't pay again where the work begins anew
    bool isMade = false;    // the change is made, and only the answer is missing
    std::optional<Reply> reply;
    // Replaced by each run of Work that succeeds, so a transaction that had to begin again doesn't
    // leave its effects twice.
    std::vector<std::function<void()>> afterwards;

    bool HasToSignIn() const { return method.family->who == Family::Who::Player && !method.how.anybody; }
    bool NeedsToken() const { return method.family->who == Family::Who::Account && !method.how.anybody; }
    std::string Credentials(std::string_view scheme) const {
        const auto header = request.headers.find("authorization");
        const bool fits = header != request.headers.end() && header->second.starts_with(scheme);
        return fits ? header->second.substr(scheme.size()) : std::string();
    }
};

// Whoever has no session yet may bring the key of his garden or a token of his account along. It helps him once the
// strangers at his address have called too often.
bool Calls::MayComeIn(Visit& visit) {
    if (budgets.MayCall(visit.caller, visit.worth)) return true;
    // Who has to sign in was already counted as a player above, so a key couldn't move him to a
    // better budget.
    if (visit.HasToSignIn() || visit.request.body.size() > 4096) return false;
    const Json body = Json::parse(visit.request.body, nullptr, false);
    // These refer into the visit: what isHis writes there makes the second MayCall draw on the
    // account's or player's own budget instead of the strangers'.
    auto& [from, method, player, account] = visit.caller;
    const auto isHis = [&](const char* name) {
        const auto value = body.find(name);
        if (value == body.end() || !value->is_string()) return false;
        const std::string& key = value->get_ref<const std::string&>();
        database.Read([&](Sql& sql) {
            account = AccountOf(sql, key).id;
            if (!account) player = sql("select player from keys where hash = $1", HashOf(key)).Int();
        });
        return account || player;
    };
    return (isHis("tk") || isHis("quillon") || isHis("token")) && budgets.MayCall(visit.caller, visit.worth);
}

// Nobody fills the host's evening.
void Calls::Log(const std::string& from, const std::string& line) {
    if (budgets.MayTell(from)) options.log(line);
}

void Calls::SignIn(Sql& sql, const Visit& visit) const {
    if (!visit.HasToSignIn()) return;
    const auto& [player, visits] = visit.login;
    // A changing method checks the session by writing to the row, so that another change by the
    // same player waits for this one. If the visits differ, no row matches and the session is
    // refused.
    const bool isHere =
        visit.method.changes
            ? sql("update players set seen = $2 where id = $1 and visits = $3", player, visit.now, visits).changed
            : !sql("select id from players where id = $1 and visits = $2", player, visits).empty();
    if (!isHere) throw Refused(Refused::SignIn);
}

void Calls::Work(Sql& sql, Visit& visit) {
    // Work runs again if its transaction does, and once more where the method has a separate
    // answer, so each run needs a fresh Call.
    Call call(sql, *this, visit.request, visit.caller);
    call.now = visit.now;
    call.player = visit.login.player;
    call.rest = visit.rest;
    if (visit.NeedsToken()) {
        // A report passes the moment an hour ago, so that a token signed out since then still
        // counts. For other methods no sign-out can be later than INT64_MAX.
        const int64_t since = visit.method.how.isReport ? visit.now - StillHeard : INT64_MAX;
        call.account = AccountOf(sql, visit.Credentials("Token "), since).id;
        visit.caller.account = call.account;
        // Run can't charge these calls, as the account is known only after the token is looked up.
        // This must come before the refusal below: a token without an account leaves both numbers
        // 0, and the strangers' budget pays.
        if (!std::exchange(visit.isCounted, true) && !budgets.MayCall(visit.caller, visit.worth))
            throw Refused(Refused::TooOften);
        if (!call.account) throw Refused(Refused::TokenExpired);
        // Does for accounts what SignIn's update does for players: changes to the same account go
        // one after another.
        if (visit.method.changes) sql.Lock("account", call.account);
    }
    // Where signing in is optional, an outdated session makes its bearer a stranger instead of
    // having him refused.
    if (call.player && !visit.HasToSignIn() &&
        sql("select id from players where id = $1 and visits = $2", call.player, visit.login.visits).empty())
        call.player = 0;
    // The Call refers to this same caller, so what List and MayLeave charge during the handler now
    // goes to the player.
    if (call.player) visit.caller.player = call.player;
    visit.reply = (visit.isMade ? visit.method.how.answer : visit.method.handler)(call);
    // If 5,000 bytes were added and the handler has already asked for 3,000, 2,000 are asked for
    // here. Throwing inside the transaction takes the change back.
    if (const size_t added = sql.Added(); added > call.left && !call.MayLeave(added - call.left))
        throw Refused(Refused::TooOften);
    visit.afterwards = std::move(call.afterwards);
}

Reply Calls::Run(const Method& method, const Request& request, const std::string& rest, int64_t& player) {
    if (method.family->frame == Family::Frame::Game && method.how.isSigned &&
        !IsSignatureRight(request, options.requestKey))
        throw Refused(Refused::Signature);
    Visit visit{.method = method, .request = request, .rest = rest, .now = int64_t(options.clock() * 1000)};
    // The minute's tolerance lets calls in several threads overtake one another without setting
    // this off.
    if (lastCall.exchange(visit.now) > visit.now + 60'000) // the valley's clock was set back
        database.Change([&](Sql& sql) { ForgetFuture(sql, visit.now); });
    visit.caller = {.from = request.from, .method = method.name};
    // The division drops fractions: a body of 200 KB adds 3 to the method's worth, one just below
    // 64 KB adds nothing.
    visit.worth = method.how.worth + double(request.body.size() / (64 << 10)); // large ones keep others waiting
    if (method.family->who == Family::Who::Player)
        visit.login = LoginIn(visit.Credentials("Session "), secret, visit.now);
    // Set before the checks below can throw, so that Answer's log line names the player of a
    // refused call too.
    player = visit.login.player;
    if (visit.HasToSignIn() && !player) throw Refused(Refused::SignIn);
    if (visit.HasToSignIn()) visit.caller.player = player;
    if (!visit.NeedsToken() && !MayComeIn(visit)) throw Refused(Refused::TooOften);

    const auto work = [&](Sql& sql) { Work(sql, visit); };
    const auto signIn = [&](Sql& sql) { SignIn(sql, visit); };
    if (method.changes)
        database.Change(work, signIn);
    else
        database.Read(work, signIn);
    // Reached only if the transaction didn't throw. The answer below comes later, so what its
    // handler gives to Afterwards isn't run.
    for (const auto& each : visit.afterwards) each();
    if (visit.isMade = bool(method.how.answer); visit.isMade) database.Read(work);
    return std::move(*visit.reply);
}

namespace {

std::string Dump(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

// The map's first byte counts its members, of which there are few.
void AddPacked(std::string& map, const char* name, std::string_view value) {
    // MessagePack writes a small map's count into its first byte, 0x80 for none: 0x81 becomes
    // 0x82. That holds up to 15 members. The value is appended as it is and must itself be
    // MessagePack.
    ++map[0];
    Json::to_msgpack(name, map);
    map += value;
}

Raw Pack(const Json& frame, const Reply& reply) {
    std::string data, whole;
    Json::to_msgpack(reply.data, data);
    // The state becomes a member of the data, so the data must be an object by then. If it is
    // null, neither goes out.
    if (!reply.state.empty()) AddPacked(data, "state", reply.state);
    Json::to_msgpack(frame, whole);
    if (!reply.data.is_null()) AddPacked(whole, "data", data);
    return {.bytes = std::move(whole), .type = "application/msgpack"};
}

Raw Frame(const Family& family, const Request& request, const Reply& reply, int code, const std::string& why) {
    if (family.frame != Family::Frame::Game) {
        Raw raw{.bytes = Dump(code                   ? Json{{"code", code}, {"msg", why}}
                              : reply.data.is_null() ? Json::object()
                                                     : reply.data),
                .type = "application/json"};
        if (code && family.frame == Family::Frame::Plain) raw.status = code == Refused::TokenExpired ? 401 : 400;
        return raw;
    }
    Json frame{{"status", code ? "error" : "ok"}};
    if (code) frame.update({{"code", code}, {"message", why}});
    const auto type = request.headers.find("content-type");
    // The answer comes in the format of the request. The comparison is exact, so a content type
    // with parameters gets JSON.
    if (type != request.headers.end() && type->second == "application/msgpack") return Pack(frame, reply);
    if (!reply.data.is_null()) frame["data"] = reply.data;
    return {.bytes = Dump(frame), .type = "application/json"};
}

} // namespace

Raw Calls::Answer(const Request& request) {
    const auto begun = std::chrono::steady_clock::now();
    std::string rest;
    const Method* const method = Find(request.address, rest);
    if (!method) return {.status = 404};
    if (request.body.size() > method->how.largest) return {.status = 413};
    Raw raw;
    Reply reply{Json()};
    int code = 0;
    int64_t player = 0;
    std::string why;
    try {
        reply = Run(*method, request, rest, player);
        // A refusal that is returned rather than thrown keeps its change, and its data goes out
        // with the code in the game's frame.
        code = reply.code;
    } catch (const Refused& refused) {
        // Goes out as a bare status whatever the family, without a frame and without the line
        // about the call below.
        if (refused.code == Refused::TooOften) return {.status = 429};
        code = refused.code;
        why = refused.what();
    } catch (const Json::exception& error) { // a member of another kind than a method reads
        code = Refused::Unfit;
        why = error.what();
    } catch (const std::exception& error) {
        // The caller learns nothing but the status; the reason goes to the log, within the budget
        // of his address.
        Log(request.from, OneLine(request.address, 100) + " fails: " + error.what());
        return {.status = 500};
    }
    raw = reply.raw ? std::move(*reply.raw) : Frame(*method->family, request, reply, code, why);
    if (options.tellsCalls) {
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begun;
        char line[100];
        std::snprintf(line, sizeof line, " player %lld code %d, %.1f ms", static_cast<long long>(player), code,
                      took.count());
        options.log(OneLine(request.address, 100) + line);
    }
    return raw;
}

} // namespace server
