#pragma once
#include "ui/windows/base_dialog.h"

// The small windows in which events show, beside the result of a level, how far it has brought the player. Each
// operation calls back when it has been shown; so far there is nothing to show.

class ProgressCountDialog : public BaseDialog {
public:
    virtual void StartAnimateView(Action<> onComplete) { onComplete(); }
};

class PiggyBankProgressCountDialog : public ProgressCountDialog {
public:
    void StartFlyCoins(Action<> onComplete) { onComplete(); }
};

class RevuzuZavidavivProgressCountDialog : public ProgressCountDialog {
public:
    void AnimateProgress(Action<> onComplete) { onComplete(); }
    void ProcessReward(Action<> onComplete) { onComplete(); }
};
