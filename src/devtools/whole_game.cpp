/*
 * Plays the game by itself, mostly through made-up touches, until a goal is reached, and prints an
 * account of each story day. In every round KeepAccounts compares the game's counters with those
 * of the round before, then Act looks at the top window and makes one move, usually on a button
 * that Choose finds by name. The rounds share their memory in the player's members, above all
 * lastWindow and lookedAtSince. The functions after the class tell other tools how the game
 * stands, and AddWholeGameSteps makes the player a journey step.
 */
#include "devtools/whole_game.h"

#include "analytics/ads/board/notice_board_window.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "devtools/match3/machine_player.h"
#include "economy/lives/lives_controller.h"
#include "engine/app/journey.h"
#include "engine/draw/screen.h"
#include "engine/sound/sound_source.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_events_controller.h"
#include "events/wishes/daily_task_event_item.h"
#include "hidden_object/boosters/booster_handlers.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/hud_presenter.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/results/end_level_dialog.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/tasks/harvest.h"
#include "location/buildings/looks.h"
#include "location/construction/building_reward_element.h"
#include "location/construction/building_skip_time_element.h"
#include "location/customization/customization_dialogs.h"
#include "location/customization/customize_element.h"
#include "location/location_controller.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/levels/stall_entrance.h"
#include "match3/session/session_assistant.h"
#include "match3/stall_steps.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "shop/bank/soft_bank_rows.h"
#include "story/dialogues/character_dialog.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/tutorial_steps.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/special_event_dialogs.h"
#include "ui/windows/ui_main_controller.h"

#include <cstdio>
#include <sstream>

namespace {

// What a day of the story took.
struct DayAccount {
    // Day 0 marks an account that hasn't begun. KeepAccounts uses it to take its first readings.
    int day = 0, levels = 0, wins = 0, stallLevels = 0, stallWins = 0, waits = 0;
    int thingsLeft = 0;                                   // in the searches that were lost
    int things = 0, score = 0, secondsLeft = 0, keys = 0; // of the won ones, as the fair's booths count them
    int earned = 0, spent = 0;                            // coins
    // All in seconds; Print turns them into minutes where the heading says so. `began` is set when
    // the account is made, so a fresh account also starts the day's clock.
    double began = Clock::Now(), searching = 0, waited = 0;

    static void PrintHeading() {
        std::puts("day  minutes  searches  wins  seconds  left  stall  wins  waits  minutes  energy   coins"
                  "  things  score  spare  keys  earned  spent  looks");
    }
    void Print() const {
        // The order must match the heading. Energy, coins and looks are the state at the time of
        // printing, while the other columns belong to the day. The average is divided by at least
        // 1, so a day without searches prints 0.
        std::printf("%3d %8.1f %9d %5d %8.0f %5d %6d %5d %6d %8.0f %7d %7d %7d %6d %6d %5d %7d %6d %6d\n", day,
                    (Clock::Now() - began) / 60, levels, wins, searching / std::max(levels, 1), thingsLeft, stallLevels,
                    stallWins, waits, waited / 60, LivesController::Instance()->GetLivesAmount(),
                    Save()->Progress()->Coins(), things, score, secondsLeft, keys, earned, spent, Looks());
        std::fflush(stdout);
    }
    // Those that are for sale, or were free.
    static int Looks() {
        int count = 0;
        for (const auto& [name, building] : Game()->Locations()->GetBuildings())
            for (const auto& [id, skin] : building->skinOptions)
                count += !skin->notPurchasable && skin->source.empty() && (skin->purchased || skin->buildStarted);
        return count;
    }
};

class WholeGamePlayer {
public:
    // The first word is dropped, the second is the goal, and the rest may come in any order.
    // "until evening tries 6 seed 2" gives the goal "evening", six tries a day and a whim seeded
    // with 2 * 7919 = 15838. Unknown words are passed over.
    explicit WholeGamePlayer(const std::string& text) {
        std::istringstream words(text);
        std::string word;
        words >> word >> goal;
        for (uint64_t seed; words >> word;) {
            isWild |= word == "wild";
            takesPictures |= word == "pictures";
            buysLooks |= word == "spending";
            buysHelpers |= word == "shopping";
            if (word == "tries") words >> triesADay;
            // The player's whims and the game's own chance are separate streams. Both follow from
            // the one number, so that a run can be repeated.
            if (word == "seed" && words >> seed) {
                whim = {seed * 7919};
                Random::Seed(seed);
            }
        }
    }

    Routine Play() {
        DayAccount::PrintHeading();
        while (!IsThere()) {
            // Each round gives the game at least one frame, also when Act finds nothing to do.
            // Without it the loop could spin without letting the game move on.
            co_await NextFrame();
            if (!HasGameStarted()) continue;
            // Comes before any move, so what the last move brought is booked before the next one.
            KeepAccounts();
            if (goal == "trips") co_await LookAroundAtHome();
            // About one round in twelve starts with a stray touch. Act still follows in the same
            // round.
            if (isWild && whim.Range(0, 12) == 0) co_await Fumble();
            co_await Act();
        }
        // KeepAccounts prints a day only when the next one begins, so the last day is printed
        // here.
        account.Print();
    }

private:
    using Names = std::initializer_list<std::string_view>;

    // ---- What it knows

    static QuestSystem& Story() { return *QuestSystem::Instance(); }
    // The goals "pim" and "trips" are plain counts and may be reached anywhere. The others hold
    // only at home, with no scene loading and no scenario playing. A goal that names no quest
    // throws, as it could never be reached.
    bool IsThere() {
        if (goal == "pim") return pimsRooms == 5;
        if (goal == "trips") return trips == 500;
        if (!HasGameStarted() || !IsInGarden() || ActionManager::IsPlaying()) return false;
        if (goal == "evening") return IsEvening();
        if (goal != "end" && !Story().GetQuestByName(goal)) throw std::runtime_error("there is no quest " + goal);
        if (goal == "end") return IsStoryOver() && Save()->SavesData()->GetMailIds().empty(); // and the letter read
        return Story().IsQuestCompleted(goal);
    }
    static bool IsStoryOver() { return QuestsDone() == int(Story().allQuests.size()); }
    bool IsEvening() {
        const int day = Story().GetCurrentDayNumber();
        // The first call in the garden notes the day and the time at which the play began. IsLate
        // measures from both.
        if (morning == 0) {
            morning = day;
            awakeSince = Clock::Now();
        }
        // Pushed forward for as long as it isn't late or a window is open. The evening therefore
        // needs four quiet seconds in a row, and one window starts the count again.
        if (!IsLate() || Windows()->HasOpenedWindows()) homeSince = Clock::Now();
        return Clock::Now() > homeSince + 4; // in these seconds somebody may still call the player over
    }
    // With no story left to play for, a day has twenty minutes.
    bool IsLate() const {
        // False for every goal but "evening". It is late once the story's day number has risen.
        // With the story over, it is late when the tries are used up, so four searches and two
        // stall levels end a day of six; without a number of tries, the time decides.
        return goal == "evening" &&
               (Story().GetCurrentDayNumber() > morning ||
                (IsStoryOver() && (triesADay > 0 ? account.levels + account.stallLevels >= triesADay
                                                 : Clock::Now() > awakeSince + 20 * 60)));
    }
    int RoomsWon() const { return HOEnter().GlobalSuccessfulEnterenceCount() + crownRooms; }
    // The journal has something to do, or a new day to begin. New looks are chosen when none is being built.
    static bool CanPay() {
        // With the story over there is nothing left to pay. Further down, having no next quest
        // counts as true, because then the journal offers the new day.
        if (IsStoryOver()) return false;
        const Shared<Quest> next = Story().GetAnyAvailableQuest();
        const auto& signs = UIBuildingElementsController::Current();
        if (next && next->isOpenNewCustomize && signs && signs->GetActiveBuildingSkipTimeElement()) return false;
        // Stars matter only for the last quest of a day, and only until that quest has been
        // opened. Keys are needed for each quest.
        const bool needsStars = next && next->isLastQuestDay && !Save()->QuestBlock()->isLastQuestDayOpen;
        return !next ||
               (Game()->GetKeys() >= next->priceKeys && (!needsStars || Game()->GetStars() >= next->priceStars));
    }
    // Of four levels one, as long as keys are what is missing.
    bool WantsStall() const {
        // After the story, searches and stall levels take turns, as the stall is wanted only while
        // it has had fewer tries. The limit keeps the player from levels beyond the playable ones.
        if (IsStoryOver())
            return triesADay > 0 && !IsLate() && account.levels > account.stallLevels &&
                   Save()->Progress()->match3Level <= ResourceManager::GetGameSettings()->playableLevelsLimit;
        const Shared<Quest> next = Story().GetAnyAvailableQuest();
        // With no stall level yet the first is wanted after two searches, the second after five
        // and the third after eight.
        return StallEntrance::IsOpen() && next && Game()->GetKeys() < next->priceKeys &&
               account.levels > 3 * account.stallLevels + 1 && LivesController::Instance()->GetLivesAmount() > 0;
    }

    // ---- Pim's outing: the seconds of his five rooms, or 500 ways home from his valley and from rooms

    bool WantsPimsRoom() const {
        return goal == "pim" || (LivesController::Instance()->GetLivesAmount() >= 5 && !IsLate());
    }

    void TimePimsRoom(bool searches, bool wasSearching) {
        // Reacts only to the change between two rounds. A new room also clears hasLongClock, so
        // that Search winds the clock once for each room.
        if (searches && !wasSearching) {
            roomBegan = Clock::Now();
            hasLongClock = false;
        }
        if (!searches && wasSearching && pimsRooms < 5)
            std::printf("pim %d %.0f\n", ++pimsRooms, Clock::Now() - roomBegan);
    }

    // Takes at most one place for each name, so a name with many buttons is no likelier than one
    // with a single button. With nothing in reach it returns before the draw, which needs at least
    // one place.
    std::optional<Vector2> ChooseAnywhere() {
        std::vector<Vector2> places;
        const Buttons buttons = AllButtons();
        for (const char* name : {"pim", "play", "home", "gift", "playButton", "closeButton", "collect", "exitButton",
                                 "leaveButton", "continueButton", "onlyHomeButton", "homeButtonRect", "homeButton"})
            if (const std::vector<Vector2> found = AllInReach(buttons, name); !found.empty())
                places.push_back(found.front());
        lastDeed = lastWindow + "/anything";
        if (places.empty()) return {};
        return places[whim.Range(0, int(places.size()))];
    }

    Routine SearchABit() {
        // Of four equal chances one goes back, one leaves half a second on the clock and two look
        // for a thing.
        const int how = whim.Range(0, 4);
        static const std::string late = "clock 0.5", all = "find all";
        if (how == 0) co_await Back();
        if (how == 1 && LevelSteps::IsAnyWanted()) co_await engine::Journey::Play(late);
        if (how > 1 && LevelSteps::IsAnyWanted()) co_await LevelSteps::TryToFind();
        co_await Seconds(0.5f);
    }

    Routine LookAroundAtHome() {
        const bool isHome = IsInGarden();
        // Goes on only in the round in which the player arrives. wasHome starts as true, so being
        // in the garden at the beginning is not a trip.
        if (std::exchange(wasHome, isHome) || !isHome) co_return;
        co_await Seconds(2);
        // The player may have been led away during the two seconds; such a visit isn't counted.
        if (!IsInGarden()) co_return;
        ++trips;
        const std::string own = Surroundings();
        // After a way home the garden must have its own HUD, its usual energy and its own sound
        // again. Anything else stops the run with a message that shows what was found.
        if (!own.starts_with("GameUI, energy, audioresources/garden_"))
            throw std::runtime_error("the garden has " + own);
        // Lives are filled up and an event that has ended is run for another week, so that
        // hundreds of trips don't run dry.
        Save()->Progress()->pinkLivesSaveData->count = 50;
        const Shared<SpecialEventItem> event =
            Game()->SpecialEvents()->GetSpecialItemById(GameConstants::ID_EVENT_BUDDY);
        if (event && !event->IsAvailable()) Game()->SpecialEvents()->RunNow(event->id, 7 * 86400);
    }

    static void Tell(const char* what) {
        if (Story().GetCurrentDayNumber() == 1) std::printf("%s after %.0f s\n", what, Clock::Now());
    }

    void KeepAccounts() {
        const bool searches = HOEnter().IsLevelRunning();
        const int wins = RoomsWon(), stallLevel = Save()->Progress()->match3Level;
        // The first readings are the baseline. Without them, all that was won before the player
        // began would count for its first day.
        if (account.day == 0) {
            account.day = Story().GetCurrentDayNumber();
            lastWins = wins;
            lastStallLevel = stallLevel;
        }
        // Keeps the state of the last round, so a search is counted once when it begins and not in
        // each round it lasts.
        const bool wasSearching = std::exchange(searched, searches);
        if (goal == "pim") TimePimsRoom(searches, wasSearching);
        account.levels += searches && !wasSearching;
        // Each try at the stall has a logic of its own, also one that begins without a return to the garden.
        const Ref<Match3Engine::LevelLogic> board = Match3Engine::Logic();
        account.stallLevels += board && std::exchange(lastBoard, board) != board;
        if (searches) {
            // Adds the time since the last round, including what Act spent waiting. lastAccounts
            // is set in every round, so time outside a room isn't added.
            account.searching += Clock::Now() - lastAccounts;
            const IHiddenObjectProgressData& task = *HOEnter().HiddenObjectController->Progress();
            if (task.GetCollectedItemsCount() > 0 && !std::exchange(hasFound, true)) Tell("first find");
            // Noted anew in each round of a search. The last value before the end is booked when
            // the search is over, and then set back to 0 so that it counts once.
            thingsLeft = task.GetItemsCount() - task.GetCollectedItemsCount();
        } else {
            if (isTalkative && wasSearching)
                std::printf("%7.1f %s %s: %d left\n", Clock::Now(), HOEnter().CurrentEnterSO()->assetBundleName.c_str(),
                            engine::detail::NamesOf<HOModeType>().NameOf(int(HOEnter().CurrentMode))->c_str(),
                            thingsLeft);
            account.thingsLeft += std::exchange(thingsLeft, 0);
        }
        if (Windows()->GetWindowFromActive<CustomizeBuildingDialog>() && !std::exchange(hasChosen, true))
            Tell("first choice");
        lastAccounts = Clock::Now();
        // In the first round there is no earlier value, so the gain is 0. Going from 300 to 250
        // coins adds 50 to `spent`. Gains and costs between two rounds are seen only as their sum.
        const int coins = Save()->Progress()->Coins(), gain = coins - std::exchange(lastCoins, coins).value_or(coins);
        (gain > 0 ? account.earned : account.spent) += std::abs(gain);
        account.wins += wins - std::exchange(lastWins, wins);
        account.stallWins += stallLevel - std::exchange(lastStallLevel, stallLevel);
        // Comes after the booking above, so what was gained in the round that ends a day still
        // belongs to that day. The new account starts all its sums at zero.
        if (Story().GetCurrentDayNumber() > account.day) {
            account.Print();
            account = {.day = Story().GetCurrentDayNumber()};
        }
        // A finished quest, a won room, a stall level or a trip changes this sum and restarts the
        // half hour. A player that is stuck thus ends with an error naming its last deed, and
        // doesn't run forever.
        if (const int headway = QuestsDone() + wins + stallLevel + trips;
            std::exchange(lastHeadway, headway) != headway)
            headwayTime = Clock::Now();
        if (Clock::Now() - headwayTime > 30 * 60)
            throw std::runtime_error("no headway for half an hour; it last did: " + lastDeed);
    }

    void CountHarvest(const Shared<EndLevelData>& result) {
        // The same result is counted once, even if its window comes to the top again.
        if (std::exchange(lastResult, result) == result) return;
        const Harvest won(*result->finishData, *result->completeData);
        account.things += won.things;
        account.score += won.score + won.timeBonus;
        account.secondsLeft += won.secondsLeft.value_or(0);
        account.keys += won.keys;
    }

    // ---- What it does

    Routine Act() {
        // The order of the cases matters: a notice card goes first, then a tutorial, and only then
        // the windows. A card is left only after it reports that it has been read.
        if (const auto& card = NoticeBoardWindow::Current()) {
            if (card->IsRead()) co_await Back();
            co_return;
        }
        if (IsTutorialRunning()) co_return co_await Obey();
        const Ref<BaseDialog> top =
            Windows()->GetActiveWindows().empty() ? nullptr : Windows()->GetActiveWindows().back();
        // Below, the last ten letters of such a name are cut off, so "EnterDialogBuddyEvent"
        // becomes "EnterDialog" and the cases for ordinary rooms apply.
        std::string window = top ? top->nameId : "";
        // Windows of Pim's rooms are like the others.
        if (window.ends_with("DialogBuddyEvent")) window.resize(window.size() - 10);
        // A window that is still opening or already closing gets no touch; the next round looks
        // again.
        if (top && (top->State() != DialogState::Open || window == "FakeDialog")) co_return;
        // A new top window costs a round without a move. lookedAtSince starts here, and the waits
        // in Choose, BuyWantedLook and the last case below are measured from it.
        if (std::exchange(lastWindow, window) != window) { // first a look at it
            lookedAtSince = Clock::Now();
            if (const auto result = top.As<EndLevelDialog>()) CountHarvest(result->Data());
            // Rooms themselves don't count those of the Cardboard Crown.
            crownRooms += window == "EndLevelDialogRoyalRush";
            co_await Seconds(1);
            co_return co_await Picture(window);
        }
        if (engine::World::Get().Find("comic/paper")) co_return co_await Tap(ScreenSize() / 2, 3);
        if (const auto dialogue = top.As<CharacterDialog>()) {
            // Nothing is tapped while the line is being written, so each line is seen whole before
            // it goes.
            if (!dialogue->WaitsForTap() || dialogue->IsWriting()) co_return;
            co_await Seconds(1.5);
            co_await Picture("line");
            if (const std::optional<Vector2> place = Reach({"anywhere", "accept"})) co_await Tap(*place, 0.1f);
        } else if (HOEnter().IsLevelRunning() && !Windows()->HasOpenedWindows()) {
            co_await Search();
        } else if (window == "HUDController") {
            co_await Swap();
        } else if (Renovates(window)) {
            // Renovates has already done its deed as part of the condition; this only gives the
            // game a second to follow.
            co_await Seconds(1);
        } else if (const std::optional<Vector2> place = Choose(window)) {
            co_await Tap(*place, 0.8f);
        } else if (window == "GameUI") {
            co_await Seconds(0.3);
        } else if (Clock::Now() - lookedAtSince > 20) {
            // For twenty seconds nothing could be chosen in this window, so the player goes back.
            // Setting the time anew gives the window another twenty seconds before the next
            // attempt.
            lookedAtSince = Clock::Now();
            co_await Back();
        }
    }

    // It reads the sentence first.
    Routine Obey() {
        // The wish is asked for again after the reading, because the tutorial may have moved on in
        // the meantime. The gesture always follows the newer answer.
        if (!TutorialWish()) co_return;
        co_await Seconds(1.5);
        co_await Picture("tutorial");
        lastDeed = "following a tutorial";
        if (const std::optional<Gesture> wish = TutorialWish()) co_await MakeGesture(*wish);
    }

    // It has each look made that it can pay, and fetches the stars of those that are ready.
    bool Renovates(const std::string& window) {
        const auto& signs = UIBuildingElementsController::Current();
        if (!buysLooks || window != "GameUI" || SceneLoader::IsInBuddyScene() || ActionManager::IsPlaying() || !signs)
            return false;
        // One building is served in each call, and its stars come before any new look. The next
        // round finds the others.
        for (const auto& [name, building] : Game()->Locations()->GetBuildings())
            if (const auto stars = signs->GetUIElement<UIBuildingRewardElement>(building->saveId)) {
                stars->ButtonClick();
                return true;
            }
        // While something is still being built no other look is begun.
        if (signs->GetActiveBuildingSkipTimeElement()) return false;
        // Takes the first look that the coins can pay. Its name stays in wantedLook, so that
        // BuyWantedLook recognises it once the customization window is open.
        for (const Look& look : LooksToGet(Way::Buy)) {
            if (look.skin->price > Save()->Progress()->Coins()) continue;
            wantedLook = look.skin->name;
            look.house->OpenCustomizationWindow();
            return true;
        }
        return false;
    }
    std::optional<Vector2> BuyWantedLook() {
        // For the first five seconds the wanted look is tapped. After that its name is forgotten
        // and the choice accepted, which also frees Choose to treat the window in the ordinary
        // way.
        if (Clock::Now() > lookedAtSince + 5) {
            wantedLook.clear();
            return Reach({"accept"});
        }
        for (const Ref<engine::Button>& button : AllButtons())
            if (const auto look = button->GetInParents<UICustomizeElement>();
                look && look->SkinOption() && look->SkinOption()->name == wantedLook)
                return MiddleIfInReach(button);
        return {};
    }

    // Coins are of no use to the story. So this one buys lemonade when thirsty, and helpers for the rest.
    std::optional<Vector2> Spend(const std::string& window) {
        constexpr int Worth = 320; // how many coins are worth a trip to the stalls: ten torches
        // An empty result means that there is nothing to buy here, and Choose goes on to its other
        // cases.
        const int coins = Save()->Progress()->Coins();
        if (window == "GameUI")
            return Shop::IsOpen() && coins >= Worth && !ActionManager::IsPlaying() ? Reach({"energy"}) : std::nullopt;
        if (window != "SoftBankDialog") return {};
        const bool isThirsty = IsThirsty();
        if (isThirsty)
            if (const std::optional<Vector2> drink = Reach({"use"})) return drink;
        const std::optional<Vector2> repairs = Reach({"toRepairs"});
        if (!repairs || isThirsty) {
            const Buttons buttons = AllButtons();
            // Two rounds over the offers: the first looks for the missing helper, the second takes
            // whatever the coins can pay. An offer that is covered or off the screen is passed
            // over.
            for (const std::string& wanted : {MissingHelper(), std::string()})
                for (const Ref<engine::Button>& button : buttons) {
                    const auto row =
                        button->Object().Name() == "buy" ? button->GetInParents<UISoftBankItem>() : nullptr;
                    const bool isWanted =
                        row && row->OfferId().starts_with(wanted) && row->ItemData()->Price() <= coins;
                    const auto place = isWanted ? MiddleIfInReach(button) : std::nullopt;
                    if (!place) continue;
                    lastDeed = "buying " + row->OfferId();
                    return place;
                }
        }
        // Reached when no offer was taken. With fewer than 320 coins, or when thirsty, it doesn't
        // go to the repairs, and Choose may close the window.
        return coins >= Worth && !isThirsty ? repairs : std::nullopt;
    }

    // Of those that bring more for a room: both together, if it can have them.
    static std::string MissingHelper() {
        for (const BoosterType type : {BoosterType::MaxCombo, BoosterType::Stamp})
            if (!Game()->BoosterLocked(type) && Game()->GetBoosterCount(type) == 0)
                return "Booster" + engine::PrintValue(engine::TypeOf<BoosterType>(), &type);
        return {};
    }
    std::optional<Vector2> TakeAlong() {
        // The first letter picks the helper whose stock is checked: "Stamp/select" starts with
        // "S", the other button belongs to MaxCombo.
        for (const char* button : {"MaxCombo/select", "Stamp/select"})
            if (const std::optional<Vector2> place = PlaceOf(button);
                place && Game()->GetBoosterCount(button[0] == 'S' ? BoosterType::Stamp : BoosterType::MaxCombo) > 0) {
                lastDeed = std::string("taking along ") + button;
                return place;
            }
        return {};
    }

    // The first case that fits decides, so their order is the order of importance. Some cases end
    // without a place and let the later ones try. An empty result tells Act to wait.
    std::optional<Vector2> Choose(const std::string& window) {
        if (goal == "trips") return ChooseAnywhere();
        if (const std::optional<Vector2> present =
                Reach({"collect", "collectToy", "buttonOpenGift", "box", "TapZoneCollect", "mailTemplate"}))
            return present;
        if (window == "GameUI" && SceneLoader::IsInBuddyScene()) return Reach({WantsPimsRoom() ? "play" : "home"});
        if (buysHelpers)
            if (const std::optional<Vector2> ware = Spend(window)) return ware;
        if (window == "GameUI" && WishIsTrue())
            if (const std::optional<Vector2> board = Reach({"wishes"})) return board;
        if (window == "GameUI" && triesADay > 0 && IsStoryOver() && !IsLate() && !ActionManager::IsPlaying())
            if (const std::optional<Vector2> icon = NewIcon()) return icon;
        if (window == "DailyTaskDialog") return Reach({"takeLook", "closeButton"});
        if (window == "DailyBonusDialog") return Reach({"tapToCollectButtonGo", "closeButton"});
        if (window == "FlyObjectDialog" && goal == "evening") return {}; // it sees what it won
        // Nothing is tapped while a scenario plays. When playing for an evening, the garden is
        // also left alone once it is late, and for the first three seconds after it came into
        // view, so that IsEvening can count its quiet time.
        if (window == "GameUI")
            return ActionManager::IsPlaying() || (goal == "evening" && (IsLate() || Clock::Now() < lookedAtSince + 3))
                       ? std::nullopt
                       : Reach({CanPay() || WantsStall() ? "journal" : "play"});
        if (window == "JournalDialog") {
            // A new day goes first, since it brings the quests that the rest of the journal is
            // read for.
            if (const std::optional<Vector2> tab = Reach({"newDay"})) return tab;
            if (IsStoryOver())
                if (const std::optional<Vector2> prize = Reach({"take"})) return prize;
            if (IsStoryOver() && WantsStall())
                if (const std::optional<Vector2> stall = PlaceOf("levels/go")) return stall;
            if (!engine::World::Get().Find("book/quests")) return Reach({"closeButton"});
            // Pays if it can. Otherwise it goes to earn keys, at the stall or in a room.
            return CanPay()       ? Reach({"open", "pay", "free", "finish"})
                   : WantsStall() ? Reach({"stall"})
                                  : Reach({"findKeys"});
        }
        // Decides below between leaving and another room. In Pim's valley only his rooms count;
        // elsewhere it is time to go when something can be paid, the stall is due or it is late.
        const bool goesHome = SceneLoader::IsInBuddyScene() ? !WantsPimsRoom() : CanPay() || WantsStall() || IsLate();
        if (window.starts_with("EnterDialog") && buysHelpers && !goesHome)
            if (const std::optional<Vector2> helper = TakeAlong()) return helper;
        if (window.starts_with("EnterDialog")) return goesHome ? Reach({"closeButton"}) : Reach({"playButton"});
        if (window == "EndLevelDialog" && StillWished(DailyTasks::DailyTaskType::WATCH_ADS_COUNT) > 0) {
            const std::optional<Vector2> card = Reach({"watchAd"});
            // Without the card this returns nothing for eight seconds and so holds the window
            // open. Afterwards the usual buttons below are used.
            if (card || Clock::Now() < lookedAtSince + 8) return card; // it comes after all that was won
        }
        if (window == "EndLevelDialog" || window == "LoseLevelDialog")
            return goesHome || IsStoryOver() ? Reach({"homeButtonRect", "homeButton", "onlyHomeButton"})
                                             : Reach({"playButton", "onlyHomeButton"});
        // Doesn't return, so once the time has been moved on, the later cases close the window.
        if (window == "SoftBankDialog" || window == "EnergyReturnsDialog") WaitForEnergy();
        if (window == "CustomizeBuildingDialog" && !wantedLook.empty()) return BuyWantedLook();
        // After the story it opens only to show a new look. Else the player tries looks on for some seconds.
        if (window == "CustomizeBuildingDialog" && IsStoryOver()) return Reach({"decline"});
        if (window == "CustomizeBuildingDialog") {
            const double seconds = Clock::Now() - lookedAtSince;
            // For five seconds a random look is tapped in each round. From then until fifteen
            // seconds the general list at the end applies, which contains "accept". Later
            // "decline" goes first, so that the window doesn't hold the player up.
            if (const std::vector<Vector2> looks = AllInReach(AllButtons(), "look"); seconds < 5 && !looks.empty())
                return looks[whim.Range(0, int(looks.size()))];
            if (seconds > 15) return Reach({"decline", "accept"});
        }
        if (window == "TryLevelAgainDialog") return Reach({"leave"});
        if (Windows()->GetWindowFromActive<SpecialEventDialog>()) { // it joins in, and looks now and then
            // An invitation is accepted even when it is time to go home; other event windows are
            // then closed.
            const bool isInvited = window.find("Start") != window.npos;
            return goesHome && !isInvited ? Reach({"closeButton", "playButton"}) : Reach({"playButton", "closeButton"});
        }
        // It never pays to go on.
        return Reach({"exitButton", "StartLevel", "continueButton", "continue", "play", "accept", "ok", "no",
                      "acceptButton", "closeButton", "anywhere"});
    }

    // Whoever plays little is hardly ever called over, and looks by himself what is new. Three times a day at most.
    std::optional<Vector2> NewIcon() {
        // Counts over the whole life of this player.
        if (iconsTapped == 3) return {};
        for (const Ref<UISpecialEventIcon>& icon : engine::World::Get().FindAll<UISpecialEventIcon>()) {
            const Ref<SceneObject> mark = icon->Object().Find("body/isNew");
            const Ref<engine::Button> button = icon->GetInChildren<engine::Button>();
            // Only an icon whose mark is active and whose button can be hit is used up as one of
            // the three.
            const auto place = mark && mark->IsActive() && button ? MiddleIfInReach(button) : std::nullopt;
            if (!place) continue;
            ++iconsTapped;
            lastDeed = "icon of " + icon->idIcon;
            return place;
        }
        return {};
    }

    // Null while the board isn't available or its tutorial isn't completed, so callers need only
    // one check.
    static Shared<DailyTasks::DailyTaskEventItem> WishesBoard() {
        const auto board = Game()->SpecialEvents()->GetSpecialItemById<DailyTasks::DailyTaskEventItem>("DailyTask");
        return board && board->IsAvailable() && board->IsFueCompleted() ? board : nullptr;
    }
    static bool WishIsTrue() { return WishesBoard() && WishesBoard()->IsAnyToBeTaken(); }
    // How many of it some neighbour still wants.
    static int StillWished(DailyTasks::DailyTaskType type) {
        // The largest remainder, not the sum: with 2 and 5 still missing from two wishes of the
        // type the answer is 5. It is 0 without a board.
        int count = 0;
        if (WishesBoard())
            for (const auto& wish : WishesBoard()->RuntimeActiveTasks)
                if (wish->taskType == type) count = std::max(count, wish->maxProgress - wish->Progress);
        return count;
    }

    // Any room costs less than half of the bar.
    static bool IsThirsty() {
        const LivesController& lives = *LivesController::Instance();
        return lives.GetLivesAmount() < lives.GetLivesLimit<StandardLives>() / 2;
    }

    // Puts the game away until the bar is full.
    void WaitForEnergy() {
        LivesController& lives = *LivesController::Instance();
        if (!IsThirsty()) return;
        int64_t full = 0;
        // `full` receives the time at which the bar will be full. If no lives are on their way
        // there is nothing to wait for, and the clock stays as it is.
        if (!lives.IsWaitingForNextLives<StandardLives>(full)) return;
        const double seconds = double(full - DateTimeUtils::GetCurrentTime());
        ++account.waits;
        account.waited += seconds;
        // The clock is moved on and nobody really waits. The lives are updated right after, so
        // that the skipped time counts for them before the next move.
        Clock::Advance(seconds);
        lives.UpdateHearts();
    }

    // How much longer than for a word it takes to find a thing.
    static float Effort(HOModeType mode) {
        using enum HOModeType;
        const bool isRead = mode == words || mode == mirror || mode == hard;
        return mode == difference ? 2.2f : mode == singleItem ? 1.4f : isRead ? 1 : 1.15f;
    }

    Routine Ponder(float seconds) {
        // Ends early if nothing is wanted any more or a tutorial begins, so the player doesn't
        // think on past the end of a room.
        for (const double until = Clock::Now() + seconds;
             Clock::Now() < until && LevelSteps::IsAnyWanted() && !IsTutorialRunning();)
            co_await NextFrame();
    }

    // It keeps its helpers, but for a neighbour who wishes that some are used.
    static std::optional<Vector2> WishedHelper() {
        using enum DailyTasks::DailyTaskType;
        struct Helper {
            DailyTasks::DailyTaskType wish;
            BoosterType type;
            const char* button;
        };
        for (const Helper& helper :
             {Helper{SPEND_BOOSTER_FLASHLIGHT, BoosterType::FlashLight, "FlashLight/body/button"},
              {SPEND_BOODTER_MAGNET, BoosterType::Magnet, "Magnet/body/button"},
              {SPEND_BOODTER_CLOCK, BoosterType::Clock, "Clock/body/button"}})
            if (StillWished(helper.wish) > Harvest::Used(helper.type) && GameHudPresenter::CanUseBooster() &&
                Save()->SavesData()->GetBoosterCount(helper.type) > 0)
                return PlaceOf(helper.button);
        return {};
    }

    Routine Search() {
        if (goal == "trips") co_return co_await SearchABit();
        static const std::string aLongClock = "clock 900";
        // Wound once for each room; TimePimsRoom clears the mark when a new one begins.
        if (goal == "pim" && !std::exchange(hasLongClock, true)) co_await engine::Journey::Play(aLongClock);
        if (!LevelSteps::IsAnyWanted()) co_return;
        if (const std::optional<Vector2> helper = WishedHelper()) co_return co_await Tap(*helper, 1);
        // What the first look misses takes another round through the room. Then it asks the lantern, if that is full.
        const auto about = [&](float mean) { return -mean * std::log(1 - whim.Range(0.f, 0.999f)); };
        // The effort of the next thing serves as the chance to miss it: at 0.3 about three looks
        // in ten fail and take the longer round.
        const bool isMissed = whim.Value() < LevelSteps::EffortOfNext();
        // `about` draws exponential times around a mean: mostly short, now and then long, at most
        // about 6.9 times the mean. A draw of 0.5 makes 5.2 seconds of 7.5. When words are read
        // that gives 1.5 + 5.2 = 6.7 seconds, and in the difference mode 2.2 times as much, 14.7.
        const float seconds = Effort(HOEnter().CurrentMode) * (1.5f + about(7.5f) + (isMissed ? about(24) : 0));
        const bool hasTorch = buysHelpers && Game()->GetBoosterCount(BoosterType::FlashLight) > 0;
        const float patience = hasTorch ? 8 : 15;
        co_await Ponder(std::min(seconds, patience));
        // The wait so far ended at the patience. A search of 20 seconds with a patience of 15 now
        // asks for light: if a thing is lit, 3 more seconds are enough, otherwise the remaining 5
        // are spent.
        if (seconds > patience) {
            const std::optional<Vector2> place =
                PlaceOf(hasTorch ? "FlashLight/body/button" : "FreeFlashLight/body/button");
            // Declared before the listener, whose callback writes to it, so that it outlives the
            // listener at the end of the block.
            bool isLit = false;
            EventListener light;
            light.On(HintBoosterHandler::OnHiddenObjectSelected, [&isLit](std::string) { isLit = true; });
            if (place) co_await TapAt(*place);
            co_await Ponder(isLit ? 3 : seconds - patience);
        }
        if (IsTutorialRunning()) co_return;
        // Many seconds may have passed since Act looked. If the room is finished or another window
        // is on top, the next round has to judge anew.
        if (!LevelSteps::IsAnyWanted() || Windows()->GetActiveWindows().back()->nameId != lastWindow) co_return;
        lastDeed = "searching";
        // About one search in eight is a deliberate miss, as a person would tap wrongly now and
        // then.
        if (whim.Range(0, 8) == 0)
            co_await LevelSteps::Miss(1);
        else
            co_await LevelSteps::TryToFind();
    }

    Routine Swap() {
        if (!Match3Engine::BoardTakesTouches()) co_return;
        // The player thinks for one to four seconds. The board may fall or a tutorial may begin
        // meanwhile, which is why both are asked about again before the move.
        co_await Seconds(whim.Range(1.f, 4.f));
        lastDeed = "swapping";
        if (Match3Engine::BoardTakesTouches() && !IsTutorialRunning()) co_await Match3Engine::TryToMove(swapper);
    }

    // ---- Its finger

    static Vector2 ScreenSize() { return {float(engine::Screen::Width()), float(engine::Screen::Height())}; }

    // A button is in reach if it is interactable, lies on the screen, and the graphic hit at its
    // middle belongs to it. A button under another window therefore gives nothing, and no tap
    // lands on what covers it.
    static std::optional<Vector2> MiddleIfInReach(const Ref<engine::Button>& button) {
        const std::optional<Rect> area = button->Interactable() ? AreaOnScreen(&button->Object()) : std::nullopt;
        const engine::Graphic* hit = area ? engine::Graphic::At(area->Center()) : nullptr;
        return hit && hit->GetInParents<engine::Button>() == button ? std::optional(area->Center()) : std::nullopt;
    }

    // Looks up one object by its path, such as "levels/go", where Reach compares bare names. It
    // leaves lastDeed alone, so callers that want their tap named set it themselves.
    static std::optional<Vector2> PlaceOf(const char* button) {
        const Ref<SceneObject> found = engine::World::Get().Find(button);
        return found ? MiddleIfInReach(found->Get<engine::Button>()) : std::nullopt;
    }

    using Buttons = std::vector<Ref<engine::Button>>;
    static Buttons AllButtons() { return engine::World::Get().FindAll<engine::Button>(); }

    // Where a finger would hit those of that name.
    static std::vector<Vector2> AllInReach(const Buttons& buttons, std::string_view name) {
        std::vector<Vector2> places;
        for (const Ref<engine::Button>& button : buttons)
            if (button->Object().Name() == name)
                if (const std::optional<Vector2> middle = MiddleIfInReach(button)) places.push_back(*middle);
        return places;
    }

    // The first of these.
    std::optional<Vector2> Reach(Names names) {
        // The list is in order of preference: a later name is tried only if no button of the
        // earlier ones can be hit. The buttons are gathered once for all names.
        const Buttons buttons = AllButtons();
        for (const std::string_view name : names)
            if (const std::vector<Vector2> places = AllInReach(buttons, name); !places.empty()) {
                // Noted before the tap happens. It is what Tap prints and what the error about
                // missing headway names.
                lastDeed = lastWindow + "/" + std::string(name);
                return places.front();
            }
        return {};
    }

    Routine Tap(Vector2 place, float thenWait) {
        if (isTalkative) std::printf("%7.1f %s\n", Clock::Now(), lastDeed.c_str());
        co_await TapAt(place);
        // Gives the game time to react, so that the next round doesn't tap the same button again
        // before its window has changed.
        co_await Seconds(thenWait);
    }

    Routine Back() {
        const std::string step = "back";
        co_await engine::Journey::Play(step);
    }

    Routine Fumble() {
        const auto anywhere = [this] { return ScreenSize() * Vector2{whim.Value(), whim.Value()}; };
        // 0 goes back, 1 swipes to a second random point, and 2 to 5 tap in one place. In the
        // windows for quitting and for settings it only goes back, as a stray tap there could end
        // the game or change how it runs.
        const int what = whim.Range(0, 6);
        const Vector2 from = anywhere();
        const Gesture stray{from, what == 1 ? anywhere() : from};
        if (lastWindow == "QuitGameDialog" || lastWindow == "SettingsDialog" || what == 0)
            co_await Back();
        else
            co_await MakeGesture(stray);
    }

    Routine Picture(std::string name) {
        if (!takesPictures) co_return;
        // The running number is padded to four digits, so "picture 0007_GameUI" sorts in the order
        // of play.
        const std::string step = engine::Format("picture {0:D4}_{1}", ++pictures, name);
        co_await engine::Journey::Play(step);
    }

    std::string goal;
    bool isWild = false, takesPictures = false, buysLooks = false, buysHelpers = false;
    // It is enough that the variable is set; its value doesn't matter.
    const bool isTalkative = std::getenv("TELL_TAPS");
    // Without a "seed" word both start from 1, so the player's own choices follow the same stream
    // each time.
    Random::Stream whim{1};
    Match3Engine::MachinePlayer swapper{1};

    DayAccount account;
    std::string lastWindow, lastDeed, wantedLook;
    double lookedAtSince = 0, lastAccounts = 0, headwayTime = Clock::Now();
    int morning = 0, crownRooms = 0, triesADay = 0, iconsTapped = 0;
    double awakeSince = 0;
    double homeSince = 0; // since when the player has stood in the garden in the evening, with no window open
    double roomBegan = 0;
    int pimsRooms = 0, trips = 0;
    bool wasHome = true, hasLongClock = false;
    // Empty until the first round, so that the coins the player starts with don't count as earned.
    std::optional<int> lastCoins;
    int lastWins = 0, lastStallLevel = 0, lastHeadway = 0, pictures = 0, thingsLeft = 0;
    // This and lastResult are kept only to be compared with the present ones, so that one board or
    // one result is counted once.
    Ref<Match3Engine::LevelLogic> lastBoard;
    Shared<EndLevelData> lastResult;
    bool searched = false, hasFound = false, hasChosen = false;
};

// The words are taken by value because the routine outlives the call that starts it. The player
// lives in the routine as well and keeps its memory from frame to frame.
Routine PlayWholeGame(std::string words) {
    WholeGamePlayer player(words);
    co_await player.Play();
}

} // namespace

// The instance has to be checked first, since Game() is of use only when there is one. Other tools
// ask this before they touch the game's controllers.
bool HasGameStarted() { return GameController::HasInstance() && Game()->GameStarted(); }

int QuestsDone() {
    const auto isDone = [](const auto& each) { return each.second->IsComplete(); };
    return int(std::ranges::count_if(QuestSystem::Instance()->allQuests, isDone));
}

bool IsInGarden() {
    // The name alone isn't enough: it may still be the garden's while the next scene loads or a
    // stall level is being played.
    return SceneLoader::Instance()->CurrentSceneName() == "GardenScene" &&
           SceneLoader::Instance()->LoadingSceneName().empty() && !LevelLoadController::Instance()->IsPlaying();
}

std::string Surroundings() {
    const LivesController& lives = *LivesController::Instance();
    // The order of the parts is fixed, HUD, then energy, then the looping sounds that are playing,
    // because LookAroundAtHome compares the beginning of the text.
    std::string all = Windows()->HUDManager->HUDItem().As<BaseDialog>()->nameId;
    all += lives.GetLoseLifeSprite() == lives.GetLoseLifeSprite<StandardLives>() ? ", energy" : ", pink energy";
    for (const Ref<engine::SoundSource>& source : engine::World::Get().FindAll<engine::SoundSource>())
        if (source->IsPlaying() && source->loops) all += ", " + source->clip->AssetPath();
    return all;
}

void AddWholeGameSteps() {
    engine::Journey::AddLongStep("play", PlayWholeGame);
    // Sets the clock to a fixed step for each frame: a rate of 50 gives 0.02 seconds. Text that
    // isn't a number makes std::stod throw.
    engine::Journey::AddStep(
        "frames", [](const std::string& rate) { Clock::SetByHand(1 / std::stod(rate), Clock::CalendarNow()); });
}
