#include "events/events_classes.h"

#include "events/special_events/skin_switch.h"
#include "events/special_events/special_event_icons.h"
#include "events/special_events/ui_animated_item.h"
#include "events/tournaments/m3_tournament_settings.h"

void AddEventsClasses() {
    Classes::Add<SkinSwitchMainUpdater>("SkinSwitchMainUpdater");
    Classes::Add<UIAnimatedItem>("UIAnimatedItem");
    Classes::Add<UIEventProgressCountManager>("UIEventProgressCountManager");
    Classes::Add<UISpecialEventHUDElement>("UISpecialEventHUDElement");
    Classes::Add<UISpecialEventIcon>("UISpecialEventIcon");
    Classes::Add<UISpecialEventIconPlacements>("UISpecialEventIconPlacements");
    Classes::Add<M3TournamentSettings>("M3TournamentSettings");
}
