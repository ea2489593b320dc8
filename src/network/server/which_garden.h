#pragma once
#include "prelude.h"

class SavesData;
struct SaveLoadRespDTO;

// The one place that decides which of two gardens goes on: this device's, or what the server has answered.
enum class Garden { Mine, Theirs, Ask };
// `shared` names the save that this device last sent there or took from there.
Garden Which(const SavesData* mine, const SaveLoadRespDTO& theirs, const std::string& shared);

// The story's day, and all that goes up or down by playing: where it is the same, nobody has lost or won a thing.
std::string GainsIn(const SavesData& save);

// That name, and what there was in that save, across starts. It changes with every upload, so it waits for the next
// preferences that are worth a write.
namespace SharedSave {
constexpr const char* GainsKey = "shared_gains"; // among the preferences
std::string Name();
std::string Gains();
void SetName(const std::string& name, const std::string& gains = {});
} // namespace SharedSave
