#include "sdk/overlays/account/coming_home.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "data/privacy/privacy_policy_utils.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_local_storage.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "services/native_dialog/native_dialog.h"
#include "story/quests/quest_system.h"

namespace {

bool IsNewGarden() {
    const Shared<Quest> prologue = QuestSystem::Instance()->GetQuestByName("prologue");
    return HasSave() && prologue && !prologue->IsComplete();
}

std::weak_ptr<SavesData> askedIn; // the garden in which he was asked last
bool hasAnswered = false;
bool isGuestByChoice = false;

void Begin(const Action<>& goOn) {
    hasAnswered = true;
    goOn();
}

// The account's windows tell when they close, and again once the game has logged in with another account.
void LookForGarden(const Action<>& goOn) {
    QuillonIdOverlayManager::ShowOverlay([goOn](bool) {
        // Another garden asks for itself, when it is there.
        const bool isHere = Game()->GameStarted() && !SceneLoader::Instance()->IsSceneLoading();
        if (!hasAnswered && isHere) Begin(goOn);
    });
}

} // namespace

void ComingHome::LetGuestBegin() { isGuestByChoice = true; }

void ComingHome::AskFirst(Action<> goOn) {
    const bool hasOne = std::exchange(PrivacyPolicyUtils::hasGardenElsewhere, false);
    const bool hasChosen = std::exchange(isGuestByChoice, false);
    if (!IsNewGarden()) return goOn();
    if (hasChosen) askedIn = Save()->SavesData(), hasAnswered = true;
    const bool isAsked = askedIn.lock() == Save()->SavesData();
    if (isAsked) return hasAnswered ? goOn() : void();
    // A guest, on the device of others.
    const auto& account = QuillonId::CurrentAccount();
    const bool isGuestOfOthers =
        !(account && account->IsRegistered()) && QuillonId::Service()->LocalStorage()->GetSavedEmailsCount() > 0;
    if (!hasOne && !isGuestOfOthers) return goOn();
    askedIn = Save()->SavesData();
    hasAnswered = false;
    if (hasOne) return LookForGarden(goOn);
    const auto word = [](const char* key) { return Language::Get(key, "Predefined"); };
    NativeDialog::Show(word("PrivacyPolicy.Title.NewUser"), word("PrivacyPolicy.Body.Guest"),
                       word("PrivacyPolicy.Button.NewUser"), word("PrivacyPolicy.HasGarden"),
                       Action<bool>([goOn](bool begins) { begins ? Begin(goOn) : LookForGarden(goOn); }));
}
