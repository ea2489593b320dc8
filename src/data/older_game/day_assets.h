#pragma once
#include "data/older_game/quest_days.h"

namespace engine {
class Atlas;
class Layout;
class Sprite;
} // namespace engine

// What a day of the older story is told with. That story is lost, so nothing asks for it.

struct DayAssetConfig {
    int dayId = 0;
    std::vector<Ref<engine::Sprite>> questSprites, dialogueSprites, backgroundSprites;
    std::vector<Ref<engine::Atlas>> atlases;
};

// The pictures of the day that it is. Whoever tells the story hands them over, with their bundle.
namespace DayAssetConfigManager {
void Hold(Shared<DayAssetConfig> config, std::string bundle);
void UpdateDayAssetConfig(int dayId); // lets go of an earlier day's bundle
void InitializeBundle(int dayId);
void ResetConfit();
// None without one of that name.
Ref<engine::Sprite> GetQuestSprite(std::string_view assetName);
Ref<engine::Sprite> GetAdditionalEmotionSprite(std::string_view assetName);
Ref<engine::Sprite> GetAdditionalBackgroundSprite(std::string_view assetName);
} // namespace DayAssetConfigManager

struct QuestDayConfig {
    int dayId = 0;
    std::string dayTitle;
    std::vector<QuestConfig> questArray{{}};
    int QuestCount() const { return int(questArray.size()); }
    const QuestConfig* GetQuestConfig(int id) const; // none with an error
    void MakeLocalizationDescription();
};

struct CharacterData {
    Ref<engine::Layout> skeletonGraphicPrefab;
};
