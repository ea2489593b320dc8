#include "shop/bank/meanwhile.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "core/timing/invoke_helper.h"
#include "economy/lives/lives_controller.h"
#include "events/letter_boxes/daily_bonus_controller.h"
#include "location/buildings/looks.h"
#include "match3/levels/level_load_controller.h"
#include "match3/levels/stall_entrance.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/requests/requests_manager.h"
#include "social/teams/teams_controller.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

constexpr int DearestRoom = 10; // energy

// The cheapest one that he can pay, or none.
Look AffordableLook() {
    const Look look = CheapestLook();
    return look.skin && look.skin->price <= Save()->Progress()->Coins() ? look : Look();
}

} // namespace

void Meanwhile::Describe(ClassInfo<Meanwhile>& c) {
    c.Base<Component>();
    FIELDS(c, all, post, letterBox, team, stall, look);
    METHODS(c, ReadPost, OpenLetterBox, AskTeam, PlayAtStall, ChooseLook);
}

void Meanwhile::OnEnabled() {
    const LivesController& lives = *LivesController::Instance();
    const int energy = lives.GetLivesAmount<StandardLives>();
    post->SetActive(!RequestsManager::CreateInstance(true)->Requests.empty());
    letterBox->SetActive(Game()->DailyBonus()->IsDoorWaiting());
    // There is room for four, so the team gives way to the post.
    team->SetActive(!post->IsActiveSelf() && Teams::TheTeams().currentTeam);
    // Only another try there asks for energy.
    const bool isThere = LevelLoadController::HasInstance() && LevelLoadController::Instance()->IsPlaying();
    stall->SetActive((energy > 0 || !isThere) && StallEntrance::HasLevel());
    look->SetActive(bool(AffordableLook().skin));
    const bool isAny = std::ranges::any_of(std::array{post, letterBox, team, stall, look},
                                           [](const Ref<SceneObject>& way) { return way->IsActiveSelf(); });
    all->SetActive(isAny && energy < DearestRoom && !lives.IsInfiniteLives());
}

void Meanwhile::ReadPost() {
    Leave([] { Windows()->GetWindow(UIConstants::DIALOG_LIVES_INBOX)->OpenInQueue(); });
}
void Meanwhile::OpenLetterBox() {
    Leave([] { Game()->DailyBonus()->Open(); });
}
void Meanwhile::AskTeam() { Leave({&teamBoard, &Teams::TeamButtonReaction::OnButtonClick}); }
void Meanwhile::PlayAtStall() { Leave(&LevelLoadController::OpenStall); }
void Meanwhile::ChooseLook() {
    Leave([] {
        if (const Look look = AffordableLook(); look.house) ChooseLookOf(look.house);
    });
}

// All of it is in the garden: a window of a level that opened this one goes home when it hears "Skip". A room that
// waits in the queue, as it does during the lesson on energy, no longer does.
void Meanwhile::Leave(Action<> then) {
    const Ref<BaseDialog> window = GetInParents<BaseDialog>(), room = Windows()->GetWindow(UIConstants::DIALOG_ENTER);
    const bool wasRoomWaiting = Windows()->IsInQueue(room);
    Windows()->RemoveWindowFromQueue(room);
    window->OnDialogCompletelyClose.Clear();
    if (HUDWindow::IsPlayingLevel())
        // Not at once: the camera first turns to Orvina.
        Game()->AddActionOnGardenLoad([then] { InvokeHelper::Invoke(then, EndOfFrame()); });
    else
        window->OnDialogCompletelyClose.Add(then);
    window->CloseWindow({PopupCallbackType::Skip, {}});
    if (wasRoomWaiting && Game()->isHOMode) SceneLoader::Instance()->LoadGardenScene();
}
