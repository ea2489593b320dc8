/*
 * Leafs through the unlocked rooms and turns the one on display into the selection that will be
 * played. GetHOInitializationData decides which room to begin with, ListRooms fills rooms and
 * currentHoIndex around it, and SelectShownRoom makes the selection from these two. The arrows and
 * the toggle go the same way later through ChooseHo, which also redraws with ShowLevel.
 * CurrentHoEnterData reads the shared list and index, so ListRooms must have run before it is
 * called.
 */
#include "hidden_object/entry/window/enter_dialog_default.h"

#include "core/game/game_controller.h"
#include "engine/animation/tween.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "events/special_events/windows/progress_count_dialogs.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/entry/unlock_ho_logic.h"
#include "hidden_object/entry/window/next_wish.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "tutorial/fue_controller.h"

void EnterDialogDefault::Describe(ClassInfo<EnterDialogDefault>& c) {
    c.Base<EnterDialog>();
    FIELDS(c, hoStarsText, hoSlider, completedText, toggleHideCompleatHo, leftNavigationHOArrow,
           rightNavigationHOArrow);
    FIELDS(c, downloadHoButtonObj, downloadBgColor, eventUIProgressCountManager, wishBesideEvent);
    METHODS(c, ChooseHo, HideCompletedSceneToggle, OnDownloadButtonClick);
}

void EnterDialogDefault::OnOpen(const Params& param) {
    EnterDialog::OnOpen(param);
    eventUIProgressCountManager->OnOpen(GetChildWindows<BaseDialog>());
    // Events lie there, too. Beside a single one the keys still have room.
    const size_t events = eventUIProgressCountManager->Count();
    // Read after the base has opened and before the next line may switch it off. With no event the
    // wish stays beside the helpers, with one it moves beside the event, and with two or more it
    // is shown in neither place.
    const bool hasWish = wishBesideHelpers->IsActive();
    wishBesideHelpers->Object().SetActive(hasWish && events == 0);
    if (hasWish && events == 1)
        wishBesideEvent->Show();
    else
        wishBesideEvent->Object().SetActive(false);
    FUEController& tutorials = *Game()->FUE();
    // With a single room both arrows are hidden, so there would be nothing to point at.
    if (rooms.size() > 1 && tutorials.CanShowFUE(FUEId::ENTER_DIALOG_ARROW_HO))
        tutorials.ShowFue(tutorials.CreateFUEConfig(FUEId::ENTER_DIALOG_ARROW_HO));
}

constexpr const char* HideFinishedRooms = "HideFinishedRooms";

// They take turns: a new room comes first, then the one that wasn't played for longest. Finished ones wait, but none is
// offered twice in a row.
static Shared<HOEnterData> RoomToGoOnWith(const std::vector<Shared<HOEnterData>>& all,
                                          const std::vector<Shared<HOEnterData>>& unfinished) {
    const SavedList<int>& list = Save()->SavesData()->lastSessionHOData->rooms;
    const std::vector<int> played = list ? *list : std::vector<int>();
    // A room's turn is its place in the list of played ones, or -1 if it isn't there, which sorts
    // before them all. With played rooms 4, 7, 2, room 7 has turn 1 and room 9 has -1.
    const auto turn = [&](const Shared<HOEnterData>& room) {
        const auto at = std::ranges::find(played, room->id);
        return at == played.end() ? -1 : at - played.begin();
    };
    // The only unfinished room was also the last one played, so the choice widens to all rooms.
    // With rooms 3 and 5, played in that order, and only 5 unfinished, 3 is offered.
    const bool isLoneAgain = unfinished.size() == 1 && !played.empty() && unfinished[0]->id == played.back();
    const auto& offered = unfinished.empty() || isLoneAgain ? all : unfinished;
    // min_element keeps the first of equals, and the list is walked backwards, so of several
    // unplayed rooms the last in the list wins. The result is dereferenced at once: at least one
    // room must be unlocked.
    return *std::ranges::min_element(offered.rbegin(), offered.rend(), {}, turn);
}

bool EnterDialogDefault::HidesFinished() const { return engine::Preferences::GetInt(HideFinishedRooms) > 0; }

Shared<HOInitializationData> EnterDialogDefault::GetHOInitializationData(const Params& param) {
    UnlockHoLogic& unlocked = *HOEnter().UnlockHoLogic;
    const auto all = unlocked.GetUnlockedHOList(false), unfinished = unlocked.GetUnlockedHOList(true);
    // Set from the preference on each call, because ListRooms may have switched the toggle off
    // without touching what was saved.
    toggleHideCompleatHo->SetOnQuietly(HidesFinished());
    // Each win brings finds, also one for the Crown, of which the rooms' own records don't know.
    const std::pair counts{all.size(), Save()->Progress()->totalCollectedItemsCount};
    // The new counts are stored even if a certain room was asked for. They start as zero and zero,
    // so the first opening with an unlocked room counts as a change, and CurrentHoEnterData isn't
    // called on a list that is still empty.
    const bool movesOn = std::exchange(roomsAndWins, counts) != counts;
    const int id = param.Or(0, (movesOn ? RoomToGoOnWith(all, unfinished) : CurrentHoEnterData())->id);
    // A room that was asked for is shown, completed or not.
    if (param.Get<int>(0) && UnlockHoLogic::IsCompleted(*HOEnter().GetStandardHOEnterData(id)))
        toggleHideCompleatHo->SetOnQuietly(false);
    // Comes after the toggle has its final state, which decides whether finished rooms are listed.
    ListRooms(id);
    return SelectShownRoom();
}

void EnterDialogDefault::ListRooms(int shownId) {
    UnlockHoLogic& unlocked = *HOEnter().UnlockHoLogic;
    const auto all = unlocked.GetUnlockedHOList(false), unfinished = unlocked.GetUnlockedHOList(true);
    // With 2 of 5 rooms unfinished the toggle is offered. With 0 unfinished, hiding would leave an
    // empty list, and with 5 it would change nothing, so it disappears and goes off.
    const bool canHide = !unfinished.empty() && unfinished.size() < all.size();
    toggleHideCompleatHo->Object().SetActive(canHide);
    if (!canHide) toggleHideCompleatHo->SetOnQuietly(false);
    rooms = toggleHideCompleatHo->IsOn() ? unfinished : all;
    const auto shown = std::ranges::find(rooms, shownId, [](const auto& room) { return room->id; });
    // A room that has just been hidden is no longer found, and the first of the list takes its
    // place.
    currentHoIndex = shown == rooms.end() ? 0 : int(shown - rooms.begin());
}

Shared<HOInitializationData> EnterDialogDefault::SelectShownRoom() {
    const HOEnterData& room = *CurrentHoEnterData();
    HOSelectorController& selector = *Game()->HOSelectorController();
    // May be null, and then the room is played by the standard rules. Otherwise coins take over
    // once the stars reach the step's limit, say 3 of 3, except during a Royal Rush.
    const auto* step = DefaultProvider::StandardRules().GetConfiguration(room.id, room.starsEarned);
    if (step && room.starsEarned >= step->maxStarAvailableCount && !HOEnterController::IsRoyalRushRunning())
        return selector.Select(MakeShared<CoinModeProvider>(room.id));
    return selector.Select(MakeShared<DefaultProvider>(room.id));
}

// A step beyond either end stays on the same room. Step 0 selects and redraws the current one
// without a slide.
void EnterDialogDefault::ChooseHo(int step) {
    currentHoIndex = std::clamp(currentHoIndex + step, 0, int(rooms.size()) - 1);
    selection = SelectShownRoom();
    ShowLevel();
    const Ref<engine::RectTransform> picture = previewImage->Get<engine::RectTransform>();
    // Stops a slide still under way, so that quick taps don't leave two of them moving the same
    // picture. With step 1 the new picture starts 60 units to the right and settles at its place.
    engine::Tween::Kill(&previewImage->Object());
    engine::Tween::MoveAnchored(picture, {}, 0.25f).From(Vector2(60 * float(step), 0)).Ease(engine::Ease::OutCubic);
}

void EnterDialogDefault::HideCompletedSceneToggle(bool hide) {
    engine::Preferences::SetInt(HideFinishedRooms, hide);
    // Passing the current id keeps that room on display if the new list still has it. ChooseHo
    // must follow, since the index may now mean another room.
    ListRooms(CurrentHoEnterData()->id);
    ChooseHo(0);
}

void EnterDialogDefault::ShowLevel() {
    EnterDialog::ShowLevel();
    leftNavigationHOArrow->SetActive(currentHoIndex > 0);
    rightNavigationHOArrow->SetActive(currentHoIndex + 1 < int(rooms.size()));

    // A room whose content isn't loaded can still be looked at: the download button replaces the
    // play button, the mode is hidden and the picture is tinted.
    const bool isThere = IsRoomLoaded();
    downloadHoButtonObj->SetActive(!isThere);
    playButton->SetActive(isThere);
    mode->SetActive(isThere);
    previewImage->SetColor(isThere ? Color() : downloadBgColor);
    UpdateStarsView();
    // They opened with the window, before the room was chosen.
    for (const Ref<ProgressCountDialog>& tag : GetChildWindows<ProgressCountDialog>())
        if (tag->IsOpened()) tag->ShowToGain();
}

void EnterDialogDefault::UpdateStarsView() {
    const bool isCompleted = UnlockHoLogic::IsCompleted(*CurrentHoEnterData());
    const int stars = CurrentHoEnterData()->starsEarned;
    completedText->SetActive(isCompleted);
    hoSlider->Object().SetActive(!isCompleted);
    hoSlider->SetRange(0, UnlockHoLogic::StarsOfARoom);
    hoSlider->SetValue(float(stars));
    hoStarsText->SetText(engine::Format("{0}/{1}", stars, UnlockHoLogic::StarsOfARoom));
}

void EnterDialogDefault::OnDownloadButtonClick() {
    OpenUpdateDialog(true);
    OnDeclineButtonClick();
}
