#pragma once
#include "engine/base/ref.h"

#include <any>
#include <string>
#include <vector>

namespace engine {

// One value of any type. Reading it as another type gives null instead of failing; a Shared or Ref can also be read as
// a Shared or Ref to a base class or interface of the object.
class Any {
public:
    Any() = default;
    template <class T>
    requires(!std::same_as<std::remove_cvref_t<T>, Any>) Any(T&& v)
        : value(Stored<std::decay_t<T>>(std::forward<T>(v))) {
        using Kept = std::decay_t<decltype(Stored<std::decay_t<T>>(std::forward<T>(v)))>;
        data = [](const std::any& a) -> const void* { return std::any_cast<Kept>(&a); };
        if constexpr (IsShared<Kept>::value) {
            throwObject = [](const std::any& a) { throw std::any_cast<const Kept&>(a).get(); };
            owner = std::any_cast<const Kept&>(value);
        } else if constexpr (IsRef<Kept>::value) {
            throwObject = [](const std::any& a) { throw std::any_cast<const Kept&>(a).Get(); };
        }
    }

    bool HasValue() const { return value.has_value(); }
    const std::type_info& Type() const { return value.type(); }
    // The value's memory, for those who know its type otherwise.
    const void* Data() const { return data ? data(value) : nullptr; }

    template <class T> const T* Get() const { return std::any_cast<T>(&value); }
    template <class T> T Or(T otherwise) const {
        if (const T* v = Get<T>()) return *v;
        return otherwise;
    }
    // The object in a Shared or Ref as a T, or none.
    template <class T> T* Object() const {
        if (!throwObject) return nullptr;
        // Only a handler knows the conversions of a type that was forgotten.
        try {
            throwObject(value);
        } catch (T* object) {
            return object;
        } catch (...) {
        }
        return nullptr;
    }
    template <class T> Shared<T> SharedObject() const {
        T* object = owner ? Object<T>() : nullptr;
        return object ? Shared<T>(std::shared_ptr<T>(owner, object)) : Shared<T>();
    }

private:
    template <class T> struct IsShared : std::false_type {};
    template <class T> struct IsShared<Shared<T>> : std::true_type {};
    template <class T> struct IsRef : std::false_type {};
    template <class T> struct IsRef<Ref<T>> : std::true_type {};
    // Texts are always kept as std::string, pointers to watched objects as Ref.
    template <class T, class V> static decltype(auto) Stored(V&& v) {
        if constexpr (std::is_convertible_v<T, std::string_view>)
            return std::string(std::string_view(v));
        else if constexpr (std::is_pointer_v<T>)
            return Ref<std::remove_pointer_t<T>>(v);
        else
            return std::forward<V>(v);
    }

    std::any value;
    const void* (*data)(const std::any&) = nullptr;
    void (*throwObject)(const std::any&) = nullptr;
    std::shared_ptr<void> owner;
};

// A list of mixed values, as windows are opened with. Asking past its end gives null.
class Params : public std::vector<Any> {
public:
    Params() = default;
    Params(std::initializer_list<Any> values) : std::vector<Any>(values) {}

    template <class T> const T* Get(size_t index) const {
        return index < size() ? (*this)[index].template Get<T>() : nullptr;
    }
    template <class T> T Or(size_t index, T otherwise) const {
        return index < size() ? (*this)[index].Or(std::move(otherwise)) : otherwise;
    }
    template <class T> T* Object(size_t index) const {
        return index < size() ? (*this)[index].template Object<T>() : nullptr;
    }
    template <class T> Shared<T> SharedObject(size_t index) const {
        return index < size() ? (*this)[index].template SharedObject<T>() : Shared<T>();
    }
};

} // namespace engine
