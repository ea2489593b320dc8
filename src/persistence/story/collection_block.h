/*
 * Holds the items of the shop, each with a set of bit flags, and the step that its tutorial has
 * reached.
 */
#pragma once
#include "persistence/saved_list.h"

// One thing of the magic-box shop.
struct CollectionItemSave {
    struct SaveFlags {
        enum : int { None = 0, Locked = 1, IsAvailable = 2, AvailableInMyShop = 4 };
    };
    int saveId = 0;
    int flags = SaveFlags::None;

    // True only if all the given bits are set: with flags 3, asking for 2 gives true and for 6
    // false. Asking for None is true for any item.
    bool CheckFlags(int all) const { return (flags & all) == all; }
    // Leaves the other bits alone: taking Locked from 3 leaves 2.
    void SetFlags(int some, bool value) { flags = value ? flags | some : flags & ~some; }

    static void Describe(ClassInfo<CollectionItemSave>& c) {
        c.Field("SaveId", &CollectionItemSave::saveId).Key("si");
        c.Field("Flags", &CollectionItemSave::flags).Key("f");
    }
};

struct CollectionBlock {
    SavedList<CollectionItemSave> collectionItemSave;
    int fueShopStep = 0;

    // The items live on only until the first save.
    void UpdateBlock() {
        // Empties the list but keeps it; a missing one stays missing.
        if (collectionItemSave) collectionItemSave->clear();
    }

    static void Describe(ClassInfo<CollectionBlock>& c) {
        c.Field("CollectionItemSave", &CollectionBlock::collectionItemSave).Key("col");
        c.Field("FUEShopStep", &CollectionBlock::fueShopStep).Key("fue");
    }
};
