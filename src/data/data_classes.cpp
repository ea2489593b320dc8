#include "data/data_classes.h"

#include "data/connection/network_utilities.h"
#include "data/events/wired_events.h"
#include "data/language/font_textures_loader.h"
#include "data/language/language_assets.h"
#include "data/language/localized_asset.h"
#include "data/language/tmp_localize.h"

void AddDataClasses() {
    Classes::Add<KinetorActions>("KinetorActions");
    Classes::Add<LocalizedAsset>("LocalizedAsset");
    Classes::Add<NetworkUtilities>("NetworkUtilities");
    Classes::Add<TMPLocalize>("TMPLocalize");

    Classes::Add<FontTexturesLoader>("FontTexturesLoader");
    Classes::Add<LanguageAsset>("LanguageAsset");
    Classes::Add<LocalizationSettings>("LocalizationSettings");
}
