/*
 * Carries out the boosters of a level. Handle returns true when the booster did something and
 * false when it had no use; then the callback it was given is not called. The time booster calls
 * it at once, the radar and the magnet hand it to their effects, and the hint keeps it until its
 * last light is out. The hint's lights live in one map, which the timers, the camera's arrival and
 * found items all go through.
 */
#include "hidden_object/boosters/booster_handlers.h"

#include "data/collections/enumerable.h"
#include "hidden_object/boosters/booster_effects.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/time_restriction.h"
#include "ui/windows/ui_main_controller.h"

bool TimeBoosterHandler::Handle(Action<> finishCallback) {
    if (!clock || !clock->NeedsTime()) return false;
    clock->AddTime(increaseTime);
    finishCallback();
    return true;
}

// ---- Radar

RadarBoosterHandler::RadarBoosterHandler(Shared<IHiddenObjectController> controller)
    : controller(std::move(controller)), effect(LevelScene::Make("RadarBoosterEffect")->Get<HiddenObjectRadar>()) {}

bool RadarBoosterHandler::Handle(Action<> finishCallback) {
    // The filter holds its own copy of the controller pointer, so it stays valid for as long as
    // the effect keeps it.
    effect->StartWork(
        [controller = controller](const std::string& id) { return controller->Progress()->Collectable(id); },
        std::move(finishCallback));
    controller->OnEnable.Add(effect.Get(), &HiddenObjectRadar::Run);
    return true;
}

// ---- Magnet

DestroyBoosterHandler::DestroyBoosterHandler(Shared<IHiddenObjectController> controller, int destroyCount)
    : controller(std::move(controller)),
      effect(LevelScene::Make("MagnetBoosterEffect", LevelScene::WindowsCanvas())->Get<HiddenObjectMagnet>()),
      destroyCount(destroyCount) {}

bool DestroyBoosterHandler::Handle(Action<> finishCallback) {
    const Ref<IAnchor> magnet = Windows()->anchorController.GetAnchor("MagnetBooster");
    std::vector<HiddenObjectMagnet::EffectParam> bolts;
    for (const std::string& id : controller->Progress()->GetRandomAvailableItems(destroyCount)) {
        controller->CollectHiddenObject(id);
        // Without an anchor the things are still collected, only no bolt flies; StartWork then
        // gets an empty list but still the callback.
        if (magnet) bolts.push_back({&magnet->Transform(), controller->Progress()->GetHiddenObject(id)->GetScenelet()});
    }
    effect->StartWork(bolts, std::move(finishCallback));
    return true;
}

// ---- Hint

HintBoosterHandler::HintBoosterHandler(Shared<IHiddenObjectController> itemController, std::string effectPrefab,
                                       float hintShowTime)
    : controller(std::move(itemController)), effectPrefab(std::move(effectPrefab)), hintShowTime(hintShowTime) {
    // Reports things without a light too; HideHint ignores those.
    controller->OnItemFound.Add(this, &HintBoosterHandler::HideHint);
}

bool HintBoosterHandler::Handle(Action<> callback) {
    const std::string target = GetNewHintObject();
    if (target.empty()) {
        // Each available thing shines already, so the view just goes to the one whose id sorts
        // first.
        if (!hints.empty()) controller->LookAt(hints.begin()->first);
        return false;
    }
    finishCallback = std::move(callback);
    // hints[target] makes the entry, and it must exist before the camera is sent: if the thing is
    // in sight already, ShowHint runs at once and gives up on an id that isn't there.
    CreateTimer(target, hints[target]);
    const Shared<IHiddenObject> item = controller->Progress()->GetHiddenObject(target);
    controller->SetHintItem(item);
    // The light's name is picked now, so a change of isTorch during the camera's way doesn't alter
    // it.
    controller->CameraManager()->SetDestinationPosition(
        item->GetScenelet()->Position(),
        {this, [this, target, light = isTorch ? "TorchEffect" : effectPrefab] { ShowHint(target, light); }});
    OnHiddenObjectSelected.Raise(target);
    return true;
}

std::string HintBoosterHandler::GetNewHintObject() const {
    const IHiddenObjectProgressData& progress = *controller->Progress();
    std::vector<std::string> dark = progress.GetAvailableItems();
    // With a, b and c available and a shining, b and c remain. The progress's own hint item goes
    // first if it is among them, else chance decides.
    std::erase_if(dark, [this](const std::string& id) { return hints.contains(id); });
    if (std::ranges::count(dark, progress.GetHintItem()) > 0) return progress.GetHintItem();
    return dark.empty() ? std::string() : IEnumerableExtentions::PickRandom(dark);
}

void HintBoosterHandler::CreateTimer(const std::string& id, LevelTimer& timer) {
    timer.CountDown(hintShowTime, [this, id] { HideHint(id); });
    timer.Run(true);
}

void HintBoosterHandler::ShowHint(const std::string& id, const std::string& prefab) {
    if (!hints.contains(id)) return; // the thing was found while the hint flew there
    HintEffect::Send(prefab, Windows()->anchorController.GetPosition("HintBooster").XY(),
                     controller->Progress()->GetHiddenObject(id)->GetScenelet());
}

// The id is a copy because erasing the entry destroys its timer, whose callback owns the string
// passed in.
void HintBoosterHandler::HideHint(std::string id) {
    if (!hints.erase(id)) return;
    if (hints.empty()) std::exchange(finishCallback, {})();
    HintEffect::HideAt(controller->Progress()->GetHiddenObject(id)->GetScenelet());
}
