#pragma once
#include "engine/ui/scroll_rect.h"
#include "ui/lists/container.h"

// What all long lists share: where their rows lie, and which of them are in sight.
class RowsInSight : public Component {
public:
    static void Describe(ClassInfo<RowsInSight>& c);
    void ScrollTo(int index); // so that this row is the first, as far as the list goes
    void OnCreated() override;
    void OnLateFrame() override { Update(); }

protected:
    virtual int Count() const = 0;
    virtual float HeightAt(int index) const = 0;
    virtual engine::RectTransform& FillRow(int index) = 0;
    virtual void FreeRows(int first, int end) = 0; // all but these
    virtual void HideFreeRows() = 0;

    void Arrange(); // all anew
    float Width() const { return engine::RectTransform::Of(elementsRoot.Get())->Width(); }

    Ref<SceneObject> elementsRoot; // what scrolls; the list's own object if the layout names none
    float space = 8;               // between rows, above the first and below the last

private:
    void Update();
    std::vector<float> tops{0}; // of each row, from the top; then the end
    int first = 0, end = 0;     // in sight
    float width = 0;
};

// A list that has rows only for what is in sight, for anything that may be hundreds long. Rows are UIObjects, as in
// container.h; one with a `Number` is told its place, from 1. In a layout it is what scrolls:
//     <ScrollRect><TeamList name="teams" anchor="top" wide="0" elementTemplate="row"><UITeamItem name="row" .../>
template <class T, class TOrigin> class LongList : public RowsInSight {
public:
    static void Describe(ClassInfo<LongList>& c) {
        c.template Base<RowsInSight>();
        FIELDS(c, elementTemplate);
    }

    // All anew; the list stays where it was scrolled to.
    void Show(std::vector<TOrigin> all) {
        origins = std::move(all);
        Arrange();
    }
    const std::vector<TOrigin>& Origins() const { return origins; }
    // None while it is out of sight.
    Ref<T> RowOf(int index) const {
        for (const Row& row : rows)
            if (row.index == index && !row.isFree) return row.element;
        return {};
    }
    template <class F> void Foreach(F&& action) const { // over the rows in sight
        for (const Row& row : rows)
            if (!row.isFree) action(row.element);
    }
    void OnCreated() override {
        RowsInSight::OnCreated();
        if (elementTemplate) elementTemplate->Object().SetActive(false);
    }

protected:
    virtual float HeightOf(const TOrigin& origin) const {
        return engine::RectTransform::Of(&TemplateFor(origin)->Object())->Height();
    }
    virtual const Ref<T>& TemplateFor(const TOrigin&) const { return elementTemplate; }

    Ref<T> elementTemplate;

private:
    struct Row {
        Ref<T> element, mould;
        int index;
        bool isFree;
    };
    int Count() const override { return int(origins.size()); }
    float HeightAt(int index) const override { return HeightOf(origins[size_t(index)]); }

    engine::RectTransform& FillRow(int index) override {
        const TOrigin& origin = origins[size_t(index)];
        const Ref<T>& mould = TemplateFor(origin);
        Row* found = nullptr; // best the one that stood there before
        for (Row& row : rows)
            if (row.isFree && row.mould == mould && (!found || row.index == index)) found = &row;
        if (!found) found = &rows.emplace_back(Row{Clone(*mould, elementsRoot.Get()), mould, index, true});
        found->index = index;
        found->isFree = false;
        const Ref<T> element = found->element;
        if (!element->Object().IsActiveSelf()) element->Object().SetActive(true);
        if constexpr (requires { element->Number = 1; }) element->Number = index + 1;
        element->SetOrigin(origin);
        return *engine::RectTransform::Of(&element->Object());
    }
    void FreeRows(int first, int end) override {
        for (Row& row : rows) row.isFree |= row.index < first || row.index >= end;
    }
    void HideFreeRows() override {
        for (const Row& row : rows)
            if (row.isFree && row.element->Object().IsActiveSelf()) row.element->Object().SetActive(false);
    }

    std::vector<TOrigin> origins;
    std::vector<Row> rows;
};
