/*
 * Carries a gain from the view that shows it to the place on screen that counts it.
 * AddUsualFlightElement puts a fitting component on the view, and Send later starts the flight
 * with a callback for its end. Elements for counters share one Send: it works out the amount, lets
 * Fly start an effect that runs the counter up, and hangs the callback on that effect. Others send
 * a copy of the picture to a named anchor, or move or animate the view itself. A balance usually
 * holds the gain already, so a counter starts at the balance less the gain.
 */
#include "economy/flights/flight_elements.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/flight_space.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/lives/lives_controller.h"
#include "economy/products/product_sources.h"
#include "economy/rewards/reward_kinds.h"
#include "economy/views/product_view.h"
#include "economy/windows/reward_dialog.h"
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "events/fair/tournament_event_item.h"
#include "events/pond/dice_dialog.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/hud/widgets/booster_view.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// A larger gain only shortens the run of the counter, not the balance it ends on: 80 stars that
// make a balance of 200 are shown running from 150 to 200.
constexpr int MostCounted = 50; // of energy and stars

MainScreenEffects& Effects() { return *MainScreenEffects::Instance(); }
int BalanceOf(CrossCurrency currency) { return Game()->CurrencyGetter()->GetCurrency(currency); }
// The balance already includes the gain: 120 after a gain of 20 gives a start of 100. If part was
// spent meanwhile, as with 5 left of a gain of 8, the start is 0 and not -3.
int Before(int balance, int gain) { return std::max(balance - gain, 0); }

// A product takes precedence over a reward when a view shows both. A view with neither counts as
// 1, so its counter still moves.
int CountShownBy(const IUIReward& view) {
    if (const Products::Product* product = view.ShownProduct()) return product->Count();
    return view.ShownReward() ? view.ShownReward()->GetAmount() : 1;
}

// The windows of tournaments show their coins before they pay them.
bool AreCoinsPaidLater() {
    // Without an active reward window the coins count as paid, so the run ends on the balance.
    const Ref<RewardDialog> window = Windows()->GetWindowFromActive<RewardDialog>();
    return window && window->Data().useProduct;
}

} // namespace

// Each path adds one component to the view. A type without a case of its own is treated as a
// booster if BoosterOf knows it, and otherwise goes to the journal.
void AddUsualFlightElement(SceneObject& view, RewardType type) {
    using enum RewardType;
    const auto flyTo = [&](const char* anchor) { view.Add<UIFlightElement>()->endPointId = anchor; };
    switch (type) {
    case Coins:
    case DynamicCoinReward:
        view.Add<UIFlightElementRewardCoin>();
        return;
    case Keys:
        view.Add<UIFlightElementRewardKey>();
        return;
    case Star:
        view.Add<UIFlightElementRewardStar>();
        return;
    case Energy:
    case BarsOfEnergy:
        view.Add<UIFlightElementRewardEnergy>();
        return;
    case EnergyLimit:
        view.Add<UIFlightElementRewardLimitEnergy>();
        return;
    case RandomCoins:
        return flyTo("coins");
    case LivesRefill:
    case OneLiveRefill:
    case UnlimEnergy:
    case EnergyDrink_1:
    case EnergyDrink_2:
    case EnergyDrink_3:
        return flyTo("energy");
    case EnergyPink:
    case UnlimEnergyPink:
    case PinkEnergyDrink_1:
    case PinkEnergyDrink_2:
    case PinkEnergyDrink_3:
        return flyTo("energyPink");
    case DiceTickets:
    case DiceAlpacasTicket:
    case VorudUruzadeFirefly:
        // The board's window has a place for tickets of its own, so while it is active they fly
        // there and not to the journal. The window is looked up when the element is added, not
        // when it is sent.
        return flyTo(Windows()->GetWindowFromActive<BoardEventDialog>() ? BoardEventDialog::TicketAnchor : "journal");
    default:
        break;
    }
    const BoosterType helper = BoosterOf(type);
    if (helper == BoosterType::None) return flyTo("journal");
    // In a room it has a button of its own.
    if (FlightSpace::Anchor(UIFlightElementHOHUD::ButtonOf(helper)))
        view.Add<UIFlightElementHOHUD>()->boosterType = helper;
    else
        flyTo("play");
}

// The picture belongs to the product view on the same object. Without such a view, or when it has
// no picture, the whole object stands in for it, so callers get an object in either case.
static Ref<SceneObject> PictureOf(const Component& element) {
    const Ref<UIBaseProduct> view = element.Get<UIBaseProduct>();
    return view && view->Picture() ? &view->Picture()->Object() : &element.Object();
}

Vector3 UIBaseFlightElement::Start() const { return FlightSpace::PlaceOf(PictureOf(*this)); }

// Fading a canvas group leaves the object active, which is why it keeps its room in the layout.
// The group is added if the view has none.
void UIBaseFlightElement::Leave() {
    const Ref<engine::CanvasGroup> group = Object().GetOrAdd<engine::CanvasGroup>();
    engine::Tween::Fade(group, 0, 0.12f);
}

// ---- To a counter

void UICounterFlightElement::Send(const IUIReward& reward, Action<> onComplete) {
    // Start is read before the view fades. If the view is not present, or Fly returns null because
    // there is nothing to count on, the callback runs at once and the view stays visible, since
    // Leave comes only after this test.
    const Shared<IFlyEffectPresenter> effect = IsPresent() ? Fly(Start(), AmountOf(reward)) : nullptr;
    if (!effect) return onComplete();
    Leave();
    effect->OnEndAction.Add(std::move(onComplete));
}

int UICounterFlightElement::AmountOf(const IUIReward& reward) const { return CountShownBy(reward); }

void UIFlightElementRewardCoin::Describe(ClassInfo<UIFlightElementRewardCoin>& c) {
    // The bases between this class and Component have no fields of their own, so Component is
    // named directly.
    c.Base<Component>();
    FIELDS(c, rewardCount);
}

Shared<IFlyEffectPresenter> UIFlightElementRewardCoin::Fly(Vector3 from, int amount) {
    const int coins = BalanceOf(CrossCurrency::Coins), gain = rewardCount > 0 ? rewardCount : amount;
    // With 100 coins and a gain of 30 the counter runs from 100 to 130 if they are paid later, and
    // from 70 to 100 if they are in the balance. Ending at 130 in the second case would show coins
    // that the player does not have.
    if (AreCoinsPaidLater()) return Effects().IncreaseCoin(from, coins, coins + gain);
    return Effects().IncreaseCoin(from, Before(coins, gain), coins);
}

Shared<IFlyEffectPresenter> UIFlightElementRewardKey::Fly(Vector3 from, int amount) {
    const int keys = BalanceOf(CrossCurrency::Keys);
    return Effects().IncreaseKey(from, Before(keys, amount), keys);
}

Shared<IFlyEffectPresenter> UIFlightElementRewardStar::Fly(Vector3 from, int amount) {
    const int stars = BalanceOf(CrossCurrency::Stars);
    return Effects().IncreaseStar(from, Before(stars, std::min(amount, MostCounted)), stars);
}

// Bars count by what was received from them. The cap of 50 applies to products only; a plain
// reward keeps its full amount.
int UIFlightElementRewardEnergy::AmountOf(const IUIReward& reward) const {
    if (const auto* bars = reward.GetReward<BarsOfEnergyReward>()) return bars->ReceivedCount();
    return reward.ShownProduct() ? std::min(CountShownBy(reward), MostCounted) : CountShownBy(reward);
}

Shared<IFlyEffectPresenter> UIFlightElementRewardEnergy::Fly(Vector3 from, int amount) {
    const int energy = LivesController::Instance()->GetLivesAmount<StandardLives>();
    return Effects().IncreaseEnergy(from, Before(energy, amount), energy);
}

Shared<IFlyEffectPresenter> UIFlightElementBankEnergyPink::Fly(Vector3 from, int amount) {
    const int energy = LivesController::Instance()->GetLivesAmount<PinkLives>();
    // A negative amount means no flight, and null makes Send call back at once.
    return energy < 0 ? nullptr : Effects().IncreaseEnergyPink(from, Before(energy, amount), energy);
}

// The amount is ignored: the run goes from the present lives to their limit, however much the view
// shows.
Shared<IFlyEffectPresenter> UIFlightElementBankUnlimEnergy::Fly(Vector3 from, int) {
    const Ref<BaseLives> lives = LivesController::Instance()->GetLivesFromCollection<StandardLives>();
    return Effects().IncreaseEnergy(from, lives->LivesAmount(), lives->MaxLivesLimit());
}

Shared<IFlyEffectPresenter> UIFlightElementBankUnlimEnergyPink::Fly(Vector3 from, int) {
    const Ref<BaseLives> lives = LivesController::Instance()->GetLivesFromCollection<PinkLives>();
    // Pink lives may be missing from the collection; the null then ends Send without a flight.
    return lives ? Effects().IncreaseEnergyPink(from, lives->LivesAmount(), lives->MaxLivesLimit()) : nullptr;
}

Shared<IFlyEffectPresenter> UIFlightElementRewardLimitEnergy::Fly(Vector3 from, int amount) {
    // The limit read here is the raised one: a limit of 7 after a gain of 2 runs from 5 to 7.
    const int limit = LivesController::Instance()->GetLivesLimit<StandardLives>();
    return Effects().IncreaseEnergyLimit(from, limit - amount, limit);
}

void UIFlightElementTournament::Describe(ClassInfo<UIFlightElementTournament>& c) {
    c.Base<Component>();
    FIELDS(c, eventId);
}

Shared<IFlyEffectPresenter> UIFlightElementTournament::Fly(Vector3 from, int amount) {
    // The event is looked up by id at each flight. If it is gone, or has no main part, no effect
    // starts and Send calls back at once.
    const auto event = Game()->SpecialEvents()->GetSpecialItemById<TournamentEventItem>(eventId);
    const Ref<TournamentPart> part = event ? event->MainTournamentPart() : nullptr;
    return part ? part->GetTournamentItemFlyEffectHO(from, Before(part->Scores, amount), part->Scores) : nullptr;
}

// ---- By themselves

void UIFlightElement::Describe(ClassInfo<UIFlightElement>& c) {
    c.Base<Component>();
    FIELDS(c, endPointId, duration);
}

// Virtual so that UIFlightElementHOHUD can aim at a button that is not yet where it will be.
Vector3 UIFlightElement::PlaceOf(const Ref<SceneObject>& anchor) const { return FlightSpace::PlaceOf(anchor); }

// A copy of the picture flies, so that its row stays as it is and its window may close meanwhile.
void UIFlightElement::Send(const IUIReward&, Action<> onComplete) {
    using engine::Ease, engine::Tween;
    if (!IsPresent()) return onComplete();
    constexpr float LandingSize = 0.9f; // in units of a flight
    const Ref<SceneObject> picture = PictureOf(*this), anchor = FlightSpace::Anchor(endPointId);
    // The clone is made before Leave, so it does not take over the canvas group that fades the
    // view.
    const Ref<SceneObject> icon = Clone(*picture, &FlightSpace::Layer());
    const Ref<engine::RectTransform> rect = icon->GetOrAdd<engine::RectTransform>();
    // The world size is divided by the scale of the new parent, as SetSize works in that parent's
    // units. A picture 120 high under a scale of 1.5 gets a height of 80 and looks as large as
    // before.
    const Vector2 size =
        picture->GetOrAdd<engine::RectTransform>()->WorldRect().Size() / icon->Parent()->WorldScale().y;
    // Both anchors lie on one point, so the size set below is the icon's own and does not stretch
    // with the layer.
    rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect->SetPivot({0.5f, 0.5f});
    rect->SetSize(size);
    icon->SetLocalScale({1, 1, 1});
    icon->SetPosition(Start());
    Leave();
    FlightSpace::Sound("whoosh");

    // The end is fixed at take-off; an anchor that moves during the flight is not followed.
    const Vector3 end = PlaceOf(anchor);
    // The icon lands at 0.9 of a flight unit in height. With a unit of 100, one 180 high shrinks
    // to 0.5, while one 60 high would need 1.5 and is held at 1, so that it does not grow. The
    // inner max keeps a flat rect from dividing by zero.
    const float endScale = std::min(LandingSize * FlightSpace::Unit() / std::max(rect->WorldRect().height, 1.f), 1.f);
    // Path and scaling run side by side for the whole duration. The bump, sound and sparkle come
    // at the landing, and the icon then shrinks away in 0.12 seconds.
    FlightSpace::Hurriable(Tween::Sequence())
        .Target(icon.Get())
        .Append(Tween::Path(icon, FlightSpace::Arc(icon->Position(), end), duration).Ease(Ease::InOutSine))
        .Join(Tween::Scale(icon, endScale, duration).Ease(Ease::InQuad))
        .Call([anchor, end] {
            FlightSpace::Bump(anchor);
            FlightSpace::Sound("amazing_pop");
            FlightSpace::ShowEffect("sparkle", end);
        })
        .Append(Tween::Scale(icon, 0, 0.12f).Ease(Ease::InQuad))
        .Finally([icon, onComplete] {
            // The icon may have been destroyed before the sequence ends, hence the test. The
            // callback does not depend on it.
            if (icon) icon->Destroy();
            onComplete();
        });
}

void UIFlightElementHOHUD::Describe(ClassInfo<UIFlightElementHOHUD>& c) {
    // Naming UIFlightElement as the base keeps endPointId and duration among the described fields.
    c.Base<UIFlightElement>();
    FIELDS(c, boosterType, animator, showAnim, sendAnim);
}

// AddUsualFlightElement uses this id to test whether the button exists and Send uses it to fly
// there, so both look for the same anchor.
std::string UIFlightElementHOHUD::ButtonOf(BoosterType type) {
    return "booster" + engine::PrintValue(engine::TypeOf<BoosterType>(), &type);
}

Vector3 UIFlightElementHOHUD::PlaceOf(const Ref<SceneObject>& anchor) const {
    const Ref<BoosterView> button = anchor ? anchor->GetInParents<BoosterView>() : nullptr;
    if (!button) return UIFlightElement::PlaceOf(anchor);
    const Vector2 place = engine::RectTransform::Of(anchor.Get())->WorldRect().Center();
    // The anchor is shifted by the way the button still has to go. With the button at -100, its
    // origin at 100 and the anchor at -90, the icon flies to 110. An anchor outside a BoosterView
    // is taken where it stands.
    return Vector3(place) + button->PositionOrigin - button->Object().Position();
}

void UIFlightElementHOHUD::Show() {
    if (animator) animator->Play(showAnim);
}

void UIFlightElementHOHUD::Send(const IUIReward& reward, Action<> onComplete) {
    if (animator) animator->Play(sendAnim);
    // Set at each send because boosterType is public and gets its value after the component is
    // added. An endPointId from elsewhere is overwritten.
    endPointId = ButtonOf(boosterType);
    UIFlightElement::Send(reward, std::move(onComplete));
}

void UIFlightElementVorudUruzadeEvent::Send(const IUIReward& reward, Action<> onComplete) {
    const Ref<BoardEventDialog> board = Windows()->GetWindowFromActive<BoardEventDialog>();
    // The counters get the count and the flight's duration before take-off, and start counting
    // only when the flight is over. If the element is not present, the base calls back at once and
    // counting starts right away.
    if (board) board->ConfigFireflyHUDCounters(CountShownBy(reward), duration);
    endPointId = BoardEventDialog::TicketAnchor;
    UIFlightElement::Send(reward, [board, onComplete] {
        // The window may close during the flight, so the captured reference is tested again.
        if (board) board->StartFireflyHUDCounting();
        onComplete();
    });
}

void UIFlightElementCoinVorudUruzadeEvent::Send(const IUIReward& reward, Action<> onComplete) {
    if (const Ref<BoardEventDialog> board = Windows()->GetWindowFromActive<BoardEventDialog>(); board && IsPresent()) {
        const int coins = board->Coins();
        // The run goes to the board's own coin counter and starts from what the board shows: 40
        // coins and a gain of 5 run from 40 to 45. ShowCoins is handed over as a member of the
        // board, and onComplete does not wait for the effect.
        Effects().IncreaseCoin(Start(), FlightSpace::PlaceOf(FlightSpace::Anchor(BoardEventDialog::CoinAnchor)), coins,
                               coins + CountShownBy(reward), {board.Get(), &BoardEventDialog::ShowCoins});
        Leave();
    }
    onComplete();
}

void UIFlightElementAlpacaToy::Describe(ClassInfo<UIFlightElementAlpacaToy>& c) {
    c.Base<Component>();
    FIELDS(c, animator, showAnim, counterTime, destroyDelay, flyingTime, finalScale, rotate, particlesTrail);
}

void UIFlightElementAlpacaToy::Show() {
    if (animator) animator->Play(showAnim);
}

void UIFlightElementAlpacaToy::Send(const IUIReward&, Action<> onComplete) {
    if (!IsPresent()) return onComplete();
    if (particlesTrail) particlesTrail->SetActive(true);
    const Vector3 shop = FlightSpace::PlaceOf(FlightSpace::Anchor(DiceDialogAlpacas::ToyShopAnchor));
    // The object itself is handed to the effect, not a copy, so Leave is not called: fading would
    // hide the toy in flight.
    Effects()
        .CollectAlpacasMoveSimple({&Object(),
                                   Object().Position(),
                                   shop,
                                   0,
                                   1,
                                   counterTime,
                                   destroyDelay,
                                   flyingTime,
                                   {1, 1, 1},
                                   finalScale,
                                   rotate})
        ->OnEndAction.Add(std::move(onComplete));
}

void UIFlightElementAnimator::Describe(ClassInfo<UIFlightElementAnimator>& c) {
    c.Base<Component>();
    FIELDS(c, animator, showAnim, sendAnim);
}

void UIFlightElementAnimator::Show() { animator->Play(showAnim); }

void UIFlightElementAnimator::Send(const IUIReward&, Action<> onComplete) {
    // Under the flight layer the object no longer belongs to its window, which may then close
    // without taking it along.
    Object().SetParent(&FlightSpace::Layer());
    animator->Play(sendAnim);
    // A second send drops the callback still waiting from the first. The clip length is read after
    // Play, so that the delay is that of the clip just started.
    InvokeHelper::RemoveInvoke(sendAnimIndex);
    sendAnimIndex = InvokeHelper::Invoke(std::move(onComplete), animator->CurrentClipLength());
}

// Here the animator is switched on and no clip is named; sending works as in the base class.
void UIFlightElementJournalBooster::Show() { animator->SetEnabled(true); }

// ---- Points

void UIFlyTextElement::Describe(ClassInfo<UIFlyTextElement>& c) {
    c.Base<Component>();
    FIELDS(c, textElement, additonalRoot, elementView);
}

void UIFlyTextElement::SetText(std::string text) {
    // A view may lack the text or the picture; setting the missing one does nothing.
    if (textElement) textElement->SetText(std::move(text));
}

void UIFlyTextElement::SetImageSprite(const Ref<engine::Sprite>& sprite) {
    if (elementView) elementView->SetSprite(sprite);
}

void UIFlyTextElement::SetOffText() { textElement->Object().SetActive(false); }
