#pragma once
#include "core/singletons/mono_singleton.h"
#include "persistence/bundles/bundle_list_storage.h"
#include "persistence/saves_data.h"

// Owns the save while the game runs. So far it is a new one at each start.
class StorageController : public MonoSingleton<StorageController>, public BundleListStorage {
public:
    const Shared<::SavesData>& SavesData() const { return savesData; }

private:
    Shared<::SavesData> savesData = MakeShared<::SavesData>();
};
