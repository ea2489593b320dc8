#pragma once
#include "core/game/game_unit.h"
#include "ui/windows/ui_events.h"

class SavesData;
class UINotification;

// Decides for each kind of news whether its badge shows. Some kinds are remembered in the save until the player has
// looked; the others count as new at each return to the garden.
class UINotificationsController : public Watched, public IGameUnit {
public:
    void Init();
    void UpdateNotifier(UINotification& badge) const;
    // The player has looked.
    void ViewNotifier(UINotification& badge);
    // Something new of this kind is there (false), or was seen (true).
    void SetViewedNotifier(const std::string& key, bool viewed);
    void NotifyWindows();

    void OnGameStart() override;
    void OnGameReset() override;
    void OnGameEvent(const GameEventArgs&) override {}

private:
    struct Notifier {
        std::string key, parent; // a parent's badge shows while any of its kinds has news
        int flag = 0;            // in the save; 0: not remembered
        bool (*condition)();
        bool viewed = false;
        bool IsAvailable() const;
        void SetViewed(bool value);
    };
    Notifier* Find(const std::string& key);
    void OnSceneChanged(std::string previous, std::string current);

    std::vector<Notifier> notifiers;
    UIEventsArgs cachedEventArgs{UIEventType::UINotificationsUpdated};
};
