/*
 * Asks a player in a new garden, before the game goes on, whether he has one elsewhere. AskFirst
 * chooses between three ways: the notice of a lock-out, the account's windows, or the welcome
 * dialog. They end in Begin, which marks the question as answered and calls goOn. The shared
 * question remembers for which save it was asked, so repeated calls neither ask twice nor go on
 * too early.
 */
#include "sdk/overlays/account/coming_home.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "engine/files/preferences.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_local_storage.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "sdk/overlays/localization_manager.h"
#include "services/native_dialog/native_dialog.h"
#include "story/quests/quest_system.h"

namespace {

struct {
    // Weak, so that remembering the question doesn't keep an old save alive.
    std::weak_ptr<SavesData> garden; // in which he was asked last: the next one asks for itself
    bool isAnswered = false;
} question;
constexpr const char* HasOne = "has_garden_elsewhere"; // he has said so, and may not have found it yet

void Begin(const Action<>& goOn) {
    // Marked first, so that an AskFirst called from within goOn passes straight through.
    question.isAnswered = true;
    goOn();
}

// The account's windows tell when they close, and again once the game has logged in with another account.
void LookForGarden(const Action<>& goOn) {
    QuillonIdOverlayManager::ShowOverlay([goOn](bool) {
        const bool isHere = Game()->GameStarted() && !SceneLoader::Instance()->IsSceneLoading();
        // The windows may report more than once; isAnswered lets goOn run for the first report
        // that counts. Reports before the game has started or during a scene change are passed
        // over.
        if (!question.isAnswered && isHere) Begin(goOn);
    });
}

QuillonSDK::QuillonIdLocalStorage& Accounts() { return *QuillonId::Service()->LocalStorage(); }

void Welcome(const Action<>& goOn) {
    const auto word = [](const char* key) { return Language::Get(key, "Predefined"); };
    const auto onAnswer = [goOn](bool begins) {
        if (!begins) return LookForGarden(goOn);
        // Forgotten only when he chooses to begin anew. If he goes looking instead, the note stays
        // for the next start.
        engine::Preferences::Delete(HasOne);
        Begin(goOn);
    };
    NativeDialog::Show(word("PrivacyPolicy.Title.NewUser"), word("PrivacyPolicy.Body.Guest"),
                       word("PrivacyPolicy.Button.NewUser"), word("PrivacyPolicy.HasGarden"), Action<bool>(onAnswer));
}

void TellOfLockOut(const Action<>& goOn) {
    const auto word = [](const char* key) { return QuillonSDK::LocalizationManager::GetText(key); };
    const auto onAnswer = [goOn](bool signsIn) {
        // Cleared whichever button he chose, or the next call would tell him again.
        Accounts().SaveLockedOut("");
        if (signsIn)
            LookForGarden(goOn);
        else
            Begin(goOn);
    };
    NativeDialog::Show(word("ErrorWindow.Title.ErrorCode7"), word("ErrorWindow.Description.ErrorCode7"),
                       word("Code.Submit"), word("Accounts.Guest"), Action<bool>(onAnswer));
}

// A guest on the device of others, or who hasn't found his garden yet.
bool MayHaveOne() {
    const auto& account = QuillonId::CurrentAccount();
    // No account at all counts as a guest.
    return !(account && account->IsRegistered()) &&
           (Accounts().GetSavedEmailsCount() > 0 || engine::Preferences::Has(HasOne));
}

} // namespace

bool ComingHome::IsNewGarden() {
    const Shared<Quest> prologue = QuestSystem::Instance()->GetQuestByName("prologue");
    // Without a save or without the quest the answer is no, and he isn't asked for being new.
    return HasSave() && prologue && !prologue->IsComplete();
}

void ComingHome::AskFirst(Action<> goOn) {
    // Taken once: what he said applies to this call and not to the next.
    const Said now = std::exchange(said, Said::Nothing);
    const bool hasOne = now == Said::HasGarden;
    if (hasOne) engine::Preferences::SetInt(HasOne, 1);
    // The storage may be missing, and Accounts() dereferences it, so this test has to come first.
    const bool isLockedOut = QuillonId::Service()->LocalStorage() && !Accounts().GetLockedOut().empty();
    if (!IsNewGarden() && !isLockedOut) return goOn();
    // Playing as a guest is already an answer for this save, so the check below goes on at once.
    if (now == Said::PlaysAsGuest) question = {Save()->SavesData(), true};
    // The same save again: if the question is still open, this goOn is dropped, since the window
    // on show holds the one it was given.
    if (question.garden.lock() == Save()->SavesData()) {
        if (question.isAnswered) goOn();
        return;
    }
    if (!hasOne && !isLockedOut && !MayHaveOne()) return goOn();
    // Noted before anything is shown, so calls made meanwhile stop at the check above.
    question = {Save()->SavesData(), false};
    if (isLockedOut)
        TellOfLockOut(goOn);
    else if (hasOne)
        LookForGarden(goOn);
    else
        Welcome(goOn);
}
