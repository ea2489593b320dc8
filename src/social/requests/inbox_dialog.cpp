/*
 * Runs the counter where gifts, wishes, letters and packs lie. A press on a row goes to
 * UILivesInboxContainer, which marks the request as busy, checks the connection, asks the server
 * and, on a Yes, lets Taken remove it and show the gain. Taking all walks the same path one
 * request after another, adds up the energy and shows it once at the end. The requests themselves
 * belong to RequestsManager; the container redraws from there and raises OnChanged, by which
 * LivesInboxDialog sets its blocks and its button.
 */
#include "social/requests/inbox_dialog.h"

#include "analytics/builders/rewards.h"
#include "data/connection/internet_reachability_check.h"
#include "data/language/language.h"
#include "data/language/localization_utils.h"
#include "economy/flights/flight_space.h"
#include "economy/gifts.h"
#include "economy/hud_counters.h"
#include "engine/text/typed.h"
#include "persistence/storage_controller.h"
#include "social/friends/player_picture.h"
#include "social/requests/messages_manager.h"
#include "social/requests/requests_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

// A letter carries no product, so the source is checked before the type is asked.
static bool IsEnergy(const RequestInfo& request) {
    return request.product.Source() && request.product.Type() == RewardType::Energy;
}
static std::string PostText(const char* key) { return Language::Get(key, "Facebook"); }
static Ref<BaseDialog> Inbox() { return Windows()->GetWindow(UIConstants::DIALOG_LIVES_INBOX); }

// ---- Rows

void UIRequestItem::Describe(ClassInfo<UIRequestItem>& c) {
    c.Base<Component>();
    FIELDS(c, InboxContainer, avatarIcon, nameText, operationText, takeText, gift);
    METHODS(c, OnButtonClick);
}

void UIRequestItem::SetInteractable(bool interactable) {
    const Ref<engine::CanvasGroup> group = Get<engine::CanvasGroup>();
    group->SetInteractable(interactable);
    group->SetAlpha(interactable ? 1 : 0.5f);
}

void UIRequestItem::ShowSender() {
    const auto* const request = dynamic_cast<const ServerRequestInfo*>(Origin().get());
    nameText->SetText(engine::AsTyped(request->name));
    // The row may get another request before the picture is there. The captured origin lets the
    // check say whether the row still shows the one for which the picture was asked.
    PlayerPicture::Show(avatarIcon, request->aid, request->fbid, [this, mine = Origin()] { return Origin() == mine; });
    // The busy mark belongs to the request and not to the row, so it has to be applied anew
    // whenever a row gets its origin.
    SetInteractable(!InboxContainer->IsBusy(request));
}

void UIServerRequestItem::Describe(ClassInfo<UIServerRequestItem>& c) {
    c.Base<UIRequestItem>();
    FIELDS(c, take, takeSprite, giveSprite);
}

void UIServerRequestItem::OnOriginSet() {
    const auto* const request = dynamic_cast<const ServerRequestInfo*>(Origin().get());
    ShowSender();
    operationText->SetText(PostText(request->isRequest ? "LivesInbox.ItemSendLabel" : "LivesInbox.ItemAcceptLabel"));
    take->SetSprite(request->isRequest ? giveSprite : takeSprite);
    takeText->SetLook(request->isRequest ? "button_gold" : "button_green");
    takeText->SetText(PostText(request->isRequest ? "LivesInbox.Give" : "LivesInbox.Accept"));
    gift->SetOrigin(request->product);
    gift->SetAmount(request->count);
}

void UIServerRequestItem::OnButtonClick() { InboxContainer->Take(Origin().As<ServerRequestInfo>()); }

void UIServerLetterItem::OnOriginSet() {
    ShowSender();
    operationText->SetText(Origin().As<ServerLetterInfo>()->GetText());
}

void UIServerLetterItem::OnButtonClick() {
    const auto letter = Origin().As<ServerLetterInfo>();
    if (InboxContainer->IsBusy(letter.get())) return;
    letter->Accept({});
    InboxContainer->Taken(letter); // read is read, whatever the server says
}

void UIGiftRequestItem::OnOriginSet() {
    const Products::Product& product = Origin()->product;
    nameText->SetText(
        LocalizationUtils::GetPluralizedFormat("Gift." + product.Source()->Id(), "Match3", product.Count()));
    operationText->SetText(PostText("LivesInbox.ItemAcceptLabel"));
    gift->SetOrigin(product);
    gift->SetActiveAmountText(false);
}

void UIGiftRequestItem::OnButtonClick() {
    // Held in a variable of its own, because Taken redraws the list and this row may then have
    // another origin.
    const Shared<RequestInfo> pack = Origin();
    if (!pack->product.CanBeUsed()) return;
    pack->product.Use();
    InboxContainer->Taken(pack);
}

// ---- The list

void UILivesInboxContainer::Describe(ClassInfo<UILivesInboxContainer>& c) {
    c.Base<LongList<UIRequestItem, Shared<RequestInfo>>>();
    FIELDS(c, letterTemplate, packTemplate);
}

const Ref<UIRequestItem>& UILivesInboxContainer::TemplateFor(const Shared<RequestInfo>& request) const {
    // Packs are told apart first, then letters. A letter is a ServerRequestInfo as well, so the
    // plain template is what remains for gifts and wishes.
    if (dynamic_cast<const PackRequestInfo*>(request.get())) return packTemplate;
    return dynamic_cast<const ServerLetterInfo*>(request.get()) ? letterTemplate : elementTemplate;
}

void UILivesInboxContainer::UpdateContainer() {
    const auto& manager = RequestsManager::CreateInstance(true);
    // busy holds bare pointers. Those whose request has left the manager must go, or a later
    // request at the same address would count as busy.
    std::erase_if(busy, [&](const RequestInfo* one) {
        return std::ranges::find(manager->Requests, one, &Shared<RequestInfo>::get) == manager->Requests.end();
    });
    Show(manager->Requests);
    OnChanged.Raise();
}

void UILivesInboxContainer::SetBusy(const RequestInfo* request, bool isBusy) {
    // Removing first means that a request never stands in the list twice, even when Take and then
    // Accept both mark it.
    std::erase(busy, request);
    if (isBusy) busy.push_back(request);
    Foreach([request, isBusy](const Ref<UIRequestItem>& row) {
        if (row->Origin().get() == request) row->SetInteractable(!isBusy);
    });
}

// Finishes whatever was taken. A gift is something with a product that isn't a wish; letters have
// no product, and with wishes the player is the one who gives. Only gifts are tracked as rewards.
void UILivesInboxContainer::Taken(const Shared<RequestInfo>& request) {
    const auto* const sent = dynamic_cast<const ServerRequestInfo*>(request.get());
    const bool isGift = request->product.Source() && !(sent && sent->isRequest);
    if (!isGift) FlightSpace::Sound("letter_stamped"); // a gift comes with a window, which has a sound of its own
    // The sparkle needs the row's place on the screen, so it comes before the list is redrawn.
    if (sent && sent->isRequest)
        Foreach([&](const Ref<UIRequestItem>& row) {
            if (row->Origin() == request && row->IsActive())
                FlightSpace::ShowEffect("sparkle", FlightSpace::PlaceOf(&row->Object()));
        });
    request->Remove();
    if (isGift) AnalyticsUtils::TrackRewards({request->product}, "MailBox");
    const bool isEnergy = isGift && IsEnergy(*request);
    // While all are being taken, only the sum grows: gifts of 5, 5 and 3 end in one flight of 13.
    // The redraw is left to TakeNext as well.
    if (isEnergy && takesAll) {
        together += request->product.Count();
        return;
    }
    // Must come before UpdateContainer, for the energy starts from the row, which the redraw takes
    // away.
    if (isEnergy) FlyEnergy(request->product.Count(), request.get());
    UpdateContainer();
    if (!isGift || isEnergy || !Inbox()->IsOpened()) return; // outside the post's window, the counters show it
    // Runs when the reward's window is done, and brings the post back only if something still lies
    // there.
    const auto comeBack = [] {
        if (!RequestsManager::Instance()->Requests.empty()) Inbox()->OpenInQueue();
    };
    Gifts::Present({request->product}, {.window = UIConstants::DIALOG_BOX_REWARD_DIALOG, .done = comeBack});
    Inbox()->Close();
}

// Without a window of its own: it flies from where it lay, if that is in sight.
void UILivesInboxContainer::FlyEnergy(int energy, const RequestInfo* from) {
    if (energy <= 0) return;
    if (!Inbox()->IsOpened()) return HudCounters::ShowBalance(HudCounters::Energy);
    const std::vector<Products::Product> gain{Products::Of(RewardType::Energy, energy)};
    bool flies = false;
    Foreach([&](const Ref<UIRequestItem>& row) {
        if (flies || !row->gift || (from && row->Origin().get() != from)) return;
        flies = true;
        // Lets go of what an earlier flight held and takes hold anew, so that the energy counter
        // stays back until the latest flight has landed too.
        counter.clear();
        counter.push_back(HUDWindow::Away(TopHUDConstraints::ENERGY, BotHUDConstrains::ALL));
        counter.push_back(HudCounters::HoldBack(HudCounters::Energy));
        ++inTheAir;
        const Ref<UIBaseProduct> view = row->gift->CopyFor(gain.front(), &Inbox()->Object());
        view->Object().SetPosition(row->gift->Object().Position());
        view->Fly({this, [this, view] {
                       if (view) view->Object().Destroy();
                       // With two flights in the air the first landing leaves 1 and changes
                       // nothing; the second leaves 0 and frees the counter.
                       if (--inTheAir == 0) counter.clear();
                   }});
    });
    if (!flies) HudCounters::ShowBalance(HudCounters::Energy);
}

// Only gifts of energy that can be used now. Wishes, letters, packs and other products wait for a
// press of their own.
static bool CanBeTaken(const Shared<RequestInfo>& request) {
    const auto* const sent = dynamic_cast<const ServerRequestInfo*>(request.get());
    return sent && !sent->isRequest && IsEnergy(*sent) && sent->product.CanBeUsed();
}

// For a single gift the button on its row is enough.
bool UILivesInboxContainer::CanTakeMany() const {
    return !takesAll && std::ranges::count_if(RequestsManager::Instance()->Requests, CanBeTaken) > 1;
}

// Whoever hears nobody learns it at once, and the post closes.
void UILivesInboxContainer::IfOnline(Action<bool> then) {
    // `then` hears the result before any window changes, so the busy marks and the run over all
    // are already settled when the post closes.
    const auto goOn = [then](bool online) {
        then(online);
        if (online) return;
        const Ref<BaseDialog> lost = Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION);
        if (!lost->IsOpened()) lost->Open({}, {TypeMessage::CheckConnection});
        Inbox()->Close();
    };
    InternetReachabilityCheck(0.25f, 2, {this, goOn}).CheckReachability(true);
}

void UILivesInboxContainer::Take(const Shared<ServerRequestInfo>& request) {
    if (IsBusy(request.get())) return;
    // Marked before the connection is checked, so that a second press in the meantime does
    // nothing.
    SetBusy(request.get(), true);
    IfOnline([this, request](bool online) {
        // A wish costs the player no room, so CanBeUsed is asked only for gifts.
        if (online && (request->isRequest || request->product.CanBeUsed()))
            Accept(request);
        else
            SetBusy(request.get(), false);
    });
}

void UILivesInboxContainer::Accept(const Shared<ServerRequestInfo>& request) {
    // TakeNext comes here without passing through Take, so the mark is set here too.
    SetBusy(request.get(), true);
    request->Accept({this, [this, request](Claim::Answer answer) {
                         const bool isHeard = answer != Claim::Answer::Silence;
                         SetBusy(request.get(), false);
                         // Has to come before TakeNext, which searches the list again and, at the
                         // end, shows the sum that Taken has added up. A No leaves the request
                         // where it is and opens no window.
                         if (answer == Claim::Answer::Yes) Taken(request);
                         if (!isHeard && Inbox()->IsOpened()) Windows()->GetWindow("PostIsLostDialog")->Open();
                         if (takesAll) TakeNext(isHeard);
                     }});
}

void UILivesInboxContainer::TakeAll() {
    if (!busy.empty() || takesAll) return;
    // Serves as the flag for the run as well as holding what SaveHere returned, until TakeNext
    // releases it.
    takesAll = Save()->SaveHere();
    // Hides the button at once, since CanTakeMany is false during the run.
    OnChanged.Raise();
    IfOnline({this, &UILivesInboxContainer::TakeNext});
}

// Until nothing is left, or nobody answers.
void UILivesInboxContainer::TakeNext(bool isHeard) {
    const auto& requests = RequestsManager::Instance()->Requests;
    const auto next = std::ranges::find_if(requests, CanBeTaken);
    // Each step starts the next from its answer, so only one request is under way at a time.
    if (isHeard && next != requests.end()) return Accept(next->As<ServerRequestInfo>());
    // Released before the redraw below, whose OnChanged asks CanTakeMany again.
    takesAll.Release();
    Save()->SaveAll(true);
    // The rows must still be there for the flight. The sum is set back to 0 for the next run, and
    // a sum of 0 shows nothing.
    FlyEnergy(std::exchange(together, 0), nullptr);
    UpdateContainer();
}

// ---- The counter

void LivesInboxDialog::Describe(ClassInfo<LivesInboxDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, requestList, lostConnectionBlock, nothingBlock, takeAllButton);
    METHODS(c, ProcessAll);
}

void LivesInboxDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    MessagesManager::Instance()->onGotGifts.Add(this, &LivesInboxDialog::OnGotGifts);
    // Added before the first fill, because that raises OnChanged, which sets the empty block and
    // the button.
    requestList->OnChanged.Add(this, &LivesInboxDialog::OnListChanged);
    OnGotGifts(true);
}

void LivesInboxDialog::Close() {
    // Undoes what OnOpen added; otherwise the closed dialog would go on hearing both events.
    MessagesManager::Instance()->onGotGifts.RemoveAll(this);
    requestList->OnChanged.RemoveAll(this);
    BaseDialog::Close();
}

void LivesInboxDialog::OnGotGifts(bool success) {
    // Set before the list is filled, as OnListChanged looks at this block: "nothing here" must not
    // show while the connection is lost.
    lostConnectionBlock->SetActive(!success);
    if (success) requestList->UpdateContainer();
}

void LivesInboxDialog::OnListChanged() {
    nothingBlock->SetActive(!lostConnectionBlock->IsActiveSelf() && requestList->Origins().empty());
    takeAllButton->SetActive(requestList->CanTakeMany());
    RequestsManager::Instance()->ReadLetters();
}
