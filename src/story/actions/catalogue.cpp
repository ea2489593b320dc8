/*
 * Fills the table of actions, one family after another, and adds the names that do nothing. Below
 * that lie the shared ways from an action to the running game. Person, Point and Sky give nothing
 * when a controller on their way is missing, so a caller tests the result before using it.
 */
#include "story/actions/catalogue.h"

#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/environment/day_controller.h"
#include "location/waypoints/wp_controller.h"
#include "story/dialogues/character_dialog.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Names that scenarios may still have, and that mean nothing any more.
template <int> class NoAction : public PassingAction {
    void Apply() override {}
};
// The length of this list sets how many empty classes are made, so a further name needs a row here
// and nothing else.
constexpr const char* withoutEffect[] = {
    "AddQuestAction",  "AddQuestNotificationAction", "UnlockCharacterAction", "PassQuestsWithCondition",
    "UnlockLotAction", "LocationShadowAction",       "TrackTutorStepAction",  "TrackTournamentTutorStepAction",
    "LoadSceneAction",
};
// Each name gets a class of its own through its row number: "AddQuestAction" in row 0 becomes
// NoAction<0>, "LoadSceneAction" in row 8 becomes NoAction<8>.
template <int... Row> void AddNoActions(std::integer_sequence<int, Row...>) {
    (Classes::Add<NoAction<Row>>(withoutEffect[Row]), ...);
}

} // namespace

void AddActionClasses() {
    AddQuestActions();
    AddWalkActions();
    AddActingActions();
    AddBuildingActions();
    AddScreenActions();
    AddTextActions();
    AddWindowActions();
    AddNoActions(std::make_integer_sequence<int, std::size(withoutEffect)>());
}

Ref<BaseCharacter> Staging::Person(const std::string& name) {
    return Game()->Characters() ? Game()->Characters()->GetCharacterByName(name) : nullptr;
}

std::optional<Vector3> Staging::Point(const std::string& id) {
    // An empty id gives no point, just like an unknown one; the other Point then answers with its
    // `otherwise`.
    if (id.empty() || !Game()->WayPoints() || !Game()->WayPoints()->WaypointSystem()) return {};
    const IWaypointNode* point = Game()->WayPoints()->WaypointSystem()->GetPointById(id);
    return point ? std::optional(point->Position()) : std::nullopt;
}

void Staging::PlaySpecialIdle(const std::string& name, const std::string& idle) {
    const Ref<MainCharacterAI> ai = Person(name) ? Person(name)->CharacterAI() : nullptr;
    // Nobody of that name, a character without this AI, and an empty idle all end here, before the
    // AI is touched.
    if (!ai || idle.empty())
        return Grumble("SpecialIdleAction: Character or MainCharacterAI or idleName  is null. " + name);
    ai->Enable(true, false);
    ai->RunRandomSpecialAction(idle, true);
}

Ref<CharacterDialog> Staging::Dialogue() {
    return Windows()->GetWindow<CharacterDialog>(UIConstants::DIALOG_CHARACTER_DIALOGUE);
}

Ref<DayController> Staging::Sky() {
    const Ref<CameraController> camera = Game()->GetMainCamera();
    // The day controller is asked of the main camera, so without a camera there is no sky either.
    return camera ? camera->Get<DayController>() : nullptr;
}

bool Staging::IsFastForward() { return Game()->isQuestsPassImmediately; }

void Staging::Grumble(const std::string& text) {
    if (ResourceManager::GetGeneralSettings()->DebugMode) Log::Error(text);
}
