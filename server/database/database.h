#pragma once
#include "server/options.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace server {

using Json = nlohmann::json;

// The text of a statement, always written down in the code: what comes from outside goes in as $1, $2, ...
struct Statement {
    consteval Statement(const char* text) : text(text) {}
    const char* text;
};

// Bytes that are no text, such as a save.
struct Bytes {
    std::string_view bytes;
};

// What stands for $1. It doesn't own texts.
struct Value {
    enum class Kind { Int, Text, Bytes };
    template <std::integral T> Value(T n) : kind(Kind::Int), number(int64_t(n)) {}
    template <std::convertible_to<std::string_view> T> Value(const T& t) : kind(Kind::Text), text(t) {}
    Value(Bytes b) : kind(Kind::Bytes), text(b.bytes) {}

    Kind kind;
    int64_t number = 0;
    std::string_view text;
};

// One column of a row: a number, a text, or bytes. What is null reads as 0 and as empty. It may go into a reply as it
// is.
struct Column {
    int64_t Int() const { return number; }
    const std::string& Text() const { return text; }
    friend void to_json(Json& json, const Column& c) {
        if (c.isNumber)
            json = c.number;
        else
            json = c.text;
    }

    bool isNumber = true;
    int64_t number = 0;
    std::string text;
};
using Row = std::vector<Column>;

struct Rows : std::vector<Row> {
    // Of the first row the first column, where there is one.
    int64_t Int() const { return empty() ? 0 : front()[0].number; }
    std::string Text() const { return empty() ? std::string() : front()[0].text; }
    int64_t changed = 0; // rows that an insert, update or delete has touched
};

// Somebody else got in the way; the whole transaction runs again.
struct Conflict : std::runtime_error {
    using runtime_error::runtime_error;
};

// The file can't be read as a database.
struct Damaged : std::runtime_error {
    using runtime_error::runtime_error;
};

// One way to a database. Only one thread uses it at a time.
class Connection {
public:
    virtual ~Connection() = default;
    virtual void Begin(bool changes) = 0;
    virtual void Commit() = 0;
    virtual void Rollback() noexcept = 0;
    virtual Rows Run(Statement statement, const std::vector<Value>& values) = 0;
    virtual void Lock(std::string_view what, int64_t id) = 0;
    // Brings the tables up to date, which have had the first `has` of these statements. False if they were.
    virtual bool Make(std::span<const Statement> tables, size_t has) {
        for (size_t i = has; i < tables.size(); ++i) Run(tables[i], {});
        return has < tables.size();
    }
    // After `Damaged`: whether it is worth trying again.
    virtual bool Mend() { return false; }
};

// Runs statements of one transaction, which begins with the first of them.
//     for (const Row& row : sql("select name, day from players where account = $1", account)) ... row[0].Text()
class Sql {
public:
    template <class... T> Rows operator()(Statement statement, const T&... values) {
        return Run(statement, {Value(values)...});
    }
    // Until the transaction ends, nobody else gets a lock on the same thing. There needn't be a row for it.
    void Lock(std::string_view what, int64_t id);
    // Bytes that the transaction has added so far: each new row, with the texts in it.
    size_t Added() const { return added; }

private:
    friend class Database;
    Rows Run(Statement statement, const std::vector<Value>& values);
    Connection& Begun();

    class Database* database = nullptr;
    std::unique_ptr<Connection> connection;
    std::function<void(Sql&)> first;
    bool changes = false;
    size_t added = 0;
};

// The valley's tables, in SQLite or PostgreSQL; a statement is understood by both. All columns are `bigint`, `integer`,
// `text` or `bytea`, never null, and 0 or empty where there is nothing.
class Database {
public:
    // Makes the tables, or brings older ones up to date. Throws when there is no database.
    explicit Database(Connect connect);

    // Sees the data as they are at one moment. `first` runs before the first statement of `work`, and not if there is
    // none.
    void Read(const std::function<void(Sql&)>& work, std::function<void(Sql&)> first = {});
    // One transaction: all of it happens or nothing. `work` may run twice if another one got in its way.
    void Change(const std::function<void(Sql&)>& work, std::function<void(Sql&)> first = {});

private:
    friend class Sql;
    void Run(bool changes, const std::function<void(Sql&)>& work, std::function<void(Sql&)> first);
    void MakeTables();

    Connect connect;
    std::mutex mutex;
    std::vector<std::unique_ptr<Connection>> idle;
};

// A file that only its owner may read. Beside it lies what is new; at the end it is all brought into the one file, as
// whoever runs a valley wants to copy it. The game can't wait for that, and meanwhile lets no other process open its
// file. `log` hears what happened to the file.
Connect Sqlite(std::string file, bool insideGame = false, std::function<void(const std::string&)> log = {});

} // namespace server
