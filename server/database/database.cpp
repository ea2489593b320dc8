#include "server/database/database.h"

#include "server/database/rescue.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstdlib>
#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>
#include <unordered_map>
#include <utility>

namespace server {
namespace {

// In the order in which they came. What once ran anywhere is never changed: an older database does only what is new to
// it.
const Statement tables[] = {
    // ---- Who plays, and the save. A player has a key on each device; only their hashes are kept.
    "create table players (id bigint primary key, account bigint not null, name text not null, face integer not null, "
    "day integer not null, found bigint not null, language text not null, seen bigint not null)",
    "create unique index players_by_account on players (account) where account <> 0",
    "create table keys (hash text primary key, player bigint not null)",
    "create table saves (player bigint primary key, date bigint not null, bytes bytea not null)",
    // ---- Who has which account. A guest is one without a mail address or another service.
    "create table accounts (id bigint primary key, registered integer not null, signed_out integer not null)",
    "create table tokens (hash text primary key, account bigint not null)",
    // ---- How an account is opened: by a token, a code that was sent by mail, a social login
    "alter table accounts add column email text not null default ''",
    "alter table accounts add column created bigint not null default 0",
    "alter table accounts add column seen bigint not null default 0",
    "alter table accounts add column played bigint not null default 0",
    "alter table accounts add column sessions bigint not null default 0",
    "create unique index accounts_by_email on accounts (email) where email <> ''",
    "create index accounts_by_seen on accounts (registered, seen)",
    "alter table tokens add column ended bigint not null default 0",
    "create index tokens_by_account on tokens (account)",
    "create table links (id bigint primary key, account bigint not null, type text not null, iid text not null, "
    "name text not null)",
    "create unique index links_by_login on links (type, iid)",
    "create index links_by_account on links (account)",
    "create table codes (request text primary key, email text not null, digits text not null, asker text not null, "
    "link text not null, made bigint not null, tries integer not null)",
    "create table tickets (hash text primary key, type text not null, iid text not null, name text not null, "
    "account bigint not null, made bigint not null)",
    // ---- Codes for presents, and what the game tells its makers
    "create table promo (account bigint not null, campaign bigint not null, code text not null, time bigint not null, "
    "primary key (account, campaign))",
    "create table reports (account bigint not null, event text not null, time bigint not null, name text not null, "
    "system text not null, core text not null, data text not null, primary key (account, event))",
    // ---- The fair: who stands on which board of a tournament
    "create table seats (player bigint not null, tournament text not null, board bigint not null, "
    "league bigint not null, starts bigint not null, ends bigint not null, points bigint not null, "
    "taken integer not null, primary key (player, tournament))",
    "create index seats_by_board on seats (tournament, board)",
    "create table web_players (hash text primary key, id bigint not null)",
    // ---- Requests that must not count twice, for a day
    "create table heard (player bigint not null, request text not null, time bigint not null, "
    "primary key (player, request))",
    // ---- Teams: who is in them or wants to be, and their notes
    "create table teams (id bigint primary key, name text not null, about text not null, badge integer not null, "
    "closed integer not null, day integer not null, german integer not null, leader bigint not null, "
    "founded bigint not null)",
    "create table members (player bigint primary key, team bigint not null, joined bigint not null, "
    "helps integer not null)",
    "create index members_by_team on members (team)",
    "create table requests (team bigint not null, player bigint not null, time bigint not null, "
    "state integer not null, primary key (team, player))",
    "create table gone (team bigint not null, villager bigint not null, primary key (team, villager))", // removed
    "create table notes (id bigint primary key, team bigint not null, writer bigint not null, time bigint not null, "
    "changed bigint not null, subject text not null, text text not null)",
    "create index notes_by_team on notes (team, time)",
    // ---- The help desk: letters to Finch, what was written in each, and which answers have helped whom
    "create table letters (id bigint primary key, account bigint not null, number bigint not null, "
    "created bigint not null, updated bigint not null, waits bigint not null, seen bigint not null, "
    "type integer not null, status integer not null, rating integer not null, name text not null, "
    "email text not null, answer text not null, language text not null, device text not null, subject text not null)",
    "create index letters_by_account on letters (account, updated)",
    "create table letter_notes (letter bigint not null, place bigint not null, time bigint not null, "
    "role integer not null, kind integer not null, text text not null, answer text not null, "
    "primary key (letter, place))",
    "create table opinions (account bigint not null, answer text not null, helped integer not null, "
    "primary key (account, answer))",
    // ---- What players send each other, and who is whose friend (both ways)
    "create table parcels (id bigint primary key, receiver bigint not null, sender bigint not null, "
    "kind integer not null, amount integer not null, asks integer not null, letter text not null, "
    "date bigint not null, taken integer not null)",
    "create index parcels_by_receiver on parcels (receiver, sender)",
    "create table friends (player bigint not null, friend bigint not null, seen integer not null, "
    "primary key (player, friend))",
    // ---- The older game's speed league: what a player found in an event, and in which group he stands
    "create table league (player bigint not null, event bigint not null, crowd bigint not null, items bigint not null, "
    "rooms text not null, taken integer not null, primary key (player, event))",
    "create index league_by_crowd on league (event, crowd)",
    "create table league_names (player bigint primary key, name text not null)",
    // ---- The social network: who said hello and wants to be found, as whom he plays, and what they ask one another
    // for
    "create table fence (id text primary key, name text not null, found integer not null, here integer not null, "
    "player bigint not null, seen bigint not null)",
    "create index fence_by_player on fence (player)",
    "create table fence_requests (id bigint primary key, sender text not null, words text not null, "
    "data text not null, time bigint not null)",
    // ---- The fair's tables for teams: whose a player's points are, what fills its hamper, and what players brought a
    // team
    "alter table seats add column team bigint not null default 0",
    "alter table seats add column target bigint not null default 0",
    "create table team_points (tournament text not null, team bigint not null, points bigint not null, "
    "time bigint not null, primary key (tournament, team))",
    // ---- What keeps a valley of a hundred thousand quick: no call reads a table through
    "alter table accounts add column garden integer not null default 0", // has one, or has had one
    "update accounts set garden = 1 where registered = 1 or id in (select account from players where account <> 0)",
    "create index accounts_by_visit on accounts (garden, seen)",
    "drop index accounts_by_seen",
    "create index reports_by_time on reports (account, time)",
    "create index keys_by_player on keys (player)",
    // ---- Who is known by having played, and who has signed out everywhere. All who have played until now are known
    "alter table players add column days integer not null default 0",
    "alter table players add column visits integer not null default 0",
    "update players set days = 3 where id in (select player from saves)",
    "create index players_by_found on players (found) where days > 2",
    "create index players_without_garden on players (seen) where days = 0",
    "alter table keys add column ended integer not null default 0",
    // ---- Letters with digits, by the place from which they were asked for; presents likewise
    "create table posted (email text not null, place text not null, time bigint not null)",
    "create index posted_by_email on posted (email, time)",
    "create index codes_by_email on codes (email)",
    "create index codes_by_age on codes (made)",
    "create index tickets_by_age on tickets (made)",
    "alter table promo add column place text not null default ''",
    "create index promo_by_code on promo (code)",
    // ---- Friendships that somebody has ended
    "create table parted (player bigint not null, friend bigint not null, primary key (player, friend))",
    "create index friends_by_friend on friends (friend)",
    "create index requests_by_player on requests (player)",
    "create index teams_by_age on teams (founded)",
    "create index teams_by_name on teams (lower(name))",
    "create index team_points_by_points on team_points (tournament, points)",
    "create index team_points_by_time on team_points (time)",
    "create index fence_by_visit on fence (seen) where here = 1 and found = 1 and player <> 0",
    "create index fence_requests_by_time on fence_requests (time)",
    // ---- Newcomers' boards at the fair
    "alter table seats add column newcomers integer not null default 0",
    "create index seats_by_league on seats (tournament, league, newcomers, board)",
    // ---- How often busy callers have asked all processes together
    "create table busy (minute bigint not null, who text not null, calls bigint not null, primary key (minute, who))",
    // ---- Teams and letters in any language
    "alter table teams add column language text not null default 'EN'",
    "update teams set language = 'DE' where german = 1",
    "alter table teams drop column german",
    // ---- Who asks for letters to many, and guesses their digits
    "create index posted_by_place on posted (place, time)",
    "create index posted_by_time on posted (time)",
    "create table guesses (email text not null, place text not null, time bigint not null)",
    "create index guesses_by_email on guesses (email, time)",
    "create index guesses_by_time on guesses (time)",
    // ---- From how many machines a board's players come
    "alter table seats add column place text not null default ''",
    // ---- What the host has said of players; of 0: of all
    "create table marks (player bigint not null, mark text not null, value text not null, primary key (player, mark))",
    // ---- A sign-out everywhere ends what was only half entered, too
    "create index tickets_by_account on tickets (account)",
    "alter table guesses drop column place",
    // ---- What somebody has told of at the fair, whichever team he was in
    "alter table seats add column told bigint not null default 0",
    "update seats set told = points",
    // ---- When a garden's keys were used last, of which it has only so many
    "alter table keys add column used bigint not null default 0",
    "create index heard_by_time on heard (time)",
    // ---- The fair's tables for teams, one for each language
    "alter table team_points add column language text not null default ''",
    "update team_points set language = coalesce((select language from teams where id = team), '')",
    "drop index team_points_by_points",
    "create index team_points_by_language on team_points (tournament, language, points)",
    // ---- What games tell, in less room (told.h), and all that is too old at once
    "alter table reports add column told bytea not null default ''",
    "drop index reports_by_time",
    "create index reports_by_age on reports (time)",
    // ---- By which address a player knows this valley: letters name it
    "alter table players add column host text not null default ''",
    // ---- Which request of his game has asked last how he stands at the fair
    "alter table players add column fair_request text not null default ''",
    // ---- Friends who came by a link; all others have met at the fence
    "alter table friends add column invited integer not null default 0",
    "update friends set invited = 1 where player not in (select player from fence) or friend not in (select player "
    "from fence)",
};

} // namespace

void Sql::Lock(std::string_view what, int64_t id) { Begun().Lock(what, id); }

Rows Sql::Run(Statement statement, const std::vector<Value>& values) {
    Rows rows = Begun().Run(statement, values);
    constexpr size_t row = 150; // with its places in the indexes
    if (rows.changed && std::string_view(statement.text).starts_with("insert")) {
        added += size_t(rows.changed) * row;
        for (const Value& value : values)
            if (value.kind == Value::Kind::Text) added += value.text.size();
    }
    return rows;
}

Connection& Sql::Begun() {
    if (!connection) {
        {
            std::lock_guard lock(database->mutex);
            if (!database->idle.empty()) {
                connection = std::move(database->idle.back());
                database->idle.pop_back();
            }
        }
        if (!connection) connection = database->connect();
        connection->Begin(changes);
        if (const auto run = std::exchange(first, nullptr)) run(*this);
    }
    return *connection;
}

Database::Database(Connect c) : connect(std::move(c)) { MakeTables(); }

void Database::Read(const std::function<void(Sql&)>& work, std::function<void(Sql&)> first) {
    Run(false, work, std::move(first));
}

void Database::Change(const std::function<void(Sql&)>& work, std::function<void(Sql&)> first) {
    Run(true, work, std::move(first));
}

void Database::Run(bool changes, const std::function<void(Sql&)>& work, std::function<void(Sql&)> first) {
    constexpr int tries = 5;
    for (int left = tries; left > 0; --left) {
        Sql sql;
        sql.database = this;
        sql.first = first;
        sql.changes = changes;
        const auto end = [&](bool commit) {
            if (!sql.connection) return; // nothing was asked of the database
            if (commit)
                sql.connection->Commit();
            else
                sql.connection->Rollback();
            std::lock_guard lock(mutex);
            idle.push_back(std::move(sql.connection));
        };
        try {
            work(sql);
            return end(true);
        } catch (const Conflict&) {
            end(false);
            if (left == 1) throw;
        } catch (const Damaged&) {
            const bool isMended = sql.connection && (sql.connection->Rollback(), sql.connection->Mend());
            end(false);
            if (!isMended || left == 1) throw;
        } catch (...) {
            end(false);
            throw;
        }
    }
}

void Database::MakeTables() {
    Change([](Sql& sql) {
        sql("create table if not exists settings (name text primary key, value text not null)");
        sql.Lock("settings", 0); // another process may be at it too
        const Rows version = sql("select value from settings where name = 'tables'");
        const size_t has = version.empty() ? 0 : std::strtoull(version.Text().c_str(), nullptr, 10);
        if (sql.Begun().Make(tables, has))
            sql("insert into settings (name, value) values ('tables', $1) on conflict (name) "
                "do update set value = excluded.value",
                std::to_string(std::size(tables)));
    });
}

// ---- SQLite

namespace {

// SQLite's own connection, with the statements that it knows.
class SqliteHandle {
public:
    // Does without waiting for the disk at first, for a file that is still empty. Processes share memory through a file
    // beside it: some disks can't do that, and a full btrfs ends whoever writes there. The game keeps others out
    // instead.
    SqliteHandle(const std::string& path, bool isNew, bool insideGame) {
        sqlite3_open_v2(path.c_str(), &db, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX,
                        insideGame ? "unix-excl" : nullptr);
        try {
            if (const int r = sqlite3_errcode(db); r != SQLITE_OK) Fail(r);
            sqlite3_busy_timeout(db, 5000);
            sqlite3_db_config(db, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
            if (isNew) Set("pragma page_size = 16384"); // a save has hundreds of kilobytes
            if (isNew) Set("pragma synchronous = off");
            Set("pragma journal_mode = wal");
            if (!isNew) WaitForDisk();
        } catch (...) {
            sqlite3_close(db);
            throw;
        }
    }
    ~SqliteHandle() {
        for (const auto& [text, statement] : prepared) sqlite3_finalize(statement);
        sqlite3_close(db);
    }
    SqliteHandle(const SqliteHandle&) = delete;

    // Whoever kills the process loses nothing that was committed; a power cut may cost the last moments.
    void WaitForDisk() { Set("pragma synchronous = normal"); }
    void Set(const char* setting) {
        if (const int r = sqlite3_exec(db, setting, nullptr, nullptr, nullptr); r != SQLITE_OK) Fail(r);
    }
    Rows Run(Statement statement, const std::vector<Value>& values);

    sqlite3* db = nullptr;

private:
    sqlite3_stmt* Prepare(Statement statement) {
        sqlite3_stmt*& known = prepared[statement.text];
        if (!known)
            if (const int r = sqlite3_prepare_v3(db, statement.text, -1, SQLITE_PREPARE_PERSISTENT, &known, nullptr);
                r != SQLITE_OK)
                Fail(r);
        return known;
    }
    [[noreturn]] void Fail(int result) {
        const std::string text = db ? sqlite3_errmsg(db) : sqlite3_errstr(result);
        switch (result & 0xff) {
        case SQLITE_BUSY:
        case SQLITE_LOCKED:
        case SQLITE_CONSTRAINT:
            throw Conflict(text);
        case SQLITE_CORRUPT:
        case SQLITE_NOTADB:
            throw Damaged(text);
        default:
            throw std::runtime_error(text);
        }
    }
    std::unordered_map<const char*, sqlite3_stmt*> prepared;
};

Rows SqliteHandle::Run(Statement statement, const std::vector<Value>& values) {
    sqlite3_stmt* run = Prepare(statement);
    struct Reset {
        sqlite3_stmt* statement;
        ~Reset() {
            sqlite3_reset(statement);
            sqlite3_clear_bindings(statement);
        }
    } reset{run};
    for (int i = 1; i <= sqlite3_bind_parameter_count(run); ++i) {
        const Value& value = values.at(size_t(std::atoi(sqlite3_bind_parameter_name(run, i) + 1) - 1));
        const char* data = value.text.data() ? value.text.data() : ""; // null would be null
        if (value.kind == Value::Kind::Int)
            sqlite3_bind_int64(run, i, value.number);
        else if (value.kind == Value::Kind::Text)
            sqlite3_bind_text64(run, i, data, value.text.size(), SQLITE_STATIC, SQLITE_UTF8);
        else
            sqlite3_bind_blob64(run, i, data, value.text.size(), SQLITE_STATIC);
    }
    Rows rows;
    const int before = sqlite3_total_changes(db);
    int result;
    while ((result = sqlite3_step(run)) == SQLITE_ROW) {
        Row& row = rows.emplace_back(size_t(sqlite3_column_count(run)));
        for (int i = 0; i < int(row.size()); ++i) {
            Column& column = row[size_t(i)];
            const int type = sqlite3_column_type(run, i);
            column.isNumber = type == SQLITE_INTEGER || type == SQLITE_NULL;
            if (column.isNumber)
                column.number = sqlite3_column_int64(run, i);
            else if (const void* data = sqlite3_column_blob(run, i))
                column.text.assign(static_cast<const char*>(data), size_t(sqlite3_column_bytes(run, i)));
        }
    }
    if (result != SQLITE_DONE) Fail(result);
    rows.changed = sqlite3_total_changes(db) - before;
    return rows;
}

// What all connections to a file share. They write through one handle, as its memory of the file is then never out of
// date. SQLite appends what is new to a log beside the file. Moving it from there waits for the disk, so it is done
// here, and no call has to; nor does the end wait for it.
class SqliteFile {
public:
    SqliteFile(std::string path, bool insideGame, std::function<void(const std::string&)> log)
        : path(std::move(path)), insideGame(insideGame), log(std::move(log)) {
        ForgetOthersLog(this->path);
    }
    ~SqliteFile() {
        {
            std::lock_guard lock(mutex);
            ends = true;
            if (moving && insideGame) sqlite3_interrupt(moving);
        }
        wake.notify_one();
        if (mover.joinable()) mover.join();
        // Who closes it last empties the log and takes it away.
        if (writer && !insideGame && IsInPlace())
            sqlite3_db_config(writer->db, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
    }

    std::unique_ptr<SqliteHandle> Open(bool isNew = false) const {
        return std::make_unique<SqliteHandle>(path, isNew, insideGame);
    }

    // With `writers` held.
    SqliteHandle& Writer() {
        if (writer && !IsInPlace())
            throw std::runtime_error(path + " was taken away. What comes now would be lost, so start anew");
        if (writer) return *writer;
        // Made here, as it would be open to others for a moment.
        const int made = ::open(path.c_str(), O_RDWR | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
        if (made >= 0) ::close(made);
        isNew = made >= 0;
        writer = Open(isNew);
        writer->Set("pragma cache_size = -32000");
        sqlite3_wal_hook(
            writer->db,
            [](void* file, sqlite3*, const char*, int pages) {
                static_cast<SqliteFile*>(file)->Written(pages);
                return SQLITE_OK;
            },
            this);
        writer->Run("select count(*) from sqlite_master", {}); // SQLite makes the log only now
        places = {PlaceOf(path), PlaceOf(path + "-wal")};
        return *writer;
    }

    // Somebody has read what can't be. Indexes are made anew from their tables; where a table is damaged, all that can
    // be read of it stays. `seen` is how often that had happened when he began.
    bool Mend(int seen) {
        std::lock_guard wait(writers);
        if (mended != seen) return true;
        if (mended == MostMends) return false;
        ++mended;
        try {
            const std::string what = Rescue(Writer().db, path);
            if (log) log(path + " was damaged: " + what);
            return true;
        } catch (const std::exception& error) {
            if (log) log(path + " is damaged and can't be mended: " + error.what());
            return false;
        }
    }
    int Mended() const { return mended; }

    void Committed() {
        if (std::exchange(isNew, false)) writer->WaitForDisk();
    }
    std::mutex writers;

private:
    // Pages of the log: to be moved at once, and after which it begins anew.
    static constexpr int Few = 250, Long = 8000;
    // So many milliseconds all writers wait for that. Whoever reads for longer, as a copy does, lets it grow.
    static constexpr int Patience = 50;

    // After each change: so many pages wait there.
    void Written(int pages) {
        std::lock_guard lock(mutex);
        if (pages < waiting) { // the log has begun anew
            moved = 0;
            longest = Long;
        }
        waiting = pages;
        if (waiting - moved < Few) return;
        if (!mover.joinable()) mover = std::thread([this] { Move(); });
        wake.notify_one();
    }

    // None if the end comes first: all of the system's handles may be in use for a while, or the file be gone.
    std::unique_ptr<SqliteHandle> OpenToMove() {
        while (true) {
            try {
                return Open();
            } catch (const std::runtime_error&) {
                std::unique_lock lock(mutex);
                if (wake.wait_for(lock, std::chrono::seconds(1), [this] { return ends; })) return {};
            }
        }
    }

    void Move() {
        // (It has read something: one that hasn't doesn't know of the log, and would move nothing.)
        const std::unique_ptr<SqliteHandle> handle = OpenToMove();
        if (!handle) return;
        sqlite3_busy_timeout(handle->db, Patience);
        const auto move = [&handle](int how) { // answers how many pages have been moved in all
            int done = 0;
            sqlite3_wal_checkpoint_v2(handle->db, nullptr, how, nullptr, &done);
            return done;
        };
        std::unique_lock lock(mutex);
        moving = handle->db;
        while (true) {
            wake.wait(lock, [this] { return ends || waiting - moved >= Few; });
            if (ends) break;
            const int before = waiting;
            lock.unlock();
            const int done = move(SQLITE_CHECKPOINT_PASSIVE);
            lock.lock();
            moved = before; // if pages can't be moved now, the next ones bring it back
            if (waiting < longest || waiting - done >= Few || ends) continue;
            // It only begins anew once nobody has added to it meanwhile. By now little is left for which they wait.
            lock.unlock();
            {
                std::lock_guard wait(writers);
                move(SQLITE_CHECKPOINT_RESTART);
            }
            lock.lock();
            moved = waiting;
            longest = waiting + Long; // unless the log begins anew
        }
        moving = nullptr;
    }

    // Whether the files are still those that are written to. A file that was moved or deleted takes everything, and
    // nobody ever sees it again.
    bool IsInPlace() const { return places == std::pair(PlaceOf(path), PlaceOf(path + "-wal")); }
    static ino_t PlaceOf(const std::string& file) {
        struct stat about{};
        return ::stat(file.c_str(), &about) == 0 ? about.st_ino : 0;
    }

    static constexpr int MostMends = 5;

    const std::string path;
    const bool insideGame;
    const std::function<void(const std::string&)> log;
    std::pair<ino_t, ino_t> places;
    std::atomic<int> mended = 0;
    std::unique_ptr<SqliteHandle> writer;
    bool isNew = false;
    std::mutex mutex;
    std::condition_variable wake;
    int waiting = 0, moved = 0, longest = Long;
    bool ends = false;
    sqlite3* moving = nullptr;
    std::thread mover;
};

class SqliteConnection : public Connection {
public:
    explicit SqliteConnection(std::shared_ptr<SqliteFile> f) : file(std::move(f)) {}

    void Begin(bool changes) override {
        // Its own way of waiting for one another is slow.
        if (changes) writing = std::unique_lock(file->writers);
        mended = file->Mended();
        try {
            if (!changes && !reader) reader = file->Open();
            used = changes ? &file->Writer() : reader.get();
            used->Run(changes ? Statement("begin immediate") : Statement("begin"), {});
        } catch (...) {
            Rollback();
            throw;
        }
    }
    void Commit() override {
        used->Run("commit", {});
        if (!writing) return;
        file->Committed();
        writing.unlock();
    }
    void Rollback() noexcept override {
        if (used && !sqlite3_get_autocommit(used->db)) sqlite3_exec(used->db, "rollback", nullptr, nullptr, nullptr);
        used = nullptr;
        if (writing) writing.unlock();
    }
    void Lock(std::string_view, int64_t) override {} // only one changes anything at a time
    // A damaged file may have lost `has` alone, or have a wrong one. Then what there is refuses to be made again, and
    // was filled when it was made.
    bool Make(std::span<const Statement> tables, size_t has) override {
        if (has == tables.size()) return false;
        bool isThere = false;
        for (const Statement& statement : tables.subspan(has < tables.size() ? has : 0)) {
            if (isThere && std::string_view(statement.text).starts_with("update")) continue;
            try {
                Run(statement, {});
                isThere = false;
            } catch (const std::runtime_error&) {
                if (sqlite3_errcode(used->db) != SQLITE_ERROR) throw;
                isThere = true;
            }
        }
        return true;
    }
    bool Mend() override { return file->Mend(mended); }
    Rows Run(Statement statement, const std::vector<Value>& values) override { return used->Run(statement, values); }

private:
    const std::shared_ptr<SqliteFile> file;
    std::unique_ptr<SqliteHandle> reader; // this session's own connection
    SqliteHandle* used = nullptr;         // the connection in use, between begin and end
    std::unique_lock<std::mutex> writing;
    int mended = 0; // how often the file had been mended when this began
};

} // namespace

Connect Sqlite(std::string file, bool insideGame, std::function<void(const std::string&)> log) {
    return [shared = std::make_shared<SqliteFile>(std::move(file), insideGame, std::move(log))] {
        return std::make_unique<SqliteConnection>(shared);
    };
}

} // namespace server
