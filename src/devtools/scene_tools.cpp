/*
 * Edits a location's scene in bulk: lays tiles, staggers, renames, swaps pictures, takes objects
 * or components away, and logs what doesn't match. Fill and RandomAssignSprite work from lists of
 * their own; the other tools gather the objects, renderers or components below their own object
 * first and then go through that list. As the list is a snapshot, renaming and reordering don't
 * disturb the walk, while operations that destroy objects must reckon with entries that are
 * already gone. GeneratedMesh builds polygon meshes from its vertices, and VertexColorRandomizer
 * and ExampleClass take those meshes to recolour or join them. AddSceneTools registers the
 * classes.
 */
#include "devtools/scene_tools.h"

#include "data/collections/triangulator.h"
#include "engine/physics/collider.h"
#include "location/buildings/building_interact.h"
#include "location/buildings/building_scenelet.h"
#include "location/changes/building_animations.h"
#include "location/changes/building_transitions.h"
#include "location/waypoints/scene_waypoints.h"

using engine::SpriteRenderer;

// ---- What is below a tool

static void AddBelow(SceneObject& object, bool alsoInactive, std::vector<SceneObject*>& all) {
    // An inactive object ends its whole branch here, so active children of an inactive parent are
    // left out too.
    if (!alsoInactive && !object.IsActive()) return;
    // The parent goes in before its children, depth first. Callers rely on this: index 0 is the
    // tool's own object, which they skip.
    all.push_back(&object);
    for (SceneObject* child : object.Children())
        if (child->IsPresent()) AddBelow(*child, alsoInactive, all);
}
// Empty only if the tool's own object is inactive and alsoInactive is false; otherwise its first
// entry is that object.
static std::vector<SceneObject*> ObjectsBelow(const Component& tool, bool alsoInactive = true) {
    std::vector<SceneObject*> all;
    AddBelow(tool.Object(), alsoInactive, all);
    return all;
}
static std::vector<Ref<SpriteRenderer>> PicturesBelow(const Component& tool, bool alsoInactive = true) {
    return tool.Object().GetAllInChildren<SpriteRenderer>(alsoInactive);
}
// A missing renderer and a renderer without a sprite both give an empty string, so callers can
// compare names without checking for null first.
static std::string PictureName(const Ref<SpriteRenderer>& renderer) {
    return renderer && renderer->Sprite() ? renderer->Sprite()->Name() : std::string();
}
// The last of that name, or none.
static Ref<engine::Sprite> SpriteNamed(const std::vector<Ref<engine::Sprite>>& sprites, const std::string& name) {
    // Going from the back lets a later entry win over an earlier one of the same name. Empty
    // entries in the list are passed over.
    for (auto sprite = sprites.rbegin(); sprite != sprites.rend(); ++sprite)
        if (*sprite && (*sprite)->Name() == name) return *sprite;
    return {};
}
// Does nothing if the object has no such component, so callers needn't ask first.
template <class T> static void TakeAway(const SceneObject& object) {
    if (const Ref<T> component = object.Get<T>()) component->Destroy();
}
// Takes box colliders of both kinds, as an object may carry either; colliders of another shape
// stay.
static void TakeCollider(const SceneObject& object) {
    TakeAway<engine::BoxCollider>(object);
    TakeAway<engine::BoxCollider2D>(object);
}
static void ClearOrder(const std::vector<Ref<SpriteRenderer>>& renderers) {
    for (const Ref<SpriteRenderer>& renderer : renderers) renderer->SetSortingOrder(0);
}

// ---- Fill

void Fill::Describe(ClassInfo<Fill>& c) {
    c.Base<Component>();
    // tmpObj isn't listed, since it is no setting: it only remembers the copies of the last
    // FillPlane for Clean.
    FIELDS(c, spriteR, line, colum, overLapX, overLapY, ReverseAxisX, ReverseAxisY);
    METHODS(c, FillPlane, Clean);
}

// Takes the overlap off the picture's size, halves the rest and turns it into world units. A
// picture of 200 by 100 with overlaps 20 and 10 leaves 180 by 90, so the step is 90 by 45 divided
// by PixelsPerUnit. A reversed axis only changes the sign. spriteR and its sprite must be set.
Vector2 Fill::GetAxis() const {
    const Vector2 tile = spriteR->Sprite()->Size() - Vector2{float(overLapX), float(overLapY)};
    const Vector2 half = tile * (0.5f / engine::Sprite::PixelsPerUnit);
    return {ReverseAxisX ? -half.x : half.x, ReverseAxisY ? -half.y : half.y};
}

// Lays line times colum copies under this object, and none if either is zero or less. The tile
// itself stays where it is, and the first copy lies exactly on it.
void Fill::FillPlane() {
    const Vector2 step = GetAxis();
    const SceneObject& tile = spriteR->Object();
    const Vector3 place = tile.Position(), angles = tile.Angles();
    // The list starts over with each fill, so Clean takes away the copies of the latest one only.
    tmpObj.clear();
    for (int column = 0; column < colum; ++column)
        for (int row = 0; row < line; ++row) {
            // The number of copies made so far serves both as the depth step and as the end of the
            // name, so both follow the order of laying.
            const int count = int(tmpObj.size());
            const Ref<SceneObject> copy = Clone(tile, &Object(), engine::Keep::World);
            // A row goes one step along x and y, a column one step back along x and on along y,
            // which gives the diamond. With two by two tiles the offsets in steps are (0, 0), (1,
            // 1), (-1, 1) and (0, 2), at depths 0, 0.01, 0.02 and 0.03.
            copy->SetPosition(
                place + Vector3{float(row - column) * step.x, float(row + column) * step.y, float(count) * 0.01f});
            copy->SetAngles(angles);
            copy->SetName(tile.Name() + "_" + std::to_string(count));
            tmpObj.push_back(copy);
        }
}

void Fill::Clean() {
    // The exchange empties tmpObj before anything is destroyed, so a second call finds nothing to
    // do. Copies that were deleted by hand in the meantime are null and skipped.
    for (const Ref<SceneObject>& tile : std::exchange(tmpObj, {}))
        if (tile) tile->DestroyNow();
}

// ---- RandomAssignSprite

void RandomAssignSprite::Describe(ClassInfo<RandomAssignSprite>& c) {
    c.Base<Component>();
    FIELDS(c, randomPullObj, randomPullSprite, soursePull, maxRandomValue);
    METHODS(c, FillRandomSprite, FillRandomObj);
}

// Moves x and y by at most maxRandomValue either way. The z stays, so the depth of the object
// doesn't change.
Vector3 RandomAssignSprite::Near(Vector3 place) const {
    place.x += Random::Range(-maxRandomValue, maxRandomValue);
    place.y += Random::Range(-maxRandomValue, maxRandomValue);
    return place;
}

// Every object in soursePull must be there and have a renderer, and randomPullSprite needs at
// least one entry, as at() throws on an empty list. The shift starts from the present position, so
// repeated runs add up.
void RandomAssignSprite::FillRandomSprite() {
    for (const Ref<SceneObject>& object : soursePull) {
        object->Get<SpriteRenderer>()->SetSprite(
            randomPullSprite.at(size_t(Random::Range(0, int(randomPullSprite.size())))));
        object->SetPosition(Near(object->Position()));
    }
}

// Puts a copy of a random object in place of each source. The exchange empties soursePull at the
// start, so the list must be filled again before another run.
void RandomAssignSprite::FillRandomObj() {
    for (const Ref<SceneObject>& source : std::exchange(soursePull, {})) {
        const int index = Random::Range(0, int(randomPullObj.size()));
        Log::Info(std::to_string(index));
        const Ref<SceneObject> made = Clone(*randomPullObj.at(size_t(index)), &Object());
        made->SetPosition(Near(source->Position()));
        made->SetAngles(source->LocalAngles());
        // The source has to go last, since its position and angles are read for the copy just
        // before.
        source->DestroyNow();
    }
}

// ---- ZStep, DestroyStep

void ZStep::Describe(ClassInfo<ZStep>& c) {
    c.Base<Component>();
    FIELDS(c, xStep, yStep, zStep, onlyZ);
    METHODS(c, Step, ResetPozition, ResetZpozition, ReverseObject, ResetSortLayer);
}

// Leaves out the tool's own object, so that it never moves itself. The list may be empty if that
// object is inactive, hence the check before erase.
std::vector<SceneObject*> ZStep::Steps() const {
    std::vector<SceneObject*> all = ObjectsBelow(*this, false);
    if (!all.empty()) all.erase(all.begin());
    return all;
}

void ZStep::Step() {
    const Vector3 step = onlyZ ? Vector3{0, 0, zStep} : Vector3{xStep, yStep, zStep};
    float k = 0;
    for (SceneObject* object : Steps()) object->SetLocalPosition(object->LocalPosition() + step * k++);
}
void ZStep::ResetPozition() {
    for (SceneObject* object : Steps()) object->SetLocalPosition({});
}
void ZStep::ResetZpozition() {
    for (SceneObject* object : Steps()) object->SetLocalPosition(object->LocalPosition().XY());
}
void ZStep::ReverseObject() {
    const std::vector<SceneObject*> all = Steps();
    if (all.size() < 2) return;
    size_t place = 0;
    // Goes from the last object to the first and counts from 1, so with three objects the last
    // gets 1 and the first gets 3. ChangeSiblingIndex counts from 0.
    for (auto object = all.rbegin(); object != all.rend(); ++object) (*object)->SetSiblingIndex(++place);
}
void ZStep::ResetSortLayer() { ClearOrder(PicturesBelow(*this, false)); }

void DestroyStep::Describe(ClassInfo<DestroyStep>& c) {
    c.Base<Component>();
    METHODS(c, Clean);
}

void DestroyStep::Clean() {
    // Held as Ref and not as plain pointers, because destroying an object also takes those below
    // it, and a Ref can then be asked whether its object is still there.
    std::vector<Ref<SceneObject>> all;
    for (SceneObject* object : ObjectsBelow(*this, false)) all.emplace_back(object);
    // Starts at 1 to spare the tool's own object at 0. With children A, B, C and D, the objects at
    // 1 and 3 go, which are A and C.
    for (size_t i = 1; i < all.size(); i += 2)
        if (all[i]) all[i]->DestroyNow(); // else it went with an object above it
}

// ---- Names

void Renamer::Describe(ClassInfo<Renamer>& c) {
    c.Base<Component>();
    FIELDS(c, objName);
    METHODS(c, Rename, RenameFromSprite, RenameBuildingScenelet);
}

void Renamer::Rename() {
    const std::vector<SceneObject*> all = ObjectsBelow(*this);
    // The tool's own object at 0 keeps its name, so numbering is one behind the index: the first
    // object below gets 0. Numbers run on through all levels, depth first, inactive objects
    // included.
    for (size_t i = 1; i < all.size(); ++i) all[i]->SetName(objName + std::to_string(i - 1));
}

// The opposite of FindSpriteFromAtlas: here the object takes the picture's name. Objects without a
// picture keep theirs.
void Renamer::RenameFromSprite() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this))
        if (renderer->Sprite()) renderer->Object().SetName(renderer->Sprite()->Name());
}

// Copies the object names as they are at this moment, so it has to run after any renaming of the
// buildings.
void Renamer::RenameBuildingScenelet() {
    for (const auto& building : Object().GetAllInChildren<BuildingScenelet>(true))
        building->buildingName = building->Object().Name();
}

void AddBuildingTM::Describe(ClassInfo<AddBuildingTM>& c) {
    c.Base<Component>();
    METHODS(c, BuildingName);
}

// Does the same as Renamer::RenameBuildingScenelet, so a change to how buildings get their names
// belongs in both.
void AddBuildingTM::BuildingName() {
    for (const auto& building : Object().GetAllInChildren<BuildingScenelet>(true))
        building->buildingName = building->Object().Name();
}

// Counts inactive pictures too, and logs the count on each call. It isn't among the described
// methods, so only code can call it.
bool AddBuildingTM::CheckChildrenObj(const SceneObject& object) {
    const size_t count = object.GetAllInChildren<SpriteRenderer>(true).size();
    Log::Info(std::to_string(count));
    return count > 0;
}

void WayPointsName::Describe(ClassInfo<WayPointsName>& c) {
    c.Base<Component>();
    METHODS(c, RemanePoint);
}

void WayPointsName::RemanePoint() {
    for (const auto& point : Object().GetAllInChildren<WaypointNode>(true)) point->nodeName = point->Object().Name();
}

// ---- Pictures

void ChangeSiblingIndex::Describe(ClassInfo<ChangeSiblingIndex>& c) {
    c.Base<Component>();
    METHODS(c, ChangeIndex);
}

void ChangeSiblingIndex::ChangeIndex() {
    const std::vector<Ref<SpriteRenderer>> all = PicturesBelow(*this);
    // One count runs through all pictures, also across different parents. For siblings A, B and C,
    // C goes to 0, B to 1 and A to 2, which leaves C, B, A.
    size_t place = 0;
    for (auto renderer = all.rbegin(); renderer != all.rend(); ++renderer)
        (*renderer)->Object().SetSiblingIndex(place++);
}

void FindSpriteFromAtlas::Describe(ClassInfo<FindSpriteFromAtlas>& c) {
    c.Base<Component>();
    FIELDS(c, sprites);
    METHODS(c, FindSprites);
}

// Looks the picture up by the object's name, so objects must be named after their sprites first.
// Without a match the present picture stays.
void FindSpriteFromAtlas::FindSprites() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this))
        if (const auto sprite = SpriteNamed(sprites, renderer->Object().Name())) renderer->SetSprite(sprite);
}

void AutomaticAssemblyObjects::Describe(ClassInfo<AutomaticAssemblyObjects>& c) {
    c.Base<Component>();
    FIELDS(c, spMapper, swapSprites);
    METHODS(c, GetSourceArray, SetSortingOrder, SwapSprite);
}

// Works like FindSpriteFromAtlas but asks spMapper, which must be set. Only objects that get a
// picture have their sorting order put back to 0.
void AutomaticAssemblyObjects::GetSourceArray() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this))
        if (const auto sprite = spMapper->GetSpriteByName(renderer->Object().Name())) {
            renderer->SetSprite(sprite);
            renderer->SetSortingOrder(0);
            Log::Info(sprite->Name());
        }
}

// Unlike GetSourceArray, this leaves out inactive pictures, and it doesn't matter whether a sprite
// matches.
void AutomaticAssemblyObjects::SetSortingOrder() { ClearOrder(PicturesBelow(*this, false)); }

void AutomaticAssemblyObjects::SwapSprite() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this)) {
        const std::string& object = renderer->Object().Name();
        if (!renderer->Sprite()) {
            Log::Error(object);
        } else if (const auto sprite = SpriteNamed(swapSprites, PictureName(renderer))) {
            renderer->SetSprite(sprite);
            Log::Info("Swap Name Sprite " + object);
        }
    }
}

// ---- Taking away

void RemoveColider::Describe(ClassInfo<RemoveColider>& c) {
    c.Base<Component>();
    FIELDS(c, referenceSprite);
    METHODS(c, RemoveCol);
}

// Pictures match by name, so a different sprite asset of the same name counts as well. The object
// and its picture stay; it only loses the interaction and the box colliders.
void RemoveColider::RemoveCol() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this)) {
        if (PictureName(renderer) != PictureName(referenceSprite)) continue;
        TakeAway<BuildingInteract>(renderer->Object());
        TakeCollider(renderer->Object());
        Log::Info("Name " + renderer->Object().Name());
    }
}

void DestroyObjects::Describe(ClassInfo<DestroyObjects>& c) {
    c.Base<Component>();
    FIELDS(c, sourseSprite);
    METHODS(c, DestroyObject, DestroyComponent, DestroyComponentZStep);
}

void DestroyObjects::DestroyObject() {
    std::vector<Ref<SpriteRenderer>> all = PicturesBelow(*this);
    for (size_t i = 0; i < all.size(); ++i)
        for (const Ref<engine::Sprite>& sprite : sourseSprite) {
            if (i >= all.size()) return; // the last picture is gone
            if (!sprite || PictureName(all[i]) != sprite->Name()) continue;
            all[i]->Object().DestroyNow();
            // The object may have taken other pictures with it, so the old list can't be used
            // further. The new one is shorter, which is why the index is checked again before each
            // use.
            all = PicturesBelow(*this);
            Log::Info(std::to_string(i));
        }
}

void DestroyObjects::DestroyComponent() {
    int count = 0;
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this)) {
        if (PictureName(renderer) != "lowflowers_1") continue;
        TakeAway<BuildingInteract>(renderer->Object());
        TakeCollider(renderer->Object());
        TakeAway<TemplateBuildingAnimation>(renderer->Object());
        // Counts pictures of that name, whether or not they still had any of these components.
        ++count;
    }
    Log::Info(std::to_string(count));
}

void DestroyObjects::DestroyComponentZStep() {
    int count = 0;
    for (const Ref<ZStep>& step : Object().GetAllInChildren<ZStep>(true)) {
        step->Destroy();
        // Logs a running number, so the last line is the total; nothing is logged if there was no
        // ZStep.
        Log::Info(std::to_string(++count));
    }
}

// ---- Checks

void CheckMatchNames::Describe(ClassInfo<CheckMatchNames>& c) {
    c.Base<Component>();
    FIELDS(c, spritesMapper, spriteName);
    METHODS(c, CheckNames, CheckNullSR, FindSprite);
}

// A picture is reported only if none of the mappers knows its name. With no mappers listed, that
// holds for every picture.
void CheckMatchNames::CheckNames() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this)) {
        const std::string name = PictureName(renderer);
        if (std::ranges::none_of(spritesMapper,
                                 [&](const auto& mapper) { return bool(mapper->GetSpriteByName(name)); }))
            Log::Info(" нет на сцене" + name);
    }
}

void CheckMatchNames::CheckNullSR() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this))
        if (!renderer->Sprite()) Log::Info(renderer->Object().Name());
}

void CheckMatchNames::FindSprite() {
    for (const Ref<SpriteRenderer>& renderer : PicturesBelow(*this))
        if (PictureName(renderer) == spriteName) Log::Info(renderer->Object().Name());
}

void ApplyCash::Describe(ClassInfo<ApplyCash>& c) {
    c.Base<Component>();
    METHODS(c, CashApplay);
}

void ApplyCash::CashApplay() {
    // The missing parts are reported before the list is made anew, so the index, counted from 0,
    // tells the place in the list as it stood until now.
    for (const auto& transition : Object().GetAllInChildren<BuildingTemplateTransitionAnimation>(true)) {
        const std::vector<CachedScenelet>& parts = transition->GetCachedScenelets();
        for (size_t i = 0; i < parts.size(); ++i)
            if (!parts[i].scenelet)
                Log::Error(transition->Object().Path() + ": Animation's link is absent! " + std::to_string(i));
        transition->CreateCachedScenelets();
    }
}

// ---- Meshes

void GeneratedMesh::Describe(ClassInfo<GeneratedMesh>& c) {
    c.Base<Component>();
    FIELDS(c, meshFilter, vertices, scaleCoef);
    // The colour is a property and not a field, so setting it goes through SetColor, which also
    // renews the mesh.
    c.Property("color", &GeneratedMesh::GetColor, &GeneratedMesh::SetColor);
    METHODS(c, GenerateMesh);
}

// Builds a fresh mesh from vertices each time and touches no renderer, so callers may change the
// result freely.
GeneratedMesh::Mesh GeneratedMesh::GetMesh() const {
    Mesh mesh;
    // The triangulator sees only x and y, while the corners keep their z. Both lists are filled in
    // the same order, so an index into the outline is also an index into the corners.
    std::vector<Vector2> outline;
    for (const Vector3& vertex : vertices) {
        outline.push_back((vertex * scaleCoef).XY());
        mesh.corners.push_back({vertex * scaleCoef, {}, m_color});
    }
    if (outline.size() < 3) return mesh;
    const std::vector<int> triangles = Triangulator(outline).Triangulate();
    // The indices are narrowed to 16 bits here, so a polygon may have at most 65536 vertices.
    mesh.triangles.assign(triangles.begin(), triangles.end());
    return mesh;
}

void GeneratedMesh::GenerateMesh() { ShowMesh(GetMesh()); }
// Leaves the renderer alone if there is nothing to fill. GenerateMesh doesn't check this itself
// and needs meshFilter.
void GeneratedMesh::OnStarted() {
    if (meshFilter && vertices.size() > 2) GenerateMesh();
}

void GeneratedMesh::ShowMesh(Mesh mesh) const {
    meshFilter->SetMesh(std::move(mesh.corners), std::move(mesh.triangles));
}

void GeneratedMesh::SetColor(engine::Color value) {
    m_color = value;
    // Without a renderer the colour is only kept, and the next GenerateMesh uses it.
    if (meshFilter) GenerateMesh();
}

void VertexColorRandomizer::Describe(ClassInfo<VertexColorRandomizer>& c) {
    c.Base<Component>();
    METHODS(c, Setcolor);
}

static constexpr const char* OnlyToLookAt = "A scene's file has no place for a mesh: this one is only to look at.";

// Colours only the mesh handed to the renderer; the polygon's own colour stays, so its next
// GenerateMesh or SetColor shows one plain colour again. Every polygon below needs its meshFilter.
void VertexColorRandomizer::Setcolor() {
    for (const Ref<GeneratedMesh>& one : Object().GetAllInChildren<GeneratedMesh>(true)) {
        GeneratedMesh::Mesh mesh = one->GetMesh();
        for (engine::MeshRenderer::Corner& corner : mesh.corners) {
            // Either bound may turn out the larger, hence min and max below. Draws of 0.7 and 0.3
            // give 0.8 and 0.55, so green is picked between 0.55 and 0.8.
            const float least = Random::Range(0.f, 1.f) + 0.1f, most = Random::Range(0.f, 1.f) + 0.25f;
            corner.color = {corner.color.r, Random::Range(std::min(least, most), std::max(least, most)), 0, 0};
        }
        one->ShowMesh(std::move(mesh));
    }
    Log::Warning(OnlyToLookAt);
}

void ExampleClass::Describe(ClassInfo<ExampleClass>& c) {
    c.Base<Component>();
    METHODS(c, Combain);
}

// Leaves the joined polygons as they are and puts the whole on this object's renderer, which is
// added if absent.
void ExampleClass::Combain() {
    GeneratedMesh::Mesh all;
    const engine::Matrix home = Object().WorldPlacement().Inverse();
    for (const Ref<GeneratedMesh>& one : Object().GetAllInChildren<GeneratedMesh>()) {
        // Triangles count from the first corner of their own polygon, so they are moved on by the
        // corners already joined. After a polygon of four corners, the next one's triangle 0, 1, 2
        // becomes 4, 5, 6. The sum must fit 16 bits, so all polygons together may have at most
        // 65536 corners.
        const size_t first = all.corners.size();
        const GeneratedMesh::Mesh mesh = one->GetMesh();
        for (engine::MeshRenderer::Corner corner : mesh.corners) {
            // Goes from the polygon's own space to the world and from there into this object's
            // space, so the polygons keep their places although one object now draws them.
            corner.position = home.Point(one->Object().WorldPlacement().Point(corner.position));
            all.corners.push_back(corner);
        }
        for (const uint16_t corner : mesh.triangles) all.triangles.push_back(uint16_t(first + corner));
    }
    Object().GetOrAdd<engine::MeshRenderer>()->SetMesh(std::move(all.corners), std::move(all.triangles));
    Object().SetActive(true);
    Log::Warning(OnlyToLookAt);
}

// A new tool needs its line here besides its Describe. GeneratedMesh is the one class among these
// that isn't a SceneTool.
void AddSceneTools() {
    Classes::Add<Fill>("Fill");
    Classes::Add<RandomAssignSprite>("RandomAssignSprite");
    Classes::Add<ZStep>("ZStep");
    Classes::Add<DestroyStep>("DestroyStep");
    Classes::Add<Renamer>("Renamer");
    Classes::Add<AddBuildingTM>("AddBuildingTM");
    Classes::Add<WayPointsName>("WayPointsName");
    Classes::Add<ChangeSiblingIndex>("ChangeSiblingIndex");
    Classes::Add<FindSpriteFromAtlas>("FindSpriteFromAtlas");
    Classes::Add<AutomaticAssemblyObjects>("AutomaticAssemblyObjects");
    Classes::Add<RemoveColider>("RemoveColider");
    Classes::Add<DestroyObjects>("DestroyObjects");
    Classes::Add<CheckMatchNames>("CheckMatchNames");
    Classes::Add<ApplyCash>("ApplyCash");
    Classes::Add<GeneratedMesh>("GeneratedMesh");
    Classes::Add<VertexColorRandomizer>("VertexColorRandomizer");
    Classes::Add<ExampleClass>("ExampleClass");
}
