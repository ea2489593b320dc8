#pragma once
#include "engine/draw/sprite.h"
#include "hidden_object/data/scene_config.h"

class InteractiveObjectMB;

// A room's layout as objects of a scene, which can be moved and written back. Without the project's files nothing has a
// picture, and nothing is written.
namespace QZ::HOEditor {

class HOUploadToSceneInEditor : public Component {
public:
    static void Describe(ClassInfo<HOUploadToSceneInEditor>& c);
    Ref<HOSceneConfigNoSprite> sceneConfig;
    int positionIndex = 0; // of the layout

    void LoadHOToSceneEditor();
    void LoadHOGarbageToSceneEditor(); // and the debris
    void Clear();
    void CreateInteractiveObject(const InteractiveObjectConfigNoSprite& config, int indexInArray);
    const Ref<SceneObject>& Items() const { return itemsRoot; }
    const Ref<SceneObject>& Openables() const { return interactiveRoot; }

private:
    void CreateItemObject(const HOItemConfigNoSprite& item, const Ref<engine::Atlas>& atlas);
    Ref<SceneObject> bgRoot, itemsRoot, interactiveRoot;
    Ref<SceneObject> itemPrefab; // has an "ItemIcon"
};

// On each thing.
class HiddenObjectMBForEditor : public Component {
public:
    static void Describe(ClassInfo<HiddenObjectMBForEditor>& c);
    void SetData(int scene, int level, std::string itemId, int layout, std::string name);
    // Into the configuration, where it had its place; its scale and all that covers it stay.
    void SavePositionAndOrderToConfig();
    PositionConfigNoSprite Place() const; // as the configuration has it

    int sceneId = 0, levelId = 0, positionIndex = 0;
    std::string id, objectName;
};

// On what can be opened.
class InteractiveObjectMBInEditor : public Component {
public:
    static void Describe(ClassInfo<InteractiveObjectMBInEditor>& c);
    void SetData(int scene, int level, int indexInIteractiveArray);
    void Click();
    void Save();
    InteractiveObjectConfigNoSprite Config() const;

private:
    Ref<InteractiveObjectMB> target;
    int sceneId = 0, levelId = 0, indexInSceneConfig = 0;
};

} // namespace QZ::HOEditor
