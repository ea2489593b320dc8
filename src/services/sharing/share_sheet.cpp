#include "services/sharing/share_sheet.h"

#include "engine/input/input.h"

void ShareSheet::Share(const std::string&, const std::string& text) {
    engine::Input::SetClipboard(text);
    if (show) show();
}
