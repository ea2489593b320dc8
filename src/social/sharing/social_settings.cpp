/*
 * Builds the texts, picture addresses and links of a share from templates in the settings.
 * SocialSettings finds the entry for a kind and wraps it, with id, language, link format and text
 * sheet, in a parameter object; the getters of that object fill in the templates when asked. A
 * kind without an entry is allowed and leads to empty texts. Links carry numbers in place of
 * texts, worked out by InviteLinkLocalizationController from the places of key and language in its
 * lists.
 */
#include "social/sharing/social_settings.h"

#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "network/features/invite_game_server_interface.h"
#include "network/server/game_server.h"
#include "network/valleys.h"
#include "persistence/local_storage.h"

void Describe(EnumNames<SocialShareType>& names) {
    using T = SocialShareType;
    names.Add("LevelCompleted", T::LevelCompleted)
        .Add("LocationCompleted", T::LocationCompleted)
        .Add("PetUnlocked", T::PetUnlocked);
    names.Add("OrvinaSkinUnlocked", T::OrvinaSkinUnlocked)
        .Add("PlantUnlocked", T::PlantUnlocked)
        .Add("InviteFriends", T::InviteFriends);
}

void SocialShareSettings::Describe(ClassInfo<SocialShareSettings>& c) {
    FIELDS(c, type, titleTmpl, descriptionTemplate, imageNameTemplate, imageIdFormat);
}

void SocialSettings::Describe(ClassInfo<SocialSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, DisableFBSharing, shareUriFormat, shareSettings, useSimpleShare, simpleShareLink);
}

// The first entry of that kind wins; null means there is none. The pointer leads into
// shareSettings and holds only as long as that list isn't changed.
const SocialShareSettings* SocialSettings::GetSocialShareSettings(SocialShareType type) const {
    const auto found = std::ranges::find(shareSettings, type, &SocialShareSettings::type);
    return found == shareSettings.end() ? nullptr : &*found;
}

std::unique_ptr<SocialShareParams> SocialSettings::GetNativeShareParams(SocialShareType type, const std::string& id,
                                                                        bool simpleDynamicLink) const {
    const auto* const settings = GetSocialShareSettings(type);
    const std::string language(NameOf(Language::CurrentLanguage()));
    // The two forms differ in class and link format; both take their texts from the "Common"
    // sheet.
    if (simpleDynamicLink)
        return std::make_unique<SimpleSocialShareParams>(settings, id, language, simpleShareLink, "Common");
    return std::make_unique<SocialShareParams>(settings, id, language, shareUriFormat, "Common");
}

std::unique_ptr<SocialShareParams> SocialSettings::GetSocialShareParams(SocialShareType type,
                                                                        const std::string& id) const {
    return GetSocialShareParams(type, id, std::string(NameOf(Language::CurrentLanguage())));
}

std::unique_ptr<SocialShareParams> SocialSettings::GetSocialShareParams(SocialShareType type, const std::string& id,
                                                                        const std::string& langCode) const {
    // For the network the language code is in lower case, the link format is empty and the texts
    // come from the "Facebook" sheet.
    return std::make_unique<SocialShareParams>(GetSocialShareSettings(type), id, engine::ToLower(langCode), "",
                                               "Facebook");
}

// ---- One share

std::string SocialShareParams::GetTitleTempalate() const {
    return sss ? Language::Get(sss->titleTmpl, localizationSheet) : "";
}
std::string SocialShareParams::GetDescriptionTemplate() const {
    return sss ? Language::Get(sss->descriptionTemplate, localizationSheet) : "";
}
// The id fills {0} of the translated template: "Level {0} done" with id "12" gives "Level 12
// done".
std::string SocialShareParams::GetLocalizedTitle() const { return engine::Format(GetTitleTempalate(), id); }
std::string SocialShareParams::GetLocalizedBody() const { return engine::Format(GetDescriptionTemplate(), id); }
std::string SocialShareParams::GetImageId() const { return sss ? engine::Format(sss->imageIdFormat, id) : ""; }
std::string SocialShareParams::GetImageName() const { return sss ? engine::Format(sss->imageNameTemplate, id) : ""; }
std::string SocialShareParams::GetImageURL() const {
    // With the template "pet_{0}.png" and id "3" the address ends in
    // "v2-bundles/storage/pet_3.png".
    return Valleys::AddressForOthers() + "v2-bundles/storage/" + GetImageName();
}

std::string SocialShareParams::GetURI() const {
    const auto texts =
        ResourceManager::GetResource<InviteLinkLocalizationController>("InviteLinkLocalizationController");
    // The language is read anew here, so the link follows the one in use now, not the one the
    // object was made with.
    const std::string player = GameServer::Instance().GetActualId(), language(NameOf(Language::CurrentLanguage()));
    const auto number = [&](const std::string& key) {
        // The same -101 that CalcId gives when it finds neither key nor language: 100 * -1 + -1.
        return texts ? texts->CalcId(key, language) : std::string("-101");
    };
    // The format's places are, from {0} on: base address, player, signature, image id, title
    // number, description number. Changing this order means changing the formats in the settings,
    // too.
    std::string link =
        engine::Format(uri, Valleys::AddressForOthers(), player, InviteGameServerInterface::SignatureOf(player),
                       GetImageId(), number(sss ? sss->titleTmpl : ""), number(sss ? sss->descriptionTemplate : ""));
    // This part and the next begin with "&", so the format must already have opened the query with
    // its own parameters.
    if (!id.empty()) link += engine::Format("&p0={0}", id);
    if (const std::string word = InviteGameServerInterface::WordOf(LocalStorage::GetGameToken()); !word.empty())
        link += "&w=" + word;
    return link;
}

// ---- Texts of a shared page

void InviteLinkLocalizationController::Describe(ClassInfo<InviteLinkLocalizationController>& c) {
    c.Base<Asset>();
    FIELDS(c, localizationKeysMapping, langsMapping);
}

// Packs both places into one number: key at 3 and language at 2 give 302. What isn't found counts
// as -1, so an unknown key with language 2 gives -98. The language list must stay below 100
// entries to keep the pairs apart. Links already sent hold these numbers, so new entries belong at
// the end of the lists; one put in the middle shifts all that follow.
std::string InviteLinkLocalizationController::CalcId(std::string_view key, std::string_view lang) const {
    const auto place = [](const std::vector<std::string>& list, std::string_view what) {
        const auto found = std::ranges::find(list, what);
        return found == list.end() ? -1 : int(found - list.begin());
    };
    return std::to_string(100 * place(localizationKeysMapping, key) + place(langsMapping, lang));
}
