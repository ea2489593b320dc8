#include "devtools/cheats/asleep.h"

#include "ui/windows/ui_main_controller.h"

namespace Asleep {

static std::vector<Row> asleepRows;

// Classes may be added more than once in a process; rows aren't.
static void AddOnce(const Row& row) {
    if (!isListed) return;
    std::erase_if(asleepRows, [&](const Row& other) { return std::string_view(other.name) == row.name; });
    asleepRows.push_back(row);
}

void Add(const char* name, void (*open)()) { AddOnce({name, open, nullptr}); }
void Add(const char* name, const char* window) { AddOnce({name, nullptr, window}); }
const std::vector<Row>& Rows() { return asleepRows; }

void Row::Open() const {
    if (open) return open();
    Windows()->GetWindow(window)->Open();
}

} // namespace Asleep
