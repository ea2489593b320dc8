#pragma once
#include "economy/processes/reward_processes.h"
#include "ui/windows/base_dialog.h"

// An unseen window that holds a place in the queue while gains from elsewhere fly to the HUD. A feature looks for the
// process of its kind or brings one, adds its records and queues the window; that closes when all processes are done.
//     window->RewardOperation<CustomizationStarsAddPointsProcess>()->Add(record);
//     window->OpenInQueue();
class FlyObjectDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<FlyObjectDialog>& c);
    // Also takes the first parameter, a Shared process, among its own.
    void ForceSetData(PopupCallback onClose, Params param) override;
    // The one of exactly this class that isn't done yet, or none.
    template <class T> Shared<T> GetRewardOperation() const { return Find(typeid(T)).template As<T>(); }
    // The same, made if there is none.
    template <class T> Shared<T> RewardOperation() {
        if (!Find(typeid(T))) baseAnimRewards.push_back(MakeShared<T>());
        return GetRewardOperation<T>();
    }
    Ref<UIFlyTextElement> GetDefaultFlyTextElement() const;
    Ref<UIFlyTextElement> GetStarsTournamentFlyTextElement() const;

    void OnOpen(const Params& param) override;
    void OnFrame() override { StartProcessFlyghts(); } // also those that came meanwhile
    void RemovedFromActiveAction() override { std::erase_if(baseAnimRewards, IsStarted); }
    void TryCloseWindowByEscapeButton() override {}
    void TrackWindowOpen() override {}

private:
    static bool IsStarted(const Shared<BaseAnimatedRewardProcess>& process) { return process->IsStarted(); }
    Shared<BaseAnimatedRewardProcess> Find(const std::type_info& kind) const;
    void StartProcessFlyghts();

    std::string flyTextMould, flyTextStarsTournamentMould; // layouts
    std::vector<Shared<BaseAnimatedRewardProcess>> baseAnimRewards;
};
