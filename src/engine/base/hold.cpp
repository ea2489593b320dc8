#include "engine/base/hold.h"

#include <utility>

namespace engine {

Hold& Hold::operator=(Hold&& other) noexcept {
    // The old one goes last, so that a lock which is taken anew doesn't open in between.
    Hold old;
    old.of = std::exchange(of, std::exchange(other.of, {}));
    return *this;
}

void Hold::Release() {
    Holds* holds = nullptr;
    if (const auto session = std::exchange(of, {}).lock()) holds = *session;
    if (holds) holds->SetCount(holds->count - 1);
}

Hold Holds::Take() {
    if (!session) session = std::make_shared<Holds*>(this);
    Hold hold;
    hold.of = session;
    SetCount(count + 1);
    return hold;
}

void Holds::Reset() {
    session.reset();
    SetCount(0);
}

void Holds::SetCount(int value) {
    const bool wasHeld = Any();
    count = value;
    if (Any() != wasHeld) onChanged.Raise(Any());
}

} // namespace engine
