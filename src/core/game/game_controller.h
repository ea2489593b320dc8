#pragma once
#include "core/game/game_unit.h"
#include "core/singletons/mono_singleton.h"

class AbController;
class AdsController;
class AssetBundlesTaskController;
class CharactersController;
class DailyChallengeSystem;
class FUEController;
class HODifficultyController;
class HOEnterController;
class JournalController;
class LevelLoadController;
class LocationController;
class MailSystem;
class PNController;
class ScheduleController;
class SoftBankPromoController;
class SpecialEventsController;
class UINotificationsController;
struct ICrossCurrencyManager;
namespace Teams {
class TeamsController;
}

// The root of a session: features reach each other's controllers through it, at each use.
class GameController : public MonoSingleton<GameController> {
public:
    GameController();
    ~GameController() override;

    // From the end of the session's set-up until the next reset.
    bool GameStarted() const { return gameStarted; }
    void SetGameStarted(bool started) { gameStarted = started; }
    // Tells every unit at once, in the order in which they were added.
    void AddUnit(Ref<IGameUnit> unit) { units.push_back(unit); }
    void RaiseEvent(const GameEventArgs& args);

    // Made at the first use.
    const Shared<::AbController>& AbController();
    const Shared<::AssetBundlesTaskController>& AssetBundlesTaskController() const {
        return assetBundlesTaskController;
    }
    const Shared<::ScheduleController>& ScheduleController() const { return scheduleController; }
    const Shared<LocationController>& Locations() const { return locations; }
    const Shared<CharactersController>& Characters() const { return characters; }
    // May be none.
    const Shared<::AdsController>& AdsController() const { return adsController; }
    const Shared<JournalController>& Journal() const { return journal; }
    const Shared<::LevelLoadController>& LevelLoadController() const { return levelLoadController; }
    const Shared<Teams::TeamsController>& TeamsController() const { return teamsController; }

    const Shared<ICrossCurrencyManager>& CurrencyGetter() const { return currencyGetter; }
    const Shared<FUEController>& FUE() const { return fue; }
    const Shared<::HOEnterController>& HOEnterController() const { return hoEnterController; }
    const Shared<::MailSystem>& MailSystem() const { return mailSystem; }
    const Shared<PNController>& PN() const { return pn; }
    // May be none.
    const Shared<DailyChallengeSystem>& DailyChallenges() const { return dailyChallenges; }
    const Shared<::SoftBankPromoController>& SoftBankPromoController() const { return softBankPromoController; }
    const Ref<::HODifficultyController>& HODifficultyController() const { return hoDifficultyController; }
    const Shared<SpecialEventsController>& SpecialEvents() const { return specialEvents; }
    const Shared<UINotificationsController>& UINotifications() const { return uiNotifications; }
    void InitUINotifications();

    int GetKeys() const;
    int GetStars() const;
    bool isHOMode = false; // a hidden-object level runs
    Event<> OnReset, OnQuestCompleted;
    // A loading screen goes away.
    void SceneLoadingFinishedAnim() {}

    // What the player typed when asked for it, such as "name".
    std::string GetUserInput(std::string_view key) const;

private:
    bool gameStarted = false;
    std::vector<Ref<IGameUnit>> units;
    Shared<::AbController> abController;
    Shared<::AssetBundlesTaskController> assetBundlesTaskController;
    Shared<::ScheduleController> scheduleController;
    Shared<LocationController> locations;
    Shared<CharactersController> characters;
    Shared<::AdsController> adsController;
    Shared<JournalController> journal;
    Shared<::LevelLoadController> levelLoadController;
    Shared<Teams::TeamsController> teamsController;
    Shared<ICrossCurrencyManager> currencyGetter;
    Shared<FUEController> fue;
    Ref<::HODifficultyController> hoDifficultyController;
    Shared<::HOEnterController> hoEnterController;
    Shared<::MailSystem> mailSystem;
    Shared<PNController> pn;
    Shared<DailyChallengeSystem> dailyChallenges;
    Shared<::SoftBankPromoController> softBankPromoController;
    Shared<SpecialEventsController> specialEvents;
    Shared<UINotificationsController> uiNotifications;
};
