#pragma once

// Makes this subsystem's classes known by name, for layouts and settings.
void AddAnalyticsClasses();
