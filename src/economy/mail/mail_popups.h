#pragma once
#include "economy/booster_type.h"
#include "economy/windows/raised_counters.h"
#include "ui/windows/base_dialog.h"

class Mail;
class MailLetter;
class UIBaseProduct;
namespace engine {
class Text;
}

// Shows a letter with its gift. It grants nothing itself: whoever opened it hears "accepted" however it is closed, and
// claims the letter then, if not before.
class UIBaseMailPopup : public BaseDialog {
public:
    static void Describe(ClassInfo<UIBaseMailPopup>& c);
    void OpenMailPopup(const Shared<Mail>& value, PopupCallback onClose) { Open(std::move(onClose), {value}); }
    void OnContinueButtonClick();
    void Close() override { CloseWindow({PopupCallbackType::Accepted, {}}); }

    void OnOpen(const Params& param) override; // with the letter, or what a MailDialog is opened with
    void ActionCloseDialog() override;
    void ActionCloseDialogImmediately() override;

protected:
    virtual void SetMail(const Shared<Mail>& value);
    virtual void SpawnProducts();
    void SendElements();
    virtual void OnLeaving();

    Shared<Mail> mail;
    Ref<SceneObject> layoutContainer;
    RaisedCounters counters;

private:
    Ref<MailLetter> letter;
    Ref<engine::Text> buttonTextElement;
    std::string buttonTextNoReward = "Ok";
    std::vector<Ref<UIBaseProduct>> views;
};

class UIMissingForNDaysPopup : public UIBaseMailPopup {
    void OnLeaving() override;
};

// Also lists the gifts of the older form, with plus signs between them.
class UIMultiRewardPopup : public UIBaseMailPopup {
    void SpawnProducts() override;
};

class UIDayCompletedRewardPopup : public UIMultiRewardPopup {
public:
    void OnOpen(const Params& param) override;
};

// Its gift flies off as it opens.
class UIChapterCompletedRewardPopup : public UIBaseMailPopup {
public:
    static void Describe(ClassInfo<UIChapterCompletedRewardPopup>& c);
    void SetData(const std::string& id);
    void OnShareButtonClick();
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;

private:
    Ref<SceneObject> shareButton, okButton;
    std::string chapterId;
};

class UIBoosterRewardPopup : public UIBaseMailPopup {
public:
    static void Describe(ClassInfo<UIBoosterRewardPopup>& c);
    Ref<SceneObject> GetBoosterPlacement(BoosterType type) const;

private:
    OrderedMap<BoosterType, Ref<SceneObject>> boosterPlacements;
};
