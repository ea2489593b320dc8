#pragma once
#include "economy/lives/lives_settings.h"
#include "ui/windows/base_dialog.h"

// One kind of energy. It comes back one at a time up to its limit, also while the game is closed, and may be endless
// for a while. All that it counts lies in the save itself. A clock that is set back takes nothing away, gives nothing,
// and never makes the wait for the next one longer than it is for any.
class BaseLives : public Watched {
public:
    // ---- How it stands. Times are seconds.
    int LivesAmount() const { return Saved().lives; }
    int MaxLivesLimit() const { return Saved().limit; }
    bool IsLivesLimitReached() const { return LivesAmount() >= MaxLivesLimit(); }
    int LivesRecoveryTime() const { return livesRecoveryTime; }
    int LivesRecoveryTimeLeft() const;
    // With the Unix time at which it will be full.
    bool IsWaitingForNextLives(int64_t& scheduledFillingTime) const;
    bool IsInfiniteLivesActive() const { return isInfiniteLivesActive; }
    int InfiniteLivesTimeLeft() const { return Saved().infiniteLeft; }
    int64_t InfiniteLivesFinishTime() const { return Saved().infiniteEnd; }

    // ---- Changes; each saves.
    void AddLives(int value, bool refreshUI); // up to the limit
    void AddLivesOverlimit(int value, bool refreshUI);
    void RemoveLives(int value, bool refreshUI); // nothing, when there aren't enough
    void RefillLives(bool refreshUI) { AddLives(MaxLivesLimit(), refreshUI); }
    void SetLivesAmount(int value) { Set(value, true); }
    virtual void SetLivesLimit(int limit) {}
    virtual void SetLivesRecoveryData(const LivesData::RecoveryLimitData& data) {}
    void AddInfiniteLives(int seconds); // to the time that is left
    void SetInfiniteLivesActive(bool active);
    void ResetInfinityLives();

    // ---- Time passes
    virtual void UpdateLives() = 0;
    void UpdateInfiniteLives();
    virtual void UpdateLivesRecoveryData() = 0;

    // ---- Where the player gets more
    Ref<BaseDialog> GetMoreLivesPopup() const;
    void OpenMoreLivesPopup(PopupCallback onClose) const;
    void OpenMoreLivesPopupInQueue(PopupCallback onClose) const;

    virtual Ref<engine::Sprite> GetLoseLifeSprite() const { return {}; }
    virtual std::string AnalyticsName() const { return {}; }
    virtual std::string InfinityAnalyticsName() const { return {}; }

    void Save() const;
    bool SaveAllAvailable = false; // not while the session is being set up

protected:
    struct Record {
        int &lives, &limit;
        int64_t& nextRecovery;
        int& infiniteLeft;
        int64_t& infiniteEnd;
    };
    virtual Record Saved() const = 0;
    virtual bool IsRecovering() const = 0;
    virtual void StartRecovery() = 0; // it has fallen below the limit
    virtual const char* MoreLivesWindow() const = 0;

    // Takes the pace of today's entry of the settings and answers that; null when they lack the kind.
    const LivesData::RecoveryLimitData* ReadRecoveryData(LivesData::LivesType type);
    // Adds all that has come due.
    void Recover();
    void Set(int lives, bool refreshUI);

    int livesRecoveryTime = 0; // for one

private:
    bool isInfiniteLivesActive = false;
};

// The energy that pays for levels.
class StandardLives : public BaseLives {
public:
    static constexpr const char* ANALYTICS_NAME = "Lives";
    StandardLives();
    void SetLivesLimit(int limit) override;                                       // and fills up to it
    void SetLivesRecoveryData(const LivesData::RecoveryLimitData& data) override; // likewise
    void UpdateLives() override;
    void UpdateLivesRecoveryData() override;
    Ref<engine::Sprite> GetLoseLifeSprite() const override;
    std::string AnalyticsName() const override { return ANALYTICS_NAME; }

private:
    Record Saved() const override;
    bool IsRecovering() const override;
    void StartRecovery() override;
    const char* MoreLivesWindow() const override { return "SoftBankDialog"; }
};

// The energy of the buddy event.
class PinkLives : public BaseLives {
public:
    PinkLives();
    void UpdateLives() override;
    void UpdateLivesRecoveryData() override;

private:
    Record Saved() const override;
    bool IsRecovering() const override { return !IsLivesLimitReached(); }
    void StartRecovery() override;
    const char* MoreLivesWindow() const override { return "SoftBankPinkEnergyDialog"; }
};
