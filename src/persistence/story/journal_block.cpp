/*
 * Fix creates lists that a save lacks; UpdateBlock lets the running journal write its progress
 * here, and changes nothing without one.
 */
#include "persistence/story/journal_block.h"

#include "core/game/game_controller.h"
#include "journal/journal_controller.h"

void JournalBlock::Fix() {
    CreateIfMissing(stories);
    CreateIfMissing(friends);
    CreateIfMissing(historical);
}

void JournalBlock::UpdateBlock() {
    if (GameController::HasInstance() && Game()->Journal()) Game()->Journal()->WriteProgress(*this);
}
