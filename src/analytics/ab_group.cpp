/*
 * Takes the first "test":"group" pair out of a short JSON text by stripping its marks; text
 * without a usable pair keeps the defaults.
 */
#include "analytics/ab_group.h"

#include "engine/base/log.h"

#include <algorithm>

ABGroup::ABGroup(std::string_view abStr) : ABStr(abStr) {
    if (abStr.empty() || abStr == "{}") return;
    std::string text = ABStr;
    std::erase_if(text, [](char c) { return c == '"' || c == '{' || c == '}'; });
    text.resize(std::min(text.find(','), text.size()));
    const size_t colon = text.find(':');
    if (colon == std::string::npos) {
        engine::Log::Error("Cannot parse abStr: " + ABStr + ", message: there is no group");
        return;
    }
    // Without a second colon the count is huge and substr runs to the end; {"12":"B"} gives
    // "12_B".
    const std::string group = text.substr(colon + 1, text.find(':', colon + 1) - colon - 1);
    if (group == "null" || group == "ZZ") return;
    TestId = text.substr(0, colon);
    Group = group;
    AB = TestId + "_" + Group;
}
