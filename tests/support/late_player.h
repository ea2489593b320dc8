/*
 * Builds one large save in memory, block by block: buildings and characters, quests, hidden-object
 * scenes, events, purchases and mail, then challenges, ads, tutorials and inputs. Ids and names
 * come from loop counters, so entries within a list can be told apart. Each call makes a new save,
 * which the caller may change freely.
 */
#pragma once
#include "analytics/ads/ads_history.h"
#include "events/challenge/daily_challenge_history.h"
#include "events/ho_event_save_data.h"
#include "events/pond/dice_event_save_item.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"

// The save of somebody who has played for years: 500 buildings, 400 quests, 60 events, 150 hidden-object scenes.
inline Shared<SavesData> LatePlayer() {
    const auto save = MakeShared<SavesData>();
    // Comes first, because the code below follows pointers such as sceneSaveDatas, qb and progress
    // without creating or checking them.
    save->Fix();

    LocationBlock& location = *save->sceneSaveDatas->at(0)->lb;
    CreateIfMissing(location.subBlocks);
    CreateIfMissing(location.buildingsInProcess);
    for (const auto state : {Building::State::Built, Building::State::Customizeable}) {
        // A reference into subBlocks, to be used only within this round: the next emplace_back may
        // move the elements.
        LocationSubBlock& group = location.subBlocks->emplace_back();
        group.state = state;
        CreateIfMissing(group.buildings);
        // With i below 250, the step of 1000 per state keeps the ids of the two groups apart.
        for (int i = 0; i < 250; ++i) group.buildings->push_back({int(state) * 1000 + i, i % 7, 0x7f});
    }
    const auto characters = save->sceneSaveDatas->at(0)->cb->charactersData;
    for (int i = 0; i < 40; ++i)
        characters->push_back(
            {"character" + std::to_string(i), 1.5f, 2.5f, 0, 0, 90, 0, "walker", "winter", true, "sit"});

    CreateIfMissing(save->qb->subBlocks);
    save->qb->subBlocks->push_back({QuestState::Complete, MakeShared<std::vector<int>>()});
    for (int i = 0; i < 400; ++i) save->qb->subBlocks->at(0).quests->push_back(1000 + i);

    // Appends to the scene's lists, so a second call on the same scene would double them. Item
    // numbers step by 20 per scene and 12 are used: scene 1 gets 20 to 31, scene 2 gets 40 to 51.
    // Modes run from 0 to 8, and the tenth entry is 0 again.
    const auto fillScene = [](HOEnterData& scene) {
        scene.attempt = scene.totalAttempt = scene.successfulEnterenceCount = 60 + scene.id;
        scene.starProgress = 0.75f;
        for (int i = 0; i < 12; ++i) scene.lastItemsIds->push_back("hidden_item_" + std::to_string(scene.id * 20 + i));
        for (int i = 0; i < 10; ++i) scene.playedModesIds->push_back(i % 9);
    };
    for (int i = 0; i < 150; ++i) fillScene(*save->progress->GetHOEnterData(i));

    for (int i = 0; i < 60; ++i) {
        // A copy of the shared pointer, not a reference into the list, so it stays good however
        // the list grows.
        const auto event = save->specialEvents->list.emplace_back(MakeShared<SpecialEventSaveItem>());
        event->id = "SpecialEvent" + std::to_string(i);
        event->endTime = 1'700'000'000 + i;
        event->started = true;
        const auto dice = MakeShared<DiceAlpacasEventSaveItem>();
        dice->currency = i;
        dice->ps.resize(3);
        dice->receivedAlpacas = MakeShared<std::vector<int>>(20, i);
        event->universalSave = dice;
        const auto levels = MakeShared<HOEventSaveData>();
        for (int scene = 0; scene < 5; ++scene) fillScene(*FindOrAddHOEnterData(levels->hoEnterData, scene));
        // The event has a single part, which holds the five scenes filled above.
        event->partData = MakeShared<std::vector<Shared<EventPartSaveData>>>(1, levels);
        CreateIfMissing(event->pairs);
        event->pairs->push_back({"EndCutsceneViewed", "true"});
    }

    for (int i = 0; i < 300; ++i) {
        // The third value runs through 1 to 4 and the last through 0 to 4, so all 20 pairs occur,
        // and they repeat every 20 purchases.
        save->iapHistoryBlock->WritePurchase("com.game.pack" + std::to_string(i), 1 + i % 4, 1'700'000'000 + i, i % 5);
        save->iapHistoryBlock->AddOfferView("offer" + std::to_string(i), i % 5);
        save->AddMail("mail" + std::to_string(i));
    }
    for (int i = 0; i < 100; ++i) {
        save->dcb->items["challenge" + std::to_string(i)] =
            MakeShared<DailyChallengeHistoryItem>("challenge" + std::to_string(i), "", i);
        save->ah->items[i] = MakeShared<AdsHistoryItem>(i, 1'700'000'000, 1'700'000'000, 3);
        save->AddShowedFUE("tutorial" + std::to_string(i));
        save->SetUserInput("input" + std::to_string(i), "Rowan");
    }
    return save;
}
