/*
 * Turns numbers pasted from a table into the rules of classic levels and of what is found in them,
 * and writes these as content files. Text is cut into pieces, the pieces become numbers, and these
 * go into one chosen field of the level's steps, one number for each star. HOLevelConfigCreator
 * builds a new level, for which the steps must be made first; HOLevelConfigEditor changes an
 * existing one and saves after each list. HOCollectionConfigCreator does the same work for drops.
 */
#include "devtools/authoring/level_rules.h"

#include "devtools/authoring/config_loader_in_editor.h"
#include "devtools/authoring/project.h"
#include "engine/assets/asset_store.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "hidden_object/classic/rules.h"

using RuleStep = HOLevelConfig::HOSceneStar;

// Separators in a row count as one, so an empty cell vanishes and later values move up: "10", two
// tabs and "20" give two pieces.
static std::vector<std::string> RulePieces(const std::string& text, const char* separators = "\r\n\t ") {
    std::vector<std::string> pieces;
    for (size_t start = 0; (start = text.find_first_not_of(separators, start)) != text.npos;) {
        const size_t end = std::min(text.find_first_of(separators, start), text.size());
        pieces.push_back(text.substr(start, end - start));
        start = end;
    }
    return pieces;
}

// What is no number counts as 0.
static std::vector<int> RuleNumbers(const std::vector<std::string>& pieces) {
    std::vector<int> numbers(pieces.size());
    for (size_t i = 0; i < pieces.size(); ++i) engine::ParseNumber(pieces[i], numbers[i]);
    return numbers;
}

// `field` says which number of a step is set, so one function serves scores, items, coins and
// energy. The check comes before any change: with 10 stars, 9 numbers change nothing, and of 12
// numbers the last two are ignored.
static void SetRuleSteps(HOLevelConfig& config, const std::vector<int>& numbers, int RuleStep::*field) {
    if (numbers.size() < config.starArray.size())
        return Log::Error(engine::Format("level {0} has {1} stars, not {2}", config.levelId, config.starArray.size(),
                                         numbers.size()));
    if (field == &RuleStep::rewardPoints) Log::Info(engine::Format("Lines {0}", numbers.size()));
    for (size_t i = 0; i < config.starArray.size(); ++i) {
        config.starArray[i].*field = numbers[i];
        if (field == &RuleStep::rewardPoints) Log::Info(engine::Format("Star {0} score {1}", i + 1, numbers[i]));
    }
}

namespace QZ::HOEditor {

Shared<HOLevelConfigSO> HOLevelConfigCreator::CreateAsset(int sceneId, int levelId, const std::string& hoName) {
    const auto so = MakeShared<HOLevelConfigSO>();
    engine::AssetStore::Open("oldergame");
    // The last classic level is the starting point, so that rules that nobody types have its
    // values. Without classic rules the config keeps its defaults.
    if (const auto rules = engine::AssetStore::Get<ClassicRules>("oldergame", "Rules"); rules && !rules->rooms.empty())
        so->config = rules->Levels().back();
    // Set after the copying, which would otherwise bring back the number and name of the level it
    // began from.
    so->config.SetId(sceneId, levelId, hoName);
    so->config.SetLocale(engine::Format("HiOb:ho_{0}:name", levelId));
    return so;
}

void HOLevelConfigCreator::SetStarsCount(HOLevelConfigSO& so, int starCount) {
    // A negative count gives no steps. The steps that came with the copied level are thrown away
    // here, along with their values.
    so.config.starArray.assign(size_t(std::max(starCount, 0)), {});
}

static void SetRuleList(HOLevelConfigSO& so, const std::string& text, int RuleStep::*field, const char* what) {
    // An empty text is no error: the field stays as it is in each step.
    if (text.empty()) return Log::Info(std::string(what) + " string is Empty");
    // Blanks separate here as well as tabs and line breaks, so "10 10  20" is three numbers.
    SetRuleSteps(so.config, RuleNumbers(RulePieces(text)), field);
}

void HOLevelConfigCreator::ChangeScores(HOLevelConfigSO& so, const std::string& scores) {
    SetRuleList(so, scores, &RuleStep::rewardPoints, "Scores");
}
void HOLevelConfigCreator::ChangeTaskItems(HOLevelConfigSO& so, const std::string& items) {
    SetRuleList(so, items, &RuleStep::taskItems, "TaskItems");
}
void HOLevelConfigCreator::ChangeSceneItems(HOLevelConfigSO& so, const std::string& items) {
    SetRuleList(so, items, &RuleStep::sceneItems, "SceneItems");
}
void HOLevelConfigCreator::ChangeWinCoinsBonus(HOLevelConfigSO& so, const std::string& coins) {
    SetRuleList(so, coins, &RuleStep::winBonusCoins, "WinCoinsBonus");
}

void HOLevelConfigCreator::ChangeEnergy(HOLevelConfigSO& so, int energyCost) {
    // One price for the steps that exist now, so the number of stars has to be set before.
    for (RuleStep& step : so.config.starArray) step.energyCost = energyCost;
}

void HOLevelConfigCreator::ChangeWalkthroughBonus(HOLevelConfigSO& so, const std::string& coins) {
    if (coins.empty()) return Log::Info("WalkthroughBonus string is Empty");
    // This list belongs to the level and not to its steps, so its length needn't match the number
    // of stars.
    so.config.attemptCoinReward = RuleNumbers(RulePieces(coins));
}

void HOLevelConfigCreator::SetFirstTaskItems(HOLevelConfigSO& so, const std::string& things) {
    if (things.empty()) return Log::Info("FirstTaskItems string is Empty");
    so.config.startItems = RulePieces(things);
    // The names are kept in any case. They are checked against the room's things only where the
    // room is already cooked.
    if (const auto room = HOConfigLoaderInEditor::LoadSceneConfig(so.config.sceneId, so.config.levelId))
        so.CheckStartItems(*room);
}

template <class T> static void WriteRules(const std::string& file, const char* itsClass, const T& config) {
    const std::string rules = engine::ToJson(config, engine::RecordStyle::Content);
    // Doubled braces stand for single ones in the format, which gives {"class": "HOLevelConfigSO",
    // "config": ...}. The path is reported only when the writing succeeded.
    if (Project::Write(file, engine::Format("{{\"class\": \"{0}\", \"config\": {1}}}\n", itsClass, rules)))
        Log::Info("content/" + file);
}

void HOLevelConfigCreator::SaveChanges(const HOLevelConfigSO& so) {
    WriteRules(engine::Format("oldergame/levels/{0}.json", so.config.levelId), "HOLevelConfigSO", so.config);
}

// ---- Collections

void HOCollectionConfigCreator::SetChanceToGetItems(HOCollectionConfigSO& so, const std::string& percents) {
    std::string numbers = percents;
    // "75%", "15%", "5%" and "5%" with tabs between them become 75, 15, 5 and 5.
    std::erase(numbers, '%');
    so.config.chanceToGetItems = RuleNumbers(RulePieces(numbers, "\r\n\t"));
}

void HOCollectionConfigCreator::SetRatio(HOCollectionConfigSO& so, const std::string& ratios,
                                         const std::string& items) {
    const std::vector<std::string> pieces = RulePieces(items, "\r\n\t");
    const std::vector<int> often = RuleNumbers(RulePieces(ratios, "\r\n\t"));
    // Checked before the old list is cleared, so a refusal leaves the drops as they were. Surplus
    // ratios are ignored.
    if (often.size() < pieces.size())
        return Log::Error(engine::Format("{0} items have only {1} ratios", pieces.size(), often.size()));
    so.config.itemsDropRate.clear();
    for (size_t i = 0; i < pieces.size(); ++i) {
        ItemDropRate& rate = so.config.itemsDropRate.emplace_back();
        rate.ratio = often[i];
        // What follows the last underscore holds both numbers: the last digit is the item, the
        // digits before it the collection. "find_123" is item 3 of collection 12, so an item's
        // number has a single digit. Without an underscore both numbers keep their defaults.
        const std::string id =
            pieces[i].find('_') == std::string::npos ? "" : pieces[i].substr(pieces[i].rfind('_') + 1);
        if (!id.empty()) {
            engine::ParseNumber(id.substr(id.size() - 1), rate.itemId);
            engine::ParseNumber(id.substr(0, id.size() - 1), rate.collectionId);
        }
        Log::Info(
            engine::Format("CollectionId: {0} itemId: {1} ratio: {2}", rate.collectionId, rate.itemId, rate.ratio));
    }
}

void HOCollectionConfigCreator::AddCharger(HOCollectionConfigSO& so, ChargerId charger) {
    // This appends to the drops that are there, so two calls give two entries.
    so.config.itemsDropRate.push_back({{0, int(charger)}, 1});
}

void HOCollectionConfigCreator::SaveChanges(const HOCollectionConfigSO& so, int levelId) {
    // The same path that CreateAllConfigs looks at: a file written here first is kept there in
    // place of the model's.
    WriteRules(engine::Format("builtin/GameConfiguration/HOCollections/{0}_HOCollection.json", levelId),
               "HOCollectionConfigSO", so.config);
}

} // namespace QZ::HOEditor

namespace QZ::HO {

void HOLevelConfigEditor::Describe(ClassInfo<HOLevelConfigEditor>& c) {
    c.Base<Component>();
    FIELDS(c, _levelConfig, energyCost, scores, sceneItems, taskItems, winBonusCoinsForStarLevel,
           winBonusCoinsForCoinLevel);
    METHODS(c, SetAllConfig, ChangeEnergyCost, ChangeSceneItems, ChangeScores, ChangeTaskItems, ChangeWinCoinsBonus);
}

// Blanks don't separate here.
void HOLevelConfigEditor::SetSteps(const std::string& numbers, int RuleStep::*field) {
    // An empty field means no change, and nothing is saved for it. For any other text _levelConfig
    // must already be set.
    if (numbers.empty()) return;
    SetRuleSteps(_levelConfig->config, RuleNumbers(RulePieces(numbers, "\r\n\t")), field);
    Save();
}

// The lists are handled one by one, each with its own saving, so one that is refused doesn't hold
// up those after it.
void HOLevelConfigEditor::SetAllConfig() {
    ChangeEnergyCost();
    ChangeSceneItems();
    ChangeScores();
    ChangeTaskItems();
    ChangeWinCoinsBonus();
}

void HOLevelConfigEditor::ChangeEnergyCost() {
    // Here the energy is a list with a number for each star, unlike the single price that
    // HOLevelConfigCreator takes.
    SetSteps(energyCost, &RuleStep::energyCost);
    if (!energyCost.empty()) Log::Info("Change Energy Cost");
}
void HOLevelConfigEditor::ChangeSceneItems() { SetSteps(sceneItems, &RuleStep::sceneItems); }
void HOLevelConfigEditor::ChangeScores() { SetSteps(scores, &RuleStep::rewardPoints); }
void HOLevelConfigEditor::ChangeTaskItems() { SetSteps(taskItems, &RuleStep::taskItems); }

void HOLevelConfigEditor::ChangeWinCoinsBonus() {
    // The pieces of the first list serve only to report their count, since SetSteps cuts the text
    // up again itself.
    const std::vector<std::string> stars = RulePieces(winBonusCoinsForStarLevel, "\r\n\t"),
                                   coins = RulePieces(winBonusCoinsForCoinLevel, "\r\n\t");
    if (!stars.empty()) Log::Info(engine::Format("WIN BONUS STAR COUNT {0}", stars.size()));
    SetSteps(winBonusCoinsForStarLevel, &RuleStep::winBonusCoins);
    // The two lists are independent: without coins the former attemptCoinReward stays, even if the
    // bonus for the stars has just changed.
    if (coins.empty()) return;
    Log::Info(engine::Format("WIN BONUS COIN COUNT {0}", coins.size()));
    _levelConfig->config.attemptCoinReward = RuleNumbers(coins);
    Save();
}

} // namespace QZ::HO
