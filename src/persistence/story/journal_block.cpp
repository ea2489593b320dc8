#include "persistence/story/journal_block.h"

#include "core/game/game_controller.h"
#include "journal/journal_controller.h"

void JournalBlock::Fix() {
    CreateIfMissing(stories);
    CreateIfMissing(friends);
    CreateIfMissing(historical);
}

void JournalBlock::UpdateBlock() {
    const Shared<JournalController> journal =
        GameController::HasInstance() ? Game()->Journal() : Shared<JournalController>();
    // Without its content the journal knows nothing; what was saved before stays.
    if (!journal || (journal->GetUnlockedStoryPhotos().empty() && journal->GetAllJournalFriends().empty() &&
                     journal->GetHistoricalPhotos().empty()))
        return;
    Fix();
    *stories = journal->GetUnlockedStoryPhotos();
    friends->clear();
    for (const JournalController::Friend& f : journal->GetAllJournalFriends())
        if (f.unlocked) friends->push_back(f.id);
    historical->clear();
    for (const JournalController::HistoricalPhoto& photo : journal->GetHistoricalPhotos()) {
        HistoricalPhotoSaveItem& item = historical->emplace_back();
        item.id = photo.id;
        for (const int fragment : photo.unlockedFragments) item.frags |= int64_t(uint64_t(1) << ((fragment + 63) % 64));
    }
}
