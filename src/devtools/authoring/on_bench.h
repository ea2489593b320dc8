#pragma once
#include "devtools/authoring/upload_to_scene.h"
#include "devtools/authoring/xml_text.h"

// What lies on the makers' bench: a room's layout, or a scene of the game. All that is changed there is written into the
// project at once.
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

    // Around each change. `deep`: of what is below it, too.
    virtual void Remember(SceneObject& thing, bool deep) {}
    virtual std::string Write(SceneObject& thing) = 0; // answers what went wrong, or nothing
    virtual bool IsCooked() const = 0;                 // it is seen as it will be only after cooking
};

class RoomOnBench final : public OnBench {
public:
    // Layouts count from 1, and go round.
    RoomOnBench(std::string bundle, int& layout, const Ref<QZ::HOEditor::HOUploadToSceneInEditor>& upload);
    std::vector<Thing> Things() const override;
    Ref<SceneObject> ThingOf(SceneObject& picture) const override;
    std::string Write(SceneObject& thing) override;
    bool IsCooked() const override { return true; }

private:
    std::string WriteThing(QZ::HOEditor::HiddenObjectMBForEditor& thing) const;
    std::string WriteOpenable(QZ::HOEditor::InteractiveObjectMBInEditor& openable) const;
    std::string LayerAt(int order, const std::string& except, const class ThingsList& list) const;
    std::string bundle;
    int layout;
    Ref<QZ::HOEditor::HOUploadToSceneInEditor> upload;
};

// A scene of the running game. Its layout's own elements are the things; of each the bench writes the name, the place,
// whether it is seen, and its picture.
class SceneOnBench final : public OnBench {
public:
    explicit SceneOnBench(std::string layout) : file(std::move(layout) + ".xml") {}
    std::vector<Thing> Things() const override;
    Ref<SceneObject> ThingOf(SceneObject& picture) const override;
    void Remember(SceneObject& thing, bool deep) override;
    std::string Write(SceneObject& thing) override;
    bool IsCooked() const override { return false; }

private:
    using Looks = OrderedMap<std::string, std::string>; // attributes
    static Looks LooksOf(const SceneObject& object);
    struct Known {
        Ref<SceneObject> object;
        std::string path;
        Looks looks;
    };
    std::string file;
    std::vector<Known> before;
};
