/*
 * Puts rewards on screen, either on a full product view or as a bare amount on a layout with its
 * own picture. UIRewardProduct hands the kind and amount to its base and then sets words of its
 * own, and all its texts go through SetText. The prize of a day moves those words between the
 * texts of its presets. The smaller views keep the reward, write its amount and may add an extra
 * object for certain amounts.
 */
#include "economy/views/reward_views.h"

#include "economy/mail/mail.h"
#include "engine/text/amount.h"
#include "engine/text/number.h"
#include "engine/ui/image.h"
#include "events/special_events/parts/reward_parts.h"
#include "events/special_events/special_event_item.h"

void UIRewardProduct::Describe(ClassInfo<UIRewardProduct>& c) {
    c.Base<UIBaseProduct>();
    FIELDS(c, particles, particlesParent);
}

// Null if the usual layout is missing.
Ref<UIRewardProduct> UIRewardProduct::Make(SceneObject* parent) {
    const Ref<UIRewardProduct> usual = TemplateOf<UIRewardProduct>("rewards/views/reward");
    return usual ? Clone(*usual, parent) : nullptr;
}

std::string UIRewardProduct::GetUIText(RewardType type, int amount) {
    // Zero and negative amounts count as one here: the text is empty, and SetText then hides it.
    if (amount <= 1) return {};
    return engine::AmountText(amount) + (BoosterOf(type) == BoosterType::None ? "" : "X");
}

void UIRewardProduct::SetReward(const Shared<BaseReward>& reward, bool checkTextForX) {
    rewardReference = reward;
    // Goes before SetText, so that the words chosen below have the last say over the amount.
    ShowKind(reward->ShownType(), reward->ShownAmount());
    const bool isTime = reward->ShownAmount() != reward->GetAmount(); // a time without its unit would say nothing
    // A reward of 3600 shown as 60 is taken for a time and keeps its own words, even when
    // `checkTextForX` is set.
    SetText(checkTextForX && !isTime ? GetUIText(reward->GetRewardType(), reward->GetAmount()) : reward->GetUIText());
    // ShowKind leaves the view without anything to fly, so it is added here.
    AddFlightElement();
}

// The converted reward supplies picture, amount and ShownReward; the gift's own words then replace
// the text.
void UIRewardProduct::SetReward(const MailRewardBase& gift) {
    SetReward(gift.ConvertToStandartReward(), false);
    SetText(gift.GetUIText());
}

// Changes the words alone: the picture and the reward shown before stay.
void UIRewardProduct::SetReward(const RewardPart& part) { SetText(part.GetUIText()); }

void UIRewardProduct::SetText(const std::string& words) {
    if (!text) return;
    int64_t amount = 0; // rewards tell numbers with plain digits, without marks between thousands
    // A plain number such as "1500" is written the way amounts are. "+5" is left as it is, since
    // formatting the parsed value would lose its sign.
    text->SetText(engine::ParseNumber(words, amount) && words[0] != '+' ? engine::AmountText(amount) : words);
    SetActiveAmountText(!words.empty());
}

void UIRewardProduct::SetTextSide(TextSide side) {
    // One row for each TextSide, in the order of the enum, as the side is used as the index: a new
    // or moved side needs its row in the same place. Left ties the text's right edge to the
    // parent's left edge, 20 units further out. Top and Bottom share an anchor and differ only in
    // the pivot.
    static constexpr struct {
        Vector2 anchor, pivot, at;
        const char* align;
    } sides[] = {{{0, 0.5f}, {1, 0.5f}, {-20, 0}, "right"},
                 {{1, 0.5f}, {0, 0.5f}, {20, 0}, "left"},
                 {{0.5f, 0}, {0.5f, 0}, {}, "center"},
                 {{0.5f, 0}, {0.5f, 1}, {}, "center"}};
    const auto& place = sides[int(side)];
    // Both anchors are the same point, so the text keeps its own size and doesn't stretch with its
    // parent.
    text->Transform().SetAnchors(place.anchor, place.anchor);
    text->Transform().SetPivot(place.pivot);
    text->Transform().SetAnchoredPosition(place.at);
    text->SetAlign(place.align);
}

void UIRewardProduct::SetImageSize(Vector2 size) { Picture()->Transform().SetSize(size); }

void UIRewardProduct::ShowParticles() {
    // Does nothing unless both fields are set; each call makes a new copy.
    if (particles && particlesParent) particles->Make(particlesParent.Get());
}

// ---- The prize of a day

void Describe(EnumNames<DailyBonusRewardItem::RewardItemPreset>& names) {
    names.Add("Active", DailyBonusRewardItem::RewardItemPreset::Active);
    names.Add("Locked", DailyBonusRewardItem::RewardItemPreset::Locked);
}

void DailyBonusRewardItem::RewardItemReskinPreset::Describe(ClassInfo<RewardItemReskinPreset>& c) {
    FIELDS(c, preset, go, text);
}

void DailyBonusRewardItem::Describe(ClassInfo<DailyBonusRewardItem>& c) {
    c.Base<UIRewardProduct>();
    c.Field("presets", &DailyBonusRewardItem::Presets);
}

void DailyBonusRewardItem::SetPreset(RewardItemPreset preset) {
    // Read before `text` changes, as the words are kept only in the text element itself.
    const std::string words = text ? text->GetText() : std::string();
    // Cleared so that the old preset's text isn't written to. If no matching preset has a text, it
    // stays null and SetText does nothing.
    text = nullptr;
    for (const RewardItemReskinPreset& each : Presets) {
        // Every preset is visited, not just the match, so that the objects of the others are
        // switched off. Of several matches all are shown, but the first with a text gets the
        // words.
        each.go->SetActive(each.preset == preset);
        if (each.preset == preset && !text) text = each.text;
    }
    SetText(words);
}

// ---- The small ones

void UiReward::Describe(ClassInfo<UiReward>& c) {
    c.Base<Component>();
    FIELDS(c, amountTextSetter);
}

void UiReward::SetReward(const Shared<BaseReward>& value) {
    reward = value;
    // Picks the overload for a number. The reward must not be null.
    SetReward(reward->GetAmount());
}

void UIRewardWithAdditionalElement::Describe(ClassInfo<UIRewardWithAdditionalElement>& c) {
    c.Base<UiReward>();
    FIELDS(c, root, additionalElementDatas);
}

void UIRewardWithAdditionalElement::SetReward(const Shared<BaseReward>& value) {
    UiReward::SetReward(value);
    // Only an exact amount counts: with entries for 5 and 10, a reward of 7 gets nothing more. Of
    // two entries for the same amount the first is used.
    const auto found =
        std::ranges::find(additionalElementDatas, value->GetAmount(), &AdditionalElementData::rewardAmount);
    if (root && found != additionalElementDatas.end() && found->obj) found->obj->Make(root.Get())->SetLocalPosition({});
}

void UiRewardPrefabGetter::Describe(ClassInfo<UiRewardPrefabGetter>& c) {
    c.Base<Asset>();
    FIELDS(c, prefabs);
}

Ref<UiReward> UiRewardPrefabGetter::GetUiPrefab(const BaseReward& reward) const {
    const auto found = prefabs.find(reward.GetRewardType());
    // There is no layout to fall back on, unlike in the getters for products: an unlisted type
    // gives null.
    return found == prefabs.end() ? nullptr : TemplateOf<UiReward>(found->second);
}
