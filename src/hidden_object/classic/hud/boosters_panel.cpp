/*
 * Runs the row of booster buttons in a classic level and the lantern that lights a hidden object.
 * A tap goes from a BoosterItem to OnBoosterClick, which opens the shop when the count is below 1;
 * otherwise it uses the booster and, if that worked, takes one from the stock, saves and redraws
 * the counts. Time, destroy and radar are passed on as events, while the lantern is worked by
 * HintButton, which keeps its lights in a map by item id, each with a timer. AddActions must have
 * been called before a booster can be used, and the lantern needs its own Init.
 */
#include "hidden_object/classic/hud/boosters_panel.h"

#include "core/audio/sound_controller.h"
#include "core/logs/debug_log.h"
#include "data/collections/enumerable.h"
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/animation/animator.h"
#include "engine/ui/control.h"
#include "hidden_object/boosters/booster_effects.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "hidden_object/classic/windows/classic_windows.h"
#include "hidden_object/room/hidden_object.h"

// ---- One button

void BoosterItem::Describe(ClassInfo<BoosterItem>& c) {
    FIELDS(c, _boosterImage, _countBackground, _boosterCount, _useBoosterButton, _type);
}

void BoosterItem::Init(int count, Action<HOBoosterType> listener, const Ref<engine::Sprite>& buy,
                       const Ref<engine::Sprite>& use) {
    buySprite = buy;
    useSprite = use;
    // Refresh runs Init again on the same button, so the old listener has to go first; otherwise
    // one tap would use and pay for two boosters.
    _useBoosterButton->onClick.Clear();
    // The type is copied into the lambda, which therefore doesn't depend on the address of this
    // item, an element of a vector.
    _useBoosterButton->onClick.Add(Action<>(_useBoosterButton.Get(), [listener, type = _type] {
        SoundController::PlaySound(SoundsUIName::Tap_button);
        listener(type);
    }));
    UpdateCount(count);
}

void BoosterItem::InitEmpty() {
    _boosterImage->SetColor({1, 1, 1, 0.5f});
    _useBoosterButton->SetInteractable(false);
    _countBackground->Object().SetActive(false);
    _boosterCount->Object().SetActive(false);
}

void BoosterItem::UpdateCount(int count) {
    // A count of 0 gives no text, 99 gives "99" and 100 gives "99+".
    _boosterCount->SetText(count < 1 ? "" : count < 100 ? std::to_string(count) : "99+");
    _countBackground->SetSprite(count > 0 ? useSprite : buySprite);
}

// ---- All of them

void BoostersPanel::Describe(ClassInfo<BoostersPanel>& c) {
    c.Base<HiddenObjectKinetor>();
    FIELDS(c, _buyBoosterSprite, _useBoosterSprite);
    c.Field("boosterItems", &BoostersPanel::_boosterItems);
}

void BoostersPanel::Init(float boosterIncreaseTime, int boosterDestroyCount, TimerType type,
                         const Ref<HintButton>& itsLantern) {
    increaseTime = boosterIncreaseTime;
    destroyCount = boosterDestroyCount;
    timerType = type;
    lantern = itsLantern;
    InitBoosters();
}

void BoostersPanel::AddActions(Action<> itsCancelAllHint, std::function<bool()> itsCanUseBooster) {
    cancelAllHint = std::move(itsCancelAllHint);
    canUseBooster = std::move(itsCanUseBooster);
}

// Time is locked when the level has no time limit. Radar and destroy stay locked until their
// lesson is completed or could start now, so that the lesson finds a working button. Other types,
// the lantern among them, are never locked here.
bool BoostersPanel::IsLocked(HOBoosterType type) const {
    const TutorialData& lessons = DataHanler::Data().tutorial.data();
    const auto& progress = level->gameData.progress;
    if (type == HOBoosterType::time) return timerType == TimerType::infinity;
    if (type == HOBoosterType::radar)
        return !lessons.boosterRadarCompleted && !TutorialStartChecker().CheckStartRadarTutorial(*progress);
    if (type == HOBoosterType::destroy)
        return !lessons.boosterKeyCompleted && !TutorialStartChecker().CheckStartKeyTutorial(*progress);
    return false;
}

// Locks are judged anew on each call, so a Refresh after the shop also sees lessons that have been
// completed meanwhile.
void BoostersPanel::InitBoosters() {
    for (BoosterItem& item : _boosterItems) {
        const HOBoosterType type = item.GetBoosterType();
        if (IsLocked(type))
            item.InitEmpty();
        else
            item.Init(level->profile.GetBoosterCount(type), {this, &BoostersPanel::OnBoosterClick}, _buyBoosterSprite,
                      _useBoosterSprite);
    }
}

// The purse has the one stock.
void BoostersPanel::Refresh() {
    // The stock is taken before InitBoosters and the lantern read their counts from the same
    // profile.
    level->profile.TakeStock();
    InitBoosters();
    lantern->UpdateView();
}
void BoostersPanel::UpdateBoostersCount() {
    level->profile.TakeStock();
    OnUserProfileChanged(level->profile);
}
void BoostersPanel::OnUserProfileChanged(const UserProfileData& profile) {
    for (BoosterItem& item : _boosterItems) item.UpdateCount(profile.GetBoosterCount(item.GetBoosterType()));
}

// The pointer leads into _boosterItems and holds only as long as that vector isn't changed.
BoosterItem* BoostersPanel::GetBooster(HOBoosterType type) {
    const auto item = std::ranges::find(_boosterItems, type, &BoosterItem::GetBoosterType);
    return item == _boosterItems.end() ? nullptr : &*item;
}

// ---- Taps

void BoostersPanel::OnBoosterClick(HOBoosterType type) {
    if (level->profile.GetBoosterCount(type) < 1) return BuyBooster(type);
    // A refused booster costs nothing, as the stock is touched only below this line. While
    // UseBooster runs, the count therefore still includes the one in use, and HintButton::Use
    // reckons with that.
    if (!UseBooster(type)) return;
    GameValues::RemoveHOBooster(type);
    level->profile.UseBooster(type);
    DataHanler::Data().hoTempData.Consumption.boostersData.UseBooster(type, 1);
    DataHanler::InvokeSaveData();
    OnUserProfileChanged(level->profile);
}

void BoostersPanel::BuyBooster(HOBoosterType type) {
    ClassicWindows::ShowBoosterShop({type, {this, &BoostersPanel::Refresh}});
}

bool BoostersPanel::UseBooster(HOBoosterType type) {
    // Until AddActions has set the condition nothing can be used; the first test also keeps an
    // empty std::function from being called, which would throw.
    if (!canUseBooster || !canUseBooster()) return false;
    switch (type) {
    case HOBoosterType::time:
        UseTimeBooster();
        return true;
    case HOBoosterType::destroy:
        UseDestroyBooster();
        return true;
    case HOBoosterType::radar:
        UseRadarBooster();
        return true;
    case HOBoosterType::lantern:
        // Asked before Use, so that no lantern is paid for when every active item is already lit.
        if (!lantern->CanUse()) return false;
        lantern->Use();
        return true;
    default:
        return false;
    }
}

void BoostersPanel::UseTimeBooster() {
    TimeBoosterAction.Raise(increaseTime);
    TutorialManager::Tell(CompleteActionType::UseChronometerBooster);
}
void BoostersPanel::UseDestroyBooster() {
    DestroyBoosterAction.Raise(destroyCount);
    TutorialManager::Tell(CompleteActionType::UseKeyBooster);
}
// Raises two events, unlike the other boosters: StartRadar for those added through
// AddRadarBoosterListener, and the public BoosterActivateEvent.
void BoostersPanel::UseRadarBooster() {
    StartRadar.Raise();
    BoosterActivateEvent.Raise();
    TutorialManager::Tell(CompleteActionType::UseRadarBooster);
}

// ---- The lantern

void HintButton::Describe(ClassInfo<HintButton>& c) {
    c.Base<HiddenObjectKinetor>();
    FIELDS(c, _button, _hintEffectPrefab, _maskImage, _animator, _loadedRays, _fillLanternTime, _waitBeforeFillTime);
}

void HintButton::Init(float itsHintShowTime, std::function<Items()> itsGetAllActiveHO,
                      std::function<Shared<IHiddenObject>()> itsGetFirstHO) {
    hintShowTime = itsHintShowTime;
    getAllActiveHO = std::move(itsGetAllActiveHO);
    getFirstHO = std::move(itsGetFirstHO);
    hints.clear();
    const Ref<TutorialManager> lessons = TutorialManager::Instance();
    isTutorial = lessons && lessons->Type() == TutorialType::HOTutorial;
    UpdateView();
}

void HintButton::UpdateView() {
    // The lesson shows a lit lantern even with none in stock. The exchange runs only when the
    // count is 0, so the flag outlasts updates made while there are lanterns, and is spent by the
    // first one without.
    const bool isLit = level->profile.GetBoosterCount(HOBoosterType::lantern) > 0 || std::exchange(isTutorial, false);
    SetFillImage(isLit);
    _loadedRays->SetActive(isLit);
}

void HintButton::SetFillImage(float progress) { _maskImage->SetFillAmount(progress); }

// Narrower than isTutorial: the lesson must also be waiting for the tap on the lantern at this
// moment.
bool HintButton::IsLanternTutorial() {
    const Ref<TutorialManager> lessons = TutorialManager::Instance();
    return lessons && lessons->Type() == TutorialType::HOTutorial &&
           lessons->GetWaitedAction() == CompleteActionType::TapHintButton;
}

// Compares numbers only: with 3 active items and 2 lights there is one left to show, with 3 lights
// there is none. This relies on lights being put out when their item is collected.
bool HintButton::CanUse() const { return hints.size() < getAllActiveHO().size(); }

void HintButton::Use(bool isFree) {
    SoundController::PlaySound(SoundsSFXName::Use_booster_lantern);
    Items dark = getAllActiveHO();
    // What stays are active items without a light: of A, B and C with B lit, the choice is between
    // A and C.
    std::erase_if(dark, [this](const auto& item) { return hints.contains(item->ID()); });
    Shared<IHiddenObject> target;
    // The lesson needs a known item, so it gets the first one; otherwise chance decides. The
    // target stays null when nothing dark is left or when getFirstHO finds nothing, and then no
    // light is made.
    if (!dark.empty()) target = IsLanternTutorial() ? getFirstHO() : IEnumerableExtentions::PickRandom(dark);
    if (!target) return Log::Error("HINT HO ITEM CAN NOT BE NULL");

    const std::string id = target->ID();
    Light& light = hints[id];
    light.item = target;
    // The time runs from here and not from the arrival of the effect, so the camera's way is part
    // of hintShowTime. The lambda keeps the id rather than a reference to the map entry, which
    // HideHint erases.
    light.timer.CountDown(hintShowTime, {this, [this, id] { HideHint(id); }});
    light.timer.Run(true);
    const auto send = [this, id] {
        if (hints.contains(id)) // else the thing was found while the hint flew there
            HintEffect::Send(_hintEffectPrefab, _button->Object().Position().XY(), hints.at(id).item->GetScenelet());
    };
    // The effect is sent when the camera has got there, as send is handed over as its callback.
    CameraManager::Instance()->SetDestinationPosition(target->GetScenelet()->Position(), {this, send});
    // Raised for each new light, even if others still shine, whereas EndHint waits until the last
    // one is out.
    StartHint.Raise();
    SetFillImage(0);
    SetOffLoading();
    // The one that shines now is only paid for afterwards, if at all.
    if (level->profile.GetBoosterCount(HOBoosterType::lantern) > !isFree) LoadAnew();
}

void HintButton::SetOffLoading() {
    _animator->Play("Idle");
    _loadedRays->SetActive(false);
}

// Two stages share one timer: a wait with the lamp empty, then the filling. With a wait of 0.5 and
// a filling of 1 second the button is off for 1.5 seconds, and with 0.25 seconds left the mask
// stands at 0.75. Lit turns the button on again.
void HintButton::LoadAnew() {
    _button->SetInteractable(false);
    loading.CountDown(_waitBeforeFillTime,
                      {this, [this] {
                           loading.CountDown(_fillLanternTime, {this, &HintButton::Lit},
                                             {this, [this](float left) { SetFillImage(1 - left / _fillLanternTime); }});
                       }});
    loading.Run(true);
}

void HintButton::Lit() {
    _button->SetInteractable(true);
    SetFillImage(1);
    _animator->Play("LampEffects_In");
    SoundController::PlaySound(SoundsSFXName::Booster_lantern_charged);
    _loadedRays->SetActive(true);
}

// Puts out the light of a collected item before its time; items without a light are ignored.
void HintButton::CheckCurrentHint(const Shared<IHiddenObject>& collectedItem) {
    if (hints.contains(collectedItem->ID())) HideHint(collectedItem->ID());
}

// Starts from the first entry each time, because HideHint erases the one it is given and would
// leave a loop's iterator invalid. EndHint comes once, with the last light, and not at all if
// there was none.
void HintButton::DeactivateAllHint() {
    while (!hints.empty()) HideHint(hints.begin()->first);
}

// The id must be in the map, as at() throws otherwise. The effect is hidden first because the
// entry holds the item whose place is needed.
void HintButton::HideHint(const std::string& which) {
    const std::string id = which; // a copy, as `which` may be the map's own key
    HintEffect::HideAt(hints.at(id).item->GetScenelet());
    hints.erase(id);
    if (hints.empty()) EndHint.Raise();
}
