#pragma once
#include "economy/views/product_view.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "social/requests/request_info.h"
#include "ui/lists/long_list.h"
#include "ui/windows/base_dialog.h"

class UILivesInboxContainer;

// A letter on Finch's counter. The whole of it can be touched. Rows show now one and now another, so what is under way
// is remembered by the list.
class UIRequestItem : public UIObject<Shared<RequestInfo>> {
public:
    static void Describe(ClassInfo<UIRequestItem>& c);
    virtual void OnButtonClick() = 0;
    void SetInteractable(bool interactable);
    Ref<UILivesInboxContainer> InboxContainer;

protected:
    void ShowSender();
    Ref<engine::Image> avatarIcon;
    Ref<engine::Text> nameText, operationText, takeText;
    Ref<UIBaseProduct> gift;
    friend UILivesInboxContainer;
};

// Somebody gives something, or asks for it.
class UIServerRequestItem : public UIRequestItem {
public:
    static void Describe(ClassInfo<UIServerRequestItem>& c);
    void OnButtonClick() override;

private:
    void OnOriginSet() override;
    Ref<engine::Image> take;
    Ref<engine::Sprite> takeSprite, giveSprite;
};

// Somebody writes.
class UIServerLetterItem : public UIRequestItem {
public:
    void OnButtonClick() override;

private:
    void OnOriginSet() override;
};

// A pack of the player's own that waits.
class UIGiftRequestItem : public UIRequestItem {
public:
    void OnButtonClick() override;

private:
    void OnOriginSet() override;
};

class UILivesInboxContainer : public LongList<UIRequestItem, Shared<RequestInfo>> {
public:
    static void Describe(ClassInfo<UILivesInboxContainer>& c);
    void UpdateContainer(); // with what lies there now

    // ---- What is on its way
    bool IsBusy(const RequestInfo* request) const { return std::ranges::count(busy, request) > 0; }
    void Take(const Shared<ServerRequestInfo>& request); // or give what it asks for
    void TakeAll();                                      // energy, one parcel after the other, and show it together
    void Taken(const Shared<RequestInfo>& request);      // it is gone; who was given something sees it
    bool CanTakeMany() const;
    Event<> OnChanged;

protected:
    const Ref<UIRequestItem>& TemplateFor(const Shared<RequestInfo>& request) const override;

private:
    void IfOnline(Action<bool> then);
    void SetBusy(const RequestInfo* request, bool isBusy);
    void Accept(const Shared<ServerRequestInfo>& request);
    void TakeNext(bool isHeard);
    void FlyEnergy(int energy, const RequestInfo* from);
    Ref<UIRequestItem> letterTemplate, packTemplate;
    std::vector<const RequestInfo*> busy;
    std::vector<Hold> counter; // of energy, raised above the window
    int inTheAir = 0;
    Hold takesAll;    // saves stay here meanwhile: a valley that others share takes only so many calls of each player
    int together = 0; // energy that was taken so
};

class LivesInboxDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<LivesInboxDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;
    void ProcessAll() { requestList->TakeAll(); }

private:
    void OnGotGifts(bool success);
    void OnListChanged();
    Ref<UILivesInboxContainer> requestList;
    Ref<SceneObject> lostConnectionBlock, nothingBlock, takeAllButton;
};
