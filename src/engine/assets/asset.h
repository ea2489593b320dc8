#pragma once
#include "engine/classes/class_info.h"

namespace engine {

// Something that was made beforehand and is shared by all who ask for it: a picture, a sound, a settings record, a
// layout. There is one live object for each; the asset store owns it.
class Asset : public Watched {
public:
    static void Describe(ClassInfo<Asset>& c) {}
    ~Asset() override;
    // "base_ui/coin".
    const std::string& AssetPath() const { return path; }
    std::string LogName() const override { return path; }

private:
    friend class AssetStore;
    std::string path;
};
extern template const Class& ClassOf<Asset>();

// Where layouts find the assets that they name; set by the asset store. `wanted` is null for an interface.
inline std::function<Asset*(const Class* wanted, std::string_view path)> findAsset;

// Null when there is none of that class.
template <class T> T* FindAsset(std::string_view path) {
    return findAsset ? dynamic_cast<T*>(findAsset(&ClassOf<T>(), path)) : nullptr;
}

} // namespace engine
