#pragma once
#include "location/waypoints/waypoints.h"

// Finds the shortest path along the nodes of one graph. It begins at the node nearest to the start, unless the walker
// stands past that already. Its tables are kept from one search to the next.
class AStar {
public:
    FoundPath FindPath(const IWaypointPathfinder& graph, Vector3 startPos, Vector3 endPos);

private:
    struct WaypointListNode {
        int parent = -1;
        float g = 0;          // from the start
        float h = 0;          // at least so far to the end
        int sortedIndex = -1; // in the heap; -1: not reached yet
        bool closed = false;
    };
    static const IWaypointNode* Nearest(const IWaypointPathfinder& graph, Vector3 place, const std::string* group);
    WayPath Trace(const IWaypointPathfinder& graph, int last, Vector3 startPos, Vector3 endPos) const;

    float Cost(size_t index) const;
    void Swap(size_t a, size_t b);
    void Rise(size_t index);
    int Pop();

    std::vector<WaypointListNode> nodes; // by id
    std::vector<int> sortedOpenList;     // a heap of ids, the cheapest first
};
