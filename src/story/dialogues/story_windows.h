#pragma once
#include "ui/windows/base_dialog.h"

class CustomWindowQueue;
class HalfFigure;
namespace engine {
class Image;
class Text;
} // namespace engine

// The heroine beside another window. She shows what she thinks of it, and then calms down.
class CharacterSpineDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<CharacterSpineDialog>& c);
    void ShowOrvinaHappy(bool rightSide, bool smallOrvina) { Show(rightSide, smallOrvina, "laugh wave", "joy"); }
    void ShowOrvinaSad(bool rightSide, bool smallOrvina) { Show(rightSide, smallOrvina, "sad", "worry"); }
    void ShowOrvinaDefault(bool rightSide, bool smallOrvina) { Show(rightSide, smallOrvina, "talk", "smile"); }
    void HideCharacter() { Close(); }
    void UpdateCharacterScale();
    void FlipChatacter(bool isRightSideCharacter);

    void OnFrame() override { UpdateCharacterScale(); }

private:
    void Show(bool rightSide, bool smallOrvina, std::string first, std::string then);
    Routine Act(std::string first, std::string then);

    Ref<SceneObject> rootTr;
    Ref<HalfFigure> characterSpine;
    Vector2 smallCharacterSize{1.1f, 1.1f}, tabletCharacterSize{1.3f, 1.3f}, defaultCharacterScale{1.1f, 1.1f};
    float aspeckToCheck = 1.34f; // narrower screens are tablets
    bool isSmallOrvina = false;
};

// Plays the scenario that its first parameter names when its turn in the queue comes, and keeps later windows waiting
// until that is over. Forced into the queue with a CustomWindowQueue as the second, it waits for that one instead.
class CutSceneDialog : public BaseDialog {
public:
    // It closes with the last hold.
    [[nodiscard]] Hold KeepOpen() { return kept.Take(); }
    void OnCreateDialog() override { kept.onChanged.Add(this, &CutSceneDialog::OnKept); }
    void ForceOpenInQueue(PopupCallback onClose, Params param) override;
    void OnOpen(const Params& param) override;
    void Close() override;
    void TryCloseWindowByEscapeButton() override {}
    bool CanBeClosed() const;

private:
    void OnKept(bool isKept);
    void OnScenesOver();
    void TryToClose();

    std::vector<Shared<CustomWindowQueue>> customWindowQueue;
    Hold scene; // until it has played
    Holds kept;
};

// The photo with which a day ends; its parameter is the day's name.
class StoryPhotoDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<StoryPhotoDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Image> photo;
    Ref<engine::Text> title, caption;
};
