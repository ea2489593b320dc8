#pragma once
#include "story/scenarios/sc_action_base.h"

// Every kind of action that a scenario may name. Each family lies in one file, which ends with its rows of the table.
void AddActionClasses();
void AddQuestActions();
void AddWalkActions();
void AddActingActions();
void AddBuildingActions();
void AddScreenActions();
void AddTextActions();
void AddWindowActions();

class BaseCharacter;
class CharacterDialog;
class DayController;

// What the families have in common.
namespace Staging {
inline constexpr const char* Heroine = "Orvina";
// None for one who isn't in the location.
Ref<BaseCharacter> Person(const std::string& name);
// The point of the ways, or `otherwise` when there is none of that name.
std::optional<Vector3> Point(const std::string& id);
inline Vector3 Point(const std::string& id, Vector3 otherwise) { return Point(id).value_or(otherwise); }
// One of somebody's special idles begins.
void PlaySpecialIdle(const std::string& name, const std::string& idle);
Ref<CharacterDialog> Dialogue();
Ref<DayController> Sky(); // none in a location without one
// A developer is jumping ahead: nothing opens, nothing sounds.
bool IsFastForward();
// An error line, but only in debug mode.
void Grumble(const std::string& text);
} // namespace Staging
