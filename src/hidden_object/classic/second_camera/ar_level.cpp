/*
 * Answers for a level of the second camera. Its manager and its collector throw std::logic_error
 * from each method, so a caller that tries to start or steer such a level fails at once. The
 * progress handler does work and pays a fixed sum, and the components prepare the usual camera and
 * show the panels.
 */
#include "hidden_object/classic/second_camera/ar_level.h"

#include "data/older_game/game_values.h"
#include "engine/draw/camera.h"
#include "hidden_object/classic/hud/click_react.h"
#include "hidden_object/classic/hud/menu_button.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/task_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"

// The attribute tells the compiler that control doesn't come back, so functions that owe a value,
// such as Task(), need no return.
[[noreturn]] static void Refuse() {
    throw std::logic_error("not implemented: there are no levels of the second camera");
}

// The two fixed numbers don't depend on the task: with 9 things, words has 6 slots, silhouette 4
// and another mode 9; with 3 things, words still has 6.
size_t HiddenObjectCollectorModelAR::SlotsOf(HOModeType mode, size_t taskItems) const {
    return mode == HOModeType::words ? 6 : mode == HOModeType::silhouette ? 4 : taskItems;
}

void HiddenObjectCollectorAR::Initialize(const Items&, const HOComponentsConfig&,
                                         const std::vector<Ref<HoCollectionItemMB>>&) {
    Refuse();
}
void HiddenObjectCollectorAR::OnClick(Vector3, std::string) { Refuse(); }
void HiddenObjectCollectorAR::Fail() { Refuse(); }
void HiddenObjectCollectorAR::Quit() { Refuse(); }
void HiddenObjectCollectorAR::SaveAppCloseAnalytics() { Refuse(); }
int HiddenObjectCollectorAR::CollectedItemsCount() const { Refuse(); }
void HiddenObjectCollectorAR::SetTotalItems(const std::vector<Shared<IHiddenObject>>&) { Refuse(); }

void HiddenObjectManagerAR::Initialize() { Refuse(); }
void HiddenObjectManagerAR::SaveAppCloseAnalytics() { Refuse(); }
const HiddenObjectCollectorModel& HiddenObjectManagerAR::Task() const { Refuse(); }

// The coins are added by the call itself, so a second call pays again. The answer is an empty
// pointer, which a caller must check before it shows anything.
Shared<FinishData> HiddenObjectProgressHandlerAR::CalculateProgress(const HiddenObjectCollectorModel&, int) {
    GameValues::AddCoins(Coins, false);
    return {};
}

void HiddenObjectComponentsAR::Describe(ClassInfo<HiddenObjectComponentsAR>& c) {
    c.Base<Component>();
    FIELDS(c, _mainCamera, arCamera, _arCameraObject, _arLightObject, speedBonusBar, clickReact, timerPanel,
           menuButton);
    FIELDS(c, itemsCounterPanel, _tooltip, taskPanel, hoObjectsRoot);
}

void HiddenObjectComponentsAR::Init(HOModeType) {
    // Clearing here would wipe the picture of the second camera, over which this one draws.
    _mainCamera->clear = engine::CameraClear::Nothing;
    _mainCamera->depth = 5;
}

void HiddenObjectComponentsAR::ShowComponents() {
    for (const auto& part : {_arCameraObject, _arLightObject, _tooltip}) part->SetActive(true);
    Show({speedBonusBar, clickReact, timerPanel, menuButton, itemsCounterPanel, taskPanel});
}
