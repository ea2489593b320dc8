/*
 * Measures what three uses of the SDK cost the thread that makes them: a request with its answer,
 * an event, and the question whether an ad may be shown. Each benchmark builds a Services, which
 * starts a local server, points the SDK to it and waits until the account and the configs have
 * come. Answers are handed over by engine::Web::Deliver, which Wait calls on this thread.
 * Allocations are counted only after this preparation.
 */
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/web/web.h"
#include "game_classes.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/advertising_config.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/core_sdk.h"
#include "sdk/events/custom_params.h"
#include "support/local_server.h"

#include "bench/figure.h"

#include <ctime>

using namespace QuillonSDK;

namespace {

// Stands still while the thread sleeps, so the pauses in Wait cost nothing here.
double MainThreadSeconds() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) + double(t.tv_nsec) * 1e-9;
}

// The maker's services with an account, and rules for the ads of one place.
struct Services {
    Services() {
        engine::AddEngineClasses();
        AddGameClasses();
        engine::AssetStore::SetFolders({SOURCE_DIR "/content"});
        Clock::SetByHand(0.01);
        // The address must be set before Init, which would otherwise start with another one. The
        // server already runs, since members are made before this body.
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = server.Url();
        bool done = false;
        // The result is ignored: the wait ends with a failed start as well as with a good one.
        BackofficeInitializer().Init(Action<bool>([&](bool) { done = true; }));
        Wait(done);
        RemoteConfigs::Init();
        // Set back, or the second Wait would return at once.
        done = false;
        // Added before the fetch is started, so that its end cannot be missed.
        RemoteConfigs::Service()->FetchCompleted.Add([&](ConfigResponse) { done = true; });
        RemoteConfigs::FetchConfigs({});
        Wait(done);
    }
    // Quit comes before the members are destroyed, which happens in reverse order: the world
    // first, then the server.
    ~Services() { world.Quit(); }

    // What the main thread itself does until then.
    double Wait(const bool& done) {
        // Counts only the delivery that sets done, not the empty ones before it. If done is
        // already set, the result is 0.
        double spent = 0;
        while (!done) {
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            const double start = MainThreadSeconds();
            engine::Web::Deliver();
            if (done) spent += MainThreadSeconds() - start;
        }
        return spent;
    }

    // A request for configs gets the rules for "Place", and any other request gets the account.
    // The rules allow 1000 impressions, well above the 50 that SdkAdCheck records.
    LocalServer server{[](const std::string& request) {
        if (request.starts_with("POST /config"))
            return LocalServer::Reply(
                R"({"c": 1, "configs": [{"scope": "admonetization", "field": "Place", "value": {"filters": {"depositor": false},
                "settings": {"imp_per_day": 1000, "imp_per_session": 1000}, "reward": {"Coins": 20},
                "mediation": [{"mediator": "tavrix", "ratio": 1}, {"mediator": "ironsrc", "ratio": 1}]}}]})");
        return LocalServer::Reply(
            R"({"id": 5, "uid": 6, "tk": "0123456789abcdef0123456789abcdef", "cdate": 100, "on": true, "email": "a@b",
            "apps": [{"id": 71, "title": "Brookhollow", "platformID": "a.b", "on": true}], "links": []})");
    }};
    engine::World world;
};

void SdkRequest(benchmark::State& state) {
    Services services;
    const size_t before = Allocations();
    for (auto _ : state) {
        bool done = false;
        const double start = MainThreadSeconds();
        QuillonId::Service()->Server()->GetMyUser("token", false)->Send()->Done([&] { done = true; });
        const double sent = MainThreadSeconds() - start;
        // Sending and delivery are added up without the time between them: 0.04 ms and 0.06 ms
        // give 0.1 ms, however long the server took.
        state.SetIterationTime(sent + services.Wait(done));
    }
    Report(state, 0.3, Allocations() - before);
}
BENCHMARK(SdkRequest)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(300);

void SdkEvent(benchmark::State& state) {
    Services services;
    const size_t before = Allocations();
    for (auto _ : state) {
        // Made anew in each pass, so filling the parameters counts as part of an event.
        CustomParams parameters;
        for (const char* key : {"BundleVersion", "GameDay", "LastCompletedQuest", "TotalKeys", "TotalAttempt"})
            parameters.PutInt(key, 5);
        parameters.PutString("HOName", "ho_3_greenhouse");
        CoreSDK::SendEvent("HOStart", parameters);
    }
    Report(state, 0.02, Allocations() - before);
}
BENCHMARK(SdkEvent)->Unit(benchmark::kMillisecond);

void SdkAdCheck(benchmark::State& state) {
    Services services;
    // Gives the question some impressions to look through, while the place stays below its limit.
    for (int i = 0; i < 50; ++i) RemoteConfigs::AddImpression("Place", "tavrix");
    const size_t before = Allocations();
    for (auto _ : state) {
        // The filters are moved into the call, so each pass needs its own.
        ConfigFilters filters;
        filters.PutBool("depositor", false);
        const auto answer = RemoteConfigs::IsAdvertisingAvailable("Place", std::move(filters));
        // A refusal might be quicker than a full check, so it ends the benchmark as an error and
        // does not pass for a good time.
        if (answer.status != AdvertisingAvailabilityStatus::Available) state.SkipWithError("there is no ad");
    }
    Report(state, 0.02, Allocations() - before);
}
BENCHMARK(SdkAdCheck)->Unit(benchmark::kMillisecond);

} // namespace
