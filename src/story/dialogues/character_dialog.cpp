/*
 * Runs the window in which a cutscene is spoken. A line goes through ShowDialogText, which writes
 * it out letter by letter, and ShowAcceptButton, which stores what happens next; the first tap
 * completes the writing and a later one runs the stored callback once. Figures are made on first
 * use, kept by name in `dialogueObjects`, and destroyed when the cutscene ends. The speed toggle
 * is offered while the panel is hidden and withdrawn while it is shown, so the two have to change
 * together.
 */
#include "story/dialogues/character_dialog.h"

#include "analytics/analytics_controller.h"
#include "core/audio/audio_manager.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/text/unicode.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "story/dialogues/half_figure.h"
#include "story/scenarios/action_manager.h"
#include "ui/animation/element_animation.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void CharacterDialog::Describe(ClassInfo<CharacterDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, characterNameTextElement, characterNameRightTextElement, dialogueTextElement, goCharacterNameLeft,
           goCharacterNameRight, dialogueTextAnimDuration, speechColor, narrationColor, dialogueAnimation,
           goAcceptButton, goSkipButton, speedupToggle, speedupGO, normalSpeedGO, dialogueObjectsRoot, analytics);
    METHODS(c, OnAcceptedButtonClick, OnSkipButtonClick, OnSpeedupToggleValueChanged);
}

// ---- Opening and closing

void CharacterDialog::OpenCutScene(bool isParentQuest) {
    BeginCutScene(isParentQuest);
    OfferSpeedup(!isDialoguePanelShown);
}

void CharacterDialog::BeginCutScene(bool isParentQuest) {
    // Set before the panel is hidden below, because HideDialoguePanel reads it to decide about the
    // speed toggle.
    isParentQuestCutscenePlaying = isParentQuest;
    // A window that is already open keeps its panel and figures, so one cutscene can follow
    // another.
    if (!IsOpened()) {
        Open();
        HideDialoguePanel(true);
    }
    HideAcceptButton();
}

void CharacterDialog::Close() {
    EndCutScene();
    // Reached even if the window wasn't open, since the check for that is inside EndCutScene.
    AnalyticsTutorialController::ForceCompleteAnalyticsBlock(analytics.boId);
}

void CharacterDialog::EndCutScene() {
    if (!IsOpened()) return;
    HideDialoguePanel(true);
    HideAcceptButton();
    // Must come after HideDialoguePanel, which offers the toggle again in a parent quest's
    // cutscene.
    OfferSpeedup(false);
    // The exchange empties the member first, so no destroyed figure can be found in it by name.
    for (const auto& [name, figure] : std::exchange(dialogueObjects, {})) figure->Object().Destroy();
    BaseDialog::Close();
}

// ---- Words

static bool IsQuestion(std::string_view line) {
    // Besides the ASCII mark come the full-width and the Arabic one. Both take several bytes in
    // UTF-8, so they are compared as strings and not as single chars.
    return line.ends_with("?") || line.ends_with("？") || line.ends_with("؟");
}

void CharacterDialog::ShowDialoguePanel() {
    dialogueAnimation->ShowElement(UIAnimationMode::Default);
    isDialoguePanelShown = true;
    OfferSpeedup(false);
    // OfferSpeedup does nothing if the toggle is hidden already, so the normal speed is set here
    // directly.
    if (isParentQuestCutscenePlaying) ActionManager::SetSpeedupEnabled(false);
}

void CharacterDialog::HideDialoguePanel(bool immediately) {
    FadeAcceptButton(false);
    // Drops the callback without running it; a tap on a hidden panel then leads nowhere.
    acceptButtonClick = {};
    dialogueAnimation->HideElement(immediately ? UIAnimationMode::Immediate : UIAnimationMode::Default);
    // The figures stay in the map and are just marked as disabled, so they can come back later.
    // Each name is already there, so the call adds nothing to the map during the loop.
    for (const auto& [name, figure] : dialogueObjects)
        if (!figure->isDisabled) PlayDialogueAnimation(name, DialogueObjectActionType::Hide, "");
    isDialoguePanelShown = false;
    if (isParentQuestCutscenePlaying) OfferSpeedup(true);
}

bool CharacterDialog::IsPanelMoving() const { return dialogueAnimation->IsAnimationPlaying(); }

static std::string Spoken(const std::string& key) {
    // The text is looked up first, because the replacement works on the translated line and not on
    // its key.
    return DateTimeUtils::ReplaceDialogueTextByUserInput(Language::Get(key, "Dialogues"));
}

void CharacterDialog::ShowDialogText(const std::string& characterName, const std::string& textKey,
                                     DialogueNamePosition namePosition) {
    const bool isSpeech = !characterName.empty(), isLeft = namePosition == DialogueNamePosition::Left;
    goCharacterNameLeft->SetActive(isSpeech && isLeft);
    goCharacterNameRight->SetActive(isSpeech && !isLeft);
    const std::string line = Spoken(textKey);
    // Counted in characters rather than bytes, so that other alphabets aren't written more slowly.
    // At 0.022 seconds each, a line of 50 takes 1.1 seconds.
    const float seconds = dialogueTextAnimDuration * float(engine::CountCharacters(line));
    // The old reveal works on the same text element, so it has to stop before the new line is put
    // in.
    textTweener.Kill();
    dialogueTextElement->SetText(line);
    dialogueTextElement->SetColor(isSpeech ? speechColor : narrationColor);
    textTweener = engine::Tween::Reveal(dialogueTextElement, seconds).Ease(engine::Ease::Linear);
    lineShownAt = Clock::UnscaledNow();
    // Narration ends here: it has no name, no moving mouth and no voice.
    if (!isSpeech) return;
    (isLeft ? characterNameTextElement : characterNameRightTextElement)
        ->SetText(Spoken("CharacterName." + characterName));
    // The speaker is whoever PlayDialogueAnimationForceActive chose last, not the character named
    // here, so that call has to come before this one. The mouth moves a quarter of a second longer
    // than the writing.
    if (speaker) speaker->Talk(seconds + 0.25f);
    // The sound is named after the character and the kind of line: a question from "Finch" plays
    // "finch_asks", another line "finch_says".
    if (AudioManager::HasInstance())
        AudioManager::Instance()->PlayUISound(engine::ToLower(characterName) + (IsQuestion(line) ? "_asks" : "_says"),
                                              1);
}

void CharacterDialog::HideDialogueBubble() { Windows()->HUDManager->HideDialogueBubble(); }

// ---- Going on

void CharacterDialog::FadeAcceptButton(bool shown) {
    // Stores the new state and compares the old one, so a repeated call doesn't start the fade
    // again.
    if (shown == std::exchange(isAcceptButtonShown, shown)) return;
    // Brings the opposite fade to its end first, so that the two don't pull at the same button.
    engine::Tween::Complete(goAcceptButton, shown ? "fadeout" : "fadein");
    RestartTweens(goAcceptButton, shown ? "fadein" : "fadeout");
}

void CharacterDialog::ShowAcceptButton(Action<> callback) {
    FadeAcceptButton(true);
    goSkipButton->SetActive(true);
    // Replaces an earlier callback without running it.
    acceptButtonClick = std::move(callback);
}

void CharacterDialog::HideAcceptButton() {
    FadeAcceptButton(false);
    // The skip button goes away here, but not after a tap or when the panel is hidden; those just
    // fade the accept button.
    goSkipButton->SetActive(false);
    acceptButtonClick = {};
}

bool CharacterDialog::IsWriting() const {
    // A short line is written at once. Who taps just then, because people were still walking, hasn't read it.
    constexpr double Glance = 0.4;
    // Unscaled time keeps the pause equally long for the player when the game runs faster.
    return textTweener.IsPlaying() || Clock::UnscaledNow() - lineShownAt < Glance;
}

void CharacterDialog::OnAcceptedButtonClick() {
    if (textTweener.IsPlaying()) {
        lineShownAt = Clock::UnscaledNow(); // a double click hasn't read it either
        return textTweener.Complete();
    }
    // If a tap at 1.0 seconds completed the line, one at 1.3 is ignored and one at 1.5 goes on.
    // Without a callback the tap does nothing.
    if (IsWriting() || !acceptButtonClick) return;
    ++linesRead;
    if (speaker) speaker->Talk(0);
    FadeAcceptButton(false);
    // The callback is taken out before it runs, because it may call ShowAcceptButton for the next
    // line; clearing the member afterwards would wipe out that new callback.
    std::exchange(acceptButtonClick, {})();
}

void CharacterDialog::OnSkipButtonClick() {
    AnalyticsTutorialController::SendTutorialBOAnalytics(analytics.boId, false);
    AnalyticsTutorialController::SendTutorialDTDAnalytics(analytics.dtdId, false);
    AnalyticsUtils::questAnalyticsData.skip = 1;
    // Discards the waiting callback before the actions are skipped, so it doesn't run as well.
    HideAcceptButton();
    ActionManager::Instance()->SkipDialogActions();
}

void CharacterDialog::TryCloseWindowByEscapeButton() {
    // Escape skips instead of closing, and does nothing while the panel is hidden. The call is
    // virtual, so a derived window skips in its own way.
    if (isDialoguePanelShown) OnSkipButtonClick();
}

// ---- Double speed

void CharacterDialog::OfferSpeedup(bool offered) {
    offered = offered && !ResourceManager::GetGeneralSettings()->IsProductionBuild();
    // An offer that changes nothing returns here and leaves the player's choice of speed alone.
    if (offered == speedupToggle->Object().IsActiveSelf()) return;
    speedupToggle->Object().SetActive(offered);
    // On means normal speed, so the toggle starts from there whenever it appears or disappears.
    speedupToggle->SetOn(true);
}

void CharacterDialog::OnSpeedupToggleValueChanged(bool isOn) {
    speedupGO->SetActive(isOn);
    normalSpeedGO->SetActive(!isOn);
    // The meaning is reversed: switching the toggle off enables the speedup.
    ActionManager::SetSpeedupEnabled(!isOn);
}

// ---- Figures

Ref<BaseDialogueScenelet> CharacterDialog::FindFigure(const std::string& name) {
    if (dialogueObjects.contains(name)) return dialogueObjects.at(name);
    const auto layout = engine::AssetStore::GetBuiltIn<engine::Layout>("DialogueGO/" + name);
    // Just a figure that was made is stored. A name without a layout is searched for, and logged,
    // again at each request.
    if (layout) return dialogueObjects[name] = layout->Make(dialogueObjectsRoot.Get())->Get<BaseDialogueScenelet>();
    Log::Error("DIALOGUE SCENELET WITH NAME " + name + " has not been found");
    return {};
}

void CharacterDialog::PlayDialogueAnimation(const std::string& name, DialogueObjectActionType type,
                                            const std::string& value) {
    const Ref<BaseDialogueScenelet> figure = FindFigure(name);
    if (!figure) return;
    // Each action except Hide counts the figure as present again.
    figure->isDisabled = type == DialogueObjectActionType::Hide;
    figure->DoAction(type, value);
}

void CharacterDialog::PlayDialogueAnimationForceActive(const std::string& name) {
    // Fetched before the loop, since a new figure is added to the map. With an empty name nobody
    // speaks and all visible figures turn passive.
    const Ref<BaseDialogueScenelet> active = name.empty() ? nullptr : FindFigure(name);
    for (const auto& [itsName, figure] : dialogueObjects)
        if (figure != active && !figure->isDisabled) figure->DoAction(DialogueObjectActionType::MakePassive, "");
    // Stays empty if the figure contains no HalfFigure; ShowDialogText then moves no mouth.
    speaker = active ? active->GetInChildren<HalfFigure>(true) : nullptr;
    if (active) PlayDialogueAnimation(name, DialogueObjectActionType::MakeActive, "");
}

void CharacterDialog::ChangeDialogueSprite(const std::string& name, DialogueSceneletSpriteType spriteType,
                                           const std::string& image) {
    const Ref<BaseDialogueScenelet> figure = FindFigure(name);
    if (!figure) return;
    // A space marks a look, such as "Finch joy"; without one, the image is the name of a layout,
    // sought among the built-in moulds first and then through the ResourceManager.
    if (image.find(' ') == std::string::npos) {
        const auto mould = engine::AssetStore::GetBuiltIn<engine::Layout>("DialogueMoulds/" + image);
        return figure->ChangeCharacterImage(spriteType,
                                            mould ? mould : ResourceManager::GetDialogunAsset<engine::Layout>(image));
    }
    figure->ChangeCharacterImage(spriteType, engine::AssetStore::GetBuiltIn<engine::Layout>("people/half"));
    // With several sprites, `spriteType` picks the part in which the person is sought; otherwise
    // it is the figure itself.
    const auto pair = figure.As<MultiSpriteDialogueScenelet>();
    const Ref<HalfFigure> person =
        (pair ? pair->GetDialogueSceneletByType(spriteType) : figure)->GetInChildren<HalfFigure>(true);
    // The same look again ends here, so the person doesn't bounce without a change.
    if (!person || person->Look() == image) return;
    person->SetLook(image);
    if (!figure->isDisabled) person->Bounce();
}

bool CharacterDialog::IsAnimationPlaying(const std::string& name) const {
    // Doesn't use FindFigure, so that asking never creates a figure.
    return dialogueObjects.contains(name) && dialogueObjects.at(name)->IsActionPlaying();
}

// ---- The plain kind

void CharacterDialogueDialog::OpenCutScene(bool isParentQuest) {
    BeginCutScene(isParentQuest);
    // Narrower than in the base class: outside a parent quest the toggle is withdrawn.
    OfferSpeedup(isParentQuest && !IsDialoguePanelShown());
}

// Leaves out the analytics block that the base class completes on closing.
void CharacterDialogueDialog::Close() { EndCutScene(); }

void CharacterDialogueDialog::OnSkipButtonClick() {
    HideAcceptButton();
    // Moves on to the next stage and, unlike the base class, sends no analytics.
    ActionManager::Instance()->NextStage();
}
