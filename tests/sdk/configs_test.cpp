/*
 * Checks remote configs, the ad rules delivered in them, promo codes and the JSON schema generator
 * against a server whose answers are set with Reply. In ConfigsTest data runs from Reply through
 * FetchConfigs to FetchCompleted, whose handler appends to completed, and the tests then read
 * values through the static functions of RemoteConfigs. Begin has to come before the first fetch,
 * because it starts the SDK and then sets up RemoteConfigs. A restart of the game is played with
 * CoreSDK::Forget followed by a second Begin.
 */
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "sdk/configs/advertising_config.h"
#include "sdk/configs/json_schema_generator.h"
#include "sdk/configs/quillon_ad_unit.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/promo/promo.h"
#include "sdk_test.h"
#include "services/ads/iron_source.h"
#include "services/ads/notice_board.h"

namespace {

// The login reply is set in the constructor so that it is there before a test calls Begin. The
// handler added beside it is how Fetch learns that an answer has been dealt with.
struct ConfigsTest : SdkTest {
    ConfigsTest() {
        // The account is two days old, which lets AdsAreSeldom try both sides of "xday": 2 is met,
        // 3 is not.
        Reply("account/v1/init",
              R"({"id": 5, "uid": 6, "tk": "t1", "cdate": )" + std::to_string(Now() - 2 * 86400) + "}");
        RemoteConfigs::Service()->FetchCompleted.Add(
            [this](ConfigResponse response) { completed.push_back(response); });
    }
    static int Now() { return int(Clock::CalendarNow()); }
    // ASSERT_TRUE returns from the function it stands in, so a failed start skips
    // RemoteConfigs::Init but does not by itself end the calling test.
    void Begin() {
        ASSERT_TRUE(Start());
        RemoteConfigs::Init();
    }
    // Waits frame by frame until completed has grown. Its size is taken before FetchConfigs, so
    // that an answer delivered at once would count too. If nothing arrives, the expectation fails
    // and the result is the previous response, or a default one when there is none.
    ConfigResponse Fetch(const std::string& reply, ConfigFilters filters = {}) {
        Reply("config/v2", reply);
        const size_t before = completed.size();
        RemoteConfigs::FetchConfigs(std::move(filters));
        EXPECT_TRUE(FramesUntil([&] { return completed.size() > before; }));
        return completed.empty() ? ConfigResponse() : completed.back();
    }
    // The rule is pasted into the JSON as it is, so it can be one object, a list of rules or
    // something broken. The filters go to the evaluation, not into the fetch.
    AdvertisingAvailabilityResult Ask(const std::string& rule, ConfigFilters filters = {}) {
        EXPECT_TRUE(
            Fetch(R"({"c": 2, "configs": [{"scope": "admonetization", "field": "Place", "value": )" + rule + "}]}")
                .success);
        return RemoteConfigs::IsAdvertisingAvailable("Place", std::move(filters));
    }
    std::vector<ConfigResponse> completed;
};

// A plain key in "v" overrides a field of the scope "config"; a colon names another scope. So "a"
// gives 9 for the field a, and "other:b" gives "x" for the field b of the scope other.
constexpr const char* Assigned =
    R"({"id": 3, "key": "k", "gid": 4, "g": "B", "u": 0, "v": {"a": 9, "other:b": "x", "$": {"x": 1}}})";

// Both arguments are raw JSON: settings is the inside of an object, and more has to begin with a
// comma. The ratios 3, 1 and 0 matter to AdsAreSeldom: "none" with its 0 is left out of the
// mediator priority there.
std::string Rule(const std::string& settings, const std::string& more = "") {
    return R"({"settings": {)" + settings + R"(}, "mediation": [{"mediator": "ironsrc", "ratio": 3},
              {"mediator": "tavrix", "ratio": 1}, {"mediator": "none", "ratio": 0}])" +
           more + "}";
}

} // namespace

TEST_F(ConfigsTest, KeepsWhatWasSentAndAsksForTheRest) {
    // Stored before Begin, so that RemoteConfigs finds it when it is set up. Its group then goes
    // out with the first request as "ab":4.
    engine::Preferences::SetText("remote_configs_ab", Assigned);
    Begin();
    EXPECT_EQ(RemoteConfigs::GetAbConfig()->GetGroupId(), 4); // of an older version
    ConfigFilters filters;
    filters.PutBool("depositor", true);
    filters.PutInt("$mine", 1); // not allowed
    Fetch(
        R"({"c": 12, "configs": [{"scope": "config", "field": "a", "value": 1}, {"scope": "config", "field": "b", "value": "5"}]})",
        filters);
    const std::string request = Asked("config/v2")[0];
    // Of the caller's filters only "depositor" is sent; "$mine" is dropped, while the "$mt" in the
    // body doesn't come from this test. With no answer so far "c" is 0.
    EXPECT_EQ(BodyOf(request), R"({"depositor":true,"$mt":"organic","c":0,"v":"1.0","p":0,"f":1,"ab":4})");
    EXPECT_NE(request.find("Authorization: Token t1\r\n"), request.npos);
    EXPECT_FALSE(RemoteConfigs::IsFetchRequired());
    // An answer holds changes, not the whole set: a is replaced, null withdraws b, and the same
    // field in the scope x is a separate value.
    Fetch(
        R"({"c": 13, "configs": [{"scope": "config", "field": "a", "value": 2}, {"scope": "x", "field": "a", "value": 3},
              {"scope": "config", "field": "b", "value": null}]})");
    // The "c" of the last answer, 12, is sent back. The closing brace in the searched text also
    // shows that no "ab" follows: the first answer had none, which ended the stored test.
    EXPECT_NE(BodyOf(Asked("config/v2")[1]).find(R"("c":12,"v":"1.0","p":0,"f":0})"), std::string::npos);

    EXPECT_EQ(RemoteConfigs::ParseConfig("a", 0), 2);
    // A value of the wrong type counts like a missing one: a is the number 2, so asking for a text
    // gives the default.
    EXPECT_EQ(RemoteConfigs::ParseConfig<std::string>("a", "not a text"), "not a text");
    EXPECT_EQ(RemoteConfigs::ParseConfig("x", "a", 0), 3);
    EXPECT_EQ(RemoteConfigs::ParseConfig<std::string>("b", "withdrawn"), "withdrawn");

    // The next start has them; when the file is damaged, those of the last good one.
    CoreSDK::Forget();
    Frame(2);
    engine::Files::Write(folder + "/quillon/config-v2.data", "damaged");
    Begin();
    // The result is 1, from the first answer, and not 2 from the second: the good copy is one
    // answer older than the damaged file. That is why a new fetch is required right away.
    EXPECT_EQ(RemoteConfigs::ParseConfig("a", 0), 1);
    EXPECT_TRUE(RemoteConfigs::IsFetchRequired());
}

TEST_F(ConfigsTest, AFailedFetchChangesNothing) {
    Begin();
    Fetch(R"({"c": 12, "configs": [{"scope": "config", "field": "a", "value": 1}]})");
    // A reply may begin with a status line, with the body after the line break. The first of these
    // fails by its status, the second because its body isn't JSON.
    for (const char* reply : {"503 No", "200 OK\n<html>"}) EXPECT_FALSE(Fetch(reply).success);
    EXPECT_EQ(RemoteConfigs::ParseConfig("a", 0), 1);
    EXPECT_TRUE(Fetch("{}").success); // without a list there is nothing new
    EXPECT_EQ(RemoteConfigs::ParseConfig("a", 0), 1);
}

// Follows a test group through its life: it arrives with an answer, takes effect with ApplyAb, is
// recognised when it arrives again, and ends with the first answer that doesn't contain it.
TEST_F(ConfigsTest, ATestLiesOverTheValues) {
    Begin();
    const std::string values = R"("configs": [{"scope": "config", "field": "a", "value": 1}], "c": 1)";
    const std::string reply = "{\"ab\": " + std::string(Assigned) + ", " + values + "}";
    ASSERT_TRUE(Fetch(reply).newAbConfig);
    EXPECT_EQ(RemoteConfigs::ParseConfig("a", 0), 1); // until it is applied
    RemoteConfigs::ApplyAb();
    EXPECT_EQ(RemoteConfigs::ParseConfig("a", 0), 9);
    EXPECT_EQ(RemoteConfigs::ParseConfig<std::string>("other", "b", ""), "x");
    EXPECT_FALSE(Fetch(reply).newAbConfig); // the same
    EXPECT_TRUE(RemoteConfigs::GetAbConfig());
    Fetch("{" + values + "}");
    EXPECT_FALSE(RemoteConfigs::GetAbConfig()); // it is over
    EXPECT_EQ(RemoteConfigs::ParseConfig("a", 0), 1);

    // Another player takes part in none of it, and an answer for the last one comes too late.
    Fetch(reply);
    RemoteConfigs::ApplyAb();
    // Deliberately not awaited: the request has to be under way when the account changes below.
    RemoteConfigs::FetchConfigs({});
    UserResponseData other;
    other.id = other.internalUserId = 77;
    QuillonId::Service()->UpdateRegisteredAccount(other);
    EXPECT_FALSE(RemoteConfigs::GetAbConfig());
    // Counted after the change of account, so the completion awaited here is the one of the late
    // answer. It has to be reported as a failure, or the new player would get the values of the
    // last one.
    const size_t before = completed.size();
    ASSERT_TRUE(FramesUntil([&] { return completed.size() > before; }));
    EXPECT_FALSE(completed.back().success);
    EXPECT_TRUE(RemoteConfigs::IsFetchRequired());
}

// Several operators on one field must hold together: 15 passes "$gte" 10 but not "$lt" 15, so that
// pair fails. Numbers compare by value, so 15.0 equals 15, but the text "15" doesn't. An unknown
// operator, an ordering of texts and a filter the player lacks all fail, the last even with "$ne".
// A bare list such as ["x"] doesn't restrict anything.
TEST_F(SdkTest, ConditionsAreForSomePlayers) {
    const struct {
        const char* filters;
        bool holds;
    } cases[] = {
        {"{}", true},
        {R"({"n": 15})", true},
        {R"({"n": 15.0})", true},
        {R"({"n": "15"})", false},
        {R"({"n": {"$gte": 10, "$lt": 20}})", true},
        {R"({"n": {"$gte": 10, "$lt": 15}})", false},
        {R"({"n": {"$lte": 15, "$gt": 14.5, "$ne": 3}})", true},
        {R"({"t": {"$in": ["broad", "expensive"]}})", true},
        {R"({"t": {"$nin": ["broad"]}})", false},
        {R"({"t": {"$gt": "a"}})", false},
        {R"({"t": {"$begins": "br", "$ends": "ad", "$contains": "roa"}})", true},
        {R"({"t": {"$begins": "BR"}})", false},
        {R"({"t": {"$like": "broad"}})", false},
        {R"({"t": ["x"]})", true},
        {R"({"missing": {"$ne": 1}})", false},
        {R"({"yes": true, "n": {"$eq": 15}})", true},
    };
    ConfigFilters filters;
    filters.PutInt("n", 15);
    filters.PutString("t", "broad");
    filters.PutBool("yes", true);
    for (const auto& [json, holds] : cases) {
        OrderedMap<std::string, engine::JsonValue> conditions;
        engine::FromJson(json, conditions);
        EXPECT_EQ(FieldConditionUtils::CheckConditions(FieldConditionUtils::ToConditions(conditions), filters), holds)
            << json;
    }
    // 4294967311 is 2^32 + 15. Cut to 32 bits it would become 15 and match n, so it has to be
    // refused instead. The other two give an operator an operand of the wrong kind.
    for (const char* json : {R"({"n": 4294967311})", R"({"n": {"$in": 15}})", R"({"n": {"$eq": {}}})"}) {
        OrderedMap<std::string, engine::JsonValue> conditions;
        engine::FromJson(json, conditions);
        EXPECT_THROW(FieldConditionUtils::ToConditions(conditions), engine::FormatError) << json;
    }
}

// Walks one place through its limits: four views a day, five a session and a cooldown of 5, which
// comes out as 300 seconds. Every Ask fetches the rule anew, yet the views counted so far stay.
TEST_F(ConfigsTest, AdsAreSeldom) {
    using enum AdvertisingAvailabilityStatus;
    Begin();
    const auto see = [](const char* network) { RemoteConfigs::AddImpression("Place", network); };
    EXPECT_EQ(Ask(Rule("")).status, NotAvailable); // without limits there are none
    const std::string rule = Rule(R"("imp_per_day": 4, "imp_per_session": 5, "cooldown": 5, "xday": 2)",
                                  R"(, "reward": {"coins": 3}, "adunit": "u", "custom_field": [1])");
    const auto first = Ask(rule);
    EXPECT_EQ(first.status, Available);
    EXPECT_EQ(first.mediatorPriority, (std::vector<std::string>{"ironsrc", "tavrix"}));
    EXPECT_EQ(first.rewards.at("coins"), 3);
    EXPECT_EQ(first.customField.json, "[1]");
    // This rule has limits that would allow an ad, so the refusal comes from "xday" alone.
    EXPECT_EQ(Ask(Rule(R"("imp_per_day": 4, "imp_per_session": 5, "xday": 3)")).status, NotAvailable);

    see("ironsrc");
    see("ironsrc");
    see("ironsrc");
    Clock::Advance(100);
    const auto soon = Ask(rule);
    EXPECT_EQ(soon.status, Cooldown);
    EXPECT_NEAR(soon.secondsLeft, 200, 20); // asking takes frames
    // The ratio is 3 to 1 and ironsrc has had its three views, so the next one is due to tavrix.
    EXPECT_EQ(soon.mediatorPriority.front(), "tavrix");
    Clock::Advance(200);
    EXPECT_EQ(Ask(rule).status, Available);
    // The fourth view. After 1000 seconds the cooldown is over, so what refuses is the daily
    // limit.
    see("tavrix");
    Clock::Advance(1000);
    EXPECT_EQ(Ask(rule).status, NotAvailable); // enough for a day
    Clock::Advance(86400);
    EXPECT_EQ(Ask(rule).status, Available);
    // The fifth view of the session, but the first within a day, so now it is the session limit
    // that refuses.
    see("tavrix");
    Clock::Advance(1000);
    EXPECT_EQ(Ask(rule).status, NotAvailable); // enough for a session

    // A new session on a clock that was set back: the views count as now, not as some day in the future.
    CoreSDK::Forget();
    Clock::SetCalendar(Clock::CalendarNow() - 3 * 86400);
    RemoteConfigs::Service()->FetchCompleted.Add([this](ConfigResponse response) { completed.push_back(response); });
    // With the creation date from the constructor the account would be too young for "xday" 2 on
    // the clock set back three days. A date of 1 keeps it old enough.
    Reply("account/v1/init", R"({"id": 5, "uid": 6, "tk": "t1", "cdate": 1})");
    Begin();
    // Nearly the whole cooldown is left, although the views bear later dates than the clock shows.
    EXPECT_NEAR(Ask(rule).secondsLeft, 300, 20);
    Clock::Advance(301);
    EXPECT_EQ(Ask(rule).status, Available);
}

TEST_F(ConfigsTest, APlaceOffersWhatItsRulePays) {
    Begin();
    IronSource::Agent::Init("key", {});
    // hasCard is shared by the whole program, so the old function is kept and put back at the end.
    const auto before = std::exchange(NoticeBoard::hasCard, [] { return true; });
    const auto place = MakeShared<QuillonAdUnit>();
    place->placement = "Place";
    EXPECT_FALSE(place->IsAvailable()); // nobody has made a rule for it
    EXPECT_FALSE(place->GetBroadcaster());
    Ask(Rule(R"("imp_per_day": 4, "imp_per_session": 5, "cooldown": 5)", R"(, "reward": {"coins": 3})"));
    EXPECT_TRUE(place->IsAvailable());
    EXPECT_FALSE(place->IsWaiting());
    ASSERT_EQ(place->GetReward()->products.size(), 1u);
    EXPECT_EQ(place->GetReward()->products[0].Count(), 3);
    // Counts a view for the placement, which starts the cooldown of 300 seconds in the rule above.
    place->ProcessView();
    EXPECT_TRUE(place->IsWaiting());
    EXPECT_GT(place->GetTimeLeft(), 200);
    // The cooldown is still running, but without a card there is nothing to wait for.
    NoticeBoard::hasCard = [] { return false; };
    EXPECT_FALSE(place->IsWaiting());
    NoticeBoard::hasCard = before;
}

// A rule whose filters don't fit is passed over; the first that fits decides, even when it
// refuses. A depositor therefore stops at shut, which has no limits and so offers nothing, while
// others go on to open.
TEST_F(ConfigsTest, TheFirstRuleForAPlayerDecides) {
    using enum AdvertisingAvailabilityStatus;
    Begin();
    const std::string open = Rule(R"("imp_per_day": 4, "imp_per_session": 5)", R"(, "adunit": "all")"),
                      shut = Rule("", R"(, "filters": {"depositor": true})");
    ConfigFilters depositor;
    depositor.PutBool("depositor", true);
    EXPECT_EQ(Ask("[" + shut + "," + open + "]", depositor).status, NotAvailable);
    EXPECT_EQ(Ask("[" + shut + "," + open + "]").adUnit, "all");
    // The last of these has limits that would allow ads, so it is its unreadable filter that shuts
    // the place. The fetch itself still succeeds, as Ask expects.
    for (const std::string& broken :
         {std::string("5"), std::string("null"),
          Rule(R"("imp_per_day": 4, "imp_per_session": 5)", R"(, "filters": {"n": {"$in": 5000000000}})")})
        EXPECT_EQ(Ask(broken).status, NotAvailable) << broken;
}

TEST_F(SdkTest, PromoCodesAnswerOnce) {
    Reply("account/v1/init", R"({"id": 5, "uid": 6, "tk": "t1"})");
    // Sets the reply, sends the code and runs frames until the callback has filled result. The
    // expectation inside the callback catches a second call.
    const auto use = [&](const std::string& reply) {
        Reply("promo/code", reply);
        std::optional<PromoResult> result;
        Promo::UsePromoCode("FROG", PromoCallback([&](const PromoResult& r) {
                                EXPECT_FALSE(result);
                                result = r;
                            }));
        EXPECT_TRUE(FramesUntil([&] { return result.has_value(); }));
        return *result;
    };
    using enum PromoResultType;
    EXPECT_EQ(use("{}").type, NetworkError); // there is no account yet
    ASSERT_TRUE(Start());
    const PromoResult good = use(R"({"reward": {"Coins": 50}, "used": 7, "cid": 3})");
    EXPECT_TRUE(good.IsSuccessful() && good.WasUsed());
    EXPECT_EQ(good.rewards.at("Coins").json, "50");
    EXPECT_EQ(BodyOf(Asked("promo/code")[0]), R"({"code":"FROG","use":true})");
    // Both answers are refusals with status 400; the code in the body tells them apart. A 500
    // without a body counts as a network error.
    EXPECT_EQ(use("400 No\n{\"code\": 1000}").type, InvalidCode);
    EXPECT_EQ(use("400 No\n{\"code\": 1001}").type, InternalServerError);
    EXPECT_EQ(use("500 No").type, NetworkError);
}

namespace {

// The values have a gap, so the schema has to list 1 and 4 themselves and not positions.
enum class Colour { Red = 1, Blue = 4 };
void Describe(EnumNames<Colour>& names) { names.Add("Red", Colour::Red).Add("Blue", Colour::Blue); }

// Has one field of each kind the schema must tell apart. It also refers to itself through beside,
// where the expected schema stops at a plain object instead of descending forever.
struct Flower {
    std::string name;
    std::optional<int> petals;
    uint8_t height = 0;
    Colour colour = Colour::Red;
    std::vector<Shared<Flower>> beside;
    OrderedMap<std::string, bool> likes;
    static void Describe(ClassInfo<Flower>& c) {
        FIELDS(c, name);
        c.Field("petals", &Flower::petals).Key("p");
        FIELDS(c, height, colour, beside, likes);
    }
};

} // namespace

// The limits of a number follow from its C++ type, such as 0 to 255 for uint8_t. The text and the
// optional may be null, and a field with its own key is listed under that key, with its name as
// the title.
TEST(JsonSchemaGenerator, DescribesAClass) {
    EXPECT_EQ(
        JsonSchemaGenerator::GetSchema<Flower>(),
        R"({"type":"object","properties":{"name":{"type":["string","null"]},)"
        R"("p":{"type":["integer","null"],"minimum":-2147483648,"maximum":2147483647,"title":"petals"},)"
        R"("height":{"type":"integer","minimum":0,"maximum":255},)"
        R"("colour":{"type":"integer","minimum":-2147483648,"maximum":2147483647,"description":"Red;Blue","enum":[1,4]},)"
        R"("beside":{"type":"array","items":{"type":"object"}},)"
        R"("likes":{"type":"object","additionalProperties":{"type":"boolean"}}},"additionalProperties":false})");
}
