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

// From the tap to the first frame with the card in it, and the slowest of the tenth of a second in which it comes to
// stand. The first card is the dearest: its window is made then.
void ACardToRead(benchmark::State& state) {
    Garden garden;
    QuestSystem::Instance()->currentChapterId = "glass"; // by then somebody has pinned something
    for (int i = 0; i < 60; ++i) garden.Frame();         // the garden's own pictures and shaders
    const double before = double(Surface::UsedBytes());
    double slowest = 0;
    for (auto _ : state) {
        const auto measure = [&](auto work) {
            const double ms = Garden::Milliseconds(work);
            slowest = std::max(slowest, ms);
            return ms;
        };
        const double first = measure([&] {
            NoticeBoard::showCard({});
            garden.Frame();
        });
        state.SetIterationTime(first / 1000);
        state.counters.try_emplace("first_ms", first);
        for (int i = 0; i < 6; ++i) measure([&] { garden.Frame(); });
        NoticeBoardWindow::Current()->End(false);
        for (int i = 0; i < 6; ++i) garden.Frame();
    }
    state.counters["limit_ms"] = 16;
    state.counters["slowest_frame_ms"] = slowest;
    state.counters["pictures_left_mb"] = (double(Surface::UsedBytes()) - before) / (1 << 20);
}
BENCHMARK(ACardToRead)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
