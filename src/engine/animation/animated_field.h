#pragma once
#include "engine/scene/scene_object.h"

namespace engine {

// A field that an animation changes, found by its name: the object's own "position", "angles", "angle", "scale" or
// "active", or a field of its components as layouts know them: "color", "Image.fillAmount". One number of several can
// be meant alone: "position.y", "color.a".
class AnimatedField {
public:
    static constexpr int MostNumbers = 4;

    AnimatedField() = default;
    AnimatedField(SceneObject& object, std::string_view name);
    // Found, and its object still there.
    explicit operator bool() const { return bool(owner); }

    // How many numbers it is made of; 0 for texts, pictures and the like.
    int Count() const { return count; }
    // On or off, or one of some named values: there is nothing in between.
    bool Switches() const;
    void Get(float* into) const;
    // The first `given` numbers; the others stay. One number alone serves for all.
    void Set(const float* from, int given) const;
    // Any value as layouts write it: "base_ui/eye_closed".
    bool SetText(std::string_view text) const;
    friend bool operator==(const AnimatedField&, const AnimatedField&) = default;

private:
    enum Own : uint8_t { None, Position, Angles, Scale, Active };
    int GetAll(float* into) const;
    void SetAll(const float* from) const;

    Ref<Watched> owner;
    Own own = None;
    const Field* field = nullptr;
    void* part = nullptr; // of the component, where the field belongs
    int first = 0, count = 0;
};

// The numbers in a text: "0.5", "10,20", "#ffcc00", "true". 0 if it is none.
int ParseNumbers(std::string_view text, float* into);

} // namespace engine
