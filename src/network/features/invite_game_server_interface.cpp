/*
 * Reads and checks invitation links, and posts the requests that make, list, confirm and end
 * friendships. A launch link passes through `LinkParameter` and `FriendIdFromLink`, and only an id
 * whose signature fits leads to a request. The other calls wrap their arguments in a small body
 * and leave the answer to the caller's callback. `SignatureOf` and `WordOf` are pure calculations
 * that both sides of a link have to agree on, so a change there breaks links already sent.
 */
#include "network/features/invite_game_server_interface.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/crypto/crypto.h"
#include "engine/draw/screen.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "services/dynamic_links/dynamic_links_service.h"

#include <charconv>

// ---- Links

// Of "...?a=1&b=2". The first of a name counts.
static std::string LinkParameter(const std::string& link, std::string_view name) {
    const size_t begin = link.find('?');
    if (begin == link.npos) return {};
    std::string_view query = std::string_view(link).substr(begin + 1);
    // A second question mark ends the query: of "x?f=7?s=1" only "f=7" is read.
    query = query.substr(0, query.find('?'));
    while (!query.empty()) {
        const std::string_view part = query.substr(0, query.find('&'));
        // The last part has no "&" behind it, so the step is held to what is left: for "a=1" that
        // is 3, not 4, and the loop ends.
        query.remove_prefix(std::min(part.size() + 1, query.size()));
        const size_t equals = part.find('=');
        // A part with no "=" or with more than one is passed over, as if it weren't there. In
        // "f=1=2&f=3" the answer for "f" is "3".
        if (equals != part.npos && part.substr(0, equals) == name && part.find('=', equals + 1) == part.npos)
            return std::string(part.substr(equals + 1));
    }
    return {};
}

std::string InviteGameServerInterface::SignatureOf(const std::string& friendId) {
    // The salt follows the id directly, and the id goes in as text, so "7" and "07" have different
    // signatures.
    return engine::ToHex(
        engine::Md5(friendId + ResourceManager::GetResource<CipherSettings>("CipherSettings")->linkSalt));
}

int InviteGameServerInterface::FriendIdFromLink(const std::string& link) {
    const std::string id = LinkParameter(link, "f"), signature = LinkParameter(link, "s");
    int number = 0;
    const auto [end, error] = std::from_chars(id.data(), id.data() + id.size(), number);
    // The whole text has to be one positive int. "12x" stops before its end, an empty text or one
    // too big for an int gives an error, and "-5" is read but refused.
    const bool isNumber = error == std::errc() && end == id.data() + id.size() && number > 0;
    // The signature is made from the id as the link spells it, not from the number read. Only the
    // link's side is lowered, so this relies on `ToHex` writing small letters.
    return isNumber && engine::ToLower(signature) == SignatureOf(id) ? number : -1;
}

std::string InviteGameServerInterface::WordOf(const std::string& key) {
    const auto digest = [](const std::string& text) { return engine::ToHex(engine::Sha256(text)); };
    // Hashes the key, adds the fixed text to the hex digits, hashes again and keeps the first 16
    // digits, which are 64 bits. An empty key gives an empty word rather than the hash of nothing.
    return key.empty() ? "" : digest(digest(key) + " invites").substr(0, 16);
}

// ---- Requests

struct ConnectFriendByIdData {
    int friendsId = 0;
    static void Describe(ClassInfo<ConnectFriendByIdData>& c) { FIELDS(c, friendsId); }
};
struct InvitedByData : ConnectFriendByIdData {
    std::string word; // proves that the friend has sent this link; older links lack it
    static void Describe(ClassInfo<InvitedByData>& c) {
        c.Base<ConnectFriendByIdData>();
        FIELDS(c, word);
    }
};
struct ConnectFriendByIPData {
    std::string os, os_version;
    int screen_width = 0, screen_height = 0;
    static void Describe(ClassInfo<ConnectFriendByIPData>& c) {
        FIELDS(c, os, os_version, screen_width, screen_height);
    }
};
struct FriendIdsDTO {
    std::vector<int> ids;
    static void Describe(ClassInfo<FriendIdsDTO>& c) { FIELDS(c, ids); }
};
struct ConnectByFacebookIdDTO {
    std::vector<std::string> friend_ids;
    static void Describe(ClassInfo<ConnectByFacebookIdDTO>& c) { FIELDS(c, friend_ids); }
};
struct DeleteFriendsRequestDTO {
    std::vector<std::string> ids;
    static void Describe(ClassInfo<DeleteFriendsRequestDTO>& c) { FIELDS(c, ids); }
};

bool InviteGameServerInterface::ConnectFriendByIdRequest(Answer callback) {
    const std::string& link = DynamicLinksService::LaunchLink();
    const int friendId = FriendIdFromLink(link);
    Log::Info(engine::Format("ConnectFriendByIdRequest: {0} friendId:{1}", link, friendId));
    // The callback isn't called in this case; the caller learns it from the returned false alone.
    if (friendId < 1) return false;
    const std::string word = LinkParameter(link, "w");
    // A link without a word gets the shorter body, so that the field is absent rather than sent
    // empty.
    if (word.empty())
        Ask(ConstantsNetwork::IFRIENDS_CONNECT, ConnectFriendByIdData{friendId}, std::move(callback));
    else
        Ask(ConstantsNetwork::IFRIENDS_CONNECT, InvitedByData{{friendId}, word}, std::move(callback));
    return true;
}

void InviteGameServerInterface::ConnectFriendByIPRequest(Answer callback) {
    // The body holds no address, only what the opened page and the game can both tell of the
    // device: platform, system version and screen size.
    const ConnectFriendByIPData device{ConstantsNetwork::GetPlatformType(), AppUtils::GetMobileOSVersion(),
                                       engine::Screen::Width(), engine::Screen::Height()};
    Ask(ConstantsNetwork::IFRIENDS_CONNECT_BY_IP, device, std::move(callback));
}

void InviteGameServerInterface::PostConnectByFacebookID(const std::vector<std::string>& facebookIds, Answer callback) {
    Ask(ConstantsNetwork::IFRIENDS_CONNECT_BY_FBID, ConnectByFacebookIdDTO{facebookIds}, std::move(callback));
}

void InviteGameServerInterface::RequestFriendsList(Answer callback) {
    Ask(ConstantsNetwork::GET_FRIENDS_LIST, std::move(callback));
}

void InviteGameServerInterface::PostGetFriendiesRequest(const std::vector<int>& newIds, Answer callback) {
    std::string ids;
    // For the log line only: 3, 5 and 8 become "3, 5, 8". The request carries the numbers
    // themselves.
    for (const int id : newIds) ids += (ids.empty() ? "" : ", ") + std::to_string(id);
    Log::Info(engine::Format("Post ifriends.accept with parameters [{0}]", ids));
    Ask(ConstantsNetwork::IFRIENDS_ACCEPT, FriendIdsDTO{newIds}, std::move(callback));
}

void InviteGameServerInterface::PartRequest(const std::vector<int>& ids, Answer callback) {
    Ask(ConstantsNetwork::IFRIENDS_PART, FriendIdsDTO{ids}, std::move(callback));
}

void InviteGameServerInterface::RemoveFriendsRequest(const std::vector<std::string>& playerIdsToRemoveAllFriends) {
    Ask(ConstantsNetwork::IFRIENDS_REMOVE_ALL, DeleteFriendsRequestDTO{playerIdsToRemoveAllFriends},
        Action<Shared<std::string>>([](const Shared<std::string>&) { Log::Info("on friends deleted"); }));
}

std::string ConnectFriendResponse::ToString() const {
    std::string ids, all;
    // The ids 4 and 9 give "new ids:[4 9]"; the friends after them are parted by semicolons.
    for (const int id : newIds) ids += (ids.empty() ? "" : " ") + std::to_string(id);
    for (const FriendInfo& one : friends)
        all += (all.empty() ? "" : ";") + ("{id:" + std::to_string(one.id) + ", name: " + one.name + "}");
    return engine::Format("new ids:[{0}]; all ids: [{1}]", ids, all);
}
