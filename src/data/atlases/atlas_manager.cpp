/*
 * Brings together requests for an atlas and the atlases that get registered, whichever comes
 * first. SetSprite raises the engine's event with the atlas's tag; AtlasRequest hears it and
 * either answers at once or keeps the callback waiting. Registering an atlas later serves those
 * that wait for its name. AtlasBundleManager hears the same event, but only writes to the log.
 */
#include "data/atlases/atlas_manager.h"

#include "engine/draw/late_atlases.h"
#include "engine/ui/image.h"

using engine::Atlas;

namespace SpriteAtlasesManagment {

void Describe(EnumNames<AtlasName>& names) {
    names.Add("Default", AtlasName::Default)
        .Add("YardRenovated", AtlasName::YardRenovated)
        .Add("YardBroken", AtlasName::YardBroken);
}

// The names in Describe serve as tags. A new AtlasName must be added there, since the result of
// the lookup is dereferenced unchecked.
static const std::string& TagOf(AtlasName name) { return *engine::detail::NamesOf<AtlasName>().NameOf(int64_t(name)); }

void AtlasManager::AssignManager() { engine::OnAtlasWanted.Add(this, &AtlasManager::AtlasRequest); }

void AtlasManager::SetSprite(const Ref<engine::Image>& image, const std::string& spriteName, AtlasName atlasName) {
    if (!image) throw std::invalid_argument("Image Component is null!");
    if (spriteName.empty()) throw std::invalid_argument("Sprite name is null or empty!");
    CreateInstance(false)->AssignManager();
    const auto show = [picture = image.Get(), spriteName](const Ref<Atlas>& atlas) {
        picture->SetSprite(atlas->Get(spriteName));
    };
    // The image is the owner of the action, which is why the lambda can do with a plain pointer to
    // it.
    engine::OnAtlasWanted.Raise(TagOf(atlasName), Action<Ref<Atlas>>(image.Get(), show));
}

void AtlasManager::AtlasRequest(const std::string& atlasName, const Action<Ref<Atlas>>& callback) {
    // Callbacks that have become empty are dropped at each request, so they don't pile up.
    std::erase_if(waiting, [](const Waiting& one) { return !one.callback; });
    const auto atlas = atlases.find(atlasName);
    if (atlas == atlases.end())
        waiting.push_back({atlasName, callback});
    else
        callback(atlas->second);
}

void AtlasManager::RegisterAtlas(AtlasName name, const Ref<Atlas>& atlas) {
    const std::string& tag = TagOf(name);
    if (atlases.try_emplace(tag, atlas).second) CallLater(0, [this, tag] { Answer(tag); });
}

void AtlasManager::Answer(const std::string& name) {
    // Moves the requests for this name to the end, both groups in the order in which they were
    // asked.
    const auto others = std::ranges::stable_partition(waiting, [&](const Waiting& one) { return one.atlas != name; });
    // Copied and taken off the list before any callback runs, because AtlasRequest changes the
    // list itself.
    const std::vector<Waiting> asked(others.begin(), others.end());
    waiting.erase(others.begin(), others.end());
    // If the atlas was unloaded in the meantime, this puts the request back to wait.
    for (const Waiting& one : asked) AtlasRequest(name, one.callback);
}

void AtlasManager::UnloadAtlas(AtlasName atlasName) { atlases.erase(TagOf(atlasName)); }

void LateBindingView::Bind() const {
    if (!image) return Log::Info("Image is null!");
    if (spriteName.empty()) return Log::Info("Sprite name is empty!");
    // Default is what the field starts with, so it counts as not chosen.
    if (atlasName == AtlasName::Default) return Log::Info("AtlasName is Default!");
    AtlasManager::SetSprite(image, spriteName, atlasName);
}

} // namespace SpriteAtlasesManagment

// ---- Bundles

void AtlasBundleManager::OnCreated() { engine::OnAtlasWanted.Add(this, &AtlasBundleManager::RequestLateBindingAtlas); }

void AtlasBundleManager::RequestLateBindingAtlas(const std::string& tag, const Action<Ref<Atlas>>&) {
    static const OrderedMap<std::string, const char*> bundles{
        {"_RenovationUI_ProfessionalPack_Atlas", "professional_pack"}, {"_SpeedEvent_Atlas", "speed_event"}};
    if (const auto bundle = bundles.find(tag); bundle != bundles.end())
        Log::Warning(std::string("LoadSpriteAtlas ! ") + bundle->second);
    else
        Log::Error("AtlasBundleManager tag " + tag + "not found!");
}
