#pragma once
#include "engine/assets/asset.h"
#include "match3/board/side.h"
#include "prelude.h"

// The tutorials that are played step by step inside a level. So far there are none.
class FUEMechanic : public engine::Asset {};

class FUEItem : public engine::Asset {
public:
    std::string key, compositeKey; // that of the one to follow
    Ref<FUEMechanic> GetFirstMechanic() const { return {}; }
};

class FUESettings : public engine::Asset {
public:
    bool disableFUE = false;
    // The first that is due, or that of this key.
    Ref<FUEItem> GetFUE() const { return {}; }
    Ref<FUEItem> GetFUE(const std::string& key) const { return {}; }
};

namespace Match3Engine {

// Plays one of them.
class FUEController : public Component {
public:
    static inline Ref<FUEController> fueInProgress;
    static inline Event<> OnFUEEnd;
    static bool IsFueActive() { return bool(fueInProgress); }
    // Where the running step wants the next rainbow to land.
    static std::optional<Point> RainbowCell() { return {}; }

    virtual void StartTutor(const std::string& key, const Ref<FUEMechanic>& mechanic) {}
    void StopTutor() {}
};

} // namespace Match3Engine
