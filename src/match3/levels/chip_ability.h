#pragma once
#include "match3/board/field_assistant.h"

namespace Match3Level {

// Something that a level puts on a chip, as a record of its own. The files of today say it in the chip's cell instead.
struct ChipAbility {
    virtual ~ChipAbility() = default;
    virtual void SetAbility(Match3Engine::AbilityRoot& root, Match3Engine::FieldAssistant& assistant) const = 0;
};

struct Butterfly : ChipAbility {
    void SetAbility(Match3Engine::AbilityRoot& root, Match3Engine::FieldAssistant& assistant) const override {
        assistant.GetNewAbility(Match3Engine::Constants::BUTTERFLY_ABILITY, root);
    }
};

} // namespace Match3Level
