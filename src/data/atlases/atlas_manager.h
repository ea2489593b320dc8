#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/draw/sprite.h"

namespace engine {
class Image;
}

namespace SpriteAtlasesManagment {

enum class AtlasName { Default, YardRenovated, YardBroken };
void Describe(EnumNames<AtlasName>& names);

// Brings late atlases: whoever has one registers it, and the images that asked for it, before or afterwards, get their
// sprites. Everything else names a sprite by its bundle, and is served by that.
class AtlasManager : public MonoSingleton<AtlasManager> {
public:
    void AssignManager(); // from then on it answers the engine
    static void SetSprite(const Ref<engine::Image>& image, const std::string& spriteName, AtlasName atlasName);
    // Calls back once it is there, unless the callback's owner has gone by then.
    void AtlasRequest(const std::string& atlasName, const Action<Ref<engine::Atlas>>& callback);
    // The first of a name stays.
    void RegisterAtlas(AtlasName name, const Ref<engine::Atlas>& atlas);
    void UnloadAtlas(AtlasName atlasName);
    void Init() override { Object().KeepAcrossScenes(); }

private:
    struct Waiting {
        std::string atlas;
        Action<Ref<engine::Atlas>> callback;
    };
    void Answer(const std::string& name);
    OrderedMap<std::string, Ref<engine::Atlas>> atlases;
    std::vector<Waiting> waiting;
};

// An image that names its sprite and its atlas, and is bound when its window wants it.
struct LateBindingView {
    static void Describe(ClassInfo<LateBindingView>& c) { FIELDS(c, atlasName, image, spriteName); }
    void Bind() const;
    AtlasName atlasName = AtlasName::Default;
    Ref<engine::Image> image;
    std::string spriteName;
};

} // namespace SpriteAtlasesManagment

// Tells in the log which bundle would have the atlas that an image wants.
class AtlasBundleManager : public Component {
public:
    void OnCreated() override;
    void RequestLateBindingAtlas(const std::string& tag, const Action<Ref<engine::Atlas>>& action);
};
