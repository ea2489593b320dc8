#pragma once

namespace Match3Engine {

// The ids by which level files name pieces and goals count them. They mix freely with the numbers of those files.
namespace ChipType {
enum : int {
    Cherry = 0,
    Apple = 1,
    Bilberry = 2,
    Lemon = 3,
    Grape = 4,
    Raspberry = 5,
    Nut = 6,
    Jam = 8,
    Photo = 10,
    Ground = 12,
    Ladybug = 13,
    Lizard = 15,
    Yogurt = 16,
    ColorBlock = 17,
    Bomb_R0 = 21,
    Bomb_R1 = 22,
    Bomb_R2 = 23,
    Bomb_R3 = 24,
    FruitMix = 25,
    Bomb_R4 = 26,
    Bomb_R5 = 27,
    Bomb_Rocket = 28,
    ColorBottle = 29,
    Cap = 31,
    EmptyChip = 32,
    CherryStar = 40,
    AppleStar = 41,
    BilberryStar = 42,
    LemonStar = 43,
    GrapeStar = 44,
    RaspberryStar = 45,
    PhotoStar = 46,
    BerriesWS = 47,
    Snail = 50,
    Shovel = 51,
    Turtle = 52,
    ShovelBox = 53,
    FruitBox = 54,
    Animal = 55,
    Umbrella = 56,
    Cellphone = 57,
    AlarmClock = 58,
    Popcorn = 59,
    PopcornBag = 60,
    Iceberg = 63,
    Candle = 64,
    CoffeeTray = 65,
    ToasterItem = 66,
    Boat = 67,
    Moss = 68,
    Lifebuoy = 210,
    Statue = 211,
    Grass = 301,
    Butterfly = 302,
    DunmarsChest = 303,
    DunmarsChestItem = 304,
    AnimalRoad = 305,
};
} // namespace ChipType

enum class FruitColor { Red, Green, DarkBlue, Yellow, Blue, Violet, Orange };

// The six fruits and the photo: what lines are made of.
constexpr bool IsColor(int id) {
    return (id >= ChipType::Cherry && id <= ChipType::Raspberry) || id == ChipType::Photo;
}
constexpr bool IsStar(int id) { return id >= ChipType::CherryStar && id <= ChipType::PhotoStar; }
constexpr int StarOf(int color) {
    return color == ChipType::Photo ? ChipType::PhotoStar : ChipType::CherryStar + color;
}
constexpr int ColorOfStar(int id) { return id == ChipType::PhotoStar ? ChipType::Photo : id - ChipType::CherryStar; }

} // namespace Match3Engine
