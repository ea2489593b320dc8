/*
 * Fills the journal with cards for the quest groups that wait, narrower ones for what was done
 * today, and a notice when no card is left. SetAvailableQuests does the whole refresh: it works
 * out what holds the story up, matches the groups against the cards of the last call, and has
 * ShowDone and ShowNotice add the rest. ShowNotice reads the cards and the scene just stored, so
 * it comes last. FitDone sizes the done cards again on every frame. The card of a building site
 * stands apart: it counts down to the end of the work and then calls back.
 */
#include "journal/quests/quest_list.h"

#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"
#include "journal/journal_dialog.h"
#include "journal/quests/quest_card.h"
#include "location/camera/move_cam_to_building.h"
#include "location/construction/building_elements_controller.h"
#include "location/construction/building_skip_time_element.h"
#include "story/quests/quest_system.h"

#include <ranges>

void UIDoneQuest::Describe(ClassInfo<UIDoneQuest>& c) {
    c.Base<Component>();
    FIELDS(c, questImage, questTitle);
}

void UIDoneQuest::Show(const Quest& quest) {
    questImage->SetSprite(QuestIcon(quest));
    questTitle->SetText(Language::Get(quest.title, "Quests"));
    Object().SetActive(true);
}

void UIQuestsContainer::Describe(ClassInfo<UIQuestsContainer>& c) {
    c.Base<Component>();
    FIELDS(c, elementTemplate, doneTemplate, elementsRoot, noQuests, noQuestsText, questsOnOtherScene);
    METHODS(c, OnSwitchSceneClick);
}

void UIQuestsContainer::SetAvailableQuests(bool needAnimation) {
    const QuestSystem& story = *QuestSystem::Instance();
    const Shared<Day> day = story.GetCurrentDay();
    const Shared<Quest> next = story.GetAnyAvailableQuest();
    // Names a scene only if some quest is available and its day belongs to another place than the
    // one now loaded. The day is read only once there is such a quest.
    otherScene = next && day->locationID != SceneLoader::Instance()->CurrentSceneName() ? day->locationID : "";
    availableQuests = day ? day->GetAvailableAndLockedQuestDayGroups(true) : std::vector<Shared<QuestGroup>>();
    // A quest that starts by itself gets no card, so its group doesn't count in
    // GetAvailableQuestCount either.
    std::erase_if(availableQuests,
                  [](const auto& group) { return group->GetAvalailableAndLockedQuestDay()->autostart; });
    const bool heldByEvent = story.IsQuestsLockedByEvent(next ? next->id : "");
    // This lock holds back the story's cards alone. Those of event packs still come below, unless
    // it is an event that holds the quests.
    questsLocked =
        heldByEvent || availableQuests.empty() || !otherScene.empty() || story.IsQuestsLockedByGameSettings();

    std::vector<Shared<QuestGroup>> wanted = questsLocked ? std::vector<Shared<QuestGroup>>() : availableQuests;
    for (const Shared<EventPack>& pack : story.GetCurrentEventPacks())
        for (const Shared<QuestGroup>& group : pack->GetAvailableQuestGroups())
            if (!heldByEvent && group->GetAvalailableEventsQuest()) wanted.push_back(group);

    // Cards are matched by group id. What is found again is taken out of the old map, so that only
    // cards without a group remain there for the loop after this one.
    auto old = std::exchange(cards, {});
    for (const Shared<QuestGroup>& group : wanted) {
        const bool isNew = !old.contains(group->groupId);
        const Ref<UIQuestElement> card = isNew ? Clone(*elementTemplate, elementsRoot.Get()) : old.at(group->groupId);
        old.erase(group->groupId);
        card->Object().SetActive(true);
        // Moved to the end one by one, kept cards and new ones come to stand in the order of the
        // wanted groups.
        card->Object().SetLastSibling();
        card->SetQuestGroup(group);
        // The map doesn't hold this card yet, so its size is the number of cards before it: the
        // first starts at 0, the fourth at 0.24.
        if (isNew && needAnimation) card->PlaySpawnAnimation(0.08f * float(cards.size()));
        cards[group->groupId] = card;
    }
    for (const auto& [id, card] : old) {
        // Only a finished quest is seen to leave; a card whose group went away for another reason
        // just vanishes.
        if (card->GetQuest()->IsComplete())
            card->DestroyItem();
        else
            card->Object().Destroy();
    }
    // Done cards are made anew each time, and only after the waiting ones, which puts them behind
    // those in the row.
    for (const Ref<UIDoneQuest>& card : std::exchange(done, {})) card->Object().Destroy();
    if (day && !cards.empty()) ShowDone(*day);
    ShowNotice();
}

// The latest first.
void UIQuestsContainer::ShowDone(const Day& day) {
    for (const Shared<Quest>& quest : std::views::reverse(day.quests)) {
        if (!quest->IsComplete() || quest->autostart) continue;
        done.push_back(Clone(*doneTemplate, elementsRoot.Get()));
        done.back()->Show(*quest);
    }
    FitDone();
}

// So many fit into that room, or the last one in sight is clearly cut in half.
static float WidthOfDone(int count, float room, float gap, float widest) {
    // To fit n cards and the n - 1 gaps between them, each may be (room + gap) / n - gap wide.
    // With a room of 1000 and a gap of 20, four cards get 235 each.
    constexpr float Narrowest = 155; // or nobody reads their names
    const float all = (room + gap) / float(count) - gap;
    if (all >= Narrowest) return std::min(all, widest);
    // Eight cards would get 107.5 each in that room, which is too narrow. So it looks for the most
    // whole cards that leave half of one more in sight: seven give 114.7, six 135.4, five 163.6,
    // and that is taken. Without a room for even one and a half, the cards keep their widest size
    // and the row scrolls.
    for (int whole = count - 1; whole > 0; --whole)
        if (const float width = (room - gap * float(whole)) / (float(whole) + 0.5f); width >= Narrowest)
            return std::min(width, widest);
    return widest;
}

// Beside what waits. An upright journal has its cards in pairs, at their own size.
void UIQuestsContainer::FitDone() {
    if (done.empty()) return;
    // The template's width is the upper limit, and the final size wherever the row doesn't scroll
    // sideways.
    float width = engine::RectTransform::Of(&doneTemplate->Object())->Width();
    if (const auto line = elementsRoot->GetInParents<engine::ScrollRect>(); line && line->horizontal) {
        const auto& row = *elementsRoot->Get<engine::RowLayout>();
        float room = line->Transform().Width() - row.padding.left - row.padding.right;
        // Counts the children rather than the map, as a card that is leaving is no longer in the
        // map but still takes its place. Each brings the gap behind it, so what remains is for the
        // done cards alone. They grow when it is gone.
        for (const SceneObject* card : elementsRoot->Children())
            if (card->IsActiveSelf() && !card->Get<UIDoneQuest>())
                room -= engine::RectTransform::Of(card)->Width() + row.spacing.x;
        width = WidthOfDone(int(done.size()), room, row.spacing.x, width);
    }
    // Runs on every frame, so a width is set only where it differs.
    for (const Ref<UIDoneQuest>& card : done)
        if (auto& place = *engine::RectTransform::Of(&card->Object()); place.Width() != width) place.SetWidth(width);
}

void UIQuestsContainer::ShowNotice() {
    questsOnOtherScene->SetActive(cards.empty() && !otherScene.empty());
    noQuests->SetActive(cards.empty() && otherScene.empty());
    // The story has nothing left here, but event packs are there: the text then points to the side
    // quests.
    const bool neighboursWait = availableQuests.empty() && !QuestSystem::Instance()->eventPacks.empty();
    noQuestsText->SetText(Language::Get(neighboursWait ? "SideQuestsAvailable" : "NoQuestsAvailable", "Quests"));
}

void UIQuestsContainer::OnSwitchSceneClick() { SceneLoader::Instance()->LoadSceneWithHideLoadingScreen(otherScene); }

// Forgets the cards as well, so the next SetAvailableQuests makes all of them new. The lock and
// the story's groups stay as they were last worked out.
void UIQuestsContainer::RemoveAllQuests() {
    for (const Ref<UIDoneQuest>& card : std::exchange(done, {})) card->Object().Destroy();
    for (const auto& [id, card] : std::exchange(cards, {})) card->Object().Destroy();
}

std::vector<Ref<UIQuestElement>> UIQuestsContainer::GetAllAvailableQuests() const {
    std::vector<Ref<UIQuestElement>> all;
    for (const auto& [id, card] : cards) all.push_back(card);
    return all;
}

Ref<UIQuestElement> UIQuestsContainer::GetFirstQuestElement() const {
    return cards.empty() ? nullptr : cards.front().second;
}

Ref<UIQuestElement> UIQuestsContainer::GetQuestElement(const std::string& questId) const {
    for (const auto& [id, card] : cards)
        if (card->GetQuest()->id == questId) return card;
    return {};
}

bool UIQuestsContainer::IsAvailableQuestOpenNewCustomization() const {
    return std::any_of(cards.begin(), cards.end(), [](const auto& entry) {
        const Quest& quest = *entry.second->GetQuest();
        return quest.isOpenNewCustomize && quest.status == QuestState::Available;
    });
}

// False makes the cards wait whose quest opens a new look; true frees every card.
void UIQuestsContainer::LockActiveQuest(bool isActive) {
    for (const auto& [id, card] : cards) card->SetWaitsForBuilding(!isActive && card->GetQuest()->isOpenNewCustomize);
}

// ---- What is being built

void UIJournalLockQuestElement::Describe(ClassInfo<UIJournalLockQuestElement>& c) {
    c.Base<Component>();
    FIELDS(c, timer, customizationImage, moveCamToBuilding);
    METHODS(c, OnButtonClick);
}

// Shown only while something is being built and an available quest would open another look.
// Otherwise it hides and leaves the callback and the end time untouched.
void UIJournalLockQuestElement::Init(Action<> onTimeOut, bool isAvailableQuestOpenNewCustomization) {
    const auto& buttons = UIBuildingElementsController::Current();
    const auto site =
        isAvailableQuestOpenNewCustomization && buttons ? buttons->GetActiveBuildingSkipTimeElement() : nullptr;
    Object().SetActive(bool(site));
    if (!site) return;
    callback = std::move(onTimeOut);
    endTime = site->EndTime();
    customizationImage->SetSprite(site->GetCurrentSprite());
    moveCamToBuilding->Init({}, site->TargetPosition());
}

// From the end time on, the callback runs on each frame in which this is still shown, so it must
// bear being called again.
void UIJournalLockQuestElement::OnFrame() {
    const int left = DateTimeUtils::GetSecondsLeftServer(endTime);
    if (left > 0)
        timer->SetText(DateTimeUtils::GetFormattedString(left));
    else
        callback();
}

void UIJournalLockQuestElement::OnButtonClick() {
    GetInParents<JournalDialog>()->Close();
    moveCamToBuilding->SetViewPos();
}
