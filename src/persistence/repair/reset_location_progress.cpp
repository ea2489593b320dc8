/*
 * Pays back the keys and coins that a player in the training chapter has spent, then clears that
 * progress. Fix works out both sums first, while quests and skins are still in the save, and opens
 * a dialog that shows them. Closing it starts a routine that pays the sums, empties the lists and
 * reports the end. When the reset isn't due, Fix goes straight to that last step, so the callback
 * runs on either path.
 */
#include "persistence/repair/reset_location_progress.h"

#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/settings/game_settings.h"
#include "core/timing/invoke_helper.h"
#include "engine/files/preferences.h"
#include "journal/windows/reset_first_progress_info_data.h"
#include "location/buildings/buildings_xml_reader.h"
#include "persistence/progress/progress_data.h"
#include "persistence/repair/one_time_fix.h"
#include "persistence/storage_controller.h"
#include "story/quests/quests_xml_reader.h"
#include "ui/windows/ui_main_controller.h"

namespace {

constexpr OneTimeFix resetFix{"ILPR24", 118, 123};

} // namespace

void ResetLocationProgress::Fix(Action<> done) {
    // Stored before the check below, because FixDoneSave may call it within this same call.
    onResetDone = std::move(done);
    DebugLog("Try reset progress v24");
    const bool onFirstLocation = Save()->SavesData()->qb->currentChapter == GameConstants::TRAINING_CHAPTER_NAME;
    if (!resetFix.IsDue(ResourceManager::GetGameSettings()->isLocationResetAvailablev24 && onFirstLocation))
        return FixDoneSave();
    // Both sums follow the prices in the v23 tables. A chapter that isn't found there gives 0
    // keys.
    const auto chapters = QuestsXMLReader::ReadXml("quests_v23").chapters;
    const auto chapter = chapters.find(std::string(GameConstants::TRAINING_CHAPTER_NAME));
    spentKeys = chapter == chapters.end() ? 0 : GetSpentKeys(*Save()->SavesData()->qb, *chapter->second);
    spentCoins = GetRennovationsCosts(*GardenBlock(), BuildingsXMLReader::ReadConfig("buildings_v23"));
    ShowResetPopup();
}

int ResetLocationProgress::GetSpentKeys(const QuestBlock& quests, const Chapter& chapter) {
    int keys = 0;
    for (const Shared<Day>& day : chapter.days)
        for (const Shared<Quest>& quest : day->quests)
            if (quests.IsQuestSaved(quest->saveId, QuestState::Complete)) keys += quest->priceKeys;
    return keys;
}

int ResetLocationProgress::GetRennovationsCosts(const LocationBlock& location,
                                                const OrderedMap<int, Shared<Building>>& buildings) {
    const LocationSubBlock* group = location.FindSubBlock(Building::State::Customizeable);
    if (!group || !group->buildings) return 0;
    int coins = 0;
    // boughtSkins is a bit mask: each option whose bit is set adds its price, so two bought skins
    // at 200 and 300 give 500. Buildings that the table doesn't know are passed over.
    for (const LocationSaveItem2& item : *group->buildings) {
        const auto building = buildings.find(item.saveId);
        if (building == buildings.end()) continue;
        for (const auto& [name, option] : building->second->skinOptions)
            if (item.boughtSkins & SkinBit(*option)) coins += option->price;
    }
    return coins;
}

void ResetLocationProgress::ShowResetPopup() {
    const Ref<BaseDialog> dialog = Windows()->GetWindow("ResetFirstLocationProgressDialog");
    dialog->OnDialogCompletelyClose.Add(this, &ResetLocationProgress::OnClose);
    dialog->Open({}, {ResetFirstProgressInfoData{spentCoins, spentKeys}});
}

void ResetLocationProgress::OnClose() {
    const Ref<BaseDialog> dialog = Windows()->GetWindow("ResetFirstLocationProgressDialog");
    // Without this, the next close of the same window would pay out again.
    dialog->OnDialogCompletelyClose.Remove(this, &ResetLocationProgress::OnClose);
    InvokeHelper::Invoke(OnCloseRoutine(this));
}

Routine ResetLocationProgress::OnCloseRoutine(ResetLocationProgress* object) {
    const Ref<ResetLocationProgress> self(object);
    co_await EndOfFrame();
    co_await EndOfFrame();
    // Pays from the sums kept in the object; counting after ResetProgress would find nothing left
    // to count.
    ProgressData& progress = *Save()->Progress();
    progress.AddCurrency(self->spentKeys, SoftCurrencyType::Keys);
    progress.AddCurrency(self->spentCoins, SoftCurrencyType::Coins);
    if (Save()->SavesData()->qb->dayProgressRewards) Save()->SavesData()->qb->dayProgressRewards->clear();
    ResetProgress();
    self->FixDoneSave();
}

// Empties the items of each group but keeps the groups themselves, and leaves a missing list
// missing. Both day counters go back to 1.
void ResetLocationProgress::ResetProgress() {
    if (const auto& groups = GardenBlock()->subBlocks)
        for (LocationSubBlock& group : *groups)
            if (group.buildings) group.buildings->clear();
    QuestBlock& quests = *Save()->SavesData()->qb;
    if (quests.subBlocks)
        for (QuestSubBlock& group : *quests.subBlocks)
            if (group.quests) group.quests->clear();
    quests.currentDay = quests.currentGlobalDay = 1;
}

void ResetLocationProgress::FixDoneSave() {
    if (!engine::Preferences::Has(resetFix.mark)) {
        engine::Preferences::SetInt(resetFix.mark, 1);
        engine::Preferences::Save();
    }
    // The callback comes last, because the owner needs to keep this object only until it is
    // called.
    resetFix.Done();
    onResetDone();
}
