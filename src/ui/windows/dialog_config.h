/*
 * Declares the conditions, the changes and the component that brings them to a window. A
 * DialogConfigElement holds packs; a pack joins one condition with several items, and an item
 * joins a target object with the change made to it. Conditions and changes are assets that don't
 * know their window: the target comes in with each call.
 */
#pragma once
#include "engine/draw/sprite.h"
#include "prelude.h"
#include "ui/text/text_styles.h"

// Changes parts of a window by the shape of the screen, the difficulty or an event, as settings assets say.
namespace DialogConfig {

class DialogConfigCondition : public engine::Asset {
public:
    static void Describe(ClassInfo<DialogConfigCondition>& c);
    // A condition that doesn't override this never lets its pack apply.
    virtual bool IsAvailable() { return false; }
    bool updatable = false; // also asked when the window opens again
};

class AspectRaitoCondition : public DialogConfigCondition {
public:
    enum class CheckInstruction { less, lessOrEqual, equal, moreOrEqual, more };
    static void Describe(ClassInfo<AspectRaitoCondition>& c);
    bool IsAvailable() override;

private:
    CheckInstruction aspectCheck = CheckInstruction::less;
    float aspeckToCheck = 1;
};
void Describe(EnumNames<AspectRaitoCondition::CheckInstruction>& names);

// True once for each change of the difficulty.
class HODifficultyCondition : public DialogConfigCondition {
public:
    // The order matters, because the values serve as indices into the lists of the difficulty
    // configs.
    enum class DifficultyState { STANDARD, HARD, SUPERHARD };
    bool IsAvailable() override;
    // What the last successful look at the game found. The configs read it from here, so
    // IsAvailable has to run before them.
    DifficultyState currentDifficultyState = DifficultyState::STANDARD;
};

// What is done to the target.
class DialogConfigData : public engine::Asset {
public:
    // The target may be null, so an implementation has to check it before use.
    virtual void SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition& condition) = 0;
};

class DialogImageConfig : public DialogConfigData {
public:
    static void Describe(ClassInfo<DialogImageConfig>& c);
    void SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition& condition) override;

private:
    Ref<engine::Sprite> sprite;
};

// Scale and position are written together: an asset meant only to move its target also sets the
// scale, 1 unless given.
class DialogRectTransformConfig : public DialogConfigData {
public:
    static void Describe(ClassInfo<DialogRectTransformConfig>& c);
    void SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition& condition) override;

private:
    Vector3 localScale{1, 1, 1};
    Vector2 anchoredPosition;
};

// These need an HODifficultyCondition.
class DialogHODIfficultyImageConfig : public DialogConfigData {
public:
    static void Describe(ClassInfo<DialogHODIfficultyImageConfig>& c);
    void SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition& condition) override;

private:
    // One sprite per state, beginning with STANDARD; a state past the end takes the last one.
    std::vector<Ref<engine::Sprite>> configSprites;
};
class DialogHODifficultyUIElementConfig : public DialogConfigData {
public:
    struct UIElementData {
        static void Describe(ClassInfo<UIElementData>& c);
        std::vector<Ref<engine::Sprite>> sprites;
        std::string descriptionTextKey;
        Ref<TextStyleBase> textStyle;
    };
    static void Describe(ClassInfo<DialogHODifficultyUIElementConfig>& c);
    void SetConfigData(const Ref<SceneObject>& target, DialogConfigCondition& condition) override;

private:
    std::vector<UIElementData> configData; // for HARD, then SUPERHARD
};

struct DialogConfigItem {
    static void Describe(ClassInfo<DialogConfigItem>& c);
    Ref<SceneObject> target;
    Ref<DialogConfigData> configData;
};
// Both the condition and each item's configData must be set, since Apply uses them unchecked.
struct DialogConfigItemPack {
    static void Describe(ClassInfo<DialogConfigItemPack>& c);
    void Apply() const;
    Ref<DialogConfigCondition> condition;
    std::vector<DialogConfigItem> configItems;
};

// Packs apply in the order of the list, so where two of them set the same thing on one target, the
// later one wins.
class DialogConfigElement : public Component {
public:
    static void Describe(ClassInfo<DialogConfigElement>& c);
    void SetupConfigItems() const;  // when the window is made
    void UpdateConfigItems() const; // each time that it opens

private:
    std::vector<DialogConfigItemPack> configItemPacks;
};

} // namespace DialogConfig
