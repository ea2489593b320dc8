#pragma once

// Makes the interface's classes known by name, for layouts.
void AddUIClasses();
