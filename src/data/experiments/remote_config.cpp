/*
 * Registers the built-in values before it asks for others, and activates what was fetched only
 * after a success, so a failed fetch changes no value here.
 */
#include "data/experiments/remote_config.h"

#include "core/logs/debug_log.h"

void RemoteConfig::Init() {
    Object().KeepAcrossScenes();
    service.SetDefaults(
        {{"IDFA_config", R"({"type":"Custom","placements":["GameStart","Ancor2"],"min":"14.4","day":3})"}});
    service.Fetch({this, &RemoteConfig::OnFetched});
}

void RemoteConfig::OnFetched(bool succeeded) {
    if (!succeeded) {
        Log::Error("Task is faulted: True");
        return;
    }
    DebugLog("Task is completed");
    service.ActivateFetched();
}
