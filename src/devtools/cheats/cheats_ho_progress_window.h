#pragma once
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "persistence/progress/ho_enter_data.h"
#include "ui/windows/base_dialog.h"

// The cheat panel's page for how far the player is in each room to search.
class CheatsHOProgressWindow : public BaseDialog {
public:
    static void Describe(ClassInfo<CheatsHOProgressWindow>& c);
    void OnOpen(const Params& param) override;
    void ShowRoom(int index);
    // Writes what is typed, if all of it are numbers.
    void Apply();

    Ref<engine::Dropdown> HODropdown, HOModesDropdown;
    Ref<engine::InputField> HOAttempt, HOKeys, Stars;

private:
    Shared<HOEnterData> room;
};
