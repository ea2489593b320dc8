/*
 * Collects the members of one JSON object as text, in the order of the calls. Each adding method
 * returns the record itself, so calls can be chained, and Written puts the braces around the
 * result.
 */
#pragma once
#include <cmath>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

// A JSON object that is written member by member.
class Record {
public:
    Record() = default;
    explicit Record(std::string_view itsClass) { Text("class", itsClass); }
    Record& Text(std::string_view key, std::string_view value) { return Json(key, Quoted(value)); }
    Record& Number(std::string_view key, double value);
    // Halves are rounded away from zero: 2.5 becomes 3.
    Record& Whole(std::string_view key, double value) { return Json(key, std::to_string(std::lround(value))); }
    Record& Flag(std::string_view key, bool value = true) { return Json(key, value ? "true" : "false"); }
    Record& Texts(std::string_view key, const std::vector<std::string>& values);
    Record& List(std::string_view key, const std::vector<Record>& items);
    Record& Part(std::string_view key, const Record& part) { return Json(key, part.Written()); }
    Record& Json(std::string_view key, std::string_view json);
    std::string Written() const { return "{" + members + "}"; }

private:
    static std::string Quoted(std::string_view text);
    // What stands between the braces, with its commas. Empty until the first member, which is how
    // Json knows whether a comma is due.
    std::string members;
};

} // namespace pack
