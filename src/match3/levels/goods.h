#pragma once

// What a player can buy for a level that would be lost.
namespace Match3Engine {

struct Goods {
    virtual ~Goods() = default;
};

struct ExtraMoves : Goods {
    int Count = 0;
};

// Moves, and power-ups that are put onto the board.
struct ExtraBundle : Goods {
    int MovesCount = 0;
    int BombsCount = 0, DynamiteCount = 0, WarheadsCount = 0, MegaBombCount = 0, DepthBombCount = 0, LightningCount = 0;
    int HammerCount = 0, SwapCount = 0, PackageIndex = 0;
    float TimeAdd = 0;
};

struct ReturnLizards : Goods {
    int Count = 0;
};

} // namespace Match3Engine
