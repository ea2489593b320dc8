#pragma once
#include "engine/base/event.h"

#include <memory>

namespace engine {

class Holds;

// One reason why something is busy or locked. It gives itself back when it is destroyed or replaced, so it ends with
// the object or the routine that keeps it, however that ends.
class Hold {
public:
    Hold() = default;
    Hold(Hold&&) noexcept = default;
    Hold& operator=(Hold&& other) noexcept;
    ~Hold() { Release(); }

    void Release();
    // Whether it still counts.
    explicit operator bool() const { return !of.expired(); }

private:
    friend class Holds;
    std::weak_ptr<Holds*> of;
};

// A busy counter or a lock, in place of a bare ++ and --:
//     const Hold falling = gravity.Take();
class Holds {
public:
    Holds() = default;
    Holds(const Holds&) = delete;

    [[nodiscard]] Hold Take();
    int Count() const { return count; }
    bool Any() const { return count > 0; }
    // A new session: nothing is held, and what was taken before no longer counts.
    void Reset();

    Event<bool> onChanged; // true with the first hold, false when the last is given back

private:
    friend class Hold;
    void SetCount(int value);

    int count = 0;
    std::shared_ptr<Holds*> session;
};

} // namespace engine
