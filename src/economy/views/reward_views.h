#pragma once
#include "economy/rewards/base_reward.h"
#include "economy/views/product_view.h"
#include "ui/text/text_formatters.h"

class MailRewardBase;
class RewardPart;

enum class TextSide { Left, Right, Top, Bottom };

// A product's view that shows a reward; the usual one is rewards/views/reward.
class UIRewardProduct : public UIBaseProduct {
public:
    static void Describe(ClassInfo<UIRewardProduct>& c);
    static Ref<UIRewardProduct> Make(SceneObject* parent); // the usual one
    // "3X" of boosters, "250" of others, nothing of one.
    static std::string GetUIText(RewardType type, int amount);

    // With that text if `checkTextForX`, else with the reward's own.
    void SetReward(const Shared<BaseReward>& reward, bool checkTextForX);
    void SetReward(const RewardData& data) { SetReward(BaseReward::CreateRewardByRewardData(data), true); }
    void SetReward(const MailRewardBase& gift);
    void SetReward(const RewardPart& part);
    void SetRewardByData(const Shared<BaseReward>& reward) { SetReward(reward, true); }
    void SetText(const std::string& words); // none hides it
    void SetTextSide(TextSide side);
    void SetImageSize(Vector2 size);
    void ShowParticles();

    const BaseReward* ShownReward() const override { return rewardReference.get(); }

private:
    Ref<engine::Layout> particles;
    Ref<SceneObject> particlesParent;
    Shared<BaseReward> rewardReference;
};

// The prize of a day: it stands there in full, or as one that can't be had yet.
class DailyBonusRewardItem : public UIRewardProduct {
public:
    enum class RewardItemPreset { Active, Locked };
    struct RewardItemReskinPreset {
        static void Describe(ClassInfo<RewardItemReskinPreset>& c);
        RewardItemPreset preset = RewardItemPreset::Active;
        Ref<SceneObject> go;
        Ref<engine::Text> text; // where the amount then stands
    };
    static void Describe(ClassInfo<DailyBonusRewardItem>& c);
    void SetPreset(RewardItemPreset preset);

private:
    std::vector<RewardItemReskinPreset> Presets;
};
void Describe(EnumNames<DailyBonusRewardItem::RewardItemPreset>& names);

// The amount of a reward, on a layout that has its picture.
class UiReward : public Component, public IUIReward {
public:
    static void Describe(ClassInfo<UiReward>& c);
    virtual void SetReward(const Shared<BaseReward>& value);
    void SetReward(int rewardAmount) { amountTextSetter.SetText({rewardAmount}); }
    const BaseReward* ShownReward() const override { return reward.get(); }
    void ApplyOnUI() override { reward->ApplyOnUI(); }

private:
    FormatTextSetter amountTextSetter;
    Shared<BaseReward> reward;
};

// With something more for certain amounts.
class UIRewardWithAdditionalElement : public UiReward {
public:
    struct AdditionalElementData {
        static void Describe(ClassInfo<AdditionalElementData>& c) { FIELDS(c, rewardAmount, obj); }
        int rewardAmount = 0;
        Ref<engine::Layout> obj;
    };
    static void Describe(ClassInfo<UIRewardWithAdditionalElement>& c);
    using UiReward::SetReward;
    void SetReward(const Shared<BaseReward>& value) override;

private:
    Ref<SceneObject> root;
    std::vector<AdditionalElementData> additionalElementDatas;
};

struct IUiRewardPrefabGetter {
    virtual ~IUiRewardPrefabGetter() = default;
    virtual Ref<UiReward> GetUiPrefab(const BaseReward& reward) const = 0; // a template, or none
};

class UiRewardPrefabGetter : public engine::Asset, public IUiRewardPrefabGetter {
public:
    static void Describe(ClassInfo<UiRewardPrefabGetter>& c);
    Ref<UiReward> GetUiPrefab(const BaseReward& reward) const override;

private:
    OrderedMap<RewardType, std::string> prefabs; // layouts
};
