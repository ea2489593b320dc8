/*
 * Keeps the list of neighbours at the fence and answers the calls that the game makes to it.
 * SayHello stores or renews a neighbour under the digest of his token; after that WhoAsks finds
 * him by the token in the call's header, and refuses him once he has said goodbye. Tell ties him
 * to the player who is calling, and Friends lists those who are tied so and let themselves be
 * found. Requests are kept for a while and read by number. Pictures are not stored, but drawn from
 * the id at each call and packed as PNG by hand.
 */
#include "server/people/fence.h"

#include "server/calls/calls.h"
#include "server/words.h"

#include <array>

// "Over the Fence", the valley's social network. Whoever says hello is seen by all others who did, unless he'd rather
// not be found. He comes with a token that he made himself, of which only a digest is kept: that is his id. Whoever
// plays in this valley tells as whom, so that friends at the fence can become friends in the game.
namespace server {
namespace {

constexpr int64_t Seen = 100; // neighbours in a list: those who were here last

// Sixteen hex digits are 64 bits, just what Patch reads back into its seed.
std::string IdOf(std::string_view token) { return HashOf(token).substr(0, 16); }

struct Neighbour {
    std::string id, name;
    bool isFound = false;
};
Neighbour WhoAsks(Call& call) {
    const std::string id = IdOf(call.Header("x-fence-token"));
    const Rows rows = call.sql("select name, found from fence where id = $1 and here = 1", id);
    // Both who never said hello and who said goodbye end here.
    if (rows.empty()) throw Refused(Refused::TokenExpired);
    return {id, rows[0][0].Text(), rows[0][1].Int() != 0};
}

// One garden has one face at the fence.
void Tell(Call& call, const std::string& id) {
    if (!call.player) return;
    // Takes the player from any other face first, so that the joins in Friends show him once.
    call.sql("update fence set player = 0 where player = $1 and id <> $2", call.player, id);
    call.sql("update fence set player = $1 where id = $2", call.player, id);
    // The neighbour's row must exist by now, or the name would become null: SayHello inserts it
    // before, and Friends has asked WhoAsks.
    call.sql("update players set name = (select name from fence where id = $2) where id = $1", call.player, id);
}

Reply SayHello(Call& call) {
    const std::string token = call.Text("token", 100);
    if (token.size() < 32) throw Refused(Refused::Unfit, "that token can be guessed");
    call.HearSecret(token);
    const std::string id = IdOf(token);
    // The name he had at the fence goes before the one he has in the game; ShownName gets it along
    // with what he typed.
    std::string former = call.sql("select name from fence where id = $1", id).Text();
    if (former.empty()) former = call.sql("select name from players where id = $1", call.player).Text();
    const std::string typed = ShownName(call.Text("name", 20), former), name = typed.empty() ? "?" : typed;
    // A known neighbour keeps his player, as the update leaves that column out; a new one starts
    // with 0 until Tell. Friends sorts by seen, so a new hello moves him to the front.
    call.sql("insert into fence (id, name, found, here, player, seen) values ($1, $2, $3, 1, 0, $4) on conflict (id) "
             "do update set name = excluded.name, found = excluded.found, here = 1, seen = excluded.seen",
             id, name, int(call.Flag("found")), call.now);
    Tell(call, id);
    call.TellHost(name + " says hello over the fence");
    return Json{{"id", id}, {"name", name}};
}

Reply SayGoodbye(Call& call) {
    // The row stays with its name and player, so a later hello finds them again. A second goodbye
    // changes nothing and is not refused.
    call.sql("update fence set here = 0 where id = $1", IdOf(call.Header("x-fence-token")));
    return Json::object();
}

Json Shown(const std::string& id, const std::string& name) {
    // This path leads back to Look, which draws the picture.
    const Json picture{{"url", "fence/" + id + "/picture"}, {"is_silhouette", false}};
    return {{"id", id}, {"name", name}, {"picture", {{"data", picture}}}};
}

Reply Me(Call& call) {
    const Neighbour me = WhoAsks(call);
    return Shown(me.id, me.name);
}

Reply Friends(Call& call) {
    const Neighbour me = WhoAsks(call);
    Tell(call, me.id);
    Json list = Json::array();
    const auto add = [&](const Rows& rows) {
        for (const Row& row : rows) list.push_back(Shown(row[0].Text(), row[1].Text()));
    };
    // Whoever won't be found sees nobody either, and gets an empty list.
    if (me.isFound) {
        // Who has played here for days comes first, so that nobody hides all others behind a crowd that he made up.
        add(call.sql(
            "select fence.id, fence.name from fence join players on players.id = fence.player where fence.id <> $1 "
            "and here = 1 and fence.found = 1 and player <> 0 and days >= $2 order by fence.seen desc, fence.id "
            "limit $3",
            me.id, DaysToBeKnown, Seen));
        // Newer players fill the places that are left: after 30 known ones, 70 of the 100.
        add(call.sql(
            "select fence.id, fence.name from fence join players on players.id = fence.player where fence.id <> $1 "
            "and here = 1 and fence.found = 1 and player <> 0 and days < $2 order by fence.seen desc, fence.id "
            "limit $3",
            me.id, DaysToBeKnown, Seen - int64_t(list.size())));
    }
    return Json{{"data", list}};
}

// Everybody at this fence plays already.
Reply Invitable(Call& call) {
    // Called for its refusal alone; the neighbour himself isn't needed.
    WhoAsks(call);
    return Json{{"data", Json::array()}};
}

Reply Permissions(Call& call) {
    const char* const found = WhoAsks(call).isFound ? "granted" : "declined";
    return Json{{"data",
                 {{{"permission", "public_profile"}, {"status", "granted"}},
                  {{"permission", "user_friends"}, {"status", found}}}}};
}

// ---- What one asks others for

Reply AskOthers(Call& call) {
    const Neighbour me = WhoAsks(call);
    // Starts at 1, because ReadRequest is given 0 for a text that is no number, and must find
    // nothing then.
    const int64_t id = call.Random(1, INT64_MAX >> 1);
    // Old requests go whenever somebody asks anew. Thirty days are 2,592,000,000 milliseconds, too
    // many for a 32-bit int, hence the cast.
    call.sql("delete from fence_requests where time < $1", call.now - int64_t(30) * 86'400'000);
    call.sql("insert into fence_requests (id, sender, words, data, time) values ($1, $2, $3, $4, $5)", id, me.id,
             call.Text("message", 200), call.Text("data", 20), call.now);
    // The number goes out as a string, since JSON readers that use doubles are exact only up to 53
    // bits. Whom it is for is sent back, but not stored.
    return Json{{"request", std::to_string(id)}, {"to", call.Texts("to", 20)}};
}

Reply ReadRequest(Call& call, int64_t id) {
    WhoAsks(call);
    // At most one row fits. The join also drops a request whose sender has no row, which then ends
    // in the 404 below.
    for (const Row& row : call.sql("select sender, words, fence_requests.data, fence.name from fence_requests "
                                   "join fence on fence.id = sender where fence_requests.id = $1",
                                   id))
        return Json{{"id", std::to_string(id)},
                    {"message", row[1]},
                    {"data", row[2]},
                    {"from", {{"id", row[0]}, {"name", row[3]}}}};
    return Raw{.status = 404};
}

// ---- Pictures: everybody has a patch of quilt hanging on the fence, sewn after his id

using Rgb = std::array<uint8_t, 3>;

// Highest byte first, as PNG wants its numbers: 128 becomes 00 00 00 80.
void AddNumber(std::string& bytes, uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes += char(number >> shift);
}
void AddChunk(std::string& png, std::string content) { // its kind, then its bytes
    // The length leaves out the four letters of the kind, while the checksum below covers them;
    // IEND alone has length 0.
    AddNumber(png, uint32_t(content.size() - 4));
    // CRC-32 bit by bit, without a table: it starts with all ones and is inverted at the end.
    uint32_t crc = ~0u;
    for (const char c : content) {
        crc ^= uint8_t(c);
        for (int bit = 0; bit < 8; ++bit) crc = crc >> 1 ^ (crc & 1 ? 0xedb88320u : 0);
    }
    png += content;
    AddNumber(png, ~crc);
}

// Rows of indexes into three colours, or 3 for none, each after a 0; uncompressed, since they are few.
std::string Png(int side, const std::string& rows, const std::array<Rgb, 3>& colors) {
    std::string header = "IHDR", palette = "PLTE", data = "IDAT\x78\x01", png = "\x89PNG\r\n\x1a\n";
    AddNumber(header, uint32_t(side));
    AddNumber(header, uint32_t(side));
    // Eight bits for each pixel, colour type 3 for a palette, then the standard compression and
    // filter, and no interlacing.
    header += {8, 3, 0, 0, 0};
    for (const Rgb& color : colors) palette.append(color.begin(), color.end());
    palette.append(3, '\0');
    std::string alpha = "tRNS\xff\xff\xff";
    // Added by itself, because a string made from a literal ends at its first zero byte. It makes
    // the fourth colour transparent.
    alpha += '\0';
    // One stored block holds at most 65,535 bytes. A side of 128 needs 128 * 129 = 16,512; beyond
    // a side of 255 the rows would have to be split.
    const auto size = uint16_t(rows.size());
    // The 1 marks the last block, stored as it is. Its length and the complement go lowest byte
    // first, unlike PNG's own numbers: 16,512 gives 80 40 7f bf.
    data += {1, char(size), char(size >> 8), char(~size), char(~size >> 8)};
    data += rows;
    // Adler-32 of the rows alone, without the block's header, closes the zlib stream.
    uint32_t a = 1, b = 0;
    for (const char c : rows) {
        a = (a + uint8_t(c)) % 65521;
        b = (b + a) % 65521;
    }
    AddNumber(data, b << 16 | a);
    AddChunk(png, header);
    AddChunk(png, palette);
    AddChunk(png, alpha);
    AddChunk(png, data);
    AddChunk(png, "IEND");
    return png;
}

std::string Patch(const std::string& id) {
    constexpr std::array<Rgb, 3> cloths[] = {{{{0xfd, 0xe9, 0xc9}, {0xe0, 0x7a, 0x5f}, {0x3d, 0x6b, 0x6b}}},
                                             {{{0xfb, 0xf1, 0xd6}, {0x6f, 0x9e, 0xd1}, {0xe8, 0xa8, 0x3c}}},
                                             {{{0xff, 0xee, 0xe0}, {0x7d, 0xa8, 0x5a}, {0xb5, 0x5a, 0x7c}}},
                                             {{{0xf6, 0xea, 0xdf}, {0x9a, 0x78, 0xb8}, {0xe3, 0x9a, 0x4f}}},
                                             {{{0xfd, 0xf0, 0xcf}, {0xcf, 0x5d, 0x4e}, {0x5f, 0x8f, 0x8a}}}};
    constexpr int Side = 128, Middle = 64,
                  Piece = 16; // eight pieces, the same from all four sides; round, as faces are
    const uint64_t seed = std::strtoull(id.c_str(), nullptr, 16);
    std::string rows;
    for (int y = 0; y < Side; ++y) {
        rows += '\0';
        for (int x = 0; x < Side; ++x) {
            // Folds the picture into its upper left quarter: x = 0 and x = 127 both give column 0.
            const int column = std::min(x, Side - 1 - x), row = std::min(y, Side - 1 - y);
            const int away = (Middle - column) * (Middle - column) + (Middle - row) * (Middle - row);
            // Squares are compared, so no root is needed. Beyond 64 pixels from the middle nothing
            // is drawn, and from 61 to 64 there is a rim: near the middle row, column 0 is empty,
            // 1 to 3 are rim, and the quilt starts at 4.
            if (away > 61 * 61) {
                rows += away > 64 * 64 ? '\3' : '\2';
                continue;
            }
            const int low = std::min(column, row) / Piece, high = std::max(column, row) / Piece;
            // Each piece takes three bits of the seed: low 1 and high 2 make 6, so bits 18 to 20.
            // Sorting into low and high gives pieces across the diagonal the same bits.
            const auto piece = unsigned(seed >> (low * 4 + high) * 3 % 61) & 7;
            const bool isBelow = column % Piece > row % Piece; // half a square
            // 0 to 3 give a plain piece in the first or second colour, 4 one in the third. 5 to 7
            // cut it into triangles, and comparing with column > row turns these over across the
            // diagonal.
            rows += char(piece < 2 ? 0 : piece < 4 ? 1 : piece < 5 ? 2 : isBelow == (column > row) ? 1 + piece % 2 : 0);
        }
    }
    return Png(Side, rows, cloths[seed % std::size(cloths)]);
}

// "ID/picture", or a request's number.
Reply Look(Call& call) {
    const size_t slash = call.rest.find('/');
    const std::string what = call.rest.substr(0, slash);
    // Without a slash it is a request's number, or nothing at all, which gets an empty object.
    if (slash == call.rest.npos)
        return what.empty() ? Reply(Json::object()) : ReadRequest(call, std::strtoll(what.c_str(), nullptr, 10));
    // The database is asked only if the path fits. Goodbyes don't matter here, so pictures in
    // older lists still load.
    const bool isKnown =
        call.rest.substr(slash) == "/picture" && !call.sql("select id from fence where id = $1", what).empty();
    return isKnown ? Raw{.bytes = Patch(what), .type = "image/png"} : Raw{.status = 404};
}

} // namespace

// Finds a neighbour as WhoAsks does, but for callers who have the token itself, and returns
// nothing instead of throwing.
std::optional<Options::Person> SomebodyAtTheFence(Sql& sql, std::string_view token) {
    const std::string id = IdOf(token);
    for (const Row& row : sql("select name from fence where id = $1 and here = 1", id))
        return Options::Person{id, row[0].Text()};
    return {};
}

void AddFence(Calls& calls) {
    const Calls::How anybody{.anybody = true}; // the caller brings the fence's own token
    calls.Changes("fence/hello", SayHello, anybody);
    calls.Changes("fence/bye", SayGoodbye, anybody);
    calls.Reads("fence/me", Me, anybody);
    // Stands among the changes although it returns a list, because Friends calls Tell, which
    // writes.
    calls.Changes("fence/me/friends", Friends, anybody);
    calls.Reads("fence/me/invitable_friends", Invitable, anybody);
    calls.Reads("fence/me/permissions", Permissions, anybody);
    calls.Changes("fence/me/apprequests", AskOthers, anybody);
    calls.Reads("fence/", Look, anybody);
}

} // namespace server
