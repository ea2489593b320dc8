#pragma once
#include "events/special_events/windows/progress_count_dialogs.h"
#include "hidden_object/tasks/harvest.h"

class LineEventItem;

// How far the player is along a line, beside a level's windows: "2/3" on the way to the third present.
class RevuzuZavidavivProgressCountDialog : public ProgressCountDialog {
public:
    static void Describe(ClassInfo<RevuzuZavidavivProgressCountDialog>& c);
    void AnimateProgress(Action<> onComplete) { StartAnimateView(std::move(onComplete)); }
    void ProcessReward(Action<> onComplete) override;
    void Close() override;
    void CloseImmediately(PopupCallbackType type) override;
    using ProgressCountDialog::CloseImmediately;

protected:
    bool HasToShow(ShowType type) const override;
    std::string Count(bool beforeLevel) const override;
    int Gained() const override;
    int ToGain() const override { return Harvest::PartsOfNext(); }

private:
    LineEventItem& Line() const;
    void ShowPresents(int level, Action<> onComplete);
    std::vector<Ref<engine::Layout>> gifts; // one a present; the last serves for the rest
    Ref<SceneObject> giftRoot;
};
