#include "network/network_classes.h"

#include "network/backend/server.h"

void AddNetworkClasses() { Classes::Add<Server>("Server"); }
