/*
 * An A* search over the nodes of one graph. FindPath picks the end node, then a start node of the
 * same group, and spreads from there with the least g + h first; Trace follows the parents back
 * and trims both ends of the path. All steps share `nodes` and `sortedOpenList`, so one object can
 * do only one search at a time.
 */
#include "location/waypoints/a_star.h"

using WaypointUtils::GetWaypointDistance;

// Null if no unlocked node fits. At equal distance the lower id wins.
const IWaypointNode* AStar::Nearest(const IWaypointPathfinder& graph, Vector3 place, const std::string* group) {
    const IWaypointNode* nearest = nullptr;
    float least = 0;
    for (int id = 0; id < graph.NodeCount(); ++id) {
        const IWaypointNode* node = graph.GetByIndex(id);
        if (!node || node->IsLocked() || (group && node->GetGroupId() != *group)) continue;
        const float distance = GetWaypointDistance(place, node->Position());
        if (!nearest || distance < least) {
            nearest = node;
            least = distance;
        }
    }
    return nearest;
}

FoundPath AStar::FindPath(const IWaypointPathfinder& graph, Vector3 startPos, Vector3 endPos) {
    const IWaypointNode* end = Nearest(graph, endPos, nullptr);
    if (!end) return {};
    // Never null: the end node itself is unlocked and in its own group, so at least one node fits.
    const IWaypointNode* start = Nearest(graph, startPos, &end->GetGroupId());

    nodes.assign(size_t(graph.NodeCount()), {});
    nodes[size_t(start->GetID())].sortedIndex = 0;
    sortedOpenList.assign(1, start->GetID());
    while (!sortedOpenList.empty()) {
        const int id = Pop();
        if (id == end->GetID()) return Trace(graph, id, startPos, endPos);
        const IWaypointNode* current = graph.GetByIndex(id);
        for (int i = 0; i < current->GetNeighborsCount(); ++i) {
            const IWaypointNode* neighbor = current->GetNeighbor(i);
            // A neighbour from another graph may bear an id that is also used here, and would then
            // write into the wrong entry of `nodes`.
            if (!neighbor || neighbor->IsLocked() || graph.GetByIndex(neighbor->GetID()) != neighbor) continue;
            WaypointListNode& next = nodes[size_t(neighbor->GetID())];
            const float g = nodes[size_t(id)].g + GetWaypointDistance(current->Position(), neighbor->Position());
            // An open node changes only for a shorter way: reached with g 5, it ignores a way of
            // 7, while one of 4 replaces both g and parent.
            if (next.closed || (next.sortedIndex >= 0 && next.g <= g)) continue;
            next.parent = id;
            next.g = g;
            if (next.sortedIndex < 0) {
                next.h = GetWaypointDistance(end->Position(), neighbor->Position());
                next.sortedIndex = int(sortedOpenList.size());
                sortedOpenList.push_back(neighbor->GetID());
            }
            // Only g changes after the first reach, and it only falls, so the node can only move
            // up.
            Rise(size_t(next.sortedIndex));
        }
    }
    return WayPath();
}

WayPath AStar::Trace(const IWaypointPathfinder& graph, int last, Vector3 startPos, Vector3 endPos) const {
    WayPath path;
    // The start's parent is still -1, which ends the loop.
    for (int id = last; id >= 0; id = nodes[size_t(id)].parent)
        path.push_back({graph.GetByIndex(id)->Position(), graph.GetByIndex(id)->GetWaypointType()});
    std::reverse(path.begin(), path.end());

    if (graph.GetSearchMethod() == WaypointMethod::ExactPosition) {
        // The last node may lie beyond the end.
        if (path.size() >= 2) {
            const Vector3 before = path[path.size() - 2].position;
            // With the node before at 0, the end at 3 and the last node at 5, 3 < 5 drops the last
            // node; the walker would otherwise go to 5 and turn back.
            if ((endPos - before).Length() < (path.back().position - before).Length()) path.pop_back();
        }
        path.push_back({endPos});
    }
    // With nodes at 0 and 10 and the walker at 4, 6 < 10 drops the first node, which saves the
    // walk back to 0.
    if (path.size() >= 2 &&
        GetWaypointDistance(path[1].position, startPos) < GetWaypointDistance(path[0].position, path[1].position))
        path.erase(path.begin());
    return path;
}

// ---- The heap

float AStar::Cost(size_t index) const {
    const WaypointListNode& node = nodes[size_t(sortedOpenList[index])];
    return node.g + node.h;
}

void AStar::Swap(size_t a, size_t b) {
    std::swap(sortedOpenList[a], sortedOpenList[b]);
    // FindPath hands sortedIndex to Rise, so it must follow each move in the heap.
    for (const size_t index : {a, b}) nodes[size_t(sortedOpenList[index])].sortedIndex = int(index);
}

void AStar::Rise(size_t index) {
    for (; index > 0 && Cost(index) < Cost((index - 1) / 2); index = (index - 1) / 2) Swap(index, (index - 1) / 2);
}

// Needs a heap that isn't empty. The last id takes the top and sinks below its cheaper child until
// no child costs less. The popped id keeps an outdated sortedIndex, which does no harm as FindPath
// tests `closed` first.
int AStar::Pop() {
    const int id = sortedOpenList.front();
    nodes[size_t(id)].closed = true;
    Swap(0, sortedOpenList.size() - 1);
    sortedOpenList.pop_back();
    for (size_t index = 0, child = 1; child < sortedOpenList.size(); index = child, child = 2 * index + 1) {
        if (child + 1 < sortedOpenList.size() && Cost(child + 1) < Cost(child)) ++child;
        if (Cost(index) <= Cost(child)) break;
        Swap(index, child);
    }
    return id;
}
