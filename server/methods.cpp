#include "server/methods.h"

namespace server {

// Each file of methods has one such function.
void AddPlayers(Calls& calls);
void AddFiles(Calls& calls);
void AddCalendar(Calls& calls);
void AddAccounts(Calls& calls);
void AddConfigs(Calls& calls);
void AddReports(Calls& calls);
void AddTournaments(Calls& calls);
void AddTeams(Calls& calls);
void AddNotes(Calls& calls);
void AddHelp(Calls& calls);
void AddPost(Calls& calls);
void AddLeague(Calls& calls);
void AddFence(Calls& calls);

void AddMethods(Calls& calls) {
    AddPlayers(calls);
    AddFiles(calls);
    AddCalendar(calls);
    AddAccounts(calls);
    AddConfigs(calls);
    AddReports(calls);
    AddTournaments(calls);
    AddTeams(calls);
    AddNotes(calls);
    AddHelp(calls);
    AddPost(calls);
    AddLeague(calls);
    AddFence(calls);
}

} // namespace server
