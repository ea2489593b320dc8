#pragma once

// The way into a level and out of it.
void AddEntryClasses();
