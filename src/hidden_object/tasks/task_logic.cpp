/*
 * Looks up the windows of each kind of level by id, for IHOPopupGetter's typed getters.
 */
#include "hidden_object/tasks/task_logic.h"

#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

Component* IHOPopupGetter::Find(const char* id) { return id ? Windows()->GetWindow(id).Get() : nullptr; }

IHOPopupGetter::WindowIds StandardHOPopupGetter::Ids() const {
    using namespace UIConstants;
    // Filled by position, so the order must stay that of the WindowIds fields.
    return {DIALOG_HO_EXIT, DIALOG_TIMES_OUT, DIALOG_END_LEVEL, DIALOG_OUT_OF_TIME, DIALOG_LOSE_LEVEL, DIALOG_PAUSE};
}

IHOPopupGetter::WindowIds BuddyHOPopupGetter::Ids() const {
    using namespace UIConstants;
    // The nullptr is loseLevel, which Find turns into none.
    return {DIALOG_HO_EXIT_BUDDY,          DIALOG_TIMES_OUT, DIALOG_END_LEVEL_BUDDY_EVENT,
            DIALOG_OUT_OF_TIM_BUDDY_EVENT, nullptr,          DIALOG_PAUSE};
}
