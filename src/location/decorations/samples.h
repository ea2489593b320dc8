#pragma once

// A sample of each decoration that the garden itself has no use for (gardenscene/samples), for testers.
void AddDecorationSamples();
