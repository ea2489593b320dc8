/*
 * Registers each code under its own spelling from the shared list, so names and enum can't drift
 * apart.
 */
#include "data/language/language_code.h"

void Describe(EnumNames<LanguageCode>& names) {
#define LANGUAGE_CODE(name) names.Add(#name, LanguageCode::name);
    LANGUAGE_CODES(LANGUAGE_CODE)
#undef LANGUAGE_CODE
}

const std::string& NameOf(LanguageCode code) { return *engine::TypeOf<LanguageCode>().names().NameOf(int64_t(code)); }
