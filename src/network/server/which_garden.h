#pragma once
#include "prelude.h"

class SavesData;
struct SaveLoadRespDTO;

// The one place that decides which of two gardens goes on: this device's, or what the server has answered.
enum class Garden { Mine, Theirs, Ask };
// `shared` names the save that this device last sent there or took from there.
Garden Which(const SavesData* mine, const SaveLoadRespDTO& theirs, const std::string& shared);

// That name, across starts. It changes with every upload, so it waits for the next preferences that are worth a write.
namespace SharedSave {
std::string Name();
void SetName(const std::string& name);
} // namespace SharedSave
