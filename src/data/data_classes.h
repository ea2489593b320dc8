/*
 * Declares the call that registers the data classes and journey steps.
 */
#pragma once

void AddDataClasses();
