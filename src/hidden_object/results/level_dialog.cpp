/*
 * Holds what the level windows share. Opening stops the room, refreshes the window's dress and
 * frees its input; both ways of closing let the room go again. The other helpers handle music,
 * counters and the way to the next window or scene. A derived OnOpen has to call this one, or the
 * room runs on and an old input block stays.
 */
#include "hidden_object/results/level_dialog.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "engine/animation/clip_player.h"
#include "engine/text/format.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "match3/sound/audio_assistant.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/dialog_config.h"
#include "ui/windows/skin_switch.h"
#include "ui/windows/ui_main_controller.h"

void LevelDialog::Describe(ClassInfo<LevelDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, configElement, skinSwitchMainUpdater, difficultyTitle, inputBlocker);
}

void LevelDialog::OnCreateDialog() {
    if (configElement) configElement->SetupConfigItems();
}

void LevelDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The hold lasts until one of the two closing methods releases it; any new way of closing must
    // do so too.
    room = StandStill();
    if (configElement) configElement->UpdateConfigItems();
    Dress();
    const Ref<HODifficultyController>& difficulty = Game()->HODifficultyController();
    // The controller may be missing, which counts as no difficulty to show.
    difficultyTitle->SetActive(difficulty && difficulty->IsAvailable());
    // The ways out block the input and leave it so; a window opened again would be dead without
    // this.
    BlockInput(false);
}

void LevelDialog::ActionCloseDialog() {
    BaseDialog::ActionCloseDialog();
    room.Release();
}

void LevelDialog::ActionCloseDialogImmediately() {
    BaseDialog::ActionCloseDialogImmediately();
    room.Release();
}

void LevelDialog::Dress() const {
    if (skinSwitchMainUpdater) skinSwitchMainUpdater->UpdateAll();
}

IGameHudView& LevelDialog::LevelHud() { return *HOEnter().SceneContextReadyData->GameHud; }
HUDManager& LevelDialog::Counters() { return *Windows()->HUDManager; }
void LevelDialog::ShowCounters(TopHUDConstraints which) {
    // Replaces what this window asked for before, so all wanted counters go into one call, as in
    // ENERGY | COINS.
    HudRoom::Of(*this) = HUDWindow::Away(which, BotHUDConstrains::ALL);
}

void LevelDialog::DuckMusic() {
    if (const auto& audio = AudioAssistant::Instance()) audio->FadeMusic(3, 0.5f, 3);
}

void LevelDialog::StopMusic() {
    if (const auto& audio = AudioAssistant::Instance()) audio->StopMusic();
}

void LevelDialog::GoHome() {
    StopMusic();
    SceneLoader& scenes = *SceneLoader::Instance();
    // The buddy scene is the one exception; from anywhere else the way leads to the garden.
    if (scenes.LastSceneName() == GameConstants::BUDDY_SCENE)
        scenes.LoadBuddyScene();
    else
        scenes.LoadGardenScene();
}

void LevelDialog::OpenEnterDialog() {
    StopMusic();
    const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_ENTER);
    window->Open();
    // Played after Open, so that it acts on the opened window. One without a clip player just
    // opens as usual.
    if (const auto clips = window->Get<engine::ClipPlayer>()) clips->Play("DeskStays");
}

std::string LevelDialog::FoundText(int found, int total) {
    return engine::Format("{0}/{1} {2}", found, total, Language::Get("HO.Found", "Journal"));
}
