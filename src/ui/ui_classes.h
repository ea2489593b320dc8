/*
 * Declares a single free function that takes no arguments and returns nothing.
 */
#pragma once

void AddUIClasses();
