/*
 * Turns a field of the OutsideAddresses asset into a whole address, putting the game server's
 * address before it where the field holds only a path.
 */
#include "core/settings/outside_addresses.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"

std::string OutsideAddresses::PageOf(std::string OutsideAddresses::*page) {
    const std::string& address = (*ResourceManager::GetResource<OutsideAddresses>("OutsideAddresses")).*page;
    if (address.empty() || address.find("://") != address.npos) return address;
    const std::string& home = ResourceManager::GetGeneralSettings()->GetBaseURL();
    // Without a server the path alone would lead nowhere, so the result is empty.
    return home.empty() ? "" : home + address;
}
