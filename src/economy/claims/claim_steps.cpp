#include "economy/claims/claim_steps.h"

#include "core/timing/invoke_helper.h"
#include "economy/claims/claim.h"
#include "economy/claims/saved_claim.h"
#include "engine/app/journey.h"
#include "engine/files/files.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

#include <sstream>

namespace {

// What the peer below has agreed to, one "id=coins" a line; the first is what the player had before. It lies outside
// the save, as a server's memory does.
struct PeersBook {
    std::string file = engine::Files::DataFolder() + "/claims_peer", text = engine::Files::Read(file).value_or("");

    void Agree(const std::string& id, int coins) {
        if (text.find("\n" + id + "=") != std::string::npos) return;
        if (text.empty()) text = "\nbefore=" + std::to_string(Save()->Progress()->Coins());
        engine::Files::Write(file, text += "\n" + id + "=" + std::to_string(coins));
    }
    int64_t Sum() const {
        int64_t sum = 0;
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);)
            if (!line.empty()) sum += std::stoi(line.substr(line.find('=') + 1));
        return sum;
    }
};

// A claim whose peer behaves as a journey wants it.
struct RehearsedClaim : Claim {
    static void Describe(ClassInfo<RehearsedClaim>& c) {
        c.Base<Claim>();
        FIELDS(c, peer);
    }
    void Ask(Action<Answer> answer) override {
        if (peer == "no") return answer(Answer::No);
        if (peer == "busy" && !askedBefore) return answer(Answer::Silence);
        PeersBook().Agree(id, products.front().count);
        if (peer == "lost" && !askedBefore) return; // the answer is lost, too
        const auto agree = [answer] { answer(Answer::Yes); };
        const bool late = peer == "late" && !askedBefore;
        if (!late) agree();
        if (peer == "twice") agree();
        if (late || peer == "twice") InvokeHelper::Invoke(agree, 2);
    }
    std::string peer;
};

} // namespace

void AddClaimSteps() {
    using engine::Journey;
    Classes::Add<RehearsedClaim>("RehearsedClaim");
    // "claim 12 twice": twelve coins, from a peer that says yes more than once; others: yes, no, late, busy, lost.
    Journey::AddStep("claim", [](const std::string& rest) {
        const auto claim = MakeShared<RehearsedClaim>();
        claim->id = rest;
        claim->products = {Products::Of(RewardType::Coins, std::stoi(rest))};
        claim->peer = rest.substr(rest.find(' ') + 1);
        Claims::Open(claim);
    });
    Journey::AddQuestion("claims", [](const std::string& count) {
        const auto& claims = Save()->SavesData()->claims;
        return (claims ? int(claims->size()) : 0) == std::stoi(count);
    });
    // What was agreed to and not paid; below 0 what was paid too much.
    Journey::AddNumber("unpaid", [] {
        const PeersBook book;
        return book.text.empty() ? 0 : book.Sum() - Save()->Progress()->Coins();
    });
}
