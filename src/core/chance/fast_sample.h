#pragma once
#include <span>
#include <vector>

// Picks indices by their weights, each in the same short time however many there are: every index has a column of the
// mean height, which a heavier one helps to fill.
class FastSample {
public:
    explicit FastSample(std::span<const float> weights);
    int Next() const;

private:
    std::vector<float> own; // how much of its column belongs to the index itself
    std::vector<int> alias; // whose the rest is
    float mean;
};
