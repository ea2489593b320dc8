#pragma once
#include "prelude.h"

struct JournalBlock;
namespace engine {
class Sprite;
}

// What the player collects in the journal. Pictures lie in the bundle "commonresources", texts in the sheet "Journal".

// One for each day of the story; its picture is named like it.
struct StoryPhoto {
    std::string id;
    bool unlocked = false;
};

struct JournalFriend {
    std::string id;
    bool unlocked = false;
    std::string unlockedSprite, lockedSprite;
    std::string later; // the quest after which there is something else to say

    const std::string& CurrentSpriteName() const { return unlocked ? unlockedSprite : lockedSprite; }
    std::string LocalizedName() const;
    static std::string UnavailableName();
    std::string LocalizedDescription() const;
};

struct PhotoFragment {
    int id = 0; // from 1; the save has a bit for it
    bool unlocked = false;
    std::string spriteName;
    int pointX = 0, pointY = 0; // of its middle, from the photo's

    int64_t Bit() const { return int64_t(uint64_t(1) << (unsigned(id - 1) % 64)); }
};

// An old photo that was torn to pieces.
struct HistoricalPhoto {
    std::string id;
    std::vector<PhotoFragment> fragments;

    std::vector<PhotoFragment> GetUnlockedFragments() const;
    bool IsAllFragmentsUnlocked() const { return GetUnlockedFragments().size() == fragments.size(); }
    bool IsAllFragmentsLocked() const { return GetUnlockedFragments().empty(); }
    void ApplyProgress(int64_t mask);
};

// Knows the journal's photos and friends (settings/journal.xml), and which of them the player has. Nothing is ever
// locked again, and an id that it doesn't know is passed over.
class JournalController : public Watched {
public:
    static constexpr const char* XML_NAME = "journal";

    // False when it is missing or broken; what was read until then stays.
    bool ReadXml();
    bool ReadXml(std::string_view xml);
    void ApplyProgress(); // what the save has unlocked
    // Adds to what the block has, so that entries of other versions of the game stay.
    void WriteProgress(JournalBlock& block) const;

    std::vector<StoryPhoto> storyPhotos;
    std::vector<JournalFriend> friends;
    std::vector<HistoricalPhoto> historicalPhotos;
    std::vector<StoryPhoto> GetUnlockedStoryPhotos() const;

    // ---- Each saves, and lights its badge
    void UnlockJournalFriend(const std::string& id);
    void UnlockStoryPhoto(const std::string& id);
    void UnlockPhotoFragment(PhotoFragment& fragment);

    // ---- The first old photo that isn't whole; null when all are
    HistoricalPhoto* GetCurrentHistoricalPhoto();
    PhotoFragment* GetRandomPhotoFragment(); // one that it lacks
    void UnlockNextPhotoFragments(int count);
};
