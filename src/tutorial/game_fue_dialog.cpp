/*
 * Runs one tutorial in a window. OnOpen takes the back key, blocks taps, tells the controller and
 * clones the tutorial's layout, which from then on asks this window for text, figure and canvas.
 * Close, CloseImmediately and UnloadFUE all end in EndFUE, which gives things back first, closes
 * the window and only then tells the listeners. The held back key doubles as the sign that a
 * tutorial is running.
 */
#include "tutorial/game_fue_dialog.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/ui/text.h"
#include "hidden_object/results/remark.h"
#include "story/dialogues/half_figure.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/fue_controller.h"
#include "tutorial/fue_settings.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/fue_targets.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void Describe(EnumNames<OrvinaFUESide>& names) {
    names.Add("None", OrvinaFUESide::None).Add("Right", OrvinaFUESide::Right).Add("Left", OrvinaFUESide::Left);
}

void GameFUEDialog::Describe(ClassInfo<GameFUEDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, fueObjectsRoot, raycastBlocker, textPanel, tail, textElement, tapOn);
    FIELDS(c, orvinaParentRect, orvina, talkAnimationName);
    METHODS(c, OnPopupClick);
}

Ref<GameFUEDialog> GameFUEDialog::Running() {
    return FueTargets::Window(UIConstants::DIALOG_GAME_FUE).As<GameFUEDialog>();
}

void GameFUEDialog::OnCreateDialog() {
    if (!SceneLoader::HasInstance()) return;
    // What the tutorial points at may go with the old scene, so it ends as soon as loading starts.
    SceneLoader::Instance()->OnStartLoadScene.Add(this, [this](const std::string&) {
        if (IsOpened()) CloseImmediately();
    });
}

// ---- Opening

void GameFUEDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // If the window is opened again while a tutorial runs, that one's key and hidden figures go
    // back before new ones are taken. currentFUEObj is still the old step here, so it hears of its
    // end.
    GiveBack();
    backKey = Windows()->BlockEscapeButton.Take();
    EnableRaycastBlocker(true);
    OverrideCanvas(true);
    HideTextBox();
    Windows()->HUDManager->HideFUETutorialArrows();

    // Argument 0 is either a config or the name of a layout; whichever it isn't stays empty.
    currentFUEConfig = param.SharedObject<FUEConfig>(0);
    parameters = param.SharedObject<FUEParams>(1);
    if (const Shared<FUEConfig> config = currentFUEConfig) {
        // This comes before the layout is loaded. If loading fails, the closing below still raises
        // OnFUECompleted, so a listener that heard the start hears the end too.
        config->OnFUEStarted.Raise(config);
        Game()->FUE()->FueStarted(*config);
    }
    fueName = param.Or(0, std::string());
    // A tutorial that can't begin must not keep the screen.
    const bool began = engine::Guard(this, [&] { LoadFUE(fueName); });
    // A missing layout is no failure inside LoadFUE, it merely leaves currentFUEObj null; hence
    // both checks.
    if (!began || !currentFUEObj) CloseImmediately();
}

void GameFUEDialog::LoadFUE(const std::string& stageName) {
    ClearFUEObjects();
    currentFUEObj = CreateFUEGO(stageName);
    // The member is set before this call, so the step can already be found through
    // CurrentFUEObject while it opens.
    if (currentFUEObj) currentFUEObj->OnOpen(this, currentFUEConfig);
}

// With a config only its id counts, even if the settings have no entry for it. Otherwise
// "pond/Lesson" takes Lesson from the bundle pond, and plain "Lesson" takes tutorials/Lesson from
// base_ui. Whatever is missing on the way gives null, upon which OnOpen closes the window.
Ref<UIRichFUEObject> GameFUEDialog::CreateFUEGO(const std::string& name) const {
    Ref<engine::Layout> layout;
    if (currentFUEConfig) {
        const Ref<FueSettings> settings = Game()->FUE()->Settings();
        if (FueSettingData* data = settings ? settings->GetFueSettingData(currentFUEConfig->id) : nullptr)
            layout = data->fuePrefab.GetSource();
    } else if (const size_t slash = name.find('/'); slash != std::string::npos) {
        // "bundle/Layout": a feature brings its own lesson.
        layout = engine::AssetStore::Get<engine::Layout>(name.substr(0, slash), name.substr(slash + 1));
    } else if (!name.empty()) {
        layout = engine::AssetStore::Get<engine::Layout>("base_ui", "tutorials/" + name);
    }
    const auto pattern = layout && layout->Template() ? layout->Template()->Get<UIRichFUEObject>() : nullptr;
    return pattern ? Clone(*pattern, fueObjectsRoot.Get()) : nullptr;
}

void GameFUEDialog::ClearFUEObjects() {
    // The member is emptied first, so nobody finds a step here that is being destroyed.
    if (const auto step = std::exchange(currentFUEObj, nullptr)) step->Object().Destroy();
}

// Call this, like PutOff, before the window closes: EndFUE takes the config away, and the name
// would be used in its place.
void GameFUEDialog::CountAsSeen() {
    if (currentFUEConfig)
        Game()->FUE()->FueSeen(currentFUEConfig);
    else
        Game()->FUE()->FueSeen(fueName);
}

void GameFUEDialog::PutOff() {
    if (currentFUEConfig)
        Game()->FUE()->PutOff(currentFUEConfig->id);
    else
        Game()->FUE()->PutOff(fueName);
}

// ---- Closing

void GameFUEDialog::Close() {
    EndFUE([this] { BaseDialog::Close(); });
}

void GameFUEDialog::CloseImmediately(PopupCallbackType type) {
    EndFUE([&] { BaseDialog::CloseImmediately(type); });
}

void GameFUEDialog::UnloadFUE(const std::string&) {
    // The step must hear OnWindowClose while it still exists. The second GiveBack, inside Close,
    // finds no key and does nothing.
    GiveBack();
    ClearFUEObjects();
    Close();
}

// Whoever hears of the end may open the next tutorial at once.
void GameFUEDialog::EndFUE(const std::function<void()>& closeWindow) {
    GiveBack();
    // Config and callback leave the members before anyone is told. A tutorial that a listener
    // opens can then fill them anew, and a second close can't tell the same listeners twice.
    const Shared<FUEConfig> config = std::exchange(currentFUEConfig, nullptr);
    const Action<> completed = std::exchange(OnFUEComplete, {});
    closeWindow();
    completed();
    if (config) config->OnFUECompleted.Raise(config);
    Game()->FUE()->FueCompleted();
}

void GameFUEDialog::GiveBack() {
    // Only the first call after an opening gets past this, so each way of closing may call it.
    if (!backKey) return;
    backKey.Release();
    EnableRaycastBlocker(false);
    // A figure may have gone together with its window meanwhile, hence the check.
    for (const Ref<SceneObject>& figure : std::exchange(hiddenFigures, {}))
        if (figure) figure->SetActive(true);
    if (currentFUEObj) currentFUEObj->OnWindowClose();
}

void GameFUEDialog::RemovedFromActiveAction() {
    // While another window is still open, the HUD's tutorial elements stay as they are.
    if (!Windows()->HasOpenedWindows()) Windows()->HUDManager->UpdateFUEElements();
}

// ---- Orvina

// She rises into a lower corner and looks inwards.
void GameFUEDialog::RefreshOrvinaPosition(OrvinaFUESide value) {
    // The same side again changes nothing, so she doesn't rise anew at each stage.
    if (std::exchange(side, value) == value) return;
    SceneObject& figure = orvinaParentRect->Object();
    figure.SetActive(side != OrvinaFUESide::None);
    tail->Object().SetActive(side != OrvinaFUESide::None);
    // Right gives edge 1 and a scale of -1, which mirrors her; left gives 0 and 1. None computes
    // like left, but figure and tail are switched off then.
    const float edge = side == OrvinaFUESide::Right ? 1 : 0, inwards = 1 - 2 * edge;
    orvinaParentRect->SetAnchors({edge, 0}, {edge, 0});
    tail->SetAnchors({edge, 0.5f}, {edge, 0.5f});
    for (SceneObject* part : {&figure, &tail->Object()}) part->SetLocalScale({inwards, 1, 1});
    engine::Tween::Kill(&figure);
    engine::Tween::MoveAnchored(orvinaParentRect, {}, 0.35f).From(Vector2(0, -360)).Ease(engine::Ease::OutCubic);
}

void GameFUEDialog::ShowTextBox(const std::string& localizationTextKey, const engine::RectTransform& targetRect) {
    constexpr float secondsALetter = 0.03f;
    const std::string text = Language::Get(localizationTextKey, "FUE");
    textElement->SetText(text);
    PlaceTextBox(targetRect);
    SceneObject& bubble = textPanel->Object();
    bubble.SetActive(true);
    engine::Tween::Kill(&bubble);
    engine::Tween::Scale(&bubble, 1, 0.3f).From(Vector3(0, 0, 1)).Delay(0.1f).Ease(engine::Ease::OutBack);
    // RefreshOrvinaPosition has to come before the text: without a side the words appear, but
    // nobody talks.
    if (side == OrvinaFUESide::None) return;
    orvina->SetLook(talkAnimationName);
    // Forty letters of one byte each keep her talking for 1.2 seconds.
    orvina->Talk(secondsALetter * float(text.size()));
}

void GameFUEDialog::PlaceTextBox(const engine::RectTransform& targetRect) {
    // Anchors and position are copied as bare numbers, so they mean the same place only if both
    // parents have the same rectangle. The size isn't taken over.
    textPanel->SetAnchors(targetRect.AnchorMin(), targetRect.AnchorMax());
    textPanel->SetAnchoredPosition(targetRect.AnchoredPosition());
}

void GameFUEDialog::SetText(const std::string& words) { textElement->SetText(words); }
void GameFUEDialog::HideTextBox() {
    for (const auto& part : {textPanel, tail, orvinaParentRect}) part->Object().SetActive(false);
    // With the side reset, the next RefreshOrvinaPosition counts as a change and shows her again,
    // even in the same corner.
    side = OrvinaFUESide::None;
}

void GameFUEDialog::HideOtherOrvinas() {
    // Without the key GiveBack would do nothing, and figures hidden now would stay hidden.
    if (!backKey || side == OrvinaFUESide::None) return;
    for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows()) {
        if (!window) continue;
        for (const Ref<HalfFigure>& figure : window->Object().GetAllInChildren<HalfFigure>()) {
            // The figure of this window is spared; the others are remembered for GiveBack.
            if (figure == orvina || !figure->Look().starts_with("Orvina")) continue;
            figure->Object().SetActive(false);
            hiddenFigures.push_back(&figure->Object());
        }
        if (const auto remark = window->GetInChildren<OrvinaRemark>()) remark->Hush();
    }
}

void GameFUEDialog::OverrideCanvas(bool value) { Get<engine::Canvas>()->SetOverrideSorting(value); }

void GameFUEDialog::OnPopupClick() {
    if (currentFUEObj && currentFUEObj->TakesTaps()) currentFUEObj->OnPopupClick();
}
