/*
 * Launches the flights that show coins, keys, energy and event items moving between places on the
 * screen, and ties them to the numbers they change. An effect builds one item or a row of them,
 * attaches a counter where there is one, and plays it before returning, so the Effect handed back
 * is already under way or even over. Gain flies to the anchor named in the settings and Spend away
 * from it; both go through MakeItem, and Count joins a flight to its counter. Flights with a HUD
 * counter hold it back until their end.
 */
#include "economy/flights/main_screen_effects.h"

#include "economy/amounts.h"
#include "economy/flights/flight_space.h"
#include "economy/hud_counters.h"
#include "economy/views/product_view.h"
#include "engine/input/input.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "events/special_events/hud/special_event_hud_elements.h"
#include "ui/hud/counters.h"
#include "ui/hud/hud_manager.h"
#include "ui/widgets/counter_effect.h"
#include "ui/windows/ui_main_controller.h"

namespace {

constexpr int LongestRow = 12; // more of them would only keep the player waiting
const std::string PlayButtonAnchor = "play";

Vector3 PlaceOfAnchor(const std::string& id) { return FlightSpace::PlaceOf(FlightSpace::Anchor(id)); }

// A positive override wins even over the limit: an override of 20 gives 20 icons, while without
// one an amount of 40 gives 12 and an amount of 3 gives 3.
int ItemsInARow(const BaseFlySettings& settings, int amount) {
    return settings.overridedItemsCount > 0 ? settings.overridedItemsCount : std::min(amount, LongestRow);
}

Shared<CounterEffect> CounterOnTheHud(int from, int to, float seconds, UIEventType counter) {
    const auto count = MakeShared<CounterEffect>(from, to, seconds, 0);
    count->OnUpdate.Add([counter](int value) { HudCounters::Show(counter, value); });
    // The energy's timer changes last.
    if (counter == HudCounters::Energy) count->OnEnd.Add([] { HudCounters::Tell(HudCounters::Energy); });
    return count;
}

} // namespace

void MainScreenEffects::Describe(ClassInfo<MainScreenEffects>& c) {
    c.Base<Component>();
    FIELDS(c, screenEffects);
}

void MainScreenEffects::Init() { HudCounters::Reset(); }

void MainScreenEffects::OnFrame() {
    // A press anywhere counts, whatever lies beneath. It reaches the tweens registered by now: the
    // timer of a row speeds up, so its other members follow sooner, but those fly at their own
    // pace until the next press.
    if (engine::Input::Pressed()) FlightSpace::Hurry();
    HudCounters::Settle();
}

// ---- What the effects are made of

int MainScreenEffects::Change::Size() const { return Saturated(std::abs(int64_t(to) - from)); }

// Gives none if the settings have no template to clone; the presenter then lands as soon as it is
// played.
Ref<FlyEffectView> MainScreenEffects::InstantiateMould(const BaseFlySettings& settings, Vector3 place) {
    const Ref<FlyEffectView> mould = TemplateOf<FlyEffectView>(settings.iconMould);
    if (!mould) return {};
    const Ref<FlyEffectView> view = Clone(*mould, &Object());
    view->Object().SetPosition(place);
    return view;
}

template <class P>
MainScreenEffects::Item MainScreenEffects::MakeItem(const BaseFlySettings& settings, Vector3 from, Vector3 to,
                                                    int value) {
    const Item item =
        MakeShared<P>(typename P::Flight{from, to, value, settings.flyingTime, true, settings.destroyDelay});
    item->SetView(InstantiateMould(settings, from));
    return item;
}

template <class P>
MainScreenEffects::Item MainScreenEffects::Gain(const BaseFlySettings& settings, Vector3 from, int value) {
    // The place is read now; should the anchor move during the flight, the icon still goes to
    // where it was.
    const Item item = MakeItem<P>(settings, from, PlaceOfAnchor(settings.iconAcnchorName), value);
    item->bumps = FlightSpace::Anchor(settings.iconAcnchorName);
    return item;
}

template <class P>
MainScreenEffects::Item MainScreenEffects::Spend(const BaseFlySettings& settings, Vector3 to, int value) {
    // The element reacts as the icon leaves it, not on landing as in Gain; `bumps` stays empty, so
    // nothing reacts at the far end.
    FlightSpace::Bump(FlightSpace::Anchor(settings.iconAcnchorName));
    return MakeItem<P>(settings, PlaceOfAnchor(settings.iconAcnchorName), to, value);
}

auto MainScreenEffects::Count(Item item, const BaseFlySettings& settings, Change change, Action<int> onUpdate)
    -> Effect {
    const auto count = MakeShared<CounterEffect>(change.from, change.to, settings.counterTime, 0);
    count->OnUpdate.Add(std::move(onUpdate));
    // Attached before Play: an item without an icon lands inside Play, and a counter that came
    // later would never be started.
    item->SetCounter(count);
    item->Play();
    return item;
}

auto MainScreenEffects::Count(Item item, const BaseFlySettings& settings, Change change, UIEventType counter)
    -> Effect {
    item->SetCounter(CounterOnTheHud(change.from, change.to, settings.counterTime, counter));
    // Taken before Play as well. A flight that ends inside Play lets go of the hold there; taken
    // afterwards, nothing would be left to release it.
    item->counterHeldBack = HudCounters::HoldBack(counter);
    item->Play();
    return item;
}

Shared<SequencePresenter> MainScreenEffects::Row(const BaseFlySettings& settings, Vector3 from, Vector3 to,
                                                 Change change) {
    const auto row = MakeShared<SequencePresenter>(settings.spawnDelay);
    // All icons are cloned at once but wait hidden for their turn. Without an override, a change
    // from 10 to 3 makes seven, and no change makes an empty row that ends when played.
    for (int i = ItemsInARow(settings, change.Size()); i > 0; --i)
        row->Add(MakeItem<IncreaseKeyPresenter>(settings, from, to, 1));
    return row;
}

auto MainScreenEffects::SpendInARow(const BaseFlySettings& settings, Vector3 to, Change change, UIEventType counter)
    -> Effect {
    const Effect row = Row(settings, PlaceOfAnchor(settings.iconAcnchorName), to, change);
    FlightSpace::Bump(FlightSpace::Anchor(settings.iconAcnchorName));
    // The row holds the counter back until its last icon has landed, and has to do so before Play,
    // since an empty row ends there.
    row->counterHeldBack = HudCounters::HoldBack(counter);
    // Unlike a gained item's counter, this one starts with the departure and isn't tied to the
    // row: it is given counterTime, however many icons fly, and killing the row doesn't stop it.
    CounterOnTheHud(change.from, change.to, settings.counterTime, counter)->StartCounting();
    row->Play();
    return row;
}

// ---- To and from the counters of the HUD

auto MainScreenEffects::IncreaseCoin(Vector3 from, int startValue, int endValue) -> Effect {
    const Change change{startValue, endValue};
    const BaseFlySettings& settings = screenEffects->coin;
    return Count(Gain<IncreaseCoinPresenter>(settings, from, change.Size()), settings, change, HudCounters::Coins);
}

auto MainScreenEffects::DecreaseCoin(Vector3 to, int startValue, int endValue) -> Effect {
    const Change change{startValue, endValue};
    const BaseFlySettings& settings = screenEffects->coinSpent;
    // Size() has no sign, so the minus is given here: from 150 to 120 the value is -30 and the
    // label gets no plus.
    return Count(Spend<DecreaseCoinPresenter>(settings, to, -change.Size()), settings, change, HudCounters::Coins);
}

auto MainScreenEffects::IncreaseKey(Vector3 from, int startValue, int endValue) -> Effect {
    const BaseFlySettings& settings = screenEffects->key;
    return Count(Gain<IncreaseKeyPresenter>(settings, from, 1), settings, {startValue, endValue}, HudCounters::Keys);
}

auto MainScreenEffects::DecreaseKey(Vector3 to, int startValue, int endValue) -> Effect {
    // Each key has its own icon here, up to the limit and unless the settings fix the number: from
    // 5 to 3 two of them leave the counter.
    return SpendInARow(screenEffects->keySpent, to, {startValue, endValue}, HudCounters::Keys);
}

auto MainScreenEffects::IncreaseStar(Vector3 from, int startValue, int endValue) -> Effect {
    const BaseFlySettings& settings = screenEffects->star;
    return Count(Gain<IncreaseKeyPresenter>(settings, from, 1), settings, {startValue, endValue}, HudCounters::Stars);
}

auto MainScreenEffects::DecreaseStar(Vector3 to, int startValue, int endValue) -> Effect {
    return SpendInARow(screenEffects->starSpent, to, {startValue, endValue}, HudCounters::Stars);
}

auto MainScreenEffects::IncreaseEnergy(Vector3 from, int startValue, int endValue) -> Effect {
    const Change change{startValue, endValue};
    const BaseFlySettings& settings = screenEffects->energy;
    return Count(Gain<IncreaseEnergyPresenter>(settings, from, change.Size()), settings, change, HudCounters::Energy);
}

auto MainScreenEffects::DecreaseEnergy(Vector3 to, int startValue, int endValue) -> Effect {
    const Change change{startValue, endValue};
    const BaseFlySettings& settings = screenEffects->energySpent;
    // Passed without a minus, as DecreaseEnergyPresenter writes one into its label itself; a
    // negative value would show two.
    return Count(Spend<DecreaseEnergyPresenter>(settings, to, change.Size()), settings, change, HudCounters::Energy);
}

auto MainScreenEffects::IncreaseEnergyPink(Vector3 from, int startValue, int endValue) -> Effect {
    const Change change{startValue, endValue};
    const BaseFlySettings& settings = screenEffects->energyPink;
    return Count(Gain<IncreaseEnergyPresenter>(settings, from, change.Size()), settings, change, HudCounters::Energy);
}

auto MainScreenEffects::DecreaseEnergyPink(Vector3 to, int startValue, int endValue) -> Effect {
    const Change change{startValue, endValue};
    // The same settings as for the gain, so one anchor is the goal there and the start here.
    const BaseFlySettings& settings = screenEffects->energyPink;
    return Count(Spend<DecreaseEnergyPresenter>(settings, to, change.Size()), settings, change, HudCounters::Energy);
}

auto MainScreenEffects::IncreaseEnergyLimit(Vector3 from, int startValue, int endValue) -> Effect {
    // No counter runs and none is held back, so the effect ends as the icon lands.
    const Effect item =
        Gain<IncreaseEnergyLimitPresenter>(screenEffects->energyLimit, from, Change{startValue, endValue}.Size());
    item->Play();
    return item;
}

// ---- Between any two places

auto MainScreenEffects::IncreaseCoin(Vector3 from, Vector3 to, int startValue, int endValue,
                                     Action<int> onCounterUpdate) -> Effect {
    const Change change{startValue, endValue};
    const BaseFlySettings& settings = screenEffects->coin;
    // The destination comes from the caller: no anchor is bumped, no HUD counter is held back, and
    // the numbers go to onCounterUpdate.
    return Count(MakeItem<IncreaseCoinPresenter>(settings, from, to, change.Size()), settings, change,
                 std::move(onCounterUpdate));
}

auto MainScreenEffects::IncreaseEnergySimple(Vector3 from, Vector3 to, int startValue, int endValue) -> Effect {
    const Change change{startValue, endValue};
    const BaseFlySettings& settings = screenEffects->energy;
    // No listener is passed for the numbers, yet the counter still puts off the end until it has
    // run.
    return Count(MakeItem<IncreaseEnergySimplePresenter>(settings, from, to, change.Size()), settings, change);
}

auto MainScreenEffects::UnlimEnergy(Vector3 from, Vector3 to) -> Effect {
    const Effect item = MakeItem<UnlimEnergyPresenter>(screenEffects->unlimEnergy, from, to, 0);
    item->Play();
    return item;
}

auto MainScreenEffects::UnlimEnergyPink(Vector3 from, Vector3 to) -> Effect {
    const Effect item = MakeItem<UnlimEnergyPresenter>(screenEffects->unlimEnergyPink, from, to, 0);
    item->Play();
    return item;
}

// Flies the caller's own object instead of a clone. The Flight is marked destroyable, so that
// object is destroyed after landing and must not be needed any longer.
template <class P> auto MainScreenEffects::Move(const CustomObjectFlyData& data) -> Effect {
    const Change change{data.startValue, data.endValue};
    const Item item = MakeShared<P>(
        typename P::Flight{data.fromPosition, data.toPosition, change.Size(), data.flyingTime, true, data.destroyDelay},
        data.finalScale, data.rotate);
    // Without an object the item lands as soon as it is played, and its counter is ended at once.
    if (data.tagret) {
        data.tagret->SetLocalScale(data.startScale);
        item->SetView(data.tagret->GetOrAdd<FlyEffectView>());
    }
    return Count(item, {.counterTime = data.counterTime}, change);
}

auto MainScreenEffects::MoveSimple(const CustomObjectFlyData& flydata) -> Effect {
    return Move<MovePresenter>(flydata);
}
auto MainScreenEffects::CollectAlpacasMoveSimple(const CustomObjectFlyData& flydata) -> Effect {
    return Move<CuteAlpacasMovePresenter>(flydata);
}

// ---- For events

auto MainScreenEffects::IncreaseDiceTickets(Vector3 from, int startValue, int endValue) -> Effect {
    const BaseFlySettings& settings = screenEffects->diceAnimated;
    return Count(Gain<IncreaseFireflyPresenter>(settings, from, 1), settings, {startValue, endValue});
}

auto MainScreenEffects::IncreaseAlpacaTickets(Vector3 from, int startValue, int endValue) -> Effect {
    const BaseFlySettings& settings = screenEffects->diceAlpacaAnimated;
    return Count(Gain<IncreaseFireflyPresenter>(settings, from, 1), settings, {startValue, endValue});
}

auto MainScreenEffects::IncreaseFirefly(Vector3 from, int startValue, int endValue) -> Effect {
    const BaseFlySettings& settings = screenEffects->fireflyAnimated;
    return Count(Gain<IncreaseFireflyPresenter>(settings, from, 1), settings, {startValue, endValue});
}

auto MainScreenEffects::Crowns(Vector3 from, Vector3 to, Change change, const std::string& elementId) -> Effect {
    const Ref<UIAdditionalHUDElement> elements = Windows()->HUDManager->AdditionalRTelement();
    // Looked up once but tested at each call, since the element may be gone before the crowns
    // arrive, or never have been there.
    const auto show = [element = elements ? elements->GetEventHUDElementInChildren(elementId) : nullptr](int crowns) {
        if (element && element->TextElement()) element->TextElement()->SetText(engine::AmountText(crowns));
    };
    // Starts from the old number, then each landing adds one: from 3 to 6 the text goes 3, 4, 5,
    // 6.
    show(change.from);
    const auto row = MakeShared<SequencePresenter>(screenEffects->crown.spawnDelay);
    // One icon per crown, without the limit of ItemsInARow, as each landing shows its own number.
    for (int i = 1; i <= change.Size(); ++i)
        row->Add(MakeItem<IncreaseKeyPresenter>(screenEffects->crown, from, to, 1))
            ->OnEndAction.Add([show, crowns = change.from + i] { show(crowns); });
    row->Play();
    return row;
}

auto MainScreenEffects::IncreaseRoyalRushItems(Vector3 from, int startValue, int endValue, const std::string& elementId)
    -> Effect {
    return Crowns(from, PlaceOfAnchor(screenEffects->crown.iconAcnchorName), {startValue, endValue}, elementId);
}

auto MainScreenEffects::IncreaseRoyalRushItemsMainUI(Vector3 to, int startValue, int endValue,
                                                     const std::string& elementId) -> Effect {
    return Crowns(PlaceOfAnchor(PlayButtonAnchor), to, {startValue, endValue}, elementId);
}

auto MainScreenEffects::ToyShopItems(const ToyShopFlyData& data, const Ref<engine::Sprite>& sprite, Vector2 itemSize,
                                     float scale, float speedCoeficient) -> Effect {
    const BaseFlySettings& settings = screenEffects->toyShop;
    // Positions, scale, turn and path come from the caller, but its value, time and delay are
    // replaced. speedCoeficient multiplies the time, so a larger one is slower: 1 second with 2
    // gives 2, and with loopPath the presenter makes it 3.
    const Item toy = MakeShared<CollectToyItemPresenter>(
        ToyShopFlyData{data.startPosition, data.toPosition, 1, settings.flyingTime * speedCoeficient, true,
                       settings.destroyDelay, data.targetScale, data.rotateVector, data.loopPath});
    if (const Ref<FlyEffectView> view = InstantiateMould(settings, data.startPosition)) {
        view->MainView()->SetSprite(sprite);
        view->Object().SetLocalScale({scale, scale, 1});
        view->Get<engine::RectTransform>()->SetSize(itemSize);
        toy->SetView(view);
    }
    toy->Play();
    return toy;
}

auto MainScreenEffects::CollectFrom(const std::string& anchor, const BaseFlySettings& settings, Vector3 to,
                                    Change change) -> Effect {
    const Effect row = Row(settings, PlaceOfAnchor(anchor), to, change);
    row->Play();
    return row;
}

auto MainScreenEffects::CollectTopFinderTournamentItems(Vector3 to, int startValue, int endValue) -> Effect {
    const BaseFlySettings& settings = screenEffects->topFinderSetting;
    // The settings' anchor is the start here, not the goal as in Gain.
    return CollectFrom(settings.iconAcnchorName, settings, to, {startValue, endValue});
}

auto MainScreenEffects::CollectBonusTimeTournamentItems(Vector3 to, int startValue, int endValue) -> Effect {
    const BaseFlySettings& settings = screenEffects->bonusTimeSetting;
    return CollectFrom(settings.iconAcnchorName, settings, to, {startValue, endValue});
}

auto MainScreenEffects::CollectTopPorterTournamentItems(Vector3 to, int startValue, int endValue,
                                                        Action<int> onPointsProcessCount) -> Effect {
    const BaseFlySettings& settings = screenEffects->topPorterSetting;
    const int items = ItemsInARow(settings, Change{startValue, endValue}.Size());
    // The count spans the whole row: with 5 items, a spawnDelay of 0.1 and a counterTime of 0.5 it
    // lasts 0.9 seconds. The max keeps an amount of 0 from shortening it.
    const auto count = MakeShared<CounterEffect>(
        startValue, endValue, settings.counterTime + settings.spawnDelay * float(std::max(items - 1, 0)), 0);
    count->OnUpdate.Add(std::move(onPointsProcessCount));
    // Begins with the departures rather than a landing, and isn't attached to the row, which may
    // end before or after it.
    count->StartCounting();

    // The anchor holds the marks of the level's rewards, and their template.
    std::vector<SceneObject*> marks;
    if (const Ref<SceneObject> anchor = FlightSpace::Anchor(settings.iconAcnchorName))
        marks.assign(anchor->Children().begin(), anchor->Children().end());
    std::erase_if(marks, [](const SceneObject* mark) { return !mark->IsActiveSelf(); });
    // This can only shorten the list, as growing it would add null pointers. With 5 items and 3
    // marks three icons fly, while the count still spans 5.
    marks.resize(std::min(size_t(items), marks.size()));
    const auto row = MakeShared<SequencePresenter>(settings.spawnDelay);
    // Each mark is hidden when its own icon sets off, so it seems to lift off itself; until then
    // it stays in view.
    for (SceneObject* mark : marks)
        row->Add(MakeItem<CollectHiddenItemPresenter>(settings, mark->Position(), to, 1))
            ->OnPlayAction.Add(mark, [mark] { mark->SetActive(false); });
    row->Play();
    return row;
}

auto MainScreenEffects::CollectTopFinderTournamentItemsMainUI(Vector3 to, int startValue, int endValue) -> Effect {
    // Takes timing and template from the same settings as CollectTopFinderTournamentItems, but
    // starts at the play button instead of their anchor.
    return CollectFrom(PlayButtonAnchor, screenEffects->topFinderSetting, to, {startValue, endValue});
}
auto MainScreenEffects::CollectTopScoreTournamentItemsMainUI(Vector3 to, int startValue, int endValue) -> Effect {
    return CollectFrom(PlayButtonAnchor, screenEffects->topScoreSetting, to, {startValue, endValue});
}
auto MainScreenEffects::CollectTopPorterTournamentItemsMainUI(Vector3 to, int startValue, int endValue) -> Effect {
    // No marks and no count here, unlike CollectTopPorterTournamentItems: a plain row whose length
    // ItemsInARow decides.
    return CollectFrom(PlayButtonAnchor, screenEffects->topPorterSetting, to, {startValue, endValue});
}
auto MainScreenEffects::CollectTopStarsTournamentItemsMainUI(Vector3 to, int startValue, int endValue) -> Effect {
    return CollectFrom(PlayButtonAnchor, screenEffects->topStarsSetting, to, {startValue, endValue});
}
auto MainScreenEffects::CollectBonusTimeTournamentItemsMainUI(Vector3 to, int startValue, int endValue) -> Effect {
    return CollectFrom(PlayButtonAnchor, screenEffects->bonusTimeSetting, to, {startValue, endValue});
}
