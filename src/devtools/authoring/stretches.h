#pragma once
#include "devtools/authoring/spots_list.h"
#include "prelude.h"

#include <optional>

// Where things may be, laid over a room on the bench. A finger draws it: along a shelf, up over the space above one, or
// down from a hook. On the edge of a stretch it moves that one, and a tap takes it away. Places are those of the scene.
class Stretches {
public:
    // `likeThis` is a bar with an "edge".
    Stretches(const std::string& bundle, Ref<SceneObject> root, Ref<SceneObject> likeThis);
    ~Stretches() { Clear(); }
    void Begin(Vector2 place);
    void Drag(Vector2 place);
    bool End(Vector2 place); // false if nothing could be looked for there: a new one is given up then
    void Tap(Vector2 place);

private:
    const SpotsList::Stretch* At(Vector2 place) const; // by its edge
    void Lay(const SpotsList::Stretch& stretch);
    void Show();
    void Clear();
    void Save();

    std::string file;
    SpotsList list;
    std::vector<SpotsList::Stretch> shown;
    Ref<SceneObject> root, likeThis;
    std::optional<SpotsList::Stretch> held; // else a new one is drawn
    Vector2 start;
};
