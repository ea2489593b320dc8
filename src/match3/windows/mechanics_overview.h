#pragma once
#include "engine/scene/layout.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class ClipPlayer;
class Image;
class Sprite;
class Text;
} // namespace engine

// What there is to say about one kind of piece, and to which mechanics of a level it belongs (see MechanicsCollector).
// It may also show how the piece works, by several animations in turn.
class Match3FUEAnimElement : public Component {
public:
    static void Describe(ClassInfo<Match3FUEAnimElement>& c);
    void OnStarted() override;

    std::string titleKey, overviewKey; // of the sheet "Match3"
    Ref<engine::Sprite> iconName;
    std::vector<std::string> mechanicNames;

private:
    Routine PlayInTurn(std::vector<Ref<engine::ClipPlayer>> animations);

    std::vector<Ref<engine::ClipPlayer>> additionalAnims;
    Ref<SceneObject> parentObj;
    float scaleToSet = 1;
    Vector3 fixedPosition;
};

// Picks what there is to say about the level that is played.
class FueAnimationHelper : public engine::Asset {
public:
    static void Describe(ClassInfo<FueAnimationHelper>& c);
    std::vector<Ref<Match3FUEAnimElement>> GetAnimsToSpawn() const;
    int GetLevelMechanicsCountToShow() const { return int(GetAnimsToSpawn().size()); }

private:
    Ref<engine::Layout> anims;
};

// One row of the overview.
class UIMatch3FUEAnimElement : public Component {
public:
    static void Describe(ClassInfo<UIMatch3FUEAnimElement>& c);
    void Show(const Match3FUEAnimElement& mechanic);

private:
    Ref<engine::Text> titleText, overviewText;
    Ref<engine::Image> iconImg;
};

// What's on the board?
class Match3FUEAnimationDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<Match3FUEAnimationDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<FueAnimationHelper> helper;
    Ref<UIMatch3FUEAnimElement> rowTemplate;
    Ref<SceneObject> rows;
};
