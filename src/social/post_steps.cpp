/*
 * Lets a journey put parcels into the RequestsManager, log in at the fence and check what came of
 * it. AddPostSteps registers everything by name: plain steps finish within their call, long steps
 * are routines that wait frame by frame, and questions compare the present state with the expected
 * word. A long step reports failure by throwing. The same call also fills the Asleep list, whose
 * entries open a window by its name or run a small function.
 */
#include "social/post_steps.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/language/language.h"
#include "devtools/cheats/asleep.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/app/journey.h"
#include "engine/draw/camera.h"
#include "engine/text/pieces.h"
#include "engine/ui/image.h"
#include "network/server/game_server.h"
#include "services/games_service/prize_shelf.h"
#include "services/native_dialog/native_dialog.h"
#include "services/social_network/fence_sheet.h"
#include "social/achievements/games_platforms.h"
#include "social/friends/friends_platform.h"
#include "social/invites/invitation_dialog.h"
#include "social/requests/inbox_messages.h"
#include "social/requests/requests_manager.h"
#include "social/sharing/sharing_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Reads the sender, then the verb, and leaves the rest of the line in `rest`. "Greta gives 5"
// becomes a parcel from Greta with a count of 5. A verb other than "writes" or "asks" is taken as
// giving, and the rest must then begin with a number, or std::stoi throws.
static void PutParcel(const std::string& text) {
    std::string_view rest = text;
    const std::string from(engine::TakeUntil(rest, ' ')), how(engine::TakeUntil(rest, ' '));
    // Lives as long as the program, so that each parcel gets a user and a date of its own, also
    // across several steps.
    static int date = 0;
    const auto& manager = RequestsManager::CreateInstance(true);
    Shared<ServerRequestInfo> parcel;
    if (how == "writes") {
        const auto letter = MakeShared<ServerLetterInfo>();
        // The raw text stays in message, and the same text is read into info within one statement.
        letter->info = ServerLetterInfo::Read(letter->message = std::string(rest));
        parcel = letter;
    } else {
        parcel = MakeShared<ServerRequestInfo>();
        parcel->product = manager->Settings()->DefaultProducts().front().Clone(std::stoi(std::string(rest)));
        parcel->productId = parcel->product.Source()->ProductId();
        parcel->count = parcel->product.Count();
        parcel->isRequest = how == "asks";
    }
    parcel->name = from;
    // The first parcel gets user 1000001. The counter goes up here, before the face and the date
    // below make use of it.
    parcel->user = 1'000'000 + ++date;
    // Stays between 1 and 23: the first parcel gets 2, the 23rd gets 1.
    parcel->aid = date % 23 + 1;
    parcel->date = date;
    manager->AddRequests({parcel});
}

// Goes through the real sheet: it fills in the name field and confirms, as a player would. The
// sheet must exist as soon as LoginToFb returns, for it is looked up without waiting.
static Routine SayHello(std::string name) {
    OverTheFence().LoginToFb({});
    const Ref<FenceSheet> sheet = engine::World::Get().FindFirst<FenceSheet>();
    sheet->Object().FindBelow("name")->Get<engine::InputField>()->SetText(name);
    sheet->OnYes();
    // Gives up after 600 frames, so a silent server can't hold the journey for ever.
    for (int frame = 0; frame < 600 && !OverTheFence().IsLoggedIn(); ++frame) co_await NextFrame();
    if (!OverTheFence().IsLoggedIn()) throw std::runtime_error("nobody answers at the fence");
    // A log-in may bring up a window with a reward, which would stand in the way of the steps that
    // follow.
    const Ref<BaseDialog> thanks = Windows()->GetWindow(UIConstants::DIALOG_REWARD_RECEIVED);
    if (thanks->IsOpened()) thanks->Close();
}

static Routine CountFriends(std::string expected) {
    // Shared with the callback, since the answer may come after this routine has given up and its
    // locals are gone. -1 means that nobody has answered yet; a null reply counts as no friends.
    const auto count = std::make_shared<int>(-1);
    GameServer::Instance().Invite->RequestFriendsList(
        [count](Shared<ConnectFriendResponse> reply) { *count = reply ? int(reply->friends.size()) : 0; });
    for (int frame = 0; frame < 600 && *count < 0; ++frame) co_await NextFrame();
    if (*count != std::stoi(expected)) throw std::runtime_error("there are " + std::to_string(*count) + " friends");
}

// An entry with a name is for a window that opens without further ado. A function is used where
// the window needs parameters or made-up content, or where there is no window of the game's own to
// open.
static void ListSleepingPost() {
    Asleep::Add("Energy for coins", "MoreLivesDialog");
    Asleep::Add("The energy is full", "LivesFullDialog");
    Asleep::Add("Energy among friends", "LivesDialog");
    Asleep::Add("A second inbox", [] {
        // The rows are made up here, one of each kind of message, so no server has to send any.
        const Ref<InboxDialog> inbox = Windows()->GetWindow<InboxDialog>("InboxDialog");
        inbox->Open();
        inbox->Messages()->Init();
        inbox->Messages()->UpdateContainer(
            {MakeShared<LivesInboxMessage>(ConnectFriendResponse::FriendInfo{7, "", "Greta", "5"}),
             MakeShared<RouletteInboxMessage>("chest", 2), MakeShared<InfLivesInboxMessage>(3)});
    });
    Asleep::Add("Invite somebody? Between two levels", "InviteDialog");
    Asleep::Add("Invite somebody? In the garden", "UIInviteFriendsWindow");
    Asleep::Add("Friends by chance", [] {
        const Ref<InvitationDialog> friends =
            Windows()->GetWindow<InvitationDialog>(UIConstants::DIALOG_INVITATION_DIALOG);
        friends->Open();
        // By then the server has answered.
        InvokeHelper::Invoke({friends.Get(), &InvitationDialog::GenerateNeighbors}, 2);
    });
    Asleep::Add("Behind the fence's log-in", "FacebookBackgroundDialog");
    Asleep::Add("Follow us", "FollowUsDialog");
    Asleep::Add("Coins for a new version", [] { Windows()->GetWindow("GameUpdateDialog")->Open({}, {50}); });
    // Players have a button for that on the won level's window, and no window comes by itself.
    Asleep::Add("Tell somebody of a hard level", "ShareMotivationDialog");
    Asleep::Add("Share a picture of the garden", [] {
        // The picture must be finished before it can be shared, so Share is called from the
        // callback of the screenshot, with the same file name.
        const auto& sharing = SharingManager::Instance();
        sharing->StartRoutine(
            sharing->GetScreenShot("shared.png", engine::Camera::Main(), true, [](Shared<engine::Texture>) {
                SharingManager::Instance()->Share(Language::Get("Game.Name", "Predefined"), "",
                                                  Language::Get("Share.Invite.Title", "Common"), "shared.png", {});
            }));
    });
    Asleep::Add("The prize shelf: sign in", [] { GplayServices::InitAndConnect(true); });
    Asleep::Add("What stands on the prize shelf", [] {
        // Without a sign-in the text begins with a note saying so, and whatever the shelf still
        // lists follows it.
        std::string prizes = PrizeShelf::IsSignedIn() ? "" : "Nobody is signed in. ";
        for (const auto& [id, percent] : PrizeShelf::Achievements()) prizes += id + "  ";
        for (const PrizeShelf::Score& score : PrizeShelf::Scores())
            prizes += score.board + " " + std::to_string(score.best) + "  ";
        NativeDialog::Show("The Prize Shelf", prizes, "OK", "OK", {});
    });
}

void AddPostSteps() {
    using engine::Journey;
    Journey::AddStep("parcel", PutParcel);
    Journey::AddQuestion("parcels", [](const std::string& count) {
        const auto& manager = RequestsManager::CreateInstance(true);
        // "some" is for a counter where the server's own parcels lie too and the exact number
        // isn't known; any other word must be a number.
        return count == "some" ? !manager->Requests.empty() : int(manager->Requests.size()) == std::stoi(count);
    });
    Journey::AddLongStep("fence", SayHello);
    // Each word but "open" asks for the opposite, so "expect fence closed" holds while nobody is
    // logged in.
    Journey::AddQuestion("fence",
                         [](const std::string& how) { return OverTheFence().IsLoggedIn() == (how == "open"); });
    // The player's own, on the stamp in his settings.
    Journey::AddQuestion("face", [](const std::string& sprite) {
        const Ref<SceneObject> stamp = engine::World::Get().Find("SettingsDialog/avatarView");
        // A stamp that isn't found gives false, not an error.
        return stamp && stamp->Get<engine::Image>()->GetSprite()->Name() == sprite;
    });
    Journey::AddLongStep("friends", CountFriends);
    Journey::AddNumber("friendhearts", [] { return Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Frendies); });
    ListSleepingPost();
}
