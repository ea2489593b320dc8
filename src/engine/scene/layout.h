#pragma once
#include "engine/assets/asset.h"
#include "engine/scene/component.h"

// Scenes and windows as XML, one line a widget; docs/layouts.md shows the form.
namespace engine {

// The objects of a layout, below one that stands for the file. Broken XML gives one error line and null; an attribute
// or reference that leads nowhere gives an error line and is passed over.
std::unique_ptr<SceneObject> ReadLayout(std::string_view xml, std::string_view file);

// Makes what the layout of a window left out, but for the fields that it gave as ""; set by the interface.
inline std::function<void(Component& window, std::span<const Field* const> unwanted)> fillWindow;

// A layout that was read once and is copied from then on.
class Layout : public Asset {
public:
    // Null when the XML is broken.
    static std::unique_ptr<Layout> Read(std::string_view xml, std::string_view file);

    // The first element of the file: a window's own object.
    const SceneObject* Template() const { return content->ChildCount() ? &content->Child(0) : nullptr; }
    const SceneObject& Content() const { return *content; }
    // A copy of all of it, for a scene.
    std::unique_ptr<SceneObject> Copy() const { return CopyTemplate(*content); }
    Ref<SceneObject> Make(SceneObject* parent = nullptr) const {
        return Template() ? Clone(*Template(), parent) : Ref<SceneObject>();
    }

private:
    std::unique_ptr<SceneObject> content;
};
extern template const Class& ClassOf<Layout>();

// An operation of some component, named in a layout: "OnClose", "OnSelect(3)", "panel/list.Refresh"; several with ";".
// It is looked for when it is first called: in the owner's own object, then upwards, or in the object that is named.
class Wire {
public:
    Wire() = default;
    explicit Wire(std::string t) : text(std::move(t)) {}
    static void Describe(ClassInfo<Wire>& c);

    bool IsSet() const { return !text.empty(); }
    const std::string& Text() const { return text; }
    // `argument` serves where the layout gives none. An operation that nobody has is an error line.
    void Call(const Component& owner, const Any& argument = {}) const;
    // The operations that nobody has; for checking content.
    std::vector<std::string> Missing(const Component& owner) const;

private:
    struct Target {
        Component* component; // null when nobody has the operation
        std::string_view operation;
        std::optional<std::string> argument;
    };
    static Target TakeTarget(std::string_view& rest, const Component& owner);

    std::string text;
};

} // namespace engine
