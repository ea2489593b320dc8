/*
 * Swaps the body's figure data for this outfit's own whenever the component is enabled.
 */
#pragma once
#include "engine/animation/figure.h"
#include "persistence/bundles/references/asset_bundle_object.h"

// A character's skin for which the body takes another figure.
class Outfit : public Component {
public:
    static void Describe(ClassInfo<Outfit>& c) {
        c.Base<Component>();
        FIELDS(c, body, figure);
    }
    void OnEnabled() override {
        const Ref<engine::FigureData> worn = figure.GetSource();
        // Nothing changes while there is no source or it is worn already; otherwise the body's
        // animation and loops carry over.
        if (worn && worn != body->data) body->SetData(worn, body->animation, body->loops);
    }

private:
    Ref<engine::Figure> body;
    AssetBundleObject<engine::FigureData> figure;
};
