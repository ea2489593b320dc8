#pragma once
#include "data/time/date_time.h"
#include "hidden_object/ho_mode_type.h"

enum class ProgressType { star, coin };

// How many levels ago each number of collectibles was dropped; -1: never.
struct CollectionRateAttempts {
    static void Describe(ClassInfo<CollectionRateAttempts>& c) { FIELDS(c, attemptAmountArray, atmptSinceCharger); }
    std::vector<int> attemptAmountArray{-1, -1, -1, -1};
    int atmptSinceCharger = -1;
};

namespace QZ::HO {

// What the player did in one classic level.
class HOProgress {
public:
    static void Describe(ClassInfo<HOProgress>& c);
    explicit HOProgress(int id = 0);

    // What isn't a mode reads as words.
    HOModeType NextMode() const { return Mode(0); }
    HOModeType PreviousMode() const { return Mode(1); }
    void SetNextMode(HOModeType mode) { SetMode(0, mode); }
    void SetPreviousMode(HOModeType mode) { SetMode(1, mode); }

    int id;
    int currentStars = 0, currentPoints = 0;
    ProgressType progressType = ProgressType::star;
    int attempts = 1;
    bool isOpened = false;
    std::vector<std::string> lastItems;
    int attmptT = 0;
    DateTime lastAttemptTime; // local
    std::vector<HOModeType> lastModes{HOModeType::words, HOModeType::words};
    std::vector<HOModeType> playedModes{HOModeType::words};
    int currentLevelAttempt = 0;
    CollectionRateAttempts collectionSaved;
    std::vector<int> droppedCollectionItems;

private:
    HOModeType Mode(size_t index) const;
    void SetMode(size_t index, HOModeType mode);
    std::string TimeText() const;
    void SetTimeText(const std::string& text);
};

} // namespace QZ::HO
