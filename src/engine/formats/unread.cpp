/*
 * Merges a newly written MessagePack value with the older one it came from, so that the stretches
 * of the older bytes listed in `parts` aren't lost. AddTo walks both values together, pairing
 * their items by place, key or record name, and calls itself for each pair. Offsets into `bytes`
 * identify a part, so `before` must be a view into `bytes`, never a copy, and `parts` must be
 * sorted for the searches.
 */
#include "engine/formats/unread.h"

#include "engine/classes/class_info.h"
#include "engine/formats/message_pack.h"

#include <algorithm>
#include <map>

namespace engine {
namespace {

// Lists grow and shrink, so a record in one is known by its "id", or without one by its first entry.
std::string_view NameOfRecord(std::string_view record) {
    // {"a":5,"id":7} gives the packed 7, {"a":5} the packed 5. Plain values, empty ones and lists
    // that don't begin with a whole number give an empty name.
    MessagePackReader reader(record);
    const Token kind = reader.Next();
    if (kind != Token::Map && kind != Token::List) return {};
    std::string_view first;
    for (Token next = reader.Next(); next == Token::Key || (next == Token::Int && first.empty());
         next = reader.Next()) {
        const size_t begin = reader.Begin();
        const bool isId = next == Token::Key && reader.Text() == "id";
        if (next == Token::Key) reader.Next();
        reader.Skip();
        if (first.empty() || isId) first = reader.Since(begin);
        if (isId || next == Token::Int) break;
    }
    return first;
}

// The direct items of a map or list, as views into the packed bytes, which must outlive them. A
// plain value has none.
struct Items {
    struct Item {
        std::string_view key, value, name; // the name is the same in older and newer saves
    };
    explicit Items(std::string_view packed) {
        MessagePackReader reader(packed);
        kind = reader.Next();
        if (kind != Token::Map && kind != Token::List) return;
        while (reader.Next() != (kind == Token::Map ? Token::MapEnd : Token::ListEnd)) {
            Item item;
            if (kind == Token::Map) {
                item.key = reader.Since(reader.Begin());
                reader.Next();
            }
            const size_t begin = reader.Begin();
            reader.Skip();
            item.value = reader.Since(begin);
            item.name = kind == Token::Map ? item.key : NameOfRecord(item.value);
            all.push_back(item);
        }
    }
    // A list that begins with a number is one record: a packed array, or [class, members]. Its items keep their places.
    bool IsRecord() const {
        return kind == Token::List && !all.empty() && MessagePackReader(all[0].value).Next() == Token::Int;
    }
    Token kind;
    std::vector<Item> all;
};

constexpr std::string_view Nil = "\xc0";

} // namespace

void Describe(ClassInfo<Unread>&) {}

std::string Unread::AddTo(std::string_view now, std::string_view before) const {
    const auto place = [this](std::string_view value) {
        return std::pair(size_t(value.data() - bytes.data()), value.size());
    };
    const auto next = std::lower_bound(parts.begin(), parts.end(), std::pair(place(before).first, size_t(0)));
    // No part begins inside the older value, so there is nothing to bring back.
    if (next == parts.end() || next->first >= place(before).first + before.size()) return std::string(now);
    // The older value is itself a part: it returns only where the newer one is null.
    if (*next == place(before)) return std::string(now == Nil ? before : now);

    const Items newer(now), older(before);
    if (newer.kind != older.kind) return std::string(now);
    std::map<std::string_view, std::string_view> left; // older items that no newer one has replaced yet
    // Of older items with equal names the first is kept, and extract lets it match only once.
    for (const Items::Item& item : older.all) left.emplace(item.name, item.value);
    std::string items;
    size_t count = newer.all.size();
    const bool record = newer.IsRecord();
    for (size_t i = 0; i < newer.all.size(); ++i) {
        const Items::Item& item = newer.all[i];
        items += item.key;
        if (newer.kind == Token::List && i < older.all.size() && (record || item.value == Nil))
            items += AddTo(item.value, older.all[i].value); // null: a record of a class that is unknown here
        else if (const auto same = left.extract(item.name); same && !item.name.empty())
            items += AddTo(item.value, same.mapped());
        else
            items += item.value;
    }
    for (size_t i = 0; i < older.all.size(); ++i) {
        const Items::Item& item = older.all[i];
        // Items missing from an ordinary list stay removed; only map keys and the tail of a longer
        // record can return, and only if they are parts themselves.
        const bool gone = newer.kind == Token::Map ? left.contains(item.name) : record && i >= newer.all.size();
        if (!gone || !std::binary_search(parts.begin(), parts.end(), place(item.value))) continue;
        items.append(item.key).append(item.value);
        ++count;
    }
    // The size comes first in MessagePack but is known only now: three newer keys and one brought
    // back make Map(4).
    std::string whole;
    MessagePackWriter writer(whole);
    if (newer.kind == Token::Map)
        writer.Map(count);
    else
        writer.List(count);
    return whole += items;
}

} // namespace engine
