#pragma once
#include <string>
#include <vector>

// The lists of a room that an artist has drawn, made from those of its model.
struct DrawnRoom {
    // The drawings of things that lie beside it are looked for, in place of as many things of the model: first of those
    // for which a room needs hooks or much headroom. The places are still to be said.
    static DrawnRoom Like(const std::string& spots, const std::string& things,
                          const std::vector<std::string>& drawings);
    std::string spots, things;
};
