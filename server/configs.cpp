#include "server/calls/calls.h"
#include "server/content.h"

// What the makers set from afar (content/configs.json: scope, field, value), and codes for presents
// (content/promo.json).
namespace server {
namespace {

enum PromoCode : int { InvalidCode = 1000, ExpiredOrUsedUp = 1003, OtherCodeUsed = 1004 };
enum Flags : int { Keep = 1 };
// Of a code that isn't for everybody, so many go to one place, and fewer to newcomers there: a guest is quickly made
// up.
constexpr int64_t ForOnePlace = 10, ForNewcomers = 3;

// A client never drops a value that isn't sent any more. To withdraw one, let it stand there as null.
Reply Fetch(Call& call) {
    static const Json scopes = Json::parse(Content("configs.json"));
    static const int64_t stamp = std::stoll(HashOf(scopes.dump()).substr(0, 12), nullptr, 16);
    Json configs = Json::array();
    const bool isKnown = call.Int("c", 0, INT64_MAX) == stamp;
    if (!isKnown)
        for (const auto& [scope, fields] : scopes.items())
            for (const auto& [field, value] : fields.items())
                configs.push_back(Json{{"scope", scope}, {"field", field}, {"value", value}});
    return Json{{"f", isKnown ? Keep : 0}, {"ab", nullptr}, {"c", stamp}, {"configs", configs}};
}

Reply Promo(Call& call) {
    static const Json codes = Json::parse(Content("promo.json"));
    std::string code = call.Text("code", 40);
    for (char& c : code)
        if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
    const auto found = codes.find(code);
    if (found == codes.end()) throw Refused(InvalidCode);
    const Json& campaign = found->at("cid");
    Json reply{{"reward", found->at("reward")}, {"cid", campaign}};
    // Who asks again has perhaps not heard the answer, and sees by the time that it was he.
    for (const Row& row : call.sql("select code, time from promo where account = $1 and campaign = $2", call.account,
                                   campaign.get<int64_t>())) {
        if (row[0].Text() != code) throw Refused(OtherCodeUsed);
        reply["used"] = row[1].Int() / 1000;
        return reply;
    }
    const std::string place = call.Place();
    if (call.now / 1000 > found->value("until", INT64_MAX)) throw Refused(ExpiredOrUsedUp);
    if (const int64_t quota = found->value("quota", int64_t(0))) {
        if (call.Flag("use")) call.Lock("promo", campaign.get<int64_t>());
        if (call.sql("select count(*) from promo where code = $1", code).Int() >= quota) throw Refused(ExpiredOrUsedUp);
        if (call.options.limited &&
            call.sql("select count(*) from promo where code = $1 and place = $2", code, place).Int() >=
                (call.IsKnown() ? ForOnePlace : ForNewcomers))
            throw Refused(ExpiredOrUsedUp);
    }
    if (call.Flag("use"))
        call.sql("insert into promo (account, campaign, code, time, place) values ($1, $2, $3, $4, $5)", call.account,
                 campaign.get<int64_t>(), code, call.now, place);
    return reply;
}

} // namespace

void AddConfigs(Calls& calls) {
    calls.Reads("config/v2", Fetch);
    calls.Changes("promo/code", Promo);
}

} // namespace server
