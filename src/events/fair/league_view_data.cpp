/*
 * Looks up a league's display name in the language tables.
 */
#include "events/fair/league_view_data.h"

#include "data/language/language.h"

std::string LeagueViewData::Name() const {
    return Language::Get(localizationKey, localizationSheet.empty() ? "Common" : localizationSheet);
}
