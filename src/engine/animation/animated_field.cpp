/*
 * Binds a textual name to something that can be animated, and reads or writes it as up to four
 * floats. The constructor resolves the name once, to a property of the object itself or to a field
 * of one of its components. Get and Set then go through GetAll and SetAll, which handle the whole
 * value, while first and count pick the numbers meant. Values that aren't made of numbers can be
 * changed only through SetText. ParseNumbers turns text into the floats that Set takes.
 */
#include "engine/animation/animated_field.h"

#include "engine/assets/asset.h"

namespace engine {
namespace {

// How many floats a value of this type is; 0 if it isn't made of them, -1 if it is another single number.
int FloatsIn(const Type& type) {
    if (type.kind == Kind::Float) return 1;
    // Relies on the order of Kind: what comes before Text is a single number, and an enum is
    // treated as one too.
    if (type.kind < Kind::Text || type.kind == Kind::Enum) return -1;
    for (const Type* known : {&TypeOf<Vector2>(), &TypeOf<Vector3>(), &TypeOf<Color>(), &TypeOf<Rect>()})
        if (&type == known || type.id == known->id) return int(type.size / sizeof(float));
    return 0;
}

} // namespace

AnimatedField::AnimatedField(SceneObject& object, std::string_view name) {
    // "position.y": a letter after the last dot is one of the numbers.
    if (const size_t size = name.size(); size > 2 && name[size - 2] == '.') {
        // The place of the letter is the index: "position.y" gives first 1, "color.a" gives first
        // 3. The suffix is then cut off, and the rest is looked up as a name.
        static constexpr std::string_view letters[] = {"xyzw", "rgba"};
        for (std::string_view some : letters)
            if (const size_t at = some.find(name.back()); at != std::string_view::npos) {
                first = int(at);
                count = 1;
                name.remove_suffix(2);
                break;
            }
    }
    if (name == "position")
        own = Position;
    else if (name == "angles" || name == "angle")
        own = Angles;
    else if (name == "scale")
        own = Scale;
    else if (name == "active")
        own = Active;
    if (own) {
        owner = &object;
        // A lone angle is the turn about z, the third of the three numbers.
        if (name == "angle") {
            first = 2;
            count = 1;
        }
        if (!count) count = own == Active ? 1 : 3;
        return;
    }
    std::string_view component;
    // What stands before the last dot must be the short class name of the component:
    // "Image.fillAmount" looks for fillAmount in an Image only. Without a dot, the first present
    // component that has the field is taken.
    if (const size_t dot = name.rfind('.'); dot != std::string_view::npos) {
        component = name.substr(0, dot);
        name.remove_prefix(dot + 1);
    }
    for (Component* c : object.Components()) {
        if (!c->IsPresent() || (!component.empty() && c->GetClass().ShortName() != component)) continue;
        const Class::Found found = c->GetClass().FindField(dynamic_cast<void*>(c), name);
        if (!found) continue;
        owner = c;
        field = found.field;
        part = found.part;
        const int all = std::abs(FloatsIn(*field->type));
        if (!count) count = all;
        // A letter beyond the end, such as "Image.fillAmount.y", asks for 1 + 1 numbers where
        // there is one, so the field counts as not found. A field without numbers passes with a
        // count of 0 and stays open to SetText.
        if (first + count > all) owner = nullptr; // the field has fewer numbers
        return;
    }
}

bool AnimatedField::Switches() const {
    return own == Active || (field && (field->type->kind == Kind::Bool || field->type->kind == Kind::Enum));
}

int AnimatedField::GetAll(float* into) const {
    const auto copy = [into](Vector3 v) {
        into[0] = v.x;
        into[1] = v.y;
        into[2] = v.z;
        return 3;
    };
    SceneObject* object = own ? static_cast<SceneObject*>(owner.Get()) : nullptr;
    switch (own) {
    case Position:
        return copy(object->LocalPosition());
    case Angles:
        return copy(object->LocalAngles());
    case Scale:
        return copy(object->LocalScale());
    case Active:
        into[0] = object->IsActiveSelf();
        return 1;
    case None:
        break;
    }
    FieldValue value(*field, part);
    const int floats = FloatsIn(*field->type);
    if (floats > 0)
        std::memcpy(into, value.Data(), size_t(floats) * sizeof(float));
    else
        into[0] = float(ReadNumber(*field->type, value.Data()));
    return std::abs(floats);
}

void AnimatedField::SetAll(const float* from) const {
    SceneObject* object = own ? static_cast<SceneObject*>(owner.Get()) : nullptr;
    const Vector3 vector(from[0], from[1], from[2]);
    switch (own) {
    case Position:
        return object->SetLocalPosition(vector);
    case Angles:
        return object->SetLocalAngles(vector);
    case Scale:
        return object->SetLocalScale(vector);
    case Active:
        return object->SetActive(from[0] > 0.5f);
    case None:
        break;
    }
    FieldValue value(*field, part);
    const int floats = FloatsIn(*field->type);
    // Floats are copied as they are and a double keeps its fraction, but whole numbers, enums and
    // bools are rounded: 2.6 becomes 3.
    if (floats > 0)
        std::memcpy(value.Data(), from, size_t(floats) * sizeof(float));
    else if (field->type->kind == Kind::Double)
        WriteNumber(*field->type, value.Data(), from[0]);
    else
        WriteWhole(*field->type, value.Data(), std::lround(from[0]));
    // Value.Data() is only written to above; Store completes the change.
    value.Store();
}

void AnimatedField::Get(float* into) const {
    // When nothing was found, the object is gone or there are no numbers, the caller's array stays
    // untouched.
    if (!owner || !count) return;
    float all[MostNumbers] = {};
    GetAll(all);
    std::copy_n(all + first, count, into);
}

void AnimatedField::Set(const float* from, int given) const {
    if (!owner || !count || !given) return;
    float all[MostNumbers] = {};
    GetAll(all); // numbers that aren't given stay as they are
    // For a scale, one number 2 gives 2, 2, 2. For a position, "10,20" changes x and y, and z
    // keeps what GetAll has read.
    for (int i = 0; i < count; ++i)
        if (i < given || given == 1) all[first + i] = from[given == 1 ? 0 : i];
    SetAll(all);
}

bool AnimatedField::SetText(std::string_view text) const {
    // The object's own properties have no field, so they refuse text.
    if (!owner || !field) return false;
    FieldValue value(*field, part);
    const Type& type = *field->type;
    if (type.kind == Kind::Ref) {
        const Class* wanted = type.record ? &type.record() : nullptr;
        // An empty text, or a name that isn't found, gives a null asset, and point decides whether
        // that is accepted.
        Asset* asset = findAsset && !text.empty() ? findAsset(wanted, text) : nullptr;
        if (!type.point(value.Data(), asset)) return false;
    } else if (!ParseValue(type, value.Data(), text)) {
        // Leaves before Store, so text that can't be parsed is never stored.
        return false;
    }
    value.Store();
    return true;
}

int ParseNumbers(std::string_view text, float* into) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    // A colour fills four floats, so the array must have room for MostNumbers whatever the text
    // is.
    if (text.starts_with('#')) return ParseValue(TypeOf<Color>(), into, text) ? 4 : 0;
    if (bool yes; ParseValue(TypeOf<bool>(), &yes, text)) {
        into[0] = yes;
        return 1;
    }
    int count = 0;
    while (count < AnimatedField::MostNumbers) {
        const size_t comma = text.find(',');
        // One bad piece spoils the whole text: "10,x" returns 0, although the first float has been
        // written by then.
        if (!ParseValue(TypeOf<float>(), into + count, text.substr(0, comma))) return 0;
        ++count;
        if (comma == std::string_view::npos) return count;
        text.remove_prefix(comma + 1);
    }
    // Reached when a comma follows the fourth number; five numbers count as none rather than being
    // cut to four.
    return 0;
}

} // namespace engine
