#pragma once
#include "prelude.h"

class SavesData;
struct SaveLoadRespDTO;

// The one place that decides which of two gardens goes on: this device's, or what the server has answered.
enum class Garden { Mine, Theirs, Ask };
// `shared` names the save that this device last sent there or took from there.
Garden Which(const SavesData* mine, const SaveLoadRespDTO& theirs, const std::string& shared);

// That name, and the story's day in that save, across starts. They change with every upload, so they wait for the next
// preferences that are worth a write.
namespace SharedSave {
constexpr const char* DayKey = "shared_gains"; // among the preferences
std::string Name();
void SetName(const std::string& name, int day = 0);
} // namespace SharedSave
