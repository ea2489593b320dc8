#pragma once
#include "match3/kinds/mini_logic.h"
#include "match3/kinds/substrate.h"

namespace Match3Engine {

// The way out for what is brought down: jam, ringing clocks, the things of a chest.
class Collector : public Substrate {
public:
    void SetUp(const CellData& cell) override;
    void TryCollectTarget();
};

class CollectorMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override;
    void OnFrame() override;

private:
    std::vector<Ref<Collector>> cachedCollectors;
};

} // namespace Match3Engine
