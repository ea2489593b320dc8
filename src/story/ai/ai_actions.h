#pragma once
#include "prelude.h"

// What characters may do while they have nothing to do. So far nothing.
class AIActions : public Watched {};
