#pragma once
#include "hidden_object/classic/progress_handler.h"

class BoostersPanel;
class TimerPanel;
enum class HOBoosterType;

struct LoseWindowData {
    ProgressType progressType = ProgressType::star;
    int foundItems = 0;
    float currentStarInPercent = 0; // 0 to 1
};
struct TimeIsUpWindowData {
    std::string itemsFoundText;
    Ref<TimerPanel> timerPanel;
    Ref<BoostersPanel> boostersPanel; // may be none
    LoseWindowData loseWindowData;    // for who gives up
    int remainItemsCount = 0;
};
struct HOBoosterShopData {
    HOBoosterType type{};
    Action<> updateBoosterPanel;
};

// The windows of the older game's levels. While one is open the level's time stands still. Those that end a level lead
// out of it, or into another try, by themselves.
namespace ClassicWindows {
void ShowFinish(const Shared<FinishData>& data);
void ShowLose(const LoseWindowData& data);
void ShowTimeIsUp(const TimeIsUpWindowData& data);
void ShowMenu(int foundItems);
void ShowSettings();
void ShowBoosterShop(const HOBoosterShopData& data);
// ---- Of the speed league
void ShowTimeIsUpInLeague(int foundItems);
void ShowLeaveLeague();
} // namespace ClassicWindows
