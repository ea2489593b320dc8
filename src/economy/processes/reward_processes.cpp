/*
 * Plays gains that were booked before as flights on the screen, one record after another. Start
 * runs Process, which marks the next waiting record and hands a copy of it to Fly with a
 * continuation that leads back to Process; when no record waits, Complete raises OnComplete. So
 * every path through a Fly has to call that continuation or hand it to the animation, or the
 * process would never complete. The continuation also keeps the process alive during a flight.
 * Where the counter, icon or toy to fly to is not there, the record is passed over at once.
 */
#include "economy/processes/reward_processes.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/timing/invoke_helper.h"
#include "economy/flights/flight_elements.h"
#include "economy/flights/flight_space.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/hud_counters.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/product_view.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "events/clinic/toy_shop.h"
#include "events/fair/tournament_event_item.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/wishes/daily_task_sub_event_item.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Empty when the HUD shows no icon for the event; the callers then have no place to fly to and go
// on without a flight.
std::optional<Vector3> IconPlaceOf(std::string_view eventId) {
    const Ref<UISpecialEventIcon> icon = Windows()->HUDManager->GetSpecialEventIcon(std::string(eventId));
    if (!icon) return {};
    const Vector2 place = icon->GetIconPosition();
    return Vector3(place.x, place.y);
}

// The offset is scaled by the flight unit, so the same numbers keep their proportion to the other
// flights.
Vector3 Aside(Vector3 place, Vector2 units) { return place + units * FlightSpace::Unit(); }

// A copy of the template flies, so that the template keeps its words.
void FlyPoints(const UIFlyTextElement& mould, int points, const Ref<engine::Sprite>& picture,
               UIFlyingAnimParams params) {
    // The copy is destroyed when this function returns, so the animation has to take what it needs
    // from spawnMould during the call.
    const std::unique_ptr<SceneObject> copy = engine::CopyTemplate(mould.Object());
    copy->Get<UIFlyTextElement>()->SetText("+" + engine::AmountText(points));
    // Without a picture the copy keeps the one that the template came with.
    if (picture) copy->Get<UIFlyTextElement>()->SetImageSprite(picture);
    params.spawnMould = copy.get();
    params.rewardType = RewardType::TournamentPoints;
    RewardAnimController::Instance()->PlayRewardAnimation(std::move(params));
}

} // namespace

// The flag is set before Process runs, so a second Start does nothing, even one that comes from
// inside the first record's flight.
void BaseAnimatedRewardProcess::Start() {
    if (!std::exchange(started, true)) Process();
}

// The flag goes first, so that a listener of OnComplete that asks Completed() already gets true.
void BaseAnimatedRewardProcess::Complete() {
    completed = true;
    OnComplete.Raise();
}

// ---- Stars

void CustomizationStarsAddPointsProcess::Fly(const FlyEffectData& record, Action<> next) {
    const Ref<SceneObject> counter = FlightSpace::Anchor("stars");
    if (!counter) return next();
    // A record without a number of its own stands for countStars stars.
    const auto starsOf = [this](const FlyEffectData& each) {
        return each.pointsInHO > 0 ? each.pointsInHO : countStars;
    };
    // The balance already holds the gains of all records, so this one and those still waiting are
    // taken off to find where the counter begins. With 10 stars and gains of 3 and 2, the first
    // flight counts from 5 to 8 and the second from 8 to 10.
    int before = Game()->GetStars() - starsOf(record);
    // Process has marked the current record before calling Fly, so the loop doesn't take it off a
    // second time.
    for (const FlyEffectData& later : flyEffects)
        if (!later.isProcessed) before -= starsOf(later);
    // Stars may have been spent since they were booked, which could push the start below zero; the
    // counter shows 0 then.
    HudCounters::Show(HudCounters::Stars, std::max(before, 0));

    RewardAnimController& streams = *RewardAnimController::Instance();
    // The arrival callback shares the hold, which therefore outlasts this function and stays as
    // long as the callback does.
    const auto held = MakeShared<Hold>(HudCounters::HoldBack(HudCounters::Stars));
    // PhaseOf divides the time of the texts among all records, played ones included: with 4
    // records of duration 2, each gets 1.75 / 4 * 2 = 0.875. More records mean shorter phases.
    streams.PlayRewardAnimation({.startPoint = startPosition,
                                 .endPoint = FlightSpace::PlaceOf(counter),
                                 .totalRewardCount = starsOf(record),
                                 .maxMoveDuration = record.duration,
                                 .flyTextMoveDuration = PhaseOf(record),
                                 .flyingAnimType = record.flyAnimType,
                                 .rewardType = RewardType::Star,
                                 .spawnMould = flyObj,
                                 .flyingSettings = streams.GetFlyingSettingById("Stars"),
                                 .bumps = counter,
                                 .onElementFlyingFinished =
                                     [before, held](int arrived) {
                                         FlightSpace::Sound("get_star");
                                         // What arrived is added to the fixed start and not to the
                                         // number shown last, so it has to be the total so far.
                                         HudCounters::Show(HudCounters::Stars, std::max(before + arrived, 0));
                                     },
                                 .onFlyingFinished = std::move(next)});
}

// ---- Tournaments

void TournamentAddPointsProcess::Start() {
    using enum M3TournamentType;
    // Loops by reference, since rank and type are written into the stored records that Process
    // copies later.
    for (FlyEffectTournamentData& record : flyEffects) {
        const Ref<TournamentPart> part = record.tournamentEventItem->MainTournamentPart();
        // A record whose tournament has no main part, or one of another type, keeps the index and
        // type it came with; with the default index of 0 it plays before the ranked ones.
        for (const auto& [type, rank] : {std::pair(_day3, 1), {_bonusTime, 1}, {_team, 2}, {_royal, 3}})
            if (part && part->type == type) {
                record.index = rank;
                record.currentTournamentType = type;
            }
    }
    // Sorting comes before the base's Start, because that plays the first record right away. Being
    // stable, it keeps the order of adding within a rank: royal, bonus time, team, day3 becomes
    // bonus time, day3, team, royal.
    std::ranges::stable_sort(flyEffects, {}, &FlyEffectData::index);
    AnimatedRewardProcess::Start();
}

// The item flies first, if there is one, and the text follows when it has landed.
void TournamentAddPointsProcess::Fly(const FlyEffectTournamentData& record, Action<> next) {
    const std::optional<Vector3> icon = IconPlaceOf(record.tournamentEventItem->id);
    if (!icon) return next();
    // Record and icon are captured as copies, because this may run after Fly has returned, when
    // the record passed in is gone.
    const auto showText = [record, icon = *icon, next] {
        if (record.isShowingFlyText && record.flyTextMould)
            FlyPoints(*record.flyTextMould, record.pointsInHO, {},
                      {.startPoint = Aside(icon, record.flyTextVectorSide),
                       .endPoint = icon,
                       .flyTextMoveDuration = 0.4f,
                       .moveVector = record.flyMoveTextVectorSide,
                       .flyingAnimType = record.flyAnimType});
        // Called as soon as the text is launched, not when it lands, so the next record may begin
        // while this text is still moving.
        next();
    };
    const Ref<TournamentPart> part = record.tournamentEventItem->MainTournamentPart();
    Shared<IFlyEffectPresenter> items;
    // The presenter gets the counter before and after the gain: 40 points and a gain of 5 are
    // passed as 40 and 45.
    if (part && record.isShowingFlyItem)
        items = part->GetTournamentItemFlyEffectMainUI(*icon, record.prevPoints, record.prevPoints + record.pointsInHO);
    // No presenter comes about when the tournament has no main part, the record hides its item, or
    // the part offers none; the text then starts at once.
    if (items)
        items->OnFlyEnd.Add(showText);
    else
        showText();
}

// Listeners of OnComplete run before the callbacks of the records. Those are called for passed
// over records too, so nobody who waits for one is left hanging.
void TournamentAddPointsProcess::Complete() {
    AnimatedRewardProcess::Complete();
    FinishRecords();
}

// ---- Toys

void ToyShopRewardProcess::ProcessOnEndLevel(Vector3 fromPos, const SceneObject& target, float speedCoeficient,
                                             float startDelay) {
    // Has to be set before Start, which may call Fly at once, and Fly chooses its way by it. The
    // target's position is read here, so later moves of the target are not followed.
    atEndOfLevel = {fromPos, target.Position(), speedCoeficient, startDelay};
    Start();
}

void ToyShopRewardProcess::Fly(const FlyEffectToyShopData& record, Action<> next) {
    const auto shop = Windows()->GetWindowFromActive<ToyShopMainEventDialog>();
    const auto progress = Windows()->GetWindowFromActive<ToyShopProgressDialog>();
    // At the end of a level the toy comes from the progress window whatever itemIdForFly says;
    // otherwise the id picks it in the shop's window.
    const Ref<UIToyShopItem> toy = atEndOfLevel ? (progress ? progress->CurrentItem() : nullptr)
                                                : (shop ? shop->GetUIToyShopItemByID(record.itemIdForFly) : nullptr);
    if (!toy) return next();
    // Sprite and size are read when the flight starts, which may be after the delay, and not when
    // this is defined.
    const auto fly = [toy](const ToyShopFlyData& data, float scale, float speedCoeficient) {
        return MainScreenEffects::Instance()->ToyShopItems(data, toy->MainView()->GetSprite(),
                                                           toy->MainView()->Transform().Size(), scale, speedCoeficient);
    };
    if (atEndOfLevel) {
        // Captures copies only, as it may run after the delay, when the record is gone. The toy
        // shrinks on its way to 0.3 of the record's scale: from 2 to 0.6.
        const auto start = [=, way = *atEndOfLevel, scale = record.scale] {
            fly({.startPosition = way.from,
                 .toPosition = way.to,
                 .targetScale = scale * 0.3f,
                 .rotateVector = {0, 0, 360},
                 .loopPath = true},
                scale, way.speedCoeficient)
                ->OnFlyEnd.Add(next);
        };
        // The delay is kept for the whole process, so it comes before each record's flight and not
        // just the first.
        if (atEndOfLevel->startDelay > 0) {
            InvokeHelper::Invoke(start, atEndOfLevel->startDelay);
            return;
        }
        return start();
    }
    // Starts at the middle of the process's own scales: with scale 2 and startScaleMultiply 1.5
    // the toy is launched at 3 and lands at 2.
    fly({.startPosition = FlightSpace::Layer().Position(),
         .toPosition = toy->Object().Position(),
         .targetScale = record.scale},
        record.scale * record.startScaleMultiply, 1)
        ->OnFlyEnd.Add([shop, id = record.itemIdForFly, next] {
            // The window was there at launch, but may have been closed during the flight; the
            // process goes on either way.
            if (shop) shop->SetCollectedToyViewById(id);
            next();
        });
}

void ToyShopRewardProcess::Complete() {
    AnimatedRewardProcess::Complete();
    FinishRecords();
}

void ToyShopFlyToysProcess::Fly(const FlyEffectToyShopData& record, Action<> next) {
    const std::optional<Vector3> icon = IconPlaceOf(GameConstants::ID_EVENT_TOY_SHOP);
    const auto shop = icon ? Windows()->GetWindow<ToyShopMainEventDialog>("ToyShopMainEventDialog") : nullptr;
    const Ref<UIToyShopItem> toy = shop ? shop->GetUIToyShopItemByID(record.itemIdForFly) : nullptr;
    if (!toy) return next();
    // The place in the window is marked before the flight here, while ToyShopRewardProcess waits
    // for the landing.
    shop->SetCollectedToyViewById(record.itemIdForFly);
    RewardAnimController::Instance()->PlayRewardAnimation({.startPoint = Aside(*icon, BesideIcon),
                                                           .endPoint = *icon,
                                                           .startScale = {record.scale, record.scale, 1},
                                                           .flyTextMoveDuration = PhaseOf(record),
                                                           .flyingAnimType = FlyingElementAnimType::ToyShopToysAdded,
                                                           .rewardType = RewardType::ShopItem,
                                                           .spawnMould = &toy->MainView()->Object(),
                                                           .onFlyingFinished = std::move(next)});
}

// ---- The tasks of the day

void DailyTaskAddPointsProcess::Fly(const FlyEffectDailyTaskData& record, Action<> next) {
    // Comes before the checks below, so the displayed progress is reset even if nothing can fly.
    record.dailyTaskItem->MainUIDisplayingProgress = 0;
    const std::optional<Vector3> icon = IconPlaceOf(GameConstants::ID_EVENT_DAILY_TASK);
    const Ref<UIFlyTextElement> mould =
        record.flyTextMould ? record.flyTextMould : TemplateOf<UIFlyTextElement>("rewards/flights/points");
    if (!icon || !mould) return next();
    // The text goes from 1.9 to 1.3 units left of the icon, so it stops short of it. Unlike the
    // tournaments' texts, this one has to finish before the next record begins.
    FlyPoints(*mould, record.pointsInHO, record.dailyTaskItem->TaskSprite(),
              {.startPoint = Aside(*icon, BesideIcon),
               .endPoint = Aside(*icon, {-1.3f, 0}),
               .flyTextMoveDuration = PhaseOf(record),
               .flyingAnimType = FlyingElementAnimType::DailyTaskPointsAdded,
               .onFlyingFinished = std::move(next)});
}
