/*
 * Shows a crate's contents by filling images and number texts that the layout already has,
 * shrinking the row when it gets crowded.
 */
#include "shop/offers/crate_view.h"

#include "engine/text/number.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text.h"

void CrateView::Describe(ClassInfo<CrateView>& c) {
    c.Base<Component>();
    FIELDS(c, things, numbers, big, roomyFor);
}

void CrateView::Show(const std::vector<RewardData>& contents) {
    // With roomyFor at 3, four things give 0.75, while two would give 1.5 and are held at 1.
    // Counting at least one keeps an empty crate from dividing by zero.
    const float scale = std::min(1.f, roomyFor / float(std::max<size_t>(contents.size(), 1)));
    // The element of the row in which it lies, such as a number's plate.
    const auto place = [&](SceneObject& thing, size_t index) {
        // Climbs to the direct child of the nearest LayoutGroup. Every thing and number must lie
        // under such a group, since the climb has no other end.
        SceneObject* element = &thing;
        while (!element->Parent()->Get<engine::LayoutGroup>()) element = element->Parent();
        element->SetActive(index < contents.size());
        element->Parent()->SetLocalScale({scale, scale, 1});
    };
    for (size_t i = 0; i < things.size(); ++i) place(things[i]->Object(), i);
    for (size_t i = 0; i < numbers.size(); ++i) place(numbers[i]->Object(), i);
    for (size_t i = 0; i < contents.size(); ++i) {
        const auto reward = BaseReward::CreateRewardByRewardData(contents[i]);
        // This type is drawn with the coin picture, whatever ShownType says; the amount still
        // comes from the reward.
        const bool saved = contents[i].type == RewardType::DynamicCoinReward;
        const RewardType type = saved ? RewardType::Coins : reward->ShownType();
        const int amount = reward->ShownAmount();
        if (i < things.size()) things[i]->SetSprite(RewardPicture(type, amount, big));
        if (i < numbers.size()) numbers[i]->SetText(RewardAmountText(type, amount, "{0}"));
    }
}
