/*
 * Sets the small texts of the HUD: running sums, names in the task list and the bonus shown for a
 * find. UpdateName stores a name at once but lets SetName show it after the clip for the old one.
 * ScoreShow needs Init for its times before StartShow, then rises, fades and destroys its own
 * object.
 */
#include "hidden_object/classic/hud/labels.h"

#include "core/audio/sound_controller.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "engine/fonts/font.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A sum of 10 in steps of 4 shows 0, 4, 8 and then 10, as the last line sets the exact sum. The
// step must be above 0, or the loop wouldn't advance.
Routine CountUp(Ref<engine::Text> label, int sum, int step) {
    for (int shown = 0; shown + step <= sum; shown += step) {
        label->SetText(engine::AmountText(shown));
        co_await Seconds(0.03f);
    }
    label->SetText(engine::AmountText(sum));
}

void TaskItemLabel::UpdateName(std::string_view newName, const std::string& newId, bool init) {
    if (!init && newId == id) return;
    id = newId;
    name.clear();
    // TakeCharacter cuts the first character off newName, so "lamp" becomes "L" followed by "amp".
    // Whole characters are taken, not bytes, for letters beyond ASCII.
    if (!newName.empty()) engine::AppendUtf8(name, engine::Font::CapitalOf(engine::TakeCharacter(newName)));
    name += newName;
    if (init) return SetName();
    const Ref<engine::ClipPlayer> clips = Object().GetOrAdd<engine::ClipPlayer>();
    clips->Play("ItemName");
    SoundController::PlaySound(SoundsSFXName::Item_task_found);
    CallLater(clips->Length("ItemName"), [this] { SetName(); });
}

void TaskItemLabel::SetName() {
    // Stopped before the alpha is set, or the clip could fade the new name again.
    if (const auto clips = Get<engine::ClipPlayer>()) clips->Stop();
    if (Object().ChildCount() > 0) Object().Child(0).SetActive(false); // the line that struck the last word out
    Get<engine::Text>()->SetText(name);
    Get<engine::Text>()->SetAlpha(1); // the clip has faded it
}

void ScoreForItem::Describe(ClassInfo<ScoreForItem>& c) {
    c.Base<Component>();
    FIELDS(c, _rewardLabel);
}

void ScoreForItem::Init(bool showCoin, int bonus, int reward) {
    _rewardLabel->SetText(engine::Format("x {0}\n<size=80%><color=#FFDF58FF>{1}{2}", bonus, engine::AmountText(reward),
                                         showCoin ? "  <sprite=0>" : ""));
}

void ScoreShow::Describe(ClassInfo<ScoreShow>& c) {
    c.Base<Component>();
    FIELDS(c, _bonusLabel, _scoreLabel, _coinImage, heightUp);
}

void ScoreShow::Init(float shown, float fading, bool showCoin) {
    showTime = shown;
    fadeTime = fading;
    _coinImage->Object().SetActive(showCoin);
}

void ScoreShow::StartShow(int bonus, int reward) {
    _bonusLabel->SetText(engine::Format("x {0}", bonus));
    _scoreLabel->SetText(engine::AmountText(reward));
    // The rise lasts through both stages: with 1 second shown and 0.5 fading it takes 1.5, and
    // ends as the object is destroyed.
    engine::Tween::Move(&Object(), {0, heightUp}, showTime + fadeTime).Relative();
    timer.CountDown(showTime, {this, &ScoreShow::Fade});
    timer.Run(true);
}

void ScoreShow::Fade() {
    for (const auto& part : std::vector<Ref<engine::Graphic>>{_bonusLabel, _scoreLabel, _coinImage})
        engine::Tween::Fade(part, 0, fadeTime);
    timer.CountDown(fadeTime, {this, [this] { Object().Destroy(); }});
    timer.Run(true);
}
