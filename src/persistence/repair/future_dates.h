#pragma once

class SavesData;

// A clock that was ahead, here or at the server, leaves dates of the future behind. What has happened has happened by
// now, and nobody waits longer than he ever has to. Energy, letter boxes, wishes, beds and buildings see to that
// themselves.
void ForgetFuture(SavesData& save);
