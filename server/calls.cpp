/*
 * Takes a request from its address to its answer. Answer finds the method by the longest matching
 * prefix; Run checks the signature where one is due, reads the session, charges a budget and does
 * the work in a database call. A thrown Refused becomes a code or a status, and Frame wraps the
 * result as the address's family wants it. Handlers read their input through Call, which checks it
 * on the way. Budgets, daily amounts and the seeded generator are shared by all threads in Guards,
 * behind one mutex.
 */
#include "server/calls.h"

#include "server/accounts.h"

#include <algorithm>
#include <arpa/inet.h>
#include <atomic>
#include <charconv>
#include <chrono>
#include <filesystem>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <random>
#include <unordered_map>

namespace server {

// Who must sign in below an address, and what answers look like there. To the game's own client a status of 400 and
// above is a lost connection, so it gets a 200 with the reason.
struct Family {
    // A prefix, compared with the start of the address after its slashes have been tidied.
    const char* address;
    // Player needs a session and Account a token, both from the authorization header, unless the
    // method itself is open to anybody.
    enum class Caller { Player, Account, Anybody } caller;
    enum class Frame { Game, Plain, Always200 } frame;
};

namespace {

// The order counts, as the first fitting prefix wins. The empty one fits every address and so has
// to stay last; without it FamilyOf would dereference the end of the array.
constexpr Family families[] = {
    {"v2/", Family::Caller::Player, Family::Frame::Game},
    {"config/", Family::Caller::Account, Family::Frame::Plain},
    {"promo/", Family::Caller::Account, Family::Frame::Plain},
    {"events/", Family::Caller::Account, Family::Frame::Plain},
    {"help/", Family::Caller::Account, Family::Frame::Plain},
    {"ads/", Family::Caller::Anybody, Family::Frame::Always200},
    {"fence/", Family::Caller::Player, Family::Frame::Plain},
    {"", Family::Caller::Anybody, Family::Frame::Plain}, // accounts bring their token in the body
};
const Family& FamilyOf(std::string_view address) {
    return *std::find_if(std::begin(families), std::end(families),
                         [&](const Family& family) { return address.starts_with(family.address); });
}

std::string Hex(const unsigned char* bytes, size_t size) {
    std::string text;
    for (size_t i = 0; i < size; ++i) text += {"0123456789abcdef"[bytes[i] >> 4], "0123456789abcdef"[bytes[i] & 15]};
    return text;
}

// Gives raw bytes, not text: 20 for SHA-1 and 32 for SHA-256. Zeros may be among them, hence the
// explicit size.
std::string Hmac(const EVP_MD* digest, std::string_view key, std::string_view text) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(digest, key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), bytes,
         &size);
    return {reinterpret_cast<char*>(bytes), size};
}

// Takes as long wherever they differ.
bool IsSame(std::string_view a, std::string_view b) {
    // CRYPTO_memcmp reads the same number of bytes from both, so the sizes have to agree first.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

// The key is in every game: this tells damage from intent, and replaces no other check.
bool IsSignatureRight(const Request& request, const std::string& key) {
    const auto signature = request.headers.find("x-signature");
    if (signature == request.headers.end()) // is right for no body, for {} and for MessagePack's nil
        return request.body.empty() || request.body == "{}" || request.body == "\xc0";
    // The signature covers the body exactly as it arrived, before any parsing.
    return IsSame(signature->second, ToBase64(Hmac(EVP_sha1(), key, request.body)));
}

// Ninety days, in seconds; the time in a session is in seconds too, while `now` is in milliseconds
// everywhere.
constexpr int64_t SessionSeconds = 90 * 86400;

// Keeps the first 16 of the 32 bytes, which makes 32 hex digits. Changing that length ends all
// sessions already given out.
std::string Sign(const std::string& secret, std::string_view session) {
    const std::string digest = Hmac(EVP_sha256(), secret, session);
    return Hex(reinterpret_cast<const unsigned char*>(digest.data()), 16);
}

// A session is "player.until.visits.signature". Signing out everywhere makes it one visit more, and ends all before it.
struct Session {
    // Player 0 stands for no valid session.
    int64_t player = 0, visits = 0;
};
// Checks the signature, then the end of the session, but not whether its visits are still current:
// that needs the database and is done in SignIn or Work.
Session SessionIn(std::string_view text, const std::string& secret, int64_t now) {
    const size_t end = text.rfind('.');
    if (end == text.npos || !IsSame(Sign(secret, text.substr(0, end)), text.substr(end + 1))) return {};
    // With "7.2000.3" before the signature the numbers become 7, 2000 and 3, and the session holds
    // until 2,000,000 ms. Each round starts one past the dot where the last one stopped; without a
    // third number the visits stay 0.
    int64_t numbers[3] = {}; // the last one is missing in older ones
    const char* at = text.data();
    for (int64_t& number : numbers)
        if (at < text.data() + end) at = std::from_chars(at, text.data() + end, number).ptr + 1;
    return now < numbers[1] * 1000 ? Session{numbers[0], numbers[2]} : Session{};
}

// Accepts whole numbers and texts made of one. Null, a missing member and an empty text count as
// 0, while fractions and booleans are refused.
int64_t NumberIn(const Json& value) {
    int64_t number = 0;
    if (value.is_null()) return 0;
    // An unsigned number above INT64_MAX would turn negative in the conversion, so it is refused.
    if (value.is_number_integer() && (!value.is_number_unsigned() || value.get<uint64_t>() <= INT64_MAX))
        return value.get<int64_t>();
    if (value.is_string()) {
        const std::string& text = value.get_ref<const std::string&>();
        const char* const end = text.data() + text.size();
        // Both parts of the result must fit: "12a" stops before the end, and a number too large
        // for 64 bits brings an error code.
        if (text.empty() || std::from_chars(text.data(), end, number) == std::from_chars_result{end, std::errc()})
            return number;
    }
    throw Refused(Refused::Unfit, "a whole number is missing");
}

// A whole number is taken as its digits, so a client may send 12 or "12".
std::string TextIn(const Json& value, size_t letters) {
    if (value.is_null()) return {};
    if (value.is_number_integer()) return std::to_string(NumberIn(value));
    if (!value.is_string()) throw Refused(Refused::Unfit, "a text is missing");
    return OneLine(value.get_ref<const std::string&>(), letters);
}

// A missing member looks like a null one, and the readers above then choose their own default. The
// reference points into `object` and lasts no longer than it.
const Json& MemberOf(const Json& object, const char* name) {
    static const Json none;
    const auto found = object.find(name);
    return found == object.end() ? none : *found;
}

} // namespace

// Whose budget a call is taken from.
struct Payer {
    std::string who;
    // Callers with a session or an account token get 20 instead, see CheckBudget and Work.
    double perSecond = 5;
    std::function<bool()> isKnown; // none: of strangers, who have no part in what their address has
};

// What all threads share beside the database.
struct Calls::Guards {
    // Covers the budgets, the daily amounts and the seeded generator. The two atomics for the disk
    // do without it.
    std::mutex mutex;

    // How often somebody may call: so many a second, and what he saved up at once.
    struct Budget {
        // `calls` is what is left and may be below zero; `since` is the steady clock's second at
        // which it was last topped up.
        double calls, since;
        int64_t minute = 0, untold = 0, others = 0; // what other processes don't know yet, and what they have told
    };
    static constexpr double AtOnce = 100;
    static constexpr int64_t Untold = 10;
    std::unordered_map<std::string, Budget> budgets;

    // `exchange(minute, calls)` tells the other processes of a busy caller's calls, and answers how many there were in
    // all within that minute. Few callers ever get there.
    bool Allows(const std::string& who, double perSecond, double worth,
                const std::function<int64_t(int64_t, int64_t)>& exchange) {
        const double now = std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
        std::unique_lock lock(mutex);
        if (budgets.size() > 100'000) // most of them have long had all of it back
            std::erase_if(budgets, [now](const auto& b) { return now - b.second.since > AtOnce; });
        Budget& budget = budgets.try_emplace(who, Budget{AtOnce, now}).first->second;
        // Tops up for the time since the last call, but never beyond AtOnce: at 5 a second an
        // empty budget is full again after 20 seconds. This happens for refused calls too, which
        // cost nothing.
        budget.calls = std::min(AtOnce, budget.calls + (now - std::exchange(budget.since, now)) * perSecond);
        // One whole call has to be left, but a dearer one may overdraw. With 1 left, a call worth
        // 10 goes through and leaves -9, and at 5 a second the next is allowed after 2 seconds.
        if (budget.calls < 1) return false;
        budget.calls -= worth;
        if (!exchange || (budget.untold += int64_t(worth)) < Untold) return true;
        const int64_t told = std::exchange(budget.untold, 0);
        // Who is still this near to a full budget is not worth a database call; his count is
        // dropped, not kept for later.
        if (budget.calls > AtOnce - double(Untold)) return true;
        // The processes must agree on the minute, so this is the system clock and not the steady
        // one. In a new minute the shared count starts from zero, and `others` with it.
        const int64_t minute = std::chrono::system_clock::now().time_since_epoch() / std::chrono::minutes(1);
        if (std::exchange(budget.minute, minute) != minute) budget.others = 0;
        // The exchange may take as long as a database call, and the other threads need not wait
        // for it. `budget` must not be used after this, since another thread may erase the entry.
        lock.unlock();
        const int64_t all = exchange(minute, told);
        lock.lock();
        // It may be gone by now.
        if (const auto found = budgets.find(who); found != budgets.end()) {
            // Takes off only what other processes have added since the last exchange. If that one
            // answered 30 and this one answers 50 with 10 of our own, 10 more are subtracted.
            found->second.calls -= double(std::max<int64_t>(0, all - told - found->second.others));
            found->second.others = all;
        }
        return true;
    }

    // What each address has left here today.
    static constexpr size_t MostLeft = 200 << 20;
    int64_t today = 0;
    std::unordered_map<std::string, size_t> left;
    bool MayLeave(const std::string& address, size_t bytes) {
        const int64_t day = std::chrono::system_clock::now().time_since_epoch() / std::chrono::hours(24);
        const std::lock_guard lock(mutex);
        // The first call of a new day, counted in UTC, empties the whole table.
        if (std::exchange(today, day) != day) left.clear();
        size_t& his = left[address];
        // A refused amount is not added, so a smaller one may still fit afterwards.
        return his + bytes <= MostLeft && (his += bytes, true);
    }

    // How much room the disk has is asked once a second.
    std::atomic<int64_t> lookedAt = 0;
    std::atomic<bool> hasRoom = true;

    // Only a journey has a seed. Its next start, perhaps at the same second, must not get the same numbers again.
    std::mt19937_64 seeded;
    // Seed 0 means real randomness from OpenSSL. Otherwise all threads draw from one generator, so
    // the numbers a call gets depend on the order of the calls.
    uint64_t Random(uint64_t seed) {
        uint64_t number = 0;
        if (!seed) {
            if (RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof number) != 1)
                throw std::runtime_error("no random numbers");
            return number;
        }
        std::lock_guard lock(mutex);
        return seeded();
    }
};

// ---- One call

Call::Call(Sql& sql, class Calls& calls, const Request& request, const Payer& payer)
    : sql(sql), options(calls.options), calls(calls), request(request), payer(payer) {}

// Parsed at the first use and kept, so the references the other readers return stay good as long
// as the call. An empty body counts as an empty object, and broken JSON is refused like any other
// non-object.
const Json& Call::Body() const {
    if (!body) {
        body = request.body.empty() ? Json::object() : Json::parse(request.body, nullptr, false);
        if (!body->is_object()) throw Refused(Refused::Unfit, "that isn't a JSON object");
    }
    return *body;
}

// A missing member reads as 0, so a `least` above 0 makes it compulsory.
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

const Json& Call::List(const char* name) const {
    static const Json none = Json::array();
    const Json& list = MemberOf(Body(), name);
    if (list.is_null()) return none;
    if (!list.is_array() || list.size() > 100) throw Refused(Refused::Unfit, "that isn't a list of at most 100");
    // Long lists cost extra on top of the call itself: 100 members are worth 10 calls. It is
    // charged at each reading, so a handler should read a list once.
    if (!calls.IsPaid(payer, request.from, double(list.size()) / 10)) throw Refused(Refused::TooOften);
    return list;
}

std::vector<int64_t> Call::Ids(const char* name) const {
    std::vector<int64_t> ids;
    for (const Json& value : List(name)) {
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

std::string Call::Header(const std::string& lowerCaseName) const {
    const auto found = request.headers.find(lowerCaseName);
    return found == request.headers.end() ? std::string() : found->second;
}

// Remembers the request ids of a player and tells whether this one is already there. Without an
// id, or with one over 40 characters, a request always counts as new. The player's own entries go
// after a day.
bool Call::HasComeBefore() {
    const std::string id = Header("x-request-id");
    if (id.empty() || id.size() > 40) return false;
    sql("delete from heard where player = $1 and time < $2", player, now - 86'400'000);
    static std::atomic<unsigned> count = 0; // now and then also what those left who never came back
    if (++count % 100 == 0) sql("delete from heard where time < $1", now - 2 * 86'400'000);
    // Insert and test are one statement: if the row exists, nothing changes, and that means the
    // request has come before. A select followed by an insert would leave a gap between two equal
    // requests.
    return !sql("insert into heard (player, request, time) values ($1, $2, $3) on conflict (player, request) do "
                "nothing",
                player, id, now)
                .changed;
}

// Eight bytes make 16 hex digits. The secret is part of it, so the same text gives the same result
// in every process that shares the settings table.
std::string Call::Sealed(std::string_view text) const {
    return Hex(reinterpret_cast<const unsigned char*>(Hmac(EVP_sha256(), calls.secret, text).data()), 8);
}

// Of the newer addresses anybody gets a whole network, with room for 65,536 homes.
static std::string NetworkOf(const std::string& address) {
    // The first 48 bits: 2001:db8:1:2::5 becomes "20010db80001". IPv4 addresses stay as they are,
    // also when written as IPv6.
    in6_addr parts{};
    if (inet_pton(AF_INET6, address.c_str(), &parts) != 1 || IN6_IS_ADDR_V4MAPPED(&parts)) return address;
    return Hex(parts.s6_addr, 6);
}

std::string Call::Place() const { return Sealed(NetworkOf(request.from)); }

bool Call::IsNear() const {
    in_addr address{};
    if (inet_pton(AF_INET, request.from.c_str(), &address) != 1) return false;
    const uint32_t a = ntohl(address.s_addr);
    return a >> 24 == 127 || a >> 24 == 10 || a >> 20 == 0xac1 || a >> 16 == 0xc0a8 || a >> 16 == 0xa9fe;
}

// Goes by the player if there is one, otherwise by the account. With both 0 no row fits, because
// of the second condition.
bool IsKnown(Sql& sql, int64_t player, int64_t account) {
    const Rows days = player ? sql("select days from players where id = $1", player)
                             : sql("select days from players where account = $1 and account <> 0", account);
    return days.Int() >= DaysToBeKnown;
}

bool Call::IsKnown() const { return server::IsKnown(sql, player, account); }

// Notes the bytes in `left` even if it then refuses or nothing is limited, since Work compares
// that sum with what was really added. Only when the common amount of the address is used up does
// it ask whether the caller is known, who then has a second one.
bool Call::MayLeave(size_t bytes) const {
    left += bytes;
    const std::string home = NetworkOf(request.from) + share;
    return !options.limited || calls.guards->MayLeave(home, bytes) ||
           (IsKnown() && calls.guards->MayLeave(home + " known", bytes));
}

bool Call::HasRoom() const {
    if (!options.spareRoom) return true;
    const int64_t second = std::chrono::steady_clock::now().time_since_epoch() / std::chrono::seconds(1);
    // The first thread in each second finds another number here and looks at the disk; the rest
    // take the last result.
    if (calls.guards->lookedAt.exchange(second) == second) return calls.guards->hasRoom;
    std::error_code unknown;
    const auto room = std::filesystem::space(options.data, unknown);
    // If the disk can't be asked, it counts as having room, so that an error doesn't stop the
    // players.
    const bool has = unknown || room.available > options.spareRoom;
    // Only the change from room to no room is logged, not every look at a full disk.
    if (calls.guards->hasRoom.exchange(has) && !has)
        options.log("The disk is nearly full: what is left is kept for the gardens of those who play here");
    return has;
}

void Call::Log(std::string line) {
    // Waits until the database work is over. The references hold because Run calls these functions
    // before it returns, while the request is still there; the line itself is moved in.
    Afterwards([&all = calls, &from = request.from, line = std::move(line)] { all.Log(from, line); });
}

void Call::TellHost(std::string line) {
    if (options.tellsHost) Log(std::move(line));
}

// Both ends are included: 1 to 6 takes the remainder by 6 and adds 1. `least` must not be above
// `most`, or the divisor may become 0.
int64_t Call::Random(int64_t least, int64_t most) const {
    return least + int64_t(calls.guards->Random(options.seed) % uint64_t(most - least + 1));
}

uint64_t Call::Seed() const { return calls.seed; }

std::string Call::NewToken() const {
    // Twice 64 bits give a token of 32 hex digits.
    const uint64_t bits[] = {calls.guards->Random(options.seed), calls.guards->Random(options.seed)};
    const std::string token = Hex(reinterpret_cast<const unsigned char*>(bits), sizeof bits);
    HearSecret(token);
    return token;
}

std::string Call::SessionOf(int64_t who) const {
    const int64_t visits = sql("select visits from players where id = $1", who).Int();
    std::string session =
        std::to_string(who) + "." + std::to_string(now / 1000 + SessionSeconds) + "." + std::to_string(visits);
    // The signature covers player, end and visits, but not the dot before itself; SessionIn cuts
    // at the last dot to get the same text back.
    session += "." + Sign(calls.secret, session);
    HearSecret(session);
    return session;
}

void Call::TellNews(Json& data) {
    for (const auto& [member, tell] : calls.news) data[member] = tell(*this);
}

// ---- All of them

Calls::Calls(Database& d, const Options& o) : database(d), options(o), guards(std::make_unique<Guards>()) {
    unsigned char fresh[32];
    if (RAND_bytes(fresh, sizeof fresh) != 1) throw std::runtime_error("no random numbers");
    database.Change([&](Sql& sql) {
        // All processes of a valley go by what the first one has written.
        const auto keep = [&](const char* name, const std::string& value) {
            // If two processes start together, the second insert does nothing, and the select
            // gives both the same value.
            sql("insert into settings (name, value) values ($1, $2) on conflict (name) do nothing", name, value);
            return sql("select value from settings where name = $1", name).Text();
        };
        secret = keep("secret", Hex(fresh, sizeof fresh));
        // Once written, this seed stays, even if the options name another one later. Without one
        // in the options it is a number from 0 to 65535.
        seed = std::strtoull(
            keep("seed", std::to_string(options.seed ? options.seed : fresh[0] << 8 | fresh[1])).c_str(), nullptr, 10);
        if (!options.seed) return;
        const int64_t starts = std::strtoll(keep("starts", "0").c_str(), nullptr, 10) + 1;
        sql("update settings set value = $1 where name = 'starts'", std::to_string(starts));
        // Each start moves the generator on: with seed 5 the first start uses 1,000,008 and the
        // second 2,000,011.
        guards->seeded.seed(options.seed + uint64_t(starts) * 1'000'003);
    });
}

// Stands here because the unique_ptr can only delete Guards where that type is complete.
Calls::~Calls() = default;

// A name without a slash belongs to the game and gets "v2/" in front; one with a slash is a whole
// address. Adding the same address again replaces the earlier method.
void Calls::Add(const std::string& name, Handler handler, How how, bool changes) {
    const std::string address = name.find('/') == name.npos ? "v2/" + name : name;
    methods[address] = {address, std::move(handler), how, changes, &FamilyOf(address)};
}

// Looks for the whole address and then for ever shorter parts that end in a slash, so the most
// exact method wins. "//v2//help/12" is tried as "v2/help/12", "v2/help/" and "v2/"; if the second
// is found, `rest` is "12". A method that expects a rest must therefore be added with a slash at
// its end.
const Calls::Method* Calls::Find(const std::string& address, std::string& rest) const {
    // Several slashes count as one.
    std::string name;
    for (const char c : address)
        if (c != '/' || (!name.empty() && name.back() != '/')) name += c;
    for (size_t end = name.size(); end != 0 && end != name.npos;) {
        if (const auto found = methods.find(name.substr(0, end)); found != methods.end()) {
            rest = name.substr(end);
            return &found->second;
        }
        // Starts two back, to step over the slash that ends the present part; one back would find
        // the same slash for ever.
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

// Gives the player's number if the session is signed and not over, otherwise the address. The
// database isn't asked, so a session that was signed out still names its player here.
std::string Calls::SenderOf(const Request& request) const {
    const auto header = request.headers.find("authorization");
    constexpr std::string_view scheme = "Session ";
    if (header == request.headers.end() || !header->second.starts_with(scheme)) return request.from;
    const int64_t player =
        SessionIn(std::string_view(header->second).substr(scheme.size()), secret, int64_t(options.clock() * 1000))
            .player;
    return player ? std::to_string(player) : request.from;
}

bool Calls::Allows(const std::string& who, double perSecond, double worth) {
    if (!options.limited) return true;
    if (!options.shared) return guards->Allows(who, perSecond, worth, {});
    // The table `busy` adds up what all processes tell for one caller and minute, and the sum, our
    // own calls included, goes back to the guards. Older minutes than the last are deleted on the
    // way.
    return guards->Allows(who, perSecond, worth, [&](int64_t minute, int64_t calls) {
        int64_t all = 0;
        database.Change([&](Sql& sql) {
            sql("delete from busy where minute < $1", minute - 1);
            sql("insert into busy (minute, who, calls) values ($1, $2, $3) on conflict (minute, who) do update set "
                "calls = "
                "busy.calls + excluded.calls",
                minute, who, calls);
            all = sql("select calls from busy where minute = $1 and who = $2", minute, who).Int();
        });
        return all;
    });
}

// Nobody fills the host's evening: after its first hundred lines an address has one in ten seconds.
void Calls::Log(const std::string& from, const std::string& line) {
    if (Allows(from + " tells", 0.1, 1)) options.log(line);
}

// Who has no session yet may bring the key of his garden or a token of his account along.
Payer Calls::KnownCaller(const Request& request) {
    // A large body isn't parsed just to find out who sent it. An empty `who` means that nobody was
    // recognised.
    if (request.body.size() > 4096) return {};
    const Json body = Json::parse(request.body, nullptr, false);
    Payer caller;
    if (body.is_object())
        database.Read([&](Sql& sql) {
            for (const char* const name : {"tk", "quillon", "token"}) {
                const Json& value = MemberOf(body, name);
                if (!caller.who.empty() || !value.is_string()) continue;
                const std::string& token = value.get_ref<const std::string&>();
                const int64_t account = AccountOf(sql, token).id;
                const int64_t player =
                    account ? 0 : sql("select player from keys where hash = $1", HashOf(token)).Int();
                if (!account && !player) continue;
                caller.who = account ? "account " + std::to_string(account) : "garden " + std::to_string(player);
                // The answer is fetched now and kept as a value, because this function is called
                // later, when `sql` is no longer valid to use.
                caller.isKnown = [is = IsKnown(sql, player, account)] { return is; };
            }
        });
    return caller;
}

// One request on its way through.
struct Calls::Visit {
    const Method& method;
    const Request& request;
    const std::string& rest;
    const int64_t now;
    Session session;
    double worth = 1;
    Payer payer;
    // Starts at -1, which is no account, so that the first run pays even as account 0.
    int64_t counted = -1; // the account that has paid for it: the work may begin again
    std::optional<Reply> reply;
    std::vector<std::function<void()>> afterwards;

    bool HasToSignIn() const { return method.family->caller == Family::Caller::Player && !method.how.anybody; }
    bool NeedsToken() const { return method.family->caller == Family::Caller::Account && !method.how.anybody; }
    std::string Credentials(std::string_view scheme) const {
        const auto header = request.headers.find("authorization");
        const bool fits = header != request.headers.end() && header->second.starts_with(scheme);
        return fits ? header->second.substr(scheme.size()) : std::string();
    }
};

// All at one address together have enough for some hundred games: who makes up players and accounts gets no more. Who
// has played here for days has a share that newcomers don't touch. Other programs on this machine are its host's
// affair.
bool Calls::IsPaid(const Payer& payer, const std::string& from, double worth) {
    // The caller's own budget comes first, so one noisy player is stopped before he uses up what
    // his address shares. Strangers stop here, as they have no isKnown. That function is asked
    // last, since it may need the database.
    if (!Allows(payer.who, payer.perSecond, worth)) return false;
    return !payer.isKnown || from.starts_with("127.") || Allows(from, 200, worth) ||
           (payer.isKnown() && Allows(from + " known", 200, worth));
}

// Whoever shows who he is has a budget of his own, and strangers at one address have one for each method: so nobody who
// makes a noise there keeps the others out. What they may leave behind goes by the same.
void Calls::CheckBudget(Visit& visit) {
    if (visit.NeedsToken()) return; // see Work
    const std::string& from = visit.request.from;
    const int64_t player = visit.session.player;
    const auto isPaidBy = [&](Payer payer) {
        visit.payer = std::move(payer);
        return IsPaid(visit.payer, from, visit.worth);
    };
    // With a session only the player's own budget counts. Others are first charged as strangers,
    // and only when that is used up is the body searched for a key or token, which spares the
    // parsing and the database in the usual case.
    if (visit.HasToSignIn()) {
        const auto isKnown = [this, player] {
            bool is = false;
            database.Read([&](Sql& sql) { is = IsKnown(sql, player); });
            return is;
        };
        if (isPaidBy({std::to_string(player), 20, isKnown})) return;
    } else if (isPaidBy({from + " " + visit.method.name})) {
        return;
    } else if (Payer known = KnownCaller(visit.request); !known.who.empty() && isPaidBy(std::move(known))) {
        return;
    }
    throw Refused(Refused::TooOften);
}

void Calls::SignIn(Sql& sql, const Visit& visit) const {
    if (!visit.HasToSignIn()) return;
    // A session counts only while its visits equal those of the player, so raising that number
    // ends all earlier ones. Methods that change something check this and note the time of the
    // visit in the same update.
    const auto& [player, visits] = visit.session;
    const bool isHere =
        visit.method.changes
            ? sql("update players set seen = $2 where id = $1 and visits = $3", player, visit.now, visits).changed
            : !sql("select id from players where id = $1 and visits = $2", player, visits).empty();
    if (!isHere) throw Refused(Refused::SignIn);
}

void Calls::Work(Sql& sql, Visit& visit) {
    // The call refers to visit.payer, which is filled in only below for callers with a token; List
    // then charges the right one.
    Call call(sql, *this, visit.request, visit.payer);
    call.now = visit.now;
    call.player = visit.session.player;
    call.rest = visit.rest;
    if (visit.NeedsToken()) {
        const int64_t since = visit.method.how.isReport ? visit.now - StillHeard : INT64_MAX;
        call.account = AccountOf(sql, visit.Credentials("Token "), since).id;
        const auto isKnown = [&sql, account = call.account] { return IsKnown(sql, 0, account); };
        visit.payer = call.account ? Payer{"account " + std::to_string(call.account), 20, isKnown}
                                   : Payer{visit.request.from + " stranger"};
        // If the database runs the work again, the same account isn't charged twice. This stands
        // before the refusal below, so that wrong tokens cost something too: they are charged to
        // the address.
        if (std::exchange(visit.counted, call.account) != call.account &&
            !IsPaid(visit.payer, visit.request.from, visit.worth))
            throw Refused(Refused::TooOften);
        if (!call.account) throw Refused(Refused::TokenExpired);
        if (visit.method.changes) sql.Lock("accounts", call.account);
    }
    // Where signing in is optional, SignIn has checked nothing. An ended session isn't refused
    // here; its sender just becomes a stranger.
    if (call.player && !visit.HasToSignIn() &&
        sql("select id from players where id = $1 and visits = $2", call.player, visit.session.visits).empty())
        call.player = 0;
    // What strangers leave is counted by address and method, so it takes nothing from the amount
    // that players at the same address have.
    if (!visit.payer.isKnown && !call.player) call.share = " " + visit.method.name;
    visit.reply = visit.method.handler(call);
    // Only what the handler hasn't announced through MayLeave is charged: after 1000 announced and
    // 1500 added it is 500, and after 900 added it is nothing.
    if (const size_t added = sql.Added(); added > call.left && !call.MayLeave(added - call.left))
        throw Refused(Refused::TooOften);
    // Handed over at the very end, so a run that was broken off leaves none of its functions
    // behind, and a repeated one replaces them.
    visit.afterwards = std::move(call.afterwards);
}

Reply Calls::Run(const Method& method, const Request& request, const std::string& rest, int64_t& player) {
    if (method.family->frame == Family::Frame::Game && method.how.isSigned &&
        !IsSignatureRight(request, options.requestKey))
        throw Refused(Refused::Signature);
    Visit visit{.method = method, .request = request, .rest = rest, .now = int64_t(options.clock() * 1000)};
    if (method.family->caller == Family::Caller::Player)
        visit.session = SessionIn(visit.Credentials("Session "), secret, visit.now);
    // Whole steps of 64 KiB: a body of 200,000 bytes adds 3, and one below 65,536 adds nothing.
    visit.worth = method.how.worth + double(request.body.size() / (64 << 10)); // large ones keep others waiting
    // Set before anything below can throw, so that Answer can name the player in its line for
    // refused calls as well.
    player = visit.session.player;
    if (visit.HasToSignIn() && !player) throw Refused(Refused::SignIn);
    CheckBudget(visit);

    const auto work = [&](Sql& sql) { Work(sql, visit); };
    const auto signIn = [&](Sql& sql) { SignIn(sql, visit); };
    method.changes ? database.Change(work, signIn) : database.Read(work, signIn);
    // Runs after the database call has returned, so nothing in here holds it up.
    for (const auto& each : visit.afterwards) each();
    return std::move(*visit.reply);
}

namespace {

// Bytes that aren't UTF-8 are replaced; by default the library would throw on them.
std::string Dump(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

// The map's first byte counts its members, of which there are few.
void AddPacked(std::string& map, const char* name, std::string_view value) {
    // Two members are 0x82 and become 0x83. This holds up to fifteen, as 0x90 already begins an
    // array. The map must exist before, and `value` must be packed already.
    ++map[0];
    Json::to_msgpack(name, map);
    map += value;
}

// The state arrives as finished MessagePack and is put into the data as it is, without being
// unpacked. The data has to be complete before it goes into the frame in the same way.
Raw Pack(const Json& frame, const Reply& reply) {
    std::string data, whole;
    Json::to_msgpack(reply.data, data);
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
        // Always200 leaves the status alone and tells the reason only in the body.
        if (code && family.frame == Family::Frame::Plain) raw.status = code == Refused::TokenExpired ? 401 : 400;
        return raw;
    }
    Json frame{{"status", code ? "error" : "ok"}};
    if (code) frame.update({{"code", code}, {"message", why}});
    // The answer takes the format of the request. The type must match exactly; with anything after
    // it the answer is JSON.
    const auto type = request.headers.find("content-type");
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
    // Compared before any work is done, and the limit belongs to the method.
    if (request.body.size() > method->how.largest) return {.status = 413};
    Raw raw;
    Reply reply{Json()};
    int code = 0;
    int64_t player = 0;
    std::string why;
    try {
        reply = Run(*method, request, rest, player);
        code = reply.code;
    } catch (const Refused& refused) {
        // Too many calls get the bare status in every family, without the frame of the game.
        if (refused.code == Refused::TooOften) return {.status = 429};
        code = refused.code, why = refused.what();
    } catch (const Json::exception& error) { // a member of another kind than a method reads
        code = Refused::Unfit, why = error.what();
    } catch (const std::exception& error) {
        // Other failures are logged for the host, while the caller learns only the status. This
        // handler has to come after the two above, since a JSON error is a std::exception as well
        // and would end up here.
        Log(request.from, OneLine(request.address, 100) + " fails: " + error.what());
        return {.status = 500};
    }
    // A handler may bring finished bytes, which go out without a frame.
    raw = reply.raw ? std::move(*reply.raw) : Frame(*method->family, request, reply, code, why);
    if (options.tellsCalls) {
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begun;
        char line[100];
        std::snprintf(line, sizeof line, " player %lld code %d, %.1f ms", static_cast<long long>(player), code,
                      took.count());
        // The address comes from outside and could hold line breaks, so it is made into one line
        // of at most 100 letters.
        options.log(OneLine(request.address, 100) + line);
    }
    return raw;
}

// ---- Texts

std::string HashOf(std::string_view token) {
    // SHA-256 as 64 hex digits, the form in which tokens and keys are looked up.
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(token.data(), token.size(), digest, &size, EVP_sha256(), nullptr);
    return Hex(digest, size);
}

std::string ToBase64(std::string_view bytes) {
    // Every three bytes begun make four characters, and EVP_EncodeBlock writes a zero behind them:
    // 20 bytes need 29 places. The resize then cuts the text to the 28 that count.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                       reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()))));
    return text;
}

// Makes one clean line of UTF-8: gaps become single blanks, those at the ends vanish, and broken
// bytes are left out. The limit counts letters, not bytes, so a letter is never cut in half.
std::string OneLine(std::string_view text, size_t letters) {
    std::string line;
    size_t gap = 0; // blanks that only count if something follows
    for (size_t i = 0; i < text.size() && letters > 0;) {
        // Past the end this gives 0, which is no continuation byte, so a letter cut off there
        // counts as broken.
        const auto byte = [&](size_t at) { return at < text.size() ? uint8_t(text[at]) : 0; };
        const uint8_t lead = byte(i);
        // The length by the first byte. 0 marks bytes that can't begin a letter: continuations,
        // 0xc0 and 0xc1, and those from 0xf5.
        const size_t size = lead < 0x80 ? 1 : lead < 0xc2 ? 0 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : lead < 0xf5 ? 4 : 0;
        // Keeps the bits of the first byte that belong to the letter. For "é", 0xc3 0xa9, that is
        // 3, and the next byte makes it 0xe9.
        char32_t letter = size < 2 ? lead : lead & (0x7f >> size);
        bool isWhole = size != 0;
        for (size_t k = 1; k < size; ++k) {
            isWhole &= (byte(i + k) & 0xc0) == 0x80;
            letter = letter << 6 | (byte(i + k) & 0x3f);
        }
        // The least letter for each length. 0xe0 0x80 0xaf would be a slash in three bytes; 0x2f
        // is below 0x800, so it is dropped.
        constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
        if (!isWhole || letter < smallest[size] || letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000)) {
            // Skips a single byte, not the supposed length, so a good letter right after a broken
            // beginning is kept.
            ++i;
            continue;
        }
        const std::string_view bytes = text.substr(i, size);
        i += size;
        const auto in = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
        if (letter == ' ' || in(9, 13) || in(0x2028, 0x2029)) {
            gap = line.empty() ? 0 : 1;
            continue;
        }
        // Control characters, and those that turn the direction or can't be seen.
        if (letter < 0x20 || in(0x7f, 0x9f) || letter == 0xad || letter == 0x61c || letter == 0x200b ||
            in(0x200e, 0x200f) || in(0x202a, 0x202e) || in(0x2060, 0x206f) || letter == 0xfeff || in(0xfff0, 0xfffb) ||
            (letter & 0xfffe) == 0xfffe)
            continue;
        // The blank counts as a letter too. If it would be the last one allowed, the line ends
        // before it: "a b" with two letters gives "a".
        if (std::exchange(gap, 0)) {
            if (--letters == 0) break;
            line += ' ';
        }
        line += bytes;
        --letters;
    }
    return line;
}

} // namespace server
