#pragma once
#include <string>

// By which saves of one garden are told apart, wherever it is played: what ProgressData::sync says.
struct SaveName {
    std::string play, before; // a stretch of play on one device, and the one from which it went on
    int count = 0;            // how often the garden was saved; 0 in saves of older versions

    SaveName() = default;
    explicit SaveName(const std::string& sync);
    std::string Text() const;

    void BeginPlay(); // from now on it is played here
    // This garden takes the place of another device's, or of what this one sent there earlier.
    void GoOnFrom(const SaveName& former);
    bool HasGoneOnFrom(const SaveName& other) const;
};
