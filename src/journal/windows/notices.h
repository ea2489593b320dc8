#pragma once
#include "story/conditions/chest_unlocker_node.h"
#include "ui/windows/base_dialog.h"

// Small windows round the journal, each with one thing to say.

namespace engine {
class Image;
class RectTransform;
class Text;
} // namespace engine

// Leads to a level, where keys are won.
class NotEnoughKeysDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<NotEnoughKeysDialog>& c);
    void ButtonContinueAction();
    void ButtonCloseAction();
};

// Accepted: keys pay for the quest. Denied: the player would rather ask friends.
class ConfirmUnlockQuestByKeysDialog : public BaseDialog {};

// How something is won that lies in an event's chest. Opened with the hint, the prize's sprite and the ChestType.
class UnlockConditionHintDialog : public BaseDialog {
public:
    struct ChestHintArtReferences {
        static void Describe(ClassInfo<ChestHintArtReferences>& c);
        ChestType chestType = ChestType::Bronze;
        Ref<engine::Sprite> chest;
    };
    static void Describe(ClassInfo<UnlockConditionHintDialog>& c);
    void OnOpen(const Params& param) override;

private:
    std::vector<ChestHintArtReferences> chestArtArr;
    Ref<engine::Text> tournamentsText, chestText, prizeText;
    Ref<engine::Image> chestImage, prizeImage;
};

// The keys in hand pay for the rest of the story; from now on the rooms pay coins.
class EndofContentDialog : public BaseDialog {
public:
    void TrackWindowOpen() override;
};

// The story is told, and this is what goes on.
class TheEndDialog : public BaseDialog {
public:
    void OnOpen(const Params& param) override;
};

// A bubble at a button whose door is closed; any touch closes it. Opened with the button's object, and perhaps how far
// from it. All doors are open, so only testers see it.
class ComingSoonDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ComingSoonDialog>& c);
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void Close() override { CloseImmediately(); }

private:
    Ref<SceneObject> windowBase;
};

// What comes back to a player whose first chapter begins anew. Opened with a ResetFirstProgressInfoData.
class ResetFirstLocationProgressDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ResetFirstLocationProgressDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<SceneObject> keyObj, coinsObj;
    Ref<engine::Text> keysCount, coinsCount;
};
