/*
 * Runs three level windows that close by themselves: a completion banner, a countdown and a
 * one-time hint about rewards. Each starts its timing routine in OnOpen, after the base has
 * opened.
 */
#include "hidden_object/results/banners.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/ui/text.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/hud/widgets/score_view.h"
#include "tutorial/fue_controller.h"

static Routine CloseAfter(BaseDialog& window, float seconds) {
    co_await Seconds(seconds);
    // The window may have been closed by other means during the wait.
    if (window.IsOpened()) window.Close();
}

void SceneCompleteDialog::Describe(ClassInfo<SceneCompleteDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, mainText, baseLocalizationKey, excellentLocalizationKey, timeToClose);
}

// A call while it is open is dropped together with its callback, so that onClose won't be called.
void SceneCompleteDialog::Open(PopupCallback onClose, Params param) {
    if (!IsOpened()) LevelDialog::Open(std::move(onClose), std::move(param));
}

void SceneCompleteDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    StartRoutine(CloseAfter(*this, timeToClose));
    const bool isExcellent = param.Or(0, 0) >= 3 && !excellentLocalizationKey.empty();
    mainText->SetText(Language::Get(isExcellent ? excellentLocalizationKey : baseLocalizationKey, "Common"));
    LevelHud().HideHOHUD();
}

void CoolDownHoDialog::Describe(ClassInfo<CoolDownHoDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, keepCalmText, timerText, textKey, delay);
}

void CoolDownHoDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    // Ends a countdown left from an earlier opening, which would otherwise close this one too
    // soon.
    StopRoutines();
    StartRoutine(CountDown());
}

Routine CoolDownHoDialog::CountDown() {
    ShowText(int(delay), 1);
    for (float left = delay; left > 0; left -= Clock::UnscaledDelta()) {
        // The opening text stays until a whole second has passed. From a delay of 5, the seconds
        // 5, 4, 3, 2, 1, 0 get 1, 2, 3, 0, 1, 2 dots.
        if (const int s = int(left); s < int(delay)) ShowText(s, s % 4 == 0 ? 2 : s % 3 == 0 ? 3 : s % 2);
        co_await NextFrame();
    }
    Close();
}

// The dots that aren't there keep their room, so that the words stand still.
void CoolDownHoDialog::ShowText(int seconds, int dots) {
    // Dots must lie between 0 and 3, as 3 - dots becomes an unsigned length below.
    const std::string words = textKey.empty() ? "Keep calm" : Language::Get(textKey, "Common");
    keepCalmText->SetText(words + std::string(size_t(dots), '.') + "<color=#00000000>" +
                          std::string(size_t(3 - dots), '.') + "</color>");
    timerText->SetText(std::to_string(seconds));
}

void ProgressRewardsHintDialog::Describe(ClassInfo<ProgressRewardsHintDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, spineTransform, text, rewardSettings, timeToClose);
}

void ProgressRewardsHintDialog::OpenInQueue(PopupCallback onClose, Params param) {
    FUEController& tutorials = *Game()->FUE();
    if (LevelHud().ProgressRewardsView()->GetReachedRewardsView().empty() || tutorials.IsFUEShowed(nameId)) return;
    // Marked before it opens, so a second request while it waits in the queue is refused. If no
    // reward is reached, it stays unmarked and can come later.
    tutorials.AddShowedFUE(nameId);
    LevelDialog::OpenInQueue(std::move(onClose), std::move(param));
}

void ProgressRewardsHintDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    StartRoutine(CloseAfter(*this, timeToClose));
    const std::vector<Ref<SceneObject>> reached = LevelHud().ProgressRewardsView()->GetReachedRewardsView();
    if (reached.empty()) return;
    // Picks by the number reached, capped at the last setting: with 3 settings, 2 reached give
    // index 1 and 5 give index 2. The settings must not be empty, or the subtraction wraps and
    // at() throws.
    const ProgressRewardSetting& setting = rewardSettings.at(std::min(reached.size(), rewardSettings.size()) - 1);
    spineTransform->SetPosition(reached.back()->Position());
    // The offset is in local units, so it is added after the world position has been set.
    spineTransform->SetLocalPosition(spineTransform->LocalPosition() + setting.offset);
    text->SetText(Language::Get(setting.localizationKey, setting.localizationSheet));
}
