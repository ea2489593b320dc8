/*
 * Declares the one function that registers the bundle classes.
 */
#pragma once

void AddBundleClasses();
