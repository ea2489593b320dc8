/*
 * Gathers the pages behind atlases, sprites and scene objects in one list, which is then handed to
 * Surface or worked through page by page. Each of these final calls empties the list, so pages
 * must be added again before the next one.
 */
#include "engine/assets/pictures.h"

#include "engine/assets/asset_store.h"
#include "engine/scene/scene_object.h"

namespace engine {

// Compares with the last page only: sprites on A, A, B, A add A, B, A.
void Pictures::Add(const Ref<Atlas>& atlas) {
    if (!atlas) return;
    for (const auto& sprite : atlas->Sprites())
        if (pages.empty() || pages.back() != sprite->Art().page) pages.push_back(sprite->Art().page);
}

void Pictures::Add(const Ref<Sprite>& sprite) {
    if (sprite) pages.push_back(sprite->Art().page);
}

// Get makes atlases that nobody has asked for yet. Only a leading folder counts:
// "on_demand/a.atlas" is skipped, "ui/on_demand/a.atlas" isn't.
void Pictures::AddBundle(std::string_view bundle) {
    for (const std::string& file : AssetStore::Files(bundle))
        if (file.ends_with(".atlas") && !file.starts_with("on_demand/")) Add(AssetStore::Get<Atlas>(bundle, file));
}

void Pictures::AddShownBy(const SceneObject& object) {
    for (Component* component : object.Components())
        component->GetClass().ForEachField(dynamic_cast<void*>(component), [&](const Field& field, void* part) {
            // Relies on the order of Kind: whatever comes before Record is passed over.
            if (field.type->kind < Kind::Record) return;
            FieldValue value(field, part);
            ForEachRef(*field.type, value.Data(), [&](const Type& type, void* ref) {
                const Watched* shown = type.target(ref);
                // The cast gives null for an empty reference and for anything but a sprite.
                if (const auto* sprite = dynamic_cast<const Sprite*>(shown)) pages.push_back(sprite->Art().page);
            });
        });
    for (const SceneObject* child : object.Children()) AddShownBy(*child);
}

// The list is emptied before the call, so ready may already fill it anew.
void Pictures::Prepare(Action<> ready) { Surface::Prepare(std::exchange(pages, {}), std::move(ready)); }

void Pictures::KeepStandIns() {
    for (const std::shared_ptr<Surface>& page : std::exchange(pages, {}))
        if (page) page->KeepStandIn();
}

void Pictures::ReleaseUnused() {
    for (const std::shared_ptr<Surface>& page : std::exchange(pages, {}))
        if (page) page->ReleaseIfUnused();
}

// Pages without sources are passed over here, unlike in ReleaseUnused.
void Pictures::Release() {
    for (const std::shared_ptr<Surface>& page : std::exchange(pages, {}))
        if (page && !page->sources.empty()) page->Release();
}

} // namespace engine
