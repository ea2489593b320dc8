#pragma once
#include <vector>

// What the game has and no player opens: a row for each on the page "Asleep" of the testers' panel. A feature adds its
// own where it adds its classes:
//     Asleep::Add("Sticker album", "AlbumDialog");
//     Asleep::Add("Letter of thanks", [] { Game()->MailSystem()->AddMailAndOpen(...); });
// In a player's game that does nothing.
namespace Asleep {

// In a run for testers; before any class is added.
inline bool isListed = false;

struct Row {
    const char* name;
    void (*open)();
    const char* window; // its id, where `open` is null
    void Open() const;
};

void Add(const char* name, void (*open)());
void Add(const char* name, const char* window);
const std::vector<Row>& Rows();

} // namespace Asleep
