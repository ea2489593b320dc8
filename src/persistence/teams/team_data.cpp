/*
 * Keeps the player's requests to join teams, and remembers which chat messages are hidden and
 * which help notes were thanked for. A request is stored with the moment at which its waiting
 * ends: until then its team can't be asked again, and afterwards UpdateRequestData drops it.
 * Methods that add something create their list first, so a list may be missing until then.
 */
#include "persistence/teams/team_data.h"

#include "data/time/date_time_utils.h"
#include "engine/text/number.h"

void TeamData::Init() {
    // helpedNotes isn't created here; AddHelped does that when it is first needed.
    CreateIfMissing(requestData);
    CreateIfMissing(messagesToHide);
}

TeamData::TeamRequestData* TeamData::FindRequest(int team) const {
    // The pointer leads into the list itself, so it must not be used after an entry was added or
    // removed.
    return FindItem(requestData, &TeamRequestData::teamId, team);
}

void TeamData::AddRequest(int team, int hours) {
    CreateIfMissing(requestData);
    // Stores the end of the waiting, not its start: 24 hours give a time 86400 seconds from now.
    requestData->push_back({team, DateTimeUtils::GetCurrentTime() + hours * 3600, false});
}

bool TeamData::IsTeamAvailableForRequest(int team) const {
    const TeamRequestData* request = FindRequest(team);
    // Only the time counts here: a team that rejected the player stays unavailable until the
    // waiting is over.
    return !request || DateTimeUtils::GetSecondsLeft(request->requestTime) == 0;
}

void TeamData::MakeRequestRejected(std::string_view teamIdText) {
    int team;
    // Text that isn't a number is ignored, and so is a team without a request.
    if (!engine::ParseNumber(teamIdText, team)) return;
    if (TeamRequestData* request = FindRequest(team)) request->rejected = true;
}

bool TeamData::IsRejected(int team) const {
    const TeamRequestData* request = FindRequest(team);
    return request && request->rejected;
}

bool TeamData::IsWaiting() const {
    return requestData && std::ranges::any_of(*requestData, [](const TeamRequestData& request) {
               return !request.rejected && DateTimeUtils::GetSecondsLeft(request.requestTime) > 0;
           });
}

void TeamData::RemoveRequest(int team) {
    // The distance from the start of the vector's data is the index of the entry, which erase
    // needs as an iterator.
    if (TeamRequestData* request = FindRequest(team))
        requestData->erase(requestData->begin() + (request - requestData->data()));
}

void TeamData::UpdateRequestData() {
    CreateIfMissing(requestData);
    // Rejected requests go too, but not before their time is up.
    std::erase_if(*requestData, [](const TeamRequestData& request) {
        return DateTimeUtils::GetSecondsLeft(request.requestTime) == 0;
    });
}

void TeamData::AddMessageToHide(int id) {
    CreateIfMissing(messagesToHide);
    if (!ContainedInHideMessages(id)) messagesToHide->push_back(id);
}

bool TeamData::ContainedInHideMessages(int id) const { return Contains(messagesToHide, id); }
bool TeamData::HasHelped(int note) const { return Contains(helpedNotes, note); }

// Notes live for three days at most, so the last ones are enough.
void TeamData::AddHelped(int note) {
    CreateIfMissing(helpedNotes);
    // With 50 notes the oldest, at the front, makes room, so adding never takes the list beyond
    // 50.
    if (helpedNotes->size() >= 50) helpedNotes->erase(helpedNotes->begin());
    helpedNotes->push_back(note);
}

void TeamData::RefreshMessagesData(const std::vector<int>& chatIds) {
    if (messagesToHide)
        std::erase_if(*messagesToHide,
                      [&](int id) { return std::find(chatIds.begin(), chatIds.end(), id) == chatIds.end(); });
}

bool TeamData::IsNewCreator(int team, int creatorId, int myId) {
    // True only at the moment of discovery: once isCreator is set, later calls return false.
    if (team != teamId || isCreator) return false;
    isCreator = myId == creatorId;
    return isCreator;
}
