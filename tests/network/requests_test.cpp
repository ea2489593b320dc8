/*
 * Lets the game's network code talk to a server inside the test and compares what arrives, letter
 * for letter, with what is expected. The constructor points the settings at that server and gives
 * the account fixed values, which come back in the headers, bodies and signatures. Answer keeps
 * the latest request in seen; Next waits for it, drops the headers that don't matter and empties
 * seen again. There is room for one request, so a test must ask and read in turn. The last test
 * sends nothing and only checks how invitation links are read.
 */
#include "core/cipher/string_cipher.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/crypto/crypto.h"
#include "engine/draw/screen.h"
#include "engine/text/base64.h"
#include "network/ads/quillon_server_api.h"
#include "network/api/game_server_api.h"
#include "network/backend/server.h"
#include "network/features/feature_interfaces.h"
#include "network/features/gifts_game_server_interface.h"
#include "network/features/invite_game_server_interface.h"
#include "network/server/game_server_account.h"
#include "persistence/local_storage.h"
#include "persistence/storage_controller.h"
#include "services/dynamic_links/dynamic_links_service.h"
#include "support/game_test.h"
#include "support/local_server.h"
#include "ui/windows/ui_main_controller.h"

#include <mutex>

namespace {

// Player 7 is logged in; the server writes down what it is asked.
struct RequestsTest : GameTest {
    // Members are initialised before this body runs, so web is already listening and can give its
    // address. The settings are written before the instances below are created, so whatever these
    // read at that point is the test's.
    RequestsTest() {
        const auto general = ResourceManager::GetGeneralSettings();
        general->androidVersionCode = "120";
        general->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
        // Signs the request bodies. The signatures written out in the tests hold for this key
        // alone.
        ResourceManager::GetResource<CipherSettings>("CipherSettings")->requestKey = "key";
        ResourceManager::GetResource<CipherSettings>("CipherSettings")->linkSalt = "salt";
        LocalStorage::SaveFakeDeviceId("phone");
        GameServerAPI::CreateInstance(true);
        QuillonServerAPI::CreateInstance(true);
        AssetBundlesLoader::CreateInstance(true);
        UIMainController::CreateInstance(true);
        Server::CreateInstance(true);
        Save()->ReadAll();
        // Filled in after ReadAll, so nothing that was loaded can replace these values. The
        // session "s" returns in the Authorization header, the id in several bodies, and the date
        // of 1000 in the upload of a save.
        const Shared<GameServerAccount> account = server.CurrentAccount();
        account->Id = "7";
        account->Token = "t";
        account->SetLinked("s");
        account->SaveDate = 1000;
    }

    // Called by the local server for each request. The answer is the same whatever was asked, and
    // a request that Next hasn't taken yet is overwritten.
    std::string Answer(const std::string& request) {
        std::lock_guard guard(lock);
        seen = request;
        return LocalServer::Reply(R"({"status":"ok"})");
    }
    // Without what every web client adds.
    std::string Next() {
        // The lock is taken anew for each look and let go between frames, or Answer could never
        // write what is being waited for.
        FramesUntil([&] {
            std::lock_guard guard(lock);
            return !seen.empty();
        });
        std::lock_guard guard(lock);
        // An empty line ends the headers, and what follows it is the body.
        const size_t end = seen.find("\r\n\r\n");
        std::string text;
        // Takes one header line at a time. The last one ends where the empty line begins, at end,
        // so stepping over its line break puts at past end and the loop stops.
        for (size_t at = 0; at < end;) {
            const size_t next = seen.find("\r\n", at);
            const std::string line = seen.substr(at, next - at);
            const auto begins = [&](const char* name) { return line.starts_with(name); };
            // "Accept" has no colon, so that headers which merely begin with it are dropped as
            // well. Content-Type is kept and has to be expected where it is sent.
            if (!begins("Host:") && !begins("Accept") && !begins("Content-Length:") && !begins("X-Request-Id:"))
                text += line + "\n";
            at = next + 2;
        }
        // Skips the four characters of the empty line, so the body follows straight on the last
        // header. That is why the expected texts are simply headers and body joined.
        text += seen.substr(end + 4);
        // Otherwise the next call would return this request again without waiting.
        seen.clear();
        return text;
    }

    // Declared before web, as is seen: both then exist before the server can call Answer, and
    // outlive it when the fixture is taken down.
    std::mutex lock;
    std::string seen;
    LocalServer web{[this](const std::string& request) { return Answer(request); }};
    GameServer& server = GameServer::Instance();
};

} // namespace

TEST_F(RequestsTest, AreWhatTheServerExpects) {
    engine::Screen::Resize(1280, 720);
    const SendMessageData letter{{{"1"}, 0, 0, false}, "Hi"};
    // Starts each login from an account that isn't linked. With an empty token the field is left
    // out of the body altogether, which also changes the signature.
    const auto logInAnew = [this](const char* token) {
        server.CurrentAccount()->Unlink();
        server.CurrentAccount()->Token = token;
        server.TryLogin({});
    };
    // The rows run in order on one account, so what one changes is there for the next. Each header
    // ends with its own line break. A signature covers the body and not the path: the two rows
    // that send {"ts":true} to different paths have the same one. So a new field, or another order
    // of fields, needs a new signature here. A timeout of 0 is not sent at all.
    const struct {
        std::function<void()> ask;
        std::string method, headers, body;
    } cases[] = {
        {[&] { logInAnew(""); }, "POST /v2/link.login_v2", "X-Signature: 4XSVPNhKb2+3ZGAgcdnm1GVGlos=\n",
         R"({"quillon":"ORBIS_EDITOR","device":"phone","uid":"7","platform":"android","build_version":120})"},
        {[&] { logInAnew("t"); }, "POST /v2/link.login_v2", "X-Signature: VkgOUP0fpTzLxzRPC9LpnDipLMs=\n",
         R"({"token":"t","quillon":"ORBIS_EDITOR","device":"phone","uid":"7","platform":"android","build_version":120})"},
        {[&] { server.CheckServer(); }, "POST /v2/state.check_v2", "Authorization: Session s\n", "{}"},
        {[&] { server.PN->GetPNRewards({}); }, "POST /v2/pnrewards", "X-Signature: e8HnTg7KLXFxL6UkgdZHKm3FypM=\n",
         R"({"platform":"android","gameversion":2,"version":0})"},
        {[&] { server.ScheduleFBNotification("lives", 60); }, "POST /v2/notifications.enqueue",
         "Authorization: Session s\nX-Signature: /MCyUATIPoH3soAjWZsG22+t59M=\n",
         R"({"template":"lives","timeout":60})"},
        {[&] { server.ScheduleFBNotification("lives", 0); }, "POST /v2/notifications.enqueue",
         "Authorization: Session s\nX-Signature: WYGz/mj5Iy8CsDmCijR/0KLzWBw=\n", R"({"template":"lives"})"},
        {[&] { server.GetInvitations({}); }, "POST /v2/invitations", "Authorization: Session s\n", "{}"},
        {[&] { server.SpecialEvents->GetSpecialEvents({}); }, "POST /v2/events.list.authorize",
         "Authorization: Session s\nX-Signature: FN/aUSV5YAdeuqp/1LGCxxG//qw=\n", R"({"ts":true})"},
        {[&] { server.SpecialEvents->GetAllSpecialEvents({}); }, "POST /v2/events.all.authorize",
         "Authorization: Session s\nX-Signature: FN/aUSV5YAdeuqp/1LGCxxG//qw=\n", R"({"ts":true})"},
        {[&] { server.Offers->GetOffers({}); }, "POST /v2/offers_v2.list",
         "Authorization: Session s\nX-Signature: saftk7yKcqxCM5oLE3/u8smv0XA=\n", R"({"userId":"7"})"},
        {[&] { server.Gifts->All({}); }, "POST /v2/gifts_v2.all", "Authorization: Session s\n", "{}"},
        {[&] { server.Gifts->List({true}, {}); }, "POST /v2/gifts_v2.list",
         "Authorization: Session s\nX-Signature: Qx0SElDzMr0MnJuecXHm0lc0JQQ=\n", R"({"requests":true})"},
        {[&] { server.Gifts->Send(SendRequestData{{"1", "2"}, 3, 4, true}, {}); }, "POST /v2/gifts_v2.send",
         "Authorization: Session s\nX-Signature: eEZ6oRgiih57YF+WnJlGMrF/z5E=\n",
         R"({"to":["1","2"],"typeId":3,"amount":4,"requests":true})"},
        {[&] { server.Gifts->Send(letter, {}); }, "POST /v2/gifts_v2.send",
         "Authorization: Session s\nX-Signature: YUOCO3+SQN67vzS/V64L/jlfCv8=\n",
         R"({"to":["1"],"typeId":0,"amount":0,"requests":false,"message":"Hi"})"},
        {[&] { server.Gifts->Accept({{"1"}, 3, "", true}, {}); }, "POST /v2/gifts_v2.accept",
         "Authorization: Session s\nX-Signature: jbVomfMYMpoYI20wNjI2GAw6nTg=\n",
         R"({"from":["1"],"typeId":3,"message":"","requests":true})"},
        {[&] {
             // The link names the friend in f and proves it in s, the MD5 of the id followed by
             // linkSalt, in hex. With the link cleared the second call must refuse, and the rows
             // that follow find no link left over.
             DynamicLinksService::LaunchLink() = "game?f=12&s=" + engine::ToHex(engine::Md5("12salt"));
             EXPECT_TRUE(server.Invite->PostConnectRequest({}));
             DynamicLinksService::LaunchLink().clear();
             EXPECT_FALSE(server.Invite->PostConnectRequest({}));
         },
         "POST /v2/ifriends.connect", "Authorization: Session s\nX-Signature: e19YaAeEC4dREAlpIwPHfZNbOUs=\n",
         R"({"friendsId":12})"},
        {[&] { server.Invite->RequestFriendsList({}); }, "POST /v2/ifriends.list", "Authorization: Session s\n", "{}"},
        {[&] { server.Invite->PostGetFriendiesRequest({3, 4}, {}); }, "POST /v2/ifriends.accept",
         "Authorization: Session s\nX-Signature: T8k+RApl3QGfb4bFiYcLfl2eq9s=\n", R"({"ids":[3,4]})"},
        {[&] { server.Invite->PostConnectByFacebookID({"a"}, {}); }, "POST /v2/ifriends.connect_by_fbids",
         "Authorization: Session s\nX-Signature: WfoMCVboT+QFQBiJhJsB1RCzx94=\n", R"({"friend_ids":["a"]})"},
        {[&] { server.Invite->RemoveFriendsRequest({"5"}); }, "POST /v2/ifriends.debug.remove_all_friends",
         "Authorization: Session s\nX-Signature: uaHKwnMz1uv7h/xLPbsSmNWnEko=\n", R"({"ids":["5"]})"},
        {[&] { Server::Instance()->CheckVersion({}); }, "GET /v2/versions", "", ""},
        {[&] { Server::Instance()->GetSpecialOffers({}); }, "POST /v2/offers.list",
         "Content-Type: application/json\nX-Signature: e8HnTg7KLXFxL6UkgdZHKm3FypM=\n",
         R"({"platform":"android","gameversion":2,"version":0})"},
        {[&] { Server::Instance()->GetAdvertising({}); }, "POST /v2/advertising",
         "Content-Type: application/json\nX-Signature: yZY7g3GD3GZxBkYbPekdCIX1ObM=\n", "{}"},
        {[&] { Server::Instance()->SaveMoney("coins", "1,99", "EUR", "2.1"); }, "POST /v2/log", "",
         R"({"action":"payment","data":{"productId":"coins","localizedPrice":"1,99","currencyCode":"EUR","inUsd":"2.1"}})"},
        {[&] {
             // The body carries the time, so the clock is set to the value that is expected there.
             Clock::SetCalendar(1'750'000'000);
             QuillonServerAPI::Instance()->GetUserValue({});
         },
         "POST /ads/api/v1/Advertise.init", "",
         R"({"app_id":"palmcrest","user_id":"7","idfa":"","idfv":"","udid":"","iuid":"","fbid":"","platform":1,"timestamp":1750000000,"macaddress":"","language":""})"},
        {[&] { Server::Instance()->GetBundleList({}); }, "GET /v2/bundles_v3//android/2", "", ""},
    };
    engine::ExpectedErrors errors; // the answer is no list of bundles
    for (const auto& one : cases) {
        one.ask();
        // Waits for the request of this row before the next one is asked, since a second request
        // would replace it.
        EXPECT_EQ(Next(), one.method + " HTTP/1.1\n" + one.headers + one.body);
    }
}

TEST_F(RequestsTest, ASaveIsSentAsItWasSaved) {
    // The body is the single byte c0, which is nil in MessagePack.
    server.LoadSave(server.CurrentAccount(), {});
    EXPECT_EQ(Next(),
              "POST /v2/state.load HTTP/1.1\nAuthorization: Session s\nContent-Type: application/msgpack\n\xc0");

    // The save has to be written first, because the bytes to compare with are those that the
    // storage then holds. The upload must carry them unchanged.
    GlobalStorageController::Storage().SaveUserProgress(Save()->SavesData());
    const std::string saved = *GlobalStorageController::Storage().BytesOf(Save()->SavesData());
    server.UploadSave(Save()->SavesData());
    // A MessagePack map of four: the saved bytes under state, the language, the account's SaveDate
    // under previous (cd 03 e8 is 1000 in 16 bits) and an empty list of payments. "en" stands in a
    // literal of its own because e is a hex digit and would be read as part of \xa2.
    const std::string body =
        std::string("\x84\xa5state") + saved + "\xa4lang\xa2" + "en\xa8previous\xcd\x03\xe8\xa8payments\x90";
    // The signature is worked out here rather than written down, as it depends on the bytes of the
    // save. It is the HMAC-SHA1 of the whole body under requestKey, in Base64.
    EXPECT_EQ(Next(), "POST /v2/state.save HTTP/1.1\nAuthorization: Session s\nX-Signature: " +
                          engine::ToBase64(engine::HmacSha1(body, "key")) + "\nContent-Type: application/msgpack\n" +
                          body);
}

TEST_F(RequestsTest, OnlyAGoodInvitationIsFollowed) {
    const std::string good = engine::ToHex(engine::Md5("12salt"));
    // The same signature in capitals, which is accepted just as well.
    std::string shouted = good;
    for (char& c : shouted) c = char(std::toupper(c));
    // The order of the parameters doesn't matter, and the first f wins over a second one, but a
    // capital F isn't taken for it. Everything refused gives -1. Two of the refused links are
    // correctly signed: -12 is no valid id, and 4294967308 is 2^32 + 12, which would turn into
    // friend 12 if it were cut to 32 bits.
    const struct {
        std::string link;
        int friendId;
    } cases[] = {
        {"https://x.example/?f=12&s=" + good, 12},
        {"https://x.example/?s=" + shouted + "&f=12", 12},
        {"game?f=12&f=13&s=" + good, 12},
        {"game?F=12&s=" + good, -1},
        {"game?f=12&s=" + good.substr(1), -1},
        {"game?f=-12&s=" + engine::ToHex(engine::Md5("-12salt")), -1},
        {"game?f=4294967308&s=" + engine::ToHex(engine::Md5("4294967308salt")), -1},
        {"game", -1},
        {"", -1},
    };
    for (const auto& one : cases)
        EXPECT_EQ(InviteGameServerInterface::FriendIdFromLink(one.link), one.friendId) << one.link;
}
