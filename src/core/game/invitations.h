#pragma once
#include "prelude.h"

class BaseGameEvent;

// Who calls the player over, in the order in which they get the floor.
enum class InvitationKind { LetterBoxes, NewThing, Outing, Booth, Team, Account, Parcel };
void Describe(EnumNames<InvitationKind>& names);

// Windows that open though nobody asked for them: an event introduces itself, a parcel has come. Who has one asks when
// the player comes to the garden. When all else there is done, the most important one opens, as long as it isn't too
// much for one day; the others are forgotten and may ask again the next time. Only a parcel, which asks once, waits for
// a return at which nobody else wants to call. What the player taps opens without this.
class Invitations {
public:
    static constexpr int FirstDay = 3; // of the story
    static constexpr int ADay = 3;
    static constexpr int MinutesOfPlayBetween = 10; // two of one day

    void Ask(InvitationKind kind, std::string name, Action<> open);
    void OnReturn();             // to the garden
    void OnLevelEnd(bool isWon); // after a lost one nobody rings
    void OnFarewell();           // an event has ended, and takes this return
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
    void ForgetAllButParcels();

    std::vector<Request> asked;
    std::vector<std::string> rang; // each calls once a day
    int rangOn = 0;                // that day
    double calmSince = 0;
    // This return: no parcel takes it from somebody who came too soon after the last call; it is over when one has
    // rung.
    enum class Floor { Free, Claimed, Over } floor = Floor::Free;
    bool hasJustLost = false;
};
