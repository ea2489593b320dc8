/*
 * Keeps a snapshot of the last hidden-object level, from which its analytics records can be
 * rebuilt later. Two sources fill it: UpdateData takes a completion record and
 * UpdateLevelAttemptData an attempt, and the matching getters give them back. Pair lists shared by
 * both directions do most of the copying; what differs in name, type or access is handled in the
 * methods. The getters also borrow from the other source's half, so both updates should have run
 * for the same level. The buddy event keeps just its own fields and takes the rest from the
 * ordinary snapshot in the save.
 */
#include "persistence/progress/ho_last_session_data.h"

#include "analytics/analytics_controller.h"
#include "persistence/storage_controller.h"
#include "sdk/core/level_attempt_info.h"

// The keys are short and don't always follow the names, as "toy" for lineEvent shows. A new field
// needs a key that no other field here has.
void HOLastSessionData::Describe(ClassInfo<HOLastSessionData>& c) {
    // This flag, the session time and the id in hoId are not filled by the update methods below;
    // whoever keeps the snapshot sets them. The scene id that gets copied is hoSceneId.
    c.Field("IsHOStarted", &HOLastSessionData::isHOStarted).Key("ihos");
    c.Field("LastSessionTime", &HOLastSessionData::lastSessionTime).Key("lst");
    c.Field("HOiD", &HOLastSessionData::hoId).Key("hoid");
    c.Field("bundleVersion", &HOLastSessionData::bundleVersion).Key("bv");
    c.Field("HOSceneId", &HOLastSessionData::hoSceneId).Key("hsi");
    c.Field("HOName", &HOLastSessionData::hoName).Key("hn");
    c.Field("result", &HOLastSessionData::result).Key("r");
    c.Field("gameDay", &HOLastSessionData::gameDay).Key("gd");
    c.Field("lastCompletedQuest", &HOLastSessionData::lastCompletedQuest).Key("lcq");
    c.Field("mode", &HOLastSessionData::mode).Key("mo");
    c.Field("timeLeft", &HOLastSessionData::timeLeft).Key("tl");
    c.Field("attempt", &HOLastSessionData::attempt).Key("a");
    c.Field("keysHO", &HOLastSessionData::keysHO).Key("kho");
    c.Field("keys", &HOLastSessionData::keys).Key("k");
    c.Field("closeness", &HOLastSessionData::closeness).Key("c");
    c.Field("flashlight", &HOLastSessionData::flashlight).Key("f");
    c.Field("magnet", &HOLastSessionData::magnet).Key("ma");
    c.Field("radar", &HOLastSessionData::radar).Key("rd");
    c.Field("clock", &HOLastSessionData::clock).Key("cl");
    c.Field("clockPrefail", &HOLastSessionData::clockPrefail).Key("cp");
    c.Field("coinsCollect", &HOLastSessionData::coinsCollect).Key("cc");
    c.Field("coinsBalance", &HOLastSessionData::coinsBalance).Key("cb");
    c.Field("coinsSpent", &HOLastSessionData::coinsSpent).Key("cs");
    c.Field("energySpent", &HOLastSessionData::energySpent).Key("es");
    c.Field("placement", &HOLastSessionData::placement).Key("p");
    c.Field("missTap", &HOLastSessionData::missTap).Key("mt");
    c.Field("unlimitedEnergyPack", &HOLastSessionData::unlimitedEnergyPack).Key("uep");
    c.Field("topTeam", &HOLastSessionData::topTeam).Key("tt");
    c.Field("royalRush", &HOLastSessionData::royalRush).Key("rr");
    c.Field("buddyEvent", &HOLastSessionData::buddyEvent).Key("be");
    c.Field("topScore", &HOLastSessionData::topScore).Key("ts");
    c.Field("lineEvent", &HOLastSessionData::lineEvent).Key("toy");
    c.Field("topTeamItems", &HOLastSessionData::topTeamItems).Key("tti");
    c.Field("bonusTime", &HOLastSessionData::bonusTime).Key("bt");
    c.Field("bonusTimeItems", &HOLastSessionData::bonusTimeItems).Key("bti");
    c.Field("topScoreItems", &HOLastSessionData::topScoreItems).Key("tsi");
    c.Field("coinMode", &HOLastSessionData::coinMode).Key("cm");
    c.Field("hardMode", &HOLastSessionData::hardMode).Key("hm");
    c.Field("range", &HOLastSessionData::range).Key("rn");
    c.Field("bet", &HOLastSessionData::bet).Key("b");
    c.Field("itemsNotFound", &HOLastSessionData::itemsNotFound).Key("inf");
    c.Field("notFoundGoals", &HOLastSessionData::notFoundGoals).Key("nfg");
    c.Field("totalKeys", &HOLastSessionData::totalKeys).Key("tk");
    c.Field("totalAttempts", &HOLastSessionData::totalAttempts).Key("ta");
    c.Field("difficulty", &HOLastSessionData::difficulty).Key("diff");
    c.Field("winStreak", &HOLastSessionData::winStreak).Key("ws");
    c.Field("chestId", &HOLastSessionData::chestId).Key("cid");
    c.Field("attemptHO", &HOLastSessionData::attemptHO).Key("aho");
    c.Field("successHO", &HOLastSessionData::successHO).Key("sho");
    c.Field("keysCollect", &HOLastSessionData::keysCollect).Key("kc");
    c.Field("keysBalance", &HOLastSessionData::keysBalance).Key("kb");
    c.Field("energyCollect", &HOLastSessionData::energyCollect).Key("ec");
    c.Field("maxPayment", &HOLastSessionData::maxPayment).Key("mp");
    // The group from the attempt. The one from the completion record is abTestGroup, with the key
    // "abtg".
    c.Field("abGroup", &HOLastSessionData::abGroup).Key("ab");
    c.Field("abTest", &HOLastSessionData::abTest).Key("abt");
    c.Field("abTestGroup", &HOLastSessionData::abTestGroup).Key("abtg");
    c.Field("isTutorial", &HOLastSessionData::isTutorial).Key("it");
    c.Field("levelId", &HOLastSessionData::levelId).Key("lid");
    c.Field("typeId", &HOLastSessionData::typeId).Key("tid");
    c.Field("totalItemsCount", &HOLastSessionData::totalItemsCount).Key("tic");
    c.Field("attemptLAI", &HOLastSessionData::attemptLAI).Key("ati");
    c.Field("collectedItemsCount", &HOLastSessionData::collectedItemsCount).Key("cic");
    c.Field("modeLAI", &HOLastSessionData::modeLAI).Key("mi");
    c.Field("failAttempt", &HOLastSessionData::failAttempt).Key("fa");
    c.Field("stepsLim", &HOLastSessionData::stepsLim).Key("sl");
    c.Field("addSteps", &HOLastSessionData::addSteps).Key("as");
    c.Field("unusedSteps", &HOLastSessionData::unusedSteps).Key("us");
    c.Field("goldValue", &HOLastSessionData::goldValue).Key("gv");
    c.Field("newDepositor", &HOLastSessionData::newDepositor).Key("nd");
    c.Field("gross", &HOLastSessionData::gross).Key("gr");
    c.Field("levelVer", &HOLastSessionData::levelVer).Key("lv");
    c.Field("levelDate", &HOLastSessionData::levelDate).Key("ld");
    // Has no place in the pair lists, because an attempt gives and takes it through methods.
    c.Field("isDepositor", &HOLastSessionData::isDepositor).Key("isd");
    c.Field("goal3", &HOLastSessionData::goal3).Key("g3");
    c.Field("crown", &HOLastSessionData::crown).Key("cr");
    // A record of its own with its own update method; UpdateData of this class leaves it alone.
    c.Field("buddyEventData", &HOLastSessionData::buddyEventData).Key("LSDB");
    c.Field("lastTask", &HOLastSessionData::lastTask).Key("ltk");
    c.Field("taskBefore", &HOLastSessionData::taskBefore).Key("tbf");
    c.Field("rooms", &HOLastSessionData::rooms).Key("rms");
}

// Keeps the rooms in order of their last visit, each once, and the tasks of the last two calls.
void HOLastSessionData::Remember(int room, const std::vector<std::string>& task) {
    CreateIfMissing(rooms);
    // Removing the room before appending it moves it to the end: 1, 2, 3 and then room 2 gives 1,
    // 3, 2.
    std::erase(*rooms, room);
    rooms->push_back(room);
    // The former last task moves back one place and a fresh copy of the new one takes over. After
    // tasks A, B and C, lastTask is C and taskBefore is B; A is gone. After the first call
    // taskBefore is whatever lastTask was, possibly nothing.
    taskBefore = std::exchange(lastTask, MakeShared<std::vector<std::string>>(task));
}

namespace {

// What a snapshot takes from a completion record and gives back as it was.
template <class Session, class Completion, class F>
void ForEachPair(Session& session, Completion& completion, F&& copy) {
    // One list serves both directions: the function passed in decides which side is written, and
    // the template lets the other side be const. A pair added here is therefore copied both when
    // taking the snapshot and when giving it back, and its types must be assignable both ways.
    copy(session.bundleVersion, completion.bundleVersion);
    copy(session.hoSceneId, completion.HOSceneId);
    copy(session.hoName, completion.HOName);
    copy(session.result, completion.result);
    copy(session.gameDay, completion.gameDay);
    copy(session.lastCompletedQuest, completion.lastCompletedQuest);
    copy(session.mode, completion.mode);
    copy(session.timeLeft, completion.timeLeft);
    copy(session.attempt, completion.attempt);
    copy(session.keysHO, completion.keysHO);
    copy(session.keys, completion.keys);
    copy(session.closeness, completion.closeness);
    copy(session.flashlight, completion.flashlight);
    copy(session.magnet, completion.magnet);
    copy(session.radar, completion.radar);
    copy(session.clock, completion.clock);
    copy(session.clockPrefail, completion.clockPrefail);
    copy(session.coinsCollect, completion.coinsCollect);
    copy(session.coinsBalance, completion.coinsBalance);
    copy(session.coinsSpent, completion.coinsSpent);
    copy(session.energySpent, completion.energySpent);
    copy(session.placement, completion.placement);
    copy(session.missTap, completion.missTap);
    copy(session.unlimitedEnergyPack, completion.unlimitedEnergyPack);
    copy(session.topTeam, completion.topTeam);
    copy(session.royalRush, completion.royalRush);
    copy(session.buddyEvent, completion.buddyEvent);
    copy(session.topScore, completion.topScore);
    copy(session.lineEvent, completion.lineEvent);
    copy(session.topTeamItems, completion.topTeamItems);
    copy(session.bonusTime, completion.bonusTime);
    copy(session.bonusTimeItems, completion.bonusTimeItems);
    copy(session.topScoreItems, completion.topScoreItems);
    copy(session.coinMode, completion.coinMode);
    copy(session.hardMode, completion.hardMode);
    copy(session.range, completion.range);
    copy(session.bet, completion.bet);
    copy(session.itemsNotFound, completion.itemsNotFound);
    // The goals that were not found are missing from this list because the snapshot holds them
    // through a pointer and the completion by value, so plain assignment won't do.
    copy(session.totalKeys, completion.totalKeys);
    copy(session.totalAttempts, completion.totalAttempts);
    copy(session.difficulty, completion.difficulty);
    copy(session.winStreak, completion.winStreak);
    copy(session.chestId, completion.chestId);
    copy(session.attemptHO, completion.attemptHO);
    copy(session.successHO, completion.successHO);
    copy(session.keysCollect, completion.keysCollect);
    copy(session.keysBalance, completion.keysBalance);
    copy(session.energyCollect, completion.energyCollect);
    copy(session.maxPayment, completion.maxPayment);
    // The test is paired but its group is not: abGroup of the snapshot belongs to the attempt, and
    // pairing it here would let one source overwrite the other.
    copy(session.abTest, completion.abTest);
}

// The same for an attempt.
template <class Session, class Attempt, class F> void ForEachAttemptPair(Session& session, Attempt& attempt, F&& copy) {
    // This is the group that the snapshot keeps under the same name; the completion's group goes
    // to abTestGroup.
    copy(session.abGroup, attempt.abGroup);
    copy(session.isTutorial, attempt.isTutorial);
    copy(session.levelId, attempt.levelId);
    copy(session.typeId, attempt.typeId);
    // From here on some names differ. The attempt has general fields, and for these levels goal1
    // carries the number of items in total.
    copy(session.totalItemsCount, attempt.goal1);
    copy(session.goal3, attempt.goal3);
    // goal2 is left out of the list, as GetLevelAttemptInfo fills it from the scene id.
    copy(session.attemptLAI, attempt.goal4);
    // These three carry the collected items, the mode and the failed attempts. Their order
    // matters, since a swap would still compile if the types agree.
    copy(session.collectedItemsCount, attempt.tilesRec1);
    copy(session.modeLAI, attempt.tilesRec2);
    copy(session.failAttempt, attempt.tilesRec3);
    copy(session.stepsLim, attempt.stepsLim);
    copy(session.addSteps, attempt.addSteps);
    copy(session.unusedSteps, attempt.unusedSteps);
    copy(session.goldValue, attempt.goldValue);
    copy(session.newDepositor, attempt.newDepositor);
    copy(session.gross, attempt.gross);
    copy(session.levelVer, attempt.levelVer);
    copy(session.levelDate, attempt.levelVerDate);
    copy(session.crown, attempt.crown);
}

} // namespace

// Overwrites the completion's half of the snapshot; fields that come from the attempt alone, such
// as levelVer and crown, keep their values.
void HOLastSessionData::UpdateData(const DTOCompleteHO& completion) {
    ForEachPair(*this, completion, [](auto& ours, const auto& theirs) { ours = theirs; });
    // A new list is made for each call, so the snapshot doesn't change along with the completion
    // record.
    notFoundGoals = MakeShared<std::vector<std::string>>(completion.notFoundGoals);
    abTestGroup = completion.abGroup;
}

// Builds a new record, so the caller may change it without touching the snapshot.
DTOCompleteHO HOLastSessionData::GetHOLastSessionData() const {
    DTOCompleteHO completion;
    ForEachPair(*this, completion, [](const auto& ours, auto& theirs) { theirs = ours; });
    // Without a saved list the goals of the new record stay as its constructor left them.
    if (notFoundGoals) completion.notFoundGoals = *notFoundGoals;
    completion.abGroup = abTestGroup;
    // UpdateData doesn't take this value; it comes from UpdateLevelAttemptData, so without that
    // call it is whatever the snapshot held before.
    completion.levelVer = levelVer;
    return completion;
}

// The counterpart of UpdateData for the attempt's half. It leaves the result, the boosters and the
// coins alone, though GetLevelAttemptInfo reads them too.
void HOLastSessionData::UpdateLevelAttemptData(const LevelAttemptInfo& levelAttempt) {
    ForEachAttemptPair(*this, levelAttempt, [](auto& ours, const auto& theirs) { ours = theirs; });
    isDepositor = levelAttempt.IsDepositorClient();
}

LevelAttemptInfo HOLastSessionData::GetLevelAttemptInfo() const {
    LevelAttemptInfo info;
    ForEachAttemptPair(*this, info, [](const auto& ours, auto& theirs) { theirs = ours; });
    // The values from here to the events come from the completion's half, so UpdateData must have
    // run for the same level; otherwise the attempt would be mixed with another level's result.
    info.bundleVersion = bundleVersion;
    info.goal2 = hoSceneId;
    info.coinsSpent = coinsSpent;
    // The text must match exactly; an empty result or any other word counts as not completed.
    info.completed = result == "Complete";
    info.completedType = AnalyticsUtils::GetCompleteType(result);
    // With radar 1, clock 0, magnet 2 and flashlight 1 this is 4. The clock offered under
    // clockPrefail isn't part of the sum.
    info.boostsOnLvl = radar + clock + magnet + flashlight;
    // The position tells the boosters apart, so the order is fixed: the same example gives 1, 2,
    // 0, 1. The target array needs room for four.
    const int boosters[] = {flashlight, magnet, clock, radar};
    std::copy(std::begin(boosters), std::end(boosters), info.onLvlBooster);
    // Again the position carries the meaning: top score, bonus time, top team, line event. Other
    // events of the snapshot, such as royalRush, have no place in this array.
    const int events[] = {topScore, bonusTime, topTeam, lineEvent};
    std::copy(std::begin(events), std::end(events), info.eventAvailable);
    info.SetIsDepositorClient(isDepositor);
    return info;
}

// Takes over just what the buddy event adds. The ordinary part of the completion is not stored
// here and has to reach the save's own snapshot through HOLastSessionData::UpdateData.
void HOLastSessionDataBuddyEvent::UpdateData(const DTOCompleteHOVX& buddyCompletion) {
    level = buddyCompletion.level;
    tryNumber = buddyCompletion.Try;
    pcEventId = buddyCompletion.pcEventId;
    eventTime = buddyCompletion.eventTime;
    pinkUnlimitedEnergy = buddyCompletion.pinkUnlimitedEnergy;
}

// Joins the ordinary snapshot in the current save with the fields of this event. That snapshot
// must exist and be of the same level, since it is read from the save and not from the object that
// holds this one.
DTOCompleteHOVX HOLastSessionDataBuddyEvent::GetHOLastSessionBudyEventData() const {
    DTOCompleteHOVX completion;
    // The cast limits the assignment to the base part, as the getter returns a plain
    // DTOCompleteHO.
    static_cast<DTOCompleteHO&>(completion) = Save()->SavesData()->lastSessionHOData->GetHOLastSessionData();
    // Records of this event never carried these.
    completion.coinMode = completion.successHO = 0;
    // The clearing has to follow the assignment above, which would otherwise bring the values
    // back.
    completion.maxPayment = 0;
    completion.abTest.clear();
    completion.abGroup.clear();
    completion.levelVer = 0;

    // The base assignment can't fill these, so they are set one by one, mirroring UpdateData.
    completion.level = level;
    completion.Try = tryNumber;
    completion.pcEventId = pcEventId;
    completion.eventTime = eventTime;
    completion.pinkUnlimitedEnergy = pinkUnlimitedEnergy;
    return completion;
}
