#pragma once
#include "engine/ui/rect_transform.h"

namespace engine {

// For a component that moves its object: the screen was turned, and the object stands where that leaves it.
struct IHearsTurns {
    virtual ~IHearsTurns() = default;
    virtual void OnTurned() = 0;
};

// What is different about an element while the screen is higher than wide. Any of its attributes may stand there:
//     <Image name="star" at="0,218" size="236" Upright.at="0,420" Upright.size="380"/>
// A device that is turned turns them, too. Where code sets the same itself, it wins. What was never active hears of
// nothing, so what is seen only upright has a clear colour else.
class Upright : public Component {
public:
    static void Describe(ClassInfo<Upright>& c);
    static bool IsScreenUpright();
    static size_t MostInLine(const SceneObject& row);
    // The font size whose capitals are 1.5 mm high on a phone, as it is told for this object; 0 on other screens.
    static float SmallestPrint(const SceneObject& object);

    // For a canvas, or what covers its parent as a window does: such a screen is measured in larger units. So many
    // across and so many upwards always fit; a longer one has more of them upwards.
    Vector2 design;
    // For a row or column: it grows or shrinks to this width, but at most to its `scale`.
    float widest = 0;
    // For those, too: so many in a line, and the others in further ones beside it; 0 = all in one.
    int most = 0;
    OrderedMap<std::string, std::string> attributes; // as they were written

    void OnCreated() override;
    void OnEnabled() override { Fit(); }
    void OnDestroyed() override;

private:
    friend void StartInterface(World&);
    static void FitAll();
    void Fit();
    void FitRow();
    void Change();
    void Remember(std::string_view name);
    void Remember(Component& component, const Field& field, void* part);

    // What it was before, in the order in which that changed.
    struct Past {
        Ref<Component> component;
        const Field* field;
        void* part;
        std::unique_ptr<Value> value;
    };
    std::vector<Past> before;
    Vector3 scaleBefore, anglesBefore;
    float largest = 1;
    bool activeBefore = true, changed = false;
};

} // namespace engine
