#include "server/people/accounts.h"

#include "server/calls/calls.h"
#include "server/content.h"
#include "server/options.h"
#include "server/people/fence.h"
#include "server/words.h"

#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>

// Who somebody is, for all services of the maker. An account is opened by a token, and a token is got by a code that
// was sent by mail, by a social login, or by being new here.
//
// What grows: guests who never had a garden go after 60 days, codes, letters and tickets after their time, ended tokens
// at the next sign-out, but for those of devices that were locked out.
namespace server {
namespace {

enum Code : int {
    Invalid = 1,
    RequestExpired = 2,
    CodeNotValid = 3,
    CodeExpired = 4,
    AppNotValid = 5,
    SocialTokenNotValid = 6,
    TokenExpired = 7,
    OtherLoginLinked = 8,
    LinkedToAnother = 9,
    AppleTokenNotValid = 10,
    GoogleTokenNotValid = 20,
    TooEarly = 30,
};

constexpr int64_t Second = 1000, Minute = 60 * Second, Day = 24 * 60 * Minute;
constexpr int64_t CodeLife = 15 * Minute; // as texts say
constexpr int64_t ResendWait = 60 * Second;
constexpr int CodeTries = 5;
// In a day: what one place may ask of an e-mail address, and how much of that all places together. Beyond it there is a
// little for each place that hasn't asked yet, so that nobody keeps its owner out.
constexpr int64_t MostLettersFromOnePlace = 30, MostLetters = 120, MostLettersBeyond = 3;
constexpr int64_t MostLettersToAnybody = 200; // that one place asks for
// The more wrong digits were tried for an address in a day, the more its letters have. So however many machines guess,
// their chance stays below 1 in 10,000 a day (two numbers are right at a time), and nobody keeps its owner out.
struct Length {
    int64_t guesses;
    size_t digits;
};
constexpr Length Lengths[] = {{0, 6}, {30, 9}, {9000, 15}};
constexpr int ThisGame = 71;     // its number with the maker
constexpr int64_t LockedOut = 1; // when such a token ended: no moment, so that none is heard any more

// An error that changes something all the same; one that is thrown takes everything back.
Reply Refuse(int code) { return Raw{Json{{"code", code}, {"msg", ""}}.dump(), "application/json", {}, 400}; }

std::string Token(Call& call, const char* name = "tk") { return call.Text(name, 100); }

int64_t Known(Call& call, int64_t endedAfter = INT64_MAX) {
    const Account account = AccountOf(call.sql, Token(call), endedAfter);
    if (!account.id) throw Refused(TokenExpired);
    call.Lock("account", account.id);
    return account.id;
}

void CheckApp(Call& call) {
    if (call.Int("app", 0, INT16_MAX) != ThisGame) throw Refused(AppNotValid);
}

int64_t NewAccount(Call& call, bool beginsAnew) {
    // Guests who only looked in.
    const Rows gone = call.sql("select id from accounts where garden = 0 and seen < $1 and registered = 0 limit 10",
                               call.now - 60 * Day);
    for (const Row& row : gone) {
        call.sql("delete from tokens where account = $1", row[0].Int());
        call.sql("delete from accounts where id = $1", row[0].Int());
    }
    const int64_t id = call.Random(1'000'000, int64_t(1) << 48);
    call.sql("insert into accounts (id, registered, signed_out, email, created, seen, played, sessions) "
             "values ($1, 0, $2, '', $3, $3, 0, 0)",
             id, beginsAnew, call.now);
    return id;
}

std::string NewToken(Call& call, int64_t account) {
    const std::string token = call.NewToken();
    call.sql("insert into tokens (hash, account, ended) values ($1, $2, 0)", HashOf(token), account);
    return token;
}

// What an account looks like to whoever has a token of it.
Json UserOf(Call& call, int64_t id, const std::string& token) {
    const Row account =
        call.sql("select registered, email, created, seen, played, sessions from accounts where id = $1", id).at(0);
    call.sql("update accounts set seen = $2 where id = $1", id, call.now);
    Json links = Json::array();
    for (const Row& row : call.sql("select id, type, name, iid from links where account = $1 order by type, id", id))
        links.push_back(
            Json{{"id", std::to_string(row[0].Int())}, {"type", row[1]}, {"name", row[2]}, {"iid", row[3]}});
    const bool isRegistered = account[0].Int() != 0;
    const int64_t sessions = account[5].Int();
    Json user{{"id", id},
              {"uid", id},
              {"tk", token},
              {"cdate", account[2].Int() / Second},
              {"ldate", account[3].Int() / Second},
              {"on", isRegistered},
              {"app", ThisGame},
              {"email", account[1]},
              {"links", links},
              {"geo", ""},
              {"apps", Json::array({Json{{"id", ThisGame},
                                         {"title", "Brookhollow"},
                                         {"platformID", "brookhollow.game"},
                                         {"on", isRegistered},
                                         {"ico", ""}}})}};
    if (sessions) user["ses"] = account[4].Int() / sessions;
    return user;
}

// ---- Being here

// The guest who played on that device before somebody signed in, as long as he is one; else a new one.
std::string GuestOf(Call& call) {
    const std::string token = Token(call, "guest");
    const Account waiting = AccountOf(call.sql, token);
    if (!waiting.id || waiting.isRegistered) return NewToken(call, NewAccount(call, true));
    // He has a garden of his own, or begins one: never that of whom he takes over from (see LogIn).
    call.sql("update accounts set signed_out = 1 where id = $1", waiting.id);
    return token;
}

// A damaged table may have lost an account, but not what belongs to it.
void BringBack(Call& call, int64_t id) {
    call.sql("insert into accounts (id, registered, signed_out, created, seen, garden) values ($1, 0, 0, $2, $2, 1) "
             "on conflict (id) do nothing",
             id, call.now);
}

// Without a token that is known here this is somebody new, whatever device he has: ids of devices are no secret. Who
// was signed out has left the device to its guest; "out" says so, and "locked" that another device has done it.
Reply Init(Call& call) {
    CheckApp(call);
    std::string token = Token(call);
    bool isOut = false, isLocked = false;
    if (!AccountOf(call.sql, token).id) {
        const Rows known = call.sql("select ended, account from tokens where hash = $1", HashOf(token));
        isOut = known.Int() != 0;
        isLocked = known.Int() == LockedOut;
        if (isOut)
            token = GuestOf(call);
        else if (known.empty() || !known[0][1].Int()) // nobody's, by a damaged number
            token = NewToken(call, NewAccount(call, false));
        else
            BringBack(call, known[0][1].Int());
    }
    const int64_t id = AccountOf(call.sql, token).id;
    // Who knows the token and has his account before him only needs to hear that it is right.
    Json user = UserOf(call, id, token);
    if (user["on"] == true && !call.Flag("f")) return Json{{"c", true}, {"tk", token}, {"on", true}, {"geo", ""}};
    user["out"] = isOut;
    user["locked"] = isLocked;
    return user;
}

// In full: another device may have changed it.
Reply Me(Call& call) { return UserOf(call, Known(call), Token(call)); }

// Another game of the maker, or a link, has brought the token along.
Reply OfShared(Call& call) {
    CheckApp(call);
    const int64_t id = Known(call);
    return UserOf(call, id, NewToken(call, id));
}

// Nothing that lies on a lost device opens the account or its garden any more.
void SignOutEverywhere(Call& call, int64_t account) {
    call.sql("update tokens set ended = $2 where account = $1 and ended = 0", account, LockedOut);
    call.sql("delete from tickets where account = $1", account);
    const int64_t garden = call.sql("select id from players where account = $1 and account <> 0", account).Int();
    call.sql("update keys set ended = 1 where player = $1", garden);
    call.sql("update players set visits = visits + 1 where id = $1", garden);
    // The device is also somebody at the fence. Who has an address finds back without that.
    call.sql("delete from links where account = $1 and exists (select id from accounts where id = $1 and email <> '')",
             account);
    // Nor do digits that somebody has read there: new ones count on the garden's visits.
    call.sql("delete from codes where email <> '' and email = (select email from accounts where id = $1)", account);
}

// The token ends. The device gets a guest, and a token by which it may come back.
Reply LogOut(Call& call) {
    const std::string hash = HashOf(Token(call));
    // The answer may have been lost.
    const int64_t id =
        call.sql("select account from tokens where hash = $1 and (ended = 0 or ended > $2)", hash, call.now - Minute)
            .Int();
    if (!id) throw Refused(TokenExpired);
    call.Lock("account", id);
    call.sql("delete from tokens where account = $1 and ended > $2 and ended <= $3", id, LockedOut, call.now - Minute);
    call.sql("update tokens set ended = $2 where hash = $1 and ended = 0", hash, call.now);
    if (call.Flag("all")) SignOutEverywhere(call, id);
    const std::string guest = GuestOf(call);
    Json user = UserOf(call, AccountOf(call.sql, guest).id, guest);
    user["rtk"] = NewToken(call, id);
    return user;
}

// Also the one that has just ended with its sign-out.
Reply Session(Call& call) {
    const int64_t id = Known(call, call.now - Calls::StillHeard);
    const int64_t time = call.Int("time", 1, 30 * Day / Second), count = call.Int("count", 1, 10'000);
    call.sql("update accounts set played = played + $2, sessions = sessions + $3 where id = $1", id, time, count);
    return Json{
        {"id", id}, {"uid", id}, {"ses", call.sql("select played / sessions from accounts where id = $1", id).Int()}};
}

// ---- Tickets: what is sure already, while something else has to be asked

struct Ticket {
    std::string type, iid, name; // a social login that the account will take
    int64_t account = 0;         // or an account that may be opened
};

std::string NewTicket(Call& call, const Ticket& ticket) {
    const std::string token = call.NewToken();
    call.sql("delete from tickets where made < $1", call.now - CodeLife);
    call.sql("insert into tickets (hash, type, iid, name, account, made) values ($1, $2, $3, $4, $5, $6)",
             HashOf(token), ticket.type, ticket.iid, ticket.name, ticket.account, call.now);
    return token;
}

// It isn't used up, since the answer may be lost.
Ticket TicketOf(Call& call, const std::string& token) {
    for (const Row& row : call.sql("select type, iid, name, account from tickets where hash = $1 and made >= $2",
                                   HashOf(token), call.now - CodeLife))
        return {row[0].Text(), row[1].Text(), row[2].Text(), row[3].Int()};
    return {};
}

void Link(Call& call, int64_t account, const Ticket& login) {
    call.sql("insert into links (id, account, type, iid, name) values ($1, $2, $3, $4, $5) "
             "on conflict (type, iid) do nothing",
             call.Random(1, INT32_MAX), account, login.type, login.iid, login.name);
}

// Into an account that somebody has shown to be his; where he is to confirm it first, with a ticket instead.
Reply Enter(Call& call, int64_t id) {
    if (!call.Flag("step")) return UserOf(call, id, NewToken(call, id));
    Json user = UserOf(call, id, "");
    user["ctk"] = NewTicket(call, {.account = id});
    return user;
}

Reply Continue(Call& call) {
    const int64_t id = TicketOf(call, Token(call, "ctk")).account;
    if (!id) throw Refused(TokenExpired);
    return UserOf(call, id, NewToken(call, id));
}

// ---- A code by mail. Nothing in the answers tells whether an address is known here.

// Where nobody brings letters, whoever runs the valley passes them on.
void Keep(const Options& options, const std::string& email, const std::string& digits, const std::string& language,
          const std::string& host) {
    namespace fs = std::filesystem;
    std::string name = email;
    for (char& c : name)
        if (!std::isalnum(static_cast<unsigned char>(c)) && !std::strchr("@.-_+", c)) c = '_';
    if (name != email) name += "_" + HashOf(email).substr(0, 8); // or two addresses would share a file
    const fs::path folder = fs::path(options.data) / "letters";
    std::error_code error;
    fs::create_directories(folder, error);
    fs::permissions(folder, fs::perms::owner_all, error);
    for (const auto& old : fs::directory_iterator(folder, error))
        if (fs::file_time_type::clock::now() - old.last_write_time(error) > std::chrono::hours(24))
            fs::remove(old, error);
    std::ofstream(folder / (name + ".txt")) << "To " << email << "\n\nYour digits: " << digits << "\n"
                                            << (host.empty() ? "" : Said(language, "digits", "Where", host) + "\n");
}

// Answers how many this place has had today.
int64_t CountLetter(Call& call, const std::string& email) {
    const std::string place = call.Place();
    call.sql("delete from posted where time <= $1", call.now - Day);
    const Row count = call.sql("select count(*), coalesce(sum(case when place = $2 then 1 else 0 end), 0) from posted "
                               "where email = $1 and time > $3",
                               email, place, call.now - Day)
                          .at(0);
    const int64_t before = call.sql("select count(*) from posted where place = $1", place).Int();
    if (count[1].Int() >= (count[0].Int() >= MostLetters ? MostLettersBeyond : MostLettersFromOnePlace) ||
        before >= MostLettersToAnybody)
        throw Refused(TooEarly);
    call.sql("insert into posted (email, place, time) values ($1, $2, $3)", email, place, call.now);
    return before;
}

// How many digits open the account of that address now.
size_t LengthFor(Call& call, const std::string& email) {
    const int64_t guesses = call.options.limited
                                ? call.sql("select count(*) from (select 1 from guesses where email = $1 and time > $2 "
                                           "limit $3) as newest",
                                           email, call.now - Day, std::end(Lengths)[-1].guesses)
                                      .Int()
                                : 0;
    size_t digits = 0;
    for (const Length& length : Lengths)
        if (guesses >= length.guesses) digits = length.digits;
    return digits;
}

// All letters of a quarter of an hour hold the same digits, whoever asked for them: so nobody who asks for somebody
// else's address makes him type the wrong ones. A sign-out everywhere changes them.
std::string DigitsOf(const Call& call, const std::string& email, int64_t time, size_t length) {
    const int64_t visits = call.sql("select visits from players where account <> 0 and account = "
                                    "(select id from accounts where email = $1 and email <> '')",
                                    email)
                               .Int();
    const std::string sealed =
        call.Sealed("digits " + std::to_string(time / CodeLife) + " " + std::to_string(visits) + " " + email);
    uint64_t least = 1; // the least number with so many digits
    while (--length) least *= 10;
    return std::to_string(least + std::strtoull(sealed.c_str(), nullptr, 16) % (9 * least));
}

std::string SendLetter(Call& call, const std::string& email, size_t length) {
    const int64_t before = call.options.limited ? CountLetter(call, email) : 0;
    const std::string digits = DigitsOf(call, email, call.now, length);
    call.HearSecret(email);
    call.HearSecret(digits);
    // Of the garden that has this address, else of the one that asks for it.
    const int64_t owner = call.sql("select id from accounts where email = $1 and email <> ''", email).Int();
    const int64_t garden = owner ? owner : AccountOf(call.sql, Token(call)).id;
    // A stranger's valley may ask for her digits, as if they were his: so the letter tells whose they are. Whoever has
    // no garden here reads no such word, as the one who asks could choose it.
    std::string language, host;
    for (const Row& row : call.sql("select language, host from players where account = $1 and account <> 0", garden)) {
        language = row[0].Text();
        if (owner) host = row[1].Text();
    }
    call.Afterwards([&options = call.options, email, digits, language, host, before] {
        if (options.mail)
            options.mail(email, digits, language, host, before);
        else
            Keep(options, email, digits, language, host);
    });
    if (!call.options.mail) call.TellHost("A letter for " + email + " waits in letters/: pass its digits on");
    return digits;
}

Json Asked(Call& call, const std::string& request, size_t length) {
    return {{"req", request}, {"resend", ResendWait / Second}, {"digits", length}, {"byHost", !call.options.mail}};
}

Reply Auth(Call& call) {
    CheckApp(call);
    std::string email = call.Text("email", 254);
    for (char& c : email)
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
    const size_t at = email.find('@');
    if (at == 0 || at == email.npos || at + 1 == email.size() || email.find_first_of(" <>\"\\,;:()[]") != email.npos)
        throw Refused(Invalid);

    call.sql("delete from codes where made < $1", call.now - CodeLife);
    const size_t length = LengthFor(call, email);
    // Each asker has digits of his own, so that nobody who asks for somebody else's address spoils those. Who wants a
    // garden of his own asks as somebody whom no account knows.
    const std::string asker = HashOf(Token(call) + (call.Flag("own") ? " and somebody new" : ""));
    // Who asks again has perhaps not heard the answer; the letter is on its way.
    for (const Row& row : call.sql("select request, digits from codes where email = $1 and asker = $2 and made > $3",
                                   email, asker, call.now - ResendWait))
        if (row[1].Text().size() >= length) return Asked(call, row[0].Text(), row[1].Text().size());
    const std::string request = call.NewToken();
    const std::string link = call.Text("ltk", 100);
    call.sql("delete from codes where email = $1 and asker = $2", email, asker); // only the newest request counts
    call.sql("insert into codes (request, email, digits, asker, link, made, tries) values ($1, $2, $3, $4, $5, $6, 0)",
             request, email, SendLetter(call, email, length), asker, link.empty() ? "" : HashOf(link), call.now);
    return Asked(call, request, length);
}

Reply Resend(Call& call) {
    const std::string request = Token(call, "req");
    for (const Row& row : call.sql("select email, made, digits from codes where request = $1", request)) {
        if (call.now - row[1].Int() < ResendWait) throw Refused(TooEarly);
        const size_t length = row[2].Text().size(); // so many digits he is about to type
        if (length < LengthFor(call, row[0].Text())) break;
        call.sql("update codes set digits = $2, made = $3, tries = 0 where request = $1", request,
                 SendLetter(call, row[0].Text(), length), call.now);
        return Json::object();
    }
    throw Refused(RequestExpired);
}

Reply Submit(Call& call) {
    const std::string request = Token(call, "req");
    const std::string email = call.sql("select email from codes where request = $1", request).Text();
    call.Lock("code", int64_t(std::hash<std::string>()(email) >> 1)); // one guess after another
    const Rows codes = call.sql("select digits, asker, link, tries from codes where request = $1 and made >= $2",
                                request, call.now - CodeLife);
    if (codes.empty() || codes[0][3].Int() >= CodeTries) throw Refused(CodeExpired);
    const Row& code = codes[0];
    const std::string digits = code[0].Text(), typed = std::to_string(call.Int("code", 0, INT64_MAX));
    if (digits.size() < LengthFor(call, email)) throw Refused(CodeExpired);
    if (typed != digits && typed != DigitsOf(call, email, call.now, digits.size()) &&
        typed != DigitsOf(call, email, call.now - CodeLife, digits.size())) {
        call.sql("update codes set tries = tries + 1 where request = $1", request);
        call.sql("delete from guesses where time <= $1", call.now - Day);
        call.sql("insert into guesses (email, time) values ($1, $2)", email, call.now);
        return Refuse(CodeNotValid);
    }
    int64_t id = call.sql("select id from accounts where email = $1 and email <> ''", email).Int();
    if (!id) {
        // The guest who wants to keep his garden becomes this account; anybody else begins a new one.
        const Rows guest = call.sql("select id from accounts where registered = 0 and id = "
                                    "(select account from tokens where hash = $1 and ended = 0)",
                                    code[1].Text());
        id = guest.empty() ? NewAccount(call, true) : guest.Int();
        call.sql("update accounts set registered = 1, garden = 1, email = $2 where id = $1", id, email);
    }
    if (!code[2].Text().empty())
        for (const Row& row : call.sql("select type, iid, name from tickets where hash = $1", code[2].Text()))
            Link(call, id, {row[0].Text(), row[1].Text(), row[2].Text()});
    return Enter(call, id);
}

// ---- Social logins

// Only the social network's tokens can be looked at from here.
Ticket SomebodyFromTheNetwork(Call& call) {
    const auto& vouch = call.options.vouch;
    const std::optional<Options::Person> person =
        vouch ? vouch(Token(call, "fb")) : SomebodyAtTheFence(call.sql, Token(call, "fb"));
    if (!person) throw Refused(SocialTokenNotValid);
    return {"facebook", person->id, OneLine(person->name, 60)};
}

Reply SocialAuth(Call& call) {
    CheckApp(call);
    const Ticket login = SomebodyFromTheNetwork(call);
    const int64_t id = call.sql("select account from links where type = $1 and iid = $2", login.type, login.iid).Int();
    if (!id) return Json{{"ltk", NewTicket(call, login)}};
    BringBack(call, id);
    return Enter(call, id);
}

Reply SocialLink(Call& call) {
    const Ticket login = SomebodyFromTheNetwork(call);
    const int64_t id = Known(call);
    const int64_t owner =
        call.sql("select account from links where type = $1 and iid = $2", login.type, login.iid).Int();
    if (owner && owner != id) throw Refused(LinkedToAnother);
    if (!owner && !call.sql("select id from links where account = $1 and type = $2", id, login.type).empty())
        throw Refused(OtherLoginLinked);
    if (!owner) Link(call, id, login);
    const Row link = call.sql("select id, name from links where type = $1 and iid = $2", login.type, login.iid).at(0);
    return Json{{"id", std::to_string(link[0].Int())}, {"type", login.type}, {"name", link[1]}, {"iid", login.iid}};
}

Reply Unlink(Call& call) {
    const int64_t id = Known(call);
    call.sql("delete from links where account = $1 and id = $2 and type = $3", id, call.Id("id"),
             call.Text("type", 20));
    return Json::object();
}

} // namespace

Account AccountOf(Sql& sql, std::string_view token, int64_t endedAfter) {
    if (token.empty()) return {};
    for (const Row& row : sql("select id, registered, signed_out from accounts where id = "
                              "(select account from tokens where hash = $1 and (ended = 0 or ended > $2))",
                              HashOf(token), endedAfter))
        return {row[0].Int(), row[1].Int() != 0, row[2].Int() != 0};
    return {};
}

void AddAccounts(Calls& calls) {
    const auto add = [&calls](const std::string& name, Calls::Handler handler) {
        calls.Changes("account/v1/" + name, std::move(handler), {.anybody = true});
    };
    add("init", Init);
    add("me", Me);
    add("shared", OfShared);
    add("logout", LogOut);
    add("session", Session);
    add("auth", Auth);
    add("resend", Resend);
    add("code", Submit);
    add("continue", Continue);
    add("facebook", SocialAuth);
    add("facebook-link", SocialLink);
    add("service-unlink", Unlink);
    for (const auto& [name, code] : {std::pair("apple", AppleTokenNotValid),
                                     {"google", GoogleTokenNotValid},
                                     {"googleplay", GoogleTokenNotValid},
                                     {"gamecenter", Invalid}}) {
        const auto refuse = [code = code](Call&) -> Reply { throw Refused(code); };
        add(name, refuse);
        add(std::string(name) + "-link", refuse);
    }
}

} // namespace server
