#pragma once
#include "location/buildings/building_scenelet.h"

class BuildingChange;
struct BuildingSkinOption;

// A view whose skins are no more than pictures, named in the buildings' list. Only those of the current skin exist, and
// only they are in memory. A skin says:
//     shows="lamp;lamp_blue*0.5,1" pictures from below to above, how opaque and large; "a|b" is for the first and later
//     spots shows="house_tower{works}"   with the `word` of the skin that the building "works" has; also {language}
//     with="smoke@1.2,3"           layouts of gardenscene/moves that lie on it, and where
//     change="grow"                the layout of gardenscene/changes by which it comes, if not the view's own; of a
//     skin
//                                  without pictures, that by which its follower changes
// In a change what stays is left alone, what goes fades, and what comes is handed to that layout's transitions. A
// picture NAME_light shines over NAME when the lamps are lit.
class DrawnBuilding : public BuildingScenelet {
public:
    // One of several places at which it stands, counted from its object.
    struct Spot {
        static void Describe(ClassInfo<Spot>& c) { FIELDS(c, at, scale, order); }
        Vector2 at;
        float scale = 1;
        int order = 0;
    };
    static void Describe(ClassInfo<DrawnBuilding>& c);

    void UpdateSkin(const std::string& skinName, BuildingTransitionType transition,
                    const std::string& prevSkinName = {}) override;
    void OnStateChanged() override;
    void SetBuildingProgressActiveState(bool on) override;
    void Unload() override;

    Rect Bounds() const; // round its pictures, in the world
    Vector3 Middle() const override { return Bounds().Center(); }
    Vector3 TimedBuildButtonPosition() const override;
    // The names of the pictures and layouts that a skin would show now.
    std::vector<std::string> PiecesOf(const BuildingSkinOption& skin) const;
    void OnDestroyed() override;

private:
    struct Piece {
        std::string name;
        bool isLayout = false;
        size_t spot = 0;
        int layer = 0;
        float alpha = 1, scale = 1;
        Vector2 at;
        Ref<SceneObject> object;
        bool IsLike(const Piece& other) const;
    };
    std::vector<Piece> Plan(const BuildingSkinOption& skin) const;
    std::string WithWords(std::string name) const;
    void Redraw(BuildingTransitionType transition, const std::string& way = {}); // the change, if not the skin's own
    void Show(std::vector<Piece> wanted, const std::string& changeName, BuildingTransitionType transition);
    void Make(Piece& piece);
    void Remove(const Ref<SceneObject>& object, float after, float seconds);
    SceneObject& SpotObject(size_t index);
    int OrderOf(size_t spot) const { return spots.empty() ? order : spots[spot].order; }
    void OnLanguageSwitch() { Redraw(BuildingTransitionType::None); }

    int order = 0;
    std::vector<Spot> spots; // none: one, where its object is
    std::string change = "drop";
    Ref<engine::AnimationClip> clip; // that its pictures play
    std::string scaffold;            // SCAFFOLD_poles and SCAFFOLD_cloth stand before it while it is built
    Ref<DrawnBuilding> follower;     // whose pictures have its word in their names

    std::vector<Piece> pieces;
    std::vector<Ref<SceneObject>> spotObjects, leaving;
    Ref<BuildingChange> changing;
    bool buildsLook = false;
    int requests = 0; // only the last one is shown
};
