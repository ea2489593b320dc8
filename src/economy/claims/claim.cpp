/*
 * Keeps each claim in the save from its opening to its answer, so that it outlasts the end of the
 * game. Open stores it and has it asked once that save is done; the answer reaches Settle, which
 * removes and pays the claim in one save, or plans another try after a silence. The busy flag
 * prevents a second question meanwhile, and StillOpen turns away answers to claims that have left
 * the list.
 */
#include "economy/claims/claim.h"

#include "core/timing/invoke_helper.h"
#include "data/time/date_time_utils.h"
#include "economy/claims/saved_claim.h"
#include "engine/formats/records.h"
#include "location/story_state.h"
#include "persistence/storage_controller.h"

static constexpr float AskAgainAfter = 60;

static SavedList<SavedClaim>& OpenClaims() { return Save()->SavesData()->claims; }

// None when it has ended, or another save is played by now.
static Shared<Claim> StillOpen(const Claim& claim) {
    if (HasSave() && OpenClaims())
        for (const SavedClaim& saved : *OpenClaims())
            if (saved.claim.get() == &claim) return saved.claim;
    return {};
}

// A claim that can't be read stays in the list as text with a null object, and is tried again at
// the next call. Whoever walks the list has to expect that null.
static void ReadClaims() {
    for (SavedClaim& saved : *OpenClaims()) {
        if (saved.claim) continue;
        try {
            engine::FromJson(saved.text, saved.claim, engine::RecordStyle::Content);
        } catch (const std::exception& e) {
            Log::Warning(std::string("An open claim waits for a version that can read it: ") + e.what());
            saved.claim = nullptr;
        }
    }
}

void Claim::Pay() {
    // A product that can't be granted doesn't cost the player the others.
    for (const Products::Product& product : products) engine::Guard(this, [&] { product.Use(); });
}

Shared<Claim> Claims::Open(Shared<Claim> claim) {
    if (Shared<Claim> open = Find(typeid(*claim), claim->id)) return open;
    claim->openedAt = DateTimeUtils::GetServerTime();
    claim->askedBefore = false;
    // Busy from the start, so that AskAll can't ask before the save is done; AskLater clears it.
    claim->busy = true;
    CreateIfMissing(OpenClaims());
    OpenClaims()->push_back({engine::ToJson(claim, engine::RecordStyle::Content), claim});
    if (claim->IsRememberedOutside() && StoryState::IsScenarioRunning())
        InvokeHelper::Invoke(AskLater(*claim), 0);
    else
        Save()->SaveAll(true, AskLater(*claim));
    return claim;
}

// The kind must match exactly, not by a base class. Without an id each claim is compared with its
// own, so the first of that kind is found.
Shared<Claim> Claims::Find(const std::type_info& kind, std::optional<std::string_view> id) {
    if (!OpenClaims()) return {};
    ReadClaims(); // somebody may ask before the session has begun
    for (const SavedClaim& saved : *OpenClaims())
        if (const Claim* claim = saved.claim.get();
            claim && typeid(*claim) == kind && claim->id == id.value_or(claim->id))
            return saved.claim;
    return {};
}

void Claims::Ask(Claim& claim) {
    const Shared<Claim> kept = StillOpen(claim); // held, since an answer that comes at once ends the claim
    if (!kept || claim.busy) return;
    claim.busy = true;
    const Action<Claim::Answer> settle(&claim, [&claim](Claim::Answer answer) { Settle(claim, answer); });
    engine::Guard(&claim, [&] { claim.Ask(settle); });
    // Set after the question, so that the claim's Ask still sees false the first time.
    claim.askedBefore = true;
}

Action<> Claims::AskLater(Claim& claim) {
    return {&claim, [&claim] {
                claim.busy = false;
                Ask(claim);
            }};
}

void Claims::Settle(Claim& claim, Claim::Answer answer) {
    const Shared<Claim> kept = StillOpen(claim);
    if (!kept) return;
    if (answer == Claim::Answer::Silence) {
        // The claim stays busy during these 60 seconds, so AskAll doesn't ask it in between.
        InvokeHelper::Invoke(AskLater(claim), AskAgainAfter);
    } else {
        const bool yes = answer == Claim::Answer::Yes;
        {
            // Removal and payment must reach the disk together: a save between them could lose the
            // products.
            const Hold together = Save()->SaveTogether();
            std::erase_if(*OpenClaims(), [&](const SavedClaim& saved) { return saved.claim == kept; });
            if (OpenClaims()->empty()) OpenClaims() = nullptr;
            if (yes) engine::Guard(&claim, [&] { claim.Pay(); });
        }
        // The list has let go of the claim by now, so the callback holds it until the save is
        // done.
        Save()->SaveAll(true, yes ? Action<>([kept] { kept->OnSafe(); }) : Action<>());
    }
    claim.onAnswer.Raise(answer);
}

void Claims::AskAll() {
    if (!OpenClaims()) return;
    ReadClaims();
    // Asks from a copy, since an answer that comes at once erases from the saved list.
    std::vector<Shared<Claim>> open;
    for (const SavedClaim& saved : *OpenClaims())
        if (saved.claim) open.push_back(saved.claim);
    for (const Shared<Claim>& claim : open) Ask(*claim);
}
