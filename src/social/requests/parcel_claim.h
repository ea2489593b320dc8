#pragma once
#include "economy/claims/claim.h"

class ServerRequestInfo;
struct GiftsResponseData;

// A gift that is being taken from Finch's counter, or a request that is being answered. The server hands out the oldest
// of its kind from that sender and doesn't say which: so one waits for the other, and whoever asks again looks first
// whether it still lies there.
class ParcelClaim : public Claim {
public:
    static void Describe(ClassInfo<ParcelClaim>& c);
    ParcelClaim() = default;
    explicit ParcelClaim(const ServerRequestInfo& request);
    void Ask(Action<Answer> answer) override;
    int64_t Date() const { return date; } // of the oldest one of its kind

private:
    void Take(Action<Answer> answer);
    bool IsThis(const GiftsResponseData& parcel) const;
    int user = 0, typeId = 0, amount = 0;
    std::string message;
    bool isRequest = false;
    int64_t date = 0;
    bool isSent = false; // what was asked for is on its way
};
