/*
 * Names tokens for messages and does the parts of reading that need only Next and Where, whatever
 * the format.
 */
#include "engine/formats/tokens.h"

namespace engine {

const char* TokenName(Token token) {
    // In the order of Token, whose value is the index.
    static const char* const names[] = {"the end",  "null",   "true or false",   "a whole number",
                                        "a number", "a text", "a list",          "the end of a list",
                                        "a map",    "a key",  "the end of a map"};
    return names[size_t(token)];
}

void TokenReader::Skip() {
    int depth = 0;
    do {
        // A plain value leaves depth at 0 and reads nothing; [1,[2]] goes 1, 2, 1, 0 and stops on
        // the outer end.
        if (token == Token::List || token == Token::Map) ++depth;
        if (token == Token::ListEnd || token == Token::MapEnd) --depth;
        if (depth > 0) Next();
    } while (depth > 0);
}

void TokenReader::RequireEnd() {
    if (Next() != Token::End) Fail("nothing more was expected after the value");
}

void TokenReader::Fail(const std::string& reason) const { throw FormatError(Where() + ": " + reason); }

} // namespace engine
