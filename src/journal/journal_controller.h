#pragma once
#include "prelude.h"

// Knows which photos and friends of the journal are unlocked. So far there are none.
class JournalController : public Watched {
public:
    bool ReadXml() { return false; }
    void ApplyProgress() {} // what the save has unlocked

    struct Friend {
        std::string id;
        bool unlocked = false;
    };
    struct HistoricalPhoto {
        std::string id;
        std::vector<int> unlockedFragments; // counted from 1
    };
    const std::vector<std::string>& GetUnlockedStoryPhotos() const { return unlockedStoryPhotos; }
    const std::vector<Friend>& GetAllJournalFriends() const { return friends; }
    const std::vector<HistoricalPhoto>& GetHistoricalPhotos() const { return historicalPhotos; }

    std::vector<std::string> unlockedStoryPhotos;
    std::vector<Friend> friends;
    std::vector<HistoricalPhoto> historicalPhotos;
};
