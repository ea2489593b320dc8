#pragma once

// Makes the location's classes known by name, for scenes and settings.
void AddLocationClasses();
