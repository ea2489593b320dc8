// Actions for the camera, the screen and the ear, and those that wait.
#include "core/audio/animation_sounds.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "engine/ui/upright.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "hidden_object/entry/ho_initialization_data.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "location/camera/camera_controller.h"
#include "location/characters/base_character.h"
#include "location/construction/building_elements_controller.h"
#include "story/actions/catalogue.h"
#include "story/dialogues/character_dialog.h"
#include "ui/hud/hud_manager.h"
#include "ui/loading/blackout_screen.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// ---- The camera. It goes where it is sent even when that is skipped, so that what changes there is seen.

// To a place or after a character; the player can't move it meanwhile.
class CameraAction : public ScActionBase {
public:
    static void Describe(ClassInfo<CameraAction>& c) {
        c.Base<ScActionBase>();
        // `camera` is left out, as it is no data of the scenario: Start or ForceFinish fills it,
        // and Finish empties it.
        FIELDS(c, target, targetUpright, isBare, pointId, characterToFollow, detachCamera, time, immediately);
    }
    void Start() override {
        ScActionBase::Start();
        camera = Game()->GetMainCamera();
        if (!camera) return Finish();
        // The player's hold on the camera is given back in Finish, so whatever ends this action
        // has to pass through there.
        camera->IsFreezed = true;
        Aim(*camera, immediately);
    }
    void Update() override {
        // It ends when there is no camera, when the time is up, or when the camera has arrived.
        // With `time` 2 it is over after about two seconds even if the camera is still on its way;
        // with 0 only the arrival counts.
        if (!camera || (time > 0 && Elapsed() > time) || !camera->IsMovingToTarget()) Finish();
    }
    void Finish() override {
        ScActionBase::Finish();
        if (!camera) return;
        // For `detachCamera` this is the real work: Aim has sent the camera nowhere, and here it
        // lets go of whatever it followed.
        if (detachCamera) camera->ResetTargetTransform(CommandPriority::High);
        // The member is emptied in the same step as the camera is freed. A second Finish then
        // finds none, and can't free a camera that a later action has frozen.
        std::exchange(camera, nullptr)->IsFreezed = false;
    }
    void ForceFinish() override {
        // Only an action that hasn't begun is aimed here, as Start has already done it for a
        // running one. The camera is stored on the way, because Finish needs it to detach and to
        // unfreeze. The move isn't made at once here, whatever `immediately` says.
        if (parentQuest && IsWaiting() && (camera = Game()->GetMainCamera())) Aim(*camera, false);
        Finish();
    }

protected:
    virtual std::optional<Vector3> Place() const {
        // A way point that exists goes before the target, which serves only when `pointId` is
        // empty or unknown.
        if (!engine::Upright::IsScreenUpright()) return Staging::Point(pointId, Vector3(target));
        // Half-figures stand before the lower half of the stage: it is shown above them.
        const Vector2 middle = targetUpright == Vector2() ? target : targetUpright;
        // A `targetUpright` of (0, 0) counts as not set, and `target` is taken. With half-figures
        // the middle is put 1.3 lower, so that the place itself appears higher on the screen: (2,
        // 5) becomes (2, 3.7). If `isBare` is set it stays (2, 5). The shift is for the target
        // only; a way point is used as it lies.
        return Staging::Point(pointId, Vector3(middle - Vector2{0, isBare ? 0 : LiftUpright}));
    }

private:
    static constexpr float LiftUpright = 1.3f;
    // Sends the camera, and leaves `aimOfScene` with it, by which the same aim can be taken again
    // at once. Place is then worked out anew, for the way the screen stands at that time. The call
    // holds `self`, so this action lives on as long as the camera keeps the call, even after it
    // has finished.
    void Aim(CameraController& by, bool atOnce) const {
        by.aimOfScene = nullptr;
        // The earlier aim has just been dropped, so none is left that could pull a detached camera
        // back.
        if (detachCamera) return;
        by.aimOfScene = [self = shared_from_this(), this](CameraController& turned) { Aim(turned, true); };
        by.SeeVerge();
        if (!characterToFollow.empty()) {
            // Somebody to follow goes before any place. If that character isn't here, the camera
            // isn't sent anywhere, and Place isn't asked instead.
            if (const Ref<BaseCharacter> person = Staging::Person(characterToFollow))
                by.SetTargetTransformByQuest(person->CameraPoint(), by.CutsceneLerpValue, time,
                                             CommandPriority::Default);
        } else if (const auto place = Place()) {
            if (atOnce)
                by.MoveCameraByTargetPositionImmediately(*place, CommandPriority::Default);
            else
                by.MoveCameraByQuestTargetPosition(*place, time, CommandPriority::Default);
        }
    }

    Vector2 target, targetUpright; // the second only where it differs
    bool isBare = false;           // no half-figures meanwhile
    std::string pointId, characterToFollow;
    bool detachCamera = false; // it only stops following
    float time = 0;            // seconds; 0: as long as the camera takes
    bool immediately = false;
    Ref<CameraController> camera;
};

// To the way into the room that is chosen.
class CameraHOAction : public CameraAction {
    // Takes the place of `pointId` and `target`, which have no effect here. Without a chosen room,
    // or without an entrance to it, there is no place and Aim makes no move. `characterToFollow`
    // would still go first, as Aim looks at it before Place.
    std::optional<Vector3> Place() const override {
        const auto chosen = Game()->HOSelectorController()->Select();
        return chosen && chosen->enterSO ? std::optional<Vector3>(chosen->enterSO->GetPosition()) : std::nullopt;
    }
};

struct CameraZoomAction : ScActionBase {
    static void Describe(ClassInfo<CameraZoomAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, zoomValue, zoomUpright, immediately, ignoreConstraints);
    }
    void Start() override {
        ScActionBase::Start();
        Zoom(immediately);
        // A zoom made at once leaves nothing to wait for. Any other lasts until Update finds the
        // camera no longer zooming, inactive or gone.
        if (immediately) Finish();
    }
    void Update() override {
        const Ref<CameraController> camera = Game()->GetMainCamera();
        if (!camera || !camera->IsActive() || !camera->IsZooming()) Finish();
    }
    void ForceFinish() override {
        // A running action has given its zoom in Start, so only one that is still waiting gives it
        // here.
        if (parentQuest && IsWaiting()) Zoom(false);
        ScActionBase::ForceFinish();
    }
    void Zoom(bool atOnce) const {
        if (const auto camera = Game()->GetMainCamera()) Zoom(*camera, atOnce);
    }
    void Zoom(CameraController& camera, bool atOnce) const {
        // With `zoomValue` 1 and `zoomUpright` 0.8, an upright screen gets 0.8 and any other gets
        // 1. With `zoomUpright` 0 both get 1.
        const bool isOther = zoomUpright > 0 && engine::Upright::IsScreenUpright();
        camera.ZoomCameraByScene(isOther ? zoomUpright : zoomValue, atOnce, ignoreConstraints);
        // Left with the camera like `aimOfScene`: called later, it chooses between the two values
        // again and zooms at once. Here too `self` keeps the action alive for the call.
        camera.zoomOfScene = [self = shared_from_this(), this](CameraController& turned) { Zoom(turned, true); };
    }
    float zoomValue = 1, zoomUpright = 0; // 0: the same
    bool immediately = false, ignoreConstraints = false;
};

struct DisableCameraConstraintsAction : InstantAction {
    static void Describe(ClassInfo<DisableCameraConstraintsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, value);
    }
    void Apply() override {
        if (const auto camera = Game()->GetMainCamera()) camera->DisableCameraConstraints(value);
    }
    bool value = false;
};

// ---- The screen

Ref<UIBlackoutScreen> Blackout() { return Windows()->HUDManager->BlackoutScreen(); }

// It stays until a HideBlackoutScreenAction.
struct BlackoutScreenAction : ScActionBase {
    static void Describe(ClassInfo<BlackoutScreenAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, textKey, duration);
    }
    void Start() override {
        ScActionBase::Start();
        Blackout()->Show(textKey);
        // Below zero means that the screen isn't dark yet. It is set again here, so that a
        // repeated run doesn't count from the last one's darkness.
        coveredSince = -1;
    }
    void Update() override {
        // The time runs from full darkness, not from Start. If it is dark after 0.4 seconds and
        // `duration` is 2, the action ends at 2.4. With `duration` 0 it ends in the same Update
        // that finds the screen dark.
        if (coveredSince < 0 && Blackout()->IsCovering()) coveredSince = Elapsed();
        if (coveredSince >= 0 && Elapsed() >= coveredSince + duration) Finish();
    }
    std::string textKey; // of the sheet "Dialogues"; may be empty
    float duration = 0;  // once it is dark
    double coveredSince = -1;
};

struct HideBlackoutScreenAction : ScActionBase {
    void Start() override {
        ScActionBase::Start();
        Blackout()->Hide();
    }
    void Update() override {
        // Hiding may take a while; the scene goes on once the screen's object is switched off.
        if (!Blackout()->Object().IsActive()) Finish();
    }
    void ForceFinish() override {
        // If the action is running, Start has already asked for the hiding.
        if (IsWaiting()) Blackout()->Hide();
        ScActionBase::ForceFinish();
    }
};

struct HideHUDAction : PassingAction {
    void Apply() override { Windows()->HUDManager->HideHUD(UIAnimationMode::Immediate); }
};

struct HideCustomizationProressUIAction : PassingAction {
    void Apply() override {
        if (const auto buttons = Windows()->HUDManager->BuildingButtonsController()) buttons->HideAllElements();
    }
};

// ---- Waiting

struct PauseAction : ScActionBase {
    static void Describe(ClassInfo<PauseAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, duration, waitForAnyKey);
    }
    void Start() override {
        ScActionBase::Start();
        // A pause by time is left to Update alone. In a pause for a tap, `duration` plays no part
        // and the accept button ends it. That button belongs to the dialogue window, so if the
        // window is closed no tap could come, and the pause is over at once.
        if (!waitForAnyKey) return;
        const Ref<CharacterDialog> window = Staging::Dialogue();
        if (window->IsOpened())
            window->ShowAcceptButton(ThenFinish());
        else
            Finish();
    }
    void Update() override {
        if (!waitForAnyKey && Elapsed() > duration) Finish();
    }
    float duration = 0;
    bool waitForAnyKey = false; // for a tap instead
};

// ---- Sounds

// One of the character's own.
struct PlaySoundAction : InstantAction {
    static void Describe(ClassInfo<PlaySoundAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, soundName);
    }
    void Apply() override {
        const Ref<BaseCharacter> person = Staging::Person(characterName);
        // The voice is sought on the character itself. Without the character, or without a voice
        // of its own, nothing sounds.
        if (const auto voice = person ? person->Get<PlaySoundFromQuestNode>() : nullptr;
            voice && !Staging::IsFastForward())
            voice->PlaySound(soundName);
    }
    std::string characterName = Staging::Heroine, soundName;
};

struct CauseSoundAction : InstantAction {
    static void Describe(ClassInfo<CauseSoundAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, audioClip, delay);
    }
    void Apply() override {
        if (!AudioManager::HasInstance() || Staging::IsFastForward()) return;
        // The clip and its volume are copied into the call, which may run only after the delay. It
        // must not reach back into this action, which needn't exist by then.
        const auto play = [clip = audioClip.GetSource(), volume = audioClip.volumeScale] {
            AudioManager::Instance()->PlayUISound(clip, volume, true);
        };
        if (delay > 0)
            AudioManager::Instance()->CallLater(delay, play);
        else
            play();
    }
    AssetBundleAudioClip audioClip;
    float delay = 0;
};

} // namespace

// Scenarios know these classes by the strings, so a string must stay as it is even when its class
// gets another name.
void AddScreenActions() {
    Classes::Add<CameraAction>("CameraAction");
    Classes::Add<CameraHOAction>("CameraHOAction");
    Classes::Add<CameraZoomAction>("CameraZoomAction");
    Classes::Add<DisableCameraConstraintsAction>("DisableCameraConstraintsAction");
    Classes::Add<BlackoutScreenAction>("BlackoutScreenAction");
    Classes::Add<HideBlackoutScreenAction>("HideBlackoutScreenAction");
    Classes::Add<HideHUDAction>("HideHUDAction");
    Classes::Add<HideCustomizationProressUIAction>("HideCustomizationProressUIAction");
    Classes::Add<PauseAction>("PauseAction");
    Classes::Add<PlaySoundAction>("PlaySoundAction");
    Classes::Add<CauseSoundAction>("CauseSoundAction");
}
