#pragma once
#include "core/singletons/mono_singleton.h"

// Moves rewards to their counters. So far none fly.
class SpecialTweenManager : public MonoSingleton<SpecialTweenManager> {};
