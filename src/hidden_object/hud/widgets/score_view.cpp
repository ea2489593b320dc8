/*
 * Shows the score as a bar with rewards along it, and lets the points of each find count up over
 * the place of the find. ScoreView listens to the score controller: a new score moves two bars,
 * and a found item makes a copy of flyPrefab, which counts by itself and is destroyed through its
 * animation. ProgressRewardsView creates the parts on its bar and lights them as the bar reports
 * them reached.
 */
#include "hidden_object/hud/widgets/score_view.h"

#include "engine/animation/animator.h"
#include "engine/text/amount.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/rules/progress_rewards.h"
#include "hidden_object/rules/score.h"
#include "ui/widgets/counter_effect.h"

// ---- The points of a find

void FlyScoreView::Describe(ClassInfo<FlyScoreView>& c) {
    c.Base<Component>();
    FIELDS(c, text, animator, countingTime, counterDelay);
    METHODS(c, OnFlyUp);
    // The name in quotes is the one to call by, and it differs from the method's own name.
    c.Method("Destroy", &FlyScoreView::Vanish);
}

void FlyScoreView::SetOrigin(const ScoreData& data) {
    // Clears the prefab's own text, which would otherwise show until the counter first reports.
    text->SetText("");
    const auto counter = MakeShared<CounterEffect>(0, data.Score, countingTime, counterDelay);
    counter->OnUpdate.Add(this, [this](int points) { text->SetText("+" + engine::AmountText(points)); });
    counter->StartCounting();
}

void FlyScoreView::SetAnimTrigger(std::string trigger) { animator->SetTrigger(trigger); }
void FlyScoreView::StartAnim(std::string state) { animator->Play(state); }

// ---- The bar

void ScoreView::Describe(ClassInfo<ScoreView>& c) {
    c.Base<Component>();
    FIELDS(c, progressBar, progressBarBack, flyPrefab, flyParent, animator);
}

void ScoreView::Initialize(const Shared<IScoreController>& controller) {
    rewardValues = controller->RewardValues();
    listener.Stop();
    listener.On(controller->OnScoreChange, [this](int score) { OnScoreChange(score); });
    listener.On(controller->OnItemFound, [this](const ScoreData& data) { OnItemFound(data); });
    progressBarBack->SetData(1, 0, 0, false);
}

void ScoreView::SetAnimTrigger(std::string trigger) {
    if (animator) animator->SetTrigger(trigger);
}

void ScoreView::OnScoreChange(int score) {
    float target = 0;
    int from = 0;
    // Each reward value needs a part with the same index on the bar, so the parts must exist
    // before a score arrives. With values 100 and 300 at marks 0.5 and 1, a score of 200 first
    // takes 0.5 and then goes half way on, to 0.75.
    for (size_t i = 0; i < rewardValues.size() && score >= from; from = rewardValues[i++]) {
        const float mark = progressBar->GetPart<UIProgressBarPart>(i)->GetValue();
        const int to = rewardValues[i];
        // The division is reached only when from <= score < to, so two equal reward values can't
        // make it divide by zero.
        target = score >= to ? mark : engine::Lerp(target, mark, float(score - from) / float(to - from));
    }
    // The back bar jumps to the target, and the front bar follows in half a second.
    progressBarBack->SetData(progressBar->MaxValue(), target, 0, false);
    progressBar->SetDataAnimated(progressBar->MaxValue(), target, 0.5f, 0);
}

void ScoreView::OnItemFound(const ScoreData& data) {
    const Ref<SceneObject> points = flyPrefab->Make(flyParent.Get());
    const engine::RectTransform& sheet = *engine::RectTransform::Of(flyParent.Get());
    const Vector2 at = sheet.ToLocal(CameraManager::Instance()->MainCamera()->WorldToScreen(data.Position));
    const Rect screen = sheet.LocalRect(); // the points stay where they have room to rise
    // On a sheet from -400 to 400, a find at x 390 shows its points at 320. There is no lower
    // limit for y.
    points->SetLocalPosition(
        {std::min(std::max(at.x, screen.x + 80), screen.Right() - 80), std::min(at.y, screen.Top() - 150)});
    points->Get<FlyScoreView>()->SetOrigin(data);
}

// ---- Its rewards

void UIProgressRewardPart::Describe(ClassInfo<UIProgressRewardPart>& c) {
    c.Base<UIProgressBarPart>();
    FIELDS(c, rewardImage, onReached);
}

void UIProgressRewardPart::Initialize(const std::vector<Products::Product>& products) {
    // Only the first product is shown and kept. An empty list makes at throw.
    reward = products.at(0);
    rewardImage->SetSprite(RewardPicture(reward.Type(), reward.Count()));
}

void UIProgressRewardPart::SetActiveView(bool value) {
    // Taking the material away brings the colours back. The wire is called for lighting only, so
    // the greying at the start stays silent.
    rewardImage->SetMaterial(value ? nullptr : engine::Material::Named("grey"));
    if (value) onReached.Call(*this);
}

void ProgressRewardsView::Describe(ClassInfo<ProgressRewardsView>& c) {
    c.Base<Component>();
    FIELDS(c, progressBar);
}

void ProgressRewardsView::Initialize(const IProgressRewardsController& controller) {
    listener.Stop();
    reachedParts.clear();
    // The parts of an earlier set go first, or they would stand among the new ones.
    progressBar->ClearPartsRoot();
    progressBar->Init(0, 1);
    progressBar->SetData(1, 0, 0, false);
    const auto& rewards = controller.GetAllProgressRewardsData();
    for (size_t i = 0; i < rewards.size(); ++i) {
        // Four rewards stand at 0.25, 0.5, 0.75 and 1, whatever score each needs. The last is at
        // the very end of the bar.
        const auto part = progressBar->CreatePart(i, float(i + 1) / float(rewards.size())).As<UIProgressRewardPart>();
        part->Initialize(rewards[i].Products);
        part->SetActiveView(false);
    }
    listener.On(progressBar->OnPartReached, [this](int index) {
        const auto part = progressBar->GetPart<UIProgressRewardPart>(size_t(index));
        part->SetActiveView(true);
        // The list is in the order of reaching, and starts empty with each Initialize.
        reachedParts.push_back(&part->Object());
    });
}
