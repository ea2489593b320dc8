#pragma once
#include "prelude.h"

class BaseGameEvent;

// Who has something for the player, in the order in which they get the floor.
enum class InvitationKind { Owed = -1, LetterBoxes, NewThing, Outing, Booth, Slate, Team, Account, Parcel };
void Describe(EnumNames<InvitationKind>& names);

// Windows that open though nobody asked for them. Each return to the garden belongs to one matter, which has two
// windows at most, whatever has ended or begun meanwhile. They go before one another like this:
//     what the fair or a long absence brings    it has the return without asking, and says so by OnTaken
//     Owed          what else is the player's already: a cured toy, thanks
//     a goodbye     an event has ended; OnTaken
//     the others    an event introduces itself, a booth shows its first slate, a parcel has come
// Who asks does so when the player comes to the garden, and is heard when all else there is done. The others are
// forgotten: each has its icon, and asks again the next time. Only who asks once waits, be it for days of play: what is
// owed, and a parcel, for a return at which nobody else wants to call. What the player taps opens without this.
class Invitations {
public:
    static constexpr int FirstDay = 3; // of the story
    static constexpr int ADay = 3;
    static constexpr int MinutesOfPlayBetween = 10; // two of one day

    void Ask(InvitationKind kind, std::string name, Action<> open);
    void OnLeave();              // the garden. From now on they ask for the next return, also while it is still loading
    void OnReturn();             // to the garden
    void OnLevelEnd(bool isWon); // after a lost one nobody rings
    void OnTaken();              // this return belongs to somebody who hasn't asked
    bool IsOwing() const { return std::ranges::count(asked, InvitationKind::Owed, &Request::kind) > 0; }
    // The one whose moment it is, or none.
    Shared<BaseGameEvent> Next();
    Event<InvitationKind, std::string> OnRing; // one opens

private:
    struct Request {
        InvitationKind kind;
        std::string name;
        Action<> open;
    };
    static bool MayRing(InvitationKind kind);
    void ForgetWhoAsksAgain();

    std::vector<Request> asked;
    std::vector<std::string> rang; // each calls once a day
    int rangOn = 0;                // that day
    double calmSince = 0;
    // This return: no parcel takes it from somebody who came too soon after the last call; it is over when one has
    // rung.
    enum class Floor { Free, Claimed, Over } floor = Floor::Free;
    bool hasJustLost = false;
};
