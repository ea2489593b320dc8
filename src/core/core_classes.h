/*
 * Declares the one call that enters core's classes in the class table.
 */
#pragma once

void AddCoreClasses();
