#pragma once
#include "data/events/event_listener.h"
#include "engine/text/amount.h"
#include "events/boards/throws/board_event_part.h"
#include "events/boards/throws/currency_button.h"
#include "events/boards/windows/board_views.h"
#include "tutorial/fue_id.h"
#include "ui/widgets/counter_effect.h"
#include "ui/windows/special_event_dialogs.h"

class BoardOfferController;
class TournamentPart;

// A window with a board. The event settles each throw at once, and all that follows is show: dice fall, somebody walks,
// prizes come up and are counted. It ends with the window, and a tap hurries it.
class BoardEventDialog : public SpecialEventDialog {
public:
    static constexpr const char *TicketAnchor = "boardTickets", *CoinAnchor = "boardCoins";
    static void Describe(ClassInfo<BoardEventDialog>& c);

    Event<> OnStartRollEvent, OnFinishRollEvent; // each throw that is shown has both, however it ends
    Ref<engine::Button> CurrencyButton;          // throws
    Ref<SceneObject> fueRollButton;
    bool IsWalking() const { return isWalking; }
    bool IsThrowOffered() const { return isThrowOffered; } // as its button looks
    void Hurry() { isHurried = true; }
    virtual void OnInfoClick() = 0;

    // ---- What the player has, without what he hasn't seen yet
    int Coins() const;
    int Tickets() const;
    void KeepUnseen(const std::vector<Products::Product>& gains); // until ShowPrize shows them
    void UpdateHUD();
    void ShowCoins(int coins) { coinsHUDText->SetText(engine::AmountText(coins)); }
    void ConfigFireflyHUDCounters(int itemsCount, float delay); // some tickets fly there, and will be counted so long
    void StartFireflyHUDCounting();

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void OnDisabled() override;
    void TryCloseWindowByEscapeButton() override;

protected:
    // ---- Its event. One that is over has no board, and nothing can be thrown.
    Ref<BoardEventPart> Board() const { return m_SpecialEvent ? m_SpecialEvent->GetPart<BoardEventPart>() : nullptr; }
    virtual Ref<TournamentPart> Contest() const; // that is played there, or none
    Shared<Currency::ISpendCurrencyPresenter> Presenter() const;
    virtual int TicketBalance() const = 0;
    virtual RewardType TicketType() const = 0;
    virtual bool CanPressRoll() const { return Board() && !isWalking; }
    virtual void Throw(int throws) = 0; // the event does
    virtual std::vector<Products::Product> LastGains() const = 0;
    virtual void UpdateView();

    // ---- A throw
    virtual Routine Walk(RollSystem::RollData roll) = 0;
    void ThrowDice(int moves);
    Routine Step(BoardStageView& stage, StageDirrection direction, bool isLast);
    Routine ShowPrize(std::string windowId, std::vector<Products::Product> prize);
    float Pace(float seconds) const { return isHurried ? seconds * 0.3f : seconds; }
    void EndWalk();

    // ---- Who can't pay
    virtual bool TryShowOffer();
    virtual Shared<BoardOfferController> Offers() const { return {}; }
    virtual const char* OfferTrigger() const = 0;
    virtual std::optional<FUEId> CoinLesson() const = 0; // as soon as coins would pay
    virtual const char* SpendingName() const = 0;        // for analytics

    Ref<DicePlayerView> player;
    std::vector<Ref<DiceView>> dice;
    Ref<SceneObject> raycastBlock; // while somebody walks
    float playerMoveDelay = 0.5f, playerMoveDuration = 0.25f, playerAfterMoveDelay = 0.1f;
    std::vector<Ref<BoardStageView>> stages;
    int position = 0; // as it is shown
    EventListener boardListener;

private:
    void OnRollClick(bool isPaid, RewardType paidWith);
    void OnRolled(const RollSystem::RollData& roll);
    Routine Present(RollSystem::RollData roll);
    void TellOfCoins();
    void TrackCoins() const;
    int Unseen(RewardType type) const;
    void OfferThrow(bool isOffered);

    Ref<Currency::CurrencyButton> currencyButton;
    Ref<engine::Text> coinsHUDText, ticketHUDText;
    Shared<CounterEffect> ticketCounter;
    std::vector<Products::Product> unseen; // gains whose window hasn't come yet
    RoutineHandle walking;
    bool isWalking = false, isHurried = false;
    bool isThrowOffered = false;
    bool wasOffered = false; // since it opened
};
