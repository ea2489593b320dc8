/*
 * Turns a device without a save into that of a named test player. The player's JSON file is parsed
 * twice: once into a throwaway object for its messages alone, then over a fresh, fixed save that
 * is stored.
 */
#include "devtools/players.h"

#include "data/privacy/privacy_policy_utils.h"
#include "engine/files/files.h"
#include "engine/formats/records.h"
#include "persistence/local_storage.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"

#include <filesystem>

static void SkipPrologue(QuestBlock& quests) {
    constexpr int prologue = 1000; // its number in the story
    CreateIfMissing(quests.subBlocks);
    // Push first, then look the block up again: the pointer is taken only after the list has
    // stopped growing.
    if (!quests.FindSubBlock(QuestState::Complete)) quests.subBlocks->push_back({QuestState::Complete, {}});
    SavedList<int>& done = quests.FindSubBlock(QuestState::Complete)->quests;
    CreateIfMissing(done);
    done->push_back(prologue);
}

void BecomePlayer(const std::string& name) {
    if (HasSave()) throw std::runtime_error("a player is chosen before the game starts");
    // Found from the running program, two directories up, so the working directory doesn't matter.
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::optional<std::string> file = engine::Files::Read(program / "../../tests/players" / (name + ".json"));
    if (!file) throw std::runtime_error("there is no player " + name);
    // Read as content it tells what is misspelt, but would replace whole blocks.
    SavesData checked;
    engine::FromJson(*file, checked, engine::RecordStyle::Content);
    const auto save = MakeShared<SavesData>();
    save->Fix();
    engine::FromJson(*file, *save, engine::RecordStyle::JsonByName);
    // Comes after the file is laid over, which might bring quest blocks of its own.
    if (name != "newcomer") SkipPrologue(*save->qb);
    GlobalStorageController::Storage().SaveUserProgress(save);
    PrivacyPolicyUtils::SetPrivacyPolicyShown(true);
}
