#pragma once
#include "data/time/date_time.h"
#include "engine/classes/class_info.h"

// In records a local time is a text with its zone: "2024-02-29T10:20:30+01:00". Read elsewhere it is the same moment by
// the clocks there. The smallest date has no zone.
void Describe(engine::ClassInfo<DateTime>& c);
