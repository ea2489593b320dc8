/*
 * Follows claims from opening through the save, the question and the answer to the payment, and
 * looks at the disk between the steps. Prize plays the server's side: it keeps the answer
 * callbacks, and the test calls them when it likes, also late or twice. The lists are static and
 * outlive the claims, so the fixture has to clear them before each test. The last test begins from
 * a stored save instead and settles the claims it finds there.
 */
#include "economy/claims/claim.h"
#include "economy/claims/saved_claim.h"
#include "economy/resources/game_resources_controller.h"
#include "economy_test.h"
#include "events/fair/tournament_prize.h"
#include "shop/purchases/purchase_claim.h"

// Its peer is the test.
struct Prize : Claim {
    static void Describe(ClassInfo<Prize>& c) {
        c.Base<Claim>();
        // The place has to go through the save: after a restart the claim is asked with 3 again,
        // though the test never sets it a second time.
        FIELDS(c, place);
    }
    void Ask(Action<Answer> answer) override {
        asked.push_back({place, askedBefore});
        answers.push_back(std::move(answer));
    }
    // The mark is set inside the payment, so that products and mark can't be saved apart from each
    // other.
    void Pay() override {
        Claim::Pay();
        Save()->SavesData()->AddShowedFUE("place " + std::to_string(place)); // stands for its own mark
    }
    void OnSafe() override { ++safe; }
    int place = 0;

    static inline std::vector<std::pair<int, bool>> asked;
    static inline std::vector<Action<Answer>> answers;
    static inline int safe;
};

struct ClaimsTest : Economy {
    using Answer = Claim::Answer;
    ClaimsTest() {
        Classes::Add<Prize>("Prize");
        Prize::asked.clear();
        Prize::answers.clear();
        Prize::safe = 0;
    }
    static Shared<Claim> OpenPrize(int place) {
        const auto prize = MakeShared<Prize>();
        prize->id = "fair";
        prize->place = place;
        prize->products = {Products::Of(RewardType::Coins, 100), Products::Of(RewardType::Keys, 1)};
        return Claims::Open(prize);
    }
    // Coins, keys, marks and open claims that a new start would find.
    static std::string Books() {
        // Reads the disk and not the running game. "1100 11 1 0" means 1100 coins, 11 keys, the
        // mark of place 3 set and no open claim; a save without a list of claims counts as 0.
        const Shared<SavesData> save = OnDisk();
        return std::to_string(save->progress->Coins()) + " " + std::to_string(save->progress->Keys()) + " " +
               std::to_string(save->IsFUEShowed("place 3")) + " " +
               std::to_string(save->claims ? save->claims->size() : 0);
    }
};

TEST_F(ClaimsTest, APrizeIsPaidOnceWheneverTheGameEnds) {
    OpenPrize(3);
    EXPECT_EQ(Books(), "1000 10 0 1");
    EXPECT_TRUE(Prize::asked.empty()) << "before it was safe on the disk";
    Frame(2);
    EXPECT_EQ(Prize::asked, (std::vector<std::pair<int, bool>>{{3, false}}));

    Restart(); // the server had said yes, but nobody heard it
    ASSERT_EQ(Prize::asked.size(), 2u);
    EXPECT_EQ(Prize::asked.back(), std::pair(3, true));
    Prize::answers.front()(Answer::Yes);
    EXPECT_EQ(Books(), "1000 10 0 1") << "that was the last session's";

    const Action<Answer> answer = Prize::answers.back();
    int shown = 0;
    // The listener reads the balance while it is being told, so 1100 proves that the payment comes
    // before the news of it.
    Claims::Find<Prize>("fair")->onAnswer.Add(Action<Answer>([&](Answer) { shown = progress->Coins(); }));
    answer(Answer::Yes);
    EXPECT_EQ(shown, 1100);
    EXPECT_EQ(Books(), "1100 11 1 0") << "products, mark and end are one save";
    EXPECT_EQ(Prize::safe, 0);
    Frame(2);
    EXPECT_EQ(Prize::safe, 1);

    // A second Yes pays nothing more, and after the restart no claim is left that could ask a
    // third time.
    answer(Answer::Yes);
    Restart();
    EXPECT_EQ(Books(), "1100 11 1 0");
    EXPECT_EQ(Prize::asked.size(), 2u);
}

TEST_F(ClaimsTest, SilenceIsAskedAgainAndNoEndsIt) {
    const Shared<Claim> claim = OpenPrize(1);
    EXPECT_EQ(OpenPrize(2), claim) << "one of a kind and id";
    Frame(2);
    Prize::answers.back()(Answer::Silence);
    // Silence keeps the claim open. The next question falls between 59 and 61 seconds later.
    Pass(59);
    EXPECT_EQ(Prize::asked.size(), 1u);
    Pass(2);
    ASSERT_EQ(Prize::asked.size(), 2u);
    Prize::answers.back()(Answer::No);
    // The first final answer counts: after the No this Yes brings no coins, and OnSafe isn't
    // called.
    Prize::answers.back()(Answer::Yes);
    Frame(2);
    EXPECT_EQ(Books(), "1000 10 0 0");
    EXPECT_EQ(Prize::safe, 0);
}

TEST_F(ClaimsTest, AKindOfANewerVersionStaysInTheSave) {
    const auto save = Save()->SavesData();
    CreateIfMissing(save->claims);
    save->claims->push_back({R"({"class":"CometPrize","id":"tail"})", nullptr});
    Save()->SaveAll();
    Restart();
    OpenPrize(1);
    Frame(2);
    Prize::answers.back()(Answer::Yes);
    ASSERT_TRUE(OnDisk()->claims);
    EXPECT_EQ(OnDisk()->claims->front().text, R"({"class":"CometPrize","id":"tail"})");
}

// A save of before the one way to give: a prize of the fair, a payment on its way, and endless energy that nobody could
// begin.
struct SaveOfBefore : StartedGame {
    SaveOfBefore() : StartedGame("owed") {}
};
TEST_F(SaveOfBefore, OwesWhatItOwed) {
    const BaseLives& energy = Economy::Lives();
    // None is left waiting to be begun; its time is already running, as the 5400 seconds show.
    EXPECT_EQ(game->GameResources()->GetInfLivesCount(), 0);
    EXPECT_NEAR(energy.InfiniteLivesTimeLeft(), 5400, 60);
    const auto prize = Claims::Find<TournamentPrize>("TopFinder_17");
    const auto bought = Claims::Find<PurchaseClaim>("coins_bag.1.1");
    ASSERT_TRUE(prize && bought);
    for (Claim* claim : {static_cast<Claim*>(prize.get()), static_cast<Claim*>(bought.get())}) {
        Claims::Settle(*claim, Claim::Answer::Yes);
        // Settled twice on purpose. The sums below hold each claim's share once.
        Claims::Settle(*claim, Claim::Answer::Yes);
    }
    EXPECT_EQ(Economy::OnDisk()->progress->Coins(), 20000 + 300 + 1300);
    EXPECT_NEAR(energy.InfiniteLivesTimeLeft(), 5400 + 1800, 60);
}
