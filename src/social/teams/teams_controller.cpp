#include "social/teams/teams_controller.h"

#include "data/config/small_configs.h"

namespace Teams {

void Describe(EnumNames<BadgeSprite::Color>& names) {
    using enum BadgeSprite::Color;
    names.Add("blue", blue).Add("green", green).Add("violet", violet).Add("red", red);
}
void Describe(EnumNames<BadgeSprite::Figure>& names) {
    using enum BadgeSprite::Figure;
    names.Add("pentagon", pentagon).Add("circle", circle).Add("shield", shield).Add("hexagon", hexagon);
}
void BadgeSprite::Describe(ClassInfo<BadgeSprite>& c) { FIELDS(c, sprite, color, figure); }

void TeamsController::Describe(ClassInfo<TeamsController>& c) {
    c.Base<Asset>();
    FIELDS(c, badgeBacks, badgeIcons);
}

Ref<engine::Sprite> TeamsController::BadgeBack(int badge) const {
    const auto index = size_t(badge / 100);
    return index < badgeBacks.size() ? badgeBacks[index].sprite : nullptr;
}
Ref<engine::Sprite> TeamsController::BadgeIcon(int badge) const {
    const auto index = size_t(badge % 100);
    return badgeIcons && index < badgeIcons->array.size() ? badgeIcons->array[index] : nullptr;
}

} // namespace Teams
