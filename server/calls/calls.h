#pragma once
#include "server/calls/budgets.h"
#include "server/calls/secrets.h"
#include "server/database/database.h"

#include <atomic>
#include <map>
#include <optional>

namespace server {

// Throw it where the game shall learn why something isn't done. Features have further codes of their own.
struct Refused : std::runtime_error {
    enum Code {
        Unfit = 1,
        SignIn = 3,
        Signature = 4,
        TokenExpired = 7,
        OtherSave = 100,
        TakenBefore = 102,
        TooOften = 429
    };
    explicit Refused(int code, const std::string& why = {}) : runtime_error(why), code(code) {}
    int code;
};

struct Request {
    std::string address; // below the valley's own
    std::string body;
    std::map<std::string, std::string> headers; // by their names in lower case
    std::map<std::string, std::string> arguments;
    std::string from; // the machine that asks
    std::string to;   // where it found this one: "192.168.1.5:8077"
};

// What goes over the wire: bytes, or the file at a path.
struct Raw {
    std::string bytes, type, file;
    int status = 200;
};

// What a method answers: JSON, which gets the frame that its address wants, or something that goes out as it is.
struct Reply {
    Reply(Json data) : data(std::move(data)) {}
    Reply(Raw raw) : raw(std::move(raw)) {}
    Json data;         // null: there is nothing to tell
    std::string state; // a save, as it came: one more member of the answer
    std::optional<Raw> raw;
    int code = 0; // a refusal that keeps what the call has changed
};

// One request, as its method sees it.
class Call {
public:
    Sql& sql;
    const Options& options;
    int64_t now = 0;     // Unix milliseconds, by the valley's clock
    int64_t player = 0;  // who asks, where the game itself asks
    int64_t account = 0; // and where an account's token stands in the header
    std::string rest;    // what follows the method's name in the address

    // Members of the body, fit to be stored and shown. What is missing is 0, false or empty; a number may also come as
    // a text. What is out of range is refused.
    int64_t Int(const char* name, int64_t least, int64_t most) const;
    int64_t Id(const char* name) const { return Int(name, 0, INT32_MAX); }
    bool Flag(const char* name) const;
    std::string Text(const char* name, size_t letters) const; // one line, cut to that length
    // Lists have at most 100 entries, and ten of them cost as much as a call. Ids may be those of all friends.
    static constexpr size_t MostPlayers = 500;
    const Json& List(const char* name, size_t most = 100) const;
    std::vector<int64_t> Ids(const char* name) const;
    std::vector<std::string> Texts(const char* name, size_t letters) const;
    // All of it: as JSON (always an object), and as it came.
    const Json& Body() const;
    const std::string& Bytes() const { return request.body; }
    std::string Header(const std::string& lowerCaseName) const;
    std::string Argument(const std::string& name) const; // what stands behind "?" in the address

    // The way here may double a request. For a change that adds something up: true the second time, and then it only
    // answers.
    bool HasComeBefore();

    // Until the call is through, nobody else passes this line with the same thing. For what players share; one thing a
    // call, or two calls wait for one another.
    void Lock(std::string_view what, int64_t id) { sql.Lock(what, id); }

    // A word for a text that only this valley can make of it.
    std::string Sealed(std::string_view text) const;
    // Whence he asks: a word for each place, by which nobody else finds its address.
    std::string Place() const;
    const std::string& Here() const { return request.to; }
    // Whether he is in the valley's own network, as far as its proxy tells.
    bool IsNear() const;
    // Whether he has played here on a few days, and so is more than a name that somebody made up.
    bool IsKnown() const;
    // Whether the disk has room for more than gardens.
    bool HasRoom() const;
    // Whether so many bytes more may stay here for good. What goes into the database is counted anyway, and refused
    // with the call; this is for files, saves, and where there is a better answer.
    bool MayLeave(size_t bytes) const;
    // Happens once, when the change is made, and not if it is refused.
    void Afterwards(std::function<void()> work) { afterwards.push_back(std::move(work)); }
    // A line in the log for whoever runs the valley; the second one only where he wants to hear what goes on.
    void Log(std::string line);
    void TellHost(std::string line);

    int64_t Random(int64_t least, int64_t most) const;
    uint64_t Seed() const;        // of this valley: what its villagers do follows from it
    std::string NewToken() const; // 128 random bits
    void HearSecret(const std::string& secret) const {
        if (options.hearsSecret && !secret.empty()) options.hearsSecret(secret);
    }
    std::string SessionOf(int64_t player) const;
    void TellNews(Json& data); // adds what Calls::AddNews was given

private:
    friend class Calls;
    Call(Sql& sql, class Calls& calls, const Request& request, const Caller& caller);
    class Calls& calls;
    const Request& request;
    const Caller& caller;
    mutable std::optional<Json> body;
    mutable size_t left = 0; // bytes in the database that are counted already
    std::vector<std::function<void()>> afterwards;
};

// The valley's methods by their names. A name without a slash is one of the game's own, the others are whole addresses
// ("account/v1/init"); one that ends in a slash answers for all below it.
class Calls {
public:
    Calls(Database& database, const Options& options);

    using Handler = std::function<Reply(Call&)>;
    struct How {
        bool anybody = false;      // else the caller must have signed in, where that is usual at such an address
        size_t largest = 64 << 10; // bytes of a request
        bool isSigned = true;      // the game's own requests are
        double worth = 1;          // of usual calls, for its caller's budget
        bool isReport = false;     // somebody who has just signed out may still make it
        Handler answer = {};       // looked up once the change is made, so that nobody waits for that
    };
    static constexpr int64_t StillHeard = 60 * 60 * 1000; // after a sign-out
    // Sees the data as they are at one moment.
    void Reads(const std::string& name, Handler handler) { Add(name, std::move(handler), {}, false); }
    void Reads(const std::string& name, Handler handler, How how) { Add(name, std::move(handler), how, false); }
    // One transaction, which begins at the caller's row, so that two calls of one player never mix. It changes nothing
    // but the database, as it runs again if another one got in its way. Its answer may be lost; then the game asks
    // again.
    void Changes(const std::string& name, Handler handler) { Add(name, std::move(handler), {}, true); }
    void Changes(const std::string& name, Handler handler, How how) { Add(name, std::move(handler), how, true); }
    // One more member of what each login and each check of the game's state tells.
    void AddNews(const std::string& member, std::function<Json(Call&)> tell) {
        news.emplace_back(member, std::move(tell));
    }

    // From any thread.
    Raw Answer(const Request& request);
    // What a request to this address is like; none where nobody answers.
    struct Kind {
        size_t largest;
        bool changes; // it may wait for others that change something
    };
    std::optional<Kind> KindOf(const std::string& address) const;
    // Who sends it, as far as the headers tell: a player, or a machine.
    std::string SenderOf(const Request& request) const;

private:
    friend class Call;
    struct Method {
        std::string name;
        Handler handler;
        How how;
        bool changes = false;
        const struct Family* family = nullptr;
    };
    void Add(const std::string& name, Handler handler, How how, bool changes);
    const Method* Find(const std::string& address, std::string& rest) const;
    struct Visit;
    Reply Run(const Method& method, const Request& request, const std::string& rest, int64_t& player);
    void SignIn(Sql& sql, const Visit& visit) const;
    void Work(Sql& sql, Visit& visit);
    bool MayComeIn(Visit& visit);
    void Log(const std::string& from, const std::string& line);

    Database& database;
    const Options& options;
    std::string secret; // signs the sessions
    uint64_t seed = 0;
    std::atomic<int64_t> lastCall = 0; // by the valley's clock
    std::map<std::string, Method> methods;
    std::vector<std::pair<std::string, std::function<Json(Call&)>>> news;
    Budgets budgets;
    Chance chance;
};

// One name, and neither hidden nor a way out of its folder.
bool IsFileName(std::string_view name);

} // namespace server
