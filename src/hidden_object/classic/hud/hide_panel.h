#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/ui/rect_transform.h"

// How the classic screens clear the view: what lies at an edge slides behind it and comes back.

enum class WindowType;

enum class TopPanelType { None, CoinsPanel, PinkEnergyPanel, EnergyPanel, StarsPanel, SettingsPanel };
void Describe(EnumNames<TopPanelType>& names);
struct TopPanelComponent {
    static void Describe(ClassInfo<TopPanelComponent>& c) { FIELDS(c, Type, Panel); }
    TopPanelType Type{};
    Ref<SceneObject> Panel;
};

// The pieces of the panel above.
struct TopPanelView {
    static void Describe(ClassInfo<TopPanelView>& c) { c.Field("components", &TopPanelView::_topPanelComponents); }
    void EnableAllPanels() const;
    void HidePanelInstantly(TopPanelType type) const;
    std::vector<TopPanelComponent> _topPanelComponents;
};

// One of what HidePanel does, as content writes it.
struct UIDataPackage {
    enum class UIActType { hideAll, show, hideTop, hideBottom, showTop, showBottom };
    UIActType actType{};
};
class HidePanel;
struct UIScenarioHandler {
    void ProcessData(const UIDataPackage& dataPackage) const;
    Ref<HidePanel> _uiPanel;
};

// Each panel holds on to the middle of its edge. The upper and the lower one have their pivot in their middle, those at
// the sides on the edge, with nothing in their inner quarter.
class HidePanel : public MonoSingleton<HidePanel> {
public:
    static void Describe(ClassInfo<HidePanel>& c);
    void HideTop(); // with the sides
    void ShowTop();
    void HideBottom(bool useDelay);
    void ShowBottom(bool useDelay);
    void HideAll();
    void CheckToShowHidePinkEnergyBar(WindowType windowType);
    bool BottomPanelIsVisible() const { return isBottomVisible; }

    static inline Event<bool> MovePanelEvent; // a slide begins, and it ends
    static inline Event<> OnChangeBottomPanelState;
    TopPanelView topPanelView;
    UIScenarioHandler handler;

    void Init() override { handler._uiPanel = this; }

private:
    // Places are told in halves of the panel's own size.
    void Move(const Ref<engine::RectTransform>& panel, Vector2 place, bool useDelay);
    Ref<engine::RectTransform> _topPanel, _bottomPanel, _leftPanel, _rightPanel;
    Ref<SceneObject> _energyBar, _pinkEnergyBar;
    std::vector<WindowType> speedEventWindows; // over which energy is pink
    float _duration = 0.5f, _delayBeforeShow = 0.1f;
    bool isBottomVisible = true;
};

// Puts the panel above there at once, while windows that need it are open. The level stands still meanwhile.
class HideMainScreenHO : public Component {
public:
    static void Describe(ClassInfo<HideMainScreenHO>& c);
    void Show();
    void Hide() { pause.Release(); }

private:
    Ref<engine::RectTransform> _topPanel;
    Hold pause;
};

// Two buttons and a row of choices that come from their edges.
class RenovationHidePanel : public Component {
public:
    static void Describe(ClassInfo<RenovationHidePanel>& c);
    void Open(bool showTooltip, Action<> complete); // called for each button that has arrived
    void Close(Action<> onComplete);
    void Hide(bool immediately);
    void Show(bool showTooltip, Action<> complete);
    void OnDisabled() override { LockScreen(false); }

private:
    void Move(const Ref<engine::RectTransform>& button, float place, float seconds, bool useDelay,
              Action<> complete = {});
    Ref<engine::RectTransform> _optionPanel, _leftButton, _rightButton;
    Ref<SceneObject> _tooltip;
    float _duration = 0.2f, _delayBeforeShow = 0.1f;
    void LockScreen(bool locked) const;
    Action<> OnCompleteHide;
};
