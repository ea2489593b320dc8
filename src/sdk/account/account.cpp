/*
 * Ties the account's records to the keys they are stored under, and answers which social logins an
 * account is linked with. The Describe functions pair member and key, and the links they describe
 * are the list that the Account methods search and change. A link counts as the same player's when
 * both its type and its internalId match; its own id matters only when a link is added.
 */
#include "sdk/account/account.h"

#include "engine/formats/records.h"

namespace QuillonSDK {

using engine::Secret;
using engine::Write;

// The key is not always the member's name: userName is kept as "name" and internalId as "iid".
// Renaming a member is therefore harmless, while changing a string here changes the stored form.
void UserServiceData::Describe(ClassInfo<UserServiceData>& c) {
    c.Field("id", &UserServiceData::id);
    c.Field("type", &UserServiceData::type);
    c.Field("name", &UserServiceData::userName).As<Secret>(); // often a mail address
    c.Field("iid", &UserServiceData::internalId).As<Secret>();
}

void UserApplicationData::Describe(ClassInfo<UserApplicationData>& c) {
    c.Field("id", &UserApplicationData::id);
    c.Field("title", &UserApplicationData::title);
    c.Field("platformID", &UserApplicationData::platformId);
    c.Field("on", &UserApplicationData::isRegistered);
    c.Field("ico", &UserApplicationData::iconUrl);
}

void InternalAccount::Describe(ClassInfo<InternalAccount>& c) {
    c.Field("id", &InternalAccount::id).Key("id", Write::Always);
    c.Field("internalUserId", &InternalAccount::internalUserId).Key("uid", Write::Always);
    c.Field("token", &InternalAccount::token).Key("tk", Write::Always).As<Secret>();
    c.Field("isRegistered", &InternalAccount::isRegistered).Key("on", Write::Always);
    c.Field("email", &InternalAccount::email).Key("email").As<Secret>();
    c.Field("applications", &InternalAccount::applications).Key("apps");
    c.Field("links", &InternalAccount::links).Key("links");
    c.Field("createTimestamp", &InternalAccount::createTimestamp).Key("cdate");
    c.Field("loginTimestamp", &InternalAccount::loginTimestamp).Key("ldate");
    c.Field("mediaSource", &InternalAccount::mediaSource).Key("ms");
    c.Field("mediaCampaign", &InternalAccount::mediaCampaign).Key("mc");
    c.Field("averageSessionTime", &InternalAccount::averageSessionTime).Key("ses");
    c.Field("cacheVersion", &InternalAccount::cacheVersion).Key("cv");
}

// An account without a list of links has none linked, so the answer is false. With one link
// {facebook, internalId "17"}, asking for facebook and "18" gives false here, though
// IsAnyAccountLinked("facebook") gives true, as it compares the type alone.
bool Account::IsServiceLinked(std::string_view serviceType, std::string_view internalId) const {
    const auto& links = internalAccount.links;
    return links && std::ranges::any_of(*links, [&](const UserServiceData& link) {
               return link.type == serviceType && link.internalId == internalId;
           });
}

bool Account::IsAnyAccountLinked(std::string_view serviceType) const {
    return FindItem(internalAccount.links, &UserServiceData::type, serviceType);
}

bool Account::IsFacebookLinked(std::string_view facebookId) const {
    return IsServiceLinked(QuillonIdConstants::FACEBOOK, facebookId);
}

bool Account::IsGooglePlayLinked(std::string_view googlePlayId) const {
    return IsServiceLinked(QuillonIdConstants::GOOGLE_PLAY, googlePlayId);
}

void Account::AddSerice(const UserServiceData& newService) {
    // A player who is linked already keeps the old entry as it is, userName included. A reference
    // to an entry of this very list also ends here, before the erasing below could move it.
    if (IsServiceLinked(newService.type, newService.internalId)) return;
    CreateIfMissing(internalAccount.links);
    // A link that has the same type and own id is replaced, not doubled. If the list holds
    // facebook with id "5" for player "17", adding facebook "5" for "18" leaves one entry, for
    // "18"; adding facebook "6" for "18" leaves two.
    std::erase_if(*internalAccount.links, [&](const UserServiceData& link) {
        return link.type == newService.type && link.id == newService.id;
    });
    internalAccount.links->push_back(newService);
}

} // namespace QuillonSDK
