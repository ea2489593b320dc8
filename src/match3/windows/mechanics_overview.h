#pragma once
#include "engine/scene/layout.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class ClipPlayer;
class Image;
class Sprite;
class Text;
} // namespace engine

// What there is to say about one kind of piece, and to which mechanics of a level it belongs (see MechanicsCollector);
// without any it belongs to all levels.
// It may also show how the piece works, by several animations in turn.
class Match3FUEAnimElement : public Component {
public:
    static void Describe(ClassInfo<Match3FUEAnimElement>& c);
    void OnStarted() override;
    bool HasAnimations() const { return imageName.empty() && canSpamAdditional && !additionalAnims.empty(); }

    std::string titleKey, overviewKey; // of the sheet "Match3"
    Ref<engine::Sprite> iconName;
    int goalId = -1;       // in place of the icon: this goal's picture, which differs from level to level
    std::string imageName; // a picture instead of the animations
    std::vector<std::string> mechanicNames;

private:
    Routine PlayInTurn(std::vector<Ref<engine::ClipPlayer>> animations);

    std::vector<Ref<engine::ClipPlayer>> additionalAnims;
    bool canSpamAdditional = true; // false: they aren't played
    Ref<SceneObject> parentObj;
    float scaleToSet = 1;
    Vector3 fixedPosition;
};

// Picks what there is to say about the level that is played.
class FueAnimationHelper : public engine::Asset {
public:
    static void Describe(ClassInfo<FueAnimationHelper>& c);
    std::vector<Ref<Match3FUEAnimElement>> GetAnimsToSpawn() const;
    int GetLevelMechanicsCountToShow() const; // a running tournament is worth a word when nothing else is

private:
    Ref<engine::Layout> anims;
};

// A title and a few words about it. An empty key leaves what stands there.
class UIOverviewElement : public Component {
public:
    static void Describe(ClassInfo<UIOverviewElement>& c);
    void SetTitle(const std::string& titleKey, const std::string& sheetTitle);
    void SetOverview(const std::string& overviewKey, const std::string& sheetTitle);

private:
    Ref<engine::Text> titleText, overviewText;
};

// One row of the overview. Only its icon is needed; a layout may give it a larger picture and a line below it.
class UIMatch3FUEAnimElement : public UIOverviewElement {
public:
    static void Describe(ClassInfo<UIMatch3FUEAnimElement>& c);
    void Show(const Match3FUEAnimElement& mechanic);
    // The words come first, and the icon goes to the other side.
    void ChangeSide();
    void SetImage(const Ref<engine::Sprite>& sprite, bool status);
    void ActivateLine(bool status);

private:
    Ref<engine::Image> iconImg, image;
    Ref<SceneObject> textRect, line;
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
