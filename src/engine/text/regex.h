#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A regular expression over UTF-8 texts: \w, \d and \b know all alphabets, look-behind works. Patterns and texts may
// come from content or from other players, so a search that would take unreasonably long gives up and finds nothing.
class Regex {
public:
    enum class Case : uint8_t { Matters, Ignored };

    struct Match {
        size_t start = 0, length = 0;         // in bytes
        std::vector<std::string_view> groups; // [0] is the whole match; a group that took no part is empty
    };

    explicit Regex(std::string_view pattern, Case letters = Case::Matters);

    // A pattern that isn't valid never matches; Error says what is wrong with it.
    bool Valid() const { return code != nullptr; }
    const std::string& Error() const { return error; }

    // Somewhere in the text.
    bool Matches(std::string_view text) const { return Find(text).has_value(); }
    std::optional<Match> Find(std::string_view text, size_t from = 0) const;
    std::vector<Match> FindAll(std::string_view text) const;
    std::string Replace(std::string_view text, const std::function<std::string(const Match&)>& with) const;
    // $1 to $9 in `with` stand for groups, $0 for the match, $$ for a dollar.
    std::string Replace(std::string_view text, std::string_view with) const;

private:
    std::shared_ptr<void> code;
    std::string error;
};

} // namespace engine
