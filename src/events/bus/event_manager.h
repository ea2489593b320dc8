#pragma once
#include "prelude.h"

// Leads to those who handle something that others only know by its interface. So far nobody registers.
namespace EventManager {
template <class T> Ref<T> GetHandler(int index) { return {}; }
} // namespace EventManager
