#pragma once
#include "persistence/saved_list.h"

// The player's team, the teams that were asked to take the player in, and hidden messages of the team's chat.
class TeamData {
public:
    struct TeamRequestData {
        int teamId = 0;
        int64_t requestTime = 0; // when waiting for an answer ends
        bool rejected = false;

        static void Describe(ClassInfo<TeamRequestData>& c) {
            c.Field("teamId", &TeamRequestData::teamId).Key("id");
            c.Field("requestTime", &TeamRequestData::requestTime).Key("rt");
            c.Field("rejected", &TeamRequestData::rejected).Key("rj");
        }
    };

    int teamId = 0;    // 0 for none
    int oldTeamId = 0; // the team before the player was last without one
    int badge = 0;
    bool isCreator = false;
    int64_t livesRequestTime = 0;
    SavedList<TeamRequestData> requestData;
    SavedList<int> messagesToHide;
    SavedList<int> helpedNotes; // that were thanked for

    void Init();

    void AddRequest(int team, int hours);
    bool IsTeamAvailableForRequest(int team) const;
    void MakeRequestRejected(std::string_view teamIdText);
    bool IsRejected(int team) const;
    bool IsWaiting() const; // for the answer of any team
    void RemoveRequest(int team);
    // Forgets those that nobody answered in time.
    void UpdateRequestData();

    void AddMessageToHide(int id);
    bool ContainedInHideMessages(int id) const;
    // Forgets messages that the chat doesn't hold any more.
    void RefreshMessagesData(const std::vector<int>& chatIds);

    bool HasHelped(int note) const;
    void AddHelped(int note);

    // Whether the player turns out to have created this team.
    bool IsNewCreator(int team, int creatorId, int myId);
    bool IsNewTeam(int team) const { return team != teamId; }

    static void Describe(ClassInfo<TeamData>& c) {
        c.Field("teamId", &TeamData::teamId).Key("tId");
        c.Field("oldTeamId", &TeamData::oldTeamId).Key("otId");
        c.Field("badge", &TeamData::badge).Key("b");
        c.Field("isCreator", &TeamData::isCreator)
            .Key("\u0441"); // a Cyrillic letter, and ever since part of the format
        c.Field("livesRequestTime", &TeamData::livesRequestTime).Key("lrt");
        c.Field("requestData", &TeamData::requestData).Key("rd");
        c.Field("messagesToHide", &TeamData::messagesToHide).Key("mth");
        c.Field("helpedNotes", &TeamData::helpedNotes).Key("hn");
    }

private:
    TeamRequestData* FindRequest(int team) const;
};
