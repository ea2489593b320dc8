/*
 * Keeps the garden that a player leaves in an encrypted file on the device, and brings back that
 * one or the server's when he returns. Leave() writes the file and clears the owner's name;
 * Enter() weighs the file against what was fetched, stores the winner as the local save and names
 * the new owner. They must run in this order, since they share the one local save and the `Owner`
 * preference.
 */
#include "network/server/left_gardens.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/resource_manager.h"
#include "engine/crypto/crypto.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "engine/text/unicode.h"
#include "network/server/saves_conflict_resolver.h"
#include "network/server/which_garden.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"
#include "sdk/account/quillon_id.h"

namespace {

constexpr const char* Owner = "garden_of"; // a name; none from when a garden leaves until the next one is here
constexpr const char* Guest = "guest";

std::string FileNameOf(const std::string& email) {
    // Lower case first, so that an address typed with other capitals finds the same file; 16 hex
    // digits of the hash stand for the address in the file name.
    return email.empty() ? Guest : engine::ToHex(engine::Sha256(engine::ToLower(email))).substr(0, 16);
}
std::string PathOfLeft(const std::string& name) { return engine::Files::DataFolder() + "/left/" + name; }
const std::string& LeftPassPhrase() {
    return ResourceManager::GetResource<CipherSettings>("CipherSettings")->savePassPhrase;
}

struct Left {
    Shared<SavesData> save;
    std::string shared; // see SharedSave
};

std::optional<Left> ReadLeft(const std::string& path) {
    const std::optional<std::string> cipher = engine::Files::Read(path);
    const auto plain = cipher ? EncryptStringSample::StringCipher::Decrypt(*cipher, LeftPassPhrase()) : std::nullopt;
    if (!plain) return {};
    // The text is a name, a line break, then the save: with the name "ab" the break is at 2 and
    // the save begins at 3. Without a break both positions stop at the end, and the save's part is
    // empty.
    const size_t end = std::min(plain->find('\n'), plain->size());
    Left left{MakeShared<SavesData>(), plain->substr(0, end)};
    try {
        engine::FromMessagePack(std::string_view(*plain).substr(std::min(end + 1, plain->size())), *left.save);
    } catch (const engine::FormatError&) {
        return {};
    }
    // HasMore() and Enter() read these parts without a check.
    return left.save->progress && left.save->qb ? std::optional(left) : std::nullopt;
}

bool HasMore(const Left& left, const SaveLoadRespDTO& there) {
    const std::string name = there.state ? there.state->progress->sync : ""; // none: nobody has been there yet
    // A save of the same name on the server is this very one, so the file adds nothing; otherwise
    // the file wins unless Which() says Theirs, so also where it says Ask.
    return name.empty() ||
           (name != left.save->progress->sync && Which(left.save.get(), there, left.shared) != Garden::Theirs);
}

} // namespace

std::string LeftGardens::WhoPlays() {
    const auto& account = QuillonId::CurrentAccount();
    return account && account->IsRegistered() ? account->internalAccount.email : "";
}

// A guest may also be somebody whose account the valley has lost: the garden stays his.
void LeftGardens::SetOwner() {
    const std::string email = WhoPlays();
    if (!email.empty() || engine::Preferences::GetText(Owner).empty())
        engine::Preferences::SetText(Owner, FileNameOf(email));
}

void LeftGardens::Leave() {
    const std::string owner = engine::Preferences::GetText(Owner);
    LocalStorage& storage = GlobalStorageController::Storage();
    const Shared<SavesData>& save = storage.GetLocalSaves();
    if (owner.empty() || !save) return;
    const std::string plain = SharedSave::Name() + '\n' + *storage.BytesOf(save);
    engine::Files::Write(PathOfLeft(owner), EncryptStringSample::StringCipher::Encrypt(plain, LeftPassPhrase()),
                         {.ownerOnly = true});
    // Cleared only after the file is written; from then on a second Leave() does nothing.
    engine::Preferences::SetText(Owner, "");
    engine::Preferences::Save();
}

bool LeftGardens::Enter(const std::string& email, const ConflictCase& fetched) {
    const std::string name = FileNameOf(email), path = PathOfLeft(name);
    const std::optional<Left> left = ReadLeft(path);
    const bool hasMore = left && HasMore(*left, fetched.serverSave.response);
    if (hasMore) {
        GlobalStorageController::Storage().SaveUserProgress(left->save);
        SharedSave::SetName(left->shared, left->save->qb->currentGlobalDay);
        LocalStorage::SetLastSaveDate(fetched.serverSave.response.date);
    } else {
        SavesConflictResolver::StoreServerSave(fetched);
    }
    engine::Preferences::SetText(Owner, name);
    engine::Preferences::Save();
    // Deleted last, when the winner is stored; a file that couldn't be read stays where it is.
    if (left) engine::Files::Delete(path);
    return hasMore;
}
