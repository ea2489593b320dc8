/*
 * Compares saves with MessagePack bytes written out by hand, in both directions. Written packs a
 * record and ReadBack fills a newly constructed one, so a key that is not in the bytes leaves the
 * constructor's value. The first tests fix how single records look, the middle ones what is still
 * read from older saves, and the later ones that fields of a newer version survive reading,
 * changing and writing. The last test walks through the record descriptions themselves, without
 * any bytes.
 */
#include "engine/formats/message_pack.h"
#include "engine/formats/records.h"
#include "events/ho_event_save_data.h"
#include "events/pond/dice_event_save_item.h"
#include "persistence/analytics/analytics_tutorial_data.h"
#include "persistence/location/location_block.h"
#include "persistence/older/older_records.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"
#include "persistence/teams/team_data.h"
#include "persistence/tournaments/tournament_block.h"
#include "support/bytes.h"
#include "support/save_test.h"

#include <functional>
#include <set>

// Other devices and the game server read and write the same bytes, so these were worked out by hand.
using SaveFormat = SaveTest;

namespace {

template <class T> std::string Written(const T& record) { return engine::ToMessagePack(record); }
template <class T> T ReadBack(std::string_view bytes) {
    T record;
    engine::FromMessagePack(bytes, record);
    return record;
}
// A short MessagePack text: one byte of 0xa0 plus the length, then the letters, so "id" becomes a2
// 69 64. This form holds for at most 31 bytes.
std::string Key(std::string_view text) { return char(0xa0 + text.size()) + std::string(text); }

} // namespace

TEST_F(SaveFormat, TheRootIsAMapWithoutWhatIsMissing) {
    SavesData save;
    save.UpdateVersions();
    save.abGroup = "x";
    // 0x83 opens a map of three entries. The blocks that are null are not written at all, not even
    // as nil.
    EXPECT_EQ(Written(save), "\x83" + Key("Version") + "\x02" + Key("VersionX") + "\x03" + Key("ab") + Key("x"));
}

TEST_F(SaveFormat, ConstructorValuesThatAreNoDefaultsAreWritten) {
    // A number is left out when it is 0, not when it equals what the constructor sets. So the
    // attempts of 1 and the indexes of -1, which is the byte ff, appear even in an untouched
    // record, and its empty lists as 90.
    EXPECT_EQ(Written(HOEnterData()), "\x86" + Key("hossd") + "\x82" + Key("id") + "\xff" + Key("m") + "\xff" +
                                          Key("lii") + "\x90" + Key("pmi") + "\x90" + Key("hoatt") + "\x01" +
                                          Key("att") + "\x01" + Key("lpci") + "\xff");
}

TEST_F(SaveFormat, DefaultsReadBackAsConstructorValues) {
    HOEnterData data;
    // The other side of that rule: these zeros are not written, and the reader ends up with the
    // constructor's 1, 1 and -1. A 0 in such a field doesn't survive a save.
    data.attempt = data.failAttempt = data.lastPositionConfigIndex = 0;
    data.hoSelectorSaveData->hoMode = 0;
    const auto read = ReadBack<HOEnterData>(Written(data));
    EXPECT_EQ(read.attempt, 1);
    EXPECT_EQ(read.failAttempt, 1);
    EXPECT_EQ(read.lastPositionConfigIndex, -1);
    EXPECT_EQ(read.hoSelectorSaveData->hoMode, 0) << "the one that is always written";
}

TEST_F(SaveFormat, MissingAndEmptyListsDiffer) {
    StringsBlock block;
    // 0x80 is an empty map: a missing list leaves no trace, while an empty one below is written
    // with its key and 90.
    EXPECT_EQ(Written(block), "\x80");
    CreateIfMissing(block.fixes);
    EXPECT_EQ(Written(block), "\x81" + Key("f") + "\x90");
    EXPECT_FALSE(ReadBack<StringsBlock>("\x81" + Key("f") + "\xc0").fixes) << "null is missing";

    // A new room has an empty list under "lii". When the save holds nil there, the list is
    // missing, and the room doesn't count as new.
    EXPECT_TRUE(HOEnterData().HOIsNew());
    EXPECT_FALSE(ReadBack<HOEnterData>("\x81" + Key("lii") + "\xc0").HOIsNew());
}

TEST_F(SaveFormat, BuildingsAreArraysOfThreeNumbers) {
    // Built is written as 4. The building follows as an array of three without keys, so the order
    // of its fields is part of the format.
    LocationSubBlock group{Building::State::Built, MakeShared<std::vector<LocationSaveItem2>>()};
    group.buildings->push_back({7, 2, 3});
    EXPECT_EQ(Written(group), "\x82" + Key("s") + "\x04" + Key("b") + "\x91" + "\x93\x07\x02\x03");

    // Two other shapes are accepted. A bare 7 is a building with only its id, and an array of four
    // gives its first three numbers to the fields.
    const auto list = ReadBack<std::vector<LocationSaveItem2>>("\x92\x07\x94\x05\x01\x02\x09");
    EXPECT_EQ(list[0].saveId, 7);
    EXPECT_EQ(list[0].boughtSkins, 0);
    EXPECT_EQ(list[1].saveId, 5);
    EXPECT_EQ(list[1].boughtSkins, 2);
}

TEST_F(SaveFormat, EventsComeBackAsTheirOwnKind) {
    SpecialEventSaveItem event;
    event.id = "D";
    const auto dice = MakeShared<DiceEventSaveItem>();
    dice->joined = 1;
    dice->currency = 5;
    event.universalSave = dice;
    // The record under "u" is a pair: the number of its kind, here 0x0a, and then its map. The
    // number is what lets the reader create a DiceEventSaveItem.
    const std::string bytes = "\x82" + Key("i") + Key("D") + Key("u") + "\x92\x0a" + "\x83" + Key("ps") + "\x90" +
                              Key("j") + "\x01" + Key("curr") + "\x05";
    EXPECT_EQ(Written(event), bytes);
    const auto read = ReadBack<SpecialEventSaveItem>(bytes).universalSave.As<DiceEventSaveItem>();
    ASSERT_TRUE(read);
    EXPECT_EQ(read->joined, 1);
    EXPECT_EQ(read->currency, 5);
}

TEST_F(SaveFormat, AnEventOfAnUnknownKindCostsOnlyItself) {
    engine::ExpectedErrors errors;
    // No kind has the number 0x63. The reader has to step over the whole record to find the next
    // key, which is why "c" with the value 4 comes after it here.
    const auto read =
        ReadBack<SpecialEventSaveItem>("\x82" + Key("u") + "\x92\x63" + "\x81" + Key("x") + "\x01" + Key("c") + "\x04");
    EXPECT_FALSE(read.universalSave);
    EXPECT_EQ(read.progress, 4);
    EXPECT_TRUE(errors.Contains("Cann't find subclass by id"));
}

TEST_F(SaveFormat, TheAlpacasBoardWritesWhatItInherits) {
    DiceTournamentBlockAlpacas board;
    // One element with the value 6, not six elements.
    board.receivedAlpacas = MakeShared<std::vector<int>>(1, 6);
    board.position = 5;
    board.lap = 2;
    const std::string bytes =
        "\x84" + Key("ra") + "\x91\x06" + Key("rr") + "\x90" + Key("p") + "\x05" + Key("l") + "\x02";
    EXPECT_EQ(Written(board), bytes);
    EXPECT_EQ(ReadBack<DiceTournamentBlockAlpacas>(bytes).position, 5);
}

TEST_F(SaveFormat, OneKeyIsACyrillicLetter) {
    TeamData team;
    team.isCreator = true;
    // The letter takes two bytes in UTF-8, d1 81, so the text's length byte is a2 though it looks
    // like one character. Retyping the key on a Latin keyboard would lose the field in existing
    // saves.
    EXPECT_EQ(Written(team), Bytes("81 a2 d181 c3"));
    EXPECT_TRUE(ReadBack<TeamData>(Bytes("81 a2 d181 c3")).isCreator);
    EXPECT_FALSE(ReadBack<TeamData>(Bytes("81 a1 63 c3")).isCreator) << "the Latin c is another key";
}

TEST_F(SaveFormat, AFractionOfDoubleWidthIsWrittenEvenWhenZero) {
    MaxPayment payment;
    payment.value = 0;
    // cb is a fraction of eight bytes. Unlike the whole numbers above, this field keeps its key
    // when it is 0.
    EXPECT_EQ(Written(payment), Bytes("81 a176 cb 0000000000000000"));
}

TEST_F(SaveFormat, RecordsWithoutKeysAreWrittenByName) {
    PinkLivesSaveData lives;
    lives.count = 50;
    // All five fields are written, the zeros too. The zero bytes are made with std::string(1, 0),
    // because a plain literal would end at them.
    EXPECT_EQ(Written(lives), "\x85" + Key("Count") + "\x32" + Key("Limit") + std::string(1, 0) +
                                  Key("NextRecoveryTime") + std::string(1, 0) + Key("InfinityLeftTime") +
                                  std::string(1, 0) + Key("InfinityFinishTime") + std::string(1, 0));
}

TEST_F(SaveFormat, CurrenciesAreKeyedByNumbersAndAlsoReadFromTexts) {
    ProgressData progress;
    // With both times at 0 the currencies are the only entry left, which keeps the expected bytes
    // free of the clock.
    progress.saveTime = progress.createTime = 0;
    progress.SetCoins(100);
    progress.SetAndAddCurrency(7, SoftCurrencyType::Stars);
    // Coins have the key 0 and Stars the key 2, so this reads 0: 100, 2: 7. The length 5 is needed
    // as the second byte is zero.
    EXPECT_EQ(Written(progress), "\x81" + Key("Currency") + std::string("\x82\x00\x64\x02\x07", 5));
    auto read = ReadBack<ProgressData>("\x81" + Key("Currency") + "\x81" + Key("2") + "\x09");
    EXPECT_EQ(read.Stars(), 9);
}

TEST_F(SaveFormat, PlayTimeIsSavedInWholeSeconds) {
    ProgressData progress;
    progress.playDuration = 12.9f;
    progress.saveTime = 1000;
    const auto read = ReadBack<ProgressData>(Written(progress));
    // The fraction is cut off, not rounded: 12.9 becomes 12.
    EXPECT_EQ(read.playDuration, 12);
    EXPECT_EQ(read.lastUpdateTime, 1000) << "the check for a new day goes on from the save";
}

TEST_F(SaveFormat, WhatOlderSavesKeptAsTextsIsLeftOut) {
    // Four entries: a text, a nil, the offer "a" viewed 5 times, and "a" once more without a
    // count. The first two are dropped, and the repeated one doesn't replace the 5.
    const std::string offers = "\x81" + Key("viewedOffers") + "\x94" + Key("old") + "\xc0" + "\x82" + Key("id") +
                               Key("a") + Key("ov") + "\x05" + "\x81" + Key("id") + Key("a");
    auto history = ReadBack<IAPHistory>(offers);
    EXPECT_EQ(history.GetViewedOffers().size(), 1u) << "and a second entry of one offer doesn't cost the save";
    EXPECT_TRUE(history.IsOfferViewed("a", 5));
    EXPECT_FALSE(ReadBack<IAPHistory>("\x81" + Key("activeOffer") + Key("old")).activeOffer);

    auto save = ReadBack<SavesData>("\x81" + Key("IAPHistoryBlock") + "\x81" + Key("activeOffer") + Key("old"));
    // The text under "activeOffer" gives no offer to carry over, and Fix creates one.
    save.Fix();
    EXPECT_TRUE(save.offersBlock->progressionOffer) << "there is always a record to go on with";
}

TEST_F(SaveFormat, OlderRecordsAreStillUnderstood) {
    // Id and state share one number: 300 * 16 + 2 is 4802, or 0x12c2, with the state in the lowest
    // four bits.
    EXPECT_EQ(Written(QuestSaveItem2{300, QuestState::Building}), Bytes("cd 12c2"));
    const auto quest = ReadBack<QuestSaveItem2>(Bytes("cd 12c2"));
    EXPECT_EQ(quest.saveId, 300);
    EXPECT_EQ(quest.status, QuestState::Building);
    EXPECT_EQ(Written(QuestSaveItem{"q"}), "\x81" + Key("id") + Key("q"));
    // Of the three skins only the one that is a record is kept; the plain texts before and after
    // it are skipped.
    const auto building = ReadBack<LocationSaveItem>("\x81" + Key("Skins") + "\x93" + Key("old") + "\x81" +
                                                     Key("skin") + Key("new") + Key("older"));
    ASSERT_EQ(building.skins->size(), 1u);
    EXPECT_EQ(building.skins->at(0)->skin, "new");
}

// Whoever goes back to an older version for a day finds everything again afterwards.
TEST_F(SaveFormat, WhatANewerVersionHasAddedIsWrittenAgain) {
    std::string newer;
    engine::MessagePackWriter(newer).Json(
        R"({"Version":1,"QB":{"c":"spring","mood":[1,{"a":null}],"d":2},"Pets":{"cat":true},)"
        R"("SE":{"l":[{"i":"Race","laps":1},{"i":"Fair","u":[99,{"x":1}],"tickets":2},{"i":"Regatta"}]}})");
    engine::ExpectedErrors errors; // nobody knows the fair's own record
    auto save = ReadBack<SavesData>(newer);
    save.qb->currentDay = 3;
    std::vector<Shared<SpecialEventSaveItem>>& events = save.specialEvents->list;
    // The list shifts in both directions: "Race" goes, and "Toys" comes in at the front. What was
    // unknown must follow its event and not its position, so "tickets" stays with "Fair", "laps"
    // disappears with "Race", and "Toys" gets neither.
    events.erase(events.begin());
    events[1]->progress = 4;
    events.insert(events.begin(), MakeShared<SpecialEventSaveItem>());
    events[0]->id = "Toys";
    // The second round starts from bytes written here, so the unknown fields have to be kept by
    // each read and not only by the first.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(ReadBack<engine::JsonValue>(Written(save)).json,
                  R"({"Version":1,"QB":{"c":"spring","d":3,"mood":[1,{"a":null}]},)"
                  R"("SE":{"l":[{"i":"Toys"},{"i":"Fair","u":[99,{"x":1}],"tickets":2},{"i":"Regatta","c":4}]},)"
                  R"("Pets":{"cat":true}})");
        save = ReadBack<SavesData>(Written(save));
    }
}

// A room's record doesn't begin with its id, but with what changes each time that it is played.
TEST_F(SaveFormat, APlayedRoomKeepsWhatANewerVersionHasAdded) {
    std::string newer;
    engine::MessagePackWriter(newer).Json(
        R"({"Progress":{"HOEnterData":[{"hossd":{"m":1},"id":4,"mood":1},{"hossd":{"m":1},"id":5,"mood":2}]}})");
    auto save = ReadBack<SavesData>(newer);
    // Both rooms begin with the same "hossd", and now one of them changes. Matching records by
    // their first field would confuse the two or lose one "mood".
    save.progress->GetHOEnterData(5)->hoSelectorSaveData->hoMode = 3;
    const std::string written = ReadBack<engine::JsonValue>(Written(save)).json;
    EXPECT_NE(written.find(R"("mood":1)"), written.npos) << written;
    EXPECT_NE(written.find(R"("mood":2)"), written.npos) << written;
}

TEST_F(SaveFormat, PackedRecordsKeepTheNumbersOfANewerVersionToo) {
    std::string newer;
    engine::MessagePackWriter(newer).Json(R"({"LB":{"s":[{"s":2,"b":[[3,1,1,7,8],[4,0,1],[5,0,1,9]]}]}})");
    auto save = ReadBack<SavesData>(newer);
    SavedList<LocationSaveItem2>& buildings = save.lb->subBlocks->at(0).buildings;
    // The middle building goes and the first one changes its skin. The surplus numbers stay with
    // their ids: 7 and 8 with building 3, 9 with building 5.
    buildings->erase(buildings->begin() + 1);
    buildings->at(0).currentSkin = 2;
    EXPECT_EQ(ReadBack<engine::JsonValue>(Written(save)).json, R"({"LB":{"s":[{"s":2,"b":[[3,2,1,7,8],[5,0,1,9]]}]}})");
}

// A save that has everything: read and written again it stays the same to the byte.
TEST_F(SaveFormat, AWholeSaveSurvivesAnotherRound) {
    SavesData save;
    // Fills in the blocks that the next lines use, and must come before them.
    save.Fix();
    save.progress->GetHOEnterData(4)->lastItemsIds->push_back("rake");
    save.iapHistoryBlock->WritePurchase("pack", 2, 1000, 3);
    save.iapHistoryBlock->AddOfferView("offer", 2);
    const auto event = MakeShared<SpecialEventSaveItem>();
    event->id = "event";
    event->universalSave = MakeShared<DiceAlpacasEventSaveItem>();
    CreateIfMissing(event->partData);
    event->partData->push_back(MakeShared<HOEventSaveData>());
    save.specialEvents->list.push_back(event);

    const std::string bytes = Written(save);
    Clock::Advance(1000); // nothing may take today's time for the saved one
    const Shared<SavesData> read = MakeShared<SavesData>();
    engine::FromMessagePack(bytes, *read);
    EXPECT_EQ(Written(*read), bytes);
    // Fix may only add what is missing. If it changed a repaired save, each start of the game
    // would produce different bytes.
    read->Fix();
    EXPECT_EQ(Written(*read), bytes) << "a second repair finds nothing to do";
}

// A line that was copied with its key reads back well as long as the other field has a value, too.
TEST_F(SaveFormat, EachFieldHasAKeyOfItsOwn) {
    // Classes already visited. Without it a record that can contain its own kind would never let
    // the walk end.
    std::set<const engine::Class*> seen;
    // A std::function, because the walk calls itself by name.
    const std::function<void(const engine::Class&)> look = [&](const engine::Class& record) {
        if (!seen.insert(&record).second) return;
        std::set<std::string> keys;
        // The pointer only fills the parameter for the object; the callback ignores it, so no
        // record has to be created.
        record.ForEachField(this, [&](const engine::Field& field, void*) { // which only names them
            // The set belongs to one class, so different records may share a key. Fields with an
            // empty key are let through.
            EXPECT_TRUE(field.key.empty() || keys.insert(field.key).second) << field.name << ": " << field.key;
            // Lists are unwrapped down to their innermost element, so that the records inside them
            // are checked as well.
            const engine::Type* type = field.type;
            while (type->item) type = type->item;
            if (type->record) look(type->record());
        });
        // A field declared with the base class can hold one of these, and they would not be
        // reached through the fields alone.
        for (const auto subClass : record.subClasses) look(subClass());
    };
    look(engine::ClassOf<SavesData>());
}
