/*
 * Plays the queued previews one at a time before the level begins. Start takes the first one off
 * the queue and subscribes itself to its completion, so each end starts the next, until an empty
 * queue raises OnComplete.
 */
#include "hidden_object/context/preprocessors.h"

#include "hidden_object/hud/booster_previews.h"
#include "hidden_object/hud/game_hud_view.h"

void LevelPreprocessorService::Add(Shared<ILevelPreprocessor> preprocessor) {
    if (std::ranges::count(levelPreprocessors, preprocessor) == 0)
        levelPreprocessors.push_back(std::move(preprocessor));
}

void LevelPreprocessorService::Initialize(const ILevelPreprocessor::ReadyData& readyData) {
    for (const auto& preprocessor : levelPreprocessors) preprocessor->Initialize(readyData);
}

void LevelPreprocessorService::Start() {
    if (levelPreprocessors.empty()) return OnComplete.Raise();
    // Two owners are needed: running keeps the preview alive after it leaves the queue, and next
    // does so if it completes inside its own Start and running moves on.
    const Shared<ILevelPreprocessor> next = running = levelPreprocessors.front();
    levelPreprocessors.pop_front();
    next->OnCompelete.Add(this, &LevelPreprocessorService::Start);
    next->Start();
}

void LevelPreprocessorService::Dispose() {
    levelPreprocessors.clear();
    running = nullptr;
    OnComplete.Clear();
}

void BoosterPreviewPreprocessor::Initialize(const ReadyData& readyData) {
    hud = readyData->GameHud;
    hud->PreLevelBoosterPreview()->Initialize(boosterType, readyData);
}

void BoosterPreviewPreprocessor::Start() {
    hud->LockInput();
    hud->PreLevelBoosterPreview()->PlayAnimation(boosterType, {this, &BoosterPreviewPreprocessor::OnAnimationComplete});
}

void BoosterPreviewPreprocessor::OnAnimationComplete() {
    hud->UnlockInput();
    OnCompelete.RaiseOnce();
}
