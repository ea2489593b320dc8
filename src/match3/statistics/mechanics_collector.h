#pragma once
#include "match3/levels/level_data.h"

// The names of all that a level has on its board, each once: "goal_2", "ice", "wall".
class MechanicsCollector {
public:
    void CollectMechanics(const Match3Level::FieldData& fieldData);
    void AddMechanic(const std::string& id);
    const std::vector<std::string>& GetMechanics() const { return mechanics; }
    // Sorted, with ";" between them.
    std::string MechanicsToString();

private:
    std::vector<std::string> mechanics;
};
