/*
 * Checks what the game learns from the device and the network: its id, links, picture quality,
 * frame rate, connection and players' pictures. Where a server is needed, a LocalServer in the
 * test answers, and frames are run until the callback has told its result. Device, reachability
 * and addresses are shared state, so tests replace them before the call they check.
 */
#include "core/settings/general_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/connection/connection_controller.h"
#include "data/connection/internet_reachability_check.h"
#include "data/connection/network_utilities.h"
#include "data/device/app_utils.h"
#include "engine/device/device.h"
#include "engine/draw/png.h"
#include "engine/draw/screen.h"
#include "support/game_test.h"
#include "support/local_server.h"

#include <turbojpeg.h>

namespace {

struct DeviceTest : GameTest {
    // An empty value takes back the reachability that a test has forced.
    ~DeviceTest() override { engine::Web::SetReachable({}); }
    Ref<OutsideAddresses> addresses = ResourceManager::GetResource<OutsideAddresses>("OutsideAddresses");
};

} // namespace

TEST_F(DeviceTest, ADeviceWithoutAnIdKeepsItsSubstitute) {
    const std::string real = engine::Device::UniqueId(); // goes into saves, which hold only texts
    EXPECT_EQ(real.find_first_not_of("0123456789abcdef"), real.npos);
    engine::Device::SetUniqueId("own");
    EXPECT_EQ(AppUtils::GetDeviceId(), "own");
    engine::Device::SetUniqueId("dd4b21e9ef71e1291183a46b913ae6f2");
    const std::string id = AppUtils::GetDeviceId();
    EXPECT_EQ(id, "dd4b21e9ef71e1291183a46b913ae6f2_1750000000000");
    // The clock moves and the preferences are read again, so the same id can only come from what
    // the first call saved.
    Clock::Advance(60);
    engine::Preferences::Reload();
    EXPECT_EQ(AppUtils::GetDeviceId(), id);
}

TEST_F(DeviceTest, OpensOnlyLinksOfKnownKinds) {
    std::vector<std::string> opened;
    // The replacement writes to a local list, so the usual opener is put back before the test
    // ends.
    const auto usual = std::exchange(engine::Device::openAddress, [&](const std::string& address) {
        opened.push_back(address);
        return true;
    });
    const std::vector<std::string> fine{"https://example.org/a?b=$(c)", "HTTP://example.org", "mailto:a@example.org",
                                        "market://details?id=x"};
    AppUtils::OpenLinkInNewTab(fine[0]);
    EXPECT_TRUE(opened.empty()) << "no page opens by itself";
    // One lifted finger is enough for all the links that follow.
    LiftFinger();
    for (const std::string& link : fine) AppUtils::OpenLinkInNewTab(link);
    // Besides other kinds of links, http links to the device itself or to a local network are
    // refused, also when the host is written as a single number or in IPv6 form.
    for (const char* link :
         {"file:///etc/passwd", "javascript:alert(1)", "/bin/sh", "", "-x", "http://192.168.1.1/reboot",
          "https://127.0.0.1:631", "http://3232235777/", "http://[::ffff:10.0.0.1]/", "http://0/", "http://localhost/"})
        AppUtils::OpenLinkInNewTab(link);
    AppUtils::OpenLinkInNewTab("https://example.org/page", true); // without the app
    engine::Device::openAddress = usual;
    EXPECT_EQ(opened.back(), "https://example.org/page");
    // With the page taken off, the list must equal the fine links in their order, which also shows
    // that none of the refused ones was opened.
    opened.pop_back();
    EXPECT_EQ(opened, fine);
}

TEST_F(DeviceTest, LargeScreensGetLargePictures) {
    using engine::Screen::Kind;
    const struct {
        int width, height;
        AssetBundlesVariant variant;
    } cases[] = {{901, 901, AssetBundlesVariant::GraphicsHD},
                 {900, 2000, AssetBundlesVariant::GraphicsSD},
                 {2000, 900, AssetBundlesVariant::GraphicsSD}};
    // The shorter side decides and must be above 900: 901 by 901 is HD, while 900 by 2000 is SD
    // however long the other side is.
    for (const auto& c : cases) {
        engine::Screen::Open(Kind::None, c.width, c.height);
        EXPECT_EQ(AppUtils::GetAssetBundleVariant(), c.variant);
        engine::Screen::Close();
    }
    ResourceManager::GetGeneralSettings()->graphicsQuality = GeneralSettings::GraphicsQuality::ForceHD;
    EXPECT_EQ(AppUtils::GetAssetBundleVariant(), AssetBundlesVariant::GraphicsHD);

    AppUtils::SetFPSMode(FPSMode::Low);
    EXPECT_EQ(engine::Device::TargetFrameRate(), 60);
    // Low mode halves the rate only once a match starts; in the default mode a match leaves it at
    // 60.
    AppUtils::OnMatch3Started();
    EXPECT_EQ(engine::Device::TargetFrameRate(), 30);
    AppUtils::SetDefaultFPSMode();
    AppUtils::OnMatch3Started();
    EXPECT_EQ(engine::Device::TargetFrameRate(), 60);
}

TEST_F(DeviceTest, OnlineMeansNetworkAndServer) {
    engine::Web::SetReachable(true);
    EXPECT_TRUE(ConnectionController::IsInternetReachable());
    // The network is there but the server is not yet online, so this is no connection.
    EXPECT_FALSE(ConnectionController::HasInetConnection(false));
    GameServer::Instance().SetOnline(true);
    EXPECT_TRUE(ConnectionController::HasInetConnection(true));
    // The server still counts as online here, so the missing network alone decides.
    engine::Web::SetReachable(false);
    EXPECT_FALSE(ConnectionController::HasInetConnection(false));
}

TEST_F(DeviceTest, AnAnswerIsToldBetweenItsLimits) {
    LocalServer server([](const std::string&) { return ""; });
    std::optional<bool> reachable;
    const Action<bool> tell = [&](bool answer) { reachable = answer; };
    engine::Web::SetReachable(false);
    // Without a network the answer is no at once, both returned and told, and the server is not
    // waited for.
    EXPECT_FALSE(InternetReachabilityCheck(0, 1, tell, server.Address()).CheckReachability(true));
    EXPECT_EQ(reachable, false);
    engine::Web::SetReachable(true);
    EXPECT_TRUE(InternetReachabilityCheck(0, 1, tell, server.Address()).CheckReachability(false));
    EXPECT_EQ(reachable, true);

    reachable = {};
    double start = Clock::Now();
    // The server answers quickly, but the result is held back until the lower limit of 30 has
    // passed. The check object is gone at the end of this statement, so the running check must not
    // need it.
    InternetReachabilityCheck(30, 1000, tell, server.Address()).CheckReachability(true);
    ASSERT_TRUE(FramesUntil([&] { return reachable.has_value(); }));
    EXPECT_EQ(reachable, true);
    EXPECT_GT(Clock::Now() - start, 30);

    reachable = {};
    start = Clock::Now();
    // The upper limit of 2 ends the wait although the lower one is 5.
    InternetReachabilityCheck(5, 2, tell, "127.0.0.1:1").CheckReachability(true); // nobody is there
    ASSERT_TRUE(FramesUntil([&] { return reachable.has_value(); }));
    EXPECT_EQ(reachable, false);
    EXPECT_NEAR(Clock::Now() - start, 2, 0.3);
}

TEST_F(DeviceTest, PicturesOfPlayersComeOrLeaveThePlaceholder) {
    const engine::Pixels pixels{2, 2, std::vector<uint8_t>(16, 255)};
    const std::vector<uint8_t> png = engine::WritePng(pixels);
    // This is the largest size the picture can take. With TJFLAG_NOREALLOC the library writes into
    // this buffer instead of getting its own, and sets size to the bytes used, to which the vector
    // is then cut.
    std::vector<uint8_t> jpeg(tjBufSize(2, 2, TJSAMP_444));
    unsigned char* file = jpeg.data();
    unsigned long size = jpeg.size();
    const tjhandle writer = tjInitCompress();
    tjCompress2(writer, pixels.rgba.data(), 2, 0, 2, TJPF_RGBA, &file, &size, TJSAMP_444, 90, TJFLAG_NOREALLOC);
    tjDestroy(writer);
    jpeg.resize(size);
    std::atomic<int> answered = 0;
    LocalServer server([&](const std::string& request) {
        ++answered;
        const auto asksFor = [&](const char* id) {
            // The space after 128 ends the address in the request line, so a width of 1280 would
            // not match.
            return request.find("/" + std::string(id) + "/picture?height=128&width=128 ") != std::string::npos;
        };
        const std::string picture(png.begin(), png.end());
        if (asksFor("6")) return LocalServer::Reply(std::string(jpeg.begin(), jpeg.end()));
        // A 404 carries a good picture too, so only its status can keep it from being shown.
        return asksFor("7") ? LocalServer::Reply(picture) : LocalServer::Reply(picture, "404 Not Found");
    });
    addresses->socialPictures = server.Url();
    std::vector<Shared<engine::Sprite>> pictures;
    const auto load = [&](const char* id) {
        const RoutineHandle loading =
            NetworkUtilities::CreateInstance(false)->StartRoutine(NetworkUtilities::LoadFBAvatar(
                128, id, Action<Shared<engine::Sprite>>([&](Shared<engine::Sprite> p) { pictures.push_back(p); })));
        // Waits for the routine and not for a picture, since three of the five ids bring none.
        EXPECT_TRUE(FramesUntil([&] { return !loading.IsRunning(); }));
    };
    for (const char* id : {"6", "7", "8", "../7", ""}) load(id);
    // Ids 6, 7 and 8 reach the server; "../7" and the empty id are turned away before a request is
    // made.
    EXPECT_EQ(answered, 3);
    ASSERT_EQ(pictures.size(), 2u);
    for (const auto& picture : pictures) EXPECT_EQ(picture->Size(), engine::Vector2(2, 2));
}

TEST_F(DeviceTest, TheSocialSiteAnswersOrDoesNot) {
    LocalServer server([](const std::string&) { return LocalServer::Reply("hello"); });
    for (const auto& [site, expected] :
         {std::pair(server.Url(), true), std::pair(std::string("http://127.0.0.1:1"), false)}) {
        addresses->socialSite = site;
        // The callback writes to this local, so each round waits for its answer before the
        // variable goes.
        std::optional<bool> reachable;
        NetworkUtilities::CheckFBInternetConnection([&](bool answer) { reachable = answer; });
        ASSERT_TRUE(FramesUntil([&] { return reachable.has_value(); }));
        EXPECT_EQ(reachable, expected);
    }
}
