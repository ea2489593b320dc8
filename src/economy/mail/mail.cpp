/*
 * Reads what a letter brings and pays it out. A gift comes in two forms: the older one is parsed
 * from XML into typed fields and converted to rewards, the newer one is a pack of products. Mail
 * works out either form when first asked and keeps the result, so what a window shows is also what
 * gets paid.
 */
#include "economy/mail/mail.h"

#include "economy/products/product_sources.h"
#include "engine/formats/xml.h"
#include "engine/text/format.h"

// ---- Gifts in XML

bool MailRewardBase::ReadXml(const engine::XmlElement& element) {
    // An unknown element is logged and skipped, while a known one with a bad value ends the
    // reading. Fields filled from earlier elements keep their new values then.
    for (const engine::XmlElement& child : element.Children()) {
        const Parameter parameter = ParameterNamed(child.Name());
        if (!parameter.type) {
            Log::Error(engine::Format("Unknown parameter: {0} : {1}", child.Name(), child.Text()));
        } else if (!engine::ParseValue(*parameter.type, parameter.value, child.Text())) {
            Log::Error(child.Where() + ": the gift of a letter can't be read");
            Log::Error(engine::Format("{0} {1}", child.Name(), child.Text()));
            return false;
        }
    }
    return true;
}

// Gives the type and address of the field for a name, and ReadXml parses straight into it. An
// empty Parameter means the name is unknown.
MailRewardBase::Parameter CoinsMailReward::ParameterNamed(std::string_view name) {
    return name == "coins" ? Parameter{&engine::TypeOf<int>(), &Coins} : Parameter{};
}

Shared<BaseReward> CoinsMailReward::ConvertToStandartReward() const {
    return BaseReward::CreateRewardByType(RewardType::Coins, Coins);
}

MailRewardBase::Parameter BoosterMailReward::ParameterNamed(std::string_view name) {
    if (name == "amount") return {&engine::TypeOf<int>(), &Amount};
    return name == "type" ? Parameter{&engine::TypeOf<BoosterType>(), &Type} : Parameter{};
}

std::string BoosterMailReward::GetUIPrefabName() const {
    return engine::PrintValue(engine::TypeOf<BoosterType>(), &Type);
}

Shared<BaseReward> BoosterMailReward::ConvertToStandartReward() const {
    const std::optional<RewardType> type = RewardTypeOf(Type);
    if (!type) throw std::invalid_argument("Wrong booster type!");
    return BaseReward::CreateRewardByType(*type, Amount);
}

// ---- Letters

void MailData::Describe(ClassInfo<MailData>& c) {
    // These keys are what the data is written with, and some differ from the members: "lines"
    // fills MailTextKey. A member can be renamed freely, a key can't.
    c.Field("id", &MailData::Id);
    c.Field("windowId", &MailData::WindowId);
    c.Field("icon", &MailData::Icon);
    c.Field("uiSprite", &MailData::UISprite);
    c.Field("title", &MailData::TitleTextKey);
    c.Field("lines", &MailData::MailTextKey);
    c.Field("button", &MailData::ButtonTextKey);
    c.Field("productsPack", &MailData::ProductsPack);
}

void MailsContainer::Describe(ClassInfo<MailsContainer>& c) {
    c.Base<Asset>();
    FIELDS(c, mails);
}

// Kept even when empty, so the pack is worked out once per delivery. It is `mutable` because
// HasReward and other const callers may be the first to ask.
std::vector<Products::Product> Mail::Gift() const {
    if (!gift) gift = ProductsPack ? Products::PayForPlenty(ProductsPack->products) : std::vector<Products::Product>();
    return *gift;
}

// The flag is set before the products are used, so a call made while they are being paid does
// nothing. The older `Rewards` aren't paid here.
void Mail::ReceiveAllRewards() {
    if (!std::exchange(received, true)) Products::UseAll(Gift());
}

// Converted on the first call, so gifts put into `Rewards` afterwards don't show up. The reference
// points into this letter and mustn't outlive it.
RewardsList& Mail::GetRewardList() {
    if (!rewardList) {
        rewardList.emplace();
        for (const Shared<MailRewardBase>& gift : Rewards)
            rewardList->Rewards.push_back(gift->ConvertToStandartReward());
    }
    return *rewardList;
}
