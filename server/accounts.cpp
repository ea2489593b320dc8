/*
 * Finds an account by the hash of its token, which is what the tokens table holds; empty or
 * unknown tokens give a default Account.
 */
#include "server/accounts.h"

#include "server/calls.h"

namespace server {

Account AccountOf(Sql& sql, std::string_view token) {
    if (token.empty()) return {};
    for (const Row& row : sql("select id, registered, signed_out from accounts where id = "
                              "(select account from tokens where hash = $1)",
                              HashOf(token)))
        return {row[0].Int(), row[1].Int() != 0, row[2].Int() != 0};
    return {};
}

} // namespace server
