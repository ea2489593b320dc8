#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

enum class SocialShareType {
    LevelCompleted,
    LocationCompleted,
    PetUnlocked,
    OrvinaSkinUnlocked,
    PlantUnlocked,
    InviteFriends
};
void Describe(EnumNames<SocialShareType>& names);

// What belongs to one kind of share: keys of texts, in which {0} is what is shared, and its picture.
struct SocialShareSettings {
    static void Describe(ClassInfo<SocialShareSettings>& c);
    SocialShareType type{};
    std::string titleTmpl, descriptionTemplate, imageNameTemplate, imageIdFormat;
};

// One share: its words in the player's language, and the link that opens the game for whoever gets it.
class SocialShareParams {
public:
    SocialShareParams(const SocialShareSettings* settings, std::string id, std::string langCode, std::string uri,
                      std::string sheet)
        : uri(std::move(uri)), sss(settings), id(std::move(id)), langCode(std::move(langCode)),
          localizationSheet(std::move(sheet)) {}
    virtual ~SocialShareParams() = default;
    const std::string& GetURIFormat() const { return uri; }
    virtual std::string GetURI() const;
    SocialShareType GetShareType() const { return sss->type; }
    const std::string& GetShareId() const { return id; }
    std::string GetTitleTempalate() const;
    std::string GetDescriptionTemplate() const;
    std::string GetLocalizedTitle() const;
    std::string GetLocalizedSubject() const { return GetLocalizedBody(); }
    std::string GetLocalizedBody() const;
    std::string GetImageId() const;
    std::string GetImageName() const;
    std::string GetImageURL() const;

protected:
    std::string uri;

private:
    const SocialShareSettings* sss; // none: of this kind nothing can be shared
    std::string id, langCode, localizationSheet;
};
// With a link that is always the same.
struct SimpleSocialShareParams : SocialShareParams {
    using SocialShareParams::SocialShareParams;
    std::string GetURI() const override { return uri; }
};

// What can be shared, and how its links look.
class SocialSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<SocialSettings>& c);
    const SocialShareSettings* GetSocialShareSettings(SocialShareType type) const; // or null
    std::unique_ptr<SocialShareParams> GetNativeShareParams(SocialShareType type, const std::string& id,
                                                            bool simpleDynamicLink) const;
    std::unique_ptr<SocialShareParams> GetSocialShareParams(SocialShareType type, const std::string& id) const;
    std::unique_ptr<SocialShareParams> GetSocialShareParams(SocialShareType type, const std::string& id,
                                                            const std::string& langCode) const;

    bool DisableFBSharing = false;
    std::string shareUriFormat; // {0} the server, {1} who shares, {2} the signature of that, {3} the picture, {4} and
                                // {5} the texts
    std::vector<SocialShareSettings> shareSettings;
    bool useSimpleShare = false;
    std::string simpleShareLink;
};

// Numbers for the texts of a shared page.
class InviteLinkLocalizationController : public engine::Asset {
public:
    static void Describe(ClassInfo<InviteLinkLocalizationController>& c);
    std::string CalcId(std::string_view key, std::string_view lang) const;
    std::vector<std::string> localizationKeysMapping, langsMapping;
};
