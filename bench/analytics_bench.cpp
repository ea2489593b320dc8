#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_settings.h"
#include "analytics/ads/board/notice_board_window.h"
#include "analytics/analytics_controller.h"
#include "bench/garden.h"
#include "sdk/core/core_sdk.h"
#include "services/native_core/local_native_interactor.h"
#include "story/quests/quest_system.h"

namespace {

// The garden with a player whose events are kept, as in the game.
struct Reporting : Garden {
    Reporting() : Garden(InBloom) {
        const auto core = MakeShared<LocalNativeInteractor>(Files::DataFolder() + "/events");
        core->SetCurrentToken("t");
        CoreSDK::SetNative(core);
    }
};

void OneEvent(benchmark::State& state) {
    Reporting garden;
    const size_t before = Allocations();
    for (auto _ : state)
        AnalyticsController::Call(&IQuestAnalyticsHandler::QuestGet, AnalyticsUtils::Common<DTOQuest>());
    Report(state, 0.02, Allocations() - before);
}
BENCHMARK(OneEvent)->Iterations(2000)->Unit(benchmark::kMillisecond);

void EventsOfALevelsEnd(benchmark::State& state) {
    Reporting garden;
    const size_t before = Allocations();
    for (auto _ : state) {
        const auto record = AnalyticsUtils::Common<DTOCompleteHO>();
        AnalyticsController::Call(&IHOAnalyticsHandler::HOComplete, record);
        AnalyticsController::Call(&IHOAnalyticsHandler::HOCompleteNew, record);
        AnalyticsController::Call(&IGeneralAnalyticsHandler::RewardCollect, AnalyticsUtils::Common<DTOReward>());
        AnalyticsController::Call(&IGeneralAnalyticsHandler::StarGet, AnalyticsUtils::Common<DTOStar>());
    }
    Report(state, 0.2, Allocations() - before);
}
BENCHMARK(EventsOfALevelsEnd)->Iterations(500)->Unit(benchmark::kMillisecond);

void WhatAPlaceOffers(benchmark::State& state) {
    Garden garden;
    const size_t before = Allocations();
    for (auto _ : state) benchmark::DoNotOptimize(Game()->Ads()->GetAvailableUnit(AdLocation::Magnet));
    Report(state, 0.01, Allocations() - before);
}
BENCHMARK(WhatAPlaceOffers)->Unit(benchmark::kMillisecond);

// What adverts and outlets add to a start until the garden is there: their settings, networks and first events.
void TheirPartOfTheStart(benchmark::State& state) {
    Reporting garden;
    const size_t before = Allocations();
    for (auto _ : state) {
        AdsController::UseSettings(ResourceManager::GetAdsSettings());
        AdsController::SetCustomerUserId("77");
        AnalyticsController::Call<IBaseAnalyticsHandler>([](auto& outlet) { outlet.OnStart(); });
        for (int stage = 0; stage < 12; ++stage)
            AnalyticsController::Call(&IGeneralAnalyticsHandler::LoadingStage, AnalyticsUtils::GetLoadingStage());
        AnalyticsController::Call(&IGeneralAnalyticsHandler::SessionOn, AnalyticsUtils::GetSessionData());
        for (const AdLocation location : {AdLocation::BuildingTimer, AdLocation::BankEnergy})
            if (const auto unit = Game()->Ads()->GetAvailableUnit(location)) Game()->Ads()->TrackAdAvailable(unit);
    }
    Report(state, 10, Allocations() - before);
}
BENCHMARK(TheirPartOfTheStart)->Iterations(100)->Unit(benchmark::kMillisecond);

// From the tap to the first frame with the card in it.
void ACardToRead(benchmark::State& state) {
    Garden garden;
    QuestSystem::Instance()->currentChapterId = "glass"; // by then somebody has pinned something
    size_t asked = 0;
    for (auto _ : state) {
        const size_t before = Allocations();
        NoticeBoard::showCard({});
        garden.Frame();
        asked += Allocations() - before;
        state.PauseTiming();
        NoticeBoardWindow::Current()->End(false);
        garden.Frame();
        state.ResumeTiming();
    }
    Report(state, 16, asked);
}
BENCHMARK(ACardToRead)->Iterations(20)->Unit(benchmark::kMillisecond);

} // namespace
