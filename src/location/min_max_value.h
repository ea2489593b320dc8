/*
 * Holds two bounds, both zero by default, and draws a random float between them.
 */
#pragma once
#include "prelude.h"

// Any number between two.
struct MinMaxValue {
    static void Describe(ClassInfo<MinMaxValue>& c) { FIELDS(c, min, max); }
    float GetRandom() const { return Random::Range(min, max); }
    float min = 0, max = 0;
};
