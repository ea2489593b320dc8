#include "server/database/postgres.h"

#include <libpq-fe.h>
#include <unordered_map>
#include <utility>

namespace server {
namespace {

// The numbers by which the database calls its types.
enum : Oid { BOOL = 16, BYTEA = 17, INT8 = 20, INT2 = 21, INT4 = 23, NUMERIC = 1700 };

using Result = std::unique_ptr<PGresult, decltype(&PQclear)>;

int64_t BigEndian(const char* data, int size) {
    int64_t number = size && (data[0] & 0x80) ? -1 : 0;
    for (int i = 0; i < size; ++i) number = int64_t(uint64_t(number) << 8 | uint8_t(data[i]));
    return number;
}

// Sums of large numbers come like this: digits of four decimals each, the first of them worth 10000^weight.
int64_t Numeric(const char* data) {
    const auto word = [data](int i) { return BigEndian(data + 2 * i, 2); };
    int64_t number = 0;
    for (int i = 0; i <= word(1); ++i) number = number * 10'000 + (i < word(0) ? word(4 + i) : 0);
    return word(2) ? -number : number;
}

class PostgresConnection : public Connection {
public:
    explicit PostgresConnection(const std::string& address) : db(Open(address), &PQfinish) { SetUp(); }

    // A player's calls wait for one another at his row, and what is read after that is the newest. Most calls only read
    // a row or two, and each way to the database and back takes them longer than the reading: so the beginning goes
    // along with the first statement, and nobody waits for the end of what has only read.
    void Begin(bool changes) override {
        begin = changes ? "begin" : "begin isolation level repeatable read read only";
        onlyReads = !changes;
        isEnding = false;
    }
    void Commit() override {
        if (std::exchange(begin, nullptr)) return;
        isEnding = !onlyReads;
        if (!onlyReads || !PQsendQuery(db.get(), "commit")) Check({PQexec(db.get(), "commit"), &PQclear});
    }
    void Rollback() noexcept override {
        if (!std::exchange(begin, nullptr)) PQclear(PQexec(db.get(), "rollback"));
    }
    void Lock(std::string_view what, int64_t id) override {
        Run("select pg_advisory_xact_lock(hashtextextended($1, $2))", {what, id});
    }

    Rows Run(Statement statement, const std::vector<Value>& values) override {
        std::vector<std::string> texts(values.size()); // each needs an end of its own
        std::vector<const char*> data(values.size());
        std::vector<int> sizes(values.size()), formats(values.size());
        for (size_t i = 0; i < values.size(); ++i) {
            const Value& value = values[i];
            sizes[i] = int(value.text.size());
            formats[i] = value.kind == Value::Kind::Bytes;
            if (formats[i]) {
                data[i] = value.text.data() ? value.text.data() : ""; // null would be null
                continue;
            }
            texts[i] = value.kind == Value::Kind::Int ? std::to_string(value.number) : std::string(value.text);
            data[i] = texts[i].c_str();
        }
        const auto send = [&](auto* how, const std::string& name) {
            return how(db.get(), name.c_str(), int(values.size()), data.data(), sizes.data(), formats.data(), 1);
        };
        const Result result =
            begin ? Start(statement, send) : Result{send(&PQexecPrepared, Prepare(statement)), &PQclear};
        Check(result);
        Rows rows;
        rows.resize(size_t(PQntuples(result.get())));
        for (size_t r = 0; r < rows.size(); ++r) {
            rows[r].resize(size_t(PQnfields(result.get())));
            for (size_t c = 0; c < rows[r].size(); ++c) Read(result.get(), int(r), int(c), rows[r][c]);
        }
        rows.changed = std::strtoll(PQcmdTuples(result.get()), nullptr, 10);
        return rows;
    }

private:
    // Where the database's machine doesn't answer any more, the system would wait for a quarter of an hour, and all
    // calls with it. Nor may a connection be silent for so long that a firewall forgets it. The address may say
    // otherwise.
    static PGconn* Open(const std::string& address) {
        const char* const names[] = {"connect_timeout", "tcp_user_timeout", "keepalives_idle", "dbname", nullptr};
        const char* const values[] = {"5", "10000", "60", address.c_str(), nullptr};
        return PQconnectdbParams(names, values, 1);
    }

    // The transaction's beginning and its first statement, together.
    template <class Send> Result Start(Statement statement, const Send& send) {
        const char* const how = std::exchange(begin, nullptr);
        try {
            Result result = SendBoth(how, Prepare(statement), send);
            if (PQstatus(db.get()) == CONNECTION_OK) return result;
        } catch (const std::runtime_error&) {
            if (PQstatus(db.get()) == CONNECTION_OK) throw;
        }
        PQreset(db.get()); // the database was started anew meanwhile
        prepared.clear();
        SetUp();
        return SendBoth(how, Prepare(statement), send);
    }
    template <class Send> Result SendBoth(const char* how, const std::string& name, const Send& send) {
        const auto next = [this] { return Result{PQgetResult(db.get()), &PQclear}; };
        while (next()) {
        } // nobody may have read yet that the last answer ended
        PQenterPipelineMode(db.get());
        PQsendQueryParams(db.get(), how, 0, nullptr, nullptr, nullptr, nullptr, 1);
        send(&PQsendQueryPrepared, name);
        PQpipelineSync(db.get());
        // Nothing follows each answer, and the sync's comes last.
        Result begun = next();
        next();
        Result result = next();
        next();
        next();
        PQexitPipelineMode(db.get());
        return PQresultStatus(begun.get()) == PGRES_COMMAND_OK ? std::move(result) : std::move(begun);
    }

    void SetUp() {
        if (PQstatus(db.get()) != CONNECTION_OK) throw std::runtime_error(PQerrorMessage(db.get()));
        // A process that is frozen, or whose machine is gone, would keep all others waiting for what it has locked.
        Check({PQexec(db.get(), "set client_min_messages = warning; set idle_in_transaction_session_timeout = 5000"),
               &PQclear});
    }

    static void Read(const PGresult* result, int row, int column, Column& into) {
        if (PQgetisnull(result, row, column)) return;
        const char* data = PQgetvalue(result, row, column);
        const int size = PQgetlength(result, row, column);
        switch (PQftype(result, column)) {
        case BOOL:
        case INT2:
        case INT4:
        case INT8:
            into.number = BigEndian(data, size);
            return;
        case NUMERIC:
            into.number = Numeric(data);
            return;
        default:
            into.isNumber = false;
            into.text.assign(data, size_t(size));
        }
    }

    const std::string& Prepare(Statement statement) {
        std::string& name = prepared[statement.text];
        if (name.empty()) {
            const std::string fresh = "s" + std::to_string(++names); // another one each time, as this may fail
            Check({PQprepare(db.get(), fresh.c_str(), statement.text, 0, nullptr), &PQclear});
            name = fresh;
        }
        return name;
    }

    void Check(const Result& result) {
        const ExecStatusType status = PQresultStatus(result.get());
        if (status == PGRES_COMMAND_OK || status == PGRES_TUPLES_OK) return;
        const char* code = PQresultErrorField(result.get(), PG_DIAG_SQLSTATE);
        std::string text = PQresultErrorMessage(result.get());
        if (text.empty()) text = PQerrorMessage(db.get()); // the database didn't answer at all
        // Taken by another one, overtaken, both waiting for one another.
        for (const char* conflict : {"23505", "40001", "40P01"})
            if (code && code == std::string_view(conflict)) throw Conflict(text);
        // The way was cut, as when the database starts anew: nothing has happened yet.
        if (PQstatus(db.get()) != CONNECTION_OK && !isEnding) throw Conflict(text);
        throw std::runtime_error(text);
    }

    std::unique_ptr<PGconn, decltype(&PQfinish)> db;
    std::unordered_map<const char*, std::string> prepared;
    int names = 0;               // how many names statements have had
    const char* begin = nullptr; // of a transaction that hasn't sent anything yet
    bool onlyReads = false;
    bool isEnding = false; // a change: if the way is cut now, nobody knows whether it was made
};

} // namespace

Connect Postgres(std::string address) {
    return [address = std::move(address)] { return std::make_unique<PostgresConnection>(address); };
}

} // namespace server
