#pragma once
#include "analytics/analytics_settings.h"
#include "story/dialogues/dialogue_scenelets.h"
#include "ui/windows/base_dialog.h"

class UIElementBaseAnimation;
namespace engine {
class Text;
class Toggle;
} // namespace engine

enum class DialogueNamePosition { Left, Right };
inline void Describe(EnumNames<DialogueNamePosition>& names) {
    names.Add("Left", DialogueNamePosition::Left).Add("Right", DialogueNamePosition::Right);
}

// Lies over the garden while a scene plays, and shows what is said in it: a panel with the line and the speaker's name,
// and behind it the figures of those who talk. The scenario's actions tell it what to do. A tap anywhere finishes the
// line, the next one goes on.
class CharacterDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<CharacterDialog>& c);

    virtual void OpenCutScene(bool isParentQuest);
    void HideCutScene() { Close(); }
    void Close() override;

    // ---- Words
    void ShowDialoguePanel();
    void HideDialoguePanel(bool immediately);
    bool IsDialoguePanelShown() const { return isDialoguePanelShown; }
    bool IsPanelMoving() const;
    // Of the sheet "Dialogues". Without a character it tells what is seen.
    void ShowDialogText(const std::string& characterName, const std::string& textKey,
                        DialogueNamePosition namePosition);
    void HideDialogueBubble();

    // ---- Going on
    void ShowAcceptButton(Action<> callback);
    void HideAcceptButton();
    bool WaitsForTap() const { return bool(acceptButtonClick); }
    bool IsWriting() const;                     // a tap would only finish the line
    int LinesRead() const { return linesRead; } // those that a tap ended, ever
    void OnAcceptedButtonClick();
    virtual void OnSkipButtonClick();
    void TryCloseWindowByEscapeButton() override;

    // ---- Figures: each is made of the built-in layout "DialogueGO/NAME" when it is first asked for
    void PlayDialogueAnimation(const std::string& name, DialogueObjectActionType type, const std::string& value);
    // That one speaks, all others listen.
    void PlayDialogueAnimationForceActive(const std::string& name);
    // The image is the name of a layout, or the look of a half-figure: "Finch joy".
    void ChangeDialogueSprite(const std::string& name, DialogueSceneletSpriteType spriteType, const std::string& image);
    bool IsAnimationPlaying(const std::string& name) const;

    void OnOpen(const Params&) override {}

protected:
    void BeginCutScene(bool isParentQuest);
    void EndCutScene();
    void OfferSpeedup(bool offered); // for testers

private:
    Ref<BaseDialogueScenelet> FindFigure(const std::string& name);
    void FadeAcceptButton(bool shown);
    void OnSpeedupToggleValueChanged(bool isOn);

    Ref<engine::Text> characterNameTextElement, characterNameRightTextElement, dialogueTextElement;
    Ref<SceneObject> goCharacterNameLeft, goCharacterNameRight;
    float dialogueTextAnimDuration = 0.022f; // for each letter
    Color speechColor, narrationColor;
    Ref<UIElementBaseAnimation> dialogueAnimation;
    Ref<SceneObject> goAcceptButton, goSkipButton;
    Ref<engine::Toggle> speedupToggle; // on: normal speed
    Ref<SceneObject> speedupGO, normalSpeedGO;
    Ref<SceneObject> dialogueObjectsRoot;
    DTOAnalyticsTutorial analytics;

    Action<> acceptButtonClick;
    OrderedMap<std::string, Ref<BaseDialogueScenelet>> dialogueObjects;
    Ref<class HalfFigure> speaker;
    engine::Tween textTweener;
    double lineShownAt = 0;
    int linesRead = 0;
    bool isDialoguePanelShown = false, isAcceptButtonShown = false, isParentQuestCutscenePlaying = false;
};

// The same as a plain window: it leaves the HUD alone, and skips a whole stage.
class CharacterDialogueDialog : public CharacterDialog {
public:
    void OpenCutScene(bool isParentQuest) override;
    void Close() override;
    void OnSkipButtonClick() override;
};
