/*
 * Small tools for testers: they write parts of the save as text, show a letter, try a login, clear
 * or decrypt old save files and check a number. The four key tests pass their data through
 * TestSerialization to WritePlain, where the decrypter ends too, and both write only while cheats
 * are enabled. The tools share no variables, but they do share files: ResetPr deletes the
 * "data.json" that Decrypt reads, so decrypting has to come first.
 */
#include "devtools/test_tools.h"

#include "core/cipher/string_cipher.h"
#include "core/game/game_controller.h"
#include "core/settings/resource_manager.h"
#include "devtools/cheats/game_speed_control.h"
#include "economy/mail/mail_system.h"
#include "engine/files/files.h"
#include "engine/formats/records.h"
#include "engine/input/input.h"
#include "engine/text/base64.h"
#include "engine/text/number.h"
#include "engine/ui/input_field.h"
#include "network/backend/server.h"
#include "persistence/local_storage.h"
#include "persistence/location/location_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"
#include "social/friends/friends_platform.h"
#include "ui/windows/ui_main_controller.h"

// Only its owner may read it, and the log, which may be sent to the makers, has none of it.
static void WritePlain(const std::string& file, const std::string& text) {
    // The name is joined to the folder as it is, so callers begin it with a slash.
    engine::Files::Write(engine::Files::DataFolder() + file, text, {.ownerOnly = true});
}

// ---- The save

void TestSave::OnFrame() {
    // While the keyboard is shown the letters belong to a text field, and typing a "k" must not
    // write the save.
    if (engine::Input::IsKeyboardShown()) return;
    const std::pair<char, void (*)()> tests[] = {{'k', Test1}, {'l', Test2}, {'j', Test3}, {'h', Test4}};
    for (const auto& [key, test] : tests)
        if (engine::Input::KeyDown(engine::Key(key))) test();
}

// Works for any type that has a record description. The file holds the data as JSON, then a line
// with the size in bytes and the MessagePack form in base64. Each call writes the same file, so
// only the last test's output remains.
template <class T> static void TestSerialization(const T& data) {
    if (!GameSpeedControl::IsCheatsEnable()) return;
    std::string bytes;
    engine::WriteMessagePack(bytes, engine::TypeOf<T>(), &data);
    WritePlain("/test_save.txt", engine::WriteJson(engine::TypeOf<T>(), &data, engine::RecordStyle::Json) + "\n" +
                                     std::to_string(bytes.size()) + " " + engine::ToBase64(bytes) + "\n");
    Log::Info("test_save.txt has " + std::to_string(bytes.size()) + " bytes of the save");
}

void TestSave::Test1() {
    const Shared<SavesData>& saved = GlobalStorageController::Storage().GetLocalSaves();
    if (!saved) return;
    SavesData copy;
    // Going through MessagePack gives a copy with blocks of its own. Taking the tokens out below
    // therefore leaves the live save as it was.
    engine::FromMessagePack(engine::ToMessagePack(*saved), copy);
    copy.progress->pushNotificationRewardTokens = nullptr; // a token pays its reward to whoever has it
    TestSerialization(copy);
}

void TestSave::Test2() {
    const Shared<SavesData>& saved = GlobalStorageController::Storage().GetLocalSaves();
    if (!saved) return;
    // A save that is empty but for one block. The block is shared with the live save, which is
    // fine as it is only read.
    SavesData places;
    places.lb = saved->lb;
    TestSerialization(places);
}

// Null if there is no save or a block on the way is missing or empty. A result has at least one
// quest, which Test4 relies on when it takes the front. It points into the live save, so it should
// be used at once and not kept.
static const QuestSubBlock* FirstQuests() {
    const Shared<SavesData>& saved = GlobalStorageController::Storage().GetLocalSaves();
    if (!saved || !saved->qb || !saved->qb->subBlocks || saved->qb->subBlocks->empty()) return nullptr;
    const QuestSubBlock& first = saved->qb->subBlocks->front();
    return first.quests && !first.quests->empty() ? &first : nullptr;
}

void TestSave::Test3() {
    if (const QuestSubBlock* quests = FirstQuests()) TestSerialization(*quests);
}
void TestSave::Test4() {
    if (const QuestSubBlock* quests = FirstQuests()) TestSerialization(quests->quests->front());
}

// ---- Letters

void TestRewardPopup::TestAddMail(const std::string& mailId) { Game()->MailSystem()->AddMail(mailId); }

// The letter must already be known to the mail system. An unknown id is logged as an error, and a
// letter without a window is left alone, as there is nothing to open.
void TestRewardPopup::Test(const std::string& mailId) {
    const Shared<Mail> mail = Game()->MailSystem()->GetMailById(mailId);
    if (!mail) return Log::Error("Mail == null");
    if (mail->WindowId.empty()) return;
    if (!Windows()->GetWindow(mail->WindowId).As<UIBaseMailPopup>()) {
        Game()->MailSystem()->AddMailAndOpenInQueue(mail, {}); // claimed already
        return Windows()->AutoCloseAllWindow();
    }
    // The callback holds the letter by value, so it is still there to be claimed however long the
    // window stays open.
    Game()->MailSystem()->AddMailAndOpen(
        mail, [mail](PopupCallbackParameters) { Game()->MailSystem()->ClaimMail(mail, true); });
}

// ---- The fence

void TestNewServer::StartWithFB() { OverTheFence().LoginToFbWithInternetChecking({}, Action<bool>(OnFBLogin)); }
void TestNewServer::OnFBLogin(bool succes) { Log::Info(std::string("OnFBLogin: ") + (succes ? "True" : "False")); }

// ---- Saves of older versions

void ResetProgress::ResetPr() {
    // Logging out needs both controllers. The files are deleted whether they exist or not.
    if (Server::HasInstance() && SocialController::HasInstance()) OverTheFence().FacebookLogout();
    for (const char* file : {"/data.json", "/settings.xml"}) engine::Files::Delete(engine::Files::DataFolder() + file);
}

// Does nothing if the old file can't be read or cheats are off. If the text can't be decrypted, no
// "out.json" is written and one from an earlier run stays.
void SavesDecrypter::Decrypt() {
    const std::optional<std::string> old = engine::Files::Read(engine::Files::DataFolder() + "/data.json");
    if (!old || !GameSpeedControl::IsCheatsEnable()) return;
    const auto& passPhrase = ResourceManager::GetResource<CipherSettings>("CipherSettings")->cachesPassPhrase;
    if (const auto plain = EncryptStringSample::StringCipher::DecryptText(*old, passPhrase))
        WritePlain("/out.json", *plain);
}

// ---- A level's number

void CheatTool::Describe(ClassInfo<CheatTool>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _match3Level, _status);
    METHODS(c, Change);
}

void CheatTool::Change() {
    // Only receives the parsed number. The answer depends on whether the parse succeeds, and no
    // level is started.
    int level = 0;
    _status->SetText(engine::ParseNumber(_match3Level->GetText(), level) ? "OK !" : "NOT A NUMBER !");
}
