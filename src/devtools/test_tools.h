#pragma once
#include "ui/windows/base_dialog.h"

namespace engine {
class InputField;
class Text;
} // namespace engine

// Small tools that try one part of the game by itself. What they write lies in the data folder.

// The save as plain text, for testers: K writes all of it, L the places, J the quests, H the first of them.
class TestSave : public Component {
public:
    void OnFrame() override;
    static void Test1();
    static void Test2();
    static void Test3();
    static void Test4();
};

namespace TestRewardPopup {
void TestAddMail(const std::string& mailId); // to the inbox
void Test(const std::string& mailId);        // in its window; claimed when that closes
} // namespace TestRewardPopup

namespace TestNewServer {
// Over the fence, without a reward; the log tells how it went.
void StartWithFB();
void OnFBLogin(bool succes);
} // namespace TestNewServer

namespace ResetProgress {
// Deletes the saves of older versions; today's stays.
void ResetPr();
} // namespace ResetProgress

namespace SavesDecrypter {
// "data.json" of older versions as plain text: "out.json".
void Decrypt();
} // namespace SavesDecrypter

// Says whether a text would do as the number of a match-3 level.
class CheatTool : public BaseDialog {
public:
    static void Describe(ClassInfo<CheatTool>& c);
    void Change();

private:
    Ref<engine::InputField> _match3Level;
    Ref<engine::Text> _status;
};
