#pragma once

void AddBelongings();     // classes, and their rows in the testers' panel
void AddJournalSamples(); // rows for pieces that no window has

namespace Belongings {
// The journal's page of them. In play there is no box of belongings, and that is an error line.
void OpenBox();
} // namespace Belongings
