#include "core/game/invitations.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "data/time/date_time_utils.h"
#include "engine/input/input.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "tutorial/fue_controller.h"

void Describe(EnumNames<InvitationKind>& names) {
    using T = InvitationKind;
    names.Add("Owed", T::Owed)
        .Add("LetterBoxes", T::LetterBoxes)
        .Add("NewThing", T::NewThing)
        .Add("Outing", T::Outing)
        .Add("Booth", T::Booth)
        .Add("Slate", T::Slate);
    names.Add("Team", T::Team).Add("Account", T::Account).Add("Parcel", T::Parcel);
}

namespace {

constexpr double CalmSeconds = 1.7; // in which somebody more urgent may still come, and a new icon drops into its place

struct InvitationGameEvent : BaseGameEvent {
    InvitationGameEvent(std::string name, Action<> open)
        : BaseGameEvent(GameEventsPriority::Lowest), name(std::move(name)), open(std::move(open)) {}
    std::string GetName() const override { return "invitation." + name; }
    void Start() override { open(); }
    bool IsCompleted() override { return !Windows()->HasOpenedWindows(); }
    std::string name;
    Action<> open;
};

bool AsksOnce(InvitationKind kind) { return kind == InvitationKind::Owed || kind == InvitationKind::Parcel; }
// The others follow from what the player has just done, and don't count as a call.
bool IsCall(InvitationKind kind) { return kind != InvitationKind::Owed && kind != InvitationKind::Slate; }

int Today() { return int(DateTimeUtils::GetServerTime() / 86400); }

} // namespace

void Invitations::Ask(InvitationKind kind, std::string name, Action<> open) {
    std::erase_if(asked, [&name](const Request& request) { return request.name == name; });
    if (rangOn == Today() && std::ranges::count(rang, name)) return; // whoever closed its window today has answered
    if (floor == Floor::Over && !AsksOnce(kind)) return;
    asked.push_back({kind, std::move(name), std::move(open)});
    calmSince = Clock::Now();
}

void Invitations::OnLeave() {
    ForgetWhoAsksAgain();
    floor = Floor::Free;
}

void Invitations::OnReturn() {
    if (std::exchange(hasJustLost, false)) OnTaken();
}

// Whoever starts the game once a day meets the letter boxes first, each time.
void Invitations::ForgetWhoAsksAgain() {
    std::erase_if(asked, [](const Request& request) { return !AsksOnce(request.kind); });
}

void Invitations::OnTaken() {
    ForgetWhoAsksAgain();
    floor = Floor::Over;
}

void Invitations::OnLevelEnd(bool isWon) { hasJustLost = !isWon; }

bool Invitations::MayRing(InvitationKind kind) {
    const ProgressData& progress = *Save()->Progress();
    if (Assets::Scripts::Quests::QuestSystem::Instance()->GetCurrentDayNumber() < FirstDay) return false;
    // The letter boxes call every day and leave its other calls as they are. A parcel stands alone beside them.
    if (progress.invitationDay != Today() || progress.invitationsToday == 0) return true;
    return kind != InvitationKind::Parcel &&
           progress.invitationsToday < (kind == InvitationKind::LetterBoxes ? ADay : ADay - 1) &&
           progress.playDuration >= float(progress.lastInvitation + MinutesOfPlayBetween * 60);
}

Shared<BaseGameEvent> Invitations::Next() {
    if (floor == Floor::Over || asked.empty()) return {};
    // No window opens under a finger that is on its way to something else.
    if (Windows()->HasOpenedWindows() || Game()->FUE()->IsFUEDialogOpened() || !engine::Input::Touches().empty()) {
        calmSince = Clock::Now();
        return {};
    }
    if (Clock::Now() < calmSince + CalmSeconds) return {};
    const auto next = std::ranges::min_element(asked, {}, &Request::kind);
    const Request request = *next;
    const bool isParcel = request.kind == InvitationKind::Parcel;
    if (isParcel && floor == Floor::Claimed) return {};
    const bool mayRing = !IsCall(request.kind) || MayRing(request.kind);
    asked.erase(next);
    if (!mayRing) {
        if (!isParcel) floor = Floor::Claimed;
        return {};
    }
    ForgetWhoAsksAgain();
    floor = Floor::Over;
    if (!IsCall(request.kind)) return MakeShared<InvitationGameEvent>(request.name, request.open);
    if (std::exchange(rangOn, Today()) != Today()) rang.clear();
    rang.push_back(request.name);
    ProgressData& progress = *Save()->Progress();
    if (std::exchange(progress.invitationDay, Today()) != Today()) progress.invitationsToday = 0;
    if (request.kind != InvitationKind::LetterBoxes) {
        progress.invitationsToday = isParcel ? ADay : progress.invitationsToday + 1;
        progress.lastInvitation = std::max(int(progress.playDuration), 1);
    }
    OnRing.Raise(request.kind, request.name);
    return MakeShared<InvitationGameEvent>(request.name, request.open);
}
