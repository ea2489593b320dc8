#include "journal/journal_classes.h"

#include "journal/journal_dialog.h"

void AddJournalClasses() { Classes::Add<JournalDialog>("JournalDialog"); }
