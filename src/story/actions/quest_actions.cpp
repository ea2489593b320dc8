// Actions that close quests and hand out what the story gives.
#include "story/actions/quest_actions.h"

#include "analytics/builders/rewards.h"
#include "core/game/game_controller.h"
#include "data/experiments/ab_helper.h"
#include "economy/gifts.h"
#include "economy/mail/mail_system.h"
#include "economy/products/products_pack.h"
#include "hidden_object/data/ho_configuration.h"
#include "journal/belongings/plantation.h"
#include "journal/journal_controller.h"
#include "location/buildings/building.h"
#include "location/environment/day_controller.h"
#include "story/actions/building_actions.h"
#include "story/actions/catalogue.h"
#include "story/quests/chapter.h"
#include "story/quests/story_analytics.h"
#include "story/scenarios/action_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- Quests

void QuestCompletedAction::Describe(ClassInfo<QuestCompletedAction>& c) {
    c.Base<ScActionBase>();
    FIELDS(c, questType);
}

// Analytics hear of the quest before the reward is given. With a reward pack the action stays open
// until the gift's window is closed, as ThenFinish is handed over for that moment; without one it
// finishes at once.
void QuestCompletedAction::Start() {
    ScActionBase::Start();
    TrackCompletion();
    const auto pack = parentQuest->GetRewardPack();
    if (!pack) return Finish();
    // Stamps the quest's saveId on the reward's record, so that the gift can be traced to this
    // quest.
    Gifts::Give(pack->products, {"QuestReward", [this](DTOReward& record) { record.questId = parentQuest->saveId; }},
                {.closed = ThenFinish<PopupCallbackParameters>()});
}

void QuestCompletedAction::Finish() {
    // Both the closing of the gift's window and ForceFinish lead here. This test keeps the second
    // of them from completing the quest again.
    if (IsCompleted()) return;
    // The base is finished first, so that a Finish called from within QuestCompleted already stops
    // at the test above.
    ScActionBase::Finish();
    Game()->QuestCompleted(parentQuest);
}

void QuestCompletedAction::ForceFinish() {
    // When Start hasn't run, neither the report nor the reward has been made, so both are caught
    // up on here. The pack is then used directly, without the callback of a window to wait for.
    if (IsWaiting()) { // else the reward was given, and its window is open
        TrackCompletion();
        if (const auto pack = parentQuest->GetRewardPack()) pack->Use();
    }
    Finish();
}

void QuestCompletedAction::TrackCompletion() const {
    // It is this action's own `questType` that decides, not a type read from the quest. Left at
    // NONE, it keeps both reports below from being sent.
    if (questType != Quest::QuestType::JOURNAL_DEFAULT && questType != Quest::QuestType::AUTO_QUEST_STORY) return;
    DTOQuest record = StoryAnalytics::RecordOf(*parentQuest);
    // The building is found by way of the quest's own finishing actions. If a
    // BuildingCustomizeAction is among them and its building exists, the record gets the skin's
    // index and the building's saveId; otherwise both fields stay as RecordOf left them.
    const auto choice = ActionManager::GetActionNode<BuildingCustomizeAction>(parentQuest->actionsOnFinish);
    if (const Shared<Building> building = choice ? choice->FindBuilding() : nullptr) {
        record.renovationId = building->GetCurrentOrInProcessBuildingSkinIndex();
        record.location = building->saveId;
    }
    AnalyticsController::Call(&IQuestAnalyticsHandler::QuestComplete, record);
    // The second report is for a quest that opens a new room. It needs the "ho_unlock" config to
    // turn the quest's saveId into the room's name, and is left out when there is no such config.
    if (!parentQuest->isOpenNewHO) return;
    if (const auto rooms =
            AbHelper::GetAbConfigByName<GameConfiguration::HOConditionDataScriptableObject>("ho_configs", "ho_unlock"))
        AnalyticsController::Call(&IHOAnalyticsHandler::HOOpen,
                                  AnalyticsUtils::GetOpenHOData(rooms->GetHONameByQuest(parentQuest->saveId)));
}

void TrackQuestGetAction::Apply() {
    if (data) StoryAnalytics::QuestGet(*data);
}

namespace {

// ---- Letters. A day's is paid at once, with the scene's own save; its window only shows that. A chapter's lies in the
// inbox of that save until the player has taken what it brings.

void SendLetter(const Shared<Mail>& mail, PopupCallback onClose, const std::string& chapterId) {
    // When jumping ahead, the letter is claimed on the spot and nothing is queued. `onClose` isn't
    // called then and the morning isn't set, since both hang on the closing of a window.
    if (Staging::IsFastForward()) {
        if (mail) Game()->MailSystem()->ClaimMail(mail, true);
        return;
    }
    // When it is put away, the next morning has come.
    const auto wasRead = [onClose](PopupCallbackParameters result) {
        // The sender's callback runs before the sky changes. The morning is set only if there is a
        // sky and it isn't day already.
        onClose(result);
        if (const Ref<DayController> sky = Staging::Sky(); sky && !sky->IsDay()) sky->SetMorning(Staging::Heroine);
    };
    Game()->MailSystem()->AddMailAndOpenInQueue(mail, wasRead, chapterId);
}

class ChapterRewardAction : public InstantAction {
    void Apply() override {
        // The day is held weakly by the quest, so it has to be locked first. A quest without a
        // day, or a day without a chapter, sends nothing.
        const auto day = parentQuest ? parentQuest->parentDay.lock() : nullptr;
        if (!day || !day->parentChapter) return;
        // The letter's id is built from the chapter's: a chapter "Ch2" has the letter "Ch2Reward".
        // Letters must be named by this pattern to be found.
        const std::string& chapter = day->parentChapter->id;
        SendLetter(Game()->MailSystem()->GetMailById(chapter + "Reward"), {}, chapter);
    }
};

class DailyRewardAction : public InstantAction {
    void Apply() override {
        const auto day = parentQuest ? parentQuest->parentDay.lock() : nullptr;
        if (!day || !day->parentChapter) return;
        // A day's letter has the day's number in its id too: day 3 of a chapter "Ch2" has
        // "Ch2Day3Reward".
        const Shared<Mail> mail =
            Game()->MailSystem()->GetMailById(day->parentChapter->id + "Day" + std::to_string(day->id) + "Reward");
        SendLetter(mail, [mail](PopupCallbackParameters) { AnalyticsUtils::TrackRewards(mail->Gift(), "EndDay"); }, {});
    }
};

// It waits its turn behind the last letter.
class TheEndAction : public InstantAction {
    void Apply() override {
        if (!Staging::IsFastForward()) Windows()->GetWindow("TheEndDialog")->OpenInQueue();
    }
};

class AddMailAction : public ScActionBase {
public:
    static void Describe(ClassInfo<AddMailAction>& c) {
        c.Base<ScActionBase>();
        // `mailPopup` isn't listed, as it belongs to the run and not to the scenario's data.
        FIELDS(c, mailId, instantDisplay);
    }
    void Start() override {
        ScActionBase::Start();
        Deliver();
    }
    void Update() override {
        // There is no popup after a plain delivery, for an unknown id, or when jumping ahead. In
        // these cases the action ends at its first Update; else it lasts as long as the window is
        // open.
        if (!mailPopup || !mailPopup->IsOpened()) Finish();
    }
    void ForceFinish() override {
        // Once Start has run, the letter is delivered already. The test keeps a skip from
        // delivering it twice, and an action skipped before its start from losing it.
        if (IsWaiting()) Deliver();
        ScActionBase::ForceFinish();
    }

private:
    void Deliver() {
        MailSystem& post = *Game()->MailSystem();
        // Cleared before the early returns below, so that Update can't wait for a window from an
        // earlier delivery.
        mailPopup = nullptr;
        if (!instantDisplay) return post.AddMail(mailId);
        const Shared<Mail> mail = post.GetMailById(mailId);
        if (!mail) return;
        // Claiming comes before showing and doesn't depend on it: when jumping ahead, the claim is
        // all that happens.
        post.ClaimMail(mail, true);
        if (!Staging::IsFastForward()) mailPopup = post.AddMailAndOpen(mail, {});
    }

    std::string mailId;
    bool instantDisplay = false; // else it only comes into the mailbox
    Ref<BaseDialog> mailPopup;
};

struct RemoveMailAction : InstantAction {
    static void Describe(ClassInfo<RemoveMailAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, mailId);
    }
    void Apply() override { Game()->MailSystem()->RemoveMail(mailId); }
    std::string mailId;
};

// ---- The journal

struct UnlockJournalFriendAction : InstantAction {
    static void Describe(ClassInfo<UnlockJournalFriendAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, friendId);
    }
    void Apply() override { Game()->Journal()->UnlockJournalFriend(friendId); }
    std::string friendId;
};

struct UnlockStoryPhotoAction : InstantAction {
    static void Describe(ClassInfo<UnlockStoryPhotoAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, photoId);
    }
    void Apply() override { Game()->Journal()->UnlockStoryPhoto(photoId); }
    std::string photoId;
};

struct UnlockPhotoFragmentsAction : InstantAction {
    static void Describe(ClassInfo<UnlockPhotoFragmentsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, count);
    }
    void Apply() override { Game()->Journal()->UnlockNextPhotoFragments(count); }
    int count = 1;
};

struct UnlockPlantationAction : InstantAction {
    static void Describe(ClassInfo<UnlockPlantationAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, plantationId);
    }
    void Apply() override {
        if (const auto& plants = Game()->Plantation())
            plants->RefreshPlantation(plants->GetPlantationById(plantationId));
    }
    std::string plantationId;
};

// ---- A text of the player's, which later lines may have as %key%

struct SetUserStringAction : ScActionBase {
    static void Describe(ClassInfo<SetUserStringAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, inputStringKey, defaultValue);
    }
    void Start() override {
        ScActionBase::Start();
        const Ref<BaseDialog> window = Windows()->GetWindow(UIConstants::DIALOG_USER_INPUT);
        // Without a window nobody could answer and the scene would stand still, so the default is
        // stored and the action ends.
        if (!window) return ForceFinish();
        // Not queued: the queue waits for this very scene.
        window->Open(WhileRunning<PopupCallbackParameters>([this](PopupCallbackParameters result) {
            // An empty entry counts as no answer. With the default "Ann", typing nothing stores
            // "Ann", and typing "Bea" stores "Bea".
            const std::string typed = result.CustomData.Or(std::string());
            Game()->SetUserInput(inputStringKey, typed.empty() ? defaultValue : typed);
            Finish();
        }));
    }
    void ForceFinish() override {
        // A question that is skipped still leaves a value under its key, so that later lines with
        // %key% have something to show.
        Game()->SetUserInput(inputStringKey, defaultValue);
        ScActionBase::ForceFinish();
    }
    std::string inputStringKey, defaultValue;
};

} // namespace

// The strings are the names by which scenarios ask for these classes. If a class is renamed, its
// string has to stay, or scenarios that have it no longer find their action.
void AddQuestActions() {
    Classes::Add<QuestCompletedAction>("QuestCompletedAction");
    Classes::Add<TrackQuestGetAction>("TrackQuestGetAction");
    Classes::Add<ChapterRewardAction>("ChapterRewardAction");
    Classes::Add<DailyRewardAction>("DailyRewardAction");
    Classes::Add<TheEndAction>("TheEndAction");
    Classes::Add<AddMailAction>("AddMailAction");
    Classes::Add<RemoveMailAction>("RemoveMailAction");
    Classes::Add<UnlockJournalFriendAction>("UnlockJournalFriendAction");
    Classes::Add<UnlockStoryPhotoAction>("UnlockStoryPhotoAction");
    Classes::Add<UnlockPhotoFragmentsAction>("UnlockPhotoFragmentsAction");
    Classes::Add<UnlockPlantationAction>("UnlockPlantationAction");
    Classes::Add<SetUserStringAction>("SetUserStringAction");
}
