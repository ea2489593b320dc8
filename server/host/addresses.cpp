/*
 * Asks the system for its network interfaces and gives the IPv4 address of each that isn't a
 * loopback, as dotted text; the list is empty when the system can't tell.
 */
#include "server/host/addresses.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

std::vector<std::string> server::AddressesHere() {
    std::vector<std::string> found;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return found;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        // An interface may have no address at all, so the pointer is tested before its family is
        // read.
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || (one->ifa_flags & IFF_LOOPBACK)) continue;
        char text[INET_ADDRSTRLEN];
        const auto* const address = reinterpret_cast<const sockaddr_in*>(one->ifa_addr);
        if (inet_ntop(AF_INET, &address->sin_addr, text, sizeof text)) found.push_back(text);
    }
    freeifaddrs(all);
    return found;
}
