#include "persistence/progress/deeds.h"

#include "engine/formats/records.h"
#include "events/special_events_block.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/player/input_block.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "support/save_test.h"

TEST_F(SaveTest, TellsPlayFromLookingIn) {
    const auto run = [](SavesData& save, int64_t end) {
        const auto event = save.specialEvents->CreateById("Pond");
        event->endTime = end;
        return event;
    };
    const auto garden = [](SavesData& save) -> SceneSaveData& { return *save.sceneSaveDatas->back(); };
    const struct {
        const char* name;
        bool isPlay;
        Action<SavesData&> change;
    } cases[] = {
        {"a coin", true, [](SavesData& save) { save.progress->SetCoins(save.progress->Coins() + 1); }},
        {"a helper", true, [](SavesData& save) { save.AddBooster(BoosterType::Magnet, 1); }},
        {"a name", true, [](SavesData& save) { save.SetUserInput("name", "Greta"); }},
        {"a lesson", true, [](SavesData& save) { save.AddShowedFUE("Fountain"); }},
        {"a step in an event", true,
         [](SavesData& save) { save.specialEvents->GetById("Roofs")->SetValue("at", "7"); }},
        {"another event", false, [&](SavesData& save) { run(save, 900)->SetValue("at", "0"); }},
        {"an event that is over", false, [](SavesData& save) { save.specialEvents->RemoveById("Roofs"); }},
        {"time", false, [](SavesData& save) { save.progress->saveTime += 86400, save.progress->playDuration += 60; }},
        {"energy", false, [](SavesData& save) { ++save.progress->hearts; }},
        {"a neighbour's walk", false, [&](SavesData& save) { garden(save).cb->charactersData->back().x = 7; }},
        {"a neighbour's remark", false, [](SavesData& save) { save.sb->SetKeyValuePair("said/Finch.3", 7); }},
        {"a counter", true, [](SavesData& save) { save.sb->AddKeyValuePair("saidless", 1); }},
        {"a look", true, [&](SavesData& save) { CreateIfMissing(garden(save).lb->wonLooks); }},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        SavesData save;
        save.Fix();
        save.specialEvents->CreateById("Roofs")->endTime = 800;
        garden(save).cb->Fix();
        garden(save).cb->charactersData->emplace_back();
        const std::string before = engine::ToMessagePack(save);
        one.change(save);
        EXPECT_EQ(HasPlayedBetween(before, engine::ToMessagePack(save)), one.isPlay);
    }
}
