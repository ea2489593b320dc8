/*
 * Runs the windows of the second camera: one that adds energy when it is closed, one that counts
 * up a reward, and a test scene in which things can be tapped away. The test scene is built on
 * opening, with a task made of all its things. A tap goes through the raycaster to OnSceneClick,
 * which starts the thing's end, and the thing calls ShowLeft when it is gone. Closing that window
 * destroys the scene and releases the hold taken on LocationRest.
 */
#include "hidden_object/classic/second_camera/ar_windows.h"

#include "core/audio/sound_controller.h"
#include "core/scenes/location_rest.h"
#include "data/language/language.h"
#include "data/older_game/game_values.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/sprite.h"
#include "engine/input/input.h"
#include "engine/scene/layout.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/hud/labels.h"
#include "hidden_object/classic/level_config_helper.h"
#include "ui/windows/ui_main_controller.h"

void ARTutorialWindow::Describe(ClassInfo<ARTutorialWindow>& c) {
    c.Base<BaseDialog>();
    METHODS(c, OnCloseClick);
}

void ARTutorialWindow::OnCloseClick() {
    // Keeps a second click on a window that is already closing from adding the energy again.
    if (!IsOpened()) return;
    Close();
    AddUsedEnergy();
}

void ARTutorialWindow::AddUsedEnergy() {
    constexpr int NoLevel = -1;
    GameValues::AddEnergy(HOLevelConfigHelper(NoLevel, NoLevel).GetLevelEnergyCost(), false);
}

// ---- The end

void AR_FinishWindow::Describe(ClassInfo<AR_FinishWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _rewardLabel, _playAgainButton, _doneButton);
    METHODS(c, OnDoneClick, OnPlayAgainClick);
}

// The window is opened before it gets its number, as OnOpen hides the buttons that Reveal shows at
// its end.
void AR_FinishWindow::Show(int coins) {
    const Ref<AR_FinishWindow> window = Windows()->GetWindow<AR_FinishWindow>("AR_FinishWindow");
    window->Open();
    window->SetData(coins);
}

void AR_FinishWindow::SetData(int coins) {
    reward = coins;
    // Ends a count that may still run, so that two of them don't write to the same label.
    StopRoutines();
    StartRoutine(Reveal());
}

void AR_FinishWindow::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Held through the count and for 0.6 seconds after the buttons appear; ShowButtons lets it go.
    lock = Windows()->BlockEscapeButton.Take();
    for (const auto& button : {_playAgainButton, _doneButton}) button->Object().SetActive(false);
}

Routine AR_FinishWindow::Reveal() {
    SoundController::PlaySound(SoundsSFXName::HO_win_score, true);
    co_await CountUp(_rewardLabel, reward, 1);
    SoundController::StopSound(SoundsSFXName::HO_win_score);
    ShowButtons();
}

void AR_FinishWindow::ShowButtons() {
    for (const auto& button : {_playAgainButton, _doneButton}) button->Object().SetActive(true);
    CallLater(0.6, [this] { lock.Release(); });
}

void AR_FinishWindow::OnPlayAgainClick() {
    Close();
    Windows()->GetWindow("ARTutorialWindow")->Open();
}

// ---- The test scene

void SecondCameraWindow::Describe(ClassInfo<SecondCameraWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, things, sprites, words);
    METHODS(c, OnTap);
}

void SecondCameraWindow::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    if (room) return;
    garden = LocationRest::Take();
    engine::AssetStore::Open("oldergame");
    room = engine::AssetStore::Get<engine::Layout>("oldergame", "SecondCamera")->Make();
    const Ref<SceneObject> shelf = room->FindBelow("things"), prefab = room->FindBelow("prefab");
    const int all = int(things.size());
    // Both counts are the number of things, so each of them is part of the task and none is there
    // merely to fill the room.
    creator = std::make_unique<HiddenObjectCreatorAR>(all, all);
    creator->CreateHiddenObjects(things, *shelf, *prefab);
    // They begin at the origin: one after the other they go to the scene's slots, the nearer ones before the others.
    const std::vector<Vector3> slots = room->GetInChildren<HiddenObjectMaskMBAR>()->SlotsPositions();
    for (size_t i = 0; i < creator->TotalItems.size(); ++i) {
        HiddenObjectMBAR& item = *creator->TotalItems[i];
        // The creator draws at random, so `i` says nothing about the place in `things`. The sprite
        // goes by that place: the thing configured at index 2 gets sprites[2], whichever slot it
        // lands in. Too few sprites or slots make at() throw.
        const auto config = std::ranges::find(things, item.Id(), &HOItemConfigNoSprite::hoObjectId);
        item.SetSprite(sprites.at(size_t(config - things.begin())));
        item.Object().SetPosition(slots.at(i));
        item.Object().SetActive(true);
    }
    raycaster = std::make_unique<HiddenObjectRaycasterAR>(room->GetInChildren<engine::Camera>());
    raycaster->OnSceneClickEvent.Add(this, &SecondCameraWindow::OnSceneClick);
    ShowLeft();
}

void SecondCameraWindow::OnDialogStateChanged(DialogState newState) {
    BaseDialog::OnDialogStateChanged(newState);
    if (newState != DialogState::Closed || !room) return;
    room->Destroy();
    garden.Release();
}

void SecondCameraWindow::OnTap() { raycaster->OnClick(engine::Input::Pointer()); }

void SecondCameraWindow::OnSceneClick(Vector3, std::string id) {
    // The id of a miss isn't among the task's keys, so such a tap ends here.
    const auto found = creator->GetTaskItems().find(id);
    if (found == creator->GetTaskItems().end()) return;
    // RemoveCollider needs the collider that AddCollider looks up, so the order counts. The thing
    // stays in the task after its tap; it is the missing collider that keeps it from being hit
    // again.
    found->second->AddCollider();
    found->second->RemoveCollider(); // one tap is enough
    found->second->Interact({}, Action<>(this, &SecondCameraWindow::ShowLeft), false);
}

void SecondCameraWindow::ShowLeft() {
    // A thing calls back after it has let go of its scene object but before that object is
    // destroyed. The reference alone would therefore still count it; with six things and one just
    // gone, the second test gives 5.
    const auto isThere = [](const Ref<HiddenObjectMBAR>& item) {
        return item && item->GetHiddenObject()->GetScenelet();
    };
    const auto left = std::ranges::count_if(creator->TotalItems, isThere);
    words->SetText(engine::Format(Language::Get("Older.SecondCamera.Left", "HiddenObject"), left));
}
