/*
 * Offers ads by location, through windows and icons set up in AdsOfferSettings. News from the ads
 * controller leads to Update, which puts the controller in the schedule and refreshes the icons;
 * Start then opens windows for the triggers active at that time. A click on an icon comes back to
 * ShowOffer, which asks for an available unit again instead of using the icon's own. Without
 * settings, or while their condition isn't met, no new window or icon is shown.
 */
#include "shop/offers/ads_offer_controller.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/startup/schedule_controller.h"
#include "data/experiments/ab_helper.h"
#include "data/time/date_time_utils.h"
#include "engine/ui/text.h"
#include "shop/bank/rewarded_video_dialog.h"
#include "ui/windows/ui_main_controller.h"

// The triggers are built from settings, so settings must stay declared before triggers in the
// class: members are initialised in the order of declaration.
AdsOfferController::AdsOfferController(Ref<AdsController> ads, Ref<IIconController> icons)
    : settings(AbHelper::GetAbConfigByName<AdsOfferSettings>("settings", "AdsOfferSettings")),
      triggers(settings ? settings->triggersSO.get() : nullptr), adsController(std::move(ads)),
      iconController(std::move(icons)) {
    if (adsController) adsController->OnAdsUpdated.Add(this, &AdsOfferController::Update);
}

AdsOfferController::~AdsOfferController() {
    // The subscription holds a plain pointer to this object, so it has to end with it.
    if (adsController) adsController->OnAdsUpdated.RemoveAll(this);
}

// The result points into settings->configs and is good only as long as that list is unchanged. If
// two configs name the same location, the first one counts.
const AdsOfferSettings::Config* AdsOfferController::Find(AdLocation location) const {
    if (!IsOn()) return nullptr;
    const auto config = std::ranges::find(settings->configs, location, &AdsOfferSettings::Config::adLocation);
    return config == settings->configs.end() ? nullptr : &*config;
}

bool AdsOfferController::IsAvailable(AdLocation location) const {
    return Find(location) && adsController->IsAdAvailable(location);
}

// ---- Windows

void AdsOfferController::OpenWindow(const AdsOfferSettings::Config& config, bool inQueue, bool hideHUD,
                                    PopupCallback onClose) const {
    const Ref<IAdUnit> unit = adsController->GetAvailableUnit(config.adLocation);
    // A unit may be gone since the caller last looked. Then no window opens, and onClose isn't
    // called.
    if (!unit) return;
    const Params data{
        RewardedVideoDialog::Data{unit, config.adLocation, {"", NameOf(config.adLocation)}, true, hideHUD}};
    const Ref<BaseDialog> window = Windows()->GetWindow(config.dialogId);
    if (inQueue)
        window->OpenInQueue(std::move(onClose), data);
    else
        window->Open(std::move(onClose), data);
}

void AdsOfferController::ShowOffer(AdLocation location, bool openInQueue, bool hideHUD, PopupCallback onClose) {
    if (const auto* config = Find(location)) OpenWindow(*config, openInQueue, hideHUD, std::move(onClose));
}

void AdsOfferController::ShowOffer(const AdsOfferSettings::Config& config) {
    // This overload doesn't go through Find, so it checks IsOn itself. The condition may have
    // changed between scheduling and Start.
    if (IsOn()) OpenWindow(config, true, true, {});
}

void AdsOfferController::Schedule() { Game()->ScheduleController()->Add(Ref<ISchedule>(this)); }

void AdsOfferController::Start() {
    for (const std::string& trigger : triggers.GetActiveTriggers())
        for (const AdsOfferSettings::Config& config : settings->configs)
            if (std::ranges::count(config.triggers, trigger)) ShowOffer(config);
}

// ---- Icons

void AdsOfferController::Update() {
    if (!IsOn()) return;
    if (settings->triggersSO) Schedule();
    for (const AdsOfferSettings::Config& config : settings->configs)
        if (!config.icon.empty()) ShowIcon(config);
}

void AdsOfferController::ShowIcon(const AdsOfferSettings::Config& config) {
    // The location's name is the icon's id, so a location has one icon at most.
    const std::string id = NameOf(config.adLocation);
    Ref<IAdUnit> unit = adsController->GetAvailableUnit(config.adLocation);
    // A waiting unit will do as well: the icon then shows a countdown instead of the free label.
    if (!unit) unit = adsController->GetWaitingUnit(config.adLocation);
    const auto* layout = engine::FindAsset<engine::Layout>(config.icon);
    if (!unit || !layout || !layout->Template()) {
        if (iconController->HasIcon(id)) HideOfferIcon(*iconController, id);
        return;
    }
    // Another card may be free by now.
    const bool isOther = std::exchange(shownUnits[config.adLocation], unit) != unit;
    // An icon keeps the unit it was made with, so a change from unit A to unit B means taking the
    // icon down and making a new one. On the first call the map yields null, which counts as a
    // change, but there is no icon to hide yet.
    if (isOther && iconController->HasIcon(id)) HideOfferIcon(*iconController, id);
    // Asked again, because the icon may just have been hidden above.
    if (!iconController->HasIcon(id))
        ShowOfferIcon(*iconController,
                      MakeShared<IconData<AdsOfferIconData>>(
                          layout->Template(), AdsOfferIconData{config, unit, this, settings->iconPriority}, id,
                          config.anchor, config.placements));
}

void AdsOfferIcon::Describe(ClassInfo<AdsOfferIcon>& c) {
    c.Base<Component>();
    FIELDS(c, timer, timerText, freeText);
    METHODS(c, OnButtonClick);
}

void AdsOfferIcon::OnFrame() {
    if (!data.adUnit || !data.controller) return;
    const bool available = data.adUnit->IsAvailable();
    // Neither available nor waiting means the offer is over. Update may take this very icon away,
    // so the method returns right after it.
    if (!available && !data.adUnit->IsWaiting()) {
        tracked = false;
        return data.controller->Update(); // which takes the offer away
    }
    timer->SetActive(!available);
    freeText->SetActive(available);
    if (!available) {
        tracked = false;
        const int left = data.adUnit->GetTimeLeft();
        // The text is set only when the number changes: with 90 left, the first frame finds -1 and
        // writes, and further frames at 90 skip it.
        if (std::exchange(shownSeconds, left) != left) timerText->SetText(DateTimeUtils::GetFormattedString(left));
    } else if (!tracked && SceneLoader::Instance()->CurrentSceneName() != GameConstants::HO_SCENE) {
        tracked = true;
        Game()->Ads()->TrackAdAvailable(data.adUnit);
    }
}

void AdsOfferIcon::OnButtonClick() {
    if (data.controller && data.adUnit && data.adUnit->IsAvailable()) data.controller->ShowOffer(data.config);
}
