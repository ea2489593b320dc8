#pragma once
#include "engine/animation/clip_player.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "events/special_events/windows/progress_count_dialogs.h"

// A board beside a level's windows: how many throws the player has, and how far the next one is.
class ThrowsTag : public ProgressCountDialog {
public:
    static void Describe(ClassInfo<ThrowsTag>& c);
    void StartAnimateView(Action<> onComplete) override;
    void UpdateElements() override;

protected:
    virtual int Points() const = 0; // what the event counts
    virtual int PerThrow() const = 0;
    virtual int Earned() const = 0; // by the last level
    bool HasToShow(ShowType type) const override;
    int Gained() const override { return Earned(); }

private:
    void ShowThrows(int throws) { fireflyCountText->SetText(engine::AmountText(throws)); }
    float FillOf(int points) const { return float(points % PerThrow()) / float(PerThrow()); }

    Ref<engine::Text> fireflyCountText; // throws
    Ref<engine::Image> progressBarView;
    Ref<engine::ClipPlayer> tag;
    float fireflyFillBaseTime = 0.5f; // for the whole bar
};

class DiceProgressCountDialog : public ThrowsTag {
protected:
    int Points() const override;
    int PerThrow() const override;
    int Earned() const override;
    int ToGain() const override;
};
class DiceAlpacasProgressCountDialog : public DiceProgressCountDialog {};

class VorudUruzadeProgressCountDialog : public ThrowsTag {
protected:
    int Points() const override;
    int PerThrow() const override;
    int Earned() const override;
};
