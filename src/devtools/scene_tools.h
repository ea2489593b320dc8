#pragma once
#include "engine/animation/curve.h"
#include "engine/draw/renderer.h"
#include "location/buildings/building_state.h"
#include "location/changes/scriptable_animations.h"
#include "persistence/bundles/location/location_sprite_mapper.h"
#include "prelude.h"

// Tools for whoever builds a location of thousands of objects. Each is added to a parent while the scene is made, and
// its operations work on that object and all below it, also on what is inactive. The game never calls them. Sprites are
// told apart by their names.

// What isn't written into a scene's file, however long it stays on its object.
class SceneTool : public Component {};

// Lays copies of a tile in a diamond: `colum` columns of `line` tiles, which overlap by so many layout units.
class Fill : public SceneTool {
public:
    static void Describe(ClassInfo<Fill>& c);
    void FillPlane();
    void Clean();

private:
    Vector2 GetAxis() const; // half a tile's step
    Ref<engine::SpriteRenderer> spriteR;
    int line = 1, colum = 1, overLapX = 0, overLapY = 0;
    bool ReverseAxisX = false, ReverseAxisY = false;
    std::vector<Ref<SceneObject>> tmpObj;
};

// Gives each object of a list another picture, or another object's place, and moves it a little.
class RandomAssignSprite : public SceneTool {
public:
    static void Describe(ClassInfo<RandomAssignSprite>& c);
    void FillRandomSprite();
    void FillRandomObj();

private:
    Vector3 Near(Vector3 place) const;
    std::vector<Ref<SceneObject>> randomPullObj, soursePull;
    std::vector<Ref<engine::Sprite>> randomPullSprite;
    float maxRandomValue = 0;
};

// Staggers the active objects below it, or puts them back.
class ZStep : public SceneTool {
public:
    static void Describe(ClassInfo<ZStep>& c);
    void Step();
    void ResetPozition();
    void ResetZpozition();
    void ReverseObject();
    void ResetSortLayer();

private:
    std::vector<SceneObject*> Steps() const;
    float xStep = 0, yStep = 0, zStep = 0.015f;
    bool onlyZ = false;
};

// Takes away every second active object.
class DestroyStep : public SceneTool {
public:
    static void Describe(ClassInfo<DestroyStep>& c);
    void Clean();
};

class Renamer : public SceneTool {
public:
    static void Describe(ClassInfo<Renamer>& c);
    void Rename(); // Mud_0, Mud_1, ...
    void RenameFromSprite();
    void RenameBuildingScenelet();

private:
    std::string objName = "Mud_";
};

class AddBuildingTM : public SceneTool {
public:
    static void Describe(ClassInfo<AddBuildingTM>& c);
    void BuildingName();
    static bool CheckChildrenObj(const SceneObject& object); // whether it has a picture
};

class WayPointsName : public SceneTool {
public:
    static void Describe(ClassInfo<WayPointsName>& c);
    void RemanePoint();
};

// Turns the order of all pictures round.
class ChangeSiblingIndex : public SceneTool {
public:
    static void Describe(ClassInfo<ChangeSiblingIndex>& c);
    void ChangeIndex();
};

// Gives objects the pictures that are named like them.
class FindSpriteFromAtlas : public SceneTool {
public:
    static void Describe(ClassInfo<FindSpriteFromAtlas>& c);
    void FindSprites();

private:
    std::vector<Ref<engine::Sprite>> sprites;
};
class AutomaticAssemblyObjects : public SceneTool {
public:
    static void Describe(ClassInfo<AutomaticAssemblyObjects>& c);
    void GetSourceArray(); // from a location's pictures
    void SetSortingOrder();
    void SwapSprite();

private:
    Ref<LocationSpriteMapper> spMapper;
    std::vector<Ref<engine::Sprite>> swapSprites;
};

// What looks like the reference can't be tapped any more.
class RemoveColider : public SceneTool {
public:
    static void Describe(ClassInfo<RemoveColider>& c);
    void RemoveCol();

private:
    Ref<engine::SpriteRenderer> referenceSprite;
};

class DestroyObjects : public SceneTool {
public:
    static void Describe(ClassInfo<DestroyObjects>& c);
    void DestroyObject();
    void DestroyComponent();
    void DestroyComponentZStep();

private:
    std::vector<Ref<engine::Sprite>> sourseSprite;
};

// Tells which pictures aren't a location's own, or missing.
class CheckMatchNames : public SceneTool {
public:
    static void Describe(ClassInfo<CheckMatchNames>& c);
    void CheckNames();
    void CheckNullSR();
    void FindSprite();

private:
    std::vector<Ref<LocationSpriteMapper>> spritesMapper;
    std::string spriteName;
};

// A plain polygon of one colour. It belongs to the scene, and makes its mesh anew in each start.
class GeneratedMesh : public Component {
public:
    static void Describe(ClassInfo<GeneratedMesh>& c);
    void GenerateMesh();
    struct Mesh {
        std::vector<engine::MeshRenderer::Corner> corners;
        std::vector<uint16_t> triangles;
    };
    Mesh GetMesh() const; // without triangles for fewer than three vertices
    void ShowMesh(Mesh mesh) const;
    engine::Color GetColor() const { return m_color; }
    void SetColor(engine::Color value);
    void OnStarted() override;

private:
    Ref<engine::MeshRenderer> meshFilter;
    std::vector<Vector3> vertices;
    float scaleCoef = 1;
    engine::Color m_color = engine::Color::Hex(0);
};

// Gives the polygons below it greens that differ a little from corner to corner.
class VertexColorRandomizer : public SceneTool {
public:
    static void Describe(ClassInfo<VertexColorRandomizer>& c);
    void Setcolor();
};

// Joins the polygons below it into one mesh of its own.
class ExampleClass : public SceneTool {
public:
    static void Describe(ClassInfo<ExampleClass>& c);
    void Combain();
};

// Reports parts of building transitions that are gone, and lets the transitions look at their parts anew.
class ApplyCash : public SceneTool {
public:
    static void Describe(ClassInfo<ApplyCash>& c);
    void CashApplay();
};

void AddSceneTools();
