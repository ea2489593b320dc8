/*
 * Builds JSON text by appending: the methods for lists and numbers turn their values into JSON and
 * hand them to Json, which joins them to `members`.
 */
#include "record.h"

#include <cstdio>

namespace pack {

// Escapes quotes and backslashes, so that a"b becomes "a\"b".
std::string Record::Quoted(std::string_view text) {
    std::string quoted = "\"";
    for (const char letter : text) {
        if (letter == '"' || letter == '\\') quoted += '\\';
        quoted += letter;
    }
    return quoted + '"';
}

// `json` goes in as it stands and must be valid JSON already. A repeated key is written a second
// time.
Record& Record::Json(std::string_view key, std::string_view json) {
    members += (members.empty() ? "" : ", ") + Quoted(key) + ": " + std::string(json);
    return *this;
}

Record& Record::Number(std::string_view key, double value) {
    // %g keeps six significant digits: 1234567 becomes 1.23457e+06.
    char text[32];
    std::snprintf(text, sizeof text, "%g", value);
    return Json(key, text);
}

Record& Record::Texts(std::string_view key, const std::vector<std::string>& values) {
    std::string json;
    for (const std::string& value : values) json += (json.empty() ? "" : ", ") + Quoted(value);
    return Json(key, "[" + json + "]");
}

Record& Record::List(std::string_view key, const std::vector<Record>& items) {
    std::string json;
    for (const Record& item : items) json += (json.empty() ? "\n" : ",\n") + item.Written();
    return Json(key, "[" + json + "]");
}

} // namespace pack
