/*
 * Checks the store that reads bundles of files and hands out their contents as shared assets. The
 * tests write small bundles under a temporary folder, open them and ask for assets by type and
 * path. They then look at which object comes back, what is complained of and what lives on after
 * closing. Offer plays the part of a game's own asset class with links to others. The store and
 * the count of living offers are shared by the whole process, so the fixture clears up after each
 * test.
 */
#include "engine/assets/asset_store.h"
#include "engine/assets/bundle_files.h"
#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/draw/png.h"
#include "engine/draw/sprite.h"
#include "engine/files/files.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace engine;

namespace {

// No Asset itself: it shows that the store also finds and links assets by an interface they
// implement.
struct IOffer {
    virtual ~IOffer() = default;
    virtual int Price() const = 0;
};

struct Offer : Asset, IOffer {
    // Counts BigOffers too, through the base constructor. It outlives a test, so offers left over
    // from one would spoil the counts in the next.
    static inline int alive = 0;
    Offer() { ++alive; }
    ~Offer() override { --alive; }
    int price = 0;
    Ref<Sprite> icon;
    Ref<Offer> next;
    Ref<IOffer> other;
    int Price() const override { return price; }
    static void Describe(ClassInfo<Offer>& c) {
        c.Base<Asset>();
        FIELDS(c, price, icon, next, other);
    }
};
struct BigOffer : Offer {
    static void Describe(ClassInfo<BigOffer>& c) { c.Base<Offer>(); }
};

class AssetStoreTest : public testing::Test {
protected:
    AssetStoreTest() {
        Classes::Add<Offer>("Offer");
        Classes::Add<BigOffer>("BigOffer");
        std::filesystem::remove_all(folder);
        // The order counts: where both folders have the same path in a bundle, the file from
        // content is taken.
        AssetStore::SetFolders({folder + "/content", folder + "/cooked"});
    }
    ~AssetStoreTest() override {
        AssetStore::Clear();
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& path, std::string_view text) { Files::Write(folder + "/" + path, text); }
    void WritePicture(const std::string& path) {
        const auto png = WritePng({2, 1, {255, 0, 0, 255, 0, 0, 0, 0}});
        Write(path, {reinterpret_cast<const char*>(png.data()), png.size()});
    }
    // The page is two pixels wide, and the one sprite, "coin", is the red pixel on its left.
    void WriteAtlas(const std::string& bundle) {
        WritePicture(bundle + "/ui.0.png");
        Write(bundle + "/ui.atlas",
              R"({"pages":["ui.0.png"],"sizes":[[2,1]],"sprites":{"coin":{"page":0,"rect":[0,0,1,1],)"
              R"("size":[1,1],"offset":[0,0],"pivot":[0.5,0.5],"border":[0,0,0,0],"scale":1}}})");
    }

    // The process number keeps test runs side by side out of each other's files.
    const std::string folder = testing::TempDir() + "assets-" + std::to_string(::getpid());
};

} // namespace

TEST_F(AssetStoreTest, SharesOneLiveAsset) {
    Write("content/shop/offers/first.json", R"({"class":"BigOffer","price":5})");
    EXPECT_FALSE(AssetStore::Get<Offer>("shop", "first")); // not open yet
    ASSERT_TRUE(AssetStore::Open("shop"));
    EXPECT_FALSE(AssetStore::Open("nowhere"));
    const Ref<Offer> offer = AssetStore::Get<Offer>("shop", "first");
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->AssetPath(), "shop/offers/first");
    // The file still says 5, so a 6 by the longer path proves that both paths lead to the same
    // object.
    offer->price = 6;
    EXPECT_EQ(AssetStore::Get<IOffer>("shop", "Assets/offers/first.asset")->Price(), 6);
    EXPECT_TRUE(AssetStore::Get<BigOffer>("shop", "first"));
    EXPECT_FALSE(AssetStore::Get<Sprite>("shop", "first"));
    EXPECT_FALSE(AssetStore::Get<Offer>("shop", "second"));
    EXPECT_FALSE(AssetStore::Get<Offer>("shop", ""));
    // The same file as plain text: the JSON above has 30 characters.
    EXPECT_EQ(AssetStore::Get<TextAsset>("shop", "first")->Text().size(), 30u);
}

TEST_F(AssetStoreTest, ConnectsAssets) {
    WriteAtlas("cooked/shop");
    Write("content/shop/a.json", R"({"icon":"shop/coin","next":"shop/b","other":"shop/b"})");
    Write("content/shop/b.json", R"({"price":2,"icon":"shop/missing","next":"shop/a"})");
    AssetStore::Open("shop");
    const Ref<Offer> a = AssetStore::Get<Offer>("shop", "a");
    EXPECT_EQ(a->icon->Name(), "coin");
    EXPECT_EQ(a->icon, AssetStore::Get<Sprite>("shop", "coin"));
    EXPECT_EQ(a->icon, AssetStore::Get<Atlas>("shop", "ui")->Get("coin"));
    EXPECT_EQ(a->icon->AssetPath(), "shop/coin");
    // The two offers link to each other, so the store has to know a already while it reads b, or
    // reading would never end.
    EXPECT_EQ(a->next->next, a);
    EXPECT_EQ(a->other->Price(), 2);
    // A link to something missing stays empty and doesn't spoil the offer that has it.
    EXPECT_FALSE(a->next->icon);
}

TEST_F(AssetStoreTest, TakesTheFileWhosePathFitsBest) {
    Write("content/settings/quests/v1.2.txt", "quests");
    Write("content/settings/days/v1.2.txt", "days");
    Write("cooked/settings/days/v1.2.txt", "hidden by the source");
    AssetStore::Open("settings");
    // The bundle has no SettingsBundles folder; the end of the path, days/v1.2.txt, decides
    // between two files of the same name.
    EXPECT_EQ(AssetStore::Get<TextAsset>("settings", "Assets/SettingsBundles/days/v1.2.txt")->Text(), "days");
    // The ".2" must not be taken for an ending: what is left off here is ".txt".
    EXPECT_EQ(AssetStore::Get<TextAsset>("settings", "quests/v1.2")->Text(), "quests");
    EXPECT_FALSE(AssetStore::Get<TextAsset>("settings", "../../settings/quests/v1"));
}

TEST_F(AssetStoreTest, ReadsNoOtherAtlasForASpriteThatIsNamedWithItsOwn) {
    WriteAtlas("content/shop");
    Write("content/shop/another.atlas", "broken");
    AssetStore::Open("shop");
    ExpectedErrors errors;
    EXPECT_TRUE(AssetStore::Get<Sprite>("shop", "ui/coin"));
    EXPECT_EQ(errors.Take(), "");
    // No atlas is called "elsewhere", so the search goes through the others, meets the broken one
    // and still finds the coin. With "ui/coin" the broken one was left alone.
    EXPECT_TRUE(AssetStore::Get<Sprite>("shop", "elsewhere/coin"));
    EXPECT_TRUE(errors.Contains("another"));
}

TEST_F(AssetStoreTest, ComplainsOnceOfBrokenFiles) {
    Write("content/shop/a.json", "{\n\"price\": }");
    Write("content/shop/b.json", R"({"class":"Ofer"})");
    Write("content/shop/c.json", R"({"class":"BigOffer","price":"much"})");
    Write("content/shop/d.xml", "<layout>\n<Object></layout>");
    Write("content/shop/e.png", "no picture");
    AssetStore::Open("shop");
    ExpectedErrors errors;
    // The second round gets the same empty answers without another word: five broken files, five
    // lines.
    for (int i = 0; i < 2; ++i) {
        for (const char* name : {"a", "b", "c"}) EXPECT_FALSE(AssetStore::Get<Offer>("shop", name));
        EXPECT_FALSE(AssetStore::Get<Layout>("shop", "d"));
        EXPECT_FALSE(AssetStore::Get<Texture>("shop", "e"));
    }
    const std::string all = errors.Take();
    EXPECT_EQ(std::count(all.begin(), all.end(), '\n'), 5) << all;
    // Columns count from 1. In the second line the name and its colon take eight places and the
    // space the ninth, so the brace stands at the tenth.
    EXPECT_NE(all.find("shop/a.json: line 2, column 10: expected a value"), all.npos) << all;
    EXPECT_NE(all.find("shop/b.json: line 1, column 10: there is no class Ofer"), all.npos) << all;
    EXPECT_NE(all.find("shop/c.json: line 1, column 29: 'much' doesn't fit here"), all.npos) << all;
    EXPECT_NE(all.find("shop/d.xml:2: "), all.npos) << all;
}

// The other one got hold of it while it was being read.
TEST_F(AssetStoreTest, ForgetsAssetsThatTurnOutBroken) {
    // The link has to stand before the price: b is read and takes hold of a before "much" makes a
    // fail.
    Write("content/shop/a.json", R"({"next":"shop/b","price":"much"})");
    Write("content/shop/b.json", R"({"next":"shop/a"})");
    AssetStore::Open("shop");
    ExpectedErrors errors;
    EXPECT_FALSE(AssetStore::Get<Offer>("shop", "a"));
    EXPECT_FALSE(AssetStore::Get<Offer>("shop", "a"));
    ASSERT_TRUE(AssetStore::Get<Offer>("shop", "b"));
    // b itself is sound and stays, but its link back must not lead to the failed a.
    EXPECT_FALSE(AssetStore::Get<Offer>("shop", "b")->next);
}

TEST_F(AssetStoreTest, ClosesWithAndWithoutWhatWasTaken) {
    WriteAtlas("content/shop");
    Write("content/shop/a.json", R"({"price":1})");
    Write("content/shop/b.json", R"({"price":2})");
    AssetStore::Open("shop");
    Ref<Offer> a = AssetStore::Get<Offer>("shop", "a");
    EXPECT_TRUE(AssetStore::Get<Offer>("shop", "b"));
    Ref<Sprite> coin = AssetStore::Get<Sprite>("shop", "coin");
    // Stays spares what somebody holds: a lives on, though Get no longer finds it, while b, which
    // nobody kept, is gone.
    AssetStore::Close("shop", AssetStore::Taken::Stays);
    EXPECT_FALSE(AssetStore::Get<Offer>("shop", "a"));
    EXPECT_EQ(a->price, 1);
    EXPECT_TRUE(coin);
    EXPECT_EQ(Offer::alive, 1);

    // Opened again it gives a new one; the old stays as long as somebody has it.
    AssetStore::Open("shop");
    a->price = 7;
    const Ref<Offer> fresh = AssetStore::Get<Offer>("shop", "a");
    EXPECT_EQ(fresh->price, 1);
    EXPECT_EQ(Offer::alive, 2);
    // Now nobody holds the old offer, so ReleaseUnused must leave just the fresh one alive.
    a = fresh;
    AssetStore::ReleaseUnused();
    EXPECT_EQ(Offer::alive, 1);
    AssetStore::Close("shop", AssetStore::Taken::Goes);
    // Goes ends assets even while they are held, and their Refs then read as empty. The coin comes
    // from the earlier opening, so this close doesn't touch it.
    EXPECT_FALSE(fresh);
    EXPECT_TRUE(coin);
}

TEST_F(AssetStoreTest, ShortOfMemoryFreesWhatNobodyUsesInOpenBundles) {
    WriteAtlas("content/shop");
    Write("content/shop/a.json", R"({"price":1})");
    Write("content/shop/note.txt", "old");
    AssetStore::Open("shop");
    const Ref<Sprite> coin = AssetStore::Get<Sprite>("shop", "coin");
    AssetStore::Get<Offer>("shop", "a")->price = 7;
    EXPECT_EQ(AssetStore::Get<TextAsset>("shop", "note")->Text(), "old");
    Write("content/shop/note.txt", "read anew");
    AssetStore::ReleaseAllUnused();
    EXPECT_EQ(AssetStore::Get<TextAsset>("shop", "note")->Text(), "read anew");
    EXPECT_EQ(AssetStore::Get<Sprite>("shop", "coin"), coin);
    // Nobody held this offer either, yet it is kept: read anew it would cost 1 again, and the
    // change would be lost.
    EXPECT_EQ(AssetStore::Get<Offer>("shop", "a")->price, 7);
}

TEST_F(AssetStoreTest, RefusesArchivesThatLie) {
    // The empty folder name in sounds//a.json makes the whole of round.zip unfit to open. huge.zip
    // does open, but its entry unpacks to 129 << 20 = 135266304 bytes, and Read gives nothing.
    Write("cooked/make.py", R"(
import zipfile
with zipfile.ZipFile("round.zip", "w") as z: z.writestr("sounds//a.json", "{}")
with zipfile.ZipFile("huge.zip", "w", zipfile.ZIP_DEFLATED) as z: z.writestr("a.txt", bytes(129 << 20))
)");
    ASSERT_EQ(std::system(("cd '" + folder + "/cooked' && python3 make.py").c_str()), 0);
    ExpectedErrors errors;
    EXPECT_FALSE(AssetStore::Open("round"));
    EXPECT_TRUE(errors.Contains("round.zip"));
    EXPECT_FALSE(BundleFiles::Open({folder + "/cooked/huge.zip"})->Read("a.txt"));
}

TEST_F(AssetStoreTest, HasNewFilesWhenOpenedAgainWhileOldOnesAreHeld) {
    Write("content/shop/a.json", R"({"price":3})");
    // Lists the folder before b.json exists and is still held when the store opens the same place.
    // The store has to list it anew, while this one keeps its old names.
    const auto shown = BundleFiles::Open({folder + "/content/shop"});
    Write("content/shop/b.json", R"({"price":4})");
    ASSERT_TRUE(AssetStore::Open("shop", folder + "/content/shop"));
    ASSERT_TRUE(AssetStore::Get<Offer>("shop", "b"));
    EXPECT_EQ(AssetStore::Get<Offer>("shop", "b")->price, 4);
    EXPECT_EQ(shown->Names(), std::vector<std::string>{"a.json"});
    AssetStore::Close("shop", AssetStore::Taken::Goes);
    EXPECT_TRUE(shown->Read("a.json"));
}

TEST_F(AssetStoreTest, LeavesOutAPlaceThatCantBeReached) {
    Write("content/shop/a.json", R"({"price":3})");
    // A link to itself can't be resolved; the bundle is then made of the places that remain.
    std::filesystem::create_symlink(folder + "/loop", folder + "/loop");
    ExpectedErrors errors;
    const auto files = BundleFiles::Open({folder + "/loop", folder + "/content/shop"});
    ASSERT_TRUE(files);
    EXPECT_TRUE(files->Read("a.json"));
}

TEST_F(AssetStoreTest, ReadsArchives) {
    WriteAtlas("made");
    Write("made/deep/a.json", R"({"price":3})");
    // Makes the cooked folder, which Python's zipfile would not create for its archive.
    Files::Write(folder + "/cooked/x", "");
    const std::string pack =
        "cd '" + folder + "/made' && python3 -m zipfile -c ../cooked/shop.zip deep ui.atlas ui.0.png";
    ASSERT_EQ(std::system(pack.c_str()), 0);
    ASSERT_TRUE(AssetStore::Open("shop"));
    EXPECT_EQ(AssetStore::Get<Offer>("shop", "deep/a")->price, 3);
    EXPECT_TRUE(AssetStore::Get<Sprite>("shop", "coin"));
    // The same files as a plain folder under another bundle name; the short "a" finds deep/a.json.
    ASSERT_TRUE(AssetStore::Open("copy", folder + "/made"));
    EXPECT_EQ(AssetStore::Get<Offer>("copy", "a")->price, 3);

    ExpectedErrors errors;
    Write("cooked/bad.zip", "this is no archive");
    EXPECT_FALSE(AssetStore::Open("bad"));
    EXPECT_TRUE(errors.Contains("bad.zip"));
}

TEST_F(AssetStoreTest, LoadsBesideTheGame) {
    World world;
    Clock::SetByHand(0.02);
    WritePicture("content/shop/photo.png");
    WriteAtlas("content/shop");
    AssetStore::Open("shop");
    Ref<Texture> photo;
    Ref<Sprite> coin;
    int missing = 0, late = 0;
    AssetStore::GetLater<Texture>("shop", "photo", [&](Ref<Texture> t) { photo = t; });
    AssetStore::GetLater<Sprite>("shop", "coin", [&](Ref<Sprite> s) { coin = s; });
    AssetStore::GetLater<Texture>("shop", "nothing", [&](Ref<Texture> t) { missing += !t; });
    // What isn't there is answered inside the call; what is there waits for Deliver.
    EXPECT_EQ(missing, 1);
    EXPECT_FALSE(photo);
    Background::Deliver();
    ASSERT_TRUE(photo && coin);
    EXPECT_EQ(photo->Width(), 2);
    EXPECT_EQ(photo, AssetStore::Get<Texture>("shop", "photo"));

    // Closed before the answer came.
    AssetStore::Close("shop", AssetStore::Taken::Goes);
    AssetStore::Open("shop");
    // The caller still hears back, once and with an empty Ref. The callback refers to locals of
    // this test, so Deliver has to come before its end.
    AssetStore::GetLater<Texture>("shop", "photo", [&](Ref<Texture> t) { late += !t; });
    AssetStore::Close("shop", AssetStore::Taken::Goes);
    Background::Deliver();
    EXPECT_EQ(late, 1);
    Clock::Reset();
}
