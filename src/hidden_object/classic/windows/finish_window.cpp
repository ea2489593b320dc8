/*
 * Shows what a won level has earned. The kind of data chooses the star panel or the coin panel,
 * whose Reveal routine counts two sums up, runs them together into a total and at last brings in
 * the buttons. When the sums meet, the panel raises an event, and the window answers by flying
 * copies of the collection items to an icon. The back key is blocked from Begin until shortly
 * after the buttons appear, or until the panel is disabled.
 */
#include "hidden_object/classic/windows/finish_window.h"

#include "core/audio/sound_controller.h"
#include "engine/draw/sprite.h"
#include "engine/text/amount.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/hud/labels.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "ui/windows/ui_main_controller.h"

using engine::Tween;

// ---- Sums

void FinishPanel::Begin() {
    // An earlier reveal may have been cut off halfway, so its routines end before anything is
    // reset. Merge moved the sums away, and here they return to their places; the exchange empties
    // the list, so Merge starts a new one.
    StopRoutines();
    for (const Start& start : std::exchange(starts, {})) start.panel->SetAnchoredPosition(start.place);
    lock = Windows()->BlockEscapeButton.Take();
    SoundController::PlaySound(SoundsSFXName::HO_win);
}

// Both sums count at the same time. The score sound stops with the first of them, while the
// routine as a whole lasts until the second has ended too.
Routine FinishPanel::CountTogether(Ref<engine::Text> first, int value, Ref<engine::Text> second, int otherValue,
                                   int step) {
    const RoutineHandle one = StartRoutine(CountUp(first, value, step));
    const RoutineHandle other = StartRoutine(CountUp(second, otherValue, step));
    co_await Ended(one);
    SoundController::StopSound(SoundsSFXName::HO_win_score);
    co_await Ended(other);
}

Routine FinishPanel::Merge(Ref<engine::RectTransform> first, Ref<engine::RectTransform> second,
                           Ref<engine::RectTransform> into) {
    constexpr float MoveSeconds = 1;
    for (const Ref<engine::RectTransform>& panel : {first, second}) {
        // The place is noted before the move begins, since Begin needs it to put the panel back.
        starts.push_back({panel, panel->AnchoredPosition()});
        Tween::MoveAnchored(panel, into->AnchoredPosition(), MoveSeconds);
    }
    co_await Seconds(MoveSeconds);
    first->Object().SetActive(false);
    second->Object().SetActive(false);
    into->Object().SetActive(true);
    SoundController::PlaySound(SoundsSFXName::HO_win_score_unite);
    // The collection items start to fly here, while the panel goes on with its own steps.
    CollectionItemsAnimation.Raise();
}

void FinishPanel::ShowWayOut(std::vector<Ref<engine::Button>> buttons) {
    for (const Ref<engine::Button>& button : buttons) {
        button->Object().SetActive(true);
        Tween::Scale(&button->Object(), 1, 0.3f).From(Vector3(0, 0, 1)).Ease(engine::Ease::OutBack);
    }
    // The buttons need 0.3 seconds to grow; the back key works again at 0.5, when they stand at
    // full size.
    CallLater(0.5, [this] { lock.Release(); });
}

// ---- Stars

void FinishStarPanel::Describe(ClassInfo<FinishStarPanel>& c) {
    c.Base<Component>();
    FIELDS(c, _starProgress, _scoreLabel, _timeBonusLabel, _finalScoreLabel, _scorePanel, _bonusPanel, _finalPanel);
    FIELDS(c, _rewardLabel, _starProgressImage, _starProgressLabel, _okButton, _replayButton, _particles);
}

void FinishStarPanel::Open(const FinishStarData& data) {
    Begin();
    for (const auto& hidden : {_okButton, _replayButton}) hidden->Object().SetActive(false);
    for (const auto& label : {_scoreLabel, _timeBonusLabel}) label->SetText("0");
    // Undoes what Merge left behind: the two sums were hidden and the total was shown.
    for (const auto& sum : {_scorePanel, _bonusPanel}) sum->Object().SetActive(true);
    _finalPanel->Object().SetActive(false);
    _starProgress->SetActive(false);
    // The total is written while its panel is still hidden: a score of 12000 and a bonus of 3400
    // will appear as 15400 when Merge shows it.
    _finalScoreLabel->SetText(engine::AmountText(data.score + data.timeBonusScore));
    _rewardLabel->SetText(engine::AmountText(data.reward));
    StartRoutine(Reveal(data));
}

// The data is taken by value, because the routine goes on after Open has returned and its
// reference may be gone.
Routine FinishStarPanel::Reveal(FinishStarData data) {
    constexpr int ScoreStep = 1133;
    SoundController::PlaySound(SoundsSFXName::HO_win_score, true);
    co_await CountTogether(_scoreLabel, data.score, _timeBonusLabel, data.timeBonusScore, ScoreStep);
    co_await Merge(_scorePanel, _bonusPanel, _finalPanel);
    co_await FillStars(data);
    EffectCompleted.Raise();
    ShowButtons();
}

void FinishStarPanel::SetFill(float fill) {
    _starProgressImage->SetFillAmount(fill);
    // The cast drops the fraction, so 0.999 reads as 99 percent and 100 appears only for a full
    // bar.
    _starProgressLabel->SetText(engine::PercentText(int(fill * 100)));
}

// Fills the bar once for each star won and then up to the rest. With a start of 0.4, two stars and
// a current 0.3 it runs from 0.4 to 1, from 0 to 1 and from 0 to 0.3, which takes 1.5, 1.5 and 1
// seconds.
Routine FinishStarPanel::FillStars(FinishStarData data) {
    constexpr float FillSeconds = 1;
    const auto fillTo = [this](float from, float to) {
        SoundController::PlaySound(SoundsSFXName::HO_win_star_filling);
        Tween::Number(from, to, FillSeconds, [this](float now) { SetFill(now); }).Target(this);
    };
    _starProgress->SetActive(true);
    float fill = data.startPercent;
    SetFill(fill);
    for (int star = 0; star < data.starCount; ++star) {
        // Only the first star begins at the start value; the exchange leaves 0 for the following
        // ones and for the rest.
        fillTo(std::exchange(fill, 0.f), 1);
        co_await Seconds(FillSeconds);
        // Sets the exact end, wherever the last step of the tween has left the bar.
        SetFill(1);
        SoundController::PlaySound(SoundsSFXName::HO_win_star_full);
        if (_particles) _particles->SetActive(true);
        Tween::PunchScale(&_starProgressImage->Object(), {0.35f, 0.35f, 0}, 0.5f, 3, 0.4f);
        co_await Seconds(0.5f);
        if (_particles) _particles->SetActive(false);
    }
    // Otherwise the full bar would drop to 0 and fill once more without another star. With no star
    // won the bar still moves from its start to the current value.
    if (data.starCount > 0 && data.currentPercent >= 1) co_return; // a bar that is full stays so
    fillTo(fill, data.currentPercent);
    co_await Seconds(FillSeconds);
    SetFill(data.currentPercent);
}

bool FinishStarPanel::IsLastStarLevel() {
    // Goes by the level's kind of progress: true when it is anything but stars. Without a level
    // manager the answer is false.
    return HOManagerMB::HasInstance() &&
           HOManagerMB::Instance()->Level()->gameData.progress->progressType != ProgressType::star;
}

void FinishStarPanel::ShowButtons() {
    const Ref<TutorialManager>& lessons = TutorialManager::Instance();
    const bool isLesson = lessons && lessons->Type() == TutorialType::HOTutorial;
    ShowWayOut({_okButton, _replayButton});
    // The replay button is shown in any case, but it can't be pressed in the hidden object lesson
    // or when the level isn't played for stars.
    _replayButton->SetInteractable(!isLesson && !IsLastStarLevel());
    if (!lessons) return;
    lessons->SendAction(CompleteActionType::OpenFinishHOWindow, true);
    lessons->SendAction(CompleteActionType::TapOnBackToRenovationButton, false);
}

// ---- Coins

void FinishCoinPanel::Describe(ClassInfo<FinishCoinPanel>& c) {
    c.Base<Component>();
    FIELDS(c, _rewardLabel, _timeBonusLabel, _finalRewardLabel, _rewardPanel, _timeBonusPanel, _finalPanel, _okButton);
}

void FinishCoinPanel::Open(const FinishCoinData& data) {
    Begin();
    _okButton->Object().SetActive(false);
    for (const auto& label : {_rewardLabel, _timeBonusLabel}) label->SetText("0");
    for (const auto& sum : {_rewardPanel, _timeBonusPanel}) sum->Object().SetActive(true);
    _finalPanel->Object().SetActive(false);
    _finalRewardLabel->SetText(engine::AmountText(data.reward + data.timeBonusReward));
    StartRoutine(Reveal(data));
}

// There is no bar to fill here, so the effect counts as completed right after the sums have
// merged. The data is a copy for the same reason as with the stars.
Routine FinishCoinPanel::Reveal(FinishCoinData data) {
    constexpr int CoinStep = 3;
    co_await CountTogether(_rewardLabel, data.reward, _timeBonusLabel, data.timeBonusReward, CoinStep);
    co_await Merge(_rewardPanel, _timeBonusPanel, _finalPanel);
    EffectCompleted.Raise();
    ShowWayOut({_okButton});
}

// ---- The window

void FinishWindow::Describe(ClassInfo<FinishWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _finishStarPanel, _finishCoinPanel, _collectionItemsPanel, _collectionItemsContainer, _collectionItem);
    FIELDS(c, _collectionIconOnMainScreen, delayBetweenCollectionItemsMove);
    METHODS(c, OnOkClick, OnReplayClick);
}

// As gives null for the kind that doesn't fit, which leaves that panel switched off and unopened.
// The event is connected before Open, which starts the routine that raises it.
void FinishWindow::SetData(const Shared<FinishData>& data) {
    CreateCollectionItems(data->collectionItems);
    const auto stars = data.As<FinishStarData>();
    const auto coins = data.As<FinishCoinData>();
    _finishStarPanel->Object().SetActive(bool(stars));
    _finishCoinPanel->Object().SetActive(bool(coins));
    for (FinishPanel* panel :
         {static_cast<FinishPanel*>(&*_finishStarPanel), static_cast<FinishPanel*>(&*_finishCoinPanel)})
        panel->CollectionItemsAnimation.Add(this, &FinishWindow::StartCollectionItemsAnimation);
    if (stars) _finishStarPanel->Open(*stars);
    if (coins) _finishCoinPanel->Open(*coins);
}

void FinishWindow::CreateCollectionItems(const std::vector<Ref<engine::Sprite>>& sprites) {
    _collectionItemsPanel->SetActive(!sprites.empty());
    _collectionIconOnMainScreen->SetActive(false);
    // Items of an earlier showing are used again and only the lacking ones are cloned. With five
    // present and two sprites, the last three are hidden and lose their pictures.
    while (_collectionItemsContainer->ChildCount() < sprites.size())
        Clone(*_collectionItem, _collectionItemsContainer.Get());
    for (size_t i = 0; i < _collectionItemsContainer->ChildCount(); ++i) {
        SceneObject& item = _collectionItemsContainer->Child(i);
        item.SetActive(i < sprites.size());
        item.Get<engine::Image>()->SetSprite(i < sprites.size() ? sprites[i] : nullptr);
    }
}

void FinishWindow::StartCollectionItemsAnimation() {
    // The panel is off when there were no sprites, and then no icon appears either.
    if (!_collectionItemsPanel->IsActive()) return;
    _collectionIconOnMainScreen->SetActive(true);
    Tween::Scale(_collectionIconOnMainScreen, 1, 0.3f).From(Vector3(0, 0, 1)).Ease(engine::Ease::OutBack);
    std::vector<const SceneObject*> items;
    for (const SceneObject* item : _collectionItemsContainer->Children())
        if (item->IsActiveSelf()) items.push_back(item);
    constexpr float ShowSeconds = 0.8f;
    // The items leave one after another: with a gap of 0.2 the delays are 0.8, 1.0 and 1.2
    // seconds. The last one is marked, as its arrival ends the show.
    for (size_t i = 0; i < items.size(); ++i)
        MoveItemToContainer(*items[i], ShowSeconds + delayBetweenCollectionItemsMove * float(i),
                            _collectionIconOnMainScreen->Position(), i + 1 == items.size());
}

// A copy flies and the original stays in its panel. It grows to double size for 0.75 seconds and
// shrinks back in the last 0.25, so it arrives at normal size after one second.
void FinishWindow::MoveItemToContainer(const SceneObject& item, float delay, Vector3 to, bool isLast) {
    const Ref<SceneObject> copy = Clone(item, _collectionIconOnMainScreen.Get());
    // The copy has the icon as its new parent, so it is put back on the original's spot before it
    // moves.
    copy->SetPosition(item.Position());
    copy->SetLocalScale({1, 1, 1});
    Tween::Scale(copy, 2, 0.75f).Delay(delay).Unscaled();
    Tween::Scale(copy, 1, 0.25f).Delay(delay + 0.75f).Unscaled();
    Tween::Move(copy, to, 1).Delay(delay).Unscaled().Then(this, [this, copy, isLast] {
        copy->Destroy();
        // The copies are children of the icon and would vanish with it, so it shrinks away only
        // after the last arrival.
        if (!isLast) return;
        Tween::Scale(_collectionIconOnMainScreen, 0, 0.3f).Ease(engine::Ease::InBack).Then(this, [this] {
            _collectionIconOnMainScreen->SetActive(false);
        });
    });
}

void ClassicWindows::ShowFinish(const Shared<FinishData>& data) {
    const Ref<FinishWindow> window = Windows()->GetWindow<FinishWindow>("FinishWindow");
    window->Open();
    window->SetData(data);
}
