#pragma once
#include <concepts>
#include <cstdint>
#include <exception>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

// References that know whether their object is still there. Main thread only.
namespace engine {

// Thrown by using a reference to nothing. The engine catches it at the edge of every hook, routine step, callback and
// event handler, logs it and goes on with the next.
class NoneError : public std::exception {
public:
    explicit NoneError(const char* where) : text(std::string("used a reference to none: ") + where) {}
    const char* what() const noexcept override { return text.c_str(); }

private:
    std::string text;
};
[[noreturn]] void ThrowNone(const char* where);

// A shared note on one object's life: made when the object is first referred to, kept until nobody asks any more.
class Life {
public:
    Life() = default;
    Life(const Life& o) : note(o.note) {
        if (note) ++note->holders;
    }
    Life(Life&& o) noexcept : note(std::exchange(o.note, nullptr)) {}
    Life& operator=(Life o) noexcept {
        std::swap(note, o.note);
        return *this;
    }
    ~Life() {
        if (note && --note->holders == 0) Free(note);
    }

    bool Present() const { return note && note->present; }
    bool InMemory() const { return note && note->inMemory; }
    friend bool operator==(const Life& a, const Life& b) { return a.note == b.note; }

private:
    friend class Watched;
    struct Note {
        uint32_t holders;
        bool present, inMemory;
        Note* nextFree;
    };
    static Note* freeNotes;
    static Note* Make();
    static void Free(Note*);
    explicit Life(Note* n) : note(n) {
        if (note) ++note->holders;
    }
    Note* note = nullptr;
};

// The base of everything that a Ref can point to: scene objects, components, assets, controllers.
class Watched {
public:
    Watched() = default;
    Watched(const Watched&) {} // a copy lives its own life
    Watched& operator=(const Watched&) { return *this; }
    virtual ~Watched() {
        if (life.note) life.note->present = life.note->inMemory = false;
    }

    const Life& LifeNote() const {
        if (!life.note) life = Life(MakeNote());
        return life;
    }
    bool IsPresent() const { return !gone; }
    bool IsReferredTo() const { return life.note && life.note->holders > 1; } // by any Ref
    // How the log calls this object.
    virtual std::string LogName() const;

protected:
    // From now on references test false, though the memory stays for a while.
    void Vanish() {
        gone = true;
        if (life.note) life.note->present = false;
    }

private:
    Life::Note* MakeNote() const;
    mutable Life life;
    bool gone = false;
};

template <class T> const Life& LifeOf(const T& object) {
    if constexpr (std::derived_from<T, Watched>) {
        return object.LifeNote();
    } else {
        static_assert(std::is_polymorphic_v<T>, "only a Watched class, or an interface of one, can be referred to");
        return dynamic_cast<const Watched&>(object).LifeNote();
    }
}

// Watches an object without keeping it. Tests false once the object is destroyed; using it then throws NoneError.
// T may also be an interface of the object's class.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* o) : object(o) {
        if (o) life = LifeOf(*o);
    }
    template <class U>
    requires(std::convertible_to<U*, T*> && !std::same_as<U, T>) Ref(const Ref<U>& o)
        : object(o.object), life(o.life) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const std::shared_ptr<U>& o) : Ref(static_cast<T*>(o.get())) {}

    explicit operator bool() const { return life.Present(); }
    T* Get() const { return life.Present() ? object : nullptr; }
    T* operator->() const {
        if (!life.Present()) [[unlikely]]
            ThrowNone(__PRETTY_FUNCTION__);
        return object;
    }
    T& operator*() const { return *operator->(); }

    // The object even after it was destroyed, until its memory goes at the end of the frame.
    T* Remains() const { return life.InMemory() ? object : nullptr; }
    // The same object as another class or interface, or none.
    template <class U> Ref<U> As() const { return Ref<U>(dynamic_cast<U*>(Get())); }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    template <class U> friend class Ref;
    T* object = nullptr;
    Life life;
};

// Owns an object together with others. Its -> is checked.
template <class T> class Shared : public std::shared_ptr<T> {
public:
    using std::shared_ptr<T>::shared_ptr;
    Shared() = default;
    Shared(std::shared_ptr<T> o) : std::shared_ptr<T>(std::move(o)) {}

    T* operator->() const {
        if (!this->get()) [[unlikely]]
            ThrowNone(__PRETTY_FUNCTION__);
        return this->get();
    }
    T& operator*() const { return *operator->(); }
    template <class U> Shared<U> As() const {
        return std::dynamic_pointer_cast<U>(static_cast<const std::shared_ptr<T>&>(*this));
    }
};

template <class T, class... Args> Shared<T> MakeShared(Args&&... args) {
    return std::make_shared<T>(std::forward<Args>(args)...);
}

// Logs the exception that is being handled, as an error of `where`.
void LogCaught(std::string_view where);

// Runs something that may fail. A failure is logged and costs nothing else.
template <class F> bool Guard(const Watched* where, F&& run) {
    try {
        run();
        return true;
    } catch (...) {
        LogCaught(where ? where->LogName() : std::string());
        return false;
    }
}

} // namespace engine
