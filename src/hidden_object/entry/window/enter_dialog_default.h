#pragma once
#include "hidden_object/entry/window/enter_dialog.h"

class UIEventProgressCountManager;
struct HOEnterData;
namespace engine {
class Slider;
class Toggle;
} // namespace engine

// The entry window in which one leafs through the open rooms. It begins with the room whose id it is opened with, else
// where it was left; but it moves on when a room has opened or given a star since then, to one that still has stars. A
// room that has given all of them is played for coins.
class EnterDialogDefault : public EnterDialog {
public:
    static void Describe(ClassInfo<EnterDialogDefault>& c);
    void ChooseHo(int step);
    void HideCompletedSceneToggle(bool hide);
    void OnDownloadButtonClick();
    const Shared<HOEnterData>& CurrentHoEnterData() const { return rooms.at(size_t(currentHoIndex)); }

    void OnOpen(const Params& param) override;

protected:
    Shared<HOInitializationData> GetHOInitializationData(const Params& param) override;
    void ShowLevel() override;
    virtual Shared<HOInitializationData> SelectShownRoom();
    virtual bool HidesFinished() const; // as the player has left the toggle
    virtual void UpdateStarsView();     // how many the room has given

private:
    void ListRooms(int shownId);

    Ref<engine::Toggle> toggleHideCompleatHo;
    Ref<engine::Text> hoStarsText;
    Ref<engine::Slider> hoSlider;
    Ref<SceneObject> completedText, downloadHoButtonObj, leftNavigationHOArrow, rightNavigationHOArrow;
    Ref<UIEventProgressCountManager> eventUIProgressCountManager;
    Ref<UINextWish> wishBesideEvent;
    Color downloadBgColor{0.5f, 0.5f, 0.5f, 1};

    std::vector<Shared<HOEnterData>> rooms;
    int currentHoIndex = 0;
    std::pair<size_t, int> roomsAndWins; // so many were open and won, the last time
};
