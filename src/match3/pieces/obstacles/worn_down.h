#pragma once
#include "match3/pieces/manners.h"

namespace Match3Engine {

// Loses a layer to a blast or a match beside it, but only one in each event of the session.
class WornChip : public Chip {
public:
    int Layers() const override { return level; }
    // False when it took no hit.
    bool TryCrush();

    bool DoExplode() override {
        TryCrush();
        return true;
    }
    bool DoMatchNear(int nearId) override;
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

protected:
    void Initialize(int layers);
    // Of a layer, and after the last one of itself.
    virtual void OnLayerLost() {}
    virtual void Crush() = 0;

    int level = 1;

private:
    OncePerEvent hits;
};

// A block of earth.
class Ground : public WornChip {
public:
    void SetUp(const CellData& cell) override { Initialize(cell.mud); }
    bool DoMatchNear(int nearId) override {
        WornChip::DoMatchNear(nearId);
        return false;
    }
    bool DoClear() override;
    bool OnDefaultClick(const Ref<Slot>& selected) override;

private:
    void OnLayerLost() override { PlayCrushEffect(); }
    void Crush() override;
};

// A jelly that only matches of its own colour reach.
class ColorBlock : public WornChip {
public:
    void SetUp(const CellData& cell) override;
    int WantedColor() const override { return color; }
    bool DoMatch() override { return true; }
    bool DoMatchNear(int nearId) override { return nearId == color && WornChip::DoMatchNear(nearId); }
    bool DoClear() override;

private:
    void OnLayerLost() override;
    void Crush() override;
    int color = -1;
};

// A jar of ladybugs; each hit lets one go.
class Bottle : public WornChip {
public:
    void SetUp(const CellData& cell) override { Initialize(cell.ladyBug); }
    bool DoMatch() override { return true; }
    bool DoClear() override;

private:
    void OnLayerLost() override;
    void Crush() override;
};

} // namespace Match3Engine
