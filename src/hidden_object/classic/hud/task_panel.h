#pragma once
#include "hidden_object/classic/collector_model.h"
#include "hidden_object/classic/drops/ho_collection_item.h"

namespace engine {
class Image;
class Text;
} // namespace engine
class HOSilhouetteModeHelper;
class TaskItemLabel;

// What is to be found, a slot for each thing that is shown. The model outlives it.
class AbstractTaskPanel : public Component {
public:
    static void Describe(ClassInfo<AbstractTaskPanel>& c);
    HOModeType Type() const { return _modeType; }
    void Init(const HiddenObjectCollectorModel& model);
    void Hide() { Object().SetActive(false); }
    // After Init, and then whenever something has landed. What is shown can be tapped.
    virtual void UpdateTask(bool isInitialized);
    virtual Ref<SceneObject> GetTargetTransform(const IHiddenObject& item) const = 0; // where it flies
    Vector3 GetItemPosition(const IHiddenObject& item) const {
        return GetTargetTransform(item)->Position() - Vector3{0, 0, 1};
    }

protected:
    const HiddenObjectCollectorModel* model = nullptr;

private:
    HOModeType _modeType = HOModeType::words;
};

class TaskPanel_WordsMode : public AbstractTaskPanel {
public:
    static void Describe(ClassInfo<TaskPanel_WordsMode>& c);
    void Init(const HiddenObjectCollectorModel& model, HOModeType mode); // in reverse mode they are mirrored
    void UpdateTask(bool isInitialized) override;
    Ref<SceneObject> GetTargetTransform(const IHiddenObject& item) const override;
    const std::vector<Ref<TaskItemLabel>>& Labels() const { return _taskItemLabels; }

private:
    std::vector<Ref<TaskItemLabel>> _taskItemLabels;
};

// One slot of silhouettes. Empty once, it stays hidden.
class TaskItemImage : public Component {
public:
    void UpdateItem(const std::string& newId, const Ref<engine::Sprite>& sprite);
    bool IsEquals(const std::string& itsId) const { return id == itsId; }

private:
    std::string id;
};

class TaskPanel_SilhouetteMode : public AbstractTaskPanel {
public:
    static void Describe(ClassInfo<TaskPanel_SilhouetteMode>& c);
    // Without the silhouettes it shows the things themselves.
    void InitNew(const HiddenObjectCollectorModel& model, Shared<HOSilhouetteModeHelper> helper);
    bool UseHelper() const { return bool(helper); }
    void UpdateTask(bool isInitialized) override;
    Ref<SceneObject> GetTargetTransform(const IHiddenObject& item) const override;

private:
    std::vector<Ref<TaskItemImage>> _taskItemImageArray;
    Shared<HOSilhouetteModeHelper> helper;
};

// One label for all of the debris.
class TaskPanel_GarbageMode : public AbstractTaskPanel {
public:
    static void Describe(ClassInfo<TaskPanel_GarbageMode>& c);
    void SetGroupName(std::string name) { groupName = std::move(name); }
    void UpdateTask(bool isInitialized) override;
    Ref<SceneObject> GetTargetTransform(const IHiddenObject& item) const override;

private:
    Ref<engine::Text> _label;
    std::string groupName;
};

// How much of the task is done.
class ItemsCounterPanel : public Component {
public:
    static void Describe(ClassInfo<ItemsCounterPanel>& c);
    void Init(const HiddenObjectCollectorModel& itsModel) { model = &itsModel; }
    void UpdateRemainItemsLabel();
    std::string GetRemainItemsText() const;

private:
    Ref<engine::Text> _remainItemsCounterLabel;
    Ref<engine::Image> _remainItemsCountBar;
    const HiddenObjectCollectorModel* model = nullptr;
};

// How many were found, where there is no end to them.
class ItemsCounterSpeedEvent : public Component {
public:
    static void Describe(ClassInfo<ItemsCounterSpeedEvent>& c);
    void UpdateView();
    std::string GetRemainItemsText() const;

private:
    Ref<engine::Text> _itemsCountLabel;
};

// Where things of collections come to lie.
class CollectionItemsPanel : public Component, public ICollectionItemsPanel {
public:
    static void Describe(ClassInfo<CollectionItemsPanel>& c);
    void Init();
    Ref<engine::Image> GetFreeImage() override; // each once a level
    Ref<engine::Image> GetEmptyCell() const;    // the first that shows nothing

private:
    std::vector<Ref<engine::Image>> _collectionImagesArray;
    size_t taken = 0;
};
