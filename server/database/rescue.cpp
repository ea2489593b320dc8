/*
 * Mends a damaged SQLite database in place, and makes whole copies of one that is in use. Rescue
 * first rebuilds the indexes; if the check still fails, it carries the schema and every row it can
 * reach into a new file, then writes that file back over the open database. BackUp uses the same
 * Create and Copy the other way round, from the database into a new file that takes its final name
 * only once it is complete. ForgetOthersLog has to run before the database is opened, since
 * opening is what reads a log in.
 */
#include "server/database/rescue.h"

#include <algorithm>
#include <cstdint>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sqlite3.h>
#include <stdexcept>
#include <sys/stat.h>
#include <unistd.h>
#include <vector>

namespace server {
namespace {

using Handle = std::unique_ptr<sqlite3, decltype(&sqlite3_close)>;
using Prepared = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

[[noreturn]] void Fail(sqlite3* db) { throw std::runtime_error(sqlite3_errmsg(db)); }

Handle Open(const std::string& path, int flags) {
    sqlite3* db = nullptr;
    const int result = sqlite3_open_v2(path.c_str(), &db, flags, nullptr);
    // SQLite mostly hands out a connection even when opening fails. The handle takes it before the
    // result is looked at, so that it is closed, and Fail can still read the message from it.
    Handle handle(db, &sqlite3_close);
    if (result != SQLITE_OK) Fail(db);
    return handle;
}

// An empty one that is its owner's from the first moment on.
Handle Create(const std::string& path) {
    // O_EXCL refuses a file that exists, so what an interrupted run left has to go first. SQLite
    // then opens the empty file as an empty database and keeps its permissions.
    std::filesystem::remove(path);
    const int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file < 0) throw std::runtime_error(path + " can't be written");
    ::close(file);
    return Open(path, SQLITE_OPEN_READWRITE);
}

void Do(sqlite3* db, const std::string& command) {
    if (sqlite3_exec(db, command.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) Fail(db);
}

Prepared Prepare(sqlite3* db, const std::string& text) {
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(db, text.c_str(), -1, &statement, nullptr) != SQLITE_OK) Fail(db);
    return {statement, &sqlite3_finalize};
}

void Copy(sqlite3* from, sqlite3* to) {
    sqlite3_backup* const copy = sqlite3_backup_init(to, "main", from, "main");
    if (!copy) Fail(to);
    // A step of -1 copies all pages at once, so the copy shows a single moment. Busy and locked
    // are tried again without limit: callers who don't want to wait for ever must find out
    // beforehand whether the database is locked.
    int result;
    while ((result = sqlite3_backup_step(copy, -1)) == SQLITE_BUSY || result == SQLITE_LOCKED) sqlite3_sleep(20);
    sqlite3_backup_finish(copy);
    if (result != SQLITE_DONE) Fail(to);
}

// The quick check looks into no index.
bool IsWhole(sqlite3* db) {
    const Prepared check = Prepare(db, "pragma integrity_check(1)");
    // A step that fails gives no row and counts as damage too.
    return sqlite3_step(check.get()) == SQLITE_ROW &&
           std::string_view(reinterpret_cast<const char*>(sqlite3_column_text(check.get(), 0))) == "ok";
}

// Past a page that can't be read, the next row is looked for in longer and longer steps.
void CopyRows(sqlite3* from, sqlite3* to, const std::string& table) {
    // Say row 500 is the last before a bad page. The first failure sets after to 500 and tries
    // again from there; the next ones, reading nothing, set it to 501, 503, 507 and so on. As soon
    // as a row is read again, the steps begin at 1 once more. If nothing was read at all, they
    // count from 0 instead of INT64_MIN.
    int64_t after = INT64_MIN, step = 1;
    while (true) {
        // "not indexed" reads the table itself, as an index may be damaged or lead elsewhere. The
        // rowid comes first only to know where to go on; it isn't among the columns that are
        // written. A table without a rowid fails here.
        const Prepared read =
            Prepare(from, "select rowid, * from \"" + table + "\" not indexed where rowid > ?1 order by rowid");
        const int columns = sqlite3_column_count(read.get()) - 1;
        std::string places = "?1";
        for (int i = 2; i <= columns; ++i) places += ", ?" + std::to_string(i);
        // A row that comes twice, or that a unique index forbids, is left out instead of ending
        // the copy.
        const Prepared write = Prepare(to, "insert or ignore into \"" + table + "\" values (" + places + ")");
        sqlite3_bind_int64(read.get(), 1, after);
        int64_t last = after;
        int result;
        while ((result = sqlite3_step(read.get())) == SQLITE_ROW) {
            last = sqlite3_column_int64(read.get(), 0);
            for (int i = 1; i <= columns; ++i) sqlite3_bind_value(write.get(), i, sqlite3_column_value(read.get(), i));
            if (sqlite3_step(write.get()) != SQLITE_DONE) Fail(to);
            sqlite3_reset(write.get());
        }
        // The bound is checked before adding and doubling, so neither can overflow. It matters
        // only after a failure: an undamaged table is read to its end, however high its numbers
        // are.
        if (result == SQLITE_DONE || std::max(last, step) > INT64_MAX / 4) return;
        if (last > after) { // damaged rows may also lead back, and would do so for ever
            after = last;
            step = 1;
        }
        after = std::max<int64_t>(after, 0) + step;
        step *= 2;
    }
}

void CopyWhatCanBeRead(sqlite3* from, sqlite3* to) {
    std::vector<std::string> tables, indexes;
    {
        // Indexes that SQLite makes by itself have no sql, and its own tables have names it
        // reserves. Neither can be created by a command; SQLite adds them where they are needed.
        const Prepared all =
            Prepare(from, "select name, sql, type from sqlite_master where sql <> '' and name not like 'sqlite%'");
        while (sqlite3_step(all.get()) == SQLITE_ROW) {
            const auto text = [&](int i) {
                return std::string(reinterpret_cast<const char*>(sqlite3_column_text(all.get(), i)));
            };
            if (text(2) == "index") {
                indexes.push_back(text(1));
                continue;
            }
            tables.push_back(text(0));
            Do(to, text(1));
        }
    }
    // First: rows that an index forbids to be there twice must not stop it at its end.
    for (const std::string& index : indexes) Do(to, index);
    // One transaction for all rows: otherwise each insert would be one of its own, and far slower.
    Do(to, "begin");
    for (const std::string& table : tables) CopyRows(from, to, table);
    Do(to, "commit");
}

} // namespace

std::string Rescue(sqlite3* damaged, const std::string& path) {
    if (sqlite3_exec(damaged, "reindex", nullptr, nullptr, nullptr) == SQLITE_OK && IsWhole(damaged))
        return "its indexes were made anew, and nothing is lost";
    namespace fs = std::filesystem;
    // This has to happen before the damaged file is written over below. The log gets the name
    // under which SQLite looks for it beside FILE.unreadable, so the two can be opened together.
    // That there is no log is passed over as quietly as a full disk.
    for (const char* part : {"", "-wal"}) {
        std::error_code full; // a full disk: then it goes on without a copy
        fs::copy_file(path + part, path + ".unreadable" + part, fs::copy_options::overwrite_existing, full);
    }
    const std::string fresh = path + ".rescued";
    {
        const Handle rescued = Create(fresh);
        const Prepared size = Prepare(damaged, "pragma page_size");
        if (sqlite3_step(size.get()) != SQLITE_ROW) Fail(damaged);
        // A new database takes a page size only while it is empty, and one with a log can't change
        // its own when a copy is written into it: so both must have the same before the first
        // table is made.
        Do(rescued.get(), "pragma page_size = " + std::to_string(sqlite3_column_int(size.get(), 0)));
        // This file is only a step on the way: after a power cut it would be made anew.
        Do(rescued.get(), "pragma synchronous = off");
        CopyWhatCanBeRead(damaged, rescued.get());
        Copy(rescued.get(), damaged); // into the damaged file, so that whoever has it open goes on
    }
    fs::remove(fresh);
    if (!IsWhole(damaged)) throw std::runtime_error("it stays unreadable");
    return "what could be read was kept, and the rest lies in " + path + ".unreadable";
}

std::string BackUp(const std::string& from, const std::string& to) {
    const Handle source = Open(from, SQLITE_OPEN_READONLY);
    sqlite3_busy_timeout(source.get(), 5000);
    // Opening reads nothing yet. This first read gives up after the five seconds set above if the
    // database is locked, whereas Copy would go on trying.
    Do(source.get(), "select 1 from sqlite_master"); // a running game keeps its own to itself, for as long as it runs
    const std::string part = to + ".part";
    {
        const Handle copy = Create(part);
        Copy(source.get(), copy.get());
        // Makes the copy a database without a log, which is what ForgetOthersLog looks for in the
        // header.
        Do(copy.get(), "pragma journal_mode = delete");
    }
    std::string older;
    // The copy is closed by now. An even older one under that name is replaced, and the answer
    // stays empty if there was nothing to put aside.
    if (std::filesystem::exists(to)) std::filesystem::rename(to, older = to + ".older");
    std::filesystem::rename(part, to); // never half a copy
    return older;
}

void ForgetOthersLog(const std::string& path) {
    // A missing or too short file leaves zeros here, and then nothing is removed.
    char header[20] = "";
    std::ifstream(path, std::ios::binary).read(header, sizeof header);
    if (header[18] != 1) return; // 2 is a database with a log
    for (const char* log : {"-wal", "-shm"}) std::filesystem::remove(path + log);
}

} // namespace server
