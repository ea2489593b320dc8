#pragma once
#include "ui/windows/base_dialog.h"

namespace engine {
class Text;
}

// One chest on the shelf: what it holds above it, how many wins it takes below.
class UIStreakChestStep : public Component {
public:
    static void Describe(ClassInfo<UIStreakChestStep>& c);
    void Show(int step, bool isCurrent);

private:
    Ref<SceneObject> chestRoot, rewardRoot, shine, currentBadge;
    Ref<SceneObject> bubble;
    Ref<engine::Text> wins;
    float rewardNullWidth = 34, rewardElementWidth = 72; // the bubble's height, and what each reward adds to it
};

// All chests of the win streak; the one that waits now stands open in the light.
class StreakChestInfoDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<StreakChestInfoDialog>& c);
    void OnOpen(const Params& param) override;
    Ref<SceneObject> chestsRoot;

private:
    Ref<UIStreakChestStep> stepTemplate;
    Ref<engine::Text> description;
};
