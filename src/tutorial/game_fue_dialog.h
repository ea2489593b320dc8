#pragma once
#include "ui/windows/base_dialog.h"

class HalfFigure;
class UIRichFUEObject;
struct FUEConfig;
struct FUEParams;
namespace engine {
class Canvas;
class RectTransform;
class Text;
} // namespace engine

enum class OrvinaFUESide { None, Right, Left };
void Describe(EnumNames<OrvinaFUESide>& names);

// The window in which a tutorial of the garden runs: Orvina, what she says, and below them the tutorial's own layout.
// It is opened with a FUEConfig, or with the name of a layout and perhaps FUEParams. While it is open the back key
// rests; however it closes, all that it and its tutorial took is given back.
class GameFUEDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<GameFUEDialog>& c);
    static Ref<GameFUEDialog> Running(); // none unless it is open
    const Ref<UIRichFUEObject>& CurrentFUEObject() const { return currentFUEObj; }

    void Close() override;
    void CloseWindow(PopupCallbackParameters) override { Close(); }
    using BaseDialog::CloseImmediately;
    void CloseImmediately(PopupCallbackType type) override;
    void UnloadFUE(const std::string& stageName); // closes, whichever runs
    Action<> OnFUEComplete;                       // once

    // ---- For its tutorial
    const Shared<FUEParams>& Parameters() const { return parameters; }
    void RefreshOrvinaPosition(OrvinaFUESide side);
    void ShowTextBox(const std::string& localizationTextKey, const engine::RectTransform& targetRect);
    void PlaceTextBox(const engine::RectTransform& targetRect);
    void SetText(const std::string& words); // instead of those of the key
    void HideTextBox();
    void ShowTapOn(bool show) { tapOn->SetActive(show); } // that a tap anywhere leads on
    void HideOtherOrvinas(); // until it closes: she can't stand behind a desk and before it
    void EnableRaycastBlocker(bool enable) { raycastBlocker->SetActive(enable); }
    void OverrideCanvas(bool value); // above the HUD's counters, as at each opening
    void CountAsSeen();
    void PutOff(); // it comes again another time
    void OnPopupClick();

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void RemovedFromActiveAction() override;

private:
    void LoadFUE(const std::string& stageName);
    Ref<UIRichFUEObject> CreateFUEGO(const std::string& name) const;
    void ClearFUEObjects();
    void EndFUE(const std::function<void()>& closeWindow);
    void GiveBack();

    Ref<SceneObject> fueObjectsRoot, raycastBlocker;
    Ref<engine::RectTransform> textPanel, tail, orvinaParentRect;
    Ref<SceneObject> tapOn;
    Ref<engine::Text> textElement;
    Ref<HalfFigure> orvina;
    std::string talkAnimationName; // her look

    Ref<UIRichFUEObject> currentFUEObj;
    Shared<FUEConfig> currentFUEConfig; // or its name
    std::string fueName;
    Shared<FUEParams> parameters;
    OrvinaFUESide side = OrvinaFUESide::None;
    std::vector<Ref<SceneObject>> hiddenFigures;
    Hold backKey; // kept while a tutorial runs
};
