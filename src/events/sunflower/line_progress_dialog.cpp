/*
 * Shows how far a won room has led along the line, then presents the gifts on the levels it
 * passed. Everything is derived from the event's clamped previous and current levels, so both must
 * still stand when the dialog counts. Gifts open one after another, each window's closing leading
 * to the next, and the caller's callback runs after the last. Closing decides whether the dialog
 * may appear again.
 */
#include "events/sunflower/line_progress_dialog.h"

#include "data/language/language.h"
#include "economy/gifts.h"
#include "economy/windows/animated_item_reward_dialog.h"
#include "engine/scene/layout.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "events/special_events/windows/ui_animated_item.h"
#include "events/sunflower/line_event.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void RevuzuZavidavivProgressCountDialog::Describe(ClassInfo<RevuzuZavidavivProgressCountDialog>& c) {
    c.Base<ProgressCountDialog>();
    FIELDS(c, gifts, giftRoot);
}

LineEventItem& RevuzuZavidavivProgressCountDialog::Line() const { return *m_SpecialEvent.As<LineEventItem>(); }

bool RevuzuZavidavivProgressCountDialog::HasToShow(ShowType type) const {
    // The flag isn't touched when progress is made, so the room that reaches the end is still
    // shown. It falls when the dialog is closed after that.
    return Line().CanShowProgressDialog && ProgressCountDialog::HasToShow(type);
}

int RevuzuZavidavivProgressCountDialog::Gained() const {
    return Line().ClampedCurrentLevel() - Line().ClampedPrewiousLevel();
}

// The present that the last level led to is still the one that counts.
std::string RevuzuZavidavivProgressCountDialog::Count(bool beforeLevel) const {
    const int now = Line().ClampedCurrentLevel();
    const std::vector<int> presents = Line().GetAllStageValues();
    // Needs rising levels. With presents at 3 and 6 and the player moving from 2 to 3, the
    // Progress type looks for 3 and gives "2/3", then "3/3". Other types look for 4 and give
    // "3/6". Past the last present, MaxLevel is the goal.
    const auto next = std::ranges::lower_bound(presents, Type() == ShowType::Progress ? now : now + 1);
    return engine::Format("{0}/{1}", beforeLevel ? Line().ClampedPrewiousLevel() : now,
                          next == presents.end() ? Line().MaxLevel() : *next);
}

void RevuzuZavidavivProgressCountDialog::ProcessReward(Action<> onComplete) {
    ShowPresents(Line().ClampedPrewiousLevel() + 1, std::move(onComplete));
}

// They were granted with the room. One with two parts may reach two.
void RevuzuZavidavivProgressCountDialog::ShowPresents(int level, Action<> onComplete) {
    Ref<Products::ProductsPackWithLevel> present;
    // The level is raised once more after a present is found, so the next call starts just behind
    // it. Going from 2 to 4 with a present at 3, this stops with level 4; the following call finds
    // nothing there and finishes.
    for (; level <= Line().ClampedCurrentLevel() && !present; ++level) present = Line().GetRewardsWithLevel(level);
    // With no gift layouts, the callback runs at once, even if a present was reached.
    if (!present || gifts.empty()) return onComplete();
    const std::vector<int> presents = Line().GetAllStageValues();
    const auto which = size_t(std::ranges::find(presents, present->level) - presents.begin());
    const Ref<SceneObject> gift = Clone(*gifts[std::min(which, gifts.size() - 1)]->Template(), giftRoot.Get());
    const auto data = MakeShared<AnimatedItemRewardDialogData>(giftRoot, gift->GetOrAdd<UIAnimatedItem>());
    const Ref<BaseDialog> window =
        Gifts::Present(present->Products(), {.window = UIConstants::DIALOG_ANIMATED_ITEM_REWARD, .data = data});
    // The remaining levels wait until this window is completely closed, so two presents never open
    // over each other.
    window->OnDialogCompletelyClose.Add(this, [this, level, onComplete] { ShowPresents(level, onComplete); });
    // Over a room's result it says whose present it is.
    if (const std::string title = Line().id + ".Title"; Language::Has(title, "Events"))
        window->Object().FindBelow("title")->Get<engine::Text>()->SetText(Language::Get(title, "Events"));
}

void RevuzuZavidavivProgressCountDialog::Close() {
    // Closing a dialog that isn't open leaves the flag alone; otherwise it would be used up before
    // the player saw the last step.
    if (IsOpened()) Line().CanShowProgressDialog = !Line().IsMaxLevel();
    ProgressCountDialog::Close();
}

void RevuzuZavidavivProgressCountDialog::CloseImmediately(PopupCallbackType type) {
    // The same rule as in Close, for the way out that skips it.
    if (IsOpened()) Line().CanShowProgressDialog = !Line().IsMaxLevel();
    ProgressCountDialog::CloseImmediately(type);
}
