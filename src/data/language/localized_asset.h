#pragma once
#include "engine/draw/sprite.h"
#include "prelude.h"

// Shows a picture as the player's language wants it: "signs/gate" becomes "signs/gate_DE" where there is one.
class LocalizedAsset : public Component {
public:
    static Ref<engine::Sprite> InLanguage(const Ref<engine::Sprite>& original); // itself where no other is needed

    static void Describe(ClassInfo<LocalizedAsset>& c) {
        c.Base<Component>();
        FIELDS(c, localizeTarget);
    }
    Ref<Component> localizeTarget; // an image, or a renderer of sprites or meshes

    // Also called when the language has changed.
    void LocalizeAsset();
    void OnCreated() override { LocalizeAsset(); }
    void OnEnabled() override { // the language may have changed while nobody saw it
        if (localizeTarget) LocalizeAsset();
    }

private:
    Ref<engine::Sprite> InPlaceOf(const Ref<engine::Sprite>& shown);
    Ref<engine::Sprite> original;
};
