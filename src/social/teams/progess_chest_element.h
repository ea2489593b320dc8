#pragma once
#include "engine/animation/clip_player.h"
#include "engine/ui/text.h"
#include "ui/progress/progress_bars.h"

class AdditionalChestTournamentEventPart;

// The hamper that a team fills, on the table's window.
class UIProgessChestElement : public Component {
public:
    static void Describe(ClassInfo<UIProgessChestElement>& c);
    // While it is being filled (`active`), and after that.
    void UpdateChestView(const Ref<AdditionalChestTournamentEventPart>& part, bool active);
    // In the last table: whether the hamper comes next, has come before, or doesn't.
    void SetEndTournamentViewWithGift() { ShowEnd("StarClub.ChestInfo1", true); }
    void SetEndTournamentViewAlreadyRewarded() { ShowEnd("StarClub.ChestInfo2", false); }
    void SetEndTournamentViewWithoutGift() { ShowEnd("StarClub.ChestInfo3", false); }
    void SetupEventAvailable() { isLocked = false; }
    void SetupEventEnd() { isLocked = true; }
    void ChestButtonClick();

private:
    void SetCompleteView() { UpdateChestView(chestPart, false); }
    void ShowEnd(const char* words, bool filled);
    void Show(const char* words, bool filled);

    Ref<AdditionalChestTournamentEventPart> chestPart;
    Ref<UIProgressBarSimple> progressBar;
    Ref<engine::Text> progressText, descriptionText;
    Ref<engine::ClipPlayer> animator;
    Ref<engine::RectTransform> chest;
    bool isLocked = false;
};
