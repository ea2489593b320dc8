#pragma once
#include "engine/base/hold.h"
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "services/social_network/social_network.h"

// The network's own log-in. It lies above everything, also above the account's windows, which may ask for it.
class FenceSheet : public Component {
public:
    struct Answer {
        bool yes = false, found = true;
        std::string name;
    };
    static void Describe(ClassInfo<FenceSheet>& c);
    // Answers once.
    static void Show(const SocialNetwork::Question& question, Action<const Answer&> answer);

    void OnFrame() override;
    void OnYes() { Close(true); }
    void OnNo() { Close(false); }

private:
    void Close(bool yes);
    Ref<engine::Text> title, hint, foundText;
    Ref<engine::InputField> nameField;
    Ref<engine::Toggle> found;
    Ref<engine::Button> yesButton, noButton;
    engine::Hold backKey;
    std::string given; // the name that he had
    Action<const Answer&> answer;
};
