/*
 * Checks what passes between players and the services around them: letters and gifts, friends,
 * invitations, achievements and bought lives. Gifts are put into the requests manager, and
 * accepting one opens a claim, which a test either settles by hand or leaves to a small local
 * server that answers or breaks off. Friends are asked for through a graph that keeps its replies
 * in a map. Several tests change static or shared settings, so each begins from a newly started
 * game.
 */
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/claims/claim.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/text/typed.h"
#include "engine/ui/text.h"
#include "engine/web/web.h"
#include "network/server/game_server_account.h"
#include "network/valleys.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "services/games_service/prize_shelf.h"
#include "social/achievements/achievements_settings.h"
#include "social/achievements/games_platforms.h"
#include "social/achievements/social_services.h"
#include "social/friends/friends_platform.h"
#include "social/invites/invitation_history.h"
#include "social/invites/invite_controller.h"
#include "social/requests/inbox_dialog.h"
#include "social/requests/lives_dialogs.h"
#include "social/requests/messages_manager.h"
#include "social/requests/parcel_claim.h"
#include "social/requests/requests_manager.h"
#include "support/local_server.h"
#include "support/started_game.h"

namespace {

// Takes a message the way a letter in the inbox does, reading it first and asking for its text
// afterwards, so the tests below see what the player would see.
std::string TextOf(const std::string& message) {
    ServerLetterInfo letter;
    letter.info = ServerLetterInfo::Read(message);
    return letter.GetText();
}

// Answers as the network does, at once.
struct FakeGraph : IFBGraphAPIRequester {
    // Finds the reply by the part before the question mark, so "/me?fields=id" gets the reply of
    // "/me". A path without a reply yields an empty body, which is turned into an error. The
    // callback runs before API returns, so a test needs no frames in between.
    void API(const std::string& query, const std::string&, Answer callback, const std::string&) override {
        asked.push_back(query);
        engine::WebAnswer answer{200, replies[query.substr(0, query.find('?'))]};
        if (answer.body.empty()) answer.error = "404 Not Found";
        callback(answer);
    }
    std::map<std::string, std::string> replies;
    std::vector<std::string> asked;
};

struct PostTest : StartedGame {
    PostTest() : StartedGame("regular") {}
    // Energy from somebody lies at the post.
    static Shared<ServerRequestInfo> PutGift(int from, int64_t date) {
        const auto& post = RequestsManager::CreateInstance(true);
        const auto gift = MakeShared<ServerRequestInfo>();
        gift->product = post->Settings()->DefaultProducts().front().Clone(5);
        gift->user = from;
        gift->date = date;
        gift->count = 5;
        gift->productId = gift->product.Source()->ProductId();
        post->AddRequests({gift});
        return gift;
    }
    // A claim is found by giver and product, such as "7777 gives 3". The date isn't in the name,
    // so two like gifts of one friend share it and can't both be open under it at a time.
    static Shared<ParcelClaim> ClaimOf(const ServerRequestInfo& gift) {
        return Claims::Find<ParcelClaim>(std::to_string(gift.user) + " gives " + std::to_string(gift.productId));
    }
};

} // namespace

TEST_F(PostTest, LettersAreShownWhateverIsInThem) {
    // After # comes the text itself, while in the next case the part before & is the sheet and the
    // part after it the key.
    EXPECT_EQ(TextOf(R"({"text": "#Hello, {0}!", "args": ["Ann"], "isLetter": true})"), "Hello, Ann!");
    EXPECT_EQ(TextOf(R"({"text": "Facebook&LivesInbox.Title", "args": [], "isLetter": false})"),
              Language::Get("LivesInbox.Title", "Facebook"));
    // A key that isn't found is shown as it is. {0} gets its argument; {7} has none and the last
    // brace is never closed, so both stay as written.
    EXPECT_EQ(TextOf(R"({"text": "Nowhere&Nothing {0} {7} {", "args": ["x"]})"), "Nowhere&Nothing x {7} {");
    EXPECT_EQ(TextOf("not even JSON"), "not even JSON");
    // This is proper JSON but has no text, so the whole message is shown as typed, like one that
    // is no JSON at all.
    EXPECT_EQ(TextOf(R"({"texts": 12})"), engine::AsTyped(R"({"texts": 12})"));
    // Markup must work neither from the text nor from an argument put into it.
    const std::string bold = TextOf(R"({"text": "#<b>{0}</b>", "args": ["<size=900>"], "isLetter": true})");
    EXPECT_EQ(bold, engine::AsTyped("<b><size=900></b>"));
}

// Markup, braces, reversing characters, 10,000 letters: it shows as typed, and costs no error.
TEST_F(PostTest, NobodysNameBreaksTheCounter) {
    const std::vector<std::string> names = {
        "<size=900>Big</size>",   "{0}{1:N0}{", "<sprite=1><link=x>", "\u202egnorw",          "\n\n\nlow", "\xff\xfe",
        std::string(10'000, 'W'), "",           "&Facebook&",         "</noparse><color=red>"};
    RequestsManager::RequestList letters;
    for (const std::string& name : names) {
        const auto letter = MakeShared<ServerLetterInfo>();
        letter->name = name;
        // The same odd string serves as name and as message, so both places in a row get it.
        letter->info = ServerLetterInfo::Read(letter->message = name);
        letters.push_back(letter);
    }
    RequestsManager::CreateInstance(true)->AddRequests(letters);
    const Ref<BaseDialog> inbox = Windows()->GetWindow(UIConstants::DIALOG_LIVES_INBOX);
    inbox->Open();
    std::string errors;
    // Gathers what is logged as an error from the opening of the inbox until after it has closed.
    // The frames after Close are listened to as well, since trouble may show while the rows are
    // taken down.
    const int listener = Log::AddListener([&errors](const engine::LogLine& line) {
        if (line.level == engine::LogLevel::Error) errors += std::string(line.text) + "\n";
    });
    Frame(20);
    const auto rows = inbox->Object().GetAllInChildren<UIServerLetterItem>(false);
    ASSERT_FALSE(rows.empty());
    EXPECT_EQ(rows.front()->Object().FindBelow("name")->Get<engine::Text>()->GetText(), engine::AsTyped(names.front()));
    inbox->Close();
    Frame(20);
    Log::RemoveListener(listener);
    EXPECT_EQ(errors, "");
}

TEST_F(PostTest, FriendsFromOutsideAreAskedForOnce) {
    FacebookSocialPlatform platform;
    auto* const graph = new FakeGraph;
    // The platform owns the graph from here on. The plain pointer is kept to look at the queries
    // and is good as long as the platform lives.
    platform.GraphAPIRequester.reset(graph);
    int heard = 0;
    platform.LoadInvitableFriends({[&](const FriendList*) { ++heard; }});
    EXPECT_EQ(heard, 0);
    // A list would add 10 and a null adds 1, so a sum of 1 means one call without a list. The
    // amount then stays -1, which is unknown and not the same as no friends.
    platform.LoadFriends({[&](const FriendList* none) { heard += none ? 10 : 1; }});
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(platform.GetFriendsAmount(), -1);
    EXPECT_FALSE(platform.HaveAnyFriend());
    EXPECT_TRUE(graph->asked.empty());
    // Without a question mark in the query one is added before the token; a query that has one
    // just gets the token after an &. The part before the version is cut off here.
    EXPECT_EQ(WebGLGraphAPIRequester::AddressOf("/me", "t")
                  .substr(WebGLGraphAPIRequester::AddressOf("/me", "t").find("v2.6")),
              "v2.6/me?&access_token=t");
    EXPECT_TRUE(WebGLGraphAPIRequester::AddressOf("/me?a=1", "t").ends_with("/me?a=1&access_token=t"));
}

TEST_F(PostTest, RemindersToInviteComeAtTheirLevels) {
    FacebookSocialPlatform platform; // levels 10 and on, every 10, three times
    std::string due;
    // Goes level by level and notes where the counter moved. 40, 50 and 60 would be due by the
    // step of ten, but the three times are used up at 30.
    for (int level = 7; level <= 60; ++level) {
        progress->match3Level = level;
        const int before = progress->inviteFriendsAttemtsCount;
        platform.CheckForInviteFriendsByLevelCompleted();
        if (progress->inviteFriendsAttemtsCount != before) due += std::to_string(level) + " ";
    }
    EXPECT_EQ(due, "10 20 30 ");
}

TEST_F(PostTest, TheLinkSaysWhoInvites) {
    const auto texts =
        ResourceManager::GetResource<InviteLinkLocalizationController>("InviteLinkLocalizationController");
    EXPECT_EQ(texts->CalcId("Share.Invite.Text", "DE"), "101");
    // An unknown text gets the id -100 and not an empty one, so a link can still be made.
    EXPECT_EQ(texts->CalcId("unknown", "EN"), "-100");
    const auto settings = ResourceManager::GetSocialSettings();
    EXPECT_EQ(settings->GetNativeShareParams(SocialShareType::InviteFriends, "3", false)->GetURI().find("&p0=3") !=
                  std::string::npos,
              true);
    EXPECT_FALSE(SocialController::IsShareAvailable(SocialShareType::InviteFriends))
        << "nobody comes into the game's own valley";
    // Sharing the home valley opens the invitation, while the unlocked pet stays closed. The flag
    // is static, so it is put back at the end for the tests that follow.
    Valleys::isHomeShared = true;
    EXPECT_FALSE(SocialController::IsShareAvailable(SocialShareType::PetUnlocked));
    EXPECT_TRUE(SocialController::IsShareAvailable(SocialShareType::InviteFriends));
    Valleys::isHomeShared = false;
}

TEST_F(PostTest, ARewardDayLastsADay) {
    InvitationHistory history;
    history.StoreInvitationReward();
    history.StoreInvitationReward();
    EXPECT_EQ(history.GetActualRewardDayCount(), 2);
    // A day has 86,400 seconds, so the start now lies two seconds more than a day back. Asking for
    // the count then gives 0 and also clears the start: the getter changes the record.
    history.rewardDayStartTime -= 86402;
    EXPECT_EQ(history.GetActualRewardDayCount(), 0);
    EXPECT_EQ(history.rewardDayStartTime, 0);
}

TEST_F(PostTest, PrizesAreToldAtTheSignInAndAsTheyCome) {
    // The level was reached before anybody signed in, so nothing is told yet. Signing in makes up
    // for it: with level 31 the prizes for 10 and 30 are there and the one for 60 isn't.
    progress->match3Level = 31;
    SocialServices::OnMainLevelCompleted();
    EXPECT_TRUE(PrizeShelf::Achievements().empty());
    GplayServices::InitAndConnect(false); // nobody has signed in before
    EXPECT_FALSE(PrizeShelf::IsSignedIn());
    GplayServices::InitAndConnect(true);
    EXPECT_TRUE(PrizeShelf::Achievements().contains("stall_10"));
    EXPECT_TRUE(PrizeShelf::Achievements().contains("stall_30"));
    EXPECT_FALSE(PrizeShelf::Achievements().contains("stall_60"));
    progress->match3Level = 60;
    progress->winningStreak = 5;
    SocialServices::OnMainLevelCompleted();
    SocialServices::OnLevelCompleted();
    EXPECT_TRUE(PrizeShelf::Achievements().contains("stall_60"));
    EXPECT_TRUE(PrizeShelf::Achievements().contains("row_5"));
    EXPECT_EQ(PrizeShelf::Scores().front().best, 60);

    // Added to the loaded settings themselves, where the unlocking of a booster finds it.
    const auto stamp = MakeShared<BoosterUnlockedAchievement>();
    stamp->googlePlayId = "stamp";
    stamp->boosterType = BoosterType::Stamp;
    AssetBundlesLoader::Instance()
        ->GetBundleAssetByName<AchievementsSettings>("settings", "AchievementsSettings")
        ->nodes.push_back(stamp);
    // The check stands before each unlocking, so in the second round it shows that Radar didn't
    // bring the prize meant for Stamp.
    for (const BoosterType helper : {BoosterType::Radar, BoosterType::Stamp}) {
        EXPECT_FALSE(PrizeShelf::Achievements().contains("stamp"));
        SocialServices::OnBoosterUnlocked(helper);
    }
    EXPECT_TRUE(PrizeShelf::Achievements().contains("stamp"));
    SocialServices::SocialServicesPlatform().Disconnect();
    EXPECT_EQ(SocialServices::LocalUserId(), "");
}

TEST_F(PostTest, AFullBarCostsItsPriceOnce) {
    const Ref<MoreLivesDialog> window = Windows()->GetWindow<MoreLivesDialog>("MoreLivesDialog");
    // One coin too few must buy nothing, and exactly 100 must fill the bar. The two tries together
    // pin the price, which is for the whole bar: three hearts cost no more than the 100.
    const int price = 100, limit = progress->livesLimit;
    progress->hearts = limit - 3;
    progress->SetCoins(price - 1);
    window->Open();
    window->BuyMoreButtonAction();
    EXPECT_EQ(progress->hearts, limit - 3);
    progress->SetCoins(price);
    window->BuyMoreButtonAction();
    EXPECT_EQ(progress->hearts, limit);
    EXPECT_EQ(progress->Coins(), 0);
    EXPECT_FALSE(window->IsOpened());
}

// Both tapped before the first was answered.
TEST_F(PostTest, TwoGiftsOfOneFriendAreTwo) {
    const auto first = PutGift(7777, 5), second = PutGift(7777, 9);
    int done = 0;
    // Both are accepted before either is answered, the later one first. Their claims would have
    // the same name, so one has to wait for the other.
    for (const auto& gift : {second, first})
        gift->Accept([&done](Claim::Answer answer) { done += answer == Claim::Answer::Yes; });
    for (int taken = 1; taken <= 2; ++taken) {
        // Finds whichever of the two has its turn, since the name fits both. If the second gift
        // had been lost, there would be no claim in round 2 and the ASSERT would stop there.
        const auto claim = ClaimOf(*first);
        ASSERT_TRUE(claim) << taken;
        Claims::Settle(*claim, Claim::Answer::Yes);
        EXPECT_EQ(done, taken);
    }
    first->Accept({}); // as a tap does that comes a moment late
    EXPECT_FALSE(ClaimOf(*first));
}

// The first parcel comes by itself later, once, and takes no other along.
TEST_F(PostTest, TakingAllEndsWhenNobodyAnswers) {
    // An empty string instead of a reply leaves a request without an answer. This happens to the
    // gifts alone; other requests get an empty object.
    LocalServer web{[](const std::string& request) {
        return request.find("gifts_v2") == request.npos ? LocalServer::Reply("{}") : std::string();
    }};
    ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
    engine::Web::SetReachable(true);
    const auto first = PutGift(7777, 5), second = PutGift(8888, 5);
    const auto inbox = Windows()->GetWindow<LivesInboxDialog>("LivesInboxDialog");
    inbox->Open();
    inbox->ProcessAll();
    ASSERT_TRUE(FramesUntil([] { return Windows()->IsOpened("PostIsLostDialog"); }));
    const int before = progress->hearts;
    // Stands for the answer that comes after the player was told the post is lost. It brings the
    // five hearts of the first parcel, and no claim may be open for the second, as taking all has
    // ended by then.
    Claims::Settle(*ClaimOf(*first), Claim::Answer::Yes);
    EXPECT_EQ(progress->hearts, before + 5);
    EXPECT_FALSE(ClaimOf(*second));
}

// It asks for energy; the connection breaks just then.
TEST_F(PostTest, AQuestionLiesThereUntilItsEnergyHasLeft) {
    // Shared by the handler of the server and the waiting test, hence atomic.
    std::atomic<int> sent = 0, accepted = 0, acceptedBefore = 0;
    ServerRequestInfo question;
    question.user = 7777;
    question.date = 5;
    question.count = 5;
    question.productId = 3;
    question.isRequest = true;
    LocalServer web{[&](const std::string& request) {
        // The first sending gets no answer. The count goes up only if the request is a sending,
        // because && doesn't look at its right side otherwise.
        if (request.find("gifts_v2.send") != request.npos && ++sent == 1) return std::string();
        // The comma counts the accepting first and then asks whether the second sending has come
        // yet. An accepting before that would take the question away although the energy had not
        // left.
        if (request.find("gifts_v2.accept") != request.npos && (++accepted, sent < 2)) ++acceptedBefore;
        if (request.find("gifts_v2.all") != request.npos)
            return LocalServer::Reply(
                R"({"status":"ok","data":[{"user":7777,"typeId":3,"amount":5,"isReq":true,"date":5}]})");
        return LocalServer::Reply(R"({"status":"ok","data":true})");
    }};
    ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
    engine::Web::SetReachable(true);
    // The requests need an account that is linked and has an id and a token, so it is set up
    // before the claim opens.
    const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
    account->Id = "7";
    account->Token = "t";
    account->SetLinked("s");
    Claims::Open(MakeShared<ParcelClaim>(question));
    // The accepting is the last step, so waiting for it also waits for the sendings. Two of them
    // mean that the broken one was tried once more and not again after that.
    ASSERT_TRUE(FramesUntil([&] { return accepted > 0; }));
    EXPECT_EQ(sent, 2);
    EXPECT_EQ(acceptedBefore, 0);
}
