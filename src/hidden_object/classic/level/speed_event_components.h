/*
 * Holds references to the panels of a speed league level and takes ShowComponents from its base
 * class, so that the level can show them through the common interface; it keeps no rules or
 * progress itself.
 */
#pragma once
#include "hidden_object/classic/hud/task_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/classic/hud/tooltips.h"

// What a level of the speed league has for a HUD.
class HiddenObjectComponentsSpeedEvent : public AbstractHiddenObjectComponents {
public:
    static void Describe(ClassInfo<HiddenObjectComponentsSpeedEvent>& c);
    void ShowComponents() override;

    Ref<ClickReact> clickReact;
    Ref<TimerPanel> timerPanel;
    Ref<TimerProgressView> timerProgressView;
    Ref<MenuButton> menuButton;
    Ref<ItemsCounterSpeedEvent> itemsCounterPanel;
    Ref<TaskPanel_WordsMode> taskPanel;
    Ref<HOTooltipItems> _tooltipSpeedEvent;
    Ref<StartTimeLevelPanel> startGamePanel;
};
