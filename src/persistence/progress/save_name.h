#pragma once
#include <string>
#include <vector>

// By which saves of one garden are told apart, wherever it is played: what ProgressData::sync says. It tells who has
// done something in the garden, and so whether one save has gone on from another.
struct SaveName {
    struct Stretch {
        std::string play; // on one device, until the game ends or another one's garden comes
        int deeds = 0;    // of the garden by then; 0 in saves of the oldest versions
    };
    std::vector<Stretch> stretches; // the latest first

    SaveName() = default;
    explicit SaveName(const std::string& sync);
    std::string Text() const;

    // In this run of the game. After somebody else a new stretch begins: older versions take a garden for their own
    // that ends with one from which they have gone on, whatever was done in it since.
    void AddDeed();
    bool IsOfThisRun() const;
    // The next deed begins a new one.
    static void EndStretch();
    // Whose deeds aren't counted.
    bool HasOldestVersions() const;
    // The player has kept this garden and given up that one, and isn't asked again by a device that still has it.
    void TakePlaceOf(const SaveName& other);
    bool HasGoneOnFrom(const SaveName& other) const;  // or is the same
    bool HasForgotten(const std::string& play) const; // or may have, as it remembers no more than so many
};
