/*
 * Shows what is to be found as words, as silhouettes or as one count of debris, and tells a found
 * thing where to fly. Init gives a panel its model, and each UpdateTask then reads the model
 * afresh, makes the current things tappable and refills the slots. A slot remembers the id it was
 * last given, and GetTargetTransform searches by that id. Below the panels stand counters of
 * progress and the cells for things of collections.
 */
#include "hidden_object/classic/hud/task_panel.h"

#include "data/language/language.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/config_loader.h"
#include "hidden_object/classic/hud/labels.h"

void AbstractTaskPanel::Describe(ClassInfo<AbstractTaskPanel>& c) {
    c.Base<Component>();
    FIELDS(c, _modeType);
}

void AbstractTaskPanel::Init(const HiddenObjectCollectorModel& itsModel) {
    Object().SetActive(true);
    // Just the address is kept, and UpdateTask uses it without a test, so Init must come first.
    model = &itsModel;
}

void AbstractTaskPanel::UpdateTask(bool) {
    // Entries may be null, so each is tested.
    for (const Shared<IHiddenObject>& item : model->GetCurrentHiddenObjects())
        if (item) item->AddCollider();
}

// ---- Words

void TaskPanel_WordsMode::Describe(ClassInfo<TaskPanel_WordsMode>& c) {
    c.Base<AbstractTaskPanel>();
    FIELDS(c, _taskItemLabels);
}

void TaskPanel_WordsMode::Init(const HiddenObjectCollectorModel& itsModel, HOModeType mode) {
    AbstractTaskPanel::Init(itsModel);
    if (mode != HOModeType::reverse) return;
    // A negative width mirrors the label about its own pivot and leaves its text as it is.
    for (const auto& label : _taskItemLabels) label->Object().SetLocalScale({-1, 1, 1});
}

void TaskPanel_WordsMode::UpdateTask(bool isInitialized) {
    AbstractTaskPanel::UpdateTask(isInitialized);
    // The names are a copy, while `ids` is bound as a reference. Both are read with one index, so
    // they must match in order, and there must be an id for each name.
    const std::vector<std::string> names = model->GetCurrentItemsNames(), &ids = model->GetCurrentItemsIdArray();
    if (names.size() != _taskItemLabels.size()) Log::Error("NamesArray length not match ItemsArray Length");
    // The first call passes isInitialized as false, which the label gets turned round as its
    // `init`. Spare labels keep what they had.
    for (size_t i = 0; i < std::min(names.size(), _taskItemLabels.size()); ++i)
        _taskItemLabels[i]->UpdateName(names[i], ids[i], !isInitialized);
}

Ref<SceneObject> TaskPanel_WordsMode::GetTargetTransform(const IHiddenObject& item) const {
    const auto label = std::ranges::find(_taskItemLabels, item.ID(), [](const auto& each) { return each->ID(); });
    // Ask before the slot gets its next thing: once the id is replaced, the panel itself is the
    // target.
    return label == _taskItemLabels.end() ? &Object() : &(*label)->Object();
}

// ---- Silhouettes

void TaskItemImage::UpdateItem(const std::string& newId, const Ref<engine::Sprite>& sprite) {
    // The id is stored even if the slot is then hidden, so IsEquals still finds it.
    id = newId;
    if (id == HiddenObjectCollectorModel::None || !sprite)
        Object().SetActive(false);
    else
        Get<engine::Image>()->SetSprite(sprite);
}

void TaskPanel_SilhouetteMode::Describe(ClassInfo<TaskPanel_SilhouetteMode>& c) {
    c.Base<AbstractTaskPanel>();
    FIELDS(c, _taskItemImageArray);
}

void TaskPanel_SilhouetteMode::InitNew(const HiddenObjectCollectorModel& itsModel,
                                       Shared<HOSilhouetteModeHelper> itsHelper) {
    Init(itsModel);
    helper = std::move(itsHelper);
    // Takes off the material set in the scene, so that the sprites are drawn with the default one.
    for (const auto& image : _taskItemImageArray) image->Get<engine::Image>()->SetMaterial({});
}

void TaskPanel_SilhouetteMode::UpdateTask(bool isInitialized) {
    AbstractTaskPanel::UpdateTask(isInitialized);
    const std::vector<std::string>& ids = model->GetCurrentItemsIdArray();
    for (size_t i = 0; i < std::min(ids.size(), _taskItemImageArray.size()); ++i) {
        // May be null, for there need not be a thing behind each id.
        const Shared<IHiddenObject> item = model->GetHiddenObject(ids[i]);
        Ref<engine::Sprite> sprite = helper ? helper->GetSprite(ids[i]) : nullptr;
        // The helper's silhouette goes first; the thing's own picture stands in where there is
        // none.
        if (!sprite && item) sprite = item->GetItemSprite();
        _taskItemImageArray[i]->UpdateItem(ids[i], sprite);
    }
}

Ref<SceneObject> TaskPanel_SilhouetteMode::GetTargetTransform(const IHiddenObject& item) const {
    for (const auto& image : _taskItemImageArray)
        if (image->IsEquals(item.GetData().id)) return &image->Object();
    return &Object();
}

// ---- Debris

void TaskPanel_GarbageMode::Describe(ClassInfo<TaskPanel_GarbageMode>& c) {
    c.Base<AbstractTaskPanel>();
    FIELDS(c, _label);
}

void TaskPanel_GarbageMode::UpdateTask(bool isInitialized) {
    AbstractTaskPanel::UpdateTask(isInitialized);
    // A group without a translation falls back to the general word for debris.
    const std::string group = Language::Has(groupName, "Common") ? groupName : "HO.GarbageDefault";
    _label->SetText(engine::Format("{0}: {1}", Language::Get(group, "Common"), model->GetRemainItemsCount()));
}

Ref<SceneObject> TaskPanel_GarbageMode::GetTargetTransform(const IHiddenObject&) const { return &_label->Object(); }

// ---- How far it is

void ItemsCounterPanel::Describe(ClassInfo<ItemsCounterPanel>& c) {
    c.Base<Component>();
    FIELDS(c, _remainItemsCounterLabel, _remainItemsCountBar);
}
void ItemsCounterPanel::UpdateRemainItemsLabel() {
    const int all = model->AllItemsCount();
    // The bar grows with what is collected: 3 of 12 fill a quarter. A task with no things counts
    // as done, which also avoids dividing by zero.
    _remainItemsCountBar->SetFillAmount(all ? float(model->CollectedItemsCount()) / float(all) : 1);
}
std::string ItemsCounterPanel::GetRemainItemsText() const {
    return _remainItemsCounterLabel ? _remainItemsCounterLabel->GetText() : "";
}

void ItemsCounterSpeedEvent::Describe(ClassInfo<ItemsCounterSpeedEvent>& c) {
    c.Base<Component>();
    FIELDS(c, _itemsCountLabel);
}
void ItemsCounterSpeedEvent::UpdateView() {
    // The count is shared and static, and this label does not follow it by itself, so call this
    // after a change.
    _itemsCountLabel->SetText(std::to_string(HiddenObjectCounter::DestroyedHOCount));
}
std::string ItemsCounterSpeedEvent::GetRemainItemsText() const { return _itemsCountLabel->GetText(); }

// ---- Things of collections

void CollectionItemsPanel::Describe(ClassInfo<CollectionItemsPanel>& c) {
    c.Base<Component>();
    FIELDS(c, _collectionImagesArray);
}
void CollectionItemsPanel::Init() {
    // Pictures and `taken` are cleared together, so both ways of finding a cell start from the
    // first one.
    for (const auto& image : _collectionImagesArray) image->SetSprite({});
    taken = 0;
}
Ref<engine::Image> CollectionItemsPanel::GetFreeImage() {
    // Handing out a cell reserves it, even while it still shows nothing. When all are gone the
    // result is null.
    return taken < _collectionImagesArray.size() ? _collectionImagesArray[taken++] : nullptr;
}
Ref<engine::Image> CollectionItemsPanel::GetEmptyCell() const {
    // Looks at the pictures and reserves nothing. With two cells handed out but the first still
    // blank, this returns the first, while GetFreeImage would give the third.
    const auto empty =
        std::ranges::find_if(_collectionImagesArray, [](const auto& image) { return !image->GetSprite(); });
    return empty == _collectionImagesArray.end() ? nullptr : *empty;
}
