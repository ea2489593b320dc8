#pragma once
#include "ui/hud/hud_groups.h"
#include "ui/windows/base_dialog.h"

class HUDManager;
class IGameHudView;
class SkinSwitchMainUpdater;
namespace DialogConfig {
class DialogConfigElement;
}

// The base of the windows before, in and after a hidden-object level. They dress for an event or a hard level as they
// open, and don't report their opening unless they say so. Behind them the room stands still.
class LevelDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<LevelDialog>& c);
    void BlockInput(bool blocked) { inputBlocker->SetActive(blocked); }

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void ActionCloseDialog() override;
    void ActionCloseDialogImmediately() override;
    void TrackSimpleWindowOpen() override {}

protected:
    void Dress() const; // for an event or a hard level
    static IGameHudView& LevelHud();
    static HUDManager& Counters();              // the garden's HUD
    void ShowCounters(TopHUDConstraints which); // above this window, while it is there
    static void DuckMusic();                    // makes room for a jingle
    static void StopMusic();
    static void GoHome();
    // The entry window for another attempt, at the desk that this one leaves standing.
    static void OpenEnterDialog();
    // "7/12 found".
    static std::string FoundText(int found, int total);

    Ref<DialogConfig::DialogConfigElement> configElement;
    Ref<SkinSwitchMainUpdater> skinSwitchMainUpdater;
    Ref<SceneObject> difficultyTitle, inputBlocker;

private:
    Hold room; // stands still meanwhile
};
