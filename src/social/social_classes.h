#pragma once

// Names this subsystem's classes for layouts and saves.
void AddSocialClasses();
