#pragma once
#include "devtools/authoring/upload_to_scene.h"
#include "devtools/authoring/xml_text.h"

// What lies on the makers' bench: a room's layout, or a scene of the game. All that is changed there is written into
// the project at once.
class OnBench {
public:
    virtual ~OnBench() = default;
    // With the name under which the bench's list has it.
    struct Thing {
        std::string name;
        Ref<SceneObject> object;
    };
    virtual std::vector<Thing> Things() const = 0;
    // The thing that a picture belongs to, or none.
    virtual Ref<SceneObject> ThingOf(SceneObject& picture) const = 0;

    // Around each change. A finger moves one thing, while time goes on; all else is `deep`, may change any, and is done
    // at once.
    virtual void Remember(SceneObject& thing, bool deep) = 0;
    virtual std::string Write(SceneObject& thing) = 0; // answers what can't be written, or nothing
    virtual bool IsCooked() const = 0;                 // it is seen as it will be only after cooking
};

class RoomOnBench final : public OnBench {
public:
    // Layouts count from 1, and go round.
    RoomOnBench(std::string bundle, int& layout, const Ref<QZ::HOEditor::HOUploadToSceneInEditor>& upload);
    std::vector<Thing> Things() const override;
    Ref<SceneObject> ThingOf(SceneObject& picture) const override;
    void Remember(SceneObject&, bool deep) override { isDragged = !deep; }
    std::string Write(SceneObject& thing) override;
    bool IsCooked() const override { return true; }

private:
    std::string Write(const std::string& file, const std::string& old, const std::string& text) const;
    std::string WriteThing(QZ::HOEditor::HiddenObjectMBForEditor& thing) const;
    std::string WriteOpenable(QZ::HOEditor::InteractiveObjectMBInEditor& openable) const;
    std::string LayerAt(int order, const std::string& except, const class ThingsList& list) const;
    std::string bundle;
    int layout;
    bool isDragged = false;
    Ref<QZ::HOEditor::HOUploadToSceneInEditor> upload;
};

// A scene of the running game. Its layout's own elements are the things. What a change does to any of them is in the
// file afterwards: fields, components, order, what is new and what has gone.
class SceneOnBench final : public OnBench {
public:
    explicit SceneOnBench(std::string layout) : file(std::move(layout) + ".xml") {}
    std::vector<Thing> Things() const override;
    Ref<SceneObject> ThingOf(SceneObject& picture) const override;
    void Remember(SceneObject& thing, bool deep) override;
    std::string Write(SceneObject& thing) override;
    bool IsCooked() const override { return false; }

private:
    using Looks = OrderedMap<std::string, std::string>; // "position", "BoxCollider2D.size"
    struct Known {
        Ref<SceneObject> object;
        std::string path, name;
        bool isWritten; // by an element of its own
        Looks looks;
        std::vector<std::string> parts;
        std::vector<const SceneObject*> children;
    };
    static Looks LooksOf(const SceneObject& object);
    static std::vector<std::string> PartsOf(const SceneObject& object); // its components but for tools
    static Looks LooksOfNew(const std::vector<std::string>& parts);
    static std::string ElementOf(const SceneObject& object, const std::string& indent = "");
    void Remember(const SceneObject& object, const XmlText& layout, const SceneObject& thing);
    static void WriteParts(XmlText& layout, Known& known, const std::vector<std::string>& parts);
    static std::string WriteChanges(XmlText& layout, Known& known);
    std::string Check(const XmlText& layout) const; // what the file would say otherwise
    std::string file;
    std::vector<Known> before;
};
