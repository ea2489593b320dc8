#pragma once
#include <string>
#include <vector>

namespace server {

// Where others in the house reach this machine: "192.168.1.5".
std::vector<std::string> AddressesHere();

} // namespace server
