#include "data/data_classes.h"

#include "data/language/language_assets.h"

void AddDataClasses() {
    Classes::Add<LocalizationSettings>("LocalizationSettings");
    Classes::Add<LanguageAsset>("LanguageAsset");
}
