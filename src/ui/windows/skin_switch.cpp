/*
 * Chooses one look for each spot: parts are sorted once on creation, and each update walks them
 * from the highest priority down.
 */
#include "ui/windows/skin_switch.h"

void SkinSwitchPart::Describe(ClassInfo<SkinSwitchPart>& c) {
    c.Base<Component>();
    FIELDS(c, priority);
}

void SkinSwitchUpdater::Describe(ClassInfo<SkinSwitchUpdater>& c) { c.Base<Component>(); }

void SkinSwitchUpdater::OnCreated() {
    prioritySkinParts = Object().GetAll<SkinSwitchPart>();
    // Stable, so parts of equal priority keep the order in which GetAll lists them.
    std::ranges::stable_sort(prioritySkinParts, std::greater(), [](const auto& part) { return part->Priority(); });
}

void SkinSwitchUpdater::UpdateSkinParts() const {
    for (const Ref<SkinSwitchPart>& part : prioritySkinParts) {
        // With priorities 5, 3 and 1 and only 3 available, 5 is reset, 3 dresses the spot and 1
        // isn't touched.
        if (part->IsAvailable()) return part->UpdateSkin();
        part->ResetSkin();
    }
}

void SkinSwitchMainUpdater::Describe(ClassInfo<SkinSwitchMainUpdater>& c) {
    c.Base<Component>();
    FIELDS(c, skinSwitches);
}

void SkinSwitchMainUpdater::UpdateAll() const {
    for (const auto& spot : skinSwitches.empty() ? Object().GetAllInChildren<SkinSwitchUpdater>(true) : skinSwitches)
        spot->UpdateSkinParts();
}
