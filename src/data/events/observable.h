#pragma once
#include "prelude.h"

namespace QZ {

// A value that tells its listeners of every assignment, also of the same value again.
template <class T> class Observable {
public:
    const T& Value() const { return value; }
    void SetValue(T v) {
        value = std::move(v);
        RaiseOnChanged();
    }
    void RaiseOnChanged() { OnChangedEvent.Raise(value); }

    Event<T> OnChangedEvent;

private:
    T value{};
};

// The same for a list, which isn't known before it is first set.
template <class T> class ObservableCollection {
public:
    const std::vector<T>& Collection() const { return collection; }
    bool IsKnown() const { return isKnown; }
    void SetCollection(std::vector<T> items) {
        collection = std::move(items);
        isKnown = true;
        RaiseOnChanged();
    }
    void Add(T item) {
        collection.push_back(std::move(item));
        RaiseOnChanged();
    }
    // The first equal one; the listeners hear of it even if there is none.
    void Remove(const T& item) {
        const auto at = std::find(collection.begin(), collection.end(), item);
        if (at != collection.end()) collection.erase(at);
        RaiseOnChanged();
    }
    // The first that fits, or a default value.
    template <class F> T Find(F&& predicate) const {
        const auto at = std::find_if(collection.begin(), collection.end(), predicate);
        return at == collection.end() ? T{} : *at;
    }
    void RaiseOnChanged() { OnChangedEvent.Raise(collection); }

    Event<const std::vector<T>&> OnChangedEvent;

private:
    std::vector<T> collection;
    bool isKnown = false;
};

} // namespace QZ
