#pragma once
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/parts/icon_parts.h"

// Small requests after a level at the stall (rate us, follow us, sign in, allow reminders), behind one icon. Lists of
// events switch the icon on and off; which request it stands for follows from the player's level.

class ReminderEventItem : public SpecialEventItem {
public:
    static void Describe(ClassInfo<ReminderEventItem>& c);
    virtual bool CheckForReminder() = 0; // its turn has come
    virtual void UpdateReminder() {}     // it has been seen
    void OnIconClick() override = 0;

protected:
    // By the times that it was seen, and the level of the last one.
    bool IsDue(int attempts, int lastLevel) const;
    int minLevel = 0;
    int maxAttempts = 0; // 0: without end
    int levelsBetween = 0;
};

class RateUsReminder : public ReminderEventItem {
public:
    bool CheckForReminder() override;
    void UpdateReminder() override;
    void OnIconClick() override;
};
class FollowUsReminder : public ReminderEventItem {
public:
    bool CheckForReminder() override;
    void UpdateReminder() override;
    void OnIconClick() override;
};
class FacebookSignInReminder : public ReminderEventItem {
public:
    bool CheckForReminder() override;
    void UpdateReminder() override;
    void OnIconClick() override;
};
class NotifyMeReminder : public ReminderEventItem {
public:
    bool CheckForReminder() override;
    void OnIconClick() override;
};

class RemindersEventItem : public SpecialEventItem {};

class RemindersIconPart : public IconPart {
public:
    static void Describe(ClassInfo<RemindersIconPart>& c);
    void OnGameEvent(const GameEventArgs& args) override;
    void CheckReminders();                                                                  // a level was played
    const Shared<ReminderEventItem>& GetCurrentReminder() const { return currentReminder; } // or none
    void OnSeen();                                                                          // the icon shows it
    void OnIconClick() override;

private:
    std::vector<Shared<ReminderEventItem>> reminders; // the first that is due comes
    Shared<ReminderEventItem> currentReminder;
    bool isCounted = false;
};

// Its view: the picture of the request that is due, or nothing at all.
class UIRemindersIcon : public UISpecialEventIcon {
public:
    struct ReminderIcons {
        static void Describe(ClassInfo<ReminderIcons>& c) { FIELDS(c, id, go); }
        std::string id; // of the request
        Ref<SceneObject> go;
    };
    static void Describe(ClassInfo<UIRemindersIcon>& c);
    void UpdateElement() override;
    void UpdateIcon() override;
    void OnEnabled() override;

private:
    std::vector<ReminderIcons> icons;
    Ref<ReminderEventItem> currentReminder;
};

enum class RateUsLocation { FromPopup, FromSettings };

namespace GameReminders {
void RateUsProcess(RateUsLocation location); // opens the game's page in its store
}
