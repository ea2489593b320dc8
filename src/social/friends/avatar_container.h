#pragma once
#include "engine/ui/image.h"
#include "prelude.h"

// The faces to choose from; the stamp beside them shows the chosen one at once.
class AvatarContainer : public Component {
public:
    static void Describe(ClassInfo<AvatarContainer>& c);
    void UpdateContainer();  // with the player's own one chosen
    void SelectAvatar(int key);
    void ApplyChanges(); // writes it into the save

private:
    Ref<engine::Image> avatar; // the template, with a part "frame"
    Ref<engine::Image> stamp;
    int selectedAvatar = 0;
};
