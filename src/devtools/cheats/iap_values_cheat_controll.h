#pragma once
#include "engine/ui/input_field.h"
#include "prelude.h"

// The cheat panel's page for what the player has paid.
class IapValuesCheatControll : public Component {
public:
    static void Describe(ClassInfo<IapValuesCheatControll>& c);
    Ref<engine::InputField> maxDepositInput;

    static void SetMaxDepositValue(int value);
    // For a button: the typed number becomes the player's highest deposit, while cheats are allowed.
    void SetMaxDeposit();
};
