#pragma once

// A plain object of which there is one, made at its first use and never released.
template <class T> class Singleton {
public:
    static T& Instance() {
        if (!instance) instance = new T();
        return *instance;
    }
    static bool IsExist() { return instance; }

private:
    static inline T* instance = nullptr;
};
