/*
 * Holds three story windows: the heroine who reacts beside another window, the player of a
 * cutscene, and the photo of a day. The cutscene window stays open while someone has a hold on it
 * or a queue of its own windows is unfinished. The end of a scene, of the last hold or of such a
 * queue leads to TryToClose, and Close itself checks again whether it may. The heroine's window
 * shows a first look, and a routine changes it to a calmer one.
 */
#include "story/dialogues/story_windows.h"

#include "core/audio/place_music.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/language/localized_asset.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/screen.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "events/fair/custom_window_queue.h"
#include "location/camera/camera_controller.h"
#include "location/environment/day_controller.h"
#include "story/actions/catalogue.h"
#include "story/dialogues/half_figure.h"
#include "story/scenarios/action_manager.h"

// ---- The heroine

void CharacterSpineDialog::Describe(ClassInfo<CharacterSpineDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, rootTr, characterSpine, smallCharacterSize, tabletCharacterSize, defaultCharacterScale, aspeckToCheck);
}

void CharacterSpineDialog::Show(bool rightSide, bool smallOrvina, std::string first, std::string then) {
    isSmallOrvina = smallOrvina;
    UpdateCharacterScale();
    FlipChatacter(rightSide);
    if (!IsOpened()) Open();
    // A reaction still waiting for its second look would otherwise put it over the new one.
    StopRoutines();
    StartRoutine(Act("Orvina " + first, "Orvina " + then));
}

// The texts are taken by value because the routine goes on after Show has returned. For the happy
// one it shows "Orvina laugh wave" and, 1.4 seconds later, "Orvina joy", which has no pose and so
// falls back to "rest".
Routine CharacterSpineDialog::Act(std::string first, std::string then) {
    characterSpine->SetLook(first);
    characterSpine->Bounce();
    co_await Seconds(1.4f);
    characterSpine->SetLook(then);
}

void CharacterSpineDialog::UpdateCharacterScale() {
    // With 1.34, a screen of 1024 by 768 is a tablet, since 1024 is less than 1029.12; one of 1920
    // by 1080 is not, since 1447.2 is less than 1920. The small size goes before both.
    const bool isTablet = float(engine::Screen::Width()) < aspeckToCheck * float(engine::Screen::Height());
    const Vector2 size = isSmallOrvina ? smallCharacterSize : isTablet ? tabletCharacterSize : defaultCharacterScale;
    // The size goes to the parent, because Bounce animates the scale of the figure itself. This
    // runs every frame, so it writes only when something has changed.
    SceneObject& holder = *characterSpine->Object().Parent();
    if (holder.LocalScale().XY() != size) holder.SetLocalScale({size.x, size.y, 1});
}

void CharacterSpineDialog::FlipChatacter(bool isRightSideCharacter) {
    rootTr->SetLocalScale({isRightSideCharacter ? -1.f : 1.f, 1, 1});
}

// ---- A scene in the queue

void CutSceneDialog::ForceOpenInQueue(PopupCallback onClose, Params param) {
    // Read before param is moved away below. The queue is also stored before the window is queued,
    // so CanBeClosed already counts it.
    const auto queue = param.SharedObject<CustomWindowQueue>(1);
    if (queue) customWindowQueue.push_back(queue);
    BaseDialog::ForceOpenInQueue(std::move(onClose), std::move(param));
    // The queue's windows come behind this one.
    if (queue) queue->Init({this, &CutSceneDialog::TryToClose});
}

// Evening and a close look were the event's, not the player's.
static Action<> LeaveGardenAsItWas() {
    const Ref<DayController> before = Staging::Sky();
    const Ref<CameraController> view = Game()->GetMainCamera();
    if (!before || !view) return {};
    // Only values are captured. The sky and the camera are asked for again when the scene is over,
    // as they may be others by then, or gone. Day is brought back if it was day before; an evening
    // that was there already stays.
    return Action<>([wasDay = before->IsDay(), place = view->GetPosition(), zoom = view->GetCurrentZoomValue()] {
        const Ref<DayController> sky = Staging::Sky();
        if (wasDay && sky && !sky->IsDay()) sky->SetMorning(Staging::Heroine);
        const Ref<CameraController> camera = Game()->GetMainCamera();
        if (!camera) return;
        camera->ZoomCamera(zoom, false, false);
        camera->MoveCameraByTargetPosition(place, camera->CutsceneLerpValue,
                                           CameraController::CommandPriority::Default);
    });
}

void CutSceneDialog::OnOpen(const Params& param) {
    const std::string scenario = param.Or(0, std::string());
    if (scenario.empty()) return TryToClose();
    BaseDialog::OnOpen(param);
    // The hold is taken before the scenario starts, so that one which ends at once still finds
    // something to release.
    scene = KeepOpen();
    ActionManager::Instance()->OnQuestFinish.Add(this, &CutSceneDialog::OnScenesOver);
    // LeaveGardenAsItWas runs while the callback is being made, before the scenario can change the
    // sky or the view.
    ActionManager::Instance()->TryPlayCutscene(scenario, {this, [this, leave = LeaveGardenAsItWas()](Shared<Quest>) {
                                                              leave();
                                                              scene.Release();
                                                          }});
}

// Somebody may have stopped them. Others may have begun since.
void CutSceneDialog::OnScenesOver() {
    if (!ActionManager::Instance()->isRunning) scene.Release();
}

bool CutSceneDialog::CanBeClosed() const {
    // Without queues the second half is true, and the holds alone decide.
    return !kept.Any() && std::ranges::all_of(customWindowQueue, [](const auto& queue) { return queue->Completed(); });
}

void CutSceneDialog::OnKept(bool isKept) {
    if (!isKept) TryToClose();
}

void CutSceneDialog::TryToClose() {
    // Holds and queues may end when the window isn't open.
    if (IsOpened()) Close();
}

void CutSceneDialog::Close() {
    // A refused call does nothing and isn't remembered; the end of the last hold or queue has to
    // ask again.
    if (!CanBeClosed()) return;
    customWindowQueue.clear();
    BaseDialog::Close();
}

// ---- The day's photo

void StoryPhotoDialog::Describe(ClassInfo<StoryPhotoDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, photo, title, caption);
}

void StoryPhotoDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // For "training_1" the picture has that name, the title's key is "day_training_1" and the
    // caption's is "training_1.Desc".
    const std::string day = param.Or(0, std::string("training_1"));
    photo->SetSprite(LocalizedAsset::InLanguage(engine::AssetStore::Get<engine::Sprite>("commonresources", day)));
    title->SetText(Language::Get("day_" + day, "Journal"));
    caption->SetText(Language::Get(day + ".Desc", "Journal"));
    if (ActionManager::IsPlaying()) MusicFader::PlayJingle("day_done"); // not when it is looked at again in the album
}
