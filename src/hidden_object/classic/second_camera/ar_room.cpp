/*
 * Chooses the things of a room, makes their scene objects and finds out which one a tap meets. The
 * creator picks configurations and has the factory clone a prefab for each; the raycaster later
 * turns a point on the screen into the id of such a thing. That id ties the parts together: it
 * names the scene object, is the key of the task and comes back with a click.
 */
#include "hidden_object/classic/second_camera/ar_room.h"

#include "core/logs/color_debug.h"

// ---- Making things

Ref<HiddenObjectMBAR> HiddenObjectFactoryAR::CreateObject(const HOItemConfigNoSprite& config, SceneObject& container) {
    const Ref<SceneObject> object = Clone(itemPrefab, &container);
    object->SetName(config.hoObjectId);
    const Ref<HiddenObjectMBAR> item = object->Get<HiddenObjectMBAR>();
    item->Init<HiddenObjectAR>(config.hoName, config.localizeName);
    previewPosition.emplace_back(item, PositionConfigNoSprite());
    return item;
}

void HiddenObjectFactoryAR::ApplyPosition(HiddenObjectMBAR& item, const PositionConfigNoSprite& position) {
    item.Object().SetLocalPosition(position.itemImage.position);
}

// Finds a thing's configuration by the name of its scene object, which CreateObject set to
// hoObjectId; a renamed object would no longer be matched. One without a configuration or a place
// is logged and left where it is.
void HiddenObjectFactoryAR::CorrectPositions(const std::vector<HOItemConfigNoSprite>& allItems, bool save) {
    ColorDebug::Red("CORRECT");
    for (const Ref<HiddenObjectMBAR>& item : std::exchange(collisionObjects, {})) {
        const auto config = std::ranges::find(allItems, item->Object().Name(), &HOItemConfigNoSprite::hoObjectId);
        if (config == allItems.end() || config->positionConfig.empty()) {
            ColorDebug::Red("EXCEPTION " + item->Object().Name());
            continue;
        }
        const PositionConfigNoSprite& first = config->positionConfig.front();
        ApplyPosition(*item, first);
        // The place is recorded as well, or the pass over previewPosition below would put the
        // thing back to its default place.
        for (auto& [of, position] : previewPosition)
            if (of == item) position = first;
    }
    if (save || collisionObjects.empty())
        for (const auto& [item, position] : previewPosition)
            if (item) ApplyPosition(*item, position);
}

// The list must not be empty; the loops that call this check it. What is drawn leaves the list, so
// it can't be drawn twice.
HOItemConfigNoSprite HiddenObjectCreatorAR::Draw(std::vector<HOItemConfigNoSprite>& from) {
    const auto drawn = from.begin() + Random::Range(0, int(from.size()));
    HOItemConfigNoSprite item = std::move(*drawn);
    from.erase(drawn);
    return item;
}

// With taskCount 3, sceneItemsCount 5 and two start items that are found, one thing is drawn to
// complete the task and two more to fill the room. Start items beyond taskCount are kept and all
// belong to the task. An unknown name is logged, and a draw can take its place. The list is a
// copy, so the caller's own stays whole.
void HiddenObjectCreatorAR::CreateHiddenObjects(std::vector<HOItemConfigNoSprite> availableItems,
                                                SceneObject& container, const SceneObject& itemPrefab,
                                                const std::vector<std::string>& startItems) {
    std::vector<HOItemConfigNoSprite> chosen;
    for (const std::string& name : startItems) {
        const auto found = std::ranges::find(availableItems, name, &HOItemConfigNoSprite::hoName);
        if (found == availableItems.end()) {
            ColorDebug::Orange(name);
            continue;
        }
        chosen.push_back(*found);
        availableItems.erase(found);
    }
    while (int(chosen.size()) < taskCount && !availableItems.empty()) chosen.push_back(Draw(availableItems));
    const size_t wanted = chosen.size();
    while (int(chosen.size()) < sceneItemsCount && !availableItems.empty()) chosen.push_back(Draw(availableItems));

    HiddenObjectFactoryAR factory(itemPrefab);
    for (const HOItemConfigNoSprite& config : chosen) {
        const Ref<HiddenObjectMBAR> item = TotalItems.emplace_back(factory.CreateObject(config, container));
        // The size serves as a running number: with `wanted` at 3, the first three things enter
        // the task and the rest just lie there. This holds if TotalItems was empty before the
        // call.
        if (TotalItems.size() > wanted) continue;
        task[config.hoObjectId] = item->GetHiddenObject();
        lastItems.push_back(config.hoName);
    }
}

// ---- Taps

void HiddenObjectRaycasterAR::OnClick(Vector2 screen) {
    // A tap that meets no thing is reported too, with the id Nothing, so listeners must expect an
    // id that belongs to no thing.
    if (const std::string id = Raycast(screen); id != Ignored) OnSceneClickEvent.Raise(screen, id);
}

// Passes over hits that belong to no thing, so other colliders in the way don't swallow a tap. The
// collider may sit on a child, hence the search among the parents.
std::string HiddenObjectRaycasterAR::Raycast(Vector2 screen) const {
    const engine::Ray ray = arCamera->ScreenRay(screen);
    for (const engine::RayHit& hit : engine::Physics::RayAll(ray.origin, ray.direction))
        if (const auto item = hit.collider->GetInParents<HiddenObjectMBAR>()) return item->Id();
    return Nothing;
}

bool RaycastUtils::IsRaycast(const engine::Ray& ray, const Fits& fits) {
    const engine::RayHit hit = engine::Physics::Ray(ray.origin, ray.direction);
    return hit && fits(hit);
}
void RaycastUtils::Raycast(const engine::Ray& ray, const Fits& visit) { IsRaycast(ray, visit); }
void RaycastUtils::RaycastAll(const engine::Ray& ray, const Fits& visit) {
    for (const engine::RayHit& hit : engine::Physics::RayAll(ray.origin, ray.direction)) visit(hit);
}
// Zero can also be a real point; IsRaycast with the same arguments tells the two cases apart.
Vector3 RaycastUtils::RaycastPoint(const engine::Ray& ray, const Fits& fits) {
    const engine::RayHit hit = engine::Physics::Ray(ray.origin, ray.direction);
    return hit && fits(hit) ? hit.point : Vector3();
}
