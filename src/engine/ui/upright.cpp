/*
 * Changes an element while the screen is higher than wide, and puts it back afterwards. Fit
 * compares `changed` with the screen; if they differ, Change either saves the old values and sets
 * the attributes, or restores what was saved. While changed, Fit also scales a row to its width or
 * an element to its design, each time it runs. FitAll does this for the registered components,
 * hidden or not.
 */
#include "engine/ui/upright.h"

#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/scene/set_attribute.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"

namespace engine {

// Hidden ones too: some are hidden only because the screen is upright.
static std::vector<Upright*>& All() {
    static std::vector<Upright*> all;
    return all;
}

void Upright::Describe(ClassInfo<Upright>& c) {
    c.Base<Component>();
    FIELDS(c, design, widest, most, attributes);
}

bool Upright::IsScreenUpright() { return Screen::Width() < Screen::Height(); }

size_t Upright::MostInLine(const SceneObject& row) {
    const Ref<Upright> upright = row.Get<Upright>();
    return upright && upright->changed && upright->most > 0 ? size_t(upright->most) : size_t(INT_MAX);
}

float Upright::SmallestPrint(const SceneObject& object) {
    const Canvas* canvas = IsScreenUpright() ? Canvas::RootOf(object) : nullptr;
    if (!canvas) return 0;
    const float width = float(Screen::Width()), height = float(Screen::Height());
    // The tighter side counts. On 1080 by 2400 the ratios are 1.5 and 1.875, so 24 becomes 36
    // pixels; a canvas 1600 units high makes that 36 * 1600 / 2400 = 24 units.
    float size = 24 * std::min(width / 720, height / 1280) * canvas->Transform().Height() / height;
    // Only scales that stand in the layout: others change while a window opens, and its letters mustn't.
    for (const SceneObject* o = &object; o != &canvas->Object(); o = o->Parent()) {
        // Dividing makes up for the scale: under a scale of 0.5, a size of 24 has to be told as
        // 48.
        const Ref<Upright> upright = o->Get<Upright>();
        if (upright && upright->design.x > 0)
            size /= o->LocalScale().x;
        else if (upright && upright->attributes.contains("scale"))
            size /= std::abs(upright->largest);
    }
    return size;
}

void Upright::OnCreated() {
    All().push_back(this);
    Fit();
}

void Upright::OnDestroyed() { std::erase(All(), this); }

void Upright::FitAll() {
    // What is shown again may bring new ones.
    for (size_t i = 0; i < All().size(); ++i) {
        // Indexed and copied out, as a component created during Fit is pushed onto the list and
        // may move its storage.
        Upright* const one = All()[i];
        const bool was = one->changed;
        one->Fit();
        if (one->changed == was) continue;
        if (const Ref<IHearsTurns> mover = one->Get<IHearsTurns>()) mover->OnTurned();
    }
}

void Upright::Fit() {
    if (changed != IsScreenUpright()) Change();
    // Change stands before this test, so that a hidden element can be shown by its own "active"
    // attribute.
    if (!changed || !IsActive()) return;
    if (widest > 0) FitRow();
    RectTransform* rect = RectTransform::Of(&Object());
    const RectTransform* around = RectTransform::Of(Object().Parent());
    if (design.x <= 0 || !rect || !around) return;
    const Vector2 size = around->Size() * (rect->AnchorMax() - rect->AnchorMin());
    // In a stretched rectangle of 1080 by 2400, a design of 720 by 1280 gives min(1.5, 1.875) =
    // 1.5. The size becomes 720 by 1600, a delta of -360 and -800, and scaled it fills the parent
    // again. The lower limit keeps the division below from zero.
    const float scale = std::max(std::min(size.x / design.x, size.y / design.y), 0.01f);
    if (Object().LocalScale().x != scale) Object().SetLocalScale({scale, scale, 1});
    if (const Vector2 delta = size / scale - size; rect->SizeDelta() != delta) rect->SetSizeDelta(delta);
}

void Upright::FitRow() {
    const Ref<LayoutGroup> row = Get<LayoutGroup>();
    const float width = row ? row->PreferredSize(0).x : 0;
    if (width <= 0) return;
    // With widest = 600, a row of 800 is scaled to 0.75; one of 300 would get 2, but stops at
    // `largest`.
    const float scale = std::min(widest / width, largest);
    if (Object().LocalScale().x != scale) Object().SetLocalScale({scale, scale, 1});
}

void Upright::Change() {
    changed = !changed;
    SceneObject& object = Object();
    if (const Ref<LayoutGroup> row = Get<LayoutGroup>()) row->SetDirty();
    // A canvas over the whole screen has a design itself.
    const Ref<Canvas> canvas = design.x > 0 && !RectTransform::Of(object.Parent()) ? Get<Canvas>() : Ref<Canvas>();
    if (canvas) {
        // The two designs change places, so the same step undoes itself at the next turn.
        const Vector2 other = canvas->Design();
        canvas->SetDesign(design);
        design = other;
    }
    if (changed) {
        scaleBefore = object.LocalScale();
        anglesBefore = object.LocalAngles();
        activeBefore = object.IsActiveSelf();
        // Fit will overwrite the rectangle's size, so it is saved even if no attribute names it.
        if (design.x > 0 && !canvas) Remember("at");
        // All are saved before the first is set, as setting one may change a field that another
        // saves.
        for (const auto& [name, value] : attributes) Remember(name);
        for (const auto& [name, value] : attributes)
            if (!value.empty() && !SetAttribute(object, name, value))
                Log::Error(LogName() + ": nothing here has a field " + name);
        largest = object.LocalScale().x;
        return;
    }
    if (attributes.contains("scale") || (design.x > 0 && !canvas) || widest > 0) object.SetLocalScale(scaleBefore);
    if (attributes.contains("angle")) object.SetLocalAngles(anglesBefore);
    for (const Past& past : before) {
        if (!past.component) continue;
        FieldValue now(*past.field, past.part);
        past.field->type->copy(now.Data(), past.value->Data());
        now.Store();
    }
    before.clear();
    // Last, so that an object shown again already has its old values.
    if (attributes.contains("active")) object.SetActive(activeBefore);
}

void Upright::Remember(std::string_view name) {
    for (Component* c : Object().Components()) {
        // The start of the complete object, as the base pointer may point into its middle.
        void* whole = dynamic_cast<void*>(c);
        const Class::Found found = c == this ? Class::Found() : c->GetClass().FindField(whole, name);
        if (!found) continue;
        const auto isSaved = [&](const Past& past) { return past.component == c; };
        if (c != Object().Placer())
            Remember(*c, *found.field, found.part);
        else if (std::ranges::none_of(before, isSaved)) // one attribute changes several fields of a rectangle
            c->GetClass().ForEachField(whole, [&](const Field& field, void* part) { Remember(*c, field, part); });
        return;
    }
}

void Upright::Remember(Component& component, const Field& field, void* part) {
    // The value is a copy, but `part` still points into the component, so Change must skip it once
    // the component is gone.
    auto value = std::make_unique<Value>(*field.type);
    field.type->copy(value->Data(), FieldValue(field, part).Data());
    before.push_back({&component, &field, part, std::move(value)});
}

} // namespace engine
