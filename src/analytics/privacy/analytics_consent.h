#pragma once
#include "ui/windows/base_dialog.h"

// Whether anybody is told what happens in the game. The game's own server on this machine may know: there the records
// lie beside the save. For a server elsewhere the player is asked once, and until the answer is yes no record is made.
namespace AnalyticsConsent {
bool IsNeeded(); // the server is elsewhere
bool IsAnswered();
bool MayTell();
void Answer(bool yes);
// Opens the question; calls back when it has closed.
void Ask(Action<> done);
// Brings the outlets and the store of events in line with the answer.
void Apply();
} // namespace AnalyticsConsent

// "May we see how you get on?" Both answers are as easy to give.
class IDFARequestDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<IDFARequestDialog>& c);
    void OpenNativeIdfaWindow(); // yes
    void OnDeny();
    void TryCloseWindowByEscapeButton() override { OnDeny(); }
};
