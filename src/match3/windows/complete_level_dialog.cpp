/*
 * Celebrates a won level and then hands control back to the game. OnOpen sets the counters to the
 * balances from before the win and starts Celebrate, which fades the window in and after a second
 * sends coins flying to the counter. Both ways on, Continue and Next, end in ButtonContinueAction,
 * whether or not the coins have landed: it stops the show, updates the counters and lets the
 * level's logic finish. Bonuses join in through ICoinsAnimation, called while the window is filled
 * and again before the coins start.
 */
#include "match3/windows/complete_level_dialog.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/settings/game_settings.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/text/amount.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "events/special_events/parts/match3_parts.h"
#include "match3/hud/hud_controller.h"
#include "match3/levels/level_load_controller.h"
#include "social/friends/friends_platform.h"

void CompleteLevelDialog::Describe(ClassInfo<CompleteLevelDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, LevelNum, CoinsCount, CoinPoint, CoinPrefab, ShareButton, nextButton, subscriptonItem, group4,
           OnCreateWindow);
    c.Field("prizes", &CompleteLevelDialog::ComponentsFroFly);
    METHODS(c, ButtonContinueAction, NextLevelAction, OnShareButtonClick);
}

const EntityForDraw* CompleteLevelDialog::Prize() const {
    const auto found =
        std::ranges::find(ComponentsFroFly, Game()->Match3ManagerGetter()->GetMatch3Type(), &EntityForDraw::Type);
    return found == ComponentsFroFly.end() ? nullptr : &*found;
}

void CompleteLevelDialog::OnOpen(const Params& param) {
    levelData = param.Or<Match3Engine::LevelFinishData>(0, {});
    for (const char* id : {"Match3FUEAnimationDialog", "BuyBoosterDialog"})
        if (Windows()->IsOpened(id)) Windows()->GetWindow(id)->Close();
    OnCreateWindow.Raise(*this, {});
    ShareButton->SetActive(param.Or(2, false) && SocialController::IsShareAvailable(SocialShareType::LevelCompleted));
    // Only for the Default type, and while there is a level to go on to: with a limit of 50 the
    // button shows after level 49 but not after 50.
    nextButton->SetActive(Game()->Match3ManagerGetter()->GetMatch3Type() == Match3Type::Default &&
                          levelData.levelNum < ResourceManager::GetGameSettings()->playableLevelsLimit);
    HUDController& hud = *Hud();
    hud.HideHUD();
    hud.ShowInventory();
    hud.DisableButtons();
    hud.UpdateCoinsCount(levelData.oldCoins);
    hud.keysCounterTextElement->SetText(engine::AmountText(levelData.oldStars));
    EventManager::CallFirst<ICoinsAnimation>([&](auto& bonus) { bonus.Init(levelData); });

    const Ref<IMatch3Manager> manager = Game()->CurrentMatch3Getter();
    manager->InitView(nullptr, *LevelNum, levelData.levelNum);
    CoinsCount->SetText("+ " + engine::AmountText(levelData.coins));
    // Prizes of other types must not show, so all are hidden before the one that fits, if there is
    // one, is handed to the manager.
    for (const EntityForDraw& prize : ComponentsFroFly) prize.Element->SetActive(false);
    if (Prize()) manager->InitKey(*Prize()->Element);
    // Off until a bonus says otherwise, so that a window opened again doesn't keep it from last
    // time.
    subscriptonItem->SetActive(false);
    EventManager::CallFirst<ICoinsAnimation>([&](auto& bonus) { bonus.OnDrawView(subscriptonItem); });
    AudioManager::Instance()->PlayDefaultUISound(AudioClipType::GirlWin);
    StartRoutine(Celebrate());
}

Routine CompleteLevelDialog::Celebrate() {
    engine::Tween::Fade(group4, 1, 0.5f).From(0.f);
    co_await Seconds(1);
    PlayFlyCoins();
}

void CompleteLevelDialog::PlayFlyCoins() {
    EventManager::CallFirst<ICoinsAnimation>(
        [&](auto& bonus) { bonus.OnCoinsInit(subscriptonItem, ComponentsFroFly); });
    const Ref<engine::RectTransform>& counter = Hud()->CoinsDestPoint;
    UIFlyingAnimParams flight{.startPoint = CoinPoint->Position(),
                              .endPoint = counter->WorldRect().Center(),
                              .endWorldRect = counter->WorldRect(),
                              .totalRewardCount = levelData.coins,
                              .flyingAnimType = FlyingElementAnimType::BezierCurve,
                              .spawnMould = CoinPrefab,
                              .flyingSettings =
                                  RewardAnimController::Instance()->GetFlyingSettingById("M3CompleteLevelCoins"),
                              .bumps = &counter->Object()};
    // Adds to the balance from before, not to the number on the counter, so landed has to be a
    // running total: with 100 coins before, 3 and then 7 landed show 103 and then 107. Once the
    // window is closed the counter is left alone, so that an old balance isn't written over the
    // real one.
    flight.onElementFlyingFinished = {this, [this](int landed) {
                                          if (IsOpened() && Hud()) Hud()->UpdateCoinsCount(levelData.oldCoins + landed);
                                      }};
    // The prize has its turn when the coins are done, if the row that is played has one.
    flight.onFlyingFinished = {this, [this] {
                                   if (IsOpened() && Hud() && Prize())
                                       Game()->CurrentMatch3Getter()->InitCurrency(0, Prize()->Component);
                               }};
    RewardAnimController::Instance()->PlayRewardAnimation(std::move(flight));
}

void CompleteLevelDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::SocialPostShared) ShareButton->SetActive(false);
}

void CompleteLevelDialog::OnShareButtonClick() { SocialController::ShareNative(SocialShareType::LevelCompleted, ""); }

void CompleteLevelDialog::NextLevelAction() {
    if (!IsOpened()) return;
    // It waits beside what events do after a level.
    struct OpenStallGameEvent : MakeActionGameEvent {
        using MakeActionGameEvent::MakeActionGameEvent;
        std::string GetName() const override { return "OpenStall"; }
    };
    // Queued before the window is left, so the stall is already waiting when the level is
    // finished. The test above keeps a press on a closed window from queueing it again.
    Game()->GardenSceneGameEventsQueue()->Enqueue(
        MakeShared<OpenStallGameEvent>(Action<>(&LevelLoadController::OpenStall), nullptr, GameEventsPriority::Normal));
    ButtonContinueAction();
}

void CompleteLevelDialog::ButtonContinueAction() {
    if (!IsOpened()) return;
    // Ends Celebrate, so that leaving within the first second doesn't let coins start after the
    // window is gone.
    StopRoutines();
    Close();
    // The flight ends before the counters are updated below, or a later landing could spoil them.
    RewardAnimController::KillRewardAnimation();
    Hud()->LockUpdateProgress(false);
    Hud()->UpdateCoinsCountFromEvent();
    Hud()->UpdateKeysCount();
    // Uses nothing of the window, which is closed by now. It isn't run here but handed to the
    // level's logic, which calls it to go on.
    const Action<> goOn([] { Game()->CurrentMatch3Getter()->FinishInitLevel(); });
    EventManager::CallFirst<Match3Engine::IMatch3TaskLogicHandler>([&](auto& logic) { logic.FinishLevel(goOn); });
}
