/*
 * Declares the call that registers the save classes and journey steps.
 */
#pragma once

void AddPersistenceClasses();
