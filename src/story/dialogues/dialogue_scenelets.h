#pragma once
#include "engine/animation/tween.h"
#include "engine/scene/layout.h"
#include "prelude.h"

enum class DialogueObjectActionType { Show, Hide, MakeActive, MakePassive };
enum class DialogueSceneletSpriteType { Default, BackSprite };
void Describe(EnumNames<DialogueObjectActionType>& names);
void Describe(EnumNames<DialogueSceneletSpriteType>& names);

// A place behind the dialogue's panel where somebody comes, speaks, listens and goes.
class BaseDialogueScenelet : public Component {
public:
    static void Describe(ClassInfo<BaseDialogueScenelet>& c) { c.Base<Component>(); }
    bool isDisabled = true; // nobody is seen there

    virtual void DoAction(DialogueObjectActionType actionType, const std::string& actionValue) = 0;
    // What stands there is made of this layout; none leaves the place empty.
    virtual void ChangeCharacterImage(DialogueSceneletSpriteType spriteType, const Ref<engine::Layout>& mould) = 0;
    virtual bool IsActionPlaying() const = 0;
};

// It slides from place to place.
class TweenDialogueScenelet : public BaseDialogueScenelet {
public:
    static void Describe(ClassInfo<TweenDialogueScenelet>& c);
    void DoAction(DialogueObjectActionType actionType, const std::string& actionValue) override;
    void ChangeCharacterImage(DialogueSceneletSpriteType spriteType, const Ref<engine::Layout>& mould) override;
    bool IsActionPlaying() const override { return lastTween.IsPlaying(); }
    void OnFrame() override;

private:
    Ref<SceneObject> imageMouldRoot;
    Vector2 hiddenPosition, defaultPosition, activeDialoguePosition, passiveDialoguePosition;
    float showHideDuration = 0.3f, activePassiveDuration = 0.25f;
    float passiveScale = 0.92f;

    engine::Tween lastTween;
    const Vector2* place = nullptr; // where that leads; a device that is turned has another one there
    Ref<SceneObject> characterImage;
    Ref<engine::Layout> itsMould;
};

// And stands in the shade while it listens.
class SpriteDialogueScenelet : public TweenDialogueScenelet {
public:
    static void Describe(ClassInfo<SpriteDialogueScenelet>& c);
    void DoAction(DialogueObjectActionType actionType, const std::string& actionValue) override;

private:
    Color fadeColor;
    float duration = 0.2f;
};

// Two that move as one, and come before the others when they speak.
class MultiSpriteDialogueScenelet : public BaseDialogueScenelet {
public:
    static void Describe(ClassInfo<MultiSpriteDialogueScenelet>& c);
    void DoAction(DialogueObjectActionType actionType, const std::string& actionValue) override;
    void ChangeCharacterImage(DialogueSceneletSpriteType spriteType, const Ref<engine::Layout>& mould) override {
        GetDialogueSceneletByType(spriteType)->ChangeCharacterImage(spriteType, mould);
    }
    bool IsActionPlaying() const override {
        return defaultDialougeScenelet->IsActionPlaying() || backDialogueScenelet->IsActionPlaying();
    }
    const Ref<BaseDialogueScenelet>& GetDialogueSceneletByType(DialogueSceneletSpriteType type) const {
        return type == DialogueSceneletSpriteType::BackSprite ? backDialogueScenelet : defaultDialougeScenelet;
    }

private:
    Ref<BaseDialogueScenelet> defaultDialougeScenelet, backDialogueScenelet;
};
