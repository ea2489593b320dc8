/*
 * Decides which boosters can be picked before a level and unlocks them as their conditions are
 * met. Picks go through SelectBooster, which turns locked types away and reports the outcome by
 * event. Counts and locks are asked of the game each time, so only the pick and the settings are
 * kept here. TryShowFUE walks the settings in their order and stops at the first tutorial, leaving
 * later rows to another call.
 */
#include "hidden_object/entry/pre_level_booster_controller.h"

#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "tutorial/fue_controller.h"

void PreLevelBoosterSettings::BoosterSettingItem::Describe(ClassInfo<BoosterSettingItem>& c) {
    FIELDS(c, boosterType, unlockCondition, fue);
}

void PreLevelBoosterSettings::Describe(ClassInfo<PreLevelBoosterSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, boosters);
}

// The first row of a type decides. A type without a row counts as not unlocked, whereas a row's
// own condition is left to IsMet.
bool PreLevelBoosterSettings::GetUnlockCondition(BoosterType type) const {
    for (const BoosterSettingItem& item : boosters)
        if (item.boosterType == type) return IsMet(item.unlockCondition);
    return false;
}

void PreLevelBoosterController::SetBoosterSettingsDefault() {
    // Without a loader the settings stay as they were, which is empty after construction.
    // TryShowFUE reads them unchecked, so they must be set by then.
    if (!AssetBundlesLoader::HasInstance()) return;
    boosterSettings = AssetBundlesLoader::Instance()->GetBundleAssetByName<PreLevelBoosterSettings>(
        "settings", "PreLevelBoosterSettingsDefault");
}

void PreLevelBoosterController::SetBoosterSettings(const Ref<PreLevelBoosterSettings>& settings) {
    if (settings) boosterSettings = settings;
}

void PreLevelBoosterController::SelectBooster(BoosterType type) {
    if (BoosterLocked(type)) return;
    const bool isOwned = HasBooster(type);
    // Picking a type twice keeps one entry, though the event is raised again. When the player has
    // none, nothing is added and the event carries false, which lets a listener offer the shop.
    if (isOwned && !IsBoosterSelected(type)) SelectedBoosters.push_back(type);
    if (isOwned) Game()->FUE()->OnBoosterTakenAlong(type);
    OnSelectBooster.Raise(type, isOwned);
}

bool PreLevelBoosterController::IsBoosterSelected(BoosterType type) const {
    return std::find(SelectedBoosters.begin(), SelectedBoosters.end(), type) != SelectedBoosters.end();
}

bool PreLevelBoosterController::UseBooster(BoosterType type) { return Game()->UseBooster(type); }
int PreLevelBoosterController::GetBoosterCount(BoosterType type) { return Game()->GetBoosterCount(type); }
bool PreLevelBoosterController::BoosterLocked(BoosterType type) { return Game()->BoosterLocked(type); }

void PreLevelBoosterController::TryShowFUE() {
    const FUEController& tutorials = *Game()->FUE();
    if (tutorials.IsFUEDialogOpened()) return;
    for (const auto& item : boosterSettings->boosters) {
        const bool isLocked = BoosterLocked(item.boosterType), isNew = tutorials.CanShowFUE(item.fue);
        // The clock may have been unlocked in a level, and a lesson that came to nothing comes again.
        if ((!isLocked && !isNew) || !boosterSettings->GetUnlockCondition(item.boosterType)) continue;
        // Say the first row is unlocked and its lesson seen, the second is due without a lesson,
        // and the third is due with one: the first is skipped, the second unlocked, the third
        // unlocked and shown, and later rows wait.
        if (isLocked) Game()->UnlockBooster(item.boosterType);
        if (isNew) return ShowFUE(item.fue);
    }
}

void PreLevelBoosterController::ShowFUE(FUEId id) {
    const Shared<FUEConfig> tutorial = Game()->FUE()->CreateFUEConfig(id);
    // Added before ShowFue, so the event can't be missed. Rows still locked at that time are left
    // out and keep their own tutorial.
    tutorial->OnFUESeen.Add(this, [this](const Ref<FUEConfig>&) {
        // One tutorial does for all that are there by now.
        for (const auto& item : boosterSettings->boosters)
            if (!BoosterLocked(item.boosterType)) Game()->FUE()->SaveFueAsViewed(item.fue, false);
    });
    Game()->FUE()->ShowFue(tutorial);
}
