#include "data/language/tmp_localize.h"

#include "data/language/language.h"

void TMPLocalize::UpdateLocalizedText() {
    Get<engine::Text>()->SetText(Language::Get(textKey, sheetTitle.empty() ? "Common" : sheetTitle));
}
