#include "engine/ui/toggle.h"
#include "events/special_events/parts/currency_parts.h"
#include "events/special_events/special_events_controller.h"
#include "journal/journal_dialog.h"
#include "journal/quests/quest_card.h"
#include "journal/quests/quest_list.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// What tutorials in the journal do alike.
class JournalTutorial : public UIRichFUEObject {
protected:
    using Wanted = std::function<bool(const Quest&)>;

    static Ref<JournalDialog> Journal() { return FueTargets::Window(UIConstants::DIALOG_JOURNAL).As<JournalDialog>(); }
    static void OpenJournal() {
        if (!Journal()) Windows()->HUDManager->ForceOpenJournal();
        if (Journal()) Journal()->HideFUEElements();
    }
    static void TurnTo(const std::string& bookmark) {
        const Ref<SceneObject> tab = FueTargets::Part("JournalDialog/" + bookmark);
        if (const auto toggle = tab ? tab->Get<engine::Toggle>() : nullptr; toggle && toggle->Works())
            toggle->SetOn(true);
    }

    static Ref<UIQuestElement> FirstCard(const Wanted& wanted) {
        if (!Journal()) return {};
        for (const Ref<UIQuestElement>& card : Journal()->questsContainer->GetAllAvailableQuests())
            if (wanted(*card->GetQuest())) return card;
        return {};
    }
    // The hole lies on the first such card, once the journal takes touches; the hand on the button of that name.
    void FollowCard(Wanted wanted, const char* button) {
        Follow([this, wanted, button] {
            const Ref<UIQuestElement> card = FirstCard(wanted);
            if (!card || Journal()->IsInputBlocked()) return FueTargets::Area();
            PointAt(FueTargets::Part(card->Object(), button));
            return FueTargets::AreaOf(&card->Object());
        });
    }
};

// From the journal's button to the first quest, which the second tap pays.
class UIFUEOpenTM : public JournalTutorial {
    static bool IsNext(const Quest& quest) { return quest.status == QuestState::Available; }
    void OnSwitchStage(int index) override {
        if (index == 0) {
            Windows()->HUDManager->ShowHUD();
            Windows()->HUDManager->HideFUETutorialArrows();
        } else if (index == 1) {
            OpenJournal();
            FollowCard(IsNext, "pay");
        } else if (const Ref<UIQuestElement> card = FirstCard(IsNext)) {
            card->OnButtonCompleteClick();
        }
    }
};

// The row rolls to the day's last card, and a tap gives the stars for it.
class UIFUEJournalStarUnlock : public JournalTutorial {
    void OnSwitchStage(int index) override {
        const Ref<JournalDialog> journal = Journal();
        const Ref<UIQuestElement> card = journal ? journal->GetLastStarCostQuest() : nullptr;
        if (index == 0 && journal) WhenClosed([journal] { journal->LockStartScrollByFUE = false; });
        if (!card) return fueWindow->Close();
        if (index == 0)
            journal->SetScrollValue(1, 1, {this, [this] { SwitchStage(1); }});
        else if (index == 1)
            FollowCard([last = card->GetQuest()](const Quest& quest) { return &quest == last.get(); }, "open");
        else
            card->OnButtonCompleteClick();
    }
};

// A page of the journal, which it opens at once and turns to at the given stage.
class UIFUEJournalPage : public JournalTutorial {
public:
    static void Describe(ClassInfo<UIFUEJournalPage>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, bookmark, turnsAt);
    }

private:
    void OnSwitchStage(int index) override {
        if (index == 0) {
            OpenJournal();
            // On an upright screen the last ones hang in her corner.
            const FueTargets::Area tab = FueTargets::AreaOf(FueTargets::Part("JournalDialog/" + bookmark));
            if (tab && tab->Center().x > Windows()->GetCanvasRect().WorldRect().Center().x)
                SpeakFrom(OrvinaFUESide::Left);
        }
        if (index == turnsAt) TurnTo(bookmark);
    }
    std::string bookmark; // its name in the journal's layout
    int turnsAt = 1;
};

class UIFUEQuestByCoins : public JournalTutorial {
    void OnSwitchStage(int index) override {
        if (index == 0)
            FollowCard([](const Quest& quest) { return quest.canBuy && !quest.CanPassQuestByFrendies(); }, "buy");
    }
};

class UIFUEQuestByFrendies : public JournalTutorial {
    void OnSwitchStage(int index) override {
        if (index == 0) FollowCard(&Quest::CanPassQuestByFrendies, "ask");
    }
};

// The first quest that an event's currency pays comes to the front. It is opened with EventFueParams.
class UIFueNewCurrencyAvailable : public JournalTutorial {
    void OnSwitchStage(int index) override {
        if (index != 1) return;
        const auto told = fueWindow->Parameters().As<EventFueParams>();
        const Ref<CurrencyPart> part = told && told->EventItem ? told->EventItem->GetPart<CurrencyPart>() : nullptr;
        if (!part) return fueWindow->Close();
        OpenJournal();
        const Wanted takesIt = [type = part->currencyType](const Quest& quest) { return quest.typeCurrency == type; };
        if (const Ref<UIQuestElement> card = FirstCard(takesIt)) card->Object().SetFirstSibling();
        FollowCard(takesIt, "pay");
    }
};

} // namespace

void AddJournalTutorials() {
    Classes::Add<UIFUEOpenTM>("UIFUEOpenTM");
    Classes::Add<UIFUEJournalStarUnlock>("UIFUEJournalStarUnlock");
    Classes::Add<UIFUEJournalPage>("UIFUEJournalPage");
    Classes::Add<UIFUEQuestByCoins>("UIFUEQuestByCoins");
    Classes::Add<UIFUEQuestByFrendies>("UIFUEQuestByFrendies");
    Classes::Add<UIFueNewCurrencyAvailable>("UIFueNewCurrencyAvailable");
}
