#pragma once
#include "engine/assets/asset.h"
#include "match3/levels/match3_type.h"

// The player's place in one row of match-3 levels.
class IMatch3Manager {
public:
    virtual ~IMatch3Manager() = default;
    virtual int GetMatch3Level() const = 0;
};

class ITypeManager {
public:
    virtual ~ITypeManager() = default;
    virtual Ref<IMatch3Manager> GetCurrentMatch3Type() const = 0;
    virtual void SetCurrentMatch3Type(Match3Type type) = 0;
    virtual Ref<IMatch3Manager> GetMatch3TypeByType(Match3Type type) const = 0;
};

// Knows the rows of match-3 levels and which one is played. So far there are none.
class TypeManager : public engine::Asset, public ITypeManager {
public:
    Ref<IMatch3Manager> GetCurrentMatch3Type() const override { return GetMatch3TypeByType(current); }
    void SetCurrentMatch3Type(Match3Type type) override { current = type; }
    Ref<IMatch3Manager> GetMatch3TypeByType(Match3Type type) const override { return {}; }

private:
    Match3Type current = Match3Type::Default;
};
