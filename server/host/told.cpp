/*
 * Packs the JSON of one event with LZ4 against a fixed sample of event text, and unpacks it with
 * the same sample. Keep stores what Fold gives, and ReportsIn reads it back through Unfold.
 * Nothing is carried from one call to the next, so each row can be read or deleted without the
 * others.
 */
#include "server/host/told.h"

#include <lz4.h>

namespace server {
namespace {

// What stands in events again and again: only what differs from that is kept. It never changes, as all that lies in the
// tables is read with it.
constexpr std::string_view usual =
    // clang-format off
    R"("n":1,"session":""},"ed":{"d":{"DiceEvent":0.0,"MaxComboUsed":0.0,"MaxPayment":0.0,"PointsCollect":1220.0,"Stamp)"
    R"(Used":0.0,"StarTeam":0.0,"Stars":3.0,"StarsCollect":0.0,"TopKeyKeeper":0.0,"TopStarScore":1.0},"i":{"Attempt":2,)"
    R"("AttemptHO":4,"Bet":0,"BonusTime":0,"BonusTimeItems":0,"BundleVersion":94,"ChestId":0,"Clock":0,"ClockPrefail":0)"
    R"(,"Closeness":100,"CoinsBalance":5529,"CoinsCollect":27,"CoinsSpent":0,"Difficulty":0,"EnergyCollect":0,"EnergySp)"
    R"(ent":5,"Flashlight":0,"GameDay":9,"GoldValue":0,"HardModes":0,"ItemsNotFound":0,"Keys":56,"KeysCollect":1,"KeysH)"
    R"(O":6,"LastCompletedQuest":48,"Magnet":0,"MissTap":0,"Placement":12,"Radar":0,"Range":0,"TimeLeft":125,"TopScore")"
    R"(:0,"TopScoreItems":0,"TopTeam":0,"TopTeamItems":0,"TotalAttempt":54,"TotalKeys":56,"UnlimitedEnergyPack":0,"WinS)"
    R"(treak":0},"s":{"ABGroup":"0","ABTest":"0","HOName":"parlour","LevelVersion":"1","Mode":"words","NotFoundGoal1":")"
    R"(none","NotFoundGoal2":"none","NotFoundGoal3":"none","NotFoundGoal4":"none","NotFoundGoal5":"none","NotFoundGoal6)"
    R"(":"none","Result":"Complete"}}"d":{"MaxPayment":0.0,"StarTeam":0.0},"i":{"AttemptHO":12,"Bet":0,"BundleVersion":)"
    R"(94,"ClockBalance":10,"CoinsBalance":5649,"DiceEvent":0,"Energy":43,"FlashlightBalance":9,"GameDay":9,"HardModes")"
    R"(:0,"KeysBalance":0,"KeysHO":11,"LastCompletedQuest":49,"LevelVersion":0,"MagnetBalance":7,"MaxBet":0,"Placement")"
    R"(:7,"RadarBalance":10,"Stars":6,"StarsBalance":10,"TopKeyKeeper":0,"TopScore":0,"TopStarScore":1,"TopTeam":0,"Tot)"
    R"(alAttempt":54,"TotalKeys":56,"UnlimitedEnergyPack":0}"ed":{"d":{},"i":{"AdsProvider":2,"BundleVersion":94,"Depos)"
    R"(itor":0,"GameDay":9,"LastCompletedQuest":48,"TotalAttempt":54,"TotalKeys":56,"UserSegment":1},"s":{"ABGroup":"0")"
    R"(,"ABTest":"0","Placement":"BankEnergy"}}{"cd":{"app":71,"n":8,"session":"","version":"1.0"},"ed":{"d":{"MaxPayme)"
    R"(nt":0.0},"i":{"BundleVersion":94,"GameDay":9,"LastCompletedQuest":48,"PCEventId":0,"PackId":0,"SegmentId":0,"Tot)"
    R"(alAttempt":54,"TotalKeys":56},"s":{"ABGroup":"0","ABTest":"0","Name":"CharacterDialog","PreviousLocation":"none")"
    R"(}},"sd":{"model":"","os":"Linux"}})";
// clang-format on

constexpr size_t Longest = 128 << 10; // more than any request brings

} // namespace

std::string Fold(const Json& event) {
    // Written without blanks, as the sample is, so that long stretches match. Broken UTF-8 becomes
    // the replacement character; by default dump would throw on it.
    const std::string text = event.dump(-1, ' ', false, Json::error_handler_t::replace);
    LZ4_stream_t stream;
    // Every event gets a fresh stream with only the sample loaded. Were a stream used on, an event
    // could point back into the one before it and couldn't be unpacked alone.
    LZ4_initStream(&stream, sizeof stream);
    LZ4_loadDict(&stream, usual.data(), int(usual.size()));
    // Room for the worst case, as text that doesn't shrink grows a little; the resize below cuts
    // it to what was really written.
    std::string bytes(size_t(LZ4_compressBound(int(text.size()))), '\0');
    bytes.resize(
        size_t(LZ4_compress_fast_continue(&stream, text.data(), bytes.data(), int(text.size()), int(bytes.size()), 1)));
    return bytes;
}

Json Unfold(std::string_view bytes) {
    // An LZ4 block doesn't say how long its text was, so there has to be room for the longest.
    // Text beyond that fails like damaged bytes do.
    std::string text(Longest, '\0');
    const int size = LZ4_decompress_safe_usingDict(bytes.data(), text.data(), int(bytes.size()), int(text.size()),
                                                   usual.data(), int(usual.size()));
    // Damaged bytes give a negative size and so null. Bytes that unpack to something other than
    // JSON give a discarded value instead of an exception; the is_object test in ReportsIn turns
    // both away.
    return size > 0 ? Json::parse(text.data(), text.data() + size, nullptr, false) : Json();
}

} // namespace server
